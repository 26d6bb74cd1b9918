#pragma once

#include "platform/talviksdk/site/Description.h"

#include <QByteArray>

namespace site {

// One kind of configuration record. Devices keep it under the get command's number.
struct RecordKind {
    enum Scope {
        Device, // channel -1
        Zero, // channel 0
        Wide, // channel 0xffff
        First, // channel 1
        Channel,
        Input,
        Output,
        Group, // of 64 IP channels
        Any, // whatever number the caller gives, from 0
    };

    unsigned get; // 0: can only be written
    unsigned set; // 0: can only be read
    unsigned bytes;
    Scope scope;
    bool batch = false; // read and written through the batch functions only
    bool sizeWord = true;

    unsigned Number() const { return get ? get : set; }
};

// Numbers for what has a function of its own, or none. Callers cannot reach them as commands.
enum OwnRecord : unsigned {
    FirstOwnRecord = 1000000,
    RtspRecord = FirstOwnRecord,
    ScaleRecord,
    AtmFrameFormatRecord,
    AtmProtocolRecord,
    IpcProtocolListRecord,
    DiskListRecord,
    ArrayListRecord,
    VirtualDiskListRecord,
    ArraySpaceRecord,
    WorkStateRecord,
    ClockRecord, // seconds that the device is ahead, 64 bits
};

// Null for a number that no device knows.
const RecordKind* FindRecordKind(unsigned command);

// Whether this device has such a record for this channel, input, output or group.
bool HasRecord(const Description& device, const RecordKind& kind, int channel);

// What a device answers before anybody has written the record. Every byte without a known meaning holds 0xA5, so that a
// client that drops or clears what it should carry is found at once.
QByteArray FirstRecord(const Description& device, const RecordKind& kind, int channel);

QByteArray ToGbk(const std::string& text);
std::string FromGbk(const char* field, std::size_t width);

} // namespace site
