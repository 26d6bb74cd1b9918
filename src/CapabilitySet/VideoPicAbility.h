#pragma once

#include "CapabilitySet/MotionDetection.h"

namespace CapabilitySet {

struct EnabledOfVPA {
    bool valid = false;
    bool enabled = false;

    void Parse(Node first);
};

struct OSDOfVPA {
    bool valid = false;
    EnabledOfVPA ChannelName, Week;
    OptElement<std::string> OSDType;
    OptElement<int> OSDAttrib;
    OptElement<std::string> OSDHourType, FontSize;

    void Parse(Node first);
};

struct VILostDetectionOfVPA {
    bool valid = false;
    unsigned alarmTime = 0; // segments of a day's schedule
    OptElement<std::string> alarmHandleType;
    OptElement<int> trigAlarmOut;

    void Parse(Node first);
};

struct AreaSizeOfVPA {
    bool valid = false;
    MinMaxElement AreaX, AreaY;

    void Parse(Node first);
};

struct MaskAreaOfVPA {
    bool valid = false;
    unsigned id = 0;
    AreaSizeOfVPA PAL, NTSC;

    void Parse(Node first);
};

struct HideDetectionOfVPA {
    bool valid = false;
    unsigned HideAreaNum = 0;
    MaskAreaOfVPA HideArea;
    OptElement<std::string> sensitivity;
    unsigned alarmTime = 0; // segments of a day's schedule
    OptElement<std::string> alarmHandleType;
    OptElement<int> trigAlarmOut;

    void Parse(Node first);
};

struct PrivacyMaskOfVPA {
    bool valid = false;
    unsigned PrivacyMaskAreaNum = 0;
    MaskAreaOfVPA PrivacyMaskArea;

    void Parse(Node first);
};

struct VideoInputEffectOfVPA {
    bool valid = false;
    OptElement<std::string> mode;
    MinMaxElement bright, contrast, saturation, hue, sharpness, denoising;
    OptElement<std::string> NotSupport;

    void Parse(Node first);
};

struct LogoOverlayOfVPA {
    bool valid = false;
    OptElement<std::string> logoFormat;
    MinMaxElement logoWidth, logoHeight;

    void Parse(Node first);
};

// What one channel offers around its picture.
struct VideoPicAbility {
    bool valid = false;
    unsigned channelNO = 0;
    OSDOfVPA OSD;
    MotionDetectionOfVPA MotionDetection;
    VILostDetectionOfVPA VILostDetection;
    HideDetectionOfVPA HideDetection;
    PrivacyMaskOfVPA PrivacyMask;
    VideoInputEffectOfVPA VideoInputEffect;
    LogoOverlayOfVPA LogoOverlay;

    VideoPicAbility() = default;
    explicit VideoPicAbility(const std::string& text) { Parse(text); }
    // False when the text is no such document; the record then stays as it was.
    bool Parse(const std::string& text);

    // Asks the device, with one more empty element in the request when a name is given. Blocks; the record is empty
    // after a failure.
    static bool GetVideoPicAbility(
        VideoPicAbility& record, unsigned& error, int userId, int channel, const std::string& extraElement);
};

} // namespace CapabilitySet
