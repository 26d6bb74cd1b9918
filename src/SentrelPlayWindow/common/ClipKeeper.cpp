#include "SentrelPlayWindow/common/ClipKeeper.h"

#include "platform/media/MediaFiles.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/OperationLog.h"
#include "platform/rivet/Log.h"
#include "platform/rivet/TimeUtil.h"

#include <QFileInfo>

#include <ctime>
#include <filesystem>

using sentrel::FileLogStruct;

namespace SentrelPlayWindow {

// "Gate_001.mp4" becomes "Gate_<begin>_<end>_001.mp4".
static QString InsertTimes(QString path, std::int64_t begin, std::int64_t end)
{
    using Rivet::TimeUtil::TimeT2StrShortDatetime;
    const std::string times = '_' + TimeT2StrShortDatetime(begin) + '_' + TimeT2StrShortDatetime(end);
    return path.insert(path.lastIndexOf('_'), QString::fromStdString(times));
}

// A clip that cannot be renamed keeps its first name.
static QString Rename(const QString& path, const QString& newPath)
{
    std::error_code error;
    std::filesystem::rename(path.toStdString(), newPath.toStdString(), error);
    if (error)
        RIVET_LOG(Error, "[Clip]", "%s keeps its name: %s", qUtf8Printable(path), error.message().c_str());
    return error ? path : newPath;
}

static sentrel::OperationLogStruct MakeRow(int type, const sentrel::CameraStruct& camera)
{
    namespace OperationLog = Modexa::OperationLog;
    return OperationLog::MakeRow(Modexa::Controller().GetServices(), type, OperationLog::About(camera));
}

CClipKeeper::CClipKeeper(
    const sentrel::CameraStruct& camera, int startType, int stopType, Naming naming, QWidget* owner)
    : m_camera(camera)
    , m_naming(naming)
    , m_owner(owner)
    , m_log(Modexa::OperationLog::GetFileLog(Modexa::Controller().GetServices()))
    , m_files(*Modexa::Controller().GetServices().LocalDataManager->GetLocalFile())
    , m_start(MakeRow(startType, camera))
    , m_stop(MakeRow(stopType, camera))
{
}

void CClipKeeper::Follow(media::ClipEvent& event)
{
    switch (event.kind) {
    case media::ClipEvent::FileBegun: // the file is listed at once, so that it is found even after a kill
        m_isEmpty = false;
        m_log.AddFile(Describe(event.path, event), [](const auto&) { return true; });
        return;
    case media::ClipEvent::Stopping: {
        const std::scoped_lock lock(m_mutex);
        m_stop = MakeRow(m_stop.LogType, m_camera);
        return;
    }
    case media::ClipEvent::Stopped:
        if (m_isEmpty)
            Tell(QString::fromStdString(m_camera.CameraName) + ' ' + tr("Nothing has been recorded."));
        return;
    case media::ClipEvent::FileClosed:
        return Finish(event);
    case media::ClipEvent::FileRemoved:
        return m_files.DeleteVideoFileByPath(event.path.toStdString());
    default:
        return;
    }
}

FileLogStruct CClipKeeper::Describe(const QString& path, const media::ClipEvent& event) const
{
    constexpr std::int64_t NoEnd = -1;
    const QFileInfo info(path);
    return {.IsClip = true,
        .File = {.CameraID = m_camera.CameraID,
            .FileName = info.fileName().toStdString(),
            .FilePath = path.toStdString(),
            .PicturePath = (info.path() + '/' + info.completeBaseName() + ".jpg").toStdString(),
            .OccurTime = m_start.OccurTime,
            .BeginTime = event.first.time / media::Second,
            .EndTime = NoEnd},
        .Rows = {m_start}};
}

void CClipKeeper::Finish(media::ClipEvent& event)
{
    const QString former = event.path;
    // The clip begins at a whole second in the list, and its end is as long after that as in the file.
    const std::int64_t end = (event.end - event.first.time % media::Second) / media::Second;
    if (m_naming == WithTimes)
        event.path = InsertTimes(former, event.first.time / media::Second, end);
    const std::int64_t now = std::time(nullptr); // read once: the next start recognises the row by its time
    const auto describe = [&] {
        const std::scoped_lock lock(m_mutex);
        FileLogStruct file = Describe(event.path, event);
        file.FormerPath = former.toStdString();
        file.Rows.push_back(m_stop);
        file.Rows.back().OccurTime = now;
        return file;
    };
    const bool isThere = event.end > 0 && QFileInfo::exists(former);
    m_log.AddFile(describe(), [&](FileLogStruct& file) {
        event.path = isThere ? Rename(former, event.path) : former;
        file = describe();
        if (!isThere) // the folder is away, not the file: the next start completes a clip without an end
            return true;
        file.File.EndTime = end;
        file.File.FileSize = media::GetKilobytes(file.File.FilePath);
        if (const QString picture = QString::fromStdString(file.File.PicturePath); !QFileInfo::exists(picture))
            media::SavePicture(event.first.image, picture, media::PictureFormat::Jpeg);
        return true;
    });
    m_start.OccurTime = now; // the next file of this recording starts now
    if (isThere)
        Tell(event.path, true);
    else
        Tell(event.path + '\n' + tr("The clip cannot be reached now. The next start of the client completes it."));
}

void CClipKeeper::Tell(const QString& text, bool isFile) const
{
    QMetaObject::invokeMethod(&Modexa::Notices(), [text, isFile, owner = m_owner] {
        if (isFile)
            Modexa::Notices().ShowInformationAtScreenRightBottom(text, owner, true);
        else
            Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(text, owner);
    });
}

} // namespace SentrelPlayWindow
