#pragma once

#include <QCoreApplication>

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
    // Without an account a new one is made.
    CAccountFields(Ui::CUserConfigWidget& ui, sentrel::CUser* account);

    int GetRole() const;
    // Null when it was refused; the user has read why.
    sentrel::CUser* Save(QWidget* window);

private:
    void ShowNewAccount();
    void ShowAccount();
    bool CheckInput() const;
    std::string GetName() const;
    std::string GetPassword() const;

    Ui::CUserConfigWidget& m_ui;
    sentrel::CUser* m_account;
};
