/*
 * Joins small item models, one for each device type that is switched on, into the single list
 * shown in the tree. Plug-in types bring their own model from their frame, while the two server
 * types get a one-row model built here. RefreshDeviceTypes adds what is newly enabled and then
 * decides again whether the add entry is needed. m_types ties each type to its model, so
 * GetDeviceType can lead an index back to its type through the source model.
 */
#include "ui/DeviceManagement/DeviceResourceModel.h"

#include "api/ItemRole.h"
#include "platform/toolkit/Icons.h"

using SentrelGUIToolkit::GetIcon;

using enum DeviceResourceType;

static bool IsAnyTypeMissing()
{
    const auto isMissing = [](const PluginFrame& plugin) {
        // None is never enabled, so without this check one plug-in that has no item in the tree
        // would keep the add entry on show for good.
        return plugin.Type != None && !IsDeviceTypeEnabled(plugin.Type);
    };
    return !IsDeviceTypeEnabled(StorageServers) || !IsDeviceTypeEnabled(StreamMediaServers)
        || std::ranges::any_of(GetPluginFrames(), isMissing);
}

// MakeTypeModel runs here before m_types and m_showAddItem are initialised, so it must not use
// them. RefreshDeviceTypes needs both and therefore waits for the body.
CDeviceResourceModel::CDeviceResourceModel(QObject* parent)
    : CCombinationModel(parent)
    , m_addTypeModel(MakeTypeModel(AddDeviceType, tr("Add Device Type")))
{
    RefreshDeviceTypes();
}

QIcon CDeviceResourceModel::GetTypeIcon(DeviceResourceType type)
{
    static const std::map<DeviceResourceType, const char*> names = {{EncodingDevices, "Device"},
        {DecodingDevices, "Decode"}, {CascadingServers, "ServerCascade"}, {VideoPlatform, "VideoPlatForm"},
        {EncodeSubsystems, "Device"}, {DecodeSubsystems, "Decode"}, {StorageServers, "ServerSave"},
        {StreamMediaServers, "ServerStreamMedia"}};
    if (type == AddDeviceType)
        return GetIcon(":/Sentrel/Icon/Images/Public/Icon/Add.png");
    // at() throws for a missing key, so None or another unlisted type leaves here with an empty
    // icon.
    if (!names.contains(type))
        return {};
    return GetIcon(QString(":/Sentrel/Tree/Images/Public/Control/Tree/%1.png").arg(names.at(type)));
}

DeviceResourceType CDeviceResourceModel::GetDeviceType(const QModelIndex& index) const
{
    const QStandardItemModel* source = GetSourceModel(index);
    // The add entry is not in m_types and has to be compared by itself.
    if (source == m_addTypeModel)
        return AddDeviceType;
    const auto found = std::ranges::find_if(m_types, [source](const auto& type) { return type.second == source; });
    return found == m_types.end() ? None : found->first;
}

QStandardItemModel* CDeviceResourceModel::MakeTypeModel(DeviceResourceType type, const QString& text)
{
    auto* item = new QStandardItem(GetTypeIcon(type), text);
    item->setEditable(false);
    item->setData(int(type), ItemRole::SecondValue);
    auto* model = new QStandardItemModel(this);
    model->appendRow(item);
    return model;
}

bool CDeviceResourceModel::IsNew(DeviceResourceType type) const
{
    return IsDeviceTypeEnabled(type) && !m_types.contains(type);
}

// Before "Add Device Type".
void CDeviceResourceModel::AddType(DeviceResourceType type, QStandardItemModel* model)
{
    // The count of types is also the row after the last of them: with two types in place, the
    // third goes to position 2 and pushes the add entry to 3. If the insertion fails, the type is
    // not recorded, stays new and is tried again at the next refresh.
    if (InsertModel(int(m_types.size()), model))
        m_types[type] = model;
}

void CDeviceResourceModel::RefreshDeviceTypes()
{
    for (const auto& [type, frame] : GetPluginFrames()) {
        if (IsNew(type)) {
            AddType(type, frame->GetTypeModel());
            frame->Refresh();
        }
    }
    if (IsNew(StorageServers))
        AddType(StorageServers, MakeTypeModel(StorageServers, tr("NVR Servers")));
    if (IsNew(StreamMediaServers))
        AddType(StreamMediaServers, MakeTypeModel(StreamMediaServers, tr("Stream Media Servers")));
    // The type just added may have been the last one missing, so the remembered wish is applied
    // again.
    ShowAddDeviceTypeItem(m_showAddItem);
}

void CDeviceResourceModel::ShowAddDeviceTypeItem(bool show)
{
    m_showAddItem = show;
    if (show && IsAnyTypeMissing())
        AddModel(m_addTypeModel);
    else
        RemoveModel(m_addTypeModel);
}
