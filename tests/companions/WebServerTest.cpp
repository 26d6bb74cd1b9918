/*
 * Runs the webnook program as a process of its own and talks to it over real HTTP on a local port.
 * init() picks a free port for each test and writes it to the settings, where CInitWebServerObject
 * finds it, while Start() puts the same port on a command line for Run(). Requests then show what
 * the server answers, and FindWebnook() shows which process is alive. cleanup() stops the server
 * and insists that no process of this folder is left for the next test.
 */
#include "fixtures/TestMain.h"
#include "linvara/SyncClient.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/Singleton.h"
#include "ui/SentrelApplication/InitWebServerObject.h"

#include <QDir>
#include <QProcess>
#include <QTcpServer>
#include <QTcpSocket>

#include <csignal>

using Modexa::CClientConfigManager;
using Sentrel::CInitWebServerObject;

static int FindFreePort()
{
    // listen() without a port lets the system choose one. The destructor closes the server at the
    // return, so webnook can bind the number afterwards.
    QTcpServer server;
    server.listen(QHostAddress::LocalHost);
    return server.serverPort();
}

class WebServerTest : public QObject {
    Q_OBJECT

    std::unique_ptr<SyncClient> m_client;
    int m_port = 0;

    static CClientConfigManager& Settings()
    {
        return *SentrelGUIToolkit::CUiSingleton<CClientConfigManager>::Instance();
    }

    static int Run(const QStringList& arguments)
    {
        // execute() waits for the program to end and gives its exit code. A successful "start"
        // therefore returns while the server goes on in another process, which FindWebnook() looks
        // up.
        return QProcess::execute(QCoreApplication::applicationDirPath() + "/webnook", arguments);
    }

    QStringList Start() const
    {
        // The port stays last in the list: OneServerForEachFolder() swaps it through last(), and
        // EndsWithItsClient() appends further options behind it.
        return {"-s", "start", "-cmsp", "1", "-clientpath", SentrelGUIToolkit::GetTargetPath(), "-webp",
            QString::number(m_port)};
    }

    bool IsServing() const { return SendNow(m_port, "", "GET", "/").status == 200; }

    // Of this test's program folder.
    static pid_t FindWebnook()
    {
        for (const QString& process : QDir("/proc").entryList({"[0-9]*"}, QDir::Dirs)) {
            QFile file("/proc/" + process + "/cmdline");
            if (!file.open(QIODevice::ReadOnly))
                continue;
            // The kernel separates the arguments with zero bytes. An empty command line, as of a
            // kernel thread or a killed process not yet collected, still splits into one empty
            // word, so words[0] exists.
            const QList<QByteArray> words = file.readAll().split('\0');
            if (words[0].endsWith("/webnook") && words.contains(SentrelGUIToolkit::GetTargetPath().toUtf8()))
                return process.toInt();
        }
        return 0;
    }

private slots:
    void initTestCase()
    {
        const QString folder = QCoreApplication::applicationDirPath();
        // QFile::link() fails when the name is taken, so a link from an earlier run has to go
        // first. Run() expects the program beside the test.
        QFile::remove(folder + "/webnook");
        QVERIFY(QFile::link(folder + "/../bin/webnook", folder + "/webnook"));
        QVERIFY(fixtures::CopyDatabases({"Setup.xml"}));
        Settings().LoadConfigXml(SentrelGUIToolkit::GetTargetPathFile("Setup.xml"));
    }

    void init()
    {
        m_client = std::make_unique<SyncClient>();
        m_port = FindFreePort();
        QVERIFY(Settings().SaveConfigXml(CClientConfigManager::WebServer, "true"));
        QVERIFY(Settings().SaveConfigXml(CClientConfigManager::WebPort, QString::number(m_port)));
    }

    void cleanup()
    {
        // "stop" must give 0 even when the test has already stopped its server or never had one.
        QCOMPARE(Run({"-s", "stop"}), 0);
        QCOMPARE(FindWebnook(), 0);
        m_client.reset();
    }

    void StartsOnlyWhenItIsWanted()
    {
        QVERIFY(Settings().SaveConfigXml(CClientConfigManager::WebServer, "false"));
        CInitWebServerObject server;
        // Being switched off is no error: Init() succeeds and simply nothing listens on the port.
        QVERIFY(server.Init());
        QVERIFY(!IsServing());
        server.Uninit();
    }

    void PassesRequestsOn()
    {
        CInitWebServerObject server;
        QVERIFY(server.Init(8001));
        const HttpAnswer page = SendNow(m_port, "", "GET", "/");
        QVERIFY(page.body.contains("Sign in"));
        QVERIFY(
            page.headers.find("Content-Security-Policy")->second.starts_with("default-src 'none'; script-src 'self'"));

        const HttpAnswer refused = SendNow(m_port, "Nobody", "GET", "/groups");
        QCOMPARE(refused.status, 401);
        QVERIFY(refused.headers.find("WWW-Authenticate") == refused.headers.end()); // the browser would keep it
        QVERIFY(SendNow(m_port, "Otto", "GET", "/groups").body.contains("<Name>Yard</Name>"));
        // Otto is known and may read the groups, so a forbidden change gives him 403, while the
        // unknown name above gets 401.
        QCOMPARE(SendNow(m_port, "Otto", "DELETE", "/groups/1").status, 403);
        // The site starts with two groups, so the new one becomes number 3.
        QCOMPARE(Send(m_port, "root", "POST", "/groups", "<Group><Name>Dock</Name></Group>").body, "<ID>3</ID>");
        QCOMPARE(SendNow(m_port, "root", "POST", "/groups", std::string(2000000, 'x')).status, 413);
        // The first path writes its slashes as %2f and the second writes them plainly; neither may
        // lead out of the served pages.
        QCOMPARE(SendNow(m_port, "root", "GET", "/..%2f..%2f..%2f..%2f..%2fetc/passwd").status, 404);
        QCOMPARE(SendNow(m_port, "root", "GET", "/../page/index.html").status, 404);
        server.Uninit();
        QVERIFY(!IsServing());
    }

    // What a visitor sends must not become a second request, or another header, behind the web server.
    void InjectsNothing_data()
    {
        QTest::addColumn<QByteArray>("head");
        QTest::addColumn<QByteArray>("status");
        const QByteArray otto = "Authorization: Basic " + QByteArray("Otto:secret of Otto").toBase64();
        // The line ends here are the literal characters %0d%0a inside the header's value. If they
        // were decoded on the way, the DELETE would become a request of its own.
        QTest::newRow("encoded line end in a header")
            << "GET /groups HTTP/1.1\r\n" + otto + "%0d%0aContent-Length: 5%0d%0a%0d%0aDELETE /groups/1"
            << QByteArray("400");
        QTest::newRow("bare carriage return") << "GET /groups\rX:1 HTTP/1.1\r\n" + otto << QByteArray("400");
        const QByteArray page = "GET / HTTP/1.1\r\nHost: ";
        QTest::newRow("a stranger's name for this machine") << page + "127.0.0.1.stranger.test" << QByteArray("403");
        QTest::newRow("this machine's own name")
            << page + "localhost:" + QByteArray::number(m_port) << QByteArray("200");
        QTest::newRow("another host") << "GET http://127.0.0.1:1/groups HTTP/1.1\r\n" + otto << QByteArray("400");
    }

    void InjectsNothing()
    {
        QFETCH(QByteArray, head);
        QFETCH(QByteArray, status);
        CInitWebServerObject server;
        QVERIFY(server.Init());
        QTcpSocket visitor;
        visitor.connectToHost(QHostAddress::LocalHost, quint16(m_port));
        QVERIFY(visitor.waitForConnected());
        // A plain socket sends the bytes as they are, which an HTTP client might refuse or tidy
        // up. The two line ends close the head.
        visitor.write(head + "\r\n\r\n");
        // The answer is complete once the server has closed the connection, so reading waits for
        // that.
        QTRY_COMPARE(visitor.state(), QTcpSocket::UnconnectedState);
        const QByteArray answer = visitor.readAll();
        QVERIFY2(answer.startsWith("HTTP/1.1 " + status + ' '), answer);
        server.Uninit();
    }

    // A peer changes something again and again: whatever happened was answered.
    void AnswersBeforeItEnds()
    {
        CInitWebServerObject server;
        QVERIFY(server.Init());
        std::atomic<int> answered = 0;
        auto peer = std::async(std::launch::async, [&] {
            while (SendNow(m_port, "root", "POST", "/groups",
                       "<Group><Name>Dock " + std::to_string(answered) + "</Name></Group>")
                       .status
                == 200)
                ++answered;
        });
        // Without one answered request before the stop, the count at the end would prove nothing.
        QTRY_VERIFY(answered > 0);
        server.Uninit();
        // The loop ends at the first answer other than 200, which the stop brings about. Only then
        // is the counter final.
        peer.wait();
        // Two groups were there before. A group that was made without an answer would make the
        // total larger than 2 + answered, and one that was answered but lost would make it
        // smaller.
        QCOMPARE(int(SyncClient::Groups().GetGroups().size()), 2 + answered);
    }

    void OneServerForEachFolder()
    {
        QCOMPARE(Run(Start()), 0);
        const pid_t first = FindWebnook();
        QVERIFY(first != 0);
        QStringList second = Start();
        // A different port rules out that the second start fails over the port; the folder alone
        // must be the reason.
        second.last() = QString::number(FindFreePort());
        QCOMPARE(Run(second), 1);
        QCOMPARE(FindWebnook(), first);
        QCOMPARE(Run({"-s", "stop"}), 0);
        QVERIFY(!IsServing());
        QCOMPARE(Run({"-s", "stop"}), 0);

        QTcpServer other; // somebody has the port
        QVERIFY(other.listen(QHostAddress::LocalHost, quint16(m_port)));
        QCOMPARE(Run(Start()), 1);
    }

    void TwoClientsDoNotShareAPort()
    {
        const QTemporaryDir otherFolder;
        QStringList other = Start();
        other.replaceInStrings(SentrelGUIToolkit::GetTargetPath(), otherFolder.path());
        QCOMPARE(Run(other), 0);
        CInitWebServerObject server;
        const bool isStarted = server.Init();
        server.Uninit();
        QCOMPARE(Run({"-s", "stop", "-clientpath", otherFolder.path()}), 0);
        // The result is checked after both servers are stopped, because a failed QVERIFY leaves
        // the method at once and the other folder's server would miss its "stop".
        QVERIFY(!isStarted);
    }

    void StartsAgainAfterACrash()
    {
        QCOMPARE(Run(Start()), 0);
        const pid_t process = FindWebnook();
        // SIGKILL leaves the process no chance to tidy up, so the next start has to cope with
        // whatever it left behind.
        QCOMPARE(kill(process, SIGKILL), 0);
        QTRY_COMPARE(FindWebnook(), 0);
        QCOMPARE(Run(Start()), 0);
        QVERIFY(IsServing());
    }

    // The client's port may be somebody else's by then.
    void EndsWithItsClient()
    {
        QProcess client;
        // The sleeping process plays the client whose number the server watches.
        client.start("sleep", {"100"});
        QVERIFY(client.waitForStarted());
        QCOMPARE(Run(Start() + QStringList{"-pid", QString::number(client.processId())}), 0);
        QVERIFY(IsServing());
        client.kill();
        // Waiting also collects the dead child; until then its process number would still exist
        // and the server could take it for alive.
        QVERIFY(client.waitForFinished());
        QTRY_COMPARE(FindWebnook(), 0);
    }
};

SENTREL_TEST_MAIN(WebServerTest)
#include "WebServerTest.moc"
