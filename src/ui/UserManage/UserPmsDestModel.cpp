#include "ui/UserManage/UserPmsDestModel.h"

#include "api/ItemRole.h"
#include "platform/modexa/models/GroupManagerModel.h"
#include "platform/toolkit/Text.h"
#include "ui/DeviceManager/DeviceManager.h"
#include "ui/DeviceManager/GroupMgr.h"
#include "ui/UserManage/UserPmsModel.h"

using namespace sentrel;
using SentrelGUIToolkit::ConvertToUnicode;
using SentrelGUIToolkit::CUiSingleton;

Q_DECLARE_METATYPE(sentrel::UserPermissionStruct)

namespace {

constexpr int CombinedPicture = 2; // a channel type: nothing is recorded on it

}

CUserPmsDestModel::CUserPmsDestModel(QObject* parent, CUserPmsModel& rights)
    : CStandardItemModel(0, 1, parent)
    , m_rights(rights)
{
    connect(this, &QStandardItemModel::itemChanged, this, &CUserPmsDestModel::OnItemChanged);
}

void CUserPmsDestModel::ShowKind(Permission::Type kind)
{
    m_kind = kind;
    OnRemoveAllRows();
    if (kind < Permission::DeviceParameterConfiguration)
        LoadCameras();
    else if (kind <= Permission::Broadcast)
        LoadDevices();
}

void CUserPmsDestModel::LoadCameras()
{
    const Modexa::CIGroupManagerModel* groups = CUiSingleton<CGroupMgr>::Instance()->GetEncodeGroupMgrModel();
    std::vector<ICamera*> cameras;
    for (int row = 0; groups && row < groups->rowCount(); ++row) {
        const QModelIndex index = groups->index(row, 0);
        groups->GetCameras(index, cameras);
        appendRow(MakeGroupRow(groups->GetGroup(index)->GetName(), cameras));
    }
}

QStandardItem* CUserPmsDestModel::MakeGroupRow(const std::string& name, const std::vector<ICamera*>& cameras) const
{
    auto* group = new QStandardItem(ConvertToUnicode(name));
    group->setEditable(false);
    bool isOpen = false;
    int ticked = 0;
    for (const ICamera* camera : cameras) {
        if (m_kind == Permission::PlaybackRemoteFile && camera->GetChannelType() == CombinedPicture)
            continue;
        QStandardItem* row = MakeRow(camera->GetName(), {m_kind, camera->GetID(), -1, {}});
        row->setToolTip(QString::number(camera->GetID()));
        isOpen |= row->isCheckable();
        ticked += row->checkState() == Qt::Checked;
        group->appendRow(row);
    }
    group->setEnabled(isOpen || !m_rights.IsEditable());
    group->setCheckable(isOpen);
    if (group->rowCount() > 0)
        group->setCheckState(ticked == 0      ? Qt::Unchecked
                : ticked == group->rowCount() ? Qt::Checked
                                              : Qt::PartiallyChecked);
    return group;
}

void CUserPmsDestModel::LoadDevices()
{
    std::vector<IAbstractDevice*> devices;
    CUiSingleton<CDeviceManager>::Instance()->GetAllDevices(devices);
    for (const IAbstractDevice* device : devices) {
        const Device::DeviceCategory category = device->GetDeviceCategory();
        if (m_kind == Permission::Broadcast && category != Device::EncodingDevice && category != Device::DecodingDevice)
            continue;
        appendRow(MakeDeviceRow(*device));
        for (const IAbstractDevice* subsystem : device->GetEncodeSubsystems())
            appendRow(MakeDeviceRow(*subsystem));
        for (const IAbstractDevice* subsystem : device->GetDecodeSubsystems())
            appendRow(MakeDeviceRow(*subsystem));
    }
}

QStandardItem* CUserPmsDestModel::MakeDeviceRow(const IAbstractDevice& device) const
{
    return MakeRow(device.GetName(), {m_kind, device.GetID(), device.GetDeviceCategory(), device.GetPID()});
}

QStandardItem* CUserPmsDestModel::MakeRow(const std::string& name, const UserPermissionStruct& right) const
{
    const bool isOpen = m_rights.IsEditable() && m_rights.IsGrantable(right);
    auto* row = new QStandardItem(ConvertToUnicode(name));
    row->setEditable(false);
    row->setEnabled(isOpen || !m_rights.IsEditable());
    row->setCheckable(isOpen);
    row->setCheckState(m_rights.IsGranted(right) ? Qt::Checked : Qt::Unchecked);
    row->setData(QVariant::fromValue(right), ItemRole::Value);
    return row;
}

// The view ticks a group's cameras with it, and the group with its cameras.
void CUserPmsDestModel::OnItemChanged(QStandardItem* row)
{
    const QVariant right = row->data(ItemRole::Value);
    if (right.isValid())
        m_rights.SetGranted(m_kind, {right.value<UserPermissionStruct>()}, row->checkState() == Qt::Checked);
}
