/*
 * Runs a small HTTP server for one client process and tells that client its port through a shared
 * memory block, which must exist before this program starts. main takes a lock named after the
 * block, checks the client, attaches, starts the server and then announces the port. After that it
 * polls the same block until the exit text stands in it or the client's process is gone.
 */
#include "api/StreamServerMemory.h"
#include "platform/localhttp/Server.h"

#include <QCoreApplication>
#include <QLockFile>
#include <QSharedMemory>

#include <cerrno>
#include <csignal>
#include <cstring>

// The stream server. It ends with its client.

using namespace StreamServerMemory;

static constexpr auto Pause = std::chrono::milliseconds(200);
static constexpr int LongestWaitForLock = 3000; // milliseconds

static void Announce(QSharedMemory& memory, int port)
{
    // Port and text are written under one lock, so a reader that locks too never finds the ready
    // text without its port.
    memory.lock();
    auto* data = static_cast<char*>(memory.data());
    std::memcpy(data, &port, sizeof port);
    std::memcpy(data + TextPlace, ReadyText, sizeof ReadyText);
    memory.unlock();
}

static bool IsToldToExit(QSharedMemory& memory)
{
    memory.lock();
    const bool isTold = std::strcmp(static_cast<const char*>(memory.constData()) + TextPlace, ExitText) == 0;
    memory.unlock();
    return isTold;
}

static bool IsRunning(pid_t process)
{
    // Signal 0 delivers nothing and only tests the process. A refusal for lack of rights still
    // proves that it exists, so only ESRCH counts as gone.
    return kill(process, 0) == 0 || errno != ESRCH;
}

static void Answer(const httplib::Request& request, const std::string&, httplib::Response& answer)
{
    if (request.path == "/")
        answer.set_content("quellbox " SENTREL_VERSION "\n", "text/plain");
    else
        answer.status = 404;
}

int main(int argc, char** argv)
{
    QCoreApplication application(argc, argv);
    if (argc != 3) {
        std::fputs("Usage: quellbox <shared memory> <process id of the client>\n", stderr);
        return 2;
    }
    const QString key = QString::fromLocal8Bit(argv[1]);
    QLockFile lock(QSharedMemory(key).nativeKey() + LockEnding); // outlives the memory
    // With 0 a lock never goes stale by age, however long its holder runs.
    lock.setStaleLockTime(0);
    QSharedMemory memory(key);
    // Text that is no number gives 0, which is refused below: to kill(), 0 and negative numbers
    // mean process groups.
    const pid_t client = QByteArray(argv[2]).toInt();
    if (client <= 0 || !lock.tryLock(LongestWaitForLock) || !IsRunning(client) || !memory.attach())
        return 1;

    LocalHttp::CServer server(Answer);
    const int port = server.Start("127.0.0.1");
    if (port == 0)
        return 1;
    Announce(memory, port);
    while (!IsToldToExit(memory) && IsRunning(client))
        std::this_thread::sleep_for(Pause);
    return 0;
}
