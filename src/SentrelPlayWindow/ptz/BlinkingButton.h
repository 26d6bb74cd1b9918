#pragma once

#include <QPushButton>
#include <QTimer>

// The button of something that is on or off. While it is on, its two pictures take turns.
class CBlinkingButton : public QPushButton {
    Q_OBJECT

public:
    explicit CBlinkingButton(QWidget* parent);

    void SetIcons(const QIcon& off, const QIcon& on);
    void SetBlinking(bool blinks) { m_blinks = blinks; } // without it the picture for "on" stays
    void SetOn(bool on);

private:
    void ShowPhase(bool on);

    QIcon m_offIcon;
    QIcon m_onIcon;
    QTimer m_timer;
    bool m_blinks = true;
    bool m_showsOn = false;
};
