#pragma once

#include "api/Servers.h"
#include "logical/Entity/DatabaseSession/StorageServerSession.h"
#include "logical/Entity/Entity.h"
#include "platform/common/DeviceSession.h"
#include "platform/common/ObserverList.h"

#include <mutex>

namespace sentrel {

// A server that records cameras. Changes run on the GUI thread, logins on threads of their own.
class CStorageServer : public CEntity, public IStorageServer, private IDeviceSessionOwner {
public:
    explicit CStorageServer(const StorageServerSession::Row& row, CObserverList<IStorageServerObserver>& allServers);
    ~CStorageServer() override;

    ID GetID() const override { return CEntity::GetID(); }
    std::string GetPID() const override { return {}; }
    std::string GetName() const override;
    Device::DeviceCategory GetDeviceCategory() const override { return Device::StorageServer; }
    bool Modify(const std::string& name, const LoginParamStruct& login); // does not log in or out

    int GetUserID() const override { return m_session.GetUserID(); }
    bool IsSender(int userID) const { return m_session.IsSender(userID); }
    LoginParamStruct GetLoginParam() const override;
    std::string GetLoginIP() const override { return m_session.GetLoginIP(); }
    std::string GetSN() const override;
    int GetDeviceType() const override { return m_session.GetDeviceType(); }

    bool Login(bool priority = false) override { return m_session.Login(priority); }
    void LoginAtStart() { m_session.LoginAtStart(); }
    void Logout(bool asynchronous = false) override { m_session.Logout(asynchronous); }
    int WaitForLogin() override { return m_session.WaitForLogin(); }
    void GetLoginFailure(int& kind, int& code) const override { m_session.GetLoginFailure(kind, code); }
    bool IsLogin() const { return GetUserID() != -1; }
    bool CheckLogin() const; // the same, with an error when logged out

    bool IsGuard() const override { return m_session.IsGuard(); }
    bool SetGuard(bool arm) override;
    void FollowGuard(bool arm) { m_session.SetGuardLater(arm); } // which is stored

    // Events 20 to 29. Only the sound and the e-mail are kept.
    bool GetEventLinkage(ClientLinkageParam* param, int eventType) const override;
    bool SetEventLinkage(int eventType, const ClientLinkageParam* param) override;

    bool AddObserver(IStorageServerObserver* observer) { return m_observers.AddObserver(observer); }
    bool RemoveObserver(IStorageServerObserver* observer) { return m_observers.RemoveObserver(observer); }

    void Close(); // for good; its row is gone or the program ends

private:
    bool AcceptsDeviceType(int typeCode) const override;
    void OnLogin(int userID, const TALV_DEVICE_INFO& info) override;
    void OnLoginFailed(int kind, int code) override;
    void OnLogout() override;
    void Tell(int type, int failureKind = 0, int failureCode = 0);

    mutable std::mutex m_mutex; // the four below
    std::string m_name;
    LoginParamStruct m_login;
    std::string m_serialNo;
    StorageServerSession::Linkage m_events[StorageServerSession::EventCount];

    CObserverList<IStorageServerObserver> m_observers;
    CObserverList<IStorageServerObserver>& m_allServers;
    CDeviceSession m_session;
};

} // namespace sentrel
