#include "platform/modexa/ExpandTreeView.h"

#include "platform/toolkit/Menu.h"

#include <QContextMenuEvent>

CExpandTreeView::CExpandTreeView(QWidget* parent)
    : CTreeView(parent)
    , m_menu(new SentrelGUIToolkit::CMenu(this))
    , m_expandAction(m_menu->addAction(tr("Expand All"), this, &CExpandTreeView::OnMenuTriggered))
    , m_collapseAction(m_menu->addAction(tr("Collapse All"), this, &CExpandTreeView::OnMenuTriggered))
{
}

void CExpandTreeView::CloseDefaultContextMenu(bool close)
{
    m_menuClosed = close;
}

void CExpandTreeView::SetAllExpand(bool expand)
{
    if (expand)
        expandAll();
    else
        collapseAll();
}

void CExpandTreeView::OnShowMenu(const QPoint& global)
{
    m_menu->popup(global);
}

void CExpandTreeView::OnMenuTriggered()
{
    const QObject* entry = sender();
    if (!entry || (entry != m_expandAction && entry != m_collapseAction))
        return;
    SetAllExpand(entry == m_expandAction);
    emit SignalAllExpanded(entry == m_expandAction);
}

void CExpandTreeView::contextMenuEvent(QContextMenuEvent* event)
{
    if (m_menuClosed)
        CTreeView::contextMenuEvent(event);
    else
        OnShowMenu(event->globalPos());
}
