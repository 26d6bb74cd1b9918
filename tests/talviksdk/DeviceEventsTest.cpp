/*
 * Runs a site of simulated devices and checks what a program hears from them through its
 * callbacks. Each test opens the site, logs in, switches the guard on and gives commands as text,
 * such as "alarm Recorder motion 1". The messages come from other threads and are gathered in a
 * Mailbox or met with latches on the test's stack. The tests therefore clear the callback before
 * these go out of scope, which works because clearing waits for running calls.
 */
#include "fixtures/TestMain.h"
#include "talviksdk/TestSite.h"

#include <atomic>
#include <future>
#include <latch>
#include <thread>

// The tests count on these details. Door and Hall are channels 1 and 2 of the Recorder, while
// Barrier, with its own address, is channel 33. The three disks have the numbers 0 to 2.
static const QByteArray siteFile = R"(
<site user="admin" password="secret">
  <device name="Recorder" address="10.0.0.1" disks="3">
    <camera name="Door"/>
    <camera name="Hall"/>
    <camera name="Barrier" ip="1" aux="pir wireless"/>
    <input name="Bell"/>
  </device>
  <device name="Old" address="10.0.0.2" oldAlarms="1"><camera name="Yard"/></device>
  <device name="Centre" address="10.0.0.3" kind="cascade"/>
</site>)";

struct Message {
    int command;
    int userId;
    QByteArray bytes;
};

// Copies the bytes and the user's number, since the buffer and the alarmer belong to the caller.
// The last parameter is the mailbox that was given when the callback was set.
static void Collect(int command, TALV_ALARMER* alarmer, char* buffer, unsigned length, void* user)
{
    static_cast<Mailbox<Message>*>(user)->Put({command, alarmer->userId, QByteArray(buffer, length)});
}

class DeviceEventsTest : public QObject {
    Q_OBJECT

private slots:
    void init() { QVERIFY(OpenSite(siteFile)); }
    void cleanup()
    {
        TALV_SetDVRMessageCallBack_V30(nullptr, nullptr);
        TALV_SetExceptionCallBack(nullptr, nullptr);
        TALV_Cleanup();
    }

    void TurnsWordsIntoMessages_data()
    {
        QTest::addColumn<QString>("address");
        QTest::addColumn<QString>("line");
        QTest::addColumn<int>("command");
        QTest::addColumn<int>("size");
        QTest::addColumn<QByteArray>("set"); // bytes that must stand at the offset before them
        // The line is also the name of its row, so a failure shows the command.
        const auto row = [](const char* address, const char* line, int command, int size, const char* set) {
            QTest::newRow(line) << address << line << command << size << QByteArray(set);
        };
        // From offset 168 there is one byte per channel: channel 1 is at 168 and channel 33 at 168
        // + 32 = 200. The zero after each shows that the neighbour is not set.
        row("10.0.0.1", "Recorder motion 1 33", 0x4000, 268, "0:03000000 168:0100 200:0100");
        row("10.0.0.1", "Recorder input 0 2", 0x4000, 268, "0:0000000000000000 104:0001 168:00");
        // Disks are counted from 0, so disks 0 and 2 set the first and third byte.
        row("10.0.0.1", "Recorder disk-error 0 2", 0x4000, 268, "0:05000000 232:01000100");
        // The old device sends another command, and each channel takes four bytes instead of one.
        row("10.0.0.2", "Old loss", 0x1100, 216, "0:02000000 88:0100000000000000");
        row("10.0.0.1", "Recorder wireless 33 2", 0x2820, 340, "4:2100000002 45:02");
        // The temperature is sent in hundredths: 45.5 becomes 4550, which is 11C6 and stands with
        // its low byte first.
        row("10.0.0.3", "Centre hot 4 45.5", 0x1104, 156, "4:0204 16:c611000000");
        // One byte per fan: the first is at 24 and the 32nd at 24 + 31 = 55.
        row("10.0.0.3", "Centre fan 1 32", 0x1104, 156, "4:04 24:0100 55:01");
        row("10.0.0.3", "Centre subsystem 3 7", 0x1104, 156, "4:05 8:030700");
        row("10.0.0.1", "Recorder intrusion 2", 0x1102, 340, "48:08000000 314:02");
        row("10.0.0.1", "Recorder face 2", 0x1112, 284, "207:02");
        row("10.0.0.1", "Recorder scene 2", 0x1130, 280, "151:02");
        row("10.0.0.1", "Recorder defocus 2", 0x1151, 216, "151:02");
        row("10.0.0.1", "Recorder audio-jump 33", 0x1150, 220, "4:02 155:21");
        row("10.0.0.1", "Recorder quality 33", 0x6000, 64, "4:21000000");
        // Sends the given command and bytes as they are, with no structure around them.
        row("10.0.0.1", "Recorder raw 0x1150 0102", 0x1150, 2, "0:0102");
    }
    void TurnsWordsIntoMessages()
    {
        QFETCH(QString, address);
        QFETCH(QString, line);
        QFETCH(int, command);
        QFETCH(int, size);
        QFETCH(QByteArray, set);
        Mailbox<Message> mailbox;
        TALV_SetDVRMessageCallBack_V30(Collect, &mailbox);
        const int user = LogIn(address.toUtf8());
        // The same command has to fail first, as there is a log-in but no guard yet. Otherwise the
        // message below would prove nothing about TALV_SetGuard.
        QVERIFY2(!site::Execute("alarm " + line.toStdString()).ok, "no log-in has the guard on");
        QVERIFY(TALV_SetGuard(user, true));
        Run("alarm " + line.toStdString());
        const std::vector<Message> messages = mailbox.Take(1);
        QCOMPARE(messages.size(), 1U);
        QCOMPARE(messages[0].command, command);
        QCOMPARE(messages[0].userId, user);
        QCOMPARE(messages[0].bytes.size(), size);
        for (const QByteArray& part : set.split(' ')) {
            // Each part is an offset and the bytes in hex. Two digits are one byte, so "200:0100"
            // compares two bytes from offset 200.
            const QByteArray expected = part.split(':')[1];
            QCOMPARE(messages[0].bytes.mid(part.split(':')[0].toInt(), expected.size() / 2).toHex(), expected);
        }
        TALV_SetDVRMessageCallBack_V30(nullptr, nullptr);
    }

    void SaysWhyAnAlarmCannotBe_data()
    {
        QTest::addColumn<QString>("line");
        QTest::addColumn<QString>("why");
        QTest::newRow("channel") << "Recorder motion 9"
                                 << "has no channel 9";
        QTest::newRow("disk") << "Recorder disk-full 3"
                              << "has no disk 3";
        // Channel 33 is Barrier, which has a pir and a wireless sensor but none for help.
        QTest::newRow("sensor") << "Recorder help 33"
                                << "has no such sensor at Barrier";
        QTest::newRow("server") << "Recorder fan 1"
                                << "is no cascading server";
        QTest::newRow("old device") << "Old poe"
                                    << "is too old to report this";
        QTest::newRow("word") << "Recorder flood"
                              << "There is no alarm \"flood\"";
        QTest::newRow("number") << "Recorder motion one"
                                << "\"one\" is no number";
        QTest::newRow("device") << "Nowhere motion"
                                << "There is no device called \"Nowhere\"";
    }
    void SaysWhyAnAlarmCannotBe()
    {
        QFETCH(QString, line);
        QFETCH(QString, why);
        // Both devices are guarded, so a missing guard cannot be the reason for the refusal.
        QVERIFY(TALV_SetGuard(LogIn("10.0.0.1"), true));
        QVERIFY(TALV_SetGuard(LogIn("10.0.0.2"), true));
        const site::Answer answer = site::Execute("alarm " + line.toStdString());
        QVERIFY(!answer.ok);
        QVERIFY2(QString::fromStdString(answer.text).contains(why), answer.text.c_str());
    }

    void ReportsOnlyWhatItsRecordsEnable()
    {
        // An alarm, and the record, number, offset and bytes that switch it off.
        const std::pair<std::string, std::string> cases[] = {
            {"Recorder motion 1", "6179 1 41264 00"},
            {"Recorder loss 1", "6179 1 168 11"},
            {"Recorder tamper 1", "6179 1 60192 00"},
            {"Recorder input 0", "1024 0 37 00"},
            {"Recorder signal 2", "1034 -1 604 00"},
            {"Recorder disk-error 1", "1034 -1 104 00"},
            {"Recorder wireless 33 2", "3209 33 272 00"},
            {"Recorder wireless 33 1", "3209 33 44 11"},
            {"Recorder pir 33", "3209 33 3856 00"},
            {"Recorder line 2", "3360 2 712 11"},
            {"Recorder intrusion 2", "3362 2 4 00"},
            {"Recorder scene 2", "3356 2 4 00"},
            {"Recorder vca 2", "5041 2 4 00"},
            {"Centre hot", "1130 65535 4 00"},
            {"Centre board-in", "1130 65535 376 00"},
            {"Centre fan", "1130 65535 732 00"},
        };
        QVERIFY(TALV_SetGuard(LogIn("10.0.0.1"), true) && TALV_SetGuard(LogIn("10.0.0.3"), true));
        for (const auto& [alarm, bytes] : cases) {
            QVERIFY2(site::Execute("alarm " + alarm).ok, alarm.c_str());
            // Takes the device's name with the space after it. The first case becomes "records
            // Recorder 6179 1 41264 00".
            QCOMPARE(Run("records " + alarm.substr(0, alarm.find(' ') + 1) + bytes), "");
            QVERIFY2(site::Execute("alarm " + alarm).text.ends_with("is not set to report this."), alarm.c_str());
        }

        QVERIFY(OpenSite(siteFile)); // no message is on its way any more
        Mailbox<Message> mailbox;
        TALV_SetDVRMessageCallBack_V30(Collect, &mailbox);
        QVERIFY(TALV_SetGuard(LogIn("10.0.0.1"), true));
        // Channel 1 was switched off by the first case, and changed records outlast OpenSite. The
        // message therefore names channel 2 alone, with 00 at offset 168 and 01 at 169.
        Run("alarm Recorder motion 1 2");
        const std::vector<Message> messages = mailbox.Take(1);
        TALV_SetDVRMessageCallBack_V30(nullptr, nullptr);
        // Puts the records back for the tests that follow, as OpenSite does not.
        Run("reset *");
        QCOMPARE(messages.at(0).bytes.mid(168, 2).toHex(), "0001");
    }

    void KeepsTheOrderOfOneDevice()
    {
        Mailbox<Message> mailbox;
        TALV_SetDVRMessageCallBack_V30(Collect, &mailbox);
        QVERIFY(TALV_SetGuard(LogIn("10.0.0.1"), true));
        // The command's number serves as a counter, so message 0 must carry 100 and message 99
        // must carry 199.
        for (int i = 100; i < 200; ++i)
            Run("alarm Recorder raw " + std::to_string(i));
        const std::vector<Message> messages = mailbox.Take(100);
        QCOMPARE(messages.size(), 100U);
        for (int i = 0; i < 100; ++i)
            QCOMPARE(messages[std::size_t(i)].command, 100 + i);
        TALV_SetDVRMessageCallBack_V30(nullptr, nullptr);
    }

    void TwoDevicesCallAtTheSameMoment()
    {
        // Each call waits for the other one. If the devices shared a thread, the first call would
        // block the second and the test would hang.
        std::latch both(2);
        const auto meet = [](int, TALV_ALARMER*, char*, unsigned, void* user) {
            static_cast<std::latch*>(user)->arrive_and_wait();
        };
        TALV_SetDVRMessageCallBack_V30(meet, &both);
        QVERIFY(TALV_SetGuard(LogIn("10.0.0.1"), true));
        QVERIFY(TALV_SetGuard(LogIn("10.0.0.2"), true));
        Run("alarm Recorder motion");
        Run("alarm Old motion");
        both.wait();
        // A call may still be on its way out of the latch, so the callback is cleared before the
        // latch is destroyed.
        TALV_SetDVRMessageCallBack_V30(nullptr, nullptr);
    }

    void ClearingACallbackWaitsForItsCalls()
    {
        // Entered tells the test that the call has begun, mayLeave holds it there, and left is set
        // as its last act.
        struct Calls {
            std::latch entered{1}, mayLeave{1};
            std::atomic<bool> left{false};
            std::atomic<int> count{0};
        } calls;
        const auto stay = [](int, TALV_ALARMER*, char*, unsigned, void* user) {
            Calls& seen = *static_cast<Calls*>(user);
            ++seen.count;
            seen.entered.count_down();
            seen.mayLeave.wait();
            // Gives a clearing that does not wait enough time to return before left is set.
            for (int i = 0; i < 2000; ++i)
                std::this_thread::yield();
            seen.left = true;
        };
        TALV_SetDVRMessageCallBack_V30(stay, &calls);
        QVERIFY(TALV_SetGuard(LogIn("10.0.0.1"), true));
        Run("alarm Recorder motion");
        calls.entered.wait();
        Run("alarm Recorder motion"); // waits behind the first and must never arrive
        std::latch clearing(1);
        // Needs a thread of its own: clearing blocks until the call has ended, and the call ends
        // only after the test has counted mayLeave down.
        auto leftBeforeCleared = std::async(std::launch::async, [&] {
            clearing.count_down();
            TALV_SetDVRMessageCallBack_V30(nullptr, nullptr);
            return calls.left.load();
        });
        clearing.wait();
        std::this_thread::yield();
        calls.mayLeave.count_down();
        // True only if the call had finished by the time clearing returned.
        QVERIFY(leftBeforeCleared.get());
        // Ends the library's work before the count is read, so a late second call could not be
        // missed. The cleanup after the test calls it once more, which must do no harm.
        TALV_Cleanup();
        QCOMPARE(calls.count.load(), 1);
    }

    void TellsWhatHasGone()
    {
        Mailbox<std::array<int, 3>> mailbox;
        const auto note = [](int type, int userId, int channel, void* user) {
            static_cast<Mailbox<std::array<int, 3>>*>(user)->Put({type, userId, channel});
        };
        TALV_SetExceptionCallBack(note, &mailbox);
        const int user = LogIn("10.0.0.1");
        Run("offline Recorder 33");
        Run("online Recorder 33");
        Run("offline Recorder");
        // A camera that goes reports 2 and one that returns 3, each with its channel. The loss of
        // the whole device is 1 with channel 0.
        const std::vector<std::array<int, 3>> expected{{2, user, 33}, {3, user, 33}, {1, user, 0}};
        QCOMPARE(mailbox.Take(3), expected);
        // The log-in is lost together with the device.
        QVERIFY(!TALV_SetGuard(user, true));
        TALV_SetExceptionCallBack(nullptr, nullptr);
    }
};

SENTREL_TEST_MAIN(DeviceEventsTest)
#include "DeviceEventsTest.moc"
