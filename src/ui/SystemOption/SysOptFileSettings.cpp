/*
 * Lets the operator choose the folders for videos, pictures and configuration files. One table
 * ties each path box to its option and, where the disk is watched, to the status monitor. Save
 * first checks each changed folder, then asks once about those short of space, and only then
 * touches the options. The monitor is told of new folders after the database has taken them.
 */
#include "ui/SystemOption/SysOptFileSettings.h"

#include "platform/modexa/SystemStatusMonitor.h"
#include "platform/toolkit/SilentFolder.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/SystemOption/PendingChanges.h"
#include "ui_SysOptWidget.h"

#include <QTemporaryDir>

using namespace SentrelGUIToolkit;

namespace Sentrel {

namespace {

using Config = sentrel::CSystemConfig;
using Form = Ui::CSysOptWidget;
using Monitor = CSystemStatusMonitor;

// The last three members stay null for a folder whose disk isn't watched, so Save tests the
// pointers before it calls through them.
struct Folder {
    CPathComboBox* Form::* Box;
    std::string (Config::*Get)() const;
    bool (Config::*Set)(const std::string&);
    // Of a folder whose disk is watched.
    bool (Monitor::*HasSpace)(const std::string&) const = nullptr;
    void (Monitor::*Watch)(const std::string&) = nullptr;
    const char* Shortage = nullptr;

    std::string Entered(const Form& form) const { return ConvertFromUnicode((form.*Box)->currentText()); }
    std::string Stored() const { return (CBaseSysOpt::Options().*Get)(); }
};

// The macro only marks the texts for translation; Save translates them with tr. Its context has to
// be the class name, or tr wouldn't find them.
constexpr Folder Folders[] = {
    {&Form::m_pCmbVideoSavePath, &Config::GetVideoSavedPath, &Config::SetVideoSavedPath,
        &Monitor::IsRecordSpaceEnoughForPath, &Monitor::SetRecordPath,
        QT_TRANSLATE_NOOP("Sentrel::CSysOptFileSettings", "Video files directory space is not enough.")},
    {&Form::m_pCmbPicSavePath, &Config::GetPictureSavedPath, &Config::SetPictureSavedPath,
        &Monitor::IsSnapshotSpaceEnoughForPath, &Monitor::SetSnapshotPath,
        QT_TRANSLATE_NOOP("Sentrel::CSysOptFileSettings", "Picture files directory space is not enough.")},
    {&Form::m_pCmbConfigFileSavePath, &Config::GetProfileSavedPath, &Config::SetProfileSavedPath},
};

// A relative path would name another folder when the client is started from another place.
void MakeAbsolute(QComboBox& box)
{
    // With the working folder "/home/op", "clips" becomes "/home/op/clips". An empty text counts
    // as relative too and would turn into the working folder, so it is left for CanBeWritten to
    // refuse.
    if (!box.currentText().isEmpty() && QDir::isRelativePath(box.currentText()))
        box.setEditText(QDir(box.currentText()).absolutePath());
}

// A folder that doesn't exist yet is made with its first file. Its making is tried where it leaves nothing behind.
bool CanBeWritten(const QString& folder)
{
    if (folder.isEmpty())
        return false;
    const QString path = QDir::cleanPath(folder);
    // Climbs to the nearest folder that exists. A dead link ends the climb as well: it doesn't
    // exist, yet its name is taken, so nothing can be made under it.
    QFileInfo existing(path);
    while (!existing.exists() && !existing.isSymLink() && !existing.isRoot())
        existing.setFile(existing.path());
    // If only "/data" exists, "/data/clips/new" is tried as "clips/new" inside a temporary folder
    // in "/data". The temporary folder is removed with its contents on return. For a folder that
    // exists, the relative path is "." and the temporary folder alone is the test.
    const QDir parent(existing.filePath());
    const QTemporaryDir trial(parent.filePath(".trial-XXXXXX"));
    return trial.isValid() && QDir().mkpath(trial.filePath(parent.relativeFilePath(path)));
}

} // namespace

CSysOptFileSettings::CSysOptFileSettings(Form* form, QWidget* dialog)
    : CBaseSysOpt(form, dialog, form->page_21)
{
    for (const Folder& folder : Folders)
        (form->*folder.Box)->SetFileMode(QFileDialog::Directory);
}

bool CSysOptFileSettings::Load()
{
    for (const Folder& folder : Folders)
        ShowPath(*(m_ui->*folder.Box), folder.Stored());
    return m_isLoaded = true;
}

bool CSysOptFileSettings::IsModified()
{
    return std::ranges::any_of(
        Folders, [this](const Folder& folder) { return folder.Entered(*m_ui) != folder.Stored(); });
}

bool CSysOptFileSettings::Save(SysOptSaveResult* result)
{
    QList<const Folder*> changed;
    QList<const Folder*> full;
    QStringList shortages;
    for (const Folder& folder : Folders) {
        QComboBox& box = *(m_ui->*folder.Box);
        // Unchanged folders are skipped, so an old folder that can't be reached now doesn't block
        // the saving of another.
        if (folder.Entered(*m_ui) == folder.Stored())
            continue;
        changed << &folder;
        MakeAbsolute(box);
        // An answer that isn't empty ends the save before CanBeWritten touches the disk. No option
        // has been changed up to here.
        if (const QString silence = FindSilentFolder({box.currentText() + u'/'}, m_dialog); !silence.isEmpty()) {
            box.setFocus();
            return Fail(result, silence);
        }
        if (!CanBeWritten(box.currentText())) {
            box.setFocus();
            return Fail(result, tr("No files can be written to the folder \"%1\".").arg(box.currentText()));
        }
        if (folder.HasSpace && !(Modexa::StatusMonitor().*folder.HasSpace)(folder.Entered(*m_ui))) {
            full << &folder;
            shortages << tr(folder.Shortage);
        }
    }

    const bool isDeclined = !full.isEmpty() && !AskForSpace(shortages);
    if (isDeclined) {
        // After a "no" the full folders show their stored paths again and leave the list. Changed
        // folders with enough space stay in it and are still saved.
        for (const Folder* folder : full) {
            ShowPath(*(m_ui->*folder->Box), folder->Stored());
            changed.removeOne(folder);
        }
    }

    // Copied now, because the options give the new path once it is set.
    const std::string videoFolder = Options().GetVideoSavedPath();
    CPendingChanges changes;
    for (const Folder* folder : changed) {
        if (!changes.Set(Options(), folder->Get, folder->Set, folder->Entered(*m_ui)))
            return FailForLength(result, *(m_ui->*folder->Box));
    }
    if (!changes.Save(Options()))
        return FailForDatabase(result);
    // Done after the save, so the monitor goes on watching the old folder when the database fails.
    for (const Folder* folder : changed) {
        if (folder->Watch)
            (Modexa::StatusMonitor().*folder->Watch)(folder->Stored());
    }
    result->Status = isDeclined ? SysOptSaveResult::NothingSaved : SysOptSaveResult::Saved;
    result->VideoPathChanged = !isDeclined && Options().GetVideoSavedPath() != videoFolder;
    return true;
}

bool CSysOptFileSettings::AskForSpace(const QStringList& shortages) const
{
    // All shortages go into one question, so a single answer covers every full folder.
    const QString question = shortages.join(u' ') + u' ' + tr("Do you still want to save the path(s)?");
    return CWarningDlg::CheckMessageInfo(tr("Information"), question, m_dialog) == 1;
}

} // namespace Sentrel
