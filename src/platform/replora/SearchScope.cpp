/*
 * Settles where a search looks and which place it asks. A range of time starts with a finder,
 * which has yet to find the place; files found before bring their place with them. CanAsk has to
 * come first, because FindPlace and GetWhole rely on there being at least one span.
 */
#include "platform/replora/SearchScope.h"

#include "api/Groups.h"
#include "platform/common/Refuse.h"
#include "platform/media/DeviceAnswer.h"

#include <map>

namespace Replora {

CSearchScope::CSearchScope(const sentrel::ICamera& camera, std::int64_t begin, std::int64_t end)
    : m_camera(camera)
    , m_spans{{begin, end}}
    , m_place(CRecordingFinder(camera))
{
}

CSearchScope::CSearchScope(const sentrel::ICamera& camera, const std::vector<CPlaybackFile*>& files)
    : m_camera(camera)
    , m_place(CRecordingFinder(camera))
{
    std::map<const sentrel::IStorageServer*, std::int64_t> seconds; // of each place; fewer fill the gaps of the other
    // Below zero, so that even a file without length, such as a tag's row, sets the place.
    std::int64_t most = -1;
    for (const CPlaybackFile* file : files) {
        if (!file->IsOf(camera))
            continue;
        const RecordingPlace& place = file->GetPlace();
        // Null stands for the camera's own device. With 50 s on a server and two files of 30 s on
        // the device, the device wins with 60 s.
        std::int64_t& ofPlace = seconds[place.server ? place.server->server : nullptr];
        ofPlace += file->GetEndTime() - file->GetStartTime();
        if (ofPlace > most) {
            most = ofPlace;
            m_place = place;
        }
        m_spans.push_back({file->GetStartTime(), file->GetEndTime()});
    }
    std::ranges::sort(m_spans, {}, &Span::begin);
}

bool CSearchScope::CanAsk() const
{
    if (m_spans.empty() || std::ranges::any_of(m_spans, [](const Span& span) { return span.begin > span.end; }))
        return sentrel::Refuse(sentrel::ErrorNo::NotAllowed);
    if (const auto* finder = std::get_if<CRecordingFinder>(&m_place))
        return finder->CanAsk();
    return std::get<RecordingPlace>(m_place).GetUserID(m_camera) != -1
        || media::RefuseAsDevice(TALV_ERROR_NOT_LOGGED_IN);
}

bool CSearchScope::MayBeOnServer() const
{
    const auto* finder = std::get_if<CRecordingFinder>(&m_place);
    return finder ? finder->HasServer() : std::get<RecordingPlace>(m_place).IsOnServer();
}

std::optional<RecordingPlace> CSearchScope::FindPlace() const
{
    if (const auto* finder = std::get_if<CRecordingFinder>(&m_place)) {
        const std::optional<Recordings> recordings = finder->Find(m_spans.front().begin, m_spans.front().end);
        return recordings ? std::optional(recordings->place) : std::nullopt;
    }
    // Renewed as a copy, since the scope itself is constant here.
    RecordingPlace place = std::get<RecordingPlace>(m_place);
    return place.Renew(m_camera) ? std::optional(place) : std::nullopt;
}

CSearchScope::Span CSearchScope::GetWhole() const
{
    // The span that begins last need not end last: 10 to 50 and 20 to 30 give 10 to 50.
    return {m_spans.front().begin, std::ranges::max(m_spans, {}, &Span::end).end};
}

} // namespace Replora
