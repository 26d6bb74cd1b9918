/*
 * Shows a time and asks for a name to go with it. The caller fills in both; a click on OK leads to
 * OnConfirm, which either marks an empty name as an error and stays open, or closes the dialog and
 * then emits the result.
 */
#include "platform/toolkit/TagEditDialog.h"

#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/Validators.h"
#include "ui_TagEditDialog.h"

#include <QToolButton>

namespace SentrelGUIToolkit {

CTagEditDialog::CTagEditDialog(QWidget* parent)
    : CBaseDialog(parent, true)
{
    // May be local: it only holds pointers, and the widgets belong to the parent given to setupUi.
    Ui::CTagEditDialogUi ui;
    ui.setupUi(GetSetUpUiWidget());
    m_time = ui.time;
    m_name = ui.name;
    m_name->setValidator(new CRegExpValidator(64, this));
    SetTitle(tr("Edit Tag"));
    setFixedSize(360, 160);
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CTagEditDialog::OnConfirm);
}

void CTagEditDialog::SetTagTime(const QString& time)
{
    m_time->setText(time);
}

void CTagEditDialog::SetInputText(const QString& name)
{
    m_name->setText(name);
    // Typing then replaces the suggested name at once.
    m_name->selectAll();
}

void CTagEditDialog::OnConfirm()
{
    // A name of nothing but spaces counts as empty.
    const QString name = m_name->text().trimmed();
    if (name.isEmpty())
        return CToolTip::ShowFieldError(*m_name, tr("Name cannot be empty."));
    // A copy, so that the signal's arguments outlive the dialog's widgets.
    const QString time = m_time->text();
    accept();
    emit SignalSaveInput(time, name); // the receiver waits for a device, and this dialog may go meanwhile
}

} // namespace SentrelGUIToolkit
