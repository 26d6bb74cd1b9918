#include "ui/ControlPanel/ControlPanelFrame.h"

#include "ui/ControlPanel/LayoutManager.h"

namespace Sentrel {

CControlPanelFrame::~CControlPanelFrame()
{
    delete m_widget;
}

QPixmap CControlPanelFrame::GetNavigationPixmap()
{
    return QPixmap(":/Sentrel/Navigate/Images/Public/Component/Navigate/ControlPanel.png");
}

QPixmap CControlPanelFrame::GetMenuPixmap()
{
    return QPixmap(":/Sentrel/Menu/Images/System/Menu/ControlPanel.png");
}

QWidget* CControlPanelFrame::GetWidget()
{
    if (!m_widget)
        m_widget = SentrelGUIToolkit::CUiSingleton<CLayoutManager>::Instance()->GetControlPanelAPI()->CreateWidget();
    return m_widget;
}

} // namespace Sentrel
