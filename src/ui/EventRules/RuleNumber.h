#pragma once

#include "ui/EventAreas/NumberField.h"
#include "ui/EventAreas/RuleHandler.h"

#include <limits>

class CRuleEditor;

// A number that each region or line has, such as its sensitivity. The field shows that of the editor's current one.
class CRuleNumber : public CNumberField {
public:
    CRuleNumber(CRuleEditor* editor, QLineEdit* field, QSlider* slider = nullptr);

    // After the editor's Show.
    template <class Rule, class Number>
    void ShowAll(const Rule* rules, Number Rule::* member, const CapabilitySet::RangeElement& offer)
    {
        for (int index = 0; index < EventAreaCount; ++index)
            m_numbers[index] = rules[index].*member;
        SetRange(offer, std::numeric_limits<Number>::max());
        Show(m_numbers.front());
    }

    template <class Rule, class Number> void CollectAll(Rule* rules, Number Rule::* member) const
    {
        for (int index = 0; index < EventAreaCount; ++index)
            rules[index].*member = Number(m_numbers[index]);
    }

private:
    std::array<int, EventAreaCount> m_numbers{};
};
