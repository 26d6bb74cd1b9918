#include "platform/talviksdk/site/Records.h"

#include <QStringDecoder>
#include <QStringEncoder>

#include <algorithm>

namespace site {

static const RecordKind recordKinds[] = {
    {100, 101, 132, RecordKind::Device},
    {118, 119, 24, RecordKind::Zero, false, false},
    {128, 129, 68, RecordKind::Device},
    {134, 135, 108, RecordKind::Device},
    {224, 225, 80, RecordKind::Device},
    {230, 231, 1156, RecordKind::Device},
    {305, 0, 1048, RecordKind::Device},
    {307, 306, 296, RecordKind::Device},
    {309, 308, 8, RecordKind::Device},
    {1000, 1001, 1956, RecordKind::Device},
    {1004, 1005, 508, RecordKind::Channel},
    {1006, 1007, 25348, RecordKind::Device},
    {1010, 1011, 1900, RecordKind::Device},
    {1012, 1013, 564, RecordKind::Device},
    {1024, 1025, 1020, RecordKind::Input},
    {1026, 1027, 280, RecordKind::Output},
    {1028, 0, 1372, RecordKind::Device},
    {1034, 1035, 3204, RecordKind::Device},
    {1036, 1037, 492, RecordKind::Device},
    {1038, 1039, 5508, RecordKind::Device},
    {1050, 0, 2564, RecordKind::Zero},
    {1052, 0, 1284, RecordKind::Zero},
    {1054, 1055, 4760, RecordKind::Device},
    {1056, 1057, 1224, RecordKind::Device},
    {1060, 1061, 10660, RecordKind::Device},
    {1062, 1063, 50792, RecordKind::Group},
    {1100, 1101, 180, RecordKind::Device},
    {1102, 1103, 48, RecordKind::First},
    {1104, 1105, 288, RecordKind::Device},
    {1107, 1106, 76, RecordKind::Channel},
    {1114, 1115, 320, RecordKind::Device},
    {1130, 1131, 2364, RecordKind::Wide},
    {1134, 1135, 48, RecordKind::Device},
    {1161, 1162, 3848, RecordKind::Device},
    {1240, 0, 2340, RecordKind::Device},
    {1242, 1243, 276, RecordKind::Channel},
    {1244, 1245, 276, RecordKind::Channel},
    {1246, 1247, 276, RecordKind::Channel},
    {1248, 1249, 276, RecordKind::Input},
    {1250, 1251, 276, RecordKind::Output},
    {1252, 1253, 92, RecordKind::Channel},
    {1254, 1255, 1000, RecordKind::Device},
    {1280, 1281, 1840, RecordKind::Channel},
    {1282, 1283, 596, RecordKind::Channel},
    {3209, 3210, 15332, RecordKind::Channel},
    {3211, 0, 68, RecordKind::Channel},
    {3218, 3219, 36, RecordKind::Device},
    {3221, 0, 44, RecordKind::Device},
    {6001, 6002, 40, RecordKind::Device},
    {6005, 6006, 12, RecordKind::Device},
    {0, 6008, 68, RecordKind::Any},
    {6009, 0, 52, RecordKind::Device},
    {0, 6012, 276, RecordKind::Any},
    {6013, 6014, 1028, RecordKind::Group},
    {6103, 6104, 108, RecordKind::Device},
    {6109, 6110, 68, RecordKind::Device},
    {6114, 6115, 272, RecordKind::Device},
    {6116, 6117, 812, RecordKind::Channel},
    {6118, 6119, 36, RecordKind::Channel},
    {6120, 6121, 148, RecordKind::Device},
    {6179, 6180, 77140, RecordKind::Channel},
    {155649, 155650, 68, RecordKind::Device},

    {3352, 3353, 892, RecordKind::Channel, true},
    {3356, 3357, 956, RecordKind::Channel, true},
    {3360, 3361, 1440, RecordKind::Channel, true},
    {3362, 3363, 1696, RecordKind::Channel, true},
    {3364, 3365, 364, RecordKind::Channel, true},
    {3366, 3367, 920, RecordKind::Channel, true},
    {5041, 5040, 1468, RecordKind::Channel, true},

    {RtspRecord, RtspRecord, 60, RecordKind::Zero},
    {ScaleRecord, ScaleRecord, 20, RecordKind::Zero},
    {AtmFrameFormatRecord, AtmFrameFormatRecord, 2084, RecordKind::Zero},
    {AtmProtocolRecord, 0, 36920, RecordKind::Zero},
    {IpcProtocolListRecord, 0, 1016, RecordKind::Zero},
    {DiskListRecord, 0, 2760, RecordKind::Zero},
    {ArrayListRecord, 0, 1544, RecordKind::Zero},
    {VirtualDiskListRecord, 0, 33800, RecordKind::Zero},
    {ArraySpaceRecord, 0, 2052, RecordKind::Any},
    {WorkStateRecord, 0, 57760, RecordKind::Zero},
    {ClockRecord, ClockRecord, 8, RecordKind::Zero, false, false},
};

const RecordKind* FindRecordKind(unsigned command)
{
    const auto found = std::find_if(std::begin(recordKinds), std::end(recordKinds),
        [&](const RecordKind& kind) { return command != 0 && (kind.get == command || kind.set == command); });
    return found == std::end(recordKinds) ? nullptr : found;
}

static bool HasChannelRecord(const Description& device, unsigned number, int channel)
{
    const bool schedule = number == 1004 || number == 1252;
    if (device.kind == Description::Storage && schedule)
        return channel >= 1 && channel <= 64 * device.groups;
    const Camera* camera = device.FindCamera(channel);
    if (!camera)
        return false;
    switch (number) {
    case 1107:
        return camera->kind == Camera::Zero;
    case 3209:
        return camera->pir || camera->wireless || camera->help;
    case 3211:
        return camera->fisheye;
    default:
        return camera->kind != Camera::Zero;
    }
}

static bool HasDeviceRecord(const Description& device, unsigned number)
{
    switch (number) {
    case 1054:
        return device.kind == Description::Encoder || device.kind == Description::Storage;
    case 1130:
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
        return channel >= 0 && channel < device.groups && (number != 6013 || device.typeCode == 203);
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
