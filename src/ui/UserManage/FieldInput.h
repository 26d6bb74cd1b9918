#pragma once

class QLineEdit;
class QString;

// The rules for names and passwords.
namespace FieldInput {

void SetUpName(QLineEdit& field); // 16 characters
void SetUpPassword(QLineEdit& field); // 16 ASCII characters; the field says so when it refuses one
bool IsTooShort(const QString& password, int role); // less than 6 characters; an operator's may be shorter

} // namespace FieldInput
