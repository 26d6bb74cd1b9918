/*
 * Presents one alarm input of a device through the IAbstractAlarmInput interface. Its plain values
 * are read from the element's row, while event parameters go to and from its own linkages.
 */
#pragma once

#include "devices/DeviceElement.h"

namespace sentrel {

class CAlarmInput : public CElement<IAbstractAlarmInput> {
public:
    // The function given to the linkages accepts a single event type, AlarmInputEvent.
    CAlarmInput(CDevice& device, const ElementRow& row)
        : CElement(device, row)
        , m_linkages(device, row.ID, [](int eventType) { return eventType == ClientEvent::AlarmInputEvent; })
    {
    }

    ID GetAlarmInputID() const override { return Read(&ElementRow::ID); }
    int GetAlarmInputType() const override { return Read(&ElementRow::Type); }
    int GetAlarmInputNo() const override { return Read(&ElementRow::No); }
    int GetAlarmInputIndex() const override { return Read(&ElementRow::Index); }
    std::string GetAlarmInputName() const override { return Read(&ElementRow::Name); }
    // The qualified name matters: a bare IsOnline() would call this method again without end.
    bool IsOnline() const override { return CDeviceElement::IsOnline(); }
    bool GetEventParam(ClientLinkageParam* param, int eventType) const override
    {
        return m_linkages.Get(param, eventType);
    }
    bool SetEventParam(int eventType, const ClientLinkageParam* param) override
    {
        return m_linkages.Set(eventType, param);
    }

    CLinkages* GetLinkages() override { return &m_linkages; }

private:
    CLinkages m_linkages;
};

} // namespace sentrel
