#include "ui/Servers/AddStreamMediaServerDialog.h"

#include "platform/toolkit/Text.h"
#include "ui/Servers/FieldChecks.h"
#include "ui_AddServerDialog.h"

static constexpr int RtspPort = 554;

CAddStreamMediaServerDialog::CAddStreamMediaServerDialog(QWidget* parent, bool modify, LDEVICE_LOGIN_INFO* info)
    : CAddServerDialog(parent, modify, info, RtspPort)
{
    m_ui->formLayout->setRowVisible(m_ui->m_pUserNameLEdit, false);
    m_ui->formLayout->setRowVisible(m_ui->m_pPasswordLEdit, false);
    m_ui->m_pRadioBtnIPServer->hide();
    m_ui->m_pRadioBtnIP->setText(tr("IP Address"));
    LimitToPort(*m_ui->m_pPortLEdit, tr("Port No. ranges from 1 to 65535."));
    resize(500, 280);
}

bool CAddStreamMediaServerDialog::CheckEntries()
{
    const bool isIP = SentrelGUIToolkit::ParseIp4(m_info.address) || SentrelGUIToolkit::ParseIpv6(m_info.address);
    return (m_info.addMode == LDEVICE_LOGIN_INFO::Segment ? CheckSegment() : CheckNameAndAddress())
        && CheckFields({
            {!isIP, m_ui->m_pIpLEdit, tr("IP Address not correct.")},
            {m_info.port == 0, m_ui->m_pPortLEdit, tr("Port No. ranges from 1 to 65535.")},
        });
}
