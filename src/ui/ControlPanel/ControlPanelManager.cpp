#include "ui/ControlPanel/ControlPanelManager.h"

#include "platform/modexa/Client.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/ViewElementManager.h"
#include "ui/ControlPanel/LayoutManager.h"

#include <QPointer>

using SentrelGUIToolkit::CUiSingleton;

namespace Sentrel {

static QPointer<CControlPanelManager> theManager;

CControlPanelManager* GetControlPanelManagerObject()
{
    return theManager;
}

CControlPanelManager::CControlPanelManager()
{
    theManager = this;
    connect(Modexa::FindController(), &CPublicClientController::SignalSupportDeviceTypeUpdated, this, [this] {
        CUiSingleton<CLayoutManager>::Instance()->GetControlPanelAPI()->Refresh();
        emit SignalControlPanelManagerChanged();
    });
}

CControlPanelManager::~CControlPanelManager() = default;

QVector<ViewElementStruct> CControlPanelManager::GetElements(int group)
{
    QVector<ViewElementStruct> elements;
    CUiSingleton<CViewElementManager>::Instance()->GetControlPanelElements(group, elements);
    return elements;
}

void CControlPanelManager::ShowPage(const QString& frameId, const QString& pluginId)
{
    CUiSingleton<CMainWindowManager>::Instance()->ShowPage(frameId, pluginId);
}

} // namespace Sentrel
