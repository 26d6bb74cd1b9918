#pragma once

#include "api/Device.h"
#include "api/Subsystem.h"
#include "devices/DeviceStore.h"
#include "devices/Linkages.h"
#include "platform/common/DeviceSession.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <atomic>

namespace sentrel {

class CDeviceElement;
class CDeviceManager;

// A device, a cascading server, or one of a server's subsystems. It lives as long as the process; once deleted it
// keeps its id, name and kind, and answers the rest like one that was never logged in.
class CDevice : public IAbstractDevice, public ISubsystem, private IDeviceSessionOwner {
public:
    CDevice(CDeviceManager& manager, const DeviceRow& row, CDevice* server = nullptr);
    ~CDevice() override;

    std::string GetPID() const override;
    ID GetID() const override { return m_id; }
    std::string GetName() const override;
    Device::DeviceCategory GetDeviceCategory() const override { return m_category; }

    int GetUserID() const override { return m_session.GetUserID(); }
    bool IsSender(int userID) const { return m_session.IsSender(userID); }
    LoginParamStruct GetLoginParam() const override;
    std::string GetLoginIP() const override { return m_session.GetLoginIP(); }
    std::string GetSN() const override;
    int GetDeviceType() const override { return m_session.GetDeviceType(); }

    // A subsystem that waits for its server logs that in, and follows it.
    bool Login(bool priority = false) override;
    void LoginAtStart() { m_session.LoginAtStart(); }
    void Logout(bool asynchronous = false) override { m_session.Logout(asynchronous); }
    int WaitForLogin() override;
    void GetLoginFailure(int& kind, int& code) const override;
    bool Refresh() override;

    bool IsGuard() const override { return m_session.IsGuard(); }
    bool SetGuard(bool arm) override;
    bool GetEventLinkage(ClientLinkageParam* param, int eventType) const override;
    bool SetEventLinkage(int eventType, const ClientLinkageParam* param) override;

    int GetTalkAbilityValue() const override { return m_talk; }
    int GetBoardNo() const override { return m_boardNo; }
    int GetFirstChannelNo() const override { return m_firstChannelNo; }
    // Without those that are away; once the server is deleted, all that it ever had.
    std::vector<IAbstractDevice*> GetEncodeSubsystems() const override;
    std::vector<IAbstractDevice*> GetDecodeSubsystems() const override;
    bool IsNewSubsystem() const override { return m_isNew; }
    std::vector<IAbstractChannel*> GetChannels() const override;
    std::vector<IAbstractAlarmInput*> GetAlarmInputs() const override;
    std::vector<IAbstractDecodeOutput*> GetDecodeOutputs() const override;

    std::string GetAddress() const;
    std::uint16_t GetPort() const;
    int GetSupportFlags() const { return m_supportFlags; }

    // For the manager and the elements.
    CDeviceManager& GetManager() const { return m_manager; }
    CLinkages& GetLinkages() { return m_linkages; }
    bool IsListed() const { return m_state == State::Listed; }
    CDeviceElement& AddElementLocked(const ElementRow& row);

    // The database is changed already; the caller holds the manager's change mutex.
    void SetData(const std::string& name, const LoginParamStruct& login);
    void SetDeleted();
    void SetUnloaded() { Retire(State::Deleted); } // nobody is told: the device is still in the database

    // The two steps of SetGuard: many devices are asked, and then stored, together.
    bool AskForGuard(bool arm);
    bool KeepGuard(bool arm, bool isStored); // otherwise the device goes back

    // The caller holds no lock.
    void LoginAnew(const LoginParamStruct& login);
    void Close();

private:
    // Absent: the server has no such board at present.
    enum class State { Listed, Absent, Deleted };
    struct Report;
    struct Changes;

    bool MayLogIn() const override { return !WaitsForServer(); }
    // A board is where its server is.
    bool MayBeAt(const std::string& address) const override { return !m_server || m_server->GetLoginIP() == address; }
    bool AcceptsDeviceType(int typeCode) const override;
    void OnLogin(int userID, const TALV_DEVICE_INFO& info) override;
    void OnLoginFailed(int kind, int code) override;
    void OnLogout() override;
    void OnChannelOnline(int channel, bool online) override;
    void OnDescribed(const TALV_DEVICE_INFO& info) override;

    // What the device tells of itself becomes what we know of it. These run under the manager's change mutex.
    void TakeDescription(const TALV_DEVICE_INFO& info, Changes& changes);
    void TakeElements(const std::vector<Report>& reports);
    void ChangeElements(const std::vector<ElementRow>& rows);
    void TakeSubsystems(const std::vector<TALV_BOARD>& boards, Changes& changes);
    void AddSubsystem(const TALV_BOARD& board, Changes& changes);
    void Retire(State state);
    void Leave(State state); // and tells it
    void Return();
    template <class Concerns> void SetOnline(const Concerns& concerns, bool online);
    // This one without it.
    static void FollowChanges(const Changes& changes);

    // One session asks: a server may lock the account after a few wrong passwords.
    bool WaitsForServer() const { return m_server && GetUserID() == -1 && m_server->GetUserID() == -1; }
    std::vector<Report> ReadReports(const TALV_DEVICE_INFO& info) const;
    template <class Element, class Interface> std::vector<Interface*> GetElements(int kind) const;
    std::vector<CDevice*> CopySubsystems() const; // also absent and deleted ones
    std::vector<IAbstractDevice*> GetSubsystems(Device::DeviceCategory category) const;
    void Tell(int type, int failureKind = 0, int failureCode = 0) const;
    void TellElement(int type, const CDeviceElement& element) const;

    CDeviceManager& m_manager;
    CDevice* const m_server; // of a subsystem
    const ID m_id;
    const Device::DeviceCategory m_category;
    const int m_boardNo;
    std::atomic<State> m_state;
    std::atomic<bool> m_isNew = false;

    // Guarded by the manager's mutex.
    std::string m_name;
    LoginParamStruct m_login;
    std::string m_serialNo;
    std::vector<std::unique_ptr<CDeviceElement>> m_elements; // in number order
    std::vector<CDevice*> m_subsystems;

    std::atomic<int> m_talk = 0;
    std::atomic<int> m_firstChannelNo = 1;
    std::atomic<int> m_supportFlags = 0;
    std::atomic<int> m_channelNotices = 0;

    CLinkages m_linkages;
    CDeviceSession m_session;
};

} // namespace sentrel
