/*
 * Checks the configuration records of simulated devices: which exist, how large they are, whether
 * they agree with each other and whether written ones last. A record is chosen by command number
 * and channel, and written with the number after the one that reads it, such as 1024 and 1025. It
 * has to be read before it may be written. Failures are told by a false return and
 * TALV_GetLastError(), in batches also by a status for each item.
 */
#include "api/records/AlarmPorts.h"
#include "api/records/Channels.h"
#include "api/records/Device.h"
#include "fixtures/TestMain.h"
#include "talviksdk/TestSite.h"

#include <cstring>

static const QByteArray siteFile = R"(
<site user="admin" password="secret">
  <device name="Recorder" address="10.0.0.1" holiday="1" lacks="1034">
    <camera name="Door"/>
    <camera name="Hall" fisheye="1"/>
    <camera name="Barrier" ip="1" aux="pir wireless help"/>
    <camera name="All" zero="1"/>
    <input name="Bell"/>
    <input name="Loop" ip="1"/>
    <output name="Siren"/>
    <output name="Lamp" ip="1"/>
  </device>
  <device name="Centre" address="10.0.0.2" kind="cascade"/>
  <device name="Archive" address="10.0.0.3" kind="storage" type="203" groups="2" used="70" disks="3"/>
</site>)";

class DeviceRecordsTest : public QObject {
    Q_OBJECT

private slots:
    void init() { QVERIFY(OpenSite(siteFile)); }
    void cleanup()
    {
        // Written records outlast TALV_Cleanup(), as KeepsEveryByteOverARestart shows, so they are
        // reset while the site is still up; otherwise the next test could find them.
        site::Execute("reset *");
        TALV_Cleanup();
    }

    void ReadsWhatTheDeviceHas_data()
    {
        QTest::addColumn<QString>("address");
        QTest::addColumn<unsigned>("command");
        QTest::addColumn<int>("channel");
        QTest::addColumn<unsigned>("size");
        QTest::addColumn<unsigned>("error");
        // The typed parameters turn literals such as 0 into unsigned before they are streamed, as
        // Qt Test wants each value to have exactly its column's type.
        const auto row = [](const char* name, const char* address, unsigned command, int channel, unsigned size,
                             unsigned error) { QTest::newRow(name) << address << command << channel << size << error; };
        row("device record", "10.0.0.1", 100, -1, 132, 0);
        row("picture alarms", "10.0.0.1", 6179, 1, 77140, 0);
        row("IP channel", "10.0.0.1", 6179, 33, 77140, 0);
        // Door and Hall are channels 1 and 2, and Barrier with ip="1" is 32 + 1 = 33, so 4 lies in
        // the gap between them.
        row("no such channel", "10.0.0.1", 6179, 4, 77140, 23);
        row("IP input", "10.0.0.1", 1024, 32, 1020, 0);
        row("no such output", "10.0.0.1", 1026, 1, 280, 23);
        row("fisheye camera", "10.0.0.1", 3211, 2, 68, 0);
        row("no fisheye camera", "10.0.0.1", 3211, 1, 68, 23);
        row("no auxiliary alarms", "10.0.0.1", 3209, 1, 15332, 23);
        row("lacking command", "10.0.0.1", 1034, -1, 3204, 23);
        row("wrong size", "10.0.0.1", 1100, -1, 179, 3004);
        row("unknown command", "10.0.0.1", 99, -1, 4, 23);
        row("command 0", "10.0.0.1", 0, 1, 68, 23);
        row("batch command", "10.0.0.1", 3366, 1, 920, 23);
        row("server exceptions", "10.0.0.2", 1130, 0xffff, 2364, 0);
        row("none on a recorder", "10.0.0.1", 1130, 0xffff, 2364, 23);
        row("second group", "10.0.0.3", 1062, 1, 50792, 0);
        row("third group", "10.0.0.3", 1062, 2, 50792, 23);
        row("storage channel", "10.0.0.3", 1004, 128, 508, 0);
        row("storage server's disks", "10.0.0.3", 6013, 1, 1028, 0);
    }
    void ReadsWhatTheDeviceHas()
    {
        QFETCH(QString, address);
        QFETCH(unsigned, command);
        QFETCH(int, channel);
        QFETCH(unsigned, size);
        QFETCH(unsigned, error);
        const int user = LogIn(address.toUtf8());
        // The filling shows whether a failed read has left the caller's buffer untouched.
        QByteArray record(size, 'x');
        const bool read = TALV_GetDVRConfig(user, command, channel, record.data(), size, nullptr);
        QCOMPARE(read ? 0 : TALV_GetLastError(), error);
        if (!read) {
            QCOMPARE(record, QByteArray(size, 'x'));
            return;
        }
        std::uint32_t sizeWord = 0;
        std::memcpy(&sizeWord, record.constData(), 4);
        QCOMPARE(sizeWord, size);
    }

    // What several records tell about the same thing must agree, or a page shows rows that don't exist.
    void RecordsAgreeWithEachOther()
    {
        const int user = LogIn("10.0.0.1");
        DeviceCfgStruct device;
        DeviceCfgExStruct deviceEx;
        IPChannelCfgStruct channels;
        IPAlarmInCfgStruct inputs;
        QVERIFY(TALV_GetDVRConfig(user, 100, -1, &device, sizeof(device), nullptr));
        QVERIFY(TALV_GetDVRConfig(user, 1100, -1, &deviceEx, sizeof(deviceEx), nullptr));
        QVERIFY(TALV_GetDVRConfig(user, 1062, 0, &channels, sizeof(channels), nullptr));
        QVERIFY(TALV_GetDVRConfig(user, 1050, 0, &inputs, sizeof(inputs), nullptr));
        // Bell is the one input of the device itself, Door and Hall are its two analog channels,
        // and Barrier is the one IP channel. The camera with zero="1" is in none of these counts.
        // Slot 0 names IP device 1; a 0 in slot 1 means that it is free.
        QCOMPARE(int(device.alarmInputs), 1);
        QCOMPARE(int(deviceEx.analogChannels), 2);
        QCOMPARE(int(device.ipChannels), 1);
        QCOMPARE(int(deviceEx.ipChannels), 1);
        QCOMPARE(int(deviceEx.typeCode), 101);
        QCOMPARE(channels.firstIpChannel, 33U);
        QCOMPARE(int(channels.streams[0].deviceIdLow), 1);
        QCOMPARE(int(channels.streams[1].deviceIdLow), 0);
        QCOMPARE(int(inputs.inputs[0].ipDeviceId), 1);
        QCOMPARE(int(inputs.inputs[1].ipDeviceId), 0);

        // A group has 64 slots, so group 1 begins with device 65 and slot 5 holds 65 + 5 = 70, the
        // last one that used="70" allows.
        QVERIFY(TALV_GetDVRConfig(LogIn("10.0.0.3"), 1062, 1, &channels, sizeof(channels), nullptr));
        QCOMPARE(int(channels.streams[5].deviceIdLow), 70); // its devices count on across the groups
        QCOMPARE(int(channels.streams[6].deviceIdLow), 0);
    }

    void KeepsEveryByteOverARestart()
    {
        int user = LogIn("10.0.0.1");
        QByteArray record(77140, 0);
        QVERIFY(TALV_GetDVRConfig(user, 6179, 33, record.data(), 77140, nullptr));
        // Starts at 4 to keep the size word. Neighbouring bytes differ by 3 or 4 (124 >> 3 = 15,
        // then 155 >> 3 = 19), so a byte that is lost or moved shows up.
        for (qsizetype i = 4; i < record.size(); ++i)
            record[i] = char(i * 31 >> 3);
        QVERIFY(TALV_SetDVRConfig(user, 6180, 33, record.constData(), 77140));
        TALV_Cleanup();
        QVERIFY(TALV_Init(Home()));
        user = LogIn("10.0.0.1");
        QByteArray again(77140, 0);
        QVERIFY(TALV_GetDVRConfig(user, 6179, 33, again.data(), 77140, nullptr));
        QVERIFY(again == record);
        QVERIFY(TALV_RestoreConfig(user));
        QVERIFY(TALV_GetDVRConfig(user, 6179, 33, again.data(), 77140, nullptr));
        QVERIFY(again != record);
    }

    void RefusesARecordThatWasNeverRead()
    {
        const int user = LogIn("10.0.0.1");
        QByteArray record(1020, 0);
        // The size and the buffer are right here; the write fails only because this record has not
        // been read yet.
        QVERIFY(!TALV_SetDVRConfig(user, 1025, 0, record.constData(), 1020));
        QCOMPARE(TALV_GetLastError(), 3004U);
        QVERIFY(TALV_GetDVRConfig(user, 1024, 0, record.data(), 1020, nullptr));
        QVERIFY(!TALV_SetDVRConfig(user, 1025, 0, record.constData(), 1019));
        QVERIFY(!TALV_SetDVRConfig(user, 1025, 0, nullptr, 1020));
        QVERIFY(!TALV_SetDVRConfig(user, 1024, 0, record.constData(), 1020));
        QCOMPARE(TALV_GetLastError(), 23U);
        // None of the refused writes may have stored anything. After the good write below, the
        // record is listed under its reading command and channel, 1024-0, although 1025 wrote it.
        QCOMPARE(Run("records Recorder"), std::string());
        record[37] = 0;
        record[40] = 0x11;
        QVERIFY(TALV_SetDVRConfig(user, 1025, 0, record.constData(), 1020));
        // The log of calls names the offsets whose bytes differ from the record as it was, here
        // the two that were just set.
        QVERIFY(Run("calls SetDVRConfig 1025 0 ok changed 37,40").size() > 0);
        QCOMPARE(Run("records Recorder"), std::string("1024-0\n"));
    }

    void OneItemOfABatchFails()
    {
        const int user = LogIn("10.0.0.1");
        // Each condition begins with its own size, 76, followed by a channel. The device has
        // channels 1 and 33 but no 9, so only the middle item can fail.
        const EventChannelCondition conditions[]{{76, 1, 1, {}}, {76, 9, 1, {}}, {76, 33, 1, {}}};
        std::uint32_t status[3] = {7, 7, 7};
        QByteArray records(3 * 364, 0);
        // The call as a whole succeeds although one item fails. The status array tells which, and
        // the last error is that of the first failed item: 23 here, but 7 after the write below,
        // where item 0 fails before item 1.
        QVERIFY(TALV_GetDeviceConfig(user, 3364, 3, conditions, 3 * 76, status, records.data(), 3 * 364));
        QCOMPARE(status[0], 0U);
        QCOMPARE(status[1], 23U);
        QCOMPARE(status[2], 0U);
        QCOMPARE(TALV_GetLastError(), 23U);
        QCOMPARE(records.mid(364, 364), QByteArray(364, 0));

        // The item that was not read is not written either.
        records[364 * 2 + 5] = 77;
        // Items count from 1 in a rule, so item=1 is the one with status[0].
        Run("refuse Recorder 7 call=SetDeviceConfig channel=1 item=1");
        QVERIFY(TALV_SetDeviceConfig(user, 3365, 3, conditions, 3 * 76, status, records.constData(), 3 * 364));
        QCOMPARE(status[0], 7U);
        QCOMPARE(status[1], 23U);
        QCOMPARE(status[2], 0U);
        QCOMPARE(TALV_GetLastError(), 7U);
        QCOMPARE(Run("records Recorder 3364 33 5").substr(0, 2), std::string("4d"));

        QVERIFY(!TALV_GetDeviceConfig(user, 3364, 3, conditions, 2 * 76, status, records.data(), 3 * 364));
        // In 32 bits, 0x40000001 * 76 wraps round to 76 and 0x40000001 * 364 to 364, so both sizes
        // would seem to fit. The count must be refused all the same.
        QVERIFY(!TALV_GetDeviceConfig(user, 3364, 0x40000001, conditions, 76, status, records.data(), 364));
        QCOMPARE(TALV_GetLastError(), 3004U);
    }

    void ListsWantTheirSizeWordPreset()
    {
        const int user = LogIn("10.0.0.3");
        QByteArray list(2760, 0);
        // The size word is still 0 here; the caller has to set it to the size of the list before
        // the call.
        QVERIFY(!TALV_GetPDList(user, list.data()));
        QCOMPARE(TALV_GetLastError(), 3004U);
        const std::uint32_t size = 2760;
        std::memcpy(list.data(), &size, sizeof(size));
        QVERIFY(TALV_GetPDList(user, list.data()));

        QVERIFY(TALV_RemoteControl(user, 3223, nullptr, 0));
        QVERIFY(TALV_RemoteControl(user, 3220, list.data(), 80));
        QVERIFY(!TALV_RemoteControl(user, 3221, list.data(), 24));
    }

    void KeepsItsClock()
    {
        const int user = LogIn("10.0.0.1");
        // 2031 is no leap year, so February ends on the 28th.
        TALV_TIME time{2031, 2, 29, 23, 59, 0};
        QVERIFY2(!TALV_SetDVRConfig(user, 119, 0, &time, sizeof(time)), "there is no such day");
        time = {2031, 3, 1, 12, 30, 0};
        QVERIFY(TALV_SetDVRConfig(user, 119, 0, &time, sizeof(time)));
        TALV_Cleanup();
        QVERIFY(TALV_Init(Home()));
        QVERIFY(TALV_GetDVRConfig(LogIn("10.0.0.1"), 118, 0, &time, sizeof(time), nullptr));
        QCOMPARE(time.year, 2031);
        QCOMPARE(time.hour, 12);
        // The clock starts at 12:30:00 and goes on running over the restart, so a slow run may
        // already read 12:31.
        QVERIFY(time.minute == 30 || time.minute == 31);
    }
};

SENTREL_TEST_MAIN(DeviceRecordsTest)
#include "DeviceRecordsTest.moc"
