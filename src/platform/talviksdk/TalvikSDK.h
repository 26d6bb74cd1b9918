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

// Pictures, sound, recordings. Callers pull them by time, in milliseconds since 1970; 0 is now.

struct TALV_STREAM_ROUTE {
    int protocol = 0; // the camera's
    std::string server; // "address:port" of its stream-media server, empty for none
};
// A handle, or -1. Type 0 is the main stream, any other the smaller sub stream; a zero channel has only the first.
int TALV_OpenStream(int userId, int channel, int type, const std::string& key, const TALV_STREAM_ROUTE& route = {});
// The live picture, or the recorded one of that time, rounded down to 40. After UNREACHABLE ask again; after
// NOT_LOGGED_IN open a new stream once the device is logged in again.
bool TALV_ReadPicture(int stream, int64_t timeMs, QImage* picture);
// 8000 mono samples a second. Not supported without a microphone at the camera.
bool TALV_ReadSound(int stream, int64_t timeMs, int16_t* samples, int count);
bool TALV_CloseStream(int stream);

struct TALV_RECORDING {
    std::string name;
    int64_t begin = 0, end = 0; // seconds since 1970
    int kind = 0; // 1 to 4
    bool locked = false;
    uint64_t bytes = 0;
};
// The whole files that reach into the range, in time order; none is a success. The newest reaches to now.
bool TALV_FindRecordings(int userId, int channel, int64_t begin, int64_t end, std::vector<TALV_RECORDING>* files);

// PTZ. Cameras without it answer "not supported".

enum TALV_PTZ_COMMAND : unsigned {
    // a: 0 on or start, 1 off or stop; b: speed 1 to 7
    TALV_PTZ_LIGHT = 2,
    TALV_PTZ_WIPER = 3,
    TALV_PTZ_ZOOM_IN = 11,
    TALV_PTZ_ZOOM_OUT = 12,
    TALV_PTZ_FOCUS_NEAR = 13,
    TALV_PTZ_FOCUS_FAR = 14,
    TALV_PTZ_IRIS_OPEN = 15,
    TALV_PTZ_IRIS_CLOSE = 16,
    TALV_PTZ_UP = 21, // the stop of any direction stops all pan and tilt
    TALV_PTZ_DOWN = 22,
    TALV_PTZ_LEFT = 23,
    TALV_PTZ_RIGHT = 24,
    TALV_PTZ_UP_LEFT = 25,
    TALV_PTZ_UP_RIGHT = 26,
    TALV_PTZ_DOWN_LEFT = 27,
    TALV_PTZ_DOWN_RIGHT = 28,
    TALV_PTZ_AUTO_PAN = 29,
    // a: preset
    TALV_PTZ_SET_PRESET = 8,
    TALV_PTZ_CLEAR_PRESET = 9,
    TALV_PTZ_GOTO_PRESET = 39, // refused when it is not set
    // a: pattern; 0 stands for 1
    TALV_PTZ_RECORD_PATTERN = 34,
    TALV_PTZ_END_PATTERN_RECORDING = 35,
    TALV_PTZ_RUN_PATTERN = 36,
    TALV_PTZ_STOP_PATTERN = 44,
    TALV_PTZ_DELETE_PATTERN = 45,
    TALV_PTZ_DELETE_ALL_PATTERNS = 46,
    // a: route; b: point; c: the value. Both count from 1.
    TALV_PTZ_POINT_PRESET = 30,
    TALV_PTZ_POINT_DWELL = 31, // seconds
    TALV_PTZ_POINT_SPEED = 32,
    TALV_PTZ_DELETE_POINT = 33, // the others keep their numbers
    TALV_PTZ_RUN_ROUTE = 37,
    TALV_PTZ_STOP_ROUTE = 38,
    TALV_PTZ_BEFORE_POINT = 41,
    TALV_PTZ_AFTER_POINT = 42,

    TALV_PTZ_FOCUS_ONE_PUSH = 101,
    TALV_PTZ_RESET_LENS = 102,
    TALV_PTZ_TRACKING = 103, // a: 1 on, 0 off
};
constexpr int TALV_MAX_PRESETS = 256, TALV_MAX_ROUTES = 32, TALV_MAX_POINTS = 32;
bool TALV_Ptz(int userId, int channel, unsigned command, int a = 0, int b = 0, int c = 0);

struct TALV_POINT_FRAME { // corners on a scale of 0 to 255
    int x1, y1, x2, y2;
    int other;
};
// Centres on the box and zooms into it; out of it, when it was drawn from right to left. Equal corners only centre.
bool TALV_PtzZoomTo(int userId, int channel, const TALV_POINT_FRAME* box);
// Follows what is at this point, in fractions of the picture.
bool TALV_PtzFollow(int userId, int channel, float x, float y);

struct TALV_PTZ_STATE {
    float pan; // 0 to 360 degrees, to the right; at home 180
    float tilt; // 0 to 90 degrees, downwards; at home 45
    float zoom; // 1 to 8
    bool light, wiper, autoPan, tracking;
};
bool TALV_GetPtzState(int userId, int channel, TALV_PTZ_STATE* state);

struct TALV_CRUISE_POINT {
    enum Mark : uint8_t { End = 0, Preset256 = 1, Deleted = 2 };

    uint8_t preset, dwell, speed;
    uint8_t mark; // tells what preset 0 means

    int Preset() const { return preset == 0 && mark == Preset256 ? TALV_MAX_PRESETS : preset; } // 0: no point
    bool IsEnd() const { return preset == 0 && mark == End; }
};
struct TALV_CRUISE_RET {
    TALV_CRUISE_POINT points[TALV_MAX_POINTS];
};
static_assert(sizeof(TALV_CRUISE_RET) == 128);
bool TALV_GetCruise(int userId, int channel, int route, TALV_CRUISE_RET* points);

struct TALV_PRESET_NAME {
    uint32_t size;
    uint16_t number; // 0 is preset 256
    uint16_t zero;
    char name[96]; // UTF-8; may fill its field without a terminator
};
static_assert(sizeof(TALV_PRESET_NAME) == 104 && offsetof(TALV_PRESET_NAME, name) == 8);
// Of presets 1 to "count". Not supported by a camera that keeps no names.
bool TALV_GetPresetName(int userId, int channel, TALV_PRESET_NAME* names, int count);
// Takes the number from each record. A preset without a position also gets the present one.
bool TALV_SetPresetName(int userId, int channel, const TALV_PRESET_NAME* names, int count);
