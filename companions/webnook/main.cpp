#include "WebServer.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QCryptographicHash>
#include <QDir>
#include <QLocalServer>
#include <QLocalSocket>
#include <QLockFile>
#include <QStandardPaths>
#include <QTimer>

#include <cerrno>
#include <csignal>
#include <fcntl.h>
#include <unistd.h>

// The web server. "-s start" returns when it listens, "-s stop" when it has ended.

namespace {

constexpr int Failure = 1;
constexpr int WrongUse = 2;

int Complain(const QString& text, int result = Failure)
{
    std::fprintf(stderr, "webnook: %s\n", qPrintable(text));
    return result;
}

// One server for each program folder; without one named, that of the client which lies beside.
QString NameOfInstance(const QString& clientPath)
{
    QString folder = clientPath.isEmpty() ? qEnvironmentVariable("SENTREL_HOME") : clientPath;
    if (folder.isEmpty())
        folder = QCoreApplication::applicationDirPath();
    const QByteArray path = QDir::cleanPath(QDir(folder).absolutePath()).toUtf8();
    return QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + "/webnook-"
        + QCryptographicHash::hash(path, QCryptographicHash::Sha1).toHex().first(16);
}

int Stop(const QString& name)
{
    constexpr int LongestWait = 10000;
    QLocalSocket socket;
    socket.connectToServer(name);
    if (!socket.waitForConnected(LongestWait))
        return 0; // nothing runs
    const bool hasEnded = socket.state() == QLocalSocket::UnconnectedState || socket.waitForDisconnected(LongestWait);
    return hasEnded ? 0 : Complain("The server does not end.");
}

bool IsRunning(pid_t process)
{
    return kill(process, 0) == 0 || errno != ESRCH;
}

// The caller of "start" waits for this byte.
void TellReady(int pipe)
{
    const int nowhere = open("/dev/null", O_RDWR);
    for (int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        dup2(nowhere, stream);
    close(nowhere);
    [[maybe_unused]] const auto written = write(pipe, "1", 1);
    close(pipe);
}

int Serve(const QString& name, int webPort, int syncPort, pid_t client, int readyPipe)
{
    QLocalServer orders;
    QLockFile lock(name + ".lock");
    lock.setStaleLockTime(0);
    if (!lock.tryLock(1000))
        return Complain("The server is running already.");
    QLocalServer::removeServer(name); // a crash leaves it
    orders.setSocketOptions(QLocalServer::UserAccessOption);
    QObject::connect(&orders, &QLocalServer::newConnection, qApp, [&orders] {
        // This copy closes with the process: until then "stop" waits.
        [[maybe_unused]] const int copy = dup(int(orders.nextPendingConnection()->socketDescriptor()));
        QCoreApplication::quit();
    });
    if (!orders.listen(name))
        return Complain(orders.errorString());

    WebServer server(syncPort);
    if (!server.Start(webPort))
        return Complain(QString("Port %1 is taken.").arg(webPort));
    TellReady(readyPipe);

    // The port of a client that is gone may be given to anybody, who would then read the visitors' passwords.
    QTimer timer;
    QObject::connect(&timer, &QTimer::timeout, qApp, [client] {
        if (client > 0 && !IsRunning(client))
            QCoreApplication::quit();
    });
    timer.start(500);
    QCoreApplication::exec();
    alarm(5); // a client that doesn't answer does not hold up the end
    return 0;
}

// Runs this program again as the server, a process of its own, and waits until that listens or has given up.
int Launch(QList<QByteArray> arguments)
{
    int ends[2];
    if (pipe(ends) != 0)
        return Complain(qt_error_string());
    const QByteArray program = QCoreApplication::applicationFilePath().toLocal8Bit();
    arguments += {"-ready", QByteArray::number(ends[1])};
    std::vector<char*> words;
    for (QByteArray& argument : arguments)
        words.push_back(argument.data());
    words.push_back(nullptr);

    const pid_t server = fork();
    if (server == 0) {
        close(ends[0]);
        setsid();
        execv(program, words.data());
        _exit(Failure);
    }
    close(ends[1]);
    char ready = 0;
    return server > 0 && read(ends[0], &ready, 1) == 1 ? 0 : Failure;
}

} // namespace

int main(int argc, char** argv)
{
    QCoreApplication application(argc, argv);
    QCommandLineParser options;
    options.setSingleDashWordOptionMode(QCommandLineParser::ParseAsLongOptions);
    options.addOptions({
        {"s", "What to do.", "start|stop"},
        {"cmsp", "Port of the client's synchronisation server.", "port"},
        {"smsp", "Port of the client's stream server.", "port"},
        {"clientpath", "The client's program folder.", "folder"},
        {"webp", "Port on which the web server listens.", "port"},
        {"pid", "Process id of the client: the web server ends with it.", "id"},
        {"ready", "Only for the server itself: where it tells that it listens.", "descriptor"},
    });
    if (!options.parse(application.arguments()))
        return Complain(options.errorText(), WrongUse);

    const QString name = NameOfInstance(options.value("clientpath"));
    if (options.value("s") == "stop")
        return Stop(name);
    const int webPort = options.value("webp").toUShort();
    const int syncPort = options.value("cmsp").toUShort();
    if (options.value("s") != "start" || webPort == 0 || syncPort == 0)
        return Complain("Use: webnook -s stop | -s start -cmsp <port> -webp <port>\n" + options.helpText(), WrongUse);
    if (!options.isSet("ready"))
        return Launch(QList<QByteArray>(argv, argv + argc));
    return Serve(name, webPort, syncPort, options.value("pid").toInt(), options.value("ready").toInt());
}
