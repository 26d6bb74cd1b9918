#pragma once

#include "api/DeviceStructs.h"

#include <cstdint>
#include <memory>
#include <string>

struct TALV_DEVICE_INFO;

namespace sentrel {

struct CSessionWorker;

// The device or server that a session belongs to. It is told one thing at a time, in the order in which it happened,
// on the session's threads or inside its own call of Logout. No lock of the session is held that its functions need.
class IDeviceSessionOwner {
public:
    virtual ~IDeviceSessionOwner() = default;

    // Asked before a login that nobody has called for. The owner of one that waits for another calls Login then.
    virtual bool MayLogIn() const { return true; }
    // Asked while the address server is silent, of the place of the last login.
    virtual bool MayBeAt(const std::string& /*address*/) const { return true; }
    // A device of another type is logged out again, and the login has failed.
    virtual bool AcceptsDeviceType(int /*typeCode*/) const { return true; }

    virtual void OnLogin(int userID, const TALV_DEVICE_INFO& info) = 0;
    // The kind is an ErrorModule: Client when the address was not resolved, else DeviceSDK.
    virtual void OnLoginFailed(int kind, int code) = 0;
    // Logged out, or the connection is lost.
    virtual void OnLogout() = 0;
    virtual void OnChannelOnline(int /*channel*/, bool /*online*/) { }
    virtual void OnDescribed(const TALV_DEVICE_INFO& /*info*/) { } // after AskAgain
};

// One login to one device or server, with its alarm channel. Any thread.
class CDeviceSession {
public:
    // Board 0 is the device itself, others are the subsystems of a cascading server.
    explicit CDeviceSession(
        IDeviceSessionOwner& owner, const LoginParamStruct& param = {}, int board = 0, bool guard = true);
    ~CDeviceSession(); // closes
    CDeviceSession(const CDeviceSession&) = delete;
    CDeviceSession& operator=(const CDeviceSession&) = delete;

    // For the next login; a standing one stays as it is.
    void SetLoginParam(const LoginParamStruct& param);
    LoginParamStruct GetLoginParam() const;

    // Starts a login and returns. (0, 2) closed, (0, 112) logged in, (0, 114) for an ordinary login while two wait.
    // A priority login goes ahead of those of all devices.
    bool Login(bool priority = false);
    // The client's own login at its start. Nobody waits for it, so the operator is told when the device refuses.
    void LoginAtStart();
    // Worker threads: waits until no login is under way. A mere look (CDeviceWork) waits hardly longer than a second
    // for a device that didn't answer the last time. The user id, or -1 with the last failure as last error.
    int WaitForLogin();
    // Why the session is not logged in; both 0 when no login has failed and no connection was lost.
    void GetLoginFailure(int& kind, int& code) const;

    // The user id is -1 when this returns, and waiting logins come to nothing. Asynchronous: the device is told later.
    // The caller holds no lock that the owner's functions take.
    void Logout(bool asynchronous = false);
    // After a while the device describes itself once more, if it is still logged in.
    void AskAgain();
    // For good: logs out, and the owner is never called again.
    void Close();

    int GetUserID() const; // -1 while logged out
    // An alarm of this log-in is the device's own. A device that was lost has sent some that are still on their way.
    bool IsSender(int userID) const;
    // Of the last good login, kept after it.
    std::string GetLoginIP() const;
    std::uint16_t GetDevicePort() const;
    int GetDeviceType() const; // -1 before any

    // The wish to receive alarms. A device sends them while it is logged in and armed.
    bool IsGuard() const;
    // False when the device refuses; the wish then stays as it was.
    bool SetGuard(bool arm);
    // The wish changes at once, the device is told later.
    void SetGuardLater(bool arm);

    // The device SDK's notice, from the NetSDK loop.
    static void OnException(int type, int userID, int channel);
    // After how long a session that lost or could not reach its device tries again: 10 s, shorter in tests.
    static void SetRetryInterval(int milliseconds);

private:
    const std::shared_ptr<CSessionWorker> m_worker;
};

} // namespace sentrel
