#include "ui/SentrelApplication/InitGuiObject.h"

#include "platform/replora/RecordingFinder.h"
#include "ui/Base/ViewElementManager.h"
#include "ui/Base/ViewStoregeManager.h"
#include "ui/ControlPanel/LayoutManager.h"
#include "ui/RecordSchedule/RecordingServer.h"
#include "ui/SentrelApplication/BuiltInPages.h"
#include "ui/SentrelApplication/ToolWindows.h"

using SentrelGUIToolkit::CUiSingleton;

namespace Sentrel {

bool CInitGuiObject::Init()
{
    if (m_controlPanelManager)
        return true;
    m_controlPanelManager = std::make_unique<CControlPanelManager>();
    Replora::CRecordingFinder::SetServers(ListRecordingServers);
    CUiSingleton<CLayoutManager>::Instance()->Load();
    CUiSingleton<CViewStoregeManager>::Instance()->InitViews(GetBuiltInPages());
    CUiSingleton<CViewElementManager>::Instance()->SetToolWindows(GetToolWindows());
    CUiSingleton<CViewElementManager>::Instance()->Init();
    CUiSingleton<CViewStoregeManager>::Instance()->InitAllViews();
    CUiSingleton<CLayoutManager>::Instance()->GetControlPanelAPI()->SetControlPanelManager(m_controlPanelManager.get());
    return true;
}

void CInitGuiObject::Uninit()
{
    if (!m_controlPanelManager)
        return;
    CUiSingleton<CViewStoregeManager>::Instance()->UninitAllViews(); // a start that failed has not done it yet
    CUiSingleton<CViewElementManager>::Instance()->Uninit();
    CUiSingleton<CLayoutManager>::Instance()->GetControlPanelAPI()->SetControlPanelManager(nullptr);
    CUiSingleton<CViewStoregeManager>::Instance()->UninitViews();
    CUiSingleton<CLayoutManager>::Instance()->Unload();
    Replora::CRecordingFinder::SetServers(nullptr);
    m_controlPanelManager.reset();
}

} // namespace Sentrel
