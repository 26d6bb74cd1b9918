/*
 * The button reports what the user wants and leaves the decision to its owner: a click emits the
 * wish, and the look changes when OpenSound() or CloseSound() is called in answer. Pointer, wheel
 * and keys all lead to ShowSlider(), which places the popup and starts a timer that hides it once
 * the pointer has gone. Volume changes by the user are emitted from the slider, those by
 * SetVolume() are not.
 */
#include "platform/toolkit/VolumeButton.h"

#include "platform/toolkit/Icons.h"
#include "platform/toolkit/Slider.h"
#include "platform/toolkit/Windows.h"

#include <QFrame>
#include <QKeyEvent>
#include <QLayout>

namespace SentrelGUIToolkit {

static constexpr int Loudest = 65535;
// A step is 65535 / 16 = 4095, so sixteen steps from 0 reach 65520 and one more stops at 65535.
static constexpr int VolumeSteps = 16;
static constexpr QSize PopupSize(30, 110);
static constexpr std::chrono::milliseconds LingerTime(700);

// A window like a tip takes neither the keyboard nor the clicks that are meant for the button.
CVolumeButton::CVolumeButton(QWidget* parent)
    : QToolButton(parent)
    , m_popup(new QFrame(this, Qt::ToolTip))
    , m_slider(new CSlider(m_popup))
{
    m_popup->setObjectName("m_pVolumeFrame");
    m_popup->setFixedSize(PopupSize);
    auto* column = new QVBoxLayout(m_popup);
    column->setContentsMargins(4, 8, 4, 8);
    column->addWidget(m_slider, 0, Qt::AlignHCenter);
    m_slider->setFocusPolicy(Qt::NoFocus); // nor could it have the focus there
    m_slider->setOrientation(Qt::Vertical);
    m_slider->setRange(0, Loudest);
    m_slider->setSingleStep(Loudest / VolumeSteps);
    m_slider->setPageStep(Loudest / VolumeSteps);
    CloseSound();

    connect(m_slider, &QSlider::valueChanged, this, &CVolumeButton::SignalVolumeValueChanged);
    // m_isOpen stays as it is here; if the owner can't switch the sound, the button still shows
    // the truth.
    connect(this, &QToolButton::clicked, this, [this] { emit SignalSoundOpened(!m_isOpen); });
    // The timer repeats, so the popup is looked at every 700 ms. A drag may leave the popup with
    // the mouse button down, and must not lose its slider.
    connect(&m_linger, &QTimer::timeout, this, [this] {
        if (!underMouse() && !m_popup->underMouse() && !m_slider->isSliderDown())
            HideSlider();
    });
}

void CVolumeButton::OpenSound()
{
    m_isOpen = true;
    setIcon(GetIcon(":/Sentrel/Volume/Images/Public/Control/Volume/OpenSound.png"));
    ShowSlider();
}

void CVolumeButton::CloseSound()
{
    m_isOpen = false;
    setIcon(GetIcon(":/Sentrel/Volume/Images/Public/Control/Volume/CloseSound.png"));
    HideSlider();
}

void CVolumeButton::SetVolume(unsigned short volume)
{
    // Otherwise a volume that came from outside would be sent back as the user's choice.
    const QSignalBlocker quiet(m_slider);
    m_slider->setValue(volume);
}

void CVolumeButton::ShowSlider()
{
    // The sound may be switched on before the button is on the screen, when there is no place to
    // stand above.
    if (!m_isOpen || !isVisible())
        return;
    // Centred, with its lower edge on the button's top: a button 40 wide puts it 5 to the right.
    const QPoint above = mapToGlobal(QPoint((width() - PopupSize.width()) / 2, -PopupSize.height()));
    m_popup->move(GetAvailableGeometry({above, PopupSize}, this).topLeft());
    m_popup->show();
    m_linger.start(LingerTime);
}

void CVolumeButton::HideSlider()
{
    m_linger.stop();
    m_popup->hide();
}

void CVolumeButton::Step(bool louder)
{
    // Acts like the user's own step, so the new value is emitted; the slider keeps it within its
    // range.
    m_slider->triggerAction(louder ? QSlider::SliderSingleStepAdd : QSlider::SliderSingleStepSub);
    ShowSlider();
}

void CVolumeButton::enterEvent(QEnterEvent* event)
{
    QToolButton::enterEvent(event);
    ShowSlider();
}

// The popup is a window of its own and would stay behind on the screen.
void CVolumeButton::hideEvent(QHideEvent* event)
{
    QToolButton::hideEvent(event);
    HideSlider();
}

void CVolumeButton::keyPressEvent(QKeyEvent* event)
{
    if (m_isOpen && (event->key() == Qt::Key_Up || event->key() == Qt::Key_Down))
        Step(event->key() == Qt::Key_Up);
    else
        QToolButton::keyPressEvent(event);
}

void CVolumeButton::wheelEvent(QWheelEvent* event)
{
    // A sideways wheel has y 0 and goes to the base. Each event is one step, however far the wheel
    // turned.
    if (m_isOpen && event->angleDelta().y() != 0)
        Step(event->angleDelta().y() > 0);
    else
        QToolButton::wheelEvent(event);
}

} // namespace SentrelGUIToolkit
