#pragma once

#include "ui/SystemOption/BaseSysOpt.h"

namespace Sentrel {

// The page "File": the folders of clips, snapshots and configuration files.
class CSysOptFileSettings : public CBaseSysOpt {
    Q_OBJECT

public:
    CSysOptFileSettings(Ui::CSysOptWidget* form, QWidget* dialog);

    bool Load() override;
    bool IsModified() override;
    bool Save(SysOptSaveResult* result) override;

private:
    bool AskForSpace(const QStringList& shortages) const;
};

} // namespace Sentrel
