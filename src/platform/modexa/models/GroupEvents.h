#pragma once

#include "api/Groups.h"

#include <QMetaType>

// What the group trees tell of the notices of groups and their members. Each state is the notice's type plus one.
namespace Modexa {

class CEntityEvent {
public:
    CEntityEvent() = default;
    explicit CEntityEvent(int noticeType)
        : m_stateType(noticeType + 1)
    {
    }

    int GetStateType() const { return m_stateType; }

private:
    int m_stateType = 0;
};

class CGroupEvent : public CEntityEvent {
public:
    enum StateType : int { NameChanged = 1 };
    using CEntityEvent::CEntityEvent;
};

class CCameraEvent : public CEntityEvent {
public:
    enum StateType : int {
        DeviceOnline = 1,
        DeviceOffline = 2,
        ChannelOnline = 3,
        ChannelOffline = 4,
        NameChanged = 5,
    };
    using CEntityEvent::CEntityEvent;
};

class CGroupAlarmInputEvent : public CEntityEvent {
public:
    enum StateType : int { Online = 1, Offline = 2, NameChanged = 3, DeviceParametersChanged = 4 };
    using CEntityEvent::CEntityEvent;
};

class CDecodeOutputNodeEvent : public CEntityEvent {
public:
    enum StateType : int { Online = 1, Offline = 2, NameChanged = 3 };
    using CEntityEvent::CEntityEvent;
};

// A change of the groups, or the outcome of a device import.
class CGroupMgrEvent : public CEntityEvent {
public:
    enum StateType : int {
        GroupAdded = 1,
        GroupDeleted = 2,
        OrderChanged = 3,
        DeviceImported = 4,
        DeviceImportedFailed = 5,
    };

    CGroupMgrEvent() = default;
    explicit CGroupMgrEvent(const sentrel::IGroupManagerObserver::Param& notice)
        : CEntityEvent(notice.Type)
        , m_notice(notice)
    {
    }

    unsigned DeviceId() const { return m_notice.DeviceID.AsUnsigned(); }
    std::string DevicePID() const { return m_notice.DevicePID; }
    std::string GetCreateGroupName() const { return m_notice.CreateGroupName; }
    std::vector<unsigned> GetImportedCameras() const { return AsUnsigned(m_notice.ImportedCameras); }
    std::vector<unsigned> GetImportedAlarmInputs() const { return AsUnsigned(m_notice.ImportedAlarmInputs); }
    std::vector<unsigned> GetImportedDecodeOutputs() const { return AsUnsigned(m_notice.ImportedDecodeOutputs); }
    std::vector<sentrel::AbstractChannelStruct> GetFailedImportCameras() const { return m_notice.FailedImportCameras; }
    std::vector<sentrel::AbstractAlarmInputStruct> GetFailedImportedAlarmInputs() const
    {
        return m_notice.FailedImportedAlarmInputs;
    }
    std::vector<sentrel::AbstractDecodeOutputStruct> GetFailedImportedDecodeOutputs() const
    {
        return m_notice.FailedImportedDecodeOutputs;
    }
    std::pair<int, int> GetErrorCode() const { return {m_notice.ErrorModule, m_notice.ErrorCode}; } // module, code

private:
    static std::vector<unsigned> AsUnsigned(const std::vector<sentrel::ID>& ids)
    {
        std::vector<unsigned> numbers;
        for (const sentrel::ID id : ids)
            numbers.push_back(id.AsUnsigned());
        return numbers;
    }

    sentrel::IGroupManagerObserver::Param m_notice;
};

} // namespace Modexa

Q_DECLARE_METATYPE(Modexa::CGroupEvent)
Q_DECLARE_METATYPE(Modexa::CCameraEvent)
Q_DECLARE_METATYPE(Modexa::CGroupAlarmInputEvent)
Q_DECLARE_METATYPE(Modexa::CDecodeOutputNodeEvent)
Q_DECLARE_METATYPE(Modexa::CGroupMgrEvent)
