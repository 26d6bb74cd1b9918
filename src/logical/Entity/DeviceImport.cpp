#include "api/Device.h"
#include "api/ErrorCode.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/Entity/GroupManager.h"
#include "platform/common/EntityDBConn.h"
#include "platform/common/Refuse.h"

#include <optional>
#include <ranges>

namespace sentrel {

// Brings one device's elements into the group named after it, and collects what came in and what did not.
class CDeviceImport {
public:
    explicit CDeviceImport(const IAbstractDevice& device)
    {
        m_imported.Type = IGroupManagerObserver::DeviceImported;
        m_imported.DeviceID = device.GetID();
        m_imported.DevicePID = device.GetPID();
        m_failed = m_imported;
        m_failed.Type = IGroupManagerObserver::DeviceImportFailed;
        const std::string name = device.GetName();
        m_group = Manager().FindGroupByName(name);
        if (!m_group)
            MakeGroup(name);
        AddSources(device);
        if (m_newGroup && HasImported())
            m_imported.CreateGroupName = m_failed.CreateGroupName = name;
        else if (m_newGroup && Manager().DeleteGroup(m_newGroup->GetID()))
            m_newGroup.reset();
    }

    // The database took nothing of it, and the last error says why. The caller forgets the group that is given back.
    Rivet::CScopedRefptr<CGroup> TakeBack()
    {
        RememberError();
        m_imported.CreateGroupName = m_failed.CreateGroupName = {};
        TakeBack<CCamera>(m_imported.ImportedCameras, m_failed.FailedImportCameras);
        TakeBack<CAlarmInputNode>(m_imported.ImportedAlarmInputs, m_failed.FailedImportedAlarmInputs);
        TakeBack<CDecodeOutputNode>(m_imported.ImportedDecodeOutputs, m_failed.FailedImportedDecodeOutputs);
        return m_newGroup;
    }

    bool HasImported() const
    {
        return !m_imported.ImportedCameras.empty() || !m_imported.ImportedAlarmInputs.empty()
            || !m_imported.ImportedDecodeOutputs.empty();
    }
    bool HasFailed() const
    {
        return !m_failed.FailedImportCameras.empty() || !m_failed.FailedImportedAlarmInputs.empty()
            || !m_failed.FailedImportedDecodeOutputs.empty();
    }
    const IGroupManagerObserver::Param& GetImported() const { return m_imported; }
    const IGroupManagerObserver::Param& GetFailed() const { return m_failed; }

private:
    // Without a group every element fails with the reason that it could not be made.
    void MakeGroup(const std::string& name)
    {
        m_group = m_newGroup = Manager().AddGroup(name);
        if (!m_group)
            RememberError();
    }

    void AddSources(const IAbstractDevice& device)
    {
        const Device::DeviceCategory category = device.GetDeviceCategory();
        if (category != Device::CascadingServer)
            return AddSource(device, category == Device::DecodingDevice || category == Device::DecodeSubsystem);
        for (const IAbstractDevice* subsystem : device.GetEncodeSubsystems())
            AddSource(*subsystem, false);
        for (const IAbstractDevice* subsystem : device.GetDecodeSubsystems())
            AddSource(*subsystem, true);
    }

    void AddSource(const IAbstractDevice& device, bool decoding)
    {
        for (IAbstractAlarmInput* alarmInput : device.GetAlarmInputs()) {
            Import<CAlarmInputNode>(alarmInput, m_imported.ImportedAlarmInputs,
                [&] { m_failed.FailedImportedAlarmInputs.push_back(CDeviceManagerRegistry::Describe(*alarmInput)); });
        }
        if (decoding) {
            for (IAbstractDecodeOutput* output : device.GetDecodeOutputs()) {
                Import<CDecodeOutputNode>(output, m_imported.ImportedDecodeOutputs,
                    [&] { m_failed.FailedImportedDecodeOutputs.push_back(CDeviceManagerRegistry::Describe(*output)); });
            }
        } else {
            for (IAbstractChannel* channel : device.GetChannels()) {
                Import<CCamera>(channel, m_imported.ImportedCameras,
                    [&] { m_failed.FailedImportCameras.push_back(CDeviceManagerRegistry::Describe(*channel)); });
            }
        }
    }

    template <class Node, class Element, class Failed>
    void Import(Element* element, std::vector<ID>& imported, const Failed& failed)
    {
        if (!m_group)
            return failed();
        if (IsInGroup<Node>(*element))
            return;
        if (const auto node = Manager().Elements<Node>().Add(*m_group, element, -1)) {
            imported.push_back(node->GetID());
        } else {
            RememberError();
            failed();
        }
    }

    template <class Node, class Record> void TakeBack(std::vector<ID>& imported, std::vector<Record>& failed)
    {
        for (const ID id : std::exchange(imported, {})) {
            const auto element = Manager().Elements<Node>().Find(id)->GetElement();
            if (element)
                failed.push_back(CDeviceManagerRegistry::Describe(*element));
            Manager().Elements<Node>().Forget(*m_group, id);
        }
    }

    template <class Node, class Element> bool IsInGroup(const Element& element) const
    {
        const NodeList<Node> nodes = Manager().Elements<Node>().FindByElement(ElementID(element), element.GetPID());
        return std::any_of(
            nodes.begin(), nodes.end(), [this](const auto& node) { return node->GetGroupID() == m_group->GetID(); });
    }

    static CGroupManager& Manager() { return Rivet::The<CGroupManager>(); }

    void RememberError()
    {
        const Rivet::Error::ErrorCode error = Rivet::Error::GetLastError();
        m_failed.ErrorModule = error.Module;
        m_failed.ErrorCode = error.Code;
    }

    Rivet::CScopedRefptr<CGroup> m_group;
    Rivet::CScopedRefptr<CGroup> m_newGroup; // the same when it was made for this device
    IGroupManagerObserver::Param m_imported;
    IGroupManagerObserver::Param m_failed;
};

bool CGroupManager::ImportDevice(ID deviceID, const std::string& pid, Device::DeviceCategory category, bool)
{
    const IAbstractDevice* device = Rivet::The<CDeviceManagerRegistry>().FindDevice(deviceID, category, pid);
    return device ? ImportDevices({device}) : Refuse(ErrorNo::Deleted);
}

bool CGroupManager::ImportDevices(const std::vector<const IAbstractDevice*>& devices)
{
    AssertGuiThread();
    const auto& registry = Rivet::The<CDeviceManagerRegistry>();
    CEntityDBConn& database = Rivet::The<CEntityDBConn>();
    std::vector<CDeviceImport> imports;
    std::optional<Rivet::Error::ErrorCode> failure; // the last one
    database.BeginTransaction();
    for (const IAbstractDevice* device : devices) {
        if (registry.FindDevice(device->GetID(), device->GetDeviceCategory(), device->GetPID()))
            imports.emplace_back(*device);
        else
            failure = {ErrorModule::Client, ErrorNo::Deleted};
    }
    if (!database.Commit()) {
        for (CDeviceImport& import : std::views::reverse(imports)) {
            if (const auto group = import.TakeBack())
                ForgetGroup(group);
        }
    }

    for (const CDeviceImport& import : imports) {
        if (import.HasFailed()) {
            failure = {import.GetFailed().ErrorModule, import.GetFailed().ErrorCode};
            m_observers.Post(&IGroupManagerObserver::GroupManagerStateChanged, import.GetFailed());
        }
        if (import.HasImported() || !import.HasFailed())
            m_observers.Post(&IGroupManagerObserver::GroupManagerStateChanged, import.GetImported());
    }
    if (failure)
        Rivet::Error::SetLastError(*failure);
    return !failure;
}

} // namespace sentrel
