/*
 * Answers two stateless questions: whether an error code is in a fixed list, and whether a
 * camera's device can search by ATM data.
 */
#include "SentrelPlayWindow/playback/controller/PlaybackAbilityManager.h"

#include "api/Groups.h"
#include "CapabilitySet/RecordAbility.h"

#include <algorithm>

namespace SentrelPlayWindow {

bool CPlaybackAbilityManager::IsListedErrorCode(int code)
{
    // Must stay in ascending order, or the binary search misses codes.
    constexpr int Listed[] = {2, 18, 61, 66, 67, 87, 88, 93, 94, 171, 172, 2020, 2501, 2502, 2503, 2504};
    return std::ranges::binary_search(Listed, code);
}

bool CPlaybackAbilityManager::IsSupportFindWithATMCond(const sentrel::ICamera* camera)
{
    CapabilitySet::RecordAbility record;
    unsigned error = 0;
    // The checks run left to right, so a null or logged-out camera gives false without asking the
    // device.
    return camera && camera->GetUserID() != -1
        && CapabilitySet::RecordAbility::GetRecordAbility(record, error, camera->GetUserID()) && record.findWithATMCond;
}

} // namespace SentrelPlayWindow
