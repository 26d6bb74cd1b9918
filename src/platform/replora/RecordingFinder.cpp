/*
 * Asks the places that may hold a camera's recordings and merges their answers into one list. Find
 * asks a single place on its own thread, two through FindAtBoth, and turns to FindElsewhere when
 * these give no files. Each threaded question fills its own slot of a shared Inquiry under the
 * mutex and wakes the search, which compares places by the seconds that they lack. Last errors
 * belong to a thread, so they are carried in the answers and set again on the searching thread.
 */
#include "platform/replora/RecordingFinder.h"

#include "api/Groups.h"
#include "platform/common/DeviceWork.h"
#include "platform/media/DeviceAnswer.h"
#include "platform/media/Library.h"
#include "platform/media/WorkThread.h"
#include "platform/replora/RecordingPart.h"
#include "platform/rivet/Log.h"

#include <condition_variable>
#include <limits>
#include <mutex>

namespace Replora {

namespace {

constexpr std::chrono::seconds Patience(3); // with a place that is silent
constexpr std::chrono::seconds LongPatience(10); // while what was found lacks some of the range
constexpr std::int64_t LastMinute = 60; // may still have to be written, or a recorder's clock is slow

CRecordingFinder::DescribeServers describeServers;

// None means that the place failed to answer; an empty list means that it answered and has
// nothing, which includes a server without a channel for the camera. The place is a copy, since a
// server's channel is filled in here and goes out with the files.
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
    std::vector<TALV_RECORDING> files;
    if (!media::DeviceAnswer(TALV_FindRecordings(place.userId, place.channel, begin, end, &files)))
        return std::nullopt;
    Recordings found{place, {}};
    for (TALV_RECORDING& file : files)
        found.files.push_back({std::move(file), place});
    return found;
}

struct Gap {
    std::int64_t begin, end;
};

// What the files lack of the range. Seams don't count.
std::vector<Gap> ListGaps(const std::vector<Recording>& files, std::int64_t begin, std::int64_t end)
{
    // Needs the files sorted by begin. For the range 0 to 100 and files 0-40 and 43-70, the 3
    // seconds between them are a seam, and the only gap is 70-100.
    std::vector<Gap> gaps;
    std::int64_t reached = begin;
    const auto goOnAt = [&](std::int64_t time) {
        if (time - reached > Seam)
            gaps.push_back({reached, time});
    };
    for (const Recording& file : files) {
        goOnAt(file.begin);
        // The maximum, as a file may end before an earlier, longer one does.
        reached = std::max(reached, file.end);
    }
    goOnAt(end);
    return gaps;
}

constexpr Rivet::Error::ErrorCode ServerSilent{sentrel::ErrorModule::Client, sentrel::ErrorNo::StorageServerSilent};

// What is missing may lie on a place that was silent. One that refuses has none, like a camera without a card.
void NoteSilence(
    Recordings& found, std::int64_t begin, std::int64_t end, std::int64_t asked, Rivet::Error::ErrorCode reason)
{
    const bool wasSilent = media::IsAway(reason) || reason == ServerSilent;
    // The end is cut back so that the newest minute is no gap: asked at 10:00:00 with files up to
    // 09:59:10, a range until noon lacks nothing.
    if (wasSilent && !ListGaps(found.files, begin, std::min(end, asked - LastMinute)).empty())
        found.silence = reason;
}

// The defaults describe a place that hasn't answered: unreachable, and lacking more than one with
// files can.
struct Answer {
    bool HasFiles() const { return recordings && !recordings->files.empty(); }

    bool isHere = false;
    std::optional<Recordings> recordings;
    Rivet::Error::ErrorCode error = media::DeviceError(TALV_ERROR_UNREACHABLE); // without recordings
    std::int64_t missing = std::numeric_limits<std::int64_t>::max(); // seconds of the range
};

// What several places answer. A thread that waits for a slow one outlives the search.
struct Inquiry {
    Inquiry(std::vector<RecordingPlace> asked, std::int64_t rangeBegin, std::int64_t rangeEnd)
        : places(std::move(asked))
        , begin(rangeBegin)
        , end(rangeEnd)
        , answers(places.size())
    {
    }

    // What the first place has, or one that has clearly more, and in its gaps what the others have.
    std::optional<Recordings> Combine() const;

    const std::vector<RecordingPlace> places;
    const std::int64_t begin, end;
    // Taken once, so that all places are measured against the same end and the future part of a
    // range isn't missing.
    const std::int64_t asked = std::time(nullptr), recordedEnd = std::min(end, asked);
    std::mutex mutex;
    std::condition_variable changed;
    // One for each place, at its index, guarded by the mutex. The vector is never resized, so
    // references into it hold during the wait.
    std::vector<Answer> answers;
};

void AskOnThread(const std::shared_ptr<Inquiry>& inquiry, std::size_t index)
{
    const auto ask = [inquiry, index](const std::stop_token&) {
        // Braces evaluate from left to right, so the error is read after Ask has set it, and on
        // the same thread.
        Answer answer{true, Ask(inquiry->places[index], inquiry->begin, inquiry->end), Rivet::Error::GetLastError()};
        // Without files missing keeps its maximum, so an empty answer never beats one with files.
        if (answer.HasFiles()) {
            answer.missing = 0;
            for (const Gap& gap : ListGaps(answer.recordings->files, inquiry->begin, inquiry->recordedEnd))
                answer.missing += gap.end - gap.begin;
        }
        const std::scoped_lock lock(inquiry->mutex);
        inquiry->answers[index] = std::move(answer);
        inquiry->changed.notify_all();
    };
    media::CWorkThread(ask, std::chrono::seconds(0));
}

std::optional<Recordings> Inquiry::Combine() const
{
    // The caller holds the mutex. An earlier place wins unless a later one lacks over 5 seconds
    // less: with 20 missing in the first, 16 in the second doesn't displace it, 10 does.
    const Answer* chosen = &answers.front();
    for (const Answer& answer : answers) {
        if (chosen->missing - answer.missing > Seam)
            chosen = &answer;
    }
    // A copy, so filling gaps doesn't change the answers being read. If any place has files the
    // chosen one has too; otherwise the first place's result goes out, even none.
    std::optional<Recordings> combined = chosen->recordings;
    for (const Answer& answer : answers) {
        if (!answer.HasFiles())
            continue;
        std::vector<Recording>& files = combined->files;
        // Listed anew for each place, so a later one fills only what is still open.
        for (const Gap& gap : ListGaps(files, begin, recordedEnd)) {
            for (const Recording& file : answer.recordings->files) {
                // Cut to the gap to avoid playing a time twice: a file 130-200 in a gap 100-160
                // gives 130-160.
                if (ReachesInto(file, gap.begin, gap.end))
                    files.push_back({PartInside(file, gap.begin, gap.end), file.place});
            }
        }
        // ListGaps needs this order for the next place.
        std::ranges::stable_sort(files, {}, &Recording::begin);
    }
    return combined;
}

// Nobody has any. The answer is the camera's device's, unless the server might have some.
std::optional<Recordings> TellNone(const Answer& device, const Answer& server)
{
    // The answers came on other threads, so the error must be set on this one. Two empty answers
    // give an empty list and set none.
    if (!device.recordings) {
        Rivet::Error::SetLastError(device.error);
    } else if (!server.recordings) {
        RIVET_LOG(Error, "[Replora]", "The storage server tells no recordings, error: %d, %d", server.error.Module,
            server.error.Code);
        Rivet::Error::SetLastError(ServerSilent);
        return std::nullopt;
    }
    return device.recordings;
}

} // namespace

void CRecordingFinder::SetServers(DescribeServers describe)
{
    describeServers = std::move(describe);
}

CRecordingFinder::CRecordingFinder(const sentrel::ICamera& camera)
{
    m_places.push_back({nullptr, camera.GetUserID(), camera.GetChannelNo()});
    if (!describeServers)
        return;
    const sentrel::ISystemConfig* options = media::GetOptions();
    // Only the value 1 puts a known server before the camera's device; without options the device
    // stays first.
    const bool isFirst = options && options->GetPlaybackPriority() == 1;
    for (const std::shared_ptr<const CameraServer>& server : describeServers(camera)) {
        const RecordingPlace place{server, server->server->GetUserID()};
        if (server->isKnown)
            m_places.insert(isFirst ? m_places.begin() : m_places.end(), place);
        else
            m_otherServers.push_back(place);
    }
}

static bool IsLoggedIn(const RecordingPlace& place)
{
    return place.userId != -1;
}

bool CRecordingFinder::CanAsk() const
{
    // The refusal is reached only if no place is logged in; it sets the error and gives the false.
    return std::ranges::any_of(m_places, IsLoggedIn) || std::ranges::any_of(m_otherServers, IsLoggedIn)
        || media::RefuseAsDevice(TALV_ERROR_NOT_LOGGED_IN);
}

std::optional<Recordings> CRecordingFinder::Find(std::int64_t begin, std::int64_t end) const
{
    // Before any waiting, so that the newest minute is reckoned from the question and not from a
    // late answer.
    const std::int64_t asked = std::time(nullptr);
    // Empty rather than none, for a finder that Without has left with other servers only.
    std::optional<Recordings> found = Recordings();
    if (!m_places.empty())
        found = m_places.size() == 1 ? Ask(m_places.front(), begin, end) : FindAtBoth(begin, end);
    const bool isOneOfMany = sentrel::CDeviceWork::GetCurrent() != nullptr;
    if (m_otherServers.empty() || isOneOfMany || (found && !found->files.empty()))
        return found;
    // Kept over the second round, so that a failure is told with the first places' reason.
    const Rivet::Error::ErrorCode reason = Rivet::Error::GetLastError();
    std::optional<Recordings> elsewhere = FindElsewhere(begin, end);
    if (elsewhere && !elsewhere->files.empty()) {
        // Only a failure can hide recordings; an empty answer has settled that there are none.
        if (!found)
            NoteSilence(*elsewhere, begin, end, asked, reason);
        return elsewhere;
    }
    Rivet::Error::SetLastError(reason);
    return found;
}

CRecordingFinder CRecordingFinder::Without(
    const std::vector<RecordingPlace>& places, const sentrel::ICamera& camera) const
{
    CRecordingFinder others = *this;
    for (std::vector<RecordingPlace>* list : {&others.m_places, &others.m_otherServers}) {
        // Compares servers, not log-ins, so a place is left out even if its log-in has changed
        // since.
        std::erase_if(*list, [&](const RecordingPlace& place) { return IsAmong(places, place); });
        for (RecordingPlace& place : *list)
            place.userId = place.GetUserID(camera);
    }
    return others;
}

std::optional<Recordings> CRecordingFinder::FindAtBoth(std::int64_t begin, std::int64_t end) const
{
    // In a search of many cameras, a place that was silent about one holds up no other.
    std::vector<RecordingPlace> places = m_places;
    // The silent place goes to the back, where it is asked only if the other leaves something
    // open.
    if (sentrel::CDeviceWork::IsSilent(places.front().userId))
        std::swap(places.front(), places.back());

    const auto inquiry = std::make_shared<Inquiry>(places, begin, end);
    const Answer &first = inquiry->answers.front(), &second = inquiry->answers.back();
    const auto firstAsked = std::chrono::steady_clock::now();
    AskOnThread(inquiry, 0);
    std::unique_lock lock(inquiry->mutex);
    if (!inquiry->changed.wait_for(lock, Patience, [&] { return first.isHere; }))
        sentrel::CDeviceWork::TellSilent(places.front().userId);
    // Zero missing implies files. A second place already known as silent isn't asked when the
    // first has at least some.
    if (first.missing == 0 || (first.HasFiles() && sentrel::CDeviceWork::IsSilent(places.back().userId)))
        return first.recordings;

    const auto secondAsked = std::chrono::steady_clock::now();
    AskOnThread(inquiry, 1);
    // One that is silent is waited for as long as the other has nothing, and for a while when that lacks some.
    const auto areHere = [&] { return first.isHere && second.isHere; };
    inquiry->changed.wait(lock, [&] { return first.HasFiles() || second.HasFiles() || areHere(); });
    // Counts from when the place still awaited was asked. If the first is silent from 0 and the
    // second, asked at 3, has files at 4, the wait ends at 10 seconds at the latest.
    inquiry->changed.wait_until(lock, (first.isHere ? secondAsked : firstAsked) + LongPatience,
        [&] { return areHere() || first.missing == 0 || second.missing == 0; });
    if (!second.isHere)
        sentrel::CDeviceWork::TellSilent(places.back().userId);
    // Looks at the order in places, which may have been swapped, to tell device from server.
    if (!first.HasFiles() && !second.HasFiles())
        return places.front().IsOnServer() ? TellNone(second, first) : TellNone(first, second);
    std::optional<Recordings> found = inquiry->Combine();
    // The place without files, or the second if both have some; then it has recordings and no
    // silence is noted.
    const std::size_t other = first.HasFiles() ? 1 : 0;
    const Answer& answer = inquiry->answers[other];
    if (!answer.recordings)
        NoteSilence(*found, begin, end, inquiry->asked,
            places[other].IsOnServer() && media::IsAway(answer.error) ? ServerSilent : answer.error);
    return found;
}

std::optional<Recordings> CRecordingFinder::FindElsewhere(std::int64_t begin, std::int64_t end) const
{
    // Needs at least one server, which Find has checked, as Combine starts from the first answer.
    const auto inquiry = std::make_shared<Inquiry>(m_otherServers, begin, end);
    for (std::size_t i = 0; i < m_otherServers.size(); ++i)
        AskOnThread(inquiry, i);
    std::unique_lock lock(inquiry->mutex);
    const std::vector<Answer>& answers = inquiry->answers;
    // All are asked at once and share one time limit; a single place that lacks nothing ends the
    // wait early. Those still silent add nothing to the result.
    inquiry->changed.wait_for(lock, LongPatience, [&] {
        return std::ranges::all_of(answers, &Answer::isHere) || std::ranges::count(answers, 0, &Answer::missing) > 0;
    });
    return inquiry->Combine();
}

} // namespace Replora
