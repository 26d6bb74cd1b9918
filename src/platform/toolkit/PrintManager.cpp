/*
 * Prints a text document through a preview with a choice of printers, or into a PDF file. Print
 * first finds out whether the print server answers at all, and PrintToFile takes over when it does
 * not or when there is no printer. The text widget may be gone after a wait or a dialog, so a
 * QPointer is checked before the widget is used again.
 */
#include "platform/toolkit/PrintManager.h"

#include "platform/rivet/AskAside.h"
#include "platform/rivet/WholeFile.h"
#include "platform/toolkit/InformationDlg.h"
#include "platform/toolkit/Modal.h"
#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/WarningDlg.h"

#include <QBuffer>
#include <QFileDialog>
#include <QGraphicsView>
#include <QPdfWriter>
#include <QPrinter>
#include <QPrinterInfo>
#include <QPrintPreviewDialog>
#include <QTextEdit>

#include <cups/cups.h>

namespace SentrelGUIToolkit {

// Not through Qt, which asks for a print server's password on the thread that first looks for printers: that must be
// the GUI thread.
static void AskPrintServer()
{
    // A null password makes CUPS give up the login instead of asking. CUPS keeps this callback for
    // each thread, so it is set on the thread that makes the request.
    cupsSetPasswordCB2([](auto...) -> const char* { return nullptr; }, nullptr);
    cups_dest_t* printers = nullptr;
    const int count = cupsGetDests(&printers);
    cupsFreeDests(count, printers);
}

// Only a missing answer within ten seconds counts as silence; a quick failure does not.
static bool IsPrintServerSilent()
{
    constexpr std::chrono::seconds Patience(10);
    return Rivet::AskAside(AskPrintServer).wait_for(Patience) == std::future_status::timeout;
}

void CPrintManager::Print(QTextEdit* text, const MayWriteFile& mayWriteFile)
{
    const QPointer guard = text;
    const bool isSilent = CWaitWatcher::RunAndWait(IsPrintServerSilent, text->window(), tr("Processing..."));
    if (!guard)
        return;
    // Qt is asked for printers only after the server has answered, so a silent one cannot hold up
    // this thread here.
    if (isSilent || QPrinterInfo::availablePrinterNames().isEmpty()) {
        if (mayWriteFile())
            PrintToFile(text);
        return;
    }
    auto* preview = new QPrintPreviewDialog(text->window());
    preview->findChild<QGraphicsView*>()->setPalette(Qt::white); // the page takes its text colour from there
    // The preview sends this signal for drawing its pages as well as for the print itself, so
    // permission is asked only when an output file is set.
    connect(preview, &QPrintPreviewDialog::paintRequested, text, [text, mayWriteFile](QPrinter* printer) {
        const bool isFile = !printer->outputFileName().isEmpty(); // the list of printers offers that too
        if (!isFile || mayWriteFile())
            text->print(printer);
    });
    RunAndDelete(preview);
}

// The dialog takes what follows the last dot of "Theft 29.12" for an ending, and has asked about the name without
// ".pdf".
bool CPrintManager::CompleteName(QString& path, QWidget* parent)
{
    if (path.endsWith(".pdf", Qt::CaseInsensitive))
        return true;
    path += ".pdf";
    const QString question = tr("%1 already exists. Do you want to replace it?").arg(path);
    // The question comes up only for a file that exists, and any answer but 1 keeps that file.
    return !QFile::exists(path) || CWarningDlg::CheckMessageInfo(tr("Information"), question, parent) == 1;
}

void CPrintManager::PrintToFile(QTextEdit* text)
{
    const QPointer guard = text;
    QString path;
    auto* question = new QFileDialog(
        text->window(), tr("No printer was found. Print to a file"), QDir::homePath(), tr("PDF Files") + " (*.pdf)");
    question->setAcceptMode(QFileDialog::AcceptSave);
    question->setDefaultSuffix("pdf");
    connect(question, &QFileDialog::fileSelected, [&path](const QString& chosen) { path = chosen; });
    // The order matters: the widget is checked before its window is used, and again because
    // CompleteName may have opened a dialog.
    if (RunAndDelete(question) != QDialog::Accepted || !guard || !CompleteName(path, text->window()) || !guard)
        return;

    // The pages are rendered into memory first, so that saving needs only the bytes and the path,
    // not the widget.
    QBuffer pdf;
    pdf.open(QIODevice::WriteOnly);
    QPdfWriter writer(&pdf);
    text->print(&writer);
    const auto save = [&pdf, &path] {
        // A short write counts as a failure.
        const auto write = [&pdf](QIODevice& file) { return file.write(pdf.data()) == pdf.size(); };
        return Rivet::WriteWholeFile(path, write) && Rivet::SyncNameToDisk(path);
    };
    const bool isSaved = CWaitWatcher::RunAndWait(save, text->window(), tr("Processing..."));
    if (!guard)
        return;
    if (isSaved)
        CInformationDlg::ShowInformationAtScreenRightBottom(path, text, true);
    else
        CInformationDlg::ShowNotice(NoticeKind::Failure, tr("The file could not be written.") + '\n' + path, text);
}

} // namespace SentrelGUIToolkit
