#include "ui/EventDetections/AudioShowWidget.h"

#include <QPainter>

namespace {

constexpr int MaxValues = 60;
constexpr QColor Background(104, 110, 122);
constexpr QColor LoudBar(0xFD, 0x9F, 0x21);
constexpr QColor QuietBar(0x23, 0x25, 0x22);

} // namespace

CAudioShowWidget::CAudioShowWidget(QWidget* parent)
    : QWidget(parent)
{
    SetChartSize(480, 200);
}

void CAudioShowWidget::SetValue(int percent)
{
    if (percent >= 0 && percent <= 100)
        AppendValue(float(percent) / 100);
}

void CAudioShowWidget::AppendValue(float fraction)
{
    if (m_values.size() == MaxValues)
        m_values.removeFirst();
    m_values.append(fraction);
    update();
}

void CAudioShowWidget::ClearValues()
{
    m_values.clear();
    update();
}

void CAudioShowWidget::SetThreshold(float fraction)
{
    if (fraction >= 0 && fraction <= 1)
        m_threshold = fraction;
    update();
}

void CAudioShowWidget::SetThresholdVisible(bool isVisible)
{
    m_showsThreshold = isVisible;
    update();
}

void CAudioShowWidget::SetChartSize(int width, int height)
{
    setFixedSize(width, height);
}

void CAudioShowWidget::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.fillRect(rect(), Background);

    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(Qt::black, 1, Qt::SolidLine, Qt::RoundCap, Qt::MiterJoin));
    const int barWidth = width() / MaxValues;
    for (int left = width() - barWidth; const float value : std::as_const(m_values)) {
        const int barHeight = int(float(height()) * value);
        painter.setBrush(value >= m_threshold ? LoudBar : QuietBar);
        painter.drawRect(QRectF(left, height() - barHeight, barWidth, barHeight));
        left -= barWidth;
    }

    if (!m_showsThreshold)
        return;
    painter.setRenderHint(QPainter::Antialiasing, false);
    painter.setPen(QPen(Qt::red, 1, Qt::SolidLine, Qt::RoundCap, Qt::MiterJoin));
    const int y = int(float(height()) - float(height()) * m_threshold);
    painter.drawLine(0, y, width(), y);
}
