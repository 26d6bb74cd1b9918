#pragma once

#include <QByteArray>

class QAbstractItemView;
class QMouseEvent;
class QPoint;
class QString;

// The drags that the resource views start by themselves. They never change a model.
namespace RowDrag {

// The view may drag, and the pointer has come far enough with the left button down and no key held.
bool Begins(const QAbstractItemView& view, const QMouseEvent& move, const QPoint& pressPosition);

// Returns after the drop. The icon is named as for CGroupIcon.
void Run(QAbstractItemView& view, const QString& format, const QByteArray& payload, const char* icon);

} // namespace RowDrag
