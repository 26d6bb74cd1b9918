#include "ui/UserManage/FieldInput.h"

#include "api/Permission.h"
#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/Validators.h"

#include <QCoreApplication>
#include <QLineEdit>

#include <algorithm>

using SentrelGUIToolkit::CRegExpValidator;

namespace {

constexpr int LongestInput = 16;
constexpr int ShortestPassword = 6;

class PasswordValidator : public CRegExpValidator {
public:
    explicit PasswordValidator(QObject* parent)
        : CRegExpValidator(LongestInput, parent)
    {
    }

    State validate(QString& input, int& position) const override
    {
        const bool isAscii = std::all_of(input.cbegin(), input.cend(), [](QChar c) { return c.unicode() < 128; });
        return isAscii ? CRegExpValidator::validate(input, position) : Invalid;
    }
};

} // namespace

void FieldInput::SetUpName(QLineEdit& field)
{
    field.setValidator(new CRegExpValidator(LongestInput, &field));
}

void FieldInput::SetUpPassword(QLineEdit& field)
{
    field.setValidator(new PasswordValidator(&field));
    QObject::connect(&field, &QLineEdit::inputRejected, &field, [&field] {
        SentrelGUIToolkit::CToolTip::ShowFieldError(field,
            QCoreApplication::translate(
                "FieldInput", "A password can only contain English letters, digits and common symbols."));
    });
}

bool FieldInput::IsTooShort(const QString& password, int role)
{
    return password.size() < ShortestPassword && role != sentrel::UserRole::Operator;
}
