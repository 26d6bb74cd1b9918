#include "platform/postiva/Postiva.h"
#include "fixtures/MailServer.h"
#include "fixtures/TestMain.h"

#include <QTemporaryDir>

#include <cstring>

#include <dlfcn.h>
#include <netdb.h>

using fixtures::CMailServer;

// Becomes true only when a lookup of the silent name has sat out its full wait. It is atomic
// because the lookup may run on another thread than the test that reads it.
static std::atomic<bool> g_hasNameServerGivenUp = false;

// For one name, all name servers are silent.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** addresses)
{
    // This definition stands before that of the C library for the whole program, so RTLD_NEXT is
    // needed to find the real one. A plain call would end up here again.
    static auto* const next = reinterpret_cast<decltype(&::getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    // getaddrinfo may be called without a name, and a string_view must not be made from a null
    // pointer, so the null check has to come first.
    if (!name || std::string_view(name) != "silent.test")
        return next(name, service, hints, addresses);
    // The wait must be longer than send_mail may take once sending is stopped, or
    // NothingIsSentAtTheEnd could not tell an abandoned lookup from a finished one.
    std::this_thread::sleep_for(std::chrono::seconds(40));
    g_hasNameServerGivenUp = true;
    return EAI_AGAIN;
}

static MailAddressStruct Address(const char* name, const char* address)
{
    MailAddressStruct result;
    std::strncpy(result.Name, name, sizeof result.Name - 1);
    std::strncpy(result.Address, address, sizeof result.Address - 1);
    return result;
}

// A mail that cleans up after itself: a failing QCOMPARE returns from the test at once, and the
// destructor still releases the files. The base is value-initialised so that a mail on which
// Construct was not called has a defined state, which BadFilesAreRefused needs.
struct Mail : MailStruct {
    Mail()
        : MailStruct()
    {
    }
    ~Mail() { release_attachment(this); }

    // Returns 0 on success and a negative number for records that are turned down. The text has a
    // line with a single dot and a letter outside ASCII, both of which MailArrives looks for.
    // Although "gb2312" is passed, the letter is expected to arrive as UTF-8. With authentication
    // 0 no log-in takes place, even if send_mail is given an account.
    int Construct(const std::vector<MailAddressStruct>& receivers, const char* subject = "Test", int authentication = 0)
    {
        const MailAddressStruct sender = Address("", "client@site.test");
        return construct_mail(this, &sender, receivers.data(), int(receivers.size()), subject, "3",
            "First line\n.\nÜber", "gb2312", authentication);
    }
};

class PostivaTest : public QObject {
    Q_OBJECT

private slots:
    // Runs before the first test. A mail that went by way of this proxy would not arrive, so the
    // successful sends also show that the setting does not touch mails.
    void initTestCase() { qputenv("ALL_PROXY", "http://127.0.0.1:1"); } // it is for web pages

    void MailArrives();
    void Authentication_data();
    void Authentication();
    void RefusedReceiversKeepTheMailFromNoOther();
    void FailureIsExplained_data();
    void FailureIsExplained();
    void MailWithoutTlsIsNotSentWhenItIsDemanded();
    void TlsIsUsedWhenOffered_data();
    void TlsIsUsedWhenOffered();
    void BrokenHandshakeIsAFailureForNow_data();
    void BrokenHandshakeIsAFailureForNow();
    void BadRecordsAreRefused_data();
    void BadRecordsAreRefused();
    void BadFilesAreRefused();
    void NothingIsSentAtTheEnd(); // the last: there is no way back
};

void PostivaTest::MailArrives()
{
    QTemporaryDir folder;
    // The umlaut and the space have to be escaped in the name of the attachment: ü is C3 BC in
    // UTF-8 and becomes %C3%BC, the space becomes %20.
    QFile picture(folder.filePath(QString::fromUtf8("Büro 1.bmp")));
    QVERIFY(picture.open(QIODevice::WriteOnly) && picture.write("picture") > 0);
    picture.close();
    const QByteArray path = picture.fileName().toUtf8();
    // Points into path, which therefore has to live until add_local_file has returned.
    const char* const files[] = {path.constData()};
    // One copy has 34 characters in 41 bytes, four have 164 bytes, and base64 turns these into 220
    // characters. That is too much for one encoded word of at most 75, so the subject has to be
    // split.
    const QString subject = QString::fromUtf8("Bewegung erkannt – Kamera „Büro“, ").repeated(4);

    CMailServer server;
    Mail mail;
    QCOMPARE(mail.Construct(
                 {Address("Ann", "ann@site.test"), Address("Jörg", "joerg@site.test")}, subject.toUtf8().constData()),
        0);
    QCOMPARE(add_local_file(&mail, files, 1), 0);
    QCOMPARE(send_mail("127.0.0.1", server.Port(), "", "", &mail), 0);
    // Finish hands over the lines that the server received, so it comes after the mail was sent.
    const QByteArrayList lines = server.Finish();

    QVERIFY(lines.contains("EHLO [127.0.0.1]"));
    QVERIFY(lines.contains("MAIL FROM:<client@site.test>"));
    QVERIFY(lines.contains("RCPT TO:<ann@site.test>"));
    QVERIFY(lines.contains("RCPT TO:<joerg@site.test>"));
    // The sender was given no name, so the address stands alone, without empty quotes before it.
    QVERIFY(lines.contains("From: <client@site.test>"));
    // The header is folded after the comma. A plain name is quoted, while Jörg becomes an encoded
    // word on the next line, whose leading space marks it as a continuation.
    QVERIFY(lines.contains("To: \"Ann\" <ann@site.test>,"));
    QVERIFY(lines.contains(" =?UTF-8?B?SsO2cmc=?= <joerg@site.test>"));
    QVERIFY(lines.contains("First line"));
    QVERIFY(lines.contains("..")); // a dot alone would end the mail
    // The text is sent as quoted-printable: Ü is C3 9C in UTF-8.
    QVERIFY(lines.contains("=C3=9Cber"));
    // Seven bytes give twelve characters of base64, few enough to stand on one line and be found
    // as a whole.
    QVERIFY(lines.contains(QByteArray("picture").toBase64()));
    QVERIFY(lines.contains("Content-Type: image/bmp"));
    QVERIFY(lines.join('\n').contains("filename*=UTF-8''B%C3%BCro%201.bmp"));

    // Each word of the subject is text of its own, on a line of its own.
    QString received;
    const auto isSubject = [](const QByteArray& line) { return line.startsWith("Subject: "); };
    // Starts at the subject and goes on through its continuation lines. Without a subject the loop
    // does not run, received stays empty and the comparison at the end fails.
    for (auto line = std::find_if(lines.begin(), lines.end(), isSubject); line != lines.end(); ++line) {
        // The pattern is 11 characters long. In the first line it is found at 8, right after
        // "Subject:", and in a continuation line at 0. A line without it, or another header that
        // has it further in, ends the subject.
        const qsizetype word = line->indexOf(" =?UTF-8?B?");
        if (word < 0 || (word > 0 && !isSubject(*line)))
            break;
        // The longest line is the first: 8 characters for "Subject:", one space and an encoded
        // word of 75 make 84.
        QVERIFY(line->size() <= 84);
        // Takes off the 11 characters before the base64 and the "?=" after it. Each word is
        // decoded alone, so a letter whose bytes were spread over two words would come out damaged
        // and spoil the comparison.
        received += QString::fromUtf8(QByteArray::fromBase64(line->mid(word + 11).chopped(2)));
    }
    QCOMPARE(received, subject);
}

// The first column is what the server offers in its greeting, the last the AUTH line that the
// client should answer with. An empty last column means that no log-in may be tried.
void PostivaTest::Authentication_data()
{
    QTest::addColumn<QByteArray>("offered");
    QTest::addColumn<QByteArray>("account");
    QTest::addColumn<int>("wanted");
    QTest::addColumn<QByteArray>("taken");
    const QByteArray account = "desk@site.test";
    QTest::newRow("with account") << QByteArray("AUTH PLAIN") << account << 1 << QByteArray("AUTH PLAIN");
    QTest::newRow("without account") << QByteArray("AUTH PLAIN") << QByteArray() << 1 << QByteArray();
    QTest::newRow("switched off") << QByteArray("AUTH PLAIN") << account << 0 << QByteArray();
    // GSSAPI stands first in the offer, but an account and a password are of no use for it without
    // Kerberos, so the client has to pass it over.
    QTest::newRow("Kerberos, too") << QByteArray("AUTH GSSAPI PLAIN LOGIN") << account << 1 << QByteArray("AUTH PLAIN");
    // CRAM-MD5 is to be preferred to PLAIN, as it proves knowledge of the password without sending
    // it.
    QTest::newRow("hashed") << QByteArray("AUTH CRAM-MD5 PLAIN") << account << 1 << QByteArray("AUTH CRAM-MD5");
}

void PostivaTest::Authentication()
{
    QFETCH(QByteArray, offered);
    QFETCH(QByteArray, account);
    QFETCH(int, wanted);
    QFETCH(QByteArray, taken);
    CMailServer server(offered);
    Mail mail;
    QCOMPARE(mail.Construct({Address("", "ann@site.test")}, "Test", wanted), 0);
    QCOMPARE(send_mail("127.0.0.1", server.Port(), account.constData(), "pass word", &mail), 0);
    const QByteArrayList lines = server.Finish();
    // Counts over the whole talk, so a second attempt with another method would be noticed as
    // well.
    QCOMPARE(lines.join('\n').count("AUTH"), taken.isEmpty() ? 0 : 1);
    QVERIFY(taken.isEmpty() || lines.contains(taken));
    // PLAIN sends an empty identity, the account and the password, with a zero byte before each of
    // the last two: 1 + 14 + 1 + 9 = 25 bytes. The length must be given because the text would
    // otherwise end at its first byte. The line must also be absent when another method or none is
    // used.
    QCOMPARE(lines.contains(QByteArray("\0desk@site.test\0pass word", 25).toBase64()), taken == "AUTH PLAIN");
}

void PostivaTest::RefusedReceiversKeepTheMailFromNoOther()
{
    // The server refuses what begins with this text, so bob and ben are turned down and eve is
    // accepted. The prefix ends before the domain and thus fits however the umlaut in it is sent.
    CMailServer server({}, "RCPT TO:<b");
    Mail mail;
    QCOMPARE(
        mail.Construct({Address("", "bob@site.test"), Address("", "ben@bücher.test"), Address("", "eve@site.test")}),
        0);
    // One accepted receiver is enough for success. The refusals are found in the complaints alone.
    QCOMPARE(send_mail("127.0.0.1", server.Port(), "", "", &mail), 0);
    // Complaints are looked up by the address as it was given to Construct, also for the domain
    // with an umlaut.
    for (const QByteArray receiver : {"bob@site.test", "ben@bücher.test"})
        QCOMPARE(QByteArray(get_complaint(&mail, receiver)).trimmed(), receiver + ": 550 no");
    QCOMPARE(QByteArray(get_complaint(&mail, "eve@site.test")) + get_complaint(&mail, ""), "");
    const QByteArrayList lines = server.Finish();
    QVERIFY(lines.contains("RCPT TO:<eve@site.test>") && lines.contains("First line"));
}

// A reply that begins with 5 is final, one that begins with 4 asks to try again later. Only in the
// second case, or when no server was reached, is the receiver expected in the deferred list, where
// a semicolon follows the address.
void PostivaTest::FailureIsExplained_data()
{
    QTest::addColumn<QByteArray>("refused");
    QTest::addColumn<QByteArray>("refusal");
    QTest::addColumn<QByteArray>("complaint");
    QTest::addColumn<QByteArray>("deferred");
    const QByteArray no = "550 no", later = "450 later", ann = "ann@site.test";
    QTest::newRow("login") << QByteArray("AUTH") << no << no << QByteArray();
    // A hyphen after the code announces a further line. Both lines have to reach the complaint,
    // with the line break between them.
    QTest::newRow("several lines") << QByteArray("AUTH") << QByteArray("535-no,\r\n535 never")
                                   << QByteArray("535-no,\r\n535 never") << QByteArray();
    QTest::newRow("receiver") << QByteArray("RCPT") << no << ann + ": " + no << QByteArray();
    QTest::newRow("message") << QByteArray("DATA") << no << no << QByteArray();
    QTest::newRow("receiver for now") << QByteArray("RCPT") << later << ann + ": " + later << ann + ';';
    QTest::newRow("message for now") << QByteArray("DATA") << later << later << ann + ';';
    // An empty refused text makes the test turn to port 1. Nobody has decided about the mail
    // there, so it may be tried again.
    QTest::newRow("no server") << QByteArray() << QByteArray() << QByteArray("Failed to connect") << ann + ';';
}

void PostivaTest::FailureIsExplained()
{
    QFETCH(QByteArray, refused);
    QFETCH(QByteArray, refusal);
    QFETCH(QByteArray, complaint);
    // The server offers PLAIN, answers lines that begin with refused with refusal, and has no
    // folder with a certificate.
    CMailServer server("AUTH PLAIN", refused, {}, refusal);
    Mail mail;
    QCOMPARE(mail.Construct({Address("", "ann@site.test")}, "Test", 1), 0);
    QCOMPARE(send_mail("127.0.0.1", refused.isEmpty() ? 1 : server.Port(), "operator", "wrong", &mail), -1);
    // Some failures concern the mail and others one receiver. Joining both complaints lets one
    // comparison serve all rows.
    const QByteArray told = QByteArray(get_complaint(&mail, "")) + get_complaint(&mail, "ann@site.test");
    // Compares the beginning only, so further words may follow, such as the details after "Failed
    // to connect".
    QVERIFY2(told.startsWith(complaint), told);
    QTEST(QByteArray(get_deferred_receivers(&mail)), "deferred");
}

void PostivaTest::MailWithoutTlsIsNotSentWhenItIsDemanded()
{
    // Offers a log-in but no STARTTLS, so the client has to give up before it sends the password
    // or the sender's address.
    CMailServer server("AUTH PLAIN");
    Mail mail;
    QCOMPARE(mail.Construct({Address("", "ann@site.test")}, "Test", 1), 0);
    QCOMPARE(send_mail_SSL("127.0.0.1", server.Port(), "operator", "secret", &mail), -1);
    // Joined to one text because contains on the list would find whole lines only, and "MAIL" is
    // just the start of one.
    const QByteArray talk = server.Finish().join('\n');
    QVERIFY(!talk.contains("AUTH"));
    QVERIFY(!talk.contains("MAIL"));
}

// The server has a certificate that it made itself. Where TLS is merely used because it is
// offered, an unknown certificate does not stop the mail. Where it is demanded, the certificate
// must be trusted.
void PostivaTest::TlsIsUsedWhenOffered_data()
{
    QTest::addColumn<bool>("demanded");
    QTest::addColumn<bool>("trusted");
    QTest::addColumn<int>("result");
    QTest::newRow("not asked for") << false << false << 0;
    QTest::newRow("trusted server") << true << true << 0;
    QTest::newRow("unknown server") << true << false << -1;
}

void PostivaTest::TlsIsUsedWhenOffered()
{
    QFETCH(bool, demanded);
    QFETCH(bool, trusted);
    const QTemporaryDir folder;
    QVERIFY(fixtures::MakeCertificate(folder.path()));
    // OpenSSL takes its trusted certificates from the file that this variable names, so the
    // server's own certificate becomes a known one. It has to be set before the mail is sent.
    if (trusted)
        qputenv("SSL_CERT_FILE", folder.filePath("cert.pem").toUtf8());

    // The text is put into the server's greeting as it stands, so the line break and "250-" make a
    // second offer of it.
    CMailServer server("STARTTLS\r\n250-AUTH CRAM-MD5", {}, folder.path()); // no other way to log in
    Mail mail;
    QCOMPARE(mail.Construct({Address("", "ann@site.test")}, "Test", 1), 0);
    QTEST((demanded ? send_mail_SSL : send_mail)("127.0.0.1", server.Port(), "desk", "secret", &mail), "result");
    // The variable belongs to the whole process and would otherwise make the server trusted in the
    // next row, too.
    qunsetenv("SSL_CERT_FILE");
    // Holds for the unknown server as well: its certificate is seen only after STARTTLS.
    QVERIFY(server.Finish().contains("STARTTLS"));
}

// A lost connection may be better next time, so the receiver is deferred. A server that answers
// the handshake with plain text will do so again, so that failure is final and the list stays
// empty.
void PostivaTest::BrokenHandshakeIsAFailureForNow_data()
{
    QTest::addColumn<QByteArray>("answer");
    QTest::addColumn<QByteArray>("deferred");
    QTest::newRow("server hangs up") << QByteArray() << QByteArray("ann@site.test;");
    QTest::newRow("server speaks no TLS") << QByteArray("500 what?\r\n") << QByteArray();
}

void PostivaTest::BrokenHandshakeIsAFailureForNow()
{
    QFETCH(QByteArray, answer);
    // Here the text to refuse is matched with the first byte of the handshake, and an empty answer
    // makes the server hang up.
    CMailServer server("STARTTLS", "\x16", {}, answer); // with which every handshake begins
    Mail mail;
    QCOMPARE(mail.Construct({Address("", "ann@site.test")}), 0);
    QCOMPARE(send_mail("127.0.0.1", server.Port(), "", "", &mail), -1);
    QTEST(QByteArray(get_deferred_receivers(&mail)), "deferred");
}

// A line break would start a header or a command of its own, and ">,<" would make two addresses of
// one. Each row has one such fault, or lacks the address, so that no other check can be the one
// that refuses it.
void PostivaTest::BadRecordsAreRefused_data()
{
    QTest::addColumn<QByteArray>("name");
    QTest::addColumn<QByteArray>("address");
    QTest::addColumn<QByteArray>("subject");
    QTest::newRow("subject") << QByteArray() << QByteArray("ann@site.test") << QByteArray("Test\r\nBcc: eve@evil.test");
    QTest::newRow("address") << QByteArray() << QByteArray("ann@site.test\nRCPT TO:<eve@evil.test>") << QByteArray();
    QTest::newRow("second address") << QByteArray() << QByteArray("ann@site.test>,<eve@evil.test") << QByteArray();
    QTest::newRow("name") << QByteArray("Ann\r\nBcc: eve@evil.test") << QByteArray("ann@site.test") << QByteArray();
    QTest::newRow("no address") << QByteArray("Ann") << QByteArray() << QByteArray();
}

void PostivaTest::BadRecordsAreRefused()
{
    QFETCH(QByteArray, name);
    QFETCH(QByteArray, address);
    QFETCH(QByteArray, subject);
    Mail mail;
    QVERIFY(mail.Construct({Address(name.constData(), address.constData())}, subject.constData()) < 0);
    QCOMPARE(send_mail("127.0.0.1", 1, "", "", &mail), -1);
}

void PostivaTest::BadFilesAreRefused()
{
    Mail mail;
    QVERIFY(add_local_file(&mail, nullptr, 0) < 0); // not constructed
    QCOMPARE(mail.Construct({}), 0);
    // No files are no failure, and the null pointer is not looked at when the count is 0.
    QCOMPARE(add_local_file(&mail, nullptr, 0), 0);
    const char* const missing[] = {"/nowhere/a.jpg"};
    QVERIFY(add_local_file(&mail, missing, 1) < 0);
    // The test program itself serves as a file that is sure to exist.
    const QByteArray program = QCoreApplication::applicationFilePath().toUtf8();
    // The limit lies between the two calls: 98 files are refused, and 97 are taken by the same
    // mail afterwards.
    const std::vector<const char*> files(98, program.constData());
    QVERIFY(add_local_file(&mail, files.data(), 98) < 0);
    QCOMPARE(add_local_file(&mail, files.data(), 97), 0);
    QCOMPARE(send_mail("127.0.0.1", 1, "", "", &mail), -1); // nobody to receive it
    // Releasing must be harmless when nothing is left: it happens twice here and once more in the
    // destructor.
    release_attachment(&mail);
    release_attachment(&mail);
}

void PostivaTest::NothingIsSentAtTheEnd()
{
    CMailServer server;
    Mail mail;
    QCOMPARE(mail.Construct({Address("", "ann@site.test")}), 0);
    // Comes after Construct, so it is a mail in good order, with a server ready for it, that is
    // not sent.
    stop_sending();
    QCOMPARE(send_mail("127.0.0.1", server.Port(), "", "", &mail), -1);
    QVERIFY(!server.Finish().contains("DATA"));
    // The lookup of this name takes 40 seconds. The flag is still false afterwards only if
    // send_mail came back without waiting for its end.
    QCOMPARE(send_mail("silent.test", 25, "", "", &mail), -1);
    QVERIFY(!g_hasNameServerGivenUp);
}

// The class with Q_OBJECT stands in a source file, so the output of moc has to be included after
// it.
SENTREL_TEST_MAIN(PostivaTest)
#include "PostivaTest.moc"
