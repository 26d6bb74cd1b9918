#pragma once

class QLineEdit;

// What the fields for names and passwords have in common.
namespace FieldInput {

void SetUpName(QLineEdit& field); // 16 characters
void SetUpPassword(QLineEdit& field); // 16 ASCII characters; the field says so when it refuses one

} // namespace FieldInput
