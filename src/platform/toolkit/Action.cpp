#include "platform/toolkit/Action.h"

#include <QToolButton>

namespace SentrelGUIToolkit {

void CAction::SetLinkButton(QToolButton* button)
{
    const auto follow = [this, button] {
        button->setIcon(icon());
        button->setToolTip(toolTip());
        button->setAccessibleName(toolTip());
        button->setEnabled(isEnabled());
        button->setVisible(isVisible());
    };
    follow();
    connect(this, &QAction::changed, button, follow);
    connect(button, &QToolButton::clicked, this, &QAction::trigger);
}

} // namespace SentrelGUIToolkit
