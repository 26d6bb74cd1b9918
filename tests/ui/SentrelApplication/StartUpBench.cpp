#include "fixtures/Databases.h"
#include "fixtures/TestMain.h"
#include "platform/common/Sqlite3DO.h"
#include "platform/toolkit/Paths.h"

#include <QProcess>

using SentrelGUIToolkit::GetTargetPathFile;

// From the start of the program to its login, on a site of 64 devices with 16 cameras each.
class StartUpBench : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        QVERIFY(QDir(GetTargetPathFile("site")).mkpath("."));
        QFile site(GetTargetPathFile("site/site.xml"));
        QVERIFY(site.open(QIODevice::WriteOnly));
        site.write("<site user=\"admin\" password=\"harbour12\">");
        for (int device = 1; device <= 64; ++device) {
            site.write(QString("<device name=\"Device %1\" address=\"10.0.0.%1\">").arg(device).toUtf8());
            for (int camera = 1; camera <= 16; ++camera)
                site.write(QString("<camera name=\"Camera %1.%2\"/>").arg(device).arg(camera).toUtf8());
            site.write("</device>");
        }
        site.write("</site>");

        QVERIFY(fixtures::CopyDatabases({"EncodeDevice", "Entity"}));
        Run("EncodeDevice",
            {R"(
            WITH RECURSIVE Number(N) AS (SELECT 1 UNION ALL SELECT N + 1 FROM Number WHERE N < 64)
            INSERT INTO Device (ID, Category, DeviceName, LoginAddress, LoginPort, UserName, UserPwd)
            SELECT N, 0, 'Device ' || N, '10.0.0.' || N, 8000, 'YWRtaW4=', 'aGFyYm91cjEy' FROM Number)",
                R"(
            WITH RECURSIVE Number(N) AS (SELECT 0 UNION ALL SELECT N + 1 FROM Number WHERE N < 1023)
            INSERT INTO Element (ID, DeviceID, ElementKind, ElementNo, ElementIndex, ElementName)
            SELECT N + 1, N / 16 + 1, 0, N % 16 + 1, N % 16, 'Camera ' || (N / 16 + 1) || '.' || (N % 16 + 1)
            FROM Number)"});
        Run("Entity",
            {R"(
            WITH RECURSIVE Number(N) AS (SELECT 1 UNION ALL SELECT N + 1 FROM Number WHERE N < 32)
            INSERT INTO Grouping (ID, GroupName, Sequence) SELECT N, 'Group ' || N, N - 1 FROM Number)",
                R"(
            WITH RECURSIVE Number(N) AS (SELECT 0 UNION ALL SELECT N + 1 FROM Number WHERE N < 1023)
            INSERT INTO Camera (CameraName, GroupID, Sequence, PID, ChannelID)
            SELECT 'Camera ' || N, N / 32 + 1, N % 32, 'Fennick', N + 1 FROM Number)"});
    }

    void FromStartToLogin()
    {
        QFile::remove(GetTargetPathFile("log/client.log")); // Qt runs this function more than once
        QProcess client;
        QBENCHMARK_ONCE
        {
            client.start(QCoreApplication::applicationDirPath() + "/../bin/sentrel", QStringList());
            QVERIFY(QTest::qWaitFor([] { return Log().contains("The login is on the screen."); }, 60000));
        }
        qInfo().noquote() << Log();
        client.kill();
        QVERIFY(client.waitForFinished());
    }

private:
    static void Run(const char* database, const std::vector<std::string>& statements)
    {
        Sqlite3DO::CDatabase opened(GetTargetPathFile(database).toStdString());
        for (const std::string& statement : statements)
            opened.Execute(statement);
    }

    static QByteArray Log()
    {
        QFile log(GetTargetPathFile("log/client.log"));
        return log.open(QIODevice::ReadOnly) ? log.readAll() : QByteArray();
    }
};

SENTREL_TEST_MAIN(StartUpBench)
#include "StartUpBench.moc"
