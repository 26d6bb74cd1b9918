#include "ui/UserManage/BusyPages.h"

#include "platform/toolkit/WarningDlg.h"
#include "ui/Base/ViewStoregeManager.h"

using sentrel::IAbstractWidget;

CBusyPages::CBusyPages()
{
    QVector<IAbstractWidget*> pages;
    SentrelGUIToolkit::CUiSingleton<Sentrel::CViewStoregeManager>::Instance()->GetViews(pages);
    for (IAbstractWidget* page : pages) {
        if (page->IsBusy()) {
            m_pages.append(page);
            m_descriptions.append(page->GetBusyDescription());
        }
    }
}

bool CBusyPages::AskAndStop(const QString& description, QWidget* parent) const
{
    if (SentrelGUIToolkit::CWarningDlg::CheckMessageInfo(tr("Information"), description + tr(" Stop it now?"), parent)
        != 1)
        return false;
    for (IAbstractWidget* page : m_pages)
        page->StopBusyWork();
    return true;
}
