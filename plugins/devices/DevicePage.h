#pragma once

#include "devices/DeviceListModel.h"
#include "platform/toolkit/MutilColumnFilterProxyModel.h"

#include <QFrame>

class CPublicClientController;

namespace Ui {
class DevicePage;
}

namespace sentrel {

// Where the operator adds, changes, deletes and connects devices and sees how they are.
class CDevicePage : public QFrame {
    Q_OBJECT

public:
    CDevicePage(CDeviceManager& manager, const QString& kindName);
    ~CDevicePage() override;

    void ShowDevices(); // those that the operator added
    void ShowSubsystemsOf(ID serverID);
    void UpdateButtonState();

private:
    void SetUpTable();
    void OnAdd();
    void OnModify();
    void OnDelete();
    void OnLogin();
    void OnLoginsFailed(const std::vector<const IAbstractDevice*>& devices);
    void OnRemoteConfig();
    void OnUpdated();
    void OnSearch(const QString& text);

    bool MayManage(int way); // the right to add, modify and delete
    bool CanChangeList() const; // subsystems come and go with their server
    bool Store(IAbstractDevice* device, const std::string& name, const LoginParamStruct& login);
    void NameOutdatedCameras(const IAbstractDevice& device);
    std::vector<IAbstractDevice*> GetSelected() const;
    void SelectDevice(ID deviceID);
    void UpdateEmptyPage();

    CDeviceManager& m_manager;
    const QString m_kindName;
    ID m_serverID; // whose subsystems are shown
    const std::unique_ptr<Ui::DevicePage> m_ui;
    CDeviceListModel m_model;
    SentrelGUIToolkit::CMutilColumnFilterProxyModel m_proxy;
    ID m_added; // becomes current when its row comes
};

} // namespace sentrel
