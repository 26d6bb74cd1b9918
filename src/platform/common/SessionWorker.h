#pragma once

#include "api/DeviceStructs.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

struct TALV_DEVICE_INFO;

namespace sentrel {

class IDeviceSessionOwner;

// Does the work of a session, and lives on while a thread is busy with it.
struct CSessionWorker : std::enable_shared_from_this<CSessionWorker> {
    struct Failure {
        int kind = 0;
        int code = 0;

        bool IsRefusal() const; // of the password or the device type: trying again is of no use
        bool IsSilence() const; // of the device, or of the server that knows its address
        bool operator==(const Failure&) const = default;
    };
    struct Device {
        std::string address;
        std::uint16_t port = 0;
        int type = -1;
        std::string serialNumber;
        LoginParamStruct entry; // which has led there
        std::chrono::steady_clock::duration answerTime{}; // of its description
    };
    struct ChannelNotice {
        int sessionID = -1;
        int channel = 0;
        bool online = false;
    };

    bool Login(bool priority);
    int WaitForLogin();
    void Logout(bool asynchronous);
    void Close();
    bool SetGuard(bool arm);
    void SetGuardLater(bool arm);
    static void OnException(int type, int endedID, int channel);

    void OnSessionEnded(int endedID);
    void OnChannelOnline(int sessionID, int channel, bool online);
    void PostLogin(bool priority);
    void RunNextLogin();
    void TryLogin(unsigned loginRound, const LoginParamStruct& loginParam);
    Failure LogInThroughServer(Device& place, const LoginParamStruct& loginParam, int& newID, TALV_DEVICE_INFO& info);
    Device GetLastPlace(const LoginParamStruct& loginParam);
    void ForgetLastPlace();
    Failure LogInAt(Device& place, const LoginParamStruct& loginParam, int& newID, TALV_DEVICE_INFO& info);
    void Succeed(unsigned loginRound, int newID, const Device& newDevice, const TALV_DEVICE_INFO& info);
    void Fail(unsigned loginRound, Failure newFailure);
    bool Accepts(int deviceType);
    bool MayLogIn();
    bool MayBeAt(const std::string& address);
    std::string Describe(); // for the program's log
    void PlanRetry();
    void Retry(unsigned plannedRound);
    void PlanQuestion();
    void Ask();
    void ApplyGuard();
    void NoteGuard(int currentID, bool isArmed);
    void PlanGuardRetry();

    static inline std::atomic<int> retryInterval = 10000;

    int board = 0;

    // Held while the state changes and the owner is told, so that it hears of things in their order.
    std::recursive_mutex reportMutex;
    IDeviceSessionOwner* owner = nullptr; // null when closed
    Failure loggedFailure; // a device that stays away is tried again and again, but logged once
    std::vector<ChannelNotice> earlyNotices; // that came before the login was over

    // Held while the device is armed or disarmed.
    std::mutex guardMutex;
    int armedUserID = -1; // whose alarm channel is open
    int refusedUserID = -1; // whose refusal stands in the program's log already
    std::atomic<bool> guardRetryPlanned = false;

    std::atomic<bool> questionPlanned = false;
    std::atomic<int> channelNotices = 0;

    // Guards all that follows. Nobody is called while it is held.
    std::mutex mutex;
    std::condition_variable loginEnded;
    LoginParamStruct param;
    bool guard = true;
    bool closed = false;
    int userID = -1;
    int senderID = -1; // whose alarms may still come: also after a loss, until the next login
    Device device; // of the last good login
    Failure failure; // of the last login when it failed, or why the connection is gone
    bool isSilent = false; // nobody has answered the last login; a mere loss says nothing of the next one
    unsigned round = 0; // a log-out begins a new one; what logins of earlier rounds bring is thrown away
    bool running = false;
    bool isFromStart = false; // the client's start has asked for the login; holds until a log-out
    int waiting = 0;
    int waitingFirst = 0; // those with priority
    bool retryPlanned = false;
};

} // namespace sentrel
