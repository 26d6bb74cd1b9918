#include "platform/toolkit/NormalGeometry.h"

#include <QEvent>
#include <QWidget>

namespace SentrelGUIToolkit {

static constexpr std::chrono::milliseconds Rest(300);
static constexpr const char* Known = "NormalGeometry"; // a property of the window

static bool IsLarge(const QWidget& window)
{
    return window.isMaximized() || window.isFullScreen();
}

CNormalGeometry::CNormalGeometry(QWidget* window)
    : QObject(window)
{
    m_rest.setSingleShot(true);
    m_rest.callOnTimeout(this, [window] {
        if (!IsLarge(*window))
            Set(*window, window->geometry());
    });
    window->installEventFilter(this);
}

QRect CNormalGeometry::Of(const QWidget& window)
{
    const QRect known = window.property(Known).toRect();
    return IsLarge(window) && known.isValid() ? known : window.normalGeometry();
}

void CNormalGeometry::Set(QWidget& window, const QRect& normal)
{
    window.setProperty(Known, normal);
}

bool CNormalGeometry::eventFilter(QObject*, QEvent* event)
{
    if (event->type() == QEvent::Resize || event->type() == QEvent::Move)
        m_rest.start(Rest);
    return false;
}

} // namespace SentrelGUIToolkit
