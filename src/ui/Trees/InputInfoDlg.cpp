/*
 * Lets the operator edit one name and closes with OK only when there is a name. SetName() stores
 * the starting name as the field holds it, and the confirm handler compares the trimmed input with
 * that to choose the result.
 */
#include "ui/Trees/InputInfoDlg.h"

#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/Validators.h"
#include "ui_InputInfoDlg.h"

#include <QKeyEvent>
#include <QToolButton>

CInputInfoDlg::CInputInfoDlg(QWidget* parent)
    : CBaseDialog(parent, true)
{
    Ui::CInputInfoClass ui;
    ui.setupUi(GetSetUpUiWidget());
    // The form object is needed only during set-up; the widgets live on under their parent, and
    // this pointer is what the other methods use.
    m_name = ui.m_pEditName;
    m_name->setValidator(new SentrelGUIToolkit::CRegExpValidator(64, this));
    m_name->setFocus();
    setFixedSize(324, 160);
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CInputInfoDlg::OnOKBtnClicked);
}

void CInputInfoDlg::SetName(const QString& name)
{
    m_name->setText(name);
    m_previousName = GetName(); // the field cuts a longer one
    m_name->selectAll();
}

QString CInputInfoDlg::GetName() const
{
    return m_name->text().trimmed();
}

void CInputInfoDlg::OnOKBtnClicked()
{
    // Blanks alone count as empty and keep the dialog open. An unchanged name ends as Rejected, so
    // the caller has nothing to do.
    if (!GetName().isEmpty())
        return done(GetName() == m_previousName ? Rejected : Accepted);
    SentrelGUIToolkit::CToolTip::ShowFieldError(*m_name, tr("Name cannot be empty."));
}

void CInputInfoDlg::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Select) // Return and Enter press the confirm button
        OnOKBtnClicked();
    else
        CBaseDialog::keyPressEvent(event);
}
