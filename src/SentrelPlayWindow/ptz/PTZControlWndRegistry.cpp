/*
 * Maps each panel to its camera's ID, as read at registration, and passes a notice to the panels
 * with that ID.
 */
#include "SentrelPlayWindow/ptz/PTZControlWndRegistry.h"

#include "api/Groups.h"

CPTZControlWndRegistry& CPTZControlWndRegistry::Instance()
{
    static CPTZControlWndRegistry registry;
    return registry;
}

void CPTZControlWndRegistry::Register(CPTZControlWnd* panel)
{
    if (const sentrel::ICamera* camera = panel->GetCamera())
        m_cameras.insert(panel, camera->GetID());
    else
        Unregister(panel);
}

void CPTZControlWndRegistry::Unregister(CPTZControlWnd* panel)
{
    m_cameras.remove(panel);
}

void CPTZControlWndRegistry::NotifyCameraWnds(
    sentrel::ID cameraId, CPTZControlWnd::CameraNotice notice, int value) const
{
    // keys() builds a separate list, so entries may change while the panels react.
    for (CPTZControlWnd* panel : m_cameras.keys(cameraId))
        panel->OnCameraWndNotify(notice, value);
}
