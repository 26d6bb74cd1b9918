#pragma once

#include "ui/Base/BaseDragFrame.h"

namespace Sentrel {

// A further window. It deletes itself when its last tab has gone.
class CAuxiliaryDragFrame : public CBaseDragFrame {
    Q_OBJECT

public:
    CAuxiliaryDragFrame();

protected:
    void closeEvent(QCloseEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void OnTabsChanged() override;
};

} // namespace Sentrel
