#include "CapabilitySet/VideoPicAbility.h"

#include "CapabilitySet/private/AbilityRequest.h"
#include "CapabilitySet/private/Document.h"
#include "CapabilitySet/private/ElementReader.h"

namespace CapabilitySet {

void EnabledOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("enabled", TextFlag{enabled});
}

void OSDOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(ChannelName, Week, OSDType, OSDAttrib, OSDHourType, FontSize));
}

void VILostDetectionOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(alarmTime, alarmHandleType, trigAlarmOut));
}

void AreaSizeOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(AreaX, AreaY));
}

void MaskAreaOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(id, PAL, NTSC));
}

void HideDetectionOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(HideAreaNum, HideArea, sensitivity, alarmTime, alarmHandleType, trigAlarmOut));
}

void PrivacyMaskOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(PrivacyMaskAreaNum, PrivacyMaskArea));
}

void VideoInputEffectOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(mode, bright, contrast, saturation, hue, sharpness, denoising, NotSupport));
}

void LogoOverlayOfVPA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(logoFormat, logoWidth, logoHeight));
}

bool VideoPicAbility::Parse(const std::string& text)
{
    const CDocument document(text, "VideoPicAbility");
    CElementReader in(document.GetFirst(), valid);
    in.Read(FIELDS(
        channelNO, OSD, MotionDetection, VILostDetection, HideDetection, PrivacyMask, VideoInputEffect, LogoOverlay));
    return document.IsUsable();
}

bool VideoPicAbility::GetVideoPicAbility(
    VideoPicAbility& record, unsigned& error, int userId, int channel, const std::string& extraElement)
{
    error = 0;
    return Fetch({.record = "VideoPicAbility", .type = 14}, userId,
        MakeRequest("VideoPicAbility", "channelNO", std::to_string(channel), extraElement), record, error);
}

} // namespace CapabilitySet
