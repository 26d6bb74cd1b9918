#include "devices/DevicePlugin.h"
#include "fixtures/Databases.h"
#include "fixtures/SimulatedSite.h"
#include "fixtures/TestMain.h"
#include "logical/Entity/GroupManager.h"
#include "logical/Entity/SMSManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "logical/InitLogical/InitLogical.h"
#include "logical/Local/LocalDataManager.h"
#include "logical/System/SystemManager.h"
#include "platform/common/LocalDBConn.h"
#include "platform/modexa/PublicClientController.h"
#include "platform/toolkit/BaseDialog.h"
#include "platform/toolkit/Skin.h"

using namespace sentrel;
using fixtures::Site;
using Rivet::CSingleton;

// Does this in the modal dialog that opens next.
static void InDialog(const std::function<void(SentrelGUIToolkit::CBaseDialog&)>& work)
{
    QTimer::singleShot(0, [work] {
        if (auto* dialog = qobject_cast<SentrelGUIToolkit::CBaseDialog*>(QApplication::activeModalWidget()))
            work(*dialog);
        else
            InDialog(work);
    });
}

class DevicePageTest : public QObject {
    Q_OBJECT

    CDevicePlugin* m_plugin = nullptr;
    QFrame* m_page = nullptr;

    template <class Widget> Widget* Find(const char* name) const { return m_page->findChild<Widget*>(name); }
    void Click(const char* button) { Find<QPushButton>(button)->click(); }
    void Press(Qt::Key key)
    {
        m_page->activateWindow();
        QVERIFY(QTest::qWaitForWindowActive(m_page));
        Find<QTreeView>("m_pTableView")->setFocus();
        QTest::keyClick(Find<QTreeView>("m_pTableView"), key);
    }
    QAbstractItemModel& Rows() const { return *Find<QTreeView>("m_pTableView")->model(); }
    QString Cell(int row, int column) const { return Rows().index(row, column).data().toString(); }

    static void Enter(const QWidget& dialog, const QMap<QString, QString>& texts)
    {
        for (auto text = texts.begin(); text != texts.end(); ++text)
            dialog.findChild<QLineEdit*>(text.key())->setText(text.value());
    }

    static int CountLogRows(int type)
    {
        Sqlite3DO::CSQLite3Recordset rows;
        CSingleton<CLocalDBConn>::Instance()->Execute(
            "SELECT count(*) FROM OperationLog WHERE LogType = ?", rows, {type});
        return rows.GetInt(0);
    }

private slots:
    void initTestCase()
    {
        CSingleton<Rivet::CMessageLoopForNotify>::Instance()->Start();
        CSingleton<Rivet::CMessageLoopForNetSDK>::Instance()->Start();
        QVERIFY(SentrelGUIToolkit::LoadSkin("Kelvane"));
        QVERIFY(fixtures::CopyDatabases({"System", "Local", "Entity", "EncodeDevice"}));
        QVERIFY(fixtures::OpenSite(R"(<site user="admin" password="harbour12">
            <device name="Gate" address="10.0.0.10" serial="G1"><camera name="In"/></device>
            <device name="Yard" address="10.0.0.2" serial="Y1"><camera name="Yard"/></device>
        </site>)"));
        QVERIFY(InitLogical());
        PluginServices services;
        services.SystemManager = CSingleton<CSystemManager>::Instance();
        services.LocalDataManager = CSingleton<CLocalDataManager>::Instance();
        services.GroupManager = CSingleton<CGroupManager>::Instance();
        services.StorageServerManager = CSingleton<CStorageServerManager>::Instance();
        services.SMSManager = CSingleton<CSMSManager>::Instance();
        auto* users = CSingleton<CSystemManager>::Instance()->GetUserConfig();
        users->AddUser("root", "secret", UserRole::SuperUser);
        users->AddUser("Otto", "secret", UserRole::Operator);
        QVERIFY(users->Login("root", "secret"));
        auto* controller = SentrelGUIToolkit::CObjectSingleton<CPublicClientController>::Create(services);

        m_plugin = new CDevicePlugin({"Fennick", IAbstractDeviceManager::EncodingDevices, Device::EncodingDevice,
            "EncodeDevice", Permission::DeviceManagement, 0, 1, 2, 0, "Encoding Device", "Device.png"});
        QVERIFY(m_plugin->Init(services));
        controller->SetDeviceManagers(m_plugin->GetDeviceManager(), nullptr, nullptr);
        m_page = qobject_cast<QFrame*>(m_plugin->GetDeviceFrame()->GetWidget());
        m_page->resize(1000, 560);
        m_page->show();
        QVERIFY(QTest::qWaitForWindowActive(m_page));
    }

    void cleanupTestCase()
    {
        m_plugin->Uninit();
        SentrelGUIToolkit::CObjectSingleton<CPublicClientController>::Destroy();
        delete m_plugin;
        UninitLogical();
    }

    void FirstDeviceIsAddedAndConnected()
    {
        QVERIFY(Find<QPushButton>("m_pBtnAddFirst")->isVisible());
        Site("slow Gate 500");
        bool asksForAddress = false;
        InDialog([&](auto& dialog) {
            Enter(dialog, {{"m_pLineEditDevName", "Gate house"}, {"m_pPasswordLEdit", "harbour12"}});
            dialog.GetConfirmBtn()->click();
            asksForAddress = dialog.isVisible();
            Enter(dialog, {{"m_pIpLEdit", "10.0.0.10"}});
            dialog.GetConfirmBtn()->click();
        });
        Click("m_pBtnAddFirst");
        QVERIFY(asksForAddress);
        QTRY_COMPARE(Rows().rowCount(), 1);
        QCOMPARE(Cell(0, 3), QString("Connecting..."));
        QTRY_COMPARE(Cell(0, 3), QString("Online"));
        QCOMPARE(Cell(0, 2), QString("G1"));
        QVERIFY(!Find<QPushButton>("m_pBtnAddFirst")->isVisible());
        QTRY_COMPARE(CountLogRows(0), 1);
    }

    void RowTellsWhyADeviceIsOffline()
    {
        QString offeredPassword;
        bool refusesTakenAddress = false;
        InDialog([&](auto& dialog) {
            offeredPassword = dialog.template findChild<QLineEdit*>("m_pPasswordLEdit")->text();
            Enter(dialog, {{"m_pLineEditDevName", "Yard"}, {"m_pIpLEdit", "10.0.0.10"}, {"m_pPasswordLEdit", "wrong"}});
            dialog.GetConfirmBtn()->click();
            refusesTakenAddress = dialog.isVisible();
            Enter(dialog, {{"m_pIpLEdit", "10.0.0.2"}});
            dialog.GetConfirmBtn()->click();
        });
        Click("m_pBtnAdd");
        QCOMPARE(offeredPassword, QString("harbour12"));
        QVERIFY(refusesTakenAddress);
        QTRY_COMPARE(Cell(1, 3), QString("The user name or password is wrong."));
        QCOMPARE(Rows().index(1, 3).data(Qt::ToolTipRole), Rows().index(1, 3).data());

        auto& table = *Find<QTreeView>("m_pTableView");
        QTRY_COMPARE(table.currentIndex().row(), 1);
        InDialog([](auto& dialog) {
            Enter(dialog, {{"m_pPasswordLEdit", "harbour12"}});
            dialog.GetConfirmBtn()->click();
        });
        Press(Qt::Key_Return);
        QTRY_COMPARE(Cell(1, 3), QString("Online"));

        // A device may lock an account after a few wrong passwords.
        fixtures::SiteCalls("clear");
        InDialog([](auto& dialog) {
            Enter(dialog, {{"m_pPasswordLEdit", "wrong"}});
            dialog.GetConfirmBtn()->click();
        });
        Press(Qt::Key_Return);
        QTRY_COMPARE(Cell(1, 3), QString("The user name or password is wrong."));
        InDialog([](auto& dialog) {
            Enter(dialog, {{"m_pPasswordLEdit", "harbour12"}});
            dialog.GetConfirmBtn()->click();
        });
        Press(Qt::Key_Return);
        QTRY_COMPARE(Cell(1, 3), QString("Online"));
        QCOMPARE(fixtures::SiteCalls("Yard Login").filter("error").size(), 1);

        table.sortByColumn(1, Qt::AscendingOrder);
        QCOMPARE(Cell(0, 1), QString("10.0.0.2"));
    }

    void RemoteConfigurationOpensForOneDevice()
    {
        Find<QTreeView>("m_pTableView")->selectAll();
        QVERIFY(!Find<QPushButton>("m_pBtnRemoteCfg")->isEnabled());
        Find<QTreeView>("m_pTableView")->setCurrentIndex(Rows().index(0, 0));
        bool opened = false;
        InDialog([&](auto& dialog) {
            opened = true;
            dialog.reject();
        });
        Click("m_pBtnRemoteCfg");
        QVERIFY(opened);
    }

    void SearchNarrowsTheList()
    {
        auto& search = *Find<QLineEdit>("m_pLineEditSearch");
        search.setText("gate");
        QCOMPARE(Rows().rowCount(), 1);
        search.setText("[");
        QVERIFY(Find<QLabel>("m_pLabelEmpty")->isVisible());
        search.clear();
        QCOMPARE(Rows().rowCount(), 2);
    }

    void OperatorWithoutRightsChangesNothing()
    {
        auto* users = CSingleton<CSystemManager>::Instance()->GetUserConfig();
        QVERIFY(users->Login("Otto", "secret"));
        m_plugin->GetDeviceFrame()->Refresh();
        for (const char* name : {"m_pBtnAdd", "m_pBtnModify", "m_pBtnDel", "m_pBtnRemoteCfg"})
            QVERIFY2(!Find<QPushButton>(name)->isEnabled(), name);
        Press(Qt::Key_Delete);
        Press(Qt::Key_Return);
        QCOMPARE(Rows().rowCount(), 2);

        QVERIFY(users->Login("root", "secret"));
        m_plugin->GetDeviceFrame()->Refresh();
        QVERIFY(Find<QPushButton>("m_pBtnAdd")->isEnabled());
    }

    void DeleteKeyRemovesTheSelectedRows()
    {
        Find<QTreeView>("m_pTableView")->selectAll();
        InDialog([](auto& dialog) { dialog.reject(); });
        Press(Qt::Key_Delete);
        QCOMPARE(m_plugin->GetDeviceManager()->GetDevices(Device::EncodingDevice).size(), 2);
        InDialog([](auto& dialog) { dialog.GetConfirmBtn()->click(); });
        Press(Qt::Key_Delete);
        QTRY_COMPARE(Rows().rowCount(), 0);
        QTRY_COMPARE(CountLogRows(2), 2);
    }
};

SENTREL_TEST_MAIN(DevicePageTest)
#include "DevicePageTest.moc"
