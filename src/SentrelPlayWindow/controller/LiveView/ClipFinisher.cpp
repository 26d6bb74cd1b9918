/*
 * Completes the clips of a live recording. BeginRecording() stores the camera and the start time,
 * BeginFile() gives a growing file a row without an end, and Finish() takes each closed path once
 * and queues the rest until the local database is free. That rest opens the clip, reads its real
 * times, renames it, takes its picture, updates the row and writes the log. The queued work has
 * its own copies of the data, so a new recording may begin meanwhile.
 */
#include "SentrelPlayWindow/controller/LiveView/ClipFinisher.h"

#include "platform/media/MediaFiles.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/FreeDatabase.h"
#include "platform/rivet/Error.h"
#include "platform/rivet/Log.h"
#include "platform/rivet/TimeUtil.h"
#include "platform/sonvix/PlayLocalFile.h"

#include <ctime>
#include <filesystem>

namespace fs = std::filesystem;
using sentrel::OperationLogStruct;

namespace SentrelPlayWindow {

static constexpr const char* LogName = "[LiveView]";

// "Gate_001.mp4" becomes "Gate_<begin>_<end>_001.mp4".
static fs::path InsertTimes(const fs::path& path, std::int64_t begin, std::int64_t end)
{
    using Rivet::TimeUtil::TimeT2StrShortDatetime;
    // Without an underscore rfind() gives npos, which min() cuts to the length, so the times go to
    // the end: "Gate.mp4" becomes "Gate_<begin>_<end>.mp4".
    std::string stem = path.stem().string();
    stem.insert(std::min(stem.rfind('_'), stem.size()),
        '_' + TimeT2StrShortDatetime(begin) + '_' + TimeT2StrShortDatetime(end));
    return path.parent_path() / (stem + path.extension().string());
}

static std::string GetPicturePath(fs::path clip)
{
    return clip.replace_extension(".jpg").string();
}

static sentrel::ILocalFile& Index()
{
    return *Modexa::Controller().GetServices().LocalDataManager->GetLocalFile();
}

void CClipFinisher::BeginRecording(const sentrel::CameraStruct& camera)
{
    m_camera = camera;
    m_recordStart = std::time(nullptr);
    m_isRecording = true;
}

void CClipFinisher::BeginFile(const std::string& path)
{
    if (m_finished.contains(path)) // this notice has come late
        return;
    // Stands in the row as the end of a clip that is not finished. FollowRename() later replaces
    // it with the real one.
    constexpr std::int64_t NoEnd = -1;
    const sentrel::UnlistedFile file{true, m_camera.CameraID, m_recordStart, path};
    const auto list = [file] {
        // An error leaves open whether the file exists, so the row is added then too. Only a path
        // that is surely gone is skipped, as after a rename.
        std::error_code unreachable;
        if (fs::exists(file.Path, unreachable) || unreachable) // else it is finished
            Index().AddVideoFile(file.CameraID, fs::path(file.Path).filename().string(), file.Path,
                GetPicturePath(file.Path), file.Time, file.Time, NoEnd, 0);
    };
    Modexa::WhenLocalIsFree(list, file);
}

void CClipFinisher::EndRecording(const std::string& lastPath, QWidget* owner)
{
    // The exchange makes a second call for the same recording do nothing.
    if (!std::exchange(m_isRecording, false))
        return;
    if (!lastPath.empty())
        return Finish(lastPath, owner);
    Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(
        QString::fromStdString(m_camera.CameraName) + ' ' + tr("Nothing has been recorded."), owner);
}

void CClipFinisher::Finish(const std::string& path, QWidget* owner)
{
    if (!m_finished.insert(path).second)
        return;
    // One clock reading ends this file and starts the next. A file begun at 1000 and closed at
    // 1060 gets 1000 to 1060, and m_recordStart becomes 1060.
    const std::int64_t now = std::time(nullptr);
    // Until then the file keeps its first name and its row, by which the next start finds it.
    Modexa::WhenLocalIsFree(
        [file = ClosedFile{path, m_camera, std::exchange(m_recordStart, now), now, owner}] { FinishNow(file); });
}

void CClipFinisher::FinishNow(const ClosedFile& file)
{
    // The clock's times are provisional: Rename() replaces them with those read from the clip.
    Clip clip{file.Path, {}, file.Begin, file.End};
    if (!Rename(clip)) {
        RIVET_LOG(Error, LogName, "打开下载的文件失败：%s", file.Path.c_str());
        // Once the empty clip is removed, its row has nothing left to point to.
        if (media::RemoveEmptyClip(file.Path))
            return Index().DeleteVideoFileByPath(file.Path);
        // Its folder may be away. The row stays without an end, by which the next start finds it.
        if (std::error_code unreachable; !fs::exists(file.Path, unreachable)) {
            return Modexa::Notices().ShowFailure(QString::fromStdString(file.Path) + '\n'
                    + tr("The clip cannot be reached now. The next start of the client completes it."),
                file.Owner);
        }
    }
    // A clip that exists but did not open also comes here. Its path is unchanged, so
    // FollowRename() does nothing, and it is listed with the clock's times and no picture path.
    FollowRename(file.Path, clip);
    List(file, clip);
}

// The row of the file's beginning, which is found by its path.
void CClipFinisher::FollowRename(const std::string& path, const Clip& clip)
{
    sentrel::VideoFileStruct row;
    if (clip.Path != path && Index().GetVideoFileByPath(row, path)) {
        // Occurrence time, size and ID are carried over from the row found by the old path; name,
        // paths, begin and end are the new ones.
        Index().UpdateVideoFile(fs::path(clip.Path).filename().string(), clip.Path, clip.PicturePath, row.OccurTime,
            clip.Begin, clip.End, row.FileSize, row.ID);
    }
}

// False when the clip cannot be opened. One that cannot be renamed keeps its first name.
bool CClipFinisher::Rename(Clip& clip)
{
    Sonvix::CPlayLocalFile player;
    if (!player.StartPlay(clip.Path, nullptr))
        return false;
    // The times have to be read before the rename, as the new name is made of them.
    clip.Begin = player.GetBegTime();
    clip.End = player.GetEndTime();
    const fs::path named = InsertTimes(clip.Path, clip.Begin, clip.End);
    std::error_code error;
    fs::rename(clip.Path, named, error);
    if (error)
        RIVET_LOG(Error, LogName, "The clip %s keeps its name: %s", clip.Path.c_str(), error.message().c_str());
    else
        clip.Path = named.string();

    // Derived only now, from the path the clip ended up with, so that clip and picture share their
    // name whether or not the rename worked.
    clip.PicturePath = GetPicturePath(clip.Path);
    // A missing picture is only logged; the clip still counts as opened.
    if (!player.SnapshotByCBFunc(clip.PicturePath, Sonvix::Jpeg)) {
        const Rivet::Error::ErrorCode reason = Rivet::Error::GetLastError();
        RIVET_LOG(Error, LogName, "Failed to SnapshotByCBFunc, module: %d, code: %d, path: %s", reason.Module,
            reason.Code, clip.PicturePath.c_str());
    }
    return true;
}

void CClipFinisher::List(const ClosedFile& file, const Clip& clip)
{
    // The log entries bear the clock's times, while the clip's own begin and end go along as its
    // range.
    const auto write = [&](int type, std::int64_t time) {
        Modexa::Controller().WriteVideoLog(type, time, file.Camera, clip.Path, clip.PicturePath, clip.Begin, clip.End);
    };
    write(OperationLogStruct::StartPreviewRecord, file.Begin);
    write(OperationLogStruct::StopPreviewRecord, file.End);
    Modexa::Notices().ShowInformationAtScreenRightBottom(QString::fromStdString(clip.Path), file.Owner, true);
}

} // namespace SentrelPlayWindow
