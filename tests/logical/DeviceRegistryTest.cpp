/*
 * Runs device managers, the registry and camera groups against a simulated site, whose devices the
 * tests switch off and on with Site commands. A manager loads its devices and is then registered;
 * from there the registry finds them by login, and cameras in groups follow their state. The
 * groups and the registry are singletons shared by all tests, so each test registers its own local
 * manager and unregisters it before it goes out of scope.
 */
#include "fixtures/Databases.h"
#include "fixtures/TestMain.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/Entity/GroupManager.h"
#include "logical/Remote/DeviceExceptions.h"
#include "platform/modexa/models/EncodeDeviceMgrModel.h"
#include "TestDevices.h"

#include <atomic>
#include <thread>

using namespace sentrel;
using fixtures::Site;
using Rivet::CSingleton;

static CGroupManager& Groups()
{
    return *CSingleton<CGroupManager>::Instance();
}

static CDeviceManagerRegistry& Registry()
{
    return *CSingleton<CDeviceManagerRegistry>::Instance();
}

// Notes the states that a camera tells, and asks it each time: observers may use what they observe.
class CameraStates : public ICameraObserver {
public:
    explicit CameraStates(ICamera& camera)
        : m_camera(camera)
    {
        camera.AddObserver(this);
    }
    // The observer holds a plain reference, so the camera must outlive it. Removal comes before
    // the mutex and the list are destroyed, since a notification may arrive from another thread
    // until then.
    ~CameraStates() override { m_camera.RemoveObserver(this); }

    void UpdateCameraState(const Param& param) override
    {
        // Asked before m_mutex is taken, so that this class never holds its own lock while it
        // calls into the camera. If the camera notified under a lock that this call needs, the
        // test would hang here.
        m_camera.GetCameraStruct();
        const std::scoped_lock lock(m_mutex);
        m_states.append(param.Type);
    }

    bool Told(int state)
    {
        // States are kept and not used up, so two of them can be awaited in either order, even if
        // the second came first.
        return QTest::qWaitFor(
            [&] {
                const std::scoped_lock lock(m_mutex);
                return m_states.contains(state);
            },
            30000);
    }

private:
    ICamera& m_camera;
    std::mutex m_mutex;
    QList<int> m_states;
};

class DeviceRegistryTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        CSingleton<Rivet::CMessageLoopForNotify>::Instance()->Start();
        CSingleton<Rivet::CMessageLoopForNetSDK>::Instance()->Start();
        CDeviceSession::SetRetryInterval(20);
        ListenToDeviceExceptions();
        // The databases have to be in place before the groups are loaded from them.
        QVERIFY(fixtures::CopyDatabases({"Entity", "EncodeDevice"}));
        QVERIFY(fixtures::OpenSite(DescribeSite(3, 3)));
        Groups().Load();
    }

    void cleanupTestCase()
    {
        Groups().Unload();
        IgnoreDeviceExceptions();
        TALV_Cleanup();
    }

    void FindsDevicesByTheirLogin()
    {
        CDeviceManager devices(EncodingKind());
        devices.Load();
        Registry().Register(&devices);
        IAbstractDevice* device = AddRecorder(devices, 1);
        QVERIFY(device);
        const int userID = device->GetUserID();

        AbstractDeviceStruct found;
        // A failed search must leave the result untouched, which the empty name on the next line
        // shows.
        QVERIFY(!Registry().FindDeviceStruct(found, -1) && !Registry().FindDeviceStruct(found, userID + 100));
        QVERIFY(found.DeviceName.empty());
        QVERIFY(Registry().FindDeviceStruct(found, userID));
        QCOMPARE(found.DeviceName, std::string("Recorder 1"));
        QCOMPARE(found.PID, std::string("Fennick"));
        AbstractChannelStruct channel;
        QVERIFY(Registry().GetAbstractChannelStruct(channel, 2, userID));
        QCOMPARE(channel.ChannelName, std::string("Camera 2"));
        QCOMPARE(channel.FirstChannelNo, 1);
        // The recorder has three channels, so 9 lies outside them.
        QVERIFY(!Registry().GetAbstractChannelStruct(channel, 9, userID));
        std::vector<AbstractChannelStruct> channels;
        QVERIFY(Registry().GetChannelListByDevice(channels, device->GetID(), "Fennick") && channels.size() == 3);
        AbstractAlarmInputStruct input;
        QVERIFY(Registry().FindElementStruct(input, 0, userID));
        QCOMPARE(input.AlarmInputName, std::string("Door"));
        // The device still exists in its manager here; it can't be found merely because the
        // registry no longer knows that manager.
        Registry().Unregister(&devices);
        QVERIFY(!Registry().FindDeviceStruct(found, userID));
        QVERIFY(devices.DeleteDevice(device->GetID()));
    }

    void CamerasFollowTheirDevice()
    {
        CDeviceManager devices(EncodingKind());
        devices.Load();
        Registry().Register(&devices);
        IAbstractDevice* device = AddRecorder(devices, 1);
        const auto group = Groups().AddGroup("Yard");
        const auto camera = group->AddCamera(device->GetChannels()[0]);
        QCOMPARE(camera->GetUserID(), device->GetUserID());
        QVERIFY(camera->IsChannelOnline());

        CameraStates states(*camera);
        Site("offline \"Recorder 1\"");
        QVERIFY(states.Told(ICameraObserver::ChannelOffline) && states.Told(ICameraObserver::DeviceOffline));
        QVERIFY(!camera->IsChannelOnline());
        Site("online \"Recorder 1\"");
        QVERIFY(states.Told(ICameraObserver::ChannelOnline) && states.Told(ICameraObserver::DeviceOnline));

        // The plug-in goes and comes; the camera is the same.
        Registry().Unregister(&devices);
        // Without its manager the camera has no device and answers -1, but it keeps its place in
        // the group and finds the device again after the next Register.
        QCOMPARE(int(camera->GetDeviceID()), -1);
        Registry().Register(&devices);
        QCOMPARE(camera->GetDeviceName(), std::string("Recorder 1"));

        QVERIFY(devices.DeleteDevice(device->GetID()));
        // Polled, because the camera may learn of the deletion later than DeleteDevice returns.
        QTRY_COMPARE(int(camera->GetChannelID()), -1);
        QCOMPARE(group->GetCameraCount(), 1); // until the operator removes it
        QVERIFY(!group->AddCamera(device->GetChannels().empty() ? nullptr : device->GetChannels()[0]));
        Registry().Unregister(&devices);
    }

    // Devices, groups, cameras, models and observers come and go while others read them and the devices log in and out.
    void AnyOrderOfEndsIsSafe()
    {
        CDeviceManager devices(EncodingKind());
        devices.Load();
        Registry().Register(&devices);
        std::atomic<bool> done = false;
        std::thread reader([&] {
            while (!done) {
                for (const IGroup* group : Groups().GetIGroups()) {
                    for (const ICamera* camera : group->GetICameras())
                        camera->GetCameraStruct();
                }
                AbstractDeviceStruct found;
                // The range takes in numbers that belong to no login, so failed searches run
                // against the changes as well.
                for (int userID = 1; userID < 40; ++userID)
                    Registry().FindDeviceStruct(found, userID);
            }
        });
        for (int round = 0; round < 8; ++round) {
            std::vector<IAbstractDevice*> recorders;
            for (int number = 1; number <= 3; ++number)
                recorders.push_back(AddRecorder(devices, number));
            auto model = std::make_unique<Modexa::CIEncodeDeviceMgrModel>(
                Modexa::EncodeDeviceParam{true, false, true}, &devices, nullptr);
            const auto group = Groups().AddGroup("Round " + std::to_string(round));
            const auto camera = group->AddCamera(recorders[0]->GetChannels()[0]);
            auto states = std::make_unique<CameraStates>(*camera);
            // The connections drop just before the objects are taken apart, so state changes can
            // meet the removals below.
            Site("offline *");

            const std::function<void()> ends[] = {[&] { model.reset(); }, [&] { states.reset(); },
                [&] { Groups().DeleteGroup(group->GetID()); }, [&] { devices.DeleteDevice(recorders[0]->GetID()); }};
            // Steps of 1 and 3 both visit all four entries once, since neither shares a factor
            // with 4. Round 0 runs 0 1 2 3, round 1 runs 1 0 3 2, round 2 runs 2 3 0 1 and round 3
            // runs 3 2 1 0; rounds 4 to 7 repeat these. Thus each end comes first in some round
            // and last in another. A fifth entry would need new steps and a new modulus.
            for (int i = 0; i < 4; ++i)
                ends[(i * (round % 2 ? 3 : 1) + round) % 4]();
            Site("online *");
            // The group and the recorder are deleted by now, so the camera must live on through
            // this handle and answer with the name that it keeps itself.
            QCOMPARE(camera->GetName(), std::string("Recorder 1_Camera 1"));
            for (const IAbstractDevice* recorder : recorders)
                devices.DeleteDevice(recorder->GetID());
            QCoreApplication::processEvents();
        }
        // The reader uses done and the registry by reference, so it has to end before the manager
        // is unregistered and the locals go.
        done = true;
        reader.join();
        Registry().Unregister(&devices);
        QVERIFY(devices.GetDevices(Device::EncodingDevice).empty());
    }
};

SENTREL_TEST_MAIN(DeviceRegistryTest)
#include "DeviceRegistryTest.moc"
