/*
 * Takes the ResourceManagement page out on loan for as long as the object lives. The constructor
 * has the window capture a still image, then finds the page, remembers its tab and strips it down;
 * the destructor undoes this and tells the window to show its current tab again.
 */
#include "ui/MainWindow/Title/Guide/BorrowedPage.h"

#include "platform/rivet/Log.h"
#include "ui/Base/BaseDragFrame.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/ViewStoregeManager.h"
#include "ui/DeviceManagement/ResourceMgr.h"

using SentrelGUIToolkit::CUiSingleton;

namespace Sentrel {

namespace {

constexpr auto FrameId = "ResourceManagement";
constexpr auto Logger = "[Guide]";

CBaseDragFrame* FindWindow()
{
    return CUiSingleton<CMainWindowManager>::Instance()->FindDragFrame(FrameId, {});
}

void LeaveStillImage()
{
    CBaseDragFrame* window = FindWindow();
    if (!window) {
        RIVET_LOG(Info, Logger, "[iWndId < 0 fail.]");
        return;
    }
    RIVET_LOG(Info, Logger, "[iWndId > 0 Success.]");
    RIVET_LOG(Info, Logger, "[ResourceManagement Load Success Step1.]");
    window->CaptureFillPage(FrameId, {});
    RIVET_LOG(Info, Logger, "[Capture Success.]");
}

} // namespace

CBorrowedPage::CBorrowedPage()
{
    // Comes first, so that the picture is taken before the tab bar is hidden and the tab changed.
    LeaveStillImage();
    if (sentrel::IAbstractWidget* page = CUiSingleton<CViewStoregeManager>::Instance()->FindView(FrameId, {}))
        m_page = qobject_cast<CResourceMgr*>(page->GetWidget());
    RIVET_LOG(Info, Logger, "[m_pResMgrFrame Loading.]");
    if (m_page) {
        RIVET_LOG(Info, Logger, "[m_pResMgrFrame Load Success.]");
        m_savedTab = m_page->GetCurrentTab();
        m_page->HideTabBar();
        m_page->UpdateDeviceTypeList(false);
        m_page->SetCurrentTab(CResourceMgr::ServerTab);
    } else {
        RIVET_LOG(Info, Logger, "[m_pResMgrFrame Load Fail.]");
    }
    RIVET_LOG(Info, Logger, "[ResourceManagement Load Success.]");
}

CBorrowedPage::~CBorrowedPage()
{
    // The QPointer is null if no page was found or if it has been destroyed since.
    if (m_page) {
        m_page->SetCurrentTab(m_savedTab);
        m_page->RestoreTabBar();
        m_page->UpdateDeviceTypeList(true);
        m_page->hide();
        // Without this the page would be deleted along with the guide, whose stacked widget has
        // become its parent.
        m_page->setParent(nullptr);
    }
    if (CBaseDragFrame* window = FindWindow())
        window->OnTabChanged(window->GetTabBar()->currentIndex());
}

CResourceMgr* CBorrowedPage::GetPage() const
{
    return m_page;
}

} // namespace Sentrel
