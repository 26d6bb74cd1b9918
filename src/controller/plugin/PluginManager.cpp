#include "controller/plugin/PluginManager.h"

#include "api/GuiThread.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "platform/rivet/Log.h"

#include <QCoreApplication>
#include <QFile>
#include <QPluginLoader>
#include <QXmlStreamReader>

namespace sentrel {

static constexpr const char* LogName = "[Plugins]";

bool CPluginManager::ReadList(const QString& path, std::vector<Entry>& entries)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        RIVET_LOG(Error, LogName, "%s: %s", qPrintable(path), qPrintable(file.errorString()));
        return false;
    }
    QXmlStreamReader xml(&file);
    if (xml.readNextStartElement() && xml.name() == u"PluginList") {
        while (xml.readNextStartElement()) {
            const QXmlStreamAttributes attributes = xml.attributes();
            if (xml.name() == u"Plugin")
                entries.push_back({attributes.value("file").toString(), attributes.value("drag") != u"false"});
            xml.skipCurrentElement();
        }
    } else if (!xml.hasError()) {
        xml.raiseError("This is no list of plug-ins.");
    }
    if (xml.hasError())
        RIVET_LOG(Error, LogName, "%s: %s", qPrintable(path), qPrintable(xml.errorString()));
    return !xml.hasError();
}

bool CPluginManager::LoadPlugins(PluginServices services)
{
    AssertGuiThread();
    m_services = services;
    const QString folder = QCoreApplication::applicationDirPath() + "/plugins/";
    std::vector<Entry> entries;
    if (!ReadList(folder + "PluginList.xml", entries))
        return false;
    std::vector<std::pair<IClientAppPluginAPI*, bool>> appPlugins;
    for (const Entry& entry : entries) {
        QPluginLoader loader(folder + entry.File);
        loader.setLoadHints(QLibrary::PreventUnloadHint | QLibrary::ResolveAllSymbolsHint);
        QObject* instance = loader.instance();
        if (auto* manager = qobject_cast<IClientManagerPluginAPI*>(instance))
            AddManagerPlugin(manager);
        else if (auto* app = qobject_cast<IClientAppPluginAPI*>(instance))
            appPlugins.emplace_back(app, entry.Drag);
        else {
            RIVET_LOG(Error, LogName, "%s does not load: %s", qPrintable(entry.File), qPrintable(loader.errorString()));
            m_failedPlugins << entry.File;
        }
    }
    for (const auto& [plugin, drag] : appPlugins)
        AddAppPlugin(plugin, drag);
    return true;
}

// Whatever another company's plug-in throws, the client starts without it.
template <class Plugin> bool CPluginManager::Start(Plugin& plugin, std::string (Plugin::*getName)() const)
{
    std::string reason = "an unknown exception";
    try {
        return plugin.Init(m_services);
    } catch (const std::exception& error) {
        reason = error.what();
    } catch (...) {
    }
    const std::string name = (plugin.*getName)();
    RIVET_LOG(Error, LogName, "%s has thrown: %s", name.c_str(), reason.c_str());
    m_failedPlugins << QString::fromStdString(name);
    return false;
}

void CPluginManager::AddManagerPlugin(IClientManagerPluginAPI* plugin)
{
    const bool isStarted = Start(*plugin, &IClientManagerPluginAPI::GetPluginID);
    // Also those of one that does not start: an export must know that they are missing, and an import can bring them.
    if (IPluginDatabase* database = plugin->GetDatabase()) {
        std::vector<std::string> names;
        database->GetDatabaseNames(names);
        for (const std::string& name : names)
            m_databases[name] = database;
    }
    if (!isStarted) {
        RIVET_LOG(Error, LogName, "%s does not start", plugin->GetPluginID().c_str());
        return;
    }
    m_managerPlugins.push_back(plugin);

    if (IAbstractDeviceManager* manager = plugin->GetDeviceManager()) {
        switch (manager->GetManagerKind()) {
        case IAbstractDeviceManager::EncodingDevices:
            m_services.EncodeDeviceManager = manager;
            break;
        case IAbstractDeviceManager::DecodingDevices:
            m_services.DecodeDeviceManager = manager;
            break;
        case IAbstractDeviceManager::CascadingServers:
            m_services.CascadingServerManager = manager;
            break;
        }
        Rivet::The<CDeviceManagerRegistry>().Register(manager);
    }
}

void CPluginManager::AddAppPlugin(IClientAppPluginAPI* plugin, bool drag)
{
    if (!Start(*plugin, &IClientAppPluginAPI::GetPluginName)) {
        RIVET_LOG(Error, LogName, "%s does not start", plugin->GetPluginName().c_str());
        return;
    }
    m_appPlugins.push_back(plugin);
    m_appPluginDrag.push_back(drag);
}

void CPluginManager::ReleaseAppPlugins()
{
    AssertGuiThread();
    m_appPluginDrag.clear();
    for (IClientAppPluginAPI* plugin : std::exchange(m_appPlugins, {}))
        plugin->Uninit();
}

void CPluginManager::ReleasePlugins()
{
    ReleaseAppPlugins();
    for (IClientManagerPluginAPI* plugin : m_managerPlugins) {
        if (IAbstractDeviceManager* manager = plugin->GetDeviceManager())
            Rivet::The<CDeviceManagerRegistry>().Unregister(manager);
        plugin->Uninit();
    }
    *this = CPluginManager();
}

void CPluginManager::GetAppPlugins(std::vector<IClientAppPluginAPI*>& plugins, std::vector<bool>& drag) const
{
    plugins = m_appPlugins;
    drag = m_appPluginDrag;
}

IClientAppPluginAPI* CPluginManager::FindAppPlugin(const std::string& name) const
{
    for (IClientAppPluginAPI* plugin : m_appPlugins) {
        if (plugin->GetPluginName() == name)
            return plugin;
    }
    return nullptr;
}

void CPluginManager::GetPluginDatabaseNames(std::vector<std::string>& names) const
{
    names.clear();
    for (const auto& [name, database] : m_databases)
        names.push_back(name);
}

} // namespace sentrel
