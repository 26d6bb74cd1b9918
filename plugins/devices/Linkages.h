#pragma once

#include "devices/DeviceStore.h"

#include <map>
#include <span>

namespace sentrel {

class CDevice;

// How the client reacts to the events of one device or of one of its elements. Any thread.
class CLinkages {
public:
    using Rule = bool (*)(int eventType);

    // Element 0 is the device itself.
    CLinkages(CDevice& device, ID elementID, Rule accepts)
        : m_device(device)
        , m_elementID(elementID)
        , m_accepts(accepts)
    {
    }

    bool Accepts(int eventType) const { return m_accepts(eventType); }
    // Under the device manager's mutex.
    void Load(const LinkageRow& row) { m_params[row.EventType] = row.Param; }

    // Unknown events, and those for which nothing was ever set, answer false.
    bool Get(ClientLinkageParam* param, int eventType) const;
    bool Set(int eventType, const ClientLinkageParam* param) { return Set({&eventType, 1}, *param); }
    bool Set(std::span<const int> eventTypes, const ClientLinkageParam& param); // all or none

private:
    CDevice& m_device;
    const ID m_elementID;
    const Rule m_accepts;
    std::map<int, ClientLinkageParam> m_params; // guarded by the device manager's mutex
};

} // namespace sentrel
