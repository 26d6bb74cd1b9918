#include "ui/ControlPanel/ControlPanelFrame.h"

#include "ui/ControlPanel/LayoutManager.h"

namespace Sentrel {

CControlPanelFrame::CControlPanelFrame()
    : CBasePage({.FrameID = "ControlPanel",
          .Title = tr("Control Panel"),
          .NavigationPicture = "ControlPanel.png",
          .MenuPicture = "ControlPanel.png"})
{
}

CControlPanelFrame::~CControlPanelFrame()
{
    delete m_widget;
}

QWidget* CControlPanelFrame::GetWidget()
{
    if (!m_widget)
        m_widget = SentrelGUIToolkit::CUiSingleton<CLayoutManager>::Instance()->GetControlPanelAPI()->CreateWidget();
    return m_widget;
}

} // namespace Sentrel
