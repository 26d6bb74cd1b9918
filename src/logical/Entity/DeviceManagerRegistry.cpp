/*
 * Keeps one link per registered device manager, sorted by manager kind, and answers look-ups by
 * asking the managers in turn. They go through GetManagers, which copies the pointers under the
 * lock and then lets it go, so that no manager is asked while it is held. A device, channel or
 * alarm input that is found is turned into a plain record by the Describe functions. Linkage and
 * guard changes are split by plug-in id; a manager that can take its share in bulk gets it in one
 * call, and for the others the changes are carried out one at a time.
 */
#include "logical/Entity/DeviceManagerRegistry.h"

#include "api/StorageAssignment.h"
#include "logical/Entity/DeviceManagerLink.h"
#include "logical/Entity/StorageServerManager.h"
#include "platform/common/CallOnGuiThread.h"
#include "platform/common/Refuse.h"
#include "platform/common/SideBySide.h"
#include "platform/rivet/Log.h"

#include <algorithm>

namespace sentrel {

// Here and not in the header, which only declares CDeviceManagerLink: the unique pointers need the
// whole type to delete a link.
CDeviceManagerRegistry::CDeviceManagerRegistry() = default;
CDeviceManagerRegistry::~CDeviceManagerRegistry() = default;

// The manager stays the caller's. The link keeps only a reference to it, so it must live until
// Unregister has returned, and it may not be null.
void CDeviceManagerRegistry::Register(IAbstractDeviceManager* manager)
{
    // Made before the lock is taken, so that setting up the link does not hold up look-ups on
    // other threads.
    auto link = std::make_unique<CDeviceManagerLink>(*manager);
    const std::unique_lock lock(m_mutex);
    m_links.push_back(std::move(link));
    // Look-ups take the first match, so this order decides who is asked first. Stable, so that
    // managers of one kind stay in the order in which they registered.
    std::stable_sort(m_links.begin(), m_links.end(), [](const auto& left, const auto& right) {
        return left->GetManager().GetManagerKind() < right->GetManager().GetManagerKind();
    });
}

void CDeviceManagerRegistry::Unregister(IAbstractDeviceManager* manager)
{
    std::unique_ptr<CDeviceManagerLink> link; // ends without the lock: it waits for a running notice
    // Locals end in reverse order: the lock, declared second, is let go before the link is
    // destroyed. With the two lines swapped the link would end under the lock.
    const std::unique_lock lock(m_mutex);
    const auto found = std::find_if(
        m_links.begin(), m_links.end(), [&](const auto& entry) { return &entry->GetManager() == manager; });
    if (found == m_links.end())
        return;
    link = std::move(*found);
    m_links.erase(found);
}

// The copy does not keep the managers alive: a pointer is good only as long as its manager exists.
std::vector<IAbstractDeviceManager*> CDeviceManagerRegistry::GetManagers() const
{
    const std::shared_lock lock(m_mutex);
    std::vector<IAbstractDeviceManager*> managers;
    for (const auto& link : m_links)
        managers.push_back(&link->GetManager());
    return managers;
}

// The kinds only filter; the order of the search is that of the managers. With {Encoding,
// Cascading} a decoding manager is passed over even if it knows the user id.
IAbstractDevice* CDeviceManagerRegistry::FindDeviceByUserID(int userID, const std::vector<int>& kinds) const
{
    // -1 stands for no login and finds nothing, whatever user ids the devices report.
    if (userID == -1)
        return nullptr;
    for (const IAbstractDeviceManager* manager : GetManagers()) {
        if (std::find(kinds.begin(), kinds.end(), manager->GetManagerKind()) == kinds.end())
            continue;
        if (IAbstractDevice* device = manager->FindDeviceByUserID(userID))
            return device;
    }
    return nullptr;
}

// Short names for the lists of kinds that the look-ups below pass.
static constexpr int Encoding = IAbstractDeviceManager::EncodingDevices;
static constexpr int Decoding = IAbstractDeviceManager::DecodingDevices;
static constexpr int Cascading = IAbstractDeviceManager::CascadingServers;

bool CDeviceManagerRegistry::FindDeviceStruct(AbstractDeviceStruct& device, int userID) const
{
    const IAbstractDevice* found = FindDeviceByUserID(userID, {Encoding, Decoding, Cascading});
    // Storage servers are kept by a manager of their own that is not among the links, so they are
    // asked separately, and last. The test for -1 is repeated because FindDeviceByUserID answers
    // null for it too.
    if (!found && userID != -1)
        found = Rivet::The<CStorageServerManager>().FindServerByUserID(userID);
    if (!found)
        return false;
    // Filled by position: the values must stay in the order of the fields of AbstractDeviceStruct.
    device = {found->GetPID(), found->GetID(), found->GetName(), found->GetDeviceCategory(), found->GetLoginParam(),
        found->GetUserID(), found->GetSN()};
    return true;
}

// Describe sees only the channel. The first channel number belongs to the device, so it is added
// to each record here.
static std::vector<AbstractChannelStruct> DescribeChannels(const IAbstractDevice& device)
{
    std::vector<AbstractChannelStruct> channels;
    for (const IAbstractChannel* channel : device.GetChannels()) {
        channels.push_back(CDeviceManagerRegistry::Describe(*channel));
        channels.back().FirstChannelNo = device.GetFirstChannelNo();
    }
    return channels;
}

bool CDeviceManagerRegistry::GetAbstractChannelStruct(AbstractChannelStruct& channel, int channelNo, int userID) const
{
    const IAbstractDevice* device = FindDeviceByUserID(userID, {Encoding, Cascading});
    if (!device)
        return false;
    // Searches the finished records, so that the match already carries the first channel number of
    // its device. If two channels had the same number, the first would win.
    const std::vector<AbstractChannelStruct> channels = DescribeChannels(*device);
    const auto found =
        std::find_if(channels.begin(), channels.end(), [&](const auto& entry) { return entry.ChannelNo == channelNo; });
    if (found == channels.end())
        return false;
    channel = *found;
    return true;
}

// True as soon as the device is known: one without channels gives an empty list.
bool CDeviceManagerRegistry::GetChannelListByUserID(std::vector<AbstractChannelStruct>& channels, int userID) const
{
    const IAbstractDevice* device = FindDeviceByUserID(userID, {Encoding, Cascading});
    if (!device)
        return false;
    channels = DescribeChannels(*device);
    return true;
}

bool CDeviceManagerRegistry::GetChannelListByDevice(
    std::vector<AbstractChannelStruct>& channels, ID deviceID, const std::string& pid) const
{
    // The caller does not say which category the id belongs to, so it is tried as an encoding
    // device first and then as a subsystem.
    for (const auto category : {Device::EncodingDevice, Device::EncodeSubsystem}) {
        if (const IAbstractDevice* device = FindDevice(deviceID, category, pid)) {
            channels = DescribeChannels(*device);
            return true;
        }
    }
    return false;
}

// Looks at the first manager with this plug-in id and no further. Null when there is none, and
// also when that manager does not implement the interface.
template <class Interface>
static Interface* FindManager(const std::vector<IAbstractDeviceManager*>& managers, const std::string& pid)
{
    const auto found = std::ranges::find(managers, pid, &IAbstractDeviceManager::GetPID);
    return found != managers.end() ? dynamic_cast<Interface*>(*found) : nullptr;
}

IStorageAssignment* CDeviceManagerRegistry::FindStorageAssignment(const std::string& pid) const
{
    return FindManager<IStorageAssignment>(GetManagers(), pid);
}

bool CDeviceManagerRegistry::HasLinkageStore(const std::string& pid) const
{
    return FindManager<ILinkageStore>(GetManagers(), pid) != nullptr;
}

// A null device gives an empty list. A caller that must tell an unknown device from one without
// matching inputs has to test the device itself, as FindEncodeElement does.
template <class Accepts>
static std::vector<AbstractAlarmInputStruct> DescribeInputs(const IAbstractDevice* device, const Accepts& accepts)
{
    std::vector<AbstractAlarmInputStruct> inputs;
    if (!device)
        return inputs;
    for (const IAbstractAlarmInput* input : device->GetAlarmInputs()) {
        if (accepts(*input)) {
            inputs.push_back(CDeviceManagerRegistry::Describe(*input));
            inputs.back().FirstChannelNo = device->GetFirstChannelNo();
        }
    }
    return inputs;
}

static bool TakeFirst(AbstractAlarmInputStruct& out, const std::vector<AbstractAlarmInputStruct>& inputs)
{
    if (inputs.empty())
        return false;
    out = inputs.front();
    return true;
}

bool CDeviceManagerRegistry::FindElementStruct(AbstractAlarmInputStruct& alarmInput, int alarmInputNo, int userID) const
{
    const IAbstractDevice* device = FindDeviceByUserID(userID, {Encoding, Decoding, Cascading});
    return TakeFirst(alarmInput, DescribeInputs(device, [&](const IAbstractAlarmInput& input) {
        // Rests on the order of AlarmInputKind: any kind placed before Ip is let in as well. The
        // number alone is not enough, as the other kinds may use the same one.
        return input.GetAlarmInputNo() == alarmInputNo && input.GetAlarmInputType() <= AlarmInputKind::Ip;
    }));
}

// Answers whether the device is known, so true may come with an empty list. GetEncodeElementList
// answers whether there is any input of its kind.
bool CDeviceManagerRegistry::FindEncodeElement(std::vector<AbstractAlarmInputStruct>& wirelessInputs, int userID) const
{
    const IAbstractDevice* device = FindDeviceByUserID(userID, {Encoding, Cascading});
    if (!device)
        return false;
    wirelessInputs = DescribeInputs(
        device, [](const IAbstractAlarmInput& input) { return input.GetAlarmInputType() == AlarmInputKind::Wireless; });
    return true;
}

bool CDeviceManagerRegistry::GetEncodeElementList(std::vector<AbstractAlarmInputStruct>& callsForHelp, int userID) const
{
    const IAbstractDevice* device = FindDeviceByUserID(userID, {Encoding, Cascading});
    callsForHelp = DescribeInputs(device,
        [](const IAbstractAlarmInput& input) { return input.GetAlarmInputType() == AlarmInputKind::CallForHelp; });
    return !callsForHelp.empty();
}

IAbstractDevice* CDeviceManagerRegistry::FindDevice(
    ID deviceID, Device::DeviceCategory category, const std::string& pid) const
{
    // Goes on after a miss, since several managers may be registered under one plug-in id.
    for (const IAbstractDeviceManager* manager : GetManagers()) {
        if (manager->GetPID() == pid) {
            if (IAbstractDevice* device = manager->FindDevice(deviceID, category))
                return device;
        }
    }
    return nullptr;
}

IAbstractChannel* CDeviceManagerRegistry::FindChannel(ID channelID, const std::string& pid) const
{
    for (const IAbstractDeviceManager* manager : GetManagers()) {
        if (manager->GetPID() == pid) {
            if (IAbstractChannel* channel = manager->FindChannel(channelID))
                return channel;
        }
    }
    return nullptr;
}

// A server that is no longer there is passed over, and its change is not marked as saved.
static void SaveServerLinkages(const LinkageChanges& changes)
{
    for (LinkageChange* change : changes) {
        const auto server = Rivet::The<CStorageServerManager>().FindStorageServer(change->DeviceID);
        if (!server)
            continue;
        change->IsSaved = server->SetEventLinkage(change->EventType, &change->Param);
        // The changes that follow would go to the same database, so one refusal by it ends the
        // loop. They keep the mark they came with. Any other failure concerns this change alone,
        // and the loop goes on.
        if (!change->IsSaved && Rivet::Error::GetLastError().Code == ErrorNo::DatabaseRefused)
            return;
    }
}

// An element id other than 0 means one alarm input or channel, and the event type tells which of
// the two; 0 means the device itself. The target is looked up by id, so one that has gone is
// refused as deleted.
static bool SaveLinkage(const IAbstractDeviceManager& manager, const LinkageChange& change)
{
    // Generic, because alarm inputs and channels are of different types but take a change in the
    // same way.
    const auto save = [&change](auto* element) {
        return element ? element->SetEventParam(change.EventType, &change.Param) : Refuse(ErrorNo::Deleted);
    };
    if (change.ElementID != 0)
        return change.EventType == ClientEvent::AlarmInputEvent ? save(manager.FindAlarmInput(change.ElementID))
                                                                : save(manager.FindChannel(change.ElementID));
    IAbstractDevice* device = manager.FindDevice(change.DeviceID, change.Category);
    return device ? device->SetEventLinkage(change.EventType, &change.Param) : Refuse(ErrorNo::Deleted);
}

static void SaveLinkagesOneByOne(const IAbstractDeviceManager& manager, const LinkageChanges& changes)
{
    // One call per change, so that the GUI thread can do other work in between. Look-up and save
    // lie in the same call, so the pointer that is found is not carried from one call to the next.
    for (LinkageChange* change : changes)
        change->IsSaved = CallOnGuiThread([&] { return SaveLinkage(manager, *change); });
}

// One after another on the calling thread. If a device throws, the changes behind it are left as
// they were.
static void SetGuardsOneByOne(const GuardChanges& changes)
{
    for (GuardChange* change : changes)
        change->IsDone = change->Device->SetGuard(change->Arm);
}

// Makes one line of work for each manager that has changes. Five changes, three for one plug-in
// and two for another, become two lines if each plug-in has one manager, so a slow plug-in does
// not delay the other. Changes whose plug-in has no manager here are not touched.
void CDeviceManagerRegistry::SetGuards(const GuardChanges& changes) const
{
    std::map<std::string, GuardChanges> changesOfPlugin;
    for (GuardChange* change : changes)
        changesOfPlugin[change->Device->GetPID()].push_back(change);
    std::vector<std::function<void()>> lines;
    for (IAbstractDeviceManager* manager : GetManagers()) {
        const auto found = changesOfPlugin.find(manager->GetPID());
        if (found == changesOfPlugin.end())
            continue;
        // The line refers into the map instead of copying its share. That holds because the map is
        // not changed after this loop and RunSideBySide waits for the lines.
        lines.push_back([manager, &ofPlugin = found->second] {
            auto* store = dynamic_cast<IGuardStore*>(manager);
            // Caught within the line, so that the failure of one plug-in does not stop the others
            // or reach the caller.
            try {
                store ? store->SetGuards(ofPlugin) : SetGuardsOneByOne(ofPlugin);
            } catch (const std::exception& error) {
                RIVET_LOG(Error, "[Alarm]", "SetGuard failed: %s", error.what());
            }
        });
    }
    RunSideBySide(lines);
}

// Serves the managers one after another, each with the changes that carry its plug-in id, in the
// order given, and the storage servers last.
void CDeviceManagerRegistry::SaveLinkages(const LinkageChanges& changes) const
{
    const auto select = [&](const std::string& pid) {
        LinkageChanges selected;
        std::ranges::copy_if(
            changes, std::back_inserter(selected), [&](const LinkageChange* change) { return change->PID == pid; });
        return selected;
    };
    for (IAbstractDeviceManager* manager : GetManagers()) {
        auto* store = dynamic_cast<ILinkageStore*>(manager);
        const LinkageChanges ofPlugin = select(manager->GetPID());
        // A store is called even when its share is empty.
        store ? store->SaveLinkages(ofPlugin) : SaveLinkagesOneByOne(*manager, ofPlugin);
    }
    // Changes without a plug-in id are those of the storage servers.
    SaveServerLinkages(select({}));
}

static void DescribeElement(AbstractElementStruct& record, const IAbstractDeviceElement& element)
{
    record.PID = element.GetPID();
    record.DeviceID = element.GetDeviceID();
    record.UserID = element.GetUserID();
    record.DeviceName = element.GetDeviceName();
    record.DeviceCategory = element.GetDeviceCategory();
}

AbstractChannelStruct CDeviceManagerRegistry::Describe(const IAbstractChannel& channel)
{
    AbstractChannelStruct record;
    DescribeElement(record, channel);
    record.ChannelID = channel.GetChannelID();
    record.ChannelType = channel.GetChannelType();
    record.ChannelNo = channel.GetChannelNo();
    record.ChannelName = channel.GetChannelName();
    return record;
}

// As with channels, FirstChannelNo is left to a caller that has the device at hand.
AbstractAlarmInputStruct CDeviceManagerRegistry::Describe(const IAbstractAlarmInput& alarmInput)
{
    AbstractAlarmInputStruct record;
    DescribeElement(record, alarmInput);
    record.AlarmInputID = alarmInput.GetAlarmInputID();
    record.AlarmInputType = alarmInput.GetAlarmInputType();
    record.AlarmInputNo = alarmInput.GetAlarmInputNo();
    record.AlarmInputName = alarmInput.GetAlarmInputName();
    // The state at this moment: a record that is kept does not follow the alarm input.
    record.Online = alarmInput.IsOnline();
    record.AlarmInputIndex = alarmInput.GetAlarmInputIndex();
    return record;
}

AbstractDecodeOutputStruct CDeviceManagerRegistry::Describe(const IAbstractDecodeOutput& decodeOutput)
{
    AbstractDecodeOutputStruct record;
    DescribeElement(record, decodeOutput);
    record.DecodeOutputID = decodeOutput.GetDecodeOutputID();
    record.DecodeOutputNo = decodeOutput.GetDecodeOutputNo();
    record.DecodeOutputName = decodeOutput.GetDecodeOutputName();
    return record;
}

} // namespace sentrel
