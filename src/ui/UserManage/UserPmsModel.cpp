#include "ui/UserManage/UserPmsModel.h"

#include "api/ItemRole.h"
#include "platform/modexa/Client.h"
#include "ui/Base/Users.h"
#include "ui/DeviceManager/DeviceManager.h"
#include "ui/DeviceManager/GroupMgr.h"
#include "ui/UserManage/UserCom.h"

#include <QScopedValueRollback>

using namespace sentrel;
using SentrelGUIToolkit::CUiSingleton;

namespace {

void AddRight(std::vector<UserPermissionStruct>& rights, Permission::Type kind, const IAbstractDevice& device)
{
    rights.push_back({kind, device.GetID(), device.GetDeviceCategory(), device.GetPID()});
}

// One for each camera or device, or the one right of a kind that needs neither.
std::vector<UserPermissionStruct> GetRightsOfKind(Permission::Type kind)
{
    std::vector<UserPermissionStruct> rights;
    if (kind < Permission::DeviceParameterConfiguration) {
        std::vector<ID> cameras;
        CUiSingleton<CGroupMgr>::Instance()->GetAllCameraIDs(cameras);
        for (const ID camera : cameras)
            rights.push_back({kind, camera, -1, {}});
    } else if (kind <= Permission::Broadcast) {
        std::vector<IAbstractDevice*> devices;
        CUiSingleton<CDeviceManager>::Instance()->GetAllDevices(devices);
        for (const IAbstractDevice* device : devices) {
            AddRight(rights, kind, *device);
            if (kind == Permission::Broadcast)
                continue;
            for (const IAbstractDevice* subsystem : device->GetEncodeSubsystems())
                AddRight(rights, kind, *subsystem);
            for (const IAbstractDevice* subsystem : device->GetDecodeSubsystems())
                AddRight(rights, kind, *subsystem);
        }
    } else {
        rights.push_back({kind, -1, -1, {}});
    }
    return rights;
}

// The client leaves out what belongs to device types that it doesn't support.
bool IsKindShown(Permission::Type kind)
{
    const auto& controller = Modexa::Controller();
    switch (kind) {
    case Permission::AlarmHostManagement:
        return false;
    case Permission::OperateTvWall:
    case Permission::TvWallParameterConfiguration:
        return controller.IsSupportDecodeDevice() || controller.IsSupportCascadeDevice();
    case Permission::DeviceManagement:
        return controller.IsSupportEncodeDevice();
    case Permission::StreamMediaServerManagement:
        return controller.IsSupportStreamMediaServer();
    case Permission::StorageServerManagement:
        return controller.IsSupportStorageServer();
    case Permission::DecoderManagement:
        return controller.IsSupportDecodeDevice();
    case Permission::CascadingServerManagement:
        return controller.IsSupportCascadeDevice();
    default:
        return true;
    }
}

// The super user holds everything and has no list of it.
std::vector<UserPermissionStruct> GetRights(const CUser& user)
{
    if (user.GetRole() != UserRole::SuperUser)
        return user.GetPermissions();
    std::vector<UserPermissionStruct> all;
    for (const Permission::Type kind : GetRolePermissionTypes(UserRole::SuperUser)) {
        const std::vector<UserPermissionStruct> rights = GetRightsOfKind(kind);
        all.insert(all.end(), rights.begin(), rights.end());
    }
    return all;
}

} // namespace

CUserPmsModel::CUserPmsModel(QObject* parent, bool isEditable)
    : CStandardItemModel(0, 1, parent)
    , m_isEditable(isEditable)
{
    setHeaderData(0, Qt::Horizontal, tr("All"));
    setHeaderData(0, Qt::Horizontal, int(Qt::Unchecked), Qt::CheckStateRole);
    setHeaderData(0, Qt::Horizontal, m_isEditable, ItemRole::HeaderCheckable);
    if (const CUser* user = Sentrel::SignedInUser()) {
        const std::vector<UserPermissionStruct> rights = GetRights(*user);
        m_grantable.insert(rights.begin(), rights.end());
    }
    connect(this, &QStandardItemModel::itemChanged, this, &CUserPmsModel::OnItemChanged);
}

void CUserPmsModel::LoadUserPermissions(const CUser& account)
{
    const std::vector<UserPermissionStruct> rights = GetRights(account);
    m_granted = Rights(rights.begin(), rights.end());
    ShowKinds(account.GetRole(), false);
}

void CUserPmsModel::LoadDefaultPermissions(int role)
{
    m_granted.clear();
    if (role == UserRole::Administrator) {
        for (const Permission::Type kind : GetRolePermissionTypes(role)) {
            if (!IsKindShown(kind))
                continue;
            const std::vector<UserPermissionStruct> rights = GetRightsOfKind(kind);
            m_granted.insert(rights.begin(), rights.end());
        }
    }
    // An administrator may also use what comes later, so the kinds are ticked even where there is nothing yet.
    ShowKinds(role, role == UserRole::Administrator);
}

std::optional<std::vector<UserPermissionStruct>> CUserPmsModel::GetEditedPermissions() const
{
    if (!m_isEditable)
        return std::nullopt;
    return std::vector(m_granted.begin(), m_granted.end());
}

bool CUserPmsModel::HoldsKind(const Rights& rights, Permission::Type kind)
{
    const auto first = rights.lower_bound({kind, std::numeric_limits<int>::min(), 0, {}});
    return first != rights.end() && first->PermissionType == kind;
}

void CUserPmsModel::ShowKinds(int role, bool areTicked)
{
    OnRemoveAllRows();
    for (const Permission::Type kind : GetRolePermissionTypes(role)) {
        if (!IsKindShown(kind))
            continue;
        const bool isOpen = m_isEditable && HoldsKind(m_grantable, kind);
        auto* row = new QStandardItem(CUserCom::GetPermissionText(kind));
        row->setEditable(false);
        row->setCheckable(isOpen);
        row->setEnabled(isOpen);
        row->setData(int(kind), ItemRole::Value);
        row->setCheckState(areTicked || HoldsKind(m_granted, kind) ? Qt::Checked : Qt::Unchecked);
        appendRow(row);
    }
}

Permission::Type CUserPmsModel::GetKind(const QModelIndex& row)
{
    return Permission::Type(row.data(ItemRole::Value).toInt());
}

void CUserPmsModel::SetGranted(Permission::Type kind, const std::vector<UserPermissionStruct>& rights, bool isGranted)
{
    for (const UserPermissionStruct& right : rights) {
        if (!IsGrantable(right))
            continue;
        if (isGranted)
            m_granted.insert(right);
        else
            m_granted.erase(right);
    }
    const QScopedValueRollback guard(m_isShowing, true);
    for (int row = 0; row < rowCount(); ++row) {
        if (GetKind(index(row, 0)) == kind)
            item(row)->setCheckState(HoldsKind(m_granted, kind) ? Qt::Checked : Qt::Unchecked);
    }
}

void CUserPmsModel::SetAllGranted(bool isGranted)
{
    for (int row = 0; row < rowCount(); ++row) {
        const Permission::Type kind = GetKind(index(row, 0));
        if (item(row)->isCheckable())
            SetGranted(kind, GetRightsOfKind(kind), isGranted);
    }
}

void CUserPmsModel::OnItemChanged(QStandardItem* row)
{
    if (m_isShowing)
        return;
    const Permission::Type kind = GetKind(row->index());
    SetGranted(kind, GetRightsOfKind(kind), row->checkState() != Qt::Unchecked);
    emit SignalKindChanged(kind);
}
