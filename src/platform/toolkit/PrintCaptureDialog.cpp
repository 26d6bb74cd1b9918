/*
 * Shows one snapshot on a read-only page and prints that page when the confirm button is clicked.
 * The setters only store their values, so LoadPrint has to be called after them and again after a
 * change.
 */
#include "platform/toolkit/PrintCaptureDialog.h"

#include <QLayout>
#include <QPushButton>
#include <QTextEdit>
#include <QToolButton>

namespace SentrelGUIToolkit {

static constexpr QSize DialogSize(600, 616);
static constexpr QSize LargestPicture(560, 460); // fits the dialog and a sheet of paper

CPrintCaptureDialog::CPrintCaptureDialog(const CPrintManager::MayWriteFile& mayWriteFile, QWidget* parent)
    : CBaseDialog(parent, true)
    , m_page(new QTextEdit)
{
    SetTitle(tr("Print Snapshot"));
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnText(tr("Print"));
    SetConfirmBtnBehavior(false);
    SetCancelBtnText(tr("Close"));
    m_page->setObjectName("printedPage");
    m_page->setReadOnly(true);
    m_page->setFocusPolicy(Qt::NoFocus);
    (new QVBoxLayout(GetSetUpUiWidget()))->addWidget(m_page);
    resize(DialogSize);
    // The lambda keeps its own copy of mayWriteFile, as the reference may not outlive the
    // constructor.
    connect(this, &CBaseDialog::SignalClickedOKBtn, this,
        [this, mayWriteFile] { CPrintManager().Print(m_page, mayWriteFile); });
}

void CPrintCaptureDialog::LoadPrint()
{
    m_page->clear();
    QTextCursor cursor(m_page->document());
    cursor.insertText(tr("Camera Name:") + ' ' + m_camera + '\n' + tr("Create Time:") + ' ' + m_time + '\n');
    const QImage picture(m_path);
    // Without a readable picture the page ends in a message and cannot be printed.
    GetConfirmBtn()->setEnabled(!picture.isNull());
    if (picture.isNull())
        return cursor.insertText(tr("The picture cannot be read."));

    // It keeps all its pixels for the printer.
    const QSize shown = picture.size().scaled(LargestPicture, Qt::KeepAspectRatio);
    // A picture of 1920 x 1080 is shown at 560 x 315. Smaller ones are enlarged to the same
    // limits.
    QTextImageFormat format;
    format.setName("snapshot");
    format.setWidth(shown.width());
    format.setHeight(shown.height());
    // The document finds the picture by this name, so it must be the one in the format.
    m_page->document()->addResource(QTextDocument::ImageResource, QUrl(format.name()), picture);
    cursor.insertImage(format);
}

} // namespace SentrelGUIToolkit
