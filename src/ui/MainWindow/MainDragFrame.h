#pragma once

#include "ui/Base/BaseDragFrame.h"

namespace Sentrel {

// The content of the main window.
class CMainDragFrame : public CBaseDragFrame {
    Q_OBJECT

public:
    explicit CMainDragFrame(QWidget* parent);
};

} // namespace Sentrel
