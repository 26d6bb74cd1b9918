#pragma once

#include "platform/toolkit/BaseDialog.h"

namespace SentrelGUIToolkit {

// Modal questions and notices. Texts may have several lines and are shown as they are, markup included.
class CWarningDlg : public CBaseDialog {
    Q_OBJECT

public:
    // 1 for yes, 0 for every other way out.
    static int CheckMessageInfo(const QString& title, const QString& text, QWidget* parent);
    static void ShowMessageInfo(const QString& title, const QString& text, QWidget* parent);

private:
    CWarningDlg(const QString& title, const QString& text, bool isQuestion, QWidget* parent);
};

} // namespace SentrelGUIToolkit
