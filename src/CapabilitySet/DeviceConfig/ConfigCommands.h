#pragma once

#include "api/DeviceRecords.h"

#include <span>

// The configuration records of devices, by the numbers of their commands. All functions block until the device has
// answered; TALV_GetLastError then tells why one failed.
namespace DeviceConfig {

struct Command {
    enum Failure { MinusOne, CodeOfGet, CodeOfSet }; // which of the two answers the device's code in place of -1

    unsigned get; // 0: the record can only be written
    unsigned set; // 0: it can only be read
    unsigned bytes;
    int channel; // AnyChannel: the caller names a channel, input, output or group
    Failure failure = MinusOne;
};
constexpr int AnyChannel = -2;

std::span<const Command> GetCommands();

// Records that belong to the device as a whole need no channel.
//
// 0 when the record was read, else -1 and an untouched "out".
int Read(int userId, unsigned command, void* out, int channel = -1);
// 0 when the record was written, else -1. It goes out as it is, with the size word that reading has set, and a device
// refuses any other: so nothing that was never read can wipe a device.
int Write(int userId, unsigned command, const void* record, int channel = -1);

// Records of several channels in one call: one condition and one record for each.
struct BatchCommand {
    unsigned get, set;
    unsigned bytes;
    const char* name; // in the debug output
};
std::span<const BatchCommand> GetBatchCommands();

// 0 when every item was read or written, else -1; the first refused item's code is then the last error.
int ReadBatch(int userId, unsigned command, const EventChannelCondition* conditions, void* out, int count);
int WriteBatch(int userId, unsigned command, const EventChannelCondition* conditions, const void* records, int count);

} // namespace DeviceConfig
