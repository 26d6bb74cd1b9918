#include <QCoreApplication>
#include <QLocalSocket>

#include <cstdio>
#include <iostream>

static constexpr const char* UsageText =
    R"(Usage: sitectl <command>, or sitectl - for commands from the input, one a line

  devices                          all devices with address and state
  state <device>                   sessions, clock, outputs and what else it does now
  offline <device> [channel]       takes it or one of its channels off line
  online <device> [channel]
  silent <device>                  off line, and each log-in lasts until the connect time is over; "online" ends it
  slow <device> <milliseconds>     each answer takes that long
  password <device> <text>         changes its password
  refuse <device> <code> [call=<function>] [key=<command>] [channel=<n>] [times=<n>] [after=<n>] [item=1]
                                   lets calls fail with this error code
  allow [device]                   ends that
  calls [word ...]                 the calls that devices have answered; "calls clear" forgets them
  records <device> [command [channel [offset [hex]]]]
                                   lists, reads or writes its configuration records
  alarm <device> <alarm> [number ...] [for=<seconds>]
                                   raises an alarm, as in "alarm Gatehouse motion 2"
  alarm <device> raw <command> [hex]
                                   sends any message
  burst <device> <count>           raises so many alarms of its cameras at once, as different as they allow
  volume <device> <channel> <value ...>
                                   the next samples of its microphone, 0 to 100
  log <device> <count> [major minor]
                                   adds so many entries to its log, a second apart, up to now
  reset <device>                   forgets its records
  reload                           reads the site file again

A device is its name. Where several can be meant, * stands for all.

The alarms, and what their numbers mean; without numbers the first that there is:
  motion loss tamper signal record resolution vca       channels
  line enter leave intrusion face defocus scene         channel
  audio-lost audio-jump quality pir help                channel
  wireless                                              channel, wireless id
  input                                                 input, related channels
  disk-full unformatted disk-error raid                 disks, from 0
  standard access poe
and those of a cascading server:
  board-out board-in                                    board
  hot cold                                              board (0 is the main board), degrees
  fan subsystem                                         their numbers
  matrix-access panel
)";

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
    qputenv("LC_ALL", "C.UTF-8"); // else Qt complains on a machine without a locale
    const QCoreApplication application(argc, argv);
    const QStringList words = QCoreApplication::arguments().mid(1);
    if (words.isEmpty()) {
        std::fputs(UsageText, stderr);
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
