#pragma once

#include "SentrelPlayWindow/playback/BasePlaybackDisplayWnd.h"

#include <cstdint>

namespace sentrel {
class ICamera;
}

namespace SentrelPlayWindow {

class CInstantPlaybackController;

// Replays a camera's recordings inside its live tile. Times are seconds since 1970.
class CInstantPlaybackDisplayWnd : public CBasePlaybackDisplayWnd {
    Q_OBJECT

public:
    CInstantPlaybackDisplayWnd(CPlaybackMenuManager* menu, QWidget* tile);
    ~CInstantPlaybackDisplayWnd() override;

    // Ends what plays, searches, and plays what is found. When the search is refused, SignalStartPlaybackFailed comes
    // BEFORE this returns false; every other failure comes later.
    bool StartPlayback(const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end);
    // SignalPlaybackStopped follows later, and only if something played.
    void StopPlayback();

    bool IsSequencePlayback() const;
    bool SetPlaybackTime(std::int64_t time);
    bool Snapshot();
    bool GetPictureSize(unsigned* width, unsigned* height);
    int GetPlaybackSpeed() const; // -3 to 3
    bool IsClips() const;
    bool OpenSound();
    void CloseSound();
    bool IsOpenSound() const;
    bool SetVolume(unsigned short volume);
    unsigned short GetVolume() const;

signals:
    void SignalStartPlaybackFailed();
    void SignalPlaybackStopped();
    void SignalPlaySpeedChanged(int step);
    void SignalSoundChanged(bool open);
    void SignalSoundValueChanged(uint volume);
    void SignalRecordChanged(bool recording);
    void SignalScaleTypeChanged();

private:
    CInstantPlaybackController* GetInstantController() const;
};

} // namespace SentrelPlayWindow
