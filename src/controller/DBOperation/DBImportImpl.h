#pragma once

#include "api/Plugins.h"
#include "platform/modexa/DBOperation.h"

#include <QStringList>

#include <map>

namespace sentrel {

// An exported archive, one database or settings file, or a database of an earlier release.
class CDBImportImpl : public Modexa::CBaseDBImportImpl,
                      public Modexa::CDBImportImplHelper,
                      public Modexa::CProfileImportImplHelper {
public:
    CDBImportImpl(); // on the GUI thread; the import may run on any

    void SetFilePath(const QString& path) override { m_path = path; }
    bool Import() override;
    QString GetLastError() override { return m_error; }

    // 1 imported, 0 failed, -1 not a file it knows. The end of the path tells which it is.
    int ImportSingleDB(const QString& path);
    bool ImportNetSysMdb(const QString& path);
    bool ImportNetSysDB(const QString& path);
    bool ImportResourceSysDB(const QString& path);

private:
    int ImportFile(const QString& path);
    bool ImportFiles(const QStringList& paths);
    bool EndAutoLogin();

    const std::map<std::string, IPluginDatabase*> m_pluginDatabases;
    QString m_path;
    QString m_error;
};

} // namespace sentrel
