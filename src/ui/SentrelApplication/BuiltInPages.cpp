#include "ui/SentrelApplication/BuiltInPages.h"

#include "ui/AlarmPanel/AlarmEvent.h"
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

constexpr CViewStoregeManager::PageMaker Pages[] = {
    Make<CResourceMgr>,
    Make<CEventManagement>,
    Make<CRecordSchedule>,
    Make<CUserManagement>,
    Make<CLocalLogWidget>,
    Make<CAlarmEvent>,
    Make<CControlPanelFrame>,
    Make<CSystemOptionInterface>,
};

} // namespace

std::span<const CViewStoregeManager::PageMaker> GetBuiltInPages()
{
    return Pages;
}

} // namespace Sentrel
