#pragma once

#include "CapabilitySet/Codes.h"
#include "CapabilitySet/Elements.h"

namespace CapabilitySet {

struct NeedRebootOfFEA {
    bool valid = false;
    bool RealTimeOutputChange = false;

    void Parse(Node first);
};

struct MotionDetectTrackOfFEA {
    bool valid = false;
    OptElement<std::string> trackMode;

    void Parse(Node first);
};

// A channel for which this record is valid is a fisheye camera.
struct FishEyeAbility {
    bool valid = false;
    unsigned channelNO = 0;
    std::vector<CorrectMode> correctMode;
    std::vector<MountType> mountType;
    OptElement<int> streamOutputMode;
    OptElement<std::string> realTimeOutput;
    NeedRebootOfFEA NeedReboot;
    MotionDetectTrackOfFEA MotionDetectTrack;

    FishEyeAbility() = default;
    explicit FishEyeAbility(const std::string& text) { Parse(text); }
    // False when the text is no such document; the record then stays as it was.
    bool Parse(const std::string& text);

    // Asks the device, with one more empty element in the request when a name is given. Blocks; the record is empty
    // after a failure.
    static bool GetFishEyeAbility(
        FishEyeAbility& record, unsigned& error, int userId, unsigned channel, const std::string& extraElement);
};

} // namespace CapabilitySet
