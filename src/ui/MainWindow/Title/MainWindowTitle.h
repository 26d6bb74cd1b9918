#pragma once

#include "ui/MainWindow/Title/WindowTitle.h"

namespace Sentrel {

// Adds menus, signed-in user, the system's load and the clock. The layout arranges them; it is loaded before.
class CMainWindowTitle : public CWindowTitle {
    Q_OBJECT

public:
    explicit CMainWindowTitle(QWidget* parent);

private:
    void CreateMenus();
    void CreateWidgets();
};

} // namespace Sentrel
