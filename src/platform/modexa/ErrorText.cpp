#include "platform/modexa/ErrorText.h"

#include "api/ErrorCode.h"
#include "platform/rivet/Error.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <QCoreApplication>

#include <unordered_map>

namespace Modexa {

static constexpr const char* Context = "Modexa::ErrorText";

static const char* FindClientText(int code)
{
    using namespace sentrel::ErrorNo;
    static const std::unordered_map<int, const char*> texts = {
        {NoSuchRole, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This role does not exist.")},
        {Deleted, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This item was deleted, or its device is missing.")},
        {NotAllowed, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This entry is not allowed.")},
        {DatabaseRefused, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The database refused the change.")},
        {NoSuchServer, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This server was not found.")},
        {NoSuchStreamMediaServer, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This stream-media server was not found.")},
        {NoSuchStorageServer, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This storage server was not found.")},
        {AddressTaken, QT_TRANSLATE_NOOP("Modexa::ErrorText", "Another server or device has this address.")},
        {AlreadyLoggedIn, QT_TRANSLATE_NOOP("Modexa::ErrorText", "Already logged in.")},
        {NotLoggedIn, QT_TRANSLATE_NOOP("Modexa::ErrorText", "Not logged in.")},
        {TwoLoginsWait, QT_TRANSLATE_NOOP("Modexa::ErrorText", "Two logins are waiting already.")},
        {NoSuchChannel, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The device has no such channel.")},
        {ServersFull, QT_TRANSLATE_NOOP("Modexa::ErrorText", "There are 16 servers already.")},
        {AddressNotResolved, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The address could not be resolved.")},
        {GroupsFull, QT_TRANSLATE_NOOP("Modexa::ErrorText", "There are 256 groups already.")},
        {CamerasFull, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The system holds 1024 cameras already.")},
        {AlarmInputsFull, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The system holds 1024 alarm inputs already.")},
        {DecodeOutputsFull, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The system holds 1024 decode outputs already.")},
        {CameraInGroup, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The group holds this camera already.")},
        {AlarmInputInGroup, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The group holds this alarm input already.")},
        {DecodeOutputInGroup, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The group holds this decode output already.")},
        {NoSuchCamera, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This camera is in no such group.")},
        {NoSuchAlarmInput, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This alarm input is in no such group.")},
        {NoSuchDecodeOutput, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This decode output is in no such group.")},
        {GroupNameTaken, QT_TRANSLATE_NOOP("Modexa::ErrorText", "Another group has this name.")},
        {NoSuchGroup, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This group does not exist.")},
        {GroupHasAllCameras, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The group holds 64 cameras already.")},
        {GroupHasAllAlarmInputs, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The group holds 64 alarm inputs already.")},
        {GroupHasAllDecodeOutputs,
            QT_TRANSLATE_NOOP("Modexa::ErrorText", "The group holds 64 decode outputs already.")},
        {MailNotComposed, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The e-mail could not be composed.")},
        {MailNotSent, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The e-mail could not be sent.")},
        {RoleRefused, QT_TRANSLATE_NOOP("Modexa::ErrorText", "This account cannot have this role.")},
        {NoSuchUser, QT_TRANSLATE_NOOP("Modexa::ErrorText", "There is no such account, or nobody is signed in.")},
        {WrongPassword, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The user name or password is wrong.")},
        {UsersFull, QT_TRANSLATE_NOOP("Modexa::ErrorText", "There are 51 accounts already.")},
        {UserNameTaken, QT_TRANSLATE_NOOP("Modexa::ErrorText", "Another account has this name.")},
        {FileNotWritten, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The file cannot be written.")},
        {FileNotRead, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The file cannot be read.")},
        {NoPicture, QT_TRANSLATE_NOOP("Modexa::ErrorText", "There is no picture yet.")},
        {ModuleMissing,
            QT_TRANSLATE_NOOP("Modexa::ErrorText", "A part of the client is missing. Please install it again.")},
        {DiskFull, QT_TRANSLATE_NOOP("Modexa::ErrorText", "The disk is full.")},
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
    return QCoreApplication::translate(Context, "Unknown error (%1, %2).").arg(module).arg(code);
}

QString GetLastErrorText()
{
    const Rivet::Error::ErrorCode error = Rivet::Error::GetLastError();
    return GetErrorText(error.Module, error.Code);
}

} // namespace Modexa
