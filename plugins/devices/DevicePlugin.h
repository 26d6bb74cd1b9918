#pragma once

#include "api/Plugins.h"
#include "devices/DeviceDatabase.h"
#include "devices/DeviceFrame.h"
#include "devices/DeviceManager.h"

namespace sentrel {

// A plug-in that supplies one kind of device.
class CDevicePlugin : public QObject, public IClientManagerPluginAPI {
    Q_OBJECT
    Q_INTERFACES(sentrel::IClientManagerPluginAPI)

public:
    explicit CDevicePlugin(const DeviceKind& kind);

    bool Init(const PluginServices& services) override;
    void Uninit() override;
    std::string GetPluginID() const override { return m_manager.GetPID(); }
    IDeviceFrame* GetDeviceFrame() override;
    IPluginDatabase* GetDatabase() override { return &m_database; }
    IAbstractDeviceManager* GetDeviceManager() override { return &m_manager; }

private:
    CDeviceDatabase m_database;
    CDeviceManager m_manager;
    std::unique_ptr<CDeviceFrame> m_frame; // made when it is first asked for
};

} // namespace sentrel
