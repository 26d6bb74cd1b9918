/*
 * Finds the camera behind a device's channel. The device's own cameras come first; for a storage
 * server without such a camera, FindSource turns the channel into a slot, FollowEntry reads the
 * slot's stream entry, and the entry's kind decides whether the camera's device is sought by
 * number, address or name. An entry is followed once only: the camera must belong to the device it
 * leads to. Where nothing fits, the camera is null.
 */
#include "platform/talviksdk/site/ChannelSource.h"

#include "api/records/Recording.h"
#include "api/records/StreamSources.h"

#include <bit>

namespace site {

namespace {

constexpr int GroupSize = 64;

// A text that fills its field has no zero at the end, so the length stops at the field's width.
template <std::size_t Width> std::string TextOf(const char (&field)[Width])
{
    return {field, qstrnlen(field, Width)};
}

std::string FirstText(const std::string& first, const std::string& second, const std::string& third)
{
    return !first.empty() ? first : !second.empty() ? second : third;
}

ChannelSource CameraOf(const std::shared_ptr<Device>& device, int channel)
{
    return {device, device ? device->What().FindCamera(channel) : nullptr};
}

template <class Stream> ChannelSource FindByName(const Site& site, const Stream& stream)
{
    return CameraOf(site.FindNamedDevice(FirstText(TextOf(stream.name), TextOf(stream.serial), {})), stream.channel);
}

// The entry names an IP device by its number: in its own group, or counted across all.
ChannelSource FindDirect(const Site& site, const Device& server, int group, const IPStreamEntryStruct& stream)
{
    const bool isPlain = server.What().typeCode == StorageServerType::Plain;
    // Numbers start at 1. Low 5 and high 1 give 256 + 5 - 1 = 260, which is entry 4 of block 4; on
    // a Plain server, low 3 in group 1 gives 66, entry 2 of block 1.
    const int index = (isPlain ? group * GroupSize : stream.deviceIdHigh * 256) + stream.deviceIdLow - 1;
    if (stream.deviceIdLow + stream.deviceIdHigh == 0 || index >= server.What().groups * GroupSize)
        return {};
    const auto block = server.Get<IPChannelCfgStruct>(index / GroupSize);
    const IPDeviceEntryStruct& entry = block.devices[index % GroupSize];
    const std::string address = FirstText(TextOf(entry.address), TextOf(entry.addressV6), TextOf(entry.domain));
    return CameraOf(site.FindDevice(address, entry.port, 0), stream.channel);
}

ChannelSource FollowEntry(const Site& site, const Device& server, int slot)
{
    const int group = slot / GroupSize;
    // The sign needs its own test: -5 / 64 is 0, which would pass as a group.
    if (slot < 0 || group >= server.What().groups)
        return {};
    const IPStreamEntryStruct entry = server.Get<IPChannelCfgStruct>(group).streams[slot % GroupSize];
    switch (entry.kind) {
    case 0:
        return FindDirect(site, server, group, entry);
    case MediaServerStreamStruct::Kind: {
        // The kind tells which layout the same bytes have; bit_cast demands that both types are
        // equally large.
        const auto stream = std::bit_cast<MediaServerStreamStruct>(entry);
        const std::string address =
            FirstText(TextOf(stream.device.v4), TextOf(stream.device.v6), TextOf(stream.deviceDomain));
        return CameraOf(site.FindDevice(address, stream.devicePort, 0), stream.channel);
    }
    case AddressServerStreamStruct::Kind:
        return FindByName(site, std::bit_cast<AddressServerStreamStruct>(entry));
    case BothServersStreamStruct::Kind:
        return FindByName(site, std::bit_cast<BothServersStreamStruct>(entry));
    case DomainServerStreamStruct::Kind:
        return FindByName(site, std::bit_cast<DomainServerStreamStruct>(entry));
    default:
        return {};
    }
}

} // namespace

ChannelSource FindSource(const Site& site, const std::shared_ptr<Device>& device, int channel)
{
    const ChannelSource own = CameraOf(device, channel);
    const bool isFetched = !own.camera && device->What().kind == Description::Storage;
    return isFetched ? FollowEntry(site, *device, channel - device->What().FirstIpChannel()) : own;
}

bool IsRecordingOn(const Device& device, int channel)
{
    return device.Get<RecordCfgStruct>(channel).enabled != 0;
}

} // namespace site
