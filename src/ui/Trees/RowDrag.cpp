#include "ui/Trees/RowDrag.h"

#include "ui/Trees/GroupIcon.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QDrag>
#include <QMimeData>
#include <QMouseEvent>

bool RowDrag::Begins(const QAbstractItemView& view, const QMouseEvent& move, const QPoint& pressPosition)
{
    return view.dragEnabled() && move.modifiers() == Qt::NoModifier && move.buttons().testFlag(Qt::LeftButton)
        && (move.position().toPoint() - pressPosition).manhattanLength() >= QApplication::startDragDistance();
}

void RowDrag::Run(QAbstractItemView& view, const QString& format, const QByteArray& payload, const char* icon)
{
    auto* data = new QMimeData;
    data->setData(format, payload);
    auto* drag = new QDrag(&view);
    drag->setMimeData(data);
    drag->setPixmap(CGroupIcon::GetDragIcon(icon));
    drag->exec(Qt::MoveAction);
}
