#pragma once

#include "platform/replora/RecordingPlace.h"

#include <algorithm>
#include <cstdint>
#include <string>
#include <utility>

namespace Replora {

// A recorded file on a device, or a tag: a name for one moment. A list may have those of several cameras.
class CPlaybackFile {
public:
    enum Kind : int { Scheduled = 1, Motion = 2, Alarm = 3, Manual = 4 };

    CPlaybackFile(std::string name, std::int64_t begin, std::int64_t end, int kind, std::uint64_t bytes = 0,
        RecordingPlace place = {}, sentrel::ID camera = {})
        : m_name(std::move(name))
        , m_begin(begin)
        , m_end(end)
        , m_kind(kind)
        , m_bytes(bytes)
        , m_place(std::move(place))
        , m_cameraID(camera)
    {
    }

    std::string GetFileName() const { return m_name; }
    std::int64_t GetFileBegTime() const { return m_begin; }
    std::int64_t GetStartTime() const { return m_begin; }
    std::int64_t GetEndTime() const { return m_end; }
    int GetFileType() const { return m_kind; }

    const RecordingPlace& GetPlace() const { return m_place; }
    sentrel::ID GetCameraID() const { return m_cameraID; }
    // Also when that is its id in another group, or none. GUI thread.
    bool IsOf(const sentrel::ICamera& camera) const;

    // Its bytes between these times.
    std::uint64_t GetSize(std::int64_t begin, std::int64_t end) const
    {
        const std::int64_t seconds = std::clamp(end, m_begin, m_end) - std::clamp(begin, m_begin, m_end);
        return seconds > 0 ? m_bytes * std::uint64_t(seconds) / std::uint64_t(m_end - m_begin) : 0;
    }

private:
    std::string m_name;
    std::int64_t m_begin;
    std::int64_t m_end;
    int m_kind;
    std::uint64_t m_bytes;
    RecordingPlace m_place;
    sentrel::ID m_cameraID;
};

} // namespace Replora
