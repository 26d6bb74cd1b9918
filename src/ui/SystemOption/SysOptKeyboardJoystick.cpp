/*
 * Edits the serial port of the control keyboard's joystick and the table of shortcuts. The port is
 * an option compared and saved here, while the table's contents are refreshed, compared and saved
 * by its model. Load fills both, and Save reports success when both are stored.
 */
#include "ui/SystemOption/SysOptKeyboardJoystick.h"

#include "ui/SystemOption/KeyboardJoystickModel.h"
#include "ui/SystemOption/KeyboardTableDelegate.h"
#include "ui/SystemOption/PendingChanges.h"
#include "ui_SysOptWidget.h"

namespace Sentrel {

CSysOptKeyboardJoystick::CSysOptKeyboardJoystick(Ui::CSysOptWidget* form, QWidget* dialog)
    : CBaseSysOpt(form, dialog, form->page_5)
    , m_model(new CKeyboardJoystickModel(dialog))
{
    // A view doesn't own its delegate or its model, so each gets a parent that deletes it.
    form->m_pTableView->setItemDelegate(new CKeyboardTableDelegate(form->m_pTableView));
    form->m_pTableView->setModel(m_model);
    // An entry's data is its row, as the count is taken before the entry is added: "NULL" is 0,
    // "COM1" is 1. Load relies on this when it uses the stored value as a row.
    for (const QString& port : {tr("NULL"), QString("COM1"), QString("COM2"), QString("COM3"), QString("COM4")})
        form->m_pCmbCOMJoystick2->addItem(port, form->m_pCmbCOMJoystick2->count());
}

// The table can still be scrolled and read.
void CSysOptKeyboardJoystick::SetEditable(bool isEditable)
{
    m_ui->m_pLabel_COMJoystick2->setEnabled(isEditable);
    m_ui->m_pCmbCOMJoystick2->setEnabled(isEditable);
    m_model->SetReadOnly(!isEditable);
}

bool CSysOptKeyboardJoystick::Load()
{
    m_ui->m_pCmbCOMJoystick2->setCurrentIndex(Options().GetCOMJoystick());
    m_model->Refresh();
    int column = 0;
    for (const int width : {76, 150, 180, 150})
        m_ui->m_pTableView->setColumnWidth(column++, width);
    return true;
}

bool CSysOptKeyboardJoystick::IsModified()
{
    return m_ui->m_pCmbCOMJoystick2->currentData().toInt() != Options().GetCOMJoystick() || m_model->IsModified();
}

bool CSysOptKeyboardJoystick::Save(SysOptSaveResult* result)
{
    using Config = sentrel::CSystemConfig;
    CPendingChanges changes;
    changes.Set(
        Options(), &Config::GetCOMJoystick, &Config::SetCOMJoystick, m_ui->m_pCmbCOMJoystick2->currentData().toInt());
    // The table is written only after the port has been stored.
    if (!changes.Save(Options()) || !m_model->Save())
        return FailForDatabase(result);
    result->Status = SysOptSaveResult::Saved;
    return true;
}

} // namespace Sentrel
