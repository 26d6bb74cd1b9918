/*
 * Works the pages for relays and storage servers, and their dialogs, the way a user does: widgets
 * are found by object name, filled in and clicked. The devices on the other side come from the XML
 * given to StartClient, and Site changes or questions them during a test. A test sets up its
 * dialog handler first, then clicks, then reads the result from the table columns, the notices,
 * the operation log or the sessions that the site counts. Changes by a peer are made on the
 * managers directly, past the page. Logins and reports arrive later, so they are awaited with
 * Settle or QTRY.
 */
#include "api/ItemRole.h"
#include "controller/plugin/PluginManager.h"
#include "fixtures/client/Client.h"
#include "logical/Entity/SMSManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "platform/common/EntityDBConn.h"
#include "platform/findu/Findu.h"
#include "ui/Groups/ModifyCameraDlg.h"
#include "ui/Servers/AddNvrServerDialog.h"
#include "ui/Servers/AddStreamMediaServerDialog.h"
#include "ui/Servers/FinduComebackDlg.h"
#include "ui/Servers/FinduNetinfoDlg.h"
#include "ui/Servers/NVRManage.h"
#include "ui/Servers/SMSConfigDlg.h"
#include "ui/Servers/SMSManage.h"

#include <QAbstractButton>
#include <QLabel>
#include <QLineEdit>
#include <QTreeView>

using namespace fixtures;
using namespace sentrel;

using Entries = QList<std::pair<const char*, QString>>;

// The recorder "Gate", and the storage servers "S1", "S2" ... at 10.0.1.1, 10.0.1.2 ...
static QByteArray SiteWith(int servers)
{
    QString xml = R"(<site user="admin" password="secret" addressServer="10.0.0.5" resetCode="again">
        <device name="Gate" address="10.0.0.1"><camera name="1"/><camera name="2"/><camera name="3"/></device>
        <device name="Yard" address="10.0.0.2"><camera name="1"/></device>)";
    // One arg fills all three marks: the number 2 gives the name S2, the serial number S2 and the
    // address 10.0.1.2.
    for (int number = 1; number <= servers; ++number)
        xml += QString(R"(<device name="S%1" serial="S%1" kind="storage" address="10.0.1.%1"/>)").arg(number);
    return (xml + "</site>").toUtf8();
}

// A page of the given class without a parent, shown at a fixed size as soon as it is made. Page
// depends on the template argument, so its inherited members need "this->" to be found.
template <class Page> struct Shown : Page {
    Shown()
        : Page(nullptr)
    {
        this->resize(790, 600);
        Show(*this);
    }

    QTreeView& Servers() { return Find<QTreeView>(*this, "m_pTableViewNVR"); }
    QTreeView& Found() { return Find<QTreeView>(*this, "m_pTableViewFindu"); }

    void Enter(const char* button, const char* mode, const Entries& entries)
    {
        // Set up before the click, because the dialog opens and closes within it. The handler
        // refers to Enter's arguments, so it must have run before Enter returns. The mode is
        // chosen first, as it decides which fields count; a null mode leaves the dialog as it
        // opened.
        InDialog([&](QWidget& dialog) {
            if (mode)
                Click(dialog, mode);
            for (const auto& [field, text] : entries)
                Type(dialog, field, text);
            Confirm(dialog);
        });
        Click(*this, button);
        Settle();
    }
};

// Reads the top-level rows in the order of the view's own model, so a comparison also checks the
// sorting. Numbers such as check states come out as text: Qt::PartiallyChecked is "1".
static QStringList Column(const QTreeView& view, int column, int role = Qt::DisplayRole)
{
    QStringList texts;
    for (int row = 0; row < view.model()->rowCount(); ++row)
        texts << view.model()->index(row, column).data(role).toString();
    return texts;
}

// The state column has 1 for off and 2 for on as its sort key, so the keys "2", "1" become "on",
// "off". The words contain no digits, so the second replacement cannot touch the result of the
// first.
static QStringList States(const QTreeView& servers)
{
    return Column(servers, 3, ItemRole::SortKey).replaceInStrings("1", "off").replaceInStrings("2", "on");
}

static void Select(QTreeView& view, const QString& text)
{
    view.setCurrentIndex(FindRow(view, text));
}

// Counts what the device itself holds, not what the client believes, so a login that was left
// behind shows up here.
static int Sessions(const QString& device)
{
    return int(Site("state " + device).count("session "));
}

// Goes to the manager and not through the page, as a peer's change does, and waits until open
// pages have taken it in.
static ID AddRelay(const std::string& name, const std::string& address)
{
    const ID id = The<CSMSManager>().AddStreamMediaServer(name, address, 554)->GetID();
    Settle();
    return id;
}

static FoundDeviceStruct Report(int kind, const char* serialNo, unsigned typeCode = 41200)
{
    // The empty braces zero the fields that are not set below, so the report carries a kind, a
    // type code and a serial number and nothing else.
    FoundDeviceStruct report{};
    report.kind = kind;
    report.typeCode = typeCode;
    Findu::SetText(report.serialNo, serialNo);
    return report;
}

// The login that the devices of SiteWith accept. It is a list, so a test can join further fields
// to it with "+".
static const Entries Account = {{"m_pUserNameLEdit", "admin"}, {"m_pPasswordLEdit", "secret"}};

class ServerPagesTest : public QObject {
    Q_OBJECT

private slots:
    void theDialogsRefuseWrongEntries()
    {
        StartClient({.Pages = false});
        // The dialog stays open after a refusal and keeps its fields, so each call types just what
        // changes. An empty result means that the entries were accepted.
        const auto refusal = [](QWidget& dialog, const Entries& entries) {
            for (const auto& [field, text] : entries)
                Type(dialog, field, text);
            Confirm(dialog);
            return TakeTip();
        };
        LDEVICE_LOGIN_INFO info;
        CAddStreamMediaServerDialog relay(nullptr, false, &info);
        Show(relay);
        Screenshot(relay, "add-relay");
        QCOMPARE(refusal(relay, {}), "Nick name cannot be empty.");
        QCOMPARE(refusal(relay, {{"m_pLineEditDevName", "A"}, {"m_pIpLEdit", "a.test"}}), "IP Address not correct.");
        // The complaint has moved on to the port, so the IPv6 address was accepted, while the host
        // name before it was not.
        QCOMPARE(refusal(relay, {{"m_pIpLEdit", "fe80::1"}, {"m_pPortLEdit", ""}}), "Port No. ranges from 1 to 65535.");
        Click(relay, "m_pRadioBtnIPRegion");
        QCOMPARE(refusal(relay, {{"m_pIpLEdit", "10.0.0.10"}}), "IP Address is not correct.");
        QCOMPARE(refusal(relay, {{"m_pEndIpLEdit", "10.0.1.20"}}), "The IP address can not cross section.");
        QCOMPARE(refusal(relay, {{"m_pEndIpLEdit", "10.0.0.9"}}), "the end ip can not smaller than the start ip.");
        QCOMPARE(refusal(relay, {{"m_pEndIpLEdit", "10.0.000.10"}}), "");
        QCOMPARE(info.endAddress, "10.0.0.10");
        QCOMPARE(info.port, 554);

        CAddNvrServerDialog store(nullptr, false, CAddNvrServerDialog::AllModes, &info);
        Show(store);
        Screenshot(store, "add-store");
        const Entries named = {{"m_pLineEditDevName", " A "}, {"m_pIpLEdit", "a.test"}};
        // Here the host name passes, other than in the relay dialog, and the port has a higher
        // lower limit.
        QCOMPARE(refusal(store, named + Entries{{"m_pPortLEdit", "1999"}}), "Port No. ranges from 2000 to 65535.");
        Click(store, "m_pRadioBtnIPServer");
        // The nick name " A " does not count as the device name; a serial number is enough to get
        // on to the next check.
        QCOMPARE(refusal(store, named), "Device Name Or Serial cannot be both empty.");
        QCOMPARE(refusal(store, {{"m_pLineEditSerial", "S1"}}), "User name cannot be empty.");
        QVERIFY(refusal(store, {{"m_pUserNameLEdit", "me"}, {"m_pPasswordLEdit", "'"}}).startsWith("Password cannot"));
        QCOMPARE(refusal(store, {{"m_pPasswordLEdit", " x "}}), "");
        // Spaces around the nick name are cut off, but those of the password belong to it and must
        // stay. The port 1999 from the other mode has not been taken along.
        QCOMPARE(QStringList({info.nickName, info.password}), QStringList({"A", " x "}));
        QCOMPARE(info.port, 7071);
    }

    void relaysAreAddedByRangeAndRemoved()
    {
        StartClient({.Pages = false});
        AddRelay("Old", "10.0.0.10");
        Shown<CSMSManage> page;
        // One relay is there and 16 is the limit, so 15 more fit. The range has 16 addresses and
        // is refused as a whole, not cut short.
        page.Enter("m_pBtnAdd", "m_pRadioBtnIPRegion", {{"m_pIpLEdit", "10.0.0.1"}, {"m_pEndIpLEdit", "10.0.0.16"}});
        QCOMPARE(TakeNotice(),
            "Devices number will achieve maximum.\nThe addresses 10.0.0.1 to 10.0.0.16 were not added: there is room "
            "for only 15 more.");
        page.Enter("m_pBtnAdd", "m_pRadioBtnIPRegion", {{"m_pIpLEdit", "10.0.0.9"}, {"m_pEndIpLEdit", "10.0.0.12"}});
        QCOMPARE(TakeNotices(), QStringList{"10.0.0.10:Another server or device has this address."});
        QCOMPARE(TypesOf(TakeOperationLog()), QList({8, 8, 8}));
        page.Servers().sortByColumn(1, Qt::AscendingOrder);
        QCOMPARE(Column(page.Servers(), 0), QStringList({"10.0.0.9", "Old", "10.0.0.11", "10.0.0.12"}));

        Select(page.Servers(), "Old");
        page.Enter("m_pBtnModify", nullptr, {{"m_pLineEditDevName", "New*"}});
        AnswerNo("delete");
        Click(page, "m_pBtnDel");
        Select(page.Servers(), "10.0.0.11");
        AnswerYes("delete");
        Click(page, "m_pBtnDel");
        Settle();
        QCOMPARE(Column(page.Servers(), 0), QStringList({"10.0.0.9", "New*", "10.0.0.12"}));
        // Row 2 was deleted, and the row before it has become the current one.
        QCOMPARE(page.Servers().currentIndex().row(), 1);
        QCOMPARE(Find<QLabel>(page, "label").text(), "Management device (3)");
        // One entry for the change and one for the confirmed deletion; the declined deletion
        // leaves none.
        QCOMPARE(TypesOf(TakeOperationLog()), QList({9, 10}));
        Screenshot(page, "relays");

        // The star is an ordinary character here and case does not count: "W*" is found in "New*".
        // As a regular expression it would match each row.
        Type(page, "m_pLineEditSearch", "W*");
        QTRY_COMPARE(Column(page.Servers(), 0), QStringList{"New*"});
        Type(page, "m_pLineEditSearch", "nobody");
        QTRY_COMPARE(page.Servers().property("emptyText").toString(), "No row contains \"nobody\".");
    }

    void whatAPeerDoesMovesNoSelection()
    {
        StartClient({.Pages = false});
        AddRelay("B", "10.0.0.2");
        const ID last = AddRelay("C", "10.0.0.3");
        Shown<CSMSManage> page;
        const auto selected = [&] {
            return page.Servers().selectionModel()->selectedRows().value(0).data().toString();
        };
        Select(page.Servers(), "C");
        // "A" is sorted in before the others and moves "C" from row 1 to row 2. The selection has
        // to go with the relay, not stay with the row number.
        AddRelay("A", "10.0.0.1");
        QCOMPARE(Column(page.Servers(), 0), QStringList({"A", "B", "C"}));
        QCOMPARE(selected(), "C");

        InDialog([&](QWidget& question) {
            QVERIFY(WordsOf(question).contains("selected device?\nC"));
            // The peer deletes "C" while the question about it is open. The confirmation must then
            // delete nothing, and above all not a neighbour that is selected in its place.
            The<CSMSManager>().DeleteStreamMediaServer(last);
            Settle();
            Confirm(question);
        });
        Click(page, "m_pBtnDel");
        Settle();
        QCOMPARE(Column(page.Servers(), 0), QStringList({"A", "B"}));
        QCOMPARE(selected(), "");
        QVERIFY(!Find(page, "m_pBtnDel").isEnabled());
        // A server added on the page itself does move the selection: "Aa" is selected, sorted in
        // between "A" and "B".
        page.Enter("m_pBtnAdd", nullptr, {{"m_pLineEditDevName", "Aa"}, {"m_pIpLEdit", "10.0.0.9"}});
        QCOMPARE(selected(), "Aa");
        QCOMPARE(page.Servers().currentIndex().row(), 1);
    }

    void aDialogSavesWhatWasChangedInIt()
    {
        StartClient({.Site = SiteWith(1), .Pages = false});
        AddDevice("S1");
        const auto server = The<CStorageServerManager>().GetStorageServers().front();
        Shown<CNVRManage> page;
        Select(page.Servers(), "S1");
        InDialog([&](QWidget& dialog) {
            // While the dialog is open, a peer changes both the name and the password. The user
            // types a name only, so this name wins, but the dialog must not write back the old
            // password that it was opened with.
            Site("password S1 changed");
            LoginParamStruct login = server->GetLoginParam();
            login.UserPwd = "changed";
            QVERIFY(server->Modify("Peer", login));
            Type(dialog, "m_pLineEditDevName", "Mine");
            Confirm(dialog);
        });
        Click(page, "m_pBtnModify");
        QCOMPARE(QString::fromStdString(server->GetName()), "Mine");
        QCOMPARE(QString::fromStdString(server->GetLoginParam().UserPwd), "changed");

        // It has moved, and nothing else about it has changed.
        page.Enter("m_pBtnModify", nullptr, {{"m_pIpLEdit", "10.0.6.6"}, {"m_pPortLEdit", "8001"}});
        // Compares the whole login, so a user name or password lost with the move would be noticed
        // too.
        QCOMPARE(server->GetLoginParam(), (LoginParamStruct{0, "10.0.6.6", 8001, "admin", "changed", ""}));
    }

    // "Add All" sends its login to each server that it finds, and must not send them a recorder's password.
    void aRecordersPasswordIsNotForAllServersFound()
    {
        StartClient({.Site = SiteWith(2), .Pages = false});
        // The page for recorders is provided by the first manager plug-in.
        QWidget& recorders = *The<CPluginManager>().GetManagerPlugins().front()->GetDeviceFrame()->GetWidget();
        InDialog([](QWidget& dialog) {
            for (const auto& [field, text] : Account + Entries{{"m_pLineEditDevName", "G"}, {"m_pIpLEdit", "10.0.0.1"}})
                Type(dialog, field, text);
            Confirm(dialog);
        });
        Show(recorders);
        Click(recorders, "m_pBtnAdd");
        QCOMPARE(Encoders().GetDevices(Device::EncodingDevice).size(), 1);

        Shown<CNVRManage> page;
        QTRY_COMPARE(page.Found().model()->rowCount(), 2);
        AnswerYes("add all");
        // The login has to be asked for, although the same one was typed for the recorder just now
        // and S1 and S2 would accept it. When the dialog is cancelled, no server is added.
        InDialog<CAddNvrServerDialog>([](QWidget& dialog) { Cancel(dialog); });
        Click(page, "m_pBtnAddAll");
        QCOMPARE(page.Servers().model()->rowCount(), 0);
    }

    void theRightIsAskedWhenTheDeedIsDone()
    {
        StartClient({.Pages = false});
        const ID relay = AddRelay("A", "10.0.0.1");
        CUser& otto = AddAccount(
            "Otto", UserRole::Operator, std::vector{UserPermissionStruct{Permission::StreamMediaServerManagement}});
        SignIn("Otto");
        Shown<CSMSManage> page;
        for (const char* button : {"m_pBtnDel", "m_pBtnModify", "m_pBtnAdd"}) {
            // Given back for each button, because the click has to get as far as the dialog. The
            // right is then withdrawn while the dialog is open, so a check at the click alone
            // would let the change through.
            QVERIFY(otto.SetPermissions({UserPermissionStruct{Permission::StreamMediaServerManagement}}));
            InDialog([&](QWidget& dialog) {
                // The question before a deletion has no such field; the dialogs for adding and
                // modifying have it and need entries that are valid.
                if (auto* name = dialog.findChild<QLineEdit*>("m_pLineEditDevName")) {
                    name->setText("B");
                    Type(dialog, "m_pIpLEdit", "10.0.0.2");
                }
                QVERIFY(otto.SetPermissions({}));
                Confirm(dialog);
            });
            Click(page, button);
            Settle();
            QVERIFY2(TakeNotice().contains("You do not have the right"), button);
            QCOMPARE(Column(page.Servers(), 0), QStringList{"A"});
        }
        // The relay must still be there in the manager, not merely in the table.
        QVERIFY(The<CSMSManager>().FindStreamMediaServer(relay));
    }

    void aRangeNamesTheDoubleAndWhatAPeerLeftNoRoomFor()
    {
        StartClient({.Pages = false});
        AddRelay("Old", "10.0.0.2");
        Shown<CSMSManage> page;
        InDialog<CAddServerDialog>([](CAddServerDialog& dialog) {
            Click(dialog, "m_pRadioBtnIPRegion");
            Type(dialog, "m_pIpLEdit", "10.0.0.1");
            Type(dialog, "m_pEndIpLEdit", "10.0.0.5");
            // At the last moment: the page has no rows of them yet.
            connect(&dialog, &QObject::destroyed, [] {
                for (int host = 1; host <= 13; ++host)
                    The<CSMSManager>().AddStreamMediaServer("Peer", "10.0.9." + std::to_string(host), 554);
            });
            Confirm(dialog);
        });
        Click(page, "m_pBtnAdd");
        Settle();
        QCOMPARE(TakeNotices(),
            QStringList{
                "10.0.0.2:Another server or device has this address.\n"
                "10.0.0.4:No more than 16 servers can be added.\n10.0.0.5:No more than 16 servers can be added."});
        QCOMPARE(Column(page.Servers(), 0).first(2), QStringList({"10.0.0.1", "10.0.0.3"}));
    }

    void relayedCamerasAreSavedAlsoBeneathAGroupThatWent()
    {
        StartClient({.Site = SiteWith(0), .Pages = false});
        const ID yard = ImportDevice("Yard").GetID();
        ImportDevice("Gate");
        const ID relay = AddRelay("A", "10.0.0.8"), other = AddRelay("B", "10.0.0.9");
        const std::vector<ID> cameras = CameraIDs();
        // Asks for the cameras anew at each call, so those that were deleted drop out of the list.
        const auto servers = [&] {
            QList<int> ids;
            for (const ID camera : CameraIDs())
                ids << Groups().FindCamera(camera)->GetSMSID();
            return ids;
        };
        // The cameras stand in the order of import: index 0 is Yard_1, and 1 to 3 are Gate_1 to
        // Gate_3.
        Groups().FindCamera(cameras[1])->SetSMSID(relay);
        Groups().FindCamera(cameras[2])->SetSMSID(other);
        Groups().FindCamera(cameras[3])->SetSMSID(other);
        Shown<CSMSManage> page;
        InDialog<CSMSConfigDlg>([&](QWidget& dialog) {
            auto& tree = Find<QTreeView>(dialog, "m_pCopyTree");
            // The tree shows what belongs to relay "A": Yard is unchecked, and Gate is partly
            // checked because of Gate_1 alone.
            QCOMPARE(Column(tree, 0, Qt::CheckStateRole), QStringList({"0", "1"}));
            tree.expandAll();
            Screenshot(dialog, "relay-cameras");
            tree.model()->setData(FindRow(tree, "Yard_1"), Qt::Checked, Qt::CheckStateRole);
            tree.model()->setData(FindRow(tree, "Gate_1"), Qt::Unchecked, Qt::CheckStateRole);
            tree.model()->setData(FindRow(tree, "Gate_2"), Qt::Checked, Qt::CheckStateRole);
            // Yard goes with its checked camera while the dialog is open. The changes to the
            // cameras of Gate must be saved all the same.
            Groups().DeleteGroup(yard);
            Confirm(dialog);
        });
        Click(page, "m_pBtnRemoteCfg");
        // Gate_1 was unchecked and has no relay, Gate_2 has come over from "B", and Gate_3 was not
        // touched.
        QCOMPARE(servers(), QList<int>({-1, relay, other}));

        AnswerYes("delete");
        Click(page, "m_pBtnDel");
        // Deleting relay "A" must release its camera Gate_2, or that camera would go on naming a
        // relay that no longer exists.
        QCOMPARE(servers(), QList<int>({-1, -1, other}));

        AddAccount(
            "Otto", UserRole::Operator, std::vector{UserPermissionStruct{Permission::CameraConfiguration, cameras[2]}});
        SignIn("Otto");
        Settle();
        page.UpdateButtonState();
        QVERIFY(!Find(page, "m_pBtnDel").isEnabled());
        InDialog<CSMSConfigDlg>([&](QWidget& dialog) {
            auto& tree = Find<QTreeView>(dialog, "m_pCopyTree");
            // Otto has the right to configure Gate_2 alone, so the tree offers him one camera of
            // Gate.
            QCOMPARE(tree.model()->rowCount(FindRow(tree, "Gate")), 1);
            tree.model()->setData(FindRow(tree, "Gate_2"), Qt::Checked, Qt::CheckStateRole);
            Confirm(dialog);
        });
        Click(page, "m_pBtnRemoteCfg");
        // Gate_3 was not in Otto's tree but belongs to the same relay. It must keep it: a camera
        // that is not shown is not an unchecked one.
        QCOMPARE(servers(), QList<int>({-1, other, other}));
    }

    void aRefusedCameraIsNamedAndCanBeSavedAgain()
    {
        StartClient({.Site = SiteWith(0), .Pages = false});
        ImportDevice("Yard");
        const ID relay = AddRelay("A", "10.0.0.8");
        Shown<CSMSManage> page;
        InDialog<CSMSConfigDlg>([&](QWidget& dialog) {
            auto& tree = Find<QTreeView>(dialog, "m_pCopyTree");
            tree.model()->setData(FindRow(tree, "Yard_1"), Qt::Checked, Qt::CheckStateRole);
            // The trigger makes SQLite refuse each update of a camera. The dialog has to name the
            // camera, stay open and still regard it as unsaved, so that the second confirmation
            // writes it once the trigger is gone.
            The<CEntityDBConn>().Execute(
                "CREATE TRIGGER refuse BEFORE UPDATE ON Camera BEGIN SELECT RAISE(ABORT, ''); END");
            Confirm(dialog);
            QVERIFY(TakeNotice().startsWith("Yard_1:") && dialog.isVisible());
            The<CEntityDBConn>().Execute("DROP TRIGGER refuse");
            Confirm(dialog);
        });
        Click(page, "m_pBtnRemoteCfg");
        QCOMPARE(Groups().FindCamera(CameraIDs().front())->GetSMSID(), relay);
    }

    void aCameraDialogOpensTheRelays()
    {
        StartClient({.Pages = false});
        ImportDevice();
        // Switches on the management of relays before the camera dialog is made; its button still
        // waits for the check box.
        Controller().SetEnableDeviceMgr(Device::StreamMediaServer, true);
        CModifyCameraDlg camera(nullptr);
        camera.SetCamera(Groups().FindCamera(CameraIDs().front()));
        Show(camera);
        QVERIFY(!Find(camera, "m_pBtnSMSMgr").isEnabled());
        Click(camera, "m_pCheckBoxUseSMS");
        Screenshot(camera, "camera");
        InDialog([](QWidget& dialog) {
            QVERIFY(dialog.findChild<CSMSManage*>());
            Screenshot(dialog, "camera-relays");
        });
        Click(camera, "m_pBtnSMSMgr");
    }

    void aStorageServerHasOneSessionUntilItGoes()
    {
        StartClient({.Site = SiteWith(3), .Pages = false});
        AddDevice("S1");
        Shown<CNVRManage> page;
        QCOMPARE(States(page.Servers()), QStringList{"on"});
        // The address entered is that of the address server, which finds S2 by its serial number.
        // The table then shows S2's own address, 10.0.1.2.
        page.Enter("m_pBtnAdd", "m_pRadioBtnIPServer",
            Account + Entries{{"m_pLineEditDevName", "Two"}, {"m_pIpLEdit", "10.0.0.5"}, {"m_pLineEditSerial", "S2"}});
        QTRY_COMPARE(States(page.Servers()), QStringList({"on", "on"}));
        QCOMPARE(Column(page.Servers(), 1), QStringList({"10.0.1.1", "10.0.1.2"}));
        QCOMPARE(Sessions("S2"), 1);

        const auto first = The<CStorageServerManager>().GetStorageServers().front();
        const int session = first->GetUserID();
        Select(page.Servers(), "S1");
        // S1 is turned towards the serial number of S2, which is in the list already, so the
        // change is refused.
        page.Enter("m_pBtnModify", "m_pRadioBtnIPServer",
            {{"m_pLineEditDevName", "Double"}, {"m_pIpLEdit", "10.0.0.5"}, {"m_pLineEditSerial", "S2"}});
        QVERIFY(TakeNotice().contains("Modify device failed!"));
        page.Enter("m_pBtnModify", nullptr, {{"m_pLineEditDevName", "One"}});
        // A new name needs no new login, so the session must be the same one.
        QCOMPARE(first->GetUserID(), session);

        // A changed password does need one: the server goes off, and the tool tip tells the
        // reason.
        page.Enter("m_pBtnModify", nullptr, {{"m_pPasswordLEdit", "wrong"}});
        QTRY_VERIFY(Column(page.Servers(), 3, Qt::ToolTipRole).first().contains("password"));
        QCOMPARE(States(page.Servers()), QStringList({"off", "on"}));
        // This column tells whether a found device is among the servers; S3 is not yet.
        QTRY_COMPARE(Column(page.Found(), 5), QStringList({"Yes", "Yes", "No"}));
        Screenshot(page, "stores");
        // The same entry now leads to another device. Its serial number becomes S3, and the
        // session at S1 has to be closed when the one at S3 is open.
        page.Enter("m_pBtnModify", nullptr, Account + Entries{{"m_pIpLEdit", "10.0.1.3"}});
        QTRY_COMPARE(Column(page.Servers(), 2), QStringList({"S3", "S2"}));
        QTRY_COMPARE(QList({Sessions("S1"), Sessions("S3")}), QList({0, 1}));

        page.Servers().selectAll();
        AnswerYes("delete");
        Click(page, "m_pBtnDel");
        QTRY_COMPARE(Sessions("S2") + Sessions("S3"), 0);
        QTRY_COMPARE(Column(page.Found(), 5), QStringList({"No", "No", "No"}));
        // In order: "Two" added, three changes that succeeded (the name, the wrong password, the
        // move to S3) and two deletions. The refused change to S2 is not logged.
        QCOMPARE(TypesOf(TakeOperationLog()), QList({4, 5, 5, 5, 6, 6}));
    }

    void noSessionOutlivesTheClient()
    {
        StartClient({.Site = SiteWith(3), .Pages = false});
        {
            Shown<CNVRManage> page, secondPage; // each asks for a login of its own
            page.Enter("m_pBtnAdd", "m_pRadioBtnIPRegion",
                Account + Entries{{"m_pIpLEdit", "10.0.1.1"}, {"m_pEndIpLEdit", "10.0.1.3"}});
            // Both pages ask for a login to the same three servers, and each server must still
            // have one session and not two.
            QTRY_COMPARE(States(secondPage.Servers()), QStringList({"on", "on", "on"}));
            QCOMPARE(QList({Sessions("S1"), Sessions("S2"), Sessions("S3")}), QList({1, 1, 1}));
        }
        // The pages are gone by now, so the manager has to close the sessions by itself.
        The<CStorageServerManager>().Unload();
        QTRY_COMPARE(Sessions("S1") + Sessions("S2") + Sessions("S3"), 0);
    }

    void foundDevicesAreSelectedWithTheMouse()
    {
        StartClient({.Site = SiteWith(4), .Pages = false});
        Shown<CNVRManage> page;
        QTreeView& found = page.Found();
        QTRY_COMPARE(found.model()->rowCount(), 4);
        const auto click = [&](int row, Qt::MouseButton button, Qt::KeyboardModifiers keys) {
            // Mouse events of an item view are handled by its viewport, and visualRect is in the
            // viewport's coordinates.
            QTest::mouseClick(found.viewport(), button, keys, found.visualRect(found.model()->index(row, 0)).center());
            return found.selectionModel()->selectedRows().size();
        };
        // The counts follow from the rows: row 0 is one; Shift extends it to rows 0 to 2, which is
        // three; Ctrl takes out row 1 and leaves two. A right click on row 0, one of these two,
        // reduces the selection to that row.
        QCOMPARE(click(0, Qt::LeftButton, {}), 1);
        QCOMPARE(click(2, Qt::LeftButton, Qt::ShiftModifier), 3);
        QCOMPARE(click(1, Qt::LeftButton, Qt::ControlModifier), 2);
        QVERIFY(!Find(page, "m_pBtnModifyNet").isEnabled());
        QCOMPARE(click(0, Qt::RightButton, {}), 1);
    }

    // A call on the GUI thread would stand for ten minutes.
    void sixteenSlowServersBlockNothing()
    {
        StartClient({.Site = SiteWith(18), .Pages = false});
        AddDevice("S2");
        // In milliseconds, for each device on the site.
        Site("slow * 600000");
        Shown<CNVRManage> page;
        QTRY_COMPARE(page.Found().model()->rowCount(), 18);
        AnswerYes("add all");
        InDialog<CAddNvrServerDialog>([](QWidget& dialog) {
            Screenshot(dialog, "add-all");
            for (const auto& [field, text] : Account)
                Type(dialog, field, text);
            Confirm(dialog);
        });
        Click(page, "m_pBtnAddAll");
        Settle();
        // S2 is there already, so 15 of the other 17 fit: S1 and S3 to S16. S2 is named as a
        // double, S17 and S18 as too many, in a single notice and while the logins are still
        // running.
        QCOMPARE(TakeNotices(),
            QStringList{
                "10.0.1.2:Another server or device has this address.\n"
                "10.0.1.17:No more than 16 servers can be added.\n10.0.1.18:No more than 16 servers can be added."});
        // No handler is set up, because with 16 servers the page refuses before it opens a dialog.
        Click(page, "m_pBtnAdd");
        QCOMPARE(TakeNotice(), "Devices number already achieved maximum.");

        // Changing and deleting servers must not wait for the logins that are still under way.
        Select(page.Servers(), "S2");
        page.Enter("m_pBtnModify", nullptr, {{"m_pPasswordLEdit", "other"}});
        page.Servers().selectAll();
        AnswerYes("delete");
        Click(page, "m_pBtnDel");
        Settle();
        QCOMPARE(page.Servers().model()->rowCount(), 0);
        Site("offline *");
    }

    void foundDevicesFollowTheReports()
    {
        StartClient({.Site = SiteWith(2), .Pages = false});
        // Held by a pointer so that the test can destroy the page while reports may still be
        // coming.
        auto page = std::make_unique<Shown<CNVRManage>>();
        const auto tell = [&](const FoundDeviceStruct& report) {
            CNVRManage::OnlineDeviceCallBack(&report, static_cast<CNVRManage*>(page.get()));
        };
        const auto serials = [&] {
            // The callback passes a report on as an event for the page, so pending events are
            // delivered before the table is read.
            QCoreApplication::sendPostedEvents(page.get());
            return Column(page->Found(), 3);
        };
        for (int round = 0; round < 3; ++round) {
            QTRY_COMPARE(serials(), QStringList({"S1", "S2"}));
            // This report is still on its way when the page is hidden. It must not turn up in the
            // emptied table, nor in the one that fills again after show.
            tell(Report(1, "Late"));
            page->hide();
            QCOMPARE(serials(), QStringList());
            page->show();
        }
        QTRY_COMPARE(serials(), QStringList({"S1", "S2"}));

        // None of these may add a row: four have other kinds, one repeats the known S1, two have
        // type codes that are not listed here, and the last is empty.
        for (const auto& report : {Report(0, "A"), Report(5, "A"), Report(2, "A"), Report(3, "A"), Report(1, "S1"),
                 Report(1, "A", 41208), Report(1, "A", 40703), FoundDeviceStruct{}})
            tell(report);
        QCOMPARE(serials(), QStringList({"S1", "S2"}));
        FoundDeviceStruct garbled;
        // Leaves no text field with a terminating zero. Each text has to end with its field, at 48
        // characters for the serial number and 16 for the address. The kind and the code are then
        // set to accepted values, or the report would be dropped unread.
        std::memset(&garbled, 'x', sizeof(garbled));
        garbled.kind = 1;
        garbled.typeCode = 41207;
        tell(garbled);
        QCOMPARE(serials().last(), QString(48, 'x'));
        QCOMPARE(Column(page->Found(), 0).last(), QString(16, 'x'));

        // Another page that goes takes nothing from this one.
        Shown<CNVRManage>().Found();
        Site("offline S1");
        QTRY_VERIFY(!serials().contains("S1"));
        // The page goes straight after the inquiry, so the answers find no page to go to.
        FINDU_SendInquiry();
        page.reset();
    }

    void aFoundDeviceIsChangedAndAdded()
    {
        StartClient({.Site = SiteWith(3), .Pages = false});
        Shown<CNVRManage> page;
        QTRY_COMPARE(page.Found().model()->rowCount(), 3);
        Select(page.Found(), "10.0.1.2");
        // No password is entered here, so the device refuses the change.
        page.Enter("m_pBtnModifyNet", nullptr, {{"m_pLineEditIpAddr", "10.0.1.9"}});
        QCOMPARE(TakeNotice(), "Modify network parameter failed!");
        InDialog<CFinduNetinfoDlg>([&](QWidget& dialog) {
            Screenshot(dialog, "network");
            Site("offline S1");
            QTRY_COMPARE(page.Found().model()->rowCount(), 2);
            // This address has 19 characters; the field takes 15, the length of 255.255.255.255.
            Type(dialog, "m_pLineEditIpAddr", "2001:db8::1234:5678");
            Confirm(dialog);
            QVERIFY(TakeTip().contains("15 characters"));
            Type(dialog, "m_pLineEditIpAddr", "10.0.1.9");
            Type(dialog, "m_pLineEditPort", "2000");
            Type(dialog, "m_pLineEditPassword_2", "secret");
            Confirm(dialog);
        });
        Click(page, "m_pBtnModifyNet");
        QCOMPARE(TakeNotice(), "Modify network parameter succeed.");
        QCOMPARE(Column(page.Found(), 0), QStringList({"10.0.1.3", "10.0.1.9"}));

        Select(page.Found(), "10.0.1.9");
        // S1 comes and goes in the row above, so the selected device changes its row twice and
        // must stay selected.
        for (const auto& [command, rows] : {std::pair("online S1", 3), std::pair("offline S1", 2)}) {
            Site(command);
            QTRY_COMPARE(page.Found().model()->rowCount(), rows);
            const QModelIndexList selected = page.Found().selectionModel()->selectedRows();
            QCOMPARE(selected.value(0).data().toString(), "10.0.1.9");
        }
        Site("password S2 forgotten");
        // "again" is the reset code from SiteWith.
        page.Enter("m_pBtnComeback", nullptr, {{"m_pLineEditPasswordComeback", "again"}});
        QCOMPARE(TakeNotice(), "Restore default password succeed.");
        page.Enter("m_pBtnAddToClient", nullptr, Account + Entries{{"m_pLineEditDevName", "Two"}});
        QTRY_COMPARE(Column(page.Found(), 5), QStringList({"No", "Yes"}));

        Select(page.Found(), "10.0.1.3");
        InDialog<CFinduComebackDlg>([&](QWidget& dialog) {
            Screenshot(dialog, "comeback");
            QVERIFY(WordsOf(dialog).contains("10.0.1.3"));
            // S3 leaves while its dialog is open and S2 is the one row left. S2 would accept the
            // same code, so a success here would mean that the wrong device was reset.
            Site("offline S3");
            QTRY_COMPARE(page.Found().model()->rowCount(), 1);
            Type(dialog, "m_pLineEditPasswordComeback", "again");
            Confirm(dialog);
        });
        Click(page, "m_pBtnComeback");
        QCOMPARE(TakeNotice(), "Restore default password failed!");
    }

    void anotherUserGetsNeitherRightsNorPassword()
    {
        StartClient({.Site = SiteWith(1)});
        Controller().SetEnableDeviceMgr(Device::StorageServer, true);
        // Makes the dialog without showing it and reads the password that it would offer to the
        // user who is signed in.
        const auto offered = [] {
            LDEVICE_LOGIN_INFO info;
            const CAddNvrServerDialog dialog(nullptr, false, CAddNvrServerDialog::AllModes, &info);
            return Find<QLineEdit>(dialog, "m_pPasswordLEdit").text();
        };
        Shown<CNVRManage> page;
        QTRY_COMPARE(page.Found().model()->rowCount(), 1);
        Select(page.Found(), "10.0.1.1");
        page.Enter("m_pBtnAddToClient", nullptr, Account + Entries{{"m_pLineEditDevName", "One"}});
        QCOMPARE(offered(), "secret");

        // The empty list gives Otto no right at all.
        AddAccount("Otto", UserRole::Operator, std::vector<UserPermissionStruct>());
        SignIn("Otto");
        QCOMPARE(offered(), "");
        Show(page);
        QTRY_COMPARE(page.Found().model()->rowCount(), 1);
        Select(page.Found(), "10.0.1.1");
        page.UpdateButtonState();
        for (const char* button : {"m_pBtnModifyNet", "m_pBtnComeback", "m_pBtnAddToClient", "m_pBtnModify"}) {
            QVERIFY2(!Find(page, button).isEnabled(), button);
            // A disabled button ignores a click, so the signal is emitted directly. The slot
            // behind it has to check the right itself and tell the refusal.
            emit Find<QAbstractButton>(page, button).clicked();
            QVERIFY2(!TakeNotice().isEmpty(), button);
        }
        // A double click reaches the same kind of action without a button, so it needs the check
        // too.
        emit page.Found().doubleClicked(page.Found().currentIndex());
        QVERIFY(!TakeNotice().isEmpty());

        // The page within the main window must follow each sign-in by itself; UpdateButtonState is
        // not called for it here.
        const QWidget& builtIn = *ShowPage("ResourceManagement").findChild<CNVRManage*>();
        QVERIFY(!Find(builtIn, "m_pBtnAdd").isEnabled());
        SignIn("root");
        QVERIFY(Find(builtIn, "m_pBtnAdd").isEnabled());
    }
};

SENTREL_CLIENT_TEST_MAIN(ServerPagesTest)
#include "ServerPagesTest.moc"
