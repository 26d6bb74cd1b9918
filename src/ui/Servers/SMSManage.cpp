#include "ui/Servers/SMSManage.h"

#include "api/LocalData.h"
#include "platform/modexa/Client.h"
#include "ui/Servers/AddStreamMediaServerDialog.h"
#include "ui/Servers/ServerList.h"
#include "ui/Servers/SMSConfigDlg.h"
#include "ui/Servers/SMSMDeviceMgrModel.h"
#include "ui_ServerPage.h"

using namespace sentrel;

CSMSManage::CSMSManage(QWidget* parent)
    : CServerPage(new CSMSMDeviceMgrModel, Permission::StreamMediaServerManagement, parent)
{
    m_ui->widget_3->hide();
    m_ui->m_pBtnRemoteCfg->setText(tr("config"));
    m_list->SetEmptyText(tr("No stream media servers"));
    CServerPage::UpdateButtonState();
}

std::unique_ptr<CAddServerDialog> CSMSManage::MakeDialog(bool modify, LDEVICE_LOGIN_INFO* info)
{
    return std::make_unique<CAddStreamMediaServerDialog>(this, modify, info);
}

void CSMSManage::WriteLog(Change change, const std::string& name)
{
    static constexpr int types[] = {OperationLogStruct::AddStreamMediaServer,
        OperationLogStruct::ModifyStreamMediaServer, OperationLogStruct::RemoveStreamMediaServer};
    Modexa::Controller().WriteStreamMediaServerManageLog(types[int(change)], name);
}

void CSMSManage::OnConfigBtn()
{
    LDEVICE_LOGIN_INFO info;
    if (m_model->GetDeviceInfo(m_list->GetChosen(), &info))
        CSMSConfigDlg(info.serverId, this).exec();
}
