#pragma once

#include "platform/modexa/MailDelivery.h"
#include "platform/rivet/MessageLoop.h"
#include "platform/toolkit/Singleton.h"

#include <QObject>
#include <QSet>

#include <array>
#include <chrono>
#include <optional>
#include <semaphore>

// Sends mails one after the other, on a thread of its own: first the operator's, then new ones of alarms. The settings
// are read afresh for each. An alarm's mail is repeated when its server can't be reached or refuses it for now.
class CEmailManager : public QObject {
    Q_OBJECT

public:
    static constexpr int MaxWaiting = 200; // with a further automatic mail one of them counts as failed
    static constexpr int MaxReceivers = 3;

    CEmailManager();
    ~CEmailManager() override;

    // Sends what waits. May be called again and again.
    void Init();
    // At the client's exit, while the log is still written. The mail that is being sent gets a few more seconds; those
    // that wait count as failed.
    void End();

    using Pauses = std::array<std::chrono::milliseconds, 3>;
    void SetPauses(const Pauses& pauses) { m_pauses = pauses; } // before the repetitions of an alarm's mail

    // Any thread; both queue the mail and return at once.
    void CreateEmail(const QString& subject, const QString& body, const QStringList& attachments,
        CEmailEx::SendType sendType, CEmailEx::OperType operType);
    void Queue(CEmailEx mail);

    // Oldest first. GUI thread, like the signal.
    const QList<CEmailEx>& GetEmails() const { return m_emails; }

    // The receivers of a text in which they are joined by ";".
    static QStringList SplitReceivers(const QString& text);
    static bool IsAddress(const QString& text); // of one receiver

signals:
    void SignalEmailsChanged();

    // For the manager itself: they bring the work to the GUI thread.
    void SignalArrived(QPrivateSignal);
    void SignalSent(const Modexa::MailOutcome& outcome, QPrivateSignal);

private:
    enum Outcome { EverybodyGotIt, SomeGotIt, NobodyGotIt };

    void TakeArrived();
    void Add(const CEmailEx& mail);
    void MakeRoom();
    void SendNext();
    void OnSent(const Modexa::MailOutcome& outcome);
    void Repeat(CEmailEx& mail, const QStringList& receivers);
    void Finish(CEmailEx& mail, int errorCode);
    void Tell(const CEmailEx& mail);
    bool IsNewOfAlarms(const CEmailEx& mail, Outcome outcome);
    void ForgetOldest();

    std::mutex m_mutex;
    QList<CEmailEx> m_arrived;

    QList<CEmailEx> m_emails; // of the GUI thread
    bool m_isEnding = false;
    Pauses m_pauses{std::chrono::minutes(1), std::chrono::minutes(5), std::chrono::minutes(15)};
    std::optional<Modexa::CMailDelivery> m_delivery; // of the last attempt
    bool m_hasNewSettings = false; // it has, against the one before
    Outcome m_lastOfAlarms = EverybodyGotIt; // as far as the operator was told
    QSet<QString> m_toldRefused; // receivers
    std::binary_semaphore m_idle{1}; // taken while a mail is being sent
    Rivet::CMessageLoopWorkThread m_thread;
};
