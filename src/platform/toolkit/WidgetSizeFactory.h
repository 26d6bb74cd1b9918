#pragma once

#include <QSize>

class QWidget;

namespace SentrelGUIToolkit {

// Base of windows whose size others may set: they find it by dynamic_cast and leave other windows alone.
class CWidgetSizeFactory {
public:
    virtual ~CWidgetSizeFactory() = default;

    // At that size, as far as the screen has room for it.
    void ShowNormal(QWidget* window, const QSize& size);
    void ShowFullScreen(QWidget* window);
    bool IsFullScreen(const QWidget* window) const;
};

} // namespace SentrelGUIToolkit
