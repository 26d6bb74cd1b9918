#include "platform/toolkit/WidgetMenu.h"

#include <QMouseEvent>

namespace SentrelGUIToolkit {

CWidgetMenu::CWidgetMenu(QWidget* parent)
    : CMenu(parent)
{
}

void CWidgetMenu::showEvent(QShowEvent* event)
{
    CMenu::showEvent(event);
    if (!focusWidget() || focusWidget() == this)
        focusNextChild();
}

// A menu would close at a click that hits no entry.
void CWidgetMenu::mousePressEvent(QMouseEvent* event)
{
    if (!rect().contains(event->position().toPoint()))
        CMenu::mousePressEvent(event);
}

} // namespace SentrelGUIToolkit
