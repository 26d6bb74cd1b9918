#pragma once

#include "SentrelPlayWindow/playback/controller/BaseCameraWithSearchController.h"
#include "SentrelPlayWindow/playback/search/SearchPlaybackCameraFileController.h"

namespace SentrelPlayWindow {

// Searches a camera's recordings of a short time, and plays them forward from the first.
class CInstantPlaybackController : public CBaseCameraWithSearchController {
    Q_OBJECT

public:
    CInstantPlaybackController(CPlaybackMenuManager* menu, QObject* window);
    ~CInstantPlaybackController() override;

    // Both end what runs, and are true when the search has begun.
    bool StartPlayback(QWidget* window, const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end);
    bool SearchRecordFiles(const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end, int kind,
        Replora::LockedType::Type locked, bool flag, const std::string& text);
    void Stop();
    void DisableParams() override;

    bool IsSearching() const { return m_search.IsSearching(); }
    bool GetSearchFiles(PlaybackFiles& files) const { return m_search.GetFiles(files); }
    bool GetLabelFiles(PlaybackFiles& files) const;

signals:
    void SignalSearchCameraFileFailed();
    void SignalSignalStartPlaybackFailed();
    // For an owner that adds a search for tags; not emitted here.
    void SignalSearchLabelFileComplete();
    void SignalInsertLabelFile(uint id);
    void SignalDeleteLabelFile(uint id);

private:
    void OnSearchCameraFileComplete();

    CSearchPlaybackCameraFileController m_search{this};
};

} // namespace SentrelPlayWindow
