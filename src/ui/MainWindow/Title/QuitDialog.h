#pragma once

#include "platform/toolkit/BaseDialog.h"

namespace sentrel {

// The question before the client ends. exec() gives 1 for yes.
class CQuitDialog : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CQuitDialog(QWidget* parent);
};

} // namespace sentrel
