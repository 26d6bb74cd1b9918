// What a device can do, its documents say.

#include "platform/talviksdk/TalvikRecordings.h"

#include "platform/talviksdk/site/Abilities.h"
#include "platform/talviksdk/site/Call.h"
#include "platform/talviksdk/site/ChannelSource.h"
#include "platform/talviksdk/site/MovementSearch.h"
#include "platform/talviksdk/site/Recordings.h"
#include "platform/talviksdk/site/Tags.h"

#include <QDateTime>

using site::Call;
using site::Skill;

namespace {

// What remains of a request after its checks: where the pictures come from, and the files to
// search.
struct Recorded {
    site::ChannelSource source;
    std::vector<TALV_RECORDING> files; // that reach into the range
};

// None when the call has failed.
std::optional<Recorded> FindRecorded(
    Call& call, int channel, int64_t begin, int64_t end, Skill skill, bool argumentsFit)
{
    if (!call)
        return std::nullopt;
    Recorded recorded{site::FindSource(call.TheSite(), call.TheDevice(), channel), {}};
    // Support is checked before the arguments: a device without the skill answers not supported
    // even when the range is wrong too.
    if (!recorded.source.camera || !site::Can(call->What(), skill)) {
        call.Fail(TALV_ERROR_NOT_SUPPORTED);
        return std::nullopt;
    }
    // Equal ends pass. TALV_ChangeTag relies on it with its range of 0 to 0.
    if (!argumentsFit || begin > end) {
        call.Fail(TALV_ERROR_REFUSED);
        return std::nullopt;
    }
    // While this is false the list stays empty, and the search still succeeds.
    if (site::IsRecordingOn(*call.TheDevice(), channel))
        recorded.files = site::FindRecordings(*recorded.source.camera, begin, end, QDateTime::currentSecsSinceEpoch());
    return recorded;
}

} // namespace

bool TALV_FindEventRecordings(int userId, int channel, int64_t begin, int64_t end, std::vector<TALV_RECORDING>* files)
{
    constexpr int Motion = 2, Alarm = 3;
    Call call("FindEventRecordings", userId, {.channel = channel});
    // The pointer itself is the argument check: null turns into false, and the call is refused
    // before anything is written through it.
    std::optional<Recorded> recorded = FindRecorded(call, channel, begin, end, Skill::EventSearch, files);
    if (!recorded)
        return false;
    *files = std::move(recorded->files);
    // Files of kinds 1, 2 and 3 would leave those of 2 and 3.
    std::erase_if(*files, [](const TALV_RECORDING& file) { return file.kind != Motion && file.kind != Alarm; });
    return true;
}

// No cash machine stands at the site, so no card was ever read.
bool TALV_FindCardRecordings(
    int userId, int channel, const std::string&, int64_t begin, int64_t end, std::vector<TALV_RECORDING>* files)
{
    Call call("FindCardRecordings", userId, {.channel = channel});
    if (!FindRecorded(call, channel, begin, end, Skill::CardSearch, files))
        return false;
    // A list that the caller uses again must not keep the files of an earlier search.
    files->clear();
    return true;
}

bool TALV_FindMovement(int userId, int channel, int64_t begin, int64_t end, const TALV_MOVEMENT_AREA& area,
    std::vector<TALV_RECORDING>* parts)
{
    Call call("FindMovement", userId, {.channel = channel});
    // A line goes before a region, and a region before the cells. An area with both a line and a
    // region thus needs only the skill for lines.
    const Skill skill = !area.line.empty() ? Skill::LineSearch
        : !area.region.empty()             ? Skill::RegionSearch
                                           : Skill::MovementSearch;
    const std::optional<Recorded> recorded = FindRecorded(call, channel, begin, end, skill, parts);
    if (!recorded)
        return false;
    // From here on the search works with what is in recorded. Code added below must not use the
    // site's tables, as the lock is gone.
    call.Unlock();
    const auto& [device, camera] = recorded->source;
    *parts = site::FindMovement(device->What(), *camera, recorded->files, begin, end, area);
    return true;
}

bool TALV_FindTags(int userId, int channel, int64_t begin, int64_t end, std::vector<TALV_TAG>* tags)
{
    Call call("FindTags", userId, {.channel = channel});
    // Only the checks of FindRecorded matter here; the files it finds are not used.
    if (!FindRecorded(call, channel, begin, end, Skill::Tags, tags))
        return false;
    *tags = site::Tags(*call.TheDevice(), channel).Find(begin, end);
    return true;
}

bool TALV_ChangeTag(int userId, int channel, const TALV_TAG* before, const TALV_TAG* after)
{
    Call call("ChangeTag", userId, {.channel = channel});
    // A change has no range, so 0 to 0 just gets past the range check. Without both tags there is
    // nothing to change, and the call is refused.
    return FindRecorded(call, channel, 0, 0, Skill::Tags, before || after)
        && call.Check(site::Tags(*call.TheDevice(), channel).Change(before, after));
}
