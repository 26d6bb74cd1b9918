/*
 * Holds one plug-in's devices and their elements in memory on top of a database, and answers
 * look-ups by id. Load has to come first, since it creates the store that the changes write to.
 * Adding, modifying and deleting write to the store first and touch memory only when that worked,
 * whereas a guard is asked of the device before it is stored. The change mutex is taken before the
 * one for memory, never the other way round here. Deleted devices stay in the list, merely marked,
 * so pointers from look-ups remain valid as long as the manager.
 */
#include "devices/DeviceManager.h"

#include "api/GuiThread.h"
#include "devices/AlarmInput.h"
#include "devices/Channel.h"
#include "devices/DecodeOutput.h"
#include "platform/common/SideBySide.h"

namespace sentrel {

CDeviceManager::CDeviceManager(const DeviceKind& kind)
    : m_kind(kind)
{
}

CDeviceManager::~CDeviceManager()
{
    Unload();
}

bool CDeviceManager::Load()
{
    m_store = std::make_unique<CDeviceStore>(m_kind.Database);
    const std::vector<DeviceRow> devices = m_store->ReadDevices();
    const std::vector<ElementRow> elements = m_store->ReadElements();
    const std::vector<FormerLoginRow> formerLogins = m_store->ReadFormerLogins();
    const std::vector<PresetRow> presets = m_store->ReadPresets();
    const std::vector<LinkageRow> linkages = m_store->ReadLinkages();
    // One check after the last read covers all five, before anything is built from them.
    if (m_store->TakeFailedQuery())
        return false;
    {
        // Released before the logins below, because GetDevices locks this mutex again and a
        // shared_mutex isn't recursive.
        const std::unique_lock lock(m_mutex);
        std::unordered_map<int, CDevice*> places;
        for (const DeviceRow& row : devices) {
            // A server's row has to come before those of its subsystems. Row 4 with parent 1 gets
            // device 1 as its server if row 1 was read earlier, otherwise none.
            const auto server = places.find(row.ParentID);
            // The right side of an assignment is evaluated first since C++17, so the iterator is
            // read before operator[] can rehash the map and invalidate it.
            places[row.ID] = &AddDeviceLocked(row, server == places.end() ? nullptr : server->second);
        }
        for (const ElementRow& row : elements) {
            // Elements whose device has no row are skipped.
            if (const auto device = places.find(row.DeviceID); device != places.end())
                device->second->AddElementLocked(row);
        }
        for (const FormerLoginRow& row : formerLogins)
            m_formerLogins[row.DeviceID].push_back(row.LoginParam);
        for (const PresetRow& row : presets) {
            const auto element = m_elements.find(row.ElementID);
            // The check of the kind is what makes the static_cast valid.
            if (element != m_elements.end() && element->second->GetRowLocked().Kind == ElementKind::Channel)
                static_cast<CChannel*>(element->second)->GetPTZState()->LoadPresetName(row.Name, row.No);
        }
        for (const LinkageRow& row : linkages) {
            const auto element = m_elements.find(row.ElementID);
            const auto device = places.find(row.DeviceID);
            // Element id 0 marks a linkage of the device itself; any other id is looked up among
            // the elements.
            if (row.ElementID == 0 && device != places.end())
                device->second->GetLinkages().Load(row);
            else if (element != m_elements.end() && element->second->GetLinkages())
                element->second->GetLinkages()->Load(row);
        }
    }
    // Subsystems follow their server: a device may lock an account after a few wrong passwords.
    for (IAbstractDevice* device : GetDevices(m_kind.Category))
        static_cast<CDevice*>(device)->LoginAtStart();
    return true;
}

void CDeviceManager::Unload()
{
    // Devices that DeleteDevices took out were closed there.
    const std::vector<CDevice*> devices = GetAll();
    for (CDevice* device : devices)
        device->Logout(true);
    for (CDevice* device : devices)
        device->Close();
    {
        // Waits until a change under way has finished with the database and its notices, so that
        // the store isn't closed in the middle of it.
        const std::scoped_lock change(m_changeMutex);
        for (CDevice* device : devices)
            device->SetUnloaded();
    }
    // There is no store if Load was never called.
    if (m_store)
        m_store->Close();
}

// The caller holds the mutex exclusively. The reference outlasts later additions, because the
// vector moves its pointers and not the devices.
CDevice& CDeviceManager::AddDeviceLocked(const DeviceRow& row, CDevice* server)
{
    return *m_devices.emplace_back(std::make_unique<CDevice>(*this, row, server));
}

void CDeviceManager::AddElementLocked(CDeviceElement& element)
{
    m_elements[element.GetRowLocked().ID] = &element;
}

void CDeviceManager::Tell(const IDeviceManagerObserver::Param& param)
{
    m_observers.Post(&IDeviceManagerObserver::UpdateDeviceManagerState, param);
}

// The pointers are copied out, so that callers can work with the devices without holding the
// mutex.
std::vector<CDevice*> CDeviceManager::GetAll() const
{
    const std::shared_lock lock(m_mutex);
    std::vector<CDevice*> devices;
    for (const auto& device : m_devices) {
        if (device->IsListed())
            devices.push_back(device.get());
    }
    return devices;
}

std::vector<IAbstractDevice*> CDeviceManager::GetDevices(Device::DeviceCategory category) const
{
    std::vector<IAbstractDevice*> devices;
    for (CDevice* device : GetAll()) {
        if (device->GetDeviceCategory() == category)
            devices.push_back(device);
    }
    return devices;
}

IAbstractDevice* CDeviceManager::FindDevice(ID deviceID, Device::DeviceCategory category) const
{
    const std::shared_lock lock(m_mutex);
    // Runs under the shared lock, so none of the device's methods called here may lock the
    // manager's mutex.
    const auto found = std::find_if(m_devices.begin(), m_devices.end(), [&](const auto& device) {
        return device->GetID() == deviceID && device->GetDeviceCategory() == category && device->IsListed();
    });
    return found == m_devices.end() ? nullptr : found->get();
}

IAbstractDevice* CDeviceManager::FindDeviceByUserID(int userID) const
{
    const std::shared_lock lock(m_mutex);
    // Doesn't ask for IsListed as FindDevice does; IsSender alone decides.
    const auto found =
        std::find_if(m_devices.begin(), m_devices.end(), [&](const auto& device) { return device->IsSender(userID); });
    return found == m_devices.end() ? nullptr : found->get();
}

template <class Element> Element* CDeviceManager::FindElement(ID id) const
{
    const std::shared_lock lock(m_mutex);
    const auto found = m_elements.find(id);
    // An id of another kind of element gives null through the dynamic_cast: FindChannel with an
    // alarm input's id finds nothing. With CDeviceElement as the type, each kind is accepted.
    return found != m_elements.end() && found->second->IsListedLocked() ? dynamic_cast<Element*>(found->second)
                                                                        : nullptr;
}

IAbstractChannel* CDeviceManager::FindChannel(ID channelID) const
{
    return FindElement<CChannel>(channelID);
}

IAbstractAlarmInput* CDeviceManager::FindAlarmInput(ID alarmInputID) const
{
    return FindElement<CAlarmInput>(alarmInputID);
}

IAbstractDecodeOutput* CDeviceManager::FindDecodeOutput(ID decodeOutputID) const
{
    return FindElement<CDecodeOutput>(decodeOutputID);
}

CDevice* CDeviceManager::FindOwn(ID deviceID) const
{
    return static_cast<CDevice*>(FindDevice(deviceID, m_kind.Category));
}

bool CDeviceManager::IsTaken(const LoginParamStruct& login, ID except) const
{
    // Subsystems of another category aren't compared. User name and password don't count: the same
    // address and port with another user is taken, the same address with another port is free.
    const std::vector<IAbstractDevice*> devices = GetDevices(m_kind.Category);
    return std::any_of(devices.begin(), devices.end(), [&](const IAbstractDevice* device) {
        const LoginParamStruct other = device->GetLoginParam();
        return device->GetID() != except && other.LoginMode == login.LoginMode
            && other.LoginAddress == login.LoginAddress && other.LoginPort == login.LoginPort
            && other.LoginServerID == login.LoginServerID;
    });
}

// Returns 0 when nothing stands in the way.
int CDeviceManager::FindObstacle(const std::string& name, const LoginParamStruct& login, ID except) const
{
    if (name.empty() || login.LoginAddress.empty())
        return ErrorNo::NotAllowed;
    return IsTaken(login, except) ? ErrorNo::AddressTaken : 0;
}

// A device that logs in may hold it while it waits for a database that another program holds. The window stands still
// no longer than for one statement: what is tried after a wait in vain fails at once.
std::unique_lock<std::timed_mutex> CDeviceManager::LockForChange()
{
    // By the system's clock, since GCC 12's thread sanitizer doesn't see a wait by the steady one.
    std::unique_lock lock(m_changeMutex, std::chrono::system_clock::now() + Sqlite3DO::CDatabase::UsualWait);
    // The error is set here, so callers just return when the lock isn't held.
    if (!lock)
        Refuse(ErrorNo::DatabaseRefused);
    return lock;
}

IAbstractDevice* CDeviceManager::AddDevice(const std::string& name, const LoginParamStruct& login)
{
    AssertGuiThread();
    // Checked before the change lock is taken. That suffices because adding and modifying both run
    // on the GUI thread, so neither can slip in between.
    if (const int error = FindObstacle(name, login, ID()))
        return Refuse(error), nullptr;
    DeviceRow row;
    row.Category = m_kind.Category;
    row.Name = name;
    row.LoginParam = login;

    const std::unique_lock change = LockForChange();
    if (!change)
        return nullptr;
    // The database assigns the id, hence the device can't be built before the row is stored.
    row.ID = m_store->InsertDevice(row);
    if (row.ID == -1)
        return nullptr;
    CDevice* device = nullptr;
    {
        const std::unique_lock lock(m_mutex);
        device = &AddDeviceLocked(row, nullptr);
    }
    // The memory mutex is free again, so an observer may query the manager, while the change mutex
    // is still held to keep the notices in order.
    Tell({IDeviceManagerObserver::DeviceAdded, row.ID, row.Category});
    return device;
}

bool CDeviceManager::ModifyDevice(ID deviceID, const std::string& name, const LoginParamStruct& login)
{
    AssertGuiThread();
    CDevice* device = FindOwn(deviceID);
    if (!device)
        return Refuse(ErrorNo::Deleted);
    // A new name alone leaves the login untouched: the device isn't logged out and no former login
    // is remembered.
    const bool anew = device->GetLoginParam() != login;
    if (!anew && device->GetName() == name)
        return true;
    if (const int error = FindObstacle(name, login, deviceID))
        return Refuse(error);
    {
        const std::unique_lock change = LockForChange();
        if (!change || !m_store->UpdateDevice(deviceID, name, login))
            return false;
        if (anew) {
            // Has to be read before SetData replaces it. The credentials are dropped, as IsTaken
            // compares only where a login leads.
            LoginParamStruct former = device->GetLoginParam();
            former.UserName.clear();
            former.UserPwd.clear();
            const std::unique_lock lock(m_mutex);
            m_formerLogins[deviceID].push_back(former);
        }
        device->SetData(name, login);
    }
    // After the change lock is released, since a device that logs in may need that mutex itself.
    if (anew)
        device->LoginAnew(login);
    return true;
}

bool CDeviceManager::SetStorageServer(const std::vector<ID>& channelIDs, ID serverID)
{
    std::vector<CChannel*> channels;
    std::vector<ID> changed;
    for (const ID id : channelIDs) {
        // Unknown channels and those that have this server already are passed over; if none
        // remains, the call succeeds without a write.
        if (auto* channel = FindElement<CChannel>(id); channel && channel->GetStorageServerID() != serverID) {
            channels.push_back(channel);
            changed.push_back(id);
        }
    }
    if (!changed.empty() && !m_store->UpdateStorageServer(changed, serverID))
        return false;
    for (CChannel* channel : channels)
        channel->TakeStorageServer(serverID);
    return true;
}

// Whoever fetches cameras by login data that another device has by now, fetches that device's.
std::vector<LoginParamStruct> CDeviceManager::GetFormerLogins(ID deviceID) const
{
    std::vector<LoginParamStruct> logins;
    {
        const std::shared_lock lock(m_mutex);
        if (const auto found = m_formerLogins.find(deviceID); found != m_formerLogins.end())
            logins = found->second;
    }
    std::erase_if(logins, [&](const LoginParamStruct& login) { return IsTaken(login, deviceID); });
    return logins;
}

bool CDeviceManager::DeleteDevices(const std::vector<ID>& deviceIDs)
{
    AssertGuiThread();
    std::vector<CDevice*> devices;
    std::vector<ID> present;
    for (const ID id : deviceIDs) {
        if (CDevice* device = FindOwn(id)) {
            devices.push_back(device);
            present.push_back(id);
        }
    }
    // Refused only when every one of them is gone; otherwise the rest are deleted.
    if (devices.empty())
        return Refuse(ErrorNo::Deleted);
    {
        const std::unique_lock change = LockForChange();
        if (!change || !m_store->DeleteDevices(present))
            return false;
        std::ranges::for_each(devices, &CDevice::SetDeleted);
    }
    // Every device is marked as deleted before the first is closed, and the change lock is
    // released by then.
    std::ranges::for_each(devices, &CDevice::Close);
    return true;
}

void CDeviceManager::SetGuards(const GuardChanges& changes)
{
    struct Step {
        GuardChange* Change;
        CDevice* Device;
        bool IsNew;
        bool IsTaken = false;
    };
    std::vector<Step> steps;
    for (GuardChange* change : changes) {
        // Changes for devices of another class are left out, and their IsDone stays as it was.
        if (auto* device = dynamic_cast<CDevice*>(change->Device))
            steps.push_back({change, device, change->Arm != device->IsGuard()});
    }
    // Each call writes to its own Step only, so the calls share no result.
    ForEachDevice(steps, &Step::Device, [](Step& step) { step.IsTaken = step.Device->AskForGuard(step.Change->Arm); });

    std::vector<GuardRow> rows;
    for (const Step& step : steps) {
        if (step.IsTaken && step.IsNew)
            rows.push_back({step.Device->GetID(), step.Change->Arm});
    }
    // Counts as stored when there was nothing to write.
    const bool isStored = rows.empty() || m_store->UpdateGuards(rows);
    for (const Step& step : steps) {
        if (step.IsTaken)
            step.Change->IsDone = step.Device->KeepGuard(step.Change->Arm, isStored || !step.IsNew);
    }
}

CLinkages* CDeviceManager::FindLinkages(const LinkageChange& change) const
{
    // An element's id takes precedence, and the device id isn't looked at then.
    if (change.ElementID != 0) {
        CDeviceElement* element = FindElement<CDeviceElement>(change.ElementID);
        return element ? element->GetLinkages() : nullptr;
    }
    const std::vector<CDevice*> devices = GetAll();
    const auto device = std::ranges::find(devices, change.DeviceID, &CDevice::GetID);
    return device != devices.end() ? &(*device)->GetLinkages() : nullptr;
}

void CDeviceManager::SaveLinkages(const LinkageChanges& changes)
{
    std::vector<LinkageRow> rows;
    std::vector<std::pair<CLinkages*, LinkageChange*>> places;
    for (LinkageChange* change : changes) {
        // Must happen before the mutex is locked below, since FindLinkages locks it too.
        CLinkages* linkages = FindLinkages(*change);
        if (!linkages || !linkages->Accepts(change->EventType))
            continue;
        // Both lists grow together, so that the same index later joins a row to its linkages and
        // its change.
        rows.push_back({change->DeviceID, change->ElementID, change->EventType, change->Param});
        places.emplace_back(linkages, change);
    }
    // When the write fails, memory keeps the old linkages and no change is marked as saved.
    if (rows.empty() || !m_store->SaveLinkages(rows))
        return;
    const std::unique_lock lock(m_mutex);
    for (std::size_t place = 0; place < places.size(); ++place) {
        places[place].first->Load(rows[place]);
        places[place].second->IsSaved = true;
    }
}

} // namespace sentrel
