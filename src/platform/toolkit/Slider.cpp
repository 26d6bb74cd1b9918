/*
 * A slider whose handle jumps to a click and can be dragged on from there. Changes of the value
 * feed the tool tip, while SignalValueChangedReleased reports settled values: after a release, or
 * after a key or wheel step that changed something. All geometry is asked from the style, so
 * clicks follow whatever the skin draws.
 */
#include "platform/toolkit/Slider.h"

#include "platform/toolkit/ToolTip.h"

#include <QMouseEvent>
#include <QStyleOptionSlider>

namespace SentrelGUIToolkit {

CSlider::CSlider(QWidget* parent)
    : CPageWheel(Qt::Horizontal, parent)
{
    // With tracking off, value() still lags behind at this moment; sliderPosition() is already
    // where the handle was let go.
    connect(this, &QSlider::sliderReleased, this, [this] { emit SignalValueChangedReleased(sliderPosition()); });
    connect(this, &QSlider::valueChanged, this, &CSlider::ShowValue);
}

void CSlider::SetToolTipVisible(bool on)
{
    m_isToolTipVisible = on;
    // Removes the last number when switched off; when switched on, ShowValue fills it in again.
    setToolTip({});
    ShowValue();
}

void CSlider::mousePressEvent(QMouseEvent* event)
{
    const QPoint point = event->position().toPoint();
    if (event->button() != Qt::LeftButton || GetPartRect(QStyle::SC_SliderHandle).contains(point))
        return QSlider::mousePressEvent(event);
    // The handle comes to the pointer and is held from there on, also when it stands on a step beside the pointer.
    setSliderPosition(GetValueAt(point));
    // Asked again after the move. QSlider starts a drag only for a press on the handle, so it is
    // given one at the handle's centre instead of the real point, which may lie beside it.
    const QPointF handle = GetPartRect(QStyle::SC_SliderHandle).center();
    QMouseEvent press(event->type(), handle, mapToGlobal(handle), event->button(), event->buttons(), {});
    QSlider::mousePressEvent(&press);
}

void CSlider::keyPressEvent(QKeyEvent* event)
{
    const int before = value();
    QSlider::keyPressEvent(event);
    TellStep(before);
}

void CSlider::wheelEvent(QWheelEvent* event)
{
    const int before = value();
    CPageWheel::wheelEvent(event);
    TellStep(before);
}

void CSlider::TellStep(int before)
{
    // A key at the end of the range, or one that the slider does not use, leaves the value alone
    // and is not reported.
    if (value() != before)
        emit SignalValueChangedReleased(value());
}

QRect CSlider::GetPartRect(int subControl) const
{
    QStyleOptionSlider option;
    initStyleOption(&option);
    return style()->subControlRect(QStyle::CC_Slider, &option, QStyle::SubControl(subControl), this);
}

int CSlider::GetValueAt(const QPoint& point) const
{
    QStyleOptionSlider option;
    initStyleOption(&option);
    const QRect groove = GetPartRect(QStyle::SC_SliderGroove);
    const QRect handle = GetPartRect(QStyle::SC_SliderHandle);
    // Takes off half a handle, so that its centre lands on the pointer. With a groove from 0 to
    // 109, a handle 10 wide and a range of 0 to 100, a click at 55 gives 55 - 4 = 51 of a span of
    // 100: value 51.
    const QPoint offset = point - groove.topLeft() - handle.center() + handle.topLeft();
    const QSize span = groove.size() - handle.size();
    const bool isHorizontal = orientation() == Qt::Horizontal;
    // Positions before the start or past the span give the ends of the range.
    return QStyle::sliderValueFromPosition(minimum(), maximum(), isHorizontal ? offset.x() : offset.y(),
        isHorizontal ? span.width() : span.height(), option.upsideDown);
}

void CSlider::ShowValue()
{
    if (!m_isToolTipVisible)
        return;
    setToolTip(QString::number(value()));
    if (isSliderDown())
        CToolTip::ShowHint(mapToGlobal(GetPartRect(QStyle::SC_SliderHandle).center()), toolTip(), this);
}

} // namespace SentrelGUIToolkit
