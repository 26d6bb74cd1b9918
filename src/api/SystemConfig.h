/*
 * Gives read access to the signed-in user's rights and to the settings, with ISystemManager as the
 * entry that hands out one interface for each area. There are no setters among them. Only
 * ISystemConfig takes observers, and its message names what changed without the new value, so the
 * observer calls the getter again.
 */
#pragma once

#include "api/AbstractEntity.h"
#include "api/Permission.h"

#include <cstdint>
#include <string>
#include <vector>

// The client's settings as libraries and plug-ins read them. Getters answer on any thread.
namespace sentrel {

struct UserStruct {
    int ID = -1;
    std::string Name;
    std::string Password;
    // One of UserRole::Type. As lower numbers rank higher, "administrator or above" is Role <= 1.
    int Role = 0;
    int LoginTimes = 0;
    std::int64_t LastLoginTime = -1; // -1: never
};

// The arguments of HasPermission follow UserPermissionStruct. Preview on camera 12 is (1, 12, -1,
// ""), while a right on the client itself, such as UserManagement, is (406, -1, -1, "").
class IUserConfig {
public:
    virtual ~IUserConfig() = default;

    // Of the signed-in user; false when nobody is.
    virtual bool HasPermission(int type, int iparam, int iparam2, const std::string& sparam) const = 0;
    // The three arguments are outputs; read them only after true.
    virtual bool GetCurrentUserInfo(int& id, std::string& name, int& role) const = 0;
};

class ISystemConfigObserver : public IBaseObserver {
public:
    // Names three changes only. Other settings have no value here, so read them when needed
    // instead of keeping an answer.
    enum Change : int { DisplayScale = 0, ComJoystick = 1, ToolBar = 2 };
    struct Param {
        int Change = DisplayScale;
    };
    virtual void OnSystemConfigChanged(const Param& param) = 0;
};

class ISystemConfig {
public:
    virtual ~ISystemConfig() = default;

    virtual int GetLogRetentionTime() const = 0; // days
    virtual int GetDisplayScale() const = 0;
    virtual int GetInstantPlaybackTime() const = 0; // seconds
    virtual int GetNetworkPerformance() const = 0;
    virtual int GetPlayPerformance() const = 0;
    virtual bool GetEnableToolBar() const = 0;
    virtual bool GetEnableAutoLogin() const = 0;
    virtual int GetPlaybackPriority() const = 0;
    virtual bool GetEnableResumePreview() const = 0;
    virtual bool GetEnableAutoChangeStreamType() const = 0;
    virtual bool GetEnableAutoSyncTime() const = 0;
    // A time of day without a date: "03:00:00" is 10800 seconds after midnight.
    virtual std::string GetSyncTime() const = 0; // "hh:mm:ss"
    virtual int GetCOMJoystick() const = 0;
    virtual int GetSnapshotPicType() const = 0;
    virtual bool GetEnableHighlightShow() const = 0;
    virtual bool GetEnableATMOSD() const = 0;
    virtual std::string GetVideoSavedPath() const = 0;
    virtual std::string GetPictureSavedPath() const = 0;
    virtual std::string GetProfileSavedPath() const = 0;
    virtual std::string GetMotionSoundFile() const = 0;
    virtual std::string GetVideoAbnormalSoundFile() const = 0;
    virtual std::string GetAlarmInputSoundFile() const = 0;
    virtual std::string GetDeviceAbnormalSoundFile() const = 0;
    virtual std::string GetOtherAlarmSoundFile() const = 0;

    virtual bool AddObserver(ISystemConfigObserver* observer) = 0;
    virtual bool RemoveObserver(ISystemConfigObserver* observer) = 0;
};

class IEmailConfig {
public:
    virtual ~IEmailConfig() = default;

    virtual std::string GetSMTPAddr() const = 0;
    virtual std::uint16_t GetSMTPPort() const = 0;
    virtual std::string GetSMTPUserName() const = 0;
    virtual std::string GetSMTPPwd() const = 0;
    virtual std::string GetEmailFrom() const = 0;
    // Split it before use; an SMTP dialogue names each receiver separately.
    virtual std::string GetEmailTo() const = 0; // receivers joined by ";"
    virtual bool GetEnableSSL() const = 0;
    virtual bool GetEnableSmtpServerVerify() const = 0;
};

// Which function each key triggers; code 0 is none.
class IKeyConfig {
public:
    virtual ~IKeyConfig() = default;

    virtual bool GetKeys(std::vector<int>& keys) const = 0;
    // The two lookups mark "nothing" differently: compare a code with 0, but a key with -1, since
    // 0 is not reserved among keys.
    virtual int GetCodeOfKey(int key) const = 0;
    virtual int GetKeyOfCode(int code) const = 0; // -1: no key
};

// Adds nothing to its base but a type of its own, which keeps joystick and keyboard from being
// passed for each other. The inheritance is not virtual, so a class that implements both holds two
// IKeyConfig bases.
class IJoystickConfig : public IKeyConfig { };

class IKeyboardConfig : public IKeyConfig { };

class ISystemManager {
public:
    virtual ~ISystemManager() = default;

    virtual IUserConfig* GetUserConfig() = 0;
    virtual ISystemConfig* GetSystemConfig() = 0;
    virtual IEmailConfig* GetEmailConfig() = 0;
    virtual IJoystickConfig* GetJoystickConfig() = 0;
    virtual IKeyboardConfig* GetKeyboardConfig() = 0;
};

} // namespace sentrel
