#pragma once

#include "SentrelPlayWindow/playback/search/BaseSearchFileController.h"

namespace SentrelPlayWindow {

// Owns one searcher of the playback library. Times are seconds since 1970.
class CBaseSearchPlaybackFileController : public CBaseSearchFileController {
    Q_OBJECT

public:
    ~CBaseSearchPlaybackFileController() override;

    void Clear() override;
    bool GetFiles(PlaybackFiles& files) const override { return m_searcher->GetFiles(files); }
    void Interrupt() { m_searcher->Interrupt(); }
    bool HasFiles() const;

signals:
    void SignalSearchNameChanged(const QString& cameraName);

protected:
    // Copies of files that may be those of the last result: a new search clears it.
    class CKeptFiles {
    public:
        explicit CKeptFiles(const PlaybackFiles& files);
        const PlaybackFiles& Get() const { return m_pointers; }

    private:
        std::vector<Replora::CPlaybackFile> m_files;
        PlaybackFiles m_pointers;
    };

    CBaseSearchPlaybackFileController(std::shared_ptr<Replora::CBaseSearchFile> searcher, QObject* parent);

    template <class Searcher> Searcher& GetSearcher() const { return static_cast<Searcher&>(*m_searcher); }
    template <class Searcher> std::shared_ptr<Searcher> ShareSearcher() const
    {
        return std::static_pointer_cast<Searcher>(m_searcher);
    }
    // Before each request: clears the result, and nothing more is heard of the search before.
    void BeginSearch();

private:
    const std::shared_ptr<Replora::CBaseSearchFile> m_searcher;
};

} // namespace SentrelPlayWindow
