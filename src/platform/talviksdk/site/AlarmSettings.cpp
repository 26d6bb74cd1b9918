/*
 * Decides from a device's records whether an alarm is reported. Apart from Always, the functions
 * pick a record type and a small test and hand both to Ask, which finds the record for the right
 * channel or input and applies the test. AskSensors adds a search through the entries of one such
 * record. The tests come down to IsOn. Nothing here keeps state or changes a record.
 */
#include "platform/talviksdk/site/AlarmSettings.h"

#include "api/records/AlarmPorts.h"
#include "api/records/AuxAlarms.h"
#include "api/records/Detections.h"
#include "api/records/Exceptions.h"
#include "api/records/PictureAlarms.h"

#include <algorithm>

namespace site::Reports {

namespace {

bool IsOn(std::uint32_t enabled, std::uint32_t handling)
{
    // Being enabled is not enough: if handling has other bits set but not Center, the answer is
    // false.
    return enabled != 0 && (handling & Handling::Center) != 0;
}

// Being generic lambdas, these two can be handed to Ask as values, whatever the type of the
// record.
constexpr auto IsPartOn = [](const auto& part) { return IsOn(part.enabled, part.handling); };
constexpr auto IsDetectionOn = [](const auto& record) { return IsOn(record.enabled, record.handle.handling); };

template <class Record> bool Ask(const AlarmSource& source, auto isOn)
{
    // For a record that is not numbered, source.number is ignored and the command's own device
    // channel is used. Get is called only after HasRecord has agreed. The result of FindRecordKind
    // is dereferenced, so Record must be a kind that it knows.
    const int number = Record::Commands.IsNumbered() ? source.number : Record::Commands.GetDeviceChannel();
    return !HasRecord(source.device.What(), *FindRecordKind(Record::Commands.get), number)
        || isOn(source.device.Get<Record>(number));
}

bool AskSensors(const AlarmSource& source, AuxAlarmEntryStruct::Type type, auto isOn)
{
    // One entry of the type that is on suffices. A record without such an entry answers false,
    // unlike a device without the record.
    return Ask<AuxAlarmCfgStruct>(source, [&](const AuxAlarmCfgStruct& record) {
        return std::ranges::any_of(
            record.entries, [&](const auto& entry) { return entry.type == type && isOn(entry); });
    });
}

} // namespace

bool Always(const AlarmSource&)
{
    return true;
}

bool Motion(const AlarmSource& source)
{
    return Ask<PictureAlarmCfgStruct>(source, [](const auto& record) { return IsPartOn(record.motion); });
}

bool VideoLoss(const AlarmSource& source)
{
    return Ask<PictureAlarmCfgStruct>(source, [](const auto& record) { return IsPartOn(record.videoLoss); });
}

bool Tampering(const AlarmSource& source)
{
    // Sensitivity takes the place of an enabling flag: 0 counts as off.
    return Ask<PictureAlarmCfgStruct>(
        source, [](const auto& record) { return IsOn(record.tampering.sensitivity, record.tampering.handling); });
}

bool Input(const AlarmSource& source)
{
    return Ask<AlarmInCfgStruct>(source, IsPartOn);
}

bool Pir(const AlarmSource& source)
{
    return AskSensors(source, AuxAlarmEntryStruct::Pir, [](const auto& entry) { return IsPartOn(entry.pir); });
}

bool Wireless(const AlarmSource& source)
{
    // The test is turned round: it looks for the asked sensor being off. An id that is not listed
    // therefore still reports, as long as the record has a Wireless entry.
    return AskSensors(source, AuxAlarmEntryStruct::Wireless, [&](const auto& entry) {
        return std::ranges::none_of(
            entry.wireless, [&](const auto& sensor) { return sensor.id == source.sensor && !IsPartOn(sensor); });
    });
}

bool CallHelp(const AlarmSource& source)
{
    return AskSensors(
        source, AuxAlarmEntryStruct::CallHelp, [](const auto& entry) { return IsPartOn(entry.callHelp); });
}

bool Vca(const AlarmSource& source)
{
    return Ask<VCADetectionParam>(source, IsDetectionOn);
}

bool Line(const AlarmSource& source)
{
    return Ask<TraversePlaneParam>(source, IsDetectionOn);
}

bool Region(const AlarmSource& source)
{
    return Ask<FieldDetectionParam>(source, IsDetectionOn);
}

bool Face(const AlarmSource& source)
{
    return Ask<FaceDetectParam>(source, IsDetectionOn);
}

bool Defocus(const AlarmSource& source)
{
    return Ask<DefocusParam>(source, IsDetectionOn);
}

bool SceneChange(const AlarmSource& source)
{
    return Ask<SceneChangeParam>(source, IsDetectionOn);
}

bool AudioLoss(const AlarmSource& source)
{
    return Ask<AudioExceptionParam>(source, IsDetectionOn);
}

bool AudioJump(const AlarmSource& source)
{
    // Shares the record and its handling with AudioLoss, but has an enabling flag of its own.
    return Ask<AudioExceptionParam>(
        source, [](const auto& record) { return IsOn(record.suddenChangeEnabled, record.handle.handling); });
}

bool HotPlug(const AlarmSource& source)
{
    return Ask<ExceptionCfgExStruct>(
        source, [](const auto& record) { return IsOn(record.hotPlugEnabled, record.hotPlug.handling); });
}

bool Temperature(const AlarmSource& source)
{
    return Ask<ExceptionCfgExStruct>(
        source, [](const auto& record) { return IsOn(record.temperatureEnabled, record.temperature.handling); });
}

bool ExceptionByCode(const Device& device, int code)
{
    // No enabling flag is read for exceptions; the handling alone decides. The code is the index
    // into the list and must lie within it.
    return Ask<ExceptionCfgStruct>(
        {device}, [code](const auto& record) { return IsOn(true, record.exceptions[code].handling); });
}

bool CascadeExceptionByCode(const Device& device, int code)
{
    // The codes count in a list of their own: 0 belongs to the fan alarm here, but to the full
    // disk in ExceptionByCode.
    return Ask<ExceptionCfgExStruct>(
        {device}, [code](const auto& record) { return IsOn(true, record.exceptions[code].handling); });
}

} // namespace site::Reports
