#pragma once

#include "ui/Servers/AddServerDialog.h"

// A stream-media server has an IP address and a port, and no account.
class CAddStreamMediaServerDialog : public CAddServerDialog {
    Q_OBJECT

public:
    CAddStreamMediaServerDialog(QWidget* parent, bool modify, LDEVICE_LOGIN_INFO* info);

private:
    bool CheckEntries() override;
};
