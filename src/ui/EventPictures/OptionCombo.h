#pragma once

#include "CapabilitySet/Elements.h"

#include <QComboBox>

#include <initializer_list>

struct ComboOption {
    const char* word; // of a device's capability
    QString text;
    int data;
};

// The options that the device names, in its order. None is current when none has that data.
inline void FillCombo(QComboBox& combo, const CapabilitySet::OptElement<std::string>& offer,
    std::initializer_list<ComboOption> known, int current)
{
    combo.clear();
    for (const std::string& word : offer.options) {
        for (const ComboOption& option : known) {
            if (word == option.word)
                combo.addItem(option.text, option.data);
        }
    }
    combo.setCurrentIndex(combo.findData(current));
}
