#pragma once

#include "platform/toolkit/FancyTitle.h"

class QAction;
class QLabel;
class QToolButton;

namespace Sentrel {

class CResolutionMenu;

// What the title bars of all windows share: logo, window sizes, and the buttons to lock, minimise, resize and close.
class CWindowTitle : public SentrelGUIToolkit::CFancyTitle {
    Q_OBJECT

public:
    explicit CWindowTitle(QWidget* parent);

signals:
    // To the window-size menu: give the window this size; (-1, -1) is full screen.
    void SignalShowSize(int width, int height);
    // The operator has asked to close the window. It may have stayed open.
    void SignalCloseApp();

protected:
    QWidget* CreateButtonBar();

    CResolutionMenu* m_resolutionMenu;
    QLabel* m_logo;
    QAction* m_exitAction;
    QAction* m_lockAction;
    QToolButton* m_lockButton;
    QToolButton* m_minimizeButton;
    QToolButton* m_closeButton;
    QToolButton* m_sizeButton;

private:
    void OnLockUser();
    void OnShowSmall();
    void OnCloseWindow();
    void OnUpdateResolutionBtn();
};

} // namespace Sentrel
