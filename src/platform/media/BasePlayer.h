#pragma once

#include "platform/media/DrawFun.h"
#include "platform/media/MediaFiles.h"

#include <cstdint>
#include <memory>
#include <string>

namespace media {

class CPlayer;

// What preview, playback and the player of clips offer alike. GUI thread. A false result leaves the reason as the
// thread's last error. A window is a widget, or null; it may be shown, hidden and deleted at any time.
class CBasePlayer {
public:
    CBasePlayer(const CBasePlayer&) = delete;
    CBasePlayer& operator=(const CBasePlayer&) = delete;

    // Paints the last picture again. May be called while a parent of the window paints.
    void RefreshPlay();
    // Shows only this part, in fractions of the whole picture, until the next start. A region without width or height
    // is the whole picture.
    bool SetDisplayRegion(float left, float top, float right, float bottom);
    bool GetPictureSize(unsigned& width, unsigned& height) const;
    // One callback at a time; null removes it, and so does a stop.
    bool RegisterDrawFun(DrawFun fun, void* user, unsigned = 0);
    // The callback's first argument; no other player has it.
    int GetPort() const { return m_port; }

    bool IsOpenSound() const;
    unsigned short GetVolume() const { return m_volume; } // 65535 is the loudest
    const std::string& GetLastSnapshotPath() const { return m_lastSnapshotPath; } // after a success

protected:
    CBasePlayer();
    ~CBasePlayer();

    // False, with its reason, when nothing plays.
    bool NeedsPlayer() const;
    bool SwitchSoundOn();
    bool SwitchSoundOff(); // false: it was off
    void KeepVolume(std::uint16_t volume);
    // "keep" does the saving. If it is null, these save on this thread and wait for the folder. The name of a recorded
    // picture has its time.
    bool TakeSnapshot(const std::string& cameraName, const KeepFile& keep, bool isRecorded = false);
    bool Save(const std::string& path, const std::function<bool()>& save, const KeepFile& keep);

    std::unique_ptr<CPlayer> m_player; // null while nothing plays

private:
    const int m_port;
    std::uint16_t m_volume = 32768;
    std::string m_lastSnapshotPath;
};

} // namespace media
