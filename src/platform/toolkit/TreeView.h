#pragma once

#include "platform/toolkit/HeaderView.h"

#include <QPersistentModelIndex>
#include <QTreeView>

namespace SentrelGUIToolkit {

// The two buttons of a row, by the role of their pictures.
enum CItemDataRole : int {
    FirstButton = 212,
    SecondButton = 213,
};

// The base of every view: buttons in rows, check boxes that follow one another, and editors that tell when they are
// done.
class CTreeView : public QTreeView {
    Q_OBJECT
    Q_PROPERTY(QString emptyText MEMBER m_emptyText WRITE SetEmptyText)

public:
    explicit CTreeView(QWidget* parent = nullptr);

    using QTreeView::edit;
    void setModel(QAbstractItemModel* model) override;
    CHeaderView* header() const;

    // On, as at first: a click on a row's box also sets its children and then its parents.
    void SetAutoChangeCheckbox(bool on);

    // The line that stands in the view while there are no rows: what belongs there. At first "No entries".
    void SetEmptyText(const QString& text);

    // Somebody listens to SignalClicked.
    bool HasClickReceiver() const;

signals:
    // A button of the row was clicked.
    void SignalClicked(const QModelIndex& index, SentrelGUIToolkit::CItemDataRole role);
    // The left mouse button was released on the cell.
    void SignalClickRelease(const QModelIndex& index);
    // The value of an editor has been written to the model.
    void SignalEditingFinished(const QModelIndex& index);

protected:
    virtual bool HidesRows() const; // there are some, but a filter lets none through
    void paintEvent(QPaintEvent* event) override;
    bool viewportEvent(QEvent* event) override;
    bool edit(const QModelIndex& index, EditTrigger trigger, QEvent* event) override;

private:
    int ButtonAt(const QPoint& point, const QModelIndex& index) const;
    bool Release(QMouseEvent* event);
    void SpreadCheckState(const QModelIndex& index);

    QString m_emptyText;
    bool m_autoChangeCheckbox = true;
    QPersistentModelIndex m_pressedIndex;
    int m_pressedButton = 0;
};

} // namespace SentrelGUIToolkit

Q_DECLARE_METATYPE(SentrelGUIToolkit::CItemDataRole)
