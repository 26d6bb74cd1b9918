#pragma once

#include <cstdint>

namespace sentrel {

// How the client reacts to one kind of event of one camera, alarm input or device.
// Compared and handed over as a block, so the gap between the flags and the id is a member of its own.
struct ClientLinkageParam {
    bool bAudioWarning = false;
    bool bEmailLinkage = false;
    bool bEMapAlarm = false;
    bool bAlarmAutoPreview = false;
    bool bExtraAction = false;
    std::uint8_t reserved[3] = {};
    std::int32_t nLinkCameraID = -1;

    ClientLinkageParam() = default;
    ClientLinkageParam(bool audio, bool email, bool emap, bool autoPreview, bool extra, std::int32_t linkCamera)
        : bAudioWarning(audio)
        , bEmailLinkage(email)
        , bEMapAlarm(emap)
        , bAlarmAutoPreview(autoPreview)
        , bExtraAction(extra)
        , nLinkCameraID(linkCamera)
    {
    }
};
static_assert(sizeof(ClientLinkageParam) == 12);

// Under which a linkage is kept. Alarm inputs know only AlarmInputEvent.
namespace ClientEvent {

enum : int {
    AlarmInputEvent = 0,
    Tamper = 10,
    Motion = 11,
    Pir = 12,
    VideoException = 13, // video loss
    VcaException = 15,
    FirstDeviceEvent = 20, // devices, subsystems, storage servers
    LastDeviceEvent = 29,
    LineCrossing = 100,
    Intrusion = 101,
    Audio = 102,
    Defocus = 103,
    Face = 104,
    SceneChange = 105,
    VideoQuality = 106,
    FirstCascadingEvent = 300,
    LastCascadingEvent = 308,
};

}

} // namespace sentrel
