#include "platform/modexa/EmailManager.h"

#include "api/ErrorCode.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/ErrorText.h"
#include "platform/modexa/MailDelivery.h"
#include "platform/modexa/OperationLog.h"
#include "platform/postiva/Postiva.h"

#include <algorithm>
#include <chrono>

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
    emit SignalArrived({});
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
    emit SignalArrived({});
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

static auto IsIn(CEmailEx::State state)
{
    return [state](const CEmailEx& mail) { return mail.Progress == state; };
}

void CEmailManager::Add(const CEmailEx& mail)
{
    const auto waiting = std::count_if(m_emails.cbegin(), m_emails.cend(), IsIn(CEmailEx::Waiting));
    m_emails.append(mail);
    if (mail.Origin == CEmailEx::Automatic && waiting >= MaxWaiting)
        Finish(m_emails.last(), ErrorNo::MailNotSent);
    ForgetOldest();
}

void CEmailManager::SendNext()
{
    const CPublicClientController* controller = Modexa::FindController();
    const auto next = std::find_if(m_emails.begin(), m_emails.end(), IsIn(CEmailEx::Waiting));
    if (m_isEnding || !controller || next == m_emails.end()
        || std::any_of(m_emails.begin(), m_emails.end(), IsIn(CEmailEx::Sending)))
        return;
    const Modexa::CMailDelivery delivery(*controller->GetServices().SystemManager->GetEmailConfig());
    if (next->Receivers.isEmpty())
        next->Receivers = delivery.GetUsualReceivers();
    next->Progress = CEmailEx::Sending;
    m_idle.acquire();
    m_thread.PostTask([this, delivery, mail = *next] {
        const auto [errorCode, refusal] =
            delivery.IsSetUp() ? delivery.Send(mail) : Modexa::MailOutcome{ErrorNo::MailNotSent};
        emit SignalSent(errorCode, refusal, {}); // first, so that nobody finds the manager idle and the answer missing
        m_idle.release();
    });
}

void CEmailManager::OnSent(int errorCode, const QString& refusal)
{
    CEmailEx& mail = *std::find_if(m_emails.begin(), m_emails.end(), IsIn(CEmailEx::Sending));
    TellRefusal(mail, refusal);
    Finish(mail, errorCode);
    SendNext();
    emit SignalEmailsChanged();
}

void CEmailManager::TellRefusal(const CEmailEx& mail, const QString& refusal)
{
    const bool isKnown = std::exchange(m_refusal, refusal) == refusal && mail.Origin == CEmailEx::Automatic;
    if (!refusal.isEmpty() && !isKnown && !m_isEnding)
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(refusal, nullptr);
}

void CEmailManager::Finish(CEmailEx& mail, int errorCode)
{
    mail.ErrorCode = errorCode;
    mail.Progress = errorCode ? CEmailEx::Failed : CEmailEx::Sent;
    if (const CPublicClientController* controller = Modexa::FindController()) {
        Modexa::OperationLog::WriteRow(controller->GetServices(),
            errorCode ? OperationLogStruct::EmailSendFailed : OperationLogStruct::EmailSendSuccess);
    }
    if (m_isEnding) // the windows have gone
        return;
    auto* information = SentrelGUIToolkit::CUiSingleton<Modexa::CInformationMgr>::Instance();
    if (mail.Origin == CEmailEx::Automatic) {
        const CPublicClientController* controller = Modexa::FindController();
        const bool lacksServer = errorCode && controller && controller->CheckEmailConfigEmpty();
        if (!std::exchange(m_lackedServer, lacksServer) && lacksServer) {
            information->ShowInfoAtRightBottomANDAddEvent(
                tr("The e-mail of an alarm was not sent: no mail server, sender or receiver is set in System Option."),
                nullptr);
        }
        return;
    }
    if (errorCode)
        information->ShowLastErrorInfo(Modexa::GetErrorText(ErrorModule::Client, errorCode), mail.Subject);
    else
        information->ShowSuccess(tr("The e-mail was sent.") + u'\n' + mail.Subject, nullptr);
}

void CEmailManager::ForgetOldest()
{
    const auto oldest = std::find_if(m_emails.cbegin(), m_emails.cend(),
        [](const CEmailEx& mail) { return mail.Progress == CEmailEx::Sent || mail.Progress == CEmailEx::Failed; });
    if (m_emails.size() > MaxListed && oldest != m_emails.cend())
        m_emails.erase(oldest);
}
