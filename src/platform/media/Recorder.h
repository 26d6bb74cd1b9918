#pragma once

#include "platform/media/PictureSource.h"
#include "platform/rivet/MessageLoop.h"

#include <QString>

#include <atomic>
#include <chrono>
#include <functional>
#include <memory>
#include <string>

namespace media {

class IClipWriter;

struct ClipEvent {
    enum Kind {
        Started,
        FileBegun, // its first picture follows
        DiskFull, // Stopped follows
        Stopping, // somebody stops the recording; told at once, on the thread of his call
        Stopped, // the last FileClosed follows
        FileClosed, // it can be read, if its folder is there
        FileRemoved, // instead of FileClosed, when no picture could be written into the file
        HeldUp, // the folder doesn't answer, and pictures are lost until it does; told on the GUI thread
    };

    Kind kind = Started;
    QString path; // from here on: only with the kinds that begin with "File"
    Picture first;
    Time end = 0; // of the last picture; 0 when the folder of a closed file is away
    int error = 0; // of a closed or removed file that has lost a part: the ErrorNo that says why
};

// Hears of each event, on the recorder's thread except for Stopping and HeldUp, and may wait for the disk. It may
// rename a closed file, and then puts the new path into the event.
using FollowClip = std::function<void(ClipEvent& event)>;

struct ClipOrder {
    QString Folder;
    std::string CameraName;
    FollowClip Follow;
};

// Records on a thread of its own, in as many files as it takes: a picture of another size, of an earlier time, after a
// long gap, or the first with sound begins a new one. For any thread. While the folder hangs, callers wait for a moment
// only, and the thread does their tasks when the folder answers. Only Finish() and the destructor wait until then.
class CRecorder {
public:
    // With less room the recording ends by itself, while the clip can still be closed and listed.
    static constexpr qint64 LeastFreeBytes = 64 * 1024 * 1024;

    // Players keep the last picture through a gap, and one of more than 37 hours is too long for the file format.
    static constexpr Time LeastGap = 60 * Second;

    CRecorder();
    ~CRecorder();

    // "First" may be none.
    bool Start(const ClipOrder& order, const Picture& first, bool withSound);
    void Stop(); // the file is closed when it returns
    void Finish(); // waits until all files are closed; no recording can start afterwards
    bool IsRecording() const { return m_isRecording; }
    bool IsHeldUp() const; // one task has taken 3 s by now: its folder hangs

    // Both do nothing outside a recording.
    void AddPicture(const Picture& picture, bool withSound);
    void AddSound(Time time, std::span<const std::int16_t> samples);

private:
    using Clock = std::chrono::steady_clock;

    bool PostTask(const std::function<void()>& task);
    bool Do(const std::function<bool()>& task);
    void Post(const std::function<void()>& task);

    // Only the recorder's thread calls these functions and uses the members below.
    bool OpenFile();
    void CloseFile();
    bool Write(const Picture& picture, bool withSound);
    void WriteOrEnd(const Picture& picture, bool withSound);
    void End(bool diskFull);
    void Tell(ClipEvent event) const { m_order.Follow(event); }

    std::atomic<bool> m_isRecording = false;
    std::atomic<Clock::time_point> m_taskBegin = Clock::time_point::max(); // while the thread has none
    bool m_isOpen = false;
    ClipOrder m_order;
    std::unique_ptr<IClipWriter> m_writer;
    Picture m_first; // of the present file
    bool m_hasSound = false; // so has that file
    Time m_last = 0;
    Time m_nextSpaceCheck = 0;
    Rivet::CMessageLoopWorkThread m_thread; // the last member, so that it ends before the others are destroyed
};

} // namespace media
