#pragma once

#include "platform/toolkit/UserData.h"

#include <QAction>

class QToolButton;

namespace SentrelGUIToolkit {

// A menu entry that carries values by role, and that a tool button can stand for.
class CAction : public QAction, public CUserDataInterface {
    Q_OBJECT

public:
    using QAction::QAction;

    // The button follows the entry's icon, tip, enabled and visible state, and a click triggers the entry. Who wants
    // the button out of sight hides its parent, as CPlayWndToolBar does.
    void SetLinkButton(QToolButton* button);
};

} // namespace SentrelGUIToolkit
