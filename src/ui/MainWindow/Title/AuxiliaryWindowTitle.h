/*
 * Title bar that lays out only the logo and the button bar.
 */
#pragma once

#include "ui/MainWindow/Title/WindowTitle.h"

namespace Sentrel {

class CAuxiliaryWindowTitle : public CWindowTitle {
    Q_OBJECT

public:
    explicit CAuxiliaryWindowTitle(QWidget* parent);
};

} // namespace Sentrel
