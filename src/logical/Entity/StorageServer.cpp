/*
 * Keeps one storage server's name, login, serial number and event linkages, and leaves its
 * connection to a device session. A requested change goes to the database first, then to the
 * fields under m_mutex or to the session, so a failed write leaves memory as it was. The session
 * reports back through OnLogin, OnLoginFailed and OnLogout, and Tell passes that on to the
 * observers.
 */
#include "logical/Entity/StorageServer.h"

#include "api/GuiThread.h"
#include "logical/Entity/StorageServerManager.h"
#include "platform/common/Refuse.h"
#include "platform/talviksdk/TalvikSDK.h"

namespace sentrel {

// m_session is declared last, so the fields its callbacks use exist before it is given *this.
CStorageServer::CStorageServer(const StorageServerSession::Row& row, CObserverList<IStorageServerObserver>& allServers)
    : CEntity(row.ID)
    , m_name(row.Name)
    , m_login(row.LoginParam)
    , m_serialNo(row.SerialNo)
    , m_allServers(allServers)
    , m_session(*this, row.LoginParam, 0, row.Guard)
{
    std::copy(std::begin(row.Events), std::end(row.Events), m_events);
}

// Ends the session while the fields and overrides it calls back into still exist. The manager may
// have closed the server before, so Close has to bear a second call.
CStorageServer::~CStorageServer()
{
    Close();
}

std::string CStorageServer::GetName() const
{
    const std::scoped_lock lock(m_mutex);
    return m_name;
}

LoginParamStruct CStorageServer::GetLoginParam() const
{
    const std::scoped_lock lock(m_mutex);
    return m_login;
}

std::string CStorageServer::GetSN() const
{
    const std::scoped_lock lock(m_mutex);
    return m_serialNo;
}

bool CStorageServer::Modify(const std::string& name, const LoginParamStruct& login)
{
    AssertGuiThread();
    if (!IsValid())
        return Refuse(ErrorNo::Deleted);
    if (GetName() == name && GetLoginParam() == login)
        return true;
    // Its own ID is excepted, or a mere change of name would collide with the server's own
    // address.
    if (Rivet::The<CStorageServerManager>().IsAddressTaken(login, GetID()))
        return Refuse(ErrorNo::AddressTaken);
    if (!StorageServerSession::Update(GetID(), name, login))
        return false;
    {
        const std::scoped_lock lock(m_mutex);
        m_name = name;
        m_login = login;
    }
    // Called after m_mutex is released, because the session calls back into methods that take it.
    m_session.SetLoginParam(login);
    Tell(IStorageServerObserver::Changed);
    return true;
}

bool CStorageServer::CheckLogin() const
{
    return IsLogin() || Refuse(ErrorNo::NotLoggedIn);
}

bool CStorageServer::SetGuard(bool arm)
{
    if (!IsValid())
        return Refuse(ErrorNo::Deleted);
    if (!StorageServerSession::UpdateGuard(GetID(), arm))
        return false;
    FollowGuard(arm);
    return true;
}

static bool IsServerEvent(int eventType)
{
    return eventType >= ClientEvent::FirstDeviceEvent && eventType <= ClientEvent::LastDeviceEvent;
}

bool CStorageServer::GetEventLinkage(ClientLinkageParam* param, int eventType) const
{
    if (!IsServerEvent(eventType))
        return Refuse(ErrorNo::NotAllowed);
    const std::scoped_lock lock(m_mutex);
    // IsServerEvent has kept the index in range: if FirstDeviceEvent is 20, event 23 is entry 3.
    // The fields that SetEventLinkage drops come back as false and -1.
    const auto& linkage = m_events[eventType - ClientEvent::FirstDeviceEvent];
    *param = ClientLinkageParam(linkage.AudioWarning, linkage.EmailLinkage, false, false, false, -1);
    return true;
}

bool CStorageServer::SetEventLinkage(int eventType, const ClientLinkageParam* param)
{
    if (!IsServerEvent(eventType))
        return Refuse(ErrorNo::NotAllowed);
    if (!IsValid())
        return Refuse(ErrorNo::Deleted);
    const StorageServerSession::Linkage linkage = {param->bAudioWarning, param->bEmailLinkage};
    if (!StorageServerSession::UpdateEvent(GetID(), eventType, linkage))
        return false;
    const std::scoped_lock lock(m_mutex);
    m_events[eventType - ClientEvent::FirstDeviceEvent] = linkage;
    return true;
}

// The server may take its time to answer, and nobody waits for it.
void CStorageServer::Close()
{
    m_session.Logout(true);
    m_session.Close();
}

bool CStorageServer::AcceptsDeviceType(int typeCode) const
{
    return typeCode == 202 || typeCode == 203 || typeCode == 2213;
}

void CStorageServer::OnLogin(int, const TALV_DEVICE_INFO& info)
{
    // The device itself supplies the serial number, which is written only when it differs. GetSN
    // has released m_mutex before the lock below takes it.
    if (GetSN() != info.serialNumber) {
        StorageServerSession::UpdateSerialNo(GetID(), info.serialNumber);
        const std::scoped_lock lock(m_mutex);
        m_serialNo = info.serialNumber;
    }
    Tell(IStorageServerObserver::LoggedIn);
}

void CStorageServer::OnLoginFailed(int kind, int code)
{
    Tell(IStorageServerObserver::LoginFailed, kind, code);
}

void CStorageServer::OnLogout()
{
    Tell(IStorageServerObserver::LoggedOut);
}

// Observers of this server and observers of all servers get the same values, with an ID in place
// of a pointer.
void CStorageServer::Tell(int type, int failureKind, int failureCode)
{
    const IStorageServerObserver::Param param = {GetID(), type, failureKind, failureCode};
    m_observers.Post(&IStorageServerObserver::UpdateStorageServerState, param);
    m_allServers.Post(&IStorageServerObserver::UpdateStorageServerState, param);
}

} // namespace sentrel
