#pragma once

#include "api/DeviceStructs.h"
#include "platform/toolkit/BaseDialog.h"

namespace Ui {
class AddDeviceDialog;
}

namespace sentrel {

// Name and login data of a device. It closes when the owner has taken them.
class CAddDeviceDialog : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    // False keeps the dialog open; the operator was told why.
    using Store = std::function<bool(const std::string& name, const LoginParamStruct& login)>;

    CAddDeviceDialog(Store store, QWidget* parent);
    ~CAddDeviceDialog() override;

    void SetDevice(const std::string& name, const LoginParamStruct& login);

private:
    void OnModeChanged();
    void OnConfirm();
    bool CheckEntries();
    bool HasAddressServer() const;
    LoginParamStruct ReadLogin() const;

    const Store m_store;
    const std::unique_ptr<Ui::AddDeviceDialog> m_ui;
};

} // namespace sentrel
