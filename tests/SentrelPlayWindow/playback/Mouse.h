/*
 * Sends left-button events straight to a widget: BeginDrag leaves the button down so that a test
 * can look at an unfinished drag, and Drag adds the release.
 */
#pragma once

#include <QCoreApplication>
#include <QMouseEvent>
#include <QWidget>

// The left button goes down and moves.
inline void BeginDrag(QWidget& widget, QPointF from, QPointF to)
{
    QMouseEvent press(QEvent::MouseButtonPress, from, from, Qt::LeftButton, Qt::LeftButton, {});
    // A move names no button of its own; the held one is in the buttons argument.
    QMouseEvent move(QEvent::MouseMove, to, to, Qt::NoButton, Qt::LeftButton, {});
    QCoreApplication::sendEvent(&widget, &press);
    QCoreApplication::sendEvent(&widget, &move);
}

inline void Drag(QWidget& widget, QPointF from, QPointF to)
{
    BeginDrag(widget, from, to);
    QMouseEvent release(QEvent::MouseButtonRelease, to, to, Qt::LeftButton, Qt::NoButton, {});
    QCoreApplication::sendEvent(&widget, &release);
}
