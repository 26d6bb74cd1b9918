#pragma once

#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/Validators.h"

#include <QLineEdit>

#include <initializer_list>

struct FieldCheck {
    bool Fails;
    QLineEdit* Field;
    QString Message;
};

// The first that fails is told at its field.
inline bool CheckFields(std::initializer_list<FieldCheck> checks)
{
    for (const FieldCheck& check : checks) {
        if (check.Fails) {
            SentrelGUIToolkit::CToolTip::ShowFieldError(*check.Field, check.Message);
            return false;
        }
    }
    return true;
}

inline constexpr int LowestDevicePort = 2000;

inline void LimitToPort(QLineEdit& field, const QString& tip)
{
    field.setMaxLength(5);
    field.setValidator(new SentrelGUIToolkit::CIntValidator(1, 65535, &field));
    field.setToolTip(tip);
}
