/*
 * Runs the device manager against a simulated site and checks what it reports, what it stores and
 * what it asks of the devices. Site() changes the simulated devices, SiteCalls() lists the calls
 * that reached them, and CDeviceNotices collects the manager's notices as text. Logins and losses
 * take place in the background, so the cases wait with WaitForLogin(), TakeUntil() or the QTRY
 * macros before they look. Each case starts with fresh databases and a fresh site from init(); a
 * second manager in the same case stands for the next start of the client.
 */
#include "devices/DeviceManager.h"
#include "api/records/AlarmPorts.h"
#include "fixtures/Databases.h"
#include "fixtures/DeviceNotices.h"
#include "fixtures/SimulatedSite.h"
#include "fixtures/TestMain.h"
#include "logical/Remote/DeviceExceptions.h"
#include "platform/rivet/Log.h"
#include "platform/toolkit/Paths.h"

#include <QImage>

#include <cstring>
#include <future>

using namespace sentrel;
using fixtures::Site;
using fixtures::SiteCalls;

// The fourth entry names the database. It must be among those that init() copies, and some cases
// open it themselves under that name.
static const DeviceKind EncodingKind = {"Fennick", IAbstractDeviceManager::EncodingDevices, Device::EncodingDevice,
    "EncodeDevice", Permission::DeviceManagement, 0, 1, 2, 0, "Encoding Device", "Device.png"};
static const DeviceKind DecodingKind = {"Gorsaw", IAbstractDeviceManager::DecodingDevices, Device::DecodingDevice,
    "DecodeDevice", Permission::DecoderManagement, 11, 12, 13, 1, "Decoding Device", "Decode.png"};
static const DeviceKind CascadingKind = {"Hollin", IAbstractDeviceManager::CascadingServers, Device::CascadingServer,
    "CascadingServer", Permission::CascadingServerManagement, 0, 1, 2, 2, "Cascading Server", "ServerCascade.png"};

// Login data that the site of init() accepts, with the device reached directly at its address.
// Cases that need a refusal spell out their own.
static LoginParamStruct At(const std::string& address)
{
    return {0, address, 8000, "admin", "harbour12", ""};
}

static QStringList Names(const std::vector<IAbstractChannel*>& channels)
{
    QStringList names;
    for (const IAbstractChannel* channel : channels)
        names.append(QString::fromStdString(channel->GetChannelName()));
    return names;
}

class DeviceManagerTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        Rivet::CSingleton<Rivet::CMessageLoopForNotify>::Instance()->Start();
        Rivet::CSingleton<Rivet::CMessageLoopForNetSDK>::Instance()->Start();
        // So short that devices are tried again several times within a case.
        CDeviceSession::SetRetryInterval(20);
        ListenToDeviceExceptions();
    }

    void init()
    {
        // Devices stored by the case before would be loaded and logged in again, and the numbers
        // in the notices would no longer start at 1.
        for (const char* name : {"EncodeDevice", "DecodeDevice", "CascadingServer"})
            QFile::remove(SentrelGUIToolkit::GetTargetPathFile(name));
        QVERIFY(fixtures::CopyDatabases({"EncodeDevice", "DecodeDevice", "CascadingServer"}));
        // The cases count on this site. Gate has four cameras and two inputs, and the camera
        // Barrier brings three sensors that count as inputs as well. Centre has one board of each
        // kind.
        QVERIFY(fixtures::OpenSite(R"(<site user="admin" password="harbour12" addressServer="10.0.0.9">
            <device name="Gate" address="10.0.0.1" serial="G1" talk="1">
                <camera name="In"/><camera name="Out"/>
                <camera name="Barrier" ip="1" sound="1" aux="wireless help"/><camera name="All" zero="1"/>
                <input name="Bell"/><input name="Loop" ip="1"/>
            </device>
            <device name="Wall" kind="decoder" address="10.0.0.2">
                <screen name="Left"/><screen name="Right"/><input name="Panic"/>
            </device>
            <device name="Centre" kind="cascade" address="10.0.0.3">
                <board name="Encoder Board"><camera name="North"/></board>
                <board name="Decoder Board" kind="decoder"><screen name="Overview"/></board>
            </device>
        </site>)"));
    }

    void cleanup()
    {
        // A case may have slowed the devices down, and the end of the library's work shouldn't
        // have to wait for them.
        Site("slow * 0");
        TALV_Cleanup();
    }

    void cleanupTestCase() { IgnoreDeviceExceptions(); }

    void EncodingDeviceTellsItsElements()
    {
        CDeviceManager manager(EncodingKind);
        manager.Load();
        fixtures::CDeviceNotices notices(manager);
        IAbstractDevice* device = manager.AddDevice("My gate", At("10.0.0.1"));
        QVERIFY(device);
        // Adding a device only stores it. There is no user ID until Login().
        QCOMPARE(device->GetUserID(), -1);
        QVERIFY(device->Login(true));
        const int userID = device->WaitForLogin();
        QVERIFY(userID > 0);

        QCOMPARE(Names(device->GetChannels()), QStringList({"In", "Out", "Barrier", "All"}));
        // The two inputs of the device and the three sensors of Barrier.
        QCOMPARE(device->GetAlarmInputs().size(), 5);
        QVERIFY(device->GetDecodeOutputs().empty());
        QCOMPARE(manager.FindDeviceByUserID(userID), device);
        QCOMPARE(device->GetFirstChannelNo(), 1);
        QVERIFY(device->GetTalkAbilityValue() > 0);
        QCOMPARE(device->GetSN(), std::string("G1"));
        IAbstractChannel* barrier = device->GetChannels()[2];
        // An element is found by its ID in the whole manager, without naming its device.
        QCOMPARE(manager.FindChannel(barrier->GetChannelID()), barrier);
        QVERIFY(barrier->IsChannelOnline() && barrier->GetExtraChannelValue2() != 0);
        QCOMPARE(barrier->GetDeviceAddress(), std::string("10.0.0.1"));
        QCOMPARE(barrier->GetDevicePort(), std::uint16_t(8000));

        const QStringList told = notices.TakeUntil("device 1 logged in");
        QCOMPARE(told.first(), QString("device 1 added"));
        // One device, four channels and five inputs. The device itself has no "online" notice,
        // which leaves nine below.
        QCOMPARE(told.filter("added").size(), 10);
        QCOMPARE(told.filter("online").size(), 9);

        Site("offline Gate 33");
        // The camera's sensors go with it.
        QCOMPARE(notices.TakeUntil("channel 3 offline").size() + notices.TakeUntil("input 9 offline").size(), 4);
        QVERIFY(!barrier->IsChannelOnline());

        Site("offline Gate");
        const QStringList lost = notices.TakeUntil("device 1 logged out");
        // Of the nine elements four were off line already, and only the other five are told.
        QCOMPARE(lost.filter("offline").size(), 5);
        QVERIFY(!device->GetChannels()[0]->IsChannelOnline());
        // The first notice after the loss is the failed attempt to log in again, which the manager
        // makes by itself.
        QCOMPARE(notices.TakeUntil("device 1 failed 1 3002").size(), 1);
        QCOMPARE(manager.FindDeviceByUserID(userID), device); // its last alarms are still on their way
        Site("online Gate");
        notices.TakeUntil("device 1 logged in");
        // The old user ID is given up once the device has a new one. After a Logout(), as below,
        // it is forgotten at once.
        QCOMPARE(manager.FindDeviceByUserID(userID), nullptr);
        const int newID = device->GetUserID();
        device->Logout();
        QCOMPARE(manager.FindDeviceByUserID(newID), nullptr);
        QVERIFY(device->Login() && device->WaitForLogin() > 0);
        QVERIFY(device->GetChannels()[0]->IsChannelOnline());
    }

    void DecodingDeviceTellsItsScreens()
    {
        CDeviceManager manager(DecodingKind);
        manager.Load();
        IAbstractDevice* device = manager.AddDevice("Wall", At("10.0.0.2"));
        QVERIFY(device->Login() && device->WaitForLogin() > 0);
        QCOMPARE(device->GetDecodeOutputs().size(), 2);
        QCOMPARE(device->GetAlarmInputs().size(), 1);
        QVERIFY(device->GetChannels().empty());
        IAbstractDecodeOutput* left = device->GetDecodeOutputs()[0];
        QCOMPARE(manager.FindDecodeOutput(left->GetDecodeOutputID()), left);
        // Screens and cameras are looked up separately, so the ID of a screen finds no channel.
        QCOMPARE(manager.FindChannel(left->GetDecodeOutputID()), nullptr);
    }

    void SubsystemsComeAndGoWithTheirServer()
    {
        CDeviceManager manager(CascadingKind);
        manager.Load();
        fixtures::CDeviceNotices notices(manager);
        IAbstractDevice* server = manager.AddDevice("Centre", At("10.0.0.3"));
        QVERIFY(server->Login() && server->WaitForLogin() > 0);
        QCOMPARE(server->GetEncodeSubsystems().size(), 1);
        QCOMPARE(server->GetDecodeSubsystems().size(), 1);
        IAbstractDevice* encoder = server->GetEncodeSubsystems()[0];
        IAbstractDevice* decoder = server->GetDecodeSubsystems()[0];
        const int userID = encoder->WaitForLogin();
        // A board has a session of its own beside its server's.
        QVERIFY(userID > 0 && userID != server->GetUserID());
        QCOMPARE(manager.FindDeviceByUserID(userID), encoder);
        QCOMPARE(encoder->GetBoardNo(), 1);
        QCOMPARE(Names(encoder->GetChannels()), QStringList("North"));
        QVERIFY(decoder->WaitForLogin() > 0);
        QCOMPARE(decoder->GetDecodeOutputs().size(), 1);
        // Waits for the last board, so that no late login gets into the calls counted next.
        notices.TakeUntil("device 3 logged in");

        // A device may lock an account after a few wrong passwords, so its boards don't try theirs too.
        SiteCalls("clear");
        QVERIFY(manager.ModifyDevice(server->GetID(), "Centre", {0, "10.0.0.3", 8000, "admin", "wrong", ""}));
        QCOMPARE(server->WaitForLogin(), -1);
        // The boards fail along with their server and report its error, although they have asked
        // nobody.
        QCOMPARE(encoder->WaitForLogin(), -1);
        int kind = 0, code = 0;
        encoder->GetLoginFailure(kind, code);
        QCOMPARE(code, int(TALV_ERROR_PASSWORD));
        QCOMPARE(SiteCalls("Login").size(), 1);
        QVERIFY(manager.ModifyDevice(server->GetID(), "Centre", At("10.0.0.3")));
        // Correcting the server's password is enough to bring its boards back as well.
        QVERIFY(server->WaitForLogin() > 0 && encoder->WaitForLogin() > 0 && decoder->WaitForLogin() > 0);
        notices.TakeUntil("device 3 logged in");

        // A board can't be deleted by itself. It goes with its server.
        QVERIFY(!manager.DeleteDevice(encoder->GetID()));
        QVERIFY(manager.DeleteDevice(server->GetID()));
        QStringList gone = notices.TakeUntil("device 1 deleted").filter(QRegularExpression("gone|deleted"));
        // Turns "channel 4 gone" into "channel gone", so the comparison doesn't depend on the
        // numbers.
        gone.replaceInStrings(QRegularExpression("(channel|output) \\d"), "\\1"); // which logs in first is open
        // What belongs to a board goes before the board, and the server goes last, so a listener
        // never holds a part whose owner has already been reported as deleted.
        QCOMPARE(gone,
            QStringList({"channel gone", "device 2 deleted", "output gone", "device 3 deleted", "device 1 deleted"}));
        // The objects outlive the deletion. The old pointers still answer, and the server still
        // lists its board, while the manager no longer does.
        QCOMPARE(encoder->GetUserID(), -1);
        QCOMPARE(server->GetEncodeSubsystems().size(), 1);
        QVERIFY(manager.GetDevices(Device::EncodeSubsystem).empty());
    }

    // Also a board that the client has not known before. A board that refuses the login isn't logged in again, since
    // its server may lock the account.
    void ABoardAppearsWhenItIsPluggedIn()
    {
        CDeviceManager manager(CascadingKind);
        manager.Load();
        // Both boards are away before the first login, so the server starts without any.
        Site("offline Encoder Board");
        Site("offline Decoder Board");
        IAbstractDevice* server = manager.AddDevice("Centre", At("10.0.0.3"));
        QVERIFY(server->Login() && server->WaitForLogin() > 0);
        QVERIFY(server->GetEncodeSubsystems().empty());
        const int userID = server->GetUserID();
        Site("online Encoder Board");
        // Nobody logs in again here: the client keeps asking the server for its boards and finds
        // the new one.
        QTRY_COMPARE(server->GetEncodeSubsystems().size(), 1);
        IAbstractDevice* encoder = server->GetEncodeSubsystems()[0];
        QTRY_COMPARE(Names(encoder->GetChannels()), QStringList("North"));

        // A board that is away for a moment stays in the list with its cameras, off line.
        Site("offline Encoder Board");
        QTRY_COMPARE(encoder->GetUserID(), -1);
        SiteCalls("clear");
        // More than five further questions to the server must pass, so that the board is seen to
        // survive several rounds and not just the first.
        QTRY_VERIFY(SiteCalls("Centre GetDeviceInfo").size() > 5);
        QCOMPARE(Names(encoder->GetChannels()), QStringList("North"));
        QCOMPARE(server->GetEncodeSubsystems().size(), 1);
        // The same user ID shows that the server's own session wasn't touched by the loss of its
        // board.
        QCOMPARE(server->GetUserID(), userID);

        server->Logout();
        QVERIFY(server->Login() && server->WaitForLogin() > 0);
        // A board that is away at a new login of its server isn't listed any more, unlike one that
        // is lost during the session.
        QVERIFY(server->GetEncodeSubsystems().empty());
        // The board now refuses the password that it shares with its server.
        Site("password Encoder Board changed");
        const auto restore = qScopeGuard([] { Site("password Encoder Board harbour12"); }); // for the next cases
        SiteCalls("clear");
        Site("online Encoder Board");
        QTRY_COMPARE(server->GetEncodeSubsystems().size(), 1);
        // Several rounds of questions give the client the chance to try the board again, which it
        // must not use.
        QTRY_VERIFY(SiteCalls("Centre GetDeviceInfo").size() > 5);
        QCOMPARE(SiteCalls("Encoder Board Login").size(), 1);
    }

    void BoardsAreWhereTheirServerIs()
    {
        CDeviceManager manager(CascadingKind);
        manager.Load();
        // Here the address is that of the address server, which is asked where the device called
        // "Centre" is.
        IAbstractDevice* server = manager.AddDevice("Centre", {2, "10.0.0.9", 7071, "admin", "harbour12", "Centre"});
        QVERIFY(server->Login() && server->WaitForLogin() > 0);
        const IAbstractDevice* encoder = server->GetEncodeSubsystems().at(0);
        QTRY_VERIFY(encoder->GetUserID() > 0);
        // From here on the address server refuses each question, so the logins below must do with
        // the address found before.
        Site("refuse * 3002 call=FindAddress");
        Site("offline Centre");
        QTRY_COMPARE(encoder->GetUserID(), -1);
        Site("online Centre");
        QTRY_VERIFY(encoder->GetUserID() > 0); // though the address server is silent

        Site("offline Centre");
        QTRY_COMPARE(encoder->GetUserID(), -1);
        server->Logout();
        TALV_Cleanup();
        // Centre has moved to another address, and a different server with a board of its own now
        // answers at the old one. A board that used the remembered address would end up in the
        // wrong device.
        QVERIFY(fixtures::OpenSite(R"(<site user="admin" password="harbour12" addressServer="10.0.0.9">
            <device name="Old" kind="cascade" address="10.0.0.3"><board name="Old Board"/></device>
            <device name="Centre" kind="cascade" address="10.0.0.4"><board name="New Board"/></device>
        </site>)"));
        SiteCalls("clear");
        // One question is answered, which the server needs for its own login. Those of the boards
        // are refused.
        Site("refuse * 3002 call=FindAddress after=1"); // it is silent again when the boards ask
        QVERIFY(server->Login() && server->WaitForLogin() > 0);
        QTRY_VERIFY(SiteCalls("FindAddress").size() > 5);
        // After several refused questions the board still waits instead of falling back on the old
        // address.
        QCOMPARE(encoder->GetUserID(), -1);
        Site("allow");
        QTRY_VERIFY(encoder->GetUserID() > 0);
        QCOMPARE(encoder->GetLoginIP(), std::string("10.0.0.4"));
    }

    void SubsystemsAreDisarmedWithTheirServer()
    {
        // Asks the simulated board itself, so it shows what has reached the device and not what
        // the client believes.
        const auto isArmed = [](const char* board) { return Site(QString("state ") + board).contains("guard on"); };
        {
            CDeviceManager manager(CascadingKind);
            manager.Load();
            IAbstractDevice* server = manager.AddDevice("Centre", At("10.0.0.3"));
            QVERIFY(server->Login() && server->WaitForLogin() > 0);
            QTRY_VERIFY(isArmed("Encoder Board") && isArmed("Decoder Board"));
            // Set at the server only. The boards have to follow.
            QVERIFY(server->SetGuard(false));
            QTRY_VERIFY(!isArmed("Encoder Board") && !isArmed("Decoder Board"));
        }
        // The first manager is gone, and this one knows the setting only from the database.
        CDeviceManager manager(CascadingKind);
        manager.Load();
        IAbstractDevice* server = manager.GetDevices(Device::CascadingServer).at(0);
        // There is no call to Login(): stored devices are logged in by themselves after Load().
        QVERIFY(server->WaitForLogin() > 0 && server->GetEncodeSubsystems().at(0)->WaitForLogin() > 0);
        // The boards have logged in by now, and that must not arm them.
        QVERIFY(!server->GetEncodeSubsystems()[0]->IsGuard() && !isArmed("Encoder Board"));
        QVERIFY(server->SetGuard(true));
        QTRY_VERIFY(isArmed("Encoder Board"));
    }

    // A device that logs in may wait for a database that another program holds.
    void TheOperatorsChangesWaitNoLongerThanOneStatement()
    {
        CDeviceManager manager(EncodingKind);
        manager.Load();
        // The promises fix the order of the two threads: begun says that the lock is held, and
        // release lets it go.
        std::promise<void> begun, release;
        const auto login = std::async(std::launch::async, [&] {
            const std::scoped_lock change(manager.GetChangeMutex());
            begun.set_value();
            release.get_future().wait();
        });
        // Without this wait the device could be added before the other thread has the lock, and
        // the refusal below would fail to come.
        begun.get_future().wait();
        // The change is refused after a while instead of blocking for as long as the lock is held.
        QVERIFY(!manager.AddDevice("Gate", At("10.0.0.1")));
        QCOMPARE(Rivet::Error::GetLastError().Code, int(ErrorNo::DatabaseRefused));
        release.set_value();
        // The other thread may need a moment to let go, so this also shows that a short hold is
        // waited out.
        QVERIFY(manager.AddDevice("Gate", At("10.0.0.1")));
    }

    // A device may lock an account after a few wrong passwords.
    void OneSessionAsksWithAnOldPassword()
    {
        CDeviceManager manager(CascadingKind);
        manager.Load();
        fixtures::CDeviceNotices notices(manager);
        IAbstractDevice* server = manager.AddDevice("Centre", At("10.0.0.3"));
        QVERIFY(server->Login() && server->WaitForLogin() > 0);
        IAbstractDevice* encoder = server->GetEncodeSubsystems()[0];
        QVERIFY(encoder->WaitForLogin() > 0 && server->GetDecodeSubsystems()[0]->WaitForLogin() > 0);

        // The client still has the old password. Going off line and back makes it log in again and
        // be refused.
        Site("password Centre changed");
        SiteCalls("clear");
        Site("offline Centre");
        Site("online Centre");
        const QString refused = QString("device 1 failed 1 %1").arg(int(TALV_ERROR_PASSWORD));
        QCOMPARE(notices.TakeUntil(refused).last(), refused);
        QVERIFY(encoder->Login(true)); // the operator's wish goes to the server, too
        // The board fails because its server does, without a login of its own.
        QCOMPARE(encoder->WaitForLogin(), -1);
        QTest::qWait(100); // a few times the retry interval
        // The filter matches both "Encoder Board" and "Decoder Board", so neither of them was
        // asked.
        QCOMPARE(SiteCalls("Login").filter("Board"), QStringList());

        Site("password Centre harbour12");
        // Logging in the board brings its server back first, as the next line shows.
        QVERIFY(encoder->Login() && encoder->WaitForLogin() > 0);
        QVERIFY(server->GetUserID() > 0);
    }

    // Also when its server cannot be reached at the next start.
    void BoardThatIsGoneStaysGone()
    {
        {
            CDeviceManager manager(CascadingKind);
            manager.Load();
            IAbstractDevice* server = manager.AddDevice("Centre", At("10.0.0.3"));
            QVERIFY(server->Login() && server->WaitForLogin() > 0);
            QCOMPARE(server->GetDecodeSubsystems().size(), 1);
            // The site is replaced by one without the decoder board, and the new login tells the
            // client that the board is gone.
            server->Logout();
            TALV_Cleanup();
            QVERIFY(fixtures::OpenSite(R"(<site user="admin" password="harbour12">
                <device name="Centre" kind="cascade" address="10.0.0.3"><board name="Encoder Board"/></device>
            </site>)"));
            QVERIFY(server->Login() && server->WaitForLogin() > 0);
        }
        // With the server out of reach, only the database can tell the new manager which boards
        // there are.
        Site("offline Centre");
        CDeviceManager manager(CascadingKind);
        manager.Load();
        QCOMPARE(manager.GetDevices(Device::EncodeSubsystem).size(), 1);
        QVERIFY(manager.GetDevices(Device::DecodeSubsystem).empty());
        IAbstractDevice* server = manager.GetDevices(Device::CascadingServer).at(0);
        QVERIFY(manager.DeleteDevice(server->GetID()));
        QCOMPARE(server->GetDecodeSubsystems().size(), 1); // the rights on it end, too
    }

    void SettingsOutliveTheRun()
    {
        // The camera 42 and the mixed switches differ from the values in the other records below,
        // so a record that wasn't read can't pass for this one.
        const ClientLinkageParam linkage(true, false, true, false, true, 42);
        int cameraID = -1;
        std::string snapshot;
        {
            CDeviceManager manager(EncodingKind);
            manager.Load();
            IAbstractDevice* device = manager.AddDevice("Gate", At("10.0.0.1"));
            QVERIFY(device->Login() && device->WaitForLogin() > 0);
            IAbstractChannel* camera = device->GetChannels()[0];
            cameraID = camera->GetChannelID();
            // Filled with other values to show that a linkage which was never set gives false and
            // leaves the caller's record as it was.
            ClientLinkageParam unset(true, true, true, true, true, 7);
            QVERIFY(!camera->GetEventParam(&unset, ClientEvent::Motion) && unset.nLinkCameraID == 7);
            QVERIFY(camera->SetEventParam(ClientEvent::Motion, &linkage));
            QVERIFY(device->SetEventLinkage(ClientEvent::FirstDeviceEvent, &linkage));
            QVERIFY(device->GetAlarmInputs()[0]->SetEventParam(ClientEvent::AlarmInputEvent, &linkage));
            // Numbers outside the range of events are refused, for a camera as for a device.
            QVERIFY(!camera->SetEventParam(17, &linkage) && !device->SetEventLinkage(300, &linkage));
            // The quote in the key would break a statement that was put together from plain text.
            QVERIFY(camera->SetStreamKey("k'ey") && camera->SetStorageServerID(3));
            // 256 is the highest preset that is taken; the next line tries 257.
            QVERIFY(camera->GetPTZState()->SetPresetName("Door", 256));
            QVERIFY(!camera->GetPTZState()->SetPresetName("Door", 257));
            QVERIFY(device->SetGuard(false));
            // The key is emptied for the snapshots and set again at the end of this block, since
            // the next run has to find it.
            QVERIFY(camera->SetStreamKey("") && camera->CanSnapshot() && camera->TakeSnapshot());
            const std::string first = camera->GetSnapshotPath();
            QVERIFY(camera->TakeSnapshot());
            snapshot = camera->GetSnapshotPath();
            // The second snapshot has a path of its own and doesn't overwrite the first, and the
            // file can be read as an image.
            QVERIFY(first != snapshot && !QImage(QString::fromStdString(snapshot)).isNull());
            const QFileInfo file(QString::fromStdString(snapshot));
            for (const QFileInfo& entry : {file, QFileInfo(file.path())}) // the owner's alone
                QVERIFY(!(entry.permissions() & (QFile::ReadGroup | QFile::ReadOther | QFile::ExeOther)));
            QVERIFY(camera->SetStreamKey("k'ey"));
        }
        // Keeps the new manager from asking the device, so what is checked below comes from the
        // database.
        Site("offline Gate");
        CDeviceManager manager(EncodingKind);
        manager.Load();
        IAbstractDevice* device = manager.GetDevices(Device::EncodingDevice).at(0);
        // The ID is the same as in the run before, so references to the camera stay good.
        IAbstractChannel* camera = manager.FindChannel(cameraID);
        // A camera whose device can't be reached is still known. It is only off line.
        QVERIFY(camera && !camera->IsChannelOnline());
        QCOMPARE(device->GetName(), std::string("Gate"));
        QCOMPARE(device->GetLoginParam(), At("10.0.0.1"));
        QCOMPARE(device->GetSN(), std::string("G1"));
        QVERIFY(!device->IsGuard());
        QCOMPARE(device->GetAlarmInputs().size(), 5);
        QCOMPARE(camera->GetStreamKey(), std::string("k'ey"));
        QCOMPARE(int(camera->GetStorageServerID()), 3);
        QCOMPARE(camera->GetPTZState()->GetPresetName(256), std::string("Door"));
        // The path of the latest snapshot is kept, not that of the first.
        QCOMPARE(camera->GetSnapshotPath(), snapshot);
        ClientLinkageParam read;
        QVERIFY(camera->GetEventParam(&read, ClientEvent::Motion));
        QCOMPARE(std::memcmp(&read, &linkage, sizeof read), 0);
        QVERIFY(device->GetEventLinkage(&read, ClientEvent::FirstDeviceEvent));
        QVERIFY(device->GetAlarmInputs()[0]->GetEventParam(&read, ClientEvent::AlarmInputEvent));
    }

    // Else the client would go on as if the linkages had never been set, and write that back.
    void AGapInTheDatabaseIsNotTakenForNothing()
    {
        // The table goes before the manager reads it, and Load() has to report the failure.
        QVERIFY(CBaseDBConn("EncodeDevice").Execute("DROP TABLE Linkage"));
        QVERIFY(!CDeviceManager(EncodingKind).Load());
    }

    void ADevicesElementsComeAsSoonAsTheyCanBeStored()
    {
        CBaseDBConn database("EncodeDevice");
        // Refuses each new row in the table of elements, while the device itself can still be
        // stored and logged in.
        QVERIFY(
            database.Execute("CREATE TRIGGER Full BEFORE INSERT ON Element BEGIN SELECT RAISE(ABORT, 'full'); END"));
        CDeviceManager manager(EncodingKind);
        manager.Load();
        IAbstractDevice* device = manager.AddDevice("Gate", At("10.0.0.1"));
        QVERIFY(device->Login() && device->WaitForLogin() > 0);
        const int userID = device->GetUserID();
        // Elements that couldn't be stored aren't shown, though the login itself succeeds.
        QVERIFY(device->GetChannels().empty());
        QVERIFY(database.Execute("DROP TRIGGER Full"));
        // The manager tries again by itself until storing works. The unchanged user ID below shows
        // that this needs no new login.
        QTRY_COMPARE(device->GetChannels().size(), 4);
        QCOMPARE(device->GetUserID(), userID);
    }

    // A camera that is unplugged for a while is the same one afterwards.
    void ElementKeepsItsIdWhileItIsAway()
    {
        CDeviceManager manager(EncodingKind);
        manager.Load();
        fixtures::CDeviceNotices notices(manager);
        IAbstractDevice* device = manager.AddDevice("Gate", At("10.0.0.1"));
        // Replaces the whole site by one device at the same address with the given cameras and
        // logs in there. To the manager it is the same device, whose cameras have changed.
        const auto loginAt = [&](const QByteArray& cameras) {
            device->Logout();
            TALV_Cleanup();
            return fixtures::OpenSite("<site user='admin' password='harbour12'><device name='Gate' address='10.0.0.1'>"
                       + cameras + "</device></site>")
                && device->Login() && device->WaitForLogin() > 0;
        };
        QVERIFY(loginAt("<camera name='In'/><camera name='Out'/>"));
        IAbstractChannel* out = device->GetChannels()[1];
        const ID id = out->GetChannelID();
        // Uses up the notices of the first login, so that those read later belong to the second.
        notices.TakeUntil("device 1 logged in");

        QVERIFY(loginAt("<camera name='Entrance'/>"));
        QCOMPARE(Names(device->GetChannels()), QStringList("Entrance"));
        const QStringList notes = notices.TakeUntil("device 1 logged in");
        // The camera on the first channel counts as the same one with a new name, and the one on
        // the missing channel as gone.
        QVERIFY(notes.contains("channel 1 changed") && notes.contains("channel 2 gone"));
        QVERIFY(!manager.FindChannel(id));
        // The object of a camera that is gone keeps its name and stays usable for those who still
        // hold it, but it belongs to no device.
        QCOMPARE(int(out->GetDeviceID()), -1);
        QCOMPARE(out->GetChannelName(), std::string("Out"));

        QVERIFY(loginAt("<camera name='Entrance'/><camera name='Out'/>"));
        QVERIFY(notices.TakeUntil("device 1 logged in").contains("channel 2 added"));
        // The same object comes back under its old ID, so whoever held on to it has the live
        // camera again.
        QCOMPARE(manager.FindChannel(id), out);

        // Another camera may get the channel of one that is gone.
        QVERIFY(loginAt("<camera name='Entrance'/>") && loginAt("<camera name='Entrance'/><camera name='Yard'/>"));
        // The new name is shown, not that of the camera which had this channel before.
        QCOMPARE(Names(device->GetChannels()), QStringList({"Entrance", "Yard"}));
    }

    void ModifiedLoginDataLogInAnew()
    {
        CDeviceManager manager(EncodingKind);
        manager.Load();
        IAbstractDevice* device = manager.AddDevice("Gate", At("10.0.0.1"));
        // Never logged in. It is only there to occupy its address.
        IAbstractDevice* other = manager.AddDevice("Other", At("10.0.0.7"));
        QVERIFY(device->Login() && device->WaitForLogin() > 0);
        const int userID = device->GetUserID();
        // Only the name differs, so the session goes on, as the user ID shows after the refused
        // changes.
        QVERIFY(manager.ModifyDevice(device->GetID(), "New name", At("10.0.0.1")));
        // The address belongs to the other device. A refused change leaves both the data and the
        // session alone.
        QVERIFY(!manager.ModifyDevice(device->GetID(), "New name", At("10.0.0.7")));
        QCOMPARE(Rivet::Error::GetLastError().Code, int(ErrorNo::AddressTaken));
        QVERIFY(!manager.ModifyDevice(device->GetID(), "", At("10.0.0.1")));
        QCOMPARE(device->GetUserID(), userID);
        QVERIFY(!manager.AddDevice("Third", At("10.0.0.7")));
        LoginParamStruct behindRouter = At("10.0.0.7");
        behindRouter.LoginPort = 8001;
        QVERIFY2(manager.AddDevice("Third", behindRouter), "another port is another device");

        // Changed login data end the session and start a new login without a call to Login().
        QVERIFY(manager.ModifyDevice(device->GetID(), "New name", {0, "10.0.0.1", 8000, "admin", "wrong", ""}));
        QCOMPARE(device->WaitForLogin(), -1);
        QCOMPARE(Rivet::Error::GetLastError(), (Rivet::Error::ErrorCode{1, TALV_ERROR_PASSWORD}));
        QVERIFY(manager.ModifyDevice(device->GetID(), "New name", At("10.0.0.1")));
        // A higher number than before can only come from a new session.
        QVERIFY(device->WaitForLogin() > userID);
        Q_UNUSED(other);
    }

    void TheLogTellsOfLoginsLossesAndRefusals()
    {
        const QString path = SentrelGUIToolkit::GetTargetPathFile("devices.log");
        auto& log = *Rivet::CSingleton<Rivet::details::CLog>::Instance();
        QVERIFY(log.Start(path.toStdString()));
        CDeviceManager manager(EncodingKind);
        manager.Load();
        fixtures::CDeviceNotices notices(manager);
        IAbstractDevice* device = manager.AddDevice("Gate", At("10.0.0.1"));
        QVERIFY(device->Login() && device->WaitForLogin() > 0);
        Site("offline Gate");
        // Three failures in a row are told to the listeners, but the log below has a single line
        // for them.
        for (int time = 0; time < 3; ++time)
            notices.TakeUntil("device 1 failed 1 3002");
        // Stopped before the file is read, so that it holds all that was logged.
        log.Stop();
        const QString text = SentrelGUIToolkit::CFile::ReadAll(path);
        QCOMPARE(text.count("10.0.0.1:8000 is logged in."), 1);
        QCOMPARE(text.count("10.0.0.1:8000 is lost."), 1);
        QCOMPARE(text.count("10.0.0.1:8000 cannot be logged in, error: 1, 3002"), 1);
        // The login data are used in each attempt, but the password must not reach the file.
        QVERIFY(!text.contains("harbour12"));
    }

    // The operator's changes must not wait for a device that takes its time.
    void SlowDeviceHoldsNobodyUp()
    {
        CDeviceManager manager(EncodingKind);
        manager.Load();
        IAbstractDevice* device = manager.AddDevice("Gate", At("10.0.0.1"));
        QVERIFY(device->Login() && device->WaitForLogin() > 0);
        IAbstractChannel* camera = device->GetChannels()[0];
        SiteCalls("clear");
        // Each answer now takes two seconds, so the login started by the next change is still
        // under way when the device is deleted.
        Site("slow Gate 2000");
        QVERIFY(manager.ModifyDevice(device->GetID(), "Gate", {0, "10.0.0.1", 8000, "admin", "wrong", ""}));
        QVERIFY(manager.DeleteDevice(device->GetID()));
        QVERIFY(SiteCalls("Gate").isEmpty()); // none has come back yet

        // The deleted device can still be read, but it and its camera refuse to be changed or
        // used.
        QCOMPARE(int(device->GetID()), 1);
        QCOMPARE(device->GetName(), std::string("Gate"));
        QVERIFY(!device->Login() && !camera->SetStreamKey("x") && !camera->CanSnapshot());
        // The address is free at once, although the old login may not have returned yet. The ID 1
        // isn't given out again.
        QCOMPARE(int(manager.AddDevice("Next", At("10.0.0.1"))->GetID()), 2);
    }

    void RefreshSeesWhatChanged()
    {
        CDeviceManager manager(EncodingKind);
        manager.Load();
        IAbstractDevice* device = manager.AddDevice("Gate", At("10.0.0.1"));
        // Without a session there is nothing to ask, and the call fails.
        QVERIFY(!device->Refresh());
        QVERIFY(device->Login() && device->WaitForLogin() > 0);
        AlarmInCfgStruct record;
        // The record is read first and written back with one field changed, past the manager, as
        // if someone had renamed the input at the device.
        QVERIFY(TALV_GetDVRConfig(device->GetUserID(), TALV_GET_ALARMINCFG_V30, 0, &record, sizeof record, nullptr));
        std::strcpy(record.name, "Door bell");
        QVERIFY(TALV_SetDVRConfig(device->GetUserID(), TALV_SET_ALARMINCFG_V30, 0, &record, sizeof record));
        QVERIFY(device->Refresh());
        QCOMPARE(device->GetAlarmInputs()[0]->GetAlarmInputName(), std::string("Door bell"));
        // One single question fails, in the middle of a refresh.
        Site("refuse Gate 3004 call=GetDeviceInfo times=1");
        QVERIFY(!device->Refresh());
        // A failed refresh keeps the elements known so far instead of emptying the list.
        QCOMPARE(device->GetAlarmInputs().size(), 5);
    }

    void RefreshEndsWhileACameraComesAndGoes()
    {
        // A refresh has to get by with fewer than ten questions, however often the device changes
        // meanwhile.
        constexpr int Refreshes = 3, FarTooMany = 10;
        CDeviceManager manager(EncodingKind);
        manager.Load();
        IAbstractDevice* device = manager.AddDevice("Gate", At("10.0.0.1"));
        QVERIFY(device->Login() && device->WaitForLogin() > 0);
        const auto countQuestions = [] { return SiteCalls("GetDeviceInfo").size(); };
        SiteCalls("clear");
        // Each answer takes long enough for the camera to change many times before it arrives.
        Site("slow Gate 300");
        // Refresh() blocks until it is done, so it runs in a thread of its own while this one
        // switches the camera.
        std::future<bool> refresh = std::async(std::launch::async, [device] { return device->Refresh(); });
        // Starts with "offline" and alternates about once a millisecond until the refresh ends or
        // has asked too often.
        for (bool online = false; countQuestions() < FarTooMany; online = !online) {
            if (refresh.wait_for(std::chrono::milliseconds(1)) == std::future_status::ready)
                break;
            Site(online ? "online Gate 1" : "offline Gate 1");
        }
        // The result counts as well: the refresh must succeed, and not just give up in time.
        QVERIFY(refresh.get() && countQuestions() < FarTooMany);
        // The client asks again after the refresh has returned, without being called.
        QTRY_VERIFY(countQuestions() > Refreshes); // what was taken last may have been out of date
    }
};

SENTREL_TEST_MAIN(DeviceManagerTest)
#include "DeviceManagerTest.moc"
