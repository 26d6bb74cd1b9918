/*
 * Tests the local socket through which text commands reach a running site, first with raw bytes
 * and then with the sitectl program. An answer is a line with ok or error and a length, followed
 * by that many bytes of text. One site is opened for the whole class, so a test that takes the
 * device off line has to bring it back.
 */
#include "fixtures/TestMain.h"
#include "talviksdk/TestSite.h"

#include <QCoreApplication>
#include <QFileInfo>
#include <QLocalSocket>
#include <QProcess>

// Sends raw bytes and gives all that comes back until the answer is whole or the site hangs up.
static QByteArray Talk(const QByteArray& bytes)
{
    QLocalSocket socket;
    socket.connectToServer(QString::fromStdString(Home()) + "/site/control");
    if (!socket.waitForConnected())
        return "not connected";
    socket.write(bytes);
    QByteArray answer;
    // For "ok 5" and a line break the answer is whole at 4 + 1 + 5 = 10 bytes. The test for the
    // line break must come first, as the length can't be read from half a line.
    while (!answer.contains('\n')
        || answer.size() < answer.indexOf('\n') + 1 + answer.split('\n')[0].split(' ')[1].toInt()) {
        if (!socket.waitForReadyRead(20000))
            break;
        answer += socket.readAll();
    }
    return answer;
}

class SiteControlTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        QVERIFY(OpenSite("<site user='admin' password='secret'><device name='Gate House' address='10.0.0.1'/></site>"));
    }
    void cleanupTestCase() { TALV_Cleanup(); }

    void AnswersNonsenseWithASentence_data()
    {
        QTest::addColumn<QByteArray>("bytes");
        QTest::addColumn<QByteArray>("answer");
        QTest::newRow("no command") << QByteArray("hello there\n") << QByteArray("\"hello\" is no command.");
        QTest::newRow("zeros") << QByteArray(300, 0) + "\n" << QByteArray("is no command.");
        QTest::newRow("not UTF-8") << QByteArray("\xff\xfe\xf0 \x80\n") << QByteArray("is no command.");
        QTest::newRow("open quotation mark")
            << QByteArray("offline \"Gate\n") << QByteArray("A quotation mark is missing.");
        QTest::newRow("no number") << QByteArray("slow Gate House soon\n") << QByteArray("must be a number");
        QTest::newRow("nothing more") << QByteArray("slow Gate House\n") << QByteArray("is missing.");
        QTest::newRow("far offset") << QByteArray("records Gate House 1100 -1 180 00\n") << QByteArray("180 bytes");
        // 3 MiB without a line break: the site has to answer before any end of line comes.
        QTest::newRow("huge line") << QByteArray(3 << 20, 'x') << QByteArray("The line is too long.");
    }
    void AnswersNonsenseWithASentence()
    {
        QFETCH(QByteArray, bytes);
        QFETCH(QByteArray, answer);
        const QByteArray got = Talk(bytes);
        QVERIFY2(got.startsWith("error ") && got.contains(answer), got.left(200).constData());
        // After the nonsense, a new connection must still be served.
        QVERIFY(Talk("devices\n").startsWith("ok "));
    }

    void OnlyTheUserMayOpenTheSocket()
    {
        const QFile::Permissions others = QFile::ReadGroup | QFile::WriteGroup | QFile::ReadOther | QFile::WriteOther;
        QVERIFY(!(QFileInfo(QString::fromStdString(Home()) + "/site/control").permissions() & others));
    }

    void SitectlSpeaksToTheRunningClient()
    {
        const QString program = QCoreApplication::applicationDirPath() + "/../bin/sitectl";
        QProcess process;
        process.start(program, {"offline", "Gate House"});
        // This blocks the test's thread while sitectl talks to the site in this same process, so
        // the site has to answer from another thread.
        QVERIFY(process.waitForFinished());
        QCOMPARE(process.exitCode(), 0);
        QCOMPARE(LogIn("10.0.0.1"), -1);

        // With "-" the commands come from standard input, one to a line. The bad second line makes
        // the exit code 1 but must not keep the third from being carried out.
        process.start(program, {"-"});
        process.write("online Gate House\nnonsense\ndevices\n");
        // Tells sitectl that no more commands will come.
        process.closeWriteChannel();
        QVERIFY(process.waitForFinished());
        QCOMPARE(process.exitCode(), 1);
        QCOMPARE(process.readAllStandardOutput(), QByteArray("Gate House  10.0.0.1:8000  encoder  on line\n"));
        QCOMPARE(process.readAllStandardError(), QByteArray("\"nonsense\" is no command.\n"));
    }
};

SENTREL_TEST_MAIN(SiteControlTest)
#include "SiteControlTest.moc"
