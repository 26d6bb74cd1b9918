/*
 * Plays a camera's recordings from several places as one run of pictures. ReadPicture finds the
 * file that holds the asked time, closes the stream where the place or the conversion has changed,
 * and reads the image. After a failure, PassOver asks the other places for the same stretch,
 * PutInPlace weaves what they have into m_files, and FindTime picks the next time from there.
 * m_refusing, m_lost and m_hasSent carry what is known of the places from call to call.
 */
#include "platform/replora/RecordingSource.h"

#include "platform/media/DeviceAnswer.h"
#include "platform/replora/RecordingPart.h"

namespace Replora {

using media::Direction;
using media::PictureInterval;
using media::Second;
using media::Time;

// The first that reaches beyond this time.
static auto FindNext(const std::vector<CPlaybackFile>& files, Time time)
{
    return std::ranges::find_if(files, [time](const CPlaybackFile& file) { return time < file.GetEndTime() * Second; });
}

std::optional<Time> FindRecordedTime(const std::vector<CPlaybackFile>& files, Time time, Direction direction)
{
    // With files of 10 to 20 s and 30 to 40 s, 25 s gives 30 s forward, and 20 s less one picture
    // interval backward. At exactly 20 s the first file has already ended, so the answers are the
    // same.
    const auto next = FindNext(files, time);
    if (next != files.end() && (direction == Direction::Forward || time >= next->GetStartTime() * Second))
        return std::max(time, next->GetStartTime() * Second);
    if (direction == Direction::Backward && next != files.begin())
        return std::prev(next)->GetEndTime() * Second - PictureInterval;
    return std::nullopt;
}

// There must be at least one file. The place is read from the first one before the list is moved
// away, which holds because m_place is declared before m_files.
CRecordingSource::CRecordingSource(const sentrel::ICamera& camera, std::vector<CPlaybackFile> files)
    : CCameraStream(camera, 0)
    , m_camera(camera)
    , m_place(files.front().GetPlace())
    , m_files(std::move(files))
    , m_finder(camera)
{
}

int CRecordingSource::GetUserID() const
{
    return m_place.GetUserID(m_camera);
}

// A storage server is reached directly: the camera's stream-media server is for its own device.
std::optional<media::CCameraStream::Origin> CRecordingSource::FindOrigin()
{
    std::optional<Origin> origin;
    if (!m_place.IsOnServer())
        origin = CCameraStream::FindOrigin();
    else if (m_place.Renew(m_camera))
        origin = {m_place.userId, m_place.channel, {m_camera.GetProtocolType()}};
    if (origin)
        origin->conversion = m_openedFor;
    return origin;
}

void CRecordingSource::SetConversion(const Conversion& conversion)
{
    const std::scoped_lock lock(m_mutex);
    m_conversion = conversion;
}

CRecordingSource::Conversion CRecordingSource::GetConversion() const
{
    const std::scoped_lock lock(m_mutex);
    return m_conversion;
}

std::optional<Time> CRecordingSource::FindTime(Time time, Direction direction)
{
    if (m_refusing.empty())
        return FindRecordedTime(m_files, time, direction);
    std::vector<CPlaybackFile> files = m_files;
    std::erase_if(files, [this](const CPlaybackFile& file) { return IsAmong(m_refusing, file.GetPlace()); });
    return FindRecordedTime(files, time, direction);
}

// The time of the picture that is shown then. Each second begins with one, and so does each file.
static Time PictureTime(Time time, Time interval)
{
    // With an interval of 0.4 s, 10.9 s gives 10.8 s: the 0.9 s past the full second leave 0.1 s
    // over.
    return time - time % Second % interval;
}

Time CRecordingSource::StepFrom(Time picture, Direction direction)
{
    const Time interval = GetConversion().interval, shown = PictureTime(picture, interval);
    // The step forward is rounded again, so with 0.4 s it goes from 10.8 s to 11.0 s, not to 11.2
    // s. Backward, one unit less falls into the picture before.
    return PictureTime(direction == Direction::Forward ? shown + interval : shown - 1, interval);
}

bool CRecordingSource::ReadPicture(Time time, media::Picture* picture)
{
    const Conversion conversion = GetConversion();
    picture->time = PictureTime(time, conversion.interval);
    const auto file = FindNext(m_files, time);
    const bool isElsewhere = file != m_files.end() && !file->GetPlace().IsSameAs(m_place);
    picture->wasAwaited = isElsewhere;
    if (isElsewhere) {
        m_place = file->GetPlace();
        m_hasSent = (m_hasSent && !m_refusing.empty()) || IsAmong(m_lost, m_place); // a place that was left is no seam
    }
    // The exchange stands first so that it runs also where the place has changed: FindOrigin takes
    // m_openedFor and m_place at the next opening.
    if (std::exchange(m_openedFor, conversion.byDevice) != conversion.byDevice || isElsewhere)
        Close();
    if (!ReadImage(picture->time, &picture->image))
        return false;
    m_hasSent = true;
    m_refusing.clear();
    std::erase_if(m_lost, [this](const RecordingPlace& place) { return place.IsSameAs(m_place); });
    return true;
}

media::IPictureSource::Passage CRecordingSource::PassOver(Time time, Direction direction)
{
    const bool isKeyWrong = Rivet::Error::GetLastError() == media::DeviceError(TALV_ERROR_STREAM_KEY);
    const bool isConverted = m_openedFor.has_value();
    if (!isKeyWrong && !isConverted && !IsAbandoned() && !IsAmong(m_refusing, m_place)) {
        // Taken before the place joins m_refusing, since FindTime leaves out the files of those
        // places from then on.
        const Time lost = FindTime(time, direction).value_or(time);
        m_refusing.push_back(m_place);
        const CRecordingFinder finder = m_finder.Without(m_refusing, m_camera);
        if (const auto others = finder.Find(m_files.front().GetStartTime(), m_files.back().GetEndTime()))
            PutInPlace(others->files);
        const std::optional<Time> next = FindTime(time, direction);
        // As long as m_hasSent is false, a jump of any length will do. After that, the next time
        // must lie within Seam seconds of the lost one.
        if (next && !m_hasSent)
            return Passage::Leap;
        if (next && std::abs(*next - lost) <= Seam * Second) {
            m_lost.push_back(m_place);
            return Passage::Seam;
        }
    }
    m_refusing.clear();
    return Passage::None;
}

// What the others have takes the place of the present place's recordings, which keeps the rest.
void CRecordingSource::PutInPlace(const std::vector<Recording>& others)
{
    std::vector<CPlaybackFile> files;
    const auto add = [&files](std::int64_t begin, std::int64_t end, const RecordingPlace& place) {
        files.emplace_back(std::string(), begin, end, 0, 0, place);
    };
    // A file of 0 to 100 and another place's of 40 to 60 become 0 to 40, 40 to 60 and 60 to 100,
    // if each rest is longer than Seam; shorter rests are dropped. As "reached" only moves on, the
    // others must be in time order.
    for (const CPlaybackFile& file : m_files) {
        const std::int64_t end = file.GetEndTime();
        std::int64_t reached = file.GetStartTime();
        for (const Recording& other : others) {
            if (!file.GetPlace().IsSameAs(m_place) || !ReachesInto(other, reached, end))
                continue;
            if (other.begin - reached > Seam)
                add(reached, other.begin, m_place);
            add(std::max(reached, other.begin), std::min(other.end, end), other.place);
            reached = std::min(other.end, end);
        }
        if (reached == file.GetStartTime() || end - reached > Seam)
            add(reached, end, file.GetPlace());
    }
    m_files = std::move(files);
}

} // namespace Replora
