#include "ui/MainWindow/Title/ToolMenu.h"

#include "ui/Base/ViewElementManager.h"
#include "ui/MainWindow/Title/PageEntry.h"
#include "ui/MainWindow/Title/ToolEntry.h"

namespace Sentrel {

CToolMenu::CToolMenu(QWidget* parent)
    : CMenu(tr("&Tools"), parent)
{
    AddPageEntries(*this, CViewElementManager::Maintenance);
    AddToolWindows(*this, ToolWindow::Tools);
    menuAction()->setVisible(!isEmpty());
}

} // namespace Sentrel
