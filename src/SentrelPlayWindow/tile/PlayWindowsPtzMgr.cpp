/*
 * Keeps one PTZ panel on the tile that was selected last. A selection, a change in that tile's
 * live view and a change of the user all lead to UpdatePtzControlWnd, which hands the camera over
 * and works out whether the controls may be used. Panel and tiles may be set in either order,
 * since both setters pass the panel on to the tiles.
 */
#include "SentrelPlayWindow/tile/PlayWindowsPtzMgr.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/UserChanges.h"
#include "SentrelPlayWindow/ptz/PTZControlWnd.h"
#include "SentrelPlayWindow/tile/StreamPlayWindow.h"

using SentrelPlayWindow::CLiveViewEvent;

CPlayWindowsPtzMgr::CPlayWindowsPtzMgr(QObject* parent, int)
    : QObject(parent)
{
    connect(&Modexa::UserChanges(), &Modexa::CUserChanges::SignalUserChanged, this,
        [this] { UpdatePtzControlWnd(m_activePlayWindow); });
}

void CPlayWindowsPtzMgr::SetPtzControlWnd(CPTZControlWnd* panel)
{
    m_ptzControlWnd = panel;
    if (panel && !m_activePlayWindow) // it has no camera yet
        panel->SetControlEnabled(false);
    for (CStreamPlayWindow* tile : std::as_const(m_playWindows))
        tile->SetPtzControlWnd(panel);
}

void CPlayWindowsPtzMgr::SetPlayWindows(const QList<CStreamPlayWindow*>& tiles)
{
    // A tile that is in both lists would otherwise be connected twice and have its signals handled
    // twice.
    DisconnectPlayWindows();
    m_playWindows = tiles;
    for (CStreamPlayWindow* tile : tiles) {
        connect(tile, &CStreamPlayWindow::SignalPlayWindowSelected, this, [this, tile] { OnUpdateActiveState(tile); });
        connect(tile, &CStreamPlayWindow::SignalUpdateLiveViewState, this,
            [this, tile](const CLiveViewEvent& event) { OnUpdateLiveViewState(tile, event); });
        // The list holds plain pointers. By now the tile is no more than a QObject, so just its
        // address is used.
        connect(tile, &QObject::destroyed, this, [this, tile] { m_playWindows.removeAll(tile); });
        tile->SetPtzControlWnd(m_ptzControlWnd);
    }
}

void CPlayWindowsPtzMgr::DisconnectPlayWindows()
{
    // The list is empty before the loop begins, so an update that is asked for meanwhile finds no
    // tile.
    for (CStreamPlayWindow* tile : std::exchange(m_playWindows, {})) {
        tile->disconnect(this);
        tile->SetPtzControlWnd(nullptr);
    }
}

void CPlayWindowsPtzMgr::UpdatePtzControlWnd(CStreamPlayWindow* tile)
{
    // Also stops a null tile, as when the active one has been destroyed, and one that is no longer
    // in the list.
    if (!m_ptzControlWnd || !m_playWindows.contains(tile))
        return;
    sentrel::ICamera* camera = tile->GetPreviewCamera();
    m_ptzControlWnd->SetCamera(camera);
    const bool isUsable = camera && tile->IsPreviewActive()
        && Modexa::Controller().CheckCameraOperRight(
            sentrel::Permission::PtzControl, camera->GetID(), camera->GetName(), tile, Modexa::Silent);
    m_ptzControlWnd->SetControlEnabled(isUsable);
    // The mode belongs to the tile, so the panel's 3D state must follow the tile that it now
    // serves.
    m_ptzControlWnd->Set3DPositionState(isUsable && tile->GetOnScreenPtzMode() == COnScreenPtzController::Position3D);
}

void CPlayWindowsPtzMgr::OnUpdateActiveState(CStreamPlayWindow* tile)
{
    UpdatePtzControlWnd(tile);
    m_activePlayWindow = tile;
}

void CPlayWindowsPtzMgr::OnUpdateLiveViewState(CStreamPlayWindow* tile, const CLiveViewEvent& event)
{
    switch (event.GetType()) {
    case CLiveViewEvent::Started:
    case CLiveViewEvent::Stopped:
    case CLiveViewEvent::StreamBack:
    case CLiveViewEvent::Encrypted: // it may be back, too
    case CLiveViewEvent::StreamLost:
    case CLiveViewEvent::SessionEnded:
        if (tile == m_activePlayWindow)
            UpdatePtzControlWnd(tile);
        break;
    default:
        break;
    }
}
