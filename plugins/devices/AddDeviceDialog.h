#pragma once

#include "api/Device.h"
#include "platform/toolkit/BaseDialog.h"

#include <QHash>

class QLineEdit;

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

    // Of this one only what is changed here will be stored: the rest stays as the device then has it.
    void SetDevice(const IAbstractDevice& device);

private:
    void OnModeChanged();
    void OnConfirm();
    bool CheckEntries();
    bool HasAddressServer() const;
    bool IsChanged(const QLineEdit& field) const;
    void Read(std::string& value, const QLineEdit& field) const;
    std::string ReadName() const;
    LoginParamStruct ReadLogin() const;

    const Store m_store;
    const IAbstractDevice* m_device = nullptr; // null: a new one
    QHash<const QLineEdit*, QString> m_shown; // what the fields held at first
    int m_shownMode = -1;
    const std::unique_ptr<Ui::AddDeviceDialog> m_ui;
};

} // namespace sentrel
