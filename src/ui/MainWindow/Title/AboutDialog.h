#pragma once

#include "platform/toolkit/BaseDialog.h"

// Name, version and maker. A double click on the logo switches the device SDK's own log on and off.
class CAboutDialog : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CAboutDialog(QWidget* parent);

private:
    void OnDoubleClickedAboutLogo();

    bool m_sdkLog = false;
};
