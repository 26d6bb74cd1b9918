#pragma once

#include "CapabilitySet/Elements.h"
#include "ui/EventAreas/RuleHandler.h"

#include <QIntValidator>

#include <limits>

class CRuleEditor;
class QLineEdit;
class QSlider;

// A number that each region or line has, such as its sensitivity; validates the field that shows the current one's.
// What is typed is brought into the device's range. A stored number outside it stays until it is changed.
class CRuleNumber : public QIntValidator {
public:
    // The editor is the parent.
    CRuleNumber(CRuleEditor* editor, QLineEdit* field, QSlider* slider = nullptr);

    template <class Rule, class Number>
    void Show(const Rule* rules, Number Rule::*member, const CapabilitySet::RangeElement& range)
    {
        for (int index = 0; index < EventAreaCount; ++index)
            m_numbers[index] = rules[index].*member;
        SetRange(range, std::numeric_limits<Number>::max());
    }

    template <class Rule, class Number> void Collect(Rule* rules, Number Rule::*member) const
    {
        for (int index = 0; index < EventAreaCount; ++index)
            rules[index].*member = Number(index == m_current ? GetTyped() : m_numbers[index]);
    }

    void fixup(QString& text) const override;

private:
    void SetRange(const CapabilitySet::RangeElement& range, unsigned limit);
    int GetTyped() const; // also while the field is still being edited
    void Take(int number);
    void ShowCurrent();
    void Clear();

    QLineEdit* const m_field;
    QSlider* const m_slider;
    std::array<int, EventAreaCount> m_numbers{};
    int m_current = 0;
};
