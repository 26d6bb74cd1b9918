/*
 * Runs operations on a whole site through the client's window and prints, for each, the wall time
 * and the longest stretch between two notifications of the event loop. One client is started for
 * both rows of the table, first with one recorder added and then with all of them, so the two sets
 * of figures can be compared. The steps of a row lean on each other: groups are made from the
 * devices, the import reads the archive just exported, and the last deeds clear groups and devices
 * for the next row. Times are only printed; what is checked are the results of the deeds.
 */
#include "controller/plugin/PluginManager.h"
#include "fixtures/client/Client.h"
#include "fixtures/OwnTime.h"
#include "platform/modexa/models/EncodeDeviceMgrModel.h"
#include "ui/Groups/DeviceGroupImport.h"
#include "ui/Groups/GroupMgrInterface.h"
#include "ui/MainWindow/MainWindow.h"

#include <QAbstractEventDispatcher>
#include <QAction>
#include <QElapsedTimer>
#include <QTreeView>

using namespace fixtures;
using namespace sentrel;

namespace {

constexpr int Recorders = 64;
constexpr int CamerasOfOne = 16;
constexpr int Administrators = 10;

// The longest time between two turns of the event loop: so long nothing is painted and no click is taken.
class CLongestFreeze : public QObject {
public:
    // instance() gives the dispatcher of the calling thread, so this must be made on the thread to
    // be measured, with a dispatcher already there. The two signals come after and before the loop
    // waits, so a stretch of work is bounded on both sides.
    CLongestFreeze()
    {
        const auto* loop = QAbstractEventDispatcher::instance();
        connect(loop, &QAbstractEventDispatcher::awake, this, &CLongestFreeze::Note);
        connect(loop, &QAbstractEventDispatcher::aboutToBlock, this, &CLongestFreeze::Note);
    }
    // Ends the stretch still running first, so work since the last signal counts too.
    double Get()
    {
        Note();
        return m_longest;
    }

private:
    void Note() { m_longest = std::max(m_longest, m_own.Take()); }

    COwnTime m_own;
    double m_longest = 0;
};

} // namespace

// What the operator does to the whole site at once, in the client with its pages open. The yardstick is the same deed
// done to a single recorder.
class DeedsBench : public QObject {
    Q_OBJECT

private slots:
    void initTestCase();
    void FreezesOfTheWindow_data();
    void FreezesOfTheWindow();

private:
    static void Measure(const char* deed, const std::function<void()>& work)
    {
        QElapsedTimer time;
        time.start();
        CLongestFreeze freeze;
        work();
        // Within the measured time, so what the deed left to the event loop is counted with it.
        Settle();
        qInfo("%-30s %5lld ms, the longest freeze %4.0f ms of its own", deed, time.elapsed(), freeze.Get());
    }
    static void Choose(const QString& entry)
    {
        // Finds the entry by its exact text. It must exist, since the result of the search is used
        // unchecked.
        const QList<QAction*> entries = MainWindow().findChildren<QAction*>();
        (*std::ranges::find(entries, entry, &QAction::text))->trigger();
    }
    static void DeleteAllDevices();
};

void DeedsBench::initTestCase()
{
    QByteArray site = "<site user='admin' password='secret'>";
    for (int number = 0; number < Recorders; ++number) {
        const QByteArray text = QByteArray::number(number);
        site += "<device name='R" + text + "' address='10.0.2." + text + "'>"
            + QByteArray("<camera name='C'/>").repeated(CamerasOfOne) + "</device>";
    }
    StartClient({.Site = site + "</site>"});
    for (int number = 0; number < Administrators; ++number)
        AddAccount("Ada " + std::to_string(number), UserRole::Administrator);
    MainWindow();
    for (const char* page : {"EventManagement", "RecordSchedule", "AccountManagement", "ResourceManagement"})
        ShowPage(page);
}

void DeedsBench::DeleteAllDevices()
{
    auto& page = *The<CPluginManager>().GetManagerPlugins().front()->GetDeviceFrame()->GetWidget();
    Show(page);
    auto& table = Find<QTreeView>(page, "m_pTableView");
    table.selectAll();
    // The answer has to be arranged before the click that raises the question.
    AnswerYes("Delete");
    Click(page, "m_pBtnDel");
}

void DeedsBench::FreezesOfTheWindow_data()
{
    QTest::addColumn<int>("recorders");
    QTest::newRow("one recorder") << 1;
    QTest::newRow("the whole site") << Recorders;
}

void DeedsBench::FreezesOfTheWindow()
{
    QFETCH(int, recorders);
    for (int number = 0; number < recorders; ++number)
        AddDevice("R" + std::to_string(number));
    const QAbstractItemModel& devices = *Controller().GetEncoderMgrModel();
    // Holds only if the list was empty before, which the last line of this function ensures for
    // the next row.
    QTRY_COMPARE(devices.rowCount(), recorders);

    Measure("Devices imported as groups", [&] {
        QModelIndexList rows;
        for (int row = 0; row < devices.rowCount(); ++row)
            rows << devices.index(row, 0);
        CDeviceGroupImport::Run(rows, nullptr);
    });
    // One recorder gives 16 cameras, the whole site 64 * 16 = 1024.
    QCOMPARE(CameraIDs().size(), recorders * CamerasOfOne);
    // Import must also have given an existing administrator one Preview right for each new camera.
    QCOMPARE(std::ranges::count(
                 User("Ada 1").GetPermissions(), int(Permission::Preview), &UserPermissionStruct::PermissionType),
        recorders * CamerasOfOne);

    Measure("An administrator added",
        [] { Users().AddUser("Bea", "secret", UserRole::Administrator, User("Ada 1").GetPermissions()); });
    // Outside the measurement; the next row adds the same name again.
    QVERIFY(Users().DeleteUser(User("Bea")));
    const QString archive = qEnvironmentVariable("SENTREL_HOME") + "/site.zip";
    // Without an archive left from the row before, the check after the export proves that this
    // export wrote one.
    QFile::remove(archive);
    ChooseFile(archive);
    Measure("Configuration exported", [] { Choose("Export Client Config File"); });
    QVERIFY(QFile::exists(archive));
    ChooseFile(archive);
    Measure("Configuration imported", [] { Choose("Import Client Config File"); });
    Measure("All groups deleted", [] {
        // The IDs are gathered first, so the list isn't walked while groups vanish from it. A
        // failing QVERIFY leaves only this lambda: the failure is recorded, but the test function
        // goes on.
        std::vector<ID> all;
        for (const auto& group : Groups().GetGroups())
            all.push_back(group->GetID());
        QVERIFY(CGroupMgrInterface::DeleteGroups(all));
    });
    Measure("Devices deleted", DeleteAllDevices);
    QTRY_COMPARE(devices.rowCount(), 0);
}

SENTREL_CLIENT_TEST_MAIN(DeedsBench)
#include "DeedsBench.moc"
