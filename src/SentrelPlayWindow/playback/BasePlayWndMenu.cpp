/*
 * Pops up a menu and looks up its entries by id, going down into submenus. The methods that read
 * or change an entry go through FindAction and FindIn, which compare ids obtained from IdOf. An
 * unknown id reads as disabled and invisible.
 */
#include "SentrelPlayWindow/playback/BasePlayWndMenu.h"

#include "api/ItemRole.h"
#include "platform/toolkit/Action.h"

namespace SentrelPlayWindow {

CBasePlayWndMenu::CBasePlayWndMenu(QWidget* parent)
    : CMenu(parent)
{
}

QAction* CBasePlayWndMenu::ExecMenu(const QPoint& global)
{
    return exec(global);
}

QVariant CBasePlayWndMenu::IdOf(const QAction* action)
{
    // Separators and other foreign actions yield an invalid value, which equals no id.
    const auto* entry = qobject_cast<const SentrelGUIToolkit::CAction*>(action);
    return entry ? entry->GetData(ItemRole::Value) : QVariant();
}

QAction* CBasePlayWndMenu::FindIn(const QMenu& menu, int id)
{
    for (QAction* action : menu.actions()) {
        // An entry is tested before its own submenu, and the first match wins if an id occurs
        // twice.
        if (IdOf(action) == id)
            return action;
        if (QAction* found = action->menu() ? FindIn(*action->menu(), id) : nullptr)
            return found;
    }
    return nullptr;
}

QAction* CBasePlayWndMenu::FindAction(int id) const
{
    return FindIn(*this, id);
}

QAction* CBasePlayWndMenu::SetActionEnabled(int id, bool enabled)
{
    QAction* action = FindAction(id);
    if (action)
        action->setEnabled(enabled);
    return action;
}

bool CBasePlayWndMenu::IsActionEnabled(int id) const
{
    const QAction* action = FindAction(id);
    return action && action->isEnabled();
}

void CBasePlayWndMenu::SetActionVisible(int id, bool visible)
{
    if (QAction* action = FindAction(id))
        action->setVisible(visible);
}

bool CBasePlayWndMenu::IsActionVisible(int id) const
{
    const QAction* action = FindAction(id);
    return action && action->isVisible();
}

void CBasePlayWndMenu::AddSeparatorIfNeeded(QMenu* menu)
{
    // Testing for an empty menu first is also what makes constLast permissible.
    if (menu && !menu->actions().isEmpty() && !menu->actions().constLast()->isSeparator())
        menu->addSeparator();
}

} // namespace SentrelPlayWindow
