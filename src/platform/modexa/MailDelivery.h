#pragma once

#include "api/SystemConfig.h"
#include "platform/modexa/EmailEx.h"

namespace Modexa {

// The way to the mail server, as the settings tell it now.
class CMailDelivery {
public:
    explicit CMailDelivery(const sentrel::IEmailConfig& config);

    QStringList GetUsualReceivers() const { return m_receivers; }

    // Any thread; waits for the server. 0, or the error code.
    int Send(const CEmailEx& mail) const;

private:
    std::string m_server;
    int m_port;
    bool m_secure;
    bool m_authenticates;
    std::string m_account;
    std::string m_password;
    std::string m_sender;
    QStringList m_receivers;
};

} // namespace Modexa
