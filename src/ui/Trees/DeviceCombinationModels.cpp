/*
 * Puts device trees together from separate models for encoding devices, decoding devices,
 * cascading servers and storage servers. The constructors call the Add methods with flags for the
 * kinds of rows wanted, and the order of these calls is the order in which the parts are added.
 * The getters find a part again by its type, so a tree without that part gives null and no
 * devices. On the way out, data() lays icons and button texts over what the parts answer.
 */
#include "ui/Trees/DeviceCombinationModels.h"

#include "platform/modexa/Client.h"
#include "ui/Trees/GroupIcon.h"
#include "ui/Trees/RowId.h"

#include <map>

using namespace Modexa;
using sentrel::IAbstractDevice;

static void AppendDevices(const CAbstractDeviceMgrModel* model, std::vector<IAbstractDevice*>& devices)
{
    // A null model ends the loop at once, so callers may pass on a part that was not found. The
    // vector is added to and not cleared, which lets encoding and decoding devices be collected
    // into one.
    for (int row = 0; model && row < model->rowCount(); ++row) {
        if (IAbstractDevice* device = model->GetDevice(RowId(model->index(row, 0), ItemRole::DeviceId)))
            devices.push_back(device);
    }
}

CBaseDeviceCombinationModel::CBaseDeviceCombinationModel(QObject* parent)
    : CCombinationModel(parent)
{
}

QVariant CBaseDeviceCombinationModel::data(const QModelIndex& index, int role) const
{
    // Built on the first call and shared by all instances. Node kinds that are not listed keep the
    // icon of their own model.
    static const std::map<int, const char*> icons{{ItemRole::EncodingDevice, "Device"},
        {ItemRole::DecodingDevice, "Decode"}, {ItemRole::EncodeSubsystem, "Device"},
        {ItemRole::DecodeSubsystem, "Decode"}, {ItemRole::CascadingServer, "ServerCascade"},
        {ItemRole::StorageServer, "ServerSave"}};
    if (role == Qt::DecorationRole && index.column() == 0) {
        // This asks the same index for another role and so comes back into data(), but with
        // NodeType, which skips this branch: the recursion ends after one step.
        if (const auto icon = icons.find(index.data(ItemRole::NodeType).toInt()); icon != icons.end())
            return CGroupIcon::GetRowIcon(icon->second);
    }
    return CCombinationModel::data(index, role);
}

template <class Model> Model* CBaseDeviceCombinationModel::FindModel() const
{
    // GetModel() giving null marks the end of the parts. If two parts have the wanted type, the
    // one added first is returned.
    for (int position = 0; GetModel(position); ++position) {
        if (auto* model = qobject_cast<Model*>(GetModel(position)))
            return model;
    }
    return nullptr;
}

CIEncodeDeviceMgrModel* CBaseDeviceCombinationModel::GetEncodeDeviceMgrModel() const
{
    return FindModel<CIEncodeDeviceMgrModel>();
}

CIDecodeDeviceMgrModel* CBaseDeviceCombinationModel::GetDecodeDeviceMgrModel() const
{
    return FindModel<CIDecodeDeviceMgrModel>();
}

CICascadeServerManagerModel* CBaseDeviceCombinationModel::GetCascadeServerMgrModel() const
{
    return FindModel<CICascadeServerManagerModel>();
}

CIStorageServerManagerModel* CBaseDeviceCombinationModel::GetStorageServerMgrModel() const
{
    return FindModel<CIStorageServerManagerModel>();
}

void CBaseDeviceCombinationModel::GetEncodeDevices(std::vector<IAbstractDevice*>& devices) const
{
    AppendDevices(GetEncodeDeviceMgrModel(), devices);
}

void CBaseDeviceCombinationModel::GetDecodeDevices(std::vector<IAbstractDevice*>& devices) const
{
    AppendDevices(GetDecodeDeviceMgrModel(), devices);
}

void CBaseDeviceCombinationModel::AddEncodeDevices(const EncodeDeviceParam& rows)
{
    // Without a manager no part is added, and GetEncodeDeviceMgrModel() then gives null. A new
    // part has this model as its parent, so Qt deletes the two together.
    if (auto* manager = Controller().GetServices().EncodeDeviceManager)
        AddModel(new CIEncodeDeviceMgrModel(rows, manager, this));
}

void CBaseDeviceCombinationModel::AddDecodeDevices(const DecodeDeviceParam& rows)
{
    if (auto* manager = Controller().GetServices().DecodeDeviceManager)
        AddModel(new CIDecodeDeviceMgrModel(rows, manager, this));
}

void CBaseDeviceCombinationModel::AddCascadeServers(const CascadeServerParam& rows)
{
    if (auto* manager = Controller().GetServices().CascadingServerManager)
        AddModel(new CICascadeServerManagerModel(rows, manager, this));
}

CEncodeDeviceCombinationModel::CEncodeDeviceCombinationModel(QObject* parent)
    : CDeviceMgrModel(parent)
{
    AddEncodeDevices({.Devices = true, .Channels = true});
    AddCascadeServers({.EncodeSubsystems = true, .EncodeChannels = true});
}

CDeviceAlarmInputMgrModel::CDeviceAlarmInputMgrModel(QObject* parent)
    : CDeviceMgrModel(parent)
{
    AddEncodeDevices({.Devices = true, .AlarmInputs = true});
    AddDecodeDevices({.Devices = true, .AlarmInputs = true});
}

QVariant CDeviceMgrModel::data(const QModelIndex& index, int role) const
{
    // The test goes by the place in the tree and not by the kind of node: a top-level row gets
    // both buttons whichever part it comes from, and the channels or alarm inputs beneath a device
    // get none.
    const bool isDevice = index.column() == 0 && !index.parent().isValid();
    if (isDevice && role == ItemRole::FirstButtonPixmap)
        return CGroupIcon::GetButtonIcon("Fresh");
    if (isDevice && role == ItemRole::FirstButtonText)
        return tr("Refresh");
    if (isDevice && role == ItemRole::SecondButtonPixmap)
        return CGroupIcon::GetButtonIcon("AddGroup");
    if (isDevice && role == ItemRole::SecondButtonText)
        return tr("Import to Group");
    // Goes through the direct base and not straight to CCombinationModel, or these rows would lose
    // their icons.
    return CBaseDeviceCombinationModel::data(index, role);
}

CDecodeDeviceCombinationModel::CDecodeDeviceCombinationModel(QObject* parent)
    : CBaseDeviceCombinationModel(parent)
{
    AddDecodeDevices({.Devices = true, .DecodeOutputs = true});
    AddCascadeServers({.DecodeSubsystems = true, .DecodeOutputs = true});
}

// Flags that are not named keep their defaults, so a new row kind in CascadeServerParam reaches
// this tree only if it is on by default or added here.
CDeviceCombinationModel::CDeviceCombinationModel(QObject* parent)
    : CDeviceCombinationModel({.EncodeSubsystems = true}, parent)
{
}

CDeviceCombinationModel::CDeviceCombinationModel(const CascadeServerParam& cascadeRows, QObject* parent)
    : CBaseDeviceCombinationModel(parent)
{
    AddEncodeDevices({.Devices = true});
    AddDecodeDevices({.Devices = true});
    AddCascadeServers(cascadeRows);
    // This part is taken from the controller, unlike the three above, which are made for this tree
    // alone. A state written to its rows is therefore also seen by other users of that model.
    AddModel(Controller().GetStorageServerMgrModel());
}

// Has the same four parts in the same order as its base; only the cascade flags differ, adding the
// servers themselves and their decoding subsystems.
CDeviceCombinationModelEx::CDeviceCombinationModelEx(QObject* parent)
    : CDeviceCombinationModel({.Servers = true, .EncodeSubsystems = true, .DecodeSubsystems = true}, parent)
{
}
