#include "api/Device.h"
#include "api/ErrorCode.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/Entity/GroupManager.h"
#include "platform/common/EntityDBConn.h"

namespace sentrel {

// Collects what came into the group and what did not.
class CDeviceImport {
public:
    CDeviceImport(ID deviceID, const std::string& pid)
    {
        m_imported.Type = IGroupManagerObserver::DeviceImported;
        m_imported.DeviceID = deviceID;
        m_imported.DevicePID = pid;
        m_failed = m_imported;
        m_failed.Type = IGroupManagerObserver::DeviceImportFailed;
    }

    // Without a group every element fails with the reason that the group could not be made.
    void SetGroup(const Rivet::CScopedRefptr<CGroup>& group)
    {
        m_group = group;
        if (!group)
            RememberError();
    }

    void SetCreatedGroupName(const std::string& name) { m_imported.CreateGroupName = m_failed.CreateGroupName = name; }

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

    // The database took nothing of it.
    void TakeBack()
    {
        RememberError();
        TakeBack<CCamera>(m_imported.ImportedCameras, m_failed.FailedImportCameras);
        TakeBack<CAlarmInputNode>(m_imported.ImportedAlarmInputs, m_failed.FailedImportedAlarmInputs);
        TakeBack<CDecodeOutputNode>(m_imported.ImportedDecodeOutputs, m_failed.FailedImportedDecodeOutputs);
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
    IGroupManagerObserver::Param m_imported;
    IGroupManagerObserver::Param m_failed;
};

bool CGroupManager::ImportDevice(ID deviceID, const std::string& pid, Device::DeviceCategory category, bool)
{
    const IAbstractDevice* device = Rivet::The<CDeviceManagerRegistry>().FindDevice(deviceID, category, pid);
    if (!device) {
        Rivet::Error::SetLastError({ErrorModule::Client, ErrorNo::Deleted});
        return false;
    }

    const std::string name = device->GetName();
    CDeviceImport import(deviceID, pid);
    auto group = FindGroupByName(name);
    const bool created = !group;
    if (created)
        group = AddGroup(name);
    import.SetGroup(group);

    // One transaction for all elements: each on its own would wait for the disk.
    CEntityDBConn& database = Rivet::The<CEntityDBConn>();
    database.BeginTransaction();
    if (category == Device::CascadingServer) {
        for (const IAbstractDevice* subsystem : device->GetEncodeSubsystems())
            import.AddSource(*subsystem, false);
        for (const IAbstractDevice* subsystem : device->GetDecodeSubsystems())
            import.AddSource(*subsystem, true);
    } else {
        import.AddSource(*device, category == Device::DecodingDevice || category == Device::DecodeSubsystem);
    }

    if (!database.Commit())
        import.TakeBack();

    if (created && import.HasImported())
        import.SetCreatedGroupName(name);
    else if (created && group)
        DeleteGroup(group->GetID());
    if (import.HasFailed())
        m_observers.Post(&IGroupManagerObserver::GroupManagerStateChanged, import.GetFailed());
    if (import.HasImported() || !import.HasFailed())
        m_observers.Post(&IGroupManagerObserver::GroupManagerStateChanged, import.GetImported());
    if (import.HasFailed())
        Rivet::Error::SetLastError({import.GetFailed().ErrorModule, import.GetFailed().ErrorCode});
    return !import.HasFailed();
}

} // namespace sentrel
