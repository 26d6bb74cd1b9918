/*
 * Hands each picture and block of sound as a task to one thread, which alone holds the writer and
 * decides when a new file begins. Start() and Stop() go through Do(), which waits up to 100 ms for
 * the answer; pictures and sound go through Post(), which may drop them. m_isRecording says
 * whether callers still bring something, m_isOpen whether the thread still has a recording to end.
 */
#include "platform/media/Recorder.h"

#include "platform/common/Refuse.h"
#include "platform/media/MediaFiles.h"
#include "platform/media/Modules.h"

#include <QDeadlineTimer>

#include <filesystem>
#include <future>

namespace media {

using namespace std::chrono_literals;

static constexpr auto Patience = 100ms;

CRecorder::CRecorder() = default;

CRecorder::~CRecorder() = default;

bool CRecorder::PostTask(const std::function<void()>& task)
{
    return m_thread.PostTask([this, task] {
        // IsHeldUp() compares this with the time 3 s ago; the maximum between tasks makes it false
        // for an idle thread.
        m_taskBegin = Clock::now();
        task();
        m_taskBegin = Clock::time_point::max();
    });
}

bool CRecorder::IsHeldUp() const
{
    constexpr auto LongestHiccup = 3s;
    return m_taskBegin.load() <= Clock::now() - LongestHiccup;
}

// Lets the recorder's thread do the task, and waits a moment for its answer. True also when that takes longer.
bool CRecorder::Do(const std::function<bool()>& task)
{
    // Shared, since the task may set it long after the caller has stopped waiting.
    const auto answer = std::make_shared<std::promise<bool>>();
    std::future<bool> isDone = answer->get_future();
    return PostTask([answer, task] { answer->set_value(task()); })
        && (isDone.wait_for(Patience) == std::future_status::timeout || isDone.get());
}

bool CRecorder::Start(const ClipOrder& order, const Picture& first, bool withSound)
{
    // The patience starts with the call, not with the task, so the task can tell that the caller
    // was already given true.
    const auto begin = [=, this, patience = QDeadlineTimer(Patience)] {
        End(false); // a recording whose folder answered only after Start() had returned
        // Set only now, so that the old recording's last events reach its own follower.
        m_order = order;
        if (!OpenFile()) {
            if (patience.hasExpired()) // Start() has returned true by then
                Tell({ClipEvent::Stopped});
            return false;
        }
        m_isRecording = m_isOpen = true;
        Tell({ClipEvent::Started});
        if (!first.image.isNull())
            WriteOrEnd(first, withSound);
        return true;
    };
    return (m_thread.Start() && Do(begin)) || sentrel::Refuse(sentrel::ErrorNo::FileNotWritten);
}

void CRecorder::Stop()
{
    if (!m_isRecording.exchange(false))
        return;
    Do([this] {
        End(false);
        return true;
    });
}

void CRecorder::Finish()
{
    m_thread.PostTask([this] { End(false); });
    m_thread.Stop();
}

bool CRecorder::OpenFile()
{
    // Without a first picture the file counts as not begun, and the space check at 0 is due with
    // its first picture.
    m_first = {};
    m_nextSpaceCheck = 0;
    const QString path = NameFile(m_order.Folder, m_order.CameraName, ".mp4");
    const ClipFormat* format = MakeFolderFor(path) ? LoadClipFormat() : nullptr;
    m_writer = format ? format->Create(path) : nullptr;
    return m_writer != nullptr;
}

// False when the folder is away: the file may lie there and hold a picture after all.
static bool IsGone(const QString& path)
{
    std::error_code isAway;
    return !std::filesystem::exists(path.toStdString(), isAway) && !isAway;
}

void CRecorder::CloseFile()
{
    const std::unique_ptr<IClipWriter> writer = std::move(m_writer);
    // Without an end, a removal is told only when the file had a picture or a refusal and is
    // really gone.
    if (const std::optional<Time> end = writer ? writer->Close() : std::nullopt)
        Tell({ClipEvent::FileClosed, writer->GetPath(), m_first, *end, writer->GetRefusal()});
    else if (writer && (!m_first.image.isNull() || writer->GetRefusal() != 0) && IsGone(writer->GetPath()))
        Tell({ClipEvent::FileRemoved, writer->GetPath(), {}, 0, writer->GetRefusal()});
}

void CRecorder::End(bool diskFull)
{
    m_isRecording = false;
    // A recording that has ended by itself is not told as stopped again when Finish() or the next
    // Start() follows.
    if (!std::exchange(m_isOpen, false))
        return;
    if (diskFull)
        Tell({ClipEvent::DiskFull});
    Tell({ClipEvent::Stopped});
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
        const bool fits = picture.image.size() == m_first.image.size() && (m_hasSound || !withSound);
        if (fits && picture.time == m_last)
            return true;
        // After a picture at 1000000, one at 1059999 stays in the file, and one at 1060000 begins
        // the next.
        if (!fits || picture.time < m_last || picture.time - m_last >= LeastGap) {
            CloseFile();
            if (!OpenFile())
                return false;
        }
    }
    // Measured in the pictures' time: within a file, at most one look at the disk for each second
    // of them.
    if (picture.time >= m_nextSpaceCheck) {
        if (!HasRoom(m_order.Folder))
            return false;
        m_nextSpaceCheck = picture.time + Second;
    }
    if (m_first.image.isNull()) {
        if (!m_writer->Begin(picture.image.size(), picture.time, withSound))
            return false;
        m_hasSound = withSound;
        m_first = picture;
        Tell({ClipEvent::FileBegun, m_writer->GetPath(), picture, picture.time});
    }
    m_last = picture.time;
    return m_writer->AddPicture(picture);
}

void CRecorder::WriteOrEnd(const Picture& picture, bool withSound)
{
    // No writer means that the next file could not be opened, which is told as a full disk, too.
    if (!Write(picture, withSound))
        End(!m_writer || m_writer->GetRefusal() == 0); // a refusal is told with the closed file
}

// Waits for a disk that is slow for a moment, so that no picture is lost. When the disk hangs, it drops the task, and
// the live view goes on.
void CRecorder::Post(const std::function<void()>& task)
{
    constexpr int MostWaiting = 4;
    for (const QDeadlineTimer end(Patience); m_isRecording && m_thread.GetWorkTaskCount() >= MostWaiting;) {
        if (end.hasExpired())
            return;
        std::this_thread::sleep_for(1ms);
    }
    PostTask([this, task] {
        // The recording may have ended while the task waited, and then there is no writer.
        if (m_isOpen)
            task();
    });
}

void CRecorder::AddPicture(const Picture& picture, bool withSound)
{
    if (m_isRecording)
        Post([=, this] { WriteOrEnd(picture, withSound); });
}

void CRecorder::AddSound(Time time, std::span<const std::int16_t> samples)
{
    if (m_isRecording) {
        // Copied, since the span shows the caller's memory, which may be gone when the task runs.
        Post([this, time, samples = std::vector(samples.begin(), samples.end())] {
            if (!m_writer->AddSound(time, samples))
                End(true);
        });
    }
}

} // namespace media
