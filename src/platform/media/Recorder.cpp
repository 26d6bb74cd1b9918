#include "platform/media/Recorder.h"

#include "platform/common/Refuse.h"
#include "platform/media/MediaFiles.h"
#include "platform/media/Modules.h"

#include <filesystem>

namespace media {

CRecorder::CRecorder() = default;

CRecorder::~CRecorder() = default;

bool CRecorder::Start(const QString& folder, const std::string& cameraName, const Picture& first, bool withSound)
{
    const std::scoped_lock lock(m_mutex);
    m_folder = folder;
    m_cameraName = cameraName;
    if (!OpenFile())
        return false;
    m_events.push_back({ClipEvent::Started});
    if (!first.image.isNull() && !Write(first, withSound))
        End(true);
    return true;
}

void CRecorder::Stop()
{
    const std::scoped_lock lock(m_mutex);
    if (m_writer)
        End(false);
}

bool CRecorder::IsRecording() const
{
    const std::scoped_lock lock(m_mutex);
    return m_writer != nullptr;
}

bool CRecorder::OpenFile()
{
    m_first = {};
    m_nextSpaceCheck = 0;
    const QString path = MakeFilePath(m_folder, m_cameraName, ".mp4");
    if (path.isEmpty())
        return sentrel::Refuse(sentrel::ErrorNo::FileNotWritten);
    const ClipFormat* format = LoadClipFormat();
    m_writer = format ? format->Create(path) : nullptr;
    return m_writer != nullptr;
}

void CRecorder::CloseFile()
{
    const std::unique_ptr<IClipWriter> writer = std::move(m_writer);
    if (const std::optional<Time> end = writer ? writer->Close() : std::nullopt)
        m_events.push_back({ClipEvent::FileClosed, writer->GetPath(), m_first, *end});
}

void CRecorder::End(bool diskFull)
{
    if (diskFull)
        m_events.push_back({ClipEvent::DiskFull});
    m_events.push_back({ClipEvent::Stopped});
    CloseFile();
}

static bool HasRoom(const QString& folder)
{
    std::error_code unknown; // then the writing will tell
    const std::filesystem::space_info space = std::filesystem::space(folder.toStdString(), unknown);
    return unknown || space.available >= std::uintmax_t(CRecorder::LeastFreeBytes);
}

bool CRecorder::Write(const Picture& picture, bool withSound)
{
    if (!m_first.image.isNull()) {
        const bool fits = picture.image.size() == m_first.image.size();
        if (fits && picture.time == m_last)
            return true;
        if (!fits || picture.time < m_last || picture.time - m_last >= LeastGap) {
            CloseFile();
            if (!OpenFile())
                return false;
        }
    }
    if (picture.time >= m_nextSpaceCheck) {
        if (!HasRoom(m_folder))
            return false;
        m_nextSpaceCheck = picture.time + Second;
    }
    if (m_first.image.isNull()) {
        if (!m_writer->Begin(picture.image.size(), picture.time, withSound))
            return false;
        m_first = picture;
        m_events.push_back({ClipEvent::FileBegun, m_writer->GetPath(), picture, picture.time});
    }
    m_last = picture.time;
    return m_writer->AddPicture(picture);
}

void CRecorder::AddPicture(const Picture& picture, bool withSound)
{
    const std::scoped_lock lock(m_mutex);
    if (m_writer && !Write(picture, withSound))
        End(true);
}

void CRecorder::AddSound(Time time, std::span<const std::int16_t> samples)
{
    const std::scoped_lock lock(m_mutex);
    if (m_writer && !m_writer->AddSound(time, samples))
        End(true);
}

bool CRecorder::HasEvents() const
{
    const std::scoped_lock lock(m_mutex);
    return !m_events.empty();
}

std::vector<ClipEvent> CRecorder::TakeEvents()
{
    const std::scoped_lock lock(m_mutex);
    return std::exchange(m_events, {});
}

} // namespace media
