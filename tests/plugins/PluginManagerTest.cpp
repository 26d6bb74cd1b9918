/*
 * Loads the shipped plugins against copied databases and a simulated site, and checks their
 * managers, their type tree and a database import running in a second thread. Each test calls
 * LoadPlugins first and ReleasePlugins last, on the one shared plugin manager. The databases
 * outlive a release, so devices added before it are there again after the next load. The message
 * loop is started once for all tests.
 */
#include "controller/plugin/PluginManager.h"
#include "api/ItemRole.h"
#include "controller/DBOperation/DBImportImpl.h"
#include "fixtures/Databases.h"
#include "fixtures/SimulatedSite.h"
#include "fixtures/TestMain.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "platform/modexa/PreparedFiles.h"
#include "platform/rivet/MessageLoop.h"

#include <QStandardItemModel>
#include <QTemporaryDir>
#include <QTreeView>

#include <future>

using namespace sentrel;
using Rivet::CSingleton;

class PluginManagerTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        CSingleton<Rivet::CMessageLoopForNotify>::Instance()->Start();
        QVERIFY(fixtures::CopyDatabases({"EncodeDevice", "DecodeDevice", "CascadingServer"}));
        QVERIFY(fixtures::OpenSite(R"(<site user="admin" password="harbour12">
            <device name="Gate" address="10.0.0.1"><camera name="In"/></device>
            <device name="Centre" kind="cascade" address="10.0.0.3"><board name="Board"><camera name="North"/></board>
            </device>
        </site>)"));
    }

    void cleanupTestCase() { TALV_Cleanup(); }

    void ShippedPluginsSupplyDevices()
    {
        auto& plugins = *CSingleton<CPluginManager>::Instance();
        QVERIFY(plugins.LoadPlugins({}));
        std::vector<std::string> names;
        plugins.GetPluginDatabaseNames(names);
        // The order counts: this list is alphabetical, unlike GetManagerPlugins, where the
        // cascading plugin stands at index 2.
        QCOMPARE(names, (std::vector<std::string>{"CascadingServer", "DecodeDevice", "EncodeDevice"}));
        QCOMPARE(plugins.GetManagerPlugins().size(), 3);
        QCOMPARE(plugins.GetManagerPlugins()[0]->GetPluginID(), std::string("Fennick"));
        QCOMPARE(plugins.GetDecodeDeviceManager()->GetPID(), std::string("Gorsaw"));

        IAbstractDevice* device =
            plugins.GetEncodeDeviceManager()->AddDevice("Gate", {0, "10.0.0.1", 8000, "admin", "harbour12", ""});
        QVERIFY(device && device->Login() && device->WaitForLogin() > 0);
        AbstractDeviceStruct found;
        // The registry is asked by user ID, which is -1 without a login, so the login has to come
        // first.
        QVERIFY(CSingleton<CDeviceManagerRegistry>::Instance()->FindDeviceStruct(found, device->GetUserID()));

        plugins.ReleasePlugins();
        QVERIFY(plugins.GetManagerPlugins().empty() && !plugins.GetEncodeDeviceManager());
        // The device pointer stays usable after the release: the device is logged out but keeps
        // its name.
        QCOMPARE(device->GetUserID(), -1);
        QCOMPARE(device->GetName(), std::string("Gate"));

        // The same process may start again.
        QVERIFY(plugins.LoadPlugins({}));
        // Gate comes back from the database without being added again.
        QCOMPARE(plugins.GetEncodeDeviceManager()->GetDevices(Device::EncodingDevice).size(), 1);
        plugins.ReleasePlugins();
    }

    void CascadingServersStandInTheTypeTree()
    {
        auto& plugins = *CSingleton<CPluginManager>::Instance();
        QVERIFY(plugins.LoadPlugins({}));
        IAbstractDevice* server =
            plugins.GetCascadingServerManager()->AddDevice("Centre", {0, "10.0.0.3", 8000, "admin", "harbour12", ""});
        QVERIFY(server && server->Login() && server->WaitForLogin() > 0);
        IDeviceFrame* frame = plugins.GetManagerPlugins()[2]->GetDeviceFrame();
        QStandardItem* type = frame->GetTypeModel()->item(0);
        QCOMPARE(type->data(ItemRole::SecondValue).toInt(), 2);
        QCOMPARE(type->rowCount(), 1);
        QCOMPARE(type->child(0)->data(ItemRole::CascadingServerId).toUInt(), 1u);

        QAbstractItemModel* rows = frame->GetWidget()->findChild<QTreeView*>("m_pTableView")->model();
        QCOMPARE(rows->index(0, 0).data().toString(), QString("Centre"));
        const QModelIndex child = type->child(0)->index();
        // Selecting the server below its type replaces the list of servers by its boards: row 0
        // changes from "Centre" to "Board".
        frame->OnTypeItemSelected(&child);
        QCOMPARE(rows->rowCount(), 1);
        QCOMPARE(rows->index(0, 0).data().toString(), QString("Board"));
        QTRY_COMPARE(rows->index(0, 3).data().toString(), QString("Online"));

        // The deleted server is the one selected in the tree, so both its entry and the boards in
        // the table must go. The index in child is stale from here on.
        QVERIFY(plugins.GetCascadingServerManager()->DeleteDevice(server->GetID()));
        QTRY_COMPARE(type->rowCount(), 0);
        QTRY_COMPARE(rows->rowCount(), 0);
        plugins.ReleasePlugins();
    }

    void ImportOfDevicesLeavesTheGuiThreadAlone()
    {
        using namespace std::chrono_literals;
        const QString reference = Modexa::ReferenceFile("EncodeDevice");
        // QFile::copy neither creates folders nor overwrites a file, so the folder has to exist
        // first.
        QVERIFY(QDir().mkpath(QFileInfo(reference).path()));
        QVERIFY(QFile::copy(QCoreApplication::applicationDirPath() + "/maintain/EncodeDevice.benchmark", reference));
        auto& plugins = *CSingleton<CPluginManager>::Instance();
        QVERIFY(plugins.LoadPlugins({}));
        const QTemporaryDir folder;
        const QString imported = folder.filePath("EncodeDevice");
        QVERIFY(QFile::copy(reference, imported));
        CDBImportImpl importer;
        // The future is declared after importer and the folder, so it is destroyed before them.
        // Its destructor waits for the thread, which uses both.
        auto result = std::async(std::launch::async, [&] { return importer.ImportSingleDB(imported); });
        // wait_for blocks without handling events. An import that needs this thread for a step
        // cannot be ready in these 10 seconds.
        const bool isAlone = result.wait_for(10s) == std::future_status::ready; // this thread only waits
        // This wait does handle events, so even an import that depends on them can end. isAlone is
        // checked only afterwards, since leaving earlier would block in the destructor of the
        // future.
        QTRY_VERIFY(result.wait_for(0s) == std::future_status::ready);
        QCOMPARE(result.get(), 1);
        QVERIFY(isAlone);
        plugins.ReleasePlugins();
    }
};

SENTREL_TEST_MAIN(PluginManagerTest)
#include "PluginManagerTest.moc"
