/*
 * Checks that the shared model and the small tree of GroupTrees.h show the same groups and cameras
 * as the group manager while these are added, renamed, moved and deleted. A case changes Groups(),
 * calls Settle() to let the models catch up and compares Texts(), read from the model, with a
 * fixed list or with Truth(), read from the groups. Farewells and Shown listen to the model's
 * signals meanwhile, because a model can end up right and still have told its views the wrong
 * things. The shared model outlives the cases, so cleanup() empties it after each one.
 */
#include "GroupTrees.h"

#include "fixtures/client/Client.h"
#include "platform/modexa/models/GroupManagerModel.h"

#include <QAbstractItemModelTester>
#include <QRandomGenerator>
#include <QSignalSpy>

using namespace fixtures;
using namespace sentrel;
using trees::Ref;

// The first breach of the model rules ends the run, at the change that caused it.
static constexpr auto Strict = QAbstractItemModelTester::FailureReportingMode::Fatal;

// Flattens the tree into one list, cameras indented by two spaces, such as "Hall", "  Hall1",
// "Yard". One comparison thus covers names, order and the group that a camera is in.
static QStringList Texts(const QAbstractItemModel& model)
{
    QStringList texts;
    for (int row = 0; row < model.rowCount(); ++row) {
        const QModelIndex group = model.index(row, 0);
        texts.append(group.data().toString());
        for (int child = 0; child < model.rowCount(group); ++child)
            texts.append("  " + model.index(child, 0, group).data().toString());
    }
    return texts;
}

// Must write its lines just as Texts() does, indentation included, or the two never match.
static QStringList Truth()
{
    QStringList texts;
    for (const auto& group : Groups().GetGroups()) {
        texts.append(QString::fromStdString(group->GetName()));
        for (const auto& camera : group->GetCameras())
            texts.append("  " + QString::fromStdString(camera->GetName()));
    }
    return texts;
}

// Notes every row that is announced as about to go. Its camera is gone from the groups, or its users would lose their
// rights for nothing, and can still be found, or they would keep them.
class Farewells : public QObject {
public:
    // The model must outlive this object, as the slot keeps a reference to it. Rows are read while
    // they are about to go, the last moment at which they still have their data.
    explicit Farewells(const QAbstractItemModel& model)
    {
        connect(&model, &QAbstractItemModel::rowsAboutToBeRemoved, this,
            [this, &model](const QModelIndex& parent, int first, int last) {
                // Only the first row is looked at, so a range of several rows counts as a fault of
                // its own.
                const QModelIndex row = model.index(first, 0, parent);
                // A group's row has no camera ID. It is noted in Seen, and the two checks on
                // cameras pass it over.
                const QVariant id = row.data(ItemRole::CameraId);
                Seen.append(row.data().toString());
                if (first != last)
                    Faults.append("several at once");
                if (id.isValid() && !Controller().GetICameraByID(id.toUInt()))
                    Faults.append(Seen.last() + " is not found");
                if (id.isValid() && Groups().GetICamera(id.toUInt()))
                    Faults.append(Seen.last() + " still exists");
            });
    }

    // The texts in the order of departure. A row that the model moves doesn't come here, since a
    // move has signals of its own.
    QStringList Seen;
    QStringList Faults;
};

// What a view would show: it asks for a row's text only when it is told of the row or of a change.
class Shown : public QObject {
public:
    explicit Shown(const QAbstractItemModel& model)
    {
        connect(&model, &QAbstractItemModel::rowsInserted, this,
            [this, &model](const QModelIndex& parent, int first, int last) { Look(model, parent, first, last); });
        // An empty list of roles means that everything may have changed, so the text is read again
        // then, too.
        connect(&model, &QAbstractItemModel::dataChanged, this,
            [this](const QModelIndex& row, const QModelIndex&, const QList<int>& roles) {
                if (roles.isEmpty() || roles.contains(Qt::DisplayRole))
                    m_rows.append({row, row.data().toString()});
            });
        // An empty model gives the range 0 to -1, for which Look() does nothing.
        Look(model, {}, 0, model.rowCount() - 1);
    }

    // Returns the texts that a view would still show although the model now has others. A row
    // noted as "n3" and renamed to "n7" is fine if the change was told, as the later note replaces
    // the first; if it wasn't, "n3" is returned.
    QStringList GetStaleTexts() const
    {
        // The notes are in the order of time, so the last one for a row wins. Rows that are gone
        // have become invalid indexes and are dropped below.
        QMap<QModelIndex, QString> latest;
        for (const auto& [row, text] : m_rows)
            latest[row] = text;
        latest.removeIf([](auto row) { return !row.key().isValid() || row.key().data() == row.value(); });
        return latest.values();
    }

private:
    // Goes down into the children, because a group that is inserted with its cameras is announced
    // as one row.
    void Look(const QAbstractItemModel& model, const QModelIndex& parent, int first, int last)
    {
        for (int number = first; number <= last; ++number) {
            const QModelIndex row = model.index(number, 0, parent);
            m_rows.append({row, row.data().toString()});
            Look(model, row, 0, model.rowCount(row) - 1);
        }
    }

    // Persistent indexes follow their rows through moves, so a note stays with its row wherever
    // that goes.
    QList<std::pair<QPersistentModelIndex, QString>> m_rows;
};

class GroupModelsTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        StartClient({.Pages = false});
        m_channels = AddDevice().GetChannels();
        // The cases use the channels 0 to 7 by number.
        QCOMPARE(m_channels.size(), 8);
    }
    void cleanup()
    {
        for (const auto& group : Groups().GetGroups())
            Groups().DeleteGroup(group->GetID());
        // Without this the shared model could still hold old rows when the next case asks for row
        // 0.
        Settle();
    }

    void RowsTellGroupsAndCameras();
    void MovedRowsAreNotRemoved();
    void CamerasLeaveBeforeTheirGroup();
    void ModelsFollowAnyChanges_data();
    void ModelsFollowAnyChanges();
    void PageMayWaitWhileRowsGo();
    void ImportIsTold();
    void ItemsTellTheirEvents();

private:
    static Modexa::CIGroupManagerModel& Shared() { return *Controller().GetEncodeGroupMgrModel(); }
    // Names the cameras after the group, counted from 1: ("Hall", 3, 2) puts Hall1 on channel 3
    // and Hall2 on channel 4. The channels must lie within the eight of the device.
    Ref<CGroup> AddGroup(const std::string& name, int firstChannel, int cameras)
    {
        const auto group = Groups().AddGroup(name);
        for (int i = 0; i < cameras; ++i)
            group->AddCamera(m_channels[firstChannel + i])->SetName(name + std::to_string(i + 1));
        return group;
    }
    std::vector<IAbstractChannel*> m_channels;
};

void GroupModelsTest::RowsTellGroupsAndCameras()
{
    const auto group = AddGroup("Yard", 0, 2);
    Settle();
    const QModelIndex groupRow = Shared().index(0, 0);
    const QModelIndex cameraRow = Shared().index(1, 0, groupRow);
    const ICamera* camera = group->GetCameras()[1].get();

    QCOMPARE(groupRow.data(ItemRole::NodeType), QVariant(0));
    QCOMPARE(groupRow.data(ItemRole::GroupId), QVariant(group->GetID().AsUnsigned()));
    QCOMPARE(groupRow.data(ItemRole::GroupName), QVariant("Yard"));
    // A role that belongs to the other kind of row gives an invalid value, not 0. Farewells relies
    // on this to tell cameras from groups.
    QVERIFY(!groupRow.data(ItemRole::CameraId).isValid() && !groupRow.data(ItemRole::ChannelType).isValid());
    QCOMPARE(cameraRow.data(), QVariant("Yard2"));
    QCOMPARE(cameraRow.data(ItemRole::NodeType), QVariant(4));
    QCOMPARE(cameraRow.data(ItemRole::CameraId), QVariant(camera->GetID().AsUnsigned()));
    QVERIFY(!cameraRow.data(ItemRole::GroupId).isValid());

    QCOMPARE(Shared().GetGroup(groupRow), group.get());
    QCOMPARE(Shared().GetGroup(cameraRow), nullptr);
    QCOMPARE(Shared().GetCamera(cameraRow), camera);
    QCOMPARE(Shared().GetCamera(groupRow), nullptr);
    QCOMPARE(Shared().GetCamera(camera->GetID()), camera);
    QCOMPARE(Shared().GetCamera(ID()), nullptr);
    // The group has two cameras. The five empty entries show that GetCameras() replaces what is in
    // the vector instead of adding to it.
    std::vector<ICamera*> cameras(5);
    Shared().GetCameras(groupRow, cameras);
    QCOMPARE(cameras, group->GetICameras());
}

void GroupModelsTest::MovedRowsAreNotRemoved()
{
    const auto yard = AddGroup("Yard", 0, 3);
    const auto hall = AddGroup("Hall", 3, 2);
    Settle();
    const ID moved = yard->GetCameras()[0]->GetID();
    // Stands on Yard1. It can only follow the camera into the other group if the model announces a
    // move, as a removal would make it invalid.
    const QPersistentModelIndex row = Shared().index(0, 0, Shared().index(0, 0));

    const Farewells farewells(Shared());
    // Hall becomes Hall1, Yard1, Hall2 and Yard keeps Yard2, Yard3. Next, Yard3 goes before Yard2,
    // and at last Hall goes before Yard.
    QVERIFY(Groups().MoveCamera(moved, yard->GetID(), hall->GetID(), 1));
    QVERIFY(yard->SetCameraIndex(yard->GetCameras()[1]->GetID(), 0));
    QVERIFY(Groups().SetGroupIndex(hall->GetID(), 0));
    Settle();
    QCOMPARE(farewells.Seen, QStringList());
    QCOMPARE(Texts(Shared()), QStringList({"Hall", "  Hall1", "  Yard1", "  Hall2", "Yard", "  Yard3", "  Yard2"}));
    QCOMPARE(row.data(ItemRole::CameraId), QVariant(moved.AsUnsigned()));
}

void GroupModelsTest::CamerasLeaveBeforeTheirGroup()
{
    const auto yard = AddGroup("Yard", 0, 3);
    const auto hall = AddGroup("Hall", 3, 1);
    Settle();
    const Farewells farewells(Shared());
    // One is saved from the group at the last moment.
    QVERIFY(Groups().MoveCamera(yard->GetCameras()[1]->GetID(), yard->GetID(), hall->GetID(), 0));
    QVERIFY(Groups().DeleteGroup(yard->GetID()));
    Settle();
    // The cameras go one by one from the last to the first, then the group. Yard2 is missing here
    // because it was moved and not removed.
    QCOMPARE(farewells.Seen, QStringList({"Yard3", "Yard1", "Yard"}));
    QCOMPARE(farewells.Faults, QStringList());
    QCOMPARE(Texts(Shared()), QStringList({"Hall", "  Yard2", "  Hall1"}));
}

void GroupModelsTest::ModelsFollowAnyChanges_data()
{
    QTest::addColumn<quint32>("seed");
    // The seed is part of the row's name, so a sequence that fails can be run again by itself.
    for (const quint32 seed : {1u, 2u, 3u, 4u, 5u, 6u})
        QTest::addRow("seed %u", seed) << seed;
}

// The notices of several changes wait while the next ones are made.
void GroupModelsTest::ModelsFollowAnyChanges()
{
    QFETCH(quint32, seed);
    QRandomGenerator random(seed);
    AddGroup("First", 0, 4);
    trees::GroupTree tree;
    // The testers check the models' signals and indexes at each change, while the comparisons
    // below only see the state after Settle().
    const QAbstractItemModelTester sharedTester(&Shared(), Strict);
    const QAbstractItemModelTester treeTester(&tree, Strict);
    const Shown shown(Shared());
    const Farewells farewells(Shared());
    CGroupManager& manager = Groups();

    for (int change = 0; change < 250; ++change) {
        // The lists are fetched anew in each round, since the round before may have removed what
        // they held.
        const auto groups = manager.GetGroups();
        const auto group = groups.empty() ? nullptr : groups[random.bounded(int(groups.size()))];
        const auto cameras = group ? group->GetCameras() : std::vector<Ref<CCamera>>();
        const auto camera = cameras.empty() ? nullptr : cameras[random.bounded(int(cameras.size()))];
        // The place may lie past the end of a short list. The models then have to agree with where
        // the manager really puts the element.
        const int place = random.bounded(6);
        const std::string name = "n" + std::to_string(change);
        // Two of the ten values, 8 and 9, add a camera, so the groups fill up again after cameras
        // are removed and groups deleted.
        switch (random.bounded(10)) {
        case 0:
            manager.AddGroup(name, place);
            break;
        case 1:
            // At least two groups are left after a deletion, so moves between groups stay
            // possible.
            if (groups.size() > 2)
                manager.DeleteGroup(group->GetID());
            break;
        case 2:
            if (group)
                manager.SetGroupIndex(group->GetID(), place);
            break;
        case 3:
            if (group)
                group->SetName(name);
            break;
        case 4:
            if (camera)
                group->RemoveCamera(camera->GetID());
            break;
        case 5:
            if (camera)
                camera->SetName(name);
            break;
        case 6:
            if (camera)
                group->SetCameraIndex(camera->GetID(), place);
            break;
        case 7:
            // The target is drawn from all groups and may be the one that the camera is in
            // already.
            if (camera)
                manager.MoveCamera(
                    camera->GetID(), group->GetID(), groups[random.bounded(int(groups.size()))]->GetID(), place);
            break;
        default:
            if (group)
                group->AddCamera(m_channels[random.bounded(8)], place);
            break;
        }
        // About every fourth change is followed by a check. Until then the notices pile up, and
        // the models must cope with news of elements that have since been moved or deleted.
        if (random.bounded(4) == 0) {
            Settle();
            QCOMPARE(Texts(Shared()), Truth());
            QCOMPARE(Texts(tree), Truth());
            QCOMPARE(shown.GetStaleTexts(), QStringList());
        }
    }
    Settle();
    QCOMPARE(Texts(Shared()), Truth());
    QCOMPARE(Texts(tree), Truth());
    // If nothing had been removed, an empty list of faults would prove nothing.
    QVERIFY(!farewells.Seen.isEmpty());
    QCOMPARE(farewells.Faults, QStringList());
}

// A page whose camera goes selects the next one, loads it from its device and runs an event loop until it is there.
void GroupModelsTest::PageMayWaitWhileRowsGo()
{
    const auto yard = AddGroup("Yard", 0, 4);
    AddGroup("Hall", 4, 2);
    Settle();
    trees::GroupTree tree;
    const QAbstractItemModelTester sharedTester(&Shared(), Strict);
    const QAbstractItemModelTester treeTester(&tree, Strict);
    // Owns the connections made below. They end with it, which matters for the shared model: it
    // lives on, while the slots refer to a local counter.
    const QObject page;
    int waits = 0;
    for (const QAbstractItemModel* model :
        {static_cast<const QAbstractItemModel*>(&tree), static_cast<const QAbstractItemModel*>(&Shared())}) {
        // The call to quit() is queued behind the events already posted, so these are handled
        // first, in the middle of the removal that is being announced.
        const auto wait = [&waits] {
            ++waits;
            QEventLoop loop;
            QMetaObject::invokeMethod(&loop, &QEventLoop::quit, Qt::QueuedConnection);
            loop.exec();
        };
        // Waits before and after the row goes, so that events come in at both stages.
        connect(model, &QAbstractItemModel::rowsAboutToBeRemoved, &page, wait);
        connect(model, &QAbstractItemModel::rowsRemoved, &page, wait);
    }
    // The new group follows without a Settle() in between, so its notices can arrive while the
    // rows of the old one are still going.
    Groups().DeleteGroup(yard->GetID());
    AddGroup("Gate", 0, 2);
    Settle();
    QVERIFY(waits > 0);
    QCOMPARE(Texts(tree), Truth());
    QCOMPARE(Texts(Shared()), Truth());
}

void GroupModelsTest::ImportIsTold()
{
    const trees::GroupTree tree;
    QSignalSpy told(&tree, &trees::GroupTree::SignalGroupMgrEvent);
    const IAbstractDevice* device = Encoders().GetDevices(Device::EncodingDevice)[0];
    QVERIFY(Groups().ImportDevice(device->GetID(), "Fennick", Device::EncodingDevice, false));
    Settle();

    // The import brings two events, first the new group and then the device as a whole. The eight
    // cameras are listed in the second and have no events of their own here.
    QCOMPARE(told.size(), 2);
    QCOMPARE(told[0][0].value<Modexa::CGroupMgrEvent>().GetStateType(), int(Modexa::CGroupMgrEvent::GroupAdded));
    const auto event = told[1][0].value<Modexa::CGroupMgrEvent>();
    QCOMPARE(event.GetStateType(), int(Modexa::CGroupMgrEvent::DeviceImported));
    QCOMPARE(event.DeviceId(), device->GetID().AsUnsigned());
    QCOMPARE(event.DevicePID(), std::string("Fennick"));
    QCOMPARE(event.GetCreateGroupName(), std::string("Gate"));
    QCOMPARE(event.GetImportedCameras().size(), 8);
    QCOMPARE(event.GetImportedAlarmInputs().size(), 1);
    QVERIFY(event.GetFailedImportCameras().empty());
    QCOMPARE(tree.rowCount(tree.index(0, 0)), 8);
}

void GroupModelsTest::ItemsTellTheirEvents()
{
    const auto group = AddGroup("Yard", 0, 1);
    // The list stands alone, without a tree, to show that it passes on its cameras' events by
    // itself.
    const trees::CameraList list(group, nullptr);
    QList<int> states;
    connect(&list, &trees::CameraList::SignalCameraEvent, this,
        [&](const Modexa::CCameraEvent& event) { states.append(event.GetStateType()); });
    Site("offline Gate 1");
    // The news comes from the device some time later, so the check is repeated until it is there.
    QTRY_VERIFY(states.contains(Modexa::CCameraEvent::ChannelOffline));
    Site("online Gate 1");
    QTRY_COMPARE(states.last(), int(Modexa::CCameraEvent::ChannelOnline));
    group->GetCameras()[0]->SetName("Gate");
    QTRY_COMPARE(states.last(), int(Modexa::CCameraEvent::NameChanged));
    // The item has changed its own text on the same event that the list passed on.
    QCOMPARE(list.index(0, 0).data(), QVariant("Gate"));
}

SENTREL_CLIENT_TEST_MAIN(GroupModelsTest)
#include "GroupModelsTest.moc"
