#pragma once

#include "api/Permission.h"
#include "platform/toolkit/BaseDialog.h"

#include <memory>

namespace sentrel {
class CUser;
}

namespace Ui {
class CUserConfigWidget;
}

class CAccountFields;
class CUserPmsDestModel;
class CUserPmsModel;
class QModelIndex;

// Makes or changes an account together with its rights. Those who may not change them can read them.
class CUserConfigDlg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    // Without an account a new one is made.
    CUserConfigDlg(sentrel::CUser* account, QWidget* parent);
    ~CUserConfigDlg() override;

public slots:
    void OnDefaultBtnClicked();
    void OnSaveBtnClicked();

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    void SetUpPermissions(const sentrel::CUser* account);
    void SelectFirstKind();
    void ShowResources(const QModelIndex& row);
    void ShowResourcesOfKind(sentrel::Permission::Type kind);

    const std::unique_ptr<Ui::CUserConfigWidget> m_ui;
    CUserPmsModel* const m_permissions;
    CUserPmsDestModel* const m_resources;
    std::unique_ptr<CAccountFields> m_fields;
};
