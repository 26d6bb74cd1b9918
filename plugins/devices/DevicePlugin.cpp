#include "devices/DevicePlugin.h"

#include "platform/toolkit/WarningDlg.h"

namespace sentrel {

CDevicePlugin::CDevicePlugin(const DeviceKind& kind)
    : m_database(kind.Database, kind.PluginID)
    , m_manager(kind)
{
}

bool CDevicePlugin::Init(const PluginServices&)
{
    QString error;
    const bool isSound = m_database.Check(error);
    if (isSound && m_manager.Load())
        return true;
    if (isSound)
        error = CDeviceFrame::tr("The database \"%1\" could not be read: another program may be using it. "
                                 "Start the client again.")
                    .arg(m_manager.GetKind().Database);
    // The client starts without these devices, and the operator must know why.
    const QString kind = CDeviceFrame::tr(m_manager.GetKind().TypeText);
    SentrelGUIToolkit::CWarningDlg::ShowMessageInfo(kind, error, nullptr);
    return false;
}

void CDevicePlugin::Uninit()
{
    m_frame.reset();
    m_manager.Unload();
}

IDeviceFrame* CDevicePlugin::GetDeviceFrame()
{
    if (!m_frame)
        m_frame = std::make_unique<CDeviceFrame>(m_manager);
    return m_frame.get();
}

} // namespace sentrel
