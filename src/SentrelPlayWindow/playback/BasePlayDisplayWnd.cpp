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
    m_pMenu = menu;
}

void CBasePlayDisplayWnd::SetController(CBasePlaybackController* controller)
{
    CloseDrawing();
    m_pController = controller;
}

void CBasePlayDisplayWnd::SetDigitalZoomDelegate(CDigitalZoomDelegate* delegate)
{
    if (m_pDigitalZoomDelegate || !delegate)
        return;
    m_pDigitalZoomDelegate = delegate;
    connect(delegate, &CDigitalZoomDelegate::SignalDigitalZoomRegion, this, &CBasePlayDisplayWnd::OnSetDisplayRegion);
    connect(
        delegate, &CDigitalZoomDelegate::SignalDigitalZoomChanged, this, &CBasePlayDisplayWnd::OnDigitalZoomChanged);
}

void CBasePlayDisplayWnd::SetSmartDelegate(CSmartDelegate* delegate)
{
    if (!m_pSmartDelegate)
        m_pSmartDelegate = delegate;
}

void CBasePlayDisplayWnd::TakeDrawFunBack()
{
    if (m_pController)
        m_pController->RegisterDrawFun(nullptr, nullptr);
}

// The player draws through the window, since a delegate may end before it is closed.
void CBasePlayDisplayWnd::DrawCallback(long port, QPainter* painter, void* window)
{
    const auto* self = static_cast<CBasePlayDisplayWnd*>(window);
    CDigitalZoomDelegate::DrawCallback(port, painter, self->m_pDigitalZoomDelegate.data());
    CSmartDelegate::DrawCallback(port, painter, self->m_pSmartDelegate.data());
}

bool CBasePlayDisplayWnd::OpenDigitalZoom()
{
    if (!m_pController)
        return false;
    CloseSmart();
    if (!m_pDigitalZoomDelegate)
        return false;
    m_pController->RegisterDrawFun(&DrawCallback, this);
    m_pDigitalZoomDelegate->Attach(this);
    return true;
}

bool CBasePlayDisplayWnd::CloseDigitalZoom()
{
    if (IsDigitalZoomOpen()) {
        TakeDrawFunBack();
        m_pDigitalZoomDelegate->Detach();
    }
    return m_pDigitalZoomDelegate != nullptr;
}

bool CBasePlayDisplayWnd::IsDigitalZoomOpen() const
{
    return m_pDigitalZoomDelegate && m_pDigitalZoomDelegate->IsAttached();
}

void CBasePlayDisplayWnd::OnSetDisplayRegion(float x1, float y1, float x2, float y2)
{
    if (m_pController && !m_pController->SetDisplayRegion(x1, y1, x2, y2))
        OnResetDigitalZoomState();
}

void CBasePlayDisplayWnd::OnResetDigitalZoomState()
{
    constexpr float All = CDigitalZoomDelegate::WholePicture;
    if (m_pDigitalZoomDelegate)
        m_pDigitalZoomDelegate->Reset();
    if (m_pController)
        m_pController->SetDisplayRegion(All, All, All, All);
}

void CBasePlayDisplayWnd::OnDigitalZoomChanged(bool open)
{
    if (m_pMenu)
        m_pMenu->SetDigitalZoomState(open);
}

bool CBasePlayDisplayWnd::OpenSmart(CSmartDelegate::Mode mode)
{
    if (!m_pController)
        return false;
    CloseDigitalZoom();
    if (!m_pSmartDelegate)
        return false;
    m_pController->RegisterDrawFun(&DrawCallback, this);
    m_pSmartDelegate->Attach(this);
    m_pSmartDelegate->SetMode(mode);
    return true;
}

void CBasePlayDisplayWnd::CloseSmart()
{
    if (m_pSmartDelegate && m_pSmartDelegate->IsAttached()) {
        TakeDrawFunBack();
        m_pSmartDelegate->Detach();
    }
}

void CBasePlayDisplayWnd::StartSmartAreaDrawing(CSmartDelegate::Mode mode)
{
    if (OpenSmart(mode))
        m_pSmartDelegate->EnableAreaDrawing();
}

void CBasePlayDisplayWnd::SelectSmartFullScreen()
{
    if (OpenSmart(CSmartDelegate::MotionArea))
        m_pSmartDelegate->SelectFullScreen();
}

void CBasePlayDisplayWnd::ClearSmartDrawing()
{
    if (m_pSmartDelegate)
        m_pSmartDelegate->ClearDrawing();
}

void CBasePlayDisplayWnd::OnPopupMenu()
{
    if (m_pMenu)
        m_pMenu->ExecMenu(QCursor::pos());
}

} // namespace SentrelPlayWindow
