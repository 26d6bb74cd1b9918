#pragma once

#include "api/Device.h"
#include "logical/Alarm/BroadcastCtrl.h"
#include "platform/toolkit/BaseDialog.h"

#include <QStandardItemModel>
#include <QTimer>

namespace Ui {
class CBroadcastDlg;
}

// Chooses the devices that hear the microphone. It lives on when it is closed: it tells how each device has answered
// and keeps trying those that failed.
class CBroadcastDlg : public SentrelGUIToolkit::CBaseDialog, public sentrel::CBroadcastObserver {
    Q_OBJECT

public:
    explicit CBroadcastDlg(QWidget* parent);
    ~CBroadcastDlg() override;

    void UpdateBroadcastState(const sentrel::BroadcastStateParam& param) override;

    // Every few seconds: tries the failed and the lost devices again, and switches the microphone off when no device is
    // left.
    void OnProcess();
    void OnCloseApp();

protected:
    void showEvent(QShowEvent* event) override;

private:
    void Fill(QStandardItemModel& model, const std::vector<sentrel::IAbstractDevice*>& devices);
    bool MayBroadcastTo(const sentrel::IAbstractDevice& device, bool tell = false);
    void OnTickChanged(QStandardItem* item);
    void OnClickOk();
    void TellLostLinks();
    void TellFailure(const sentrel::IAbstractDevice& device, int errorModule, int errorCode);
    void OnUpdateBroadcastState(const sentrel::BroadcastStateParam& param);
    void OnDeviceAdded(const sentrel::BroadcastStateParam& param);
    void OnAddFailed(const sentrel::BroadcastStateParam& param);

    const std::unique_ptr<Ui::CBroadcastDlg> m_ui;
    QStandardItemModel m_encoders;
    QStandardItemModel m_decoders;
    QTimer m_retryTimer;
    sentrel::ID m_speaker; // the account that chose the devices
};
