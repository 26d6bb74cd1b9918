#pragma once

#include "devices/Device.h"
#include "devices/Linkages.h"

#include <shared_mutex>

namespace sentrel {

// A channel, alarm input or decode output. It lives as long as the process: when its device is deleted, or doesn't
// report it any more, it keeps its id, name and kind and answers the rest like one without a device.
class CDeviceElement {
public:
    CDeviceElement(CDevice& device, const ElementRow& row)
        : m_device(device)
        , m_row(row)
    {
    }
    virtual ~CDeviceElement() = default;
    CDeviceElement(const CDeviceElement&) = delete;
    CDeviceElement& operator=(const CDeviceElement&) = delete;

    static std::unique_ptr<CDeviceElement> Make(CDevice& device, const ElementRow& row);

    CDevice* GetOwner() const; // null while the element or its device is gone
    virtual CLinkages* GetLinkages() { return nullptr; }

    // Under the device manager's mutex.
    const ElementRow& GetRowLocked() const { return m_row; }
    void SetReportedLocked(const std::string& name, bool present);
    void SetOnlineLocked(bool online) { m_online = online; }
    void SetTalkLocked(bool talk) { m_talk = talk; }
    bool IsOnlineLocked() const { return m_online; }
    bool IsListedLocked() const;

protected:
    template <class T> T Read(T ElementRow::* field) const
    {
        const std::shared_lock lock(GetMutex());
        return m_row.*field;
    }
    template <class T> void Write(T ElementRow::* field, const T& value)
    {
        const std::unique_lock lock(GetMutex());
        m_row.*field = value;
    }
    bool IsOnline() const;
    bool TakesTalk() const;
    const CDevice& GetDevice() const { return m_device; }
    std::shared_mutex& GetMutex() const;

private:
    CDevice& m_device;
    ElementRow m_row;
    bool m_online = false;
    bool m_talk = false;
};

template <class Interface> class CElement : public Interface, public CDeviceElement {
public:
    using CDeviceElement::CDeviceElement;

    std::string GetPID() const override { return GetDevice().GetPID(); }
    ID GetDeviceID() const override { return Ask(&CDevice::GetID, ID()); }
    std::string GetDeviceName() const override { return Ask(&CDevice::GetName, std::string()); }
    Device::DeviceCategory GetDeviceCategory() const override
    {
        return Ask(&CDevice::GetDeviceCategory, Device::NoDevice);
    }
    int GetUserID() const override { return Ask(&CDevice::GetUserID, -1); }
    LoginParamStruct GetLoginParam() const override { return Ask(&CDevice::GetLoginParam, LoginParamStruct()); }
    std::string GetDeviceAddress() const override { return Ask(&CDevice::GetAddress, std::string()); }
    std::string GetDeviceSerialNo() const override { return Ask(&CDevice::GetSN, std::string()); }
    int GetDeviceSupportFlags() const override { return Ask(&CDevice::GetSupportFlags, 0); }

protected:
    template <class Result> Result Ask(Result (CDevice::*getter)() const, Result withoutDevice) const
    {
        const CDevice* device = GetOwner();
        return device ? (device->*getter)() : withoutDevice;
    }
};

} // namespace sentrel
