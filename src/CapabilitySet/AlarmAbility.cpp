#include "CapabilitySet/AlarmAbility.h"

#include "CapabilitySet/BasicCapability.h"
#include "CapabilitySet/private/AbilityRequest.h"
#include "CapabilitySet/private/Document.h"
#include "CapabilitySet/private/ElementReader.h"

#include <algorithm>

namespace CapabilitySet {

namespace {

// A device that offers a choice is not switched on by it.
void ReadEnabled(CElementReader& in, bool& enabled)
{
    OptElement<std::string> words;
    in.Read("enabled", words);
    if (words.options.size() == 1)
        enabled = words.options.front() == "true";
}

bool CanUploadByFtp(int userId)
{
    BasicCapability device;
    unsigned error = 0;
    return userId != -1 && BasicCapability::GetBasicCapability(device, error, userId)
        && device.SoftwareCapability.UploadFTP;
}

void ReadHandleTypes(CElementReader& in, std::vector<AlarmHandleType::HandleType>& codes, int userId)
{
    OptElement<std::string> words;
    in.Read("alarmHandleType", words);
    AppendCodes(codes, words.options);
    const bool isListed = std::ranges::count(codes, AlarmHandleType::uploadftp) > 0;
    if (words.supported && !isListed && CanUploadByFtp(userId))
        codes.push_back(AlarmHandleType::uploadftp);
}

template <class Part> void ReadPart(CElementReader& in, const char* name, Part& part, int userId)
{
    if (const Node element = in.Take(name))
        part.Parse(CElementReader::GetFirstChild(element), userId);
    in.SetValid(part.valid);
}

} // namespace

void PIRAlarmOfAA::Parse(Node first, int userId)
{
    CElementReader in(first, valid);
    ReadEnabled(in, enabled);
    if (const Node element = in.Take("alarmTime")) {
        hasAlarmTime = ReadElement(element, alarmTime);
        in.SetValid(true);
    }
    ReadHandleTypes(in, alarmHandleType, userId);
}

void WirelessAlarmOfAA::Parse(Node first, int userId)
{
    CElementReader in(first, valid);
    ReadEnabled(in, enabled);
    in.Read(FIELDS(wirelessAlarmID));
    ReadHandleTypes(in, alarmHandleType, userId);
}

void CallHelpAlarmOfAA::Parse(Node first, int userId)
{
    CElementReader in(first, valid);
    ReadEnabled(in, enabled);
    ReadHandleTypes(in, alarmHandleType, userId);
}

void ChannelEntryOfAA::Parse(Node first, int userId)
{
    CElementReader in(first, valid);
    if (const Node element = in.Take("channelID"))
        ReadElement(element, channelID); // a number alone describes nothing
    ReadPart(in, "PIRAlarm", PIRAlarm, userId);
    ReadPart(in, "wirelessAlarm", wirelessAlarm, userId);
    ReadPart(in, "CallHelpAlarm", CallHelpAlarm, userId);
}

bool AlarmAbility::Parse(const std::string& text, int userId)
{
    const CDocument document(text, "AlarmAbility");
    CElementReader in(document.GetFirst(), valid);
    ReadPart(in, "channelEntry", channelEntry, userId);
    return document.IsUsable();
}

bool AlarmAbility::GetAlarmAbility(AlarmAbility& record, unsigned& error, int userId, unsigned channel)
{
    error = 0;
    const AbilityRequest request{.record = "AlarmAbility", .type = 10, .report = AbilityRequest::OnlyWhenTooLong};
    const std::string text = MakeRequest("AlarmAbility", "channelID", std::to_string(channel));
    if (!Fetch(request, userId, text, record, error, userId))
        return false;
    if (record.valid)
        return true;
    record = {};
    error = TALV_ERROR_NOT_SUPPORTED;
    return false;
}

} // namespace CapabilitySet
