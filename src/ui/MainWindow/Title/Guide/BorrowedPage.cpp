#include "ui/MainWindow/Title/Guide/BorrowedPage.h"

#include "platform/rivet/Log.h"
#include "ui/Base/BaseDragFrame.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/ViewStoregeManager.h"

using SentrelGUIToolkit::CUiSingleton;

namespace Sentrel {

CBorrowedPage::CBorrowedPage(const QString& frameId)
    : m_frameId(frameId)
{
    if (CBaseDragFrame* window = FindWindow())
        window->CaptureFillPage(frameId, {});
    if (sentrel::IAbstractWidget* page = CUiSingleton<CViewStoregeManager>::Instance()->FindView(frameId, {}))
        m_widget = page->GetWidget();
    RIVET_LOG(Info, "[Guide]", "[%s Load %s.]", qPrintable(frameId), m_widget ? "Success" : "Fail");
}

CBorrowedPage::~CBorrowedPage()
{
    if (m_widget) {
        m_widget->hide();
        m_widget->setParent(nullptr);
    }
    if (CBaseDragFrame* window = FindWindow())
        window->OnTabChanged(window->GetTabBar()->currentIndex());
}

CBaseDragFrame* CBorrowedPage::FindWindow() const
{
    return CUiSingleton<CMainWindowManager>::Instance()->FindDragFrame(m_frameId, {});
}

} // namespace Sentrel
