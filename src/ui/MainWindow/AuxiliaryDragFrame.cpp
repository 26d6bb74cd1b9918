/*
 * Gives a further window its title and border, names it after its current tab and ends it once no
 * tab is left.
 */
#include "ui/MainWindow/AuxiliaryDragFrame.h"

#include "platform/toolkit/Border.h"
#include "platform/toolkit/NormalGeometry.h"
#include "platform/toolkit/WindowEdges.h"
#include "ui/MainWindow/Title/AuxiliaryWindowTitle.h"

#include <QCloseEvent>

namespace Sentrel {

CAuxiliaryDragFrame::CAuxiliaryDragFrame()
    : CBaseDragFrame(nullptr, Qt::Window | Qt::FramelessWindowHint)
{
    setContentsMargins(1, 1, 1, 1); // the border
    SetTitle(new CAuxiliaryWindowTitle(this));
    new SentrelGUIToolkit::CWindowEdges(this);
    new SentrelGUIToolkit::CNormalGeometry(this);
}

void CAuxiliaryDragFrame::closeEvent(QCloseEvent* event)
{
    // When CloseAllTabs() returns false, the event is ignored and the window stays open.
    event->setAccepted(CloseAllTabs());
}

void CAuxiliaryDragFrame::paintEvent(QPaintEvent* event)
{
    CBaseDragFrame::paintEvent(event);
    SentrelGUIToolkit::PaintBorder(*this);
}

void CAuxiliaryDragFrame::OnTabsChanged()
{
    setWindowTitle(GetTabBar()->tabText(GetTabBar()->currentIndex()));
    if (GetTabBar()->count() == 0) {
        hide();
        // Deleted only back in the event loop, as the caller may still be using the frame; hide()
        // takes it off the screen until then.
        deleteLater();
    }
}

} // namespace Sentrel
