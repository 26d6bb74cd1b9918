#pragma once

#include "platform/replora/BasePlayback.h"
#include "platform/toolkit/DataObjectMapper.h"
#include "SentrelPlayWindow/playback/controller/PlaybackAbility.h"
#include "SentrelPlayWindow/playback/PlaybackMenuManager.h"

namespace SentrelPlayWindow {

// Offers those entries of the playback menu that make sense for what plays and for the camera's device. It keeps no
// state but the menu's own, so a state may be shown again at any time. The controller tells when.
class CPlaybackMenuState : public QObject, private SentrelGUIToolkit::CDataObjectMapper {
    Q_OBJECT

public:
    CPlaybackMenuState(const Replora::CBasePlayback& playback, const CPlaybackAbility& ability);

    void SetMenu(CPlaybackMenuManager* menu);
    CPlaybackMenuManager* GetMenu() const { return m_menu; }
    bool IsSoundEnabled() const { return GetMappedValue(SoundEnabled).toBool(); }

    void ShowInit(); // after ShowStopped
    void ShowReady();
    void ShowPlaying();
    void ShowStill(); // paused, or on a single picture
    void ShowStopped();
    void ShowSyncPaused();
    void HideTrickPlayActions();
    void RestoreTrickPlayActions(); // after the present state
    void UpdateSpeedActions();

signals:
    void SignalSoundEnabled(bool enabled);

private:
    // clang-format off
    enum StateId {
        ReverseEnabled = 1, ReverseVisible, SequenceEnabled, SequenceVisible, PauseEnabled, PauseVisible,
        StopEnabled, StopVisible, FrameEnabled, FrameVisible,
        FastEnabled = 13, FastVisible, SlowEnabled, SlowVisible,
        SoundEnabled = 20,
    };
    // clang-format on

    void SetStateValue(StateId id, bool value);
    void Offer(PlaybackMenu::Id id, bool visible, bool enabled);
    void Enable(PlaybackMenu::Id first, PlaybackMenu::Id last, bool enabled);
    void Enable(PlaybackMenu::Id id, bool enabled) { Enable(id, id, enabled); }
    void OfferStarts(bool enabled);
    void OfferFishEye(bool enabled);
    void UpdateTagActions();
    bool IsAlone() const { return !m_playback.IsSynchronize(); } // not in step with other playbacks

    const Replora::CBasePlayback& m_playback;
    const CPlaybackAbility& m_ability;
    QPointer<CPlaybackMenuManager> m_menu;
};

} // namespace SentrelPlayWindow
