#pragma once

#include "platform/toolkit/BaseDialog.h"

class QLineEdit;

namespace SentrelGUIToolkit {

// Asks for the name of one moment of a recording.
class CTagEditDialog : public CBaseDialog {
    Q_OBJECT

public:
    explicit CTagEditDialog(QWidget* parent);

    void SetTagTime(const QString& time);
    void SetInputText(const QString& name);

signals:
    // On confirm, with the time as it was given. The name is not empty.
    void SignalSaveInput(const QString& time, const QString& name);

private:
    void OnConfirm();

    QLabel* m_time;
    QLineEdit* m_name;
};

} // namespace SentrelGUIToolkit
