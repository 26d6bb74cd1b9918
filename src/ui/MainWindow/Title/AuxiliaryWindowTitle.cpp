/*
 * Builds a title bar from the logo and the button bar alone. Its size button opens the resolution
 * menu at once on a press, and its minimize button is hidden.
 */
#include "ui/MainWindow/Title/AuxiliaryWindowTitle.h"

#include "ui/ControlPanel/LayoutManager.h"
#include "ui/MainWindow/Title/ResolutionMenu.h"

#include <QAction>
#include <QLabel>
#include <QToolButton>

namespace Sentrel {

CAuxiliaryWindowTitle::CAuxiliaryWindowTitle(QWidget* parent)
    : CWindowTitle(parent)
{
    m_sizeButton->setMenu(m_resolutionMenu);
    m_sizeButton->setPopupMode(QToolButton::InstantPopup);
    m_minimizeButton->hide();
    SentrelGUIToolkit::CUiSingleton<CLayoutManager>::Instance()->GetTitleAPI()->LayoutAuxiliaryTitle(
        this, {{2, m_logo}, {6, CreateButtonBar()}});
}

} // namespace Sentrel
