#pragma once

#include <QPersistentModelIndex>
#include <QStyledItemDelegate>

namespace SentrelGUIToolkit {

// The delegate of every view: draws the picture of role 212 as a button in its cell, and edits texts.
class CAbstractItemViewDelegate : public QStyledItemDelegate {
    Q_OBJECT

public:
    explicit CAbstractItemViewDelegate(QObject* parent = nullptr);

    // The row that a search has found stands out until the next search; it needn't be the current one.
    void SetFound(const QModelIndex& row) { m_found = row; }

    // The role of the button at this point of the view, 0 for none.
    int ButtonAt(const QPoint& point, const QStyleOptionViewItem& option, const QModelIndex& index) const;

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    bool helpEvent(QHelpEvent* event, QAbstractItemView* view, const QStyleOptionViewItem& option,
        const QModelIndex& index) override;

    // Offers the entries of role 142 when there are any, else a line of at most the length of role 153.
    QWidget* createEditor(QWidget* parent, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    void setEditorData(QWidget* editor, const QModelIndex& index) const override;
    void setModelData(QWidget* editor, QAbstractItemModel* model, const QModelIndex& index) const override;

protected:
    void initStyleOption(QStyleOptionViewItem* option, const QModelIndex& index) const override;
    // Where the picture of the role is drawn; empty when it is not shown.
    virtual QRect ButtonRect(int role, const QStyleOptionViewItem& option, const QModelIndex& index) const;

private:
    QPersistentModelIndex m_found;
};

using CTableDelegate = CAbstractItemViewDelegate;

// Draws the pictures of roles 212 and 213 as buttons at the right end of the row.
class CTreeViewWithRightPixmapDelegate : public CAbstractItemViewDelegate {
    Q_OBJECT

public:
    using CAbstractItemViewDelegate::CAbstractItemViewDelegate;

protected:
    QRect ButtonRect(int role, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
};

} // namespace SentrelGUIToolkit
