#include "ui/Servers/FinduComebackDlg.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/WaitWatcher.h"
#include "ui/Servers/FieldChecks.h"
#include "ui_FinduComebackDlg.h"

#include <QToolButton>

using namespace SentrelGUIToolkit;

CFinduComebackDlg::CFinduComebackDlg(QWidget* parent, const OnlineDeviceInfo& device)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::CFinduComebackDlg>())
    , m_device(device)
{
    m_ui->setupUi(GetSetUpUiWidget());
    SetTitle(tr("Modify the selected device"));
    m_ui->m_pLabelDevice->setText(tr("Device %1, serial No. %2")
            .arg(ConvertToUnicode(Findu::TextOf(device.address)), ConvertToUnicode(Findu::TextOf(device.serialNo))));
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CFinduComebackDlg::OnComebackinfo);
    resize(413, 205);
}

CFinduComebackDlg::~CFinduComebackDlg() = default;

void CFinduComebackDlg::OnComebackinfo()
{
    QLineEdit* const field = m_ui->m_pLineEditPasswordComeback;
    // The right may have been taken while the dialog was open.
    const auto right = sentrel::Permission::StorageServerManagement;
    if (!CheckFields({{field->text().isEmpty(), field, tr("Password cannot be empty.")}})
        || !Modexa::Controller().CheckOtherOperRight(right, this, Modexa::ShowNotice))
        return;
    auto reset = [device = m_device, code = ConvertFromUnicode(field->text())]() mutable {
        return FINDU_ResetDefaultPasswd(&device, code.c_str());
    };
    if (CWaitWatcher::RunAndWait(reset, this, QObject::tr("Processing...")) == FINDU_SUCCESS)
        Modexa::Notices().ShowSuccess(tr("Restore default password succeed."), this);
    else
        Modexa::Notices().ShowFailure(tr("Restore default password failed!"), this);
    accept();
}
