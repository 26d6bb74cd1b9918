#include "platform/modexa/ErrorText.h"

#include "api/ErrorCode.h"
#include "platform/rivet/Error.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <QCoreApplication>

#include <unordered_map>

namespace Modexa {

static constexpr const char* Context = "Modexa::ErrorText";

// A name, so that the tool that collects the texts sees it.
static constexpr const char* Unknown = QT_TRANSLATE_NOOP("Modexa::ErrorText", "Unknown error (%1, %2).");

static const char* FindClientText(int code)
{
    using namespace sentrel::ErrorNo;
    static const std::unordered_map<int, const char*> texts = {
        {NoSuchRole, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This user type does not exist.")},
        {Deleted, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This item was deleted, or its device is missing.")},
        {NotAllowed, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This value cannot be used here.")},
        {DatabaseRefused,
            QT_TRANSLATE_NOOP(
                "Modexa::ErrorText", "The change could not be saved. Another program may be using the database.")},
        {NoSuchServer, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This server was not found.")},
        {NoSuchStreamMediaServer, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This stream-media server was not found.")},
        {NoSuchStorageServer, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This storage server was not found.")},
        {AddressTaken, QT_TRANSLATE_NOOP("Modexa::ErrorText", "Another server or device has this address.")},
        {AlreadyLoggedIn, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The device is already logged in.")},
        {NotLoggedIn, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The device is not logged in.")},
        {TwoLoginsWait,
            QT_TRANSLATE_NOOP("Modexa::ErrorText", "The device is still being logged in to. Try again in a moment.")},
        {NoSuchChannel, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The device has no such channel.")},
        {ServersFull, QT_TRANSLATE_NOOP("Modexa::ErrorText", "No more than 16 servers can be added.")},
        {AddressNotResolved, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The address could not be resolved.")},
        {StorageServerSilent,
            QT_TRANSLATE_NOOP("Modexa::ErrorText", "The storage server that records this camera does not answer.")},
        {GroupsFull, QT_TRANSLATE_NOOP("Modexa::ErrorText", "No more than 256 groups can be added.")},
        {CamerasFull, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The system can hold no more than 1024 cameras.")},
        {AlarmInputsFull,
            QT_TRANSLATE_NOOP("Modexa::ErrorText", "The system can hold no more than 1024 alarm inputs.")},
        {DecodeOutputsFull,
            QT_TRANSLATE_NOOP("Modexa::ErrorText", "The system can hold no more than 1024 decode outputs.")},
        {CameraInGroup, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The group holds this camera already.")},
        {AlarmInputInGroup, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The group holds this alarm input already.")},
        {DecodeOutputInGroup, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The group holds this decode output already.")},
        {NoSuchCamera, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This camera is no longer in the group.")},
        {NoSuchAlarmInput, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This alarm input is no longer in the group.")},
        {NoSuchDecodeOutput, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This decode output is no longer in the group.")},
        {GroupNameTaken, QT_TRANSLATE_NOOP("Modexa::ErrorText", "Another group has this name.")},
        {NoSuchGroup, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This group does not exist.")},
        {GroupHasAllCameras, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The group can hold no more than 64 cameras.")},
        {GroupHasAllAlarmInputs,
            QT_TRANSLATE_NOOP("Modexa::ErrorText", "The group can hold no more than 64 alarm inputs.")},
        {GroupHasAllDecodeOutputs,
            QT_TRANSLATE_NOOP("Modexa::ErrorText", "The group can hold no more than 64 decode outputs.")},
        {MailNotComposed,
            QT_TRANSLATE_NOOP(
                "Modexa::ErrorText", "The e-mail could not be put together. Check its addresses and attachments.")},
        {MailNotSent,
            QT_TRANSLATE_NOOP(
                "Modexa::ErrorText", "The e-mail could not be sent. Check the e-mail settings in System Option.")},
        {RoleRefused, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This user cannot have this user type.")},
        {NoSuchUser, QT_TRANSLATE_NOOP("Modexa::ErrorText", "There is no such account, or nobody is signed in.")},
        {WrongPassword, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The user name or password is wrong.")},
        {UsersFull, QT_TRANSLATE_NOOP("Modexa::ErrorText", "No more than 51 users can be added.")},
        {UserNameTaken, QT_TRANSLATE_NOOP("Modexa::ErrorText", "Another account has this name.")},
        {FileNotWritten, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The file cannot be written.")},
        {FileNotRead, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The file cannot be read.")},
        {NoPicture, QT_TRANSLATE_NOOP("Modexa::ErrorText", "There is no picture yet.")},
        {ModuleMissing,
            QT_TRANSLATE_NOOP("Modexa::ErrorText", "A part of the client is missing. Please install it again.")},
        {DiskFull, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The disk is full.")},
        {DiskFails,
            QT_TRANSLATE_NOOP(
                "Modexa::ErrorText", "The disk does not keep what is written. It may be worn, or was removed.")},
    };
    const auto text = texts.find(code);
    return text == texts.end() ? nullptr : text->second;
}

QString GetErrorText(int module, int code)
{
    if (const char* text = module == sentrel::ErrorModule::Client ? FindClientText(code) : nullptr)
        return QCoreApplication::translate(Context, text);
    if (const char* text = module == sentrel::ErrorModule::DeviceSDK ? TALV_GetErrorText(code) : nullptr)
        return QCoreApplication::translate("DeviceSDK", text);
    return QCoreApplication::translate(Context, Unknown).arg(module).arg(code);
}

QString GetLastErrorText()
{
    const Rivet::Error::ErrorCode error = Rivet::Error::GetLastError();
    return GetErrorText(error.Module, error.Code);
}

// It doesn't advise to delete the camera: while the device's plug-in doesn't start, the client lacks the device as
// well.
QString GetUnreachedText(sentrel::ID device)
{
    return QCoreApplication::translate(Context,
        device == -1
            ? QT_TRANSLATE_NOOP("Modexa::ErrorText",
                  "The client no longer has this entry's device. If the device was added again, import it again.")
            : QT_TRANSLATE_NOOP("Modexa::ErrorText", "Failed to connect to the device."));
}

} // namespace Modexa
