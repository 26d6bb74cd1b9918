#pragma once

#include "platform/toolkit/PlayWndToolBar.h"

class CLiveViewMenuMgr;
class QMenu;
class QToolButton;

namespace SentrelPlayWindow {
class CPlaybackMenuManager;
}

// The buttons at the bottom of a tile. Each stands for an entry of one of its menus, and exists only with it.
class CStreamPlayToolBar : public SentrelGUIToolkit::CPlayWndToolBar {
    Q_OBJECT

public:
    enum PlayMode : int { LiveView = 0, InstantPlayback = 1 };

    // Either menu may be null. No button shows before the mode is set.
    CStreamPlayToolBar(
        CLiveViewMenuMgr* liveMenu, SentrelPlayWindow::CPlaybackMenuManager* playbackMenu, QWidget* parent);

    void SetPlayMode(int mode);

signals:
    void SignalToolButtonPressed();

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    QToolButton* AddButton(PlayMode mode, Side side, QAction* action);

    QList<QWidget*> m_buttons[2][2]; // by mode and side
};
