/*
 * Runs CDeviceSession against a simulated site, whose devices are slowed, silenced, cut off or
 * made to refuse by text commands. Owner turns each callback into a short note, and the tests hold
 * these notes against the session's own answers and the calls the site has recorded. Retry
 * interval, connect time and site state are shared by all sessions, so a test that changes them
 * relies on cleanup() or its own last lines to put them back. The notify loop, the SDK and its
 * exception callback are set up once, because the SDK's notices of losses reach the sessions
 * through that callback.
 */
#include "platform/common/DeviceSession.h"
#include "api/ErrorCode.h"
#include "fixtures/TestMain.h"
#include "platform/common/AlarmChannels.h"
#include "platform/common/DeviceWork.h"
#include "platform/common/SyncDeviceTime.h"
#include "platform/rivet/Error.h"
#include "platform/rivet/TimeUtil.h"
#include "platform/talviksdk/site/Commands.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QSignalSpy>

#include <condition_variable>
#include <future>
#include <mutex>

using Rivet::Error::ErrorCode;
using sentrel::CDeviceSession;
using sentrel::LoginParamStruct;

// Notes what the session tells, as "login 3", "failed 1 3001", "logout" or "channel 1 off".
class Owner : public sentrel::IDeviceSessionOwner {
public:
    // With the default of -1, a type code is refused only if it is -1 itself; FailuresAreTold sets
    // 101 to have the gate turned away.
    bool AcceptsDeviceType(int typeCode) const override { return typeCode != refusedType; }
    void OnLogin(int userID, const TALV_DEVICE_INFO& info) override
    {
        // The ID changes from login to login, so only its validity is noted: "login 1 2" is a
        // positive ID and two channels.
        Note(QString("login %1 %2").arg(userID > 0).arg(info.channels.size()));
    }
    void OnLoginFailed(int kind, int code) override { Note(QString("failed %1 %2").arg(kind).arg(code)); }
    void OnLogout() override { Note("logout"); }
    void OnChannelOnline(int channel, bool online) override
    {
        Note(QString("channel %1 %2").arg(channel).arg(online ? "on" : "off"));
    }

    // Does not wait, so an empty result can also show that the session has told nothing so far.
    QStringList TakeNotes()
    {
        const std::scoped_lock lock(m_mutex);
        // Reading and clearing under one lock means that a note arriving meanwhile is in this
        // result or in the next, but not lost.
        return std::exchange(m_notes, {});
    }

    // Waits for the next note and takes it.
    QString Next()
    {
        std::unique_lock lock(m_mutex);
        // The condition is tested before sleeping, so a note that came earlier is returned at
        // once. After 30 seconds without one, "nothing" makes the caller's comparison fail.
        if (!m_noted.wait_for(lock, std::chrono::seconds(30), [this] { return !m_notes.isEmpty(); }))
            return "nothing";
        return m_notes.takeFirst();
    }

    int refusedType = -1;

private:
    // Callbacks come from other threads than the test's, which may be asleep in Next(); hence the
    // lock and the wake-up.
    void Note(const QString& note)
    {
        const std::scoped_lock lock(m_mutex);
        m_notes.append(note);
        m_noted.notify_all();
    }

    std::mutex m_mutex;
    std::condition_variable m_noted;
    QStringList m_notes;
};

// Counts the logins that are reported as refused.
class RefusedLogins : public sentrel::IAlarmChannelObserver {
public:
    // The list of observers outlives this object, so the destructor has to take it off again.
    RefusedLogins() { sentrel::CAlarmChannels::Instance().AddObserver(this); }
    ~RefusedLogins() override { sentrel::CAlarmChannels::Instance().RemoveObserver(this); }
    void UpdateAlarmChannel(int) override { }
    void OnLoginRefused(const sentrel::RefusedLogin&) override { ++count; }

    int count = 0; // on the Notify loop
};

// Gives the site one command and returns its answer. A command that fails ends the whole run,
// since the steps after it would test another situation than the one meant.
static QString Site(const QString& command)
{
    const site::Answer answer = site::Execute(command.toStdString());
    if (!answer.ok)
        qFatal("%s: %s", qPrintable(command), answer.text.c_str());
    return QString::fromStdString(answer.text);
}

static QStringList Calls(const QString& words)
{
    // Without SkipEmptyParts an empty answer would split into one empty string, and size() would
    // be 1 instead of 0.
    return Site("calls " + words).split('\n', Qt::SkipEmptyParts);
}

// Until a session that cannot reach its device has tried three times more: others would have done so too.
static void LetRetriesPass()
{
    // No device of the site has this address, so the first login and three retries give four equal
    // notes. Counting attempts ties the wait to the retry interval instead of a fixed sleep. A
    // QCOMPARE that fails here leaves only this function; the caller goes on, though the test is
    // marked as failed.
    Owner owner;
    CDeviceSession session(owner, {0, "10.9.9.9", 8000, "admin", "", ""});
    session.Login();
    for (int i = 0; i < 4; ++i)
        QCOMPARE(owner.Next(), QString("failed 1 3002"));
}

class DeviceSessionTest : public QObject {
    Q_OBJECT

    const LoginParamStruct m_gate{0, "10.0.0.1", 8000, "admin", "harbour12", ""};

private slots:
    // Qt Test calls this once before the first test. The site file is written and closed before
    // TALV_Init() is given the directory that holds it.
    void initTestCase()
    {
        const QString home = qEnvironmentVariable("SENTREL_HOME");
        QVERIFY(QDir(home).mkpath("site"));
        QFile file(home + "/site/site.xml");
        QVERIFY(file.open(QIODevice::WriteOnly));
        // The expected notes follow from this text: the gate's two cameras give "login 1 2", the
        // store without cameras gives "login 1 0". A name that is not listed here, such as
        // "nobody", is unknown to the address server.
        file.write(R"(<site user="admin" password="harbour12" addressServer="10.0.0.9">
            <device name="Gate" address="10.0.0.1" serial="G1"><camera name="In"/><camera name="Out"/></device>
            <device name="Store" address="10.0.0.2" kind="storage" type="202"/>
        </site>)");
        file.close();
        // Short enough for a test to see several retries. Tests that must keep retries out of the
        // way raise it to 10000 and set it back to 20 themselves.
        CDeviceSession::SetRetryInterval(20);
        QVERIFY(Rivet::The<Rivet::CMessageLoopForNotify>().Start());
        QVERIFY(TALV_Init(home.toStdString()));
        // The SDK takes a plain function pointer, which a lambda without captures can become; the
        // user ID is what links a notice to a session.
        TALV_SetExceptionCallBack(
            [](int type, int userID, int channel, void*) { CDeviceSession::OnException(type, userID, channel); },
            nullptr);
    }

    // Runs after each test, also a failed one, and undoes delays, refusals, silence and changed
    // passwords. The record of calls is cleared last, so that the next test counts from zero. The
    // retry interval is not restored here.
    void cleanup()
    {
        QVERIFY(TALV_SetConnectTime(3000, 0));
        Site("online *");
        Site("slow * 0");
        Site("allow");
        Site("password Gate harbour12");
        Site("calls clear");
    }

    // The callback is taken off first, so that no notice arrives while the SDK is being shut down.
    void cleanupTestCase()
    {
        TALV_SetExceptionCallBack(nullptr, nullptr);
        TALV_Cleanup();
    }

    void LoginAndLogout()
    {
        // The session keeps referring to its owner, so here as in the other tests the owner is
        // declared first and destroyed last.
        Owner owner;
        CDeviceSession session(owner, m_gate);
        QCOMPARE(session.WaitForLogin(), -1);
        QCOMPARE(Rivet::Error::GetLastError(), (ErrorCode{0, sentrel::ErrorNo::NotLoggedIn}));

        QVERIFY(session.Login());
        const int userID = session.WaitForLogin();
        QVERIFY(userID > 0);
        // TakeNotes() does not wait, so this also shows that the owner is told before
        // WaitForLogin() returns.
        QCOMPARE(owner.TakeNotes(), QStringList("login 1 2"));
        QCOMPARE(session.GetUserID(), userID);
        QCOMPARE(session.GetLoginIP(), std::string("10.0.0.1"));
        // Even a login with priority is turned down while one stands; the single "Login" counted
        // below shows that it did not reach the device.
        QVERIFY(!session.Login(true));
        QCOMPARE(Rivet::Error::GetLastError(), (ErrorCode{0, sentrel::ErrorNo::AlreadyLoggedIn}));

        session.Logout();
        QCOMPARE(session.GetUserID(), -1);
        QCOMPARE(owner.TakeNotes(), QStringList("logout"));
        // The type learned at the login stays known after the logout, while the user ID goes back
        // to -1.
        QVERIFY(session.GetDeviceType() > 0);
        QCOMPARE(Calls("Login").size(), 1);
        QCOMPARE(Calls("Logout").size(), 1);
    }

    void WaitingLoginsOpenOneSession()
    {
        Owner owner;
        CDeviceSession session(owner, m_gate);
        // The delay keeps the first login running while the loop below asks for more, until
        // Login() returns false because two already wait.
        Site("slow Gate 300");
        while (session.Login()) { }
        QCOMPARE(Rivet::Error::GetLastError(), (ErrorCode{0, sentrel::ErrorNo::TwoLoginsWait}));
        // Priority gets past that limit. Still the device sees one login and the owner hears of
        // one, because the requests left over find the session logged in.
        QVERIFY(session.Login(true));
        QVERIFY(session.WaitForLogin() > 0);
        QCOMPARE(Calls("Login").size(), 1);
        QCOMPARE(owner.TakeNotes(), QStringList("login 1 2"));
    }

    // kind and code are expected in three places: as last error, from GetLoginFailure() and in the
    // owner's note. retries tells whether the session goes on by itself: a wrong password or a
    // refused type ends it, an unreachable device or an unknown name does not. The command "allow"
    // is for rows that need no change to the site.
    void FailuresAreTold_data()
    {
        QTest::addColumn<QString>("command");
        QTest::addColumn<int>("mode");
        QTest::addColumn<int>("kind");
        QTest::addColumn<int>("code");
        QTest::addColumn<bool>("retries");
        QTest::newRow("wrong password") << "password Gate other" << 0 << 1 << 3001 << false;
        QTest::newRow("off line") << "offline Gate" << 0 << 1 << 3002 << true;
        QTest::newRow("refused type") << "allow" << 0 << 1 << 23 << false;
        QTest::newRow("unknown to the address server") << "allow" << 2 << 0 << 119 << true;
    }

    void FailuresAreTold()
    {
        QFETCH(const QString, command);
        QFETCH(const int, mode);
        QFETCH(const int, kind);
        QFETCH(const int, code);
        QFETCH(const bool, retries);
        Site(command);

        Owner owner;
        // 101 is the type code that the gate reports here, as its entry in site.xml names no type.
        owner.refusedType = code == 23 ? 101 : -1;
        LoginParamStruct param = m_gate;
        // Mode 2 gives the address server's address and port, and the device's name or serial as
        // the last value.
        if (mode == 2)
            param = {2, "10.0.0.9", 7071, "admin", "harbour12", "nobody"};
        CDeviceSession session(owner, param);
        QVERIFY(session.Login());
        QCOMPARE(session.WaitForLogin(), -1);
        QCOMPARE(Rivet::Error::GetLastError(), (ErrorCode{kind, code}));
        int failedKind = -1, failedCode = -1;
        session.GetLoginFailure(failedKind, failedCode);
        QCOMPARE(failedKind, kind);
        QCOMPARE(failedCode, code);

        const QString note = QString("failed %1 %2").arg(kind).arg(code);
        QCOMPARE(owner.Next(), note);
        // Nobody calls Login() again, so a second equal note can only come from a retry. In the
        // other case three retries of another session pass, and this one must have stayed quiet.
        if (retries) {
            QCOMPARE(owner.Next(), note);
        } else {
            LetRetriesPass();
            QCOMPARE(owner.TakeNotes(), QStringList());
        }
    }

    // A caller that asks for a login tells the operator itself, so only the client's own logins are reported.
    void ARefusalThatNobodyWaitsForIsTold()
    {
        Site("password Gate other");
        RefusedLogins refused;
        Owner owner;
        CDeviceSession session(owner, m_gate);
        // Waits for the login to end, then reads the count in a task on the notify loop, where it
        // is also written. A notice that was posted before the wait ended is ahead of this task
        // and so already counted.
        const auto countTold = [&] {
            session.WaitForLogin();
            std::promise<int> count;
            Rivet::The<Rivet::CMessageLoopForNotify>().PostTask([&] { count.set_value(refused.count); });
            return count.get_future().get();
        };
        session.Login();
        QCOMPARE(countTold(), 0);
        session.Logout();
        // The first refusal answered a Login() and left the count at 0. This one is the client's
        // own and makes it 1; the asked login after it must leave it at 1.
        session.LoginAtStart();
        QCOMPARE(countTold(), 1);
        session.Login(true);
        QCOMPARE(countTold(), 1);
    }

    void AddressServerTellsWhereTheDeviceIs()
    {
        Owner owner;
        CDeviceSession session(owner, {2, "10.0.0.9", 7071, "admin", "harbour12", "G1"});
        QVERIFY(session.Login());
        QVERIFY(session.WaitForLogin() > 0);
        QCOMPARE(session.GetLoginIP(), std::string("10.0.0.1"));
        QCOMPARE(session.GetDevicePort(), std::uint16_t(8000));
    }

    // Only where it was, only the same one, and only while its entry is unchanged.
    void SilentAddressServerHoldsUpNoDevice()
    {
        Owner owner;
        CDeviceSession session(owner, {2, "10.0.0.9", 7071, "admin", "harbour12", "Gate"});
        QVERIFY(session.Login());
        QVERIFY(session.WaitForLogin() > 0);
        // From here on the server gives no address, so the session can come back only by the one
        // it used before.
        Site("refuse * 3002 call=FindAddress");
        Site("offline Gate");
        Site("online Gate");
        // The note of the first login is still in the list, so the loop runs past it to the loss.
        while (owner.Next() != "logout") { }
        QCOMPARE(owner.Next(), "login 1 2");

        Site("password Gate other");
        Site("calls clear");
        Site("offline Gate");
        Site("online Gate");
        LetRetriesPass();
        // At its old address the gate now refuses the password. While another session makes three
        // retries, this one has tried the gate once and not again.
        QCOMPARE(Calls("Gate Login").size(), 1);
        Site("password Gate harbour12");
        Site("allow");
        // Comes without a new Login(), so the session was still retrying while the server was
        // silent.
        while (owner.Next() != "login 1 2") { }

        // With another name in its entry the session must not fall back on the gate's address,
        // though it was logged in there a moment ago.
        session.SetLoginParam({2, "10.0.0.9", 7071, "admin", "harbour12", "nobody"});
        session.Logout();
        QVERIFY(session.Login());
        QCOMPARE(session.WaitForLogin(), -1);
    }

    void DeviceIsFollowedToItsNewAddress_data()
    {
        QTest::addColumn<QByteArray>("there"); // what is by then where the device was
        QTest::addColumn<QByteArray>("serial"); // of the device called "Gate"
        QTest::newRow("successor of an old recorder that still answers") << QByteArray("Old") << QByteArray("G3");
        QTest::newRow("the same, after the address server was silent") << QByteArray("Former") << QByteArray("G3");
        QTest::newRow("moved, and its old place is silent") << QByteArray("Silent") << QByteArray("G1");
        QTest::newRow("another password in its old place") << QByteArray("Locked") << QByteArray("G1");
    }

    // Gives the gate's old entry another name and puts a new "Gate" at 10.0.0.3. The session,
    // which knows only the name, must end up there and not at whatever now answers in the old
    // place.
    void DeviceIsFollowedToItsNewAddress()
    {
        QFETCH(const QByteArray, there);
        QFETCH(const QByteArray, serial);
        Owner owner;
        CDeviceSession session(owner, {2, "10.0.0.9", 7071, "admin", "harbour12", "Gate"});
        QVERIFY(session.Login() && session.WaitForLogin() > 0);
        QFile file(qEnvironmentVariable("SENTREL_HOME") + "/site/site.xml");
        QVERIFY(file.open(QIODevice::ReadWrite));
        const QByteArray site = file.readAll();
        // Cutting the file to nothing and going back to its start replaces the whole text, and
        // flush() brings it to the disk before the site is told to read it again.
        const auto write = [&file](const QByteArray& text) {
            file.resize(0);
            file.seek(0);
            file.write(text);
            file.flush();
            Site("reload");
        };
        QVERIFY(TALV_SetConnectTime(60000, 0));
        const bool wasServerSilent = there == "Former";
        Site(QString("refuse * 3002 call=") + (wasServerSilent ? "FindAddress" : "Login")); // until all is in its place
        // The old entry is changed before the new one is added, or the new name and serial would
        // be replaced too. For "Old" and "G3" the old entry becomes "Old" with G1, and the new
        // "Gate" has G3. For "G1" the old entry gets G2, as the serial has moved along. Working on
        // a copy keeps the text for the last step.
        write(QByteArray(site)
                .replace("\"Gate\"", '"' + there + '"')
                .replace("G1", serial == "G1" ? "G2" : "G1")
                .replace("</site>", "<device name=\"Gate\" address=\"10.0.0.3\" serial=\"" + serial + "\"/></site>"));
        if (there == "Silent")
            Site("silent Silent");
        if (there == "Locked")
            Site("password Locked other");
        QTRY_COMPARE(session.GetUserID(), -1);
        // While the refusals last, retries must fail; only then are the calls cleared, so that
        // those counted below were made with everything in place.
        LetRetriesPass();
        QCOMPARE(session.GetUserID(), -1);
        Site("calls clear");
        Site("allow");
        QTRY_COMPARE(session.GetLoginIP(), std::string("10.0.0.3"));
        // Where the server answers, the old place must not be tried at all. Where it was silent,
        // an attempt there is allowed, as long as the session does not stay.
        QVERIFY(wasServerSilent || Calls(there + " Login").isEmpty());
        // Closed before the old file is put back, so that the session does not follow that change
        // as well. Later tests read the restored file.
        session.Close();
        write(site);
    }

    void SilentDevicesHoldUpNoOther()
    {
        QVERIFY(TALV_SetConnectTime(60000, 0));
        Site("silent Store");
        Owner owner;
        std::vector<std::unique_ptr<CDeviceSession>> silent;
        for (int i = 0; i < 100; ++i) {
            // A hundred logins hang on a device that does not answer, with a connect time far
            // beyond the test's. If each held a shared worker or place, the gate's login below
            // would not get through.
            silent.push_back(std::make_unique<CDeviceSession>(
                owner, LoginParamStruct{0, "10.0.0.2", 8000, "admin", "harbour12", ""}));
            QVERIFY(silent.back()->Login());
        }
        CDeviceSession session(owner, m_gate);
        QVERIFY(session.Login());
        QVERIFY(session.WaitForLogin() > 0);
        QCOMPARE(Calls("Store Login").size(), 0);
    }

    // A look reads again when the device is back; a save must reach it.
    void OnlyALookWaitsNotLongForWhatDidNotAnswer()
    {
        Owner owner;
        CDeviceSession session(owner, m_gate);
        QVERIFY(TALV_SetConnectTime(60000, 0));
        Site("silent Gate");
        QVERIFY(session.Login());
        // The login still succeeds after this silence, but the 3 seconds must not be taken for the
        // gate's usual pace, or the look below would wait too long.
        QTest::qWait(3000); // which is no time that the device takes to answer
        Site("online Gate");
        QCOMPARE(owner.Next(), "login 1 2");
        // A short connect time ends the hanging attempt quickly and brings the failure note. Set
        // back to 60000, it leaves the next retry hanging, which the site confirms as a waiting
        // call.
        QVERIFY(TALV_SetConnectTime(20, 0));
        Site("silent Gate");
        QCOMPARE(owner.Next(), "logout");
        QCOMPARE(owner.Next(), "failed 1 3002");
        QVERIFY(TALV_SetConnectTime(60000, 0));
        QTRY_VERIFY(Site("state Gate").contains("1 calls waiting"));
        const QDeadlineTimer patience(6000);
        session.Login(true);
        {
            // While this object lives, the wait counts as a look: it gives up within the 6 seconds
            // of patience and returns the last known failure, although the login is still under
            // way.
            const sentrel::CDeviceWork look(sentrel::CDeviceWork::Look);
            QCOMPARE(session.WaitForLogin(), -1);
        }
        QCOMPARE(Rivet::Error::GetLastError(), (ErrorCode{1, 3002}));
        QVERIFY(!patience.hasExpired());
        auto save = std::async(std::launch::async, [&] {
            // Made in the thread that waits and kept until the wait is over. Without the Look
            // argument the same wait lasts: it is still pending after 2 seconds and ends with an
            // ID once the gate is back.
            const sentrel::CDeviceWork deed;
            return session.WaitForLogin();
        });
        QCOMPARE(save.wait_for(std::chrono::seconds(2)), std::future_status::timeout);
        Site("online Gate");
        QString note;
        while ((note = owner.Next()) == "failed 1 3002") { }
        QCOMPARE(note, "login 1 2"); // it has gone on
        QVERIFY(save.get() > 0);
    }

    // The line may have become slow since the last login.
    void WhatWasLostForAMomentIsWaitedFor()
    {
        Owner owner;
        CDeviceSession session(owner, m_gate);
        QVERIFY(session.Login() && session.WaitForLogin() > 0);
        CDeviceSession::SetRetryInterval(10000);
        // Each answer now takes far longer than at the first login, so a patience measured by that
        // login would end too early.
        Site("slow Gate 1000");
        Site("offline Gate");
        Site("online Gate");
        QTRY_COMPARE(session.GetUserID(), -1);
        QVERIFY(session.Login(true) && session.WaitForLogin() > 0);
        CDeviceSession::SetRetryInterval(20);
    }

    void OneLoginServesAllThatWaitForIt()
    {
        QVERIFY(TALV_SetConnectTime(60000, 0));
        CDeviceSession::SetRetryInterval(10000);
        Site("silent Gate");
        Owner owner;
        CDeviceSession session(owner, m_gate);
        QVERIFY(session.Login());
        QTRY_VERIFY(Site("state Gate").contains("1 calls waiting"));
        // All three are accepted while the first login hangs. When that one fails, a single
        // further login answers them all, which makes 2 calls and not 4; the long retry interval
        // keeps retries out of the count.
        for (const bool priority : {false, false, true})
            QVERIFY(session.Login(priority));
        Site("offline Gate");
        QCOMPARE(session.WaitForLogin(), -1);
        QCOMPARE(Calls("Gate Login").size(), 2);
        CDeviceSession::SetRetryInterval(20);
    }

    void LostDeviceIsLoggedInAgain()
    {
        Owner owner;
        CDeviceSession session(owner, m_gate);
        QVERIFY(session.Login());
        QCOMPARE(owner.Next(), QString("login 1 2"));
        const int first = session.WaitForLogin();

        Site("offline Gate 2");
        QCOMPARE(owner.Next(), QString("channel 2 off"));
        Site("online Gate 2");
        QCOMPARE(owner.Next(), QString("channel 2 on"));

        Site("offline Gate");
        QCOMPARE(owner.Next(), QString("logout"));
        int kind = 0, code = 0;
        // After a loss the failure is that of the lost connection, though no login has failed yet.
        session.GetLoginFailure(kind, code);
        QCOMPARE(code, int(TALV_ERROR_UNREACHABLE));
        QCOMPARE(owner.Next(), QString("failed 1 3002"));
        Site("online Gate");
        QString note;
        while ((note = owner.Next()) == "failed 1 3002") { }
        QCOMPARE(note, QString("login 1 2"));
        // A greater ID proves a new login and not the remembered one.
        QVERIFY(session.WaitForLogin() > first);

        Site("offline Gate");
        QCOMPARE(owner.Next(), QString("logout"));
        // Ends the wish to be logged in, and with it the retries. TakeNotes() drops what came
        // until then, so that anything noted after the gate is back would show a retry.
        session.Logout();
        owner.TakeNotes();
        Site("online Gate");
        LetRetriesPass();
        QCOMPARE(owner.TakeNotes(), QStringList());
        QCOMPARE(session.GetUserID(), -1);
    }

    // The one begun before comes to nothing, and nobody waits for it.
    void LogoutOvertakesASlowLogin()
    {
        Site("slow Gate 500");
        Owner owner;
        CDeviceSession session(owner, m_gate);
        QVERIFY(session.Login());
        session.Logout();
        QCOMPARE(session.WaitForLogin(), -1);
        session.SetLoginParam({0, "10.0.0.2", 8000, "admin", "harbour12", ""});
        QVERIFY(session.Login());
        QVERIFY(session.WaitForLogin() > 0);
        QCOMPARE(session.GetLoginIP(), std::string("10.0.0.2"));
        // The overtaken login may still succeed at the gate, and the session must then log out
        // there, or the device would keep an unused login. This happens late, hence the repeated
        // check.
        QTRY_COMPARE(Calls("Gate Logout").size(), Calls("Gate Login").size());
        // The store has no cameras, so this is its login; neither the gate's login nor its logout
        // is told.
        QCOMPARE(owner.TakeNotes(), QStringList("login 1 0"));
    }

    void GuardFollowsTheWish()
    {
        Owner owner;
        // The last argument says that no alarm channel is wanted at first, so the login makes no
        // SetGuard call.
        CDeviceSession session(owner, m_gate, 0, false);
        QVERIFY(session.Login());
        QVERIFY(session.WaitForLogin() > 0);
        QCOMPARE(Calls("SetGuard").size(), 0);
        QVERIFY(session.SetGuard(true));
        QCOMPARE(Calls("SetGuard").size(), 1);

        Site("refuse Gate 3004 call=SetGuard times=1");
        QVERIFY(!session.SetGuard(false));
        QCOMPARE(Rivet::Error::GetLastError(), (ErrorCode{1, 3004}));
        // The device has refused to switch off, so the state stays as it was.
        QVERIFY(session.IsGuard());

        // The wish changes at once and the device is told afterwards. This is the third call,
        // after one that switched on and one that was refused.
        session.SetGuardLater(false);
        QVERIFY(!session.IsGuard());
        QTRY_COMPARE(Calls("SetGuard").size(), 3);

        session.Logout(true);
        // Without a login only the wish is stored; the next login carries it out as the fourth
        // call.
        QVERIFY(session.SetGuard(true));
        QVERIFY(session.Login());
        QVERIFY(session.WaitForLogin() > 0);
        QCOMPARE(Calls("SetGuard").size(), 4);
    }

    void RefusedAlarmChannelIsAskedForAgain()
    {
        // The first two requests fail and the third succeeds, with no further call from the test.
        Site("refuse Gate 3004 call=SetGuard times=2");
        Owner owner;
        CDeviceSession session(owner, m_gate);
        QVERIFY(session.Login());
        QTRY_VERIFY(Site("state Gate").contains("guard on"));
        QCOMPARE(Calls("SetGuard").size(), 3);
    }

    void AnUnknownLoginIsALoss()
    {
        // Unlike 3004 above, 3003 says that the device no longer knows the login. Asking again
        // would not help, so the session reports a logout and logs in anew.
        Site("refuse Gate 3003 call=SetGuard times=1");
        Owner owner;
        CDeviceSession session(owner, m_gate);
        QVERIFY(session.Login());
        for (const char* note : {"login 1 2", "logout", "login 1 2"})
            QCOMPARE(owner.Next(), note);
        QTRY_VERIFY(Site("state Gate").contains("guard on"));
    }

    void NoticeThatComesDuringTheLoginIsTold()
    {
        struct EarlyOwner : Owner {
            bool AcceptsDeviceType(int) const override
            {
                // Takes the first word after the last "session " in the state: "session 7 ..."
                // gives 7. The owner is asked about the type before it is told the ID, so the test
                // has to get it from the site.
                const int userID = Site("state Gate").section("session ", -1).section(' ', 0, 0).toInt();
                CDeviceSession::OnException(TALV_EXCEPTION_CHANNEL_OFFLINE, userID, 2);
                return true;
            }
        } owner;
        CDeviceSession session(owner, m_gate);
        QVERIFY(session.Login());
        QCOMPARE(owner.Next(), "login 1 2");
        QCOMPARE(owner.Next(), "channel 2 off");
    }

    // Their owners need a lock that the window needs, too. A session that waits for its turn can still be closed.
    void DescriptionsAreTakenInTurn()
    {
        struct SlowOwner : Owner {
            void OnLogin(int userID, const TALV_DEVICE_INFO& info) override
            {
                // Noted before the wait, so that the test can see that the call has begun.
                Owner::OnLogin(userID, info);
                release.wait();
            }
            std::shared_future<void> release;
        };
        std::promise<void> release;
        SlowOwner first, second;
        first.release = second.release = release.get_future().share();
        CDeviceSession slow(first, m_gate), next(second, m_gate);
        QVERIFY(slow.Login());
        QCOMPARE(first.Next(), "login 1 2");
        QVERIFY(next.Login());
        // Both sessions have read their device's description, so the second is held up by nothing
        // but its turn; the pause after this gives a premature call time to show.
        QTRY_COMPARE(Calls("GetDeviceInfo").size(), 2);
        QTest::qWait(100);
        QCOMPARE(second.TakeNotes(), QStringList());
        const auto close = std::async(std::launch::async, [&] { next.Close(); });
        const bool isClosed = close.wait_for(std::chrono::seconds(10)) == std::future_status::ready;
        // Must come before the check: a QVERIFY that fails returns at once, and the first owner
        // would still be waiting while the sessions are destroyed.
        release.set_value();
        QVERIFY(isClosed);
        QVERIFY(slow.WaitForLogin() > 0);
    }

    void RetryThatMeetsARunningLoginIsNotLost()
    {
        struct SlowOwner : Owner {
            void OnLoginFailed(int kind, int code) override
            {
                // Holds the failed login open for several retry intervals, so that its own retry
                // falls due while it still runs. Only the first call is refused, so a retry that
                // was kept for later succeeds.
                LetRetriesPass();
                Owner::OnLoginFailed(kind, code);
            }
        } owner;
        Site("refuse Gate 3002 call=Login times=1");
        CDeviceSession session(owner, m_gate);
        QVERIFY(session.Login());
        QCOMPARE(owner.Next(), "failed 1 3002");
        QCOMPARE(owner.Next(), "login 1 2");
    }

    void ClosedSessionTellsNothing()
    {
        Owner owner;
        CDeviceSession session(owner, m_gate);
        QVERIFY(session.Login());
        QVERIFY(session.WaitForLogin() > 0);
        owner.TakeNotes();
        session.Close();
        QCOMPARE(session.GetUserID(), -1);
        // Unlike Logout(), closing sends no "logout" note, even though the session was logged in.
        QCOMPARE(owner.TakeNotes(), QStringList());
        QVERIFY(!session.Login());
        QCOMPARE(Rivet::Error::GetLastError(), (ErrorCode{0, sentrel::ErrorNo::Deleted}));
    }

    void DeviceTimeIsSetToOurs()
    {
        const int userID = TALV_Login("10.0.0.1", 8000, "admin", "harbour12");
        QVERIFY(userID > 0);
        // A time far in the past shows that SyncDeviceTime() has really changed it; the 2 seconds
        // allowed below cover the time between setting and reading.
        TALV_TIME time{2001, 1, 1, 0, 0, 0};
        QVERIFY(TALV_SetDVRConfig(userID, TALV_SET_TIMECFG, 0, &time, sizeof time));
        QVERIFY(sentrel::SyncDeviceTime(userID));
        QVERIFY(TALV_GetDVRConfig(userID, TALV_GET_TIMECFG, 0, &time, sizeof time, nullptr));
        QVERIFY(std::abs(Rivet::TimeUtil::DVRTime2TimeT(time) - std::time(nullptr)) <= 2);

        Site("refuse Gate 3004 call=SetDVRConfig");
        QVERIFY(!sentrel::SyncDeviceTime(userID));
        QCOMPARE(Rivet::Error::GetLastError(), (ErrorCode{1, 3004}));
        QVERIFY(!sentrel::SyncDeviceTime(-1));
    }
};

SENTREL_TEST_MAIN(DeviceSessionTest)
#include "DeviceSessionTest.moc"
