#pragma once

#include "platform/media/PictureSource.h"

#include <QString>

#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace media {

class IClipWriter;

struct ClipEvent {
    enum Kind {
        Started,
        FileBegun, // it has its first picture
        DiskFull, // Stopped follows
        Stopped, // the last FileClosed follows
        FileClosed, // it can be read; a file without pictures is removed and not told
    };

    Kind kind = Started;
    QString path; // this and the rest for the two kinds about files
    Picture first;
    Time end = 0; // of the last picture
};

// One recording, in as many files as it takes: a picture of another size, of an earlier time, or after a long gap
// begins a new one. For any thread.
class CRecorder {
public:
    // With less room the recording ends by itself, while the clip can still be closed and listed.
    static constexpr qint64 LeastFreeBytes = 64 * 1024 * 1024;

    // Players keep the last picture through a gap, and one of more than 37 hours is too long for the file format.
    static constexpr Time LeastGap = 60 * Second;

    CRecorder();
    ~CRecorder();

    // "First" may be none.
    bool Start(const QString& folder, const std::string& cameraName, const Picture& first, bool withSound);
    void Stop(); // the file is closed when it returns
    bool IsRecording() const;

    // Both do nothing outside a recording.
    void AddPicture(const Picture& picture, bool withSound);
    void AddSound(Time time, std::span<const std::int16_t> samples);

    bool HasEvents() const;
    std::vector<ClipEvent> TakeEvents();

private:
    bool OpenFile();
    void CloseFile();
    bool Write(const Picture& picture, bool withSound);
    void End(bool diskFull);

    mutable std::mutex m_mutex;
    QString m_folder;
    std::string m_cameraName;
    std::unique_ptr<IClipWriter> m_writer;
    Picture m_first; // of the present file
    Time m_last = 0;
    Time m_nextSpaceCheck = 0;
    std::vector<ClipEvent> m_events;
};

} // namespace media
