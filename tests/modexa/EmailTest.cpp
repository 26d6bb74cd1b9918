/*
 * Sends mails through the client's mail manager to a small local server and checks what the server
 * received, what the operator was told and what was logged. Configure sets the server, sender and
 * receivers; port 1 stands for a server that isn't there. Mails are sent in the background, so a
 * test creates them, waits with AreAllDone and then looks at the results. Manual mails are those
 * an operator wrote, automatic ones come from alarms, and the two differ in their order,
 * repetitions and notices. Away folders and refused commands bring about the failures.
 */
#include "fixtures/AwayFolder.h"
#include "fixtures/client/Client.h"
#include "fixtures/MailServer.h"
#include "logical/Local/LocalDataManager.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/EmailManager.h"
#include "platform/modexa/EmailMgrDialog.h"
#include "platform/modexa/SendEmailDlg.h"

#include <QLineEdit>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTemporaryFile>
#include <QTimer>
#include <QTreeView>

#include <thread>

using namespace fixtures;
using namespace sentrel;
using namespace std::chrono_literals;

static CEmailManager& Mails()
{
    return *SentrelGUIToolkit::CUiSingleton<CEmailManager>::Instance();
}

// The default list has an empty entry between its two semicolons, which must be skipped and not
// taken for a receiver.
static void Configure(int port, const std::string& receivers = "ann@site.test; ;bob@site.test")
{
    CEmailConfig& config = *The<CSystemManager>().GetEmailConfig();
    config.SetSMTPAddr("127.0.0.1");
    config.SetSMTPPort(std::uint16_t(port));
    config.SetEmailFrom("client@site.test");
    config.SetEmailTo(receivers);
}

class EmailTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { StartClient({.Pages = false}); }

    void MailsAreSentInOrder();
    void AlarmMailIsRepeated_data();
    void AlarmMailIsRepeated();
    void FailureOfAlarmMailsIsToldOnce();
    void RefusedReceiverIsToldAfterARepetition();
    void FailureIsTold_data();
    void FailureIsTold();
    void HangingShareHoldsUpNoOtherMail();
    void MailWaitsForItsShare();
    void QueueTakesNoMoreAlarmMails();
    void MailsThatWaitAtTheExitAreLoggedAsFailed();
    void OperatorSendsPicture();
    void ListShowsWhatBecameOfMails();

private:
    static bool AreAllDone()
    {
        // An empty list counts as done, so create the mail before waiting for this. A mail that
        // waits for its repetition doesn't count as done.
        return std::all_of(Mails().GetEmails().begin(), Mails().GetEmails().end(),
            [](const CEmailEx& mail) { return mail.Progress == CEmailEx::Sent || mail.Progress == CEmailEx::Failed; });
    }
    static int CountLogRows(int type)
    {
        std::vector<OperationLogStruct> rows;
        // The end lies a second ahead, so that rows written in the current second are found too.
        The<CLocalDataManager>().GetLocalLog()->QueryOperationLogs(rows, 0, std::time(nullptr) + 1, {1}, 10000);
        return int(std::count_if(rows.begin(), rows.end(),
            [&](const OperationLogStruct& row) { return row.LogType == type && row.UserName == "root"; }));
    }
};

void EmailTest::MailsAreSentInOrder()
{
    CMailServer server;
    Configure(server.Port());
    // An alarm's mail comes from any thread.
    std::thread([] {
        // The line break in the subject must become one blank. Left as it is, "Yard" would start a
        // header line of its own.
        Mails().CreateEmail("Motion\r\nYard", "Alarm Source: Yard", {}, CEmailEx::PlainText, CEmailEx::Automatic);
        Mails().CreateEmail("Second", "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
    }).join();
    Mails().CreateEmail("By hand", "", {}, CEmailEx::PlainText, CEmailEx::Manual);
    // Checked without waiting: the mails from the other thread are already in the list.
    QCOMPARE(Mails().GetEmails().size(), 3);
    QTRY_VERIFY(AreAllDone());

    const QByteArrayList lines = server.Finish();
    // Three mails to two receivers make three RCPT lines for each.
    QCOMPARE(lines.count("RCPT TO:<ann@site.test>"), 3);
    QCOMPARE(lines.count("RCPT TO:<bob@site.test>"), 3);
    QVERIFY(lines.indexOf("Subject: By hand") != -1);
    // The manual mail was created last but goes first; the automatic ones follow in the order of
    // their creation.
    QVERIFY(lines.indexOf("Subject: Motion Yard") > lines.indexOf("Subject: By hand"));
    QVERIFY(lines.indexOf("Subject: Second") > lines.indexOf("Subject: Motion Yard"));
    QCOMPARE(Mails().GetEmails().last().Progress, CEmailEx::Sent);
    QTRY_COMPARE(CountLogRows(OperationLogStruct::EmailSendSuccess), 3);
    QCOMPARE(Notices(), QStringList("The e-mail was sent.\nBy hand")); // the operator did not ask for the others
}

void EmailTest::AlarmMailIsRepeated_data()
{
    // The number is how often the server was asked to accept ann. In an outage the first attempt
    // never gets there, so it's 1. If all receivers are deferred, both attempts ask, so it's 2. If
    // only bob is deferred, the repetition leaves ann out, so it's 1 again.
    QTest::addColumn<QByteArray>("deferred");
    QTest::addColumn<int>("sentToAnn");
    QTest::newRow("outage") << QByteArray() << 1;
    QTest::newRow("greylisting") << QByteArray("RCPT TO") << 2;
    QTest::newRow("one new receiver") << QByteArray("RCPT TO:<bob@") << 1; // the other has got it already
}

void EmailTest::AlarmMailIsRepeated()
{
    QFETCH(QByteArray, deferred);
    // The reply 450 is a temporary refusal in SMTP, so the mail is worth another attempt.
    CMailServer server({}, deferred, {}, "450 later");
    // An empty command stands for the outage: the first attempt goes to a port where nobody
    // answers.
    Configure(deferred.isEmpty() ? 1 : server.Port());
    // No pauses, so that the repetition follows at once.
    Mails().SetPauses({});
    connect(&Mails(), &CEmailManager::SignalEmailsChanged, this, [&] {
        // A complaint appears once the first attempt has failed. Only then is the working server
        // set, which shows that a repetition uses the current settings.
        if (!Mails().GetEmails().last().Complaints.isEmpty())
            Configure(server.Port()); // it is back
    });
    Mails().CreateEmail("Motion", "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
    QTRY_VERIFY(AreAllDone());
    // The lambda refers to the local server, so the connection mustn't outlive this function.
    Mails().disconnect(this);
    const QByteArrayList lines = server.Finish();
    QTEST(int(lines.count("RCPT TO:<ann@site.test>")), "sentToAnn");
    QVERIFY(lines.lastIndexOf("Subject: Motion") > lines.lastIndexOf("RCPT TO:<bob@site.test>"));
    QCOMPARE(Mails().GetEmails().last().Progress, CEmailEx::Sent);
    // An alarm mail that got through in the end is no matter for the operator.
    QCOMPARE(Notices(), QStringList());
}

void EmailTest::FailureOfAlarmMailsIsToldOnce()
{
    const QString nobody =
        "Motion: The e-mail could not be sent. Check the e-mail settings in System Option.\n550 no 1";
    const QString some = "Motion: Not all receivers have got the e-mail.\n";
    // One state of the server and the settings, in which two mails are sent. An empty Notice means
    // that the operator knows of this failure already, or that there is none.
    struct Day {
        QByteArray Refused;
        QString Notice;
        std::string Password = "old";
    };
    // Bob's refusal is told, then ben's as a new one; bob alone again is old news. A refused MAIL
    // means that nobody gets the mail, and a refused DATA means the same, so it stays silent. A
    // changed password makes the failure worth telling again. "nothing" matches no command, so
    // that mail gets through, and the failure after it is told anew.
    const Day days[] = {
        {"RCPT TO:<bob@", some + "bob@site.test: 550 no 1"},
        {"RCPT TO:<b", some + "ben@site.test: 550 no 1\nbob@site.test: 550 no 1"},
        {"RCPT TO:<bob@", {}},
        {"MAIL", nobody},
        {"DATA", {}},
        {"DATA", nobody, "mistyped"},
        {"nothing", {}, "mistyped"},
        {"MAIL", nobody, "mistyped"},
    };
    CMailServer server;
    Configure(server.Port(), "ann@site.test; ben@site.test; bob@site.test");
    CEmailConfig& settings = *The<CSystemManager>().GetEmailConfig();
    settings.SetEnableSmtpServerVerify(true);
    settings.SetSMTPUserName("client");
    const QSignalSpy events(&Modexa::Notices(), &Modexa::CInformationMgr::SignalShowEventInfo);
    for (const Day& day : days) {
        settings.SetSMTPPwd(day.Password);
        // The two replies differ in their number only. The second mail must add no notice,
        // although its error text isn't the same.
        for (const char* answer : {"550 no 1", "550 no 2"}) {
            server.Refuse({{day.Refused, answer}});
            Mails().CreateEmail("Motion", "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
            QTRY_VERIFY(AreAllDone());
        }
        QCOMPARE(TakeNotices().join('|'), day.Notice);
    }
    // One event for each of the five days with a notice.
    QCOMPARE(events.size(), 5);
}

// The second attempt is for the other alone.
void EmailTest::RefusedReceiverIsToldAfterARepetition()
{
    CMailServer server;
    // 450 may be repeated while 550 is final. The notice has to wait for the repetition, and then
    // names bob alone, since ann has got the mail by then.
    server.Refuse({{"RCPT TO:<ann@", "450 later"}, {"RCPT TO:<bob@", "550 no"}});
    Configure(server.Port());
    Mails().SetPauses({});
    Mails().CreateEmail("Motion", "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
    QTRY_VERIFY(AreAllDone());
    QCOMPARE(Mails().GetEmails().last().Progress, CEmailEx::Sent);
    QCOMPARE(TakeNotices(), QStringList("Motion: Not all receivers have got the e-mail.\nbob@site.test: 550 no"));
}

// The first two cases fail in sending, the others while the mail is put together, hence the two
// error codes. The long address has 50 + 18 = 68 characters; its first 63 would end in
// "@site.test.ex", which still looks like an address.
void EmailTest::FailureIsTold_data()
{
    QTest::addColumn<QString>("receivers");
    QTest::addColumn<QString>("attachment");
    QTest::addColumn<int>("errorCode");
    const QString ann = "ann@site.test";
    QTest::newRow("no server") << ann << QString() << int(ErrorNo::MailNotSent);
    QTest::newRow("nobody to receive it") << " ; " << QString() << int(ErrorNo::MailNotSent);
    QTest::newRow("missing file") << ann << "/nowhere.jpg" << int(ErrorNo::MailNotComposed);
    // Cut off after 63 characters it would go to somebody else.
    QTest::newRow("long address") << QString("a").repeated(50) + "@site.test.example" << QString()
                                  << int(ErrorNo::MailNotComposed);
}

void EmailTest::FailureIsTold()
{
    QFETCH(QString, receivers);
    QFETCH(QString, attachment);
    // The log may hold failures from before, so only the increase is checked.
    const int logged = CountLogRows(OperationLogStruct::EmailSendFailed);
    Configure(1, receivers.toStdString());
    // The name of the data row serves as the subject, which makes its notice easy to find.
    const QString subject = QTest::currentDataTag();
    Mails().CreateEmail(subject, "", attachment.isEmpty() ? QStringList() : QStringList(attachment),
        CEmailEx::PlainText, CEmailEx::Manual);
    QTRY_VERIFY(AreAllDone());
    QTEST(Mails().GetEmails().last().ErrorCode, "errorCode");
    QTRY_COMPARE(CountLogRows(OperationLogStruct::EmailSendFailed), logged + 1);
    QCOMPARE(Notices().filter(subject).size(), 1);
}

void EmailTest::HangingShareHoldsUpNoOtherMail()
{
    CMailServer server;
    Configure(server.Port());
    Mails().SetPauses({});
    // The folder hangs for as long as this object lives, here until the end of the test.
    const CAwayFolder share("/share", CAwayFolder::Hangs);
    Mails().CreateEmail("Snapshots", "", {"/share/1.jpg", "/share/2.jpg"}, CEmailEx::PlainText, CEmailEx::Manual);
    Mails().CreateEmail("Motion", "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
    QTRY_VERIFY_WITH_TIMEOUT(AreAllDone(), 20000); // only the first attempt waits for long
    // The alarm mail was created second and still arrived, so the hanging one didn't block the
    // queue.
    QVERIFY(server.Finish().contains("Subject: Motion"));
    QCOMPARE(Mails().GetEmails().first().Repetitions, 3); // what was written by hand isn't given up at once
    // The last line names the folder, not the two files in it.
    QVERIFY(TakeNotices().join('|').endsWith("This folder does not answer: /share"));
}

void EmailTest::MailWaitsForItsShare()
{
    CMailServer server;
    Configure(server.Port());
    Mails().SetPauses({100ms, 100ms, 100ms});
    const QTemporaryDir folder;
    QFile picture(folder.filePath("1.jpg"));
    QVERIFY(picture.open(QFile::WriteOnly));
    std::optional<CAwayFolder> share;
    const auto send = [&](CAwayFolder::Way way) {
        // The folder is put away before the mail is created, so that even the first attempt finds
        // it so. emplace also ends the previous state, if there is one.
        share.emplace(folder.path().toStdString(), way);
        Mails().CreateEmail("Snapshot", "", {picture.fileName()}, CEmailEx::PlainText, CEmailEx::Manual);
    };
    send(CAwayFolder::Hangs);
    // The folder answers again while the first attempt still waits for it, so this mail needs no
    // repetition.
    QTimer::singleShot(5s, this, [&share] { share.reset(); }); // it was only slow
    QTRY_VERIFY_WITH_TIMEOUT(AreAllDone(), 20000);
    QCOMPARE(Mails().GetEmails().last().Repetitions, 0);

    send(CAwayFolder::Strands);
    // Here the first attempt does fail. The folder has to come back before the three repetitions
    // are used up.
    QTRY_COMPARE_WITH_TIMEOUT(Mails().GetEmails().last().Repetitions, 1, 20000);
    share.reset(); // mounted again
    QTRY_VERIFY(AreAllDone());
    // One for each mail: the failed attempt never got as far as sending its subject.
    QCOMPARE(server.Finish().count("Subject: Snapshot"), 2);
}

void EmailTest::QueueTakesNoMoreAlarmMails()
{
    Configure(1);
    Mails().CreateEmail("Tried", "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
    // This mail has failed once and now waits for its repetition, which makes it the first to give
    // way below.
    QTRY_COMPARE(Mails().GetEmails().last().Repetitions, 1);
    The<CSystemManager>().GetEmailConfig()->SetEmailFrom(""); // the others fail for good
    // Places are counted from here, so place -1 is "Tried", 0 the first alarm, 1 the repeated
    // manual mail, 2 to MaxWaiting + 1 the alarms of the loop, and MaxWaiting + 2 the last manual
    // mail.
    const qsizetype before = Mails().GetEmails().size();
    Mails().CreateEmail("Alarm", "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
    Mails().Queue({.Subject = "By hand", .Repetitions = 1}); // its share didn't answer
    for (int i = 0; i < CEmailManager::MaxWaiting; ++i)
        Mails().CreateEmail("Alarm", "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
    Mails().CreateEmail("By hand", "", {}, CEmailEx::PlainText, CEmailEx::Manual);
    const auto state = [&](int place) { return Mails().GetEmails()[before + place].Progress; };
    // "Tried" and the repeated manual mail already take two of the waiting places. The last alarm
    // but one pushes "Tried" out. The very last finds nothing that may give way, as the other
    // repetition was written by hand, and fails. A manual mail is taken even when the queue is
    // full.
    QCOMPARE(state(-1), CEmailEx::Failed); // gave way to a new one
    QCOMPARE(state(0), CEmailEx::Sending);
    QCOMPARE(state(1), CEmailEx::Waiting);
    QCOMPARE(state(CEmailManager::MaxWaiting), CEmailEx::Waiting);
    QCOMPARE(state(CEmailManager::MaxWaiting + 1), CEmailEx::Failed);
    QCOMPARE(state(CEmailManager::MaxWaiting + 2), CEmailEx::Waiting);
    QTRY_VERIFY_WITH_TIMEOUT(AreAllDone(), 60000);
}

void EmailTest::MailsThatWaitAtTheExitAreLoggedAsFailed()
{
    constexpr int Alarms = 12;
    Configure(1);
    for (int i = 0; i < Alarms; ++i)
        Mails().CreateEmail("Alarm", "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
    // Stopping the client while the mails wait must write a failure for each of them. The log is
    // read after the restart, so the rows have to be on the disk by then.
    StopClient();
    StartClient({.Pages = false});
    QCOMPARE(CountLogRows(OperationLogStruct::EmailSendFailed), Alarms);
}

void EmailTest::OperatorSendsPicture()
{
    CMailServer server;
    Configure(server.Port());
    QTemporaryFile picture;
    // The dialog gets only the file's name, so the content has to be flushed before it is read
    // from there.
    QVERIFY(picture.open() && picture.write("picture") > 0 && picture.flush());

    CSendEmailDlg dialog(nullptr, {picture.fileName()}, "Email Snapshot", "Camera Name: Yard\nCreate Time: now");
    dialog.show();
    auto* receivers = dialog.findChild<QLineEdit*>("m_pEditReceivers");
    // The configured list is proposed without its empty entry.
    QCOMPARE(receivers->text(), "ann@site.test; bob@site.test");
    const qsizetype before = Mails().GetEmails().size();
    // Each of these must leave the dialog open with a tip, and none may create a mail.
    for (const char* wrong : {"", "ann", "ann@site.test bob@site.test", "a@b;c@d;e@f;g@h"}) {
        receivers->setText(wrong);
        dialog.GetConfirmBtn()->click();
        QVERIFY(dialog.isVisible() && !TakeTip().isEmpty());
    }
    QCOMPARE(Mails().GetEmails().size(), before);

    // The full-width semicolon separates receivers as well. The typed list replaces the configured
    // one, so ann gets nothing.
    receivers->setText("eve@site.test；joe@site.test");
    dialog.findChild<QPlainTextEdit*>("m_pEditBody")->setPlainText("Look at this");
    dialog.GetConfirmBtn()->click();
    QCOMPARE(dialog.result(), int(QDialog::Accepted));
    QTRY_VERIFY(AreAllDone());
    const QByteArrayList lines = server.Finish();
    QVERIFY(lines.contains("RCPT TO:<eve@site.test>") && lines.contains("RCPT TO:<joe@site.test>")
        && !lines.contains("RCPT TO:<ann@site.test>"));
    QVERIFY(lines.contains("Subject: Email Snapshot"));
    QVERIFY(lines.contains("Look at this"));
    // The encoded content is only twelve characters long, so it stands in one line and can be
    // searched for as a whole.
    QVERIFY(lines.contains(QByteArray("picture").toBase64()));
    QCOMPARE(Notices().filter("Email Snapshot").size(), 1);
}

void EmailTest::ListShowsWhatBecameOfMails()
{
    CMailServer server;
    Configure(server.Port(), "eve@site.test");
    Mails().CreateEmail("Email Snapshot", "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
    QTRY_VERIFY(AreAllDone());
    server.Finish();

    CEmailMgrDialog dialog(nullptr);
    QVERIFY(dialog.isHidden());
    dialog.show();
    const QAbstractItemModel& rows = *dialog.findChild<QTreeView*>("m_pViewEmails")->model();
    QCOMPARE(rows.rowCount(), Mails().GetEmails().size());
    // The newest mail is in the first row.
    QCOMPARE(rows.index(0, 1).data().toString(), "Email Snapshot");
    QCOMPARE(rows.index(0, 2).data().toString(), "eve@site.test");
    QCOMPARE(rows.index(0, 3).data().toString(), "Sent");

    Configure(1);
    // Without a server the mail waits and its state gives the reason. Without a sender, which is
    // cleared at the end of the first round, it fails for good.
    const std::pair<const char*, const char*> failures[] = {{"No answer", "Waiting (Failed to connect to 127.0.0.1"},
        {"No sender", "The e-mail could not be sent. Check the e-mail settings in System Option."}};
    for (const auto& [subject, state] : failures) {
        Mails().CreateEmail(subject, "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
        QCOMPARE(rows.index(0, 1).data().toString(), subject);
        // Only the start is compared, since the reason goes on with further details.
        QTRY_VERIFY(rows.index(0, 3).data().toString().startsWith(state));
        The<CSystemManager>().GetEmailConfig()->SetEmailFrom("");
    }
}

SENTREL_CLIENT_TEST_MAIN(EmailTest)
#include "EmailTest.moc"
