#pragma once

#include "platform/toolkit/Menu.h"

namespace Sentrel {

// Opens the maintenance pages and the tool windows.
class CToolMenu : public SentrelGUIToolkit::CMenu {
    Q_OBJECT

public:
    explicit CToolMenu(QWidget* parent);

signals:
    // Passed on from the title bar, for tool windows with work to end.
    void SignalCloseApp();
};

} // namespace Sentrel
