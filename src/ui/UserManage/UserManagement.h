#pragma once

#include "logical/System/UserConfig.h"
#include "ui/Base/BaseFrame.h"

#include <memory>
#include <set>

class CUserMgrModel;

namespace Ui {
class UserMgrWidget;
}

// The page "Account Management": the accounts that the signed-in user may see.
class CUserManagement : public Sentrel::CBaseFrame, private sentrel::CUserConfigObserver {
    Q_OBJECT

public:
    explicit CUserManagement(QWidget* parent);
    ~CUserManagement() override;

    static Sentrel::PageIdentity GetIdentity();

    void Init() override;
    void OnUserLogin() override { InitFrame(); }

public slots:
    void OnUpdateUserPermission(); // the supported device types have changed
    void OnAddUser();
    void OnRemoveUser();
    void OnModifyUser();

protected:
    void showEvent(QShowEvent* event) override;

private:
    void OnUserConfigChanged(const Param& param) override;
    void OnUpdateUserConfigState(const Param& param);

    void InitFrame();
    void RefreshRows();
    void UpdateButtons();
    void SelectRow(int row);
    std::vector<sentrel::CUser*> GetSelectedUsers() const; // from the top
    void DeleteUser(const sentrel::CUser& user);
    void Refuse();

    const std::unique_ptr<Ui::UserMgrWidget> m_ui;
    CUserMgrModel* const m_model;
    std::set<sentrel::Permission::Type> m_deviceTypeRights; // of the supported types, as administrators have got them
    bool m_isSignedIn = false; // somebody is, or has just lost the account
};
