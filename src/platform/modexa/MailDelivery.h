#pragma once

#include "api/SystemConfig.h"
#include "platform/modexa/EmailEx.h"

#include <QCoreApplication>

namespace Modexa {

struct MailOutcome {
    int ErrorCode = 0; // one of the client's own
    MailComplaints Complaints; // also when only some have got the mail
    QStringList Deferred; // who may still get it at a later attempt
};

// The way to the mail server, as the settings tell it now.
class CMailDelivery {
    Q_DECLARE_TR_FUNCTIONS(Modexa::CMailDelivery)

public:
    explicit CMailDelivery(const sentrel::IEmailConfig& config);

    QStringList GetUsualReceivers() const { return m_receivers; }

    void NameSenderAfterAccount() { m_senderName = m_account; } // otherwise mails show the address alone

    bool IsSetUp() const { return !m_server.empty() && !m_sender.empty(); }

    bool operator==(const CMailDelivery&) const = default;

    // Any thread; waits for the server.
    MailOutcome Send(const CEmailEx& mail) const;

    // What the operator is told of a mail that not everybody has got.
    static QString DescribeFailure(int errorCode, const MailComplaints& complaints);

private:
    std::string m_server;
    int m_port;
    bool m_secure;
    bool m_authenticates;
    std::string m_account;
    std::string m_password;
    std::string m_sender;
    std::string m_senderName;
    QStringList m_receivers;
};

} // namespace Modexa
