/*
 * Shows the accounts in a table and carries out adding, modifying and deleting for the selected
 * rows. Each action checks the rights of the signed-in user, asks through a dialog, changes the
 * account list and then rebuilds the table, which also sets the buttons anew. Changes reported by
 * the account list are queued to this object, and if the signed-in account is gone they lead to a
 * new sign-in. When the supported device types change, the rights of administrators are adapted by
 * comparing the new set with the one kept in m_deviceTypeRights.
 */
#include "ui/UserManage/UserManagement.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/WarningDlg.h"
#include "platform/toolkit/Windows.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/Users.h"
#include "ui/SharedLists/DeviceManager.h"
#include "ui/SharedLists/GroupMgr.h"
#include "ui/UserManage/AccountRights.h"
#include "ui/UserManage/UserConfigDlg.h"
#include "ui/UserManage/UserLoginDialog.h"
#include "ui/UserManage/UserMgrModel.h"
#include "ui_UserMgrWidget.h"

#include <QApplication>

using namespace sentrel;
using SentrelGUIToolkit::CUiSingleton;
using SentrelGUIToolkit::GetIcon;

namespace {

// With 50 accounts one more can be added, with 51 the button is disabled. The whole account list
// counts, not just the rows shown.
constexpr std::size_t MaxUsers = 51;

// What is open was allowed to the user who opened it.
void CloseDialogs()
{
    // The innermost modal dialog comes first, so nested ones close from the inside out. One that
    // refuses, such as CUserLoginDialog, ends the loop, which would otherwise run forever.
    while (QWidget* dialog = QApplication::activeModalWidget()) {
        if (!dialog->close())
            return;
    }
}

bool MayRemove(const std::vector<CUser*>& users)
{
    // True for an empty list as well, so callers have to test for that themselves.
    return std::all_of(
        users.begin(), users.end(), [](const CUser* user) { return AccountRights::MayManage(user->GetRole()); });
}

// The rights that stand and fall with a device type.
std::set<Permission::Type> GetDeviceTypeRights()
{
    const CPublicClientController& controller = Modexa::Controller();
    // Either type is enough for the TV wall. If only decoders are supported, the set is
    // DecoderManagement, OperateTvWall and TvWallParameterConfiguration.
    const bool hasTvWall = controller.IsSupportDecodeDevice() || controller.IsSupportCascadeDevice();
    const std::pair<Permission::Type, bool> kinds[] = {
        {Permission::DeviceManagement, controller.IsSupportEncodeDevice()},
        {Permission::DecoderManagement, controller.IsSupportDecodeDevice()},
        {Permission::CascadingServerManagement, controller.IsSupportCascadeDevice()},
        {Permission::StorageServerManagement, controller.IsSupportStorageServer()},
        {Permission::StreamMediaServerManagement, controller.IsSupportStreamMediaServer()},
        {Permission::OperateTvWall, hasTvWall},
        {Permission::TvWallParameterConfiguration, hasTvWall},
    };
    std::set<Permission::Type> rights;
    for (const auto& [kind, isSupported] : kinds) {
        if (isSupported)
            rights.insert(kind);
    }
    return rights;
}

} // namespace

// m_deviceTypeRights starts with what is supported now. No account is changed here; the first
// signal is compared with this set.
CUserManagement::CUserManagement(QWidget* parent)
    : CBaseFrame(GetIdentity(), parent)
    , m_ui(std::make_unique<Ui::UserMgrWidget>())
    , m_model(new CUserMgrModel(this))
    , m_deviceTypeRights(GetDeviceTypeRights())
{
    m_ui->setupUi(this);
    m_ui->pAddBtn->setIcon(GetIcon(":/Sentrel/Icon/Images/Public/Icon/Add.png"));
    m_ui->pModifyBtn->setIcon(GetIcon(":/Sentrel/Icon/Images/Public/Icon/ModifyUser.png"));
    m_ui->pRemoveBtn->setIcon(GetIcon(":/Sentrel/Icon/Images/Public/Icon/Delete.png"));
    m_ui->m_pUserTreeView->setModel(m_model);

    // setModel gives the view a new selection model, so this connection has to come after it.
    connect(m_ui->m_pUserTreeView->selectionModel(), &QItemSelectionModel::selectionChanged, this,
        &CUserManagement::UpdateButtons);
    connect(m_ui->m_pUserTreeView, &QAbstractItemView::doubleClicked, this, &CUserManagement::OnModifyUser);
    connect(m_ui->pAddBtn, &QPushButton::clicked, this, &CUserManagement::OnAddUser);
    connect(m_ui->pModifyBtn, &QPushButton::clicked, this, &CUserManagement::OnModifyUser);
    connect(m_ui->pRemoveBtn, &QPushButton::clicked, this, &CUserManagement::OnRemoveUser);
    connect(&Modexa::Controller(), &CPublicClientController::SignalSupportDeviceTypeUpdated, this,
        &CUserManagement::OnUpdateUserPermission);
    // Comes last, when the widgets and the model that a notification needs are there.
    Sentrel::Users().AddObserver(this);
}

CUserManagement::~CUserManagement()
{
    Sentrel::Users().RemoveObserver(this);
}

Sentrel::PageIdentity CUserManagement::GetIdentity()
{
    return {"AccountManagement", tr("Account Management"),
        tr("Add, modify, delete users, and assign operate permissions for them."), "UserManagement.png",
        "UserManagement.png", "UserManagement.png"};
}

// From now on the users' rights follow devices and cameras.
void CUserManagement::Init()
{
    CUiSingleton<CDeviceManager>::Instance();
    CUiSingleton<CGroupMgr>::Instance();
}

void CUserManagement::showEvent(QShowEvent* event)
{
    InitFrame();
    CBaseFrame::showEvent(event);
}

void CUserManagement::InitFrame()
{
    // Only ever sets the flag. OnUpdateUserConfigState clears it, and needs it to tell a lost
    // account from a start at which nobody has signed in yet.
    m_isSignedIn |= Sentrel::SignedInUser() != nullptr;
    m_model->Refresh();
    SelectRow(0);
}

// The selection stays with its accounts, whatever a peer has added or deleted.
void CUserManagement::RefreshRows()
{
    // Kept as accounts, since row numbers shift. If the account in row 3 is selected and the one
    // in row 1 goes, it is found again in row 2.
    const std::vector<CUser*> selected = GetSelectedUsers();
    m_model->Refresh();
    QItemSelectionModel& selection = *m_ui->m_pUserTreeView->selectionModel();
    for (const CUser* user : selected) {
        // An account that is no longer listed gives -1 and so an invalid index, and is passed
        // over.
        const QModelIndex row = m_model->index(m_model->FindUser(user), 0);
        if (row.isValid())
            selection.setCurrentIndex(row, QItemSelectionModel::Select | QItemSelectionModel::Rows);
    }
    UpdateButtons();
}

void CUserManagement::SelectRow(int row)
{
    m_ui->m_pUserTreeView->setCurrentIndex(m_model->index(row, 0));
    UpdateButtons();
}

std::vector<CUser*> CUserManagement::GetSelectedUsers() const
{
    QModelIndexList rows = m_ui->m_pUserTreeView->selectionModel()->selectedRows();
    // The selection model promises no order. OnRemoveUser relies on the first entry being the
    // uppermost row.
    std::sort(rows.begin(), rows.end());
    std::vector<CUser*> users;
    for (const QModelIndex& row : rows) {
        // Accounts deleted since the last refresh come back as null and are left out.
        if (CUser* user = m_model->GetUser(row.row()))
            users.push_back(user);
    }
    return users;
}

// Has to run after each change of the selection, the accounts or the signed-in user, because all
// three decide what is enabled.
void CUserManagement::UpdateButtons()
{
    const std::vector<CUser*> selected = GetSelectedUsers();
    m_ui->pAddBtn->setEnabled(
        AccountRights::MayManage(UserRole::Operator) && Sentrel::Users().GetUsers().size() < MaxUsers);
    m_ui->pModifyBtn->setEnabled(selected.size() == 1 && AccountRights::MayModify(*selected.front()));
    m_ui->pRemoveBtn->setEnabled(!selected.empty() && MayRemove(selected));
}

void CUserManagement::Refuse()
{
    Modexa::Notices().ShowFailure(tr("You do not have the right to do this."), this);
}

void CUserManagement::OnAddUser()
{
    if (!AccountRights::MayManage(UserRole::Operator))
        return Refuse();
    if (CUserConfigDlg(nullptr, this).exec() != QDialog::Accepted)
        return;
    InitFrame();
    // The new account is taken to be the last one listed.
    SelectRow(m_model->rowCount() - 1);
}

void CUserManagement::OnModifyUser()
{
    const std::vector<CUser*> selected = GetSelectedUsers(); // the current row may be another one
    if (selected.size() != 1)
        return;
    CUser& user = *selected.front();
    // A double click gets here past the disabled button, so the right is checked again.
    if (!AccountRights::MayModify(user))
        return Refuse();
    if (CUserConfigDlg(&user, this).exec() != QDialog::Accepted)
        return;
    InitFrame();
    // The name is read after the dialog has closed, so the log holds the one that is valid now.
    Modexa::Controller().WriteUserManageLog(OperationLogStruct::ModifyUser, user.GetName());
}

void CUserManagement::OnRemoveUser()
{
    const std::vector<CUser*> users = GetSelectedUsers();
    if (!MayRemove(users))
        return Refuse();
    if (users.empty()
        || SentrelGUIToolkit::CWarningDlg::CheckMessageInfo(
               tr("Delete User"), tr("Are you sure you want to delete selected user?"), this)
            != 1)
        return;
    // Next is the account above, but not the super user's. After several it is the second one.
    const int row = m_model->FindUser(users.front());
    const CUser* above = m_model->GetUser(row - 1);
    // Worked out before the deletion, while the rows still fit. With the super user in row 0, A in
    // 1 and B in 2, deleting B selects row 1, which is A. Deleting A also selects row 1, because
    // the super user is above, and B has moved up there.
    const int next = users.size() > 1 ? 1 : above && above->GetRole() != UserRole::SuperUser ? row - 1 : row;
    // Each account is checked and reported by itself, so one failure doesn't keep the others from
    // being deleted.
    for (auto user = users.rbegin(); user != users.rend(); ++user)
        DeleteUser(**user);
    InitFrame();
    // The upper bound is 0 for an empty table, as clamp must not get one below its lower bound.
    SelectRow(std::clamp(next, 0, std::max(0, m_model->rowCount() - 1)));
}

void CUserManagement::DeleteUser(const CUser& user)
{
    if (!AccountRights::MayManage(user.GetRole())) // the right may have gone while the question was open
        return Refuse();
    // Copied because the account isn't to be read any more once it has been deleted.
    const std::string name = user.GetName();
    if (!Sentrel::Users().DeleteUser(user)) {
        Modexa::ShowLastFailure(SentrelGUIToolkit::ConvertToUnicode(name), tr("Delete User"), this);
        return;
    }
    Modexa::Controller().WriteUserManageLog(OperationLogStruct::RemoveUser, name);
}

// Administrators get the rights that come with a new device type, and lose those of one that went. What was taken from
// one of them stays taken.
void CUserManagement::OnUpdateUserPermission()
{
    // From here on the member holds the new set and `before` the old one; both lambdas depend on
    // that. If storage servers join encoders, only StorageServerManagement is new. An
    // administrator without DeviceManagement doesn't get it back, as it was in the old set too.
    const std::set<Permission::Type> before = std::exchange(m_deviceTypeRights, GetDeviceTypeRights());
    const auto isNew = [&](Permission::Type kind) { return !before.contains(kind); };
    const auto isGone = [&](const UserPermissionStruct& right) {
        const auto kind = Permission::Type(right.PermissionType);
        return before.contains(kind) && !m_deviceTypeRights.contains(kind);
    };
    for (CUser* user : Sentrel::Users().GetUsers()) {
        if (user->GetRole() != UserRole::Administrator)
            continue;
        std::vector<UserPermissionStruct> rights = user->GetPermissions();
        std::erase_if(rights, isGone);
        for (const Permission::Type kind : m_deviceTypeRights) {
            if (isNew(kind))
                rights.push_back({kind, -1, -1, {}});
        }
        Sentrel::TellIfRefused(user->SetPermissions(rights));
    }
}

// Then every event loop returns at once, also that of a dialog.
static bool IsApplicationEnding()
{
    // In a normal run the queued quit ends this loop with 0. If the application is quitting, exec
    // gives -1 without waiting for it. User input is left out so that no click is handled in
    // between.
    QEventLoop probe;
    QMetaObject::invokeMethod(&probe, &QEventLoop::quit, Qt::QueuedConnection);
    return probe.exec(QEventLoop::ExcludeUserInputEvents) == -1;
}

// Comes on the Notify loop.
void CUserManagement::OnUserConfigChanged(const Param& param)
{
    // The parameter is copied, as the reference need not outlast this call. Qt drops the queued
    // call if the page is destroyed first.
    QMetaObject::invokeMethod(this, [this, param] { OnUpdateUserConfigState(param); }, Qt::QueuedConnection);
}

void CUserManagement::OnUpdateUserConfigState(const Param& param)
{
    // The account of the signed-in user is gone: nobody goes on without signing in.
    if (param.State == UserDeleted && m_isSignedIn && !Sentrel::SignedInUser()) {
        // Cleared before the dialog opens: its event loop can deliver another deletion, which
        // would otherwise open a second sign-in. InitFrame sets it again.
        m_isSignedIn = false;
        CloseDialogs();
        // A hidden page can't serve as the place for the dialog, so the main window takes over.
        QWidget* window = isVisible() ? SentrelGUIToolkit::GetParentWindow(this)
                                      : CUiSingleton<Sentrel::CMainWindowManager>::Instance()->GetMainWindow();
        // A cancelled sign-in is followed by a new dialog. Without the test inside, the loop would
        // spin when the application ends, because exec then returns at once.
        while (CUserLoginDialog(CUserLoginDialog::SignIn, window).exec() != QDialog::Accepted) {
            if (IsApplicationEnding())
                return;
        }
    }
    RefreshRows();
}
