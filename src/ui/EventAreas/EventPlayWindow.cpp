/*
 * Shows the live video of one camera in a frame of fixed size, with the event areas painted over
 * the picture. StartPreview remembers the camera's id and opens the stream; the live view then
 * calls back for the painting and reports its events, which become tips and a log entry. The
 * remembered id outlives a stream that CheckRight closes, so OnUserChanged can open it again,
 * until StopPreview forgets it. The mouse handlers change the area controller first and then call
 * ShowEdit, which repaints the result.
 */
#include "ui/EventAreas/EventPlayWindow.h"

#include "api/records/Device.h"
#include "CapabilitySet/DeviceConfig/DeviceConfigSDK.h"
#include "logical/Entity/Camera.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/UserChanges.h"
#include "SentrelPlayWindow/controller/LiveView/LiveViewController.h"
#include "SentrelPlayWindow/controller/LiveView/LiveViewEventTip.h"
#include "ui/EventFlow/DeviceReading.h"
#include "ui/EventFlow/EventLiveViewControllerPlugin.h"

#include <QAbstractButton>
#include <QMouseEvent>
#include <QPainter>

using Modexa::Controller;
using SentrelPlayWindow::CLiveViewEvent;

static constexpr std::chrono::milliseconds RightInterval(500); // nothing tells when a peer takes the right away

CEventPlayWindow::CEventPlayWindow(QWidget* parent)
    : QFrame(parent)
    , m_video(new QLabel(this))
    , m_tip(new CLiveViewEventTip(0, this))
    , m_cameras(std::make_unique<CEventLiveViewControllerPlugin>())
    , m_liveView(std::make_unique<CLiveViewController>(this, m_video, nullptr, m_cameras.get()))
{
    m_video->setObjectName("m_pLiveViewWindow");
    m_video->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    // The label covers the frame, and a move without a pressed button gets through to the frame
    // only if both of them track the mouse. The cursor in ShowEdit depends on these moves.
    m_video->setMouseTracking(true);
    m_tip->setObjectName("m_pLiveViewEventTip");
    m_tip->setWordWrap(true); // in one line of this small picture the reason would never show
    setMouseTracking(true);
    setFocusPolicy(Qt::StrongFocus);
    SetVideoStandard(true);

    connect(m_liveView.get(), &CLiveViewController::SignalUpdateLiveViewState, this,
        &CEventPlayWindow::OnUpdateLiveViewState);
    connect(&m_areas, &CEventAreaController::SignalSelectAreaID, this, &CEventPlayWindow::SignalSelectID);
    connect(&Modexa::UserChanges(), &Modexa::CUserChanges::SignalUserChanged, this, &CEventPlayWindow::OnUserChanged);
    m_rightTimer.callOnTimeout(this, &CEventPlayWindow::CheckRight);
}

// Defined here, where the types behind the two unique_ptr members are complete. The live view is
// the last member and so is destroyed first, while the plugin that it was given still exists.
CEventPlayWindow::~CEventPlayWindow() = default;

std::optional<bool> CEventPlayWindow::ReadIsPal(int userId)
{
    // Only the last user id is kept: asking for 3, 3, 5, 3 on one thread reads the device three
    // times.
    static thread_local std::optional<std::pair<int, bool>> last; // the user id, and its answer
    if (last && last->first == userId)
        return last->second;
    const auto output = CDeviceConfigSDK().GetVideoOutCfg(userId);
    // A failure leaves the cache alone, so the next call asks again. A device that does not
    // support the question counts as PAL, and that answer is cached.
    if (!output && !WasUnsupported())
        return std::nullopt;
    last = {userId, !output || output->ntsc == 0};
    return last->second;
}

void CEventPlayWindow::SetVideoStandard(bool isPal)
{
    // The grid must match the size: PAL gives 352 x 288 with 18 rows, otherwise it is 352 x 240
    // with 15 rows, so a cell is 16 x 16 pixels in both.
    const QSize size = GetVideoSize(isPal);
    setFixedSize(size);
    m_areas.SetVideoRect({{}, size}, CountGridRows(isPal), GridColumns);
}

void CEventPlayWindow::resizeEvent(QResizeEvent*)
{
    m_video->setGeometry(rect());
    m_tip->UpdateGeometry();
}

// The video

bool CEventPlayWindow::StartPreview(sentrel::CCamera* camera)
{
    // Comes before the checks, so a camera that is refused does not leave the former one's video
    // running.
    StopPreview();
    if (!camera || !camera->IsChannelOnline())
        return false;
    // Kept even when the stream fails to open, so that a change of user tries it again.
    m_cameraId = camera->GetID();
    return OpenStream();
}

bool CEventPlayWindow::StopPreview()
{
    m_cameraId = {};
    return CloseStream();
}

bool CEventPlayWindow::OpenStream()
{
    // Started before it is known whether the preview runs; if it does not, CheckRight stops the
    // timer at its next tick.
    m_rightTimer.start(RightInterval);
    return m_liveView->StartPreview(m_cameraId, Livora::CBasePreview::CameraStream)
        && m_liveView->RegisterDrawFun(EventDrawCallback, this);
}

bool CEventPlayWindow::CloseStream()
{
    if (!IsPreview())
        return false;
    m_liveView->StopPreview();
    // Otherwise the cursor that ShowEdit chose for an area would stay over a picture without
    // areas.
    unsetCursor();
    return true;
}

bool CEventPlayWindow::IsPreview() const
{
    return m_liveView->IsPreview();
}

bool CEventPlayWindow::ShowsAreas() const
{
    return IsPreview() && !m_liveView->IsReconnecting();
}

void CEventPlayWindow::DrawFocus(QPainter& painter) const
{
    constexpr int Width = 2;
    // What is left of the region is a border of plain rectangles. At 352 x 288 these are two
    // strips of 352 x 2 and two of 2 x 284.
    for (const QRect& edge : QRegion(rect()) - rect().adjusted(Width, Width, -Width, -Width))
        painter.fillRect(edge, palette().color(QPalette::Link));
}

void CEventPlayWindow::EventDrawCallback(long, QPainter* painter, void* window)
{
    // This is the pointer that OpenStream registered together with the callback.
    auto& self = *static_cast<CEventPlayWindow*>(window);
    if (self.hasFocus()) // shown here, since the video covers the rest
        self.DrawFocus(*painter);
    self.m_areas.Draw(*painter);
}

void CEventPlayWindow::OnUserChanged()
{
    // A running video is checked at once instead of at the next tick of the timer.
    if (IsPreview())
        CheckRight();
    else if (m_cameras->GetCamera(m_cameraId))
        OpenStream();
}

void CEventPlayWindow::CheckRight()
{
    if (!IsPreview())
        return m_rightTimer.stop();
    const sentrel::ICamera* camera = m_cameras->GetCamera(m_cameraId);
    // CloseStream and not StopPreview, since the id must stay for OnUserChanged. A camera that is
    // not found leaves the video as it is.
    if (camera && !m_liveView->MayPreview(*camera))
        CloseStream();
}

void CEventPlayWindow::OnUpdateLiveViewState(const CLiveViewEvent& event)
{
    sentrel::ICamera* camera = m_cameras->GetCamera(event.GetCameraID());
    switch (event.GetType()) {
    case CLiveViewEvent::Stopped:
        if (camera) // this window logs the end, beside the live view's own row
            Controller().WriteLiveViewLog(sentrel::OperationLogStruct::StopPreview, camera->GetCameraStruct());
        [[fallthrough]];
    case CLiveViewEvent::Started:
    case CLiveViewEvent::FirstPicture:
        return m_tip->ClearTip();
    case CLiveViewEvent::Encrypted:
        return ShowTip(Controller().GetErrorInfoByCode(event.GetErrorModule(), event.GetErrorCode()));
    case CLiveViewEvent::StreamLost:
    case CLiveViewEvent::SessionEnded:
        // The text needs the camera's name, so without a camera the tip stays as it was.
        if (camera) {
            ShowTip(QString::fromStdString(camera->GetName()) + ' ' + tr("Get stream failed, begin reconnect.") + ' '
                + Controller().GetErrorInfoByCode(event.GetErrorModule(), event.GetErrorCode()));
        }
    }
}

void CEventPlayWindow::ShowTip(const QString& text)
{
    m_tip->SetTipText(text);
    m_tip->show();
}

// Editing

void CEventPlayWindow::AddTool(QAbstractButton* button, std::function<void()> edit)
{
    connect(button, &QAbstractButton::clicked, this, [this, edit = std::move(edit)] {
        // Asked at the click and not when the button is added, because the stream may be lost or
        // come back in between.
        if (ShowsAreas())
            edit();
        ShowEdit();
    });
}

void CEventPlayWindow::mousePressEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton && ShowsAreas())
        m_areas.OnMousePress(event->pos());
    ShowEdit();
}

void CEventPlayWindow::mouseMoveEvent(QMouseEvent* event)
{
    m_areas.OnMouseMove(event->pos());
    ShowEdit();
}

void CEventPlayWindow::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        m_areas.OnMouseRelease(event->pos());
    ShowEdit();
}

// At once, not with the camera's next picture.
void CEventPlayWindow::ShowEdit()
{
    // Keeps a mouse move after the end of the video from setting the cursor that CloseStream has
    // just reset.
    if (!IsPreview())
        return;
    setCursor(m_areas.GetCursor());
    m_liveView->RefreshPlay();
}
