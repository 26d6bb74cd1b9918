#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <tuple>
#include <type_traits>

// Configuration records cross to devices byte for byte, by the rules of api/DeviceRecords.h. Each is a struct without
// padding in the header of its subject, followed by asserts on its size and offsets. Its member "Commands" is the one
// place where the numbers of its commands stand: the client and the simulated site both go by it.

// What a device has one such record for.
enum class RecordScope {
    // The device as a whole, which these commands call by different channel numbers
    Device, // -1
    Zero, // 0
    Wide, // 0xffff
    First, // 1
    // The caller gives a number
    Channel,
    Input,
    Output,
    Group, // of 64 IP channels
    Any,
};

struct RecordCommands {
    unsigned get = 0; // 0: can only be written
    unsigned set = 0; // 0: can only be read
    RecordScope scope = RecordScope::Device;
    bool presetSize = false; // a read must bring the size word
    bool anyNumber = false; // the device judges a negative number too
    bool setTellsCode = false; // a failed write answers the device's code in place of -1

    // Of records that go through the batch functions only
    const char* batchName = nullptr; // in the debug output
    std::uint32_t conditionWord = 1;
    bool setLogsItem = false; // the debug output of a write has the number of a refused item

    constexpr bool IsNumbered() const { return scope >= RecordScope::Channel; }
    constexpr bool IsBatch() const { return batchName != nullptr; }
    constexpr int GetDeviceChannel() const
    {
        switch (scope) {
        case RecordScope::Zero:
            return 0;
        case RecordScope::Wide:
            return 0xffff;
        case RecordScope::First:
            return 1;
        default:
            return -1;
        }
    }
};

template <class T>
concept DeviceRecord = std::is_trivially_copyable_v<T> && std::is_same_v<decltype(T::Commands), const RecordCommands>;

// What an operator can change in a record, its "GetFields" lists, one field for each change: several that mean
// something only together stand in a std::tie.
template <class... Field> std::tuple<Field...> FieldList(Field&&... fields)
{
    return std::tuple<Field...>(std::forward<Field>(fields)...);
}

// Each bit is a change of its own.
template <class Word> struct FieldBits {
    Word& word;
};
template <class Word> FieldBits(Word&) -> FieldBits<Word>;

// A record whose fields nobody reads.
template <std::size_t Bytes> struct PlainBlock {
    std::uint32_t size;
    std::uint8_t other[Bytes - sizeof(std::uint32_t)];
};
