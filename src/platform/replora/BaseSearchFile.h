#pragma once

#include "api/Groups.h"
#include "platform/replora/PlaybackFile.h"
#include "platform/rivet/Error.h"

#include <functional>
#include <memory>
#include <stop_token>
#include <vector>

namespace media {
class CWorkThread;
}

namespace Replora {

struct SearchState {
    enum Type : int { Started = 0, Completed = 1, Failed = 2, Interrupted = 3 };

    int type = Started;
    int request = 0; // as CBaseSearchFile::GetRequest was then
    sentrel::CameraStruct camera;
    int errorModule = 0, errorCode = 0; // in Completed: why some may be missing
};

// Called on the Notify loop, in the order of events. It copies the state into a queued signal and never blocks.
class CSearchObserver : public sentrel::IBaseObserver {
public:
    virtual void UpdateSearchState(const SearchState& state) = 0;
};

// GUI thread. The result stands before Completed is sent; a refused request sends nothing and leaves its reason as the
// thread's last error. A new search interrupts the running one.
class CBaseSearchFile {
public:
    virtual ~CBaseSearchFile();

    void RegisterObserver(CSearchObserver* observer);
    // When it returns, no notice runs and none follows.
    void SyncUnregisterObserver(CSearchObserver* observer);
    // The number of the last search.
    int GetRequest() const;

    // The files belong to the searcher until Clear or the next search.
    bool GetFiles(std::vector<CPlaybackFile*>& out) const;
    // Also interrupts.
    void Clear();
    // No notice without a running search.
    void Interrupt();

protected:
    struct Files : std::vector<std::unique_ptr<CPlaybackFile>> {
        Rivet::Error::ErrorCode silence; // of a place that may have more
    };
    // Holds all that it needs by value. False leaves the reason as its thread's last error.
    using Search = std::function<bool(Files&)>;
    // Of many cameras: a failure is told of the one that it names. It ends soon after a stop.
    using SearchOfMany = std::function<bool(Files&, sentrel::CameraStruct& failed, const std::stop_token&)>;

    CBaseSearchFile();

    void SearchOnThread(const sentrel::ICamera& camera, Search search);
    void SearchOnThread(const sentrel::CameraStruct& camera, const SearchOfMany& search);
    // On any thread.
    void AwaitEnd() const;
    // Only while no search runs.
    Files& GetResult();

private:
    struct Shared;

    int Begin(const sentrel::CameraStruct& camera);

    const std::shared_ptr<Shared> m_shared; // a thread that waits for a slow device outlives the searcher
    std::unique_ptr<media::CWorkThread> m_thread;
};

} // namespace Replora
