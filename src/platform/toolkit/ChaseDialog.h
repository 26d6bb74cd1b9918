#pragma once

#include "platform/toolkit/BaseDialog.h"

#include <optional>

class QEventLoop;

namespace SentrelGUIToolkit {

// A modal dialog that waits for work on another thread. Only the two slots end exec(), since callers keep the
// records of the work on their stack: no Escape, no closing, no hiding. One dialog waits once.
class ChaseDialog : public CBaseDialog {
    Q_OBJECT

public:
    // The animation is not drawn: a progress bar tells that the work goes on.
    ChaseDialog(QWidget* parent, const QString& animation, const QString& text, bool cancel);

    int exec() override;
    void done(int result) override;
    void setVisible(bool visible) override;

public slots:
    void OnStopChaseByAccept();
    void OnImmediatelyStopChase();

signals:
    void SignalCancel();

private:
    void Stop(int result);
    void Appear();
    void ReturnKeyboard();

    std::optional<int> m_stopped;
    QEventLoop* m_loop = nullptr;
};

} // namespace SentrelGUIToolkit
