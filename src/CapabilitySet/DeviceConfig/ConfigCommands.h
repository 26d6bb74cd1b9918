#pragma once

#include "api/records/Record.h"

#include <optional>
#include <span>
#include <vector>

// Reads and writes configuration records: the type of a record chooses command and size. All functions block until the
// device has answered. A failed read gives no record, a write answers 0 or -1, and the thread's last error tells why.
namespace DeviceConfig {

namespace Untyped {
bool Read(int userId, const RecordCommands& commands, int number, void* out, unsigned bytes);
int Write(int userId, const RecordCommands& commands, int number, const void* record, unsigned bytes);
bool ReadBatch(
    int userId, const RecordCommands& commands, std::span<const int> channels, void* out, unsigned itemBytes);
int WriteBatch(int userId, const RecordCommands& commands, std::span<const int> channels, const void* records,
    std::size_t count, unsigned itemBytes);

template <class Record> std::optional<Record> Read(int userId, int number)
{
    std::optional<Record> record(std::in_place);
    if (!Read(userId, Record::Commands, number, &*record, sizeof(Record)))
        record.reset();
    return record;
}
} // namespace Untyped

template <class T>
concept Readable = DeviceRecord<T> && T::Commands.get != 0;
template <class T>
concept Writable = DeviceRecord<T> && T::Commands.set != 0;
template <class T>
concept OfDevice = DeviceRecord<T> && !T::Commands.IsNumbered();
template <class T>
concept Numbered = DeviceRecord<T> && T::Commands.IsNumbered();
template <class T>
concept Batched = DeviceRecord<T> && T::Commands.IsBatch();

template <OfDevice Record>
std::optional<Record> Read(int userId)
    requires Readable<Record>
{
    return Untyped::Read<Record>(userId, Record::Commands.GetDeviceChannel());
}

// The number is that of a channel, input, output or group.
template <Numbered Record>
std::optional<Record> Read(int userId, int number)
    requires Readable<Record>
{
    return Untyped::Read<Record>(userId, number);
}

// A record goes out as it is, with the size word that reading has set, and a device refuses any other: so nothing that
// was never read can wipe a device.
template <OfDevice Record>
int Write(int userId, const Record& record)
    requires Writable<Record>
{
    return Untyped::Write(userId, Record::Commands, Record::Commands.GetDeviceChannel(), &record, sizeof record);
}

template <Numbered Record>
int Write(int userId, int number, const Record& record)
    requires Writable<Record>
{
    return Untyped::Write(userId, Record::Commands, number, &record, sizeof record);
}

// Several channels in one call, a record for each. One refused item is a failure, and the first tells the reason.
template <Batched Record> std::optional<std::vector<Record>> ReadBatch(int userId, std::span<const int> channels)
{
    std::vector<Record> records(channels.size());
    if (!Untyped::ReadBatch(userId, Record::Commands, channels, records.data(), sizeof(Record)))
        return std::nullopt;
    return records;
}

template <Batched Record> int WriteBatch(int userId, std::span<const int> channels, const std::vector<Record>& records)
{
    return Untyped::WriteBatch(userId, Record::Commands, channels, records.data(), records.size(), sizeof(Record));
}

} // namespace DeviceConfig
