/*
 * Offers the options dialog as a page, and starts the clock setting at login if the option asks
 * for it.
 */
#include "ui/SystemOption/SystemOptionInterface.h"

#include "ui/SystemOption/BaseSysOpt.h"
#include "ui/SystemOption/SyncTimeMgr.h"
#include "ui/SystemOption/SystemOptionWidget.h"

using SentrelGUIToolkit::CUiSingleton;

namespace Sentrel {

CSystemOptionInterface::CSystemOptionInterface()
    : CBasePage({"SystemOption", tr("System Option"), tr("Configure the general parameters."), "SystemOption.png",
          "SystemOption.png", "SystemOption.png"})
{
}

// The devices go soon after the pages.
CSystemOptionInterface::~CSystemOptionInterface()
{
    delete m_dialog;
    CUiSingleton<CSyncTimeMgr>::Instance()->StopSyncTime();
}

QWidget* CSystemOptionInterface::GetWidget()
{
    // The pointer turns null when the dialog is deleted elsewhere, so the next call makes a new
    // one.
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
    // This also clears the pointer, so the destructor's own delete then does nothing.
    delete m_dialog;
}

} // namespace Sentrel
