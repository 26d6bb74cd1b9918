/*
 * Searches the client's own logs or those of a server for a span of time, shows them, and saves
 * them to a backup file. A click prepares one of three search threads, and Search runs it through
 * WaitForRows, which feeds the rows page by page into the table; then the filter frame analyses
 * them and any error is told. Searches and backups go through RunWork, which lets one run at a
 * time. A sign-in during the work only marks the page, and it is emptied when the work has ended.
 */
#include "ui/LogSearch/LocalLogWidget.h"

#include "api/Device.h"
#include "logical/Local/LocalLog.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/SystemStatusMonitor.h"
#include "platform/rivet/TimeUtil.h"
#include "platform/toolkit/ChaseDialog.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/WaitWatcher.h"
#include "ui/Base/Users.h"
#include "ui/LogSearch/BaseMoreConditionDlg.h"
#include "ui/LogSearch/LogBackup.h"
#include "ui/LogSearch/LogFile.h"
#include "ui/Trees/RemoteDeviceModel.h"
#include "ui_LocalLogWidget.h"

#include <QResizeEvent>

using namespace SentrelGUIToolkit;
using Modexa::Controller;
using Modexa::Notices;
namespace Device = sentrel::Device;

namespace {

// Tells how to find the device behind a tree row: which role holds its id, and in which category
// that id is looked up.
struct ServerKind {
    int nodeType;
    int idRole;
    Device::DeviceCategory category;
};

// Storage and cascading servers keep their ids in roles of their own. A node type without a line
// here has no device for GetSelectedDevice.
constexpr ServerKind ServerKinds[] = {
    {ItemRole::EncodingDevice, ItemRole::DeviceId, Device::EncodingDevice},
    {ItemRole::DecodingDevice, ItemRole::DeviceId, Device::DecodingDevice},
    {ItemRole::EncodeSubsystem, ItemRole::DeviceId, Device::EncodeSubsystem},
    {ItemRole::DecodeSubsystem, ItemRole::DeviceId, Device::DecodeSubsystem},
    {ItemRole::StorageServer, ItemRole::StorageServerId, Device::StorageServer},
    {ItemRole::CascadingServer, ItemRole::CascadingServerId, Device::CascadingServer},
};

// A negative time becomes an empty structure instead of being converted.
TALV_TIME ToDeviceTime(std::int64_t time)
{
    return time < 0 ? TALV_TIME{} : Rivet::TimeUtil::TimeT2DVRTime(time);
}

} // namespace

// Also called while the base class is being built, so it must not use any member of the widget.
Sentrel::PageIdentity CLocalLogWidget::GetIdentity()
{
    return {"LocalLog", tr("Log Search"), tr("Search, view and backup of local and remote logs."), "LocalLogSearch.png",
        "LocalLogSearch.png", "LocalLogSearch.png"};
}

CLocalLogWidget::CLocalLogWidget(QWidget* parent)
    : CBaseFrame(GetIdentity(), parent)
    , m_ui(std::make_unique<Ui::CLocalLogWidgetClass>())
{
    m_ui->setupUi(this);
    m_ui->m_pClientDispArea->SetColumns(LogSource::Client, {150, 80, 120, 250, 120, 120, 120, 200, 80, 80, 400});
    m_ui->m_pServerDispArea->SetColumns(LogSource::Server, {150, 80, 200, 120, 120, 150, 120, 480});
    for (const int logSource : {LogSource::Client, LogSource::Server})
        GetTable(logSource).GetTreeView()->SetEmptyText(tr("Choose a time, then search."));
    m_ui->pFilterFrame->Attach(*m_ui->m_pClientDispArea, *m_ui->m_pServerDispArea, *m_ui->pShowHideBtn);
    OnLoadDeviceModel();
    m_ui->m_pLocationViewWidget->SetView(m_ui->m_pServerView);
    ResetPage();

    // Connecting one of the two buttons is enough, as toggled comes both when it is checked and
    // when it is unchecked.
    connect(m_ui->m_pClient, &QRadioButton::toggled, this, &CLocalLogWidget::OnStateChanged);
    connect(m_ui->pFilterBtn, &QPushButton::clicked, this, [this] { m_ui->pFilterFrame->SetShown(true); });
    connect(&Controller(), &CPublicClientController::SignalSupportDeviceTypeUpdated, this,
        &CLocalLogWidget::OnLoadDeviceModel);
}

CLocalLogWidget::~CLocalLogWidget() = default;

// Stops a running search, but leaves the page alone while work is going on, since a thread may
// still use its rows. RunWork then does the reset.
void CLocalLogWidget::OnUserLogin()
{
    OnCancelFindLog();
    m_isResetDue = m_isWorking;
    if (!m_isWorking)
        ResetPage();
}

void CLocalLogWidget::resizeEvent(QResizeEvent* event)
{
    constexpr int HeightOfTheRest = 342;
    // The device list gets what the window leaves over: at a height of 900 that is 558. In a low
    // window the minimum hint wins, so the limit never falls below what the list needs.
    m_ui->pServerWidget->setMaximumHeight(
        std::max(event->size().height() - HeightOfTheRest, m_ui->pServerWidget->minimumSizeHint().height()));
}

void CLocalLogWidget::OnLoadDeviceModel()
{
    QTreeView* tree = m_ui->m_pServerView;
    // A view does not delete its model when it gets another. The former one is held here and goes
    // at the end, when the tree no longer uses it; on the first call there is none.
    const std::unique_ptr<QAbstractItemModel> former(tree->model());
    tree->setModel(new CRemoteDeviceModel(tree));
    tree->expand(tree->model()->index(0, 0));
}

void CLocalLogWidget::OnStateChanged()
{
    const bool isClient = GetLogSource() == LogSource::Client;
    m_ui->m_pLblInfo->setText(isClient ? tr("Client Log Lists") : tr("Server Log Lists"));
    m_ui->pServerWidget->setVisible(!isClient);
    // This also leaves the message page, so after a change of source its table is shown even if it
    // is empty.
    m_ui->stackedWidget->setCurrentWidget(GetTable(GetLogSource()).parentWidget());
    m_ui->pFilterFrame->SetLogSource(GetLogSource());
}

void CLocalLogWidget::ResetPage()
{
    m_today.emplace(*m_ui->pStartTime, *m_ui->pEndTime);
    ClearResult(LogSource::Client);
    ClearResult(LogSource::Server);
    m_ui->m_pMsgView->Clear();
    m_ui->m_pClient->setChecked(true);
    // Called directly, because toggled does not come when the client was already chosen. Otherwise
    // this sets the same state once more.
    OnStateChanged();
}

// Events go on while the work waits. A sign-in among them empties the page only when no thread reads it any more.
void CLocalLogWidget::RunWork(int logType, const std::function<void()>& work)
{
    // Sets the flag and returns its former value in one step, so a second call that arrives during
    // the work does nothing.
    if (std::exchange(m_isWorking, true))
        return;
    work();
    // Cleared before a due reset, so the page is free again by then. The work has no result, so
    // the operation is logged whatever came of it.
    m_isWorking = false;
    if (std::exchange(m_isResetDue, false))
        ResetPage(); // and the work is not logged as the new user's
    else
        Controller().WriteOtherLog(logType);
}

void CLocalLogWidget::on_pSearchBtn_clicked()
{
    const QDateTime start = m_ui->pStartTime->dateTime();
    const QDateTime stop = m_ui->pEndTime->dateTime();
    // Asked here and not only in RunWork: the preparation already clears the result and sets new
    // parameters, which would disturb a search in progress.
    if (m_isWorking || !CBaseMoreConditionDlg::CheckTimeRange(start, stop, this))
        return;
    CBaseLogSearchThread* thread = GetLogSource() == LogSource::Client
        ? PrepareClientSearch(start.toSecsSinceEpoch(), stop.toSecsSinceEpoch())
        : PrepareServerSearch(start.toSecsSinceEpoch(), stop.toSecsSinceEpoch());
    // Without a thread there is no search, and nothing is logged.
    if (thread)
        RunWork(sentrel::OperationLogStruct::LogSearch, [&] { Search(*thread); });
}

CBaseLogSearchThread* CLocalLogWidget::PrepareClientSearch(std::int64_t start, std::int64_t stop)
{
    ClearResult(LogSource::Client);
    m_localThread.SetSearchParam(start, stop, GetValidUserID());
    return &m_localThread;
}

CBaseLogSearchThread* CLocalLogWidget::PrepareServerSearch(std::int64_t start, std::int64_t stop)
{
    const QModelIndex row = m_ui->m_pServerView->currentIndex();
    if (!row.isValid() || row.data(ItemRole::HeaderRow) == CRemoteDeviceModel::HeaderMark) {
        Notices().ShowFailure(row.isValid() ? tr("Do not support group search.") : tr("Please select a device."), this);
        return nullptr;
    }
    // Only after the choice was accepted, so a refused one leaves the former result in view.
    ClearResult(LogSource::Server);
    const sentrel::IAbstractDevice* device = GetSelectedDevice(row);
    if (!device)
        return nullptr;

    // Subsystems and cascading servers are searched by the matrix thread, all other devices by the
    // device thread.
    const Device::DeviceCategory category = device->GetDeviceCategory();
    const bool isSubsystem = category == Device::EncodeSubsystem || category == Device::DecodeSubsystem;
    if (!isSubsystem && category != Device::CascadingServer) {
        m_deviceThread.SetSearchParam(device->GetUserID(), ToDeviceTime(start), ToDeviceTime(stop));
        return &m_deviceThread;
    }
    TALV_MATRIX_LOG_CONDITION condition{};
    // For a subsystem the search is limited to its board; the number is cut to eight bits, so it
    // must fit in them. A cascading server is asked for its own logs.
    condition.board = isSubsystem ? std::uint8_t(device->GetBoardNo()) : TALV_MATRIX_LOG_CONDITION::ServerItself;
    m_matrixThread.SetSearchParam(device->GetUserID(), condition, ToDeviceTime(start), ToDeviceTime(stop));
    return &m_matrixThread;
}

// The signed-in user's own, and those of all with a lower rank, which is a higher role number. The super user also
// finds the rows that belong to no account: else deleting one would hide all that it did.
std::vector<sentrel::ID> CLocalLogWidget::GetValidUserID()
{
    const sentrel::CUser* self = Sentrel::SignedInUser();
    // Nobody signed in gives an empty list, not the ids of all users.
    if (!self)
        return {};
    std::vector<sentrel::ID> ids;
    for (const sentrel::CUser* user : Sentrel::Users().GetUsers()) {
        // Strictly greater, so others of the same rank stay out. For one's own role 2 and users
        // with 1, 2 and 3, only the last passes; one's own id is added at the end.
        if (user->GetRole() > self->GetRole())
            ids.emplace_back(user->GetID());
    }
    if (self->GetRole() == sentrel::UserRole::SuperUser)
        ids.insert(ids.end(), {sentrel::ID(), sentrel::ID(sentrel::CLocalLog::DeletedUser)});
    ids.emplace_back(self->GetID());
    return ids;
}

// Null when the row's node type is not in ServerKinds, so callers must check the result.
sentrel::IAbstractDevice* CLocalLogWidget::GetSelectedDevice(const QModelIndex& row)
{
    const auto* kind = std::ranges::find(ServerKinds, row.data(ItemRole::NodeType).toInt(), &ServerKind::nodeType);
    if (kind == std::end(ServerKinds))
        return nullptr;
    return Controller().GetIDeviceByID(row.data(kind->idRole).toUInt(), kind->category);
}

void CLocalLogWidget::ClearResult(int logSource)
{
    // The frame goes first, as it holds pointers to the rows that the table is about to drop.
    m_ui->pFilterFrame->ResetAnalysis(logSource);
    GetTable(logSource).Clear();
}

void CLocalLogWidget::Search(CBaseLogSearchThread& thread)
{
    const int logSource = GetLogSource();
    CLogDisplayCtrl& table = GetTable(logSource);
    m_ui->stackedWidget->setCurrentWidget(table.parentWidget());
    table.StartSearch();
    const std::optional<ErrorMsg::Type> code = WaitForRows(thread, table);
    // When memory runs short the rows found so far are given up as well. The table is then empty,
    // and the message below takes the page instead of a notice.
    if (code == ErrorMsg::NoResource)
        table.Clear();
    table.GetTreeView()->EndSearch();
    // Without rows the frame keeps the empty state that ClearResult gave it.
    if (table.TopLevelItemCount() > 0)
        m_ui->pFilterFrame->AnalyseLogs(logSource, table.GetTreeView()->GetTopLevelItems());
    // Last, because the message depends on how many rows the table holds in the end.
    if (code)
        OnSetErrorMsgToView(*code);
}

// The connections end with the dialog, and that waits for the thread's last signal.
std::optional<ErrorMsg::Type> CLocalLogWidget::WaitForRows(CBaseLogSearchThread& thread, CLogDisplayCtrl& table)
{
    std::optional<ErrorMsg::Type> code;
    ChaseDialog dialog(this, {}, tr("Processing..."), false);
    // The next page is asked for only when this one is in the table, so the thread cannot run
    // ahead of the display.
    connect(&thread, &CBaseLogSearchThread::SignalSetInfoToView, &dialog, [&](const LogRows& rows) {
        table.AddItems(rows);
        thread.NextPage();
    });
    // The first report counts; later ones do not replace it.
    connect(&thread, &CBaseLogSearchThread::SignalSetErrorMsgToView, &dialog,
        [&](ErrorMsg::Type reported) { code = code.value_or(reported); });
    connect(&thread, &CBaseLogSearchThread::SignalOver, &dialog, &ChaseDialog::OnImmediatelyStopChase);
    connect(&dialog, &ChaseDialog::SignalCancel, this, &CLocalLogWidget::OnCancelFindLog); // the client ends
    connect(&Modexa::StatusMonitor(), &CSystemStatusMonitor::SignalMemoryNotEnough, &dialog, [&] {
        // Replaces an earlier report, unlike the handler above, as Search must learn of it to drop
        // the rows.
        code = ErrorMsg::NoResource;
        thread.Stop();
    });
    // Started after all connections are made, so that no signal is missed.
    if (!thread.Start())
        return ErrorMsg::SearchFailed;
    dialog.exec();
    // The dialog can close before the thread has quite ended, and the next search sets new
    // parameters on the same object.
    thread.wait();
    return code;
}

// Stops all three, since it is not recorded which one runs. Stop must therefore be harmless on a
// thread that is idle.
void CLocalLogWidget::OnCancelFindLog()
{
    m_localThread.Stop();
    m_deviceThread.Stop();
    m_matrixThread.Stop();
}

// Rows that were found stay in view, and a notice tells that they are not all.
void CLocalLogWidget::OnSetErrorMsgToView(ErrorMsg::Type code)
{
    // With rows in view the trouble is told in a notice, so the table stays. The count in the
    // first text is that of the rows in the table.
    if (const int rows = GetTable(GetLogSource()).TopLevelItemCount(); rows > 0) {
        const QString text = code == ErrorMsg::TooMany
            ? tr("These are only the earliest %1 logs. Search a shorter time to see the others.").arg(rows)
            : code == ErrorMsg::TooSlow
            ? tr("The device answers slowly. These are not all logs; search a shorter time.")
            : tr("The search failed before its end. These are not all logs.");
        Notices().ShowFailure(text, this);
        return;
    }
    // With no rows the message takes the place of the table. A code other than a failed search or
    // a lack of resources is shown as no results.
    CTableWidget* view = m_ui->m_pMsgView;
    view->Clear();
    view->AddBottomLevelItem();
    view->SetText(0, 0,
        code == ErrorMsg::SearchFailed     ? tr("Search Failed!")
            : code == ErrorMsg::NoResource ? tr("System resource not enough, search is stopped!")
                                           : tr("There is no available results."));
    view->SetUserDefineData(0, 0, Qt::DecorationRole, GetIcon(":/Sentrel/Icon/Images/Public/Icon/Message.png"));
    m_ui->stackedWidget->setCurrentWidget(view->parentWidget());
}

void CLocalLogWidget::on_pBackupBtn_clicked()
{
    // The message page has no rows of its own, so a backup is refused there even if a table behind
    // it is filled.
    if (!IsLogDisplayed() || GetTable(GetLogSource()).GetTreeView()->GetModelNoPageInfo()->rowCount() == 0) {
        Notices().ShowFailure(tr("No log to backup."), this);
        return;
    }
    CLogBackup dialog(this);
    connect(&dialog, &CLogBackup::SignalAccepted, this, &CLocalLogWidget::OnBackUp);
    dialog.exec();
}

void CLocalLogWidget::OnBackUp(const QString& path)
{
    const int logSource = GetLogSource();
    const QAbstractItemModel& rows = *GetTable(logSource).GetTreeView()->GetModelNoPageInfo();
    // Within RunWork no search can start and a sign-in cannot empty the page, so the rows stay as
    // they are while the file is written from them.
    RunWork(sentrel::OperationLogStruct::LogBackup, [&] {
        const LogFile::WriteResult result =
            CWaitWatcher::RunAndWait([&] { return LogFile::Write(path, logSource, rows); }, this, tr("Writing..."));
        if (result == LogFile::WriteResult::Written)
            Notices().ShowSuccess(tr("Backup successful.") + '\n' + path, this);
        else if (result == LogFile::WriteResult::NotOpened)
            Notices().ShowFailure(tr("Open file failed!"), this);
        else
            Modexa::ShowLastFailure(path, {}, this);
    });
}

int CLocalLogWidget::GetLogSource() const
{
    return m_ui->m_pClient->isChecked() ? LogSource::Client : LogSource::Server;
}

CLogDisplayCtrl& CLocalLogWidget::GetTable(int logSource) const
{
    return logSource == LogSource::Client ? *m_ui->m_pClientDispArea : *m_ui->m_pServerDispArea;
}

bool CLocalLogWidget::IsLogDisplayed() const
{
    // Both table pages count as a display, even when empty, which is why the backup checks the
    // rows as well.
    return m_ui->stackedWidget->currentWidget() != m_ui->page_C;
}
