#include "ui/UserManage/UserConfigDlg.h"

#include "logical/System/User.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/UserChanges.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/Skin.h"
#include "ui/Base/ViewStoregeManager.h"
#include "ui/UserManage/AccountFields.h"
#include "ui/UserManage/AccountRights.h"
#include "ui/UserManage/UserCom.h"
#include "ui/UserManage/UserPmsDestModel.h"
#include "ui/UserManage/UserPmsModel.h"
#include "ui_UserConfigWidget.h"

#include <QKeyEvent>
#include <QToolButton>

using namespace sentrel;
using SentrelGUIToolkit::CUiSingleton;

CUserConfigDlg::CUserConfigDlg(CUser* account, QWidget* parent)
    : CBaseDialog(parent, true, true, true, false, true)
    , m_ui(std::make_unique<Ui::CUserConfigWidget>())
    , m_permissions(
          new CUserPmsModel(this, AccountRights::MayManage(account ? account->GetRole() : int(UserRole::Operator))))
    , m_resources(new CUserPmsDestModel(this, *m_permissions))
{
    SetTitle(account ? tr("Modify User") : tr("Add User"));
    m_ui->setupUi(GetSetUpUiWidget());
    setFixedSize(620, 590);
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    SetConfirmBtnText(tr("Default Permission"));
    SetConfirmBtnVisible(m_permissions->IsEditable());
    SetCancleBtnBehavior(false);
    SetCancelBtnText(tr("Save"));
    GetCancelBtn()->setDefault(true);
    SentrelGUIToolkit::SetMainButton(*GetCancelBtn());
    SentrelGUIToolkit::SetMainButton(*GetConfirmBtn(), false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CUserConfigDlg::OnDefaultBtnClicked);
    connect(this, &CBaseDialog::SignalClickedCancleBtn, this, &CUserConfigDlg::OnSaveBtnClicked);

    m_fields = std::make_unique<CAccountFields>(*m_ui, account);
    SetUpPermissions(account);
    m_ui->pUserName->setFocus(); // else the first letters of a name would choose a role
    // Connected only now, when the account is shown with its own rights. Another role replaces these by its default
    // rights, and the stored role brings them back.
    connect(m_ui->pUserType, &QComboBox::currentIndexChanged, this, [this, account] {
        if (!account || m_fields->GetRole() != account->GetRole())
            return OnDefaultBtnClicked();
        m_permissions->LoadUserPermissions(*account);
        SelectFirstKind();
    });
}

CUserConfigDlg::~CUserConfigDlg() = default;

void CUserConfigDlg::SetUpPermissions(const CUser* account)
{
    const char* sheet = m_permissions->IsEditable() ? ":/Sentrel/Qss/Qss/SentrelGUIToolkit/CheckBox.qss"
                                                    : ":/Sentrel/Qss/Qss/Sentrel/ViewCheckBox.qss";
    setStyleSheet(SentrelGUIToolkit::InSkinColours(SentrelGUIToolkit::CFile::ReadAll(sheet)));
    SentrelGUIToolkit::CTableView& kinds = *m_ui->m_pLeftTreeView;
    kinds.setModel(m_permissions);
    kinds.header()->SetAutoChangeCheckbox(false);
    m_ui->m_pRightTreeView->setModel(m_resources);
    m_ui->m_pRightTreeView->SetAutoChangeCheckbox(false);

    connect(kinds.header(), &SentrelGUIToolkit::CHeaderView::SignalHeadClicked, this, [this](Qt::CheckState state) {
        m_permissions->SetAllGranted(state == Qt::Checked);
        SelectFirstKind();
    });
    connect(m_permissions, &CUserPmsModel::SignalKindChanged, this, &CUserConfigDlg::ShowResourcesOfKind);
    connect(kinds.selectionModel(), &QItemSelectionModel::currentChanged, this, &CUserConfigDlg::ShowResources);
    // A click on a box does not select its row, and a disabled row can't be selected, but shows what it is about.
    connect(&kinds, &SentrelGUIToolkit::CTreeView::SignalClickRelease, this, [this, &kinds](const QModelIndex& row) {
        kinds.setCurrentIndex(row);
        ShowResources(row);
    });

    if (account) {
        m_permissions->LoadUserPermissions(*account);
        SelectFirstKind();
    } else {
        OnDefaultBtnClicked();
    }
}

void CUserConfigDlg::SelectFirstKind()
{
    const QModelIndex first = m_permissions->index(0, 0);
    m_ui->m_pLeftTreeView->setCurrentIndex(first);
    ShowResources(first);
}

void CUserConfigDlg::OnDefaultBtnClicked()
{
    m_permissions->LoadDefaultPermissions(m_fields->GetRole());
    SelectFirstKind();
}

void CUserConfigDlg::ShowResources(const QModelIndex& row)
{
    if (row.isValid())
        ShowResourcesOfKind(CUserPmsModel::GetKind(row));
}

void CUserConfigDlg::ShowResourcesOfKind(Permission::Type kind)
{
    m_ui->m_pLblInfo->setText(CUserCom::GetPermissionText(kind) + ' ' + tr("related"));
    m_resources->ShowKind(kind);
    m_ui->m_pRightTreeView->expand(m_resources->index(0, 0));
}

void CUserConfigDlg::OnSaveBtnClicked()
{
    if (!m_fields->Save(m_permissions->GetEditedPermissions(), this))
        return;

    QVector<IAbstractWidget*> pages;
    CUiSingleton<Sentrel::CViewStoregeManager>::Instance()->GetViews(pages);
    for (IAbstractWidget* page : pages)
        page->OnUserLogin();
    emit Modexa::UserChanges().SignalUserChanged();
    accept();
}

void CUserConfigDlg::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    if (key == Qt::Key_Return || key == Qt::Key_Enter || key == Qt::Key_Select)
        OnSaveBtnClicked();
    else
        CBaseDialog::keyPressEvent(event);
}
