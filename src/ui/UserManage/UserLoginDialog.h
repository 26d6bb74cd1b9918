#pragma once

#include "platform/toolkit/BaseDialog.h"

#include <memory>

namespace Ui {
class UserLoginWidget;
}

// Signs a user in; exec() gives Accepted when one is. While there is no account at all it registers the super user.
class CUserLoginDialog : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    enum Mode : int { SignIn = 0, SwitchUser = 1, Unlock = 2 };

    CUserLoginDialog(int mode, QWidget* parent);
    ~CUserLoginDialog() override;

public slots:
    void OnLogin();
    void OnCancle();
    void OnCurrentUserChanged(int index);
    void OnUserChanged(const QString& name); // another user was chosen: the password typed so far isn't theirs

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void closeEvent(QCloseEvent* event) override;

private:
    void ShowRegistration();
    void ShowSignIn();
    void ListAllUsers();
    void ListUsersWhoMayUnlock();

    bool RegisterSuperAdmin();
    bool CheckRegistration();
    bool UserLogin();
    bool CheckSignIn();
    bool RefusePassword();
    bool StopBusyPages();
    void SaveAutoLogin();

    const std::unique_ptr<Ui::UserLoginWidget> m_ui;
    const int m_mode;
    const bool m_autoLogin; // as it was set when the dialog opened
};
