/*
 * Sets a tree view up as a flat table in which nothing can be expanded.
 */
#include "platform/toolkit/TableView.h"

namespace SentrelGUIToolkit {

CTableView::CTableView(QWidget* parent)
    : CTreeView(parent)
{
    setRootIsDecorated(false);
    setItemsExpandable(false);
    setAllColumnsShowFocus(true);
    setAlternatingRowColors(true);
}

} // namespace SentrelGUIToolkit
