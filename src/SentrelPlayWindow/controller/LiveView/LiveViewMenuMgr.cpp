/*
 * Builds a right-click menu from one constant table and reports each pick as a signal. A type
 * minus one is its row in that table, and the map of built actions is keyed by type. Until
 * InitMenu has run with some types, ShowMenu and the setters for entries do nothing. A click
 * changes no text or icon by itself: the owner calls the state setters, which swap an entry
 * between its two looks.
 */
#include "SentrelPlayWindow/controller/LiveView/LiveViewMenuMgr.h"

#include "platform/toolkit/Action.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/Menu.h"

using namespace SentrelGUIToolkit;

namespace {

struct Look {
    const char* Text = nullptr;
    const char* Icon = nullptr; // a resource, or a file among those of the tool bar
};

struct Entry {
    char Group; // a separator stands between two
    Look First;
    Look Second; // while its function runs
};

// By type, from 1.
constexpr Entry Entries[] = {
    {'A', {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Stop Preview"), "StopSmall.png"},
        {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Start Preview"), "PlaySmall.png"}},
    {'B', {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Snapshot"), "SnapshotSmall.png"}},
    {'B', {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Print Snapshot"), "Print.png"}},
    {'B', {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Email Snapshot"), "MailSend.png"}},
    {'B', {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Start Recording"), "Record.png"},
        {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Stop Recording"), "Recording.png"}},
    {'B', {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Open Window PTZ Control"), "PTZ.png"},
        {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Close Window PTZ Control"), "PTZ.png"}},
    {'B', {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Open Zoom"), "EZoom.png"},
        {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Close Zoom"), "EZoom.png"}},
    {'B', {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Enable Track"), ":/Sentrel/Icon/Images/Public/Icon/Search.png"},
        {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Disable Track"), ":/Sentrel/Icon/Images/Public/Icon/Search.png"}},
    {'B', {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Playback"), "Switch.png"}},
    {'C', {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Start Talking"), "Speech.png"},
        {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Stop Talking"), "Talking.png"}},
    {'C', {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Start IP Talking"), "Speech.png"},
        {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Stop IP Talking"), "Talking.png"}},
    {'C',
        {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Open Sound"),
            ":/Sentrel/Volume/Images/Public/Control/Volume/CloseSound.png"},
        {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Close Sound"),
            ":/Sentrel/Volume/Images/Public/Control/Volume/OpenSound.png"}},
    {'D', {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Camera State"), "StreamState.png"}},
    {'D', {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Camera Configure"), "StreamConfigure.png"}},
    {'D',
        {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "Synchronize Time"),
            ":/Sentrel/Menu/Images/System/Menu/Synchronization.png"}},
    {'D',
        {QT_TRANSLATE_NOOP("CLiveViewMenuMgr", "FishEye Expansion"),
            ":/Sentrel/Icon/Images/Public/Icon/FishEyeExpansion.png"}},
};
// A row added or dropped without moving the last type, FishEye = 16, doesn't compile; the order of
// the rows is not checked.
static_assert(std::size(Entries) == CLiveViewMenuMgr::FishEye);

} // namespace

CLiveViewMenuMgr::CLiveViewMenuMgr(QWidget* parent)
    : QObject(parent)
    , m_parent(parent)
{
}

void CLiveViewMenuMgr::InitMenu(const QList<int>& types)
{
    if (types.isEmpty() || m_menu)
        return;
    m_menu = new CMenu(m_parent);
    char group = 0;
    // Going by type rather than through the list makes the list's order and duplicates irrelevant,
    // and numbers outside 1 to 16 are passed over.
    for (int type = StopPreview; type <= FishEye; ++type) {
        if (!types.contains(type))
            continue;
        // Each built entry's group is compared with that of the one before. Types 1, 2, 5 and 10
        // give A, B, B, C, hence separators above 2 and 10; the initial 0 keeps one from the top.
        if (const char before = std::exchange(group, Entries[type - 1].Group); before && before != group)
            m_menu->addSeparator();
        AddEntry(LiveViewActionType(type));
    }
    m_menu->addSeparator(); // shows only above an extra entry
    SetExtraAction(m_extraAction);
}

void CLiveViewMenuMgr::AddEntry(LiveViewActionType type)
{
    auto* action = new CAction(m_parent);
    m_actions.insert(type, action);
    // SetLook finds the action through the map, so the insertion has to come first.
    SetLook(type, false);
    action->setEnabled(type == Playback || type == FishEye);
    m_menu->addAction(action);
    if (type == Playback) {
        BuildPlaybackMenu();
        action->setMenu(m_playbackMenu);
    } else {
        Report(action, type, -1);
    }
}

void CLiveViewMenuMgr::BuildPlaybackMenu()
{
    m_playbackMenu = new CMenu(m_parent);
    const std::pair<QString, int> lengths[] = {
        {tr("30s"), 30}, {tr("1min"), 60}, {tr("3min"), 180}, {tr("5min"), 300}, {tr("8min"), 480}, {tr("10min"), 600}};
    for (const auto& [text, seconds] : lengths)
        Report(m_playbackMenu->addAction(text), Playback, seconds);
}

void CLiveViewMenuMgr::Report(QAction* action, LiveViewActionType type, int parameter)
{
    // With this as context the connection ends with the manager, though the actions belong to the
    // parent widget and may outlive it.
    connect(action, &QAction::triggered, this,
        [this, type, parameter] { emit SignalLiveViewActionTriggered(type, parameter); });
}

void CLiveViewMenuMgr::ShowMenu(const QPoint& global)
{
    if (!m_menu)
        return;
    // The signal goes out before exec blocks, so a directly connected slot can still set the text
    // that is about to be shown.
    if (const QAction* track = GetAction(Track); track && track->isVisible())
        emit SignalMenuShow();
    m_menu->exec(global);
}

void CLiveViewMenuMgr::SetExtraAction(QAction* action)
{
    // Takes out the former entry, so that at most one extra stands in the menu. One that its owner
    // has deleted has already left the menu and reads as null here.
    if (m_menu && m_extraAction)
        m_menu->removeAction(m_extraAction);
    m_extraAction = action;
    if (m_menu && action)
        m_menu->addAction(action);
}

void CLiveViewMenuMgr::SetActionEnabled(int type, bool isEnabled)
{
    if (QAction* action = GetAction(type))
        action->setEnabled(isEnabled);
}

void CLiveViewMenuMgr::SetActionVisible(int type, bool isVisible)
{
    if (QAction* action = GetAction(type))
        action->setVisible(isVisible);
}

void CLiveViewMenuMgr::SetLook(int type, bool isSecond)
{
    QAction* action = GetAction(type);
    if (!action)
        return;
    // An action in the map proves that the type has a row. The second look may be asked only of a
    // row that has one, since its icon is dereferenced below. Preview is turned round: its second
    // look, Start Preview, is for when nothing is previewed.
    const Look& look = isSecond ? Entries[type - 1].Second : Entries[type - 1].First;
    const QString folder = *look.Icon == ':' ? "" : ":/Sentrel/Toolbar/Images/Public/Control/Toolbar/";
    action->setText(tr(look.Text));
    action->setIcon(GetIcon(folder + look.Icon));
}
