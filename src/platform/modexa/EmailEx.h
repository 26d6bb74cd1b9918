#pragma once

#include <QDateTime>
#include <QDeadlineTimer>
#include <QMap>
#include <QString>
#include <QStringList>

// What the mail server had against each receiver. Without an address: against the mail, or why it was not reached.
using MailComplaints = QMap<QString, QString>;

// A mail and what has become of it.
struct CEmailEx {
    enum SendType : int { PlainText = 0 };
    enum OperType : int { Manual = 0, Automatic = 1 }; // sent by the operator, or by an alarm
    enum State : int { Waiting, Sending, Sent, Failed };

    QString Subject;
    QString Body;
    QStringList Attachments; // paths
    QStringList Receivers; // empty: those of the settings at the time of sending
    SendType Type = PlainText;
    OperType Origin = Manual;
    QDateTime Time; // when it was queued
    State Progress = Waiting;
    int ErrorCode = 0; // why it failed, one of the client's own
    MailComplaints Complaints; // also of a mail that not everybody has got
    int Repetitions = 0;
    QDeadlineTimer Pause; // before the next attempt
};
