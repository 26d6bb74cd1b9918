/*
 * Ties the values of a slider to evenly spread ranks and draws their names beside it. Whoever
 * moves the handle, sliderChange leads to FollowValue, which works out the nearest rank and
 * signals it only if it is another one. OnSetRankValue therefore just sets the value.
 */
#include "platform/toolkit/RankSlider.h"

#include "platform/toolkit/Skin.h"

#include <QPainter>
#include <QStyleOptionSlider>

namespace SentrelGUIToolkit {

CRankSlider::CRankSlider(QWidget* parent)
    : CSlider(parent)
{
}

void CRankSlider::SetTickStrings(const QStringList& names)
{
    m_names = names;
    // Another number of names can change the nearest rank though the handle stays.
    FollowValue();
    update();
}

void CRankSlider::OnSetRankValue(int rank)
{
    setValue(GetValueOf(rank));
}

// With five names on a range of 0 to 100 there are 4 gaps, and rank 3 lies at 75. At least one gap
// is assumed, so a single name does not divide by zero.
int CRankSlider::GetValueOf(int rank) const
{
    const int gaps = std::max(int(m_names.size()) - 1, 1);
    return minimum() + qRound(double(maximum() - minimum()) * rank / gaps);
}

// The way back: with the same five names, value 60 gives 2.4 and so rank 2. An empty range is
// divided by 1.
void CRankSlider::FollowValue()
{
    const int gaps = std::max(int(m_names.size()) - 1, 0);
    const int rank = qRound(double(value() - minimum()) * gaps / std::max(maximum() - minimum(), 1));
    if (std::exchange(m_rank, rank) != rank)
        emit SignalRankChanged(rank);
}

void CRankSlider::sliderChange(SliderChange change)
{
    CSlider::sliderChange(change);
    if (change == SliderValueChange || change == SliderRangeChange)
        FollowValue();
}

// The skin's padding keeps the room for the names free.
void CRankSlider::paintEvent(QPaintEvent* event)
{
    constexpr int Gap = 4;
    CSlider::paintEvent(event);
    QPainter painter(this);
    QStyleOptionSlider option;
    initStyleOption(&option);
    for (int rank = 0; rank < m_names.size(); ++rank) {
        // The style tells where the handle would be at this rank, so each name lines up with it.
        option.sliderPosition = GetValueOf(rank);
        const QRect handle = style()->subControlRect(QStyle::CC_Slider, &option, QStyle::SC_SliderHandle, this);
        QRect place({}, fontMetrics().size(Qt::TextSingleLine, m_names[rank]));
        place.moveCenter(handle.center());
        if (orientation() == Qt::Horizontal)
            place.moveTop(handle.bottom() + 1);
        else
            place.moveLeft(handle.right() + Gap);
        place.moveLeft(std::max(0, std::min(place.left(), width() - place.width())));
        painter.setPen(GetSkinColour(!isEnabled() ? "dim" : rank == m_rank ? "text" : "caption"));
        painter.drawText(place, Qt::AlignCenter, m_names[rank]);
    }
}

} // namespace SentrelGUIToolkit
