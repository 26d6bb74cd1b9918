#include "ui/Servers/AddServerDialog.h"

#include "platform/toolkit/Text.h"
#include "platform/toolkit/Validators.h"
#include "ui/Servers/FieldChecks.h"
#include "ui_AddServerDialog.h"

#include <QToolButton>

using namespace SentrelGUIToolkit;
using enum LDEVICE_LOGIN_INFO::AddMode;

CAddServerDialog::CAddServerDialog(QWidget* parent, bool modify, LDEVICE_LOGIN_INFO* info, int defaultPort)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::CAddServerDialog>())
    , m_info(*info)
    , m_defaultPort(defaultPort)
{
    m_ui->setupUi(GetSetUpUiWidget());
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    const std::pair<QLineEdit*, int> lengths[] = {{m_ui->m_pLineEditDevName, 32}, {m_ui->m_pIpLEdit, 64},
        {m_ui->m_pEndIpLEdit, 64}, {m_ui->m_pLineEditSerial, 48}, {m_ui->m_pUserNameLEdit, 32}};
    for (const auto& [field, length] : lengths)
        field->setValidator(new CRegExpValidator(length, this));

    (modify && info->addMode == AddressServer ? m_ui->m_pRadioBtnIPServer : m_ui->m_pRadioBtnIP)->setChecked(true);
    OnAddModeChanged();
    if (modify)
        ShowRecord();
    for (const QRadioButton* mode : {m_ui->m_pRadioBtnIP, m_ui->m_pRadioBtnIPRegion, m_ui->m_pRadioBtnIPServer})
        connect(mode, &QRadioButton::clicked, this, &CAddServerDialog::OnAddModeChanged);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CAddServerDialog::OnAddDevice);
}

CAddServerDialog::~CAddServerDialog() = default;

void CAddServerDialog::SetAddressAndPort(const QString& address, const QString& port)
{
    m_ui->m_pIpLEdit->setText(address);
    m_ui->m_pPortLEdit->setText(port);
}

void CAddServerDialog::ShowRecord()
{
    m_ui->m_pLineEditDevName->setText(m_info.nickName);
    SetAddressAndPort(m_info.address, QString::number(m_info.port));
    m_ui->m_pLineEditSerial->setText(m_info.serial);
    m_ui->m_pUserNameLEdit->setText(m_info.userName);
    // A longer one that a peer has given would be stored cut.
    QLineEdit& password = *m_ui->m_pPasswordLEdit;
    password.setMaxLength(std::max(password.maxLength(), int(m_info.password.size())));
    password.setText(m_info.password);
    m_ui->m_pRadioBtnIPRegion->setEnabled(false);
}

LDEVICE_LOGIN_INFO::AddMode CAddServerDialog::GetMode() const
{
    return m_ui->m_pRadioBtnIP->isChecked()      ? Address
        : m_ui->m_pRadioBtnIPRegion->isChecked() ? Segment
                                                 : AddressServer;
}

void CAddServerDialog::OnAddModeChanged()
{
    const auto mode = GetMode();
    const QList<QLineEdit*> fields = {
        m_ui->m_pIpLEdit, m_ui->m_pLineEditDevName, m_ui->m_pLineEditSerial, m_ui->m_pEndIpLEdit};
    for (QLineEdit* field : fields)
        field->clear();
    if (mode != AddressServer)
        m_ui->m_pPortLEdit->setText(QString::number(m_defaultPort));
    m_ui->m_pLabelIP->setText(mode == Address ? tr("Address:")
            : mode == Segment                 ? tr("Start IP:")
                                              : tr("Server Address:"));

    QFormLayout& rows = *m_ui->formLayout;
    rows.setRowVisible(m_ui->m_pLineEditDevName, mode != Segment);
    rows.setRowVisible(m_ui->m_pEndIpLEdit, mode == Segment);
    rows.setRowVisible(m_ui->m_pPortLEdit, mode != AddressServer);
    rows.setRowVisible(m_ui->m_pLineEditSerial, mode == AddressServer);
    (mode == Segment ? m_ui->m_pIpLEdit : m_ui->m_pLineEditDevName)->setFocus();
}

void CAddServerDialog::OnAddDevice()
{
    m_info.addMode = GetMode();
    m_info.nickName = m_ui->m_pLineEditDevName->text().trimmed();
    m_info.address = m_ui->m_pIpLEdit->text().trimmed();
    m_info.endAddress = m_ui->m_pEndIpLEdit->text().trimmed();
    m_info.port = m_ui->m_pPortLEdit->text().trimmed().toUShort();
    m_info.serial = m_ui->m_pLineEditSerial->text().trimmed();
    m_info.userName = m_ui->m_pUserNameLEdit->text().trimmed();
    m_info.password = m_ui->m_pPasswordLEdit->text();
    if (CheckEntries())
        accept();
}

bool CAddServerDialog::CheckNameAndAddress()
{
    return CheckFields({
        {m_info.nickName.isEmpty(), m_ui->m_pLineEditDevName, tr("Nick name cannot be empty.")},
        {m_info.address.isEmpty(), m_ui->m_pIpLEdit, tr("Address cannot be empty.")},
    });
}

bool CAddServerDialog::CheckSegment()
{
    const auto network = [](const QString& address) { return IPToFullString(address).section('.', 0, 2); };
    const auto host = [](const QString& address) { return address.section('.', 3); };
    QLineEdit* const end = m_ui->m_pEndIpLEdit;
    if (!CheckFields({
            {!ParseIp4(m_info.address), m_ui->m_pIpLEdit, tr("IP Address is not correct.")},
            {!ParseIp4(m_info.endAddress), end, tr("IP Address is not correct.")},
            {network(m_info.address) != network(m_info.endAddress), end, tr("The IP address can not cross section.")},
        }))
        return false;
    m_info.endAddress = m_info.address.section('.', 0, 2) + '.' + host(m_info.endAddress);
    end->setText(m_info.endAddress);
    return CheckFields({{host(m_info.endAddress).toInt() < host(m_info.address).toInt(), end,
        tr("the end ip can not smaller than the start ip.")}});
}
