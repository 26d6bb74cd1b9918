#pragma once

#include "api/ViewElement.h"

#include <QPushButton>

namespace Sentrel {

// A page on the control panel: picture, title and what it is for.
class CPageButton : public QPushButton {
    Q_OBJECT

public:
    explicit CPageButton(const ViewElementStruct& page);

protected:
    void keyPressEvent(QKeyEvent* event) override;
};

} // namespace Sentrel
