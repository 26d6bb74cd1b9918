#pragma once

#include <QRect>
#include <QString>

class QObject;
class QScreen;
class QWidget;

namespace SentrelGUIToolkit {

// The top-level window that an object belongs to, passing over menus and other pop-ups. Null when there is none.
QWidget* GetParentWindow(const QObject* object);

// The same, also passing over windows that inherit the named class.
QWidget* GetIndependentWindow(const QWidget* widget, const QString& className = {});

// The rectangle, moved into the free area of the screen.
QRect GetAvailableGeometry(const QRect& rect, const QScreen& screen);
QRect GetAvailableGeometry(const QRect& rect, const QWidget* widget); // of the widget's screen

// Makes the window no larger than the free area of its screen, whatever size it was given, and moves it into that area.
void FitToScreen(QWidget& window);

// Shows the window before all others, also when it was minimised.
void BringToFront(QWidget& window);

// Returns after that time; events go on.
void qWait(int milliseconds);

} // namespace SentrelGUIToolkit
