#pragma once

#include "platform/findu/Findu.h"
#include "platform/toolkit/BaseDialog.h"

#include <memory>
#include <optional>

namespace Ui {
class CFinduNetinfoDlg;
}

// Shows who a device on the LAN is, and changes its address, port, mask and gateway.
class CFinduNetinfoDlg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    CFinduNetinfoDlg(QWidget* parent, const OnlineDeviceInfo& device);
    ~CFinduNetinfoDlg() override;

    // With its new values, once it has taken them.
    const std::optional<OnlineDeviceInfo>& GetChangedDevice() const { return m_changed; }

private:
    void ShowDevice();
    bool ReadEntries(OnlineDeviceNetParam& values);
    void OnModifyNetInfo();

    const std::unique_ptr<Ui::CFinduNetinfoDlg> m_ui;
    const OnlineDeviceInfo m_device;
    std::optional<OnlineDeviceInfo> m_changed;
};
