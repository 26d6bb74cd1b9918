#include "controller/DBOperation/DBExportImpl.h"

#include "controller/plugin/PluginManager.h"
#include "platform/migrale/TableCopy.h"
#include "platform/migrale/ZipAndUnzip.h"
#include "platform/rivet/Log.h"
#include "platform/rivet/Singleton.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/Text.h"

#include <QFileInfo>
#include <QTemporaryDir>

using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::ConvertToUnicode;
using SentrelGUIToolkit::GetTargetPathFile;

namespace sentrel {

static const std::string SettingsFile = "Setup.xml";

static bool CopyFile(const std::string& name, const QString& copy)
{
    const QString source = GetTargetPathFile(ConvertToUnicode(name));
    if (name == SettingsFile)
        return Modexa::ReplaceFile(source, copy);
    std::string error;
    if (Migrale::CopyDatabase(ConvertFromUnicode(source), ConvertFromUnicode(copy), error)) {
        Modexa::KeepToOwner(copy); // the archive remembers it
        return !Modexa::IsDamaged(copy);
    }
    RIVET_LOG(Error, "[Database]", "%s cannot be copied: %s", name.c_str(), error.c_str());
    return false;
}

bool CDBExportImpl::CopyFiles(const QString& folder, std::vector<std::string>& copies)
{
    std::vector<std::string> names;
    Rivet::CSingleton<CPluginManager>::Instance()->GetPluginDatabaseNames(names);
    names.insert(names.end(), {"Entity", "System", SettingsFile});
    for (const std::string& name : names) {
        if (!QFileInfo::exists(GetTargetPathFile(ConvertToUnicode(name))))
            continue;
        const QString copy = folder + u'/' + ConvertToUnicode(name);
        if (!CopyFile(name, copy)) {
            m_error = QObject::tr("Failed to export database, \"%1\" is damaged or cannot be copied.")
                          .arg(ConvertToUnicode(name));
            return false;
        }
        copies.push_back(ConvertFromUnicode(copy));
    }
    return true;
}

bool CDBExportImpl::Export()
{
    const QFileInfo old(m_zipPath);
    const QTemporaryDir folder; // passwords lie in it: nobody else may look into it
    std::vector<std::string> copies;
    if (folder.isValid() && !CopyFiles(folder.path(), copies))
        return false;
    const QString archive = folder.filePath("export.zip");
    if (folder.isValid() && (old.exists() ? old.isWritable() : old.dir().exists())
        && Migrale::CZipAndUnzip().CompressFromFilesToZip(ConvertFromUnicode(archive), copies, -1, "") == 1
        && Modexa::ReplaceFile(archive, m_zipPath))
        return true;
    m_error = QObject::tr("Failed to export database, \"%1\" cannot be written.").arg(m_zipPath);
    return false;
}

} // namespace sentrel
