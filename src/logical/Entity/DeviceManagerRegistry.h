#pragma once

#include "api/Arming.h"
#include "api/Linkages.h"
#include "platform/rivet/Singleton.h"

#include <atomic>
#include <memory>
#include <shared_mutex>
#include <vector>

namespace sentrel {

class CDeviceManagerLink;
class CNetworkDataHub;
class IStorageAssignment;
using INetworkDataHub = CNetworkDataHub;

// The device managers that the plug-ins supply, and look-ups over all of them. Any thread.
// A look-up that finds nothing answers false and leaves its output alone.
class CDeviceManagerRegistry {
public:
    CDeviceManagerRegistry();
    ~CDeviceManagerRegistry();

    // Attaches the plug-in's elements to their group nodes and passes its notices on to them; and the way back.
    void Register(IAbstractDeviceManager* manager);
    void Unregister(IAbstractDeviceManager* manager);

    bool FindDeviceStruct(AbstractDeviceStruct& device, int userID) const;
    bool GetAbstractChannelStruct(AbstractChannelStruct& channel, int channelNo, int userID) const;
    bool GetChannelListByUserID(std::vector<AbstractChannelStruct>& channels, int userID) const;
    bool GetChannelListByDevice(
        std::vector<AbstractChannelStruct>& channels, ID deviceID, const std::string& pid) const;

    // Only local and IP inputs, whose numbers a sensor alarm means.
    bool FindElementStruct(AbstractAlarmInputStruct& alarmInput, int alarmInputNo, int userID) const;
    bool FindEncodeElement(std::vector<AbstractAlarmInputStruct>& wirelessInputs, int userID) const;
    bool GetEncodeElementList(std::vector<AbstractAlarmInputStruct>& callsForHelp, int userID) const;

    // Null when nobody knows it. The plug-in id tells the manager.
    IAbstractDevice* FindDevice(ID deviceID, Device::DeviceCategory category, const std::string& pid) const;
    IAbstractChannel* FindChannel(ID channelID, const std::string& pid) const;

    // All that lie in one database in one commit, so that a held database is waited for once. Marks what is saved.
    void SaveLinkages(const LinkageChanges& changes) const;
    bool HasLinkageStore(const std::string& pid) const;
    // Asks the devices of all plug-ins side by side, and waits for them: not on the GUI thread. Storage servers are
    // armed by their manager.
    void SetGuards(const GuardChanges& changes) const;
    IStorageAssignment* FindStorageAssignment(const std::string& pid) const; // of the devices of this plug-in, or null

    static AbstractChannelStruct Describe(const IAbstractChannel& channel);
    static AbstractAlarmInputStruct Describe(const IAbstractAlarmInput& alarmInput);
    static AbstractDecodeOutputStruct Describe(const IAbstractDecodeOutput& decodeOutput);

    void SetNetworkDataHub(INetworkDataHub* hub) { m_hub = hub; }
    INetworkDataHub* GetNetworkDataHub() const { return m_hub; }

private:
    std::vector<IAbstractDeviceManager*> GetManagers() const; // encoding, decoding, cascading
    IAbstractDevice* FindDeviceByUserID(int userID, const std::vector<int>& kinds) const;

    mutable std::shared_mutex m_mutex;
    std::vector<std::unique_ptr<CDeviceManagerLink>> m_links;
    std::atomic<INetworkDataHub*> m_hub = nullptr;
};

} // namespace sentrel
