/*
 * Tests the accounts, their roles and their rights on cameras and devices, from the account page
 * and its dialogs down to what is stored. The client, accounts and one imported device are set up
 * once; each slot then brings its accounts into the state it needs, works the page or a dialog by
 * clicks, keys or direct calls, and compares the rights with those it expects. Handlers for modal
 * dialogs are handed to InDialog before the call that opens the dialog. Settle stands between a
 * change to devices or cameras and the check of its effect on rights.
 */
#include "fixtures/client/Client.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"
#include "platform/modexa/InformationMgr.h"
#include "platform/modexa/models/CascadeServerManagerModel.h"
#include "platform/modexa/models/EncodeDeviceMgrModel.h"
#include "platform/modexa/models/GroupManagerModel.h"
#include "ui/SharedLists/DeviceManager.h"
#include "ui/SharedLists/GroupMgr.h"
#include "ui/UserManage/UserConfigDlg.h"
#include "ui/UserManage/UserLoginDialog.h"
#include "ui/UserManage/UserManagement.h"

#include <QClipboard>
#include <QComboBox>
#include <QHeaderView>
#include <QLineEdit>
#include <QPushButton>
#include <QSignalSpy>
#include <QTranslator>
#include <QTreeView>

using namespace fixtures;
using sentrel::UserPermissionStruct;
namespace Device = sentrel::Device;
namespace Permission = sentrel::Permission;
namespace UserRole = sentrel::UserRole;

namespace {

// Rights of an account as "kind on id", sorted.
QStringList RightsOf(const std::string& name)
{
    // The order is that of text, not of numbers: "200 on -1" comes before "3 on 5". Lists written
    // out in the tests must follow it.
    QStringList rights;
    for (const UserPermissionStruct& right : User(name).GetPermissions())
        rights << QString("%1 on %2").arg(right.PermissionType).arg(right.IParam);
    rights.sort();
    return rights;
}

// The default id of -1 fits rights that hang on no camera or device, such as sending e-mail. The
// text built here must have the same form as in RightsOf, or nothing would match.
bool Holds(const std::string& name, Permission::Type kind, int id = -1)
{
    return RightsOf(name).contains(QString("%1 on %2").arg(kind).arg(id));
}

// Works through the keyboard: the row becomes current and Space toggles its box. In the tree of
// kinds this also changes whose cameras the other tree shows, so a click there decides what a
// later click on a camera means.
void ClickBox(QTreeView& tree, const QString& text)
{
    const QModelIndex row = FindRow(tree, text);
    tree.scrollTo(row);
    tree.setCurrentIndex(row);
    QTest::keyClick(&tree, Qt::Key_Space);
}

Qt::CheckState BoxOf(const QTreeView& tree, const QString& text)
{
    return FindRow(tree, text).data(Qt::CheckStateRole).value<Qt::CheckState>();
}

// Toggles all kinds through the box in the header. The box is hit by position, 14 pixels from the
// left and halfway down, so a new header layout can make the click miss.
void ClickAll(const QTreeView& kinds)
{
    QTest::mouseClick(kinds.header()->viewport(), Qt::LeftButton, {}, QPoint(14, kinds.header()->height() / 2));
}

// A language with one word for two rights.
class PoorTranslator : public QTranslator {
    // A QTranslator that has loaded no file counts as empty. This one answers from code, so it has
    // to say that it is not.
    bool isEmpty() const override { return false; }
    QString translate(const char*, const char* text, const char*, int) const override
    {
        // A null string means "no translation here", and Qt goes on to the next translator or the
        // source text. Only "Record" is changed, so two kinds read "Preview".
        return text == QLatin1String("Record") ? "Preview" : QString();
    }
};

} // namespace

// Slots run in the order of their declaration and share the page and the camera list. Many rename,
// demote or delete the same accounts, yet each one counts on finding the accounts of initTestCase
// at its start.
class AccountsTest : public QObject {
    Q_OBJECT

    CUserManagement* m_page = nullptr;
    // Read once, after "Gate" has been imported. Index 0 is the camera shown as "Gate_1", and
    // there are eight in all.
    std::vector<sentrel::ID> m_cameras;

    // The child is found by its object name and dereferenced at once, so renaming the widget
    // breaks the tests here and not at compile time.
    QTreeView& UserList() { return *m_page->findChild<QTreeView*>("m_pUserTreeView"); }
    // Account names stand in column 1, which is why searches in this list pass a 1.
    void Select(const QString& name) { UserList().setCurrentIndex(FindRow(UserList(), name, 1)); }

private slots:
    // Qt Test calls this once, before the first test. The accounts are added before the device, so
    // that the administrators exist already when something new appears and must be given rights on
    // it.
    void initTestCase()
    {
        StartClient();
        for (const char* name : {"Anna", "Arne"})
            AddAccount(name, UserRole::Administrator);
        for (const char* name : {"Otto", "Olga"})
            AddAccount(name, UserRole::Operator);
        ImportDevice("Gate");
        m_cameras = CameraIDs();
        m_page = &ShowPage<CUserManagement>("AccountManagement");
    }

    void administratorsMayUseWhatIsNew()
    {
        QVERIFY(Holds("Anna", Permission::DeviceParameterConfiguration,
            Encoders().GetDevices(Device::EncodingDevice)[0]->GetID()));
        // 8 * 12 + 2 makes 98: twelve for each of the eight cameras, and two more. Operators
        // receive nothing on their own.
        QCOMPARE(RightsOf("Anna").size(), 2 + 8 * 12);
        QCOMPARE(RightsOf("Otto"), QStringList());
    }

    // When a plug-in lists its devices in another order, the model removes a row and inserts it again.
    void nobodyLosesARightWhenAPluginReordersItsDevices()
    {
        // One device stands at the top level and the other is a subsystem inside "Centre". They
        // are listed by different models, so both models are reordered below.
        const sentrel::IAbstractDevice& gate = *Encoders().GetDevices(Device::EncodingDevice)[0];
        const sentrel::IAbstractDevice& board = *AddDevice("Centre").GetEncodeSubsystems()[0];
        Settle();
        User("Otto").SetPermissions({{Permission::Broadcast, gate.GetID(), Device::EncodingDevice, gate.GetPID()},
            {Permission::Broadcast, board.GetID(), Device::EncodeSubsystem, board.GetPID()}});
        // Anna is an administrator with nothing left. If a row that comes back were taken for a
        // new device, she would be given rights on it, and the last check would fail.
        User("Anna").SetPermissions({});
        // The row returns to the place it came from. What counts is the pair of signals, a removal
        // followed by an insertion, which must look neither like a deleted device nor like a new
        // one.
        const auto reorder = [](QStandardItemModel& devices) { devices.insertRow(0, devices.takeRow(0)); };
        reorder(*Controller().GetEncoderMgrModel());
        reorder(*Controller().GetMatrixMgrModel());
        Settle();
        QVERIFY(Holds("Otto", Permission::Broadcast, gate.GetID()));
        QVERIFY(Holds("Otto", Permission::Broadcast, board.GetID()));
        QCOMPARE(RightsOf("Anna"), QStringList());
    }

    // Who sees whom, and what may be done: m = modify, r = remove.
    void whoMayDoWhatToWhom_data()
    {
        // The tag of each row is also the name of the account that signs in. Anna and Arne are
        // both administrators and differ only in the right to manage users.
        QTest::addColumn<QString>("expected");
        QTest::newRow("root") << "root m, Anna mr, Arne mr, Otto mr, Olga mr, add";
        QTest::newRow("Anna") << "Anna m, Otto mr, Olga mr, add";
        QTest::newRow("Arne") << "Arne m, Otto , Olga , "; // without the right to manage users
        QTest::newRow("Otto") << "Otto m, ";
    }

    // Selects each visible account in turn and writes down which buttons are enabled. An account
    // that may be neither modified nor removed leaves only its name and a space, so Otto in Arne's
    // list becomes "Otto , ".
    void whoMayDoWhatToWhom()
    {
        QFETCH(const QString, expected);
        User("Anna").SetPermissions({{Permission::UserManagement, -1, -1, {}}});
        SignIn(QTest::currentDataTag());
        QString found;
        for (int row = 0; row < UserList().model()->rowCount(); ++row) {
            const QString name = UserList().model()->index(row, 1).data().toString();
            Select(name);
            found += name + ' ';
            found += m_page->findChild<QPushButton*>("pModifyBtn")->isEnabled() ? "m" : "";
            found += m_page->findChild<QPushButton*>("pRemoveBtn")->isEnabled() ? "r" : "";
            found += ", ";
        }
        found += m_page->findChild<QPushButton*>("pAddBtn")->isEnabled() ? "add" : "";
        QCOMPARE(found, expected);
    }

    // Calls the slots directly, past the buttons that are disabled for Arne. The check must
    // therefore sit in the operations as well, and each of them must give its own notice.
    void theOperationItselfRefuses()
    {
        SignIn("Arne");
        Select("Otto");
        for (const auto operation :
            {&CUserManagement::OnAddUser, &CUserManagement::OnModifyUser, &CUserManagement::OnRemoveUser}) {
            (m_page->*operation)();
            QCOMPARE(TakeNotice(), "You do not have the right to do this.");
        }
        QVERIFY(Users().GetUserByName("Otto"));
    }

    // The current row and the selected row can differ. NoUpdate moves the current row to Olga and
    // leaves Otto selected, and the dialog must open for Otto.
    void theSelectedAccountIsModified()
    {
        Select("Otto");
        // As after two clicks on Olga with the control key.
        UserList().selectionModel()->setCurrentIndex(FindRow(UserList(), "Olga", 1), QItemSelectionModel::NoUpdate);
        InDialog([](QWidget& dialog) { QCOMPARE(Find<QLineEdit>(dialog, "pUserName").text(), "Otto"); });
        m_page->OnModifyUser();
    }

    void aNewOperatorGetsTheChosenRights()
    {
        // A null account means that a new one is created. The dialog starts with the role of
        // administrator and that role's ticks.
        CUserConfigDlg dialog(nullptr, m_page);
        Show(dialog);
        auto& kinds = *dialog.findChild<QTreeView*>("m_pLeftTreeView");
        auto& cameras = *dialog.findChild<QTreeView*>("m_pRightTreeView");
        auto* role = dialog.findChild<QComboBox*>("pUserType");
        QCOMPARE(BoxOf(kinds, "Preview"), Qt::Checked); // an administrator's default
        // Clicks with the mouse, unlike ClickBox, because a click on the box must do two things at
        // once: toggle it and make its row current.
        QTest::mouseClick(kinds.viewport(), Qt::LeftButton, {},
            kinds.visualRect(FindRow(kinds, "Record")).topLeft() + QPoint(12, 12)); // its box
        QCOMPARE(BoxOf(kinds, "Record"), Qt::Unchecked);
        QCOMPARE(kinds.currentIndex().data().toString(), "Record"); // whose cameras are shown
        // Choosing another role replaces the ticks made so far with the defaults of that role, and
        // kinds an operator is not offered lose their row.
        role->setCurrentIndex(role->findText("Operator"));
        QCOMPARE(BoxOf(kinds, "Preview"), Qt::Unchecked);
        QVERIFY(!FindRow(kinds, "User Management").isValid());

        // Ticking a kind gives it on all cameras, so the group is fully ticked. Taking "Gate_1"
        // away leaves seven of eight and a partial tick.
        ClickBox(kinds, "Preview");
        QCOMPARE(BoxOf(cameras, "Gate"), Qt::Checked);
        ClickBox(cameras, "Gate_1");
        QCOMPARE(BoxOf(cameras, "Gate"), Qt::PartiallyChecked);
        ClickBox(kinds, "Record");
        ClickBox(cameras, "Gate"); // the last camera takes the kind's tick along
        QCOMPARE(BoxOf(kinds, "Record"), Qt::Unchecked);

        const struct {
            const char *Field, *Text, *Error;
        } steps[] = {
            {"pPassword", "", "User name cannot be empty."},
            {"pUserName", "Otto", "Password cannot be empty."},
            {"pPassword", "x", "The password you typed do not match."},
            {"pVerifyPassword", "x", "This user name already exist."},
        };
        // The fields fill up step by step, so each save gets one check further: name, password,
        // repeated password, then a name already in use. In the first step both name and password
        // are empty, and the name is reported first.
        for (const auto& step : steps) {
            Type(dialog, step.Field, step.Text);
            dialog.OnSaveBtnClicked();
            QCOMPARE(TakeTip(), step.Error);
        }
        Type(dialog, "pUserName", "Oskar");
        QTest::keyClick(dialog.findChild<QWidget*>("pUserName"), Qt::Key_Return);
        QCOMPARE(dialog.result(), int(QDialog::Accepted));
        QCOMPARE(User("Oskar").GetRole(), int(UserRole::Operator));
        // Preview on eight cameras without the first makes 7. Record was ticked and fully taken
        // back, so it adds nothing.
        QCOMPARE(RightsOf("Oskar").size(), 7);
        QVERIFY(!Holds("Oskar", Permission::Preview, m_cameras[0]));
        QVERIFY(Holds("Oskar", Permission::Preview, m_cameras[1]));
    }

    void aNameThatIsTypedAtOnceChangesNoRole()
    {
        const QStringList rights = RightsOf("Otto");
        CUserConfigDlg dialog(&User("Otto"), m_page);
        Show(dialog);
        // Without an active window there may be no focus widget to type into.
        QVERIFY(QTest::qWaitForWindowActive(&dialog));
        // The keys go wherever the focus is when the dialog opens. If that were the role box, an
        // "A" could pick "Administrator". The result "Ada", and not "OttoAda", also shows that the
        // old name was selected.
        QTest::keyClicks(QApplication::focusWidget(), "Ada");
        QCOMPARE(dialog.findChild<QLineEdit*>("pUserName")->text(), "Ada");
        auto* role = dialog.findChild<QComboBox*>("pUserType");
        // Going to the other role and back must give the account its own rights again, not the
        // defaults of an operator.
        for (const char* choice : {"Administrator", "Operator"})
            role->setCurrentIndex(role->findText(choice));
        dialog.OnSaveBtnClicked();
        QCOMPARE(User("Ada").GetRole(), int(UserRole::Operator));
        QCOMPARE(RightsOf("Ada"), rights);
    }

    void nobodyGivesMoreThanTheyHold()
    {
        // Anna may pass on only what she holds: Send Email, and Preview on the first camera. Otto
        // holds Preview on the second, which is beyond her reach.
        User("Anna").SetPermissions({{Permission::UserManagement, -1, -1, {}}, {Permission::SendEmail, -1, -1, {}},
            {Permission::Preview, m_cameras[0], -1, {}}});
        SignIn("Anna");
        User("Otto").SetPermissions({{Permission::Preview, m_cameras[1], -1, {}}});
        CUserConfigDlg dialog(&User("Otto"), m_page);
        Show(dialog);
        auto& kinds = *dialog.findChild<QTreeView*>("m_pLeftTreeView");
        QVERIFY(!FindRow(kinds, "Record").flags().testFlag(Qt::ItemIsUserCheckable));
        ClickBox(kinds, "Send Email");
        // Otto lacks the first camera, the only one Anna could take from him. His Preview on the
        // second stays, and so does the tick.
        ClickBox(kinds, "Preview"); // takes what Anna could give: nothing
        QCOMPARE(BoxOf(kinds, "Preview"), Qt::Checked);
        QVERIFY(!dialog.findChild<QWidget*>("pUserType")->isEnabled());
        dialog.OnSaveBtnClicked();
        // Preview is kind 1 and Send Email is kind 200. The second camera has survived, and only
        // Send Email is new.
        QCOMPARE(RightsOf("Otto"), QStringList({QString("1 on %1").arg(int(m_cameras[1])), "200 on -1"}));
    }

    void onesOwnAccountHasANewPasswordButNoNewRights()
    {
        SignIn("Otto");
        const QStringList rights = RightsOf("Otto");
        CUserConfigDlg dialog(&User("Otto"), m_page);
        Show(dialog);
        QVERIFY(!dialog.findChild<QWidget*>("pUserName")->isEnabled());
        QVERIFY(!dialog.GetConfirmBtn()->isVisible());
        // This click must have no effect, which the comparison of rights at the end proves.
        ClickBox(*dialog.findChild<QTreeView*>("m_pLeftTreeView"), "Record");

        // The stored password stands in the field, but does not come out of it.
        auto* password = dialog.findChild<QLineEdit*>("pPassword");
        // A known text is put on the clipboard first, so that a copy or cut that got through would
        // show as a change.
        QApplication::clipboard()->setText("before");
        password->selectAll();
        QTest::keySequence(password, QKeySequence::Copy);
        QTest::keySequence(password, QKeySequence::Cut);
        QCOMPARE(QApplication::clipboard()->text(), "before");
        QCOMPARE(password->contextMenuPolicy(), Qt::NoContextMenu);

        for (const char* field : {"pPassword", "pVerifyPassword"})
            Type(dialog, field, "new");
        dialog.OnSaveBtnClicked();
        QCOMPARE(User("Otto").GetPassword(), "new");
        QCOMPARE(RightsOf("Otto"), rights);
    }

    void aDemotedAdministratorStaysDemoted()
    {
        SignIn("Anna");
        CUserConfigDlg dialog(&User("Anna"), m_page);
        Show(dialog);
        // The dialog was opened while Anna was still an administrator. Saving the password must
        // not write back the old name and role it was opened with.
        QVERIFY(User("Anna").ModifyBasicInfo("Annie", "secret", UserRole::Operator)); // as a peer does
        for (const char* field : {"pPassword", "pVerifyPassword"})
            Type(dialog, field, "another");
        dialog.OnSaveBtnClicked();
        // She is reached as the current user, since her name has changed under the open dialog.
        const sentrel::CUser& anna = *Users().GetCurrentUser();
        QCOMPARE(anna.GetRole(), int(UserRole::Operator));
        QCOMPARE(anna.GetName(), "Annie");
        QCOMPARE(anna.GetPassword(), "another");
    }

    // Meanwhile a peer has changed the rest.
    void theDialogSavesWhatWasChangedInIt()
    {
        const auto onCamera = [this](int camera) {
            return UserPermissionStruct{1, m_cameras[std::size_t(camera)], -1, {}};
        };
        sentrel::CUser& otto = User("Otto");
        otto.SetPermissions({onCamera(0), onCamera(1)});
        CUserConfigDlg dialog(&otto, m_page);
        Show(dialog);
        // The camera has to be clicked first, while the cameras of Preview are shown. The click on
        // "Send Email" makes another kind current.
        ClickBox(Find<QTreeView>(dialog, "m_pRightTreeView"), "Gate_1");
        ClickBox(Find<QTreeView>(dialog, "m_pLeftTreeView"), "Send Email");
        QVERIFY(otto.Modify("Otto", "changed", UserRole::Operator, {onCamera(0), onCamera(2)}));
        Type(dialog, "pUserName", "Ottokar");
        dialog.OnSaveBtnClicked();
        QCOMPARE(otto.GetName(), "Ottokar");
        QCOMPARE(otto.GetPassword(), "changed");
        // Only the differences made in the dialog are applied to what is stored now. It opened
        // with cameras 0 and 1, took 0 away and added kind 200. The peer left 0 and 2, so 2 and
        // 200 remain, and camera 1 does not come back.
        QCOMPARE(otto.GetPermissions(), (std::vector<UserPermissionStruct>{onCamera(2), {200, -1, -1, {}}}));
    }

    void whatAnAccountHoldsCanBeTaken()
    {
        // Gives an operator rights that the dialog would not normally offer or could not show:
        // User Management, and Preview on a camera id that is not in the list. What is held must
        // still be removable.
        User("Anna").Modify("Anna", "secret", UserRole::Operator,
            {{Permission::UserManagement, -1, -1, {}}, {Permission::DecoderManagement, -1, -1, {}},
                {Permission::Preview, 9999, -1, {}}});
        CUserConfigDlg dialog(&User("Anna"), m_page);
        Show(dialog);
        const auto& kinds = Find<QTreeView>(dialog, "m_pLeftTreeView");
        QCOMPARE(BoxOf(kinds, "User Management"), Qt::Checked);
        QVERIFY(!FindRow(kinds, "Close Software").isValid());
        // With only some kinds ticked, the first click ticks them all and the second clears them
        // all. That must also reach the right on camera 9999, which has no row of its own.
        ClickAll(kinds);
        ClickAll(kinds);
        dialog.OnSaveBtnClicked();
        QCOMPARE(RightsOf("Anna"), QStringList());

        const CUserConfigDlg own(&User("root"), m_page); // he holds also what no device type needs, and sees none of it
        QVERIFY(!FindRow(Find<QTreeView>(own, "m_pLeftTreeView"), "Decoder Management").isValid());
    }

    void aGroupsBoxCountsAllItsCameras()
    {
        User("Anna").SetPermissions({{Permission::UserManagement, -1, -1, {}},
            {Permission::Preview, m_cameras[0], -1, {}}, {Permission::Record, m_cameras[0], -1, {}}});
        User("Otto").SetPermissions({{Permission::Preview, m_cameras[1], -1, {}}});
        SignIn("Anna");
        CUserConfigDlg dialog(&User("Otto"), m_page);
        Show(dialog);
        auto& kinds = Find<QTreeView>(dialog, "m_pLeftTreeView");
        auto& cameras = Find<QTreeView>(dialog, "m_pRightTreeView");
        // Anna can give and take one camera of the eight, and Otto holds another.
        for (const char* clicked : {"Gate", "Gate_1"}) {
            // "Gate" and "Gate_1" do the same here, since only one camera can be changed. Ticked,
            // Otto has two of eight, and unticked one of eight, so the group is partial both
            // times.
            for (const Qt::CheckState state : {Qt::Checked, Qt::Unchecked}) {
                ClickBox(cameras, clicked);
                QCOMPARE(BoxOf(cameras, "Gate_1"), state);
                QCOMPARE(BoxOf(cameras, "Gate"), Qt::PartiallyChecked);
            }
        }
        // Otto holds no Record at all. One click gives one of eight, a partial tick, and the next
        // takes it back to none.
        kinds.setCurrentIndex(FindRow(kinds, "Record"));
        ClickBox(cameras, "Gate");
        QCOMPARE(BoxOf(cameras, "Gate"), Qt::PartiallyChecked);
        ClickBox(cameras, "Gate");
        QCOMPARE(BoxOf(cameras, "Gate"), Qt::Unchecked);
    }

    void allLeavesDisabledRowsAlone()
    {
        // With the group gone there are no cameras left, so kinds that need one are disabled.
        QVERIFY(Groups().DeleteGroup(Groups().GetGroups()[0]->GetID()));
        Settle();
        CUserConfigDlg dialog(nullptr, m_page);
        Show(dialog);
        const auto& kinds = Find<QTreeView>(dialog, "m_pLeftTreeView");
        QVERIFY(!FindRow(kinds, "Preview").flags().testFlag(Qt::ItemIsEnabled)); // there is no camera
        // A new account starts with everything ticked, so the first click on the header clears and
        // the second ticks again. The disabled Preview keeps its tick both times.
        for (const Qt::CheckState state : {Qt::Unchecked, Qt::Checked}) {
            ClickAll(kinds);
            QCOMPARE(BoxOf(kinds, "Send Email"), state);
            QCOMPARE(BoxOf(kinds, "Preview"), Qt::Checked);
        }
    }

    void rightsThatCanOnlyBeReadAreDisabled()
    {
        User("Otto").SetPermissions({{Permission::Record, m_cameras[0], -1, {}}});
        SignIn("Otto");
        CUserConfigDlg dialog(&User("Otto"), m_page);
        Show(dialog);
        const auto& kinds = Find<QTreeView>(dialog, "m_pLeftTreeView");
        const auto& cameras = Find<QTreeView>(dialog, "m_pRightTreeView");
        // A disabled row must still let its cameras be looked at. Otto holds Record and no
        // Preview, so the tick on "Gate_1" shows that the cameras are those of Record.
        QTest::mouseClick(kinds.viewport(), Qt::LeftButton, {}, kinds.visualRect(FindRow(kinds, "Record")).center());
        Screenshot(dialog, "own account");
        QCOMPARE(BoxOf(cameras, "Gate_1"), Qt::Checked);
        for (const QModelIndex& row : {FindRow(kinds, "Record"), FindRow(cameras, "Gate"), FindRow(cameras, "Gate_1")})
            QVERIFY(!row.flags().testFlag(Qt::ItemIsEnabled));
    }

    void aRightIsKnownByItsNumber()
    {
        PoorTranslator language;
        // Must come before the dialog is built, so that the kinds get their texts from this
        // translator.
        QCoreApplication::installTranslator(&language);
        CUserConfigDlg dialog(&User("Otto"), m_page);
        QAbstractItemModel& kinds = *Find<QTreeView>(dialog, "m_pLeftTreeView").model();
        // The -1 asks for every match, not just the first. Record stands below Preview, so it is
        // the last of the two.
        const QModelIndexList alike = kinds.match(kinds.index(0, 0), Qt::DisplayRole, "Preview", -1);
        QCOMPARE(alike.size(), 2);
        kinds.setData(alike.last(), Qt::Checked, Qt::CheckStateRole);
        dialog.OnSaveBtnClicked();
        QVERIFY(Holds("Otto", Permission::Record, m_cameras[0]));
        QVERIFY(!Holds("Otto", Permission::Preview, m_cameras[0]));
    }

    void aNewAccountIsLoggedAndSelected()
    {
        InDialog([](QWidget& dialog) {
            Type(dialog, "pUserName", "Alma");
            for (const char* field : {"pPassword", "pVerifyPassword"})
                Type(dialog, field, "secret");
            QTest::keyClick(&dialog, Qt::Key_Return);
        });
        Click(*m_page, "pAddBtn");
        Settle();
        Screenshot(*m_page->window(), "accounts");
        QCOMPARE(UserList().currentIndex().row(), FindRow(UserList(), "Alma", 1).row());
        const auto rows = TakeOperationLog();
        QCOMPARE(TypesOf(rows), QList<int>{sentrel::OperationLogStruct::AddUser});
        QCOMPARE(rows[0].ElementName, "Alma");

        // After this call the selection is back on the first row and no longer on the new account.
        m_page->OnUserLogin();
        QCOMPARE(UserList().currentIndex().row(), 0);
    }

    // The tag doubles as the name typed into the dialog, so no account with that name may exist
    // beforehand.
    void anAccountIsStoredWithItsRightsOrNotAtAll_data()
    {
        QTest::addColumn<bool>("isNew");
        QTest::newRow("new") << true;
        QTest::newRow("renamed") << false;
    }

    void anAccountIsStoredWithItsRightsOrNotAtAll()
    {
        QFETCH(const bool, isNew);
        const char* name = QTest::currentDataTag();
        CUserConfigDlg dialog(isNew ? nullptr : &User("Anna"), nullptr);
        Show(dialog);
        Type(dialog, "pUserName", name);
        for (const char* field : {"pPassword", "pVerifyPassword"})
            Type(dialog, field, "secret");
        ClickBox(Find<QTreeView>(dialog, "m_pLeftTreeView"), "Send Email");

        // The trigger makes SQLite refuse each new row of rights, so saving fails when the rights
        // are written. The name must then not exist either: account and rights go in together or
        // not at all.
        QVERIFY(sentrel::SystemDatabase().Execute("CREATE TRIGGER Full BEFORE INSERT ON UserPermission "
                                                  "BEGIN SELECT RAISE(ABORT, 'The disk is full.'); END"));
        QTest::keyClick(&dialog, Qt::Key_Return);
        QVERIFY(TakeNotice().contains(isNew ? "Create user failed." : "Fail to save changes!"));
        // The dialog stays open with its input, so the second Return below repeats the same save
        // once the trigger is gone.
        QVERIFY(dialog.isVisible() && !Users().GetUserByName(name));
        QVERIFY(Holds("Anna", Permission::Preview, m_cameras[0]));

        QVERIFY(sentrel::SystemDatabase().Execute("DROP TRIGGER Full"));
        QTest::keyClick(&dialog, Qt::Key_Return);
        QVERIFY(Holds(name, Permission::Preview, m_cameras[0]));
        // The same click has opposite effects. A new account starts with Send Email ticked and
        // loses it, while Anna did not hold it and gains it.
        QCOMPARE(Holds(name, Permission::SendEmail), !isNew);
    }

    void rightsFollowTheSupportedDeviceTypes()
    {
        User("Anna").SetPermissions({{Permission::UserManagement, -1, -1, {}}});
        CPublicClientController& controller = Controller();
        controller.SetEnableDeviceMgr(Device::DecodingDevice, true);
        // 406 is the User Management she was given above. The other three arrive with the decoders
        // and leave with them.
        QCOMPARE(RightsOf("Anna"), QStringList({"201 on -1", "304 on -1", "403 on -1", "406 on -1"}));
        controller.SetEnableDeviceMgr(Device::DecodingDevice, false);
        QCOMPARE(RightsOf("Anna"), QStringList("406 on -1")); // what was taken from her before stays taken
    }

    void theClocksOfAllDevicesAreSet()
    {
        Encoders().AddDevice("Silent", At("10.0.0.99"));
        AddDevice("Centre");
        Settle();
        auto& devices = *SentrelGUIToolkit::CUiSingleton<::CDeviceManager>::Instance();
        // Both spies must be listening before the call, or signals sent during it would be missed.
        QSignalSpy done(&devices, &::CDeviceManager::SignalTimeSynchronized);
        QSignalSpy events(SentrelGUIToolkit::CUiSingleton<Modexa::CInformationMgr>::Instance(),
            &Modexa::CInformationMgr::SignalShowEventInfo);
        std::vector<std::string> succeeded;
        std::vector<std::string> failed;
        devices.SyncTimeToAllDevices(succeeded, failed);
        QVERIFY(done.wait());
        QCOMPARE(succeeded, (std::vector<std::string>{"Gate", "Centre", "Encoder Board", "Decoder Board"}));
        QCOMPARE(failed, std::vector<std::string>{"Silent"});
        // One event for each of the four that succeeded. They may come in later than the signal
        // that all is done, so the count is waited for.
        QTRY_COMPARE(events.count(), 4);
        QCOMPARE(events[0][0].toString(), "Gate set time success.");
    }

    void removedAccountsAreAskedForFirst()
    {
        for (const char* name : {"Oskar", "Ole"})
            AddAccount(name, UserRole::Operator);
        Select("Oskar");
        // Select without Clear adds Ole to the selection, so both accounts are removed by one
        // call.
        UserList().selectionModel()->select(
            FindRow(UserList(), "Ole", 1), QItemSelectionModel::Select | QItemSelectionModel::Rows);
        AnswerNo();
        m_page->OnRemoveUser();
        QVERIFY(Users().GetUserByName("Oskar"));
        AnswerYes();
        m_page->OnRemoveUser();
        for (const char* name : {"Oskar", "Ole"}) {
            QVERIFY(!Users().GetUserByName(name));
            QVERIFY(!FindRow(UserList(), name, 1).isValid());
        }
        const auto rows = TakeOperationLog();
        QCOMPARE(rows.size(), 2U);
        QCOMPARE(rows[0].ElementName, "Ole"); // from the bottom up
    }

    void anAnswerIsForTheAccountThatWasAskedAbout()
    {
        AddAccount("Carl", UserRole::Operator);
        Select("Carl");
        const int id = User("Carl").GetID();
        // While the question is open, Carl is deleted and Dora gets the id that he had. An answer
        // applied by id alone would remove Dora.
        InDialog([id](QWidget& question) {
            Users().DeleteUser(User("Carl"));
            QCOMPARE(AddAccount("Dora", UserRole::Operator).GetID(), id);
            Confirm(question);
        });
        m_page->OnRemoveUser();
        QVERIFY(TakeNotice().startsWith("Carl"));
        QVERIFY(Users().GetUserByName("Dora"));

        // The list follows a peer, the selection stays with its account or goes with it.
        Select("Olga");
        Users().DeleteUser(User("Otto"));
        Settle();
        QTRY_VERIFY(!FindRow(UserList(), "Otto", 1).isValid());
        // value(0) gives an invalid index when nothing is selected, so the comparison fails with
        // an empty text instead of reading past the list.
        QCOMPARE(UserList().selectionModel()->selectedRows(1).value(0).data().toString(), "Olga");
        Users().DeleteUser(User("Olga"));
        QTRY_VERIFY(!FindRow(UserList(), "Olga", 1).isValid());
        QVERIFY(!UserList().selectionModel()->hasSelection());
    }

    void nobodyGoesOnWithAnAccountThatIsGone()
    {
        User("Anna").SetPermissions({{Permission::UserManagement, -1, -1, {}}});
        SignIn("Anna");
        Select("Olga");
        // The handlers are lined up in the order in which the dialogs appear: the question, two
        // logins that are cancelled, and the login as Otto. Cancelling must bring the login up
        // again, since nobody is signed in any more.
        InDialog([](QWidget& question) {
            Users().DeleteUser(User("Anna"));
            QTRY_VERIFY(!question.isVisible()); // or Otto would answer what Anna was asked
        });
        for (int refusal = 0; refusal < 2; ++refusal)
            InDialog<CUserLoginDialog>(&CUserLoginDialog::OnCancle);
        InDialog<CUserLoginDialog>([](CUserLoginDialog& login) {
            Find<QComboBox>(login, "pUserComboBox").setEditText("Otto");
            Type(login, "pPassword", "secret");
            login.OnLogin();
        });
        m_page->OnRemoveUser();
        QTRY_COMPARE(SignedIn(), "Otto");
        QVERIFY(Users().GetUserByName("Olga"));
        // An operator sees only his own account, so the list has been rebuilt for Otto.
        QTRY_COMPARE(UserList().model()->rowCount(), 1);
    }

    void aRefusedChangeOfRightsIsTold()
    {
        // Here the trigger refuses deletions. The camera itself can be removed, but the rights on
        // it cannot, and the user has to be told.
        QVERIFY(sentrel::SystemDatabase().Execute("CREATE TRIGGER Full BEFORE DELETE ON UserPermission "
                                                  "BEGIN SELECT RAISE(ABORT, 'The disk is full.'); END"));
        QVERIFY(Groups().RemoveCamera(m_cameras[0]));
        Settle();
        QVERIFY(TakeNotice().startsWith("The rights on the cameras or devices could not be changed."));
        QVERIFY(sentrel::SystemDatabase().Execute("DROP TRIGGER Full"));
    }

    void rightsLastAsLongAsTheirCamera()
    {
        sentrel::CGroupManager& groups = Groups();
        const UserPermissionStruct right{Permission::Preview, m_cameras[0], -1, {}};
        User("Otto").SetPermissions({right, {Permission::Preview, m_cameras[1], -1, {}}});
        const sentrel::ID home = groups.FindCamera(m_cameras[0])->GetGroupID();
        const sentrel::ID other = groups.AddGroup("Other")->GetID();
        // Moving a camera to another group must not look like its removal, so both rights stay.
        // Removing it from the only group that holds it ends the right.
        QVERIFY(groups.MoveCamera(m_cameras[0], home, other, 0));
        Settle();
        QCOMPARE(RightsOf("Otto").size(), 2);
        QVERIFY(groups.RemoveCameraFromGroup(home, m_cameras[1]));
        Settle();
        QCOMPARE(RightsOf("Otto"), QStringList(QString("1 on %1").arg(int(m_cameras[0]))));

        // An exit and the next start.
        const QStringList before = RightsOf("Otto") + RightsOf("Arne");
        // Guards the comparison after the restart, which two nearly empty lists would pass as
        // well.
        QVERIFY(before.size() > 50);
        StopClient();
        // Starts without pages, so the device and camera lists are made by hand below. Filling
        // them must neither take rights away nor hand out new ones.
        StartClient({.Pages = false});
        const ::CDeviceManager devices;
        const CGroupMgr cameras;
        Settle();
        QCOMPARE(RightsOf("Otto") + RightsOf("Arne"), before);

        std::vector<sentrel::IAbstractDevice*> all;
        devices.GetAllDevices(all);
        QCOMPARE(all.size(), 1U);
        const sentrel::ID gate = all[0]->GetID();
        QVERIFY(Holds("Arne", Permission::Broadcast, gate));
        // Deleting the device ends the rights that name it, also for an administrator.
        QVERIFY(Encoders().DeleteDevice(gate));
        Settle();
        QVERIFY(!Holds("Arne", Permission::Broadcast, gate));
    }
};

SENTREL_CLIENT_TEST_MAIN(AccountsTest)
#include "AccountsTest.moc"
