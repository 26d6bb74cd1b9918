/*
 * Gives the main window's content, a plain child widget, its title bar.
 */
#include "ui/MainWindow/MainDragFrame.h"

#include "ui/MainWindow/Title/MainWindowTitle.h"

namespace Sentrel {

CMainDragFrame::CMainDragFrame(QWidget* parent)
    : CBaseDragFrame(parent, {})
{
    SetTitle(new CMainWindowTitle(this));
}

} // namespace Sentrel
