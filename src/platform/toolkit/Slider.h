#pragma once

#include "platform/toolkit/PageWheel.h"

#include <QSlider>

namespace SentrelGUIToolkit {

// A click on the groove jumps there.
class CSlider : public CPageWheel<QSlider> {
    Q_OBJECT

public:
    explicit CSlider(QWidget* parent = nullptr);

    // While on, the value is the slider's tip and shows while the handle is dragged.
    void SetToolTipVisible(bool on);

signals:
    // The operator has let go, or has made a step with key or wheel.
    void SignalValueChangedReleased(int value);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;

private:
    QRect GetPartRect(int subControl) const;
    int GetValueAt(const QPoint& point) const;
    void ShowValue();
    void TellStep(int before);

    bool m_isToolTipVisible = false;
};

} // namespace SentrelGUIToolkit
