#pragma once

#include "api/Permission.h"
#include "ui/Servers/LoginInfo.h"

#include <QFrame>

#include <memory>

class CAddServerDialog;
class CServerList;
class CServerListModel;

namespace Ui {
class CTAVEXManageClass;
}

// What the pages of the storage servers and the stream-media servers share: the list of managed servers, and adding,
// modifying and removing them.
class CServerPage : public QFrame {
    Q_OBJECT

public:
    ~CServerPage() override;

    // From the selection and the rights of the signed-in user.
    virtual void UpdateButtonState();

protected:
    enum class Change { Added, Modified, Removed };

    // The page takes the model over.
    CServerPage(CServerListModel* model, sentrel::Permission::Type right, QWidget* parent);

    virtual std::unique_ptr<CAddServerDialog> MakeDialog(bool modify, LDEVICE_LOGIN_INFO* info) = 0;
    virtual void WriteLog(Change change, const std::string& name) = 0;
    virtual void OnConfigBtn() = 0;

    bool HasRight();
    bool RequireRight(); // tells of a refusal
    bool RequireRoom(); // tells when the list is full
    static bool RunAddDialog(CAddServerDialog& dialog);
    void AddOne(const LDEVICE_LOGIN_INFO& info);
    // Behind the wait dialog. One message names those that were refused; the event list keeps all of a long one.
    void AddMany(const QList<LDEVICE_LOGIN_INFO>& servers);

    const std::unique_ptr<Ui::CTAVEXManageClass> m_ui;
    CServerListModel* const m_model;
    CServerList* m_list;

private:
    void OnBtnAddClicked();
    void OnModifyBtn();
    void OnRemoveBtn();
    void AddSegment(const LDEVICE_LOGIN_INFO& segment);
    bool Add(const LDEVICE_LOGIN_INFO& info, bool priority);

    const sentrel::Permission::Type m_right;
};
