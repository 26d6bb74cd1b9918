#include "ui/MainWindow/Title/SystemStatusWidget.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QPainter>
#include <QTimer>

namespace {

constexpr int Period = 2000;
constexpr int GaugeSize = 16;

} // namespace

CSystemStatusWidget::CSystemStatusWidget(QWidget* parent, bool pictures)
    : QWidget(parent)
    , m_pictures(pictures)
{
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins(8, 0, 8, 0);
    row->setSpacing(12);
    for (QLabel*& label : m_labels) {
        label = new QLabel(this);
        row->addWidget(label);
    }
    auto* timer = new QTimer(this);
    connect(timer, &QTimer::timeout, this, &CSystemStatusWidget::Update);
    timer->start(Period);
    Update();
}

void CSystemStatusWidget::Update()
{
    const CSystemLoad::Load load = m_load.Read(m_sinceUpdate.isValid() ? m_sinceUpdate.elapsed() : 0);
    m_sinceUpdate.start();
    Show(*m_labels[0], tr("Network:"), load.Network);
    Show(*m_labels[1], tr("CPU:"), load.Processor);
    Show(*m_labels[2], tr("Memory:"), load.Memory);
}

void CSystemStatusWidget::Show(QLabel& label, const QString& name, int percent)
{
    const auto text = [&](int value) { return QString("%1 %2%").arg(name).arg(value); };
    if (m_pictures) {
        label.setPixmap(PaintGauge(percent));
        label.setToolTip(text(percent));
        return;
    }
    label.setMinimumWidth(label.fontMetrics().horizontalAdvance(text(100))); // the neighbours stay where they are
    label.setText(text(percent));
}

QPixmap CSystemStatusWidget::PaintGauge(int percent) const
{
    QPixmap gauge(QSize(GaugeSize, GaugeSize) * devicePixelRatio());
    gauge.setDevicePixelRatio(devicePixelRatio());
    gauge.fill(Qt::transparent);
    QPainter painter(&gauge);
    painter.setRenderHint(QPainter::Antialiasing);
    const QRectF ring(2, 2, GaugeSize - 4, GaugeSize - 4);
    const int top = 90 * 16;
    painter.setPen(QPen(palette().color(QPalette::Midlight), 3));
    painter.drawEllipse(ring);
    painter.setPen(QPen(palette().color(QPalette::Link), 3, Qt::SolidLine, Qt::FlatCap));
    painter.drawArc(ring, top, -percent * 360 * 16 / 100);
    return gauge;
}
