/*
 * Drops separators at the key press and, for pasted or dropped text, after the edit.
 */
#include "ui/Widgets/EmailEdit.h"

#include <QKeyEvent>

static constexpr QChar Separator = u';';

CEmailEdit::CEmailEdit(QWidget* parent)
    : CLineEdit(parent)
{
    connect(this, &QLineEdit::textEdited, this, &CEmailEdit::RemoveSeparators);
}

void CEmailEdit::keyPressEvent(QKeyEvent* event)
{
    if (event->text() != Separator)
        CLineEdit::keyPressEvent(event);
}

void CEmailEdit::RemoveSeparators()
{
    if (!text().contains(Separator))
        return;
    // Counts what stays before the cursor: behind the b of "a;bc" it moves from 3 to 2.
    const qsizetype cursor = text().left(cursorPosition()).remove(Separator).size();
    setText(text().remove(Separator));
    setCursorPosition(int(cursor));
}
