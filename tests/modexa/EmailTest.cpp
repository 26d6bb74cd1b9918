#include "fixtures/client/Client.h"
#include "fixtures/MailServer.h"
#include "logical/Local/LocalDataManager.h"
#include "platform/modexa/EmailManager.h"
#include "platform/modexa/EmailMgrDialog.h"
#include "platform/modexa/SendEmailDlg.h"

#include <QLineEdit>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QTemporaryFile>
#include <QTreeView>

#include <thread>

using namespace fixtures;
using namespace sentrel;

static CEmailManager& Mails()
{
    return *SentrelGUIToolkit::CUiSingleton<CEmailManager>::Instance();
}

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
    void initTestCase()
    {
        qputenv("NO_PROXY", "*");
        StartClient({.Pages = false});
    }

    void MailsAreSentInOrder();
    void RefusedReceiverIsToldOnce();
    void FailureIsTold_data();
    void FailureIsTold();
    void QueueTakesNoMoreAlarmMails();
    void MailsThatWaitAtTheExitAreLoggedAsFailed();
    void OperatorSendsPicture();
    void ListShowsWhatBecameOfMails();

private:
    static bool AreAllDone()
    {
        return std::all_of(Mails().GetEmails().begin(), Mails().GetEmails().end(),
            [](const CEmailEx& mail) { return mail.Progress == CEmailEx::Sent || mail.Progress == CEmailEx::Failed; });
    }
    static int CountLogRows(int type)
    {
        std::vector<OperationLogStruct> rows;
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
        Mails().CreateEmail("Motion\r\nYard", "Alarm Source: Yard", {}, CEmailEx::PlainText, CEmailEx::Automatic);
        Mails().CreateEmail("Second", "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
    }).join();
    QTRY_COMPARE(Mails().GetEmails().size(), 2);
    QTRY_VERIFY(AreAllDone());

    const QByteArrayList lines = server.Finish();
    QCOMPARE(lines.count("RCPT TO:<ann@site.test>"), 2);
    QCOMPARE(lines.count("RCPT TO:<bob@site.test>"), 2);
    QVERIFY(lines.indexOf("Subject: Motion Yard") != -1);
    QVERIFY(lines.indexOf("Subject: Second") > lines.indexOf("Subject: Motion Yard"));
    QCOMPARE(Mails().GetEmails().last().Progress, CEmailEx::Sent);
    QTRY_COMPARE(CountLogRows(OperationLogStruct::EmailSendSuccess), 2);
    QCOMPARE(Notices(), QStringList()); // the operator did not ask for them
}

void EmailTest::RefusedReceiverIsToldOnce()
{
    CMailServer server({}, "RCPT TO:<bob@");
    Configure(server.Port());
    for (int alarm = 0; alarm < 2; ++alarm)
        Mails().CreateEmail("Motion", "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
    QTRY_VERIFY(AreAllDone());
    QCOMPARE(server.Finish().count("Subject: Motion"), 2);
    QCOMPARE(TakeNotices(), QStringList("The mail server refuses the receiver: bob@site.test"));
}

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
    const int logged = CountLogRows(OperationLogStruct::EmailSendFailed);
    Configure(1, receivers.toStdString());
    const QString subject = QTest::currentDataTag();
    Mails().CreateEmail(subject, "", attachment.isEmpty() ? QStringList() : QStringList(attachment),
        CEmailEx::PlainText, CEmailEx::Manual);
    QTRY_VERIFY(AreAllDone());
    QTEST(Mails().GetEmails().last().ErrorCode, "errorCode");
    QTRY_COMPARE(CountLogRows(OperationLogStruct::EmailSendFailed), logged + 1);
    QCOMPARE(Notices().filter(subject).size(), 1);
}

void EmailTest::QueueTakesNoMoreAlarmMails()
{
    Configure(1);
    const qsizetype before = Mails().GetEmails().size();
    for (int i = 0; i < CEmailManager::MaxWaiting + 2; ++i)
        Mails().CreateEmail("Alarm", "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
    Mails().CreateEmail("By hand", "", {}, CEmailEx::PlainText, CEmailEx::Manual);
    const auto state = [&](int place) { return Mails().GetEmails()[before + place].Progress; };
    QCOMPARE(state(0), CEmailEx::Sending);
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
    StopClient();
    StartClient({.Pages = false});
    QCOMPARE(CountLogRows(OperationLogStruct::EmailSendFailed), Alarms);
}

void EmailTest::OperatorSendsPicture()
{
    CMailServer server;
    Configure(server.Port());
    QTemporaryFile picture;
    QVERIFY(picture.open() && picture.write("picture") > 0 && picture.flush());

    CSendEmailDlg dialog(nullptr, {picture.fileName()}, "Email Snapshot", "Camera Name: Yard\nCreate Time: now");
    dialog.show();
    auto* receivers = dialog.findChild<QLineEdit*>("m_pEditReceivers");
    QCOMPARE(receivers->text(), "ann@site.test; bob@site.test");
    const qsizetype before = Mails().GetEmails().size();
    for (const char* wrong : {"", "ann", "ann@site.test bob@site.test", "a@b;c@d;e@f;g@h"}) {
        receivers->setText(wrong);
        dialog.GetConfirmBtn()->click();
        QVERIFY(dialog.isVisible() && !TakeTip().isEmpty());
    }
    QCOMPARE(Mails().GetEmails().size(), before);

    receivers->setText("eve@site.test");
    dialog.findChild<QPlainTextEdit*>("m_pEditBody")->setPlainText("Look at this");
    dialog.GetConfirmBtn()->click();
    QCOMPARE(dialog.result(), int(QDialog::Accepted));
    QTRY_VERIFY(AreAllDone());
    const QByteArrayList lines = server.Finish();
    QVERIFY(lines.contains("RCPT TO:<eve@site.test>") && !lines.contains("RCPT TO:<ann@site.test>"));
    QVERIFY(lines.contains("Subject: Email Snapshot"));
    QVERIFY(lines.contains("Look at this"));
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
    QCOMPARE(rows.index(0, 1).data().toString(), "Email Snapshot");
    QCOMPARE(rows.index(0, 2).data().toString(), "eve@site.test");
    QCOMPARE(rows.index(0, 3).data().toString(), "Sent");

    Configure(1);
    for (const char* subject : {"No answer", "No sender"}) {
        Mails().CreateEmail(subject, "", {}, CEmailEx::PlainText, CEmailEx::Automatic);
        QCOMPARE(rows.index(0, 1).data().toString(), subject);
        QTRY_COMPARE(rows.index(0, 3).data().toString(),
            "The e-mail could not be sent. Check the e-mail settings in System Option.");
        The<CSystemManager>().GetEmailConfig()->SetEmailFrom("");
    }
}

SENTREL_CLIENT_TEST_MAIN(EmailTest)
#include "EmailTest.moc"
