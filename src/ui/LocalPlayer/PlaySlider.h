#pragma once

#include "platform/toolkit/RankSlider.h"

// The speeds from 1/8 to 8 as the ranks 0 to 6. It tells every move as a direction and a number of steps.
class CPlaySlider : public SentrelGUIToolkit::CRankSlider {
    Q_OBJECT

public:
    static constexpr int NormalRank = 3;
    static constexpr int LastRank = 6;

    explicit CPlaySlider(QWidget* parent);

    void ResetRank(); // to normal speed, without a signal

signals:
    void SignalSlow(int rank, int steps);
    void SignalFast(int rank, int steps);

private:
    void OnValueChanged(int rank);

    int m_toldRank = NormalRank;
};
