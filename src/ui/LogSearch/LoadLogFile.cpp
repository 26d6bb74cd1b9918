/*
 * Shows the logs of a backup file in the client's or the server's table, whichever its content
 * names. A chosen or dropped file changes the path box, and OnComboBoxChanged then empties the
 * former result, reads the file behind a wait dialog, and passes the content to ShowRows and any
 * trouble to TellTrouble. A damaged file goes through both.
 */
#include "ui/LogSearch/LoadLogFile.h"

#include "platform/toolkit/Paths.h"
#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui_LoadLogFile.h"

#include <QDropEvent>
#include <QScopedValueRollback>
#include <QTimer>
#include <QToolButton>

using namespace SentrelGUIToolkit;
using LogFile::ReadResult;

LoadLogFile::LoadLogFile(QWidget* parent)
    : CBaseDialog(parent, false)
    , m_ui(std::make_unique<Ui::CLoadLogFileUi>())
{
    m_ui->setupUi(GetSetUpUiWidget());
    setAcceptDrops(true);
    resize(800, 600);
    GetCloseBtn()->show();
    SetTitle(tr("Log File"));

    m_ui->pCBox->SetFileMode(QFileDialog::ExistingFile);
    m_ui->pCBox->SetTitle(tr("Open Log File"));
    m_ui->pCBox->SetFilter("Log Files (*.xml)");
    connect(m_ui->pCBox, &CPathComboBox::SignalPathChanged, this, &LoadLogFile::OnComboBoxChanged);

    m_ui->pViewLog->SetColumns(LogSource::Client, {150, 120, 100, 250, 120, 120, 120, 200, 80, 80, 400});
    m_ui->m_pViewRemoteLog->SetColumns(LogSource::Server, {150, 80, 200, 120, 120, 150, 150, 100});
    m_ui->m_pViewRemoteLog->hide();
    m_ui->pViewLog->GetTreeView()->SetEmptyText(tr("Choose a log file, or drop one here."));
    // Both tables are attached at once, although only one is visible, since the source is known
    // only after reading.
    m_ui->pFilterFrame->Attach(*m_ui->pViewLog, *m_ui->m_pViewRemoteLog, *m_ui->pShowHideBtn);
    m_ui->pShowHideBtn->setEnabled(false);
}

// The form class is complete only in this source file, and the unique_ptr needs that to delete it.
LoadLogFile::~LoadLogFile() = default;

void LoadLogFile::dragEnterEvent(QDragEnterEvent* event)
{
    // An enter event that is not accepted brings no drop, so dropEvent does not check again.
    if (GetDragFiles(event->mimeData()).isEmpty())
        return;
    event->setDropAction(Qt::CopyAction); // after a move the file manager would delete it
    event->accept();
}

void LoadLogFile::dropEvent(QDropEvent* event)
{
    event->setDropAction(Qt::CopyAction);
    event->accept();
    // Afterwards: the program that the files come from waits for this handler.
    QTimer::singleShot(0, this, [this, files = GetDragFiles(event->mimeData())] {
        // The list was taken while the event was alive, as its data ends with the handler. Each
        // file replaces the one before, so after a drop of several the box holds the last.
        for (const QString& file : files) {
            m_ui->pCBox->clear();
            m_ui->pCBox->addItem(file);
        }
    });
}

void LoadLogFile::OnComboBoxChanged(const QString& path)
{
    if (m_isLoading)
        return;
    // Events can arrive during the wait, and a second load would clear the tables under the first.
    // The flag falls back on every return.
    const QScopedValueRollback loading(m_isLoading, true);
    // Before the tables are cleared, because the filter frame still points at their rows.
    m_ui->pFilterFrame->ResetAnalysis(LogSource::Client);
    m_ui->pFilterFrame->ResetAnalysis(LogSource::Server);
    m_ui->pViewLog->Clear();
    m_ui->m_pViewRemoteLog->Clear();
    if (path.isEmpty())
        return;
    LogFile::Content content = CWaitWatcher::RunAndWait([&] { return LogFile::Read(path); }, this, tr("Processing..."));
    if (content.result == ReadResult::Whole || content.result == ReadResult::Damaged)
        ShowRows(content);
    if (content.result != ReadResult::Whole)
        TellTrouble(content.result);
}

void LoadLogFile::ShowRows(LogFile::Content& content)
{
    const bool isClient = content.logSource == LogSource::Client;
    m_ui->m_plabelLogType->setText(isClient ? tr("Local Log") : tr("Remote Log"));
    CLogDisplayCtrl& table = isClient ? *m_ui->pViewLog : *m_ui->m_pViewRemoteLog;
    (isClient ? m_ui->m_pViewRemoteLog : m_ui->pViewLog)->hide();
    table.show();
    m_ui->pShowHideBtn->setEnabled(true);

    // The table and the filter frame get the same row pointers; the frame only reads them, and the
    // rows must live until its next reset.
    const LogRows rows = ReleaseLogRows(content.rows, 0, content.rows.size());
    table.AddItems(rows);
    m_ui->pFilterFrame->SetLogSource(content.logSource);
    m_ui->pFilterFrame->AnalyseLogs(content.logSource, rows);
}

// Any result without a text of its own is reported as a file that does not match.
void LoadLogFile::TellTrouble(ReadResult result)
{
    QString text = tr("Log File is not match!");
    if (result == ReadResult::NotOpened)
        text = tr("Open file failed!");
    else if (result == ReadResult::TooLarge)
        text = tr("The file is too large for a log backup.");
    else if (result == ReadResult::Damaged)
        text = tr("The file is damaged or cut off. Only the logs before that place are shown.");
    CWarningDlg::ShowMessageInfo(QObject::tr("Error"), text, this);
}
