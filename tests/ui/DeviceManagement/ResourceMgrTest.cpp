/*
 * Drives the device management page through its own widgets, in a running client, and checks the
 * tree of device types, the order of keyboard focus, the life of user rights and the type page
 * that is shown. The client is started once, before the first test. The helpers look widgets up by
 * object name, and a dialog is answered by a function handed over before the step that opens it.
 * Where the client works on after a step, the tests wait with QTRY_COMPARE or Settle before they
 * look.
 */
#include "ui/DeviceManagement/ResourceMgr.h"
#include "fixtures/client/Client.h"
#include "fixtures/FullDisk.h"
#include "platform/common/DeviceSession.h"
#include "ui/DeviceManagement/AddDeviceTypeDlg.h"

#include <QCheckBox>
#include <QLabel>
#include <QStackedWidget>
#include <QTreeView>

using namespace fixtures;
using Sentrel::CResourceMgr;

class ResourceMgrTest : public QObject {
    Q_OBJECT

    static CResourceMgr& Page() { return ShowPage<CResourceMgr>("ResourceManagement"); }
    static QTreeView& Tree() { return Find<QTreeView>(Page(), "m_pDeviceTreeView"); }
    static QString Instruction() { return Find<QLabel>(Page(), "m_pLableInfo").text(); }
    static QWidget* TypePage() { return Find<QStackedWidget>(Page(), "m_pStackedWidget").currentWidget(); }

    // Reads the top rows in order and drops row 0, so a tree with nothing but the encoding devices
    // gives an empty list.
    static QStringList Types()
    {
        QStringList texts;
        for (int row = 0; row < Tree().model()->rowCount(); ++row)
            texts << Tree().model()->index(row, 0).data().toString();
        return texts.mid(1); // the encoding devices are always first
    }

    static void AddTypes(const QList<const char*>& boxes)
    {
        InDialog<CAddDeviceTypeDlg>([&](QWidget& dialog) {
            for (const char* box : boxes)
                Click(dialog, box);
            Confirm(dialog);
        });
        Tree().setCurrentIndex(FindRow(Tree(), "Add Device Type"));
        // The add row does not stay chosen: the tree goes back to row 0, and waiting for that
        // keeps the next step from coming too early.
        QTRY_COMPARE(Tree().currentIndex().row(), 0);
    }

private slots:
    void initTestCase() { StartClient(); }

    void typesAreSwitchedOn()
    {
        QCOMPARE(Page().GetCurrentTab(), CResourceMgr::ServerTab);
        QCOMPARE(Types(), QStringList{"Add Device Type"});
        QVERIFY(Instruction().contains("EncodeDevice"));
        Screenshot(*Page().window(), "DeviceManagement");

        AddTypes({"m_pCheckBoxSMS"});
        QCOMPARE(Types(), QStringList({"Stream Media Servers", "Add Device Type"}));
        // The argument decides whether the add row is listed. The row is brought back below
        // because the next dialog is opened through it.
        Page().UpdateDeviceTypeList(false);
        QCOMPARE(Types(), QStringList{"Stream Media Servers"});
        Page().UpdateDeviceTypeList(true);

        InDialog<CAddDeviceTypeDlg>([](QWidget& dialog) {
            // A type that is already on cannot be ticked a second time.
            QVERIFY(!Find(dialog, "m_pCheckBoxSMS").isEnabled());
            Click(dialog, "m_pCheckBoxStorage");
            QTest::mouseClick(&Find(dialog, "widget"), Qt::LeftButton);
            QVERIFY(Find(dialog, "label_6").isVisible());
            Screenshot(dialog, "AddDeviceType");
            {
                // The disk is full for as long as this object lives, so the confirmation has to
                // happen inside the block. The dialog outlives the failure and is cancelled
                // afterwards.
                const CFullDisk fullDisk;
                Confirm(dialog);
            }
            QVERIFY(TakeNotice().contains("The disk is full."));
            Cancel(dialog);
        });
        Tree().setCurrentIndex(FindRow(Tree(), "Add Device Type"));
        QTRY_COMPARE(Tree().currentIndex().row(), 0);
        QVERIFY(!Controller().IsSupportStorageServer());

        AddTypes({"m_pCheckBoxStorage", "m_pCheckBoxDecoder", "m_pCheckBoxCs"});
        // The media servers from before and the three new types make four rows, which leaves no
        // room for the add row: with nothing more to add it is gone.
        QCOMPARE(Types().size(), 4);
        QCOMPARE(Types().last(), "NVR Servers");
        QVERIFY(Instruction().contains("EncodeDevice"));
    }

    void theTabKeyLeadsIntoTheGroupTabAndPastAHiddenBar()
    {
        ImportDevice(); // else the guide comes, borrows the page and takes the keyboard
        Page().SetCurrentTab(CResourceMgr::GroupTab);
        Show(*Page().window());
        Find(Page(), "m_pTabWidget").setFocus();
        QTest::keyClick(QApplication::focusWidget(), Qt::Key_Tab);
        QCOMPARE(QApplication::focusWidget()->objectName(), "m_pAddGroupBtn");

        // The first step back returns to the tab bar and the second goes in front of it. With the
        // bar hidden, a single Tab from there must reach the same button.
        QTest::keyClick(QApplication::focusWidget(), Qt::Key_Backtab);
        QTest::keyClick(QApplication::focusWidget(), Qt::Key_Backtab);
        Page().HideTabBar();
        QTest::keyClick(QApplication::focusWidget(), Qt::Key_Tab);
        QCOMPARE(QApplication::focusWidget()->objectName(), "m_pAddGroupBtn");
    }

    void rightsOnABoardEndWithItsServer()
    {
        Page();
        sentrel::CDeviceSession::SetRetryInterval(50);
        sentrel::IAbstractDevice& server = AddDevice("Centre");
        Settle();
        const sentrel::IAbstractDevice& board = *server.GetEncodeSubsystems().at(0);
        const auto holdsRight = [&](const char* user) {
            return User(user).HasPermission(sentrel::Permission::DeviceParameterConfiguration, board.GetID(),
                board.GetDeviceCategory(), board.GetPID());
        };
        AddAccount("Olga", sentrel::UserRole::Operator,
            {{{sentrel::Permission::DeviceParameterConfiguration, board.GetID(), board.GetDeviceCategory(),
                board.GetPID()}}});
        // An administrator too is judged by the list he was given, and this one is empty.
        AddAccount("Adam", sentrel::UserRole::Administrator,
            std::vector<sentrel::UserPermissionStruct>()); // it was taken from him
        // Swaps the site under the running client and waits until the server shows the expected
        // number of boards.
        const auto reload = [&](const QByteArray& site, std::size_t boards) {
            QVERIFY(WriteSite(site));
            Site("reload");
            QTRY_COMPARE(server.GetEncodeSubsystems().size(), boards);
            Settle();
        };
        const QByteArray withoutBoards = "<site user='admin' password='secret'>"
                                         "<device name='Centre' kind='cascade' address='10.0.0.3'/></site>";
        // A board that is merely absent keeps its rights, so that Olga has hers again when it
        // comes back.
        reload(withoutBoards, 0);
        QVERIFY(holdsRight("Olga"));
        reload(SmallSite(), 1);
        QVERIFY(holdsRight("Olga") && !holdsRight("Adam"));

        // The server is deleted while it lists no boards, so the right has to be dropped without
        // the board being there to ask.
        reload(withoutBoards, 0);
        QVERIFY(Cascades().DeleteDevice(server.GetID()));
        Settle();
        QVERIFY(!holdsRight("Olga"));
    }

    void theServerTabRemembersItsTypeWhileRowsGo()
    {
        const QWidget* encoders = TypePage();
        AddTypes({"m_pCheckBoxCs"});
        const sentrel::ID centre = AddDevice("Centre").GetID();
        Settle();
        Tree().setCurrentIndex(FindRow(Tree(), "Centre"));
        const QWidget* cascades = TypePage();
        QVERIFY(cascades != encoders);
        QVERIFY(FindRow(*cascades->findChild<QTreeView*>(), "Encoder Board").isValid());

        // The row goes while the other tab is in front, so the server tab has no part in it until
        // it is shown again.
        Page().SetCurrentTab(CResourceMgr::GroupTab);
        QVERIFY(Cascades().DeleteDevice(centre));
        Settle();
        Page().SetCurrentTab(CResourceMgr::ServerTab);
        // The pointers are compared: it must be the very page of before, although the device that
        // was chosen on it no longer exists.
        QCOMPARE(TypePage(), cascades);
        QVERIFY(Instruction().contains("CascadingServer"));
    }
};

SENTREL_CLIENT_TEST_MAIN(ResourceMgrTest)
#include "ResourceMgrTest.moc"
