#include "ui/LocalPlayer/SliderFrame.h"

#include "ui_SliderFrame.h"

#include <QMouseEvent>

CSliderFrame::CSliderFrame(QWidget* parent)
    : QFrame(parent, Qt::Popup)
{
    Ui::CSliderFrame form;
    form.setupUi(this);
    m_slider = form.pSlider;
    setAttribute(Qt::WA_WindowPropagation);
    m_slider->setFocus();
    connect(m_slider, &CPlaySlider::SignalSlow, this, &CSliderFrame::SignalSlow);
    connect(m_slider, &CPlaySlider::SignalFast, this, &CSliderFrame::SignalFast);
}

void CSliderFrame::Reset()
{
    m_slider->ResetRank();
    emit SignalNormal();
}

void CSliderFrame::leaveEvent(QEvent* event)
{
    hide();
    QFrame::leaveEvent(event);
}

// A press on the button closes the pop-up, and must not open it again.
void CSliderFrame::mousePressEvent(QMouseEvent* event)
{
    const QWidget* button = parentWidget();
    if (button && button->rect().contains(button->mapFromGlobal(event->globalPosition().toPoint())))
        setAttribute(Qt::WA_NoMouseReplay);
    QFrame::mousePressEvent(event);
}
