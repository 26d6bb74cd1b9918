/*
 * Replaces the mouse handling of the base view, so that a selection of several rows can be
 * extended and dragged. A press stores its position, and mouseMoveEvent measures the pull from
 * there. A drag starts only with no modifier key held.
 */
#include "ui/Servers/TableViewDrag.h"

#include <QApplication>
#include <QDrag>
#include <QMimeData>
#include <QMouseEvent>

static constexpr auto AddRows = QItemSelectionModel::Select | QItemSelectionModel::Rows;

CTableViewDrag::CTableViewDrag(QWidget* parent)
    : CTableView(parent)
{
    setDragEnabled(true);
}

void CTableViewDrag::mousePressEvent(QMouseEvent* event)
{
    const Qt::KeyboardModifiers keys = event->modifiers();
    if (!keys && event->button() == Qt::RightButton) {
        selectionModel()->select(currentIndex(), QItemSelectionModel::Clear | AddRows);
        return CTableView::mousePressEvent(event);
    }
    if (keys && event->button() != Qt::LeftButton)
        return;

    // Ctrl wins over Shift when both are held. With another key alone, such as Alt, the press
    // reaches the base class only while there is no current row.
    const bool ordinary = !keys || keys.testFlag(Qt::ControlModifier);
    if (!ordinary && keys.testFlag(Qt::ShiftModifier)) {
        m_pressPosition = event->pos();
        SelectUpTo(indexAt(m_pressPosition));
    } else if (ordinary || !currentIndex().isValid()) {
        m_pressPosition = event->pos();
        CTableView::mousePressEvent(event);
    }
}

// Adds to the selection, and the current row stays.
void CTableViewDrag::SelectUpTo(const QModelIndex& pressed)
{
    if (!currentIndex().isValid() || !pressed.isValid())
        return;
    // The range may run either way: current row 5 and pressed row 2 select rows 2 to 5.
    const auto [first, last] = std::minmax({currentIndex().row(), pressed.row()});
    selectionModel()->select(QItemSelection(model()->index(first, 0), model()->index(last, 0)), AddRows);
}

// Never the base class's, which would extend the selection.
void CTableViewDrag::mouseMoveEvent(QMouseEvent* event)
{
    if (event->modifiers() || !dragEnabled())
        return event->ignore();
    const bool pulled = event->buttons().testFlag(Qt::LeftButton)
        && (event->pos() - m_pressPosition).manhattanLength() >= QApplication::startDragDistance();
    // A pull that began on the empty area below the rows drags nothing.
    if (!pulled || !indexAt(m_pressPosition).isValid())
        return;
    auto* drag = new QDrag(this);
    // QDrag does not start without mime data, so it gets an empty object.
    drag->setMimeData(new QMimeData);
    drag->setPixmap(QPixmap(":/Sentrel/Tree/Images/Public/Control/Tree/ServerSave.png"));
    drag->exec(Qt::MoveAction);
}
