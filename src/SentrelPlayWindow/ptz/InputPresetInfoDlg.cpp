/*
 * Lets the user type a name and hands it out by a signal, without closing. The OK button and the
 * Select key both end in ClickedOKBtn, which shows a tip instead when the name is empty. SetBusy
 * locks the field and the button while the receiver works on the name.
 */
#include "SentrelPlayWindow/ptz/InputPresetInfoDlg.h"

#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/Validators.h"
#include "ui_InputPresetInfoDlg.h"

#include <QKeyEvent>
#include <QPushButton>
#include <QToolButton>

static constexpr int UsualNameLength = 64;

CInputPresetInfoDlg::CInputPresetInfoDlg(QWidget* parent)
    : CBaseDialog(parent, true)
{
    // A local is enough: the widgets belong to their parents, and only the name field is needed
    // later.
    Ui::CInputPresetInfoClass ui;
    ui.setupUi(GetSetUpUiWidget());
    m_name = ui.m_pEditName;
    m_name->setFocus();
    SetNameMaxLength(UsualNameLength);
    SetConfirmBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CInputPresetInfoDlg::ClickedOKBtn);
    GetCloseBtn()->setVisible(true);
    setFixedSize(324, 160);
}

void CInputPresetInfoDlg::SetName(const QString& name)
{
    m_name->setText(name);
    m_name->selectAll();
}

void CInputPresetInfoDlg::SetNameMaxLength(int length, const char* codec)
{
    m_name->setValidator(new SentrelGUIToolkit::CRegExpValidator(length, this, codec));
}

QString CInputPresetInfoDlg::GetName() const
{
    return m_name->text().trimmed();
}

void CInputPresetInfoDlg::SetBusy(bool isBusy)
{
    m_name->setReadOnly(isBusy);
    GetConfirmBtn()->setEnabled(!isBusy);
}

void CInputPresetInfoDlg::ClickedOKBtn()
{
    // Read-only is the mark of being busy. The Select key comes here even when the button is
    // disabled.
    if (m_name->isReadOnly())
        return;
    // A name of spaces alone counts as empty, since GetName trims it.
    if (GetName().isEmpty())
        return SentrelGUIToolkit::CToolTip::ShowFieldError(*m_name, tr("Name cannot be empty."));
    m_name->setFocus(); // a tip goes when the focus moves
    emit ClickedOKSig(GetName(), m_name->mapToGlobal(QPoint()));
}

void CInputPresetInfoDlg::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Select) // Return and Enter press the default button
        ClickedOKBtn();
    else
        CBaseDialog::keyPressEvent(event);
}
