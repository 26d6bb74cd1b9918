/*
 * Builds the buttons for live view and for instant playback once, from the menus' entries, and
 * keeps them in separate lists; SetPlayMode then puts one mode's lists on the bar. The menus must
 * have their entries before the bar is built, as an entry that is added later gets no button. A
 * mouse press on a button is reported besides what the button itself does.
 */
#include "SentrelPlayWindow/tile/StreamPlayToolBar.h"

#include "platform/toolkit/Action.h"
#include "SentrelPlayWindow/controller/LiveView/LiveViewMenuMgr.h"
#include "SentrelPlayWindow/playback/PlaybackMenuManager.h"

#include <QEvent>
#include <QToolButton>

using namespace SentrelPlayWindow;

CStreamPlayToolBar::CStreamPlayToolBar(CLiveViewMenuMgr* liveMenu, CPlaybackMenuManager* playbackMenu, QWidget* parent)
    : CPlayWndToolBar(parent)
{
    if (liveMenu) {
        AddButton(LiveView, Right, liveMenu->GetAction(CLiveViewMenuMgr::Snapshot));
        AddButton(LiveView, Right, liveMenu->GetAction(CLiveViewMenuMgr::Record));
        // Null when the menu has no such entry; then there is nothing to connect.
        if (QToolButton* button = AddButton(LiveView, Right, liveMenu->GetAction(CLiveViewMenuMgr::Playback))) {
            connect(button, &QToolButton::clicked, this, [button, lengths = liveMenu->GetPlaybackMenu()] {
                // Not exec: nothing waits for the choice, and one such event loop was seen never to end.
                lengths->popup(button->mapToGlobal(QPoint(0, button->height() + 1)));
            });
        }
    }
    if (playbackMenu) {
        for (const int id :
            {PlaybackMenu::SequencePlay, PlaybackMenu::Pause, PlaybackMenu::Stop, PlaybackMenu::SingleFrame})
            AddButton(InstantPlayback, Left, playbackMenu->FindAction(id));
        for (const int id : {PlaybackMenu::Snapshot, PlaybackMenu::Record, PlaybackMenu::Preview})
            AddButton(InstantPlayback, Right, playbackMenu->FindAction(id));
    }
}

QToolButton* CStreamPlayToolBar::AddButton(PlayMode mode, Side side, QAction* action)
{
    // The cast gives null for a null action, too, so callers may pass on what a menu returned
    // without a check.
    auto* entry = qobject_cast<SentrelGUIToolkit::CAction*>(action);
    if (!entry)
        return nullptr;
    auto* button = new QToolButton(GetShelf());
    button->setFixedSize(ButtonSize);
    button->setAutoRaise(true);
    button->setFocusPolicy(Qt::NoFocus); // the keyboard reaches the menu
    button->installEventFilter(this);
    entry->SetLinkButton(button);
    m_buttons[mode][side].append(button);
    return button;
}

void CStreamPlayToolBar::SetPlayMode(int mode)
{
    // The comparison picks index 0 or 1, so a mode other than InstantPlayback counts as live view.
    for (const Side side : {Left, Right})
        AddWidgets(side, m_buttons[mode == InstantPlayback][side]);
    LayoutAll();
}

bool CStreamPlayToolBar::eventFilter(QObject* watched, QEvent* event)
{
    // The press is reported first and then left to the base class, which decides whether it is
    // used up.
    if (event->type() == QEvent::MouseButtonPress)
        emit SignalToolButtonPressed();
    return CPlayWndToolBar::eventFilter(watched, event);
}
