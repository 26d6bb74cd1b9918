#include "ui/SentrelApplication/SingleInstance.h"

#include <QCryptographicHash>
#include <QLocalSocket>
#include <QStandardPaths>

namespace Sentrel {

static QString PathOf(const QString& id)
{
    const QByteArray home = qgetenv("SENTREL_HOME");
    const QByteArray name =
        QCryptographicHash::hash(id.toUtf8() + '\n' + home, QCryptographicHash::Sha1).toHex().first(16);
    return QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + "/sentrel-" + name;
}

CSingleInstance::CSingleInstance(const QString& id)
    : m_path(PathOf(id))
    , m_lock(m_path + ".lock")
{
    m_lock.setStaleLockTime(0); // however long it runs
    m_isFirst = m_lock.tryLock();
    if (!m_isFirst)
        return;
    QLocalServer::removeServer(m_path);
    m_server.setSocketOptions(QLocalServer::UserAccessOption);
    m_server.listen(m_path);
    connect(&m_server, &QLocalServer::newConnection, this, [this] {
        delete m_server.nextPendingConnection();
        emit SignalActivate();
    });
}

void CSingleInstance::ActivateFirst()
{
    QLocalSocket socket;
    socket.connectToServer(m_path);
    socket.waitForConnected(1000);
}

} // namespace Sentrel
