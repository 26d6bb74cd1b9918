#pragma once

#include "ui/SystemOption/BaseSysOpt.h"

namespace Sentrel {

// The page "General".
class CSysOptSysInfo : public CBaseSysOpt {
    Q_OBJECT

public:
    CSysOptSysInfo(Ui::CSysOptWidget* form, QWidget* dialog);

    bool Load() override;
    bool IsModified() override;
    bool Save(SysOptSaveResult* result) override;

    // Starts or stops the daily setting of the clocks, as the options say now.
    static void ApplyTimeSynchronisation(QWidget* dialog);

private:
    void FillLists();
    std::string GetSyncTime() const;
};

} // namespace Sentrel
