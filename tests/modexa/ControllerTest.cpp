/*
 * Tests the controller as pages and plug-ins use it: rights, log rows, lookups, error texts,
 * device kinds, alarms and disk space. The client is started once without pages, and the tests
 * share its group, camera and alarm input. The controller is created with an alarm centre that
 * only keeps its listener, so a test can raise alarms itself. Alarms and some refusals come from
 * other threads, and their effects arrive through this thread's event loop; such checks therefore
 * wait with QTRY_COMPARE.
 */
#include "fixtures/AwayFolder.h"
#include "fixtures/client/Client.h"
#include "fixtures/FreeSpace.h"
#include "logical/Local/LocalDataManager.h"
#include "platform/modexa/ClientAlarmEventPool.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/modexa/SystemStatusMonitor.h"
#include "platform/rivet/Error.h"
#include "platform/toolkit/Paths.h"

#include <QSignalSpy>

#include <thread>

using namespace fixtures;
using namespace sentrel;
using Modexa::CClientAlarmEventPool;

// One alarm of a device's element; like the alarm centre's own it is gone after its stop.
struct TestAlarm final : IAlarm {
    ObjectType Type = Channel;
    ID Object;

    ObjectType GetObjectType() const override { return Type; }
    ID GetObjectID() const override { return Object; }
    // Turns up in the alarm's detail only if neither a camera nor an alarm input is found for the
    // ID.
    std::string GetObjectName() const override { return "Object"; }
    ID GetAlarmID() const override { return 17; }
    Alarm::AlarmType GetAlarmType() const override { return Alarm::MotionDetection; }
    ID GetAbstractDeviceID() const override { return 1; }
    std::string GetDeviceName() const override { return "Gate"; }
    Device::DeviceCategory GetDeviceCategory() const override { return Device::EncodingDevice; }
    std::string GetPluginID() const override { return "Fennick"; }
    // Larger than 2,147,483,647, so a time squeezed into a signed 32-bit number on the way would
    // come out negative.
    std::int64_t GetAlarmTime() const override { return 4000000000; }
    std::vector<ID> GetRelatedChannelIDs() const override { return {}; }
    std::string GetRelatedChannelNames() const override { return {}; }
    // Expected at the end of the detail text; the related channel names are empty and must leave
    // no trace in it.
    std::string GetRelatedHDDNames() const override { return "Disk 2"; }
};

// Keeps a single listener: registering replaces it, and unregistering clears it whichever listener
// is passed.
struct TestAlarmCenter final : IAlarmCenter {
    // Null while nobody listens, which is how the alarm test sees that listening has started and
    // stopped.
    IAlarmListener* Listener = nullptr;

    bool RegisterListener(IAlarmListener* listener) override { return Listener = listener, true; }
    bool UnregisterListener(IAlarmListener*) override { return Listener = nullptr, true; }
};

class ControllerTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        StartClient({.Pages = false});
        // A copy, so that just the alarm centre differs from the services the client started with.
        // The new controller has to be given the device managers again.
        PluginServices services = Controller().GetServices();
        services.AlarmCenter = &m_alarmCenter;
        SentrelGUIToolkit::CObjectSingleton<CPublicClientController>::Create(services)->SetDeviceManagers(
            &Encoders(), &Decoders(), &Cascades());
        const IAbstractDevice* device = &AddDevice();
        m_group = Groups().AddGroup("Yard");
        // Index 2 is the third channel, the reason why the tests expect the name "Gate_3".
        m_camera = m_group->AddCamera(device->GetChannels()[2]);
        m_alarmInput = m_group->AddAlarmInput(device->GetAlarmInputs()[0]);
        QVERIFY(m_camera && m_alarmInput);
    }

    void RightsAreThoseOfTheUser();
    void RefusalIsShownOnlyOnRequest();
    void LogRowsNameUserAndElement();
    void ElementsAreFoundById();
    void ErrorsAreSentences_data();
    void ErrorsAreSentences();
    void DeviceKindsAreSwitched();
    void AlarmsReachThePages();
    void AHangingShareHidesNoFullDisk();

private:
    inline static TestAlarmCenter m_alarmCenter; // outlives the controller
    // Held for the whole run. Members are released in reverse order, so the camera and the input
    // go before their group.
    Rivet::CScopedRefptr<CGroup> m_group;
    Rivet::CScopedRefptr<CCamera> m_camera;
    Rivet::CScopedRefptr<CAlarmInputNode> m_alarmInput;
};

void ControllerTest::RightsAreThoseOfTheUser()
{
    CUserConfig& users = Users();
    CUser* otto = users.AddUser("Otto", "secret", UserRole::Operator);
    // One right without an element, one for camera 5 only, and one for storage server 3 only with
    // an empty plug-in ID.
    QVERIFY(otto->SetPermissions({{Permission::SendEmail, -1, -1, ""}, {Permission::Preview, 5, -1, ""},
        {Permission::Broadcast, 3, Device::StorageServer, ""}}));
    // Gives one digit for each check, in pairs: first a right that Otto holds, then a near miss.
    // The misses are another permission, camera 6 instead of 5, and the plug-in "Fennick" instead
    // of none.
    const auto rights = [] {
        CPublicClientController& controller = Controller();
        QString held;
        const auto add = [&](bool right) { held += right ? '1' : '0'; };
        add(controller.CheckOtherOperRight(Permission::SendEmail, nullptr, Modexa::Silent));
        add(controller.CheckOtherOperRight(Permission::UserManagement, nullptr, Modexa::Silent));
        add(controller.CheckCameraOperRight(Permission::Preview, 5, "Yard", nullptr, Modexa::Silent));
        add(controller.CheckCameraOperRight(Permission::Preview, 6, "Yard", nullptr, Modexa::Silent));
        add(controller.CheckServerOperRight(
            Permission::Broadcast, "", 3, Device::StorageServer, "Vault", nullptr, Modexa::Silent));
        add(controller.CheckServerOperRight(
            Permission::Broadcast, "Fennick", 3, Device::StorageServer, "Vault", nullptr, Modexa::Silent));
        return held;
    };
    // The super user passes without any entry of his own.
    QCOMPARE(rights(), QString("111111"));
    SignIn("Otto");
    // Each first check of a pair passes and each second fails, so 1 and 0 alternate.
    QCOMPARE(rights(), QString("101010"));
    users.Logout();
    QCOMPARE(rights(), QString("000000"));
}

void ControllerTest::RefusalIsShownOnlyOnRequest()
{
    // With nobody signed in the right is missing for certain, whatever permissions the users have.
    Users().Logout();
    QVERIFY(!Controller().CheckCameraOperRight(Permission::Preview, 5, "Yard", nullptr, Modexa::Silent));
    QCOMPARE(Notices(), QStringList());
    // Play windows ask on threads of their own.
    std::thread([] {
        Controller().CheckCameraOperRight(Permission::Preview, 5, "Yard", nullptr, Modexa::ShowNotice);
    }).join();
    // Joining the thread only means the check is done. The label appears once this thread handles
    // its events, which the macro does while it waits. The first line is the element's name.
    QTRY_COMPARE(Notices(), QStringList("Yard\nYou do not have the right to do this."));
}

void ControllerTest::LogRowsNameUserAndElement()
{
    CPublicClientController& controller = Controller();
    controller.WriteSystemLog(SystemLogStruct::Lock);
    controller.WriteEncodeCameraManageLog(OperationLogStruct::ModifyStream, m_camera->GetCameraStruct());
    controller.WriteGroupManageLog(OperationLogStruct::AddGroup, "Hall");
    controller.WriteStorageServerManageLog(OperationLogStruct::AddStorageServer, "Vault");
    // Only the device name is set, so the row shows what becomes of IDs and a category that were
    // never filled in: -1.
    CameraStruct noCamera;
    noCamera.DeviceName = "Gate";
    controller.WriteLiveViewLog(OperationLogStruct::AutomaticSynchronizeTime, noCamera);
    // The last row is written with nobody signed in and must still be kept, with user -1 and no
    // name.
    Users().Logout();
    controller.WriteUserManageLog(OperationLogStruct::RemoveUser, "Otto");

    CLocalLog& log = *The<CLocalDataManager>().GetLocalLog();
    std::vector<OperationLogStruct> rows;
    // Starts from an empty list on each call, as it is repeated until the rows are there. The
    // upper time is a second ahead to include rows written just now, and the default ID asks for
    // the row without a user.
    const auto read = [&] {
        rows.clear();
        log.QueryOperationLogs(rows, 0, std::time(nullptr) + 1, {1, ID()}, 100);
        return rows.size();
    };
    // Six entries were written, but the lock goes into the system log, which leaves five here.
    QTRY_COMPARE(read(), 5);
    // Finds the row by its type, so the order of the rows does not matter. The text reads user ID
    // and name, device and category, group, then the element's name, type and ID; "none" means
    // that there is no such row.
    const auto describe = [&](int type) {
        const auto row = std::find_if(
            rows.begin(), rows.end(), [&](const OperationLogStruct& other) { return other.LogType == type; });
        return row == rows.end() ? QString("none")
                                 : QString("%1 %2|%3 %4|%5|%6 %7 %8")
                                       .arg(row->UserID)
                                       .arg(row->UserName.c_str(), row->DeviceName.c_str())
                                       .arg(row->DeviceCategory)
                                       .arg(row->GroupName.c_str(), row->ElementName.c_str())
                                       .arg(row->ElementType)
                                       .arg(row->ElementID);
    };
    QCOMPARE(describe(OperationLogStruct::ModifyStream),
        QString("1 root|Gate 0|Yard|Gate_3 0 %1").arg(int(m_camera->GetID())));
    // A group is named both as the group and as the element; with no device the category is -1.
    QCOMPARE(describe(OperationLogStruct::AddGroup), QString("1 root| -1|Hall|Hall 13 -1"));
    // Here the server is the device, with its category 2, and there is no element.
    QCOMPARE(describe(OperationLogStruct::AddStorageServer), QString("1 root|Vault 2|| -1 -1"));
    QCOMPARE(describe(OperationLogStruct::AutomaticSynchronizeTime), QString("1 root|Gate -1|| -1 -1"));
    QCOMPARE(describe(OperationLogStruct::RemoveUser), QString("-1 | -1||Otto 7 -1"));

    std::vector<SystemLogStruct> systemRows;
    // Asks for user 1 only, who was still signed in when the lock was logged.
    QVERIFY(log.QuerySystemLogs(systemRows, 0, std::time(nullptr) + 1, {1}, 100));
    QCOMPARE(systemRows.size(), 1);
    QCOMPARE(systemRows[0].LogType, int(SystemLogStruct::Lock));
}

void ControllerTest::ElementsAreFoundById()
{
    const CPublicClientController& controller = Controller();
    // Compares pointers: the lookup has to give the very object in the group, not an equal one.
    QCOMPARE(controller.GetICameraByID(m_camera->GetID()), m_camera.get());
    QCOMPARE(controller.GetIAlarmInputByID(m_alarmInput->GetID()), m_alarmInput.get());
    QCOMPARE(controller.GetIDeviceByID(1, Device::EncodingDevice)->GetName(), std::string("Gate"));
    // The default ID, zero and an ID that is not in use must each give null instead of some
    // fallback.
    for (const ID none : {ID(), ID(0), ID(99)}) {
        QCOMPARE(controller.GetICameraByID(none), nullptr);
        QCOMPARE(controller.GetIAlarmInputByID(none), nullptr);
        // Nine categories for each of the three IDs, so 27 lookups that must find nothing.
        for (int category = -1; category <= 7; ++category)
            QCOMPARE(controller.GetIDeviceByID(none, Device::DeviceCategory(category)), nullptr);
    }
}

void ControllerTest::ErrorsAreSentences_data()
{
    QTest::addColumn<int>("module");
    QTest::addColumn<int>("code");
    QTest::addColumn<QString>("text");
    QTest::newRow("client") << 0 << int(ErrorNo::GroupNameTaken) << "Another group has this name.";
    QTest::newRow("device") << 1 << 3002 << "The device cannot be reached.";
    // For an unknown code the sentence carries module and code, so that the numbers are not lost
    // to the user.
    QTest::newRow("unknown") << 1 << 4711 << "Unknown error (1, 4711).";
    QTest::newRow("unknown module") << 9 << 2 << "Unknown error (9, 2).";
}

void ControllerTest::ErrorsAreSentences()
{
    QFETCH(int, module);
    QFETCH(int, code);
    // GetErrorInfo() takes the error stored here, while the ByCode variant gets the same pair as
    // arguments; both must give the same sentence.
    Rivet::Error::SetLastError({module, code});
    QTEST(Controller().GetErrorInfo(), "text");
    QTEST(Controller().GetErrorInfoByCode(module, code), "text");
    if (module == 1)
        QTEST(Controller().GetErrorInfoForOffLineByCode(1, code), "text");
    // Runs for each row: with module 0 the offline variant gives this sentence for all four codes,
    // even for the one that means a taken group name.
    QCOMPARE(Controller().GetErrorInfoForOffLineByCode(0, code), QString("The address could not be resolved."));
}

void ControllerTest::DeviceKindsAreSwitched()
{
    CPublicClientController& controller = Controller();
    QSignalSpy changes(&controller, &CPublicClientController::SignalSupportDeviceTypeUpdated);
    const auto kinds = [&] {
        // Starts with an entry that must be gone afterwards, which shows that the call replaces
        // the list and does not append to it.
        std::list<Device::DeviceCategory> list = {Device::NoDevice};
        controller.GetSupportDeviceTypeList(list);
        return list;
    };
    using Kinds = std::list<Device::DeviceCategory>;
    QCOMPARE(kinds(), Kinds{Device::EncodingDevice});
    controller.SetEnableDeviceMgr(Device::StorageServer, true);
    controller.SetEnableDeviceMgr(Device::CascadingServer, true);
    QVERIFY(controller.IsSupportStorageServer() && controller.IsSupportCascadeDevice());
    // Storage servers were enabled first but come last, so the order is fixed and not that of the
    // calls. The parentheses keep the macro from splitting its argument at the commas.
    QCOMPARE(kinds(), Kinds({Device::EncodingDevice, Device::CascadingServer, Device::StorageServer}));
    QCOMPARE(changes.size(), 2);
    // Enabling a kind twice changes nothing, and encoding devices cannot be switched off; neither
    // may send the signal, so the count stays at 2.
    controller.SetEnableDeviceMgr(Device::StorageServer, true);
    controller.SetEnableDeviceMgr(Device::EncodingDevice, false);
    QCOMPARE(changes.size(), 2);
    QVERIFY(controller.IsSupportEncodeDevice());
    controller.SetEnableDeviceMgr(Device::StorageServer, false);
    QVERIFY(!controller.IsSupportStorageServer());
}

void ControllerTest::AlarmsReachThePages()
{
    ClientLinkageParam linkage;
    // The input's events are to carry this camera as their link, while camera alarms keep -1.
    linkage.nLinkCameraID = m_camera->GetID();
    QVERIFY(m_alarmInput->SetEventParam(ClientEvent::AlarmInputEvent, &linkage) && m_alarmInput->SetName("Bell"));
    QStringList events;
    // With this object as the context, a signal from another thread is queued and the handler runs
    // here, which the thread check confirms.
    connect(&Controller(), &CPublicClientController::SignalClientAlarmEvent, this, [&](QObject* object) {
        const auto& event = *qobject_cast<CClientAlarmEventPool*>(object);
        QCOMPARE(QThread::currentThread(), thread());
        QCOMPARE(event.GetAlarmTime(), 4000000000);
        // The name under which the element is known in its group goes before the "Object" of the
        // alarm itself.
        const QString name = event.GetCameraID() != -1 ? "Gate_3" : event.GetAlarmInputID() != -1 ? "Bell" : "Object";
        QCOMPARE(event.GetAlarmDetail(), name + " Disk 2");
        events.append(QString("%1 channel %2 camera %3 input %4 link %5")
                .arg(event.IsAlarmStart() ? "start" : "stop")
                .arg(int(event.GetChannelID()))
                .arg(int(event.GetCameraID()))
                .arg(int(event.GetAlarmInputID()))
                .arg(int(event.GetLinkCameraID())));
    });
    Controller().StartAlarmListening();
    QVERIFY(m_alarmCenter.Listener);
    // Plays the alarm centre on a thread of its own. Each alarm is destroyed at the end of its
    // round, possibly before the handler runs, so the event must hold its own copy of what it
    // shows.
    std::thread([this] {
        for (const auto& [type, id] : {std::pair(IAlarm::Channel, m_camera->GetChannelID()),
                 std::pair(IAlarm::AlarmInput, m_alarmInput->GetElementID()), std::pair(IAlarm::Channel, ID(99))}) {
            TestAlarm alarm;
            alarm.Type = type;
            alarm.Object = id;
            m_alarmCenter.Listener->OnAlarmStart(&alarm);
            // Only the input's alarm is stopped: three starts and one stop make the four events
            // awaited below.
            if (type == IAlarm::AlarmInput)
                m_alarmCenter.Listener->OnAlarmStop(&alarm);
        }
    }).join();
    const QString input =
        QString(" channel -1 camera -1 input %1 link %2").arg(int(m_alarmInput->GetID())).arg(int(m_camera->GetID()));
    QTRY_COMPARE(events.size(), 4);
    // The events must arrive in the order they were raised. Channel 99 belongs to no camera, yet
    // its alarm is passed on with the channel ID kept and camera -1.
    QCOMPARE(events,
        QStringList({QString("start channel %1 camera %2 input -1 link -1")
                         .arg(int(m_camera->GetChannelID()))
                         .arg(int(m_camera->GetID())),
            "start" + input, "stop" + input, "start channel 99 camera -1 input -1 link -1"}));
    Controller().StopAlarmListening();
    QVERIFY(!m_alarmCenter.Listener);
}

void ControllerTest::AHangingShareHidesNoFullDisk()
{
    const std::string share = SentrelGUIToolkit::GetTargetPathFile("share").toStdString();
    const CSystemStatusMonitor monitor(share, SentrelGUIToolkit::GetTargetPathFile("clips").toStdString());
    // From here on no space is reported as free, and the share gives no answer at all; both last
    // until the end of the test.
    const CFreeSpace none(0);
    const CAwayFolder away(share, CAwayFolder::Hangs);
    // A share that does not answer counts as having enough space, but it must not keep the monitor
    // from noticing that the folder for the clips is full.
    QVERIFY(monitor.IsSnapshotSpaceEnough());
    QVERIFY(!monitor.IsRecordSapceEnough());
}

SENTREL_CLIENT_TEST_MAIN(ControllerTest)
#include "ControllerTest.moc"
