/*
 * Checks the group manager against a real database and simulated recorders: refusals, full disks,
 * moves, imports, and above all that a restart shows what was shown before. The devices are loaded
 * once for all tests, while init() empties the groups before each of them, so ids start again at
 * 1. Most checks compare Describe() before and after Restart(), which unloads the groups and reads
 * them back from the database. Changes reach the manager through the Groups() singleton, so
 * whatever a test leaves there is visible until the next init().
 */
#include "logical/Entity/GroupManager.h"
#include "fixtures/Databases.h"
#include "fixtures/DatabaseTrace.h"
#include "fixtures/FullDisk.h"
#include "fixtures/TestMain.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "platform/common/EntityDBConn.h"
#include "RandomChanges.h"

using namespace sentrel;
using Rivet::CSingleton;

// The code of the last error is meaningful only right after a call that failed, so each check
// follows its refusal directly.
static int LastError()
{
    return Rivet::Error::GetLastError().Code;
}

// All groups in their order with all that they hold, as "1 Yard: cameras 4 2, inputs 7".
static QStringList Describe()
{
    // Puts a space before each entry, so a group without cameras reads "cameras, inputs".
    // ImportTellsWhatCameInAndWhatNot relies on this to see that no camera is left.
    const auto ids = [](const auto& nodes) {
        QString text;
        for (const auto& node : nodes)
            text += QString(" %1=%2").arg(int(node->GetID())).arg(QString::fromStdString(node->GetName()));
        return text;
    };
    QStringList groups;
    for (const auto& group : Groups().GetGroups())
        groups.append(QString("%1 %2: cameras%3, inputs%4")
                .arg(int(group->GetID()))
                .arg(QString::fromStdString(group->GetName()), ids(group->GetCameras()), ids(group->GetAlarmInputs())));
    return groups;
}

// Many changes that need not wait for the disk one by one.
class OneCommit {
public:
    OneCommit() { CSingleton<CEntityDBConn>::Instance()->BeginTransaction(); }
    // Commits in the destructor because a failed QVERIFY returns from the test at once; otherwise
    // the next test would start inside the open transaction.
    ~OneCommit() { CSingleton<CEntityDBConn>::Instance()->Commit(); }
};

class GroupManagerTest : public QObject {
    Q_OBJECT

    std::unique_ptr<CDeviceManager> m_devices;
    // Set by AddRecorder in initTestCase and not deleted here. The tests use its channels as
    // cameras, so they must not delete this device.
    IAbstractDevice* m_recorder = nullptr;

    // Stands in for a new start of the program: what is only in memory is lost, and the groups
    // come from the database alone.
    static void Restart()
    {
        Groups().Unload();
        Groups().Load();
    }

private slots:
    void initTestCase()
    {
        fixtures::CDatabaseTrace::Start();
        QVERIFY(fixtures::CopyDatabases({"Entity", "EncodeDevice"}));
        CSingleton<Rivet::CMessageLoopForNotify>::Instance()->Start();
        CSingleton<Rivet::CMessageLoopForNetSDK>::Instance()->Start();
        // Adds a third recorder to the two described, with one plain camera and one marked zero,
        // for the test of the combined picture.
        QVERIFY(fixtures::OpenSite(DescribeSite(2, 70).replace("</site>",
            "<device name='Recorder 3' address='10.0.1.3'><camera name='1'/><camera name='All' zero='1'/></device>"
            "</site>")));
        m_devices = std::make_unique<CDeviceManager>(EncodingKind());
        m_devices->Load();
        m_recorder = AddRecorder(*m_devices, 1);
        QVERIFY(m_recorder);
        CSingleton<CDeviceManagerRegistry>::Instance()->Register(m_devices.get());
    }

    void cleanupTestCase()
    {
        // Takes the devices down in the reverse order of their use: first the registry lets go of
        // the manager, then the groups are unloaded, and only then is the manager destroyed.
        CSingleton<CDeviceManagerRegistry>::Instance()->Unregister(m_devices.get());
        Groups().Unload();
        m_devices.reset();
        TALV_Cleanup();
    }

    void init()
    {
        // sqlite_sequence holds the highest id given per table. Without emptying it ids would go
        // on from the previous test, and checks for ids such as 1 and 2 would fail.
        for (const char* table : {"Grouping", "sqlite_sequence"})
            QVERIFY(CSingleton<CEntityDBConn>::Instance()->Execute(std::string("DELETE FROM ") + table));
        Restart();
    }

    void RefusalsTellWhy()
    {
        const OneCommit commit;
        const auto yard = Groups().AddGroup("Yard");
        const auto gate = Groups().AddGroup("Gate", 0);
        QCOMPARE(Groups().GetGroups().front(), gate);
        QVERIFY(!Groups().AddGroup("Yard"));
        QCOMPARE(LastError(), int(ErrorNo::GroupNameTaken));
        QVERIFY(!yard->SetName("Gate"));
        const auto channels = m_recorder->GetChannels();
        const auto camera = yard->AddCamera(channels[0]);
        QCOMPARE(camera->GetName(), std::string("Recorder 1_Camera 1"));
        QVERIFY(!yard->AddCamera(channels[0]));
        QCOMPARE(LastError(), int(ErrorNo::CameraInGroup));
        // The same channel may be in two groups, just not twice in one. That is why moving the
        // camera from Yard to Gate is refused next.
        QVERIFY(gate->AddCamera(channels[0]));
        QVERIFY(!Groups().MoveCamera(camera->GetID(), yard->GetID(), gate->GetID(), 0));
        QCOMPARE(LastError(), int(ErrorNo::CameraInGroup));
        // The camera is in Yard, so naming Gate as its source group must fail even though the
        // camera itself exists.
        QVERIFY(!Groups().MoveCamera(camera->GetID(), gate->GetID(), yard->GetID(), 0));
        QCOMPARE(LastError(), int(ErrorNo::NoSuchCamera));
        QVERIFY(!Groups().MoveCamera(camera->GetID(), yard->GetID(), 99, 0));
        QCOMPARE(LastError(), int(ErrorNo::NoSuchGroup));
        // Channel 0 is in the group already, so the 63 added here make 64, and channel 64 is the
        // first to be refused.
        for (int i = 1; i < 64; ++i)
            QVERIFY(yard->AddCamera(channels[i]));
        QVERIFY(!yard->AddCamera(channels[64]));
        QCOMPARE(LastError(), int(ErrorNo::GroupHasAllCameras));
        // Yard and Gate count too, so starting at 2 fills the manager to exactly Limits::Groups.
        for (int i = 2; i < Limits::Groups; ++i)
            QVERIFY(Groups().AddGroup(std::to_string(i)));
        QVERIFY(!Groups().AddGroup("One more"));
        QCOMPARE(LastError(), int(ErrorNo::GroupsFull));
    }

    void AFullDiskIsNamed()
    {
        // The group and the login are prepared while the disk still has room, so only the changes
        // in the list can fail.
        const auto group = Groups().AddGroup("Yard");
        const LoginParamStruct login = m_recorder->GetLoginParam();
        const std::function<bool()> changes[] = {
            [] { return Groups().AddGroup("New") != nullptr; },
            [&] { return group->SetName("New"); },
            [&] { return Groups().ImportDevices({m_recorder}); },
            [&] { return m_devices->ModifyDevice(m_recorder->GetID(), "New", login); },
        };
        const fixtures::CFullDisk fullDisk;
        for (const auto& change : changes) {
            // Clears the error so that DiskFull from the previous change cannot pass for that of
            // this one.
            Rivet::Error::SetLastError({});
            QVERIFY(!change());
            QCOMPARE(LastError(), int(ErrorNo::DiskFull));
        }
    }

    // What was deleted stays usable, and its id is never given again.
    void DeletedOnesKeepIdAndName()
    {
        const auto group = Groups().AddGroup("Yard");
        const auto camera = group->AddCamera(m_recorder->GetChannels()[0]);
        QVERIFY(Groups().DeleteGroup(group->GetID()));
        QCOMPARE(int(camera->GetID()), 1);
        QCOMPARE(camera->GetName(), std::string("Recorder 1_Camera 1"));
        QCOMPARE(int(camera->GetGroupID()), -1);
        QCOMPARE(camera->GetUserID(), -1);
        // The && goes on only while each call is refused, so the error checked next is the one set
        // by AddCamera.
        QVERIFY(
            !camera->SetName("New") && !camera->SetStreamType(1) && !group->AddCamera(m_recorder->GetChannels()[0]));
        QCOMPARE(LastError(), int(ErrorNo::Deleted));
        Restart();
        // The deleted group and camera both had id 1. The new ones get 2 even after a restart,
        // when nothing in memory remembers the old ones.
        const auto next = Groups().AddGroup("Yard");
        QCOMPARE(int(next->GetID()), 2);
        QCOMPARE(int(next->AddCamera(m_recorder->GetChannels()[0])->GetID()), 2);
    }

    void MovedCameraStaysTheSame()
    {
        const auto yard = Groups().AddGroup("Yard");
        const auto gate = Groups().AddGroup("Gate");
        const auto camera = yard->AddCamera(m_recorder->GetChannels()[0]);
        QVERIFY(camera->SetStreamType(1) && camera->SetProtocolType(5) && camera->SetSMSID(3));
        // The 9 is the linked camera's id, which is looked for again after the restart.
        const ClientLinkageParam linkage(true, true, false, false, false, 9);
        QVERIFY(camera->SetEventParam(ClientEvent::Motion, &linkage));
        QVERIFY(Groups().MoveCamera(camera->GetID(), yard->GetID(), gate->GetID(), 5));
        // Compares the objects and not just the ids: a move must keep the camera that callers
        // already hold.
        QCOMPARE(Groups().FindCamera(camera->GetID()), camera);
        QCOMPARE(camera->GetGroupName(), std::string("Gate"));
        const ID id = camera->GetID();
        // The groups are loaded while no device manager is registered, so the camera's stored
        // values have to come back without its device.
        CSingleton<CDeviceManagerRegistry>::Instance()->Unregister(m_devices.get());
        Restart();
        CSingleton<CDeviceManagerRegistry>::Instance()->Register(m_devices.get());
        const auto same = Groups().FindCamera(id);
        ClientLinkageParam kept;
        QVERIFY(same->GetEventParam(&kept, ClientEvent::Motion) && kept.nLinkCameraID == 9);
        QCOMPARE(same->GetCameraStruct().GroupName, std::string("Gate"));
        // Checks three values at once: stream type 1, protocol 5 and SMS id 3 give 100 + 50 + 3 =
        // 153.
        QCOMPARE(same->GetStreamType() * 100 + same->GetProtocolType() * 10 + same->GetSMSID(), 153);
        QVERIFY(Groups().ClearSMSID(3));
        QCOMPARE(int(same->GetSMSID()), -1);
    }

    // After any row of changes the database holds what the program shows.
    void RestartBringsBackTheSame()
    {
        // The fixed seed makes the same changes on every run, so a failing round can be repeated.
        QRandomGenerator random(7);
        for (int round = 0; round < 20; ++round) {
            {
                const OneCommit commit;
                for (int i = 0; i < 40; ++i)
                    ChangeSomething(random, *m_devices);
            }
            const QStringList before = Describe();
            // Drops the writes of the changes, so that the check below sees only what loading
            // wrote.
            fixtures::CDatabaseTrace::TakeWrites();
            Restart();
            QCOMPARE(Describe(), before);
            QCOMPARE(fixtures::CDatabaseTrace::TakeWrites(), QStringList()); // no sequence had to be mended
        }
    }

    // Else it would be offered as a camera whose events and recordings can be set.
    void ACombinedPictureStaysOneWithoutItsDevice()
    {
        IAbstractDevice* recorder = AddRecorder(*m_devices, 3);
        // The last channel of recorder 3 is the one marked zero in initTestCase.
        const auto camera = Groups().AddGroup("Yard")->AddCamera(recorder->GetChannels().back());
        QCOMPARE(camera->GetChannelType(), int(ChannelKind::Zero));
        QVERIFY(m_devices->DeleteDevice(recorder->GetID()));
        // The channel may leave the camera only after DeleteDevice has returned, so this waits for
        // it while events are handled.
        QTRY_COMPARE(int(camera->GetChannelID()), -1);
        QCOMPARE(camera->GetChannelType(), int(ChannelKind::Zero));
        const ID id = camera->GetID();
        Restart();
        QCOMPARE(Groups().FindCamera(id)->GetChannelType(), int(ChannelKind::Zero));
    }

    void SequencesWithGapsAreMended()
    {
        auto& database = *CSingleton<CEntityDBConn>::Instance();
        // B gets id 1 and A id 2, but A comes first with its lower sequence. Within A, camera 2
        // (x, 4) comes before camera 1 (y, 7), and z takes id 3, so the camera added below gets id
        // 4.
        database.Execute("INSERT INTO Grouping (GroupName, Sequence) VALUES ('B', 9), ('A', 5)");
        database.Execute("INSERT INTO Camera (CameraName, GroupID, Sequence, PID, ChannelID) "
                         "VALUES ('y', 2, 7, 'x', 1), ('x', 2, 4, 'x', 2), ('z', 1, 4, 'x', 2)");
        Restart();
        const auto channel = m_recorder->GetChannels()[0];
        QVERIFY(Groups().FindGroupByName("A")->AddCamera(channel) && Groups().AddGroup("C"));
        const QStringList shown = Describe();
        QVERIFY(shown[0].startsWith("2 A: cameras 2=x 1=y 4="));
        Restart();
        QCOMPARE(Describe(), shown);
    }

    void ImportTellsWhatCameInAndWhatNot()
    {
        struct Observer : IGroupManagerObserver {
            void GroupManagerStateChanged(const Param& param) override
            {
                // The message loop may call this on its own thread while the test polls Count(),
                // so both take the lock.
                const std::scoped_lock lock(mutex);
                if (param.Type >= DeviceImported)
                    told.push_back(param);
            }
            std::size_t Count()
            {
                const std::scoped_lock lock(mutex);
                return told.size();
            }
            std::mutex mutex;
            std::vector<Param> told;
        } observer;
        Groups().AddObserver(&observer);
        // An import that leaves cameras out returns false although the rest came in: of the
        // recorder's 70 cameras 64 fit, and numbers 65 to 70 are reported as failed.
        QVERIFY(!Groups().ImportDevice(m_recorder->GetID(), "Fennick", Device::EncodingDevice, false));
        QCOMPARE(LastError(), int(ErrorNo::GroupHasAllCameras));
        QTRY_COMPARE(observer.Count(), 2);
        QCOMPARE(observer.told[0].Type, int(IGroupManagerObserver::DeviceImportFailed));
        QCOMPARE(observer.told[0].FailedImportCameras.size(), 6);
        QCOMPARE(observer.told[0].FailedImportCameras[0].ChannelName, std::string("Camera 65"));
        QCOMPARE(observer.told[0].ErrorCode, int(ErrorNo::GroupHasAllCameras));
        QCOMPARE(observer.told[1].ImportedCameras.size(), 64);
        QCOMPARE(observer.told[1].ImportedAlarmInputs.size(), 1);
        QCOMPARE(Groups().FindGroupByName("Recorder 1")->GetCameraCount(), 64);
        // The observer is a local of this test, so it has to be removed before the method ends.
        Groups().RemoveObserver(&observer);
        QVERIFY(!Groups().ImportDevice(99, "Fennick", Device::EncodingDevice, false));

        // When the database takes one of them not, it takes none.
        QVERIFY(Groups().FindGroupByName("Recorder 1")->RemoveAllCameras());
        auto& database = *CSingleton<CEntityDBConn>::Instance();
        // Refuses the camera with sequence 60, so the import fails when many cameras have already
        // been inserted and these must be undone.
        database.Execute("CREATE TRIGGER full BEFORE INSERT ON Camera WHEN NEW.Sequence = 60 "
                         "BEGIN SELECT RAISE(ABORT, 'full'); END");
        QVERIFY(!Groups().ImportDevice(m_recorder->GetID(), "Fennick", Device::EncodingDevice, false));
        QCOMPARE(LastError(), int(ErrorNo::DatabaseRefused));
        const QStringList shown = Describe();
        // The space after "inputs" comes only with an entry, so this shows that the cameras are
        // gone while the alarm input stayed.
        QVERIFY(shown.first().contains("cameras, inputs "));
        // With the old group renamed, the import has to create a new "Recorder 1". After the
        // failure that group must be gone as well, not just its cameras.
        QVERIFY(Groups().FindGroupByName("Recorder 1")->SetName("Earlier"));
        QVERIFY(!Groups().ImportDevices({m_recorder, m_recorder}));
        QVERIFY(!Groups().FindGroupByName("Recorder 1"));
        // Gives the old name back, so that the description after the restart can be compared with
        // the one taken before.
        QVERIFY(Groups().FindGroupByName("Earlier")->SetName("Recorder 1"));
        database.Execute("DROP TRIGGER full");
        Restart();
        QCOMPARE(Describe(), shown);

        // Without room for the group nothing comes in.
        const OneCommit commit;
        // The renamed group and the Limits::Groups - 1 added below fill the manager, and no group
        // is called "Recorder 1" that the import could use.
        QVERIFY(Groups().FindGroupByName("Recorder 1")->SetName("Other"));
        for (int i = 1; i < Limits::Groups; ++i)
            Groups().AddGroup(std::to_string(i));
        QVERIFY(!Groups().ImportDevice(m_recorder->GetID(), "Fennick", Device::EncodingDevice, false));
        QCOMPARE(LastError(), int(ErrorNo::GroupsFull));
    }
};

SENTREL_TEST_MAIN(GroupManagerTest)
#include "GroupManagerTest.moc"
