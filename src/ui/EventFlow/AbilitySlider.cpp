/*
 * Offers a byte setting as a horizontal slider bounded by the device's ability range.
 */
#include "ui/EventFlow/AbilitySlider.h"

static int ToByte(unsigned bound)
{
    return int(std::min(bound, unsigned(UINT8_MAX)));
}

CAbilitySlider::CAbilitySlider(QWidget* parent)
    : CSlider(parent)
{
    setOrientation(Qt::Horizontal);
}

void CAbilitySlider::Show(std::uint8_t value, const CapabilitySet::RangeElement& range, QWidget& caption)
{
    caption.setVisible(range.valid);
    setVisible(range.valid);
    SetToolTipVisible(range.valid);
    setRange(ToByte(range.min), ToByte(range.max));
    setValue(value);
}

void CAbilitySlider::Collect(std::uint8_t& value) const
{
    // In a range of 0 to 100 a stored 150 shows as 100, and stays 150 while the slider is at 100.
    if (!isHidden() && this->value() != std::clamp<int>(value, minimum(), maximum()))
        value = std::uint8_t(this->value());
}
