/*
 * Checks the models behind the trees of groups, cameras, alarm inputs and devices. The tests
 * change the groups or the devices, call Settle so that the models catch up with the notices, and
 * compare the rows as one line of text made by Outline. Many models are created before the change,
 * to show that they follow it, others after it, to show that they load what is already there.
 * Where a state arrives from a device in its own time, the test polls for it instead.
 */
#include "fixtures/client/Client.h"
#include "logical/Entity/StorageServerManager.h"
#include "Outline.h"
#include "platform/common/EntityDBConn.h"
#include "platform/modexa/models/GroupManagerModel.h"
#include "ui/Trees/CheckedModels.h"
#include "ui/Trees/CombinationModelWithClearItem.h"
#include "ui/Trees/GroupIcon.h"
#include "ui/Trees/GroupItems.h"
#include "ui/Trees/RemoteDeviceModel.h"
#include "ui/Trees/TreeViewWidget.h"

#include <QAbstractItemModelTester>
#include <QRandomGenerator>
#include <QSignalSpy>

using namespace fixtures;
using namespace sentrel;

// Copies of one QIcon share a cache key, so this holds only if the row's icon and the one fetched
// by name stem from the same icon. The null check comes first because null icons would match each
// other by key.
static bool HasIcon(const QModelIndex& row, const char* name)
{
    const auto icon = row.data(Qt::DecorationRole).value<QIcon>();
    return !icon.isNull() && icon.cacheKey() == CGroupIcon::GetRowIcon(name).cacheKey();
}

static QStringList Texts(const QModelIndexList& rows)
{
    QStringList texts;
    for (const QModelIndex& row : rows)
        texts << row.data().toString();
    return texts;
}

// Gate encodes, Wall decodes, Centre holds an encoder and a decoder board, and Vault stores. The
// call to Settle lets models that already exist show the new rows before the caller looks.
static void AddEveryKindOfDevice()
{
    for (const char* name : {"Gate", "Wall", "Centre"})
        AddDevice(name);
    The<CStorageServerManager>().AddStorageServer("Vault", At("10.0.0.4"));
    Settle();
}

class TreeModelsTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { StartClient({.Pages = false}); }

    void EachKindShowsItsElements()
    {
        // These three are empty when the import starts and must pick it up from notices; the
        // camera model below is made afterwards and must load the finished groups.
        const CGroupMgrModel whole;
        const CAlarmInputGroupMgrModel inputs;
        const CDecodeGroupMgrModel outputs;
        const CGroup& gate = ImportDevice("Gate");
        const CGroup& wall = ImportDevice("Wall");
        Settle();
        const CEncodeGroupMgrModel cameras;

        // Wall has no cameras, yet its row and its empty camera branch stay in the trees. Its
        // decode output shows up in the tree of outputs alone, not in the whole one.
        const QString names = "Gate_1 Gate_2 Gate_3 Gate_4 Gate_5 Gate_6 Gate_7 Gate_8";
        QCOMPARE(Outline(whole),
            "Gate(Encode Channel(" + names + ") Alarm Input(Gate_Bell)) Wall(Encode Channel Alarm Input(Wall_Panic))");
        QCOMPARE(Outline(cameras), "Gate(" + names + ") Wall");
        QCOMPARE(Outline(inputs), "Gate(Gate_Bell) Wall(Wall_Panic)");
        QCOMPARE(Outline(outputs), "Gate Wall(Wall_Left)");

        const QModelIndex camera = RowOf(whole, "Gate_2");
        QCOMPARE(camera.siblingAtColumn(1).data().toString(), "10.0.0.1");
        // The key pads each part to three digits so that sorting as text gives the order of the
        // numbers: 9 comes before 10 as 009 before 010.
        QCOMPARE(camera.siblingAtColumn(1).data(ItemRole::SortKey).toString(), "010.000.000.001");
        QCOMPARE(camera.siblingAtColumn(2).data().toString(), "G1");
        QCOMPARE(camera.data(ItemRole::CameraRecord).value<CameraStruct>().ChannelNo, 2);
        QCOMPARE(camera.data(ItemRole::SecondButtonText).toString(), "Modify");
        QVERIFY(!RowOf(outputs, "Wall_Left").data(ItemRole::FirstButtonPixmap).isValid());
        QVERIFY(!camera.flags().testFlag(Qt::ItemIsEditable));
        // No check state at all, rather than Unchecked, is what keeps a view from drawing a box.
        QVERIFY(!camera.data(Qt::CheckStateRole).isValid());

        // The getters must return the very objects the groups hold, so the pointers are compared.
        // Index 1 is the second camera, Gate_2, whose channel number is 2.
        QCOMPARE(whole.GetCamera(camera).get(), gate.GetCameras().at(1).get());
        QCOMPARE(inputs.GetAlarmInput(RowOf(inputs, "Wall_Panic")).get(), wall.GetAlarmInputs().at(0).get());
        QCOMPARE(outputs.GetDecodeOutput(RowOf(outputs, "Wall_Left")).get(), wall.GetDecodeOutputs().at(0).get());
        // Both groups have a row with this text. The search goes down into Gate before it reaches
        // Wall, so Gate's branch is found.
        QCOMPARE(Outline(*whole.GetGroupModel(RowOf(whole, "Alarm Input"))), "Gate_Bell");
        // No index, a group and an alarm input: none of them is a camera or a branch of elements,
        // so both getters must return null.
        for (const QModelIndex& other : {QModelIndex(), RowOf(whole, "Gate"), RowOf(whole, "Gate_Bell")})
            QVERIFY(!whole.GetCamera(other) && !whole.GetGroupModel(other));
        QVERIFY(!inputs.GetAlarmInput(RowOf(inputs, "Gate")));
    }

    // Two trees of different kinds watch the same device, so a change that reaches only one of
    // them fails here.
    void IconsFollowTheDeviceInEveryTree()
    {
        const ID gate = ImportDevice("Gate").GetCameras().at(0)->GetDeviceID();
        const CGroupMgrModel first;
        const CEncodeGroupMgrModel second;
        QTRY_VERIFY(
            HasIcon(RowOf(first, "Gate_1"), "Camera") && HasIcon(RowOf(first, "Gate_Bell"), "AlarmInputOnline"));

        // The state changes on the device's side and arrives later, hence the polling checks.
        Site("offline Gate");
        QTRY_VERIFY(HasIcon(RowOf(first, "Gate_1"), "CameraOffline"));
        QTRY_VERIFY(HasIcon(RowOf(second, "Gate_8"), "CameraOffline"));
        QTRY_VERIFY(HasIcon(RowOf(first, "Gate_Bell"), "AlarmInputOffline"));

        Site("online Gate");
        // The device is logged in explicitly once it can be reached again; the check after it
        // waits for the icon to turn back.
        LogIn(*Controller().GetIDeviceByID(gate, Device::EncodingDevice));
        QTRY_VERIFY(HasIcon(RowOf(second, "Gate_8"), "Camera"));
    }

    // Trees are made and destroyed while the notices of earlier changes are on their way.
    void TreesFollowAnyChanges()
    {
        const auto channels = AddDevice("Gate").GetChannels();
        // The fixed seed makes each run take the same steps, so a failure can be repeated.
        QRandomGenerator random(12);
        CEncodeGroupMgrModel tree;
        // Checks the model's signals and indexes at each change and aborts on the first breach, so
        // an error shows at its step and not only in the comparison below.
        const QAbstractItemModelTester tester(&tree, QAbstractItemModelTester::FailureReportingMode::Fatal);
        for (int step = 0; step < 300; ++step) {
            const CGroupMgrModel passing;
            const auto groups = Groups().GetGroups();
            // Needs a list with at least one element. The camera is guarded by the test for empty,
            // and the groups by the rule that fewer than three lead to an addition.
            const auto any = [&](const auto& list) { return list[random.bounded(int(list.size()))]; };
            const auto camera = CameraIDs().empty() ? nullptr : Groups().FindCamera(any(CameraIDs()));
            const std::string name = std::to_string(step);
            // Below three groups only an addition is possible, which also keeps the index 0 to 2
            // used for moving a group in range. Without a camera the draw ends at 5, as 7 to 9
            // need one; with a camera, 4 to 6 add another, three draws in ten.
            const int change = groups.size() < 3 ? 0 : random.bounded(camera ? 10 : 6);
            if (change == 0)
                Groups().AddGroup(name, 0);
            else if (change == 1)
                Groups().DeleteGroup(any(groups)->GetID());
            else if (change == 2)
                Groups().SetGroupIndex(any(groups)->GetID(), random.bounded(3));
            else if (change == 3)
                any(groups)->SetName(name);
            else if (change < 7)
                any(groups)->AddCamera(any(channels), 0);
            else if (change == 7)
                camera->SetName(name);
            else if (change == 8)
                Groups().MoveCamera(camera->GetID(), camera->GetGroupID(), any(groups)->GetID(), 0);
            else
                Groups().RemoveCamera(camera->GetID());
            // Steps 9, 19 and so on up to 299 compare. In between the notices of up to ten changes
            // pile up, so the tree has to cope with news about groups that are already gone.
            if (step % 10 == 9) {
                Settle();
                QCOMPARE(Outline(tree), Outline(*Controller().GetEncodeGroupMgrModel()));
            }
        }
    }

    // The same import runs twice, once to succeed and once with a database that refuses new
    // cameras; each outcome must raise its own signal.
    void ImportResultsAreTold()
    {
        const ID gate = AddDevice("Gate").GetID();
        const CGroupMgrModel model;
        const QSignalSpy good(&model, &CGroupMgrModel::SignalDeviceImportGroupSucceed);
        const QSignalSpy bad(&model, &CGroupMgrModel::SignalDeviceImportGroupFailed);
        Groups().ImportDevice(gate, "Fennick", Device::EncodingDevice, false);
        Settle();
        QCOMPARE(good.size(), 1);
        QCOMPARE(bad.size(), 0);
        const auto result = good[0][0].value<CBaseGroupMgrModel::DeviceImportGroupResult>();
        QCOMPARE(result.CreateGroupName, "Gate");
        QCOMPARE(result.ImportedCameras.size(), 8);
        QCOMPARE(result.ImportedAlarmInputs.size(), 1);

        // Leaves the second import a camera to insert, which the trigger then makes fail.
        Groups().RemoveCamera(result.ImportedCameras[0]);
        The<CEntityDBConn>().Execute(
            "CREATE TRIGGER Refuse BEFORE INSERT ON Camera BEGIN SELECT RAISE(ABORT, ''); END");
        Groups().ImportDevice(gate, "Fennick", Device::EncodingDevice, false);
        Settle();
        // The count of good is not checked again; what matters here is one failure that carries an
        // error code.
        QCOMPARE(bad.size(), 1);
        QVERIFY(bad[0][0].value<CBaseGroupMgrModel::DeviceImportGroupResult>().ErrorCode != 0);
    }

    void DeviceModelsShowTheirKinds()
    {
        const CEncodeDeviceCombinationModel encoders; // its rows come later
        AddEveryKindOfDevice();
        // The boards of Centre stand at the top level, without Centre itself; only the Ex model
        // further down nests them beneath it.
        QCOMPARE(Outline(encoders), "Gate(1 2 3 4 5 6 7 8) Encoder Board(North)");
        QCOMPARE(RowOf(encoders, "Encoder Board").data(ItemRole::SecondButtonText).toString(), "Import to Group");
        QVERIFY(!RowOf(encoders, "Gate").data(ItemRole::FirstButtonPixmap).value<QPixmap>().isNull());
        QVERIFY(!RowOf(encoders, "North").data(ItemRole::FirstButtonPixmap).isValid());
        // A model of encoders has a part for cascade servers, since a board can encode, but none
        // for decoders.
        QVERIFY(encoders.GetCascadeServerMgrModel() && !encoders.GetDecodeDeviceMgrModel());

        QCOMPARE(Outline(CDecodeDeviceCombinationModel()), "Wall(Left) Decoder Board(Overview)");
        QCOMPARE(Outline(CDeviceCombinationModelEx()), "Gate Wall Centre(Encoder Board Decoder Board) Vault");
        const CDeviceCombinationModel all;
        QCOMPARE(Outline(all), "Gate Wall Encoder Board Vault");
        QVERIFY(HasIcon(RowOf(all, "Vault"), "ServerSave") && HasIcon(RowOf(all, "Wall"), "Decode"));
        // Both calls add to the same list without clearing it: the decoder comes first, then Gate
        // at index 1. The boards are not among them, or there would be more than two.
        std::vector<IAbstractDevice*> devices;
        all.GetDecodeDevices(devices);
        all.GetEncodeDevices(devices);
        QCOMPARE(devices.size(), 2);
        QCOMPARE(devices[1]->GetName(), "Gate");
    }

    void ServerTreeShowsTheSupportedKinds()
    {
        AddEveryKindOfDevice();
        // Each call affects the models made after it here, so the tree is built anew for the
        // second comparison.
        Controller().SetEnableDeviceMgr(Device::StorageServer, true);
        QCOMPARE(Outline(CRemoteDeviceModel()), "EncodeServers(Gate) StorageServers(Vault)");
        Controller().SetEnableDeviceMgr(Device::CascadingServer, true);
        Controller().SetEnableDeviceMgr(Device::DecodingDevice, true);
        const CRemoteDeviceModel servers;
        // The kinds keep their own order: decoders come before cascade servers although they were
        // enabled after them.
        QCOMPARE(Outline(servers),
            "EncodeServers(Gate) DecodeServers(Wall) CascadeServers(Centre(Encoder Board Decoder Board)) "
            "StorageServers(Vault)");
        // Only the row of a kind carries this role; a device row has no value for it.
        QCOMPARE(RowOf(servers, "DecodeServers").data(ItemRole::HeaderRow).toInt(), 100);
        QVERIFY(!RowOf(servers, "Wall").data(ItemRole::HeaderRow).isValid());
    }

    void TickedDevicesAreToldByKind()
    {
        // Both models are filled by the notices of the devices added below, and new rows start
        // unticked.
        CCheckedDeviceModel devices;
        CCheckedMatrixModel matrices;
        AddEveryKindOfDevice();
        QCOMPARE(RowOf(devices, "Gate").data(Qt::CheckStateRole), int(Qt::Unchecked));
        devices.SetAllCheckState(Qt::Checked);
        // The role must be named, since setData otherwise means the text. Wall is the only
        // decoder, so the list of ticked decoders ends up empty.
        devices.setData(RowOf(devices, "Wall"), Qt::Unchecked, Qt::CheckStateRole);
        matrices.SetAllCheckState(Qt::Checked);
        QCOMPARE(Texts(devices.GetCheckedEncodeDevices()), QStringList{"Gate"});
        QCOMPARE(Texts(devices.GetCheckedDecodeDevices()), QStringList{});
        QCOMPARE(Texts(devices.GetCheckedEncodeSubsystems()), QStringList{"Encoder Board"});
        QCOMPARE(Texts(devices.GetCheckedStorageServers()), QStringList{"Vault"});
        QCOMPARE(Texts(matrices.GetCheckedCascadeServers()), QStringList{"Centre"});
        // A new model shares no ticks with the one above.
        QCOMPARE(CCheckedDeviceModel().GetCheckedStorageServers().size(), 0);
    }

    void TickedElementsAreTold()
    {
        CCheckedEncodeGroupModel cameras;
        CCheckedAlarmInModel inputs;
        const CGroup& gate = ImportDevice("Gate");
        Settle();
        // The tick on the group adds no cameras of its own, or more than the two below would be
        // returned.
        for (const char* row : {"Gate", "Gate_5", "Gate_2", "Gate_3"})
            cameras.setData(RowOf(cameras, row), Qt::Checked, Qt::CheckStateRole);
        // Three cameras are ticked and Gate_3 goes, so two remain. A row whose camera no longer
        // exists must be left out even before the tree has caught up.
        Groups().RemoveCamera(gate.GetCameras().at(2)->GetID()); // its row still stands
        const auto ticked = cameras.GetCheckedCameras();
        QCOMPARE(ticked.size(), 2);
        // The order is that of the tree, not of the ticking: Gate_5 was ticked first but comes
        // second.
        QCOMPARE(ticked[0]->GetName() + ticked[1]->GetName(), "Gate_2Gate_5");
        const CGroup& yard = AddGroup("Yard");
        Settle();
        QVERIFY(Groups().MoveCamera(ticked[1]->GetID(), gate.GetID(), yard.GetID(), 0));
        Settle();
        // The tick moves along with Gate_5. Yard was never ticked itself; it shows as ticked
        // because its one camera is.
        QCOMPARE(cameras.GetCheckedCameras().size(), 2);
        QCOMPARE(RowOf(cameras, "Yard").data(Qt::CheckStateRole), int(Qt::Checked));

        // A plain index holds only while the rows stay put, so nothing that changes them may come
        // between here and its last use.
        const QModelIndex bell = RowOf(inputs, "Gate_Bell");
        QCOMPARE(bell.data(ItemRole::AlarmInputType), int(AlarmInputKind::Local));
        QVERIFY(inputs.GetCheckedAlarmInputs().empty());
        inputs.setData(bell, Qt::Checked, Qt::CheckStateRole);
        QCOMPARE(inputs.GetCheckedAlarmInputs().size(), 1);

        CCombinationModelWithClearItem choices;
        choices.AddModel(&inputs);
        QCOMPARE(Outline(choices), "Clear Gate(Gate_Bell) Yard");
    }

    void AMovedRowStaysTheCurrentOne()
    {
        CGroup& gate = ImportDevice("Gate");
        const CGroup& yard = AddGroup("Yard");
        Settle();
        CEncodeGroupMgrModel model;
        CTreeViewWidget panel;
        panel.SetModel(&model);
        panel.SetCurrentIndex(RowOf(model, "Gate_2"));
        // Created after the row is chosen, so that the choice itself is not counted.
        const QSignalSpy told(&panel, &CTreeViewWidget::SignalCurrentIndexChanged);
        // Asks the panel afresh each time, as a stored index would not survive the moves. The
        // parent's name tells whether the row really changed its group.
        const auto current = [&] {
            const QModelIndex row = panel.GetCurrentIndex();
            return row.parent().data().toString() + '/' + row.data().toString();
        };

        const ID camera = gate.GetCameras().at(1)->GetID();
        QVERIFY(Groups().MoveCamera(camera, gate.GetID(), yard.GetID(), 0));
        Settle();
        QCOMPARE(current(), "Yard/Gate_2");
        QVERIFY(Groups().SetGroupIndex(yard.GetID(), 0)); // with its cameras
        Settle();
        QCOMPARE(current(), "Yard/Gate_2");
        // To the panel's users both moves are no change at all: the same camera stays chosen.
        QCOMPARE(told.size(), 0);

        // Here the chosen camera disappears with its group, so the panel has to announce another
        // row or none.
        QVERIFY(Groups().DeleteGroup(yard.GetID()));
        Settle();
        QVERIFY(told.size() > 0);
        QVERIFY(!current().contains("Gate_2"));
    }
};

SENTREL_CLIENT_TEST_MAIN(TreeModelsTest)
#include "TreeModelsTest.moc"
