/*
 * Makes the element class that fits a row's kind and answers for the state that all kinds share.
 * Elements have no mutex of their own but use the manager's, so the Locked methods expect it to be
 * held.
 */
#include "devices/DeviceElement.h"

#include "devices/AlarmInput.h"
#include "devices/Channel.h"
#include "devices/DecodeOutput.h"
#include "devices/DeviceManager.h"

namespace sentrel {

std::unique_ptr<CDeviceElement> CDeviceElement::Make(CDevice& device, const ElementRow& row)
{
    switch (row.Kind) {
    case ElementKind::Channel:
        return std::make_unique<CChannel>(device, row);
    case ElementKind::AlarmInput:
        return std::make_unique<CAlarmInput>(device, row);
    // Any kind other than the two above becomes a decode output.
    default:
        return std::make_unique<CDecodeOutput>(device, row);
    }
}

std::shared_mutex& CDeviceElement::GetMutex() const
{
    return m_device.GetManager().GetMutex();
}

CDevice* CDeviceElement::GetOwner() const
{
    const std::shared_lock lock(GetMutex());
    return IsListedLocked() ? &m_device : nullptr;
}

bool CDeviceElement::IsListedLocked() const
{
    return m_row.Present && m_device.IsListed();
}

void CDeviceElement::SetReportedLocked(const std::string& name, bool present)
{
    m_row.Name = name;
    m_row.Present = present;
    // Being reported does not bring an element online. One that goes loses the flag, so it is
    // offline when it returns until SetOnlineLocked says otherwise.
    m_online = m_online && present;
}

bool CDeviceElement::IsOnline() const
{
    const std::shared_lock lock(GetMutex());
    return m_online && IsListedLocked();
}

bool CDeviceElement::TakesTalk() const
{
    const std::shared_lock lock(GetMutex());
    return m_talk && IsListedLocked();
}

} // namespace sentrel
