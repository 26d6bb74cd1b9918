#pragma once

#include "platform/toolkit/Slider.h"

namespace SentrelGUIToolkit {

// A slider with named ticks, the ranks, which count from 0. The names stand below it, or to its right.
class CRankSlider : public CSlider {
    Q_OBJECT

public:
    explicit CRankSlider(QWidget* parent = nullptr);

    // Spread evenly over the range; every value between them is allowed.
    void SetTickStrings(const QStringList& names);

public slots:
    void OnSetRankValue(int rank);

signals:
    // Another tick is the nearest, whoever has moved the handle.
    void SignalRankChanged(int rank);

protected:
    void sliderChange(SliderChange change) override;
    void paintEvent(QPaintEvent* event) override;

private:
    int GetValueOf(int rank) const;
    void FollowValue();

    QStringList m_names;
    int m_rank = 0;
};

} // namespace SentrelGUIToolkit
