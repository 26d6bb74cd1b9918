#pragma once

#include "platform/modexa/MailDelivery.h"
#include "ui/SystemOption/BaseSysOpt.h"

#include <optional>

namespace Sentrel {

class CPendingChanges;

// The page "Email".
class CSysOptEmailSettings : public CBaseSysOpt {
    Q_OBJECT

public:
    CSysOptEmailSettings(Ui::CSysOptWidget* form, QWidget* dialog);

    bool Load() override;
    bool IsModified() override;
    bool Save(SysOptSaveResult* result) override;
    bool Validate() override;

    bool ValidatePort();
    // What the form holds, for the test mail; none when the form holds a text that is too long.
    std::optional<Modexa::CMailDelivery> GetDelivery() const;

private:
    void InstallValidators();
    void OnServerAuth(bool isNeeded);
    bool IsStoredServer() const;
    void OnServerChanged();
    // The field whose text was refused, or null.
    QWidget* Write(sentrel::CEmailConfig& account, CPendingChanges& changes) const;
};

} // namespace Sentrel
