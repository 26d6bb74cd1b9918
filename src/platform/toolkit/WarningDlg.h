#pragma once

#include "platform/toolkit/BaseDialog.h"

namespace SentrelGUIToolkit {

// Modal questions and notices. Texts may have several lines and are shown as they are, markup included.
class CWarningDlg : public CBaseDialog {
    Q_OBJECT

public:
    // The button that has the focus when a question opens, and that Return presses.
    enum OpensOn {
        OpensOnNo, // yes deletes, replaces, stops or restarts something
        OpensOnYes, // yes loses nothing: "... do you want to save?"
    };

    // 1 for yes, 0 for every other way out.
    static int CheckMessageInfo(
        const QString& title, const QString& text, QWidget* parent, OpensOn opensOn = OpensOnNo);
    static void ShowMessageInfo(const QString& title, const QString& text, QWidget* parent);

private:
    CWarningDlg(const QString& title, const QString& text, bool isQuestion, QWidget* parent);
};

} // namespace SentrelGUIToolkit
