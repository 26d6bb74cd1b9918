/*
 * Swaps the two icons every 500 ms while the button is on, starting with the picture for "on".
 */
#include "SentrelPlayWindow/ptz/BlinkingButton.h"

using namespace std::chrono_literals;

CBlinkingButton::CBlinkingButton(QWidget* parent)
    : QPushButton(parent)
{
    setCheckable(true);
    m_timer.setInterval(500ms);
    connect(&m_timer, &QTimer::timeout, this, [this] { ShowPhase(!m_showsOn); });
}

void CBlinkingButton::SetIcons(const QIcon& off, const QIcon& on)
{
    m_offIcon = off;
    m_onIcon = on;
    ShowPhase(m_showsOn);
}

void CBlinkingButton::SetOn(bool on)
{
    setChecked(on);
    ShowPhase(on);
    // The blinking setting is read only here, so a change of it takes effect with the next SetOn.
    if (on && m_blinks)
        m_timer.start();
    else
        m_timer.stop();
}

void CBlinkingButton::ShowPhase(bool on)
{
    m_showsOn = on;
    setIcon(on ? m_onIcon : m_offIcon);
}
