#include "ui/SystemOption/SystemOptionInterface.h"

#include "ui/DeviceManager/SyncTimeMgr.h"
#include "ui/SystemOption/BaseSysOpt.h"
#include "ui/SystemOption/SystemOptionWidget.h"

using SentrelGUIToolkit::CUiSingleton;

namespace Sentrel {

// The devices go soon after the pages.
CSystemOptionInterface::~CSystemOptionInterface()
{
    delete m_dialog;
    CUiSingleton<CSyncTimeMgr>::Instance()->StopSyncTime();
}

QString CSystemOptionInterface::GetTitle()
{
    return tr("System Option");
}

QString CSystemOptionInterface::GetDescription()
{
    return tr("Configure the general parameters.");
}

QPixmap CSystemOptionInterface::GetControlPanelPixmap()
{
    return QPixmap(":/Sentrel/ControlPanel/Images/ControlPanel/SystemOption.png");
}

QPixmap CSystemOptionInterface::GetNavigationPixmap()
{
    return QPixmap(":/Sentrel/Navigate/Images/Public/Component/Navigate/SystemOption.png");
}

QPixmap CSystemOptionInterface::GetMenuPixmap()
{
    return QPixmap(":/Sentrel/Menu/Images/System/Menu/SystemOption.png");
}

QWidget* CSystemOptionInterface::GetWidget()
{
    if (!m_dialog)
        m_dialog = new CSystemOptionWidget(nullptr, CSystemOptionWidget::General);
    return m_dialog;
}

void CSystemOptionInterface::OnUserLogin()
{
    if (CBaseSysOpt::Options().GetEnableAutoSyncTime())
        CUiSingleton<CSyncTimeMgr>::Instance()->StartSyncTime();
}

void CSystemOptionInterface::Uninit()
{
    delete m_dialog;
}

} // namespace Sentrel
