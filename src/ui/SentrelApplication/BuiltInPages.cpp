#include "ui/SentrelApplication/BuiltInPages.h"

#include "ui/AlarmPanel/AlarmEvent.h"
#include "ui/Base/LazyPage.h"
#include "ui/ControlPanel/ControlPanelFrame.h"
#include "ui/DeviceManagement/ResourceMgr.h"
#include "ui/EventManagement/EventManagement.h"
#include "ui/LogSearch/LocalLogWidget.h"
#include "ui/RecordSchedule/RecordSchedule.h"
#include "ui/SystemOption/SystemOptionInterface.h"
#include "ui/UserManage/UserManagement.h"

namespace Sentrel {

namespace {

template <class Page> sentrel::IAbstractWidget* Make()
{
    if constexpr (std::is_base_of_v<QWidget, Page>)
        return new Page(nullptr);
    else
        return new Page;
}

template <class Page> sentrel::IAbstractWidget* MakeLazy()
{
    return new CLazyPage(Page::GetIdentity(), Make<Page>);
}

// The alarm panel and the accounts' page have work to do before anybody looks at them.
constexpr CViewStoregeManager::PageMaker Pages[] = {
    MakeLazy<CResourceMgr>,
    Make<CAlarmEvent>,
    MakeLazy<CEventManagement>,
    MakeLazy<CRecordSchedule>,
    Make<CUserManagement>,
    MakeLazy<CLocalLogWidget>,
    Make<CControlPanelFrame>,
    Make<CSystemOptionInterface>,
};

} // namespace

std::span<const CViewStoregeManager::PageMaker> GetBuiltInPages()
{
    return Pages;
}

} // namespace Sentrel
