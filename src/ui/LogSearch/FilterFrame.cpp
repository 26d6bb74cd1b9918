/*
 * Offers the values found in a log result as filter choices and sends the chosen ones, or a
 * keyword, to the table that shows the rows. AnalyseLogs collects the values of each column,
 * SetValues stores them per source, and ShowConditions and PushConditions hand them to the two
 * boxes and to the dialog for more conditions. The filter button emits a signal that Attach has
 * tied to Apply, which asks GetFilter for the allowed texts. Attach must come before SetShown, and
 * the kept rows belong to the table, so the analysis has to be reset before they go.
 */
#include "ui/LogSearch/FilterFrame.h"

#include "platform/toolkit/WaitWatcher.h"
#include "ui/LogSearch/BaseMoreConditionDlg.h"
#include "ui/LogSearch/LogDisplayCtrl.h"
#include "ui_FilterFrame.h"

using Condition = CBaseMoreConditionDlg::Condition;

// Server rows are read through this client column too, so the time must stand at the same place in
// both column enums.
static QStringView TimeOf(const LogRow* row)
{
    return row->TextView(ClientColumn::Time);
}

// Of the times only the earliest and the latest.
static QList<QStringList> CollectValues(const LogRows& rows, int columns)
{
    // One list per column even without rows, so callers can index by column without asking whether
    // there was a result.
    QList<QStringList> values(columns);
    if (rows.isEmpty())
        return values;
    // Needs at least one row, hence the return above. The times are compared as text, so this
    // finds the earliest and latest only while their format sorts by time.
    const auto [earliest, latest] = std::ranges::minmax(rows, std::less(), TimeOf);
    values[ClientColumn::Time] = {earliest->Text(ClientColumn::Time), latest->Text(ClientColumn::Time)};

    constexpr int AfterTime = ClientColumn::Time + 1;
    std::vector<QSet<QString>> texts(columns);
    // Rows can share a part, and one row stands for all that share it. Of three rows of which two
    // have the same part, only two are read. This holds only while sharing rows differ in nothing
    // but the time.
    QSet<const void*> seen;
    for (const LogRow* row : rows) {
        if (seen.contains(row->GetSharedPart()))
            continue;
        seen << row->GetSharedPart();
        for (int column = AfterTime; column < columns; ++column)
            texts[column] << row->Text(column);
    }
    for (int column = AfterTime; column < columns; ++column) {
        // An empty text could not be seen in a list, so it is offered under a name of its own.
        if (texts[column].remove(QString()))
            texts[column] << CFilterFrame::tr("(Blank)");
        // A set has no order, so the sorting is what keeps the choices stable from one analysis to
        // the next.
        values[column] = texts[column].values();
        values[column].sort();
    }
    return values;
}

// Those from the start to the end, joined by "|".
static QString JoinTimes(const LogRows& rows, const QStringList& range)
{
    QString times;
    for (const LogRow* row : rows) {
        // Both ends count. For rows at 10:00, 10:05 and 10:10 and a range from 10:00 to 10:05 the
        // result is "10:00|10:05"; a time that two rows have is listed twice. The range must not
        // be empty once there are rows.
        if (TimeOf(row) >= range.first() && TimeOf(row) <= range.last())
            times.append(TimeOf(row)).append(u'|');
    }
    // Drops the last separator; an empty string stays empty.
    times.chop(1);
    return times;
}

CFilterFrame::CFilterFrame(QWidget* parent)
    : QFrame(parent)
    , m_ui(std::make_unique<Ui::FilterFrameUi>())
{
    // This also connects the on_..._clicked slots by the names of the buttons, so renaming either
    // side cuts the link without a compile error.
    m_ui->setupUi(this);
    m_ui->pFilterBtn->SetDrawText(m_ui->pFilterBtn->text());
    m_ui->pFilterBtn->SetDrawPixmap(QPixmap(":/Sentrel/Icon/Images/Public/Icon/IconFilter.png"));
    m_ui->pConditionA->SetKeepBlank(false);
    m_ui->pConditionB->SetKeepBlank(false);
    m_ui->pConditionB->SetViewSize(-1, CCustomComboBox::TallViewHeight);
    // A change of the ticked types refills the second box, also when the code sets the ticks.
    connect(m_ui->pConditionA, &QComboBox::editTextChanged, this, &CFilterFrame::OnTypeChanged);
    connect(m_ui->pKeywordEdt, &QLineEdit::returnPressed, this, &CFilterFrame::on_pFilterBtn_clicked);
    // In a dialog, Enter in the keyword box would press an auto-default button as well, and the
    // filter would run a second time after returnPressed.
    m_ui->pFilterBtn->setAutoDefault(false);

    {
        using namespace ClientColumn;
        // The position is the condition's number in the dialog and the value is its table column.
        // The length also serves as the number of columns, so each column must occur exactly once:
        // eleven here, eight for the server.
        m_results[LogSource::Client].columnOfCondition = {LogType, Description, Time, UserName, ServerName, ServerType,
            GroupName, ObjectName, ObjectType, Operation, Comment};
    }
    {
        using namespace ServerColumn;
        m_results[LogSource::Server].columnOfCondition = {
            MajorType, MinorType, Time, RemoteOperator, LocalOperator, RemoteHost, ChannelName, Description};
    }
    // Only after the lists above are filled, since their length decides how many empty value lists
    // are made.
    ResetAnalysis(LogSource::Client);
    ResetAnalysis(LogSource::Server);
}

// Here and not in the header, where the form class is only declared and the unique_ptr could not
// delete it.
CFilterFrame::~CFilterFrame() = default;

// A second call would connect the signals again, and each click would then filter twice. The
// tables are the context of the connections, which therefore end with them.
void CFilterFrame::Attach(CLogDisplayCtrl& clientTable, CLogDisplayCtrl& serverTable, QPushButton& showHideButton)
{
    connect(this, &CFilterFrame::SignalFilterClient, &clientTable,
        [this, &clientTable](bool byKeyword) { Apply(LogSource::Client, byKeyword, clientTable); });
    connect(this, &CFilterFrame::SignalFilterServer, &serverTable,
        [this, &serverTable](bool byKeyword) { Apply(LogSource::Server, byKeyword, serverTable); });
    m_showHideButton = &showHideButton;
    m_showHideButton->setFocusPolicy(Qt::TabFocus); // its mark covers the arrow, which a click should leave
    // isHidden tells whether the frame itself was hidden, so the toggle also works while a parent
    // is not visible.
    connect(m_showHideButton, &QPushButton::clicked, this, [this] { SetShown(isHidden()); });
    SetShown(false);
}

void CFilterFrame::SetShown(bool isShown)
{
    setVisible(isShown);
    m_showHideButton->setStyleSheet(
        QString("QPushButton#pShowHideBtn { border-image: url(:/Sentrel/Icon/Images/Public/Icon/%1.png); border: none;"
                " min-height: 8px; padding: 0; }"
                "QPushButton#pShowHideBtn:focus { border-image: none; background: palette(text); }")
            .arg(isShown ? "SepHide" : "SepShow"));
}

// Every number but the server's counts as the client's, which keeps m_logSource a valid index. The
// boxes return to the selection last applied for that source; ticks that were not applied are
// lost.
void CFilterFrame::SetLogSource(int logSource)
{
    m_logSource = logSource == LogSource::Server ? LogSource::Server : LogSource::Client;
    ShowConditions();
}

void CFilterFrame::ResetAnalysis(int logSource)
{
    SetValues(logSource, {}, QList<QStringList>(m_results.at(logSource).columnOfCondition.size()));
}

// The work reads only the rows and touches no widget; the boxes are filled afterwards in
// SetValues. Listeners get the signal when the new choices are in place.
void CFilterFrame::AnalyseLogs(int logSource, const LogRows& rows)
{
    const int columns = int(m_results.at(logSource).columnOfCondition.size());
    SetValues(logSource, rows,
        SentrelGUIToolkit::CWaitWatcher::RunAndWait(
            [&] { return CollectValues(rows, columns); }, this, tr("Processing...")));
    emit SignalFinishAnalysis();
}

void CFilterFrame::SetValues(int logSource, const LogRows& rows, const QList<QStringList>& values)
{
    Result& result = m_results.at(logSource);
    result.rows = rows;
    result.values = values;
    // A new result starts with everything ticked, so an earlier selection does not outlive its
    // rows.
    result.typeSelection = values[result.columnOfCondition[Condition::Type]];
    result.subTypeSelection = values[result.columnOfCondition[Condition::SubType]];
    // Without a dialog there is nothing to update; GetDialog pushes the values when it makes one.
    if (result.dialog)
        PushConditions(result);
    if (logSource == m_logSource)
        ShowConditions();
}

// The type comes before the sub type: ticking types gives the second box other rows.
void CFilterFrame::ShowConditions()
{
    const Result& result = m_results[m_logSource];
    const bool isClient = m_logSource == LogSource::Client;
    m_ui->pLblA->setText(isClient ? tr("Log Type:") : tr("Major Type:"));
    m_ui->pLblB->setText(isClient ? tr("Log Description:") : tr("Minor Type:"));
    m_ui->pConditionA->SetAllItems(result.values[result.columnOfCondition[Condition::Type]]);
    m_ui->pConditionB->SetAllItems(result.values[result.columnOfCondition[Condition::SubType]]);
    m_ui->pConditionA->SetCheckedItems(result.typeSelection);
    m_ui->pConditionB->SetCheckedItems(result.subTypeSelection);
}

// Turns the order of the columns into the order of the conditions. The dialog must exist already.
void CFilterFrame::PushConditions(const Result& result)
{
    QList<QStringList> items;
    for (const int column : result.columnOfCondition)
        items << result.values[column];
    QStringList& times = items[Condition::Time];
    // The dialog takes the times as one item, "earliest|latest"; a single row gives its time on
    // both sides. Without rows the list stays empty.
    if (!times.isEmpty())
        times = QStringList(times.constFirst() + u'|' + times.constLast());
    result.dialog->SetConditionItems(items);
}

CBaseMoreConditionDlg& CFilterFrame::GetDialog(int logSource)
{
    Result& result = m_results.at(logSource);
    // Made at most once per source and owned by the frame as its parent, so the raw pointer in the
    // result needs no delete.
    if (!result.dialog) {
        if (logSource == LogSource::Client)
            result.dialog = new CClientMoreConditionDlg(this);
        else
            result.dialog = new CServerMoreConditionDlg(this);
        PushConditions(result);
    }
    return *result.dialog;
}

// Both vectors are indexed by column, not by condition. The types come from the two boxes, which
// show one source at a time, so logSource must be the one on show; the other conditions come from
// that source's dialog.
void CFilterFrame::GetFilter(int logSource, std::vector<QStringList>& allowed, std::vector<bool>& unrestricted)
{
    const Result& result = m_results.at(logSource);
    const CBaseMoreConditionDlg& dialog = GetDialog(logSource);
    allowed.assign(result.values.size(), {});
    unrestricted.assign(result.values.size(), true);
    for (int condition = 0; condition < result.columnOfCondition.size(); ++condition) {
        const int column = result.columnOfCondition[condition];
        if (condition == Condition::Type || condition == Condition::SubType) {
            const CCustomComboBox* combo = condition == Condition::Type ? m_ui->pConditionA : m_ui->pConditionB;
            allowed[column] = combo->GetCheckedItems();
            unrestricted[column] = combo->IsAllItems(allowed[column]);
            continue;
        }
        const QStringList value = dialog.GetCondition(condition);
        // The table gets the times that really occur within the range, in one joined text, while
        // the check below needs the range itself.
        allowed[column] = condition == Condition::Time ? QStringList(JoinTimes(result.rows, value)) : value;
        unrestricted[column] = dialog.IsConditionUnrestricted(condition, value);
    }
}

QString CFilterFrame::GetKeyword() const
{
    return m_ui->pKeywordEdt->text().trimmed();
}

void CFilterFrame::Apply(int logSource, bool byKeyword, CLogDisplayCtrl& table)
{
    // A keyword replaces the column conditions; the two are not combined.
    if (byKeyword) {
        table.StartFilterByCustomStr(GetKeyword());
        return;
    }
    std::vector<QStringList> allowed;
    std::vector<bool> unrestricted;
    GetFilter(logSource, allowed, unrestricted);
    table.StartFilterByTextgroup(allowed, unrestricted);
}

void CFilterFrame::OnTypeChanged(const QString& text)
{
    // The same box serves both sources, so m_logSource must be set before the types change, or the
    // text would be looked up in the wrong family.
    const auto mode =
        m_logSource == LogSource::Client ? CCustomComboBox::DescriptionsOfKinds : CCustomComboBox::MinorOfMajorTypes;
    m_ui->pConditionB->SetItemList(m_ui->pConditionB->ItemsForText(mode, text));
}

void CFilterFrame::on_pFilterBtn_clicked()
{
    Result& result = m_results[m_logSource];
    // Kept before the signal goes out, so that a switch to the other source and back finds these
    // ticks again.
    result.typeSelection = m_ui->pConditionA->GetCheckedItems();
    result.subTypeSelection = m_ui->pConditionB->GetCheckedItems();
    if (m_logSource == LogSource::Client)
        emit SignalFilterClient(m_ui->pKeywordBtn->isChecked());
    else
        emit SignalFilterServer(m_ui->pKeywordBtn->isChecked());
}

// Hands the frame's choices to the dialog and takes them back only when it is accepted. The table
// does not change until the filter button is clicked.
void CFilterFrame::on_pMoreBtn_clicked()
{
    CBaseMoreConditionDlg& dialog = GetDialog(m_logSource);
    dialog.SetTypeSelection(Condition::Type, m_ui->pConditionA->GetCheckedItems());
    dialog.SetTypeSelection(Condition::SubType, m_ui->pConditionB->GetCheckedItems());
    dialog.SetKeywordFilter(m_ui->pKeywordBtn->isChecked(), m_ui->pKeywordEdt->text());
    if (dialog.exec() != QDialog::Accepted)
        return;
    // The type goes first here as well, because it refills the box whose ticks come next.
    m_ui->pConditionA->SetCheckedItems(dialog.GetCondition(Condition::Type));
    m_ui->pConditionB->SetCheckedItems(dialog.GetCondition(Condition::SubType));
    QString keyword;
    (dialog.GetKeywordFilter(keyword) ? m_ui->pKeywordBtn : m_ui->pConditionBtn)->setChecked(true);
    m_ui->pKeywordEdt->setText(keyword);
}

// Resets only the inputs. No filter signal is sent, so the table stays as it is until the next
// click on the filter button.
void CFilterFrame::on_pFilterClearBtn_clicked()
{
    m_ui->pConditionA->CheckAll();
    m_ui->pConditionB->CheckAll();
    m_ui->pKeywordEdt->clear();
    GetDialog(m_logSource).ResetAllConditions();
}
