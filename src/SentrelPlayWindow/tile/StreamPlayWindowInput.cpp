// What the mouse does on a tile: hover, gestures, the wheel, drag and drop.

#include "platform/media/Modules.h"
#include "platform/modexa/Client.h"
#include "SentrelPlayWindow/playback/InstantPlaybackDisplayWnd.h"
#include "SentrelPlayWindow/tile/StreamPlayWindow.h"

#include <QApplication>
#include <QDrag>
#include <QLabel>
#include <QMimeData>
#include <QMouseEvent>

using Gestures = COnScreenPtzController;

// Dynamic properties of the QMimeData object, not data formats, so a drag from another program
// doesn't carry them.
static constexpr const char* DragFromProperty = "CStreamPlayWindowDragFrom";
static constexpr const char* DragGroupProperty = "CStreamPlayWindowDragGroup";

static void AcceptAsMove(QDropEvent& event)
{
    event.setDropAction(Qt::MoveAction);
    event.accept();
}

void CStreamPlayWindow::ConnectGestures()
{
    connect(m_gestures, &Gestures::SignalOnScreenPtzCtrl, this, [this](CPTZControlWnd::PtzControlType type, bool stop) {
        if (IsLive())
            m_ptz->PtzControl(type, stop);
    });
    connect(m_gestures, &Gestures::SignalEZoomCtrl, m_controller, &CLiveViewController::SetDisplayRegion);
    connect(m_gestures, &Gestures::Signal3DPosition, this,
        [this](int x1, int y1, int x2, int y2) { m_ptz->Position3D(x1, y1, x2, y2); });
    connect(m_gestures, &Gestures::SignalManualTrack, this, [this](float x, float y) { m_ptz->ManualTrack(x, y); });
    connect(m_gestures, &Gestures::SignalRestoreMouseCursor, this, [this] {
        UpdateDrawFun();
        setCursor(Qt::ArrowCursor);
    });
}

void CStreamPlayWindow::SetPtzControlWnd(CPTZControlWnd* panel)
{
    m_ptz->SetPanel(panel);
    m_gestures->SetPtzControlWnd(panel);
}

void CStreamPlayWindow::ToggleMode(Gestures::Mode mode)
{
    // The second argument is false when the tile is already in that mode, so a repeated call takes
    // the mode back.
    m_gestures->SetMode(mode, m_gestures->GetMode() != mode);
}

// The common end for a release, a lost focus, a hidden tile and an opening dialog. UpdateDrawFun
// comes last because it reads whether a drag is still going on.
void CStreamPlayWindow::EndGestures()
{
    m_dragStartPos.reset();
    m_gestures->CancelGesture();
    m_ptz->StopMoves();
    UpdateDrawFun();
}

void CStreamPlayWindow::UpdateDrawFun()
{
    // It captures nothing, so that it converts to a plain function pointer; the gestures reach it
    // through the user pointer instead.
    const Livora::DrawFun drawBox = [](long, QPainter* painter, void* gestures) {
        static_cast<const Gestures*>(gestures)->DrawBox(painter);
    };
    m_controller->RegisterDrawFun(m_gestures->IsDragging() ? drawBox : nullptr, m_gestures);
}

QPoint CStreamPlayWindow::ToPicture(const QPointF& point) const
{
    // Mouse events count from the tile's corner, the gestures from the picture's. With the picture
    // at (0, 30), a press at (50, 80) becomes (50, 50), and one at (50, 10) becomes (50, -20),
    // outside it.
    return m_liveView->mapFromParent(point.toPoint());
}

// When a dialog opens, Qt reports that the mouse has left the tile, even if it has not, and doesn't always report its
// return. So the tile looks itself. An open menu does take the mouse away.
bool CStreamPlayWindow::IsMouseOver() const
{
    const QWidget* widget = QApplication::widgetAt(QCursor::pos());
    return !QApplication::activePopupWidget() && (widget == this || isAncestorOf(widget));
}

bool CStreamPlayWindow::event(QEvent* event)
{
    switch (event->type()) {
    case QEvent::Enter:
        if (IsPreview())
            media::PrepareRecording();
        if (IsPreview() && Modexa::Controller().IsShowPlayWindowToolbar())
            ShowControls(true);
        break;
    case QEvent::Leave:
    case QEvent::WindowUnblocked: // the dialog has closed, and the mouse may have left meanwhile
        ShowControls(IsPreview() && Modexa::Controller().IsShowPlayWindowToolbar() && IsMouseOver());
        break;
    case QEvent::FocusOut:
    case QEvent::WindowDeactivate:
    case QEvent::WindowBlocked:
    case QEvent::Hide:
        EndGestures(); // the release goes elsewhere
        break;
    default:
        break;
    }
    // The base class calls mousePressEvent and the other handlers, so the events treated above
    // must reach it too.
    return QFrame::event(event);
}

// Of the two bars and the close button.
bool CStreamPlayWindow::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::Enter) {
        m_gestures->OnControlsEntered();
        setCursor(Qt::ArrowCursor);
    } else if (event->type() == QEvent::Leave || event->type() == QEvent::Hide) {
        // Hiding counts as leaving, or the gestures would go on taking the mouse to be on a bar
        // that is gone.
        m_gestures->OnControlsLeft();
    }
    return QFrame::eventFilter(watched, event);
}

void CStreamPlayWindow::mousePressEvent(QMouseEvent* event)
{
    SetSelected(true);
    // A press serves either a zoom or gesture mode or the dragging of the tile. In the first case
    // no start position is kept, so StartDrag can't follow.
    if (m_isInstantPlayback ? m_playback->IsDigitalZoomOpen()
                            : IsPreview() && m_gestures->GetMode() != Gestures::None) {
        // Checked again because a playback with open digital zoom gets here too, and its presses
        // are not for the live gestures.
        if (IsLive() && event->button() == Qt::LeftButton) {
            QCursor cursor;
            m_gestures->MousePress(ToPicture(event->position()), &cursor);
            setCursor(cursor);
            UpdateDrawFun();
        }
    } else {
        m_dragStartPos = event->position().toPoint();
    }
}

void CStreamPlayWindow::mouseMoveEvent(QMouseEvent* event)
{
    // Moves without the left button go to the gestures even when no mode is set; only a left drag
    // without a mode can move the tile.
    if (m_gestures->GetMode() != Gestures::None || !event->buttons().testFlag(Qt::LeftButton)) {
        if (IsLive()) {
            QCursor cursor;
            m_gestures->MouseMove(ToPicture(event->position()), &cursor);
            setCursor(cursor);
        }
    } else if (IsPreview() && m_dragStartPos
        && (event->position().toPoint() - *m_dragStartPos).manhattanLength() >= QApplication::startDragDistance()) {
        // With a start distance of 10, a move by 6 across and 4 down is just enough, since the two
        // are added.
        StartDrag();
    }
}

void CStreamPlayWindow::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton)
        return;
    if (IsLive())
        m_gestures->MouseRelease(ToPicture(event->position()));
    // Must follow MouseRelease, which completes the gesture; cancelling first would lose it.
    EndGestures();
}

void CStreamPlayWindow::mouseDoubleClickEvent(QMouseEvent* event)
{
    // Qt sends a double click in place of the second press, so that press is handled here; its
    // release arrives as usual.
    mousePressEvent(event);
    const QPoint point = ToPicture(event->position());
    emit SignalLiveViewPlayWindowDoubleClick(point.x(), point.y());
}

void CStreamPlayWindow::wheelEvent(QWheelEvent* event)
{
    const int delta = event->angleDelta().y();
    if (delta == 0 || !IsLive())
        return event->ignore();
    SetSelected(true); // or the panel holds no camera, or that of another tile
    // Only the sign of the delta counts: 120 and 240 both give one nudge.
    m_ptz->Nudge(delta > 0 ? CPTZControlWnd::ZoomOut : CPTZControlWnd::ZoomIn);
}

// Drag and drop

void CStreamPlayWindow::SetWindowIndex(int index, int group)
{
    m_windowIndex = index;
    m_windowGroup = group;
}

void CStreamPlayWindow::StartDrag()
{
    // Forgotten before exec, which runs its own event loop, so that later moves can't start a
    // second drag from the same press.
    m_dragStartPos.reset();
    auto* data = new QMimeData;
    data->setProperty(DragFromProperty, m_windowIndex);
    data->setProperty(DragGroupProperty, m_windowGroup);
    data->setData("application/x-sentrel-tile", {}); // some platforms drag nothing without a format
    auto* drag = new QDrag(this);
    drag->setMimeData(data);
    drag->setPixmap(QPixmap(":/Sentrel/Tree/Images/Public/Control/Tree/Camera.png"));
    drag->exec(Qt::MoveAction);
}

bool CStreamPlayWindow::CanAcceptDrag(const QDropEvent& event) const
{
    // Tile 2 of group 0 may drop on tile 5 of group 0, but not on itself nor on a tile of group 1.
    if (const QVariant from = event.mimeData()->property(DragFromProperty); from.isValid())
        return from != m_windowIndex && event.mimeData()->property(DragGroupProperty) == m_windowGroup;
    return m_dragSources.contains(event.source());
}

void CStreamPlayWindow::dragEnterEvent(QDragEnterEvent* event)
{
    // Qt sends moves and the drop only to a widget that has accepted the enter, so the same test
    // applies here.
    dragMoveEvent(event);
}

void CStreamPlayWindow::dragMoveEvent(QDragMoveEvent* event)
{
    if (CanAcceptDrag(*event))
        AcceptAsMove(*event);
    else
        event->ignore();
}

void CStreamPlayWindow::dropEvent(QDropEvent* event)
{
    if (!CanAcceptDrag(*event))
        return event->ignore();
    if (const QVariant from = event->mimeData()->property(DragFromProperty); from.isValid()) {
        // Dragging tile 2 onto tile 5 emits (2, 5) from tile 5. The tile itself changes nothing;
        // the exchange is left to the receiver.
        emit SignalExchangePlayWindow(from.toInt(), m_windowIndex);
    } else {
        emit SignalDropEvent(event);
        SetSelected(true);
    }
    // Comes after the signals, so the drop ends as an accepted move whatever a directly connected
    // slot did to the event.
    AcceptAsMove(*event);
}
