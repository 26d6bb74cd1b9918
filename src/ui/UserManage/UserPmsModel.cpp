/*
 * Turns the rights of an account into one row with a box for each kind of right, and ticks back
 * into rights. A Load method fills m_granted and makes the rows from it. A click on a row goes
 * through OnItemChanged and SetKindGranted to SetGranted, which changes m_granted and then sets
 * the row from what is held, with m_isShowing stopping the echo. GetEditedPermissions at last
 * applies the difference between m_loaded and m_granted to what the account holds by then.
 */
#include "ui/UserManage/UserPmsModel.h"

#include "api/ItemRole.h"
#include "platform/modexa/Client.h"
#include "ui/Base/Users.h"
#include "ui/SharedLists/DeviceManager.h"
#include "ui/SharedLists/GroupMgr.h"
#include "ui/UserManage/AccountRights.h"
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
    // The order of the enumerators decides: kinds before DeviceParameterConfiguration go by
    // camera, those from there up to Broadcast by device, later ones stand alone. A new kind must
    // be put in the right stretch.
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
            // Broadcast is given for the device as a whole, so its subsystems get no entry.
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
        if (!IsKindShown(kind))
            continue;
        const std::vector<UserPermissionStruct> rights = GetRightsOfKind(kind);
        all.insert(all.end(), rights.begin(), rights.end());
    }
    return all;
}

bool IsAnyGrantable(const std::vector<UserPermissionStruct>& rights)
{
    return std::any_of(rights.begin(), rights.end(), &AccountRights::MayGrant);
}

} // namespace

CUserPmsModel::CUserPmsModel(QObject* parent, bool isEditable)
    : CStandardItemModel(0, 1, parent)
    , m_isEditable(isEditable)
{
    setHeaderData(0, Qt::Horizontal, tr("All"));
    setHeaderData(0, Qt::Horizontal, int(Qt::Unchecked), Qt::CheckStateRole);
    setHeaderData(0, Qt::Horizontal, m_isEditable, ItemRole::HeaderCheckable);
    connect(this, &QStandardItemModel::itemChanged, this, &CUserPmsModel::OnItemChanged);
}

void CUserPmsModel::LoadUserPermissions(const CUser& account)
{
    const std::vector<UserPermissionStruct> rights = GetRights(account);
    // Only the pointer is kept and GetEditedPermissions reads through it, so the account must live
    // until then.
    m_account = &account;
    m_loaded = m_granted = Rights(rights.begin(), rights.end());
    ShowKinds(account.GetRole(), false);
}

// m_account and m_loaded stay untouched: after LoadUserPermissions the defaults count as changes
// to that account, without it as the rights of a new one.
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
    Rights wanted = m_granted;
    if (m_account) {
        const std::vector<UserPermissionStruct> present = m_account->GetPermissions();
        // Starts from what the account holds now, so that a right given elsewhere since loading
        // survives. With {A, B} loaded, {B, C} ticked and {A, B, D} held now, A is erased, C is
        // inserted and the result is {B, C, D}.
        wanted = Rights(present.begin(), present.end());
        for (const UserPermissionStruct& right : m_loaded) {
            if (!m_granted.contains(right))
                wanted.erase(right);
        }
        std::set_difference(
            m_granted.begin(), m_granted.end(), m_loaded.begin(), m_loaded.end(), std::inserter(wanted, wanted.end()));
    }
    return std::vector(wanted.begin(), wanted.end());
}

std::vector<UserPermissionStruct> CUserPmsModel::GetGranted(Permission::Type kind) const
{
    // Relies on the set sorting by kind first: of kinds 4, 5, 5, 7 the range for 5 runs from the
    // first 5 up to the 7. The smallest int is needed because rights also carry -1.
    const auto begin = [this](int first) {
        return m_granted.lower_bound({first, std::numeric_limits<int>::min(), std::numeric_limits<int>::min(), {}});
    };
    return {begin(kind), begin(kind + 1)};
}

// Also a kind that the role doesn't have, or that needs a device type which is off, is shown where it is held.
void CUserPmsModel::ShowKinds(int role, bool areTicked)
{
    OnRemoveAllRows();
    const std::vector<Permission::Type> ofRole = GetRolePermissionTypes(role);
    // The super user's list sets the order of the rows for every role, and a kind missing from it
    // gets no row even when held.
    for (const Permission::Type kind : GetRolePermissionTypes(UserRole::SuperUser)) {
        const bool isOfRole = std::find(ofRole.begin(), ofRole.end(), kind) != ofRole.end() && IsKindShown(kind);
        const bool isHeld = !GetGranted(kind).empty();
        if (!isOfRole && !isHeld)
            continue;
        // Rights on the present cameras and devices can be given, rights in m_granted can be
        // taken; either opens the row.
        const bool isOpen = m_isEditable && (IsAnyGrantable(GetRightsOfKind(kind)) || IsAnyGrantable(GetGranted(kind)));
        auto* row = new QStandardItem(CUserCom::GetPermissionText(kind));
        row->setEditable(false);
        row->setCheckable(isOpen);
        row->setEnabled(isOpen);
        row->setData(int(kind), ItemRole::Value);
        // Set before appendRow: on an item already in the model it would raise itemChanged, and
        // OnItemChanged would grant the kind.
        row->setCheckState(areTicked || isHeld ? Qt::Checked : Qt::Unchecked);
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
        // A right that MayGrant refuses stays as it was, held or not.
        if (!AccountRights::MayGrant(right))
            continue;
        if (isGranted)
            m_granted.insert(right);
        else
            m_granted.erase(right);
    }
    // Without the guard setCheckState would reach OnItemChanged, and giving one camera would give
    // them all.
    const QScopedValueRollback guard(m_isShowing, true);
    for (int row = 0; row < rowCount(); ++row) {
        // One right left keeps the tick: with three held and one that MayGrant refuses, unticking
        // the kind erases two and the row is ticked again.
        if (GetKind(index(row, 0)) == kind)
            item(row)->setCheckState(GetGranted(kind).empty() ? Qt::Unchecked : Qt::Checked);
    }
}

void CUserPmsModel::SetAllGranted(bool isGranted)
{
    for (int row = 0; row < rowCount(); ++row) {
        const Permission::Type kind = GetKind(index(row, 0));
        // Rows that ShowKinds left closed are skipped. No SignalKindChanged follows, as
        // OnItemChanged alone emits it.
        if (item(row)->isCheckable())
            SetKindGranted(kind, isGranted);
    }
}

// Taken are also those on devices that aren't there at the moment.
void CUserPmsModel::SetKindGranted(Permission::Type kind, bool isGranted)
{
    SetGranted(kind, isGranted ? GetRightsOfKind(kind) : GetGranted(kind), isGranted);
}

void CUserPmsModel::OnItemChanged(QStandardItem* row)
{
    if (m_isShowing)
        return;
    const Permission::Type kind = GetKind(row->index());
    SetKindGranted(kind, row->checkState() != Qt::Unchecked);
    // Comes last, so that receivers asking IsGranted see the new state.
    emit SignalKindChanged(kind);
}
