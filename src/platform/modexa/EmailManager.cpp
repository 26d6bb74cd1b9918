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

CEmailManager::CEmailManager()
{
    connect(this, &CEmailManager::SignalArrived, this, &CEmailManager::TakeArrived);
    connect(this, &CEmailManager::SignalSent, this, &CEmailManager::OnSent);
    m_thread.Start();
}

CEmailManager::~CEmailManager()
{
    if (!m_idle.try_acquire_for(std::chrono::seconds(5)))
        stop_sending();
    m_thread.Stop();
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
    if (!controller || next == m_emails.end() || std::any_of(m_emails.begin(), m_emails.end(), IsIn(CEmailEx::Sending)))
        return;
    const Modexa::CMailDelivery delivery(*controller->GetServices().SystemManager->GetEmailConfig());
    if (next->Receivers.isEmpty())
        next->Receivers = delivery.GetUsualReceivers();
    next->Progress = CEmailEx::Sending;
    m_idle.acquire();
    m_thread.PostTask([this, delivery, mail = *next] {
        const int errorCode = delivery.Send(mail);
        m_idle.release();
        emit SignalSent(errorCode, {});
    });
}

void CEmailManager::OnSent(int errorCode)
{
    Finish(*std::find_if(m_emails.begin(), m_emails.end(), IsIn(CEmailEx::Sending)), errorCode);
    SendNext();
    emit SignalEmailsChanged();
}

void CEmailManager::Finish(CEmailEx& mail, int errorCode)
{
    mail.ErrorCode = errorCode;
    mail.Progress = errorCode ? CEmailEx::Failed : CEmailEx::Sent;
    if (const CPublicClientController* controller = Modexa::FindController()) {
        Modexa::OperationLog::WriteRow(controller->GetServices(),
            errorCode ? OperationLogStruct::EmailSendFailed : OperationLogStruct::EmailSendSuccess);
    }
    if (mail.Origin == CEmailEx::Automatic)
        return;
    auto* information = SentrelGUIToolkit::CUiSingleton<Modexa::CInformationMgr>::Instance();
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
