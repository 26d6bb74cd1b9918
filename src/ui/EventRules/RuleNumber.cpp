/*
 * Binds a number field to the editor: an edit is stored under the editor's current index, and a
 * change of that index shows the number stored there.
 */
#include "ui/EventRules/RuleNumber.h"

#include "ui/EventRules/RuleEditor.h"

CRuleNumber::CRuleNumber(CRuleEditor* editor, QLineEdit* field, QSlider* slider)
    : CNumberField(field, slider)
{
    connect(this, &CNumberField::SignalEdited, editor,
        [this, editor](int number) { m_numbers[editor->GetCurrent()] = number; });
    connect(
        editor, &CRuleEditor::SignalCurrentChanged, this, [this, editor] { Show(m_numbers[editor->GetCurrent()]); });
    connect(editor, &CRuleEditor::SignalCleared, this, &CNumberField::Clear);
}
