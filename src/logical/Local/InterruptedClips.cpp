#include "logical/Local/InterruptedClips.h"

#include "logical/Local/LocalDatabase.h"
#include "logical/Local/PictureFileSession.h"
#include "logical/Local/VideoFileSession.h"
#include "platform/common/UnlistedFiles.h"
#include "platform/media/MediaFiles.h"
#include "platform/media/Modules.h"

#include <QFileInfo>

#include <algorithm>
#include <ctime>

namespace sentrel {

static void ListClip(const UnlistedFile& file, const QFileInfo& info)
{
    VideoFileStruct clip;
    if (VideoFileSession::QueryByPath(clip, file.Path))
        return;
    clip.CameraID = file.CameraID;
    clip.FileName = info.fileName().toStdString();
    clip.FilePath = file.Path;
    clip.PicturePath = (info.path() + '/' + info.completeBaseName() + ".jpg").toStdString();
    clip.OccurTime = clip.BeginTime = file.Time;
    VideoFileSession::Insert(clip);
}

static void ListSnapshot(const UnlistedFile& file, const QFileInfo& info)
{
    PictureFileStruct picture;
    if (PictureFileSession::QueryByPath(picture, file.Path))
        return;
    const std::string name = info.fileName().toStdString();
    PictureFileSession::Insert({-1, file.CameraID, name, file.Path, file.Time, media::GetKilobytes(file.Path)});
}

// In one transaction: a program that holds the database until just before the insert would hide a row that is there.
static bool List(const UnlistedFile& file)
{
    const QFileInfo info(QString::fromStdString(file.Path));
    if (!info.isFile())
        return true;
    CLocalDBConn& database = LocalDatabase();
    database.BeginTransaction();
    file.IsClip ? ListClip(file, info) : ListSnapshot(file, info);
    return database.Commit();
}

// Earlier runs have ended while another program held the database.
static void ListUnlisted(const std::vector<UnlistedFile>& files)
{
    if (std::ranges::all_of(files, List)) // else the next start tries again
        ForgetUnlistedFilesOfFormerRuns();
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

static void CompleteAll(const std::stop_token& stop, std::int64_t start, const std::vector<UnlistedFile>& unlisted)
{
    ListUnlisted(unlisted);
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
    : m_thread([start = std::time(nullptr), unlisted = ReadUnlistedFilesOfFormerRuns()](
                   const std::stop_token& stop) { CompleteAll(stop, start, unlisted); })
{
}

} // namespace sentrel
