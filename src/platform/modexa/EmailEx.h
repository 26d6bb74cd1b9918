#pragma once

#include <QDateTime>
#include <QDeadlineTimer>
#include <QString>
#include <QStringList>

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
    QString Complaint; // the mail server's, or why it was not reached; also of a mail that not everybody has got
    int Repetitions = 0;
    QDeadlineTimer Pause; // before the next attempt
};
