#include "platform/talviksdk/site/Records.h"

#include "api/DeviceRecords.h"

#include <cstring>

namespace site {

namespace {

constexpr std::uint32_t HandlingBits = 0x15; // show on the monitor, tell the client, take a picture

// Armed Monday to Friday 07:30 to 18:15, or at any time.
struct Arming {
    bool workdays = false;

    std::array<std::uint8_t, 4> FirstSegment(int day) const
    {
        if (!workdays)
            return {0, 0, 24, 0};
        return day < 5 ? std::array<std::uint8_t, 4>{7, 30, 18, 15} : std::array<std::uint8_t, 4>{};
    }
};

class RecordWriter {
public:
    explicit RecordWriter(const RecordKind& kind)
        : m_bytes(qsizetype(kind.bytes), char(0xA5))
    {
        if (kind.sizeWord)
            Word(0, kind.bytes);
    }

    template <class Value> void Put(std::size_t offset, Value value)
    {
        std::memcpy(m_bytes.data() + offset, &value, sizeof(value));
    }
    void Byte(std::size_t offset, int value) { Put(offset, std::uint8_t(value)); }
    void Half(std::size_t offset, int value) { Put(offset, std::uint16_t(value)); }
    void Word(std::size_t offset, std::uint32_t value) { Put(offset, value); }
    void Real(std::size_t offset, float value) { Put(offset, value); }
    void Fill(std::size_t offset, std::size_t count, int value) { std::memset(m_bytes.data() + offset, value, count); }
    void Text(std::size_t offset, std::size_t width, const std::string& text)
    {
        const QByteArray gbk = ToGbk(text);
        Fill(offset, width, 0);
        std::memcpy(m_bytes.data() + offset, gbk.constData(), std::min(width, std::size_t(gbk.size())));
    }
    // 7 days of 8 segments
    void Week(std::size_t offset, Arming arming)
    {
        Fill(offset, 224, 0);
        for (int day = 0; day < 7; ++day)
            Put(offset + 32 * std::size_t(day), arming.FirstSegment(day));
    }
    // The same with a record type and three spare bytes in each segment.
    void RecordWeek(std::size_t offset, Arming arming)
    {
        Fill(offset, 448, 0);
        for (int day = 0; day < 7; ++day)
            Put(offset + 64 * std::size_t(day), arming.FirstSegment(day));
    }
    // A counted list without entries.
    void EmptyList(std::size_t countOffset, std::size_t offset)
    {
        Word(countOffset, 0);
        Fill(offset, 64 * 4, 0xff);
    }

    QByteArray Take() { return std::move(m_bytes); }

private:
    QByteArray m_bytes;
};

void FillCounts(RecordWriter& record, const Description& device)
{
    record.Text(4, 32, device.name);
    record.Byte(116, device.CountLocal(device.inputs));
    record.Byte(117, device.CountLocal(device.outputs));
    record.Byte(131, device.CountCameras(Camera::Ip));
}

void FillDeviceEx(RecordWriter& record, const Description& device)
{
    FillCounts(record, device);
    record.Byte(124, device.CountCameras(Camera::Analog));
    record.Byte(125, 1);
    record.Half(138, device.typeCode);
}

void FillIpPorts(RecordWriter& record, const std::vector<Port>& ports, std::size_t entries)
{
    for (std::size_t i = 0; i < entries; ++i)
        record.Half(4 + 20 * i, 0);
    for (const Port& port : ports) {
        if (port.ipDevice == 0)
            continue;
        const std::size_t entry = 4 + 20 * std::size_t(port.number - 32);
        record.Byte(entry, port.ipDevice);
        record.Byte(entry + 1, port.ipNumber);
    }
}

void FillIpDevice(RecordWriter& record, const Description& device, std::size_t offset, int id)
{
    record.Byte(offset, 1);
    record.Half(offset + 1, 0);
    record.Text(offset + 4, 32, device.user);
    record.Text(offset + 36, 16, device.password);
    record.Text(offset + 52, 64, "");
    record.Text(offset + 116, 16, "192.168.20." + std::to_string(id));
    record.Text(offset + 132, 128, "");
    record.Half(offset + 260, 8000);
}

// Of a kind-0 channel: channel 1 of an IP device.
void FillIpStream(RecordWriter& record, std::size_t offset, int id)
{
    record.Byte(offset, 0);
    record.Byte(offset + 4, id != 0);
    record.Byte(offset + 5, id);
    record.Byte(offset + 6, id != 0);
    record.Byte(offset + 7, 0);
}

void FillIpChannels(RecordWriter& record, const Description& device, int group)
{
    constexpr std::size_t devices = offsetof(IPChannelCfgStruct, devices);
    constexpr std::size_t streams = offsetof(IPChannelCfgStruct, streams);
    record.Word(4, std::uint32_t(device.groups));
    record.Word(16, std::uint32_t(device.FirstIpChannel()));
    for (std::size_t slot = 0; slot < 64; ++slot) {
        record.Fill(devices + slot * sizeof(IPDeviceEntryStruct), 262, 0);
        FillIpStream(record, streams + slot * sizeof(IPStreamEntryStruct), 0);
    }
    const auto fill = [&](std::size_t slot, int id) {
        FillIpDevice(record, device, devices + std::size_t(id - 1) * sizeof(IPDeviceEntryStruct), id);
        FillIpStream(record, streams + slot * sizeof(IPStreamEntryStruct), id);
    };
    for (int slot = 0; slot < std::min(device.usedSlots - 64 * group, 64); ++slot)
        fill(std::size_t(slot), slot + 1);
    for (const Camera& camera : device.cameras) {
        if (camera.kind == Camera::Ip && camera.slot / 64 == group)
            fill(std::size_t(camera.slot % 64), camera.ipDevice);
    }
}

void FillAlarmInput(RecordWriter& record, const Port& input)
{
    record.Text(4, 32, input.name);
    record.Byte(36, 0);
    record.Byte(37, 1);
    record.Word(40, HandlingBits);
    record.Fill(44, 96, 0);
    record.Week(140, {});
    record.Fill(364, 64, 0);
}

void FillExceptions(RecordWriter& record)
{
    for (std::size_t code = 0; code < 32; ++code) {
        record.Word(4 + 100 * code, code < 10 || code == 15 ? 4 : 0);
        record.Fill(8 + 100 * code, 96, 0);
    }
}

void FillServerExceptions(RecordWriter& record)
{
    const auto handle = [&](std::size_t offset) {
        record.Word(offset, 4);
        record.Fill(offset + 4, 96, 0);
    };
    record.Byte(4, 1);
    record.Word(8, 6000);
    record.Word(12, 500);
    handle(16);
    record.Week(116, {});
    record.Byte(372, 1);
    handle(376);
    record.Week(476, {});
    for (std::size_t code = 0; code < 16; ++code)
        handle(732 + 100 * code);
}

// A sensor of a camera: wireless ones also have a name and an id, which stand before the rest.
void FillSensor(RecordWriter& record, std::size_t offset)
{
    record.Byte(offset, 1);
    record.Word(offset + 4, HandlingBits);
    record.Fill(offset + 8, 96, 0);
    record.Fill(offset + 104, 64, 0);
}

void FillAuxAlarms(RecordWriter& record, const Camera& camera)
{
    constexpr std::size_t entryBytes = 1908;
    for (std::size_t entry = 0; entry < 8; ++entry)
        record.Byte(4 + entryBytes * entry, 0);
    if (camera.wireless) {
        record.Byte(4, 2);
        for (std::size_t i = 0; i < 8; ++i) {
            const std::size_t sensor = 8 + 232 * i;
            const bool fitted = i < 2;
            record.Text(sensor, 32, fitted ? camera.name + " Wireless " + std::to_string(i + 1) : "");
            FillSensor(record, sensor + 32);
            record.Byte(sensor + 32, fitted);
            record.Byte(sensor + 33, fitted ? int(i) + 1 : 0);
        }
    }
    if (camera.help) {
        record.Byte(4 + entryBytes, 3);
        FillSensor(record, 8 + entryBytes);
    }
    if (camera.pir) {
        const std::size_t pir = 8 + 2 * entryBytes;
        record.Byte(pir - 4, 1);
        record.Text(pir, 32, camera.name + " PIR");
        FillSensor(record, pir + 32);
        record.Week(pir + 200, {});
    }
}

void FillMotion(RecordWriter& record, std::size_t offset, Arming arming)
{
    record.Fill(offset, 64 * 96, 0);
    for (std::size_t row = 4; row <= 10; ++row)
        record.Fill(offset + 96 * row + 5, 12, 1);
    record.Byte(offset + 6144, 3);
    record.Byte(offset + 6148, 0);
    record.Put(offset + 6152, std::array<std::uint8_t, 3>{6, 0, 0});
    record.Put(offset + 6160, std::array<std::uint8_t, 3>{18, 0, 0});
    for (std::size_t area = 0; area < 24; ++area) {
        const std::size_t entry = offset + 6168 + 52 * area;
        record.Fill(entry + 4, 16, 0); // no rectangle
        for (const std::size_t settings : {20, 28, 36}) {
            record.Byte(entry + settings, 50);
            record.Byte(entry + settings + 1, 50);
        }
    }
    record.Byte(offset + 7476, 1);
    record.Byte(offset + 7477, 0);
    record.Byte(offset + 7478, 0);
    record.Word(offset + 7480, HandlingBits);
    record.Fill(offset + 7488, 96 * 4, 0xff);
    record.Week(offset + 24000, arming);
    record.Fill(offset + 24228, 64 * 4, 0xff);
}

void FillPictureAlarms(RecordWriter& record, const Description& device, const Camera& camera, Arming arming)
{
    constexpr std::size_t loss = 164, motion = 33788, tampering = 60192;
    record.Text(4, 32, camera.name);
    record.Word(loss, 1);
    record.Word(loss + 4, HandlingBits);
    record.Fill(loss + 12, 96 * 4, 0xff);
    record.Week(loss + 16524, arming);
    FillMotion(record, motion, arming);
    record.Word(tampering, 2);
    record.Half(tampering + 4, 0);
    record.Half(tampering + 6, 0);
    record.Half(tampering + 8, 704);
    record.Half(tampering + 10, device.ntsc ? 480 : 576);
    record.Word(tampering + 12, HandlingBits);
    record.Fill(tampering + 20, 96 * 4, 0xff);
    record.Week(tampering + 16532, arming);
}

// Enabled, with nothing linked.
struct EventOffsets {
    std::size_t week, handling, outputCount, outputs, channelCount, channels;
};

void FillEvent(RecordWriter& record, const EventOffsets& at, Arming arming)
{
    record.Byte(4, 1);
    if (at.week)
        record.Week(at.week, arming);
    record.Word(at.handling, HandlingBits);
    record.EmptyList(at.outputCount, at.outputs);
    if (at.channels)
        record.EmptyList(at.channelCount, at.channels);
}

void FillAudio(RecordWriter& record, Arming arming)
{
    FillEvent(record, {68, 292, 300, 304, 0, 0}, arming);
    record.Fill(632, 64 * 4, 0xff);
    record.Byte(10, 50);
    record.Byte(12, 1);
    record.Byte(13, 60);
}

void FillIntrusion(RecordWriter& record, Arming arming)
{
    FillEvent(record, {744, 968, 976, 980, 1304, 1308}, arming);
    record.Byte(5, 0);
    for (std::size_t region = 0; region < 8; ++region) {
        const std::size_t entry = 8 + 92 * region;
        record.Fill(entry, 84, 0);
        record.Half(entry + 84, 5);
        record.Byte(entry + 86, 50);
        record.Byte(entry + 87, 50);
    }
    record.Word(8, 4);
    record.Put(12, std::array{0.2F, 0.3F, 0.8F, 0.3F, 0.8F, 0.8F, 0.2F, 0.8F});
}

void FillLineCrossing(RecordWriter& record, Arming arming)
{
    FillEvent(record, {488, 712, 720, 724, 1048, 1052}, arming);
    record.Byte(5, 0);
    for (std::size_t line = 0; line < 8; ++line) {
        const std::size_t entry = 8 + 60 * line;
        record.Fill(entry, 20, 0);
        record.Byte(entry + 20, 50);
    }
    record.Put(8, std::array{0.1F, 0.7F, 0.9F, 0.7F});
}

void FillRecordSchedule(RecordWriter& record, Arming arming)
{
    record.Word(4, 1);
    for (std::size_t day = 0; day < 7; ++day)
        record.Word(8 + 4 * day, arming.workdays ? 0 : 1); // the whole day, type 0
    record.RecordWeek(36, arming);
    record.Word(484, 1);
    record.Word(488, 1);
    record.Word(492, 30);
    record.Byte(496, 0);
    record.Byte(497, 1);
}

void FillSnapshotSchedule(RecordWriter& record)
{
    record.Byte(4, 0);
    record.Fill(8, 28, 0);
    record.RecordWeek(36, {});
    record.Fill(484, 68, 0);
    record.Put(488, std::array<std::uint8_t, 4>{0, 0, 24, 0});
}

void FillSnapshots(RecordWriter& record)
{
    for (const std::size_t capture : {4, 24}) {
        record.Half(capture, 0);
        record.Half(capture + 2, 0);
        record.Word(capture + 4, 1);
    }
    record.Byte(1760, 1);
}

void FillDisks(RecordWriter& record, const Description& device)
{
    record.Word(4, std::uint32_t(device.disks));
    for (std::size_t disk = 0; disk < 33; ++disk)
        record.Word(8 + 144 * disk, disk < std::size_t(device.disks) ? std::uint32_t(disk) : 0);
}

void FillHoliday(RecordWriter& record, std::size_t offset, std::size_t segmentBytes)
{
    record.Fill(offset, 8 * segmentBytes, 0);
    record.Byte(offset + 2, 24);
}

void FillCameraRecord(RecordWriter& record, unsigned number, const Description& device, const Camera& camera)
{
    const Arming arming{camera.number % 2 == 0};
    switch (number) {
    case 3209:
        return FillAuxAlarms(record, camera);
    case 3211:
        return record.Byte(5, 0);
    case 6179:
        return FillPictureAlarms(record, device, camera, arming);
    case 3352:
        record.Byte(5, 3);
        record.Byte(6, 0);
        return FillEvent(record, {340, 8, 16, 20, 568, 572}, arming);
    case 3356:
        record.Byte(5, 50);
        return FillEvent(record, {8, 232, 240, 244, 568, 572}, arming);
    case 3360:
        return FillLineCrossing(record, arming);
    case 3362:
        return FillIntrusion(record, arming);
    case 3364:
        record.Byte(5, 50);
        return FillEvent(record, {0, 8, 16, 20, 0, 0}, arming);
    case 3366:
        return FillAudio(record, arming);
    case 5041:
        return FillEvent(record, {8, 232, 240, 244, 568, 572}, arming);
    case 1280:
        return FillSnapshots(record);
    case 1282:
        return FillSnapshotSchedule(record);
    case 6118:
        return record.Byte(4, 1);
    default:
        return;
    }
}

} // namespace

QByteArray FirstRecord(const Description& device, const RecordKind& kind, int channel)
{
    RecordWriter record(kind);
    const unsigned number = kind.Number();
    if (const Camera* camera = kind.scope == RecordKind::Channel ? device.FindCamera(channel) : nullptr)
        FillCameraRecord(record, number, device, *camera);
    switch (number) {
    case 100:
        FillCounts(record, device);
        break;
    case 1004:
        FillRecordSchedule(record, {channel % 2 == 0});
        break;
    case 1024:
        FillAlarmInput(record, *device.FindInput(channel));
        break;
    case 1028:
        record.Byte(14, device.ntsc);
        break;
    case 1034:
        FillExceptions(record);
        break;
    case 1050:
        FillIpPorts(record, device.inputs, 128);
        break;
    case 1052:
        FillIpPorts(record, device.outputs, 64);
        break;
    case 1054:
        FillDisks(record, device);
        break;
    case 1062:
        FillIpChannels(record, device, channel);
        break;
    case 1100:
        FillDeviceEx(record, device);
        break;
    case 1130:
        FillServerExceptions(record);
        break;
    case 1240:
        for (std::size_t holiday = 0; holiday < 32; ++holiday)
            record.Byte(4 + 68 * holiday, device.holiday && holiday == 0);
        break;
    case 1242:
    case 1244:
    case 1246:
    case 1248:
    case 1250:
        FillHoliday(record, 4, 4);
        break;
    case 1252:
        record.Word(4, 1); // the whole day, type 0
        FillHoliday(record, 8, 8);
        break;
    case 6013:
        for (std::size_t slot = 0; slot < 64; ++slot)
            record.Byte(4 + 16 * slot, 0);
        break;
    case ClockRecord:
        record.Put(0, std::int64_t(device.clockAhead));
        break;
    default:
        break;
    }
    return record.Take();
}

} // namespace site
