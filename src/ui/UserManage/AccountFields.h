#pragma once

#include "api/SystemConfig.h"

#include <QCoreApplication>

#include <optional>
#include <vector>

namespace sentrel {
class CUser;
}

namespace Ui {
class CUserConfigWidget;
}

class QWidget;

// Role, name and password of a new account or of one that is being changed.
class CAccountFields {
    Q_DECLARE_TR_FUNCTIONS(CAccountFields)

public:
    using Rights = std::vector<sentrel::UserPermissionStruct>;

    // Without an account a new one is made.
    CAccountFields(Ui::CUserConfigWidget& ui, sentrel::CUser* account);

    int GetRole() const;
    // Account and rights are stored together or not at all; without a list the rights stay. False when it was
    // refused; the user has read why.
    bool Save(const std::optional<Rights>& rights, QWidget* window);

private:
    bool MayGive(const Rights& rights) const;
    bool Store(const std::optional<Rights>& rights);
    void ShowNewAccount();
    void ShowAccount();
    bool CheckInput() const;
    std::string GetName() const;
    std::string GetPassword() const;

    Ui::CUserConfigWidget& m_ui;
    sentrel::CUser* m_account;
    sentrel::UserStruct m_shown; // the account as the form was filled with it
};
