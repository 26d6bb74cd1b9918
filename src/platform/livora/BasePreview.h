#pragma once

#include "api/Groups.h"
#include "platform/common/ObserverList.h"
#include "platform/livora/PreviewObserver.h"
#include "platform/media/BasePlayer.h"
#include "platform/media/Recorder.h"
#include "platform/rivet/Error.h"

#include <QPointer>
#include <QTimer>
#include <QWidget>

namespace media {
class CCameraStream;
} // namespace media

namespace Livora {

using media::DrawFun;

// One running picture. Drawing, zoom and picture size are those of media::CBasePlayer.
class CBasePreview : public media::CBasePlayer {
public:
    // Devices have one smaller stream, so 1 to 3 are the same.
    enum StreamType : int { MainStream = 0, SubStream = 1, ThirdStream = 2, TranscodedStream = 3, CameraStream = 100 };

    virtual ~CBasePreview();

    void RegisterObserver(CPreviewObserver* observer) { m_observers->AddObserver(observer); }
    // When it returns, no notice runs and none follows.
    void SyncUnregisterObserver(CPreviewObserver* observer) { m_observers->RemoveObserver(observer); }

    // Does not wait for the device; a refusal comes as a notice. A running preview is stopped first. A stream that is
    // lost, or whose device is away from the start, is asked for every second.
    bool StartPreview(QWidget* window, StreamType type);
    // Whether a stream that is refused at the start is asked for again, too. Else the preview ends.
    void SetPatient(bool isPatient) { m_isPatient = isPatient; }
    bool IsPatient() const { return m_isPatient; }
    // Ends recording and sound, then the picture.
    bool StopPreview();
    bool IsPreview() const { return m_player != nullptr; } // also while the stream is lost
    bool SetStreamType(StreamType type);
    // Hides or shows the picture until the next start; preview, recording and sound go on.
    void Display(bool show);

    bool Snapshot(const media::KeepFile& keep = nullptr);

    // "follow" hears of each event of the clip before the observers do.
    bool StartRecord(const media::FollowClip& follow = nullptr);
    // The file is closed when it returns, unless its folder hangs.
    bool StopRecord();
    bool IsRecord() const;

    bool OpenSound();
    bool CloseSound();

protected:
    CBasePreview();

    sentrel::ICamera* m_nextCamera = nullptr;

private:
    int DeviceStreamType(StreamType type) const;
    void OnShown(bool announced);
    void OnFailed(Rivet::Error::ErrorCode error);
    bool IsLost() const { return m_trouble == Trouble::Away || m_trouble == Trouble::Refused; }
    void Tell(PreviewState::Type type, const std::string& text = {}, Rivet::Error::ErrorCode error = {});

    using Observers = sentrel::CObserverList<CPreviewObserver>;
    const std::shared_ptr<Observers> m_observers = std::make_shared<Observers>(); // a recording may outlive this
    sentrel::ICamera* m_camera = nullptr; // the one that is shown
    std::weak_ptr<media::CCameraStream> m_stream;
    QPointer<QWidget> m_window;
    enum class Trouble { None, NoKey, Away, Refused } m_trouble = Trouble::None; // the last that was told
    bool m_isPatient = false;
    QTimer m_silence; // since the start or the last picture
};

using StreamType = CBasePreview::StreamType;

} // namespace Livora
