#pragma once

#include "api/Plugins.h"
#include "platform/toolkit/BaseDialog.h"

#include <memory>

namespace Ui {
class CRemoteConfigDialog;
}

namespace Modexa {

// What a device is and has; sets its clock and restarts it.
class CRemoteConfigDialog : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    CRemoteConfigDialog(sentrel::IAbstractDevice& device, const sentrel::PluginServices& services, QWidget* parent);
    ~CRemoteConfigDialog() override;

    int exec() override; // logs the device in first; a failure is told, and nothing is shown

private:
    void ShowDevice();
    QString DescribeElements() const;
    void OnSyncTime();
    void OnRestart();
    // On a worker, behind a wait dialog; then tells the outcome.
    bool Change(bool (*change)(int userID), const QString& waitText, const QString& doneText);
    void ShowFailure(const QString& headline);

    sentrel::IAbstractDevice& m_device;
    const sentrel::PluginServices& m_services;
    const std::unique_ptr<Ui::CRemoteConfigDialog> m_ui;
};

} // namespace Modexa
