/*
 * Lists the cameras or devices for one kind of right and passes ticks on to CUserPmsModel.
 * ShowKind rebuilds the rows, and each camera or device row carries its complete right, so that a
 * tick can be handed over without searching for the resource. A tick arrives in OnItemChanged,
 * which applies it to that row or to the cameras of a group. The ticks set on the way raise the
 * same signal again and are held back by m_isShowing.
 */
#include "ui/UserManage/UserPmsDestModel.h"

#include "api/ItemRole.h"
#include "platform/modexa/models/GroupManagerModel.h"
#include "platform/toolkit/Text.h"
#include "ui/SharedLists/DeviceManager.h"
#include "ui/SharedLists/GroupMgr.h"
#include "ui/UserManage/AccountRights.h"
#include "ui/UserManage/UserPmsModel.h"

#include <QScopedValueRollback>

using namespace sentrel;
using SentrelGUIToolkit::ConvertToUnicode;
using SentrelGUIToolkit::CUiSingleton;

Q_DECLARE_METATYPE(sentrel::UserPermissionStruct)

namespace {

constexpr int CombinedPicture = 2; // a channel type: nothing is recorded on it

// Also the cameras that the signed-in user can neither give nor take count.
void ShowStateOfCameras(QStandardItem& group)
{
    int ticked = 0;
    for (int row = 0; row < group.rowCount(); ++row)
        ticked += group.child(row)->checkState() == Qt::Checked;
    // Two ticked cameras out of three give a partial tick. The test for 0 comes first, so a group
    // without rows counts as unticked.
    group.setCheckState(ticked == 0 ? Qt::Unchecked : ticked == group.rowCount() ? Qt::Checked : Qt::PartiallyChecked);
}

} // namespace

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
    // Depends on the order of Permission::Type: kinds before DeviceParameterConfiguration belong
    // to cameras, those from there to Broadcast to devices. Later kinds leave the list empty.
    if (kind < Permission::DeviceParameterConfiguration)
        LoadCameras();
    else if (kind <= Permission::Broadcast)
        LoadDevices();
}

void CUserPmsDestModel::LoadCameras()
{
    const Modexa::CIGroupManagerModel* groups = CUiSingleton<CGroupMgr>::Instance()->GetEncodeGroupMgrModel();
    std::vector<ICamera*> cameras;
    // Without a group model there are no rows.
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
    for (const ICamera* camera : cameras) {
        if (m_kind == Permission::PlaybackRemoteFile && camera->GetChannelType() == CombinedPicture)
            continue;
        QStandardItem* row = MakeRow(camera->GetName(), {m_kind, camera->GetID(), -1, {}});
        row->setToolTip(QString::number(camera->GetID()));
        // One camera that may be changed is enough to make the group clickable.
        isOpen |= row->isCheckable();
        group->appendRow(row);
    }
    group->setEnabled(isOpen);
    group->setCheckable(isOpen);
    // A group without cameras gets no check state, and so Qt draws no check box for it.
    if (group->rowCount() > 0)
        ShowStateOfCameras(*group);
    return group;
}

void CUserPmsDestModel::LoadDevices()
{
    std::vector<IAbstractDevice*> devices;
    CUiSingleton<CDeviceManager>::Instance()->GetAllDevices(devices);
    for (const IAbstractDevice* device : devices) {
        const Device::DeviceCategory category = device->GetDeviceCategory();
        // A device skipped here is left out together with its subsystems.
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
    // Both must hold: the account's rights can be edited and the signed-in user may grant this
    // one. Otherwise the row is disabled but still shows its tick.
    const bool isOpen = m_rights.IsEditable() && AccountRights::MayGrant(right);
    auto* row = new QStandardItem(ConvertToUnicode(name));
    row->setEditable(false);
    row->setEnabled(isOpen);
    row->setCheckable(isOpen);
    // Set before the row joins the model, so that building the list doesn't raise itemChanged and
    // write rights.
    row->setCheckState(m_rights.IsGranted(right) ? Qt::Checked : Qt::Unchecked);
    row->setData(QVariant::fromValue(right), ItemRole::Value);
    return row;
}

// Changes the tick and the right together. Callers must have m_isShowing set, or the new tick
// would come back through OnItemChanged.
void CUserPmsDestModel::SetGranted(QStandardItem& row, bool isGranted)
{
    row.setCheckState(isGranted ? Qt::Checked : Qt::Unchecked);
    m_rights.SetGranted(m_kind, {row.data(ItemRole::Value).value<UserPermissionStruct>()}, isGranted);
}

// A group that stays partly ticked must be able to go both ways: the click takes when there is nothing left to give.
void CUserPmsDestModel::OnGroupClicked(QStandardItem& group)
{
    QList<QStandardItem*> open;
    for (int row = 0; row < group.rowCount(); ++row) {
        if (group.child(row)->isCheckable())
            open.append(group.child(row));
    }
    // With one of three open cameras ticked, a click gives the other two. If all open ones are
    // ticked and a locked one isn't, the group is only partly ticked; the click then finds nothing
    // to give and takes the open ones away.
    const bool gives = group.checkState() != Qt::Unchecked
        && std::any_of(
            open.begin(), open.end(), [](const auto* camera) { return camera->checkState() != Qt::Checked; });
    for (QStandardItem* camera : open)
        SetGranted(*camera, gives);
}

void CUserPmsDestModel::OnItemChanged(QStandardItem* row)
{
    if (m_isShowing)
        return;
    // Set back on every way out, so the next click is handled again.
    const QScopedValueRollback guard(m_isShowing, true);
    if (row->hasChildren())
        OnGroupClicked(*row);
    else
        SetGranted(*row, row->checkState() == Qt::Checked);
    // A camera updates its group, and a clicked group is corrected to what its cameras really
    // show. A device has neither children nor a parent, so nothing is done.
    if (QStandardItem* group = row->hasChildren() ? row : row->parent())
        ShowStateOfCameras(*group);
}
