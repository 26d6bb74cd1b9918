/*
 * Writes through RIVET_LOG between Start and Stop of the one log object and reads the files back.
 * Each test that writes has a path of its own below SENTREL_HOME, so the line counts do not mix.
 * The last test leaves the log running, so the end of the process is tested along with it.
 */
#include "platform/rivet/Log.h"
#include "fixtures/TestMain.h"

#include <QDir>
#include <QFile>

#include <clocale>

// Made before the log starts, so destroyed after log4cxx has gone: a log that still calls it then hangs or crashes.
static const struct LogsAtTheVeryEnd {
    ~LogsAtTheVeryEnd() { RIVET_LOG(Info, "[Test]", "the last line"); }
} s_logsAtTheVeryEnd;

static Rivet::details::CLog& Log()
{
    return *Rivet::CSingleton<Rivet::details::CLog>::Instance();
}

static QStringList ReadLines(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()).split('\n', Qt::SkipEmptyParts)
                                          : QStringList();
}

class LogTest : public QObject {
    Q_OBJECT
private slots:
    void LinesHoldAllTheyShould()
    {
        // The C locale knows no letters beyond ASCII. The folder's name and the text must come
        // through as UTF-8 nevertheless.
        std::setlocale(LC_ALL, "C");
        const QString path = qEnvironmentVariable("SENTREL_HOME") + "/Käse/client.log";
        QVERIFY(Log().Start(path.toStdString()));
        RIVET_LOG(Debug, "[Guide]", "camera %d: %s", 7, "Tür");
        // Must stay right below the call whose line number it computes, as the pattern looks for
        // that number.
        const int line = __LINE__ - 1;
        RIVET_LOG(Fatal, "[Guide]", "%s", std::string(2000, 'x').c_str());
        RIVET_LOG(Error, "[Guide]", "%s", "not UTF-8: \xC3\x28 \xFF");
        RIVET_LOG(Info, "[Guide]", "the end");
        Log().Stop();
        RIVET_LOG(Info, "[Guide]", "this one goes to stderr");

        const QStringList lines = ReadLines(path);
        // Five lines were logged, but the one after Stop must not be in the file.
        QCOMPARE(lines.size(), 4);
        const QRegularExpression first(
            QString(R"(^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\S* DEBUG +\[Guide\] camera 7: Tür \(LogTest\.cpp:%1\)$)")
                .arg(line));
        QVERIFY2(first.match(lines[0]).hasMatch(), qPrintable(lines[0]));
        // A long message is cut: of 2000 letters 1023 remain.
        QCOMPARE(lines[1].count('x'), 1023);
        // C3 needs a second byte that 28 cannot be, and FF never occurs in UTF-8. Such a message
        // must still leave a line.
        QVERIFY(lines[2].contains("not UTF-8"));
        QVERIFY(lines[3].contains("the end"));
    }

    void UnwritableFileIsAFailure()
    {
        // No folder can be made below /proc, so this fails even for a user with all rights.
        QVERIFY(!Log().Start("/proc/no/such.log"));
        QVERIFY(!Log().Start(qEnvironmentVariable("SENTREL_HOME").toStdString())); // a folder
    }

    void LogGoesOnWhereItWasAndIsPutAsideWhenLong()
    {
        const QString folder = qEnvironmentVariable("SENTREL_HOME") + "/long";
        const std::string path = (folder + "/client.log").toStdString();
        for (const char* text : {"first run", "second run"}) {
            QVERIFY(Log().Start(path));
            RIVET_LOG(Info, "[Test]", "%s", text);
            Log().Stop();
        }
        // The second Start must append: one line of each run is there.
        QCOMPARE(ReadLines(QString::fromStdString(path)).size(), 2);

        QVERIFY(Log().Start(path));
        const std::string text(1000, 'x');
        // These are more than 55 million bytes, while four files below 11 MiB hold at most about
        // 46 million. The oldest lines must therefore have been dropped.
        for (int i = 0; i < 55000; ++i)
            RIVET_LOG(Info, "[Test]", "%s", text.c_str());
        // Left running: the end of the process stops it.
        const QFileInfoList files = QDir(folder).entryInfoList(QDir::Files);
        QCOMPARE(files.size(), 4);
        for (const QFileInfo& file : files)
            QVERIFY(file.size() < 11 * 1024 * 1024);
    }
};

SENTREL_TEST_MAIN(LogTest)
#include "LogTest.moc"
