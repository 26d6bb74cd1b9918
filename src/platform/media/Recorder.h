#pragma once

#include "platform/media/PictureSource.h"
#include "platform/rivet/MessageLoop.h"

#include <QString>

#include <atomic>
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
        Stopping, // somebody has asked for it, and this is told at once on his thread
        Stopped, // the last FileClosed follows
        FileClosed, // it can be read, if its folder is there
        FileRemoved, // instead of FileClosed: it was begun, and no picture could be written
    };

    Kind kind = Started;
    QString path; // this and the rest for the kinds about files
    Picture first;
    Time end = 0; // of the last picture; 0 when the folder of a closed file is away
};

// Gets the events on the recorder's thread, but for Stopping, and may wait for the disk. It may give a closed file
// another name.
using FollowClip = std::function<void(ClipEvent& event)>;

struct ClipOrder {
    QString Folder;
    std::string CameraName;
    FollowClip Follow;
};

// Records on a thread of its own, in as many files as it takes: a picture of another size, of an earlier time, or after
// a long gap begins a new one. For any thread. Its folder may hang: nobody waits for it longer than a moment, and what
// has to be done is done later. Only the end of this object waits until then.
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
    void Finish(); // waits, and there is no further recording
    bool IsRecording() const { return m_isRecording; }

    // Both do nothing outside a recording.
    void AddPicture(const Picture& picture, bool withSound);
    void AddSound(Time time, std::span<const std::int16_t> samples);

private:
    bool Do(const std::function<bool()>& task);
    void Post(const std::function<void()>& task);

    // Tasks of the thread, which alone knows what is below.
    bool OpenFile();
    void CloseFile();
    bool Write(const Picture& picture, bool withSound);
    void WriteOrEnd(const Picture& picture, bool withSound);
    void End(bool diskFull);
    void Tell(ClipEvent event) const { m_order.Follow(event); }

    std::atomic<bool> m_isRecording = false;
    bool m_isOpen = false;
    ClipOrder m_order;
    std::unique_ptr<IClipWriter> m_writer;
    Picture m_first; // of the present file
    Time m_last = 0;
    Time m_nextSpaceCheck = 0;
    Rivet::CMessageLoopWorkThread m_thread; // ends before the rest goes
};

} // namespace media
