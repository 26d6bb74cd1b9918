#include "ui/LocalPlayer/PlaySlider.h"

CPlaySlider::CPlaySlider(QWidget* parent)
    : CRankSlider(parent)
{
    setRange(0, LastRank);
    setPageStep(1);
    SetTickStrings({"1/8", "1/4", "1/2", "1", "2", "4", "8"});
    connect(this, &CRankSlider::SignalRankChanged, this, &CPlaySlider::OnValueChanged);
    ResetRank();
}

void CPlaySlider::ResetRank()
{
    m_toldRank = NormalRank;
    OnSetRankValue(NormalRank);
}

void CPlaySlider::OnValueChanged(int rank)
{
    const int before = std::exchange(m_toldRank, rank);
    if (rank < before)
        emit SignalSlow(rank, before - rank);
    else if (rank > before)
        emit SignalFast(rank, rank - before);
}
