/*
 * Lets the operator add, modify and remove servers through a CServerList over a CServerListModel.
 * An action asks in a modal dialog, checks the right once that has closed, calls the model, and
 * then writes a log entry or shows the failure. Derived pages supply the dialog, the log entry and
 * the configuration action. After adding or removing, an id goes to CServerList::Select, which
 * moves the selection as soon as the row is there.
 */
#include "ui/Servers/ServerPage.h"

#include "api/Groups.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/Servers/AddServerDialog.h"
#include "ui/Servers/NVRDeviceMgrModel.h"
#include "ui/Servers/ServerList.h"
#include "ui/Trees/ChangeEach.h"
#include "ui_ServerPage.h"

using Modexa::Controller;
using Modexa::Notices;
using SentrelGUIToolkit::ConvertFromUnicode;

static bool Run(CAddServerDialog& dialog, const QString& action)
{
    dialog.SetTitle(action);
    dialog.SetConfirmBtnText(action);
    return dialog.exec() == QDialog::Accepted;
}

CServerPage::CServerPage(CServerListModel* model, sentrel::Permission::Type right, QWidget* parent)
    : QFrame(parent)
    , m_ui(std::make_unique<Ui::CTAVEXManageClass>())
    , m_model(model)
    , m_right(right)
{
    m_ui->setupUi(this);
    m_list = new CServerList({.View = m_ui->m_pTableViewNVR,
                                 .Search = m_ui->m_pLineEditSearch,
                                 .Title = m_ui->label,
                                 .TitleText = tr("Management device (%1)"),
                                 .Widths = {160, 130, 300},
                                 .KeyColumns = {CServerListModel::IP, sentrel::CNVRDeviceMgrModel::NetStatus}},
        *model, this);
    // As a child of the view, the model is deleted by Qt together with the page's widgets.
    model->setParent(m_ui->m_pTableViewNVR);

    connect(m_ui->m_pBtnAdd, &QPushButton::clicked, this, &CServerPage::OnBtnAddClicked);
    connect(m_ui->m_pBtnModify, &QPushButton::clicked, this, &CServerPage::OnModifyBtn);
    connect(m_ui->m_pBtnDel, &QPushButton::clicked, this, &CServerPage::OnRemoveBtn);
    connect(m_ui->m_pBtnRemoteCfg, &QPushButton::clicked, this, &CServerPage::OnConfigBtn);
    // A double click goes past the enabled state of the button, so OnModifyBtn has to check the
    // right itself.
    connect(m_ui->m_pTableViewNVR, &QAbstractItemView::doubleClicked, this, &CServerPage::OnModifyBtn);
    connect(m_list, &CServerList::SignalSelectionChanged, this, &CServerPage::UpdateButtonState);
}

// The base class deletes the children, and by then m_ui is gone. A selection signal sent during
// that time would reach UpdateButtonState, which reads m_ui, so the connections are cut first.
CServerPage::~CServerPage()
{
    // The children go after the form's record.
    for (const QObject* child : findChildren<QObject*>())
        child->disconnect(this);
}

void CServerPage::UpdateButtonState()
{
    const qsizetype selected = m_list->GetSelected().size();
    const bool manages = HasRight();
    m_ui->m_pBtnAdd->setEnabled(manages);
    m_ui->m_pBtnDel->setEnabled(manages && selected > 0);
    m_ui->m_pBtnModify->setEnabled(manages && selected == 1);
    // Needs one selected row like modifying does, but not the right to manage.
    m_ui->m_pBtnRemoteCfg->setEnabled(selected == 1);
}

bool CServerPage::HasRight()
{
    // Silent, because UpdateButtonState asks on each selection change and must not raise a notice.
    return Controller().CheckOtherOperRight(m_right, this, Modexa::Silent);
}

bool CServerPage::RequireRight()
{
    return Controller().CheckOtherOperRight(m_right, this, Modexa::ShowNotice);
}

bool CServerPage::RequireRoom()
{
    // Counts the rows of the model, so servers hidden by the search count too.
    const bool full = m_model->rowCount() >= sentrel::Limits::Servers;
    if (full)
        Notices().ShowFailure(tr("Devices number already achieved maximum."), this);
    return !full;
}

bool CServerPage::RunAddDialog(CAddServerDialog& dialog)
{
    return Run(dialog, tr("Add"));
}

void CServerPage::OnBtnAddClicked()
{
    LDEVICE_LOGIN_INFO info;
    // The dialog lives only while the condition is evaluated; what was entered stays in info.
    if (!RequireRoom() || !RunAddDialog(*MakeDialog(false, &info)))
        return;
    if (info.addMode == LDEVICE_LOGIN_INFO::Segment)
        AddSegment(info);
    else
        AddOne(info);
}

bool CServerPage::Add(const LDEVICE_LOGIN_INFO& info, bool priority)
{
    const sentrel::ID added = m_model->AddDevice(info, priority);
    if (added == -1)
        return false;
    // The row may come later than the id, so Select remembers the id until then.
    m_list->Select(added);
    WriteLog(Change::Added, ConvertFromUnicode(info.nickName));
    return true;
}

void CServerPage::AddOne(const LDEVICE_LOGIN_INFO& info)
{
    // A single server is added with priority, while AddMany adds its servers without.
    if (RequireRight() && !Add(info, true))
        Modexa::ShowLastFailure({}, tr("create device failed!"), this);
}

void CServerPage::AddSegment(const LDEVICE_LOGIN_INFO& segment)
{
    QList<LDEVICE_LOGIN_INFO> servers;
    // The fourth part of each address bounds the loop, and the first three come from the start
    // address alone. From host 10 to host 12 it makes three servers, each named after its address.
    // An end below the start makes none.
    const int last = segment.endAddress.section('.', 3).toInt();
    for (int host = segment.address.section('.', 3).toInt(); host <= last; ++host) {
        LDEVICE_LOGIN_INFO& server = servers.emplace_back(segment);
        // The copy still has the mode of the segment, but each entry now stands for one address.
        server.addMode = LDEVICE_LOGIN_INFO::Address;
        server.nickName = server.address = segment.address.section('.', 0, 2) + '.' + QString::number(host);
    }
    const int room = sentrel::Limits::Servers - m_model->rowCount();
    // All or nothing: with room for 5, a segment of 6 addresses is refused as a whole.
    if (servers.size() <= room)
        return AddMany(servers);
    const QString refused = tr("The addresses %1 to %2 were not added: there is room for only %3 more.")
                                .arg(segment.address, segment.endAddress)
                                .arg(room);
    Notices().ShowFailure(tr("Devices number will achieve maximum.") + '\n' + refused, this);
}

void CServerPage::AddMany(const QList<LDEVICE_LOGIN_INFO>& servers)
{
    QStringList failures;
    const auto add = [&](const LDEVICE_LOGIN_INFO& server) {
        // The error text is read at once, before the call for the next server can replace it.
        if (!Add(server, false))
            failures.append(server.nickName + ':' + Controller().GetErrorInfo());
    };
    if (RequireRight()) // it may have been taken while a dialog was open
        ChangeEach(servers, add, this);
    if (!failures.isEmpty())
        Notices().ShowInfoAtRightBottomANDAddEvent(failures.join('\n'), this);
}

void CServerPage::OnModifyBtn()
{
    const QPersistentModelIndex row = m_list->GetChosen(); // a peer may remove rows while the dialog is open
    LDEVICE_LOGIN_INFO shown;
    if (!m_model->GetDeviceInfo(row, &shown) || !RequireRight())
        return;
    LDEVICE_LOGIN_INFO entered = shown;
    if (!Run(*MakeDialog(true, &entered), tr("Modify")) || !RequireRight())
        return;
    // Read again after the dialog, because a peer may have changed the server meanwhile.
    // TakeChanges gets both the shown and the entered record, so it can tell what the operator
    // changed. If the server is gone, info keeps the shown values.
    LDEVICE_LOGIN_INFO info = shown;
    m_model->GetDeviceInfo(row, &info);
    info.TakeChanges(shown, entered);
    if (m_model->ModifyDevice(info, row))
        WriteLog(Change::Modified, ConvertFromUnicode(info.nickName));
    else
        Modexa::ShowLastFailure({}, tr("Modify device failed!"), this);
}

void CServerPage::OnRemoveBtn()
{
    QList<LDEVICE_LOGIN_INFO> servers;
    QStringList names;
    // The records are copied before the question is asked. Rows may move or go while it is open,
    // so the deletion works with the server ids and not with indexes.
    for (const QModelIndex& row : m_list->GetSelected()) {
        if (LDEVICE_LOGIN_INFO info; m_model->GetDeviceInfo(row, &info)) {
            servers.append(info);
            names.append(info.nickName);
        }
    }
    const QString question = tr("Are you sure you want to delete selected device?") + '\n' + names.join(", ");
    if (!SentrelGUIToolkit::CWarningDlg::CheckMessageInfo(tr("Information"), question, this) || !RequireRight())
        return;
    // Asked before the first deletion, because removing rows changes the selection that the answer
    // is computed from.
    const sentrel::ID neighbour = m_list->GetNeighbour();
    QStringList failures;
    const auto remove = [&](const LDEVICE_LOGIN_INFO& server) {
        LDEVICE_LOGIN_INFO present;
        if (!m_model->GetDeviceInfoByID(server.serverId, &present))
            return; // somebody else was faster
        if (m_model->DeleteDevice(server.serverId))
            WriteLog(Change::Removed, ConvertFromUnicode(server.nickName));
        else
            failures.append(server.nickName + ':' + Controller().GetErrorInfo());
    };
    ChangeEach(servers, remove, this);
    if (failures.isEmpty())
        m_list->Select(neighbour);
    else
        Notices().ShowInfoAtRightBottomANDAddEvent(failures.join('\n'), this);
}
