#pragma once

#include "CapabilitySet/Elements.h"
#include "platform/toolkit/Slider.h"

// For a value that is offered only when the device tells its range.
class CAbilitySlider : public SentrelGUIToolkit::CSlider {
    Q_OBJECT

public:
    explicit CAbilitySlider(QWidget* parent = nullptr);

    // Without a range the slider and its caption are hidden.
    void Show(std::uint8_t value, const CapabilitySet::RangeElement& range, QWidget& caption);
    // A value outside the range stays until the slider is moved.
    void Collect(std::uint8_t& value) const;
};
