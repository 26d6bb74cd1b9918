#include "ui/UserManage/UserManagement.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/WarningDlg.h"
#include "platform/toolkit/Windows.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/Users.h"
#include "ui/DeviceManager/DeviceManager.h"
#include "ui/DeviceManager/GroupMgr.h"
#include "ui/UserManage/AccountRules.h"
#include "ui/UserManage/UserConfigDlg.h"
#include "ui/UserManage/UserLoginDialog.h"
#include "ui/UserManage/UserMgrModel.h"
#include "ui_UserMgrWidget.h"

#include <QApplication>

using namespace sentrel;
using SentrelGUIToolkit::CUiSingleton;
using SentrelGUIToolkit::GetIcon;

namespace {

constexpr std::size_t MaxUsers = 51;

// What is open was allowed to the user who opened it.
void CloseDialogs()
{
    while (QWidget* dialog = QApplication::activeModalWidget()) {
        if (!dialog->close())
            return;
    }
}

bool MayRemove(const std::vector<CUser*>& users)
{
    return std::all_of(
        users.begin(), users.end(), [](const CUser* user) { return AccountRules::MayManage(user->GetRole()); });
}

// The rights that stand and fall with a device type.
struct DeviceTypeRight {
    Permission::Type Kind;
    bool IsSupported;
};

std::vector<DeviceTypeRight> GetDeviceTypeRights()
{
    const CPublicClientController& controller = Modexa::Controller();
    const bool hasTvWall = controller.IsSupportDecodeDevice() || controller.IsSupportCascadeDevice();
    return {
        {Permission::DeviceManagement, controller.IsSupportEncodeDevice()},
        {Permission::DecoderManagement, controller.IsSupportDecodeDevice()},
        {Permission::CascadingServerManagement, controller.IsSupportCascadeDevice()},
        {Permission::StorageServerManagement, controller.IsSupportStorageServer()},
        {Permission::StreamMediaServerManagement, controller.IsSupportStreamMediaServer()},
        {Permission::OperateTvWall, hasTvWall},
        {Permission::TvWallParameterConfiguration, hasTvWall},
    };
}

} // namespace

CUserManagement::CUserManagement(QWidget* parent)
    : CBaseFrame(GetIdentity(), parent)
    , m_ui(std::make_unique<Ui::UserMgrWidget>())
    , m_model(new CUserMgrModel(this))
{
    m_ui->setupUi(this);
    m_ui->pAddBtn->setIcon(GetIcon(":/Sentrel/Icon/Images/Public/Icon/Add.png"));
    m_ui->pModifyBtn->setIcon(GetIcon(":/Sentrel/Icon/Images/Public/Icon/ModifyUser.png"));
    m_ui->pRemoveBtn->setIcon(GetIcon(":/Sentrel/Icon/Images/Public/Icon/Delete.png"));
    m_ui->m_pUserTreeView->setModel(m_model);

    connect(m_ui->m_pUserTreeView->selectionModel(), &QItemSelectionModel::selectionChanged, this,
        &CUserManagement::UpdateButtons);
    connect(m_ui->m_pUserTreeView, &QAbstractItemView::doubleClicked, this, &CUserManagement::OnModifyUser);
    connect(m_ui->pAddBtn, &QPushButton::clicked, this, &CUserManagement::OnAddUser);
    connect(m_ui->pModifyBtn, &QPushButton::clicked, this, &CUserManagement::OnModifyUser);
    connect(m_ui->pRemoveBtn, &QPushButton::clicked, this, &CUserManagement::OnRemoveUser);
    connect(&Modexa::Controller(), &CPublicClientController::SignalSupportDeviceTypeUpdated, this,
        &CUserManagement::OnUpdateUserPermission);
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
    m_isSignedIn |= Sentrel::SignedInUser() != nullptr;
    m_model->Refresh();
    SelectRow(0);
}

void CUserManagement::SelectRow(int row)
{
    m_ui->m_pUserTreeView->setCurrentIndex(m_model->index(row, 0));
    UpdateButtons();
}

std::vector<CUser*> CUserManagement::GetSelectedUsers() const
{
    QModelIndexList rows = m_ui->m_pUserTreeView->selectionModel()->selectedRows();
    std::sort(rows.begin(), rows.end());
    std::vector<CUser*> users;
    for (const QModelIndex& row : rows) {
        if (CUser* user = m_model->GetUser(row.row()))
            users.push_back(user);
    }
    return users;
}

void CUserManagement::UpdateButtons()
{
    const std::vector<CUser*> selected = GetSelectedUsers();
    m_ui->pAddBtn->setEnabled(
        AccountRules::MayManage(UserRole::Operator) && Sentrel::Users().GetUsers().size() < MaxUsers);
    m_ui->pModifyBtn->setEnabled(selected.size() == 1 && AccountRules::MayModify(*selected.front()));
    m_ui->pRemoveBtn->setEnabled(!selected.empty() && MayRemove(selected));
}

void CUserManagement::Refuse()
{
    Modexa::Notices().ShowFailure(tr("You do not have the right to do this."), this);
}

void CUserManagement::OnAddUser()
{
    if (!AccountRules::MayManage(UserRole::Operator))
        return Refuse();
    if (CUserConfigDlg(nullptr, this).exec() != QDialog::Accepted)
        return;
    InitFrame();
    SelectRow(m_model->rowCount() - 1);
}

void CUserManagement::OnModifyUser()
{
    const std::vector<CUser*> selected = GetSelectedUsers(); // the current row may be another one
    if (selected.size() != 1)
        return;
    CUser& user = *selected.front();
    if (!AccountRules::MayModify(user))
        return Refuse();
    if (CUserConfigDlg(&user, this).exec() != QDialog::Accepted)
        return;
    InitFrame();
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
    const int row = m_model->FindUser(users.front()->GetID());
    const CUser* above = m_model->GetUser(row - 1);
    const int next = users.size() > 1 ? 1 : above && above->GetRole() != UserRole::SuperUser ? row - 1 : row;
    for (auto user = users.rbegin(); user != users.rend(); ++user)
        DeleteUser(**user);
    InitFrame();
    SelectRow(std::clamp(next, 0, std::max(0, m_model->rowCount() - 1)));
}

void CUserManagement::DeleteUser(const CUser& user)
{
    if (!AccountRules::MayManage(user.GetRole())) // lost since the question
        return Refuse();
    const std::string name = user.GetName();
    if (!Sentrel::Users().DeleteUser(user.GetID())) {
        Modexa::ShowLastFailure(SentrelGUIToolkit::ConvertToUnicode(name), tr("Delete User"), this);
        return;
    }
    Modexa::Controller().WriteUserManageLog(OperationLogStruct::RemoveUser, name);
}

void CUserManagement::OnUpdateUserPermission()
{
    const std::vector<DeviceTypeRight> types = GetDeviceTypeRights();
    for (CUser* user : Sentrel::Users().GetUsers()) {
        if (user->GetRole() != UserRole::Administrator)
            continue;
        std::vector<UserPermissionStruct> rights = user->GetPermissions();
        for (const DeviceTypeRight& type : types) {
            const auto isOfType = [&](const UserPermissionStruct& right) { return right.PermissionType == type.Kind; };
            if (!type.IsSupported)
                std::erase_if(rights, isOfType);
            else if (std::none_of(rights.begin(), rights.end(), isOfType))
                rights.push_back({type.Kind, -1, -1, {}});
        }
        user->SetPermissions(rights);
    }
}

// Then every event loop returns at once, also that of a dialog.
static bool IsApplicationEnding()
{
    QEventLoop probe;
    QMetaObject::invokeMethod(&probe, &QEventLoop::quit, Qt::QueuedConnection);
    return probe.exec(QEventLoop::ExcludeUserInputEvents) == -1;
}

// Comes on the Notify loop.
void CUserManagement::OnUserConfigChanged(const Param& param)
{
    QMetaObject::invokeMethod(
        this, [this, param] { OnUpdateUserConfigState(param); }, Qt::QueuedConnection);
}

void CUserManagement::OnUpdateUserConfigState(const Param& param)
{
    // The account of the signed-in user is gone: nobody goes on without signing in.
    if (param.State == UserDeleted && m_isSignedIn && !Sentrel::SignedInUser()) {
        m_isSignedIn = false;
        CloseDialogs();
        QWidget* window = isVisible() ? SentrelGUIToolkit::GetParentWindow(this)
                                      : CUiSingleton<Sentrel::CMainWindowManager>::Instance()->GetMainWindow();
        while (CUserLoginDialog(CUserLoginDialog::SignIn, window).exec() != QDialog::Accepted) {
            if (IsApplicationEnding())
                return;
        }
    }
    // The notice of what was done on this page comes when the list shows it already, and takes no selection away.
    const bool isListed = m_model->FindUser(param.UserID) != -1;
    if (isListed == (param.State == UserAdded))
        UpdateButtons();
    else
        InitFrame();
}
