#pragma once

#include "SentrelPlayWindow/common/SearchFileEvent.h"

#include <QObject>

namespace SentrelPlayWindow {

using PlaybackFiles = std::vector<Replora::CPlaybackFile*>;

// Turns the notices of a search into signals on the GUI thread, and tells its failure.
class CBaseSearchFileController : public QObject {
    Q_OBJECT

public:
    explicit CBaseSearchFileController(QObject* parent);

    virtual void Clear() = 0;
    // They stay the searcher's, until Clear or the next search.
    virtual bool GetFiles(PlaybackFiles& files) const = 0;
    bool IsSearching() const { return m_isSearching; }

signals:
    // A refused request gives Start and Failed, and no Complete.
    void SignalSearchFileStart();
    void SignalSearchFileComplete(); // also after a failure and an interruption
    void SignalSearchFileFailed();
    void SignalClearSearchFile();
    // Emitted on the Notify loop.
    void SignalSearchFileEvent(const SentrelPlayWindow::CSearchFileEvent& event);

protected:
    // A member, since a notice may come while a derived controller is being destroyed.
    class CObserver : public Replora::CSearchObserver {
    public:
        explicit CObserver(CBaseSearchFileController& owner)
            : m_owner(owner)
        {
        }
        void UpdateSearchState(const Replora::SearchState& state) override;

    private:
        CBaseSearchFileController& m_owner;
    };

    // The notices of the searches up to this one are dropped.
    void Abandon(int request) { m_abandonedRequest = request; }
    // Takes the library's answer to a request. With a camera a refusal is told.
    bool Requested(bool accepted, const sentrel::ICamera* camera);
    QWidget* Window() const;

    CObserver m_observer{*this};

private:
    void OnSearchFileEvent(const CSearchFileEvent& event);

    bool m_isSearching = false;
    int m_abandonedRequest = 0;
};

} // namespace SentrelPlayWindow
