/*
 * Runs the TALV_ functions against a simulated site described in XML, from login to pictures, call
 * logs and reboots. Before each test the same site is opened, and TALV_Cleanup() closes it
 * afterwards. Several tests change a device's state with a text command through Run() and then
 * check both the return value and the code from TALV_GetLastError(). Outputs, voice links and
 * streams are all reached through the user id that a login gave.
 */
#include "fixtures/TestMain.h"
#include "talviksdk/TestSite.h"

#include <QDeadlineTimer>
#include <QElapsedTimer>
#include <QImage>

#include <future>

// Numbers in the tests follow from this text: a camera with ip="3" is channel 32 + 3 = 35, the one
// with zero="1" is channel 100, and Loop and Lamp, the first IP input and output, have index 32.
// Gate is also the beginning of Gate House, so names must be matched whole.
static const QByteArray siteFile = R"(
<site user="admin" password="secret" addressServer="10.0.0.5">
  <device name="Gate House" address="10.0.0.1" talk="1">
    <camera name="Door"/>
    <camera name="Locked" key="abc"/>
    <camera name="Barrier" ip="3" slot="2" sound="1" aux="wireless help"/>
    <camera name="All" zero="1"/>
    <input name="Bell"/>
    <input name="Loop" ip="3"/>
    <output name="Siren"/>
    <output name="Lamp" ip="3" number="2"/>
  </device>
  <device name="Gate" address="10.0.0.2"><camera name="Yard"/></device>
  <device name="Centre" address="10.0.0.3" kind="cascade">
    <board name="Encoder"><camera name="Tunnel"/></board>
    <board name="Decoder" kind="decoder"><screen name="Wall"/></board>
  </device>
</site>)";

class DeviceLoginTest : public QObject {
    Q_OBJECT

private slots:
    void init() { QVERIFY(OpenSite(siteFile)); }
    void cleanup() { TALV_Cleanup(); }

    void LogsInOnlyWhereItMay_data()
    {
        QTest::addColumn<QString>("address");
        QTest::addColumn<int>("port");
        QTest::addColumn<QString>("password");
        QTest::addColumn<int>("board");
        QTest::addColumn<int>("error");
        QTest::newRow("device") << "10.0.0.1" << 8000 << "secret" << 0 << 0;
        QTest::newRow("board") << "10.0.0.3" << 8000 << "secret" << 2 << 0;
        QTest::newRow("wrong password") << "10.0.0.1" << 8000 << "Secret" << 0 << 3001;
        QTest::newRow("wrong port") << "10.0.0.1" << 8001 << "secret" << 0 << 3002;
        QTest::newRow("nobody there") << "10.0.0.9" << 8000 << "secret" << 0 << 3002;
        QTest::newRow("no such board") << "10.0.0.3" << 8000 << "secret" << 3 << 3002;
    }
    void LogsInOnlyWhereItMay()
    {
        QFETCH(QString, address);
        QFETCH(int, port);
        QFETCH(QString, password);
        QFETCH(int, board);
        QFETCH(int, error);
        const int user = TALV_Login(address.toStdString(), uint16_t(port), "admin", password.toStdString(), board);
        QCOMPARE(user > 0, error == 0);
        if (error != 0) {
            QCOMPARE(int(TALV_GetLastError()), error);
            QVERIFY(TALV_GetErrorText(error));
        }
    }

    // Ids keep rising even over TALV_Cleanup() and a new TALV_Init(), so an id held from before
    // can't come to mean a later login.
    void NeverGivesAnIdTwice()
    {
        const int first = LogIn("10.0.0.1");
        QVERIFY(TALV_Logout(first));
        QVERIFY(!TALV_Logout(first));
        QCOMPARE(TALV_GetLastError(), 3003U);
        TALV_Cleanup();
        QVERIFY(TALV_Init(Home()));
        QVERIFY(LogIn("10.0.0.1") > first);
    }

    void DescribesTheDeviceWithItsPresentNames()
    {
        const int user = LogIn("10.0.0.1");
        std::vector<char> input(1020);
        // Input 32 is Loop. Its record must be read with 1024 before 1025 may write it; the name
        // stands after the four bytes of the size word.
        QVERIFY(TALV_GetDVRConfig(user, 1024, 32, input.data(), 1020, nullptr));
        qstrncpy(input.data() + 4, "New Loop", 32);
        QVERIFY(TALV_SetDVRConfig(user, 1025, 32, input.data(), 1020));

        TALV_DEVICE_INFO info;
        QVERIFY(TALV_GetDeviceInfo(user, &info));
        QCOMPARE(info.name, std::string("Gate House"));
        QCOMPARE(info.talk, 1);
        QCOMPARE(info.flags, 0x40U);
        QStringList elements;
        for (const TALV_CHANNEL& channel : info.channels)
            elements << QString("channel %1 %2 %3").arg(channel.number).arg(channel.kind).arg(channel.name.c_str());
        for (const TALV_ALARM_IN& in : info.alarmInputs)
            elements << QString("input %1 %2 %3 %4").arg(in.number).arg(in.index).arg(in.kind).arg(in.name.c_str());
        // Barrier's aux alarms come as extra inputs with index 35, its channel. Wireless gives two
        // and help gives one, and the number begins at 1 again for each kind: 1 and 2 for kind 2,
        // then 1 for kind 3.
        const QStringList expected{"channel 1 0 Door", "channel 2 0 Locked", "channel 35 1 Barrier",
            "channel 100 2 All", "input 0 0 0 Bell", "input 32 32 1 New Loop", "input 1 35 2 Barrier Wireless 1",
            "input 2 35 2 Barrier Wireless 2", "input 1 35 3 Barrier Call for Help"};
        QCOMPARE(elements, expected);

        QVERIFY(TALV_GetDeviceInfo(LogIn("10.0.0.3"), &info));
        QCOMPARE(info.boards.size(), 2U);
        QCOMPARE(info.boards[0].category, 5);
        QCOMPARE(info.boards[1].category, 6);
    }

    void FindsDevicesThroughTheAddressServer()
    {
        std::string address;
        uint16_t port = 0;
        // An unknown name (3005) has to be told apart from an address where no such server answers
        // (3002).
        QVERIFY(TALV_FindAddress("10.0.0.5", 7071, "Gate", &address, &port));
        QCOMPARE(address, std::string("10.0.0.2"));
        QCOMPARE(port, 8000);
        QVERIFY(!TALV_FindAddress("10.0.0.5", 7071, "Nobody", &address, &port));
        QCOMPARE(TALV_GetLastError(), 3005U);
        QVERIFY(!TALV_FindAddress("10.0.0.6", 7071, "Gate", &address, &port));
        QCOMPARE(TALV_GetLastError(), 3002U);
    }

    void DeviceGoesAwayInTheMiddleOfACall()
    {
        const int user = LogIn("10.0.0.1");
        Run("slow Gate House 60000");
        // The call blocks, so it runs on a thread of its own, and its error is read on that same
        // thread. 0 stands for an unexpected success.
        auto call = std::async(std::launch::async, [&] {
            TALV_DEVICE_INFO info;
            return TALV_GetDeviceInfo(user, &info) ? 0U : TALV_GetLastError();
        });
        // Without this wait the device could go off line before the call has reached it, and the
        // test would not show that a waiting call is ended.
        QTRY_VERIFY(Run("state Gate House").find("1 calls waiting") != std::string::npos);
        // Other devices answer meanwhile.
        QVERIFY(LogIn("10.0.0.2") > 0);
        Run("offline Gate House");
        QCOMPARE(call.get(), 3002U);
        QVERIFY(!TALV_Logout(user));
        Run("online Gate House");
        Run("slow Gate House 0");
        QVERIFY(LogIn("10.0.0.1") > 0);
    }

    void SlowDeviceIsGivenUpAfterTheConnectTime()
    {
        Run("slow Gate 60000");
        QVERIFY(TALV_SetConnectTime(5, 1));
        QCOMPARE(LogIn("10.0.0.2"), -1);
        QCOMPARE(TALV_GetLastError(), 3002U);
    }

    void SilentDeviceKeepsALoginWaiting()
    {
        const int user = LogIn("10.0.0.1");
        Run("silent Gate House");
        QVERIFY(!TALV_Logout(user)); // its sessions are lost
        QVERIFY(TALV_SetConnectTime(300, 0));
        // 50 ms shorter than the connect time of 300, which leaves room for inexact timers. A
        // login refused at once would leave it running and fail the check below.
        const QDeadlineTimer connectTime(250);
        QCOMPARE(LogIn("10.0.0.1"), -1);
        QCOMPARE(TALV_GetLastError(), 3002U);
        QVERIFY(connectTime.hasExpired());

        // The long connect time keeps the next login from giving up before the device is back on
        // line. Until then another device must still accept logins.
        QVERIFY(TALV_SetConnectTime(60000, 0));
        auto login = std::async(std::launch::async, [] { return LogIn("10.0.0.1"); });
        QVERIFY(LogIn("10.0.0.2") > 0); // meanwhile
        Run("online Gate House");
        QVERIFY(login.get() > 0);
    }

    void FailsOnRequest()
    {
        const int user = LogIn("10.0.0.1");
        unsigned char states[96];
        // after=1 lets one matching call through and times=1 then fails a single one, so of the
        // three calls only the second gives error 7. The Login rule further down has no times and
        // is taken back with allow.
        Run("refuse Gate House 7 call=GetAlarmOut_V30 after=1 times=1");
        QVERIFY(TALV_GetAlarmOut_V30(user, states));
        QVERIFY(!TALV_GetAlarmOut_V30(user, states));
        QCOMPARE(TALV_GetLastError(), 7U);
        QVERIFY(TALV_GetAlarmOut_V30(user, states));

        Run("refuse * 3001 call=Login");
        QCOMPARE(LogIn("10.0.0.2"), -1);
        Run("allow");
        QVERIFY(LogIn("10.0.0.2") > 0);
        QVERIFY(Run("calls Gate House GetAlarmOut_V30 error 7").find("Gate House GetAlarmOut_V30 - - - error 7")
            != std::string::npos);
        QVERIFY(!QString::fromStdString(Run("calls")).contains("secret"));
    }

    void WritesItsCallsToAFileAndKeepsTen()
    {
        QDir folder(QString::fromStdString(Home()) + "/log/talviksdk/");
        QVERIFY(folder.mkpath("."));
        // Fifteen old files, 000010 to 000024, so that opening one more has to remove old ones
        // until ten are left. The names sort by time, which puts the newest last.
        for (int i = 10; i < 25; ++i)
            QVERIFY(
                QFile(folder.filePath(QString("talviksdk_20200101_0000%1_000.log").arg(i))).open(QIODevice::WriteOnly));
        QVERIFY(TALV_SetLogToFile(3, qPrintable(folder.path()), 1));
        LogIn("10.0.0.1");
        // Level 0 ends the writing, so the second login must leave no line and the count below
        // stays at 1.
        QVERIFY(TALV_SetLogToFile(0, qPrintable(folder.path()), 1));
        LogIn("10.0.0.1");
        const QStringList files = folder.entryList(QDir::Files, QDir::Name);
        QCOMPARE(files.size(), 10);
        QFile newest(folder.filePath(files.last()));
        QVERIFY(newest.open(QIODevice::ReadOnly));
        QCOMPARE(newest.readAll().count("Gate House Login"), 1);
    }

    void SwitchesOutputsAndVoiceOnlyWhereTheyAre()
    {
        const int user = LogIn("10.0.0.1");
        // Index 32 is Lamp, whatever its own number on the IP device. Index 1 lies in the gap: the
        // device itself has only Siren, at 0.
        QVERIFY(TALV_SetAlarmOut(user, 32, 1));
        QVERIFY(!TALV_SetAlarmOut(user, 1, 1));
        QCOMPARE(TALV_GetLastError(), 23U);
        unsigned char states[96];
        QVERIFY(TALV_GetAlarmOut_V30(user, states));
        QCOMPARE(int(std::count(states, states + 96, 0)), 95);
        QCOMPARE(int(states[32]), 1);

        // Voice works on channel 1 of a device with talk="1" and on 35, as Barrier has sound="1";
        // channel 2 has neither. A link id may be 0, unlike a user id.
        const int link = TALV_AddDVR_V30(user, 1);
        QVERIFY(link >= 0);
        QVERIFY(TALV_AddDVR_V30(user, 35) >= 0);
        QCOMPARE(TALV_AddDVR_V30(user, 2), -1);
        QVERIFY(TALV_DelDVR_V30(link));
        QVERIFY(!TALV_DelDVR_V30(link));
    }

    void ShowsPicturesWithTheRightKey()
    {
        const int user = LogIn("10.0.0.1");
        const int stream = TALV_OpenStream(user, 1, 0, "");
        QImage first, second;
        // Cut to a whole second, in milliseconds, so that it falls on the start of a picture; 39
        // ms later must still give the same one. From an arbitrary start, 39 ms could already
        // reach the next picture.
        const int64_t recorded = (QDateTime::currentSecsSinceEpoch() - 60) * 1000;
        QVERIFY(TALV_ReadPicture(stream, recorded, &first));
        QVERIFY(TALV_ReadPicture(stream, recorded + 39, &second));
        QCOMPARE(first.size(), QSize(704, 576));
        QCOMPARE(first, second);

        // The number after the name takes only channel 1 off line. The login stays valid, and the
        // same stream gives pictures again afterwards.
        Run("offline Gate House 1");
        QVERIFY(!TALV_ReadPicture(stream, 0, &first));
        QCOMPARE(TALV_GetLastError(), 3002U);
        Run("online Gate House 1");
        QVERIFY(TALV_ReadPicture(stream, 0, &first));

        QVERIFY(!TALV_ReadPicture(TALV_OpenStream(user, 2, 0, ""), 0, &first));
        QCOMPARE(TALV_GetLastError(), 3007U);
        QVERIFY(TALV_ReadPicture(TALV_OpenStream(user, 2, 1, "abc"), 0, &first));
        QCOMPARE(first.size(), QSize(352, 288));

        // A stream lasts only as long as its login: reading from it now gives 3003.
        QVERIFY(TALV_Logout(user));
        QVERIFY(!TALV_ReadPicture(stream, 0, &first));
        QCOMPARE(TALV_GetLastError(), 3003U);
    }

    void RebootsAndComesBack()
    {
        const int user = LogIn("10.0.0.1");
        Run("refuse Gate House 3004 call=RebootDVR times=1");
        QVERIFY(!TALV_RebootDVR(user));
        QVERIFY(TALV_RebootDVR(user));
        // The device is gone right after the reboot. The next line logs in again and again until
        // that works, for at most 10 seconds.
        QCOMPARE(LogIn("10.0.0.1"), -1);
        QTRY_VERIFY_WITH_TIMEOUT(LogIn("10.0.0.1") > 0, 10000);
    }

    void TellsWhatIsWrongWithASiteFile_data()
    {
        QTest::addColumn<QByteArray>("xml");
        QTest::addColumn<QString>("error");
        QTest::newRow("cut off") << QByteArray("<site>\n<device name='A' address='1'>") << "line 2: Premature end";
        QTest::newRow("no site") << QByteArray("<zoo/>") << "line 1: the file must begin with <site>";
        QTest::newRow("empty") << QByteArray() << "line 1: Premature end";
        QTest::newRow("typing error") << QByteArray("<site><device name='A' adress='1'/></site>")
                                      << "device needs an address";
        QTest::newRow("unknown attribute")
            << QByteArray("<site><device name='A' address='1' colour='red'/></site>") << "no attribute \"colour\"";
        QTest::newRow("path in a serial")
            << QByteArray("<site><device name='A' address='1' serial='../../x'/></site>") << "serial may hold";
        QTest::newRow("twice the same address")
            << QByteArray("<site><device name='A' address='1'/><device name='B' address='1'/></site>")
            << "B has the address of A";
    }
    // The same bad file is met in two ways: a reload fails and keeps the old site with its logins,
    // while TALV_Init() fails and leaves nothing to log in to.
    void TellsWhatIsWrongWithASiteFile()
    {
        QFETCH(QByteArray, xml);
        QFETCH(QString, error);
        const int user = LogIn("10.0.0.1");
        QVERIFY(WriteSite(xml));
        const site::Answer answer = site::Execute("reload");
        QVERIFY(!answer.ok);
        QVERIFY2(QString::fromStdString(answer.text).contains(error), answer.text.c_str());
        QVERIFY2(TALV_Logout(user), "the site that was there must stay");
        // Must stand before TALV_Init(), as Qt Test waits for the message from here on and fails
        // the test if it never comes.
        QTest::ignoreMessage(QtCriticalMsg, QRegularExpression("The site file cannot be read"));
        QVERIFY(!TALV_Init(Home()));
        QCOMPARE(LogIn("10.0.0.1"), -1);
    }
};

SENTREL_TEST_MAIN(DeviceLoginTest)
#include "DeviceLoginTest.moc"
