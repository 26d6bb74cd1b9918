#pragma once

#include "platform/media/PictureSource.h"

#include <QString>

#include <memory>

namespace media {

// When pictures that no other needs are left out. A single step leaves out none.
enum class Skipping { Never, WhileBehind, Always };

// A clip on the disk, ours or anybody's. One that does not tell when it was made ends at the file's last change.
class IClipFile : public IPictureSource {
public:
    // These four from any thread.
    virtual const Picture& GetFirstPicture() const = 0;
    virtual Time GetLastPictureTime() const = 0;
    virtual Time GetEnd() const = 0;
    virtual void SetSkipping(Skipping skipping) = 0;
};

// Writes one clip. After a false result only Close is left to do.
class IClipWriter {
public:
    virtual ~IClipWriter() = default;

    virtual bool Begin(QSize size, Time time, bool withSound) = 0;
    // Of the size of the beginning, and each later than the last.
    virtual bool AddPicture(const Picture& picture) = 0;
    // Passed over in a clip without sound.
    virtual bool AddSound(Time time, std::span<const std::int16_t> samples) = 0;
    // Gives the time of the last picture in the file, or 0 when the folder is away and nobody can tell. Gives none
    // after it has removed a file without pictures.
    virtual std::optional<Time> Close() = 0;

    // Why the disk may have lost a part of what was written, as an ErrorNo. When it is 0 after Close, the file is safe.
    virtual int GetRefusal() const = 0;
    virtual QString GetPath() const = 0;
};

// What the module "mp4" offers. For any thread; null leaves the reason as the last error.
struct ClipFormat {
    // Null when not even the first picture can be read.
    std::shared_ptr<IClipFile> (*Open)(const QString& path);
    // Null when the file cannot be made, or is there already.
    std::unique_ptr<IClipWriter> (*Create)(const QString& path);
};

} // namespace media
