/*
 * Sets up the fields and forwards Qt's own signals under the names declared here.
 */
#include "platform/toolkit/LineEdits.h"

namespace SentrelGUIToolkit {

CLineEdit::CLineEdit(QWidget* parent)
    : QLineEdit(parent)
{
    // Return and the loss of focus both lead here; the signal adds the text.
    connect(this, &QLineEdit::editingFinished, this, [this] { emit SignalEditingFinished(text()); });
}

CPasswordLineEdit::CPasswordLineEdit(QWidget* parent)
    : CLineEdit(parent)
{
    setEchoMode(Password);
}

CFilterLineEdit::CFilterLineEdit(QWidget* parent)
    : CLineEdit(parent)
{
    setClearButtonEnabled(true);
    connect(this, &QLineEdit::textChanged, this, &CFilterLineEdit::SignalFilterChanged);
}

} // namespace SentrelGUIToolkit
