#pragma once

#include "platform/toolkit/BaseDialog.h"
#include "ui/Servers/LoginInfo.h"

#include <memory>

namespace Ui {
class CAddServerDialog;
}

// The form in which a server is entered or changed. It only fills the caller's record, which must outlive it and holds
// checked values when the dialog is accepted.
class CAddServerDialog : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    ~CAddServerDialog() override;

    void SetAddressAndPort(const QString& address, const QString& port);

protected:
    CAddServerDialog(QWidget* parent, bool modify, LDEVICE_LOGIN_INFO* info, int defaultPort);

    // The record has been filled from the fields. False keeps the dialog open.
    virtual bool CheckEntries() = 0;
    bool CheckNameAndAddress();
    bool CheckSegment();

    const std::unique_ptr<Ui::CAddServerDialog> m_ui;
    LDEVICE_LOGIN_INFO& m_info;

private:
    LDEVICE_LOGIN_INFO::AddMode GetMode() const;
    void ShowRecord();
    void OnAddModeChanged();
    void OnAddDevice();

    const int m_defaultPort;
};
