/*
 * Plays one local clip in a window and keeps the controls in step with the player. A clip comes in
 * through PlayClip, the file dialog or a drop, which set m_playFile and m_cameraID and then run
 * OnStartPlay; that stops the old clip, waits for the new one to open and hands it to
 * m_playLocalFile. The buttons just send requests to the player: the display follows the states
 * that come back through the queued SignalStateChanged to OnStateChanged. As states lag behind
 * requests, cameras wait in m_startingCameras until Started moves them to m_playingCamera, which
 * the log and snapshots use.
 */
#include "ui/LocalPlayer/BasePlayWnd.h"

#include "api/ErrorCode.h"
#include "logical/System/SystemManager.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/ErrorText.h"
#include "platform/modexa/SystemStatusMonitor.h"
#include "platform/rivet/Error.h"
#include "platform/rivet/TimeUtil.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/Windows.h"
#include "SentrelPlayWindow/common/SnapshotKeeper.h"
#include "ui/LocalPlayer/PlayerSizes.h"
#include "ui/LocalPlayer/PlaySlider.h"
#include "ui_BasePlayWnd.h"

#include <QDropEvent>
#include <QFileDialog>

using namespace SentrelGUIToolkit;
using sentrel::OperationLogStruct;

// SetPlayFile counts UTF-8 bytes, not characters: 255 bytes pass, 256 leave the player without a
// clip.
static constexpr size_t LongestPath = 255; // bytes
static constexpr std::chrono::seconds TimeInterval(1);

static const sentrel::ISystemConfig& Options()
{
    return *Rivet::The<sentrel::CSystemManager>().GetSystemConfig();
}

static unsigned GetBFramesToThrow()
{
    // Setting 0 throws away 2 B-frames, 1 throws away 1, and any other value 0.
    const int performance = Options().GetPlayPerformance();
    return performance == 0 ? 2 : performance == 1 ? 1 : 0;
}

static QString TimeText(unsigned seconds)
{
    // For example 3725 seconds: 3725 / 3600 = 1, 62 % 60 = 2 and 3725 % 60 = 5 give "01:02:05".
    // From 100 hours on the first field grows to three digits.
    return QString::asprintf("%02u:%02u:%02u", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

// Beside the clip: its name, the time of the picture, and the present millisecond.
static std::string MakeSnapshotPath(const std::string& clipPath, std::int64_t pictureTime, Sonvix::SnapshotType type)
{
    // completeBaseName drops just the last suffix, so "gate.north.mp4" gives "gate.north". The
    // milliseconds at the end keep two snapshots of the same picture apart.
    const QFileInfo clip(QString::fromStdString(clipPath));
    return clip.dir().filePath(clip.completeBaseName()).toStdString() + '_'
        + Rivet::TimeUtil::TimeT2StrShortDatetime(pictureTime) + '_'
        + std::to_string(QDateTime::currentMSecsSinceEpoch()) + (type == Sonvix::Bmp ? ".bmp" : ".jpg");
}

// Empty unless exactly one local clip is dragged.
static QString GetDraggedClip(const QDropEvent& event)
{
    // value(0) yields an empty string when there are no files, so the list needs no check of its
    // own.
    const QString path = GetDragFiles(event.mimeData()).value(0);
    return event.mimeData()->urls().size() == 1 && path.endsWith(".mp4") ? path : QString();
}

CBasePlayWnd::CBasePlayWnd(QWidget* parent, bool showOpenButton)
    : CBaseDialog(parent, false)
    , m_ui(std::make_unique<Ui::CBasePlayerClass>())
{
    m_ui->setupUi(GetSetUpUiWidget());
    SetTitle(tr("Video Player"));
    GetCloseBtn()->setVisible(true);
    SetTitleDoubleClickEnable(true);
    setAcceptDrops(true);
    m_ui->m_pBtnPath->setVisible(showOpenButton);
    // The slider counts in the player's own positions, so values pass between the two without
    // scaling.
    m_ui->m_pSlider->setRange(0, Sonvix::CPlayLocalFile::LastPlayPos);
    m_ui->m_pLabelSpeed->raise();
    // The label lies over the picture; clicks and drags on it have to reach what is below.
    m_ui->m_pLabelSpeed->setAttribute(Qt::WA_TransparentForMouseEvents);
    m_ui->m_pFramePlayWnd->installEventFilter(this);
    DressButtons();
    ConnectControls();
    // Puts the controls into the stopped state, as no Stopped arrives before the first clip.
    OnStateStopPlayEvent();
    m_sizes = std::make_unique<CPlayerSizes>(*this);
    // Registered last, so that states are not reported to a window that is still being built.
    m_playLocalFile.RegisterObserver(this);
}

CBasePlayWnd::~CBasePlayWnd()
{
    m_playLocalFile.AsyncUnregisterObserver(this);
    m_ui->m_pFramePlayWnd->removeEventFilter(this);
    WriteStopLog(); // no state is told any more of a clip that ends with its window or with the client
}

void CBasePlayWnd::DressButtons()
{
    // The first two buttons look alike on purpose: ShowMotion shows one or the other in the same
    // place, to start a clip or to go on with it.
    const std::tuple<QToolButton*, QString, QString> buttons[] = {
        {m_ui->m_pBtnPlay, "Play", tr("Play")},
        {m_ui->m_pBtnNormal, "Play", tr("Play")},
        {m_ui->m_pBtnPause, "Pause", tr("Pause")},
        {m_ui->m_pBtnStop, "Stop", tr("Stop")},
        {m_ui->m_pBtnFrame, "Frame", tr("Frame")},
        {m_ui->m_pBtnZoom, "Zoom", tr("Digital Zoom")},
        {m_ui->m_pBtnSnapshot, "Snapshot", tr("Snapshot")},
        {m_ui->m_pBtnPath, "Video", tr("Open file")},
    };
    for (const auto& [button, picture, tip] : buttons) {
        const QString path = ":/Sentrel/Player/Images/Public/Component/Player/" + picture;
        QIcon icon(path + ".png");
        icon.addFile(path + "Hover.png", {}, QIcon::Active);
        // The On state is that of a checked button, so digital zoom keeps the hover picture while
        // it is switched on.
        icon.addFile(path + "Hover.png", {}, QIcon::Normal, QIcon::On);
        icon.addFile(path + "Dis.png", {}, QIcon::Disabled);
        button->setIcon(icon);
        button->setIconSize(button->maximumSize());
        button->setAutoRaise(true);
        button->setToolTip(tip);
    }
    m_ui->m_pBtnSpeed->setToolTip(tr("Speed"));
}

void CBasePlayWnd::ConnectControls()
{
    connect(m_ui->m_pBtnPlay, &QToolButton::clicked, this, &CBasePlayWnd::OnStartPlay);
    connect(m_ui->m_pBtnNormal, &QToolButton::clicked, this, &CBasePlayWnd::OnNormal);
    connect(m_ui->m_pBtnPause, &QToolButton::clicked, this, [this] { m_playLocalFile.Pause(true); });
    connect(m_ui->m_pBtnStop, &QToolButton::clicked, this, &CBasePlayWnd::OnStopPlay);
    connect(m_ui->m_pBtnFrame, &QToolButton::clicked, this, [this] { m_playLocalFile.Frame(); });
    connect(m_ui->m_pBtnZoom, &QToolButton::toggled, this, &CBasePlayWnd::OnEnableZoom);
    connect(m_ui->m_pBtnSnapshot, &QToolButton::clicked, this, &CBasePlayWnd::OnSnapshot);
    connect(m_ui->m_pBtnPath, &QToolButton::clicked, this, &CBasePlayWnd::OpenFile);
    connect(m_ui->m_pBtnSpeed, &CPlayButton::SignalSlow, this, &CBasePlayWnd::OnSpeedSlow);
    connect(m_ui->m_pBtnSpeed, &CPlayButton::SignalFast, this, &CBasePlayWnd::OnSpeedFast);
    connect(m_ui->m_pBtnVolumnCtrl, &CVolumeButton::SignalSoundOpened, this, &CBasePlayWnd::OnOpenVolumeStateChanged);
    connect(m_ui->m_pBtnVolumnCtrl, &CVolumeButton::SignalVolumeValueChanged, this,
        [this](int volume) { m_playLocalFile.SetVolume(std::uint16_t(volume)); });
    connect(m_ui->m_pSlider, &CSlider::SignalValueChangedReleased, this, &CBasePlayWnd::SliderChanged);
    connect(m_ui->m_pFramePlayWnd, &CPlayWndFrame::SignalEZoomCtrl, this, &CBasePlayWnd::OnEZoom);
    connect(&m_timer, &QTimer::timeout, this, &CBasePlayWnd::OnTimer);
    // Queued, so that a state is handled after the call that caused it has returned. Handled
    // directly, Started could reach OnStarted before OnStartPlay has stored the camera, and
    // front() would be called on an empty queue.
    connect(this, &CBasePlayWnd::SignalStateChanged, this, &CBasePlayWnd::OnStateChanged, Qt::QueuedConnection);
}

void CBasePlayWnd::PlayClip(sentrel::ID cameraId, const std::string& path)
{
    // The camera has to be set before the start, because OnStartPlay stores m_cameraID with the
    // clip. Its -1 means that there is no path; a clip that fails to start has been reported there
    // already and returns 0, so the operator does not get two messages.
    SetCameraID(cameraId);
    SetPlayFile(path);
    if (OnStartPlay() != 0)
        Modexa::Notices().ShowFailure(tr("Start playback failed!"), this);
    BringToFront(*this); // after the wait for the clip: a window that opens during it would not get the keyboard
}

void CBasePlayWnd::SetPlayFile(const std::string& path)
{
    // A path that fits just replaces the old one: the clip that is running goes on until
    // OnStartPlay.
    m_playFile = path.size() <= LongestPath ? path : std::string();
    if (m_playFile.empty())
        OnStopPlay(); // the clip before must not pass for the one that was asked for
}

void CBasePlayWnd::OpenFile()
{
    // The dialog opens at the clip played last, or in the folder for saved videos if there is
    // none. Cancelling gives an empty path and leaves the present clip alone.
    const QString start = QString::fromStdString(m_playFile.empty() ? Options().GetVideoSavedPath() : m_playFile);
    const QString path =
        QFileDialog::getOpenFileName(this, tr("Select Video File"), start, tr("Video Files") + " (*.mp4)");
    if (!path.isEmpty())
        PlayWithoutCamera(path);
}

void CBasePlayWnd::dragEnterEvent(QDragEnterEvent* event)
{
    // As a copy: after a move, where it came from would delete the clip.
    event->setDropAction(Qt::CopyAction);
    // Without acceptance here Qt sends no drop for this drag.
    event->setAccepted(!GetDraggedClip(*event).isEmpty());
}

void CBasePlayWnd::dropEvent(QDropEvent* event)
{
    if (const QString path = GetDraggedClip(*event); !path.isEmpty())
        PlayWithoutCamera(path);
    event->setDropAction(Qt::CopyAction);
    event->accept();
}

void CBasePlayWnd::PlayWithoutCamera(const QString& path)
{
    // Clears the camera of the clip before, or this one would be logged under it.
    m_cameraID = {};
    m_playFile = path.toStdString();
    OnStartPlay();
}

int CBasePlayWnd::OnStartPlay()
{
    if (m_playFile.empty())
        return -1;
    OnStopPlay();
    // A copy, because m_playFile can change during the wait below: done() empties it, and another
    // clip replaces it. The comparison afterwards then drops the clip just opened. That returns 0,
    // since it is no failure to report.
    const std::string path = m_playFile;
    const auto clip = CWaitWatcher::RunAndWait([path] { return Sonvix::OpenClip(path); }, this, tr("Processing..."));
    if (path != m_playFile) // closed meanwhile
        return 0;
    if (m_playLocalFile.StartPlay(clip, m_ui->m_pFramePlayWnd)) {
        // Stored after a successful start alone: OnStarted takes one entry for each Started, so an
        // entry for a failed start would shift the cameras of the clips that follow.
        m_startingCameras.push_back(m_cameraID);
        m_playLocalFile.ThrowBFrame(GetBFramesToThrow());
        m_playLocalFile.RegisterDrawFun(DrawCallback, this);
    } else {
        TellFailure(tr("Start playback failed!"));
    }
    return 0;
}

// The sentence blames the clip, so another cause has to be named.
void CBasePlayWnd::TellFailure(const QString& sentence)
{
    // Reads the last error, so this has to be called straight after the call that failed, before
    // another one replaces the error.
    if (Rivet::Error::GetLastError().Code == sentrel::ErrorNo::ModuleMissing)
        Modexa::ShowLastFailure({}, {}, this);
    else
        Modexa::Notices().ShowFailure(sentence, this);
}

void CBasePlayWnd::OnStopPlay()
{
    // The controls are not reset here but when Stopped arrives. Unchecking the zoom button runs
    // OnEnableZoom(false), which also drops the display region, so the next clip starts unzoomed.
    m_playLocalFile.StopPlay();
    m_ui->m_pBtnZoom->setChecked(false);
}

// Both the close button and Escape end here.
void CBasePlayWnd::done(int result)
{
    // The empty path stops the clip through SetPlayFile. It also cancels a start that is still
    // waiting in OnStartPlay, where the paths no longer match.
    SetPlayFile(std::string());
    m_sizes->ResizeForMode(CPlayerSizes::Cif);
    CBaseDialog::done(result);
}

void CBasePlayWnd::On4CifBtnClicked()
{
    m_sizes->ResizeForMode(CPlayerSizes::FourCif);
}

void CBasePlayWnd::OnNormal()
{
    // This button is shown while the clip is paused and while it is stepped by single pictures.
    // The first is ended by lifting the pause, the second by going back to normal playing.
    if (m_playLocalFile.IsPause())
        m_playLocalFile.Pause(false);
    else
        m_playLocalFile.Normal();
}

void CBasePlayWnd::OnSpeedSlow(int steps)
{
    // The player changes its speed by one step per call, so a move of 3 on the speed control takes
    // three calls.
    for (int step = 0; step < steps; ++step)
        m_playLocalFile.Slow();
}

void CBasePlayWnd::OnSpeedFast(int steps)
{
    for (int step = 0; step < steps; ++step)
        m_playLocalFile.Fast();
}

void CBasePlayWnd::OnEnableZoom(bool on)
{
    m_ui->m_pFramePlayWnd->EnableZoom(on);
    // Four zeros give up the zoomed part; eventFilter uses them in the same way.
    if (!on)
        m_playLocalFile.SetDisplayRegion(0, 0, 0, 0);
}

void CBasePlayWnd::OnEZoom(float left, float top, float right, float bottom)
{
    if (m_ui->m_pBtnZoom->isChecked())
        m_playLocalFile.SetDisplayRegion(left, top, right, bottom);
}

void CBasePlayWnd::DrawCallback(long, QPainter* painter, void* user)
{
    // The user pointer is the window that OnStartPlay registered along with this function.
    static_cast<CBasePlayWnd*>(user)->m_ui->m_pFramePlayWnd->DrawZoomRect(*painter);
}

void CBasePlayWnd::OnTimer()
{
    // While the operator drags the slider, the timer must not pull it back to the playing
    // position.
    if (m_ui->m_pSlider->isSliderDown())
        return;
    // In single-picture mode the slider is set by OnStateChanged for each SinglePicture state
    // instead.
    if (!m_playLocalFile.IsPause() && !m_playLocalFile.IsFrame())
        m_ui->m_pSlider->setValue(m_playLocalFile.GetPlayPos());
    ShowTime();
}

void CBasePlayWnd::SliderChanged(int position)
{
    // Shows the new time at once rather than at the next tick, up to a second later.
    if (m_playLocalFile.IsPlay() && m_playLocalFile.SetPlayPos(position))
        ShowTime();
}

void CBasePlayWnd::OnOpenVolumeStateChanged(bool open)
{
    // If the sound cannot be opened, ShowSound is skipped, so the button is not set to open. A
    // failure that turns up later arrives as SoundFailed and closes it again.
    if (!open) {
        m_playLocalFile.CloseSound();
    } else if (!m_playLocalFile.OpenSound()) {
        TellFailure(tr("The video file does not support voice."));
        return;
    }
    ShowSound(open);
}

void CBasePlayWnd::OnSnapshot()
{
    if (!m_playLocalFile.IsPlay())
        return;
    if (!Modexa::StatusMonitor().IsSnapshotSpaceEnough())
        return Modexa::Notices().ShowFailure(tr("Space is not enough."), this);
    // Any setting other than Bmp is taken as Jpeg.
    const auto type = Options().GetSnapshotPicType() == Sonvix::Bmp ? Sonvix::Bmp : Sonvix::Jpeg;
    const std::string path = MakeSnapshotPath(m_playFile, m_playLocalFile.GetOSDTime(), type);
    // Not m_cameraID, which may belong to the next clip already. A clip without a known camera is
    // kept without camera data.
    const sentrel::ICamera* camera = Modexa::Controller().GetICameraByID(m_playingCamera);
    const auto keep = SentrelPlayWindow::CSnapshotKeeper::Keep(
        camera ? std::optional(camera->GetCameraStruct()) : std::nullopt, OperationLogStruct::PlaybackSnapshot, this);
    // The window may be gone when Snapshot returns, so it is checked after the call and before it
    // serves as parent of the message.
    const QPointer alive(this);
    if (!m_playLocalFile.Snapshot(path, type, keep) && alive)
        Modexa::ShowLastFailure({}, tr("Snapshot failed!"), this);
}

void CBasePlayWnd::OnStateChanged(int state)
{
    // When clip B replaces clip A, m_cameraID is B while m_playingCamera is still A. Stopped then
    // logs the end of A, and Started makes B the playing camera. States without a case are
    // ignored.
    switch (state) {
    case Started:
        return OnStarted();
    case Stopped:
        OnStateStopPlayEvent();
        return WriteStopLog();
    case Paused:
        return ShowMotion(Motion::Paused);
    case SinglePicture:
        m_ui->m_pSlider->setValue(m_playLocalFile.GetPlayPos());
        m_ui->m_pBtnSpeed->ResetSpeed();
        return ShowMotion(Motion::SinglePictures);
    case Resumed:
    case Faster:
    case Slower:
    case NormalSpeed:
        return ShowMotion(Motion::Playing);
    case VolumeChanged:
        return m_ui->m_pBtnVolumnCtrl->SetVolume(m_playLocalFile.GetVolume());
    case SoundFailed:
        ShowSound(false);
        return Modexa::Notices().ShowFailure(tr("No speaker was found."), this);
    case ReadFailed:
        return Modexa::Notices().ShowFailure(
            Modexa::GetErrorText(sentrel::ErrorModule::Client, sentrel::ErrorNo::FileNotRead), this);
    case EndOfClip:
        // Stopping now would end the new clip, whose Started is still on its way.
        if (m_startingCameras.empty()) // else it is the end of the clip before
            OnStopPlay();
        return;
    }
}

void CBasePlayWnd::OnStarted()
{
    // Has to come before the log entry at the end, which looks up m_playingCamera.
    m_playingCamera = m_startingCameras.front();
    m_startingCameras.pop_front();
    ShowMotion(Motion::Playing);
    m_ui->m_pLabelSpeed->show();
    m_timer.start(TimeInterval);
    WritePlaybackLog(OperationLogStruct::StartPlayback);
}

// Also run by the constructor, so it must work before any clip has been opened.
void CBasePlayWnd::OnStateStopPlayEvent()
{
    m_timer.stop();
    m_ui->m_pBtnSpeed->HideSliderFrame();
    m_ui->m_pBtnSpeed->ResetSpeed();
    m_ui->m_pBtnVolumnCtrl->SetVolume(m_playLocalFile.GetVolume());
    m_ui->m_pLabelSpeed->hide();
    m_ui->m_pSlider->setValue(0);
    ShowSound(false);
    ShowMotion(Motion::Stopped);
}

void CBasePlayWnd::ShowMotion(Motion motion)
{
    // Stopped offers Play, Playing offers Pause, and both Paused and SinglePictures offer Normal.
    const bool hasClip = motion != Motion::Stopped;
    QToolButton* const next = !hasClip ? m_ui->m_pBtnPlay
        : motion == Motion::Playing    ? m_ui->m_pBtnPause
                                       : m_ui->m_pBtnNormal;
    // The three take turns in one place, and hand the keyboard on. They are never shown together: there is no room.
    bool hadFocus = !hasClip;
    // Read before the buttons are hidden, since Qt takes the focus from a widget that it hides.
    // After a stop it counts as true whatever had the focus, because the controls disabled below
    // could not keep it.
    for (QToolButton* button : {m_ui->m_pBtnPlay, m_ui->m_pBtnPause, m_ui->m_pBtnNormal})
        hadFocus = hadFocus || button == focusWidget();
    for (QToolButton* button : {m_ui->m_pBtnPlay, m_ui->m_pBtnPause, m_ui->m_pBtnNormal}) {
        if (button != next)
            button->hide();
    }
    next->show();
    if (hadFocus)
        next->setFocus();

    const std::initializer_list<QWidget*> controls = {
        m_ui->m_pBtnStop, m_ui->m_pBtnZoom, m_ui->m_pBtnVolumnCtrl, m_ui->m_pBtnSnapshot, m_ui->m_pSlider};
    for (QWidget* control : controls)
        control->setEnabled(hasClip);
    // Speed can be changed only while playing. Stepping is possible while playing or stepping, but
    // not from a pause.
    m_ui->m_pBtnSpeed->setEnabled(motion == Motion::Playing);
    m_ui->m_pBtnFrame->setEnabled(hasClip && motion != Motion::Paused);
    // GetPlaySpeed counts from normal speed, so 0 shows the text of NormalRank.
    m_ui->m_pLabelSpeed->setText(CPlayButton::RankText(CPlaySlider::NormalRank + m_playLocalFile.GetPlaySpeed()));
    ShowTime();
}

void CBasePlayWnd::ShowTime()
{
    // Played and total time, such as "00:01:05/01:02:05" for 65 of 3725 seconds.
    m_ui->m_pLabelState->setText(
        TimeText(m_playLocalFile.GetPlayedTime()) + '/' + TimeText(m_playLocalFile.GetRecordTime()));
}

void CBasePlayWnd::ShowSound(bool on)
{
    // The tip names what a click will do, not the present state.
    m_ui->m_pBtnVolumnCtrl->setToolTip(on ? tr("Close Sound") : tr("Open Sound"));
    if (on)
        m_ui->m_pBtnVolumnCtrl->OpenSound();
    else
        m_ui->m_pBtnVolumnCtrl->CloseSound();
}

void CBasePlayWnd::WritePlaybackLog(int type) const
{
    // Writes nothing if the camera is not found, as for a clip opened from a file.
    if (const sentrel::ICamera* camera = Modexa::Controller().GetICameraByID(m_playingCamera))
        Modexa::Controller().WritePlaybackLog(type, camera->GetCameraStruct());
}

void CBasePlayWnd::WriteStopLog()
{
    // Clearing the camera makes a second call do nothing, so the destructor adds no entry when
    // Stopped has been handled before.
    if (m_playingCamera != sentrel::ID())
        WritePlaybackLog(OperationLogStruct::StopPlayback);
    m_playingCamera = {};
}

bool CBasePlayWnd::event(QEvent* event)
{
    // The speed is shown while the mouse is over the window and a clip is playing.
    if (event->type() == QEvent::Enter || event->type() == QEvent::Leave)
        m_ui->m_pLabelSpeed->setVisible(event->type() == QEvent::Enter && m_playLocalFile.IsPlay());
    return CBaseDialog::event(event);
}

bool CBasePlayWnd::eventFilter(QObject* watched, QEvent* event)
{
    if (watched == m_ui->m_pFramePlayWnd && event->type() == QEvent::Resize) {
        // Keeps the label in the upper right corner: a frame 640 wide and a label 60 wide give x =
        // 580. The zoom is dropped because its rectangle was drawn for the old size.
        m_ui->m_pLabelSpeed->move(m_ui->m_pFramePlayWnd->width() - m_ui->m_pLabelSpeed->width(), 0);
        m_playLocalFile.SetDisplayRegion(0, 0, 0, 0);
        m_ui->m_pFramePlayWnd->ResetZoomRect();
    }
    return CBaseDialog::eventFilter(watched, event);
}
