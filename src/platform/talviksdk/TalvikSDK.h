#pragma once

#include "api/DeviceRecords.h"

#include <cstdint>
#include <string>
#include <vector>

class QImage;

// The functions through which every device is reached. All may be called from any thread and block until the device has
// answered. A log-in is a user id of 1 or more, -1 is none; ids and handles are never given twice in one run. A bool is
// true on success; after a failure TALV_GetLastError tells the calling thread why.

enum TALV_ERROR : int {
    TALV_ERROR_NOT_SUPPORTED = 23, // the device has no such command, channel, input or output: not worth a message
    TALV_ERROR_BUFFER_TOO_SMALL = 43, // ask again with a larger one
    TALV_ERROR_NOT_SUPPORTED_OLD = 1000, // as 23, from some devices
    TALV_ERROR_BUFFER_TOO_SMALL_OLD = 1001, // as 43, from some devices
    TALV_ERROR_PASSWORD = 3001,
    TALV_ERROR_UNREACHABLE = 3002, // also a stream that is lost for now
    TALV_ERROR_NOT_LOGGED_IN = 3003,
    TALV_ERROR_REFUSED = 3004, // wrong size, null buffer, nothing stored there
    TALV_ERROR_ADDRESS_UNKNOWN = 3005,
    TALV_ERROR_NO_MICROPHONE = 3006,
    TALV_ERROR_STREAM_KEY = 3007,
    TALV_ERROR_NO_RECORDING = 3008,
};

// Of the calling thread's last failed call; a success leaves it alone.
unsigned TALV_GetLastError();
// An English sentence, null for a code that is none of ours.
const char* TALV_GetErrorText(int code);

// Start and log-in

// Opens the device network for the program's folder. Both can be called again.
bool TALV_Init(const std::string& home);
// Ends all log-ins and waits for running callbacks.
void TALV_Cleanup();
// How long a log-in may take.
bool TALV_SetConnectTime(unsigned waitMs, unsigned retries);

// A new user id, or -1. Board 0 is the device itself, others are the subsystems of a cascading server.
int TALV_Login(
    const std::string& address, uint16_t port, const std::string& user, const std::string& password, int board = 0);
// Ends the session with its guard, streams and voice links.
bool TALV_Logout(int userId);
// Asks an address server where a device is.
bool TALV_FindAddress(const std::string& server, uint16_t port, const std::string& nameOrSerial, std::string* address,
    uint16_t* devicePort);

struct TALV_CHANNEL {
    int number = 0, kind = 0; // kind 0 analog, 1 IP, 2 zero channel
    bool online = false, ipTalk = false;
    std::string name;
};
struct TALV_ALARM_IN {
    int number = 0, index = 0, kind = 0; // kind 0 local, 1 IP, 2 wireless, 3 call for help
    bool online = false;
    std::string name;
};
struct TALV_SCREEN { // decode output
    int number = 0;
    bool online = false;
    std::string name;
};
struct TALV_BOARD {
    int board = 0, category = 0; // category 5 encode, 6 decode subsystem
    std::string name;
};
struct TALV_DEVICE_INFO {
    std::string serialNumber, name;
    int typeCode = 0, firstChannel = 0, talk = 0; // talk > 0: the device takes voice
    unsigned flags = 0; // 0x40: streams take an encryption key
    std::vector<TALV_CHANNEL> channels; // in channel order, a zero channel last
    std::vector<TALV_ALARM_IN> alarmInputs;
    std::vector<TALV_SCREEN> screens;
    std::vector<TALV_BOARD> boards;
};
bool TALV_GetDeviceInfo(int userId, TALV_DEVICE_INFO* info);

enum TALV_EXCEPTION : int {
    TALV_EXCEPTION_SESSION_ENDED = 1, // the user id is dead from now on
    TALV_EXCEPTION_CHANNEL_OFFLINE = 2,
    TALV_EXCEPTION_CHANNEL_ONLINE = 3,
};
// Callbacks run on threads of the SDK, two of them at the same time for two devices. When clearing or replacing one
// returns, no call runs and none follows. So hold no lock that the callback takes, and don't clear it from inside it.
using TALV_EXCEPTION_CALLBACK = void (*)(int type, int userId, int channel, void* user);
void TALV_SetExceptionCallBack(TALV_EXCEPTION_CALLBACK function, void* user);

// Opens or closes the alarm channel of this log-in: only then does it send alarm messages.
bool TALV_SetGuard(int userId, bool on);

// Upkeep

// The SDK's own log: level 3 on, 0 off. With autoDelete 1 it keeps the ten newest files.
bool TALV_SetLogToFile(int level, const char* folder, int autoDelete);
bool TALV_RebootDVR(int userId);
// The device forgets its stored records.
bool TALV_RestoreConfig(int userId);
bool TALV_GetDVRWorkState_V30(int userId, void* out); // 57760 bytes

// Records with functions of their own; the comment gives their bytes.
bool TALV_GetRtspConfig(int userId, int zero, void* record, unsigned size); // 60
bool TALV_SetRtspConfig(int userId, int zero, const void* record, unsigned size);
bool TALV_GetScaleCFG_V30(int userId, void* record); // 20
bool TALV_SetScaleCFG_V30(int userId, const void* record);
bool TALV_GetAtmFrameFormat_V30(int userId, int zero, void* record); // 2084
bool TALV_SetAtmFrameFormat_V30(int userId, int zero, const void* record);
bool TALV_GetAtmProtocol(int userId, void* record); // 36920
bool TALV_GetIPCProtoList(int userId, void* record); // 1016
// These want their size word preset.
bool TALV_GetPDList(int userId, void* record); // 2760
bool TALV_GetArrayList(int userId, void* record); // 1544
bool TALV_GetVDList(int userId, void* record); // 33800
bool TALV_GetArraySpaceAlloc(int userId, int slot, void* record); // 2052
// Size word preset to 24 or 40; 80 bytes for command 3220, no record for 3223.
bool TALV_RemoteControl(int userId, unsigned command, void* record, unsigned size);

// Capabilities and configuration

// Writes a zero-terminated XML document; the request has no terminator.
bool TALV_GetDeviceAbility(
    int userId, unsigned type, const void* request, unsigned requestLength, void* out, unsigned outSize);

// The device's clock. The other commands stand with their records, in api/records.
enum TALV_COMMAND : unsigned {
    TALV_GET_TIMECFG = 118,
    TALV_SET_TIMECFG = 119,
};
// Channel -1 is the whole device. The record's length must be exactly the command's. "returned" may be null.
bool TALV_GetDVRConfig(int userId, unsigned command, int channel, void* out, unsigned size, unsigned* returned);
bool TALV_SetDVRConfig(int userId, unsigned command, int channel, const void* in, unsigned size);
// For several items at once: one EventChannelCondition and one status each. When an item fails, the call still
// succeeds; the first failed item's status is then also the last error.
bool TALV_GetDeviceConfig(int userId, unsigned command, unsigned count, const void* conditions, unsigned conditionBytes,
    uint32_t* status, void* out, unsigned outBytes);
bool TALV_SetDeviceConfig(int userId, unsigned command, unsigned count, const void* conditions, unsigned conditionBytes,
    uint32_t* status, const void* in, unsigned inBytes);

// Alarms, alarm outputs, voice

enum TALV_MESSAGE : int {
    TALV_MESSAGE_ALARM = 0x1100,
    TALV_MESSAGE_ALARM_V30 = 0x4000,
    TALV_MESSAGE_AUX = 0x2820,
    TALV_MESSAGE_MATRIX = 0x1104,
    TALV_MESSAGE_VCA = 0x1102,
    TALV_MESSAGE_FACE = 0x1112,
    TALV_MESSAGE_SCENE_CHANGE = 0x1130,
    TALV_MESSAGE_AUDIO = 0x1150,
    TALV_MESSAGE_DEFOCUS = 0x1151,
    TALV_MESSAGE_QUALITY = 0x6000,
};
// Alarmer and buffer are valid during the call only. As for the exception callback, clearing waits.
using TALV_MESSAGE_CALLBACK = void (*)(int command, TALV_ALARMER* alarmer, char* buffer, unsigned length, void* user);
bool TALV_SetDVRMessageCallBack_V30(TALV_MESSAGE_CALLBACK function, void* user);

bool TALV_GetAlarmOut_V30(int userId, unsigned char* states); // 96 bytes, 0 = off
bool TALV_SetAlarmOut(int userId, int output, int on);

// The PC's microphone for voice. Starts are counted, so a broadcast and a talk can overlap. Both arguments are null.
bool TALV_ClientAudioStart_V30(void* voiceData, void* user);
bool TALV_ClientAudioStop();
// A voice link, or -1. Voice channel 1 is the device's speaker, the number of an IP channel is that camera's.
int TALV_AddDVR_V30(int userId, int voiceChannel);
bool TALV_DelDVR_V30(int link);

// Pictures

// A handle, or -1. Type 0 is the main stream, any other the smaller sub stream.
int TALV_OpenStream(int userId, int channel, int type, const std::string& key);
// The picture at a time in milliseconds since 1970, 0 = now.
bool TALV_ReadPicture(int stream, int64_t timeMs, QImage* picture);
bool TALV_CloseStream(int stream);
