#pragma once

#include "api/DeviceCategory.h"
#include "platform/toolkit/BaseDialog.h"

#include <memory>

class QCheckBox;

namespace Ui {
class CAddDeviceTypeDlg;
}

// Switches further kinds of devices on. Those that are on stay so.
class CAddDeviceTypeDlg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CAddDeviceTypeDlg(QWidget* parent);
    ~CAddDeviceTypeDlg() override;

private:
    void OfferKinds();
    void OnAddDevice();
    void OnShowHideBtnClicked(bool unfolded);

    std::unique_ptr<Ui::CAddDeviceTypeDlg> m_ui;
    std::vector<std::pair<QCheckBox*, sentrel::Device::DeviceCategory>> m_offered;
};
