#pragma once

#include "api/Plugins.h"
#include "platform/modexa/DBOperation.h"

namespace sentrel {

// The database file of one device plug-in.
class CDeviceDatabase : public IPluginDatabase, public IAnyThreadImport, private Modexa::CDBCheckImplHelper {
public:
    CDeviceDatabase(const std::string& name, const std::string& pluginID)
        : m_name(name)
        , m_pluginID(pluginID)
    {
    }

    // Before anybody opens it: makes sure that it is there and current.
    bool Check(QString& error);

    bool ImportDatabase(const QString& path) override; // comes into force at the next start
    void GetDatabaseNames(std::vector<std::string>& names) override { names.push_back(m_name); }

private:
    bool ImportData(QString& error, const std::string& source, const std::string& target) override;
    bool KeepNumbersUnique(QString& error) const;

    const std::string m_name;
    const std::string m_pluginID;
};

} // namespace sentrel
