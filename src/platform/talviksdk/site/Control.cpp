/*
 * Answers command lines on a local socket from a thread of its own. Serve listens in the folder,
 * ReadLines hands each whole line to Execute, and Reply sends the answer back. The constructor
 * waits until Serve has passed out its event loop, which the destructor later asks to quit.
 */
#include "platform/talviksdk/site/Control.h"

#include "platform/talviksdk/site/Commands.h"

#include <QDir>
#include <QEventLoop>
#include <QLocalServer>
#include <QLocalSocket>

namespace site {

static constexpr qint64 LongestLine = 1 << 20;

static void Reply(QLocalSocket* client, const Answer& answer)
{
    // The size in bytes comes first since the text may have several lines: "ok 5" and a line
    // break, then five bytes.
    client->write((answer.ok ? "ok " : "error ") + QByteArray::number(qsizetype(answer.text.size())) + '\n');
    client->write(answer.text.data(), qint64(answer.text.size()));
}

static void ReadLines(QLocalSocket* client)
{
    while (client->canReadLine()) {
        const QByteArray line = client->readLine().trimmed();
        if (!line.isEmpty())
            Reply(client, Execute(line.toStdString()));
    }
    // What is left is the start of a line. The read buffer holds no more than this, so a full one
    // could never get its line break.
    if (client->bytesAvailable() < LongestLine)
        return;
    Reply(client, {false, "The line is too long."});
    client->disconnectFromServer();
}

Control::Control(const QString& folder)
    : m_folder(folder)
{
    std::promise<QEventLoop*> ready;
    std::future<QEventLoop*> loop = ready.get_future();
    m_thread = std::thread([this, ready = std::move(ready)]() mutable { Serve(std::move(ready)); });
    m_loop = loop.get();
}

Control::~Control()
{
    // Queued, so that the loop's own thread quits it, even when exec has not begun yet.
    QMetaObject::invokeMethod(m_loop, "quit", Qt::QueuedConnection);
    m_quitting.count_down();
    m_thread.join();
}

// Another program of the same folder answers there already.
static bool IsServed(const QString& path)
{
    QLocalSocket probe;
    probe.connectToServer(path);
    return probe.waitForConnected(1000);
}

void Control::Serve(std::promise<QEventLoop*> ready)
{
    QEventLoop loop;
    const QString path = m_folder + "/control";
    QLocalServer server;
    server.setSocketOptions(QLocalServer::UserAccessOption);
    QObject::connect(&server, &QLocalServer::newConnection, &server, [&server] {
        while (QLocalSocket* client = server.nextPendingConnection()) {
            client->setReadBufferSize(LongestLine);
            QObject::connect(client, &QLocalSocket::readyRead, client, [client] { ReadLines(client); });
            QObject::connect(client, &QLocalSocket::disconnected, client, &QObject::deleteLater);
        }
    });
    // Asked before removeServer, which would take the socket from a program still listening; a
    // leftover one would make listen fail.
    if (QDir().mkpath(m_folder) && !IsServed(path)) {
        QLocalServer::removeServer(path);
        if (!server.listen(path))
            qWarning("sitectl cannot reach this site: %s", qUtf8Printable(server.errorString()));
    }
    // Set even when nothing listens, or the constructor would wait for ever.
    ready.set_value(&loop);
    loop.exec();
    // The call that ended the loop may still be waking this thread's event dispatcher.
    m_quitting.wait();
}

} // namespace site
