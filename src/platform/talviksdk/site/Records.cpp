#include "platform/talviksdk/site/Records.h"

#include "api/records/AuxAlarms.h"
#include "api/records/Channels.h"
#include "api/records/Exceptions.h"
#include "api/records/Plain.h"
#include "api/records/Recording.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <QStringDecoder>
#include <QStringEncoder>

#include <algorithm>

namespace site {

template <class... Records> static constexpr auto KindsOf(RecordList<Records...>)
{
    return std::array{KindOf<Records>()...};
}
static constexpr auto plainKinds = KindsOf(PlainRecords());

static void FillClock(QByteArray& record, const Description& device, int)
{
    const std::int64_t ahead = device.clockAhead;
    std::memcpy(record.data(), &ahead, sizeof(ahead));
}

static const RecordKind recordKinds[] = {
    {TALV_GET_TIMECFG, TALV_SET_TIMECFG, sizeof(TALV_TIME), RecordKind::Zero, false, false},
    {RtspRecord, RtspRecord, sizeof(RtspStruct), RecordKind::Zero},
    {ScaleRecord, ScaleRecord, sizeof(ScaleStruct), RecordKind::Zero},
    {AtmFrameFormatRecord, AtmFrameFormatRecord, sizeof(AtmFrameFormatStruct), RecordKind::Zero},
    {AtmProtocolRecord, 0, sizeof(AtmProtocolStruct), RecordKind::Zero},
    {IpcProtocolListRecord, 0, sizeof(IpcProtocolListStruct), RecordKind::Zero},
    {DiskListRecord, 0, sizeof(DiskListStruct), RecordKind::Zero},
    {ArrayListRecord, 0, sizeof(ArrayListStruct), RecordKind::Zero},
    {VirtualDiskListRecord, 0, sizeof(VirtualDiskListStruct), RecordKind::Zero},
    {ArraySpaceRecord, 0, sizeof(ArraySpaceStruct), RecordKind::Any},
    {WorkStateRecord, 0, sizeof(WorkStateStruct), RecordKind::Zero},
    {.get = ClockRecord,
        .set = ClockRecord,
        .bytes = 8,
        .scope = RecordKind::Zero,
        .sizeWord = false,
        .fill = FillClock},
};

const RecordKind* FindRecordKind(unsigned command)
{
    using Kinds = std::span<const RecordKind>;
    for (const Kinds kinds : {FilledRecordKinds(), Kinds(plainKinds), Kinds(recordKinds)}) {
        for (const RecordKind& kind : kinds) {
            if (command != 0 && (kind.get == command || kind.set == command))
                return &kind;
        }
    }
    return nullptr;
}

QByteArray FirstRecord(const Description& device, const RecordKind& kind, int channel)
{
    QByteArray record(qsizetype(kind.bytes), char(0xA5));
    if (kind.sizeWord)
        std::memcpy(record.data(), &kind.bytes, sizeof(kind.bytes));
    if (kind.fill)
        kind.fill(record, device, channel);
    return record;
}

static bool HasChannelRecord(const Description& device, unsigned number, int channel)
{
    const bool schedule = number == RecordCfgStruct::Commands.get || number == HolidayRecordCfgStruct::Commands.get;
    if (device.kind == Description::Storage && schedule)
        return channel >= 1 && channel <= 64 * device.groups;
    const Camera* camera = device.FindCamera(channel);
    if (!camera)
        return false;
    switch (number) {
    case ZeroChannelCfgStruct::Commands.get:
        return camera->kind == Camera::Zero;
    case AuxAlarmCfgStruct::Commands.get:
        return camera->pir || camera->wireless || camera->help;
    case FisheyeCfgStruct::Commands.get:
        return camera->fisheye;
    default:
        return camera->kind != Camera::Zero;
    }
}

static bool HasDeviceRecord(const Description& device, unsigned number)
{
    switch (number) {
    case HardDiskCfgStruct::Commands.get:
        return device.kind == Description::Encoder || device.kind == Description::Storage;
    case ExceptionCfgExStruct::Commands.get:
        return device.kind == Description::Cascade;
    default:
        return true;
    }
}

bool HasRecord(const Description& device, const RecordKind& kind, int channel)
{
    const unsigned number = kind.Number();
    if (device.lacks.count(kind.get) || device.lacks.count(kind.set) || !HasDeviceRecord(device, number))
        return false;
    switch (kind.scope) {
    case RecordKind::Device:
        return channel == -1;
    case RecordKind::Zero:
        return channel == 0;
    case RecordKind::Wide:
        return channel == 0xffff;
    case RecordKind::First:
        return channel == 1;
    case RecordKind::Channel:
        return HasChannelRecord(device, number, channel);
    case RecordKind::Input:
        return device.FindInput(channel);
    case RecordKind::Output:
        return device.FindOutput(channel);
    case RecordKind::Group:
        return channel >= 0 && channel < device.groups
            && (number != CVRRecordChannelInfoStruct::Commands.get || device.typeCode == 203);
    case RecordKind::Any:
        return channel >= 0;
    }
    return false;
}

QByteArray ToGbk(const std::string& text)
{
    QStringEncoder encoder("GBK");
    return encoder(QString::fromStdString(text));
}

std::string FromGbk(const char* field, std::size_t width)
{
    QStringDecoder decoder("GBK");
    const QString text = decoder(QByteArray(field, qsizetype(qstrnlen(field, width))));
    return text.toStdString();
}

} // namespace site
