#pragma once

#include <QHeaderView>
#include <QSet>
#include <QTimer>

namespace SentrelGUIToolkit {

// Shows a check box in the sections that ask for one (role 162). It is ticked while all enabled checkable rows are.
// The columns that nobody has given a width share what the others leave.
class CHeaderView : public QHeaderView {
    Q_OBJECT

public:
    explicit CHeaderView(Qt::Orientation orientation, QWidget* parent = nullptr);

    void setModel(QAbstractItemModel* model) override;

    // On, as at first: a click ticks or unticks the rows. Off: it only emits SignalHeadClicked.
    void SetAutoChangeCheckbox(bool on);

signals:
    // The state that the click asks for.
    void SignalHeadClicked(Qt::CheckState state);

protected:
    void paintSection(QPainter* painter, const QRect& rect, int section) const override;
    QSize sectionSizeFromContents(int section) const override;
    void resizeEvent(QResizeEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;

private:
    bool HasCheckBox(int section) const;
    QRect CheckBoxRect(const QRect& sectionRect) const;
    int CheckBoxAt(const QPoint& point) const;
    QModelIndexList CheckableRows(int section) const;
    Qt::CheckState RowsState(int section) const;
    void ClickCheckBox(int section);
    void ShowRowsState();
    bool HasOwnWidth(int section);
    void ShareWidth();

    bool m_autoChangeCheckbox = true;
    int m_pressedSection = -1;
    QTimer m_rowsChanged;
    QSet<int> m_ownWidths;
    int m_sharedWidth = 0;
};

} // namespace SentrelGUIToolkit
