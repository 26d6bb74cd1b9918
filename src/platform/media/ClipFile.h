#pragma once

#include "platform/media/PictureSource.h"

#include <QString>

#include <atomic>
#include <memory>

namespace media {

class CClipSound;

// An .mp4 file on the disk, ours or anybody's.
class CClipFile : public IPictureSource {
public:
    // Null, with the reason as the last error, when not even its first picture can be read.
    static std::shared_ptr<CClipFile> Open(const QString& path);

    CClipFile();
    ~CClipFile() override;

    // These four from any thread. A clip that does not tell when it was made ends at the file's last change.
    const Picture& GetFirstPicture() const { return m_first; }
    Time GetLastPictureTime() const { return m_last; }
    Time GetEnd() const { return m_end; }
    // While decoding is behind, pictures that no other needs are left out.
    void SetSkipping(bool skip) { m_skipping = skip; }

    std::optional<Time> FindTime(Time time, Direction direction) override;
    Time StepFrom(Time picture, Direction direction) override;
    bool ReadPicture(Time time, Picture* picture) override;
    bool ReadSound(Time time, std::span<std::int16_t> samples) override;
    bool HasSound() const override { return m_hasSound; }
    void Abandon() override { m_abandoned = true; }

private:
    struct Pictures;

    std::unique_ptr<Pictures> m_pictures;
    QString m_path;
    std::unique_ptr<CClipSound> m_sound; // opened when it is first heard: that takes long in a clip of hours
    std::atomic<bool> m_hasSound = false;
    Picture m_first;
    Time m_last = 0;
    Time m_end = 0;
    Time m_offset = 0; // from the file's scale to ours
    std::atomic<bool> m_skipping = false;
    std::atomic<bool> m_abandoned = false;
};

} // namespace media
