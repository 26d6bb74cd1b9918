/*
 * Tells on each mouse move whether the cell under the pointer has a hover status, and takes drops
 * that start inside this program. Entering and moving accept any drag; the source is checked only
 * at the drop.
 */
#include "ui/Servers/TableViewWithStatus.h"

#include "api/ItemRole.h"

#include <QDropEvent>

static void AcceptAsMove(QDropEvent& event)
{
    event.setDropAction(Qt::MoveAction);
    event.accept();
}

CTableViewWithStatus::CTableViewWithStatus(QWidget* parent)
    : CTableView(parent)
{
    setAcceptDrops(true);
}

bool CTableViewWithStatus::HasStatus(const QModelIndex& index) const
{
    // Off the cells the index is invalid and its data empty, which reads as false.
    return index.data(ItemRole::HoverStatus).toBool();
}

void CTableViewWithStatus::mouseMoveEvent(QMouseEvent* event)
{
    const QModelIndex index = indexAt(event->pos());
    if (HasStatus(index))
        emit SignalModelIndexMouseOn(index);
    else
        emit SignalModelIndexMouseLeave();
    CTableView::mouseMoveEvent(event);
}

void CTableViewWithStatus::dragEnterEvent(QDragEnterEvent* event)
{
    AcceptAsMove(*event);
}

void CTableViewWithStatus::dragMoveEvent(QDragMoveEvent* event)
{
    AcceptAsMove(*event);
}

void CTableViewWithStatus::dropEvent(QDropEvent* event)
{
    // Qt gives no source for a drag from another program.
    if (!event->source())
        return event->ignore();
    emit SignalOnlineDeviceDrop();
    AcceptAsMove(*event);
}
