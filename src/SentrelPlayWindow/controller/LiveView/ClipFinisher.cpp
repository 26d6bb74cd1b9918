#include "SentrelPlayWindow/controller/LiveView/ClipFinisher.h"

#include "platform/modexa/Client.h"
#include "platform/rivet/Error.h"
#include "platform/rivet/Log.h"
#include "platform/rivet/TimeUtil.h"
#include "platform/sonvix/PlayLocalFile.h"

#include <QFile>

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
    std::string stem = path.stem().string();
    stem.insert(std::min(stem.rfind('_'), stem.size()),
        '_' + TimeT2StrShortDatetime(begin) + '_' + TimeT2StrShortDatetime(end));
    return path.parent_path() / (stem + path.extension().string());
}

static std::string GetPicturePath(fs::path clip)
{
    return clip.replace_extension(".jpg").string();
}

// That the player cannot open a file is no proof: it may be damaged, or unreadable for a moment.
static bool HoldsNoPicture(const std::string& path)
{
    constexpr qint64 LargestHead = 64 * 1024;
    QFile file(QString::fromStdString(path));
    return !file.exists()
        || (file.open(QIODevice::ReadOnly) && file.size() <= LargestHead && !file.readAll().contains("mdat"));
}

void CClipFinisher::BeginRecording(const sentrel::CameraStruct& camera)
{
    m_camera = camera;
    m_recordStart = std::time(nullptr);
}

void CClipFinisher::Finish(const std::string& path, QWidget* owner)
{
    if (path.empty() || !m_finished.insert(path).second)
        return;
    Clip clip{path, {}, m_recordStart, std::time(nullptr)};
    if (!Rename(clip)) {
        RIVET_LOG(Error, LogName, "打开下载的文件失败：%s", path.c_str());
        if (HoldsNoPicture(path)) {
            QFile::remove(QString::fromStdString(path));
            return;
        }
    }
    List(clip, owner);
}

// False when the clip cannot be opened. One that cannot be renamed keeps its first name.
bool CClipFinisher::Rename(Clip& clip)
{
    Sonvix::CPlayLocalFile player;
    if (!player.StartPlay(clip.Path, nullptr))
        return false;
    clip.Begin = player.GetBegTime();
    clip.End = player.GetEndTime();
    const fs::path named = InsertTimes(clip.Path, clip.Begin, clip.End);
    std::error_code error;
    fs::rename(clip.Path, named, error);
    if (error)
        RIVET_LOG(Error, LogName, "The clip %s keeps its name: %s", clip.Path.c_str(), error.message().c_str());
    else
        clip.Path = named.string();

    clip.PicturePath = GetPicturePath(clip.Path);
    if (!player.SnapshotByCBFunc(clip.PicturePath, Sonvix::Jpeg)) {
        const Rivet::Error::ErrorCode reason = Rivet::Error::GetLastError();
        RIVET_LOG(Error, LogName, "Failed to SnapshotByCBFunc, module: %d, code: %d, path: %s", reason.Module,
            reason.Code, clip.PicturePath.c_str());
    }
    return true;
}

void CClipFinisher::List(const Clip& clip, QWidget* owner)
{
    const auto write = [&](int type, std::int64_t time) {
        Modexa::Controller().WriteVideoLog(type, time, m_camera, clip.Path, clip.PicturePath, clip.Begin, clip.End);
    };
    write(OperationLogStruct::StartPreviewRecord, m_recordStart);
    m_recordStart = std::time(nullptr);
    write(OperationLogStruct::StopPreviewRecord, m_recordStart);
    Modexa::Notices().ShowInformationAtScreenRightBottom(QString::fromStdString(clip.Path), owner, true);
}

} // namespace SentrelPlayWindow
