#pragma once

#include "api/Id.h"
#include "platform/sonvix/PlayLocalFile.h"
#include "platform/toolkit/BaseDialog.h"

#include <QTimer>

#include <deque>

class CPlayerSizes;

namespace Ui {
class CBasePlayerClass;
}

// The modeless window that plays one clip from the disk. Closing it ends the clip; the window stays for the next one.
// Start, stop and snapshots are logged when the clip's camera is known.
class CBasePlayWnd : public SentrelGUIToolkit::CBaseDialog, public Sonvix::CPlayLocalFileObserver {
    Q_OBJECT

public:
    explicit CBasePlayWnd(QWidget* parent, bool showOpenButton = true);
    ~CBasePlayWnd() override;

    // Comes to the front and plays the clip, or tells that it cannot.
    void PlayClip(sentrel::ID cameraId, const std::string& path);

    void SetCameraID(sentrel::ID cameraId) { m_cameraID = cameraId; }
    // A path that is empty or too long leaves the player without a clip.
    void SetPlayFile(const std::string& path);
    void SetPlayFile(const QString& path) { SetPlayFile(path.toStdString()); }

    void done(int result) override;

public slots:
    int OnStartPlay(); // -1 without a path
    void On4CifBtnClicked();
    void OnEZoom(float left, float top, float right, float bottom);

signals:
    void SignalStateChanged(int state); // from the Notify loop

protected:
    bool event(QEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dropEvent(QDropEvent* event) override;

private:
    enum class Motion { Stopped, Playing, Paused, SinglePictures };

    void UpdatePlayState(int state) override { emit SignalStateChanged(state); }
    static void DrawCallback(long port, QPainter* painter, void* user);

    void DressButtons();
    void ConnectControls();
    void OpenFile();
    void PlayWithoutCamera(const QString& path);
    void TellFailure(const QString& sentence);
    void OnStopPlay();
    void OnNormal();
    void OnSpeedSlow(int steps);
    void OnSpeedFast(int steps);
    void OnEnableZoom(bool on);
    void OnTimer();
    void SliderChanged(int position);
    void OnOpenVolumeStateChanged(bool open);
    void OnSnapshot();

    void OnStateChanged(int state);
    void OnStarted();
    void OnStateStopPlayEvent();
    void ShowMotion(Motion motion);
    void ShowTime();
    void ShowSound(bool on);
    void WritePlaybackLog(int type) const;
    void WriteStopLog(); // once for each start

    const std::unique_ptr<Ui::CBasePlayerClass> m_ui;
    std::unique_ptr<CPlayerSizes> m_sizes;
    Sonvix::CPlayLocalFile m_playLocalFile;
    QTimer m_timer;
    std::string m_playFile;
    sentrel::ID m_cameraID; // of that path
    // States are told a moment later, when the next clip may have been chosen already.
    std::deque<sentrel::ID> m_startingCameras; // of the starts that have not been told yet
    sentrel::ID m_playingCamera; // of the last that has, until its stop is logged
};
