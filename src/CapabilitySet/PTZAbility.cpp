#include "CapabilitySet/PTZAbility.h"

#include "CapabilitySet/private/AbilityRequest.h"
#include "CapabilitySet/private/Document.h"
#include "CapabilitySet/private/ElementReader.h"

namespace CapabilitySet {

void PTZControl::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(controlType));
}

void Patrol::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(patrolNum, presetNum, dwellTime, speed));
}

void Preset::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(presetNum, nameLen, specialNo));
}

void PTZZoomIn::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("enabled", TextFlag{enabled});
}

void Pattern::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(operateType, patternID));
}

void ParkAction::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(parkTime, actionType, patrolID, presetID, patternID));
}

void SchduleTask::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(enable, maxTimeNum, parkTime, actionType, patrolID, presetID, patternID, auxoutput));
}

void WiperContinueWorkParam::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(workTimeIntervalUnit, workTimeInterval, continueWorkTimeUnit, continueWorkTime));
}

void WiperCfg::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(wiperWorkMode, WiperContinueWorkParam));
}

bool PTZAbility::Parse(const std::string& text)
{
    const CDocument document(text, "PTZAbility");
    CElementReader in(document.GetFirst(), valid);
    in.Read(FIELDS(
        channelNO, PTZControl, Patrol, Preset, PTZZoomIn, Pattern, ParkAction, SchduleTask, WiperCfg, WiperStatus));
    return document.IsUsable();
}

bool PTZAbility::GetPTZAbility(PTZAbility& record, unsigned& error, int userId, int channel)
{
    const AbilityRequest request{.record = "PTZAbility",
        .type = 17,
        .step = 1024,
        .maximum = 1024000,
        .oldCodes = false,
        .report = AbilityRequest::DebugOnly};
    const std::string number = channel < 0 ? "0xff" : std::to_string(channel); // 0xff is the device itself
    return Fetch(request, userId, MakeRequest("PTZAbility", "channelNO", number), record, error);
}

} // namespace CapabilitySet
