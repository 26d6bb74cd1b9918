#include "CapabilitySet/DeviceConfig/ConfigCommands.h"

#include "platform/talviksdk/TalvikSDK.h"

#include <QDebug>

#include <algorithm>
#include <cstring>
#include <limits>
#include <vector>

namespace DeviceConfig {

namespace {

constexpr Command Commands[] = {
    // The device as a whole
    {100, 101, 132, -1},
    {128, 129, 68, -1, Command::CodeOfGet},
    {134, 135, 108, -1, Command::CodeOfGet},
    {224, 225, 80, -1, Command::CodeOfGet},
    {230, 231, 1156, -1},
    {305, 0, 1048, -1},
    {307, 306, 296, -1, Command::CodeOfGet},
    {309, 308, 8, -1},
    {1000, 1001, 1956, -1},
    {1006, 1007, 25348, -1},
    {1010, 1011, 1900, -1, Command::CodeOfGet},
    {1012, 1013, 564, -1, Command::CodeOfGet},
    {1028, 0, 1372, -1},
    {1034, 1035, 3204, -1},
    {1036, 1037, 492, -1},
    {1038, 1039, 5508, -1},
    {1050, 0, 2564, 0},
    {1052, 0, 1284, 0},
    {1054, 1055, 4760, -1},
    {1056, 1057, 1224, -1},
    {1060, 1061, 10660, -1},
    {1100, 1101, 180, -1},
    {1102, 1103, 48, 1},
    {1104, 1105, 288, -1},
    {1114, 1115, 320, -1, Command::CodeOfGet},
    {1130, 1131, 2364, 0xffff},
    {1134, 1135, 48, -1},
    {1161, 1162, 3848, -1},
    {1240, 0, 2340, -1},
    {1254, 1255, 1000, -1},
    {3218, 3219, 36, -1},
    {3221, 0, 44, -1},
    {6001, 6002, 40, -1},
    {6005, 6006, 12, -1},
    {6009, 0, 52, -1},
    {6103, 6104, 108, -1, Command::CodeOfGet},
    {6109, 6110, 68, -1},
    {6114, 6115, 272, -1},
    {6120, 6121, 148, -1},
    {155649, 155650, 68, -1},
    // One for each group of IP channels
    {1062, 1063, 50792, AnyChannel},
    {6013, 6014, 1028, AnyChannel},
    // One for each alarm input or output
    {1024, 1025, 1020, AnyChannel},
    {1026, 1027, 280, AnyChannel},
    {1248, 1249, 276, AnyChannel},
    {1250, 1251, 276, AnyChannel},
    // One for each channel
    {1004, 1005, 508, AnyChannel},
    {1242, 1243, 276, AnyChannel, Command::CodeOfSet},
    {1244, 1245, 276, AnyChannel, Command::CodeOfSet},
    {1246, 1247, 276, AnyChannel, Command::CodeOfSet},
    {1252, 1253, 92, AnyChannel, Command::CodeOfSet},
    {1280, 1281, 1840, AnyChannel},
    {1282, 1283, 596, AnyChannel},
    {3209, 3210, 15332, AnyChannel},
    {0, 6008, 68, AnyChannel},
    {0, 6012, 276, AnyChannel},
    {6116, 6117, 812, AnyChannel},
    {6118, 6119, 36, AnyChannel},
    {6179, 6180, 77140, AnyChannel},
};

constexpr BatchCommand BatchCommands[] = {
    {3352, 3353, 892, "FACE_DETECT"},
    {3356, 3357, 956, "SceneChange"},
    {3360, 3361, 1440, "TRAVERSE_PLANE_DETECTION"},
    {3362, 3363, 1696, "FIELD_DETECTION"},
    {3364, 3365, 364, "DEFOCUSPARAM"},
    {3366, 3367, 920, "AUDIOEXCEPTIONPARAM"},
    {5041, 5040, 1468, "VCA_DETION_PARAM"},
};

template <class Row, std::size_t Count>
const Row* Find(const Row (&table)[Count], unsigned Row::*number, unsigned command)
{
    const auto row = std::ranges::find(table, command, number);
    return command != 0 && row != std::end(table) ? row : nullptr;
}

// The channel that goes to the device; false when the caller had to name one.
bool ChooseChannel(const Command& command, int& channel)
{
    if (command.channel == AnyChannel)
        return channel >= 0;
    channel = command.channel;
    return true;
}

int FailureCode(const Command& command, Command::Failure direction)
{
    return command.failure == direction ? static_cast<int>(TALV_GetLastError()) : -1;
}

bool IsPossible(int count, unsigned itemBytes)
{
    return count > 0 && static_cast<unsigned>(count) <= std::numeric_limits<unsigned>::max() / itemBytes;
}

// What the first failed item says is the last error by now.
int FinishBatch(bool succeeded, const char* direction, const char* name, const std::vector<std::uint32_t>& status)
{
    if (!succeeded) {
        qDebug("[stream config]----error %s_%s, error code (%u).", direction, name, TALV_GetLastError());
        return -1;
    }
    int result = 0;
    for (std::size_t i = 0; i < status.size(); ++i) {
        if (status[i] == 0)
            continue;
        qDebug("[stream config]----error %s_%s[%zu], error code (%u).", direction, name, i, status[i]);
        result = -1;
    }
    return result;
}

} // namespace

std::span<const Command> GetCommands()
{
    return Commands;
}

std::span<const BatchCommand> GetBatchCommands()
{
    return BatchCommands;
}

int Read(int userId, unsigned command, void* out, int channel)
{
    const Command* row = Find(Commands, &Command::get, command);
    if (userId < 0 || !row || !out || !ChooseChannel(*row, channel))
        return -1;
    std::vector<char> record(row->bytes);
    unsigned returned = 0;
    if (!TALV_GetDVRConfig(userId, command, channel, record.data(), row->bytes, &returned))
        return FailureCode(*row, Command::CodeOfGet);
    std::memcpy(out, record.data(), row->bytes);
    return 0;
}

int Write(int userId, unsigned command, const void* record, int channel)
{
    const Command* row = Find(Commands, &Command::set, command);
    if (userId < 0 || !row || !record || !ChooseChannel(*row, channel))
        return -1;
    return TALV_SetDVRConfig(userId, command, channel, record, row->bytes) ? 0 : FailureCode(*row, Command::CodeOfSet);
}

int ReadBatch(int userId, unsigned command, const EventChannelCondition* conditions, void* out, int count)
{
    const BatchCommand* row = Find(BatchCommands, &BatchCommand::get, command);
    if (userId < 0 || !row || !IsPossible(count, row->bytes))
        return -1;
    std::vector<std::uint32_t> status(count);
    const bool succeeded = TALV_GetDeviceConfig(userId, command, count, conditions,
        count * sizeof(EventChannelCondition), status.data(), out, count * row->bytes);
    return FinishBatch(succeeded, "GET", row->name, status);
}

int WriteBatch(int userId, unsigned command, const EventChannelCondition* conditions, const void* records, int count)
{
    const BatchCommand* row = Find(BatchCommands, &BatchCommand::set, command);
    if (userId < 0 || !row || !IsPossible(count, row->bytes))
        return -1;
    std::vector<std::uint32_t> status(count);
    const bool succeeded = TALV_SetDeviceConfig(userId, command, count, conditions,
        count * sizeof(EventChannelCondition), status.data(), records, count * row->bytes);
    return FinishBatch(succeeded, "SET", row->name, status);
}

} // namespace DeviceConfig
