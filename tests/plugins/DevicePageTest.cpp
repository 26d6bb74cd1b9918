/*
 * Drives the device page of the first manager plugin through its own widgets against a simulated
 * site, then reads the outcome from the table, the notices, the operation log and the device
 * manager. initTestCase starts the client once and keeps the page that the other tests share; each
 * test adds the devices it needs and expects an empty list at its start. What happens in a dialog
 * is handed to InDialog before the key or click that opens it. Logins finish later, so states are
 * mostly read with the waiting QTRY macros.
 */
#include "controller/plugin/PluginManager.h"
#include "fixtures/client/Client.h"
#include "platform/common/BaseDBConn.h"

#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QTreeView>

using namespace fixtures;
using namespace sentrel;

class DevicePageTest : public QObject {
    Q_OBJECT

    IDeviceFrame* m_frame = nullptr;
    // Set in initTestCase from m_frame; the helpers below dereference it without a check.
    QWidget* m_page = nullptr;

    QTreeView& Table() const { return Find<QTreeView>(*m_page, "m_pTableView"); }
    void Press(Qt::Key key)
    {
        // A table in a hidden page does not get the keyboard focus until it is shown, so showing
        // comes first.
        Show(*m_page);
        Table().setFocus();
        QTest::keyClick(&Table(), key);
    }
    // The model the view shows, after search and sorting, so row numbers are those on the screen
    // and can change with either.
    QAbstractItemModel& Rows() const { return *Table().model(); }
    QString Cell(int row, int column) const { return Rows().index(row, column).data().toString(); }

    // The keys are object names of line edits, and each must exist in the dialog, as the pointer
    // is not checked. setText bypasses validators, so texts a user could not type get in too. The
    // map is walked in key order, not in the order written.
    static void Enter(const QWidget& dialog, const QMap<QString, QString>& texts)
    {
        for (auto text = texts.begin(); text != texts.end(); ++text)
            dialog.findChild<QLineEdit*>(text.key())->setText(text.value());
    }

    // Works on the current row, so a row must be selected before the call.
    void ChangePassword(const QString& password)
    {
        InDialog([&](QWidget& dialog) {
            Enter(dialog, {{"m_pPasswordLEdit", password}});
            Confirm(dialog);
        });
        Press(Qt::Key_Return);
    }

    void SelectFirstRow()
    {
        // On a timeout this check returns from the helper only; the calling test goes on without a
        // selection.
        QTRY_VERIFY(Rows().rowCount() > 0);
        Table().setCurrentIndex(Rows().index(0, 0));
    }

    static void AddBoth()
    {
        AddDevice("Gate");
        AddDevice("Yard");
    }

private slots:
    void initTestCase()
    {
        // The tests repeat these addresses, serials and camera names, so change them together.
        // Gate has three cameras so that a test can record the outer two and leave out Hall.
        StartClient({.Site = R"(<site user="admin" password="harbour12">
            <device name="Gate" address="10.0.0.10" serial="G1"><camera name="In"/><camera name="Hall"/><camera name="Out"/></device>
            <device name="Wall" kind="decoder" address="10.0.0.3"><screen name="Left"/></device>
            <device name="Vault" kind="storage" address="10.0.0.4"/>
            <device name="Yard" address="10.0.0.2" serial="Y1"><camera name="Yard"/></device>
        </site>)",
            .Pages = false});
        m_frame = The<CPluginManager>().GetManagerPlugins().front()->GetDeviceFrame();
        m_page = m_frame->GetWidget();
        m_page->resize(1000, 560);
        Show(*m_page);
    }

    void FirstDeviceIsAddedAndConnected()
    {
        QVERIFY(Find(*m_page, "m_pBtnAddFirst").isVisible());
        // Without a slow answer the row could be online before "Connecting..." is read, and that
        // check does not wait.
        Site("slow Gate 500");
        bool asksForAddress = false;
        InDialog([&](QWidget& dialog) {
            Enter(dialog, {{"m_pLineEditDevName", "Gate house"}, {"m_pPasswordLEdit", "harbour12"}});
            Confirm(dialog);
            // The address is still missing, so the first confirmation must leave the dialog open.
            // The result is kept and checked outside, because a failing QVERIFY in here would
            // leave only the lambda, with the dialog still open.
            asksForAddress = dialog.isVisible();
            Enter(dialog, {{"m_pIpLEdit", "10.0.0.10"}});
            Confirm(dialog);
        });
        Click(*m_page, "m_pBtnAddFirst");
        QVERIFY(asksForAddress);
        QTRY_COMPARE(Rows().rowCount(), 1);
        QCOMPARE(Cell(0, 3), QString("Connecting..."));
        QTRY_COMPARE(Cell(0, 3), QString("Online"));
        QCOMPARE(Cell(0, 2), QString("G1"));
        QVERIFY(!Find(*m_page, "m_pBtnAddFirst").isVisible());
        // One entry for two confirmations: the refused one is not logged.
        QCOMPARE(TypesOf(TakeOperationLog()), QList<int>{OperationLogStruct::AddDevice});
    }

    void RowTellsWhyADeviceIsOffline()
    {
        InDialog([](QWidget& dialog) {
            Enter(dialog,
                {{"m_pLineEditDevName", "Gate"}, {"m_pIpLEdit", "10.0.0.10"}, {"m_pPasswordLEdit", "harbour12"}});
            Confirm(dialog);
        });
        Click(*m_page, "m_pBtnAdd");
        QString offeredPassword;
        bool refusesTakenAddress = false;
        InDialog([&](QWidget& dialog) {
            // Read before Enter overwrites it: the dialog offers the password typed for the device
            // before.
            offeredPassword = dialog.findChild<QLineEdit*>("m_pPasswordLEdit")->text();
            // Gate already has this address, so the dialog must stay open. The wrong password does
            // not matter yet; it fails only at the login, once the address is free.
            Enter(dialog, {{"m_pLineEditDevName", "Yard"}, {"m_pIpLEdit", "10.0.0.10"}, {"m_pPasswordLEdit", "wrong"}});
            Confirm(dialog);
            refusesTakenAddress = dialog.isVisible();
            Enter(dialog, {{"m_pIpLEdit", "10.0.0.2"}});
            Confirm(dialog);
        });
        Click(*m_page, "m_pBtnAdd");
        QCOMPARE(offeredPassword, QString("harbour12"));
        QVERIFY(refusesTakenAddress);
        QTRY_COMPARE(Cell(1, 3), QString("The user name or password is wrong."));
        QCOMPARE(Rows().index(1, 3).data(Qt::ToolTipRole), Rows().index(1, 3).data());

        auto& table = Table();
        // The added device becomes the current row by itself. ChangePassword relies on that, as it
        // sends Return to the table without selecting anything.
        QTRY_COMPARE(table.currentIndex().row(), 1);
        ChangePassword("harbour12");
        QTRY_COMPARE(Cell(1, 3), QString("Online"));

        // A device may lock an account after a few wrong passwords.
        SiteCalls("clear");
        ChangePassword("wrong");
        QTRY_COMPARE(Cell(1, 3), QString("The user name or password is wrong."));
        ChangePassword("harbour12");
        QTRY_COMPARE(Cell(1, 3), QString("Online"));
        // Counts the login calls that contain "error". The wrong password may be tried once and
        // the right one adds none; a single retry would make it 2.
        QCOMPARE(SiteCalls("Yard Login").filter("error").size(), 1);

        table.sortByColumn(1, Qt::AscendingOrder);
        QCOMPARE(Cell(0, 1), QString("10.0.0.2"));
    }

    void AFailedLoginIsToldEachTime()
    {
        IAbstractDevice& gate = AddDevice("Gate");
        // The site now wants another password than the one stored for Gate, so each login after
        // the logout fails.
        Site("password Gate changed");
        gate.Logout();
        SelectFirstRow();
        // The second round shows that the same failure is told again and not dropped as a
        // repetition. Its wait relies on TakeNotice having removed the first notice.
        for (int time = 0; time < 2; ++time) {
            QTRY_VERIFY(Find(*m_page, "m_pBtnLogin").isEnabled());
            Click(*m_page, "m_pBtnLogin");
            QTRY_VERIFY(!Notices().isEmpty());
            Screenshot(*m_page, "devices");
            QCOMPARE(TakeNotice(), "Gate\nThe login failed.\nThe user name or password is wrong.");
        }
    }

    // The password was changed in another way while the dialog was open.
    void OnlyChangedEntriesAreStored()
    {
        IAbstractDevice& gate = AddDevice("Gate");
        LoginParamStruct login = gate.GetLoginParam();
        login.UserPwd = std::string(70, 'x'); // more than the field takes
        SelectFirstRow();
        InDialog([&](QWidget& dialog) {
            // The dialog already shows the former login at this point. Writing back all its fields
            // would undo this change.
            QVERIFY(Encoders().ModifyDevice(gate.GetID(), "Gate", login));
            Enter(dialog, {{"m_pLineEditDevName", "Gate house"}});
            Confirm(dialog);
        });
        Press(Qt::Key_Return);
        QCOMPARE(gate.GetName(), std::string("Gate house"));
        QCOMPARE(gate.GetLoginParam(), login);

        // Nothing is entered here. The field cannot hold all 70 characters, so comparing its text
        // with the stored password would wrongly find a change and store the shortened one.
        InDialog([&](QWidget& dialog) { Confirm(dialog); });
        Press(Qt::Key_Return);
        QCOMPARE(gate.GetLoginParam(), login);

        // A new address goes into the same login as the password, which must still keep its 70
        // characters.
        InDialog([&](QWidget& dialog) {
            Enter(dialog, {{"m_pIpLEdit", "10.0.0.66"}});
            Confirm(dialog);
        });
        Press(Qt::Key_Return);
        login.LoginAddress = "10.0.0.66";
        QCOMPARE(gate.GetLoginParam(), login);
        QTRY_COMPARE(Cell(0, 1), "10.0.0.66"); // where nothing answers yet

        // Only a password that was typed is offered for the next device.
        InDialog([&](QWidget& dialog) {
            QCOMPARE(Find<QLineEdit>(dialog, "m_pPasswordLEdit").text(), "");
            Cancel(dialog);
        });
        Click(*m_page, "m_pBtnAdd");
    }

    // The storage server still fetches the cameras' pictures with the former login.
    void AChangedLoginNamesTheRecordedCameras()
    {
        IAbstractDevice& vault = AddDevice("Vault");
        ImportDevice("Gate");
        const auto channels = Encoders().GetDevices(Device::EncodingDevice).front()->GetChannels();
        // Records In and Out but not Hall, so the notice has to choose among the cameras.
        for (IAbstractChannel* channel : {channels[0], channels[2]})
            QVERIFY(channel->SetStorageServerID(vault.GetID()));
        SelectFirstRow();
        InDialog([](QWidget& dialog) {
            Enter(dialog, {{"m_pLineEditDevName", "Gate house"}});
            Confirm(dialog);
        });
        Press(Qt::Key_Return);
        // A new name leaves the login as it was, so nothing is told.
        QCOMPARE(Notices(), QStringList());
        ChangePassword("changed");
        // The camera names still begin with "Gate" although the device is now "Gate house".
        QVERIFY(TakeNotice().endsWith("\nGate_In, Gate_Out"));
    }

    void OnlyAnAddressIsTaken()
    {
        InDialog([](QWidget& dialog) {
            Enter(dialog, {{"m_pLineEditDevName", "Gate"}});
            // In turn: blanks and letters among numbers, a part above 255, three parts instead of
            // four, an empty part between two dots, a leading hyphen, and a port behind the
            // address.
            for (const char* wrong : {"999.1 .x", "10.0.0.256", "10.0.1", "gate..house", "-gate", "10.0.0.1:8000"}) {
                Enter(dialog, {{"m_pIpLEdit", wrong}});
                Confirm(dialog);
                QVERIFY2(TakeTip().contains("not correct"), wrong);
                QCOMPARE(dialog.focusWidget()->objectName(), "m_pIpLEdit");
            }
            // The address is right now, so the tip can only come from the port, where the comma is
            // refused.
            Enter(dialog, {{"m_pIpLEdit", "10.0.0.1"}, {"m_pPortLEdit", "8,000"}});
            Confirm(dialog);
            QVERIFY(TakeTip().contains("65535"));
        });
        Click(*m_page, "m_pBtnAdd");
        // An IPv6 address, a host name with a hyphen inside and a name with blanks around it must
        // all be accepted.
        for (const char* address : {"fe80::1", "gate-2.site.test", " nvr1 "}) {
            InDialog([&](QWidget& dialog) {
                Enter(dialog, {{"m_pLineEditDevName", address}, {"m_pIpLEdit", address}});
                Confirm(dialog);
            });
            Click(*m_page, "m_pBtnAdd");
        }
        QTRY_COMPARE(Rows().rowCount(), 3);
    }

    void DeviceOfAnotherKindIsNotOnline()
    {
        // These are the addresses of the decoder and the storage server. User and password are
        // right, so only the kind can keep them from being online.
        for (const char* address : {"10.0.0.3", "10.0.0.4"})
            Encoders().AddDevice(address, {0, address, 8000, "admin", "harbour12", ""})->Login(true);
        for (const int row : {0, 1})
            QTRY_COMPARE(Cell(row, 3), "This device belongs to another device type. Delete it here and add it there.");
    }

    // Each new icon would leave its pictures in Qt's cache.
    void StatesShareTheirIcons()
    {
        IAbstractDevice& gate = AddDevice("Gate");
        // Icons with the same cache key share their contents, so equal keys mean that no new icon
        // was made.
        const auto icon = [this] { return Rows().index(0, 3).data(Qt::DecorationRole).value<QIcon>().cacheKey(); };
        QTRY_COMPARE(Cell(0, 3), "Online");
        const qint64 online = icon();
        gate.Logout();
        // The key must differ here, or one icon for all states would pass the last comparison as
        // well.
        QTRY_VERIFY(icon() != online);
        LogIn(gate);
        QTRY_COMPARE(Cell(0, 3), "Online");
        QCOMPARE(icon(), online);
    }

    void RemoteConfigurationOpensForOneDevice()
    {
        AddBoth();
        Table().selectAll();
        QVERIFY(!Find(*m_page, "m_pBtnRemoteCfg").isEnabled());
        // Replaces the selection of both rows by a single one, which enables the button.
        Table().setCurrentIndex(Rows().index(0, 0));
        InDialog([](QWidget& dialog) { QCOMPARE(dialog.windowTitle(), "Remote Configuration"); });
        Click(*m_page, "m_pBtnRemoteCfg");
    }

    void SearchNarrowsTheList()
    {
        AddBoth();
        auto& search = Find<QLineEdit>(*m_page, "m_pLineEditSearch");
        search.setText("gate");
        QCOMPARE(Rows().rowCount(), 1);
        // A lone bracket is not a valid regular expression. No device name contains it, so the
        // list must become empty.
        search.setText("[");
        QVERIFY(Find(*m_page, "m_pLabelEmpty").isVisible());
        search.clear();
        QCOMPARE(Rows().rowCount(), 2);
    }

    void OperatorWithoutRightsChangesNothing()
    {
        AddBoth();
        AddAccount("Otto", UserRole::Operator);
        SignIn("Otto");
        m_frame->Refresh();
        for (const char* name : {"m_pBtnAdd", "m_pBtnModify", "m_pBtnDel", "m_pBtnRemoteCfg"})
            QVERIFY2(!Find(*m_page, name).isEnabled(), name);
        // The keys do not pass through the disabled buttons, so they need their own check of the
        // rights.
        Press(Qt::Key_Delete);
        Press(Qt::Key_Return);
        QCOMPARE(Rows().rowCount(), 2);

        SignIn("root");
        m_frame->Refresh();
        QVERIFY(Find(*m_page, "m_pBtnAdd").isEnabled());

        // The right ends while the question is open.
        AddAccount("Olga", UserRole::Operator, {{{Permission::DeviceManagement}}});
        SignIn("Olga");
        SelectFirstRow();
        InDialog([](QWidget& dialog) {
            // Olga could open the question, but has no permission left when it is confirmed. The
            // rights must therefore be checked again after the answer.
            User("Olga").Modify("Olga", "secret", UserRole::Operator, {});
            Confirm(dialog);
        });
        Press(Qt::Key_Delete);
        QCOMPARE(Rows().rowCount(), 2);
    }

    void DeleteKeyRemovesTheSelectedRows()
    {
        AddBoth();
        Table().selectAll();
        AnswerNo();
        Press(Qt::Key_Delete);
        QCOMPARE(Encoders().GetDevices(Device::EncodingDevice).size(), 2);

        // As one change.
        CBaseDBConn database("EncodeDevice");
        // Only the deletion of Yard is refused. Gate could be deleted on its own, so two remaining
        // devices show that its deletion was undone too.
        QVERIFY(database.Execute("CREATE TRIGGER refuse BEFORE DELETE ON Device WHEN OLD.DeviceName = 'Yard' "
                                 "BEGIN SELECT RAISE(ABORT, 'refused'); END"));
        AnswerYes();
        Press(Qt::Key_Delete);
        QVERIFY(TakeNotice().startsWith("The devices were not deleted."));
        QCOMPARE(Encoders().GetDevices(Device::EncodingDevice).size(), 2);
        QVERIFY(database.Execute("DROP TRIGGER refuse"));

        AnswerYes();
        Press(Qt::Key_Delete);
        QTRY_COMPARE(Rows().rowCount(), 0);
        // The parentheses make a list of two equal entries, one for each device. The declined and
        // the failed attempt add none.
        QCOMPARE(TypesOf(TakeOperationLog()), QList<int>(2, OperationLogStruct::RemoveDevice));
    }
};

// Q_OBJECT stands in a .cpp file here, so the moc output has to be included after the class.
SENTREL_CLIENT_TEST_MAIN(DevicePageTest)
#include "DevicePageTest.moc"
