/*
 * Starts a row drag by hand from the mouse events: the press position is kept, and a later move
 * may begin a drag that names the row pressed.
 */
#include "ui/Trees/DragableTableView.h"

#include "ui/Trees/RowDrag.h"

#include <QMouseEvent>

CDragableTableView::CDragableTableView(QWidget* parent)
    : CTableView(parent)
{
    setSortingEnabled(false);
    setDragEnabled(true);
}

void CDragableTableView::mousePressEvent(QMouseEvent* event)
{
    // The row comes from here, not from where the pointer is when the drag begins.
    m_pressPosition = event->position().toPoint();
    CTableView::mousePressEvent(event);
}

void CDragableTableView::mouseMoveEvent(QMouseEvent* event)
{
    if (RowDrag::Begins(*this, *event, m_pressPosition))
        RowDrag::Run(*this, MimeFormat, QByteArray::number(indexAt(m_pressPosition).row()), "Camera");
    else
        CTableView::mouseMoveEvent(event);
}

// Qt's own drag would take the rows out of the model.
void CDragableTableView::startDrag(Qt::DropActions) { }
