#pragma once

#include "platform/modexa/PublicClientController.h"
#include "ui/Servers/ServerPage.h"

#include <QPersistentModelIndex>

#include <optional>

class COnlineDeviceModel;
struct FoundDeviceStruct;
struct OnlineDeviceInfo;

// The page of the storage servers. Beneath the managed ones it lists those that answer on the LAN while it is shown.
class CNVRManage : public CServerPage {
    Q_OBJECT

public:
    explicit CNVRManage(QWidget* parent);
    ~CNVRManage() override;

    void LoadDevices();
    void UpdateButtonState() override;

    // On the discovery library's thread; the user is the page.
    static void OnlineDeviceCallBack(const FoundDeviceStruct* device, void* user);

protected:
    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;
    void customEvent(QEvent* event) override;

private:
    std::unique_ptr<CAddServerDialog> MakeDialog(bool modify, LDEVICE_LOGIN_INFO* info) override;
    void WriteLog(Change change, const std::string& name) override;
    void OnConfigBtn() override;
    bool MayConfigure(LDEVICE_LOGIN_INFO* info, Modexa::ShowNoPrivilegeWay way);
    void OnSignalMouseOn(const QModelIndex& index);

    void InitOnlineView();
    void ShowOnlineList(bool shown);
    std::optional<OnlineDeviceInfo> GetDeviceToChange();
    void OnModifyNetInfo();
    void OnComeback();

    void OnAddToClient();
    void OnAddToClientAll();
    void AddOnlineDevices(const QList<LDEVICE_LOGIN_INFO>& devices);
    void AddSingleServer(const QString& address, const QString& port);
    void AddWithOnePassword(QList<LDEVICE_LOGIN_INFO> devices);

    COnlineDeviceModel* const m_onlineModel;
    CServerList* m_onlineList = nullptr;
    QPersistentModelIndex m_hovered;
};
