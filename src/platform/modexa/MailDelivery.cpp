#include "platform/modexa/MailDelivery.h"

#include "api/ErrorCode.h"
#include "platform/modexa/EmailManager.h"
#include "platform/modexa/ErrorText.h"
#include "platform/postiva/Postiva.h"
#include "platform/toolkit/SilentFolder.h"

#include <cstring>
#include <memory>
#include <vector>

namespace Modexa {

CMailDelivery::CMailDelivery(const sentrel::IEmailConfig& config)
    : m_server(config.GetSMTPAddr())
    , m_port(config.GetSMTPPort())
    , m_secure(config.GetEnableSSL())
    , m_authenticates(config.GetEnableSmtpServerVerify())
    , m_account(m_authenticates ? config.GetSMTPUserName() : std::string())
    , m_password(m_authenticates ? config.GetSMTPPwd() : std::string())
    , m_sender(config.GetEmailFrom())
    , m_receivers(CEmailManager::SplitReceivers(QString::fromStdString(config.GetEmailTo()))
              .mid(0, CEmailManager::MaxReceivers))
{
}

// An address that doesn't fit stays out: cut off, it would be somebody else's.
static MailAddressStruct Address(const std::string& address, const std::string& name = {})
{
    MailAddressStruct record;
    if (name.size() < sizeof record.Name)
        std::memcpy(record.Name, name.data(), name.size());
    if (address.size() < sizeof record.Address)
        std::memcpy(record.Address, address.data(), address.size());
    return record;
}

static bool Compose(MailStruct& record, const CEmailEx& mail, const MailAddressStruct& from, bool authenticates)
{
    std::vector<MailAddressStruct> receivers;
    for (const QString& receiver : mail.Receivers)
        receivers.push_back(Address(receiver.toStdString()));
    // Names of cameras stand in subjects, and may hold line breaks.
    const QByteArray subject = mail.Subject.simplified().toUtf8();
    if (construct_mail(&record, &from, receivers.data(), static_cast<int>(receivers.size()), subject.constData(), "3",
            mail.Body.toUtf8().constData(), "utf-8", authenticates)
        < 0)
        return false;

    QByteArrayList paths;
    for (const QString& path : mail.Attachments)
        paths.append(path.toUtf8());
    std::vector<const char*> files;
    for (const QByteArray& path : paths)
        files.push_back(path.constData());
    return add_local_file(&record, files.data(), static_cast<int>(files.size())) >= 0;
}

static MailComplaints GetComplaints(const MailStruct& record, const QStringList& receivers)
{
    MailComplaints complaints;
    const QStringList everything = receivers + QStringList(QString());
    for (const QString& about : everything) {
        const QString complaint = QString::fromUtf8(get_complaint(&record, about.toUtf8().constData())).simplified();
        if (!complaint.isEmpty())
            complaints[about] = complaint;
    }
    return complaints;
}

MailOutcome CMailDelivery::Send(const CEmailEx& mail) const
{
    if (const QString silence = SentrelGUIToolkit::FindSilentFolder(mail.Attachments); !silence.isEmpty())
        return {sentrel::ErrorNo::MailNotComposed, {{QString(), silence}}, mail.Receivers};
    const auto release = [](MailStruct* record) {
        release_attachment(record);
        delete record;
    };
    const std::unique_ptr<MailStruct, decltype(release)> record(new MailStruct{}, release);
    if (!Compose(*record, mail, Address(m_sender, m_senderName), m_authenticates))
        return {sentrel::ErrorNo::MailNotComposed};
    const auto send = m_secure ? &send_mail_SSL : &send_mail;
    const int result = send(m_server.c_str(), m_port, m_account.c_str(), m_password.c_str(), record.get());
    return {result == 0 ? 0 : sentrel::ErrorNo::MailNotSent, GetComplaints(*record, mail.Receivers),
        CEmailManager::SplitReceivers(QString::fromUtf8(get_deferred_receivers(record.get())))};
}

QString CMailDelivery::DescribeFailure(int errorCode, const MailComplaints& complaints)
{
    const QString sentence = errorCode ? GetErrorText(sentrel::ErrorModule::Client, errorCode)
                                       : tr("Not all receivers have got the e-mail.");
    // A notice has room for each receiver, but not for all that some servers say of each.
    constexpr int LongestOfSeveral = 80;
    QStringList lines(sentence);
    for (const QString& complaint : complaints) {
        const bool isWhole = complaints.size() == 1 || complaint.size() <= LongestOfSeveral;
        lines << (isWhole ? complaint : complaint.left(LongestOfSeveral) + QChar(0x2026));
    }
    return lines.join(u'\n');
}

} // namespace Modexa
