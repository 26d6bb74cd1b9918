/*
 * Passes each call on to a CSessionWorker, which holds the login, the wish for alarms and the last
 * failure. The simple getters and setters take the worker's mutex here and copy single values in
 * or out. Calls that log in, log out or arm go to the worker without that lock held.
 */
#include "platform/common/DeviceSession.h"

#include "platform/common/SessionWorker.h"

namespace sentrel {

CDeviceSession::CDeviceSession(IDeviceSessionOwner& owner, const LoginParamStruct& param, int board, bool guard)
    : m_worker(std::make_shared<CSessionWorker>())
{
    // Kept as a plain pointer, so the owner has to live until Close has returned.
    m_worker->owner = &owner;
    m_worker->param = param;
    m_worker->board = board;
    m_worker->guard = guard;
}

CDeviceSession::~CDeviceSession()
{
    // Runs also after an explicit Close, so the worker's Close has to bear a second call.
    Close();
}

void CDeviceSession::SetLoginParam(const LoginParamStruct& param)
{
    const std::scoped_lock lock(m_worker->mutex);
    m_worker->param = param;
}

LoginParamStruct CDeviceSession::GetLoginParam() const
{
    const std::scoped_lock lock(m_worker->mutex);
    return m_worker->param;
}

bool CDeviceSession::Login(bool priority)
{
    return m_worker->Login(priority);
}

void CDeviceSession::LoginAtStart()
{
    {
        // The flag is set before the login starts, and the inner block gives the mutex back before
        // Login runs.
        const std::scoped_lock lock(m_worker->mutex);
        m_worker->isFromStart = true;
    }
    m_worker->Login(false);
}

int CDeviceSession::WaitForLogin()
{
    return m_worker->WaitForLogin();
}

void CDeviceSession::GetLoginFailure(int& kind, int& code) const
{
    // One lock for both values, so that the code belongs to the kind it is returned with.
    const std::scoped_lock lock(m_worker->mutex);
    kind = m_worker->failure.kind;
    code = m_worker->failure.code;
}

void CDeviceSession::Logout(bool asynchronous)
{
    m_worker->Logout(asynchronous);
}

void CDeviceSession::AskAgain()
{
    m_worker->PlanQuestion();
}

void CDeviceSession::Close()
{
    m_worker->Close();
}

int CDeviceSession::GetUserID() const
{
    const std::scoped_lock lock(m_worker->mutex);
    return m_worker->userID;
}

bool CDeviceSession::IsSender(int userID) const
{
    const std::scoped_lock lock(m_worker->mutex);
    // Without the first test, -1 would count as a sender whenever senderID is -1 as well.
    return userID != -1 && m_worker->senderID == userID;
}

std::string CDeviceSession::GetLoginIP() const
{
    const std::scoped_lock lock(m_worker->mutex);
    return m_worker->device.address;
}

std::uint16_t CDeviceSession::GetDevicePort() const
{
    const std::scoped_lock lock(m_worker->mutex);
    return m_worker->device.port;
}

int CDeviceSession::GetDeviceType() const
{
    const std::scoped_lock lock(m_worker->mutex);
    return m_worker->device.type;
}

bool CDeviceSession::IsGuard() const
{
    const std::scoped_lock lock(m_worker->mutex);
    return m_worker->guard;
}

bool CDeviceSession::SetGuard(bool arm)
{
    return m_worker->SetGuard(arm);
}

void CDeviceSession::SetGuardLater(bool arm)
{
    m_worker->SetGuardLater(arm);
}

void CDeviceSession::OnException(int type, int userID, int channel)
{
    CSessionWorker::OnException(type, userID, channel);
}

void CDeviceSession::SetRetryInterval(int milliseconds)
{
    // Static, so a new interval applies to all sessions and not to a single one.
    CSessionWorker::retryInterval = milliseconds;
}

} // namespace sentrel
