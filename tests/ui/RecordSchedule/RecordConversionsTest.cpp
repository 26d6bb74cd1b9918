/*
 * Checks how a week of recording segments and a storage server's channel list are turned into the
 * records that devices exchange, with no client or network involved. The schedule cases read a
 * week out of a record and write it back, while the channel cases add, find, correct and remove
 * cameras in a list of blocks. Both compare raw bytes, so a change to a byte that no field names
 * fails as well.
 */
#include "fixtures/TestMain.h"

#include "ui/RecordSchedule/RecordSegments.h"
#include "ui/RecordSchedule/ServerChannels.h"

using namespace Sentrel;
using SentrelGUIToolkit::Schedule;
using SentrelGUIToolkit::ScheduleData;
namespace LoginBy = sentrel::LoginBy;

namespace {

// Copies the value as it lies in memory, reserved bytes included.
template <class T> QByteArray Bytes(const T& value)
{
    return {reinterpret_cast<const char*>(&value), sizeof(value)};
}

// Needs at least one group, since the first block is written to without a check. The other blocks
// stay zeroed.
CServerChannels EmptyServer(int type, int groups)
{
    std::vector<IPChannelCfgStruct> blocks(groups);
    blocks[0].firstIpChannel = 1;
    return {type, blocks};
}

// Spreads the device number over two octets so that more than 256 devices differ: 319 gives 1 and
// 63.
CameraSource Direct(int device, int channel = 1)
{
    CameraSource source;
    source.Camera.ChannelNo = channel;
    source.Camera.DevicePort = 8000;
    source.Login = {LoginBy::Address, QString("10.1.%1.%2").arg(device / 256).arg(device % 256).toStdString(), 8000,
        "admin", "secret", "Gate"};
    return source;
}

} // namespace

class RecordConversionsTest : public QObject {
    Q_OBJECT

private slots:
    void aWeekChangesOnlyWhereItWasEdited()
    {
        RecordCfgStruct loaded{};
        loaded.allDay[0] = {.enabled = 1, .type = 2};
        loaded.schedule[0][1] = {{3, 0, 4, 0}, 5, {}}; // behind the mark
        loaded.schedule[1][3] = {{8, 0, 24, 30}, 11, {1, 2, 3}};
        loaded.schedule[2][0] = {{8, 0, 9, 0}, 7, {}};
        Schedule schedule = RecordSegments::ReadWeek(loaded);
        RecordCfgStruct record = loaded;
        // A week that nobody edited must give back the same bytes, even for a stop at 24:30 and a
        // segment with its reserved bytes set.
        RecordSegments::WriteWeek(record, schedule, 8);
        QCOMPARE(Bytes(record), Bytes(loaded));

        schedule[3] = {{QTime(1, 5), QTime(12, 30, 45), ScheduleData::Command},
            {QTime(20, 0), ScheduleData::EndOfDay(), ScheduleData::Event}};
        RecordSegments::WriteWeek(record, schedule, 8);
        // Eight bytes a segment: 01:05 to 12:30 with type 5, the 45 seconds dropped, then 20:00 to
        // 24:00 with type 3.
        QCOMPARE(Bytes(record.schedule[3]).first(24).toHex(), "01050c1e0500000014001800030000000000000000000000");
        QCOMPARE(Bytes(record.schedule[1]), Bytes(loaded.schedule[1]));
        QCOMPARE(Bytes(record.schedule[2]), Bytes(loaded.schedule[2]));
        QCOMPARE(record.allDay[0].enabled, 0); // a week with gaps has no marks, and Monday still records
        // Monday's mark has become a segment from 00:00 to 24:00 with the mark's type 2, and the
        // segment that lay behind the mark is gone.
        QCOMPARE(Bytes(record.schedule[0]).first(16).toHex(), "00001800020000000000000000000000");
    }

    void aWeekWithoutGapsKeepsItsMarks()
    {
        SnapshotScheduleCfgStruct record{};
        record.allDay[0].enabled = record.holidayAllDay.enabled = 1;
        Schedule schedule;
        // Fills the seven weekdays and leaves the holiday empty, so each day gets a mark and the
        // holiday loses the one it had.
        for (int day = 0; day < 7; ++day)
            schedule[day] = {{QTime(0, 0), ScheduleData::EndOfDay(), ScheduleData::Event}};
        RecordSegments::WriteWeek(record, schedule, 8);
        RecordSegments::WriteHoliday(record, schedule, 8);
        QCOMPARE(Bytes(record.allDay).first(8).toHex(), "0103000000000000");
        QCOMPARE(Bytes(record.schedule[1][0]).toHex(), "0000180003000000");
        QCOMPARE(record.holidayAllDay.enabled, 0);
    }

    void aServerFillsUpWithoutLosingACamera_data()
    {
        QTest::addColumn<int>("type");
        QTest::addColumn<int>("room");
        // Five blocks are handed over in each case. Type 202 uses 64 slots of them, the other two
        // use 5 * 64 = 320.
        QTest::newRow("202") << 202 << 64;
        QTest::newRow("203") << 203 << 320;
        QTest::newRow("2213") << 2213 << 320;
    }

    void aServerFillsUpWithoutLosingACamera()
    {
        QFETCH(const int, type);
        QFETCH(const int, room);
        CServerChannels server = EmptyServer(type, 5);
        for (int camera = 0; camera < room; ++camera)
            QCOMPARE(server.Add(Direct(camera)), camera);
        QVERIFY(!server.FindFreeSlot(Direct(room)) && !server.Add(Direct(room)));

        const CServerChannels full = server;
        // Slot 63 for type 202, otherwise 255, the last one of the fourth block. The other cameras
        // must keep their slots.
        const int gone = std::min(room - 1, 255);
        server.Remove(gone);
        for (int camera = 0; camera < room; ++camera)
            QCOMPARE(server.Find(Direct(camera)).value_or(-1), camera == gone ? -1 : camera);
        // The freed slot is the only gap, so the camera returns to it and the blocks end up byte
        // for byte as they were.
        QCOMPARE(server.Add(Direct(gone)), gone);
        for (int group = 0; group < 5; ++group)
            QVERIFY(Bytes(server.GetBlocks()[group]) == Bytes(full.GetBlocks()[group]));
    }

    void aSharedDeviceGoesWithItsLastChannel()
    {
        CServerChannels server = EmptyServer(202, 1);
        server.Add(Direct(1, 1));
        server.Add(Direct(1, 2));
        // Both channels share the first device entry, so the second is unused. The entry has to
        // outlive the first removal and go with the second.
        QCOMPARE(server.GetBlocks()[0].devices[1].enabled, 0);
        server.Remove(0);
        QCOMPARE(server.Find(Direct(1, 2)), 1);
        server.Remove(1);
        QVERIFY(Bytes(server.GetBlocks()[0]) == Bytes(EmptyServer(202, 1).GetBlocks()[0]));
    }

    void numbersFromTheServerAreBounded()
    {
        std::vector<IPChannelCfgStruct> blocks(1);
        blocks[0].groups = 4000;
        blocks[0].firstIpChannel = 33;
        // The number of groups is bounded at both ends: 4000 is cut to 16, and zero still counts
        // as one block.
        QCOMPARE(CServerChannels::CountBlocks(blocks[0]), 16);
        QCOMPARE(CServerChannels::CountBlocks({}), 1);
        // The block has room for 64 device entries, (19028 - 84) / 296, so an id made of 200
        // points past them and must match nothing.
        blocks[0].streams[0].deviceIdLow = blocks[0].streams[0].deviceIdHigh = 200;
        blocks[0].streams[0].channel = 1;
        for (IPDeviceEntryStruct& device : blocks[0].devices)
            device.enabled = 1;
        for (const int type : {202, 2213}) {
            CServerChannels server(type, blocks);
            QVERIFY(!server.Find(Direct(1)));
            QVERIFY(!server.Add(Direct(1))); // free slots, but no room for the device
            // Slots count from 0 and channels from the server's first IP channel, hence 33 + 2.
            QCOMPARE(server.ToChannelNo(2), 35);
        }
    }

    void aCameraThatIsReachedInANewWayKeepsItsSlot()
    {
        for (const int type : {202, 203, 2213}) {
            CServerChannels server = EmptyServer(type, 2);
            for (const int channel : {1, 2})
                server.Add(Direct(1, channel));
            CameraSource source = Direct(9, 2); // its device has moved
            QVERIFY(!server.Find(source));
            // The former way is what leads to slot 1. Without it the moved camera is a stranger to
            // the server.
            source.FormerWays = {Direct(1, 2)};
            QCOMPARE(server.Find(source), 1);
            // The first call rewrites the slot and says so, the second finds nothing left to
            // change.
            QVERIFY(server.Correct(1, source) && !server.Correct(1, source));
            QCOMPARE(server.Find(Direct(9, 2)), 1);
            // Channel 1 still uses the old device entry, so the correction of channel 2 must not
            // overwrite it.
            QCOMPARE(server.Find(Direct(1, 1)), 0);

            source.MediaServer = {1, "Relay", "10.0.0.7", 554, 0};
            source.FormerWays = {Direct(9, 2)};
            QVERIFY(server.Correct(1, source));
            // A slot that goes through a media server no longer matches the direct way to the same
            // device.
            QVERIFY(!server.Find(Direct(9, 2)));
            server.Remove(server.Find(source).value());
            server.Remove(0);
            QVERIFY(Bytes(server.GetBlocks()[0]) == Bytes(EmptyServer(type, 2).GetBlocks()[0]));
        }
    }

    void aLoginThatNoEntryCanHoldIsRefused()
    {
        CameraSource onBoard = Direct(1), longName = Direct(1), longPassword = Direct(1);
        onBoard.IsOnBoard = true;
        longName.Login.UserName.assign(33, 'x');
        longPassword.Login.UserPwd.assign(17, 'x');
        CServerChannels server = EmptyServer(202, 1);
        // A password of 16 characters fits, one of 17 doesn't. A refusal must leave the block
        // untouched, without a half-written device entry.
        for (const CameraSource& source : {onBoard, longName, longPassword})
            QVERIFY(!server.Add(source));
        QVERIFY(Bytes(server.GetBlocks()[0]) == Bytes(EmptyServer(202, 1).GetBlocks()[0]));
    }

    void everyWayToACameraIsFoundAgain_data()
    {
        QTest::addColumn<int>("mode");
        QTest::addColumn<QString>("address");
        QTest::addColumn<bool>("relayed");
        QTest::addColumn<int>("kind"); // -1: no slot can hold it
        QTest::addColumn<int>("passwordAt"); // in the block
        // Offset of the first stream in the block. A direct camera keeps its password in the
        // device table before it, the other kinds within their own slot.
        const int slot = 19028;
        QTest::newRow("IPv6") << 0 << "fe80::1" << false << 0 << 84 + 36;
        QTest::newRow("domain") << 0 << "gate.example" << false << 0 << 84 + 36;
        QTest::newRow("relayed") << 0 << "gate.example" << true << 1 << slot + 480;
        QTest::newRow("address server") << 2 << "10.0.0.9" << false << 2 << slot + 274;
        QTest::newRow("both servers") << 2 << "10.0.0.9" << true << 3 << slot + 420;
        QTest::newRow("domain server") << 3 << "ddns.example" << false << 5 << slot + 192;
        QTest::newRow("relayed domain server") << 3 << "ddns.example" << true << -1 << 0;
        QTest::newRow("address server by name") << 2 << "find.example" << false << -1 << 0;
    }

    void everyWayToACameraIsFoundAgain()
    {
        QFETCH(const int, mode);
        QFETCH(const QString, address);
        QFETCH(const bool, relayed);
        QFETCH(const int, kind);
        QFETCH(const int, passwordAt);
        CameraSource source = Direct(1, 33);
        source.Login.LoginMode = mode;
        source.Login.LoginAddress = address.toStdString();
        if (relayed)
            source.MediaServer = {1, "Relay", "10.0.0.7", 554, 0};
        CServerChannels server = EmptyServer(203, 1);
        const QByteArray empty = Bytes(server.GetBlocks()[0]);
        QCOMPARE(server.Add(source).has_value(), kind >= 0);
        if (kind >= 0) {
            QCOMPARE(server.GetBlocks()[0].streams[0].kind, kind);
            // What Add has just written needs no correction.
            QVERIFY(!server.Correct(0, source));
            source.Login.UserPwd = "sixteen letters!";
            // The password is no part of what identifies a camera, so a changed one still leads to
            // the slot and can be corrected there.
            QCOMPARE(server.Find(source), 0);
            QVERIFY(server.Correct(0, source) && !server.Correct(0, source));
            QCOMPARE(Bytes(server.GetBlocks()[0]).sliced(passwordAt, 16), "sixteen letters!");
            source.Login.UserPwd += "!"; // would be cut
            QVERIFY(!server.Correct(0, source));
            QCOMPARE(Bytes(server.GetBlocks()[0]).sliced(passwordAt, 16), "sixteen letters!");
            ++source.Camera.ChannelNo;
            QVERIFY(!server.Find(source));
            server.Remove(0);
        }
        QVERIFY(Bytes(server.GetBlocks()[0]) == empty);
    }
};

SENTREL_TEST_MAIN(RecordConversionsTest)
#include "RecordConversionsTest.moc"
