#pragma once

#include <QWheelEvent>

#include <concepts>

namespace SentrelGUIToolkit {

// An entry field that leaves the wheel to the page around it until it has the focus: who scrolls the page changes
// nothing that comes under the pointer. Only a field that never takes the focus follows the wheel at once.
template <class Field> class CPageWheel : public Field {
public:
    template <class... Arguments>
        requires std::constructible_from<Field, Arguments...>
    explicit CPageWheel(Arguments&&... arguments)
        : Field(std::forward<Arguments>(arguments)...)
    {
        this->setFocusPolicy(Qt::StrongFocus); // Qt's also takes the focus by the wheel
    }

protected:
    void wheelEvent(QWheelEvent* event) override
    {
        if (this->hasFocus() || this->focusPolicy() == Qt::NoFocus)
            Field::wheelEvent(event);
        else
            event->ignore();
    }
};

} // namespace SentrelGUIToolkit
