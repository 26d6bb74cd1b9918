/*
 * Takes an exclusive lock on client.lock in the constructor; the process that gets it listens on a
 * local socket and writes the socket's path into the file. A later start is refused the lock,
 * reads the path and connects, which makes the first one emit SignalActivate.
 */
#include "ui/SentrelApplication/SingleInstance.h"

#include "platform/toolkit/Paths.h"

#include <QLocalSocket>
#include <QStandardPaths>

#include <sys/file.h>

namespace Sentrel {

// Where the file can't be opened, the databases beside it can't either, and the start says so.
static bool Lock(QFile& file)
{
    QDir().mkpath(SentrelGUIToolkit::GetTargetPath());
    return !file.open(QIODevice::ReadWrite, QFile::ReadOwner | QFile::WriteOwner)
        || flock(file.handle(), LOCK_EX | LOCK_NB) == 0;
}

CSingleInstance::CSingleInstance()
    : m_lock(SentrelGUIToolkit::GetTargetPathFile("client.lock"))
    , m_isFirst(Lock(m_lock))
{
    if (m_isFirst)
        Listen();
}

void CSingleInstance::Listen()
{
    const QString path = QString("%1/sentrel-%2")
                             .arg(QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation))
                             .arg(QCoreApplication::applicationPid());
    // A socket file left by an earlier process with the same number would make listen fail.
    QLocalServer::removeServer(path);
    m_server.setSocketOptions(QLocalServer::UserAccessOption);
    m_server.listen(path);
    m_lock.resize(0);
    m_lock.write(path.toUtf8());
    m_lock.flush();
    connect(&m_server, &QLocalServer::newConnection, this, [this] {
        // Connecting is the whole message, so the connection can go at once.
        delete m_server.nextPendingConnection();
        emit SignalActivate();
    });
}

void CSingleInstance::ActivateFirst()
{
    QLocalSocket socket;
    socket.connectToServer(QString::fromUtf8(m_lock.readAll()));
    socket.waitForConnected(1000);
}

} // namespace Sentrel
