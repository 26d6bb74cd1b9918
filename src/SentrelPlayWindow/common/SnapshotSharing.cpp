/*
 * Hands a saved snapshot to the print dialog or the e-mail dialog, together with the camera's name
 * and the time the picture was listed, which is looked up by its path. E-mail first passes a size
 * limit and, where nothing is configured yet, a question and the configuration window.
 */
#include "SentrelPlayWindow/common/SnapshotSharing.h"

#include "platform/media/MediaFiles.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/SendEmailDlg.h"
#include "platform/toolkit/Modal.h"
#include "platform/toolkit/PrintCaptureDialog.h"
#include "platform/toolkit/WarningDlg.h"

#include <QFileInfo>

#include <ctime>

using namespace SentrelGUIToolkit;

namespace SentrelPlayWindow {

// In bytes: 5 * 1024 * 1024 = 5242880. A file of exactly this size is still sent.
static constexpr qint64 LargestAttachment = 5 * 1024 * 1024;

// The present time stands in for a row that could not be written.
static QString GetCreateTime(const std::string& path)
{
    sentrel::PictureFileStruct row{.OccurTime = std::time(nullptr)};
    Modexa::Controller().FindPictureFileByPath(path, row);
    return media::GetCaptureTime(QString::fromStdString(path), row.OccurTime);
}

void CSnapshotSharing::Print(const sentrel::CameraStruct& camera, const std::string& path, QWidget* parent)
{
    // Opening the dialog does not ask for this right. The check is handed over for the moment when
    // a file is to be written, and the parent may be gone by then.
    const auto mayWriteFile = [camera, guard = QPointer(parent)] {
        return Modexa::Controller().CheckCameraOperRight(
            sentrel::Permission::BackupLocalSnapshot, camera.CameraID, camera.CameraName, guard, Modexa::ShowNotice);
    };
    auto* dialog = new CPrintCaptureDialog(mayWriteFile, parent);
    dialog->SetName(QString::fromStdString(camera.CameraName));
    dialog->SetPixmapPath(QString::fromStdString(path));
    dialog->SetTime(GetCreateTime(path));
    dialog->LoadPrint();
    RunAndDelete(dialog);
}

bool CSnapshotSharing::Email(const std::string& cameraName, const std::string& path, FirstLine first, QWidget* parent)
{
    const QString file = QString::fromStdString(path);
    if (QFileInfo(file).size() > LargestAttachment) {
        Modexa::Notices().ShowFailure(tr("The size of file(s) should be less than 5M."), parent);
        return false;
    }
    QStringList body{
        tr("Camera Name:") + ' ' + QString::fromStdString(cameraName), tr("Create Time:") + ' ' + GetCreateTime(path)};
    if (first == FirstLine::CreateTime)
        body.swapItemsAt(0, 1);

    // The parent may be deleted while the question or the configuration window is open. The guard
    // is then null, and the mail dialog opens without an owner.
    const QPointer guard = parent;
    if (Modexa::Controller().CheckEmailConfigEmpty()) {
        const QString question = tr("Do you want to configure email?");
        if (CWarningDlg::CheckMessageInfo(tr("Information"), question, parent, CWarningDlg::OpensOnYes) != 1)
            return false;
        Modexa::Controller().ShowEMailConfigWindow();
    }
    QWidget* owner = guard;
    if (owner && owner->window()->isHidden()) // the alarm's picture was closed meanwhile
        owner = owner->window()->parentWidget();
    RunAndDelete(new CSendEmailDlg(owner, {file}, tr("Email Snapshot"), body.join(u'\n')));
    return true;
}

} // namespace SentrelPlayWindow
