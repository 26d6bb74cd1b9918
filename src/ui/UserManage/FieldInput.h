#pragma once

class QLineEdit;
class QString;
class QWidget;

// What the fields for names and passwords have in common.
namespace FieldInput {

void SetUpName(QLineEdit& field); // 16 characters
void SetUpPassword(QLineEdit& field); // 16 ASCII characters; the field says so when it refuses one

// Gives the field the focus and says there what is wrong with it.
void ShowError(QWidget& field, const QString& text);

} // namespace FieldInput
