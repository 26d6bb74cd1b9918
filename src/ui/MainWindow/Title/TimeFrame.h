#pragma once

#include <QFrame>

class QLabel;

// A text in the title bar that follows the time or the signed-in user.
class CTimeFrame : public QFrame {
    Q_OBJECT

public:
    enum Mode { Clock = 0, User = 1 };

    explicit CTimeFrame(QWidget* parent);

    void SetMode(int mode);

protected:
    void enterEvent(QEnterEvent* event) override;

private:
    void Update();

    QLabel* m_label;
    int m_mode = Clock;
};
