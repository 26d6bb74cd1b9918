#pragma once

#include "platform/replora/SearchLabelFile.h"
#include "SentrelPlayWindow/playback/search/BaseSearchPlaybackFileController.h"

namespace SentrelPlayWindow {

// Searches, adds, renames and deletes the tags of one camera. A tag's id is its place among the found files.
class CSearchPlaybackLabelFileController : public CBaseSearchPlaybackFileController {
    Q_OBJECT

public:
    static constexpr uint NoLabel = Replora::CSearchLabelFile::NoLabel;

    explicit CSearchPlaybackLabelFileController(QObject* parent);

    // The text is part of the name.
    bool SearchLabelFiles(
        const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end, const std::string& text);
    bool SearchLabelFiles(const sentrel::ICamera* camera, const PlaybackFiles& files, const std::string& text);
    void Clear() override;
    const sentrel::ICamera* GetCamera() const { return m_camera; }

    // For the camera of the last search; each tells how it went. Without a search they fail silently.
    uint InsertLabelFile(std::int64_t time, int streamHandle, const std::string& name);
    bool ModifyLabelFile(uint id, const std::string& name);
    bool DeleteLabelFile(uint id);

signals:
    void SignalInsertLabelFile(uint id);
    void SignalDeleteLabelFile(uint id);
    void SignalModifyLabelName(uint id, const std::string& name);

private:
    using Searcher = Replora::CSearchLabelFile;

    void BeginSearchOf(const sentrel::ICamera& camera);
    bool Change(const std::function<bool(Searcher&)>& change, const QString& done, const QString& failed,
        const std::function<void()>& announce);

    const sentrel::ICamera* m_camera = nullptr;
};

} // namespace SentrelPlayWindow
