#pragma once

#include <QTimer>
#include <QToolButton>

class QFrame;
class QSlider;

namespace SentrelGUIToolkit {

// A click asks to switch the sound over. While it is on, a slider stands above the button under the pointer; the wheel
// and the keys Up and Down move it too. The volume goes from 0 to 65535.
class CVolumeButton : public QToolButton {
    Q_OBJECT

public:
    explicit CVolumeButton(QWidget* parent = nullptr);

    // These three change the look only.
    void OpenSound();
    void CloseSound();
    void SetVolume(unsigned short volume);

signals:
    void SignalSoundOpened(bool open);
    void SignalVolumeValueChanged(int volume);

protected:
    void enterEvent(QEnterEvent* event) override;
    void hideEvent(QHideEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;

private:
    void ShowSlider();
    void HideSlider();
    void Step(bool louder);

    QFrame* const m_popup;
    QSlider* const m_slider;
    QTimer m_linger;
    bool m_isOpen = false;
};

} // namespace SentrelGUIToolkit
