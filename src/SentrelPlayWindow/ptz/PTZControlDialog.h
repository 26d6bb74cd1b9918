#pragma once

#include "platform/toolkit/BaseDialog.h"

class CPTZControlWnd;

// A PTZ panel that floats above the other windows. Closing takes its camera away and hides it; it can be shown again.
// For plug-ins; the client itself has no use for it.
class CPTZControlDialog : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CPTZControlDialog(QWidget* parent);

    CPTZControlWnd* GetPanel() const { return m_panel; }

public slots:
    void OnClickedCloseBtn();
    void reject() override { OnClickedCloseBtn(); } // the close button, Escape and the window manager

private:
    CPTZControlWnd* const m_panel;
};
