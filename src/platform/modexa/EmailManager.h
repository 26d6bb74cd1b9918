#pragma once

#include "platform/modexa/EmailEx.h"
#include "platform/rivet/MessageLoop.h"
#include "platform/toolkit/Singleton.h"

#include <QObject>

#include <semaphore>

// Sends mails one after the other, on a thread of its own. The settings are read afresh for each.
class CEmailManager : public QObject {
    Q_OBJECT

public:
    static constexpr int MaxWaiting = 200; // a further automatic mail counts as failed
    static constexpr int MaxReceivers = 3;

    CEmailManager();
    ~CEmailManager() override;

    // Sends what waits. May be called again and again.
    void Init();
    // At the client's exit, while the log is still written. The mail that is being sent gets a few more seconds; those
    // that wait count as failed.
    void End();

    // Any thread; both queue the mail and return at once.
    void CreateEmail(const QString& subject, const QString& body, const QStringList& attachments,
        CEmailEx::SendType sendType, CEmailEx::OperType operType);
    void Queue(CEmailEx mail);

    // Oldest first. GUI thread, like the signal.
    const QList<CEmailEx>& GetEmails() const { return m_emails; }

    // The receivers of a text in which they are joined by ";".
    static QStringList SplitReceivers(const QString& text);

signals:
    void SignalEmailsChanged();

    // For the manager itself: they bring the work to the GUI thread.
    void SignalArrived(QPrivateSignal);
    void SignalSent(int errorCode, const QString& refusal, QPrivateSignal);

private:
    void TakeArrived();
    void Add(const CEmailEx& mail);
    void SendNext();
    void OnSent(int errorCode, const QString& refusal);
    void TellRefusal(const CEmailEx& mail, const QString& refusal);
    void Finish(CEmailEx& mail, int errorCode);
    void ForgetOldest();

    std::mutex m_mutex;
    QList<CEmailEx> m_arrived;

    QList<CEmailEx> m_emails; // of the GUI thread
    bool m_isEnding = false;
    bool m_lackedServer = false; // when the last alarm's mail was due; the operator is told once
    QString m_refusal; // of the last mail; alarms repeat it, and the operator is told once
    std::binary_semaphore m_idle{1}; // taken while a mail is being sent
    Rivet::CMessageLoopWorkThread m_thread;
};
