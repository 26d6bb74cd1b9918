/*
 * Tests the accounts, sign-ins and rights that CUserConfig keeps in the System database. Before
 * each test, init() empties both tables and creates a super user, an administrator and an
 * operator. The tests change accounts through these objects, and use raw SQL to prepare stored
 * states or to make a table fail. A check before Restart() sees the state in memory, one after it
 * sees what was stored. The account pointers come from the current CUserConfig and are fetched
 * again whenever it is replaced.
 */
#include "api/ErrorCode.h"
#include "fixtures/Databases.h"
#include "fixtures/TestMain.h"
#include "logical/System/SystemManager.h"
#include "platform/common/SystemDBConn.h"
#include "platform/rivet/Error.h"

#include <thread>

using namespace sentrel;

// Keeps the notices in the order of their arrival. The list has no lock, so it is read only after
// the notification loop has stopped.
class UserListener : public CUserConfigObserver {
public:
    std::vector<std::pair<int, int>> changes;
    void OnUserConfigChanged(const Param& param) override { changes.emplace_back(param.State, param.UserID); }
};

class UserConfigTest : public QObject {
    Q_OBJECT

    static bool Execute(const std::string& sql) { return Rivet::CSingleton<CSystemDBConn>::Instance()->Execute(sql); }
    static int LastError() { return Rivet::Error::GetLastError().Code; }

    std::unique_ptr<CUserConfig> m_users;
    CUser* m_root = nullptr;
    CUser* m_admin = nullptr;
    CUser* m_operator = nullptr;

    // Stands for a restart of the program: a new object must read from the tables what the old one
    // wrote. The result of Load() goes unchecked, because one test restarts while the User table
    // is renamed.
    void Restart()
    {
        m_users = std::make_unique<CUserConfig>();
        m_users->Load();
        m_root = m_users->GetUserByName("root");
        m_admin = m_users->GetUserByName("Ada");
        m_operator = m_users->GetUserByName("Jürgen O'Neil");
    }

private slots:
    void initTestCase() { QVERIFY(fixtures::CopyDatabases({"System"})); }

    void init()
    {
        QVERIFY(Execute("DELETE FROM User"));
        QVERIFY(Execute("DELETE FROM UserPermission"));
        m_users = std::make_unique<CUserConfig>();
        // The super user has to come first: with an empty table AddUser() refuses an
        // administrator, as the end of AccountsFollowTheRules shows.
        QVERIFY(m_root = m_users->AddUser("root", "r00t", UserRole::SuperUser));
        QVERIFY(m_admin = m_users->AddUser("Ada", "lovelace", UserRole::Administrator));
        QVERIFY(m_operator = m_users->AddUser("Jürgen O'Neil", "pä'ss", UserRole::Operator));
    }

    void AccountsFollowTheRules()
    {
        struct Case {
            const char* name;
            int role;
            int error;
        };
        // Roles run from 0, the super user, to 2, the operator, so -1 and 3 lie just outside. Role
        // 0 is refused because root exists, and the last case fails on its name alone.
        for (const Case& wrong : {Case{"x", -1, ErrorNo::NoSuchRole}, Case{"x", 3, ErrorNo::NoSuchRole},
                 Case{"x", 0, ErrorNo::RoleRefused}, Case{"Ada", 2, ErrorNo::UserNameTaken}}) {
            QVERIFY(!m_users->AddUser(wrong.name, "x", wrong.role));
            QCOMPARE(LastError(), wrong.error);
        }
        // Names differ by case, so ADA is a fourth account beside Ada. The loop adds 47 more,
        // which makes 51, and the next one is refused.
        QVERIFY(m_users->AddUser("ADA", "x", UserRole::Operator));
        for (int i = 5; i <= 51; ++i)
            QVERIFY(m_users->AddUser("user" + std::to_string(i), "x", UserRole::Operator));
        QVERIFY(!m_users->AddUser("one more", "x", UserRole::Operator));
        QCOMPARE(LastError(), int(ErrorNo::UsersFull));

        QVERIFY(Execute("DELETE FROM User"));
        Restart();
        QVERIFY(!m_users->AddUser("first", "x", UserRole::Administrator));
        QCOMPARE(LastError(), int(ErrorNo::RoleRefused));
    }

    void OnlyTheExactNameAndPasswordSignIn()
    {
        QVERIFY(m_users->Login("Ada", "lovelace"));
        const std::pair<const char*, const char*> wrong[] = {
            {"ada", "lovelace"}, {"Ada", "Lovelace"}, {"Ada", ""}, {"Ada", "lovelace "}, {"", ""}, {"Ada'--", ""}};
        for (const auto& [name, password] : wrong) {
            int id = -1;
            QVERIFY(!m_users->CheckUser(id, name, password));
            QVERIFY(!m_users->Login(name, password));
            QCOMPARE(LastError(), int(ErrorNo::WrongPassword));
            QCOMPARE(m_users->GetCurrentUser(), m_admin);
        }
        int id = -1, role = -1;
        std::string name;
        // CheckUser() only compares name and password: it returns the operator's ID, yet Ada
        // remains the current user.
        QVERIFY(m_users->CheckUser(id, "Jürgen O'Neil", "pä'ss"));
        QCOMPARE(id, m_operator->GetID());
        QVERIFY(m_users->GetCurrentUserInfo(id, name, role));
        QCOMPARE(name, "Ada");
        m_users->Logout();
        QVERIFY(!m_users->GetCurrentUserInfo(id, name, role));
        QCOMPARE(LastError(), int(ErrorNo::NoSuchUser));
        QVERIFY(!m_users->HasPermission(Permission::Preview, 1, -1, ""));
    }

    void AccountsReturnAfterARestart()
    {
        const std::string longPassword(300, 'p');
        Restart();
        QCOMPARE(m_users->GetLastLoginUser(), nullptr); // nobody has ever signed in
        QVERIFY(m_operator->ModifyBasicInfo("Jürgen O'Neil", longPassword, UserRole::Operator));
        QVERIFY(m_users->Login("Jürgen O'Neil", longPassword));
        // Load() has to leave out both rows. The second has an ID beyond the range of a signed
        // 32-bit int, which ends at 2147483647.
        QVERIFY(Execute("INSERT INTO User VALUES (9, 'unreadable!', 'eA==', 2, 0, ''),"
                        " (4294967295, 'too far', 'eA==', 2, 0, '')"));

        Restart();
        QCOMPARE(m_users->GetUsers(), (std::vector<CUser*>{m_root, m_admin, m_operator}));
        QCOMPARE(m_users->GetLastLoginUser(), m_operator);
        QCOMPARE(m_operator->GetLoginTimes(), 1);
        QCOMPARE(m_admin->GetLastLoginTime(), -1);
        QVERIFY(m_users->Login("Jürgen O'Neil", longPassword));
        // The row with ID 9 was left out but still occupies its number, so the next account gets
        // 10 and not 4.
        QCOMPARE(m_users->AddUser("next", "x", UserRole::Operator)->GetID(), 10);
    }

    // The automatic login takes the account that signed in last.
    void TheLastSignInStaysTheLast()
    {
        // Puts root's last sign-in into the future, as if the clock had been set back since. A new
        // sign-in must still count as the later one, although the current time is earlier. A time
        // after the second value lies in 2100.
        for (const char* ahead : {"2099-05-01 12:00:00", "2099-12-31 23:59:59"}) {
            QVERIFY(Execute(std::string("UPDATE User SET LastLoginTime = '") + ahead + "' WHERE Name = 'cm9vdA=='"));
            Restart();
            QCOMPARE(m_users->GetLastLoginUser(), m_root);
            for (CUser* user : {m_admin, m_operator}) {
                QVERIFY(m_users->Login(user->GetName(), user->GetPassword()));
                QCOMPARE(m_users->GetLastLoginUser(), user);
            }
            Restart();
            QCOMPARE(m_users->GetLastLoginUser(), m_operator);
        }
    }

    void TheLastSignInStaysTheLastWhenTheTimeZoneChanges()
    {
        // tzset() makes the C library take over the changed variable. POSIX counts these offsets
        // westwards, so UTC-8 is eight hours ahead of UTC.
        const auto move = [](const char* zone) { qputenv("TZ", zone), tzset(); };
        // A failing QVERIFY or QCOMPARE returns from the test at once, so a guard has to reset the
        // zone for the later tests.
        const auto moveBack = qScopeGuard([] { qunsetenv("TZ"), tzset(); });
        for (const bool isEarlierRelease : {false, true}) {
            move("UTC-8"); // in the east
            QVERIFY(m_users->Login("Ada", "lovelace"));
            // SQLite's 'now' is UTC, so this leaves Ada's stored time eight hours in the future,
            // and the operator's sign-in must still come after it.
            if (isEarlierRelease) // which stored local times
                QVERIFY(Execute("UPDATE User SET LastLoginTime = datetime('now', '+8 hours') WHERE Name = 'QWRh'"));
            Restart();
            QCOMPARE(m_users->GetLastLoginUser(), m_admin);
            // At 12:00 UTC clocks show 20:00 in the first zone and 04:00 in this one. Compared as
            // local times, the operator's sign-in would seem 16 hours older than Ada's.
            move("UTC+8");
            QVERIFY(m_users->Login(m_operator->GetName(), m_operator->GetPassword()));
            Restart();
            QCOMPARE(m_users->GetLastLoginUser(), m_operator);
        }
    }

    void TheAutomaticLoginGoesWithItsAccount()
    {
        CSystemConfig& settings = *Rivet::The<CSystemManager>().GetSystemConfig();
        settings.SetEnableAutoLogin(true);
        QVERIFY(settings.Save());
        for (const char* name : {"root", "Jürgen O'Neil"})
            QVERIFY(m_users->Login(name, m_users->GetUserByName(name)->GetPassword()));
        for (CUser* user : {m_admin, m_operator}) {
            QVERIFY(m_users->DeleteUser(*user));
            // Reads the setting back from where it is stored. Deleting Ada leaves it on, since she
            // wasn't the last to sign in; deleting the operator, who was, switches it off.
            settings.Load();
            QCOMPARE(settings.GetEnableAutoLogin(), user == m_admin);
        }
    }

    void UnreadAccountsMakeNoRoomForAnotherSuperUser()
    {
        // With the table renamed, the configuration has no accounts, which looks much like a new
        // database. It must not accept a super user then, or the stored root would get a second
        // one beside it.
        QVERIFY(Execute("ALTER TABLE User RENAME TO Unreadable"));
        Restart();
        QVERIFY(m_users->GetUsers().empty());
        QVERIFY(!m_users->AddUser("x", "x", UserRole::SuperUser));
        QVERIFY(Execute("ALTER TABLE Unreadable RENAME TO User"));
        // The table is back, but without a Restart(). The refusal and the sign-in below show that
        // the stored accounts count again all the same.
        QVERIFY(!m_users->AddUser("x", "x", UserRole::SuperUser));
        QCOMPARE(LastError(), int(ErrorNo::RoleRefused));
        QVERIFY(m_users->Login("root", "r00t"));
    }

    void TheSuperUserIsNeitherMadeNorUnmade()
    {
        // The result is the role after a restart. The call succeeds in all four cases and changes
        // the password, but a role that would make or unmake the super user is dropped: root stays
        // 0, the operator stays 2.
        struct Case {
            const char* name;
            int role;
            int result;
        };
        for (const Case& change :
            {Case{"root", 1, 0}, Case{"Jürgen O'Neil", 0, 2}, Case{"Jürgen O'Neil", 1, 1}, Case{"Ada", 2, 2}}) {
            QVERIFY(m_users->GetUserByName(change.name)->ModifyBasicInfo(change.name, "changed", change.role));
            Restart();
            QCOMPARE(m_users->GetUserByName(change.name)->GetRole(), change.result);
            QCOMPARE(m_users->GetUserByName(change.name)->GetPassword(), "changed");
        }
        QVERIFY(!m_admin->ModifyBasicInfo("other", "x", 3));
        QCOMPARE(LastError(), int(ErrorNo::RoleRefused));
        QCOMPARE(m_admin->GetName(), "Ada");
    }

    void AdministratorsHoldWhatTheyWereGranted()
    {
        // A peer may give an operator the right on a new camera before the administrators get theirs.
        QVERIFY(m_operator->SetPermissions({{Permission::Preview, 5, -1, ""}, {Permission::Preview, 6, -1, ""},
            {Permission::Broadcast, 7, 0, "Fen'nick"}}));
        QVERIFY(m_users->GrantCamerasToAdministrators({5}));
        QVERIFY(m_users->GrantDevicesToAdministrators({{7, 0, "Fen'nick"}}));

        // The types that a camera grant gives an administrator. The loop also tries 0, 6, 11 and
        // 15, which must stay without a right on camera 5. The super user needs no grant.
        const std::vector<int> cameraRights = {1, 2, 3, 4, 5, 7, 8, 9, 10, 12, 13, 14};
        for (int type = 0; type <= 15; ++type) {
            const bool granted = std::count(cameraRights.begin(), cameraRights.end(), type) > 0;
            QCOMPARE(m_admin->HasPermission(type, 5, -1, ""), granted);
            QVERIFY(!m_admin->HasPermission(type, 6, -1, ""));
            QVERIFY(m_root->HasPermission(type, 6, -1, ""));
        }
        QVERIFY(m_admin->HasPermission(Permission::Broadcast, 7, 0, "Fen'nick"));
        QVERIFY(!m_admin->HasPermission(Permission::Broadcast, 7, 1, "Fen'nick"));
        QVERIFY(!m_admin->HasPermission(Permission::Broadcast, 7, 0, "fen'nick"));
        // The 12 rights on camera 5 and 2 on the device make 14.
        QCOMPARE(m_admin->GetPermissions().size(), 14U);
        QCOMPARE(m_operator->GetPermissions().size(), 3U);

        QVERIFY(m_users->RevokeCamerasFromUsers({5}));
        QVERIFY(m_users->RevokeDevicesFromUsers({{7, 0, "Fen'nick"}}));
        QVERIFY(m_admin->GetPermissions().empty());
        QCOMPARE(m_operator->GetPermissions(), (std::vector<UserPermissionStruct>{{Permission::Preview, 6, -1, ""}}));
    }

    void RightsThatCannotBeWrittenStayAsTheyWere()
    {
        const std::vector<UserPermissionStruct> old = {
            {Permission::Preview, 1, -1, ""}, {Permission::SendEmail, -1, -1, ""}};
        QVERIFY(m_operator->SetPermissions(old));
        // The trigger refuses only rows for camera 13. Camera 12 precedes it in both lists, so a
        // change that stopped halfway could leave 12 written or the old rights gone.
        QVERIFY(Execute("CREATE TRIGGER Refusal BEFORE INSERT ON UserPermission WHEN NEW.IParam = 13"
                        " BEGIN SELECT RAISE(ABORT, 'refused by the test'); END"));
        QVERIFY(!m_operator->SetPermissions({{Permission::Record, 12, -1, ""}, {Permission::Record, 13, -1, ""}}));
        QCOMPARE(LastError(), int(ErrorNo::DatabaseRefused));
        QVERIFY(!m_users->GrantCamerasToAdministrators({12, 13}));
        QVERIFY(m_users->GrantCamerasToAdministrators({12}));
        QVERIFY(Execute("DROP TRIGGER Refusal"));
        for (const bool isRestarted : {false, true}) {
            if (isRestarted)
                Restart();
            QCOMPARE(m_operator->GetPermissions(), old);
            QVERIFY(m_admin->HasPermission(Permission::Record, 12, -1, ""));
            QVERIFY(!m_admin->HasPermission(Permission::Record, 13, -1, ""));
        }
    }

    void RightsThatCannotBeReadAreNotLost()
    {
        const std::vector<UserPermissionStruct> old = {{Permission::Preview, 1, -1, ""}};
        QVERIFY(m_operator->SetPermissions(old));
        QVERIFY(m_users->Login("Jürgen O'Neil", "pä'ss"));
        QVERIFY(Execute("ALTER TABLE UserPermission RENAME TO Unreadable"));
        QVERIFY(m_users->HasPermission(Permission::Preview, 1, -1, ""));
        QCOMPARE(m_operator->GetPermissions(), old);
        // A new configuration has no rights in memory to fall back on, so it must report the
        // failure instead of showing accounts without rights.
        QVERIFY(!CUserConfig().Load());
        QVERIFY(Execute("ALTER TABLE Unreadable RENAME TO UserPermission"));

        QVERIFY(m_operator->ModifyBasicInfo("Jürgen O'Neil", "new", UserRole::Operator));
        Restart();
        QCOMPARE(m_operator->GetPermissions(), old);
    }

    void ADeletedAccountLeavesNothingToTheNext()
    {
        auto& notices = *Rivet::CSingleton<Rivet::CMessageLoopForNotify>::Instance();
        QVERIFY(notices.Start());
        UserListener listener;
        m_users->AddObserver(&listener);

        const int id = m_operator->GetID();
        QVERIFY(m_operator->SetPermissions({{Permission::UserManagement, -1, -1, ""}}));
        QVERIFY(m_users->Login("Jürgen O'Neil", "pä'ss"));
        QVERIFY(m_users->DeleteUser(*m_operator));
        QCOMPARE(m_users->GetCurrentUser(), nullptr);

        CUser* const next = m_users->AddUser("next", "x", UserRole::Operator);
        QVERIFY(next);
        // The successor gets the ID of the deleted account. Rights left in the table, or changed
        // through the old object by ID alone, would thus fall to the new account.
        QCOMPARE(next->GetID(), id);
        QVERIFY(next->GetPermissions().empty());

        // A dialog or question that was open for the old account can't change the new one.
        QVERIFY(!m_users->DeleteUser(*m_operator));
        QCOMPARE(LastError(), int(ErrorNo::NoSuchUser));
        QCOMPARE(m_operator->GetName(), "Jürgen O'Neil");
        QVERIFY(!m_operator->SetPermissions({{Permission::UserManagement, -1, -1, ""}}));
        QVERIFY(!m_operator->ModifyBasicInfo("old", "old", UserRole::Operator));
        QVERIFY(next->GetPermissions().empty());

        notices.Stop(); // what waits is still told
        // Only the deletion and the addition are told: setting rights, signing in and the refused
        // calls send no notice here.
        QCOMPARE(listener.changes,
            (std::vector<std::pair<int, int>>{
                {CUserConfigObserver::UserDeleted, id}, {CUserConfigObserver::UserAdded, id}}));
        Restart();
        QVERIFY(m_users->GetUserByName("next"));
    }

    void ServersReadAccountsWhileTheyChange()
    {
        QVERIFY(m_users->Login("Ada", "lovelace"));
        std::vector<std::jthread> readers;
        std::atomic<bool> wrong = false;
        for (int i = 0; i < 2; ++i) {
            readers.emplace_back([&](std::stop_token stop) {
                while (!stop.stop_requested()) {
                    int id = -1, role = -1;
                    std::string name;
                    std::vector<UserStruct> users;
                    std::vector<std::vector<UserPermissionStruct>> permissions;
                    m_users->GetAllUserStructsWithPermissions(users, permissions);
                    m_users->HasPermission(Permission::Preview, 1, -1, "");
                    m_users->GetCurrentUserInfo(id, name, role);
                    // Both lists come from one call, so unequal lengths would mean that an account
                    // changed in between. The test leaves root alone, hence its password must
                    // match at any moment. The other results depend on timing and are ignored.
                    if (users.size() != permissions.size() || !m_users->CheckUser(id, "root", "r00t"))
                        wrong = true;
                }
            });
        }
        for (int i = 0; i < 10; ++i) {
            CUser* const user = m_users->AddUser("guest", "x", UserRole::Operator);
            QVERIFY(user);
            QVERIFY(m_users->Login("guest", "x"));
            QVERIFY(user->ModifyBasicInfo("renamed", "y", UserRole::Administrator));
            QVERIFY(m_users->DeleteUser(*user));
        }
        // Destroying a jthread requests its stop and joins it, so no reader runs any more when the
        // flag is checked.
        readers.clear();
        QVERIFY(!wrong);
    }
};

SENTREL_TEST_MAIN(UserConfigTest)
#include "UserConfigTest.moc"
