#pragma once

#include "platform/replora/SearchFileCamera.h"
#include "SentrelPlayWindow/playback/search/BaseSearchPlaybackFileController.h"

namespace SentrelPlayWindow {

// Searches the recordings of one camera.
class CSearchPlaybackCameraFileController : public CBaseSearchPlaybackFileController {
    Q_OBJECT

public:
    explicit CSearchPlaybackCameraFileController(QObject* parent);

    // True when the search has begun. What follows the times is the library's.
    bool SearchRecordFiles(const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end,
        int kind = Replora::CSearchFileCamera::AllKinds, Replora::LockedType::Type locked = Replora::LockedType::All,
        bool flag = false, const std::string& text = {}, int first = 0,
        unsigned count = Replora::CSearchFileCamera::AllFiles);
    void Clear() override;
    std::uint64_t CalculateTotalSizeByTime(std::int64_t begin, std::int64_t end) const;

    // Of the last request, until Clear.
    const sentrel::ICamera* GetCamera() const { return m_camera; }
    std::int64_t GetBeginTime() const { return m_begin; }
    std::int64_t GetEndTime() const { return m_end; }

private:
    const sentrel::ICamera* m_camera = nullptr;
    std::int64_t m_begin = 0, m_end = 0;
};

} // namespace SentrelPlayWindow
