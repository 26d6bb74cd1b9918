#include "platform/modexa/EmailManager.h"

#include "api/ErrorCode.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/OperationLog.h"
#include "platform/postiva/Postiva.h"

#include <QRegularExpression>
#include <QTimer>

#include <algorithm>
#include <ranges>

using namespace sentrel;

static constexpr int MaxListed = 500; // with those that are through
static constexpr std::chrono::seconds PatienceAtTheEnd(5);

CEmailManager::CEmailManager()
{
    connect(this, &CEmailManager::SignalArrived, this, &CEmailManager::TakeArrived);
    connect(this, &CEmailManager::SignalSent, this, &CEmailManager::OnSent);
    m_thread.Start();
}

CEmailManager::~CEmailManager()
{
    m_thread.Stop();
}

void CEmailManager::End()
{
    m_isEnding = true;
    if (!m_idle.try_acquire_for(PatienceAtTheEnd)) {
        stop_sending();
        m_idle.acquire();
    }
    m_idle.release();
    QCoreApplication::sendPostedEvents(this); // what became of that mail, and those that have only just arrived
    for (CEmailEx& mail : m_emails) {
        if (mail.Progress == CEmailEx::Waiting)
            Finish(mail, ErrorNo::MailNotSent);
    }
    m_isEnding = false;
}

void CEmailManager::Init()
{
    emit SignalArrived(QPrivateSignal());
}

void CEmailManager::CreateEmail(const QString& subject, const QString& body, const QStringList& attachments,
    CEmailEx::SendType sendType, CEmailEx::OperType operType)
{
    CEmailEx mail;
    mail.Subject = subject;
    mail.Body = body;
    mail.Attachments = attachments;
    mail.Type = sendType;
    mail.Origin = operType;
    Queue(std::move(mail));
}

void CEmailManager::Queue(CEmailEx mail)
{
    mail.Time = QDateTime::currentDateTime();
    {
        const std::scoped_lock lock(m_mutex);
        m_arrived.append(std::move(mail));
    }
    emit SignalArrived(QPrivateSignal());
}

void CEmailManager::TakeArrived()
{
    QList<CEmailEx> arrived;
    {
        const std::scoped_lock lock(m_mutex);
        m_arrived.swap(arrived);
    }
    for (const CEmailEx& mail : arrived)
        Add(mail);
    SendNext();
    if (!arrived.isEmpty())
        emit SignalEmailsChanged();
}

QStringList CEmailManager::SplitReceivers(const QString& text)
{
    QStringList receivers;
    for (const QString& part : text.split(u';')) {
        if (const QString receiver = part.trimmed(); !receiver.isEmpty())
            receivers.append(receiver);
    }
    return receivers;
}

bool CEmailManager::IsAddress(const QString& text)
{
    static const QRegularExpression address(QStringLiteral("^[^\\s<>,;@]+@[^\\s<>,;@]+$"));
    constexpr int MaxLength = 63; // what a mail takes
    return address.match(text).hasMatch() && text.toUtf8().size() <= MaxLength;
}

static auto IsIn(CEmailEx::State state)
{
    return [state](const CEmailEx& mail) { return mail.Progress == state; };
}

static bool IsDue(const CEmailEx& mail)
{
    return mail.Progress == CEmailEx::Waiting && mail.Pause.hasExpired();
}

void CEmailManager::Add(const CEmailEx& mail)
{
    const auto waiting = std::count_if(m_emails.cbegin(), m_emails.cend(), IsIn(CEmailEx::Waiting));
    m_emails.append(mail);
    if (mail.Origin == CEmailEx::Automatic && waiting >= MaxWaiting)
        MakeRoom();
    ForgetOldest();
}

// The oldest that was tried already gives way, since the server may be back and take the new one at once. What the
// operator wrote stays.
void CEmailManager::MakeRoom()
{
    auto mail = std::find_if(m_emails.begin(), m_emails.end(), [](const CEmailEx& email) {
        return email.Origin == CEmailEx::Automatic && email.Progress == CEmailEx::Waiting && email.Repetitions > 0;
    });
    if (mail == m_emails.end()) {
        mail = std::prev(m_emails.end());
        mail->Complaints = {{QString(), tr("Too many e-mails are waiting.")}};
    }
    Finish(*mail, ErrorNo::MailNotSent);
}

void CEmailManager::SendNext()
{
    const CPublicClientController* controller = Modexa::FindController();
    auto due = m_emails | std::views::filter(&IsDue);
    const auto next = std::ranges::min_element(
        due, {}, [](const CEmailEx& mail) { return std::pair(mail.Origin, mail.Repetitions); });
    if (m_isEnding || !controller || next == due.end()
        || std::any_of(m_emails.begin(), m_emails.end(), IsIn(CEmailEx::Sending)))
        return;
    const Modexa::CMailDelivery delivery(*controller->GetServices().SystemManager->GetEmailConfig());
    m_hasNewSettings = std::exchange(m_delivery, delivery) != delivery;
    if (next->Receivers.isEmpty())
        next->Receivers = delivery.GetUsualReceivers();
    next->Progress = CEmailEx::Sending;
    m_idle.acquire();
    m_thread.PostTask([this, delivery, mail = *next] {
        const Modexa::MailOutcome outcome =
            delivery.IsSetUp() ? delivery.Send(mail) : Modexa::MailOutcome{ErrorNo::MailNotSent};
        // First, so that nobody finds the manager idle and the answer missing
        emit SignalSent(outcome, QPrivateSignal());
        m_idle.release();
    });
}

void CEmailManager::OnSent(const Modexa::MailOutcome& outcome)
{
    CEmailEx& mail = *std::find_if(m_emails.begin(), m_emails.end(), IsIn(CEmailEx::Sending));
    if (m_hasNewSettings)
        m_lastOfAlarms = EverybodyGotIt; // a new password may be mistyped
    mail.Complaints.remove({});
    for (const QString& receiver : mail.Receivers) // the others were refused for good before
        mail.Complaints.remove(receiver);
    mail.Complaints.insert(outcome.Complaints);
    // The operator repeats his own mail himself, but not for a folder that doesn't answer: what he wrote would be lost.
    const bool mayRepeat = mail.Origin == CEmailEx::Automatic || outcome.ErrorCode == ErrorNo::MailNotComposed;
    if (mayRepeat && !outcome.Deferred.isEmpty() && mail.Repetitions < int(m_pauses.size()))
        Repeat(mail, outcome.Deferred);
    else
        Finish(mail, outcome.ErrorCode);
    SendNext();
    emit SignalEmailsChanged();
}

void CEmailManager::Repeat(CEmailEx& mail, const QStringList& receivers)
{
    const std::chrono::milliseconds pause = m_pauses[mail.Repetitions++];
    mail.Receivers = receivers;
    mail.Progress = CEmailEx::Waiting;
    mail.Pause.setRemainingTime(pause);
    QTimer::singleShot(pause, Qt::PreciseTimer, this, [this] { // a coarse timer may come too early
        SendNext();
        emit SignalEmailsChanged();
    });
}

void CEmailManager::Finish(CEmailEx& mail, int errorCode)
{
    mail.ErrorCode = errorCode;
    mail.Progress = errorCode ? CEmailEx::Failed : CEmailEx::Sent;
    if (const CPublicClientController* controller = Modexa::FindController()) {
        Modexa::OperationLog::WriteRow(controller->GetServices(),
            errorCode ? OperationLogStruct::EmailSendFailed : OperationLogStruct::EmailSendSuccess);
    }
    if (!m_isEnding) // else the windows have gone
        Tell(mail);
}

void CEmailManager::Tell(const CEmailEx& mail)
{
    Modexa::CInformationMgr& notices = Modexa::Notices();
    const Outcome outcome = mail.ErrorCode ? NobodyGotIt : mail.Complaints.isEmpty() ? EverybodyGotIt : SomeGotIt;
    const QString failure = Modexa::CMailDelivery::DescribeFailure(mail.ErrorCode, mail.Complaints);
    if (mail.Origin == CEmailEx::Automatic) {
        if (IsNewOfAlarms(mail, outcome) && outcome != EverybodyGotIt)
            notices.ShowInfoAtRightBottomANDAddEvent(mail.Subject + QStringLiteral(": ") + failure, nullptr);
    } else if (outcome == EverybodyGotIt) {
        notices.ShowSuccess(tr("The e-mail was sent.") + u'\n' + mail.Subject, nullptr);
    } else {
        notices.ShowLastErrorInfo(failure, mail.Subject);
    }
}

// Alarms repeat a failure, and the operator is told once, also of each refused receiver. The server's words don't
// count: some put a number into each answer. It isn't over while others still wait for the server: a full queue loses
// one mail for each that gets through.
bool CEmailManager::IsNewOfAlarms(const CEmailEx& mail, Outcome outcome)
{
    if (outcome < m_lastOfAlarms && std::any_of(m_emails.cbegin(), m_emails.cend(), &IsDue))
        return false;
    const QSet<QString> refused(mail.Complaints.keyBegin(), mail.Complaints.keyEnd());
    const bool isNew = std::exchange(m_lastOfAlarms, outcome) != outcome || !m_toldRefused.contains(refused);
    m_toldRefused = outcome == NobodyGotIt ? m_toldRefused + refused : refused;
    return isNew;
}

void CEmailManager::ForgetOldest()
{
    const auto oldest = std::find_if(m_emails.cbegin(), m_emails.cend(),
        [](const CEmailEx& mail) { return mail.Progress == CEmailEx::Sent || mail.Progress == CEmailEx::Failed; });
    if (m_emails.size() > MaxListed && oldest != m_emails.cend())
        m_emails.erase(oldest);
}
