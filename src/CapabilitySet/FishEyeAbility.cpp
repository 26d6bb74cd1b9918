#include "CapabilitySet/FishEyeAbility.h"

#include "CapabilitySet/private/AbilityRequest.h"
#include "CapabilitySet/private/Document.h"
#include "CapabilitySet/private/ElementReader.h"

namespace CapabilitySet {

void NeedRebootOfFEA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("RealTimeOutputChange", TextFlag{RealTimeOutputChange, "1"});
}

void MotionDetectTrackOfFEA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(trackMode));
}

bool FishEyeAbility::Parse(const std::string& text)
{
    const CDocument document(text, "FishEyeAbility");
    CElementReader in(document.GetFirst(), valid);
    in.Read(FIELDS(channelNO, correctMode, mountType, streamOutputMode, realTimeOutput, NeedReboot, MotionDetectTrack));
    return document.IsUsable();
}

bool FishEyeAbility::GetFishEyeAbility(
    FishEyeAbility& record, unsigned& error, int userId, unsigned channel, const std::string& extraElement)
{
    error = 0;
    return Fetch({.record = "FishEyeAbility", .type = 1792, .step = 16384, .maximum = 16384000}, userId,
        MakeRequest("FishEyeIPCAbility", "channelNO", std::to_string(channel), extraElement), record, error);
}

} // namespace CapabilitySet
