/*
 * Connects a playback controller with two overlays, digital zoom and smart search marking, and
 * lets one of them be open at a time. Opening one closes the other, registers the window's
 * DrawCallback with the controller and attaches the delegate to the window; closing undoes both.
 * The controller holds a raw pointer to the window while the callback is registered, so it has to
 * be withdrawn before the window or the controller is replaced or gone. The given objects are held
 * in QPointers, which turn null when their object is destroyed.
 */
#include "SentrelPlayWindow/playback/BasePlayDisplayWnd.h"

namespace SentrelPlayWindow {

CBasePlayDisplayWnd::CBasePlayDisplayWnd(QWidget* parent)
    : QFrame(parent)
{
    setFrameShape(NoFrame);
}

// Controller, menu and delegates may outlive the window.
CBasePlayDisplayWnd::~CBasePlayDisplayWnd()
{
    CloseDrawing();
}

void CBasePlayDisplayWnd::CloseDrawing()
{
    CloseDigitalZoom();
    CloseSmart();
    TakeDrawFunBack(); // also that of a delegate that has ended
}

void CBasePlayDisplayWnd::SetMenu(CBasePlayWndMenu* menu)
{
    m_menu = menu;
}

void CBasePlayDisplayWnd::SetController(CBasePlaybackController* controller)
{
    // Must come before the assignment, so that the old controller is the one that loses the
    // callback.
    CloseDrawing();
    m_controller = controller;
}

void CBasePlayDisplayWnd::SetDigitalZoomDelegate(CDigitalZoomDelegate* delegate)
{
    // A delegate that has been destroyed reads as null here and can be replaced.
    if (m_digitalZoomDelegate || !delegate)
        return;
    m_digitalZoomDelegate = delegate;
    connect(delegate, &CDigitalZoomDelegate::SignalDigitalZoomRegion, this, &CBasePlayDisplayWnd::OnSetDisplayRegion);
    connect(
        delegate, &CDigitalZoomDelegate::SignalDigitalZoomChanged, this, &CBasePlayDisplayWnd::OnDigitalZoomChanged);
}

void CBasePlayDisplayWnd::SetSmartDelegate(CSmartDelegate* delegate)
{
    if (!m_smartDelegate)
        m_smartDelegate = delegate;
}

void CBasePlayDisplayWnd::TakeDrawFunBack()
{
    if (m_controller)
        m_controller->RegisterDrawFun(nullptr, nullptr);
}

// The player draws through the window, since a delegate may end before it is closed.
void CBasePlayDisplayWnd::DrawCallback(long port, QPainter* painter, void* window)
{
    const auto* self = static_cast<CBasePlayDisplayWnd*>(window);
    CDigitalZoomDelegate::DrawCallback(port, painter, self->m_digitalZoomDelegate.data());
    // An unattached smart delegate paints nothing, so it can be called while zoom is open.
    CSmartDelegate::DrawCallback(port, painter, self->m_smartDelegate.data());
}

bool CBasePlayDisplayWnd::OpenDigitalZoom()
{
    if (!m_controller)
        return false;
    // Has to precede the registration below, because closing takes the callback back.
    CloseSmart();
    if (!m_digitalZoomDelegate)
        return false;
    m_controller->RegisterDrawFun(&DrawCallback, this);
    m_digitalZoomDelegate->Attach(this);
    return true;
}

bool CBasePlayDisplayWnd::CloseDigitalZoom()
{
    if (IsDigitalZoomOpen()) {
        TakeDrawFunBack();
        m_digitalZoomDelegate->Detach();
    }
    // Tells whether there is a delegate, not whether zoom was open.
    return m_digitalZoomDelegate != nullptr;
}

bool CBasePlayDisplayWnd::IsDigitalZoomOpen() const
{
    return m_digitalZoomDelegate && m_digitalZoomDelegate->IsAttached();
}

void CBasePlayDisplayWnd::OnSetDisplayRegion(float x1, float y1, float x2, float y2)
{
    // A region the controller refuses puts the zoom back to the whole picture.
    if (m_controller && !m_controller->SetDisplayRegion(x1, y1, x2, y2))
        OnResetDigitalZoomState();
}

void CBasePlayDisplayWnd::OnResetDigitalZoomState()
{
    constexpr float All = CDigitalZoomDelegate::WholePicture;
    if (m_digitalZoomDelegate)
        m_digitalZoomDelegate->Reset();
    // Calls the controller directly and ignores the result; going through OnSetDisplayRegion would
    // come back here on each failure.
    if (m_controller)
        m_controller->SetDisplayRegion(All, All, All, All);
}

void CBasePlayDisplayWnd::OnDigitalZoomChanged(bool open)
{
    if (m_menu)
        m_menu->SetDigitalZoomState(open);
}

bool CBasePlayDisplayWnd::OpenSmart(CSmartDelegate::Mode mode)
{
    if (!m_controller)
        return false;
    CloseDigitalZoom();
    if (!m_smartDelegate)
        return false;
    m_controller->RegisterDrawFun(&DrawCallback, this);
    // Repeating this on an open delegate changes its mode but keeps its shapes, so the callers
    // that need a blank start reset them.
    m_smartDelegate->Attach(this);
    m_smartDelegate->SetMode(mode);
    return true;
}

void CBasePlayDisplayWnd::CloseSmart()
{
    if (m_smartDelegate && m_smartDelegate->IsAttached()) {
        TakeDrawFunBack();
        // Detaching also discards the marked shapes, so they have to be read before closing.
        m_smartDelegate->Detach();
    }
}

void CBasePlayDisplayWnd::StartSmartAreaDrawing(CSmartDelegate::Mode mode)
{
    if (OpenSmart(mode))
        m_smartDelegate->EnableAreaDrawing();
}

void CBasePlayDisplayWnd::SelectSmartFullScreen()
{
    // Full screen has a meaning for the motion grid only, hence the fixed mode.
    if (OpenSmart(CSmartDelegate::MotionArea))
        m_smartDelegate->SelectFullScreen();
}

void CBasePlayDisplayWnd::ClearSmartDrawing()
{
    if (m_smartDelegate)
        m_smartDelegate->ClearDrawing();
}

void CBasePlayDisplayWnd::OnPopupMenu()
{
    if (m_menu)
        m_menu->ExecMenu(QCursor::pos());
}

} // namespace SentrelPlayWindow
