/*
 * Builds the menu from the entries that AddToolWindows supplies for ToolWindow::File.
 */
#include "ui/MainWindow/Title/FileMenu.h"

#include "ui/MainWindow/Title/ToolEntry.h"

namespace Sentrel {

CFileMenu::CFileMenu(QWidget* parent)
    : CMenu(tr("&File"), parent)
{
    AddToolWindows(*this, ToolWindow::File);
}

} // namespace Sentrel
