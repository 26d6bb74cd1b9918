/*
 * Ties a line edit to a range and, if there is one, to a slider. m_number is the number shown
 * last, while GetNumber also takes in what is being typed; when editing ends, Show makes that the
 * number. MoveSlider blocks the slider's signals, so that its own changes are not reported as
 * edits.
 */
#include "ui/EventAreas/NumberField.h"

#include <QLineEdit>
#include <QSlider>

#include <algorithm>

CNumberField::CNumberField(QLineEdit* field, QSlider* slider)
    : CIntValidator(0, UINT8_MAX, field)
    , m_field(field)
    , m_slider(slider)
{
    field->setValidator(this);
    connect(field, &QLineEdit::textEdited, this, [this] {
        MoveSlider();
        emit SignalEdited(GetNumber());
    });
    connect(field, &QLineEdit::editingFinished, this, [this] { Show(GetNumber()); });
    if (slider) {
        connect(slider, &QSlider::valueChanged, this, [this](int number) {
            Show(number);
            emit SignalEdited(number);
        });
    }
}

void CNumberField::SetRange(int lowest, int highest)
{
    setRange(lowest, std::max(lowest, highest));
    MoveSlider();
}

void CNumberField::SetRange(const CapabilitySet::RangeElement& offer, unsigned limit)
{
    // Cut to the limit while still unsigned, so a huge maximum does not turn negative as an int.
    if (offer.valid)
        SetRange(int(std::min(offer.min, limit)), int(std::min(offer.max, limit)));
}

void CNumberField::Show(int number)
{
    m_number = number;
    m_field->setText(QString::number(number));
    MoveSlider();
}

void CNumberField::Clear()
{
    Show(0);
    m_field->clear();
}

int CNumberField::GetNumber() const
{
    bool isNumber = false;
    const int typed = m_field->text().toInt(&isNumber);
    // With a range of 1 to 100 and 120 shown, 120 stays, typing 130 gives 100, and an empty field
    // gives 120.
    return isNumber && typed != m_number ? std::clamp(typed, bottom(), top()) : m_number;
}

void CNumberField::fixup(QString& text) const
{
    text = QString::number(GetNumber());
}

void CNumberField::MoveSlider()
{
    if (!m_slider)
        return;
    const QSignalBlocker blocker(m_slider);
    m_slider->setRange(bottom(), top());
    m_slider->setValue(GetNumber());
}
