/*
 * Declares a server page that gives CServerPage its own add dialog, its log entries and its
 * configuration button action.
 */
#pragma once

#include "ui/Servers/ServerPage.h"

// The page of the stream-media servers.
class CSMSManage : public CServerPage {
    Q_OBJECT

public:
    explicit CSMSManage(QWidget* parent);

private:
    std::unique_ptr<CAddServerDialog> MakeDialog(bool modify, LDEVICE_LOGIN_INFO* info) override;
    void WriteLog(Change change, const std::string& name) override;
    void OnConfigBtn() override;
};
