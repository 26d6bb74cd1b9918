/*
 * A label that reports left clicks and double clicks.
 */
#pragma once

#include <QLabel>

namespace SentrelGUIToolkit {

class CLabel : public QLabel {
    Q_OBJECT

public:
    using QLabel::QLabel;

signals:
    void SignalMouseClicked();
    void SignalDoubleClicked();

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;

private:
    // Set by a left press, cleared by the next release of whichever button.
    bool m_isPressed = false;
};

} // namespace SentrelGUIToolkit
