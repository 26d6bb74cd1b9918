/*
 * Builds the dialog and checks the typed path when the confirm button is clicked. A refused path
 * returns before accept(), so the user can correct it. A path that passes every check closes the
 * dialog and goes out through SignalAccepted; writing the file is left to the receiver.
 */
#include "ui/LogSearch/LogBackup.h"

#include "platform/toolkit/Paths.h"
#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui_LogBackup.h"

#include <QFileInfo>
#include <QToolButton>

CLogBackup::CLogBackup(QWidget* parent)
    : CBaseDialog(parent, true)
{
    Ui::UiLogBackup ui;
    ui.setupUi(GetSetUpUiWidget());
    SetTitle(tr("Backup Log"));
    SetConfirmBtnText(tr("Backup"));
    setFixedSize(440, 180); // room for a whole path
    GetCloseBtn()->show();
    SetConfirmBtnBehavior(false);

    m_pathBox = ui.pBackcBox;
    m_pathBox->SetTitle(tr("Select Log Backup File"));
    m_pathBox->SetFileMode(QFileDialog::AnyFile);
    m_pathBox->SetFilter("XML(*.xml)");
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CLogBackup::OnAccepted);
}

static bool IsOfClient(const QFileInfo& file)
{
    const QStringList names{"Setup.xml", "ClientRestore.xml", "Config.xml"};
    // QFileInfo compares the files themselves, so another spelling of the same path, such as one
    // with "..", is caught too.
    return std::ranges::any_of(
        names, [&](const QString& name) { return file == QFileInfo(SentrelGUIToolkit::GetTargetPathFile(name)); });
}

void CLogBackup::OnAccepted()
{
    const QFileInfo typed(m_pathBox->currentText());
    if (typed.filePath().isEmpty())
        return SentrelGUIToolkit::CToolTip::ShowFieldError(*m_pathBox, tr("File path cannot be empty."));
    if (typed.fileName().isEmpty() || typed.isDir())
        return SentrelGUIToolkit::CToolTip::ShowFieldError(*m_pathBox, tr("This is a folder. Add a file name."));
    QString path = typed.absoluteFilePath();
    // "may" becomes "may.xml" and "may.txt" becomes "may.txt.xml", while "may.XML" stays as it is.
    if (!path.endsWith(".xml", Qt::CaseInsensitive))
        path += ".xml";
    // Looks at the final path, since the ending just added can turn "Config" into the client's own
    // "Config.xml".
    const QFileInfo older(path);
    if (older.exists() && IsOfClient(older))
        return SentrelGUIToolkit::CToolTip::ShowFieldError(
            *m_pathBox, tr("The client keeps its settings in this file. Choose another name."));
    const QString question = tr("The file already exists. Do you want to replace it?");
    if (older.isFile() && SentrelGUIToolkit::CWarningDlg::CheckMessageInfo(tr("Backup Log"), question, this) != 1)
        return;
    accept();
    emit SignalAccepted(path);
}
