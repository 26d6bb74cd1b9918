#include "platform/toolkit/PrintManager.h"

#include "platform/toolkit/InformationDlg.h"
#include "platform/toolkit/Modal.h"

#include <QFileDialog>
#include <QPdfWriter>
#include <QPrinterInfo>
#include <QPrintPreviewDialog>
#include <QSaveFile>
#include <QTextEdit>

namespace SentrelGUIToolkit {

void CPrintManager::Print(QTextEdit* text)
{
    if (QPrinterInfo::availablePrinterNames().isEmpty())
        return PrintToFile(text);
    auto* preview = new QPrintPreviewDialog(text->window());
    connect(preview, &QPrintPreviewDialog::paintRequested, text, [text](QPrinter* printer) { text->print(printer); });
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

    QSaveFile file(path);
    if (file.open(QIODevice::WriteOnly)) {
        QPdfWriter writer(&file);
        text->print(&writer);
    }
    if (file.isOpen() && file.flush() && file.commit())
        CInformationDlg::ShowInformationAtScreenRightBottom(path, text, true);
    else
        CInformationDlg::ShowNotice(NoticeKind::Failure, tr("The file could not be written.") + '\n' + path, text);
}

} // namespace SentrelGUIToolkit
