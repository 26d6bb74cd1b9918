/*
 * Checks that the client copes while another program holds or reads its SQLite databases. A
 * replacement for sqlite3_busy_timeout() installs a handler on the connections that ask for a
 * timeout, and it counts the waits that end in vain, those of the GUI thread apart. Tests set up
 * data first, then block a database, reset the counter, act through pages and dialogs, and read
 * the counter. Opening pages and receiving an alarm must cost the GUI thread no such wait, a deed
 * exactly one, and the user must be told that it failed. The last test looks at a start that finds
 * a file both listed and still noted as waiting.
 */
#include "api/GuiThread.h"
#include "fixtures/badday/HeldDatabase.h"
#include "fixtures/client/Client.h"
#include "logical/Entity/SMSManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "logical/Local/InterruptedClips.h"
#include "logical/Local/LocalLog.h"
#include "logical/Local/PictureFileSession.h"
#include "platform/common/EntityDBConn.h"
#include "platform/common/LocalDBConn.h"
#include "platform/common/SystemDBConn.h"
#include "platform/modexa/DatabaseForm.h"
#include "platform/toolkit/Paths.h"
#include "ui/Alarm/Alarms.h"
#include "ui/Base/ViewStoregeManager.h"
#include "ui/DeviceManagement/AddDeviceTypeDlg.h"
#include "ui/DeviceManagement/ResourceMgr.h"
#include "ui/Groups/ModifyCameraDlg.h"
#include "ui/Servers/NVRManage.h"
#include "ui/Servers/SMSManage.h"
#include "ui/Trees/CopytoDlg.h"

#include <QComboBox>
#include <QDialog>
#include <QTabBar>
#include <QTreeView>

#include <sqlite3.h>

#include <optional>

using namespace fixtures;
using namespace sentrel;
using namespace std::chrono_literals;

namespace {

using Deed = void (*)();

// In vain, for another program that holds a database.
std::atomic<int> waits = 0;
// Atomic, because the handler runs on whichever thread executes the statement.
std::atomic<int> waitsOfGuiThread = 0;

// SQLite calls this when a lock is taken, with the number of earlier calls for the same lock; 1
// means try again, 0 lets the statement fail as busy. Wanting 5000 ms, it is cut to 100 ms:
// glances 0 to 19 sleep 5 ms each, and at 20 it gives up, as 20 * 5 is no longer below 100.
int OnBusy(void* wanted, int glances)
{
    constexpr auto LongestWait = 100ms; // here; in the client it is 5 s
    constexpr auto Glance = 5ms;
    const std::chrono::milliseconds longest(reinterpret_cast<std::intptr_t>(wanted));
    if (glances * Glance < std::min(longest, LongestWait)) {
        std::this_thread::sleep_for(Glance);
        return 1;
    }
    ++waits;
    // A connection with a timeout of 0 gives up at the first glance. That still counts in waits,
    // but it didn't hold up the window, so it is left out here.
    waitsOfGuiThread += longest > 0ms && IsGuiThread();
    return 0;
}

// Held when it is there.
class CHeld {
public:
    explicit CHeld(const QString& name)
        : m_held(name.toStdString())
    {
        // Asks with no patience of its own until the lock can be seen. Otherwise a deed could slip
        // in before the database is held.
        while (!Modexa::IsHeld(SentrelGUIToolkit::GetTargetPathFile(name), 0ms))
            std::this_thread::yield();
    }

private:
    badday::CHeldDatabase m_held;
};

// Another program looks into a database: everybody may read and begin a change, and nobody may end one.
class CRead {
public:
    explicit CRead(const QString& name)
        : m_database(SentrelGUIToolkit::GetTargetPathFile(name).toStdString())
    {
        // BEGIN alone takes no lock. The SELECT takes the shared one, and the open transaction
        // keeps it for as long as this object lives.
        m_database.Execute("BEGIN");
        m_database.Execute("SELECT * FROM sqlite_master");
    }

private:
    Sqlite3DO::CDatabase m_database;
};

// Every tab, and the first rows of every list: behind them a list may offer a dialog.
void LookAt(const QWidget& page)
{
    constexpr int Rows = 3;
    // From the last tab to the first: with three tabs it goes 2, 1, 0. Starting at 0 would change
    // nothing on a bar that already shows it, and so would signal nothing.
    for (auto* tabs : page.findChildren<QTabBar*>()) {
        for (int tab = tabs->count() - 1; tab >= 0; --tab)
            tabs->setCurrentIndex(tab);
    }
    for (auto* list : page.findChildren<QTreeView*>()) {
        // indexBelow() walks only visible rows, so without this the walk would miss the children
        // of closed ones.
        list->expandAll();
        QModelIndex row = list->model() ? list->model()->index(0, 0) : QModelIndex();
        for (int i = 0; i < Rows && row.isValid(); ++i, row = list->indexBelow(row)) {
            list->setCurrentIndex(row);
            // Lets the page react to this row before the next one is chosen.
            Settle();
        }
    }
}

void TickAll(const QTreeView& tree)
{
    // Ticks the rows one level below the top; the groups themselves are not set here.
    QAbstractItemModel& model = *tree.model();
    for (int group = 0; group < model.rowCount(); ++group) {
        const QModelIndex parent = model.index(group, 0);
        for (int row = 0; row < model.rowCount(parent); ++row)
            model.setData(model.index(row, 0, parent), Qt::Checked, Qt::CheckStateRole);
    }
}

void SwitchOnTwoKinds()
{
    const QWidget& page = ShowPage("ResourceManagement");
    // Arranged first, because choosing the row below is what opens the dialog.
    InDialog<CAddDeviceTypeDlg>([](QWidget& dialog) {
        Click(dialog, "m_pCheckBoxDecoder");
        Click(dialog, "m_pCheckBoxCs");
        Confirm(dialog);
    });
    auto& kinds = Find<QTreeView>(page, "m_pDeviceTreeView");
    kinds.setCurrentIndex(FindRow(kinds, "Add Device Type"));
    // Waits until the arranged dialog has had its turn, so the deed isn't over before it was
    // confirmed.
    QTRY_COMPARE(DialogsToCome(), 0);
}

void RemoveAllStorageServers()
{
    CNVRManage page(nullptr);
    Show(page);
    // Gives the list time to fill; selectAll() takes only the rows already there.
    Settle();
    Find<QTreeView>(page, "m_pTableViewNVR").selectAll();
    AnswerYes();
    Click(page, "m_pBtnDel");
}

void RelayAllCameras()
{
    CSMSManage page(nullptr);
    Show(page);
    Settle();
    auto& servers = Find<QTreeView>(page, "m_pTableViewNVR");
    servers.setCurrentIndex(servers.model()->index(0, 0));
    InDialog([](QWidget& dialog) {
        TickAll(Find<QTreeView>(dialog, "m_pCopyTree"));
        Confirm(dialog);
        Cancel(dialog);
    });
    Click(page, "m_pBtnRemoteCfg");
}

void CopyStreamToAllCameras()
{
    CModifyCameraDlg dialog(nullptr);
    const auto camera = Groups().FindCamera(CameraIDs()[0]);
    dialog.SetCameraName(camera->GetName().c_str());
    dialog.SetCamera(camera);
    Show(dialog);
    Find<QComboBox>(dialog, "m_pComboxStreamType").setCurrentIndex(1);
    // The targets are confirmed within the click on the copy button, the camera's own dialog only
    // afterwards.
    InDialog<CCopytoDlg>([](QWidget& targets) {
        TickAll(Find<QTreeView>(targets, "m_pCopyTree"));
        Confirm(targets);
    });
    Click(dialog, "m_pBtnCopy");
    Confirm(dialog);
}

} // namespace

// The test program's own function takes the place of SQLite's.
extern "C" int sqlite3_busy_timeout(sqlite3* database, int milliseconds)
{
    // A connection has a single busy handler, and this call sets it. The timeout travels inside
    // the pointer argument itself, so there is nothing to allocate or free; OnBusy() turns it back
    // into a number.
    return sqlite3_busy_handler(database, OnBusy, reinterpret_cast<void*>(std::intptr_t(milliseconds)));
}

// Another program holds databases. The window stands still for no longer than one statement waits for it.
class HeldDatabasesTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        StartClient();
        Controller().SetEnableDeviceMgr(Device::StorageServer, true);
        Controller().SetEnableDeviceMgr(Device::StreamMediaServer, true);
        ImportDevice();
        // Several accounts and servers, so that a deed which waits once for each of them shows up:
        // removing three servers one by one would count 3 instead of 1.
        for (const char* name : {"Ada", "Ben", "Cleo"})
            AddAccount(name, UserRole::Administrator);
        for (const char* address : {"10.0.0.4", "10.0.0.5", "10.0.0.6"})
            The<CStorageServerManager>().AddStorageServer(address, At(address));
        The<CSMSManager>().AddStreamMediaServer("Relay", "10.0.1.1", 554);
        Settle();
    }

    void PagesAndAlarmsDontWait()
    {
        const int camera = CameraIDs()[0];
        const ClientLinkageParam linkage(true, true, false, true, false, camera);
        // Has to be stored before the databases are held.
        QVERIFY(Groups().FindCamera(camera)->SetEventParam(ClientEvent::Motion, &linkage));
        const QAbstractItemModel& alarms = *FindPanel().GetAlarmModel();
        QVector<IAbstractWidget*> pages;
        SentrelGUIToolkit::CUiSingleton<Sentrel::CViewStoregeManager>::Instance()->GetViews(pages);
        pages.removeIf([](IAbstractWidget* page) { return qobject_cast<QDialog*>(page->GetWidget()); });
        // With hardly any pages the loop below would pass without having tried anything.
        QVERIFY(pages.size() > 5);

        const CHeld system("System");
        const CHeld entity("Entity");
        const CHeld devices("EncodeDevice");
        // Reset only once all three are held, so waits from the preparation don't count.
        waitsOfGuiThread = 0;
        for (IAbstractWidget* page : pages) {
            LookAt(ShowPage(page->GetFrameID()));
            // Checked after each page, so that a failure names the page that waited.
            QVERIFY2(waitsOfGuiThread == 0, qPrintable(page->GetFrameID()));
        }
        Site("alarm Gate motion 1");
        QTRY_VERIFY(alarms.rowCount() > 0);
        Settle();
        QCOMPARE(waitsOfGuiThread, 0);
    }

    void ADeedWaitsOnce_data()
    {
        QTest::addColumn<QString>("database");
        QTest::addColumn<Deed>("deed");
        QTest::newRow("switch on two kinds of devices") << "System" << Deed(SwitchOnTwoKinds);
        QTest::newRow("remove storage servers") << "Entity" << Deed(RemoveAllStorageServers);
        QTest::newRow("relay cameras") << "Entity" << Deed(RelayAllCameras);
        QTest::newRow("copy a stream to cameras") << "Entity" << Deed(CopyStreamToAllCameras);
    }

    // The table names the database each deed writes to; that one is held against everybody while
    // the deed runs.
    void ADeedWaitsOnce() { DoWhileInUse<CHeld>(); }

    void ADeedWaitsOnceForAReader_data() { ADeedWaitsOnce_data(); }
    // The same deeds against a reader. Here a change can begin, and it is its end that has to
    // wait.
    void ADeedWaitsOnceForAReader() { DoWhileInUse<CRead>(); }

    // The last run had listed the file, and was killed before it forgot that it waits.
    void TheStartListsNoFileTwice()
    {
        const std::string path = SentrelGUIToolkit::GetTargetPathFile("Setup.xml").toStdString();
        // Together with the note below, this makes the state after such a kill: the row is there,
        // and the file still counts as waiting.
        QVERIFY(PictureFileSession::Insert({-1, 1, "listed", path, 0, 1}) != -1);
        CFileNotes().Add({.File = {.CameraID = 1, .FilePath = path, .OccurTime = 0}});
        // Optional, so that it can be released in the middle of the block below.
        std::optional<CHeld> held("Local");
        waits = 0;
        {
            CLocalLog log;
            log.Start();
            const CInterruptedClips nextStart(log);
            // Proves that the start has run into the held database before it is let go; otherwise
            // the case might pass without any trouble.
            QTRY_VERIFY(waits > 0);
            held.reset();
        }
        Sqlite3DO::CSQLite3Recordset rows;
        // By now nextStart and then log, which it was given, are destroyed. A second row for the
        // path would mean that the file was listed again.
        QVERIFY(The<CLocalDBConn>().Execute("SELECT COUNT(*) FROM PictureFile WHERE FilePath = ?", rows, {path}));
        QCOMPARE(rows.GetInt(0), 1);
    }

private:
    template <class Use> static void DoWhileInUse()
    {
        QFETCH(const QString, database);
        QFETCH(const Deed, deed);
        for (CBaseDBConn* connection :
            std::initializer_list<CBaseDBConn*>{&The<CSystemDBConn>(), &The<CEntityDBConn>()}) {
            connection->BeginTransaction(); // so this deed doesn't belong to the case before
            QVERIFY(connection->Commit());
        }
        // Drops older notices, so that the one read below comes from this deed.
        TakeNotices();
        // Lives to the end of the function, so the database stays in use while Settle() runs what
        // the deed left behind.
        const Use use(database);
        waitsOfGuiThread = 0;
        deed();
        Settle();
        // 0 would mean that the deed never met the lock on this thread, more than 1 that the
        // window stood still for several statements in turn.
        QCOMPARE(waitsOfGuiThread, 1);
        const QString told = TakeNotice();
        // The user must be told something, and it may not speak of "success" or "succeeded".
        QVERIFY2(!told.isEmpty() && !told.contains("succe"), qPrintable(told));
    }
};

SENTREL_CLIENT_TEST_MAIN(HeldDatabasesTest)
#include "HeldDatabasesTest.moc"
