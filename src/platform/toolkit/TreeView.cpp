/*
 * Adds three things to Qt's tree: clickable buttons that the delegate draws in rows, check boxes
 * that pass their state down and up, and a line of text while there are no rows. Mouse events are
 * caught in viewportEvent(), where a press is remembered and Release() decides whether it became a
 * click. A change of a check box is noticed in edit(), by comparing the state before and after Qt
 * has handled the event. Slots may delete rows or the view itself, so what is used after a signal
 * is held by persistent indexes and a QPointer.
 */
#include "platform/toolkit/TreeView.h"

#include "api/ItemRole.h"
#include "platform/toolkit/ItemViewDelegate.h"
#include "platform/toolkit/Skin.h"

#include <QMetaMethod>
#include <QMouseEvent>
#include <QPainter>
#include <QPointer>
#include <QSortFilterProxyModel>

namespace SentrelGUIToolkit {

CTreeView::CTreeView(QWidget* parent)
    : QTreeView(parent)
    , m_emptyText(tr("No entries"))
{
    qRegisterMetaType<CItemDataRole>();
    setHeader(new CHeaderView(Qt::Horizontal, this));
    setItemDelegate(new CAbstractItemViewDelegate(this));
    // Qt then measures one row for all, which keeps long lists quick; a delegate must not give
    // rows different heights.
    setUniformRowHeights(true);
    setTextElideMode(Qt::ElideMiddle); // names of one device begin alike, and differ at their ends
    setMouseTracking(true);
}

// Hides the function of the base, which isn't virtual. setModel() uses the result unchecked, so
// the header must remain a CHeaderView.
CHeaderView* CTreeView::header() const
{
    return qobject_cast<CHeaderView*>(QTreeView::header());
}

// Qt makes one with every model, and keeps it as long as that model lives.
static void DeleteUnusedSelections(const QAbstractItemView& view)
{
    for (QItemSelectionModel* selection : view.findChildren<QItemSelectionModel*>(Qt::FindDirectChildrenOnly)) {
        if (selection != view.selectionModel())
            selection->deleteLater();
    }
}

// The clearing up comes after the base call, when the new selection model is in place and can be
// told from the old ones. A null model is allowed and sets no widths; a column without a width of
// its own keeps the one it has.
void CTreeView::setModel(QAbstractItemModel* model)
{
    QTreeView::setModel(model);
    DeleteUnusedSelections(*this);
    DeleteUnusedSelections(*header());
    for (int column = 0; model && column < model->columnCount(); ++column) {
        const QVariant width = model->headerData(column, Qt::Horizontal, ItemRole::ColumnWidth);
        if (width.isValid())
            setColumnWidth(column, width.toInt());
    }
}

void CTreeView::SetAutoChangeCheckbox(bool on)
{
    m_autoChangeCheckbox = on;
}

void CTreeView::SetEmptyText(const QString& text)
{
    m_emptyText = text;
    viewport()->update();
}

// Looks at the top rows of the filter's direct source. paintEvent() asks only when the view is
// empty, so any row there must have been filtered out.
bool CTreeView::HidesRows() const
{
    const auto* filter = qobject_cast<const QSortFilterProxyModel*>(model());
    return filter && filter->sourceModel() && filter->sourceModel()->rowCount() > 0;
}

void CTreeView::paintEvent(QPaintEvent* event)
{
    QTreeView::paintEvent(event);
    // Counts beneath the root index, since a view may show just one branch of its model.
    if (model() && model()->rowCount(rootIndex()) > 0)
        return;
    constexpr int Margin = 12;
    QPainter painter(viewport());
    painter.setPen(GetSkinColour(isEnabled() ? "caption" : "dim"));
    painter.drawText(viewport()->rect().adjusted(Margin, 0, -Margin, 0), Qt::AlignCenter | Qt::TextWordWrap,
        HidesRows() ? tr("Nothing matches") : m_emptyText);
}

bool CTreeView::HasClickReceiver() const
{
    // Looked up once for all views; it names the signal, not an object.
    static const QMetaMethod signal = QMetaMethod::fromSignal(&CTreeView::SignalClicked);
    return isSignalConnected(signal);
}

// Gives the role of the button at the point, or 0 for none. The delegate gets the cell's rectangle
// as it lies in the view, so the point and the rectangle share the viewport's coordinates.
int CTreeView::ButtonAt(const QPoint& point, const QModelIndex& index) const
{
    const auto* delegate =
        index.isValid() ? qobject_cast<CAbstractItemViewDelegate*>(itemDelegateForIndex(index)) : nullptr;
    if (!delegate)
        return 0;
    QStyleOptionViewItem option;
    initViewItemOption(&option);
    option.rect = visualRect(index);
    return delegate->ButtonAt(point, option, index);
}

// Sees every mouse event before the handlers, which derived views replace.
bool CTreeView::viewportEvent(QEvent* event)
{
    const QEvent::Type type = event->type();
    if (type == QEvent::MouseButtonRelease && static_cast<QMouseEvent*>(event)->button() == Qt::LeftButton)
        return Release(static_cast<QMouseEvent*>(event));

    if (type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick || type == QEvent::MouseMove) {
        const QPoint point = static_cast<QMouseEvent*>(event)->position().toPoint();
        const QModelIndex index = indexAt(point);
        const int button = ButtonAt(point, index);
        // The press fixes row and button; Release() compares both with what lies under the pointer
        // then.
        if (type == QEvent::MouseButtonPress) {
            m_pressedIndex = index;
            m_pressedButton = button;
        } else if (type == QEvent::MouseButtonDblClick) {
            m_pressedButton = 0; // the row that has taken the place of a deleted one is not meant
            // Handled here, so that a quick second click on a button doesn't also open or edit the
            // row.
            if (button != 0)
                return true;
        }
    }
    return QTreeView::viewportEvent(event);
}

// A click needs the same button on the same row at press and release: pressed on 212 and let go on
// 213 gives SignalClickRelease but no SignalClicked.
bool CTreeView::Release(QMouseEvent* event)
{
    const QPoint point = event->position().toPoint();
    const QPersistentModelIndex index = indexAt(point);
    const int pressed = std::exchange(m_pressedButton, 0);
    // Worked out before the base handles the event, since that may change the model and move the
    // rows. The exchange above makes a press good for one click at most.
    const bool clicked = pressed != 0 && index == m_pressedIndex && ButtonAt(point, index) == pressed;

    const QPointer<CTreeView> self(this); // a slot may close the window
    const bool handled = QTreeView::viewportEvent(event);
    if (self && index.isValid())
        emit SignalClickRelease(index);
    // Asked again, because a slot of the first signal may have deleted the row or the view.
    if (self && index.isValid() && clicked)
        emit SignalClicked(index, static_cast<CItemDataRole>(pressed));
    return handled;
}

bool CTreeView::edit(const QModelIndex& index, EditTrigger trigger, QEvent* event)
{
    // Writing the state can make a model sort or filter anew; the persistent index follows the row
    // or becomes invalid.
    const QPersistentModelIndex row = index;
    const QVariant before = index.data(Qt::CheckStateRole);
    const bool handled = QTreeView::edit(index, trigger, event);
    // Qt calls edit() for many triggers, and few of them change a box. Only a state that differs
    // afterwards is spread.
    if (m_autoChangeCheckbox && row.isValid() && row.data(Qt::CheckStateRole) != before)
        SpreadCheckState(row);
    return handled;
}

static bool IsCheckable(const QModelIndex& index)
{
    constexpr Qt::ItemFlags wanted = Qt::ItemIsEnabled | Qt::ItemIsUserCheckable;
    return (index.flags() & wanted) == wanted;
}

static void CheckChildren(QAbstractItemModel& model, const QModelIndex& parent, const QVariant& state)
{
    for (int row = 0; row < model.rowCount(parent); ++row) {
        const QModelIndex child = model.index(row, 0, parent);
        if (IsCheckable(child))
            model.setData(child, state, Qt::CheckStateRole);
        // Goes on below a child that can't be ticked, as its own children may have boxes.
        CheckChildren(model, child, state);
    }
}

// Ticked if all boxes are, partial if they differ, and open if none is ticked or there are none.
// Children ticked, ticked and open set both flags and give PartiallyChecked. A child without a
// usable box counts as -1 and sets neither.
static int StateOfChildren(const QAbstractItemModel& model, const QModelIndex& parent)
{
    bool ticked = false;
    bool open = false;
    for (int row = 0; row < model.rowCount(parent); ++row) {
        const QModelIndex child = model.index(row, 0, parent);
        const int state = IsCheckable(child) ? child.data(Qt::CheckStateRole).toInt() : -1;
        ticked |= state == Qt::Checked || state == Qt::PartiallyChecked;
        open |= state == Qt::Unchecked || state == Qt::PartiallyChecked;
    }
    return ticked ? (open ? Qt::PartiallyChecked : Qt::Checked) : Qt::Unchecked;
}

void CTreeView::SpreadCheckState(const QModelIndex& index)
{
    // Children first, then the parents from the nearest upwards: each parent is worked out from
    // children that are already right. The boxes of children and parents are those of column 0,
    // whichever column was clicked.
    CheckChildren(*model(), index.siblingAtColumn(0), index.data(Qt::CheckStateRole));
    for (QModelIndex parent = index.parent(); parent.isValid(); parent = parent.parent()) {
        if (IsCheckable(parent))
            model()->setData(parent, StateOfChildren(*model(), parent), Qt::CheckStateRole);
    }
}

} // namespace SentrelGUIToolkit
