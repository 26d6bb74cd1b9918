#pragma once

#include "api/Groups.h"
#include "api/GuiThread.h"
#include "logical/Entity/DatabaseSession/GroupNodeSession.h"
#include "logical/Entity/Entity.h"
#include "platform/common/ObserverList.h"
#include "platform/common/Refuse.h"
#include "platform/rivet/Ref.h"

#include <mutex>

namespace sentrel {

class CGroup;

// A member of a group that wraps a device's element: what cameras, alarm inputs and decode outputs share.
// It stays in its group when the element or its device goes; it is then detached.
template <class Node, class Interface, class Element, class Observer>
class CGroupNode : public CEntity, public Interface {
public:
    using ElementType = Element;

    CGroupNode(const NodeTable& table, const NodeRow& row)
        : CEntity(row.ID)
        , m_table(table)
        , m_pid(row.PID)
        , m_elementID(row.ElementID)
        , m_name(row.Name)
    {
    }

    ID GetID() const override { return CEntity::GetID(); }
    std::string GetPID() const override { return m_pid; }
    ID GetElementID() const { return m_elementID; }

    std::string GetName() const override
    {
        const std::shared_lock lock(GroupMutex());
        return m_name;
    }

    // GUI thread, like everything that changes a node.
    bool SetName(const std::string& name)
    {
        AssertGuiThread();
        if (!IsValid())
            return Refuse(ErrorNo::Deleted);
        if (GetName() == name)
            return true;
        if (!GroupNodeSession::UpdateName(m_table, GetID(), name))
            return false;
        TakeName(name);
        return true;
    }

    bool RestoreDefaultName()
    {
        Element* element = GetElement();
        return element ? SetName(DefaultName(*element)) : Refuse(ErrorNo::Deleted);
    }

    static std::string DefaultName(const Element& element)
    {
        return element.GetDeviceName() + "_" + ElementName(element);
    }

    // Of the group that holds the node.
    ID GetGroupID() const override;
    std::string GetGroupName() const override;
    int GetSequence() const override;

    // Of the device that the element belongs to.
    ID GetDeviceID() const override { return Ask(&Element::GetDeviceID, ID()); }
    std::string GetDeviceName() const override { return Ask(&Element::GetDeviceName, std::string()); }
    Device::DeviceCategory GetDeviceCategory() const override
    {
        return Ask(&Element::GetDeviceCategory, Device::NoDevice);
    }
    int GetUserID() const override { return Ask(&Element::GetUserID, -1); }
    LoginParamStruct GetLoginParam() const override { return Ask(&Element::GetLoginParam, LoginParamStruct()); }
    std::string GetDeviceAddress() const override { return Ask(&Element::GetDeviceAddress, std::string()); }
    std::string GetDeviceSerialNo() const override { return Ask(&Element::GetDeviceSerialNo, std::string()); }
    int GetDeviceSupportFlags() const override { return Ask(&Element::GetDeviceSupportFlags, 0); }

    bool AddObserver(Observer* observer) override { return m_observers.AddObserver(observer); }
    bool RemoveObserver(Observer* observer) override { return m_observers.RemoveObserver(observer); }

    // For the group manager and the device registry.
    Element* GetElement() const
    {
        const std::shared_lock lock(GroupMutex());
        return m_element;
    }
    void SetElement(Element* element)
    {
        const std::unique_lock lock(GroupMutex());
        m_element = element;
    }
    void SetGroupLocked(CGroup* group) { m_group = group; }
    CGroup* GetGroupLocked() const { return m_group; } // null when deleted
    void SetDeletedLocked()
    {
        SetDeleted();
        m_group = nullptr;
        m_element = nullptr;
    }
    template <class Param> void Tell(void (Observer::*member)(const Param&), const Param& param)
    {
        m_observers.Post(member, param);
    }

protected:
    // Its row is already changed.
    void TakeName(const std::string& name)
    {
        {
            const std::unique_lock lock(GroupMutex());
            m_name = name;
        }
        TellNameChanged();
    }

    // The element's answer, or the fallback of a detached node. Devices outlive the nodes.
    template <class Result, class Class> Result Ask(Result (Class::*getter)() const, Result detached) const
    {
        const Element* element = GetElement();
        return element ? (element->*getter)() : detached;
    }

    template <class Struct> Struct DescribeNode() const
    {
        Struct record;
        record.PID = m_pid;
        record.GroupID = GetGroupID();
        record.GroupName = GetGroupName();
        if (const Element* element = GetElement()) {
            record.DeviceID = element->GetDeviceID();
            record.UserID = element->GetUserID();
            record.DeviceName = element->GetDeviceName();
            record.DeviceCategory = element->GetDeviceCategory();
        }
        return record;
    }

private:
    virtual void TellNameChanged() = 0;

    const NodeTable& m_table;
    const std::string m_pid;
    const ID m_elementID;
    std::string m_name;
    CGroup* m_group = nullptr;
    Element* m_element = nullptr;
    CObserverList<Observer> m_observers;
};

inline std::string ElementName(const IAbstractChannel& element)
{
    return element.GetChannelName();
}
inline std::string ElementName(const IAbstractAlarmInput& element)
{
    return element.GetAlarmInputName();
}
inline std::string ElementName(const IAbstractDecodeOutput& element)
{
    return element.GetDecodeOutputName();
}
inline ID ElementID(const IAbstractChannel& element)
{
    return element.GetChannelID();
}
inline ID ElementID(const IAbstractAlarmInput& element)
{
    return element.GetAlarmInputID();
}
inline ID ElementID(const IAbstractDecodeOutput& element)
{
    return element.GetDecodeOutputID();
}

} // namespace sentrel
