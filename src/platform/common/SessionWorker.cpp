#include "platform/common/SessionWorker.h"

#include "api/ErrorCode.h"
#include "platform/common/AlarmChannels.h"
#include "platform/common/DeviceSession.h"
#include "platform/common/DeviceWork.h"
#include "platform/common/SessionThreads.h"
#include "platform/rivet/AskAside.h"
#include "platform/rivet/Error.h"
#include "platform/rivet/Log.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <map>
#include <optional>
#include <utility>

namespace sentrel {

namespace {

// Which session a user id belongs to, from the SDK's log-in until it is over.
class CSessionIDs {
public:
    using Worker = std::shared_ptr<CSessionWorker>;

    // Never deleted, since sessions may be closed by the last destructors.
    static CSessionIDs& Instance()
    {
        static auto* const ids = new CSessionIDs;
        return *ids;
    }

    void Add(int userID, const Worker& worker)
    {
        const std::scoped_lock lock(m_mutex);
        m_workers[userID] = worker;
    }

    bool Remove(int userID)
    {
        CAlarmChannels::Instance().Forget(userID);
        const std::scoped_lock lock(m_mutex);
        return m_workers.erase(userID) > 0;
    }

    Worker Find(int userID)
    {
        const std::scoped_lock lock(m_mutex);
        const auto found = m_workers.find(userID);
        return found == m_workers.end() ? nullptr : found->second.lock();
    }

private:
    std::mutex m_mutex;
    std::map<int, std::weak_ptr<CSessionWorker>> m_workers;
};

constexpr CSessionWorker::Failure NotResolved{ErrorModule::Client, ErrorNo::AddressNotResolved};

// Held together with a session's reportMutex while its owner takes a description. Owners then need a lock that the
// window needs, too, and it would stand in line with all of them.
std::mutex describing;

void EndSDKSession(int userID)
{
    CSessionIDs::Instance().Remove(userID);
    TALV_Logout(userID);
}

} // namespace

bool CSessionWorker::Failure::IsRefusal() const
{
    return kind == ErrorModule::DeviceSDK && (code == TALV_ERROR_PASSWORD || code == TALV_ERROR_NOT_SUPPORTED);
}

bool CSessionWorker::Failure::IsSilence() const
{
    return *this == NotResolved || *this == Failure{ErrorModule::DeviceSDK, TALV_ERROR_UNREACHABLE};
}

bool CSessionWorker::Login(bool priority)
{
    const std::scoped_lock lock(mutex);
    const int refusal = closed      ? ErrorNo::Deleted
        : userID != -1              ? ErrorNo::AlreadyLoggedIn
        : !priority && waiting >= 2 ? ErrorNo::TwoLoginsWait
                                    : 0;
    if (refusal != 0) {
        Rivet::Error::SetLastError({ErrorModule::Client, refusal});
        return false;
    }
    ++(priority ? waitingFirst : waiting);
    PostLogin(priority);
    return true;
}

void CSessionWorker::PostLogin(bool priority)
{
    const auto due = priority ? CSessionThreads::first : CSessionThreads::Clock::now();
    CSessionThreads::Instance().Post([worker = shared_from_this()] { worker->RunNextLogin(); }, due);
}

// Posted once for each waiting login, but they run one after the other, and each serves all that wait when it begins.
void CSessionWorker::RunNextLogin()
{
    std::unique_lock lock(mutex);
    if (running || waiting + waitingFirst == 0)
        return;
    waiting = waitingFirst = 0;
    running = true;
    const unsigned loginRound = round;
    const LoginParamStruct loginParam = param;
    lock.unlock();

    TryLogin(loginRound, loginParam);

    lock.lock();
    if (loginRound != round)
        return;
    running = false;
    if (waiting + waitingFirst > 0)
        PostLogin(waitingFirst > 0);
    loginEnded.notify_all();
}

void CSessionWorker::TryLogin(unsigned loginRound, const LoginParamStruct& loginParam)
{
    const bool asksServer =
        loginParam.LoginMode == LoginBy::AddressServer || loginParam.LoginMode == LoginBy::DomainServer;
    Device place;
    place.address = loginParam.LoginAddress;
    place.port = loginParam.LoginPort;
    int newID = -1;
    TALV_DEVICE_INFO info;
    const Failure newFailure =
        asksServer ? LogInThroughServer(place, loginParam, newID, info) : LogInAt(place, loginParam, newID, info);
    if (newFailure.code != 0)
        Fail(loginRound, newFailure);
    else
        Succeed(loginRound, newID, place, info);
}

// While the address server is silent, the device is looked for where it was. A late answer still counts.
CSessionWorker::Failure CSessionWorker::LogInThroughServer(
    Device& place, const LoginParamStruct& loginParam, int& newID, TALV_DEVICE_INFO& info)
{
    constexpr std::chrono::seconds Patience(3);
    const auto find = [loginParam]() -> std::optional<Device> {
        Device found;
        const bool isKnown = TALV_FindAddress(
            loginParam.LoginAddress, loginParam.LoginPort, loginParam.LoginServerID, &found.address, &found.port);
        return isKnown || TALV_GetLastError() == TALV_ERROR_ADDRESS_UNKNOWN ? std::optional(found) : std::nullopt;
    };
    const std::shared_future<std::optional<Device>> answer = Rivet::AskAside(find).share();
    place = GetLastPlace(loginParam);
    const auto isServerSilent = [&] {
        return answer.wait_for(Patience) == std::future_status::timeout || !answer.get();
    };
    if (!place.address.empty() && isServerSilent() && MayBeAt(place.address)) {
        const Failure lastFailure = LogInAt(place, loginParam, newID, info);
        if (lastFailure.code == 0)
            return {};
        if (lastFailure.IsRefusal())
            ForgetLastPlace();
    }
    place = answer.get().value_or(Device());
    return place.address.empty() ? NotResolved : LogInAt(place, loginParam, newID, info);
}

// Where the address server's device was at its last login. Empty after a change of the entry.
CSessionWorker::Device CSessionWorker::GetLastPlace(const LoginParamStruct& loginParam)
{
    const std::scoped_lock lock(mutex);
    return device.entry == loginParam ? device : Device();
}

// After a refusal. Another device may be there by now, and each try could lock the account.
void CSessionWorker::ForgetLastPlace()
{
    const std::scoped_lock lock(mutex);
    device.entry = {};
}

CSessionWorker::Failure CSessionWorker::LogInAt(
    Device& place, const LoginParamStruct& loginParam, int& newID, TALV_DEVICE_INFO& info)
{
    newID = TALV_Login(place.address, place.port, loginParam.UserName, loginParam.UserPwd, board);
    if (newID == -1)
        return {ErrorModule::DeviceSDK, int(TALV_GetLastError())};
    CSessionIDs::Instance().Add(newID, shared_from_this());

    const auto begin = std::chrono::steady_clock::now(); // the device may have come back only during the login
    const int error = !TALV_GetDeviceInfo(newID, &info) ? int(TALV_GetLastError())
        : !Accepts(info.typeCode)                       ? TALV_ERROR_NOT_SUPPORTED
                                                        : 0;
    if (error != 0) {
        EndSDKSession(newID);
        return {ErrorModule::DeviceSDK, error};
    }
    const bool isLastPlace = !place.serialNumber.empty();
    const bool isMeant = board != 0 || loginParam.LoginServerID == info.name // boards have names of their own
        || loginParam.LoginServerID == info.serialNumber;
    if (isLastPlace && (place.serialNumber != info.serialNumber || !isMeant)) {
        EndSDKSession(newID);
        return NotResolved; // another device has taken the place, or the name
    }
    place.type = info.typeCode;
    place.serialNumber = info.serialNumber;
    place.entry = loginParam;
    place.answerTime = std::chrono::steady_clock::now() - begin;
    return {};
}

bool CSessionWorker::Accepts(int deviceType)
{
    const std::scoped_lock order(reportMutex);
    return owner && owner->AcceptsDeviceType(deviceType);
}

bool CSessionWorker::MayLogIn()
{
    const std::scoped_lock order(reportMutex);
    return owner && owner->MayLogIn();
}

bool CSessionWorker::MayBeAt(const std::string& address)
{
    const std::scoped_lock order(reportMutex);
    return owner && owner->MayBeAt(address);
}

std::string CSessionWorker::Describe()
{
    const std::scoped_lock lock(mutex);
    std::string text = param.LoginAddress + ':' + std::to_string(param.LoginPort);
    if (!param.LoginServerID.empty())
        text = param.LoginServerID + " of " + text;
    return board == 0 ? text : text + " board " + std::to_string(board);
}

void CSessionWorker::Succeed(unsigned loginRound, int newID, const Device& newDevice, const TALV_DEVICE_INFO& info)
{
    std::optional<std::scoped_lock<std::mutex, std::recursive_mutex>> order(std::in_place, describing, reportMutex);
    {
        std::unique_lock lock(mutex);
        if (loginRound != round) {
            lock.unlock();
            order.reset();
            EndSDKSession(newID);
            return;
        }
        // The connection may be lost already; the notice of that has then found nobody to tell.
        if (!CSessionIDs::Instance().Find(newID)) {
            lock.unlock();
            Fail(loginRound, {ErrorModule::DeviceSDK, TALV_ERROR_UNREACHABLE});
            return;
        }
        userID = senderID = newID;
        device = newDevice;
        failure = {};
        isSilent = false;
        waiting = waitingFirst = 0;
    }
    loggedFailure = {};
    RIVET_LOG(Info, "[Session]", "%s is logged in.", Describe().c_str());
    owner->OnLogin(newID, info);
    for (const ChannelNotice& notice : std::exchange(earlyNotices, {})) {
        if (notice.sessionID == newID)
            owner->OnChannelOnline(notice.channel, notice.online);
    }
    order.reset();
    ApplyGuard();
}

void CSessionWorker::Fail(unsigned loginRound, Failure newFailure)
{
    const std::scoped_lock order(reportMutex);
    Failure before;
    RefusedLogin login;
    bool isWatched = false; // somebody has asked for this login, and tells its outcome
    {
        const std::scoped_lock lock(mutex);
        if (loginRound != round)
            return;
        before = std::exchange(failure, newFailure);
        isSilent = newFailure.IsSilence();
        login = {param, board};
        isWatched = before.code == 0 && !isFromStart;
        PlanRetry();
    }
    if (std::exchange(loggedFailure, newFailure) != newFailure)
        RIVET_LOG(Error, "[Session]", "%s cannot be logged in, error: %d, %d", Describe().c_str(), newFailure.kind,
            newFailure.code);
    owner->OnLoginFailed(newFailure.kind, newFailure.code);
    if (newFailure.IsRefusal() && !before.IsRefusal() && !isWatched)
        CAlarmChannels::Instance().Tell(login);
}

void CSessionWorker::PlanRetry()
{
    if (std::exchange(retryPlanned, true))
        return;
    CSessionThreads::Instance().Post(
        [weak = weak_from_this(), plannedRound = round] {
            if (const auto worker = weak.lock())
                worker->Retry(plannedRound);
        },
        CSessionThreads::Clock::now() + std::chrono::milliseconds(int(retryInterval)));
}

void CSessionWorker::Retry(unsigned plannedRound)
{
    const bool mayLogIn = MayLogIn();
    {
        const std::scoped_lock lock(mutex);
        if (plannedRound != round)
            return;
        retryPlanned = false;
        if (userID != -1 || failure.IsRefusal() || !mayLogIn)
            return;
        if (running || waiting + waitingFirst > 0) // that login may have failed already, and then plans no retry
            return PlanRetry();
        ++waiting;
    }
    RunNextLogin();
}

// What didn't answer the last login holds up no mere look for the whole connect time: its login goes on without it. It
// is given twice as long as a login usually takes, which is two answers, since the line may be slow.
int CSessionWorker::WaitForLogin()
{
    using namespace std::chrono_literals;
    const auto begin = std::chrono::steady_clock::now();
    std::unique_lock lock(mutex);
    while (running || waiting + waitingFirst > 0) {
        if (!isSilent || !CDeviceWork::IsLook())
            loginEnded.wait(lock);
        else if (loginEnded.wait_until(lock, begin + 1s + 4 * device.answerTime) == std::cv_status::timeout)
            break;
    }
    if (userID == -1) {
        if (failure.code != 0)
            Rivet::Error::SetLastError({failure.kind, failure.code});
        else
            Rivet::Error::SetLastError({ErrorModule::Client, closed ? ErrorNo::Deleted : ErrorNo::NotLoggedIn});
    }
    return userID;
}

void CSessionWorker::Logout(bool asynchronous)
{
    int endedID = -1;
    {
        const std::scoped_lock order(reportMutex);
        {
            const std::scoped_lock lock(mutex);
            ++round;
            running = retryPlanned = isFromStart = isSilent = false;
            waiting = waitingFirst = 0;
            failure = loggedFailure = {};
            endedID = std::exchange(userID, -1);
            senderID = -1;
        }
        loginEnded.notify_all();
        if (endedID != -1 && owner)
            owner->OnLogout();
    }
    if (endedID == -1)
        return;
    if (asynchronous)
        CSessionThreads::Instance().Post([endedID] { EndSDKSession(endedID); });
    else
        EndSDKSession(endedID);
}

void CSessionWorker::Close()
{
    {
        const std::scoped_lock order(reportMutex);
        const std::scoped_lock lock(mutex);
        owner = nullptr;
        closed = true;
        ++round;
    }
    Logout(false);
}

bool CSessionWorker::SetGuard(bool arm)
{
    const std::scoped_lock order(guardMutex);
    std::unique_lock lock(mutex);
    const int currentID = userID;
    lock.unlock();
    // A channel that the device has refused to open need not be closed.
    const bool asksDevice = currentID != -1 && (arm || armedUserID == currentID || refusedUserID != currentID);
    if (asksDevice && !TALV_SetGuard(currentID, arm)) {
        Rivet::Error::SetLastError({ErrorModule::DeviceSDK, int(TALV_GetLastError())});
        return false;
    }
    NoteGuard(currentID, arm);
    lock.lock();
    guard = arm;
    return true;
}

void CSessionWorker::SetGuardLater(bool arm)
{
    const std::scoped_lock lock(mutex);
    if (std::exchange(guard, arm) != arm && userID != -1)
        CSessionThreads::Instance().Post([worker = shared_from_this()] { worker->ApplyGuard(); });
}

void CSessionWorker::ApplyGuard()
{
    std::unique_lock order(guardMutex);
    std::unique_lock lock(mutex);
    const int currentID = userID;
    const bool arm = guard;
    lock.unlock();
    if (currentID == -1)
        return;
    if (arm == (armedUserID == currentID) || TALV_SetGuard(currentID, arm)) {
        NoteGuard(currentID, arm);
        return;
    }
    const unsigned error = TALV_GetLastError();
    if (error == TALV_ERROR_NOT_LOGGED_IN) { // lost, and nobody has told it
        CSessionIDs::Instance().Remove(currentID);
        order.unlock();
        return OnSessionEnded(currentID);
    }
    const bool isFirst = std::exchange(refusedUserID, currentID) != currentID;
    const bool isFinal = error == TALV_ERROR_NOT_SUPPORTED;
    if (isFirst)
        RIVET_LOG(
            Error, "[Session]", "The alarm channel cannot be %s, error code: %u", arm ? "opened" : "closed", error);
    if (arm && (isFinal || !isFirst))
        CAlarmChannels::Instance().Set(currentID, {.State = AlarmChannel::Refused, .Error = int(error)});
    if (!isFinal)
        PlanGuardRetry();
}

void CSessionWorker::NoteGuard(int currentID, bool isArmed)
{
    armedUserID = isArmed ? currentID : -1;
    refusedUserID = -1;
    if (currentID != -1)
        CAlarmChannels::Instance().Set(currentID, {.State = isArmed ? AlarmChannel::Open : AlarmChannel::Closed});
}

// Else the device would be on line and count as armed, and yet none of its alarms would come.
void CSessionWorker::PlanGuardRetry()
{
    if (guardRetryPlanned.exchange(true))
        return;
    CSessionThreads::Instance().Post(
        [weak = weak_from_this()] {
            if (const auto worker = weak.lock()) {
                worker->guardRetryPlanned = false;
                worker->ApplyGuard();
            }
        },
        CSessionThreads::Clock::now() + std::chrono::milliseconds(int(retryInterval)));
}

void CSessionWorker::PlanQuestion()
{
    if (questionPlanned.exchange(true))
        return;
    CSessionThreads::Instance().Post(
        [weak = weak_from_this()] {
            if (const auto worker = weak.lock()) {
                worker->questionPlanned = false;
                worker->Ask();
            }
        },
        CSessionThreads::Clock::now() + std::chrono::milliseconds(int(retryInterval)));
}

void CSessionWorker::Ask()
{
    const int notices = channelNotices;
    std::unique_lock lock(mutex);
    const int currentID = userID;
    lock.unlock();
    TALV_DEVICE_INFO info;
    if (currentID == -1)
        return; // the next login brings a description
    if (!TALV_GetDeviceInfo(currentID, &info))
        return PlanQuestion();
    const std::scoped_lock order(describing, reportMutex);
    lock.lock();
    const bool isSame = userID == currentID;
    lock.unlock();
    if (isSame && owner && notices == channelNotices)
        owner->OnDescribed(info);
    else if (isSame && owner) // what came in meanwhile is newer
        PlanQuestion();
}

void CSessionWorker::OnSessionEnded(int endedID)
{
    const std::scoped_lock order(reportMutex);
    {
        const std::scoped_lock lock(mutex);
        if (userID != endedID)
            return;
        userID = -1;
        failure = {ErrorModule::DeviceSDK, TALV_ERROR_UNREACHABLE};
        PlanRetry();
    }
    RIVET_LOG(Error, "[Session]", "%s is lost.", Describe().c_str());
    if (owner)
        owner->OnLogout();
}

void CSessionWorker::OnChannelOnline(int sessionID, int channel, bool online)
{
    const std::scoped_lock order(reportMutex);
    {
        const std::scoped_lock lock(mutex);
        if (userID != sessionID) {
            if (running)
                earlyNotices.push_back({sessionID, channel, online});
            return;
        }
    }
    ++channelNotices;
    if (owner)
        owner->OnChannelOnline(channel, online);
}

void CSessionWorker::OnException(int type, int sessionID, int channel)
{
    const auto worker = CSessionIDs::Instance().Find(sessionID);
    if (type == TALV_EXCEPTION_SESSION_ENDED)
        CSessionIDs::Instance().Remove(sessionID);
    if (!worker)
        return;
    if (type == TALV_EXCEPTION_SESSION_ENDED)
        worker->OnSessionEnded(sessionID);
    else if (type == TALV_EXCEPTION_CHANNEL_OFFLINE || type == TALV_EXCEPTION_CHANNEL_ONLINE)
        worker->OnChannelOnline(sessionID, channel, type == TALV_EXCEPTION_CHANNEL_ONLINE);
}

} // namespace sentrel
