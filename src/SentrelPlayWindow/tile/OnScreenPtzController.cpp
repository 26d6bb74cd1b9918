/*
 * Turns presses, moves and releases on a live picture into signals, according to the one mode that
 * runs. SetMode cancels the gesture, tells the menu or panel that the old mode has ended and then
 * announces the new one. A press starts either a held direction or a box; moves update it, and the
 * release copies the box, clears the gesture and sends the result. The enlarged part of the
 * picture outlives a gesture, so that the next box can zoom within it.
 */
#include "SentrelPlayWindow/tile/OnScreenPtzController.h"

#include "SentrelPlayWindow/controller/LiveView/LiveViewMenuMgr.h"

#include <QPainter>

using Panel = CPTZControlWnd;

static constexpr int PositionScale = 255;
static constexpr int SmallestZoom = 4; // pixels
static constexpr Panel::PtzControlType AnyDirection = Panel::Up; // its stop ends all pan and tilt

COnScreenPtzController::COnScreenPtzController(QObject* parent, CLiveViewMenuMgr* menu)
    : QObject(parent)
    , m_menu(menu)
{
    if (m_menu) {
        m_menu->SetWindowPtzState(false);
        m_menu->SetZoomState(false);
    }
}

void COnScreenPtzController::SetPtzControlWnd(CPTZControlWnd* panel)
{
    // Without this the former panel could still switch modes here.
    if (m_panel)
        m_panel->disconnect(this);
    m_panel = panel;
    if (!panel)
        return;
    // Closing the panel ends the two modes named here; a digital zoom or a manual track goes on.
    connect(panel, &Panel::SignalPTZWndClosed, this, [this] {
        if (m_mode == WindowPtz || m_mode == Position3D)
            SetMode(None, true);
    });
    connect(panel, &Panel::SignalOpen3DPos, this, [this](bool on) { OnPanelMode(Position3D, on); });
    connect(panel, &Panel::SignalOpenManualTrack, this, [this](bool on) { OnPanelMode(ManualTrack, on); });
}

void COnScreenPtzController::OnPanelMode(Mode mode, bool on)
{
    // SetMode with off ends whichever mode runs, so an off for a mode that isn't running is
    // dropped: switching off 3D positioning would otherwise end a digital zoom.
    if (on || m_mode == mode)
        SetMode(mode, on);
}

void COnScreenPtzController::SetVideoRect(const QRect& rect)
{
    // Equal rectangles mean that nothing is enlarged. An empty old one would make the scale below
    // divide by zero.
    if (m_zoomRect == m_videoRect || m_videoRect.isEmpty()) {
        m_zoomRect = rect;
    } else { // the same part of the picture stays enlarged
        const double x = double(rect.width()) / m_videoRect.width(), y = double(rect.height()) / m_videoRect.height();
        m_zoomRect = QTransform::fromScale(x, y).mapRect(m_zoomRect);
    }
    m_videoRect = rect;
}

void COnScreenPtzController::SetMode(int mode, bool on)
{
    if (on && mode == m_mode)
        return;
    // The order matters: TellMode reads m_mode to know whom to tell, so it runs once before the
    // change and once after.
    CancelGesture();
    TellMode(false);
    m_mode = on ? mode : None;
    m_zoomRect = m_videoRect;
    TellMode(true);
}

void COnScreenPtzController::TellMode(bool on)
{
    if (m_mode == WindowPtz && m_menu)
        m_menu->SetWindowPtzState(on);
    else if (m_mode == DigitalZoom && m_menu)
        m_menu->SetZoomState(on);
    else if (m_mode == Position3D && m_panel)
        m_panel->Set3DPositionState(on);
    else if (m_mode == ManualTrack && m_panel)
        m_panel->SetManualTrackState(on);
    if (on || m_mode == None)
        return;
    // Sent even when no button is held, since an auto pan goes on after its release.
    if (m_mode == WindowPtz)
        emit SignalOnScreenPtzCtrl(AnyDirection, true);
    else if (m_mode == DigitalZoom)
        emit SignalEZoomCtrl(1, 1, 0, 0);
    emit SignalRestoreMouseCursor();
}

void COnScreenPtzController::CancelGesture()
{
    m_box.reset();
    m_isDirectionPressed = false;
}

bool COnScreenPtzController::MousePress(const QPoint& point, QCursor* cursor)
{
    m_box.reset();
    const QPoint inside = Clamp(point);
    if (m_mode == None || m_mode == ManualTrack || !m_activeRect.contains(inside))
        return false;
    UpdateCursor(inside, cursor);
    if (m_mode == WindowPtz) {
        m_isDirectionPressed = true;
        emit SignalOnScreenPtzCtrl(m_zone, false);
    } else {
        m_box = QLine(inside, inside);
    }
    return true;
}

bool COnScreenPtzController::MouseMove(const QPoint& point, QCursor* cursor)
{
    // A gesture that has begun may pass over the tile's bars; without one, moves there are
    // ignored.
    if (m_mode == None || m_mode == ManualTrack || (m_isOverControls && !m_box && !m_isDirectionPressed))
        return false;
    // Just a change of zone is sent. Pressing at the left and dragging through the centre to the
    // right gives a start for Left, a stop, then a start for Right.
    const Panel::PtzControlType before = m_zone;
    UpdateCursor(point, cursor);
    if (m_box) {
        m_box->setP2(Clamp(point));
    } else if (m_isDirectionPressed && m_zone != before) {
        const bool isCentre = m_zone == Panel::AutoPan; // that begins with a press only, since it goes on
        emit SignalOnScreenPtzCtrl(isCentre ? AnyDirection : m_zone, isCentre);
    }
    return true;
}

bool COnScreenPtzController::MouseRelease(const QPoint& point)
{
    // CancelGesture clears m_box, so the copy comes first.
    const std::optional<QLine> box = m_box;
    CancelGesture();
    if (m_mode == WindowPtz) {
        if (GetZone(Clamp(point)) != Panel::AutoPan) // which goes on
            emit SignalOnScreenPtzCtrl(AnyDirection, true);
        return true;
    }
    if (m_videoRect.isEmpty())
        return false;
    const int width = m_videoRect.width(), height = m_videoRect.height();
    if (m_mode == ManualTrack) {
        emit SignalManualTrack(float(point.x()) / float(width), float(point.y()) / float(height));
    } else if (m_mode == DigitalZoom && box) {
        ZoomTo(*box);
    } else if (m_mode == Position3D && box) {
        // The corners keep the order of drawing. In a picture 510 wide, a drag from x 102 to 408
        // gives 51 and 204, and the reverse drag gives 204 and 51.
        emit Signal3DPosition(box->x1() * PositionScale / width, box->y1() * PositionScale / height,
            box->x2() * PositionScale / width, box->y2() * PositionScale / height);
    } else {
        return false;
    }
    return true;
}

// A box that was drawn to the right and down zooms further in; any other shows the whole picture.
void COnScreenPtzController::ZoomTo(const QLine& box)
{
    if (box.dx() <= 0 || box.dy() <= 0) {
        m_zoomRect = m_videoRect;
        emit SignalEZoomCtrl(1, 1, 0, 0);
        return;
    }
    m_zoomRect = MapZoomRect(QRect(box.p1(), QSize(box.dx(), box.dy())));
    const auto width = float(m_videoRect.width()), height = float(m_videoRect.height());
    emit SignalEZoomCtrl(float(m_zoomRect.x()) / width, float(m_zoomRect.y()) / height,
        float(m_zoomRect.x() + m_zoomRect.width()) / width, float(m_zoomRect.y() + m_zoomRect.height()) / height);
}

// The box is in pixels of the display, which shows just m_zoomRect, so it is scaled by that share
// and moved by its corner. With a picture of 400x200 that shows (100, 50, 200x100), a box at (200,
// 100) of 100x50 becomes (200, 100, 50x25). The limits leave at least SmallestZoom pixels each
// way. The picture must not be empty, which MouseRelease checks.
QRect COnScreenPtzController::MapZoomRect(const QRect& box) const
{
    const auto across = [this](int pixels) { return m_zoomRect.width() * pixels / m_videoRect.width(); };
    const auto down = [this](int pixels) { return m_zoomRect.height() * pixels / m_videoRect.height(); };
    return {std::min(m_zoomRect.x() + across(box.x()), m_videoRect.width() - SmallestZoom),
        std::min(m_zoomRect.y() + down(box.y()), m_videoRect.height() - SmallestZoom),
        std::max(across(box.width()), SmallestZoom), std::max(down(box.height()), SmallestZoom)};
}

void COnScreenPtzController::DrawBox(QPainter* painter) const
{
    if (!m_box || m_box->isNull())
        return;
    // The two corners between start and end; lines from both ends to them give the four sides.
    const QPoint corners[] = {{m_box->x1(), m_box->y2()}, {m_box->x2(), m_box->y1()}};
    for (const auto& [from, pen] : {std::pair(m_box->p1(), QPen(QColor(172, 168, 168), 1)),
             std::pair(m_box->p2(), QPen(QColor(169, 172, 172), 2))}) {
        painter->setPen(pen);
        for (const QPoint& corner : corners)
            painter->drawLine(from, corner);
    }
}

QPoint COnScreenPtzController::Clamp(const QPoint& point) const
{
    // An empty rectangle has its right below its left. With the maximum taken last the result is
    // then the left edge, where std::clamp would be undefined.
    return {std::max(m_videoRect.left(), std::min(point.x(), m_videoRect.right())),
        std::max(m_videoRect.top(), std::min(point.y(), m_videoRect.bottom()))};
}

CPTZControlWnd::PtzControlType COnScreenPtzController::GetZone(const QPoint& point) const
{
    static constexpr Panel::PtzControlType Zones[3][3] = {
        {Panel::UpLeft, Panel::Up, Panel::UpRight},
        {Panel::Left, Panel::AutoPan, Panel::Right},
        {Panel::DownLeft, Panel::Down, Panel::DownRight},
    };
    // With a length of 300, places 0 to 99 are the first third, 100 to 200 the middle and 201
    // onwards the last.
    const auto third = [](int place, int length) { return place < length / 3 ? 0 : place > length / 3 * 2 ? 2 : 1; };
    const QPoint place = point - m_videoRect.topLeft();
    return Zones[third(place.y(), m_videoRect.height())][third(place.x(), m_videoRect.width())];
}

void COnScreenPtzController::UpdateCursor(const QPoint& point, QCursor* cursor)
{
    // Not just for the cursor: MousePress and MouseMove send the zone that is stored here.
    if (m_mode == WindowPtz)
        m_zone = GetZone(Clamp(point));
    GetCursor(cursor);
}

void COnScreenPtzController::GetCursor(QCursor* cursor) const
{
    // Indexed by the distance from AutoPan, so the order must match that of the enum's values.
    static constexpr const char* ZoneNames[] = {
        "Auto", "Up", "UpRight", "Right", "DownRight", "Down", "DownLeft", "Left", "UpLeft"};
    const auto picture = [](const QString& name) {
        return QPixmap(":/Sentrel/PTZ/Images/Public/Component/PTZ/" + name + ".png");
    };
    if (m_mode == WindowPtz)
        *cursor = QCursor(picture(QString("Ptz%1Cursor").arg(ZoneNames[m_zone - Panel::AutoPan])));
    else if (m_mode == DigitalZoom)
        *cursor = QCursor(picture("EZoom"), 11, 11);
    else if (m_mode == Position3D)
        *cursor = QCursor(picture("3DPosition"), 14, 14);
}
