#pragma once

#include "ui/Servers/AddServerDialog.h"

// A storage server has an account. The next dialog offers the last one, until another user signs in.
class CAddNvrServerDialog : public CAddServerDialog {
    Q_OBJECT

public:
    enum Modes : int { AddressOnly = 0, AllModes = 2 };

    CAddNvrServerDialog(QWidget* parent, bool modify, Modes modes, LDEVICE_LOGIN_INFO* info);

    // Asks for user name and password only.
    void SetBatchMode();

private:
    bool CheckEntries() override;
    bool CheckServer();
    bool CheckAccount();

    bool m_batch = false;
};
