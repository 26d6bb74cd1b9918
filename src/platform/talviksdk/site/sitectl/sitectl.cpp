#include <QCoreApplication>
#include <QLocalSocket>

#include <cstdio>
#include <iostream>

static QString ControlPath()
{
    const QString home = qEnvironmentVariable("SENTREL_HOME", QCoreApplication::applicationDirPath());
    return home + "/site/control";
}

static QByteArray ReadLine(QLocalSocket& site)
{
    while (!site.canReadLine() && site.waitForReadyRead(-1)) { }
    return site.readLine();
}

// Sends one command and prints the answer.
static bool Run(QLocalSocket& site, const QByteArray& line)
{
    site.write(line + '\n');
    const QList<QByteArray> head = ReadLine(site).trimmed().split(' ');
    const qint64 size = head.value(1).toLongLong();
    while (site.bytesAvailable() < size && site.waitForReadyRead(-1)) { }
    const QByteArray text = site.read(size);
    const bool done = head.first() == "ok";
    std::FILE* output = done ? stdout : stderr;
    std::fwrite(text.constData(), 1, std::size_t(text.size()), output);
    if (!done)
        std::fputs(text.isEmpty() ? "The client has gone away.\n" : "\n", output);
    return done;
}

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QStringList words = QCoreApplication::arguments().mid(1);
    if (words.isEmpty()) {
        std::fputs(
            "Usage: sitectl <command> [arguments], or sitectl - for commands from the input, one a line\n", stderr);
        return 1;
    }
    QLocalSocket site;
    site.connectToServer(ControlPath());
    if (!site.waitForConnected()) {
        std::fprintf(stderr, "No client answers at %s.\n", qUtf8Printable(ControlPath()));
        return 1;
    }
    if (words != QStringList{"-"})
        return Run(site, words.join(' ').toUtf8()) ? 0 : 1;
    bool done = true;
    for (std::string line; std::getline(std::cin, line);)
        done = line.find_first_not_of(" \t\r") == std::string::npos
            || (Run(site, QByteArray::fromStdString(line)) && done);
    return done ? 0 : 1;
}
