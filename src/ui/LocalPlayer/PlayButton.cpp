#include "ui/LocalPlayer/PlayButton.h"

#include "platform/toolkit/Windows.h"
#include "ui/LocalPlayer/PlaySlider.h"
#include "ui/LocalPlayer/SliderFrame.h"

CPlayButton::CPlayButton(QWidget* parent)
    : QToolButton(parent)
    , m_sliderFrame(new CSliderFrame(this))
{
    connect(this, &QToolButton::pressed, this, &CPlayButton::OnPressed);
    connect(m_sliderFrame, &CSliderFrame::SignalSlow, this, &CPlayButton::OnSlow);
    connect(m_sliderFrame, &CSliderFrame::SignalFast, this, &CPlayButton::OnFast);
    connect(m_sliderFrame, &CSliderFrame::SignalNormal, this, &CPlayButton::OnNormal);
}

QString CPlayButton::RankText(int rank)
{
    if (rank < 0 || rank > CPlaySlider::LastRank)
        return {};
    const int step = rank - CPlaySlider::NormalRank;
    return QString(step < 0 ? "1/%1x" : "%1x").arg(1 << std::abs(step));
}

void CPlayButton::PopupSliderFrame()
{
    const QSize size = m_sliderFrame->size();
    const QPoint above = mapToGlobal(QPoint((width() - size.width()) / 2, -size.height()));
    m_sliderFrame->move(SentrelGUIToolkit::GetAvailableGeometry({above, size}, this).topLeft());
    m_sliderFrame->show();
}

void CPlayButton::HideSliderFrame()
{
    m_sliderFrame->hide();
}

void CPlayButton::ResetSpeed()
{
    m_sliderFrame->Reset();
}

void CPlayButton::OnPressed()
{
    // The button hears neither of the release nor of the pointer's leaving: both go to the pop-up.
    setDown(false);
    setAttribute(Qt::WA_UnderMouse, false);
    if (m_sliderFrame->isVisible())
        HideSliderFrame();
    else
        PopupSliderFrame();
}

void CPlayButton::OnSlow(int rank, int steps)
{
    setText(RankText(rank));
    emit SignalSlow(steps);
}

void CPlayButton::OnFast(int rank, int steps)
{
    setText(RankText(rank));
    emit SignalFast(steps);
}

void CPlayButton::OnNormal()
{
    setText(RankText(CPlaySlider::NormalRank));
}
