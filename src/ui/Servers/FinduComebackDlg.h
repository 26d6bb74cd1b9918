#pragma once

#include "platform/findu/Findu.h"
#include "platform/toolkit/BaseDialog.h"

#include <memory>

namespace Ui {
class CFinduComebackDlg;
}

// Gives a device on the LAN its first password back.
class CFinduComebackDlg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    CFinduComebackDlg(QWidget* parent, const OnlineDeviceInfo& device);
    ~CFinduComebackDlg() override;

private:
    void OnComebackinfo();

    const std::unique_ptr<Ui::CFinduComebackDlg> m_ui;
    const OnlineDeviceInfo m_device;
};
