#pragma once

#include "platform/toolkit/TreeView.h"

#include <QCursor>

class QMenu;

// A tree with a menu of its own, which opens on a right click. Callers add their entries behind the view's two.
class CExpandTreeView : public SentrelGUIToolkit::CTreeView {
    Q_OBJECT

public:
    explicit CExpandTreeView(QWidget* parent = nullptr);

    QMenu* GetMenu() const { return m_menu; }
    void CloseDefaultContextMenu(bool close = true); // whoever closes it calls OnShowMenu
    void SetAllExpand(bool expand); // tells nobody

public slots:
    void OnShowMenu(const QPoint& global = QCursor::pos());
    void OnMenuTriggered(); // does what the view's own entry says that sent the signal

signals:
    void SignalAllExpanded(bool expanded); // the operator did so through the menu

protected:
    void contextMenuEvent(QContextMenuEvent* event) override;

private:
    QMenu* const m_menu;
    QAction* m_expandAction;
    QAction* m_collapseAction;
    bool m_menuClosed = false;
};
