#pragma once

#include "api/DeviceStructs.h"
#include "api/Permission.h"

#include <condition_variable>
#include <mutex>
#include <vector>

// Changes that a thread of the synchronisation server asks of the GUI thread. The asking thread builds the request with
// all that the change needs, waits, and reads the outcome. A request is used once.
namespace sentrel {

class CSyncRequest {
public:
    // False when the time is over. A wake-up that comes first counts.
    bool TimedWait(int milliseconds)
    {
        std::unique_lock lock(m_mutex);
        return m_woken.wait_for(lock, std::chrono::milliseconds(milliseconds), [this] { return m_isDone; });
    }
    void Wakeup()
    {
        const std::scoped_lock lock(m_mutex);
        m_isDone = true;
        m_woken.notify_all();
    }

    void SetErrorCode(int module, int code) { m_module = module, m_code = code; }
    void GetErrorCode(int& module, int& code) const { module = m_module, code = m_code; }

private:
    std::mutex m_mutex;
    std::condition_variable m_woken;
    bool m_isDone = false;
    int m_module = 0;
    int m_code = 0;
};

namespace SyncOutcome {

class Flag : public CSyncRequest {
public:
    void SetResult(bool succeeded) { m_succeeded = succeeded; }
    bool IsSucceeded() const { return m_succeeded; }

private:
    bool m_succeeded = false;
};

// What a creation gives; -1 when it failed.
class NewID : public CSyncRequest {
public:
    void SetNewID(ID id) { m_id = id; }
    ID GetNewID() const { return m_id; }

private:
    ID m_id;
};

} // namespace SyncOutcome

namespace SyncField {

template <class T> struct Value {
    using Type = T;
    T value;
};

struct GroupID : Value<ID> {
    ID GetGroupID() const { return value; }
};
struct CameraID : Value<ID> {
    ID GetCameraID() const { return value; }
};
struct ChannelID : Value<ID> {
    ID GetChannelID() const { return value; }
};
struct UserID : Value<ID> {
    ID GetUserID() const { return value; }
};
struct StorageServerID : Value<ID> {
    ID GetStorageServerID() const { return value; }
};
struct SMSID : Value<ID> {
    ID GetSMSID() const { return value; }
};
struct Index : Value<int> {
    int GetIndex() const { return value; }
};
struct Sequence : Value<int> {
    int GetSequence() const { return value; }
};
struct StreamType : Value<int> {
    int GetStreamType() const { return value; }
};
struct ProtocolType : Value<int> {
    int GetProtocolType() const { return value; }
};
struct Role : Value<int> {
    int GetRole() const { return value; }
};
struct Port : Value<std::uint16_t> {
    std::uint16_t GetPort() const { return value; }
};
struct PID : Value<std::string> {
    std::string GetPID() const { return value; }
};
struct Name : Value<std::string> {
    std::string GetName() const { return value; }
};
struct Password : Value<std::string> {
    std::string GetPassword() const { return value; }
};
struct Address : Value<std::string> {
    std::string GetAddress() const { return value; }
};
struct LoginParam : Value<LoginParamStruct> {
    LoginParamStruct GetLoginParam() const { return value; }
};
struct Permissions : Value<std::vector<UserPermissionStruct>> {
    const std::vector<UserPermissionStruct>& GetPermissions() const { return value; }
};
struct FormerPermissions : Value<std::vector<UserPermissionStruct>> {
    const std::vector<UserPermissionStruct>& GetFormerPermissions() const { return value; }
};

} // namespace SyncField

template <class Outcome, class... Fields> class CSyncChange : public Outcome, public Fields... {
public:
    explicit CSyncChange(const typename Fields::Type&... values)
        : Fields{{values}}...
    {
    }
};

using CCreateGroupInterrupted = CSyncChange<SyncOutcome::NewID, SyncField::Name, SyncField::Index>;
using CModifyGroupInterrupted = CSyncChange<SyncOutcome::Flag, SyncField::GroupID, SyncField::Name>;
using CModifyGroupIndexInterrupted = CSyncChange<SyncOutcome::Flag, SyncField::GroupID, SyncField::Index>;
using CDeleteGroupInterrupted = CSyncChange<SyncOutcome::Flag, SyncField::GroupID>;

using CCreateCameraInterrupted =
    CSyncChange<SyncOutcome::NewID, SyncField::GroupID, SyncField::ChannelID, SyncField::PID, SyncField::Sequence>;
using CModifyCameraInterrupted = CSyncChange<SyncOutcome::Flag, SyncField::GroupID, SyncField::CameraID,
    SyncField::Name, SyncField::StreamType, SyncField::ProtocolType, SyncField::SMSID>;
using CModifyCameraIndexInterrupted =
    CSyncChange<SyncOutcome::Flag, SyncField::GroupID, SyncField::CameraID, SyncField::Index>;
using CDeleteCameraInterrupted = CSyncChange<SyncOutcome::Flag, SyncField::GroupID, SyncField::CameraID>;
using CDeleteCameraListInterrupted = CSyncChange<SyncOutcome::Flag, SyncField::GroupID>;

using CCreateUserInterrupted =
    CSyncChange<SyncOutcome::NewID, SyncField::Name, SyncField::Password, SyncField::Role, SyncField::Permissions>;
using CModifyUserInterrupted = CSyncChange<SyncOutcome::Flag, SyncField::UserID, SyncField::Name, SyncField::Password,
    SyncField::Role, SyncField::Permissions, SyncField::FormerPermissions>;
using CDeleteUserInterrupted = CSyncChange<SyncOutcome::Flag, SyncField::UserID>;

using CCreateStorageServerInterrupted = CSyncChange<SyncOutcome::NewID, SyncField::Name, SyncField::LoginParam>;
using CModifyStorageServerInterrupted =
    CSyncChange<SyncOutcome::Flag, SyncField::StorageServerID, SyncField::Name, SyncField::LoginParam>;
using CDeleteStorageServerInterrupted = CSyncChange<SyncOutcome::Flag, SyncField::StorageServerID>;

using CCreateSMSInterrupted = CSyncChange<SyncOutcome::NewID, SyncField::Name, SyncField::Address, SyncField::Port>;
using CModifySMSInterrupted =
    CSyncChange<SyncOutcome::Flag, SyncField::SMSID, SyncField::Name, SyncField::Address, SyncField::Port>;
using CDeleteSMSInterrupted = CSyncChange<SyncOutcome::Flag, SyncField::SMSID>;

} // namespace sentrel
