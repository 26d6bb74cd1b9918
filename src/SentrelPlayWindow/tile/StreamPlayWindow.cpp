/*
 * Makes one tile out of a live view, an optional instant playback, two menus, bars and mouse
 * gestures. Requests from the owner and the menu go to the controller, whose events come back
 * through OnUpdateLiveViewState; the tile changes its tip, bars and layout first and then passes
 * the event on. m_isInstantPlayback tells which of the two pictures shows, and ShowPlayType
 * switches everything that depends on it. While a preview or cycle runs, a timer checks the user's
 * rights and drops what is no longer allowed.
 */
#include "SentrelPlayWindow/tile/StreamPlayWindow.h"

#include "api/ItemRole.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/models/GroupManagerModel.h"
#include "platform/modexa/UserChanges.h"
#include "SentrelPlayWindow/controller/LiveView/LiveViewEventTip.h"
#include "SentrelPlayWindow/playback/InstantPlaybackDisplayWnd.h"
#include "SentrelPlayWindow/playback/PlaybackMenuManager.h"
#include "SentrelPlayWindow/tile/StreamPlayStateBar.h"
#include "SentrelPlayWindow/tile/StreamPlayToolBar.h"
#include "SentrelPlayWindow/tile/StreamPlayWindowAlarmListener.h"

#include <QLabel>
#include <QMenu>
#include <QPushButton>
#include <QStyle>

using namespace sentrel;
using namespace SentrelPlayWindow;
using Modexa::Controller;
using Modexa::Notices;
using Menu = CLiveViewMenuMgr;
using StateBar = CStreamPlayStateBar;

static constexpr int Border = 1;
static constexpr QSize CloseButtonSize(16, 16);
static constexpr std::chrono::milliseconds RightsInterval(500); // nothing tells when a peer takes a right away

static QString GetName(const ICamera& camera)
{
    return QString::fromStdString(camera.GetName());
}

// They speak of the camera that they were opened for. A click must not reach the next one.
static void CloseMenus(const CStreamPlayWindow& tile)
{
    for (QMenu* menu : tile.findChildren<QMenu*>())
        menu->close();
}

// Building

CStreamPlayWindow::CStreamPlayWindow(const QList<int>& liveActions, const QList<int>& playbackActions,
    CLiveViewControllerPlugin* cameras, CLiveViewPlaybackPlugin* playbackTimes, QWidget* parent)
    : QFrame(parent)
    , m_cameras(cameras)
    , m_playbackTimes(playbackTimes)
    , m_liveView(new QLabel(this))
    , m_liveMenu(new Menu(this))
{
    // The menu needs its entries first: BuildWidgets asks it whether there is playback, and the
    // tool bar makes its buttons from them.
    m_liveMenu->InitMenu(liveActions);
    m_controller = new CLiveViewController(this, m_liveView, m_liveMenu, cameras);
    m_gestures = new COnScreenPtzController(this, m_liveMenu);
    m_ptz = std::make_unique<CTilePtz>(*m_controller);
    BuildWidgets(playbackActions);

    setMouseTracking(true);
    setFocusPolicy(Qt::StrongFocus);
    setContextMenuPolicy(Qt::CustomContextMenu);
    setAcceptDrops(true);
    SetSelectedStyle(false);
    // The signals connected here come from widgets and menus that BuildWidgets has just made, so
    // the order must stay.
    ConnectLiveView();
    ConnectGestures();
    if (m_playback)
        ConnectPlayback();
}

CStreamPlayWindow::~CStreamPlayWindow()
{
    // While all its parts stand; its owner may be half gone.
    blockSignals(true);
    StopPreview(false);
    // QObject deletes the remaining children after this class's own members are gone. What they
    // send or receive by then must not reach the tile.
    for (QObject* child : children()) {
        child->disconnect(this);
        child->removeEventFilter(this);
    }
    delete m_playback; // before its menu
}

// From the bottom of the stack to its top.
void CStreamPlayWindow::BuildWidgets(const QList<int>& playbackActions)
{
    m_liveView->setObjectName("m_pLiveViewWindow");
    m_playbackMenu = new CPlaybackMenuManager(this);
    m_playbackMenu->InitMenu(playbackActions);
    // Without this entry m_playback stays null. Code that uses it must check it, or know that
    // playback is running.
    if (m_liveMenu->GetAction(Menu::Playback)) {
        m_playback = new CInstantPlaybackDisplayWnd(m_playbackMenu, this);
        m_playback->setMouseTracking(true);
        m_playback->hide();
    }
    m_tip = new CLiveViewEventTip(Border, this);
    m_tip->setObjectName("m_pLiveViewEventTip");
    m_stateBar = new StateBar(Border, this, 0);
    m_stateBar->setObjectName("Windows_m_pStateBar");
    m_closeButton = new QPushButton(this);
    m_closeButton->setObjectName("m_pCloseBtn");
    m_closeButton->setFixedSize(CloseButtonSize);
    m_closeButton->setFocusPolicy(Qt::NoFocus);
    m_closeButton->setAccessibleName(CLiveViewMenuMgr::tr("Stop Preview"));
    m_toolBar = new CStreamPlayToolBar(m_liveMenu, m_playbackMenu, this);
    m_toolBar->SetPlayMode(CStreamPlayToolBar::LiveView);

    // Without tracking, Qt sends moves only while a button is held, and the cursor of a mode has
    // to change before a press.
    for (QWidget* widget : std::initializer_list<QWidget*>{m_liveView, m_tip, m_stateBar, m_toolBar})
        widget->setMouseTracking(true);
    for (QWidget* control : std::initializer_list<QWidget*>{m_stateBar, m_closeButton, m_toolBar})
        control->installEventFilter(this);
    ShowControls(false);
}

void CStreamPlayWindow::ConnectLiveView()
{
    using Tile = CStreamPlayWindow;
    connect(this, &QWidget::customContextMenuRequested, this, &Tile::OnShowMenu);
    connect(m_liveMenu, &Menu::SignalLiveViewActionTriggered, this, &Tile::OnLiveViewActionTriggered);
    // The camera is remembered, which marks the stop as wanted; see OnPreviewStopped.
    connect(m_closeButton, &QPushButton::clicked, this, [this] {
        StopPreview(true);
        SetSelected(true);
    });
    connect(m_toolBar, &CStreamPlayToolBar::SignalToolButtonPressed, this, [this] { SetSelected(true); });
    connect(m_controller, &CLiveViewController::SignalUpdateLiveViewState, this, &Tile::OnUpdateLiveViewState);
    connect(m_controller, &CLiveViewController::SignalUpdateCycleState, this, &Tile::SignalUpdateSingalCycleState);
    connect(m_controller, &CLiveViewController::SignalUpdateVoiceTalkState, this,
        [this](bool talking) { m_stateBar->SetState(StateBar::Talk, talking); });
    connect(CStreamPlayWindowAlarmListener::Instance(), &CStreamPlayWindowAlarmListener::SignalUpdateAlarmState, this,
        &Tile::OnUpdateAlarmState);
    // Taken before the rows go, since OnCameraRowsGoing still reads the camera IDs from them.
    connect(Controller().GetEncodeGroupMgrModel(), &QAbstractItemModel::rowsAboutToBeRemoved, this,
        &Tile::OnCameraRowsGoing);
    // OnPreviewStarted starts the timer, and CheckRights stops it once there is nothing left to
    // watch.
    m_rightsTimer.callOnTimeout(this, &Tile::CheckRights);
    connect(&Modexa::UserChanges(), &Modexa::CUserChanges::SignalUserChanged, this, &Tile::CheckRights);
}

void CStreamPlayWindow::ConnectPlayback()
{
    using Tile = CStreamPlayWindow;
    using Window = CInstantPlaybackDisplayWnd;
    connect(m_playbackMenu, &CPlaybackMenuManager::SignalPlaybackMenuTriggered, this,
        [this](const PlaybackMenuParam& param) {
            if (param.ActionID == PlaybackMenu::Preview)
                SwitchToLiveView();
        });
    // A stop, a failed start and the Preview entry end alike, in the live picture.
    connect(m_playback, &Window::SignalPlaybackStopped, this, &Tile::SwitchToLiveView);
    connect(m_playback, &Window::SignalStartPlaybackFailed, this, &Tile::SwitchToLiveView);
    connect(m_playback, &Window::SignalSoundChanged, this, &Tile::UpdateStateBar);
    connect(m_playback, &Window::SignalSoundChanged, this, &Tile::SignalUpdatePlaybackSoundState);
    connect(m_playback, &Window::SignalSoundValueChanged, this, &Tile::SignalUpdatePlaybackSoundState);
    connect(m_playback, &Window::SignalRecordChanged, this, &Tile::UpdateStateBar);
    connect(m_playback, &Window::SignalPlaySpeedChanged, this, &Tile::UpdateStateBar);
    connect(m_playback, &Window::SignalScaleTypeChanged, this, &Tile::UpdateVideoLayout);
}

// What the owner asks

void CStreamPlayWindow::ClearPlugins()
{
    // From here on live view events are ignored, since their camera can't be looked up, and
    // playback counts back from the present time.
    m_cameras = nullptr;
    m_playbackTimes = nullptr;
    m_controller->ClearPlugin();
}

bool CStreamPlayWindow::StartPreview(int cameraId, int streamType)
{
    CloseMenus(*this);
    EndGestures();
    return m_controller->StartPreview(cameraId, streamType);
}

void CStreamPlayWindow::StopPreview(bool rememberCamera)
{
    // Read before anything is stopped, while the preview camera is still known. Without a preview
    // an empty ID is stored, which forgets the earlier camera.
    if (rememberCamera)
        m_stoppedCameraId = IsPreview() ? GetPreviewCamera()->GetID() : ID();
    CloseMenus(*this);
    EndGestures();
    SwitchToLiveView();
    // The mode ends before the preview does, so that the stop for a turning camera goes out while
    // the controller still has it.
    m_gestures->SetMode(COnScreenPtzController::None, false);
    m_controller->StopPreview();
}

bool CStreamPlayWindow::SyncCameraTime()
{
    return Controller().CheckCameraTime(GetPreviewCamera(), this);
}

bool CStreamPlayWindow::StartCycle(const CLiveViewController::CycleParam& param)
{
    EndGestures();
    return m_controller->StartCycle(param);
}

void CStreamPlayWindow::StopCycle()
{
    EndGestures();
    SwitchToLiveView();
    m_controller->StopCycle();
}

int CStreamPlayWindow::GetCycleGroupID() const
{
    const ICamera* camera = m_controller->GetCycleGroup();
    return camera ? camera->GetGroupID() : ID();
}

void CStreamPlayWindow::SetExtraAction(QAction* action)
{
    m_liveMenu->SetExtraAction(action);
    m_playbackMenu->SetExtraAction(action);
}

// Looks

void CStreamPlayWindow::SetTipWrap(bool isWrapped)
{
    m_tip->setWordWrap(isWrapped);
}

void CStreamPlayWindow::SetSelected(bool isSelected)
{
    SetSelectedStyle(isSelected);
    if (isSelected) {
        emit SignalPlayWindowSelected();
        setFocus(Qt::MouseFocusReason);
    }
}

void CStreamPlayWindow::SetSelectedStyle(bool isSelected)
{
    m_isSelected = isSelected;
    // The style sheet picks its rule by object name, and Qt applies a new name only after the
    // widget is polished again. A tile that can't be selected keeps the plain look, though
    // m_isSelected is still set.
    setObjectName(isSelected && m_isSelectable ? "m_pStreamPlayWindow_Selected" : "m_pStreamPlayWindow_NotSelected");
    style()->unpolish(this);
    style()->polish(this);
    update();
}

void CStreamPlayWindow::SetDisplayScale(int scale)
{
    m_displayScale = scale;
    UpdateVideoLayout();
}

QRect CStreamPlayWindow::GetVideoRect() const
{
    return m_liveView->geometry();
}

void CStreamPlayWindow::resizeEvent(QResizeEvent*)
{
    constexpr int BarHeight = CStreamPlayToolBar::BarHeight;
    UpdateVideoLayout();
    m_closeButton->move(width() - m_closeButton->width() - Border, Border);
    m_stateBar->UpdatePosition();
    m_tip->UpdateGeometry();
    m_toolBar->setGeometry(Border, height() - BarHeight - Border, width() - 2 * Border, BarHeight);
}

void CStreamPlayWindow::UpdateVideoLayout()
{
    unsigned pictureWidth = 0, pictureHeight = 0;
    // Both stay 0 if no size is filled in; FitVideo then uses the whole area.
    m_controller->GetPictureSize(pictureWidth, pictureHeight);
    m_liveView->setGeometry(FitVideo(QSize(int(pictureWidth), int(pictureHeight))));
    if (m_playback) {
        m_playback->GetPictureSize(&pictureWidth, &pictureHeight);
        m_playback->setGeometry(FitVideo(QSize(int(pictureWidth), int(pictureHeight))));
    }

    // What lies under the tool bar takes no gestures.
    const QRect picture = m_liveView->rect();
    const int bar = Controller().IsShowPlayWindowToolbar() ? CStreamPlayToolBar::BarHeight : 0;
    // Picture and tile share their centre, so the halves can be compared. With a tile 300 high and
    // a bar of 30, a picture 280 high reaches 140 below the centre and the bar begins at 120, so
    // 20 rows are covered. A picture 200 high ends above the bar and gives 0. The setting counts,
    // not whether the bar shows just now, so the active part doesn't change as the pointer comes
    // and goes.
    const int covered = std::max(0, picture.height() / 2 - (height() / 2 - bar));
    m_gestures->SetVideoRect(picture);
    m_gestures->SetActiveRect(picture.adjusted(0, 0, 0, -covered));
}

QRect CStreamPlayWindow::FitVideo(const QSize& picture) const
{
    // A tile smaller than its borders would give a negative size.
    const QSize area = (size() - QSize(2 * Border, 2 * Border)).expandedTo({0, 0});
    QSize aspect;
    if (m_displayScale == FourToThree)
        aspect = {4, 3};
    else if (m_displayScale == SixteenToNine)
        aspect = {16, 9};
    else if (m_displayScale == PictureAspect)
        aspect = picture;
    // A scale that isn't named above leaves the aspect empty and fills the area. For a tile of
    // 402x302 the area is 400x300; 16:9 fits as 400x225, which leaves 75 rows spare and puts the
    // picture at (1, 38).
    const QSize fitted = aspect.isEmpty() ? area : aspect.scaled(area, Qt::KeepAspectRatio);
    const QSize spare = area - fitted;
    return {QPoint(spare.width() / 2 + Border, spare.height() / 2 + Border), fitted};
}

void CStreamPlayWindow::ShowControls(bool show)
{
    const bool showsClose = show && m_isCloseButtonEnabled;
    m_toolBar->setVisible(show && Controller().IsShowPlayWindowToolbar());
    m_closeButton->setVisible(showsClose);
    // The state bar lies in the same corner, so it moves left by the width of the close button
    // while that shows.
    m_stateBar->SetRightOffset(showsClose ? m_closeButton->width() : 0);
}

void CStreamPlayWindow::paintEvent(QPaintEvent* event)
{
    if (IsLive())
        m_controller->RefreshPlay();
    QFrame::paintEvent(event);
}

// The menu

void CStreamPlayWindow::OnShowMenu(const QPoint& point)
{
    EndGestures(); // the menu takes the mouse
    if (m_isInstantPlayback)
        m_playbackMenu->ExecMenu(mapToGlobal(point));
    else if (IsPreviewActive())
        m_liveMenu->ShowMenu(mapToGlobal(point));
}

void CStreamPlayWindow::Talk(bool throughDevice)
{
    // The tile may be deleted before VoiceTalk returns. The guard is a local, so it can still be
    // read then, while a member can't.
    const QPointer alive(this);
    m_isCalling = true;
    m_controller->VoiceTalk(throughDevice);
    if (alive)
        m_isCalling = false;
}

// The tile may end while a dialog runs: nothing follows a case.
void CStreamPlayWindow::OnLiveViewActionTriggered(Menu::LiveViewActionType type, int parameter)
{
    const ICamera* camera = GetPreviewCamera();
    if (!camera)
        return;
    switch (type) {
    case Menu::StopPreview:
        StopPreview(true);
        break;
    case Menu::Snapshot:
        Snapshot();
        break;
    case Menu::PrintSnapshot:
        PrintSnapshot();
        break;
    case Menu::EmailSnapshot:
        EmailSnapshot();
        break;
    case Menu::Record:
        if (IsRecord())
            StopRecord();
        else
            StartRecord();
        break;
    case Menu::WindowPtz:
        ToggleMode(COnScreenPtzController::WindowPtz);
        break;
    case Menu::Zoom:
        ToggleMode(COnScreenPtzController::DigitalZoom);
        break;
    case Menu::Track:
        m_controller->ToggleTrack();
        break;
    case Menu::Playback:
        // The parameter is how many seconds back playback begins.
        SwitchToInstantPlayback(parameter);
        break;
    case Menu::Talk:
    case Menu::IPTalk:
        // The two entries differ in just this flag.
        Talk(type == Menu::Talk);
        break;
    case Menu::Sound:
        // One entry toggles the sound: it is opened when CloseSound reports that it closed
        // nothing.
        if (!CloseSound())
            OpenSound();
        break;
    case Menu::CameraState:
        emit SignalShowStreamState(camera->GetID());
        break;
    case Menu::CameraConfigure:
        emit SignalShowStreamConfig(camera->GetID());
        break;
    case Menu::SynchronizeTime:
        SyncCameraTime();
        break;
    case Menu::FishEye:
        emit SignalShowFishEyeWnd(camera->GetID());
        break;
    }
}

// Notices

void CStreamPlayWindow::OnUpdateLiveViewState(const CLiveViewEvent& event)
{
    if (!m_cameras)
        return;
    // Looked up by ID, since the camera may have been deleted before its event arrives. The tile
    // is then cleared as after a stop, whatever the event says.
    const ICamera* camera = m_cameras->GetCamera(event.GetCameraID());
    if (camera)
        HandleNotice(event, *camera);
    else
        OnPreviewStopped(nullptr);
    if (camera || event.GetType() == CLiveViewEvent::Stopped) // the PTZ panel lets a deleted camera go, too
        emit SignalUpdateLiveViewState(event);
}

void CStreamPlayWindow::HandleNotice(const CLiveViewEvent& event, const ICamera& camera)
{
    // A lambda, so that the error text is looked up just for the events that show it.
    const auto reason = [&] { return Controller().GetErrorInfoByCode(event.GetErrorModule(), event.GetErrorCode()); };
    switch (event.GetType()) {
    case CLiveViewEvent::Started:
        return OnPreviewStarted(camera);
    case CLiveViewEvent::Stopped:
        return OnPreviewStopped(&camera);
    case CLiveViewEvent::RecordStarted:
    case CLiveViewEvent::RecordStopped:
    case CLiveViewEvent::SoundOpened:
    case CLiveViewEvent::SoundClosed:
        return UpdateStateBar();
    case CLiveViewEvent::StreamBack:
        return m_tip->ClearTip();
    case CLiveViewEvent::StreamLost:
    case CLiveViewEvent::SessionEnded:
        // The preview isn't stopped here: the tip stays until StreamBack or another event clears
        // it, and a gesture in progress can't go on without a picture.
        EndGestures();
        return ShowEventTip(GetName(camera) + ' ' + tr("Get stream failed, begin reconnect.") + ' ' + reason());
    case CLiveViewEvent::FirstPicture:
        m_tip->ClearTip();
        // The layout is worked out again, as the size of the picture may not have been known
        // before.
        return UpdateVideoLayout();
    case CLiveViewEvent::Encrypted:
        return OnEncrypted(camera, reason());
    }
}

void CStreamPlayWindow::OnPreviewStarted(const ICamera& camera)
{
    m_tip->ClearTip();
    ShowControls(IsMouseOver());
    // Of the alarms that began earlier: motion, and the first of the others.
    const auto isActive = [&camera](Alarm::AlarmType type) {
        return CStreamPlayWindowAlarmListener::Instance()->IsAlarmActive(&camera, type);
    };
    // The places in MarkedAlarms are the state bar's alarm codes, and motion must be the first of
    // them.
    m_stateBar->SetState(0, isActive(MarkedAlarms.front()));
    // The search begins at the second entry, so a find at the third one shows code 2.
    if (const auto other = std::find_if(MarkedAlarms.begin() + 1, MarkedAlarms.end(), isActive);
        other != MarkedAlarms.end())
        m_stateBar->ShowState(int(other - MarkedAlarms.begin()));
    UpdateStateBar();
    // In a cycle previews start again and again. Restarting the timer each time would put the
    // check off.
    if (!m_rightsTimer.isActive())
        m_rightsTimer.start(RightsInterval);
}

void CStreamPlayWindow::OnPreviewStopped(const ICamera* camera)
{
    EndGestures();
    SwitchToLiveView();
    m_gestures->SetMode(COnScreenPtzController::None, false);
    m_stateBar->Reset();
    m_tip->ClearTip();
    ShowControls(false);
    // The camera is null when it has been deleted. A stop through StopPreview(true) has stored the
    // ID, so it isn't reported as a change; other stops are, provided the controller still names a
    // preview camera.
    if (camera && camera->GetID() != m_stoppedCameraId && m_controller->GetPreviewICamera()->GetPreviewCamera())
        emit SignalPlayWindowEnableUpdateNeedChange(true);
}

void CStreamPlayWindow::OnEncrypted(const ICamera& camera, const QString& reason)
{
    // With no key the user is told to set one; with a key that didn't work the error itself is
    // shown.
    if (camera.GetStreamKey().empty()) {
        Notices().ShowFailure(GetName(camera) + ' '
                + tr(" stream is encrypted.  Please go to the Modify Camera interface to set the Encryption Key and "
                     "restart live view."),
            this);
    } else {
        Notices().ShowLastErrorInfo(reason, GetName(camera), {}, this);
    }
    ShowEventTip(reason);
}

void CStreamPlayWindow::ShowEventTip(const QString& text)
{
    m_tip->SetTipText(text);
    // The text is kept during playback, too, and ShowPlayType brings it up when the live picture
    // returns.
    m_tip->setVisible(!m_isInstantPlayback);
}

void CStreamPlayWindow::OnUpdateAlarmState(
    ID channelId, const std::string& pluginId, Alarm::AlarmType type, bool started)
{
    const ICamera* camera = GetPreviewCamera();
    const auto marked = std::ranges::find(MarkedAlarms, type);
    // The channel alone isn't enough: the plugin must match as well. A channel of -1 matches no
    // camera, and types outside MarkedAlarms have no icon.
    if (camera && channelId != -1 && camera->GetChannelID() == channelId && camera->GetPID() == pluginId
        && marked != MarkedAlarms.end())
        m_stateBar->SetState(int(marked - MarkedAlarms.begin()), started);
}

void CStreamPlayWindow::UpdateStateBar()
{
    const bool plays = m_isInstantPlayback;
    // Recording is shown with the ScheduleRecord picture here, whether it is a clip from playback
    // or a live record.
    m_stateBar->SetState(StateBar::ScheduleRecord, plays ? m_playback->IsClips() : IsRecord());
    m_stateBar->SetState(StateBar::Sound, IsOpenSound() || (plays && m_playback->IsOpenSound())); // live sound goes on
    // This comes before the speed, which SetPlaybackSpeed shows only when the playback icon is on.
    m_stateBar->SetState(StateBar::InstantPlayback, plays);
    if (plays)
        m_stateBar->SetPlaybackSpeed(m_playback->GetPlaybackSpeed());
}

// What may no longer be seen

void CStreamPlayWindow::OnCameraRowsGoing(const QModelIndex& group, int first, int last)
{
    // An invalid parent means that top level rows are going, which hold no camera of a group; the
    // loop is then skipped.
    for (int row = first; group.isValid() && row <= last; ++row) {
        const ID cameraId = group.model()->index(row, 0, group).data(ItemRole::CameraId).toUInt();
        // The notice comes before the drop, while the camera's name can still be read. The shown
        // camera is asked for in each pass, since DropCamera may change it.
        if (const ICamera* shown = GetPreviewCamera(); shown && shown->GetID() == cameraId)
            Notices().ShowFailure(GetName(*shown) + '\n' + tr("The camera has been deleted."), this);
        // Also for a camera that isn't shown, as a cycle may still have it in its list.
        DropCamera(cameraId);
    }
}

void CStreamPlayWindow::DropCamera(int cameraId)
{
    // A cycle loses just this camera, while a single preview ends, and only if it shows the camera
    // in question.
    if (m_controller->IsCycle())
        m_controller->RemoveCycleCamera(cameraId);
    else if (IsPreview() && GetPreviewCamera()->GetID() == cameraId)
        StopPreview(true);
}

void CStreamPlayWindow::CheckRights()
{
    // Nothing is left to check, so the timer rests until the next preview starts.
    if (!IsPreview() && !m_controller->IsCycle())
        return m_rightsTimer.stop();
    for (const ICamera* camera : m_controller->GetCycleCameras()) {
        if (!m_controller->MayPreview(*camera))
            DropCamera(camera->GetID());
    }
    // Asked for only after the loop, which may have changed the shown camera. It also covers a
    // preview without a cycle.
    if (const ICamera* camera = GetPreviewCamera(); camera && !m_controller->MayPreview(*camera))
        DropCamera(camera->GetID());
    m_controller->StopWhatIsForbidden();
    if (m_isInstantPlayback && !m_controller->HasRight(Permission::PlaybackRemoteFile))
        SwitchToLiveView();
    // Asked silently, since this runs every RightsInterval and a message would come back each
    // time.
    if (!m_controller->HasRight(Permission::PtzControl, Modexa::Silent))
        m_ptz->StopMoves();
}

// Instant playback

void CStreamPlayWindow::SwitchToInstantPlayback(int seconds)
{
    const std::time_t now = std::time(nullptr);
    // Without the plugin both times are the present, so a choice of 30 seconds plays from 30
    // seconds ago until now.
    const std::time_t begin = m_playbackTimes ? m_playbackTimes->GetBeginTime() : now;
    const std::time_t end = m_playbackTimes ? m_playbackTimes->GetEndTime() : now;
    EndGestures();
    // This sets m_isInstantPlayback, without which SwitchToLiveView would ignore a failure that
    // StartPlayback reports at once.
    ShowPlayType(true);
    m_playback->StartPlayback(GetPreviewCamera(), begin - seconds, end); // last: a failure switches back at once
}

void CStreamPlayWindow::SwitchToLiveView()
{
    // Lets the stopping methods call this in either state, and keeps a tile without playback from
    // using the null m_playback below.
    if (!m_isInstantPlayback)
        return;
    m_playback->StopPlayback();
    ShowPlayType(false);
}

void CStreamPlayWindow::ShowPlayType(bool isInstantPlayback)
{
    // Set first, because UpdateStateBar reads it further down.
    m_isInstantPlayback = isInstantPlayback;
    m_controller->Display(!isInstantPlayback);
    m_liveView->setVisible(!isInstantPlayback);
    m_playback->setVisible(isInstantPlayback);
    // A tip that was set during playback appears now, but an empty one stays hidden.
    m_tip->setVisible(!isInstantPlayback && m_tip->HasTip());
    m_toolBar->SetPlayMode(isInstantPlayback ? CStreamPlayToolBar::InstantPlayback : CStreamPlayToolBar::LiveView);
    UpdateStateBar();
    // A new QCursor is the plain arrow, which playback uses. In live view the mode may replace it;
    // the position is asked for, since no mouse event brings one here.
    QCursor cursor;
    if (!isInstantPlayback)
        m_gestures->UpdateCursor(m_liveView->mapFromGlobal(QCursor::pos()), &cursor);
    setCursor(cursor);
    emit SignalPlayTypeChanged(isInstantPlayback);
}
