#pragma once

#include <QFile>
#include <QLocalServer>

namespace Sentrel {

// One client for each program folder, by whatever path it is named. The lock is a file in it, which the system releases
// when the process ends in any way; it names the socket on which a second start calls the first.
class CSingleInstance : public QObject {
    Q_OBJECT

public:
    CSingleInstance();

    bool IsFirst() const { return m_isFirst; }
    void ActivateFirst(); // by a second start

signals:
    void SignalActivate(); // in the first instance

private:
    void Listen();

    QFile m_lock;
    QLocalServer m_server;
    bool m_isFirst;
};

} // namespace Sentrel
