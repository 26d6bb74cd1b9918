/*
 * Drives the sign-in dialog, the lock window and the lock dialog through their child widgets, then
 * checks who is signed in, which work was stopped, what was logged and what the tool tip says. One
 * client and two registered pages serve all the tests, and init() resets them before each test and
 * each data row. Qt Test runs the slots in the order of declaration, and the last one deletes the
 * accounts, so new tests belong above it. The helpers find widgets by object name, so renaming a
 * widget breaks them at run time and not at compile time.
 */
#include "ui/Accounts.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"
#include "ui/UserManage/LockDlg.h"
#include "ui/UserManage/LockWnd.h"
#include "ui/UserManage/UserLoginDialog.h"

#include <QCheckBox>
#include <QComboBox>

using namespace sentrel;

namespace {

// Has work that another user would end.
class BusyPage : public TestPage {
public:
    explicit BusyPage(const QString& work)
        : TestPage(work, work)
    {
    }

    // Counting instead of setting a flag also reveals a page that was told twice about one change
    // of user.
    void OnUserLogin() override { ++UsersSeen; }
    bool IsBusy() override { return Busy; }
    void StopBusyWork() override { Busy = false; }
    // "Recording" gives "Recording."; the question about stopping work strings these sentences
    // together without a space.
    QString GetBusyDescription() override { return GetTitle() + '.'; }

    bool Busy = false;
    int UsersSeen = 0;
};

// The types of the rows since the last call.
QList<int> TakeSystemLog()
{
    // Index of the first row not yet returned, kept across calls and moved on by the loop below.
    // With 5 rows taken and 7 in the log, a call returns the types of rows 5 and 6. This relies on
    // the query listing older rows first and on no row being removed.
    static std::size_t taken = 0;
    CLocalLog& log = *The<CLocalDataManager>().GetLocalLog();
    log.Stop(); // everything is written
    // Logging has to resume at once, as the next steps of the test are expected to leave rows.
    log.Start();
    std::vector<SystemLogStruct> rows;
    std::vector<ID> users;
    // The query is given the user ids 0 to 19; an account with a higher id is not covered.
    for (int id = 0; id < 20; ++id)
        users.push_back(id);
    log.QuerySystemLogs(rows, 0, std::numeric_limits<std::int32_t>::max(), users, ~0U);
    QList<int> types;
    for (; taken < rows.size(); ++taken)
        types << rows[taken].LogType;
    return types;
}

// Sets the name as edited text, so that names missing from the list can be tried too. Return is
// pressed in the password field, which tests the keyboard's way to the login and not just
// OnLogin().
void SignInWith(CUserLoginDialog& dialog, const QString& name, const QString& password)
{
    dialog.findChild<QComboBox*>("pUserComboBox")->setEditText(name);
    Type(dialog, "pPassword", password);
    QTest::keyClick(dialog.findChild<QWidget*>("pPassword"), Qt::Key_Return);
}

// The lock window's counterpart of SignInWith(), with a plain field for the name.
void UnlockWith(CLockWnd& window, const QString& name, const QString& password)
{
    Type(window, "pUserEdit", name);
    Type(window, "pPassword", password);
    QTest::keyClick(window.findChild<QWidget*>("pPassword"), Qt::Key_Return);
}

} // namespace

class SignInTest : public QObject {
    Q_OBJECT

    std::unique_ptr<Accounts> m_client;
    BusyPage m_recording{"Recording"};
    BusyPage m_playback{"Playback"};

private slots:
    void initTestCase()
    {
        m_client = std::make_unique<Accounts>();
        // The plug-in id "Test" keeps the registry from deleting these pages, which are members of
        // this object. Recording is added before Playback, and the question about busy work names
        // them in that order.
        for (BusyPage* page : {&m_recording, &m_playback})
            SentrelGUIToolkit::CUiSingleton<Sentrel::CViewStoregeManager>::Instance()->AddView(page, "Test");
    }
    // m_client is declared before the pages and would otherwise be destroyed after them, while the
    // registry still knew them.
    void cleanupTestCase() { m_client.reset(); }

    void init()
    {
        // The sign-in comes before the resets below, so that any trace it leaves in the pages or
        // the log is cleared with the rest.
        if (m_client->Users().GetUserByName("root"))
            m_client->SignIn("root");
        for (BusyPage* page : {&m_recording, &m_playback}) {
            page->Busy = false;
            page->UsersSeen = 0;
        }
        // The result is dropped on purpose: the call moves the mark past the rows of earlier
        // tests.
        TakeSystemLog();
        // A tip from the test before must not be taken for an answer to this one.
        QToolTip::hideText();
    }

    void wrongSignInsAreToldAtTheField_data()
    {
        QTest::addColumn<QString>("name");
        QTest::addColumn<QString>("password");
        QTest::addColumn<QString>("error");
        QTest::addColumn<QString>("field");
        // Both fields are empty and the name is complained about, which shows that it is checked
        // first.
        QTest::newRow("no name") << ""
                                 << ""
                                 << "User name cannot be empty."
                                 << "pUserComboBox";
        // Anna exists, so this row shows that names are compared with regard to case.
        QTest::newRow("another case") << "ANNA"
                                      << "secret"
                                      << "User does not exist."
                                      << "pUserComboBox";
        QTest::newRow("no password") << "Anna"
                                     << ""
                                     << "Password cannot be empty."
                                     << "pPassword";
        // Differs from the right password in the case of one letter.
        QTest::newRow("wrong password") << "Anna"
                                        << "Secret"
                                        << "Password is incorrect."
                                        << "pPassword";
    }

    void wrongSignInsAreToldAtTheField()
    {
        QFETCH(const QString, name);
        QFETCH(const QString, password);
        QFETCH(const QString, error);
        QFETCH(const QString, field);
        // init() has signed in root, who would otherwise still be the current user in the last
        // check.
        m_client->Users().Logout();
        CUserLoginDialog dialog(CUserLoginDialog::SignIn, nullptr);
        dialog.show();
        SignInWith(dialog, name, password);
        QCOMPARE(QToolTip::text(), error);
        // A refusal leaves the dialog open with the name as typed and puts the cursor where the
        // mistake is.
        QVERIFY(dialog.isVisible());
        QCOMPARE(dialog.focusWidget()->objectName(), field);
        QCOMPARE(dialog.findChild<QComboBox*>("pUserComboBox")->currentText(), name);
        QCOMPARE(m_client->SignedIn(), "");
    }

    void aPasswordFieldSaysWhatItRefuses()
    {
        CLockWnd window(nullptr);
        window.show();
        auto* password = window.findChild<QLineEdit*>("pPassword");
        QTest::keyClicks(password, "caf");
        // The letter é (0xe9) lies outside ASCII, which keyClicks is made for, so its key and text
        // are sent by hand. The field drops it and keeps "caf".
        QTest::sendKeyEvent(QTest::Click, password, Qt::Key_Eacute, QString(QChar(0xe9)), Qt::NoModifier);
        QCOMPARE(password->text(), "caf");
        QVERIFY(QToolTip::text().contains("English letters"));
    }

    void anotherUserTakesOverAfterTheWorkWasStopped()
    {
        m_recording.Busy = m_playback.Busy = true;
        CUserLoginDialog dialog(CUserLoginDialog::SwitchUser, nullptr);
        dialog.show();
        {
            // The wrong password is refused before anybody is asked about the busy pages, so the
            // text stays empty although an answer stands ready. Each Answer has its own block and
            // is gone before the next one is made.
            const Answer answer(true);
            SignInWith(dialog, "Otto", "wrong");
            QCOMPARE(answer.Text(), "");
        }
        {
            const Answer answer(false);
            SignInWith(dialog, "Otto", "secret");
            QVERIFY2(answer.Text().contains("Recording.Playback. Stop it now?"), qPrintable(answer.Text()));
        }
        // Declining leaves everything as it was: the dialog, both pages, the user and the log. The
        // same dialog can then be used for another try.
        QVERIFY(dialog.isVisible() && m_recording.Busy && m_playback.Busy);
        QCOMPARE(m_client->SignedIn(), "root");
        QCOMPARE(TakeSystemLog(), QList<int>());
        {
            const Answer answer(true);
            SignInWith(dialog, "Otto", "secret");
        }
        QCOMPARE(dialog.result(), int(QDialog::Accepted));
        QVERIFY(!m_recording.Busy && !m_playback.Busy);
        QCOMPARE(m_client->SignedIn(), "Otto");
        QCOMPARE(m_recording.UsersSeen, 1);
        // The change is logged as two rows, root's logout before Otto's login.
        QCOMPARE(TakeSystemLog(), QList<int>({SystemLogStruct::UserLogout, SystemLogStruct::UserLogin}));
    }

    void theSameUserGoesOn()
    {
        m_recording.Busy = true;
        CUserLoginDialog dialog(CUserLoginDialog::SwitchUser, nullptr);
        dialog.show();
        // Root confirms the account that is already signed in, which counts as no change: no work
        // is stopped, no page is told and no row is logged. No Answer is prepared, because no
        // question may come.
        SignInWith(dialog, "root", "secret");
        QCOMPARE(dialog.result(), int(QDialog::Accepted));
        QVERIFY(m_recording.Busy);
        QCOMPARE(m_recording.UsersSeen, 0);
        QCOMPARE(TakeSystemLog(), QList<int>());
    }

    void automaticLoginBelongsToThoseWhoMaySetIt()
    {
        const CSystemConfig& settings = *The<CSystemManager>().GetSystemConfig();
        // In the first round root is signed in and Otto is typed, in the second it is the other
        // way round. The box therefore has to follow the name in the field and not the current
        // user.
        for (const char* name : {"Otto", "root"}) {
            CUserLoginDialog dialog(CUserLoginDialog::SwitchUser, nullptr);
            dialog.show();
            auto* box = dialog.findChild<QCheckBox*>("m_pChkAutoLogin");
            dialog.findChild<QComboBox*>("pUserComboBox")->setEditText(name);
            QCOMPARE(box->isEnabled(), QString(name) == "root");
            // setChecked() also works on a disabled box. For Otto the box is thus ticked, and the
            // last check shows that the login disregards the tick.
            box->setChecked(true);
            Type(dialog, "pPassword", "secret");
            dialog.OnLogin();
            QCOMPARE(dialog.result(), int(QDialog::Accepted));
            QCOMPARE(settings.GetEnableAutoLogin(), QString(name) == "root");
        }
    }

    void whoMayUnlock_data()
    {
        // The rows spell out one rule: the locked user or somebody of a higher role opens the
        // lock. An equal or lower role is refused even with the right password.
        QTest::addColumn<QString>("locked");
        QTest::addColumn<QString>("name");
        QTest::addColumn<QString>("password");
        QTest::addColumn<bool>("opens");
        QTest::newRow("the locked user") << "Otto"
                                         << "Otto"
                                         << "secret" << true;
        QTest::newRow("administrator for operator") << "Otto"
                                                    << "Anna"
                                                    << "secret" << true;
        QTest::newRow("super user for administrator") << "Anna"
                                                      << "root"
                                                      << "secret" << true;
        // Anna could open this lock, so nothing but the password can be the reason for the
        // refusal.
        QTest::newRow("wrong password") << "Otto"
                                        << "Anna"
                                        << "wrong" << false;
        QTest::newRow("unknown name") << "Otto"
                                      << "Nobody"
                                      << "secret" << false;
        QTest::newRow("operator for operator") << "Otto"
                                               << "Olga"
                                               << "secret" << false;
        QTest::newRow("administrator for administrator") << "Anna"
                                                         << "Arne"
                                                         << "secret" << false;
        QTest::newRow("administrator for super user") << "root"
                                                      << "Anna"
                                                      << "secret" << false;
    }

    void whoMayUnlock()
    {
        QFETCH(const QString, locked);
        QFETCH(const QString, name);
        QFETCH(const QString, password);
        QFETCH(const bool, opens);
        m_client->SignIn(locked.toStdString());
        m_recording.Busy = m_playback.Busy = true;
        CLockWnd window(nullptr);
        window.SetLockedUser(m_client->Users().GetCurrentUser());
        window.show();

        // Only a different user who is accepted changes the session. Otto unlocking for himself
        // gives false: the lock opens, but nothing is asked and the recording goes on. Anna
        // unlocking for Otto gives true: the question comes, the work stops and she is signed in.
        const bool takesOver = opens && name != locked;
        // Agrees to any question, so one put wrongly to a refused user would end the work and fail
        // the checks below.
        const Answer answer(true);
        UnlockWith(window, name, password);
        QCOMPARE(answer.Text().contains("Playback. Stop it now?"), takesOver);
        QCOMPARE(m_recording.Busy, !takesOver); // nobody's work ends for somebody who was refused
        QCOMPARE(m_recording.UsersSeen, int(takesOver));
        QCOMPARE(m_client->SignedIn(), opens ? name : locked);
        // An unlock leaves a single row even when the user changes, unlike the logout and login of
        // the sign-in dialog.
        QCOMPARE(TakeSystemLog(), opens ? QList<int>{SystemLogStruct::UnLock} : QList<int>());
        QCOMPARE(window.isVisible(), !opens);
        if (!opens) {
            // An unknown name, a wrong password and too low a role all get the same words, and the
            // password is cleared for the next try.
            QCOMPARE(QToolTip::text(), "Incorrect username or password, please try again.");
            QCOMPARE(window.findChild<QLineEdit*>("pPassword")->text(), "");
        }
    }

    void theLockStaysWithoutAnAnswer()
    {
        m_client->SignIn("Otto");
        m_recording.Busy = true;
        CLockWnd window(nullptr);
        window.SetLockedUser(m_client->Users().GetCurrentUser());
        window.show();
        const Answer answer(false);
        // Anna is entitled to unlock for Otto, but with the question declined the lock, the work
        // and Otto's session all remain.
        UnlockWith(window, "Anna", "secret");
        QVERIFY(window.isVisible() && m_recording.Busy);
        QCOMPARE(m_client->SignedIn(), "Otto");

        CLockDlg lock(nullptr);
        lock.show();
        // Escape and close() would each end an ordinary dialog; the lock has to survive both.
        QTest::keyClick(&lock, Qt::Key_Escape);
        lock.close();
        QVERIFY(lock.isVisible());
    }

    // From here on the client has no accounts.
    void aRegistrationThatFailsLeavesNobodySignedIn()
    {
        for (const CUser* user : m_client->Users().GetUsers())
            m_client->Users().DeleteUser(user->GetID());
        // Without any account the same dialog registers the first super user, with a name field of
        // its own and a second password field.
        CUserLoginDialog dialog(CUserLoginDialog::SignIn, nullptr);
        dialog.show();
        // Each row passes the checks of the rows before it and fails at the next one. "12345" has
        // five characters, one short of the required six, and "Secret" differs from "secret" in
        // case alone.
        const struct {
            const char *Name, *Password, *Verification, *Error;
        } refusals[] = {
            {"", "secret", "secret", "Please register super user."},
            {"ro/ot", "secret", "secret", "A name cannot contain any of the following symbols(/\\)."},
            {"root", "", "", "Password cannot be empty."},
            {"root", "12345", "12345", "The length of password cannot be less than 6."},
            {"root", "secret", "Secret", "Password you typed do not match."},
        };
        for (const auto& refusal : refusals) {
            Type(dialog, "m_pEditUserName", refusal.Name);
            Type(dialog, "pPassword", refusal.Password);
            Type(dialog, "pVerPassword", refusal.Verification);
            dialog.OnLogin();
            QCOMPARE(QToolTip::text(), refusal.Error);
        }

        // The last refusal left "root" and "secret" in the other fields, so correcting the
        // repetition completes a valid registration.
        Type(dialog, "pVerPassword", "secret");
        // The trigger makes SQLite abort every insert into User, so that saving the account fails
        // although the entries are right.
        QVERIFY(SystemDatabase().Execute(
            "CREATE TRIGGER Full BEFORE INSERT ON User BEGIN SELECT RAISE(ABORT, 'The disk is full.'); END"));
        dialog.OnLogin();
        QVERIFY(TakeNotice().contains("Create Super Admin Failed."));
        QVERIFY(dialog.isVisible());
        QCOMPARE(m_client->SignedIn(), "");
        QCOMPARE(m_recording.UsersSeen, 0);

        // The entries are still in the dialog, so the same login succeeds as soon as the database
        // accepts the row.
        QVERIFY(SystemDatabase().Execute("DROP TRIGGER Full"));
        dialog.OnLogin();
        QCOMPARE(dialog.result(), int(QDialog::Accepted));
        QCOMPARE(m_client->SignedIn(), "root");
        QCOMPARE(m_client->User("root").GetRole(), int(UserRole::SuperUser));
        QCOMPARE(m_recording.UsersSeen, 1);
    }
};

SENTREL_TEST_MAIN(SignInTest)
#include "SignInTest.moc"
