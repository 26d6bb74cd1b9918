/*
 * Runs one search at a time on a thread of its own and tells observers how it went. SearchOnThread
 * calls Begin, which ends the former search, clears the files and posts Started; Shared::Run then
 * searches without the lock and publishes files and notice together under it. The thread holds
 * Shared by its own pointer, so it may finish after the searcher is gone. The request number and
 * the running flag decide whether a late result still counts.
 */
#include "platform/replora/BaseSearchFile.h"

#include "platform/common/ObserverList.h"
#include "platform/media/WorkThread.h"

#include <condition_variable>

namespace Replora {

struct CBaseSearchFile::Shared {
    // Under the lock.
    void Tell(SearchState::Type type, Rivet::Error::ErrorCode error = {})
    {
        // Must be set before the wake-up: AwaitEnd tests it, and every type but Started ends the
        // waiting.
        running = type == SearchState::Started;
        changed.notify_all();
        observers.Post(&CSearchObserver::UpdateSearchState, {type, request, camera, error.Module, error.Code});
    }

    void Run(int ownRequest, const SearchOfMany& search, const std::stop_token& stop)
    {
        Files found;
        sentrel::CameraStruct failed;
        const bool success = search(found, failed, stop);
        const std::scoped_lock lock(mutex);
        // The search was interrupted, replaced or its searcher destroyed meanwhile; its files and
        // error are dropped without a notice.
        if (!running || request != ownRequest)
            return;
        if (!success) {
            camera = failed;
            return Tell(SearchState::Failed, Rivet::Error::GetLastError());
        }
        files = std::move(found);
        Tell(SearchState::Completed, files.silence);
    }

    sentrel::CObserverList<CSearchObserver> observers;
    std::mutex mutex;
    std::condition_variable changed;
    sentrel::CameraStruct camera;
    Files files;
    int request = 0;
    bool running = false;
};

CBaseSearchFile::CBaseSearchFile()
    : m_shared(std::make_shared<Shared>())
{
}

CBaseSearchFile::~CBaseSearchFile()
{
    // Posts no notice, unlike Interrupt; a thread still searching finds running false and drops
    // its result.
    const std::scoped_lock lock(m_shared->mutex);
    m_shared->running = false;
    m_shared->changed.notify_all();
}

void CBaseSearchFile::RegisterObserver(CSearchObserver* observer)
{
    m_shared->observers.AddObserver(observer);
}

void CBaseSearchFile::SyncUnregisterObserver(CSearchObserver* observer)
{
    m_shared->observers.RemoveObserver(observer);
}

int CBaseSearchFile::GetRequest() const
{
    const std::scoped_lock lock(m_shared->mutex);
    return m_shared->request;
}

bool CBaseSearchFile::GetFiles(std::vector<CPlaybackFile*>& out) const
{
    // While a search runs and after a failed one the list is empty, since files come in only on
    // success.
    const std::scoped_lock lock(m_shared->mutex);
    out.clear();
    for (const auto& file : m_shared->files)
        out.push_back(file.get());
    return true;
}

CBaseSearchFile::Files& CBaseSearchFile::GetResult()
{
    return m_shared->files;
}

void CBaseSearchFile::Clear()
{
    Interrupt();
    const std::scoped_lock lock(m_shared->mutex);
    m_shared->files.clear();
}

void CBaseSearchFile::Interrupt()
{
    {
        const std::scoped_lock lock(m_shared->mutex);
        if (m_shared->running)
            m_shared->Tell(SearchState::Interrupted);
    }
    m_thread.reset(); // not before: what a stopped search has found would count as all
}

int CBaseSearchFile::Begin(const sentrel::CameraStruct& camera)
{
    Clear();
    const std::scoped_lock lock(m_shared->mutex);
    m_shared->camera = camera;
    ++m_shared->request;
    m_shared->Tell(SearchState::Started);
    return m_shared->request;
}

void CBaseSearchFile::SearchOnThread(const sentrel::ICamera& camera, Search search)
{
    // Taken here because the thread must not touch the camera object. The stop token goes unused,
    // so such a search runs to its end.
    const sentrel::CameraStruct record = camera.GetCameraStruct();
    SearchOnThread(
        record, [record, search = std::move(search)](Files& files, sentrel::CameraStruct& failed, const auto&) {
            failed = record;
            return search(files);
        });
}

void CBaseSearchFile::SearchOnThread(const sentrel::CameraStruct& camera, const SearchOfMany& search)
{
    // Begin runs while the capture is built, before the thread exists, so Started precedes any
    // other notice of this request.
    const auto work = [shared = m_shared, request = Begin(camera), search](
                          const std::stop_token& stop) { shared->Run(request, search, stop); };
    m_thread = std::make_unique<media::CWorkThread>(work, std::chrono::milliseconds(0));
}

void CBaseSearchFile::AwaitEnd() const
{
    std::unique_lock lock(m_shared->mutex);
    // An interruption ends the wait too, so returning doesn't mean that there are files.
    m_shared->changed.wait(lock, [this] { return !m_shared->running; });
}

} // namespace Replora
