#pragma once

#include "platform/toolkit/WidgetSizeFactory.h"

#include <QFrame>
#include <QPointer>

namespace SentrelGUIToolkit {

// The title bar of a frameless window: dragging it moves the window.
class CFancyTitle : public QFrame, public CWidgetSizeFactory {
    Q_OBJECT

public:
    explicit CFancyTitle(QWidget* parent);

    // On: a double click switches between full screen and the last normal size.
    void SetOpenDoubleClickEnable(bool on);

public slots:
    void OnImitateDoubleClick();

signals:
    // The window's size or state has changed, whoever changed it.
    void SignalUpdateStyle();

protected:
    bool event(QEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;

private:
    void WatchWindow();

    QPointer<QWidget> m_window;
    QPoint m_pressed; // on the screen
    QPoint m_windowAtPress;
    bool m_isPressed = false;
    bool m_isDragged = false;
    bool m_doubleClickEnabled = false;
};

} // namespace SentrelGUIToolkit
