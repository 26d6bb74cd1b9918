#include "api/ItemRole.h"
#include "fixtures/client/Client.h"
#include "fixtures/client/OtherPlugin.h"
#include "platform/common/EntityDBConn.h"
#include "platform/modexa/models/DecodeDeviceMgrModel.h"
#include "platform/modexa/models/EncodeDeviceMgrModel.h"
#include "platform/toolkit/Paths.h"
#include "ui/Groups/AddGroup.h"
#include "ui/Groups/DeviceGroupImport.h"
#include "ui/Groups/ElementImport.h"
#include "ui/Groups/GroupMgrInterface.h"

#include <QCheckBox>
#include <QtEndian>

#include <future>

using namespace fixtures;
using namespace sentrel;
using Operations = CGroupMgrInterface;
using Log = OperationLogStruct;

class GroupOperationsTest : public QObject {
    Q_OBJECT

    static QString Names(const auto& entities)
    {
        QStringList names;
        for (const auto& entity : entities)
            names << QString::fromStdString(entity->GetName());
        return names.join(' ');
    }

    static void Refuse(const std::string& what)
    {
        QVERIFY(The<CEntityDBConn>().Execute(
            "CREATE TRIGGER refuse BEFORE " + what + " BEGIN SELECT RAISE(ABORT, 'refused'); END"));
    }

    static QModelIndex RowOf(const QAbstractItemModel* devices, int row = 0)
    {
        Settle();
        return devices->index(row, 0);
    }

    static bool HasDefaultLinkage(const auto& node, int event)
    {
        ClientLinkageParam linkage;
        return node->GetEventParam(&linkage, event) && linkage.bAudioWarning && linkage.bExtraAction
            && linkage.nLinkCameraID == -1;
    }

private slots:
    void initTestCase()
    {
        QByteArray site = SmallSite();
        QByteArray cameras;
        for (int number = 1; number <= 63; ++number)
            cameras += "<camera name='c' ip='" + QByteArray::number(number) + "'/>";
        site.replace("</site>",
            "<device name='Big' address='10.0.0.9'>" + cameras
                + "</device><device name='Screens' kind='decoder' address='10.0.0.10'><screen "
                  "name='Left'/></device></site>");
        StartClient({.Site = site, .Pages = false});
    }

    void changesAreLoggedAndFailuresShown()
    {
        CGroup& gate = ImportDevice();
        const ID camera = gate.GetCameras()[0]->GetID();
        const ID yard = Operations::AddGroup("Yard")->GetID();
        QVERIFY(Operations::ModifyGroupName(yard, "Court"));
        QVERIFY(Operations::ModifyCameraName(camera, "Door"));
        QVERIFY(Operations::MoveCamera(camera, gate.GetID(), yard, 0));
        QVERIFY(Operations::DeleteCameras({camera}));
        const auto log = TakeOperationLog();
        QCOMPARE(TypesOf(log), QList<int>({Log::AddGroup, Log::ModifyGroup, Log::ModifyStream, Log::ExportStream}));
        QCOMPARE(log[1].GroupName, "Yard");
        QCOMPARE(log[3].GroupName, "Court");
        QCOMPARE(TakeNotice(), "");

        QVERIFY(!Operations::ModifyGroupName(yard, "Gate"));
        QCOMPARE(TakeNotice(), "Court\nmodify group failed!\nAnother group has this name.");
        Refuse("DELETE ON AlarmInputNode");
        QVERIFY(!Operations::DeleteAlarmInputs({gate.GetAlarmInputs()[0]->GetID()}));
        QCOMPARE(TakeNotice(),
            "Gate_Bell\ndelete alarm input failed!\nThe change could not be saved. Another program may be using the "
            "database.");

        // What is gone fails quietly, and not with the error before it.
        QVERIFY(!Operations::DeleteCameras({camera}));
        QCOMPARE(Rivet::Error::GetLastError().Code, ErrorNo::NoSuchCamera);
        QVERIFY(!Operations::Add<CAlarmInputNode>({nullptr}, 999, 0)[0].Added);
        QCOMPARE(Rivet::Error::GetLastError().Code, ErrorNo::NoSuchGroup);
        QCOMPARE(TakeNotice(), "");
        QVERIFY(TakeOperationLog().empty());
    }

    void groupsMoveBeforeTheirAnchor()
    {
        std::vector<ID> ids;
        for (const char* name : {"0", "1", "2", "3", "4"})
            ids.push_back(AddGroup(name).GetID());
        Operations::MoveGroupsBefore({ids[1], ids[3]}, ids[0]);
        QCOMPARE(Names(Groups().GetGroups()), "1 3 0 2 4");
        Operations::MoveGroupsBefore({ids[1], ids[3]}, ID());
        QCOMPARE(Names(Groups().GetGroups()), "0 2 4 1 3");
        Operations::MoveGroupsBefore({ids[0], ids[4], ids[3]}, ids[4]);
        QCOMPARE(Names(Groups().GetGroups()), "2 0 4 3 1");
    }

    void elementsComeInAtTheirPlace()
    {
        IAbstractDevice& gate = AddDevice();
        const auto channels = gate.GetChannels();
        const CGroup& yard = AddGroup("Yard", {channels[1], channels[7]});
        DeviceElementRows rows = DeviceElementRow::ReadChannels(gate);
        rows.resize(3);

        QVERIFY(CElementImport(yard.GetID(), 1, CElementImport::Selection, nullptr).ImportCameras(rows));
        QCOMPARE(Names(yard.GetCameras()), "Gate_2 Gate_1 Gate_3 Gate_8");
        QCOMPARE(TakeNotice(), "Import succeed!");
        QVERIFY(HasDefaultLinkage(yard.GetCameras()[1], ClientEvent::Tamper));
        QVERIFY(HasDefaultLinkage(yard.GetCameras()[2], ClientEvent::SceneChange));
        QVERIFY(!HasDefaultLinkage(yard.GetCameras()[0], ClientEvent::Tamper));

        QVERIFY(CElementImport(yard.GetID(), -1, CElementImport::Selection, nullptr).ImportCameras(rows));
        QCOMPARE(TakeNotice(), "The selected channel(s) are already existed in the group.");

        const IAbstractDevice& wall = AddDevice("Wall");
        const Modexa::CIDecodeDeviceMgrModel outputs({true, true, false}, &Decoders());
        const CElementImport whole(yard.GetID(), -1, CElementImport::WholeDevice, nullptr);
        for (int run = 0; run < 2; ++run)
            QVERIFY(whole.ImportDecodeOutputs(DeviceElementRow::ReadChildren(RowOf(&outputs))));
        QCOMPARE(yard.GetDecodeOutputs().at(0)->GetDeviceID(), wall.GetID());
        QCOMPARE(TakeNotices().last(), "All decode output(s) of this device are already existed in the group.");
    }

    void anotherGroupChangesNoClientActions()
    {
        IAbstractDevice& gate = AddDevice();
        const auto import = [&](const char* group) {
            const CElementImport whole(AddGroup(group).GetID(), -1, CElementImport::WholeDevice, nullptr);
            return whole.ImportCameras(DeviceElementRow::ReadChannels(gate))
                && whole.ImportAlarmInputs(DeviceElementRow::ReadAlarmInputs(gate));
        };
        QVERIFY(import("Yard"));
        const auto camera = Groups().FindGroupByName("Yard")->GetCameras()[0];
        const auto input = Groups().FindGroupByName("Yard")->GetAlarmInputs()[0];
        const ClientLinkageParam quiet(false, false, false, true, false, camera->GetID());
        QVERIFY(camera->SetEventParam(ClientEvent::Motion, &quiet));
        QVERIFY(input->SetEventParam(ClientEvent::AlarmInputEvent, &quiet));

        QVERIFY(import("Hall"));
        QCOMPARE(TakeNotice(), "Import succeed!");
        ClientLinkageParam kept;
        QVERIFY(camera->GetEventParam(&kept, ClientEvent::Motion) && !kept.bAudioWarning);
        QVERIFY(input->GetEventParam(&kept, ClientEvent::AlarmInputEvent) && kept.nLinkCameraID == camera->GetID());
        QVERIFY(HasDefaultLinkage(camera, ClientEvent::Tamper));
    }

    void untickedClientActionsStayUntickedWhenACameraComesBack()
    {
        IAbstractDevice& gate = AddDevice();
        const auto import = [&](CGroup& group) {
            CElementImport(group.GetID(), -1, CElementImport::Selection, nullptr)
                .ImportCameras({DeviceElementRow::ReadChannels(gate).front()});
            return group.GetCameras().at(0);
        };
        const ClientLinkageParam unticked;
        CGroup& yard = AddGroup("Yard");
        auto camera = import(yard);
        QVERIFY(camera->SetEventParam(ClientEvent::Face, &unticked));
        QVERIFY(Groups().RemoveCamera(camera->GetID()));
        camera = import(yard);
        QVERIFY(!HasDefaultLinkage(camera, ClientEvent::Face) && HasDefaultLinkage(camera, ClientEvent::Motion));

        // Another company's plug-in may answer with an empty linkage where nobody has ever set one.
        const COtherPlugin other(Encoders());
        QVERIFY(!HasDefaultLinkage(import(AddGroup("Hall")), ClientEvent::Face));
        Groups().DeleteGroup(Groups().FindGroupByName("Hall")->GetID());
        QVERIFY(Groups().RemoveCamera(camera->GetID()));
        QVERIFY(HasDefaultLinkage(import(yard), ClientEvent::Face));
    }

    // The window stands still while a commit waits for the disk.
    void theLinksOfAllAlarmsGoOnInOneCommit()
    {
        const auto countCommits = [] {
            QFile database(SentrelGUIToolkit::GetTargetPathFile("EncodeDevice"));
            return database.open(QIODevice::ReadOnly) && database.seek(24) // where SQLite counts them
                ? qFromBigEndian<quint32>(database.read(4).constData())
                : 0;
        };
        const auto cameras = ImportDevice("Big").GetCameras();
        const auto other = AddGroup("Other", {cameras[0]->GetElement()}).GetCameras()[0];
        const ClientLinkageParam linked(false, false, false, true, false, cameras[0]->GetID());
        for (const auto& camera : cameras)
            QVERIFY(camera->SetEventParam(ClientEvent::Tamper, &linked));
        const quint32 before = countCommits();
        QVERIFY(Operations::DeleteCameras({cameras[0]->GetID()}));
        QCOMPARE(countCommits(), before + 1);
        ClientLinkageParam linkage;
        QVERIFY(cameras[62]->GetEventParam(&linkage, ClientEvent::Tamper));
        QCOMPARE(linkage.nLinkCameraID, int(other->GetID()));
    }

    void theLimitEndsAnImport()
    {
        const CGroup& big = ImportDevice("Big");
        DeviceElementRows rows = DeviceElementRow::ReadChannels(AddDevice());
        rows.resize(3);
        QVERIFY(!CElementImport(big.GetID(), -1, CElementImport::Selection, nullptr).ImportCameras(rows));
        QCOMPARE(TakeNotice().trimmed(), "Import failed! This group has maximum cameras. Failed list:\nGate 2\nGate 3");
        QVERIFY(HasDefaultLinkage(big.GetCameras().at(63), ClientEvent::Motion));
    }

    void elementsOfAGoneDeviceAreFailures()
    {
        IAbstractDevice& gate = AddDevice();
        const DeviceElementRows rows = DeviceElementRow::ReadAlarmInputs(gate);
        const CElementImport import(AddGroup("Yard").GetID(), -1, CElementImport::Selection, nullptr);
        QVERIFY(Encoders().DeleteDevice(gate.GetID()));
        Rivet::Error::SetLastError({ErrorModule::Client, ErrorNo::AlarmInputInGroup});
        QVERIFY(!import.ImportAlarmInputs(rows));
        QCOMPARE(TakeNotice().trimmed(),
            "Import failed! This item was deleted, or its device is missing. Failed list:\nGate Bell");
    }

    void aLinkageThatIsNotSavedIsTold()
    {
        DeviceElementRows rows = DeviceElementRow::ReadChannels(AddDevice());
        rows.resize(1);
        QVERIFY(CBaseDBConn("EncodeDevice")
                .Execute("CREATE TRIGGER refuse BEFORE INSERT ON Linkage WHEN NEW.EventType = 104 "
                         "BEGIN SELECT RAISE(ABORT, 'refused'); END"));
        const CGroup& yard = AddGroup("Yard");
        QVERIFY(!CElementImport(yard.GetID(), -1, CElementImport::Selection, nullptr).ImportCameras(rows));
        QVERIFY(TakeNotice().contains("Gate 1 (imported, but its alarm linkage was not saved)"));
        QVERIFY(!HasDefaultLinkage(yard.GetCameras().at(0), ClientEvent::Tamper));

        CDeviceGroupImport::Run({RowOf(Controller().GetEncoderMgrModel())}, nullptr);
        QVERIFY(TakeNotice().startsWith("Import failed! The change could not be saved. Another program may be using "
                                        "the database. Failed list:\nGate_1 (imported"));
    }

    void devicesGetGroupsOfTheirOwn()
    {
        AddDevice("Wall");
        AddDevice();
        AddGroup("Wall");
        const QModelIndexList rows{RowOf(Controller().GetDecoderMgrModel()), RowOf(Controller().GetEncoderMgrModel())};
        // The results are late.
        The<Rivet::CMessageLoopForNotify>().PostTask(
            [] { std::this_thread::sleep_for(std::chrono::milliseconds(100)); });
        CDeviceGroupImport::Run(rows, nullptr);
        QCOMPARE(TakeNotice(), "Import succeed!");
        const QList<int> logged = TypesOf(TakeOperationLog());
        QCOMPARE(logged.first(), Log::AddGroup);
        QCOMPARE(logged.count(Log::AddGroup), 1);
        QCOMPARE(logged.count(Log::ImportStream), 10);
        const auto gate = Groups().FindGroupByName("Gate");
        QVERIFY(HasDefaultLinkage(gate->GetCameras().at(7), ClientEvent::Face));
        QVERIFY(HasDefaultLinkage(gate->GetAlarmInputs().at(0), ClientEvent::AlarmInputEvent));

        CDeviceGroupImport::Run(rows, nullptr);
        QCOMPARE(TakeNotice(), "There is no resource to be imported.");

        AddDevice("Screens"); // nothing but outputs
        CDeviceGroupImport::Run({RowOf(Controller().GetDecoderMgrModel(), 1)}, nullptr);
        QCOMPARE(TakeNotice(), "Import succeed!");
    }

    void aLateResultIsAFailureButStillLoggedAndLinked()
    {
        AddDevice();
        const QModelIndex row = RowOf(Controller().GetEncoderMgrModel());
        std::promise<void> release;
        The<Rivet::CMessageLoopForNotify>().PostTask([released = release.get_future().share()] { released.wait(); });
        CDeviceGroupImport::Run({row}, nullptr, std::chrono::milliseconds(50));
        release.set_value();
        QCOMPARE(TakeNotice(),
            "Import failed! The import takes longer than expected and goes on. Failures will appear in the event "
            "list.");
        Settle();
        QCOMPARE(TypesOf(TakeOperationLog()).count(Log::ImportStream), 9);
        QVERIFY(HasDefaultLinkage(Groups().FindGroupByName("Gate")->GetCameras().at(7), ClientEvent::Face));
    }

    void aDeviceThatFitsOnlyInPartIsToldAndLinked()
    {
        const CGroup& gate = AddGroup("Gate", AddDevice("Big").GetChannels());
        AddDevice();
        CDeviceGroupImport::Run({RowOf(Controller().GetEncoderMgrModel(), 1)}, nullptr);
        QCOMPARE(TakeNotice(),
            "Import failed! The group can hold no more than 64 cameras. Failed list:\n2\n3\n4\n5\n6\n7\n8");
        QVERIFY(HasDefaultLinkage(gate.GetCameras().at(63), ClientEvent::Motion));

        // A full group still knows what it holds.
        DeviceElementRows rows =
            DeviceElementRow::ReadChannels(*FindDeviceOfRow(RowOf(Controller().GetEncoderMgrModel())));
        rows.resize(1);
        QVERIFY(CElementImport(gate.GetID(), -1, CElementImport::Selection, nullptr).ImportCameras(rows));
        QCOMPARE(TakeNotice(), "The selected channel(s) are already existed in the group.");
    }

    void aDeviceFailsWhenThereIsNoRoomForItsGroup()
    {
        AddDevice("Wall");
        The<CEntityDBConn>().BeginTransaction();
        for (int group = 0; group < Limits::Groups; ++group)
            AddGroup(std::to_string(group));
        QVERIFY(The<CEntityDBConn>().Commit());
        CDeviceGroupImport::Run({RowOf(Controller().GetDecoderMgrModel())}, nullptr);
        QCOMPARE(TakeNotice(), "Import failed! No more than 256 groups can be added. Failed list:\nPanic");
    }

    void aDeviceThatGoesUnderTheWaitFails()
    {
        const ID gate = AddDevice().GetID();
        const QModelIndex row = RowOf(Controller().GetEncoderMgrModel());
        QMetaObject::invokeMethod(this, [gate] { Encoders().DeleteDevice(gate); }, Qt::QueuedConnection);
        CDeviceGroupImport::Run({row}, nullptr);
        QCOMPARE(TakeNotice(), "Import failed! This item was deleted, or its device is missing.");
    }

    void theDialogStaysOpenUntilItsEntriesWillDo()
    {
        QStandardItemModel devices;
        devices.appendRow(new QStandardItem("Gate"));
        devices.item(0)->setCheckable(true);
        CAddGroup dialog(nullptr, false);
        dialog.SetTitle("Add Group");
        dialog.SetDeviceModel(&devices);
        Show(dialog);
        Type(dialog, "m_pEditName", "   ");
        Confirm(dialog);
        QCOMPARE(TakeTip(), "Name cannot be empty.");
        Screenshot(dialog, "AddGroup");
        Click(dialog, "m_pCheckbox");
        Confirm(dialog);
        QCOMPARE(TakeNotice(), "Please slect at least one device.");
        QVERIFY(dialog.isVisible());
        Screenshot(dialog, "AddGroupByDevice");
        devices.item(0)->setCheckState(Qt::Checked);
        Confirm(dialog);
        QCOMPARE(dialog.result(), QDialog::Accepted);

        CAddGroup rename(nullptr, true);
        rename.SetName("Yard");
        Show(rename);
        Type(rename, "m_pEditName", " Yard ");
        Confirm(rename);
        QVERIFY(!rename.isVisible() && rename.result() == QDialog::Rejected);
    }
};

SENTREL_CLIENT_TEST_MAIN(GroupOperationsTest)
#include "GroupOperationsTest.moc"
