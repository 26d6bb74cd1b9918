#pragma once

#include "ui/SystemOption/BaseSysOpt.h"

namespace Sentrel {

class CKeyboardJoystickModel;

// The page "Keyboard And Joystick". It never counts as loaded: it is read anew whenever it is chosen.
class CSysOptKeyboardJoystick : public CBaseSysOpt {
    Q_OBJECT

public:
    CSysOptKeyboardJoystick(Ui::CSysOptWidget* form, QWidget* dialog);

    bool Load() override;
    bool IsModified() override;
    bool Save(SysOptSaveResult* result) override;
    void SetEditable(bool isEditable) override;

private:
    CKeyboardJoystickModel* const m_model;
};

} // namespace Sentrel
