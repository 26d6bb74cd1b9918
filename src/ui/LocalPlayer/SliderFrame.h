#pragma once

#include <QFrame>

class CPlaySlider;

// The pop-up of the speed button, which is its parent.
class CSliderFrame : public QFrame {
    Q_OBJECT

public:
    explicit CSliderFrame(QWidget* parent);

    void Reset();

signals:
    void SignalSlow(int rank, int steps);
    void SignalFast(int rank, int steps);
    void SignalNormal();

protected:
    void leaveEvent(QEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;

private:
    CPlaySlider* m_slider;
};
