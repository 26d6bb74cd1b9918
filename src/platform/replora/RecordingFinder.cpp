#include "platform/replora/RecordingFinder.h"

#include "api/Groups.h"
#include "platform/common/DeviceWork.h"
#include "platform/common/Refuse.h"
#include "platform/media/DeviceAnswer.h"
#include "platform/media/Library.h"
#include "platform/media/WorkThread.h"
#include "platform/rivet/Log.h"

#include <array>
#include <condition_variable>
#include <limits>
#include <mutex>

namespace Replora {

namespace {

constexpr std::chrono::seconds Patience(3); // with a place that is silent
constexpr std::int64_t Seam = 5; // as many seconds may lie between two files, or have still to be written

CRecordingFinder::DescribeServer describeServer;

std::optional<Recordings> Ask(RecordingPlace place, std::int64_t begin, std::int64_t end)
{
    if (place.userId == -1) {
        media::RefuseAsDevice(TALV_ERROR_NOT_LOGGED_IN);
        return std::nullopt;
    }
    if (place.IsOnServer()) {
        const std::optional<int> channel = place.server->findChannel(place.userId);
        if (!channel)
            return std::nullopt;
        if (*channel == CameraServer::NoChannel)
            return Recordings();
        place.channel = *channel;
    }
    Recordings found{place, {}};
    if (!media::DeviceAnswer(TALV_FindRecordings(place.userId, place.channel, begin, end, &found.files)))
        return std::nullopt;
    return found;
}

struct Answer {
    bool HasFiles() const { return recordings && !recordings->files.empty(); }
    // Seconds of the range. Seams don't count.
    std::int64_t CountMissing(std::int64_t begin, std::int64_t end) const
    {
        if (!HasFiles())
            return std::numeric_limits<std::int64_t>::max();
        std::int64_t missing = 0, reached = begin;
        const auto goOnAt = [&](std::int64_t time) { missing += time - reached > Seam ? time - reached : 0; };
        for (const TALV_RECORDING& file : recordings->files) {
            goOnAt(file.begin);
            reached = std::max(reached, file.end);
        }
        goOnAt(end);
        return missing;
    }

    bool isHere = false;
    std::optional<Recordings> recordings;
    Rivet::Error::ErrorCode error; // without recordings
};

// What two places answer. A thread that waits for a slow one outlives the search.
struct Inquiry {
    std::mutex mutex;
    std::condition_variable changed;
    std::array<Answer, 2> answers;
};

// Nobody has any. The answer is the camera's device's, unless the server might have some.
std::optional<Recordings> TellNone(const Answer& device, const Answer& server)
{
    if (!device.recordings) {
        Rivet::Error::SetLastError(device.error);
    } else if (!server.recordings) {
        RIVET_LOG(Error, "[Replora]", "The storage server tells no recordings, error: %d, %d", server.error.Module,
            server.error.Code);
        sentrel::Refuse(sentrel::ErrorNo::StorageServerSilent);
        return std::nullopt;
    }
    return device.recordings;
}

} // namespace

void CRecordingFinder::SetServers(DescribeServer describe)
{
    describeServer = std::move(describe);
}

CRecordingFinder::CRecordingFinder(const sentrel::ICamera& camera)
{
    m_places.push_back({nullptr, camera.GetUserID(), camera.GetChannelNo()});
    const std::shared_ptr<const CameraServer> server = describeServer ? describeServer(camera) : nullptr;
    if (!server)
        return;
    const sentrel::ISystemConfig* options = media::GetOptions();
    const bool isFirst = options && options->GetPlaybackPriority() == 1;
    m_places.insert(isFirst ? m_places.begin() : m_places.end(), RecordingPlace{server, server->server->GetUserID()});
}

bool CRecordingFinder::CanAsk() const
{
    return std::ranges::any_of(m_places, [](const RecordingPlace& place) { return place.userId != -1; })
        || media::RefuseAsDevice(TALV_ERROR_NOT_LOGGED_IN);
}

std::optional<Recordings> CRecordingFinder::Find(std::int64_t begin, std::int64_t end) const
{
    if (m_places.size() == 1)
        return Ask(m_places.front(), begin, end);

    // In a search of many cameras, a place that was silent about one holds up no other.
    std::vector<RecordingPlace> places = m_places;
    if (sentrel::CDeviceWork::IsSilent(places.front().userId))
        std::swap(places.front(), places.back());

    const auto inquiry = std::make_shared<Inquiry>();
    auto& [first, second] = inquiry->answers;
    const auto askPlace = [&](std::size_t index) {
        return [inquiry, index, place = places[index], begin, end](const std::stop_token&) {
            std::optional<Recordings> found = Ask(place, begin, end);
            const std::scoped_lock lock(inquiry->mutex);
            inquiry->answers[index] = {true, std::move(found), Rivet::Error::GetLastError()};
            inquiry->changed.notify_all();
        };
    };
    const media::CWorkThread firstThread(askPlace(0), std::chrono::seconds(0));
    std::optional<media::CWorkThread> secondThread;
    std::unique_lock lock(inquiry->mutex);
    const std::int64_t recordedEnd = std::min<std::int64_t>(end, std::time(nullptr));
    const auto countMissing = [=](const Answer& answer) { return answer.CountMissing(begin, recordedEnd); };
    const auto hasAll = [&] { return countMissing(first) == 0; };
    if (!inquiry->changed.wait_for(lock, Patience, [&] { return first.isHere; }))
        sentrel::CDeviceWork::TellSilent(places.front().userId);
    if (hasAll() || (first.HasFiles() && sentrel::CDeviceWork::IsSilent(places.back().userId)))
        return first.recordings;

    secondThread.emplace(askPlace(1), std::chrono::seconds(0));
    const auto isSettled = [&] { return second.isHere ? first.isHere || second.HasFiles() : hasAll(); };
    if (!inquiry->changed.wait_for(lock, Patience, isSettled) && !second.isHere)
        sentrel::CDeviceWork::TellSilent(places.back().userId);
    // One that is still silent is waited for only when the other has nothing.
    inquiry->changed.wait(
        lock, [&] { return first.HasFiles() || second.HasFiles() || (first.isHere && second.isHere); });
    if (first.HasFiles() || second.HasFiles())
        return (countMissing(first) - countMissing(second) > Seam ? second : first).recordings;
    return places.front().IsOnServer() ? TellNone(second, first) : TellNone(first, second);
}

} // namespace Replora
