#include "SentrelPlayWindow/common/ClipKeeper.h"

#include "api/ErrorCode.h"
#include "platform/media/MediaFiles.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/ErrorText.h"
#include "platform/modexa/OperationLog.h"
#include "platform/rivet/Log.h"

#include <QDeadlineTimer>
#include <QFileInfo>

#include <ctime>
#include <filesystem>

using namespace std::chrono_literals;
using sentrel::FileLogStruct;

namespace SentrelPlayWindow {

static QString PictureBeside(const QString& clip)
{
    const QFileInfo info(clip);
    return info.path() + '/' + info.completeBaseName() + ".jpg";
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

static QString ReasonOf(const media::ClipEvent& event)
{
    return Modexa::GetErrorText(sentrel::ErrorModule::Client, event.error);
}

static sentrel::OperationLogStruct MakeRow(int type, const sentrel::CameraStruct& camera)
{
    namespace OperationLog = Modexa::OperationLog;
    return OperationLog::MakeRow(Modexa::Controller().GetServices(), type, OperationLog::About(camera));
}

CClipKeeper::CClipKeeper(const sentrel::CameraStruct& camera, int startType, int stopType, QWidget* owner)
    : m_camera(camera)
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
        if (event.error != 0)
            Tell(event.path + '\n' + ReasonOf(event));
        return m_files.DeleteVideoFileByPath(event.path.toStdString());
    case media::ClipEvent::HeldUp: {
        static QDeadlineTimer sameHang; // all recordings stand still together, and the operator reads it once
        if (sameHang.hasExpired())
            Tell(tr("The folder of the clips does not answer. Nothing is recorded until it does."));
        sameHang.setRemainingTime(2s);
        return;
    }
    default:
        return;
    }
}

FileLogStruct CClipKeeper::Describe(const QString& path, const media::ClipEvent& event) const
{
    constexpr std::int64_t NoEnd = -1;
    return {.IsClip = true,
        .File = {.CameraID = m_camera.CameraID,
            .FileName = QFileInfo(path).fileName().toStdString(),
            .FilePath = path.toStdString(),
            .PicturePath = PictureBeside(path).toStdString(),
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
    event.path = media::InsertTimes(former, {event.first.time / media::Second, end});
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
        const QString picture = PictureBeside(event.path); // a playback has saved it when the clip began
        if (!QFile::rename(PictureBeside(former), picture) && !QFileInfo::exists(picture))
            media::SavePicture(event.first.image, picture, media::PictureFormat::Jpeg);
        return true;
    });
    m_start.OccurTime = now; // the next file of this recording starts now
    if (!isThere)
        Tell(event.path + '\n' + tr("The clip cannot be reached now. The next start of the client completes it."));
    else if (event.error != 0)
        Tell(
            event.path + '\n' + tr("The recording has ended. A part of the clip may be lost.") + ' ' + ReasonOf(event));
    else
        Tell(event.path, true);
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
