#include "ui/Servers/FinduNetinfoDlg.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/Validators.h"
#include "platform/toolkit/WaitWatcher.h"
#include "ui/Servers/FieldChecks.h"
#include "ui_FinduNetinfoDlg.h"

#include <QClipboard>
#include <QToolButton>

using namespace SentrelGUIToolkit;
using Findu::SetText;
using Findu::TextOf;

static bool IsIP(const QString& text)
{
    return ParseIp4(text) || ParseIpv6(text);
}

CFinduNetinfoDlg::CFinduNetinfoDlg(QWidget* parent, const OnlineDeviceInfo& device)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::CFinduNetinfoDlg>())
    , m_device(device)
{
    m_ui->setupUi(GetSetUpUiWidget());
    SetTitle(tr("Modify the selected device"));
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    for (QLineEdit* field : {m_ui->m_pLineEditIpAddr, m_ui->m_pLineEditSubnetMask, m_ui->m_pLineEditGateway})
        field->setValidator(new CRegExpValidator(39, this));
    LimitToPort(*m_ui->m_pLineEditPort, tr("Port No. ranges from 2000 to 65535."));
    ShowDevice();
    m_ui->m_pLineEditIpAddr->setFocus();

    const std::pair<QPushButton*, QLabel*> copies[] = {{m_ui->pushButton, m_ui->m_pLabelMac},
        {m_ui->pushButton_2, m_ui->m_pLabelSoftv}, {m_ui->pushButton_3, m_ui->m_pLabelSerial}};
    for (const auto& [button, label] : copies)
        connect(
            button, &QPushButton::clicked, label, [text = label->text()] { QApplication::clipboard()->setText(text); });
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CFinduNetinfoDlg::OnModifyNetInfo);
    resize(533, 410);
}

CFinduNetinfoDlg::~CFinduNetinfoDlg() = default;

void CFinduNetinfoDlg::ShowDevice()
{
    m_ui->m_pLabelSerial->setText(ConvertToUnicode(TextOf(m_device.serialNo)));
    m_ui->m_pLabelMac->setText(ConvertToUnicode(TextOf(m_device.mac)));
    m_ui->m_pLabelSoftv->setText(ConvertToUnicode(TextOf(m_device.softwareVersion)));
    m_ui->m_pLineEditIpAddr->setText(ConvertToUnicode(TextOf(m_device.address)));
    m_ui->m_pLineEditSubnetMask->setText(ConvertToUnicode(TextOf(m_device.mask)));
    m_ui->m_pLineEditPort->setText(QString::number(m_device.port));
    if (m_device.hasGateway) {
        m_ui->m_pLineEditGateway->setText(ConvertToUnicode(TextOf(m_device.gateway)));
    } else {
        m_ui->label_11->hide();
        m_ui->m_pLineEditGateway->hide();
    }
}

bool CFinduNetinfoDlg::ReadEntries(OnlineDeviceNetParam& values)
{
    const QString address = m_ui->m_pLineEditIpAddr->text().trimmed();
    const QString mask = m_ui->m_pLineEditSubnetMask->text().trimmed();
    const QString gateway = m_ui->m_pLineEditGateway->text().trimmed();
    const bool addressFits = SetText(values.address, ConvertFromUnicode(address));
    const bool gatewayFits = SetText(values.gateway, ConvertFromUnicode(gateway));
    SetText(values.mask, ConvertFromUnicode(mask));
    values.port = m_ui->m_pLineEditPort->text().trimmed().toUShort();
    const QString tooLong = tr("The device takes addresses of at most 15 characters.");
    const bool needsGateway = m_device.hasGateway;
    return CheckFields({
        {address.isEmpty(), m_ui->m_pLineEditIpAddr, tr("IP address cannot be empty.")},
        {!IsIP(address), m_ui->m_pLineEditIpAddr, tr("IP Address not correct.")},
        {!addressFits, m_ui->m_pLineEditIpAddr, tooLong},
        {values.port < LowestDevicePort, m_ui->m_pLineEditPort, tr("Port No. ranges from 2000 to 65535.")},
        {mask.isEmpty(), m_ui->m_pLineEditSubnetMask, tr("Subnet mask cannot be empty.")},
        {!IsNetMask(mask), m_ui->m_pLineEditSubnetMask, tr("Subnet Mask not correct.")},
        {needsGateway && gateway.isEmpty(), m_ui->m_pLineEditGateway, tr("Default gateway cannot be empty.")},
        {needsGateway && !IsIP(gateway), m_ui->m_pLineEditGateway, tr("Default gateway is not correct.")},
        {!gatewayFits, m_ui->m_pLineEditGateway, tooLong},
    });
}

void CFinduNetinfoDlg::OnModifyNetInfo()
{
    OnlineDeviceNetParam values;
    // It may have been taken while the dialog was open.
    const auto right = sentrel::Permission::StorageServerManagement;
    if (!ReadEntries(values) || !Modexa::Controller().CheckOtherOperRight(right, this, Modexa::ShowNotice))
        return;
    auto modify = [values, mac = TextOf(m_device.mac),
                      password = ConvertFromUnicode(m_ui->m_pLineEditPassword_2->text())]() mutable {
        return FINDU_ModifyDeviceNetParam(mac.c_str(), password.c_str(), &values);
    };
    if (CWaitWatcher::RunAndWait(modify, this, QObject::tr("Processing...")) == FINDU_SUCCESS) {
        m_changed = m_device;
        SetText(m_changed->address, TextOf(values.address));
        SetText(m_changed->mask, TextOf(values.mask));
        SetText(m_changed->gateway, TextOf(values.gateway));
        m_changed->port = values.port;
        Modexa::Notices().ShowSuccess(tr("Modify network parameter succeed."), this);
    } else {
        Modexa::Notices().ShowFailure(tr("Modify network parameter failed!"), this);
    }
    accept();
}
