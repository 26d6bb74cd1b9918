#pragma once

#include "api/Plugins.h"
#include "platform/rivet/Singleton.h"

#include <QStringList>

#include <map>

namespace sentrel {

// Loads the plug-ins that "plugins/PluginList.xml" beside the executable names. GUI thread.
class CPluginManager {
public:
    // Manager plug-ins first, then those with pages, both in the list's order. One that does not load or
    // start is left out. False when the list cannot be read.
    bool LoadPlugins(PluginServices services);

    // Those with pages, while the controller still stands.
    void ReleaseAppPlugins();
    // All. The libraries stay in memory: somebody may still hold a device.
    void ReleasePlugins();

    std::vector<IClientManagerPluginAPI*> GetManagerPlugins() const { return m_managerPlugins; }
    IAbstractEncodeDeviceManager* GetEncodeDeviceManager() const { return m_services.EncodeDeviceManager; }
    IAbstractDecodeDeviceManager* GetDecodeDeviceManager() const { return m_services.DecodeDeviceManager; }
    IAbstractCascadingServerManager* GetCascadingServerManager() const { return m_services.CascadingServerManager; }

    // The flag tells whether the plug-in's pages may be pulled out of their window.
    void GetAppPlugins(std::vector<IClientAppPluginAPI*>& plugins, std::vector<bool>& drag) const;
    IClientAppPluginAPI* FindAppPlugin(const std::string& name) const;

    // Those that didn't load, or threw an exception at their start.
    QStringList GetFailedPlugins() const { return m_failedPlugins; }

    std::map<std::string, IPluginDatabase*> GetPluginDatabases() const { return m_databases; }
    void GetPluginDatabaseNames(std::vector<std::string>& names) const;

private:
    struct Entry {
        QString File;
        bool Drag;
    };

    static bool ReadList(const QString& path, std::vector<Entry>& entries);
    template <class Plugin> bool Start(Plugin& plugin, std::string (Plugin::*getName)() const);
    void AddManagerPlugin(IClientManagerPluginAPI* plugin);
    void AddAppPlugin(IClientAppPluginAPI* plugin, bool drag);

    PluginServices m_services;
    std::vector<IClientManagerPluginAPI*> m_managerPlugins;
    std::vector<IClientAppPluginAPI*> m_appPlugins;
    std::vector<bool> m_appPluginDrag;
    QStringList m_failedPlugins;
    std::map<std::string, IPluginDatabase*> m_databases;
};

} // namespace sentrel
