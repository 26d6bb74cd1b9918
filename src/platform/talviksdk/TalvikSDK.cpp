/*
 * Carries out the SDK's calls on a site that lives inside the program, reached through
 * Site::Get(). TALV_Init opens it and TALV_Cleanup closes it. A function that concerns a device
 * opens a Call for the user id, gives up when that tests false, and then works on the device
 * behind it. Configuration goes through ReadRecord and WriteRecord for single records and through
 * RunBatch for many channels at once, where each item has its own status.
 */
#include "platform/talviksdk/TalvikSDK.h"

#include "platform/talviksdk/site/Abilities.h"
#include "platform/talviksdk/site/Call.h"
#include "platform/talviksdk/site/DeviceInfo.h"

#include <QDateTime>

#include <cstring>
#include <functional>

using site::Call;
using site::Site;

unsigned TALV_GetLastError()
{
    return unsigned(site::LastError());
}

// The texts are only marked for translation: QT_TRANSLATE_NOOP gives back the English literal,
// which the caller translates in the context "DeviceSDK". The pointer stays valid, as literals are
// static. A code without a text gives null.
const char* TALV_GetErrorText(int code)
{
    switch (code) {
    case TALV_ERROR_NOT_SUPPORTED:
    case TALV_ERROR_NOT_SUPPORTED_OLD:
        return QT_TRANSLATE_NOOP("DeviceSDK", "The device does not support this.");
    case TALV_ERROR_BUFFER_TOO_SMALL:
    case TALV_ERROR_BUFFER_TOO_SMALL_OLD:
        return QT_TRANSLATE_NOOP("DeviceSDK", "The device's answer is too long.");
    case TALV_ERROR_PASSWORD:
        return QT_TRANSLATE_NOOP("DeviceSDK", "The user name or password is wrong.");
    case TALV_ERROR_UNREACHABLE:
        return QT_TRANSLATE_NOOP("DeviceSDK", "The device cannot be reached.");
    case TALV_ERROR_NOT_LOGGED_IN:
        return QT_TRANSLATE_NOOP("DeviceSDK", "The device is not logged in.");
    case TALV_ERROR_REFUSED:
        return QT_TRANSLATE_NOOP("DeviceSDK", "The device refused the request.");
    case TALV_ERROR_ADDRESS_UNKNOWN:
        return QT_TRANSLATE_NOOP("DeviceSDK", "The address server does not know this device.");
    case TALV_ERROR_NO_MICROPHONE:
        return QT_TRANSLATE_NOOP("DeviceSDK", "No microphone was found.");
    case TALV_ERROR_STREAM_KEY:
        return QT_TRANSLATE_NOOP("DeviceSDK", "The stream is encrypted, and the key is missing or wrong.");
    case TALV_ERROR_NO_RECORDING:
        return QT_TRANSLATE_NOOP("DeviceSDK", "There is no recording at this time.");
    default:
        return nullptr;
    }
}

// Start and log-in

bool TALV_Init(const std::string& home)
{
    if (Site::Get().Open(QString::fromStdString(home)))
        return true;
    // No Call exists here that could take the failure, so the code is set directly.
    site::SetLastError(TALV_ERROR_REFUSED);
    return false;
}

void TALV_Cleanup()
{
    Site::Get().Close();
}

bool TALV_SetConnectTime(unsigned waitMs, unsigned retries)
{
    Call call("SetConnectTime");
    // The first attempt counts besides the retries: 3000 ms with 2 retries make 9000 ms in all.
    // Widening to 64 bits before adding 1 keeps the largest number of retries from wrapping to 0.
    if (call)
        call.TheSite().connectTime = std::chrono::milliseconds(waitMs) * (std::int64_t(retries) + 1);
    return bool(call);
}

int TALV_Login(
    const std::string& address, uint16_t port, const std::string& user, const std::string& password, int board)
{
    // There is no session yet that could lead to the device, so the Call finds it by address, port
    // and board.
    Call call("Login", [&](Site& site) { return site.FindDevice(address, port, board); });
    if (!call)
        return -1;
    // A wrong name and a wrong password give the same code, so the caller cannot tell which of
    // them it was.
    if (user != call->What().user || password != call->GetPassword()) {
        call.Fail(TALV_ERROR_PASSWORD);
        return -1;
    }
    call->log.AddByClient(site::Logged::Login);
    return call.TheSite().AddSession(call.TheDevice());
}

bool TALV_Logout(int userId)
{
    Call call("Logout", userId);
    if (!call)
        return false;
    call->log.AddByClient(site::Logged::Logout);
    call.TheSite().EndSession(userId, false);
    return true;
}

bool TALV_FindAddress(const std::string& server, uint16_t port, const std::string& nameOrSerial, std::string* address,
    uint16_t* devicePort)
{
    static constexpr uint16_t addressServerPort = 7071;
    Call call("FindAddress");
    if (!call)
        return false;
    // Checked before the name is looked up: a wrong server or port answers unreachable, even for a
    // device that the site knows.
    if (server != call.TheSite().addressServer || port != addressServerPort)
        return call.Fail(TALV_ERROR_UNREACHABLE);
    const auto device = call.TheSite().FindNamedDevice(nameOrSerial);
    if (!device)
        return call.Fail(TALV_ERROR_ADDRESS_UNKNOWN);
    *address = device->GetNetwork().address;
    *devicePort = device->GetNetwork().port;
    return true;
}

bool TALV_GetDeviceInfo(int userId, TALV_DEVICE_INFO* info)
{
    Call call("GetDeviceInfo", userId);
    if (!call)
        return false;
    *info = site::MakeDeviceInfo(*call.TheDevice());
    // A server doesn't see the boards that are off line.
    const site::Network& network = call.TheDevice()->GetNetwork();
    // Only a board that is found and off line is taken out. One that FindDevice does not find
    // stays in the list.
    std::erase_if(info->boards, [&](const TALV_BOARD& board) {
        const auto device = call.TheSite().FindDevice(network.address, network.port, board.board);
        return device && !device->IsOnline();
    });
    return true;
}

void TALV_SetExceptionCallBack(TALV_EXCEPTION_CALLBACK function, void* user)
{
    Site::Get().exceptionCallback.Set(function, user);
}

bool TALV_SetGuard(int userId, bool on)
{
    Call call("SetGuard", userId, {.key = on});
    if (!call)
        return false;
    call->log.AddByClient(on ? site::Logged::GuardOn : site::Logged::GuardOff);
    // The Call has succeeded for this user id, so its session is expected to be there; at() would
    // throw without it.
    call.TheSite().sessions.at(userId).guard = on;
    return true;
}

// Upkeep

bool TALV_SetLogToFile(int level, const char* folder, int autoDelete)
{
    // The level is only a switch: 1 and 3 do the same. A level of 0 or less, or a null folder,
    // stops the file, and that cannot fail.
    if (level > 0 && folder)
        return Site::Get().calls.StartFile(QString::fromUtf8(folder), autoDelete != 0);
    Site::Get().calls.StopFile();
    return true;
}

bool TALV_RebootDVR(int userId)
{
    Call call("RebootDVR", userId);
    if (!call)
        return false;
    // Each device in the list gets its log entry, goes away for three seconds and loses its
    // sessions. The caller's user id is of no use afterwards, and a new log-in is needed.
    for (const auto& device : call.TheSite().WithBoards(call.TheDevice())) {
        device->log.AddByClient(site::Logged::Reboot);
        device->GoAway(std::chrono::seconds(3));
        call.TheSite().EndSessions(*device);
    }
    return true;
}

bool TALV_RestoreConfig(int userId)
{
    Call call("RestoreConfig", userId);
    return call && (call->ForgetRecords() || call.Fail(TALV_ERROR_REFUSED));
}

// An unknown command is no batch command. The single-record functions therefore pass it on and let
// the device's answer decide, while RunBatch turns it away as not supported.
static bool IsBatchCommand(unsigned command)
{
    const site::RecordKind* kind = site::FindRecordKind(command);
    return kind && kind->batch;
}

// The way of all single-record getters. Batch commands are turned away, as they need the
// conditions and the status array of TALV_GetDeviceConfig. ReadRecord on the device answers 0 or
// an error code, which Check turns into the result.
static bool ReadRecord(const char* function, int userId, unsigned command, int channel, void* out, unsigned size)
{
    Call call(function, userId, {command, channel, size});
    if (call && IsBatchCommand(command))
        return call.Fail(TALV_ERROR_NOT_SUPPORTED);
    return call && call.Check(call->ReadRecord(command, channel, out, size));
}

static bool WriteRecord(const char* function, int userId, unsigned command, int channel, const void* in, unsigned size)
{
    Call call(function, userId, {command, channel, size});
    if (!call)
        return false;
    if (IsBatchCommand(command))
        return call.Fail(TALV_ERROR_NOT_SUPPORTED);
    std::string changes;
    const int code = call->WriteRecord(command, channel, in, size, &changes);
    // The note comes before the check, so it is made whether or not the write succeeded.
    call.AddNote(changes);
    return call.Check(code);
}

// The caller tells the size in the record itself.
static bool ReadListRecord(const char* function, int userId, unsigned command, int slot, void* record)
{
    std::uint32_t size = 0;
    // The size is the record's first four bytes, and the caller has to fill them in before the
    // call. Copying them makes no demand on the record's alignment. Null leaves the size at 0.
    if (record)
        std::memcpy(&size, record, sizeof(size));
    return ReadRecord(function, userId, command, slot, record, size);
}

// No size is passed, so the caller's buffer has to hold 57760 bytes.
bool TALV_GetDVRWorkState_V30(int userId, void* out)
{
    return ReadRecord("GetDVRWorkState_V30", userId, site::WorkStateRecord, 0, out, 57760);
}

// The unnamed number is ignored, here and in the setter: both use channel 0.
bool TALV_GetRtspConfig(int userId, int, void* record, unsigned size)
{
    return ReadRecord("GetRtspConfig", userId, site::RtspRecord, 0, record, size);
}

bool TALV_SetRtspConfig(int userId, int, const void* record, unsigned size)
{
    return WriteRecord("SetRtspConfig", userId, site::RtspRecord, 0, record, size);
}

// The record has 20 bytes in both directions, and the caller has to provide them all.
bool TALV_GetScaleCFG_V30(int userId, void* record)
{
    return ReadRecord("GetScaleCFG_V30", userId, site::ScaleRecord, 0, record, 20);
}

bool TALV_SetScaleCFG_V30(int userId, const void* record)
{
    return WriteRecord("SetScaleCFG_V30", userId, site::ScaleRecord, 0, record, 20);
}

// The unnamed number has no effect. The buffer has to hold 2084 bytes, as in the setter.
bool TALV_GetAtmFrameFormat_V30(int userId, int, void* record)
{
    return ReadRecord("GetAtmFrameFormat_V30", userId, site::AtmFrameFormatRecord, 0, record, 2084);
}

bool TALV_SetAtmFrameFormat_V30(int userId, int, const void* record)
{
    return WriteRecord("SetAtmFrameFormat_V30", userId, site::AtmFrameFormatRecord, 0, record, 2084);
}

// The buffer has to hold 36920 bytes.
bool TALV_GetAtmProtocol(int userId, void* record)
{
    return ReadRecord("GetAtmProtocol", userId, site::AtmProtocolRecord, 0, record, 36920);
}

// The buffer has to hold 1016 bytes.
bool TALV_GetIPCProtoList(int userId, void* record)
{
    return ReadRecord("GetIPCProtoList", userId, site::IpcProtocolListRecord, 0, record, 1016);
}

// As in the two lists below, the record is also input: its first four bytes have to tell its size.
bool TALV_GetPDList(int userId, void* record)
{
    return ReadListRecord("GetPDList", userId, site::DiskListRecord, 0, record);
}

bool TALV_GetArrayList(int userId, void* record)
{
    return ReadListRecord("GetArrayList", userId, site::ArrayListRecord, 0, record);
}

bool TALV_GetVDList(int userId, void* record)
{
    return ReadListRecord("GetVDList", userId, site::VirtualDiskListRecord, 0, record);
}

// The slot takes the place of the channel. The buffer has to hold 2052 bytes.
bool TALV_GetArraySpaceAlloc(int userId, int slot, void* record)
{
    return ReadRecord("GetArraySpaceAlloc", userId, site::ArraySpaceRecord, slot, record, 2052);
}

bool TALV_RemoteControl(int userId, unsigned command, void* record, unsigned size)
{
    Call call("RemoteControl", userId, {.key = command, .size = size});
    if (!call)
        return false;
    std::uint32_t sizeWord = 0;
    // Read only when the record is long enough to have it. Otherwise the word stays 0, which
    // equals neither size accepted below.
    if (record && size >= sizeof(sizeWord))
        std::memcpy(&sizeWord, record, sizeof(sizeWord));
    // Command 3223 must come without a record and 3220 with one of 80 bytes. For others the record
    // has 24 or 40 bytes and begins with its own size: 24 bytes that begin with 24 pass, 24 bytes
    // that begin with 40 are refused.
    const bool fits = command == 3223 ? !record
        : command == 3220             ? record && size == 80
                                      : sizeWord == size && (size == 24 || size == 40);
    return fits || call.Fail(TALV_ERROR_REFUSED);
}

// Capabilities and configuration

// The channel that a request of one of these types asks for, for the call log and the failures on request.
static std::optional<int> RequestedChannel(const QByteArray& request)
{
    // The first tag that holds a number wins; one with other text in it leaves the choice to the
    // next. In "<channelID> 33 </channelID>" the text begins after the 11 characters of the tag
    // and ends at the next "<", and trimming leaves 33.
    for (const QByteArray tag : {"<channelID>", "<channelNO>"}) {
        const qsizetype begin = request.indexOf(tag);
        if (begin < 0)
            continue;
        const qsizetype text = begin + tag.size();
        bool isNumber = false;
        const int channel = request.mid(text, request.indexOf('<', text) - text).trimmed().toInt(&isNumber);
        if (isNumber)
            return channel;
    }
    return std::nullopt;
}

bool TALV_GetDeviceAbility(
    int userId, unsigned type, const void* request, unsigned requestLength, void* out, unsigned outSize)
{
    // Null counts as an empty request, whatever length comes with it. The array is a copy of the
    // caller's bytes.
    const QByteArray wanted(static_cast<const char*>(request), request ? qsizetype(requestLength) : 0);
    Call call("GetDeviceAbility", userId, {type, RequestedChannel(wanted), outSize});
    if (!call)
        return false;
    std::optional<QByteArray> answer;
    // A type that the device lacks leaves the answer empty and fails below, just as when
    // AbilityDocument gives none.
    if (!call->What().lacks.count(type)) {
        call.Unlock();
        answer = site::AbilityDocument(call->What(), type, wanted);
    }
    if (!answer)
        return call.Fail(TALV_ERROR_NOT_SUPPORTED);
    static constexpr unsigned pictureResolutions = 1026; // a record, the others are texts
    // A text needs one byte more for its closing zero, which QByteArray keeps behind its data: a
    // text of 100 bytes takes 101, a record of 100 bytes takes 100.
    const std::size_t size = std::size_t(answer->size()) + (type == pictureResolutions ? 0 : 1);
    if (!out)
        return call.Fail(TALV_ERROR_REFUSED);
    // Nothing is cut: an answer that does not fit leaves the buffer as it was.
    if (size > outSize)
        return call.Fail(TALV_ERROR_BUFFER_TOO_SMALL);
    std::memcpy(out, answer->constData(), size);
    return true;
}

bool TALV_GetDVRConfig(int userId, unsigned command, int channel, void* out, unsigned size, unsigned* returned)
{
    if (!ReadRecord("GetDVRConfig", userId, command, channel, out, size))
        return false;
    // Optional. After a failure the caller's variable keeps its old value.
    if (returned)
        *returned = size;
    return true;
}

bool TALV_SetDVRConfig(int userId, unsigned command, int channel, const void* in, unsigned size)
{
    return WriteRecord("SetDVRConfig", userId, command, channel, in, size);
}

// One request for many channels. Item number i has the condition i, the status i and the i-th of
// equal slices of the records. All pointers are the caller's and have to last until RunBatch
// returns.
struct Batch {
    const char* function;
    int userId;
    unsigned command, count;
    const void* conditions;
    unsigned conditionBytes;
    uint32_t* status;
    const void* records;
    unsigned recordBytes;

    // A condition that the buffer does not fully hold comes back as zeros. RunBatch can therefore
    // ask for the first one before IsComplete has checked anything.
    EventChannelCondition Condition(unsigned item) const
    {
        EventChannelCondition condition{};
        if (conditions && conditionBytes >= (item + 1) * sizeof(condition))
            std::memcpy(&condition, static_cast<const char*>(conditions) + item * sizeof(condition), sizeof(condition));
        return condition;
    }

    bool IsComplete() const
    {
        // Only for commands that IsBatchCommand accepts, because FindRecordKind's result is used
        // without a test for null. Sizes must match exactly: 3 records of 100 bytes need 300. The
        // products have 64 bits, so a huge count cannot wrap round to a size that fits.
        const std::uint64_t itemBytes = site::FindRecordKind(command)->bytes;
        return count > 0 && conditions && status && records && recordBytes == count * itemBytes
            && conditionBytes == count * std::uint64_t(sizeof(EventChannelCondition));
    }
};

// work(call, item, channel) answers 0 or the item's error code.
static bool RunBatch(const Batch& batch, const std::function<int(Call&, unsigned, int)>& work)
{
    Call call(batch.function, batch.userId, {batch.command, batch.Condition(0).channel, batch.recordBytes});
    if (!call)
        return false;
    // Has to come before IsComplete, which relies on the command being known.
    if (!IsBatchCommand(batch.command))
        return call.Fail(TALV_ERROR_NOT_SUPPORTED);
    if (!batch.IsComplete())
        return call.Fail(TALV_ERROR_REFUSED);
    int firstFailure = 0;
    for (unsigned item = 0; item < batch.count; ++item) {
        const EventChannelCondition condition = batch.Condition(item);
        // A failure on request hits single items too; the work for such an item is then left out.
        int code = call.TheSite().TakeFailure(
            call.TheDevice().get(), batch.function, {batch.command, condition.channel, {}}, true);
        // Each condition has to tell its own size. A wrong one refuses this item, and the others
        // still run.
        if (code == 0)
            code = condition.size == sizeof(condition) ? work(call, item, condition.channel) : int(TALV_ERROR_REFUSED);
        batch.status[item] = std::uint32_t(code);
        if (code != 0)
            call.AddNote("item " + std::to_string(item) + " error " + std::to_string(code));
        if (firstFailure == 0)
            firstFailure = code;
    }
    // The batch succeeds even when items fail, so callers have to look at the status array. The
    // last error keeps the first failure: codes 0, 7, 5 leave 7.
    if (firstFailure != 0)
        site::SetLastError(firstFailure);
    return true;
}

bool TALV_GetDeviceConfig(int userId, unsigned command, unsigned count, const void* conditions, unsigned conditionBytes,
    uint32_t* status, void* out, unsigned outBytes)
{
    // The batch sees the output as read-only and just checks its size; the function below writes
    // through out itself.
    const Batch batch{"GetDeviceConfig", userId, command, count, conditions, conditionBytes, status, out, outBytes};
    return RunBatch(batch, [&](Call& call, unsigned item, int channel) {
        // IsComplete has already ruled out a count of 0 and any remainder. With 400 bytes for 4
        // items each gets 100, and item 2 begins at byte 200.
        const unsigned bytes = outBytes / count;
        return call->ReadRecord(command, channel, static_cast<char*>(out) + item * bytes, bytes);
    });
}

bool TALV_SetDeviceConfig(int userId, unsigned command, unsigned count, const void* conditions, unsigned conditionBytes,
    uint32_t* status, const void* in, unsigned inBytes)
{
    const Batch batch{"SetDeviceConfig", userId, command, count, conditions, conditionBytes, status, in, inBytes};
    return RunBatch(batch, [&](Call& call, unsigned item, int channel) {
        const unsigned bytes = inBytes / count;
        std::string changes;
        const int code =
            call->WriteRecord(command, channel, static_cast<const char*>(in) + item * bytes, bytes, &changes);
        // Noted for each item, also when its write has failed.
        call.AddNote(changes);
        return code;
    });
}

// Alarms, alarm outputs, voice

bool TALV_SetDVRMessageCallBack_V30(TALV_MESSAGE_CALLBACK function, void* user)
{
    Site::Get().messageCallback.Set(function, user);
    return true;
}

bool TALV_GetAlarmOut_V30(int userId, unsigned char* states)
{
    Call call("GetAlarmOut_V30", userId);
    if (!call)
        return false;
    if (!states)
        return call.Fail(TALV_ERROR_REFUSED);
    // No size is passed: the array needs room for every element of outputs.
    std::copy(call->outputs.begin(), call->outputs.end(), states);
    return true;
}

bool TALV_SetAlarmOut(int userId, int output, int on)
{
    Call call("SetAlarmOut", userId, {.key = on, .channel = output});
    if (!call)
        return false;
    // Also guards the access below, where at() throws for an index out of range.
    if (!call->What().FindOutput(output))
        return call.Fail(TALV_ERROR_NOT_SUPPORTED);
    call->outputs.at(std::size_t(output)) = on != 0;
    return true;
}

bool TALV_ClientAudioStart_V30(void*, void*)
{
    Call call("ClientAudioStart_V30");
    // Uses are counted, so each start needs its own stop: after two starts and one stop, one user
    // is left. Both parameters are ignored.
    if (call)
        ++call.TheSite().microphoneUsers;
    return bool(call);
}

bool TALV_ClientAudioStop()
{
    Call call("ClientAudioStop");
    if (!call)
        return false;
    // A stop without a start is refused, which keeps the count from falling below zero.
    if (call.TheSite().microphoneUsers == 0)
        return call.Fail(TALV_ERROR_REFUSED);
    --call.TheSite().microphoneUsers;
    return true;
}

static bool TakesVoice(const site::Description& device, int voiceChannel)
{
    // Channel 1 is the device's own voice channel, except on a Storage, and a camera with that
    // number is then not considered. Every other channel needs an IP camera with sound.
    if (voiceChannel == 1 && device.kind != site::Description::Storage)
        return device.talk;
    const site::Camera* camera = device.FindCamera(voiceChannel);
    return camera && camera->kind == site::Camera::Ip && camera->sound;
}

int TALV_AddDVR_V30(int userId, int voiceChannel)
{
    Call call("AddDVR_V30", userId, {.channel = voiceChannel});
    if (!call)
        return -1;
    if (!TakesVoice(call->What(), voiceChannel)) {
        call.Fail(TALV_ERROR_NOT_SUPPORTED);
        return -1;
    }
    // The number comes from the counter that log finds use too. It stays in voiceLinks with its
    // user until TALV_DelDVR_V30 takes it out.
    const int link = call.TheSite().nextId++;
    call.TheSite().voiceLinks[link] = {userId, voiceChannel};
    call->log.AddByClient(site::Logged::VoiceStart, voiceChannel);
    return link;
}

bool TALV_DelDVR_V30(int link)
{
    // The caller has only the link, so the user it belongs to is looked up first.
    Call call("DelDVR_V30", site::FindUser(&Site::voiceLinks, link), {.key = link});
    if (!call)
        return false;
    // Taking the entry out instead of erasing it keeps its channel for the log entry below.
    const auto ended = call.TheSite().voiceLinks.extract(link);
    if (ended.empty())
        return call.Fail(TALV_ERROR_NOT_LOGGED_IN);
    call->log.AddByClient(site::Logged::VoiceEnd, ended.mapped().channel);
    return true;
}
