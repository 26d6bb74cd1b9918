/*
 * Makes the records that a device answers with before any has been stored. Filled ties a record
 * type to the Fill overload for it: the bytes handed in become a struct, Fill sets its fields from
 * a Place, and the struct is copied back. A Place joins the device's description with a number,
 * and Fill reads nothing else, so the same description gives the same values at each run. Helpers
 * shared by the overloads give alarms, detections and schedules their common values, and
 * FilledRecordKinds hands out the table.
 */
#include "platform/talviksdk/site/Records.h"

// Padding would be lost when a record is copied. All records pass here.
#pragma GCC diagnostic push
#pragma GCC diagnostic error "-Wpadded"
#include "api/records/AlarmPorts.h"
#include "api/records/AuxAlarms.h"
#include "api/records/Channels.h"
#include "api/records/Detections.h"
#include "api/records/Device.h"
#include "api/records/Exceptions.h"
#include "api/records/PictureAlarms.h"
#include "api/records/Recording.h"
#include "api/records/StreamSources.h"
#pragma GCC diagnostic pop

#include <algorithm>

namespace site {

namespace {

constexpr std::uint32_t UsualHandling = Handling::Monitor | Handling::Center | Handling::Picture;
constexpr std::uint8_t Middling = 50;
constexpr ScheduleSegmentStruct WholeDay{0, 0, 24, 0};

// Whose record it is.
struct Place {
    const Description& device;
    int number; // of the channel, input, output or group

    // Only for a number that belongs to a camera; for others FindCamera gives null.
    const Camera& TheCamera() const { return *device.FindCamera(number); }
    // Even channels are armed on workdays only and odd ones at any time, so a device with several
    // channels shows both: 33 is armed all week, 34 from Monday to Friday.
    bool KeepsWorkdays() const { return number % 2 == 0; }
};

template <std::size_t Width> void SetText(char (&field)[Width], const std::string& text)
{
    const QByteArray gbk = ToGbk(text);
    // The whole field is cleared first, so no old bytes stay behind a shorter text. A text that
    // fills the field has no zero at its end; readers go by the width, as NameOf does.
    std::ranges::fill(field, 0);
    std::copy_n(gbk.constData(), std::min(Width, std::size_t(gbk.size())), field);
}

// Monday to Friday 07:30 to 18:15, or at any time.
ArmWeek MakeArmWeek(bool workdays = false)
{
    // Days and segments that are not set below stay empty. With workdays these are days 5 and 6,
    // and for each day all segments but the first.
    ArmWeek week{};
    for (std::size_t day = 0; day < (workdays ? 5 : week.size()); ++day)
        week[day][0] = workdays ? ScheduleSegmentStruct{7, 30, 18, 15} : WholeDay;
    return week;
}

RecordWeek MakeRecordWeek(bool workdays = false)
{
    const ArmWeek armed = MakeArmWeek(workdays);
    RecordWeek week{};
    for (std::size_t day = 0; day < week.size(); ++day)
        week[day][0].time = armed[day][0];
    return week;
}

// The device

template <class Record> void FillCounts(Record& record, const Description& device)
{
    SetText(record.name, device.name);
    // Only ports of the device itself; those of IP devices are in IPAlarmInCfgStruct and
    // IPAlarmOutCfgStruct.
    record.alarmInputs = device.CountLocal(device.inputs);
    record.alarmOutputs = device.CountLocal(device.outputs);
    record.ipChannels = device.CountCameras(Camera::Ip);
}

void Fill(DeviceCfgStruct& record, Place place)
{
    FillCounts(record, place.device);
}

void Fill(DeviceCfgExStruct& record, Place place)
{
    FillCounts(record, place.device);
    record.analogChannels = place.device.CountCameras(Camera::Analog);
    record.firstChannel = 1;
    record.typeCode = place.device.typeCode;
}

void Fill(VideoOutCfgStruct& record, Place place)
{
    record.ntsc = place.device.ntsc;
}

void Fill(HolidayTableStruct& record, Place place)
{
    for (HolidayEntryStruct& holiday : record.holidays)
        holiday.enabled = 0;
    record.holidays[0].enabled = place.device.holiday;
}

// Serves the holiday schedules of alarm inputs, alarm outputs and picture alarms as well, which
// have no overload of their own.
void Fill(HolidayScheduleStruct& record, Place)
{
    record.day = {WholeDay};
}

// Channels

void FillIpDevice(IPDeviceEntryStruct& entry, const Description& device, int id)
{
    entry.enabled = 1;
    SetText(entry.userName, device.user);
    SetText(entry.password, device.password);
    // The id is spread over the last two numbers so that the last stays below 256: id 300 gives 21
    // and 44.
    SetText(entry.address, "192.168." + std::to_string(20 + id / 256) + "." + std::to_string(id % 256));
    entry.port = 8000;
}

// Channel 1 of an IP device; id 0 is none.
void FillIpStream(IPStreamEntryStruct& entry, int id)
{
    entry.kind = 0;
    entry.enabled = id != 0;
    // Split in the same way: id 300 is 44 here and 1 in deviceIdHigh.
    entry.deviceIdLow = id % 256;
    entry.channel = id != 0;
    entry.deviceIdHigh = id / 256;
}

void Fill(IPChannelCfgStruct& record, Place place)
{
    constexpr int Slots = std::extent_v<decltype(record.streams)>;
    const Description& device = place.device;
    record.groups = device.groups;
    record.firstIpChannel = device.FirstIpChannel();
    for (int slot = 0; slot < Slots; ++slot) {
        std::memset(&record.devices[slot], 0, offsetof(IPDeviceEntryStruct, other2));
        FillIpStream(record.streams[slot], 0);
    }
    // On these servers the ids of IP devices run on from group to group; elsewhere each group
    // starts again at 1.
    const bool countsOn = device.kind == Description::Storage && device.typeCode != StorageServerType::Plain;
    const int before = countsOn ? Slots * place.number : 0;
    // Here id counts within the group and picks the entry, while the stream gets the id with those
    // of earlier groups added. Where ids run on and a group has 64 slots, id 1 of group 1 is entry
    // 0 and is stored as 65.
    const auto fill = [&](int slot, int id) {
        FillIpDevice(record.devices[id - 1], device, before + id);
        FillIpStream(record.streams[slot], before + id);
    };
    // With 100 slots in use and 64 to a group, group 0 fills 64 and group 1 the other 36; for
    // group 2 the number is negative and nothing is filled.
    for (int slot = 0; slot < std::min(device.usedSlots - Slots * place.number, Slots); ++slot)
        fill(slot, slot + 1);
    // Comes after the used slots, so that a camera's own IP device replaces what was put there.
    // With 64 slots, slot 70 is place 6 of group 1.
    for (const Camera& camera : device.cameras) {
        // The kind must be tested as well: the slot of other cameras is -1, which divided by Slots
        // gives 0 and would pass for group 0.
        if (camera.kind == Camera::Ip && camera.slot / Slots == place.number)
            fill(camera.slot % Slots, camera.ipDevice);
    }
}

void Fill(FisheyeCfgStruct& record, Place)
{
    record.mount = 0;
}

// Alarm inputs and outputs, and the sensors of cameras

void FillIpPorts(std::span<IPAlarmEntryStruct> entries, const std::vector<Port>& ports)
{
    for (IPAlarmEntryStruct& entry : entries)
        entry.ipDeviceId = entry.number = 0;
    for (const Port& port : ports) {
        if (port.ipDevice == 0)
            continue;
        // Placed by number, not by order in the list: counted from 32, port 35 is entry 3, and a
        // gap in the numbers leaves an empty entry.
        IPAlarmEntryStruct& entry = entries[port.number - FirstIpAlarmPort];
        entry.ipDeviceId = port.ipDevice;
        entry.number = port.ipNumber;
    }
}

void Fill(IPAlarmInCfgStruct& record, Place place)
{
    FillIpPorts(record.inputs, place.device.inputs);
}

void Fill(IPAlarmOutCfgStruct& record, Place place)
{
    FillIpPorts(record.outputs, place.device.outputs);
}

template <class Sensor> void FillSensor(Sensor& sensor)
{
    sensor.enabled = 1;
    sensor.handling = UsualHandling;
    sensor.outputs = {};
    sensor.channels = {};
}

void Fill(AlarmInCfgStruct& record, Place place)
{
    FillSensor(record);
    // The number must be that of an input. MakeDeviceInfo reads the name back from here.
    SetText(record.name, place.device.FindInput(place.number)->name);
    record.normallyClosed = 0;
    record.schedule = MakeArmWeek();
}

void FillWireless(AuxAlarmEntryStruct& entry, const Camera& camera)
{
    // AddSensors lists the same number of wireless sensors; change both together.
    constexpr int Fitted = 2;
    entry.type = AuxAlarmEntryStruct::Wireless;
    for (int id = 1; WirelessAlarmStruct& sensor : entry.wireless) {
        FillSensor(sensor);
        sensor.enabled = id <= Fitted;
        sensor.id = sensor.enabled ? id : 0;
        SetText(sensor.name, sensor.enabled ? camera.name + " Wireless " + std::to_string(id) : "");
        ++id;
    }
}

void Fill(AuxAlarmCfgStruct& record, Place place)
{
    const Camera& camera = place.TheCamera();
    // Each kind of sensor has its fixed entry, even when the ones before it are unused: AddSensors
    // counts on the wireless ones in entry 0.
    for (AuxAlarmEntryStruct& entry : record.entries)
        entry.type = AuxAlarmEntryStruct::Unused;
    if (camera.wireless)
        FillWireless(record.entries[0], camera);
    if (camera.help) {
        record.entries[1].type = AuxAlarmEntryStruct::CallHelp;
        FillSensor(record.entries[1].callHelp);
    }
    if (camera.pir) {
        record.entries[2].type = AuxAlarmEntryStruct::Pir;
        PirAlarmStruct& pir = record.entries[2].pir;
        FillSensor(pir);
        SetText(pir.name, camera.name + " PIR");
        pir.schedule = MakeArmWeek();
    }
}

// Exceptions

constexpr ExceptionHandleStruct Reported{Handling::Center, {}};

void Fill(ExceptionCfgStruct& record, Place)
{
    // Codes 0 to 9 and 15 are reported to the center; 10 to 14 and those from 16 on get no
    // handling.
    for (std::size_t code = 0; code < std::size(record.exceptions); ++code)
        record.exceptions[code] = code < 10 || code == 15 ? Reported : ExceptionHandleStruct{};
}

void Fill(ExceptionCfgExStruct& record, Place)
{
    record.temperatureEnabled = record.hotPlugEnabled = 1;
    record.maxTemperature = 6000;
    record.minTemperature = 500;
    record.temperature = record.hotPlug = Reported;
    record.temperatureSchedule = record.hotPlugSchedule = MakeArmWeek();
    std::ranges::fill(record.exceptions, Reported);
}

// Picture alarms

template <class Alarm> void FillPictureAlarm(Alarm& alarm, Place place)
{
    alarm.handling = UsualHandling;
    alarm.outputs.fill(EndOfList);
    alarm.schedule = MakeArmWeek(place.KeepsWorkdays());
}

void FillMotion(MotionDetectStruct& motion, Place place)
{
    FillPictureAlarm(motion, place);
    motion.grid = {};
    // A block of rows 4 to 10 and columns 5 to 16, 84 cells.
    for (std::size_t row = 4; row <= 10; ++row)
        std::fill_n(motion.grid[row].begin() + 5, 12, 1);
    motion.sensitivity = 3;
    motion.dayNightSwitch = MotionDetectStruct::NoSwitch;
    motion.dayStart = {6, 0, 0};
    motion.dayEnd = {18, 0, 0};
    for (MotionAreaStruct& area : motion.areas) {
        area.x = area.y = area.width = area.height = 0;
        for (MotionLimitsStruct* limits : {&area.always, &area.day, &area.night})
            limits->proportion = limits->sensitivity = Middling;
    }
    motion.enabled = 1;
    motion.showsAnalysis = motion.expertMode = 0;
    motion.channels.fill(EndOfList);
}

void Fill(PictureAlarmCfgStruct& record, Place place)
{
    SetText(record.name, place.TheCamera().name);
    FillPictureAlarm(record.videoLoss, place);
    record.videoLoss.enabled = 1;
    FillMotion(record.motion, place);
    FillPictureAlarm(record.tampering, place);
    record.tampering.sensitivity = 2;
    record.tampering.x = record.tampering.y = 0;
    record.tampering.width = 704;
    // The area covers the whole picture, which has fewer lines in NTSC.
    record.tampering.height = place.device.ntsc ? 480 : 576;
}

// Detections

// Enabled, with nothing linked.
template <class Record> void FillDetection(Record& record, Place place)
{
    record.enabled = 1;
    record.handle.handling = UsualHandling;
    record.handle.outputCount = 0;
    record.handle.outputs.fill(EndOfList);
    // Some detections have no schedule, or keep their channels without a count; the parts that a
    // record lacks are left out when the template is compiled.
    if constexpr (requires { record.schedule; })
        record.schedule = MakeArmWeek(place.KeepsWorkdays());
    if constexpr (requires { record.channels.count; }) {
        record.channels.count = 0;
        record.channels.numbers.fill(EndOfList);
    }
}

void Fill(AudioExceptionParam& record, Place place)
{
    FillDetection(record, place);
    // This record has a bare list without a count, which FillDetection passes over.
    record.channels.fill(EndOfList);
    record.sensitivity = Middling;
    record.suddenChangeEnabled = 1;
    record.threshold = 60;
}

void Fill(DefocusParam& record, Place place)
{
    FillDetection(record, place);
    record.sensitivity = Middling;
}

void Fill(FaceDetectParam& record, Place place)
{
    FillDetection(record, place);
    record.sensitivity = 3;
    record.showsAnalysis = 0;
}

void Fill(TraversePlaneParam& record, Place place)
{
    FillDetection(record, place);
    record.dualVca = 0;
    for (CrossingLineStruct& line : record.lines) {
        // Start and end in one point; only the first line is given a length below, level from 0.1
        // to 0.9.
        line.start = line.end = {};
        line.direction = CrossingLineStruct::BothWays;
        line.sensitivity = Middling;
    }
    record.lines[0].start = {0.1F, 0.7F};
    record.lines[0].end = {0.9F, 0.7F};
}

void Fill(FieldDetectionParam& record, Place place)
{
    FillDetection(record, place);
    record.dualVca = 0;
    for (IntrusionRegionStruct& region : record.regions) {
        region.pointCount = 0;
        region.points = {};
        region.duration = 5;
        region.sensitivity = region.rate = Middling;
    }
    // The only region with points: a rectangle from 0.2 to 0.8 across and 0.3 to 0.8 down, its
    // corners in order around it.
    record.regions[0].pointCount = 4;
    record.regions[0].points = {{{0.2F, 0.3F}, {0.8F, 0.3F}, {0.8F, 0.8F}, {0.2F, 0.8F}}};
}

void Fill(SceneChangeParam& record, Place place)
{
    FillDetection(record, place);
    record.sensitivity = Middling;
}

void Fill(VCADetectionParam& record, Place place)
{
    FillDetection(record, place);
}

// Recording

void Fill(RecordCfgStruct& record, Place place)
{
    record.enabled = 1;
    // The opposite of the workday rule: odd channels record all day, even ones follow the schedule
    // in the next line.
    record.allDay.fill({.enabled = !place.KeepsWorkdays()});
    record.schedule = MakeRecordWeek(place.KeepsWorkdays());
    record.postRecord = record.preRecord = 1;
    record.keepDays = 30;
    record.redundant = 0;
    record.withAudio = 1;
}

void Fill(HolidayRecordCfgStruct& record, Place)
{
    record.allDay = {.enabled = 1};
    record.day = {{{.time = WholeDay}}};
}

void Fill(CabacCfgStruct& record, Place)
{
    record.enabled = 1;
}

void Fill(SnapshotScheduleCfgStruct& record, Place)
{
    record.enabled = 0;
    record.allDay = {};
    record.schedule = MakeRecordWeek();
    record.holidayAllDay = {};
    record.holiday = {{{.time = WholeDay}}};
}

void Fill(SnapshotCfgStruct& record, Place)
{
    for (CaptureStruct* capture : {&record.continuous, &record.event}) {
        capture->resolution = capture->quality = 0;
        capture->interval = 1;
    }
    record.picturesPerEvent = 1;
}

void Fill(HardDiskCfgStruct& record, Place place)
{
    record.count = place.device.disks;
    // With three disks the numbers are 0, 1, 2 and then 0 for the rest, so only count tells which
    // entries are real.
    for (std::uint32_t disk = 0; disk < std::size(record.disks); ++disk)
        record.disks[disk].number = disk < record.count ? disk : 0;
}

void Fill(CVRRecordChannelInfoStruct& record, Place)
{
    for (CVRRecordChannelStruct& channel : record.channels)
        channel.valid = 0;
}

template <DeviceRecord Record> constexpr RecordKind Filled()
{
    return KindOf<Record>([](QByteArray& bytes, const Description& device, int channel) {
        // Copied into a struct and back, not cast, since the bytes need not be aligned for it. A
        // field that no Fill sets keeps what came in, so a Fill that wants zero has to write it.
        Record record = FromBytes<Record>(bytes);
        Fill(record, Place{device, channel});
        std::memcpy(bytes.data(), &record, sizeof(record));
    });
}

constexpr RecordKind filledKinds[] = {
    Filled<DeviceCfgStruct>(),
    Filled<DeviceCfgExStruct>(),
    Filled<VideoOutCfgStruct>(),
    Filled<HolidayTableStruct>(),
    Filled<IPChannelCfgStruct>(),
    Filled<FisheyeCfgStruct>(),
    KindOf<ZeroChannelCfgStruct>(),
    Filled<IPAlarmInCfgStruct>(),
    Filled<IPAlarmOutCfgStruct>(),
    Filled<AlarmInCfgStruct>(),
    Filled<AlarmInHolidayStruct>(),
    KindOf<AlarmOutCfgStruct>(),
    Filled<AlarmOutHolidayStruct>(),
    Filled<AuxAlarmCfgStruct>(),
    Filled<ExceptionCfgStruct>(),
    Filled<ExceptionCfgExStruct>(),
    Filled<PictureAlarmCfgStruct>(),
    Filled<MotionHolidayStruct>(),
    Filled<VILostHolidayStruct>(),
    Filled<HideAlarmHolidayStruct>(),
    Filled<AudioExceptionParam>(),
    Filled<DefocusParam>(),
    Filled<FaceDetectParam>(),
    Filled<TraversePlaneParam>(),
    Filled<FieldDetectionParam>(),
    Filled<SceneChangeParam>(),
    Filled<VCADetectionParam>(),
    Filled<RecordCfgStruct>(),
    Filled<HolidayRecordCfgStruct>(),
    Filled<CabacCfgStruct>(),
    Filled<SnapshotScheduleCfgStruct>(),
    Filled<SnapshotCfgStruct>(),
    Filled<HardDiskCfgStruct>(),
    Filled<CVRRecordChannelInfoStruct>(),
};

} // namespace

std::span<const RecordKind> FilledRecordKinds()
{
    return filledKinds;
}

} // namespace site
