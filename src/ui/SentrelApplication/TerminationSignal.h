#pragma once

#include <QSocketNotifier>

namespace Sentrel {

// Turns SIGTERM and SIGHUP, by which the system asks a program to end, into a signal on the GUI thread. One object at a
// time.
class CTerminationSignal : public QObject {
    Q_OBJECT

public:
    CTerminationSignal();
    ~CTerminationSignal() override;

    bool IsReceived() const; // also before the signal below has had its turn
    void Receive(); // as if the system had sent one

signals:
    void SignalReceived();

private:
    QSocketNotifier m_notifier;
};

} // namespace Sentrel
