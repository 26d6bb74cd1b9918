#include "ui/FileExplorers/VedioDisplay.h"

#include "platform/modexa/Client.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/LocalPlayer/BasePlayWnd.h"

static constexpr double LeastMegabytes = 0.01;

// Only the ending changes: a folder or a camera may have ".mp4" in its name too.
static QString GetPictureBeside(const QString& clip)
{
    const QString ending = ".mp4";
    return clip.endsWith(ending) ? clip.chopped(ending.size()) + ".jpg" : clip;
}

CVedioDisplay::CVedioDisplay(const Ui::CExplorer& form, QWidget* parent)
    : CBaseDisplayCtrl(form,
          {
              .IsPicture = false,
              .BackupRight = sentrel::Permission::BackupLocalRecord,
              .BackupLog = sentrel::OperationLogStruct::RecordFileBackup,
              .Title = tr("Local Clip Files"),
              .NoSource = tr("No group or camera is selected"),
              .NoSelection = QObject::tr("Please choose a clip."),
              .NoBackupRight = QObject::tr("No backup record file privilege."),
              .TooLarge = tr("The size of file(s) should be less then 5M."),
              .MailSubject = tr("Clip File"),
              .MailBody = tr("Vedio"),
          },
          parent)
{
}

bool CVedioDisplay::GetCameraGroupID(sentrel::ID cameraId, sentrel::ID& groupId)
{
    const sentrel::ICamera* camera = Modexa::Controller().GetICameraByID(cameraId);
    if (camera)
        groupId = camera->GetGroupID();
    return camera != nullptr;
}

std::vector<CBaseDisplayCtrl::File> CVedioDisplay::Find(const Query& query) const
{
    std::vector<sentrel::VideoFileStruct> rows;
    if (query.IsGroup)
        Index().QueryGroupVideoFiles(rows, query.ID, query.Begin, query.End);
    else
        Index().QueryVideoFiles(rows, query.ID, query.Begin, query.End);

    const QString caption = tr("Size(MB):");
    std::vector<File> files;
    for (const sentrel::VideoFileStruct& row : rows) {
        File& file = files.emplace_back(row);
        file.Thumbnail = GetPictureBeside(file.Path);
        file.Size = caption + QString::number(std::max(row.FileSize / 1024.0, LeastMegabytes), 'f', 2);
    }
    return files;
}

// As it is now: a clip that was being recorded at the search has got its last name since.
bool CVedioDisplay::GetRow(const File& file, sentrel::VideoFileStruct& row)
{
    return Index().GetVideoFile(row, file.ID) && row.OccurTime == file.OccurTime; // an id may be used again
}

// A clip that was taken off the list meanwhile still lies where it was.
QString CVedioDisplay::GetPresentPath(const File& file) const
{
    sentrel::VideoFileStruct row;
    return GetRow(file, row) ? QString::fromStdString(row.FilePath) : file.Path;
}

void CVedioDisplay::Open(const File& file)
{
    sentrel::VideoFileStruct row;
    if (!GetRow(file, row))
        return Refuse(file.Path + ' ' + QObject::tr("is not exist."));
    if (!m_playWnd)
        m_playWnd = new CBasePlayWnd(Sentrel::CMainWindowManager::Instance()->GetMainWindow(), false);
    m_playWnd->PlayClip(row.CameraID, row.FilePath);
}
