#pragma once

#include "platform/media/ClipFormat.h"

#include <atomic>

namespace media {

class CClipSound;

// Reads an .mp4 file.
class CClipFile : public IClipFile {
public:
    static std::shared_ptr<IClipFile> Open(const QString& path);

    CClipFile();
    ~CClipFile() override;

    const Picture& GetFirstPicture() const override { return m_first; }
    Time GetLastPictureTime() const override { return m_last; }
    Time GetEnd() const override { return m_end; }
    void SetSkipping(Skipping skipping) override { m_skipping = skipping; }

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
    std::atomic<Skipping> m_skipping = Skipping::Never;
    std::optional<Time> m_step; // where the last step leads
    std::atomic<bool> m_abandoned = false;
};

} // namespace media
