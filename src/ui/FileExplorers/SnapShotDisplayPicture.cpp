/*
 * Fills the shared file explorer with snapshots. The constructor hands the base class the rights,
 * log kinds and texts for pictures; Find() turns index rows into list entries, and those entries
 * come back to Open() for viewing and, through the selection, to OnPrint().
 */
#include "ui/FileExplorers/SnapShotDisplayPicture.h"

#include "platform/media/MediaFiles.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/SnapShotDialog.h"
#include "platform/toolkit/Windows.h"
#include "ui/FileExplorers/MutiPrintDialog.h"

#include <QFileInfo>

CSnapShotDisplayPicture::CSnapShotDisplayPicture(const Ui::CExplorer& form, QWidget* parent)
    : CBaseDisplayCtrl(form,
          {
              .IsPicture = true,
              .BackupRight = sentrel::Permission::BackupLocalSnapshot,
              .BackupLog = sentrel::OperationLogStruct::SnapshotFileBackup,
              .Title = tr("Local Snapshot Files"),
              .NoSource = tr("No group or camera is selected."),
              .NoSelection = QObject::tr("Please choose a picture."),
              .NoBackupRight = QObject::tr("No backup snapshot file privilege."),
              .TooLarge = tr("The size of file(s) should be less than 5M."),
              .MailSubject = tr("Snapshot"),
              .MailBody = tr("Picture"),
          },
          parent)
{
}

std::vector<CBaseDisplayCtrl::File> CSnapShotDisplayPicture::Find(const Query& query) const
{
    std::vector<sentrel::PictureFileStruct> rows;
    if (query.IsGroup)
        Index().QueryGroupPictureFiles(rows, query.ID, query.Begin, query.End);
    else
        Index().QueryPictureFiles(rows, query.ID, query.Begin, query.End);

    const QString caption = tr("Size(KB):");
    std::vector<File> files;
    for (const sentrel::PictureFileStruct& row : rows) {
        File& file = files.emplace_back(row);
        // A snapshot is its own thumbnail.
        file.Thumbnail = file.Path;
        // A size of 0 is shown as 1, so no file looks empty.
        file.Size = caption + QString::number(std::max(row.FileSize, 1));
    }
    return files;
}

void CSnapShotDisplayPicture::Open(const File& file)
{
    if (!QFileInfo::exists(file.Path))
        return Refuse(tr("Snapshot File does not exist."));
    // The viewer is made at the first use and again after it was deleted; otherwise the next
    // picture replaces the last one in the same window.
    if (!m_snapShotDialog)
        m_snapShotDialog = new SentrelGUIToolkit::CSnapShotDialog(this);
    m_snapShotDialog->SetSnapFile(file.Path);
    SentrelGUIToolkit::BringToFront(*m_snapShotDialog);
    Modexa::Controller().WriteOtherLog(sentrel::OperationLogStruct::PreviewSnapshotFile);
}

void CSnapShotDisplayPicture::OnPrint()
{
    const std::vector<File> files = GetSelection();
    if (files.empty())
        return;
    QVector<CapturePrintStruct> captures;
    std::vector<File> printed;
    QString missing;
    for (const File& file : files) {
        // The page names the camera, so a snapshot whose camera is gone is left out without a
        // message.
        const sentrel::ICamera* camera = Modexa::Controller().GetICameraByID(file.CameraID);
        if (!camera)
            continue;
        if (!QFileInfo::exists(file.Path)) {
            // Names are gathered so that one message covers all missing files: "A B File does not
            // exist."
            missing += file.Name + ' ';
            continue;
        }
        captures.append(
            {QString::fromStdString(camera->GetName()), media::GetCaptureTime(file.Path, file.OccurTime), file.Path});
        // Grows in step with the captures, so the right to write a file is checked for just the
        // snapshots on the pages.
        printed.push_back(file);
    }
    // This does not end the printing: the remaining snapshots still go to the dialog.
    if (!missing.isEmpty())
        Refuse(missing + tr("File does not exist."));
    // The list is copied into the callback, and the right is checked when the dialog calls it, not
    // here.
    CMutiPrintDialog dialog([this, printed] { return MayBackUp(printed); }, this);
    dialog.SetPrintInfo(captures);
    dialog.BuildDocument();
    dialog.exec();
}
