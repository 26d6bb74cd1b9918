#include "platform/toolkit/PrintManager.h"

#include "platform/rivet/WholeFile.h"
#include "platform/toolkit/InformationDlg.h"
#include "platform/toolkit/Modal.h"

#include <QFileDialog>
#include <QPdfWriter>
#include <QPrinterInfo>
#include <QPrintPreviewDialog>
#include <QTextEdit>

namespace SentrelGUIToolkit {

void CPrintManager::Print(QTextEdit* text, const MayWriteFile& mayWriteFile)
{
    if (QPrinterInfo::availablePrinterNames().isEmpty()) {
        if (mayWriteFile())
            PrintToFile(text);
        return;
    }
    auto* preview = new QPrintPreviewDialog(text->window());
    connect(preview, &QPrintPreviewDialog::paintRequested, text, [text, mayWriteFile](QPrinter* printer) {
        const bool isFile = !printer->outputFileName().isEmpty(); // the list of printers offers that too
        if (!isFile || mayWriteFile())
            text->print(printer);
    });
    RunAndDelete(preview);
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
    if (RunAndDelete(question) != QDialog::Accepted || !guard)
        return;

    const auto print = [text](QIODevice& file) {
        QPdfWriter writer(&file);
        text->print(&writer);
        return true; // what finds no room fails again at the flush
    };
    if (Rivet::WriteWholeFile(path, print))
        CInformationDlg::ShowInformationAtScreenRightBottom(path, text, true);
    else
        CInformationDlg::ShowNotice(NoticeKind::Failure, tr("The file could not be written.") + '\n' + path, text);
}

} // namespace SentrelGUIToolkit
