#include "ui/Servers/AddNvrServerDialog.h"

#include "platform/toolkit/Singleton.h"
#include "platform/toolkit/TemporaryDataManager.h"
#include "platform/toolkit/Text.h"
#include "ui/Servers/FieldChecks.h"
#include "ui_AddServerDialog.h"

using namespace SentrelGUIToolkit;
using enum LDEVICE_LOGIN_INFO::AddMode;

static constexpr int DevicePort = 8000;
static constexpr int AddressServerPort = 7071;
static constexpr char UserNameKey[] = "NVR/UserName";
static constexpr char PasswordKey[] = "NVR/Password";

static CTemporaryDataManager& Remembered()
{
    return *CUiSingleton<CTemporaryDataManager>::Instance();
}

CAddNvrServerDialog::CAddNvrServerDialog(QWidget* parent, bool modify, Modes modes, LDEVICE_LOGIN_INFO* info)
    : CAddServerDialog(parent, modify, info, DevicePort)
{
    LimitToPort(*m_ui->m_pPortLEdit, tr("Port No. ranges from 2000 to 65535."));
    if (!modify) {
        m_ui->m_pUserNameLEdit->setText(Remembered().GetValue(UserNameKey).toString());
        m_ui->m_pPasswordLEdit->setText(Remembered().GetValue(PasswordKey).toString());
        m_ui->m_pRadioBtnIPRegion->setEnabled(modes != AddressOnly);
        m_ui->m_pRadioBtnIPServer->setEnabled(modes != AddressOnly);
    }
    resize(500, 350);
}

void CAddNvrServerDialog::SetBatchMode()
{
    m_batch = true;
    m_ui->m_pFrame->hide();
    for (QWidget* field : {m_ui->m_pLineEditDevName, m_ui->m_pIpLEdit, m_ui->m_pPortLEdit})
        m_ui->formLayout->setRowVisible(field, false);
    m_ui->m_pUserNameLEdit->setFocus();
    resize(400, 180);
}

bool CAddNvrServerDialog::CheckEntries()
{
    if ((!m_batch && !CheckServer()) || !CheckAccount())
        return false;
    if (m_info.addMode == AddressServer)
        m_info.port = AddressServerPort;
    Remembered().SetValue(UserNameKey, m_info.userName);
    Remembered().SetValue(PasswordKey, m_info.password);
    return true;
}

bool CAddNvrServerDialog::CheckServer()
{
    const bool asksServer = m_info.addMode == AddressServer;
    return (m_info.addMode == Segment ? CheckSegment() : CheckNameAndAddress())
        && CheckFields({
            {!asksServer && m_info.port < LowestDevicePort, m_ui->m_pPortLEdit,
                tr("Port No. ranges from 2000 to 65535.")},
            {asksServer && m_info.serial.isEmpty(), m_ui->m_pLineEditSerial,
                tr("Device Name Or Serial cannot be both empty.")},
        });
}

bool CAddNvrServerDialog::CheckAccount()
{
    return CheckFields({
        {m_info.userName.isEmpty(), m_ui->m_pUserNameLEdit, tr("User name cannot be empty.")},
        {!IsInputValid(m_info.userName), m_ui->m_pUserNameLEdit,
            tr("User name cannot contain the following symbol (').")},
        {!IsInputValid(m_info.password), m_ui->m_pPasswordLEdit,
            tr("Password cannot contain the following symbol (').")},
    });
}
