#pragma once

#include <QToolButton>

class CSliderFrame;

// Shows the speed of the player, and opens the slider that changes it.
class CPlayButton : public QToolButton {
    Q_OBJECT

public:
    explicit CPlayButton(QWidget* parent);

    // "1/8x" to "8x"; empty for what is no rank of CPlaySlider.
    static QString RankText(int rank);

    void PopupSliderFrame();
    void HideSliderFrame();
    void ResetSpeed(); // to "1x", without a signal

signals:
    void SignalSlow(int steps);
    void SignalFast(int steps);

private:
    void OnPressed();
    void OnSlow(int rank, int steps);
    void OnFast(int rank, int steps);
    void OnNormal();

    CSliderFrame* const m_sliderFrame;
};
