/*
 * Times how long the camera tree takes to build, open and paint, against a plain model with as
 * many rows, and how long open trees take to follow the deletion of all groups. The devices are
 * added once at the start; StoreCameras then regroups their channels before each measurement, so
 * no measurement depends on the groups left by another. The times are only printed. What can fail
 * are the camera count, the online state and the outcome of the deletion.
 */
#include "fixtures/client/Client.h"
#include "fixtures/OwnTime.h"
#include "platform/common/EntityDBConn.h"
#include "platform/modexa/ExpandTreeView.h"
#include "ui/Trees/GroupIcon.h"
#include "ui/Trees/GroupMgrModels.h"

#include <QElapsedTimer>

using namespace fixtures;
using namespace sentrel;

static constexpr int Cameras = Limits::ElementsInSystem;

// The yardstick: as many rows and cells, with nothing but their texts and icons.
struct PlainModel : QStandardItemModel {
    // The rows are a snapshot of the groups at construction and follow no later change. A group
    // row has one cell, a camera row three.
    PlainModel()
    {
        // Fetched once and shared by the rows, so that the lookup by name hardly counts.
        const QIcon groupIcon = CGroupIcon::GetRowIcon("Group");
        const QIcon cameraIcon = CGroupIcon::GetRowIcon("Camera");
        for (const auto& group : Groups().GetGroups()) {
            auto* row = new QStandardItem(groupIcon, QString::fromStdString(group->GetName()));
            for (const auto& camera : group->GetCameras())
                row->appendRow({new QStandardItem(cameraIcon, QString::fromStdString(camera->GetName())),
                    new QStandardItem("10.0.0.1"), new QStandardItem("G1")});
            appendRow(row);
        }
    }
};

// Milliseconds until the open tree is painted.
template <class Model> static double BuildAndShow()
{
    QByteArray(1 << 16, 0).clear(); // a large block makes the heap tidy up after the last round now
    QElapsedTimer clock;
    // Starts before the model exists, so filling it counts. The result is computed before view and
    // model are destroyed, so tearing them down does not.
    clock.start();
    Model model;
    CExpandTreeView view;
    view.setModel(&model);
    view.expandAll();
    view.resize(300, 700);
    view.show();
    // show() leaves painting to queued events; without this call the clock would miss it.
    QCoreApplication::processEvents();
    return clock.nsecsElapsed() / 1e6;
}

// The best of many: the machine does other work too.
template <class Model> static double BestTime()
{
    // Infinity loses to any measured time, so the first round sets the value.
    double best = qInf();
    for (int round = 0; round < 50; ++round)
        best = std::min(best, BuildAndShow<Model>());
    return best;
}

class CameraTreeBench : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        constexpr int Recorders = 32;
        QString cameras;
        // One text serves all recorders, so camera names repeat between them. A remainder in this
        // division would leave fewer than Cameras in the system.
        for (int number = 1; number <= Cameras / Recorders; ++number)
            cameras += QString("<camera name='%1'/>").arg(number);
        // The first arg() puts the number into both %1, the second puts the cameras into %2.
        QString site;
        for (int number = 1; number <= Recorders; ++number)
            site += QString("<device name='%1' address='10.0.1.%1'>%2</device>").arg(number).arg(cameras);
        StartClient({.Site = "<site user='admin' password='secret'>" + site.toUtf8() + "</site>", .Pages = false});
        for (int number = 1; number <= Recorders; ++number)
            AddDevice(std::to_string(number));
    }

    void AgainstPlainModel_data()
    {
        QTest::addColumn<int>("groups");
        QTest::newRow("16 full groups") << Cameras / Limits::ElementsInGroup;
        QTest::newRow("256 groups") << Limits::Groups;
    }
    void AgainstPlainModel()
    {
        QFETCH(int, groups);
        StoreCameras(groups);
        QCOMPARE(CameraIDs().size(), Cameras);
        QVERIFY(Groups().FindCamera(CameraIDs().back())->IsChannelOnline());
        const double plain = BestTime<PlainModel>();
        const double tree = BestTime<CEncodeGroupMgrModel>();
        // With plain at 20 ms and the tree at 30 ms this prints 1.50 times.
        qInfo("plain %.1f ms, group tree %.1f ms: %.2f times", plain, tree, tree / plain);
    }

    // The trees of as many pages follow.
    void AllGroupsAreDeleted()
    {
        StoreCameras(Limits::Groups);
        struct Page {
            CEncodeGroupMgrModel Model;
            CExpandTreeView View;
        } pages[5];
        for (Page& page : pages) {
            page.View.setModel(&page.Model);
            page.View.expandAll();
            page.View.show();
        }
        QCoreApplication::processEvents();
        std::vector<ID> all;
        for (const auto& group : Groups().GetGroups())
            all.push_back(group->GetID());
        QElapsedTimer clock;
        clock.start();
        COwnTime own;
        QVERIFY(Groups().DeleteGroups(all));
        // Read before Settle, so it covers the call alone, while the later reading includes it: 40
        // ms here and 100 ms there leave 60 ms for the trees to follow.
        const double deletion = clock.nsecsElapsed() / 1e6;
        Settle();
        qInfo("the deletion took %.0f ms, with %zu trees %.0f ms, of them %.0f ms of the thread's own", deletion,
            std::size(pages), clock.nsecsElapsed() / 1e6, own.Take());
        QCOMPARE(pages[0].Model.rowCount(), 0);
    }

private:
    static void StoreCameras(int groups)
    {
        The<CEntityDBConn>().BeginTransaction();
        for (const auto& group : Groups().GetGroups())
            Groups().DeleteGroup(group->GetID());
        std::vector<IAbstractChannel*> channels;
        for (const IAbstractDevice* device : Encoders().GetDevices(Device::EncodingDevice)) {
            for (IAbstractChannel* channel : device->GetChannels()) {
                channels.push_back(channel);
                // A full batch becomes a group and leaves the vector empty for the next one: 1000
                // cameras in 10 groups would make batches of 100. A rest smaller than a batch gets
                // no group, so groups must divide Cameras.
                if (std::ssize(channels) == Cameras / groups)
                    AddGroup("Group " + std::to_string(Groups().GetGroups().size()), std::exchange(channels, {}));
            }
        }
        The<CEntityDBConn>().Commit();
        Settle();
    }
};

SENTREL_CLIENT_TEST_MAIN(CameraTreeBench)
#include "CameraTreeBench.moc"
