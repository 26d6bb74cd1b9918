/*
 * Shows the state of a playback in its menu. Each Show method stands for one phase and sets
 * visibility and enabling from what the playback is doing, what the device supports and whether
 * IsAlone holds. The main play entries and sound go through state values bound to the menu's
 * actions, while the others are set on the menu directly. Later calls overwrite earlier ones, so
 * the order inside a method counts. Without a menu the direct calls do nothing, but the state
 * values are still set.
 */
#include "SentrelPlayWindow/playback/controller/PlaybackMenuState.h"

namespace SentrelPlayWindow {

using namespace PlaybackMenu;

CPlaybackMenuState::CPlaybackMenuState(const Replora::CBasePlayback& playback, const CPlaybackAbility& ability)
    : m_playback(playback)
    , m_ability(ability)
{
}

void CPlaybackMenuState::SetMenu(CPlaybackMenuManager* menu)
{
    m_menu = menu;
    const auto find = [menu](Id id) { return menu ? menu->FindAction(id) : nullptr; };
    // Each row binds one menu entry to the state that enables it and the state that shows it. A
    // new entry driven by SetStateValue needs a row here.
    constexpr std::tuple<Id, StateId, StateId> Bound[] = {
        {ReversePlay, ReverseEnabled, ReverseVisible},
        {SequencePlay, SequenceEnabled, SequenceVisible},
        {Pause, PauseEnabled, PauseVisible},
        {Stop, StopEnabled, StopVisible},
        {SingleFrame, FrameEnabled, FrameVisible},
        {Fast, FastEnabled, FastVisible},
        {Slow, SlowEnabled, SlowVisible},
    };
    for (const auto& [entry, enabled, visible] : Bound) {
        AddMapping(enabled, find(entry), "enabled");
        AddMapping(visible, find(entry), "visible");
    }
    // Sound has no visible state; only its enabling follows the playback.
    AddMapping(SoundEnabled, find(Sound), "enabled");
}

void CPlaybackMenuState::SetStateValue(StateId id, bool value)
{
    SetMappedValue(id, value);
    // Sound controls outside the menu can follow this signal.
    if (id == SoundEnabled)
        emit SignalSoundEnabled(value);
}

void CPlaybackMenuState::Offer(Id id, bool visible, bool enabled)
{
    if (m_menu)
        m_menu->SetActionVisible(id, visible);
    Enable(id, enabled);
}

// Both ends are included, and the range follows the numeric order of the Ids. An Id inserted
// between two ends is therefore switched along with its neighbours.
void CPlaybackMenuState::Enable(Id first, Id last, bool enabled)
{
    for (int id = first; m_menu && id <= last; ++id)
        m_menu->SetActionEnabled(id, enabled);
}

// The three ways to play, while the picture doesn't move.
void CPlaybackMenuState::OfferStarts(bool enabled)
{
    SetStateValue(ReverseVisible, IsAlone() && m_ability.IsSupportReverse());
    SetStateValue(ReverseEnabled, enabled);
    SetStateValue(SequenceVisible, true);
    SetStateValue(SequenceEnabled, enabled);
    Offer(ConvertPlay, IsAlone() && m_ability.IsSupportConvert(), enabled);
}

void CPlaybackMenuState::OfferFishEye(bool enabled)
{
    Offer(FishEye, m_ability.IsFishEye(), enabled && m_ability.IsFishEye());
}

void CPlaybackMenuState::ShowInit()
{
    OfferStarts(false);
    // Must follow OfferStarts(false), which has just disabled this entry.
    Enable(ConvertPlay, true); // its settings need no recording
    Enable(Download, false);
    // Shown whatever the device supports; ShowReady later hides it where tags aren't supported.
    Offer(TagControl, true, false);
    OfferFishEye(false);
}

void CPlaybackMenuState::ShowReady()
{
    OfferStarts(true);
    UpdateTagActions();
    SetStateValue(PauseVisible, false);
    SetStateValue(StopVisible, true);
    for (const StateId id : {FrameVisible, FastVisible, SlowVisible})
        SetStateValue(id, IsAlone());
    // These three appear as soon as the device is known to support them, but stay disabled while
    // nothing plays.
    Offer(SmartSearch, m_ability.IsSupportSmartSearch(), false);
    Offer(VirtualPlane, m_ability.IsSupportTraverseVirtualPlane(), false);
    Offer(Intrusion, m_ability.IsSupportFieldDetection(), false);
    Offer(Download, true, true);
    OfferFishEye(false);
}

void CPlaybackMenuState::ShowPlaying()
{
    // Forward play offers the change to reverse, and any other way offers the change to forward.
    // In reverse, for example, forward is false, so ReversePlay is hidden and SequencePlay is
    // enabled.
    const bool forward = m_playback.IsSequencePlayback(), converted = m_playback.IsConvertPlayback();
    SetStateValue(ReverseVisible, IsAlone() && forward && m_ability.IsSupportReverse());
    SetStateValue(ReverseEnabled, forward);
    SetStateValue(SequenceVisible, IsAlone() && !forward);
    SetStateValue(SequenceEnabled, !forward);
    SetStateValue(PauseVisible, IsAlone());
    for (const StateId id : {PauseEnabled, StopEnabled, FrameEnabled})
        SetStateValue(id, true);
    Offer(ConvertPlay, IsAlone() && !converted && m_ability.IsSupportConvert(), !converted);
    UpdateSpeedActions();
    Enable(DigitalZoom, true);
    Enable(ConfigConvertPlay, SmartDeleteArea, true);
    Enable(SmartStartSearch, true);
    Enable(VirtualPlane, Record, true);
    // Comes after the ranges, so that these end up hidden and disabled even if a range covers
    // them.
    for (const Id id : {Sensitivity1, Sensitivity2, Sensitivity3})
        Offer(id, false, false);
    // Enabled only when its submenu has at least one channel to choose; a missing menu, action or
    // submenu counts as none.
    const QAction* channels = m_menu ? m_menu->FindAction(SwitchChannel) : nullptr;
    Enable(SwitchChannel, channels && channels->menu() && !channels->menu()->actions().isEmpty());
    OfferFishEye(true);
    // Reverse play offers no sound.
    SetStateValue(SoundEnabled, !m_playback.IsReversePlayback());
    UpdateTagActions();
}

// For a picture that stands still during a playback. The starts take the place of Pause, and Stop
// stays available.
void CPlaybackMenuState::ShowStill()
{
    OfferStarts(true);
    SetStateValue(PauseVisible, false);
    SetStateValue(PauseEnabled, false);
    SetStateValue(StopEnabled, true);
    SetStateValue(FrameEnabled, m_playback.IsFrame());
    UpdateSpeedActions();
    Enable(DigitalZoom, true);
    Enable(PrecisePosition, Record, true);
}

void CPlaybackMenuState::ShowStopped()
{
    // With files still set, playing can begin again at once; otherwise the starts are shown
    // disabled.
    OfferStarts(m_playback.IsEnable());
    for (const StateId id : {PauseVisible, PauseEnabled, StopEnabled, FrameEnabled, SoundEnabled})
        SetStateValue(id, false);
    UpdateSpeedActions();
    for (const Id id : {DigitalZoom, QuickAddTag, CustomAddTag, SmartSearch, VirtualPlane, Intrusion, SwitchChannel})
        Enable(id, false);
    Enable(PrecisePosition, Record, false);
    OfferFishEye(false);
    // Closes the menu if it is open, as its entries belonged to the playback that ended.
    if (m_menu)
        m_menu->hide();
}

// Takes away every start and Pause, so that only Stop is left of the main controls. ConvertPlay
// has no bound state and is hidden on the menu itself.
void CPlaybackMenuState::ShowSyncPaused()
{
    for (const StateId id : {ReverseVisible, SequenceVisible, PauseVisible})
        SetStateValue(id, false);
    SetStateValue(StopEnabled, true);
    if (m_menu)
        m_menu->SetActionVisible(ConvertPlay, false);
}

void CPlaybackMenuState::HideTrickPlayActions()
{
    for (const StateId id : {ReverseVisible, PauseVisible, FrameVisible})
        SetStateValue(id, false);
    // Forward play is left as the one way to start, and is hidden too once something plays.
    SetStateValue(SequenceVisible, !m_playback.IsPlayback());
    UpdateSpeedActions();
    OfferFishEye(false);
}

void CPlaybackMenuState::RestoreTrickPlayActions()
{
    SetStateValue(ReverseVisible, m_ability.IsSupportReverse());
    SetStateValue(FrameVisible, IsAlone());
    UpdateSpeedActions();
    OfferFishEye(true);
}

// Call this after every change of speed, pause or frame mode. Speed runs from -3 to 3: at 3 Fast
// is disabled and Slow enabled, at -3 the other way round, and at 0 both are enabled. While
// paused, in frame mode or stopped, both are disabled. Visibility changes only during playback, so
// a stop leaves it as it was.
void CPlaybackMenuState::UpdateSpeedActions()
{
    constexpr int LastStep = 3;
    if (m_playback.IsPlayback()) {
        SetStateValue(FastVisible, IsAlone());
        SetStateValue(SlowVisible, IsAlone());
    }
    const bool moves = m_playback.IsPlayback() && !m_playback.IsPause() && !m_playback.IsFrame();
    SetStateValue(FastEnabled, moves && m_playback.GetPlaybackSpeed() != LastStep);
    SetStateValue(SlowEnabled, moves && m_playback.GetPlaybackSpeed() != -LastStep);
}

void CPlaybackMenuState::UpdateTagActions()
{
    const Replora::CPlaybackFile* file = m_playback.GetCurPlayFile();
    // A manual recording streamed from a NAS takes no new tags. Without a current file this is
    // false, and the playback check below decides alone.
    const bool takesNone =
        file && file->GetFileType() == Replora::CPlaybackFile::Manual && m_playback.IsGetStreamFromNAS();
    Offer(TagControl, m_ability.IsSupportLabel(), true);
    // Existing tags can be edited without a running playback, while adding one needs it.
    Enable(EditTag, true);
    Enable(QuickAddTag, CustomAddTag, m_playback.IsPlayback() && !takesNone);
}

} // namespace SentrelPlayWindow
