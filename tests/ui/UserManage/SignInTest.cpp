/*
 * Drives the sign-in dialog, the lock window and the lock dialog through their own widgets, then
 * checks who is signed in, what was logged and whether running work was ended. Two pages that can
 * pretend to be busy are added once and shared by the tests; init() signs root in, makes the pages
 * idle and empties the system log, so that a test reads what it caused itself. Answers to
 * questions are arranged before the step that asks them, because the question comes up while that
 * step is still running. The accounts are shared too, and the test that deletes them has to stay
 * behind those that need them.
 */
#include "fixtures/client/Client.h"
#include "fixtures/client/TestPage.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"
#include "platform/modexa/UserChanges.h"
#include "ui/UserManage/LockDlg.h"
#include "ui/UserManage/LockWnd.h"
#include "ui/UserManage/UserLoginDialog.h"

#include <QCheckBox>
#include <QComboBox>
#include <QLineEdit>

using namespace fixtures;
using namespace sentrel;

namespace {

// Has work that another user would end.
class BusyPage : public TestPage {
public:
    // The same text serves for both arguments of the base class, and the title is what
    // GetBusyDescription() hands to the question about running work.
    explicit BusyPage(const QString& work)
        : TestPage(work, work)
    {
    }

    // Counts instead of setting a flag, so that a test can tell one notification from two, and a
    // user who merely goes on (0) from one who takes over (1).
    void OnUserLogin() override { ++UsersSeen; }
    bool IsBusy() override { return Busy; }
    void StopBusyWork() override { Busy = false; }
    // The full stop lets descriptions be strung together without a separator: "Recording" and
    // "Playback" give the "Recording.Playback." that the tests expect in front of "Stop it now?".
    QString GetBusyDescription() override { return GetTitle() + '.'; }

    bool Busy = false;
    int UsersSeen = 0;
};

// Finds the fields by object name and uses the result unchecked, so renaming one of them in the
// dialog ends in a null pointer here. The name is set as a whole, which replaces what the box
// already holds, and Return in the password field stands for the click on the button.
void SignInWith(CUserLoginDialog& dialog, const QString& name, const QString& password)
{
    dialog.findChild<QComboBox*>("pUserComboBox")->setEditText(name);
    Type(dialog, "pPassword", password);
    QTest::keyClick(dialog.findChild<QWidget*>("pPassword"), Qt::Key_Return);
}

// The counterpart of SignInWith() for the lock window, where the name is a plain text field under
// another object name.
void UnlockWith(CLockWnd& window, const QString& name, const QString& password)
{
    Type(window, "pUserEdit", name);
    Type(window, "pPassword", password);
    QTest::keyClick(window.findChild<QWidget*>("pPassword"), Qt::Key_Return);
}

} // namespace

class SignInTest : public QObject {
    Q_OBJECT

    BusyPage* m_recording = nullptr;
    // Both pointers are set once in initTestCase() to pages the test does not delete; the tests
    // change nothing but their public fields.
    BusyPage* m_playback = nullptr;

private slots:
    // Two accounts of each role, since whoMayUnlock() also needs a second user of equal rank: Arne
    // for Anna, Olga for Otto.
    void initTestCase()
    {
        StartClient();
        for (const char* name : {"Anna", "Arne"})
            AddAccount(name, UserRole::Administrator);
        for (const char* name : {"Otto", "Olga"})
            AddAccount(name, UserRole::Operator);
        m_recording = &AddPage<BusyPage>("Test", "Recording");
        m_playback = &AddPage<BusyPage>("Test", "Playback");
    }

    void init()
    {
        // Signing in comes before the reset, so that a notification it causes is not counted for
        // the test that follows. It also undoes a test that ended with another user.
        SignIn("root");
        for (BusyPage* page : {m_recording, m_playback}) {
            page->Busy = false;
            page->UsersSeen = 0;
        }
        // Reading the log empties it; without this a test would find the rows of the one before.
        TakeSystemLog();
    }

    // Each row breaks one rule and names the field that must get the focus. "ANNA" is refused
    // although "Anna" exists, so names are compared with their case; "Secret" for "secret" shows
    // the same for passwords.
    void wrongSignInsAreToldAtTheField_data()
    {
        QTest::addColumn<QString>("name");
        QTest::addColumn<QString>("password");
        QTest::addColumn<QString>("error");
        QTest::addColumn<QString>("field");
        QTest::newRow("no name") << ""
                                 << ""
                                 << "User name cannot be empty."
                                 << "pUserComboBox";
        QTest::newRow("another case") << "ANNA"
                                      << "secret"
                                      << "User does not exist."
                                      << "pUserComboBox";
        QTest::newRow("no password") << "Anna"
                                     << ""
                                     << "Password cannot be empty."
                                     << "pPassword";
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
        // init() has left root signed in, and the final check for an empty name would fail without
        // this.
        Users().Logout();
        CUserLoginDialog dialog(CUserLoginDialog::SignIn, nullptr);
        Show(dialog);
        SignInWith(dialog, name, password);
        QCOMPARE(TakeTip(), error);
        QVERIFY(dialog.isVisible());
        QCOMPARE(dialog.focusWidget()->objectName(), field);
        // A refused name stays in the box, so that the user can correct it rather than type it
        // again.
        QCOMPARE(dialog.findChild<QComboBox*>("pUserComboBox")->currentText(), name);
        QCOMPARE(SignedIn(), "");
    }

    void aPasswordFieldSaysWhatItRefuses()
    {
        CLockWnd window(nullptr);
        Show(window);
        auto* password = window.findChild<QLineEdit*>("pPassword");
        QTest::keyClicks(password, "caf");
        // The event carries the character U+00E9 as its text. The field must drop that one alone
        // and keep what was typed before it, so "caf" remains, together with a tip that gives the
        // reason.
        QTest::sendKeyEvent(QTest::Click, password, Qt::Key_Eacute, QString(QChar(0xe9)), Qt::NoModifier);
        QCOMPARE(password->text(), "caf");
        QVERIFY(TakeTip().contains("English letters"));
    }

    void anotherUserTakesOverAfterTheWorkWasStopped()
    {
        m_recording->Busy = m_playback->Busy = true;
        CUserLoginDialog dialog(CUserLoginDialog::SwitchUser, nullptr);
        Show(dialog);
        // No answer has been arranged yet: a wrong password must be refused before anybody is
        // asked about the running work.
        SignInWith(dialog, "Otto", "wrong");
        AnswerNo("Recording.Playback. Stop it now?");
        SignInWith(dialog, "Otto", "secret");
        // The password was right this time, but the answer was no. The switch is then dropped as a
        // whole: the dialog stays, both works go on, root remains and nothing is logged.
        QVERIFY(dialog.isVisible() && m_recording->Busy && m_playback->Busy);
        QCOMPARE(SignedIn(), "root");
        QCOMPARE(TypesOf(TakeSystemLog()), QList<int>());
        AnswerYes();
        SignInWith(dialog, "Otto", "secret");
        QCOMPARE(dialog.result(), int(QDialog::Accepted));
        QVERIFY(!m_recording->Busy && !m_playback->Busy);
        QCOMPARE(SignedIn(), "Otto");
        QCOMPARE(m_recording->UsersSeen, 1);
        // The logout comes before the login, and the refused attempts have left no rows of their
        // own.
        QCOMPARE(TypesOf(TakeSystemLog()), QList<int>({SystemLogStruct::UserLogout, SystemLogStruct::UserLogin}));
    }

    // As the alarm pop-up does with its clip.
    void whatEndsWithAWindowIsLoggedForTheUserWhoLeaves()
    {
        // Declared before the window whose signal writes to it, and so destroyed after it.
        QStringList users;
        QDialog window;
        // Notes who is signed in at the moment the window finishes. The test never closes the
        // window itself; the change of user has to do so while the old user still counts.
        connect(&window, &QDialog::finished, [&] { users << SignedIn(); });

        window.show();
        CUserLoginDialog dialog(CUserLoginDialog::SwitchUser, nullptr);
        Show(dialog);
        SignInWith(dialog, "Otto", "secret");

        // The first switch has finished the window, so it is shown again for the second way to
        // change users, which is unlocking as somebody else.
        window.show();
        CLockWnd lock(nullptr);
        lock.SetLockedUser(Users().GetCurrentUser());
        Show(lock);
        UnlockWith(lock, "root", "secret");
        // Root left for Otto in the dialog, then Otto for root at the lock. Were the window closed
        // after the change, the list would read Otto, root.
        QCOMPARE(users, QStringList({"root", "Otto"}));
    }

    // A playback's stop comes through the Notify loop; a page may begin something for the next user meanwhile.
    void whatASwitchEndsIsLoggedForTheUserWhoLeaves()
    {
        using Log = OperationLogStruct;
        // Runs during the switch. The preview row is written at once and belongs to the new user.
        // The playback row takes two hops, to the Notify loop and from there as a queued call back
        // to this object, and must still be put down to the one who leaves.
        connect(&Modexa::UserChanges(), &Modexa::CUserChanges::SignalUserChanged, this, [this] {
            Controller().WriteLiveViewLog(Log::StartPreview, {});
            The<Rivet::CMessageLoopForNotify>().PostTask([this] {
                QMetaObject::invokeMethod(
                    this, [] { Controller().WritePlaybackLog(Log::StopPlayback, {}); }, Qt::QueuedConnection);
            });
        });
        CUserLoginDialog dialog(CUserLoginDialog::SwitchUser, nullptr);
        Show(dialog);
        SignInWith(dialog, "Otto", "secret");
        // Written after the dialog is done. That its row comes third shows that the switch has
        // waited for the queued stop instead of leaving it for later.
        Controller().WriteLiveViewLog(Log::StopPreview, {});
        const std::vector<Log> rows = TakeOperationLog();
        QCOMPARE(TypesOf(rows), QList<int>({Log::StartPreview, Log::StopPlayback, Log::StopPreview}));
        QCOMPARE(rows[0].UserName, "Otto");
        // The late row carries root although the row before it already carries Otto: the kind of
        // row decides here, not the time of writing.
        QCOMPARE(rows[1].UserName, "root");
        QCOMPARE(rows[2].UserName, "Otto");
    }

    // Signing in as the user who is already there is no change of user. No answer is arranged, as
    // no question may come; the work goes on, the page hears of no login and the log stays empty.
    void theSameUserGoesOn()
    {
        m_recording->Busy = true;
        CUserLoginDialog dialog(CUserLoginDialog::SwitchUser, nullptr);
        Show(dialog);
        SignInWith(dialog, "root", "secret");
        QCOMPARE(dialog.result(), int(QDialog::Accepted));
        QVERIFY(m_recording->Busy);
        QCOMPARE(m_recording->UsersSeen, 0);
        QCOMPARE(TypesOf(TakeSystemLog()), QList<int>());
    }

    void automaticLoginBelongsToThoseWhoMaySetIt()
    {
        const CSystemConfig& settings = *The<CSystemManager>().GetSystemConfig();
        // Three rounds: root while the database refuses to store, Otto without the right, and root
        // with everything in order. Automatic login may be on after the last alone, which is why
        // that round comes last: its true cannot be mistaken for a result of the others.
        for (const auto& [name, isStored] : {std::pair{"root", false}, {"Otto", true}, {"root", true}}) {
            if (!isStored) {
                // The trigger makes each insert into System fail. Signing in must succeed all the
                // same, while the setting must not claim to be on when it could not be stored.
                QVERIFY(SystemDatabase().Execute(
                    "CREATE TRIGGER Refusal BEFORE INSERT ON System BEGIN SELECT RAISE(ABORT, 'no'); END"));
            }
            CUserLoginDialog dialog(CUserLoginDialog::SwitchUser, nullptr);
            Show(dialog);
            auto* box = dialog.findChild<QCheckBox*>("m_pChkAutoLogin");
            dialog.findChild<QComboBox*>("pUserComboBox")->setEditText(name);
            QCOMPARE(box->isEnabled(), QString(name) == "root");
            // A disabled box can still be checked from code. For Otto this puts the tick there
            // against the rules, so that OnLogin() has to look at the right and not merely at the
            // box.
            box->setChecked(true);
            Type(dialog, "pPassword", "secret");
            dialog.OnLogin();
            QCOMPARE(dialog.result(), int(QDialog::Accepted));
            QCOMPARE(settings.GetEnableAutoLogin(), isStored && QString(name) == "root");
            // Two of the three rounds create no trigger, hence the IF EXISTS.
            QVERIFY(SystemDatabase().Execute("DROP TRIGGER IF EXISTS Refusal"));
        }
    }

    // The locked user may open the lock, and so may a user of a higher role with the right
    // password. An equal or lower role is refused: Olga cannot open it for Otto, Arne not for
    // Anna, nor Anna for root.
    void whoMayUnlock_data()
    {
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
        SignIn(locked.toStdString());
        // Signing in the locked user may have been counted already; from here on the count is for
        // the unlocking alone.
        m_recording->UsersSeen = 0;
        m_recording->Busy = m_playback->Busy = true;
        CSystemConfig& settings = *The<CSystemManager>().GetSystemConfig();
        // Switched on in advance, so that the check below can see whether the visitor's unlocking
        // turns it off.
        settings.SetEnableAutoLogin(true);
        CLockWnd window(nullptr);
        window.SetLockedUser(Users().GetCurrentUser());
        Show(window);

        // Opening the lock and taking over are different things. Otto at his own lock opens it but
        // takes nothing over, so his work goes on; Anna at Otto's lock does both.
        const bool takesOver = opens && name != locked;
        // An answer is arranged just for a takeover, so the locked user's return and the refusals
        // have to do without a question.
        if (takesOver)
            AnswerYes("Playback. Stop it now?");
        UnlockWith(window, name, password);
        QCOMPARE(m_recording->Busy, !takesOver); // nobody's work ends for somebody who was refused
        QCOMPARE(m_recording->UsersSeen, int(takesOver));
        QCOMPARE(settings.GetEnableAutoLogin(), !takesOver); // or the next start would let anybody in as the visitor
        QCOMPARE(SignedIn(), opens ? name : locked);
        // A takeover at the lock is logged as one unlocking, not as the logout and login that the
        // dialog writes.
        QCOMPARE(TypesOf(TakeSystemLog()), opens ? QList<int>{SystemLogStruct::UnLock} : QList<int>());
        QCOMPARE(window.isVisible(), !opens);
        if (!opens) {
            // The same words for an unknown name, a wrong password and too low a role, so the
            // visitor does not learn which it was. The password is cleared for the next attempt.
            QCOMPARE(TakeTip(), "Incorrect username or password, please try again.");
            QCOMPARE(window.findChild<QLineEdit*>("pPassword")->text(), "");
        }
    }

    void theLockStaysWithoutAnAnswer()
    {
        SignIn("Otto");
        m_recording->Busy = true;
        CLockWnd window(nullptr);
        window.SetLockedUser(Users().GetCurrentUser());
        Show(window);
        // Anna has both the role and the password here; the missing consent to stop the recording
        // is all that keeps the lock shut.
        AnswerNo();
        UnlockWith(window, "Anna", "secret");
        QVERIFY(window.isVisible() && m_recording->Busy);
        QCOMPARE(SignedIn(), "Otto");

        CLockDlg lock(nullptr);
        Show(lock);
        // Escape and close() would each end an ordinary QDialog. The lock dialog has to withstand
        // both.
        QTest::keyClick(&lock, Qt::Key_Escape);
        lock.close();
        QVERIFY(lock.isVisible());
    }

    // Keep this the last slot: Qt Test runs slots in the order of their declaration, and the
    // accounts from initTestCase() are gone afterwards. Register() is laid ready first, because
    // the dialog comes once no account is left, and the wait at the end lasts until it has been
    // dealt with.
    void aRegistrationThatFailsLeavesNobodySignedIn()
    {
        InDialog<CUserLoginDialog>([this](CUserLoginDialog& dialog) { Register(dialog); });
        for (const CUser* user : Users().GetUsers())
            Users().DeleteUser(*user);
        QTRY_COMPARE(DialogsToCome(), 0);
    }

private:
    void Register(CUserLoginDialog& dialog)
    {
        // Each entry has one fault and is otherwise acceptable, so the tip can come from one rule
        // alone. The length is tried at its edge: "12345" has five characters and is refused,
        // "secret" has six and passes.
        const struct {
            const char *Name, *Password, *Verification, *Error;
        } refusals[] = {
            {"", "secret", "secret", "Please register super user."},
            {"ro/ot", "secret", "secret", "A name cannot contain any of the following symbols(//)."},
            {"root", "", "", "Password cannot be empty."},
            {"root", "12345", "12345", "The length of password cannot be less than 6."},
            {"root", "secret", "Secret", "Password you typed do not match."},
        };
        for (const auto& refusal : refusals) {
            Type(dialog, "m_pEditUserName", refusal.Name);
            Type(dialog, "pPassword", refusal.Password);
            Type(dialog, "pVerPassword", refusal.Verification);
            dialog.OnLogin();
            QCOMPARE(TakeTip(), refusal.Error);
        }

        // The last refusal has left root and "secret" in the other two fields; only the
        // verification has to be put right.
        Type(dialog, "pVerPassword", "secret");
        // From here on the input is good and the database fails: the trigger aborts the insert of
        // the account. The dialog must then stay open with nobody signed in and no page told of a
        // login.
        QVERIFY(SystemDatabase().Execute(
            "CREATE TRIGGER Full BEFORE INSERT ON User BEGIN SELECT RAISE(ABORT, 'The disk is full.'); END"));
        dialog.OnLogin();
        QVERIFY(TakeNotice().contains("Create Super Admin Failed."));
        QVERIFY(dialog.isVisible());
        QCOMPARE(SignedIn(), "");
        QCOMPARE(m_recording->UsersSeen, 0);

        QVERIFY(SystemDatabase().Execute("DROP TRIGGER Full"));
        // The same dialog with the same input succeeds once the trigger is gone, so the failure
        // has left nothing behind that blocks a second try.
        dialog.OnLogin();
        QCOMPARE(dialog.result(), int(QDialog::Accepted));
        QCOMPARE(SignedIn(), "root");
        QCOMPARE(User("root").GetRole(), int(UserRole::SuperUser));
        // Exactly one login is told over all the attempts, the refused and the failed ones
        // included.
        QCOMPARE(m_recording->UsersSeen, 1);
    }

    void namesAreCompletedWithoutAListThatTakesTheKeyboard()
    {
        AddAccount("Ott", UserRole::Operator);
        CUserLoginDialog dialog(CUserLoginDialog::SignIn, nullptr);
        Show(dialog);
        auto& name = Find<QComboBox>(dialog, "pUserComboBox");
        QCOMPARE(name.currentText(), "root"); // who was the last one
        QCOMPARE(dialog.focusWidget(), &Find(dialog, "pPassword"));
        for (const auto& [typed, taken] :
            {std::pair("ro", "root"), {"Ott", "Ott"}, {"Otto", "Otto"}, {"otto", "otto"}}) {
            name.setFocus();
            name.clearEditText();
            QTest::keyClicks(&name, typed);
            QVERIFY(!QApplication::activePopupWidget());
            QTest::keyClick(&name, Qt::Key_Tab);
            QCOMPARE(dialog.focusWidget(), &Find(dialog, "pPassword"));
            QCOMPARE(name.currentText(), taken);
        }
    }
};

SENTREL_CLIENT_TEST_MAIN(SignInTest)
#include "SignInTest.moc"
