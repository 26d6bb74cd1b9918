#include "ui/EventFlow/DeviceReading.h"

#include "api/ErrorCode.h"
#include "api/records/Device.h"
#include "CapabilitySet/DeviceConfig/DeviceConfigSDK.h"
#include "platform/rivet/Error.h"
#include "platform/talviksdk/TalvikSDK.h"
#include "ui/EventFlow/LinkLabels.h"

#include <QCoreApplication>

using Rivet::Error::ErrorCode;

namespace {

constexpr int TypeWithDirectLabels = 2301;

// A record that the device does not have counts as empty.
template <class Record> bool Take(Record& record, const std::optional<Record>& read)
{
    if (read)
        record = *read;
    return read || WasUnsupported();
}

// The adapter leaves out a table that it cannot read; only the last error tells.
bool ReadOutputs(CDeviceConfigSDK::AlarmOutputPorts& outputs, int userId)
{
    Rivet::Error::SetLastError({});
    return Take(outputs, CDeviceConfigSDK().GetAlarmOutPorts(userId))
        && (Rivet::Error::GetLastError() == ErrorCode{} || WasUnsupported());
}

std::vector<DeviceLinks::Row> ListOutputs(const DeviceCfgExStruct& device, const IPChannelCfgStruct& ipChannels,
    const CDeviceConfigSDK::AlarmOutputPorts& all)
{
    std::vector<DeviceLinks::Row> rows;
    for (int number = 0; number < std::min(all.localCount, FirstIpAlarmPort); ++number)
        rows.push_back({number, QString::fromStdString(FormatAlarmOutLinkLabel(number + 1))});
    for (int place = 0; place < std::ssize(all.ipOutputs.outputs); ++place) {
        const IPAlarmEntryStruct& entry = all.ipOutputs.outputs[place];
        if (entry.ipDeviceId == 0)
            continue;
        const std::string label = device.typeCode == TypeWithDirectLabels ? FormatIPChannelLinkLabelDirect(entry)
                                                                          : FormatIPChannelLinkLabel(ipChannels, entry);
        rows.push_back({FirstIpAlarmPort + place, QString::fromStdString(label)});
    }
    return rows;
}

std::vector<DeviceLinks::Row> ListChannels(const DeviceCfgExStruct& device, const IPChannelCfgStruct& ipChannels)
{
    std::vector<DeviceLinks::Row> rows;
    const auto add = [&rows](unsigned first, int place, const QString& kind) {
        rows.push_back({int(first + unsigned(place)), kind + QString::asprintf("%02d", place + 1)});
    };
    for (int place = 0; place < device.analogChannels; ++place)
        add(device.firstChannel, place, QCoreApplication::translate("DeviceLinks", "Camera"));
    for (int place = 0; place < std::ssize(ipChannels.streams); ++place) {
        if (ipChannels.streams[place].deviceIdLow != 0)
            add(ipChannels.firstIpChannel, place, QCoreApplication::translate("DeviceLinks", "IP Camera"));
    }
    return rows;
}

} // namespace

bool WasUnsupported()
{
    const ErrorCode error = Rivet::Error::GetLastError();
    return error.Module == sentrel::ErrorModule::DeviceSDK
        && (error.Code == TALV_ERROR_NOT_SUPPORTED || error.Code == TALV_ERROR_NOT_SUPPORTED_OLD);
}

bool FailWithDeviceCode(unsigned code)
{
    Rivet::Error::SetLastError({sentrel::ErrorModule::DeviceSDK, int(code)});
    return false;
}

bool RequireSupport(bool isSupported)
{
    return isSupported || FailWithDeviceCode(TALV_ERROR_NOT_SUPPORTED);
}

bool ReadEventAbility(CapabilitySet::EventAbility& ability, int userId, int channel)
{
    unsigned error = TALV_ERROR_NOT_SUPPORTED; // stays when the answer is no such document
    return CapabilitySet::EventAbility::GetEventAbility(ability, error, userId, unsigned(channel))
        || FailWithDeviceCode(error != 0 ? error : unsigned(TALV_ERROR_NOT_SUPPORTED));
}

std::optional<DeviceLinks> DeviceLinks::Read(int userId, bool countsAnalogFromOne)
{
    const CDeviceConfigSDK sdk;
    DeviceCfgExStruct device{};
    IPChannelCfgStruct ipChannels{};
    CDeviceConfigSDK::AlarmOutputPorts outputs{};
    if (!Take(device, sdk.GetDeviceCfgEx(userId))
        || (device.ipChannels != 0 && !Take(ipChannels, sdk.GetIPChannelCfg(userId))) || !ReadOutputs(outputs, userId))
        return std::nullopt;
    if (countsAnalogFromOne)
        device.firstChannel = 1;
    return DeviceLinks{ListOutputs(device, ipChannels, outputs), ListChannels(device, ipChannels)};
}
