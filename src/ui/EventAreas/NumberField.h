#pragma once

#include "CapabilitySet/Elements.h"
#include "platform/toolkit/Validators.h"

#include <cstdint>

class QLineEdit;
class QSlider;

// Validates a field with a number, and keeps its slider in step. What is typed is brought into the range, and an
// emptied field keeps its number. A number that was shown outside the range stays until it is changed.
class CNumberField : public SentrelGUIToolkit::CIntValidator {
    Q_OBJECT

public:
    explicit CNumberField(QLineEdit* field, QSlider* slider = nullptr); // the field is the parent

    void SetRange(int lowest, int highest);
    // What a device offers, as far as its record can hold it. Without an offer the range stays as it is.
    void SetRange(const CapabilitySet::RangeElement& offer, unsigned limit = UINT8_MAX);
    void Show(int number);
    void Clear();
    int GetNumber() const; // also while it is still being typed

    void fixup(QString& text) const override;

signals:
    void SignalEdited(int number); // by the operator, and with each key: no way to save may miss it

private:
    void MoveSlider();

    QLineEdit* const m_field;
    QSlider* const m_slider;
    int m_number = 0; // without what is being typed
};
