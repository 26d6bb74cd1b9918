#include "CapabilitySet/DeviceConfig/ConfigCommands.h"

#include "CapabilitySet/private/Failure.h"

#include <QDebug>

#include <cstring>
#include <limits>

namespace DeviceConfig::Untyped {

namespace {

bool CanAsk(int userId, const RecordCommands& commands, int number)
{
    return IsUser(userId) && (!commands.IsNumbered() || commands.anyNumber || IsNumber(number));
}

enum class Direction { Get, Set };

bool FinishBatch(
    int userId, bool succeeded, Direction direction, const RecordCommands& commands, std::span<std::uint32_t> status)
{
    const char* prefix = direction == Direction::Get ? "GET" : "SET";
    if (!succeeded) {
        qDebug("[stream config]----error %s_%s, error code (%u).", prefix, commands.batchName, TALV_GetLastError());
        return Succeeded(userId, false);
    }
    const bool logsItem = direction == Direction::Set && commands.setLogsItem;
    for (std::size_t i = 0; i < status.size(); ++i) {
        if (status[i] == 0)
            continue;
        qDebug("[stream config]----error %s_%s[%s], error code (%u).", prefix, commands.batchName,
            logsItem ? std::to_string(i).c_str() : "i", status[i]);
        succeeded = false; // the SDK's last error is that of the first such item
    }
    return Require(succeeded, sentrel::ErrorModule::DeviceSDK, static_cast<int>(TALV_GetLastError()));
}

template <class Function, class Records>
bool RunBatch(Function function, Direction direction, int userId, const RecordCommands& commands,
    std::span<const int> channels, Records* records, unsigned itemBytes)
{
    const bool fits = !channels.empty() && channels.size() <= std::numeric_limits<unsigned>::max() / itemBytes;
    if (!IsUser(userId) || !IsAllowed(fits))
        return false;
    const auto count = static_cast<unsigned>(channels.size());
    std::vector<EventChannelCondition> conditions;
    for (const int channel : channels)
        conditions.push_back({sizeof(EventChannelCondition), channel, commands.conditionWord});
    std::vector<std::uint32_t> status(count);
    const bool succeeded = function(userId, direction == Direction::Get ? commands.get : commands.set, count,
        conditions.data(), count * sizeof(EventChannelCondition), status.data(), records, count * itemBytes);
    return FinishBatch(userId, succeeded, direction, commands, status);
}

} // namespace

bool Read(int userId, const RecordCommands& commands, int number, void* out, unsigned bytes)
{
    if (commands.IsBatch())
        return ReadBatch(userId, commands, {&number, 1}, out, bytes);
    if (commands.presetSize)
        std::memcpy(out, &bytes, sizeof bytes);
    unsigned returned = 0;
    return CanAsk(userId, commands, number)
        && Succeeded(userId, TALV_GetDVRConfig(userId, commands.get, number, out, bytes, &returned));
}

int Write(int userId, const RecordCommands& commands, int number, const void* record, unsigned bytes)
{
    if (commands.IsBatch())
        return WriteBatch(userId, commands, {&number, 1}, record, 1, bytes);
    if (!CanAsk(userId, commands, number))
        return -1;
    if (Succeeded(userId, TALV_SetDVRConfig(userId, commands.set, number, record, bytes)))
        return 0;
    return commands.setTellsCode ? static_cast<int>(TALV_GetLastError()) : -1;
}

bool ReadBatch(int userId, const RecordCommands& commands, std::span<const int> channels, void* out, unsigned itemBytes)
{
    return RunBatch(TALV_GetDeviceConfig, Direction::Get, userId, commands, channels, out, itemBytes);
}

int WriteBatch(int userId, const RecordCommands& commands, std::span<const int> channels, const void* records,
    std::size_t count, unsigned itemBytes)
{
    const bool written = IsAllowed(count == channels.size())
        && RunBatch(TALV_SetDeviceConfig, Direction::Set, userId, commands, channels, records, itemBytes);
    return written ? 0 : -1;
}

} // namespace DeviceConfig::Untyped
