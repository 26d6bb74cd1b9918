/*
 * Declares an options page that overrides loading, comparing and saving, and inherits the rest
 * from the common page class.
 */
#pragma once

#include "ui/SystemOption/BaseSysOpt.h"

namespace Sentrel {

// The page "Alarm Sound".
class CSysOptAlarmSound : public CBaseSysOpt {
    Q_OBJECT

public:
    CSysOptAlarmSound(Ui::CSysOptWidget* form, QWidget* dialog);

    bool Load() override;
    bool IsModified() override;
    bool Save(SysOptSaveResult* result) override;
};

} // namespace Sentrel
