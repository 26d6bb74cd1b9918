#include "controller/DBOperation/DBExportImpl.h"

#include "controller/plugin/PluginManager.h"
#include "platform/common/Refuse.h"
#include "platform/migrale/TableCopy.h"
#include "platform/migrale/ZipAndUnzip.h"
#include "platform/modexa/DatabaseForm.h"
#include "platform/modexa/ErrorText.h"
#include "platform/modexa/PreparedFiles.h"
#include "platform/rivet/Log.h"
#include "platform/rivet/Singleton.h"
#include "platform/rivet/WholeFile.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/Text.h"

#include <QDir>
#include <QFileInfo>
#include <QTemporaryDir>

using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::ConvertToUnicode;
using SentrelGUIToolkit::GetTargetPathFile;

namespace sentrel {

static const std::string SettingsFile = "Setup.xml";

CDBExportImpl::CDBExportImpl()
{
    Rivet::The<CPluginManager>().GetPluginDatabaseNames(m_names);
    m_names.insert(m_names.end(), {"Entity", "System", SettingsFile});
}

// Gives the reason for a failure.
static bool CopyFile(const std::string& name, const QString& copy, std::string& error)
{
    const QString source = GetTargetPathFile(ConvertToUnicode(name));
    if (name == SettingsFile) {
        const bool isCopied = Modexa::ReplaceFile(source, copy);
        error = isCopied ? std::string() : ConvertFromUnicode(Modexa::GetLastErrorText());
        return isCopied;
    }
    if (!Migrale::CopyDatabase(ConvertFromUnicode(source), ConvertFromUnicode(copy), error))
        return false;
    Modexa::KeepToOwner(copy); // the archive remembers it
    return !Modexa::IsDamaged(copy);
}

// The settings, and what a plug-in makes when it first needs it.
static bool MayBeMissing(const std::string& name)
{
    return name != "Entity" && name != "System";
}

// Whole or not at all: the user relies on the archive when he has nothing else.
bool CDBExportImpl::CopyFiles(const QString& folder, std::vector<std::string>& copies)
{
    for (const std::string& name : m_names) {
        if (MayBeMissing(name) && !QFileInfo::exists(GetTargetPathFile(ConvertToUnicode(name))))
            continue;
        const QString copy = folder + u'/' + ConvertToUnicode(name);
        std::string reason;
        if (!CopyFile(name, copy, reason)) {
            RIVET_LOG(Error, "[Database]", "%s cannot be copied: %s", name.c_str(), reason.c_str());
            m_error = QObject::tr("Failed to export database, \"%1\" is damaged or cannot be copied.")
                          .arg(ConvertToUnicode(name));
            if (!reason.empty())
                m_error += u'\n' + ConvertToUnicode(reason);
            return false;
        }
        copies.push_back(ConvertFromUnicode(copy));
    }
    return true;
}

bool CDBExportImpl::Pack(const QString& archive, const std::vector<std::string>& copies)
{
    const QFileInfo old(m_zipPath);
    if (old.exists() ? !old.isWritable() : !old.dir().exists())
        return Refuse(ErrorNo::FileNotWritten);
    Migrale::CZipAndUnzip zip;
    if (zip.CompressFromFilesToZip(ConvertFromUnicode(archive), copies, -1, "") != 1)
        return Refuse(zip.IsDiskFull() ? ErrorNo::DiskFull : ErrorNo::FileNotWritten);
    return Modexa::ReplaceFile(archive, m_zipPath) && Rivet::SyncNameToDisk(m_zipPath);
}

bool CDBExportImpl::Export()
{
    // Passwords lie in it: nobody else may look into it, and after a kill the next start clears it.
    const QTemporaryDir folder(Modexa::PreparedFiles::PathOf(Modexa::PreparedFiles::TransferFolder + "XXXXXX"));
    std::vector<std::string> copies;
    if (folder.isValid() && !CopyFiles(folder.path(), copies))
        return false;
    if (folder.isValid() ? Pack(folder.filePath("export.zip"), copies) : Refuse(ErrorNo::FileNotWritten))
        return true;
    m_error = QObject::tr("Failed to export database, \"%1\" cannot be written.").arg(m_zipPath) + u'\n'
        + Modexa::GetLastErrorText();
    return false;
}

} // namespace sentrel
