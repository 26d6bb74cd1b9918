#pragma once

#include <QPersistentModelIndex>
#include <QWidget>

#include <memory>

namespace Ui {
class CTreeViewWidgetClass;
}

class CMovedRow;

// The panel at the left of a page in which the operator chooses what to work on: a title, a search field and a tree.
// A group or element that is moved stays the current one, and nobody hears of it.
class CTreeViewWidget : public QWidget {
    Q_OBJECT

public:
    explicit CTreeViewWidget(QWidget* parent = nullptr);
    ~CTreeViewWidget() override;

    void SetTitle(const QString& title);

    // Makes its first row current. The model keeps its owner. After null the tree keeps its rows but tells nothing.
    void SetModel(QAbstractItemModel* model);
    QAbstractItemModel* GetModel() const { return m_model; }

    QModelIndex GetCurrentIndex() const;
    void SetCurrentIndex(const QModelIndex& index);

signals:
    void SignalCurrentIndexChanged(const QModelIndex& index); // after every change of the selection
    void SignalCurrentChosenAgain(); // the row that was clicked was the current one already

protected:
    bool eventFilter(QObject* watched, QEvent* event) override; // of the tree's viewport

private:
    void OnSlotSelectionChanged();
    void OnClicked(const QModelIndex& index);

    const std::unique_ptr<Ui::CTreeViewWidgetClass> m_ui;
    QAbstractItemModel* m_model = nullptr;
    CMovedRow* m_movedRow;
    QMetaObject::Connection m_selection;
    QPersistentModelIndex m_currentBeforeClick;
};
