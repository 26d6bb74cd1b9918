/*
 * Turns mouse, keyboard and drag events on a two-level tree into selections and signals. A press
 * stores its position and row; a later move measures from that position whether a drag begins, and
 * the stored row decides the icon and whether a drop concerns groups or elements. m_dragging is
 * set while this view's own drag runs, and so tells dropEvent which of the two drop signals to
 * send. Presses with a modifier are sorted by the level of the current row, which keeps groups and
 * elements out of one selection.
 */
#include "ui/Trees/GroupTreeView.h"

#include "api/ItemRole.h"
#include "platform/toolkit/ItemViewDelegate.h"
#include "ui/Trees/RowDrag.h"

#include <QDropEvent>
#include <QMimeData>
#include <QPointer>

// False for an invalid index too, so a test for a group needs a validity check besides.
static bool IsChild(const QModelIndex& index)
{
    return index.parent().isValid();
}

CGroupTreeView::CGroupTreeView(QWidget* parent)
    : CExpandTreeView(parent)
{
    setHeaderHidden(true);
    setItemDelegate(new SentrelGUIToolkit::CTreeViewWithRightPixmapDelegate(this));
}

void CGroupTreeView::RememberPress(const QPoint& point)
{
    m_pressPosition = point;
    m_pressedIndex = indexAt(point);
}

void CGroupTreeView::mousePressEvent(QMouseEvent* event)
{
    if (event->modifiers() == Qt::NoModifier)
        return PressPlain(event);
    // A view without a model has no selection model, and the branches below dereference it.
    if (event->button() != Qt::LeftButton || !selectionModel())
        return;

    const QPoint point = event->position().toPoint();
    const bool control = event->modifiers().testFlag(Qt::ControlModifier);
    if (control && !IsChild(currentIndex())) {
        RememberPress(point);
        // The current row is a group or there is none. Selected groups have to go before an
        // element is added, or the two levels would mix.
        if (IsChild(m_pressedIndex))
            selectionModel()->clear();
        CExpandTreeView::mousePressEvent(event);
    } else if (event->modifiers().testFlag(Qt::ShiftModifier)) {
        PressWithShift(event);
    } else if (!currentIndex().isValid()) {
        // Reached with another modifier such as Alt; Control with nothing current went into the
        // first branch.
        RememberPress(point);
        CExpandTreeView::mousePressEvent(event);
    } else if (control && selectionMode() == ExtendedSelection) {
        // The first branch took Control with a group, so an element is current here.
        ToggleSibling(indexAt(point));
    }
}

void CGroupTreeView::PressPlain(QMouseEvent* event)
{
    RememberPress(event->position().toPoint());
    // A press beside the rows is remembered but not passed on, so it leaves the selection alone.
    if (!m_pressedIndex.isValid())
        return;
    // On a row that is already selected the base class would keep the whole selection; once it is
    // cleared, the pressed row is selected alone.
    if (event->button() == Qt::RightButton)
        selectionModel()->clear();
    CExpandTreeView::mousePressEvent(event);
}

void CGroupTreeView::PressWithShift(QMouseEvent* event)
{
    const QPoint point = event->position().toPoint();
    const QModelIndex current = currentIndex();
    if (IsChild(current)) {
        // A range of elements stays inside one group: Shift on a group row, on another group's
        // element or beside the rows does nothing.
        if (indexAt(point).parent() == current.parent())
            CExpandTreeView::mousePressEvent(event);
        return;
    }
    RememberPress(point);
    if (!current.isValid() || !m_pressedIndex.isValid() || IsChild(m_pressedIndex))
        return;
    // Works in both directions: with row 5 current and a press on row 2, rows 2 to 5 are selected.
    // The base class doesn't get this press, so row 5 stays current and the next range starts from
    // it again.
    const int first = std::min(current.row(), m_pressedIndex.row());
    const int last = std::max(current.row(), m_pressedIndex.row());
    selectionModel()->select(QItemSelection(current.siblingAtRow(first), current.siblingAtRow(last)),
        QItemSelectionModel::Select | QItemSelectionModel::Rows);
}

// Measured against the current row, which the keyboard moves too.
void CGroupTreeView::ToggleSibling(const QModelIndex& index)
{
    if (index.parent() != currentIndex().parent())
        return;
    // NoUpdate moves the current row without touching the selection, which leaves the toggle below
    // as the only change. A row that is toggled off is still current.
    selectionModel()->setCurrentIndex(index, QItemSelectionModel::NoUpdate);
    selectionModel()->select(index, QItemSelectionModel::Toggle | QItemSelectionModel::Rows);
}

// The base class doesn't get the event, so a double click doesn't expand or collapse a group.
void CGroupTreeView::mouseDoubleClickEvent(QMouseEvent* event)
{
    if (const QModelIndex index = indexAt(event->position().toPoint()); index.isValid())
        emit SignalItemDoubleClicked(index);
}

void CGroupTreeView::contextMenuEvent(QContextMenuEvent* event)
{
    const bool byKey = event->reason() == QContextMenuEvent::Keyboard;
    const QModelIndex index = byKey ? currentIndex() : indexAt(event->pos());
    // Stored before the signal goes out, because a slot reads it through GetMenuPosition().
    m_menuPosition = byKey ? viewport()->mapToGlobal(visualRect(index).center()) : event->globalPos();
    if (index.isValid())
        emit SignalItemRightClicked(index);
}

void CGroupTreeView::keyPressEvent(QKeyEvent* event)
{
    static const QList<int> navigation{Qt::Key_Home, Qt::Key_End, Qt::Key_Left, Qt::Key_Up, Qt::Key_Right, Qt::Key_Down,
        Qt::Key_PageUp, Qt::Key_PageDown};
    // With Shift these keys would extend the selection across the border of a group. The ignored
    // event goes on to the parent widget.
    if (event->modifiers().testFlag(Qt::ShiftModifier) && navigation.contains(event->key()))
        event->ignore();
    else
        CExpandTreeView::keyPressEvent(event);
}

// Of the pressed row; null when it can't be dragged.
const char* CGroupTreeView::DragIcon() const
{
    // An invalid index has no flags, so a press beside the rows and a row that has gone since end
    // here.
    if (!m_pressedIndex.flags().testFlag(Qt::ItemIsDragEnabled))
        return nullptr;
    if (!IsChild(m_pressedIndex))
        return m_groupDragEnabled ? "Group" : nullptr;
    switch (m_pressedIndex.data(ItemRole::NodeType).toInt()) {
    case ItemRole::Camera:
        return "Camera";
    case ItemRole::AlarmInput:
        return "AlarmInputOnline";
    case ItemRole::DecodeOutput:
        return "DecodeOutput";
    default:
        return nullptr;
    }
}

void CGroupTreeView::mouseMoveEvent(QMouseEvent* event)
{
    if (!RowDrag::Begins(*this, *event, m_pressPosition) || !DragIcon())
        return;
    // Groups land only between groups, so the elements are folded away first.
    if (!IsChild(m_pressedIndex))
        collapseAll();
    const QPointer<CGroupTreeView> self(this); // the window may close under the drag
    m_dragging = true;
    startDrag(Qt::MoveAction);
    if (self)
        m_dragging = false;
}

// Qt's own version isn't called: after a move it would remove the dragged rows from the model.
void CGroupTreeView::startDrag(Qt::DropActions)
{
    if (const char* icon = DragIcon())
        RowDrag::Run(*this, m_mimeFormat, {}, icon);
}

void CGroupTreeView::dragEnterEvent(QDragEnterEvent* event)
{
    if (!event->mimeData()->hasFormat(m_mimeFormat))
        return;
    event->acceptProposedAction();
    // Qt paints the drop line only in this state, and the base class, which would set it, isn't
    // called.
    setState(DraggingState);
}

bool CGroupTreeView::IsInUpperHalf(const QPoint& point) const
{
    const QRect row = visualRect(indexAt(point));
    // A row at 40 that is 20 high has its upper half down to 50 inclusive. Beside the rows the
    // rectangle is empty, and a point with y above 0 counts as lower half.
    return point.y() <= row.top() + row.height() / 2;
}

// Qt draws its line between two rows only while the pointer is at their edge.
void CGroupTreeView::dragMoveEvent(QDragMoveEvent* event)
{
    if (m_mimeFormat.isEmpty() || !event->mimeData()->hasFormat(m_mimeFormat))
        return;
    QPoint point = event->position().toPoint();
    const QModelIndex hovered = indexAt(point);
    if (hovered.row() == 0 && !IsChild(hovered) && m_dragging && IsChild(m_pressedIndex))
        return;
    // In a row from 40 to 59 a pointer at 45 is reported at 40 and one at 55 at 59.
    if (hovered.isValid())
        point.setY(IsInUpperHalf(point) ? visualRect(hovered).top() : visualRect(hovered).bottom());
    QDragMoveEvent atEdge(point, event->dropAction(), event->mimeData(), event->buttons(), event->modifiers());
    CExpandTreeView::dragMoveEvent(&atEdge);
}

// On element 2 the upper half gives row 2 and the lower half row 3. The upper half of group 4
// means the end of group 3; its lower half means row 0 of group 4 when that is expanded and its
// end when collapsed. There is no place above the first group or beside the rows.
std::optional<CGroupTreeView::Place> CGroupTreeView::ElementPlace(const QPoint& point) const
{
    const QModelIndex hovered = indexAt(point).siblingAtColumn(0);
    const bool upper = IsInUpperHalf(point);
    if (IsChild(hovered))
        return Place{hovered.row() + (upper ? 0 : 1), hovered.parent().row()};
    const QModelIndex group = upper ? hovered.siblingAtRow(hovered.row() - 1) : hovered;
    if (!group.isValid())
        return std::nullopt;
    return Place{!upper && isExpanded(group) ? 0 : model()->rowCount(group), group.row()};
}

void CGroupTreeView::dropEvent(QDropEvent* event)
{
    if (!event->mimeData()->hasFormat(m_mimeFormat))
        return event->ignore();
    // Neither this model nor that of the source gets the drop, whatever it carries.
    event->setDropAction(Qt::IgnoreAction);
    event->accept();
    // The base class doesn't get the drop, so its tidying is done here: scrolling, the state and
    // the drop line.
    stopAutoScroll();
    setState(NoState);
    viewport()->update();

    const QPoint point = event->position().toPoint();
    const QModelIndex hovered = indexAt(point);
    const std::optional<Place> place = ElementPlace(point);
    if (!m_dragging) {
        if (place)
            emit SignalDragDropFromOther(place->row, place->groupRow);
    } else if (IsChild(m_pressedIndex)) {
        if (place)
            emit SignalDrop(place->row, place->groupRow);
    } else if (m_pressedIndex.isValid() && hovered.isValid()) {
        // Groups dropped on an element of group 2 go behind that whole group, to row 3, whichever
        // half was hit. If the pressed row has gone during the drag, no signal is sent.
        if (IsChild(hovered))
            emit SignalDrop(hovered.parent().row() + 1, -1);
        else
            emit SignalDrop(hovered.row() + (IsInUpperHalf(point) ? 0 : 1), -1);
    }
}
