#pragma once

#include <QObject>
#include <QPointer>

class QMouseEvent;
class QWidget;

namespace SentrelGUIToolkit {

// The bool property of a push button that makes small steps, so that each of two quick clicks is meant. Tool buttons
// take them without it.
inline constexpr char QuickClicksProperty[] = "quickClicks";

// While it lives, the second click of a double click belongs to the first in the whole program: it presses no push
// button again, and it never reaches what the first click has brought under the pointer.
class CSecondClick : public QObject {
    Q_OBJECT

public:
    CSecondClick();

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    bool IsMeantFor(const QWidget& widget, const QMouseEvent& second) const;

    QPointer<QWidget> m_pressed;
    quint64 m_pressTime = 0;
    bool m_isDropped = false; // the click that is under way
};

} // namespace SentrelGUIToolkit
