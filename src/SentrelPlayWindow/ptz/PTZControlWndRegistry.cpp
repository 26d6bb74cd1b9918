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
    CPTZControlWnd* panel, CPTZControlWnd::CameraNotice notice, int value) const
{
    for (CPTZControlWnd* other : m_cameras.keys(m_cameras.value(panel)))
        other->OnCameraWndNotify(notice, value);
}
