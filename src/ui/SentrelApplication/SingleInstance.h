#pragma once

#include <QLocalServer>
#include <QLockFile>

namespace Sentrel {

// One client for each login and program folder. A lock that a crash left behind counts for nothing.
class CSingleInstance : public QObject {
    Q_OBJECT

public:
    explicit CSingleInstance(const QString& id);

    bool IsFirst() const { return m_isFirst; }
    void ActivateFirst(); // by a second start

signals:
    void SignalActivate(); // in the first instance

private:
    QString m_path;
    QLockFile m_lock;
    QLocalServer m_server;
    bool m_isFirst;
};

} // namespace Sentrel
