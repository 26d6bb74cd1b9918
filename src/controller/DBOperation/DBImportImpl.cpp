#include "controller/DBOperation/DBImportImpl.h"

#include "api/ErrorCode.h"
#include "controller/DBOperation/EarlierVersion/DBUpdateEarlierVersion.h"
#include "controller/DBOperation/ImportedPaths.h"
#include "controller/plugin/PluginManager.h"
#include "logical/System/SystemManager.h"
#include "platform/common/CallOnGuiThread.h"
#include "platform/common/Sqlite3DO.h"
#include "platform/migrale/ZipAndUnzip.h"
#include "platform/modexa/ErrorText.h"
#include "platform/modexa/PreparedFiles.h"
#include "platform/rivet/Error.h"
#include "platform/rivet/Log.h"
#include "platform/rivet/Singleton.h"
#include "platform/toolkit/Text.h"

#include <QDir>
#include <QTemporaryDir>

using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::ConvertToUnicode;

namespace sentrel {

static QString NothingValidText()
{
    return QObject::tr("Failed to import database, no valid databasees.");
}

CDBImportImpl::CDBImportImpl()
    : m_pluginDatabases(Rivet::The<CPluginManager>().GetPluginDatabases())
{
}

bool CDBImportImpl::Import()
{
    if (m_path.isEmpty())
        return false;
    if (!QFileInfo(m_path).isFile()) {
        m_error = NothingValidText();
        return false;
    }
    if (!m_path.endsWith(".zip"))
        return ImportFiles({m_path});

    // Passwords lie in it: nobody else may look into it, and after a kill the next start clears it.
    const QTemporaryDir parent(Modexa::PreparedFiles::PathOf(Modexa::PreparedFiles::TransferFolder + "XXXXXX"));
    const QDir folder(parent.filePath("import"));
    Migrale::CZipAndUnzip zip;
    if (!parent.isValid()
        || zip.UnCompressFromZipToFiles(ConvertFromUnicode(m_path), ConvertFromUnicode(folder.path()), "") != 1) {
        m_error = zip.IsDiskFull() ? Modexa::GetErrorText(ErrorModule::Client, ErrorNo::DiskFull) : NothingValidText();
        return false;
    }
    QStringList paths;
    for (const QFileInfo& file : folder.entryInfoList(QDir::Files, QDir::Name | QDir::IgnoreCase))
        paths.append(file.filePath());
    return ImportFiles(paths);
}

bool CDBImportImpl::ImportFiles(const QStringList& paths)
{
    bool imported = false;
    for (const QString& path : paths) {
        const int result = ImportFile(path);
        if (result == 0) {
            if (m_error.isEmpty())
                m_error = NothingValidText();
            return false;
        }
        imported = imported || result == 1;
    }
    if (!imported) {
        m_error = NothingValidText();
        return false;
    }
    if (!EndAutoLogin())
        return false;
    QStringList notices = ReplaceMissingPaths(*Rivet::The<CSystemManager>().GetSystemConfig());
    notices.prepend(m_error);
    notices.removeAll({});
    m_error = notices.join(u'\n');
    return true;
}

// The last user there is whoever exported it: the next start would sign him in here, without a password.
bool CDBImportImpl::EndAutoLogin()
{
    const QString system = Modexa::PreparedFiles::DraftOf("System");
    if (!QFile::exists(system))
        return true;
    try {
        Sqlite3DO::CDatabase(system.toStdString()).Execute("UPDATE System SET EnableAutoLogin = 0");
    } catch (const Sqlite3DO::CSQlite3Error& error) {
        if (error.IsDiskFull()) {
            m_error = Modexa::GetErrorText(ErrorModule::Client, ErrorNo::DiskFull);
            return false;
        }
        RIVET_LOG(Error, "[Database]", "%s: %s", qUtf8Printable(system), error.what()); // a form without this option
    }
    return true;
}

int CDBImportImpl::ImportFile(const QString& path)
{
    if (path.endsWith("NetSys.mdb"))
        return ImportNetSysMdb(path);
    if (path.endsWith("ResourceSys.db"))
        return ImportResourceSysDB(path);
    if (path.endsWith(".db"))
        return ImportNetSysDB(path);
    return ImportSingleDB(path);
}

int CDBImportImpl::ImportSingleDB(const QString& path)
{
    for (const char* name : {"Entity", "System"}) {
        if (path.endsWith(name))
            return ImportSingleDB2x(m_error, path, name);
    }
    if (path.endsWith("Setup.xml"))
        return ImportSingleProfile2x(m_error, path, "Setup.xml");
    for (const auto& [name, database] : m_pluginDatabases) {
        if (!path.endsWith(ConvertToUnicode(name)))
            continue;
        Rivet::Error::SetLastError({});
        const auto importIt = [&, importer = database] { return importer->ImportDatabase(path); };
        if (dynamic_cast<IAnyThreadImport*>(database) ? importIt() : CallOnGuiThread(importIt))
            return 1;
        m_error = Rivet::Error::GetLastError().Code == ErrorNo::DiskFull
            ? Modexa::GetLastErrorText()
            : QObject::tr("\"%1\" is damaged, or this release cannot read it. Nothing was imported.")
                  .arg(QFileInfo(path).fileName());
        return 0;
    }
    return -1;
}

bool CDBImportImpl::ImportNetSysMdb(const QString& path)
{
    return CDBUpdateEarlierVersion::ImportNetSysMdb(m_error, path);
}

bool CDBImportImpl::ImportNetSysDB(const QString& path)
{
    return CDBUpdateEarlierVersion::UpgradeNetSysDB(m_error, path, false);
}

bool CDBImportImpl::ImportResourceSysDB(const QString& path)
{
    return CDBUpdateEarlierVersion::UpgradeResourceSysDB(m_error, path, false);
}

} // namespace sentrel
