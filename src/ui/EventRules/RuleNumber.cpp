#include "ui/EventRules/RuleNumber.h"

#include "ui/EventRules/RuleEditor.h"

#include <QLineEdit>
#include <QSlider>

CRuleNumber::CRuleNumber(CRuleEditor* editor, QLineEdit* field, QSlider* slider)
    : QIntValidator(editor)
    , m_field(field)
    , m_slider(slider)
{
    setLocale(QLocale::c());
    field->setValidator(this);
    connect(field, &QLineEdit::editingFinished, this, [this] { Take(GetTyped()); });
    if (slider)
        connect(slider, &QSlider::valueChanged, this, &CRuleNumber::Take);
    connect(editor, &CRuleEditor::SignalCleared, this, &CRuleNumber::Clear);
    connect(editor, &CRuleEditor::SignalCurrentChanged, this, [this, editor] {
        m_numbers[m_current] = GetTyped();
        m_current = editor->GetCurrent();
        ShowCurrent();
    });
}

void CRuleNumber::SetRange(const CapabilitySet::RangeElement& range, unsigned limit)
{
    const unsigned lowest = std::min(range.min, limit);
    setRange(int(lowest), int(std::clamp(range.max, lowest, limit)));
    ShowCurrent();
}

int CRuleNumber::GetTyped() const
{
    bool isNumber = false;
    const int typed = m_field->text().toInt(&isNumber);
    return isNumber && typed != m_numbers[m_current] ? std::clamp(typed, bottom(), top()) : m_numbers[m_current];
}

void CRuleNumber::fixup(QString& text) const
{
    text = QString::number(GetTyped());
}

void CRuleNumber::Take(int number)
{
    m_numbers[m_current] = number;
    ShowCurrent();
}

void CRuleNumber::ShowCurrent()
{
    m_field->setText(QString::number(m_numbers[m_current]));
    if (!m_slider)
        return;
    const QSignalBlocker blocker(m_slider);
    m_slider->setRange(bottom(), top());
    m_slider->setValue(m_numbers[m_current]);
}

void CRuleNumber::Clear()
{
    Take(0);
    m_field->clear();
}
