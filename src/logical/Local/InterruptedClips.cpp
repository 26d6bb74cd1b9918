/*
 * Fills in, on a thread of its own, the index rows of clips that have no end. It first has the log
 * list the noted files, then opens each clip without an end and takes times, size and a missing
 * picture from the clip itself. A clip that can't be opened loses its row only if RemoveEmptyClip
 * returns true; otherwise the row stays for a later start.
 */
#include "logical/Local/InterruptedClips.h"

#include "logical/Local/LocalLog.h"
#include "logical/Local/VideoFileSession.h"
#include "platform/media/MediaFiles.h"
#include "platform/media/Modules.h"

#include <QFileInfo>

#include <ctime>

namespace sentrel {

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

// The time of the start tells interrupted clips from those that this run records.
CInterruptedClips::CInterruptedClips(CLocalLog& log)
    : m_thread([&log, start = std::time(nullptr), noted = log.GetNotedFiles()](const std::stop_token& stop) {
        // Goes first, since it lists clips without their end, and the query of CompleteAll is to
        // find those too.
        log.AddNotedFiles(noted, stop);
        CompleteAll(stop, start);
    })
{
}

} // namespace sentrel
