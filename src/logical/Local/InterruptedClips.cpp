#include "logical/Local/InterruptedClips.h"

#include "logical/Local/PictureFileSession.h"
#include "logical/Local/VideoFileSession.h"
#include "platform/common/UnlistedFiles.h"
#include "platform/media/MediaFiles.h"
#include "platform/media/Modules.h"

#include <QFileInfo>

#include <ctime>

namespace sentrel {

static bool ListClip(const UnlistedFile& file, const QFileInfo& info)
{
    VideoFileStruct clip;
    if (VideoFileSession::QueryByPath(clip, file.Path))
        return true;
    clip.CameraID = file.CameraID;
    clip.FileName = info.fileName().toStdString();
    clip.FilePath = file.Path;
    clip.PicturePath = (info.path() + '/' + info.completeBaseName() + ".jpg").toStdString();
    clip.OccurTime = clip.BeginTime = file.Time;
    return VideoFileSession::Insert(clip) != -1;
}

static bool ListSnapshot(const UnlistedFile& file, const QFileInfo& info)
{
    PictureFileStruct picture;
    if (PictureFileSession::QueryByPath(picture, file.Path))
        return true;
    const std::string name = info.fileName().toStdString();
    return PictureFileSession::Insert({-1, file.CameraID, name, file.Path, file.Time, media::GetKilobytes(file.Path)})
        != -1;
}

// The last run has ended while another program held the database.
static void ListUnlisted()
{
    for (const UnlistedFile& file : ReadUnlistedFilesOfLastRun()) {
        const QFileInfo info(QString::fromStdString(file.Path));
        if (info.isFile() && !(file.IsClip ? ListClip(file, info) : ListSnapshot(file, info)))
            return; // the next start tries again
    }
    ForgetUnlistedFilesOfLastRun();
}

static void Complete(VideoFileStruct& clip, const media::IClipFile& file)
{
    clip.BeginTime = file.GetFirstPicture().time / media::Second;
    clip.EndTime = file.GetLastPictureTime() / media::Second;
    clip.FileSize = media::GetKilobytes(clip.FilePath);
    if (const QString picture = QString::fromStdString(clip.PicturePath); !QFileInfo::exists(picture))
        media::SavePicture(file.GetFirstPicture().image, picture, media::PictureFormat::Jpeg);
    VideoFileSession::Update(clip);
}

static void CompleteAll(const std::stop_token& stop, std::int64_t start)
{
    ListUnlisted();
    for (VideoFileStruct& clip : VideoFileSession::QueryWithoutEnd(start)) {
        if (stop.stop_requested())
            return;
        const media::ClipFormat* format = media::LoadClipFormat();
        if (const auto file = format ? format->Open(QString::fromStdString(clip.FilePath)) : nullptr)
            Complete(clip, *file);
        else if (media::RemoveEmptyClip(clip.FilePath))
            VideoFileSession::Delete(clip.ID);
    }
}

// Those that begin from now on are being recorded.
CInterruptedClips::CInterruptedClips()
    : m_thread([start = std::time(nullptr)](const std::stop_token& stop) { CompleteAll(stop, start); })
{
}

} // namespace sentrel
