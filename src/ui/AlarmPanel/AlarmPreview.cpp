#include "ui/AlarmPanel/AlarmPreview.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/models/GroupManagerModel.h"
#include "platform/toolkit/Windows.h"
#include "SentrelPlayWindow/playback/PlaybackMenuParam.h"
#include "SentrelPlayWindow/tile/PlayWindowsPtzMgr.h"
#include "SentrelPlayWindow/tile/StreamPlayWindow.h"
#include "ui/AlarmPanel/AlarmModel.h"
#include "ui_AlarmPreview.h"

#include <QDateTime>
#include <QKeyEvent>
#include <QMenu>
#include <QTextDocument>
#include <QToolButton>

using namespace std::chrono_literals;

static constexpr QSize DialogSize(453, 460);
static constexpr auto LookInterval = 250ms; // a storm of alarms must not keep it busy
static constexpr int OpenEndSeconds = 300; // an alarm that has not stopped is played up to so long after now

static sentrel::ICamera* FindCamera(int cameraId)
{
    const Modexa::CIGroupManagerModel* groups = Modexa::Controller().GetEncodeGroupMgrModel();
    return groups ? groups->GetCamera(sentrel::ID(cameraId)) : nullptr;
}

static bool MayWatch(const sentrel::ICamera& camera)
{
    return Modexa::Controller().CheckCameraOperRight(
        sentrel::Permission::Preview, camera.GetID(), {}, nullptr, Modexa::Silent);
}

class CAlarmLiveViewPlugin : public CLiveViewControllerPlugin {
public:
    sentrel::ICamera* GetCamera(int cameraId) override { return FindCamera(cameraId); }
};

class CAlarmLiveViewPlaybackPlugin : public CLiveViewPlaybackPlugin {
public:
    void SetTimeRange(std::time_t begin, std::time_t end) { m_range = {begin, end}; }
    std::time_t GetBeginTime() override { return m_range.first; }
    std::time_t GetEndTime() override { return m_range.second; }

private:
    std::pair<std::time_t, std::time_t> m_range;
};

static CPictureStay::Time Now()
{
    return std::chrono::duration_cast<CPictureStay::Time>(std::chrono::steady_clock::now().time_since_epoch());
}

static unsigned GetSerial(const QModelIndex& alarm)
{
    return alarm.data(CAlarmModel::SerialRole).toUInt();
}

static unsigned GetNewestSerial(const CAlarmModel& model)
{
    return GetSerial(model.index(0, CAlarmModel::Preview));
}

static sentrel::ICamera* FindLinkedCamera(const QModelIndex& alarm)
{
    return FindCamera(alarm.data(CAlarmModel::LinkedCameraRole).toInt());
}

CAlarmPreview::CAlarmPreview(unsigned serial, CAlarmModel* model, QWidget* parent)
    : CForemostDialog(parent)
    , m_ui(std::make_unique<Ui::CAlarmPreviewClass>())
    , m_liveViewPlugin(std::make_unique<CAlarmLiveViewPlugin>())
    , m_playbackPlugin(std::make_unique<CAlarmLiveViewPlaybackPlugin>())
    , m_alarmModel(model)
    , m_currentSerial(serial)
    , m_newestShown(model ? GetNewestSerial(*model) : 0)
{
    m_ui->setupUi(GetSetUpUiWidget());
    SetTitle(tr("Preview"));
    GetCloseBtn()->setVisible(true);
    setFixedSize(DialogSize);
    QRect place = rect();
    place.moveCenter(parent->window()->geometry().center());
    move(SentrelGUIToolkit::GetAvailableGeometry(place, parent).topLeft());
    BuildTile();

    connect(m_ui->m_pPreBtn, &QPushButton::clicked, this, [this] { Step(true); });
    connect(m_ui->m_pNextBtn, &QPushButton::clicked, this, [this] { Step(false); });
    connect(m_ui->m_pExitBtn, &QPushButton::clicked, this, &QWidget::close);
    if (model) {
        connect(model, &CAlarmModel::SignalUpdateAlarm, this, [this] { m_isUpdateDue = true; });
        connect(model, &CAlarmModel::rowsInserted, this, [this](const QModelIndex&, int row) { TakeEndFrom(row); });
    }
    qApp->installEventFilter(this);
    m_lookTimer.callOnTimeout(this, &CAlarmPreview::Look);
    m_lookTimer.start(0ms); // when it is on the screen, since the size of the tile chooses the stream
}

CAlarmPreview::~CAlarmPreview()
{
    m_playWindow->StopPreview(true);
    m_playWindow->ClearPlugins();
}

void CAlarmPreview::BuildTile()
{
    using Live = CLiveViewMenuMgr;
    using namespace SentrelPlayWindow::PlaybackMenu;
    m_playWindow =
        new CStreamPlayWindow({Live::Snapshot, Live::PrintSnapshot, Live::EmailSnapshot, Live::Record, Live::WindowPtz,
                                  Live::Zoom, Live::Playback, Live::Talk, Live::Sound, Live::SynchronizeTime},
            {SequencePlay, Pause, Stop, Fast, Slow, SingleFrame, DigitalZoom, QuickAddTag, CustomAddTag, EditTag,
                Snapshot, PrintSnapshot, EmailSnapshot, Record, Sound, Preview},
            m_liveViewPlugin.get(), m_playbackPlugin.get(), m_ui->m_pPreviewFrame);
    m_playWindow->SetCloseButtonEnabled(false);
    m_playWindow->SetSelectable(false);
    m_playWindow->SetTipWrap(true);
    m_playWindow->SetPatient(true); // a recorder's connections may all be taken
    m_ui->m_pPreviewFrame->layout()->addWidget(m_playWindow);
    setTabOrder(m_playWindow, m_ui->m_pNextBtn);
    m_playWindow->setFocus();
    connect(m_playWindow, &CStreamPlayWindow::SignalUpdateLiveViewState, this, &CAlarmPreview::OnNotice);

    // Never shown: it carries out the gestures.
    auto* panel = new CPTZControlWnd(this, false);
    panel->hide();
    auto* follower = new CPlayWindowsPtzMgr(this, 0);
    follower->SetPtzControlWnd(panel);
    follower->SetPlayWindows({m_playWindow});
}

void CAlarmPreview::done(int result)
{
    m_successor = FindNextAlarm(m_playWindow->IsInstantPlayback()); // he has not seen its camera as it is now
    m_lookTimer.stop();
    if (m_alarmModel)
        m_alarmModel->disconnect(this);
    m_playWindow->StopPreview(true);
    CForemostDialog::done(result);
}

void CAlarmPreview::OnChosen()
{
    m_stay.OnClick(Now());
    TakeKeyboard();
}

unsigned CAlarmPreview::FindAlarmToWatch(const CAlarmModel& model)
{
    std::set<unsigned> stopped;
    for (int row = 0; row < model.rowCount(); ++row) { // the newest first
        const QModelIndex alarm = model.index(row, CAlarmModel::Preview);
        const unsigned alarmId = alarm.data(CAlarmModel::AlarmIdRole).toUInt();
        if (!alarm.data(CAlarmModel::IsStartRole).toBool())
            stopped.insert(alarmId);
        else if (alarm.data(CAlarmModel::CanPreviewRole).toBool() && !stopped.contains(alarmId)) {
            if (const sentrel::ICamera* camera = FindLinkedCamera(alarm); camera && MayWatch(*camera))
                return GetSerial(alarm);
        }
    }
    return 0;
}

void CAlarmPreview::SetCurrentAlarm(unsigned serial)
{
    Take(serial);
    OnUpdateState();
}

// One whose camera the user may not watch takes the place of no picture, only of another refusal.
void CAlarmPreview::Take(unsigned serial)
{
    if (FindForbiddenCamera(serial) && !FindForbiddenCamera(m_currentSerial))
        m_forbiddenSerial = serial;
    else
        m_currentSerial = serial;
}

void CAlarmPreview::PassOverWaitingAlarms()
{
    if (m_alarmModel)
        m_newestShown = GetNewestSerial(*m_alarmModel);
}

void CAlarmPreview::OnNewAlarm(unsigned serial)
{
    if (FindForbiddenCamera(serial))
        Take(serial);
}

void CAlarmPreview::Look()
{
    m_lookTimer.setInterval(LookInterval);
    const unsigned next = FindNextAlarm(true);
    if (m_stay.MayChange(Now(), IsInUse(), next != 0)) {
        m_currentSerial = next;
        m_isUpdateDue = true;
    }
    if (m_isUpdateDue)
        OnUpdateState();
}

// The newest that is newer than all that were shown; one of another camera first.
unsigned CAlarmPreview::FindNextAlarm(bool orOfSameCamera) const
{
    unsigned ofSameCamera = 0;
    for (int row = 0; m_alarmModel && m_alarmModel->IsAutoPreview() && row < m_alarmModel->rowCount(); ++row) {
        const QModelIndex alarm = m_alarmModel->index(row, CAlarmModel::Preview);
        if (GetSerial(alarm) <= m_newestShown)
            break;
        const sentrel::ICamera* camera =
            alarm.data(CAlarmModel::CanPreviewRole).toBool() ? FindLinkedCamera(alarm) : nullptr;
        if (!camera || !MayWatch(*camera))
            continue;
        if (camera->GetID() != m_cameraId)
            return GetSerial(alarm);
        if (ofSameCamera == 0)
            ofSameCamera = GetSerial(alarm);
    }
    return orOfSameCamera ? ofSameCamera : 0;
}

// What the operator does in other windows is no use of the picture.
bool CAlarmPreview::IsInUse() const
{
    const bool isMenuOpen = std::ranges::any_of(m_playWindow->findChildren<QMenu*>(), &QWidget::isVisible);
    const bool getsClip = m_playWindow->IsRecord() && m_playWindow->IsPreviewActive();
    return m_isButtonHeld || isMenuOpen || getsClip || m_playWindow->IsInstantPlayback() || m_playWindow->IsTalking();
}

// A busy client gets repetitions without their mark. They still come in the moment of a release.
bool CAlarmPreview::IsHeld(const QKeyEvent& key) const
{
    return key.isAutoRepeat() || (key.timestamp() != 0 && key.timestamp() == m_keyReleaseTime);
}

// Of the whole client, since the picture's widgets keep their events for themselves, and an open menu takes the
// release.
bool CAlarmPreview::eventFilter(QObject* watched, QEvent* event)
{
    const QEvent::Type type = event->type();
    const bool isPress = type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick;
    const bool isKey = type == QEvent::KeyPress;
    if (type == QEvent::MouseButtonRelease)
        m_isButtonHeld = false;
    if (type == QEvent::KeyRelease)
        m_keyReleaseTime = static_cast<const QKeyEvent*>(event)->timestamp();
    if ((!isPress && !isKey && type != QEvent::MouseButtonRelease && type != QEvent::Wheel) || !watched->isWidgetType()
        || static_cast<const QWidget*>(watched)->window() != this)
        return false;
    if (isKey && IsHeld(static_cast<const QKeyEvent&>(*event)))
        return true; // it has closed the picture before this one
    m_isButtonHeld |= isPress;
    m_isKeyLast = isKey;
    m_stay.OnClick(Now());
    return false;
}

void CAlarmPreview::OnNotice(const SentrelPlayWindow::CLiveViewEvent& event)
{
    using Event = SentrelPlayWindow::CLiveViewEvent;
    if (event.GetType() == Event::Started)
        m_stay.OnAsked(Now());
    else if (event.GetType() == Event::FirstPicture)
        m_stay.OnCome(Now());
    else if (event.GetType() == Event::Encrypted || !m_playWindow->IsPreviewActive())
        m_stay.OnMissing();
}

void CAlarmPreview::OnUpdateState()
{
    m_isUpdateDue = false;
    if (!FindForbiddenCamera(m_currentSerial)) // or the user's own cameras would wait behind it for good
        m_newestShown = std::max(m_newestShown, m_currentSerial);
    if (const sentrel::ICamera* camera = FindForbiddenCamera(std::exchange(m_forbiddenSerial, 0)))
        m_playWindow->MayPreview(*camera); // tells the operator
    const QModelIndexList alarms =
        m_alarmModel && m_currentSerial != 0 ? m_alarmModel->GetPreviewAlarmIndexes() : QModelIndexList();
    EnableStep(*m_ui->m_pPreBtn, !alarms.isEmpty() && GetSerial(alarms.first()) < m_currentSerial);
    EnableStep(*m_ui->m_pNextBtn, !alarms.isEmpty() && m_currentSerial < GetSerial(alarms.last()));
    if (const auto current = std::ranges::find(alarms, m_currentSerial, GetSerial); current != alarms.end())
        ShowAlarm(*current);
}

void CAlarmPreview::EnableStep(QPushButton& button, bool isEnabled)
{
    if (!isEnabled && focusWidget() == &button)
        m_playWindow->setFocus(); // or Qt would hand the keyboard to "Exit"
    button.setEnabled(isEnabled);
}

// Null when the signed-in user may watch the alarm's camera, and when the alarm or the camera is gone.
const sentrel::ICamera* CAlarmPreview::FindForbiddenCamera(unsigned serial) const
{
    const QModelIndexList alarms = m_alarmModel ? m_alarmModel->GetPreviewAlarmIndexes() : QModelIndexList();
    const auto alarm = std::ranges::find(alarms.rbegin(), alarms.rend(), serial, GetSerial); // it is mostly the newest
    if (alarm == alarms.rend())
        return nullptr;
    const sentrel::ICamera* camera = FindLinkedCamera(*alarm);
    return camera && !MayWatch(*camera) ? camera : nullptr;
}

void CAlarmPreview::ShowAlarm(const QModelIndex& alarm)
{
    const sentrel::ID alarmId = alarm.data(CAlarmModel::AlarmIdRole).toUInt();
    if (std::exchange(m_alarmId, alarmId) != alarmId) {
        m_stay.OnCome(Now()); // its camera may be there already
        m_playWindow->SwitchToLiveView(); // a playback is that of the former alarm
    }
    m_playbackPlugin->SetTimeRange(
        alarm.data(CAlarmModel::AlarmTimeRole).toLongLong(), std::time(nullptr) + OpenEndSeconds);
    for (int row = 0; row < alarm.row(); ++row) // its stop is newer
        TakeEndFrom(row);

    const QString detail = alarm.data(CAlarmModel::DetailRole).toString();
    // The names of a recorder's cameras differ at their ends.
    m_ui->m_pInfoLable->setText(
        m_ui->m_pInfoLable->fontMetrics().elidedText(detail, Qt::ElideMiddle, m_ui->m_pInfoLable->width()));
    m_ui->m_pInfoLable->setToolTip(Qt::convertFromPlainText(detail, Qt::WhiteSpaceNormal));
    m_ui->m_pTypeLable->setText(alarm.data(CAlarmModel::TypeTextRole).toString());
    PreviewCamera(alarm.data(CAlarmModel::LinkedCameraRole).toUInt());
}

// If that row is the stop of the alarm that is shown.
void CAlarmPreview::TakeEndFrom(int row)
{
    const QModelIndex alarm = m_alarmModel->index(row, CAlarmModel::Preview);
    if (m_alarmId == -1 || alarm.data(CAlarmModel::AlarmIdRole).toUInt() != m_alarmId.AsUnsigned()
        || alarm.data(CAlarmModel::IsStartRole).toBool())
        return;
    const QDateTime end = alarm.siblingAtColumn(CAlarmModel::Time).data(CAlarmModel::StopTimeRole).toDateTime();
    m_playbackPlugin->SetTimeRange(m_playbackPlugin->GetBeginTime(), end.toSecsSinceEpoch());
}

void CAlarmPreview::PreviewCamera(sentrel::ID cameraId)
{
    m_cameraId = cameraId;
    const sentrel::ICamera* shown = m_playWindow->GetPreviewCamera();
    if (shown && shown->GetID() == cameraId)
        return;
    if (!m_playWindow->StartPreview(cameraId, Livora::CBasePreview::CameraStream)) {
        m_playWindow->StopPreview(true); // no picture under the words of another alarm
        m_stay.OnMissing();
    }
}

void CAlarmPreview::Step(bool toOlder)
{
    QModelIndexList alarms = m_alarmModel->GetPreviewAlarmIndexes();
    if (!toOlder)
        std::ranges::reverse(alarms);
    // One that has left the list stands behind its end.
    const auto current = std::ranges::find(alarms, m_currentSerial, GetSerial);
    if (current != alarms.begin())
        m_currentSerial = GetSerial(*std::prev(current));
    OnUpdateState();
}
