#pragma once

#include "api/records/Record.h"
#include "platform/talviksdk/site/Description.h"

#include <QByteArray>

#include <cstring>
#include <span>

namespace site {

// One kind of configuration record. Devices keep it under the get command's number.
struct RecordKind {
    using enum RecordScope;
    using Filler = void (*)(QByteArray& record, const Description& device, int channel);

    unsigned get; // 0: can only be written
    unsigned set; // 0: can only be read
    unsigned bytes;
    RecordScope scope;
    bool batch = false; // read and written through the batch functions only
    bool sizeWord = true;
    bool presetSize = false; // a read is refused without its size word
    Filler fill = nullptr; // gives the fields their first values

    constexpr unsigned Number() const { return get ? get : set; }
};

template <DeviceRecord Record> constexpr RecordKind KindOf(RecordKind::Filler fill = nullptr)
{
    constexpr RecordCommands its = Record::Commands;
    return {its.get, its.set, sizeof(Record), its.scope, its.IsBatch(), true, its.presetSize, fill};
}

// The bytes are a whole record of this type.
template <class Record> Record FromBytes(const QByteArray& bytes)
{
    Record record;
    std::memcpy(&record, bytes.constData(), sizeof(record));
    return record;
}

// The records whose fields have a meaning.
std::span<const RecordKind> FilledRecordKinds();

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
    PtzRecord, // presets, routes and patterns
    TagRecord,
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
