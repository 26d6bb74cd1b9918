/*
 * Drives the device and stream configuration adapters, and the Read and Write templates, against a
 * test site and checks which SDK calls reach its devices. Before each test, init opens the site,
 * logs into the recorder as m_user and empties the call log. A test then acts through m_device,
 * m_stream or the templates and compares return values and the text of TakeCalls with what it
 * expects. TakeCalls clears the log as it reads it, so the order of calls in a test decides what a
 * comparison covers. Refusals are set up with Run before the call that should meet them.
 */
#include "api/ErrorCode.h"
#include "api/records/Channels.h"
#include "api/records/Detections.h"
#include "api/records/Device.h"
#include "api/records/Exceptions.h"
#include "api/records/PictureAlarms.h"
#include "api/records/Recording.h"
#include "CapabilitySet/DeviceConfig/DeviceConfigSDK.h"
#include "CapabilitySet/DeviceConfig/EditedRecord.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "fixtures/TestMain.h"
#include "platform/common/DeviceWork.h"
#include "platform/common/SideBySide.h"
#include "platform/rivet/Error.h"
#include "talviksdk/TestSite.h"

#include <ranges>

using namespace sentrel;
using DeviceConfig::Read;
using DeviceConfig::Write;

// One device of each kind that has records of its own.
static const QByteArray siteFile = R"(
<site user="admin" password="secret">
  <device name="Recorder" address="10.0.0.1" holiday="1">
    <camera name="Door"/>
    <camera name="Porch" aux="pir wireless help"/>
    <camera name="Barrier" ip="1"/>
    <input name="Bell"/>  <input name="Loop" ip="1"/>
    <output name="Siren"/>  <output name="Lamp" ip="1"/>
  </device>
  <device name="Archive" kind="storage" type="203" address="10.0.0.2"/>
  <device name="Centre" kind="cascade" address="10.0.0.3"/>
  <device name="Old" address="10.0.0.4" lacks="1243"><camera name="Yard"/></device>
</site>)";
// Numbers count from 1 in the order of the camera elements of the recorder. Porch is the one with
// aux inputs, so the tests of PIR, wireless and help alarms need it.
enum Channel { Door = 1, Porch = 2 };

// Satisfied when the call compiles with these arguments. The 1 takes the place of a user, and
// nothing is sent, because a requires expression is not evaluated.
template <class Record, class... Number>
concept CanRead = requires(Number... number) { Read<Record>(1, number...); };
// The number stands before the record, as in the real calls of Write. An empty pack tests the form
// without a number.
template <class Record, class... Number>
concept CanWrite = requires(Record record, Number... number) { Write(1, number..., record); };
// A record kept per channel must be read with a number and a record of the whole device without
// one. Mixing them up has to fail at compile time.
static_assert(CanRead<RecordCfgStruct, int> && !CanRead<RecordCfgStruct> && !CanRead<DeviceCfgStruct, int>);
static_assert(CanWrite<RecordCfgStruct, int> && !CanWrite<RecordCfgStruct> && !CanWrite<VideoOutCfgStruct>);
// Block6008 can be written with a number, as a test below does, but not read with one.
// MotionDetectStruct is part of a larger record, so it goes through SetMotionDetectCfg and not
// through Write.
static_assert(!CanRead<Block6008, int> && !CanWrite<MotionDetectStruct, int>);
// The result of a read must be unwrapped first, so a failed read cannot be passed on to Write by
// mistake.
static_assert(!CanWrite<std::optional<RecordCfgStruct>, int>);

// What reached the devices since the last look: "GetDVRConfig 1004 1 508 ok; ...".
static QString TakeCalls()
{
    // Without SkipEmptyParts an empty log would give one empty entry. Now it gives an empty list
    // and so the text "", which tests use to show that no call was made.
    QStringList calls = QString::fromStdString(Run("calls")).split('\n', Qt::SkipEmptyParts);
    // Drops the first two words of the line and keeps the rest, beginning with the name of the
    // function. The loop variable is a reference, so the list itself changes.
    for (QString& call : calls)
        call = call.section(' ', 2);
    // Clearing here limits the next result to later calls.
    Run("calls clear");
    return calls.join("; ");
}

// The calls that read a record and write it back. The numbers are those that real devices know.
static QString BackAndForth(int get, int set, int channel, int bytes, const char* function = "DVRConfig")
{
    // Markers are filled by number and not by place, so the function name and the channel each
    // appear twice from one argument. BackAndForth(1004, 1005, 2, 508) gives "GetDVRConfig 1004 2
    // 508 ok; SetDVRConfig 1005 2 508 ok changed nothing".
    return QString("Get%1 %2 %4 %5 ok; Set%1 %3 %4 %5 ok changed nothing")
        .arg(function)
        .arg(get)
        .arg(set)
        .arg(channel)
        .arg(bytes);
}

// The module is part of the comparison, so an error that the client raised itself does not pass
// for one of the device, even with the same code.
static Rivet::Error::ErrorCode DeviceError(int code)
{
    return {ErrorModule::DeviceSDK, code};
}

// Qt Test runs init before and cleanup after each test function and each data row, so a test may
// change or refuse records and still leave the next one a new login and an empty log.
class DeviceConfigTest : public QObject {
    Q_OBJECT

    int m_user = -1;
    // The adapters get the user with each call, so one object serves the recorder, the archive and
    // the centre alike.
    CDeviceConfigSDK m_device;
    CStreamConfigSDK m_stream;

    // The calls that it takes to read with one method and to write that with the other.
    template <class Adapter, class Get, class Set, class... Number>
    static QString Carry(const Adapter& adapter, Get get, Set set, int user, Number... number)
    {
        // Leaves out earlier calls, such as a login made just before, so that the result holds
        // this pair alone.
        TakeCalls();
        const auto record = (adapter.*get)(user, number...);
        // A failed read ends the chain before the write, since there is no record to pass. The
        // prefix "failed: " makes the comparison fail and shows the calls made up to then.
        return record && (adapter.*set)(user, number..., *record) == 0 ? TakeCalls() : "failed: " + TakeCalls();
    }

    // Changes one byte of a record, writes it and reads it again to see the change arrive. A
    // record that cannot be read skips the second read, and one that cannot be written has only to
    // be readable.
    template <class Record> bool CarriesAChange()
    {
        // The pack is empty for records without a number, so one lambda serves both forms of Read.
        const auto read = [&](auto... number) -> std::optional<Record> {
            if constexpr (DeviceConfig::Readable<Record>)
                return Read<Record>(m_user, number...);
            // A record that cannot be read has to be built here, with its size filled in as a read
            // would have done.
            return Record{{.size = sizeof(Record)}};
        };
        const auto carry = [&](auto... number) {
            auto record = read(number...);
            if constexpr (DeviceConfig::Writable<Record>) {
                // The comma operator changes the byte before Write sees the record. A value XOR
                // 0x55 always differs from the value itself, for example 0 becomes 0x55, so the
                // byte read back cannot match by having stayed as it was.
                return record && (record->other[0] ^= 0x55, Write(m_user, number..., *record) == 0)
                    && (!DeviceConfig::Readable<Record> || read(number...)->other[0] == record->other[0]);
            }
            return record.has_value();
        };
        // The choice must be made at compile time, because the form of Read or Write that does not
        // suit the record would not compile.
        if constexpr (DeviceConfig::Numbered<Record>)
            return carry(Door);
        else
            return carry();
    }
    // The argument carries nothing but its types. Each type runs in a lambda of its own because
    // QVERIFY2 returns from the function around it: one failing record then ends its own lambda
    // and the others are still tried. The message is the end of the call log, at most 200
    // characters.
    template <class... Records> void CarryAll(RecordList<Records...>)
    {
        ([&] { QVERIFY2(CarriesAChange<Records>(), qPrintable(TakeCalls().right(200))); }(), ...);
    }

private slots:
    // The site must be open before the login can find the recorder. The last TakeCalls discards
    // what these steps logged, so tests start with an empty log.
    void init()
    {
        QVERIFY(OpenSite(siteFile));
        Run("reset *");
        m_user = LogIn("10.0.0.1");
        QVERIFY(m_user > 0);
        TakeCalls();
    }
    // Qt Test calls this after a failed test too, so the SDK is released before the next init.
    void cleanup() { TALV_Cleanup(); }

    void DeviceRecordsGoWithTheirCommands()
    {
        using D = CDeviceConfigSDK;
        // Both logins come before the first Carry, which empties the log, so they do not show up
        // in the comparisons.
        const int archive = LogIn("10.0.0.2"), centre = LogIn("10.0.0.3");
        // The third number of a call depends on the record: group 0 is sent as 0, a recorder's
        // record without a number as -1, and the centre's exception record as 0xffff.
        QCOMPARE(Carry(m_device, &D::GetIPChannelCfgByGroup, &D::SetIPChannelCfgByGroup, m_user, 0),
            BackAndForth(1062, 1063, 0, 50792));
        QCOMPARE(Carry(m_device, &D::GetCVRRecordChannelInfo, &D::SetCVRRecordChannelInfo, archive, 0),
            BackAndForth(6013, 6014, 0, 1028));
        QCOMPARE(Carry(m_device, &D::GetExceptionCfg, &D::SetExceptionCfg, m_user), BackAndForth(1034, 1035, -1, 3204));
        QCOMPARE(Carry(m_device, &D::GetExceptionCfgEx, &D::SetExceptionCfgEx, centre),
            BackAndForth(1130, 1131, 0xffff, 2364));

        // The && operators run the four reads from left to right, which is the order of the
        // expected text. GetIPChannelCfg takes no group and asks for group 0.
        QVERIFY(m_device.GetDeviceCfgEx(m_user) && m_device.GetIPChannelCfg(m_user));
        QVERIFY(m_device.GetHardDiskCfg(m_user) && m_device.GetVideoOutCfg(m_user));
        QCOMPARE(TakeCalls(),
            "GetDVRConfig 1100 -1 180 ok; GetDVRConfig 1062 0 50792 ok; GetDVRConfig 1054 -1 4760 ok; GetDVRConfig "
            "1028 -1 1372 ok");
        // The device lacks this record on channel 1 and refuses both ways with 23. The write goes
        // out even though the record is empty, and its failure is returned as -1.
        QVERIFY(!m_device.GetAuxAlarmCfg(m_user) && m_device.SetAuxAlarmCfg(m_user, {}) == -1);
        QCOMPARE(TakeCalls(), "GetDVRConfig 3209 1 15332 error 23; SetDVRConfig 3210 1 15332 error 23");
    }

    void ChannelRecordsGoWithTheirCommands()
    {
        using S = CStreamConfigSDK;
        // Porch is used throughout, so a channel fixed at 1 by mistake would show. The cast makes
        // the pack deduce int and not the enum.
        const auto carry = [&](auto get, auto set) { return Carry(m_stream, get, set, m_user, int(Porch)); };
        const auto single = [](int get, int set, int bytes) { return BackAndForth(get, set, Porch, bytes); };
        // These records travel through GetDeviceConfig and SetDeviceConfig, the other pair of SDK
        // functions, so the expected name differs along with the numbers.
        const auto batch = [](int get, int set, int bytes) {
            return BackAndForth(get, set, Porch, bytes, "DeviceConfig");
        };
        QCOMPARE(carry(&S::GetRecordCfg, &S::SetRecordCfg), single(1004, 1005, 508));
        QCOMPARE(carry(&S::GetHolidayRecordCfg, &S::SetHolidayRecordCfg), single(1252, 1253, 92));
        QCOMPARE(carry(&S::GetSnapshotScheduleCfg, &S::SetSnapshotScheduleCfg), single(1282, 1283, 596));
        QCOMPARE(carry(&S::GetSnapshotCfg, &S::SetSnapshotCfg), single(1280, 1281, 1840));
        QCOMPARE(carry(&S::GetCabacCfg, &S::SetCabacCfg), single(6118, 6119, 36));
        // The template argument alone picks the pair of commands. The three holiday records have
        // the same 276 bytes, so a mix-up would show in the command numbers and not in the size.
        QCOMPARE(carry(&S::GetHolidayHandleCfg<MotionHolidayStruct>, &S::SetHolidayHandleCfg<MotionHolidayStruct>),
            single(1242, 1243, 276));
        QCOMPARE(carry(&S::GetHolidayHandleCfg<VILostHolidayStruct>, &S::SetHolidayHandleCfg<VILostHolidayStruct>),
            single(1244, 1245, 276));
        QCOMPARE(
            carry(&S::GetHolidayHandleCfg<HideAlarmHolidayStruct>, &S::SetHolidayHandleCfg<HideAlarmHolidayStruct>),
            single(1246, 1247, 276));
        QCOMPARE(carry(&S::GetAudioExceptionCfg, &S::SetAudioExceptionCfg), batch(3366, 3367, 920));
        QCOMPARE(carry(&S::GetDefocusCfg, &S::SetDefocusCfg), batch(3364, 3365, 364));
        QCOMPARE(carry(&S::GetFaceDetectCfg, &S::SetFaceDetectCfg), batch(3352, 3353, 892));
        QCOMPARE(carry(&S::GetTraversePlaneCfg, &S::SetTraversePlaneCfg), batch(3360, 3361, 1440));
        QCOMPARE(carry(&S::GetFieldDetectionCfg, &S::SetFieldDetectionCfg), batch(3362, 3363, 1696));
        QCOMPARE(carry(&S::GetSceneChangeCfg, &S::SetSceneChangeCfg), batch(3356, 3357, 956));
        // The order is the reverse of the other pairs: 5041 reads and 5040 writes.
        QCOMPARE(carry(&S::GetVCADetectionCfg, &S::SetVCADetectionCfg), batch(5041, 5040, 1468));
    }

    // The device refuses the reads 1134 and 6001 without their size word.
    void PlainRecordsGoToADeviceAndBack()
    {
        CarryAll(PlainRecords());
        // GetStartOfBlock1161 returns the first 1956 bytes of this block. With a size word of four
        // bytes, other[1951] is byte 1955, the last one inside, so changing it shows that the
        // start reaches to its very end.
        auto whole = Read<Block1161>(m_user).value();
        whole.other[1951] = 7;
        QCOMPARE(Write(m_user, whole), 0);
        const auto start = m_device.GetStartOfBlock1161(m_user).value();
        QCOMPARE(sizeof start, 1956U);
        // The comparison begins with the size field, so the start must carry the same size value
        // as the whole block.
        QCOMPARE(std::memcmp(&start, &whole, sizeof start), 0);
    }

    void ASaveWritesOnlyWhatWasEdited()
    {
        // Save gets these two as callbacks and decides itself whether to call them, so the call
        // log shows what it did.
        const auto read = [&] { return m_stream.GetRecordCfg(m_user, Door); };
        const auto write = [&](const RecordCfgStruct& record) { return m_stream.SetRecordCfg(m_user, Door, record); };
        DeviceConfig::CEditedRecord record = m_stream.GetRecordCfg(m_user, Door);
        TakeCalls();
        record->keepDays = 7;
        // Restore drops the edit. Save then has nothing to write and returns 0 without asking the
        // device.
        record.Restore();
        QCOMPARE(record.Save(read, write), 0);
        QCOMPARE(TakeCalls(), "");

        record->keepDays = 7;
        // The refusal lasts for one call, and that is the read with which Save begins. Save must
        // report -1 and keep the edit, so that trying again can still store it.
        Run("refuse Recorder 3002 times=1");
        QCOMPARE(record.Save(read, write), -1);
        QVERIFY(record.IsModified());
        TakeCalls();
        QCOMPARE(record.Save(read, write), 0);
        QCOMPARE(record.Save(read, write), 0);
        // Two saves lead to one read and one write: the first stores the edit and leaves the
        // record unmodified, so the second makes no call.
        QCOMPARE(TakeCalls(), "GetDVRConfig 1004 1 508 ok; SetDVRConfig 1005 1 508 ok changed 492");

        Run("refuse Recorder 3002 times=1");
        // A failed read leaves the edited record empty. Saving it returns 0 and writes nothing, so
        // the log holds the one failed read.
        record = m_stream.GetRecordCfg(m_user, Door);
        QVERIFY(!record);
        QCOMPARE(Rivet::Error::GetLastError(), DeviceError(TALV_ERROR_UNREACHABLE));
        QCOMPARE(record.Save(read, write), 0);
        QCOMPARE(TakeCalls(), "GetDVRConfig 1004 1 508 error 3002");
    }

    // Another client sets the schedule, and later all days, while a page edits the rest of the record.
    void ASaveTakesNothingBackThatWasSetSince()
    {
        const auto read = [&] { return m_stream.GetRecordCfg(m_user, Door); };
        const auto write = [&](const RecordCfgStruct& record) { return m_stream.SetRecordCfg(m_user, Door, record); };
        // Reads and writes the whole record past the page, which keeps its older copy. The page
        // has to be read first for the two to differ.
        const auto setElsewhere = [&](auto change) {
            RecordCfgStruct record = read().value();
            change(record);
            QCOMPARE(write(record), 0);
        };
        DeviceConfig::CEditedRecord page = read();
        setElsewhere([](RecordCfgStruct& record) {
            // The stop hour becomes 18, which is checked after the page has been saved.
            record.schedule[5][0].time = {8, 0, 18, 0};
            record.redundant = 1;
        });
        page->preRecord = 3;
        // Toggling is an edit whatever the device held before, whereas a fixed value might already
        // be there.
        page->withAudio = !page->withAudio;
        QCOMPARE(page.Save(read, write), 0);
        // Save reads the record again and puts only the page's edits into it. The result has stop
        // hour 18 and redundant 1 from elsewhere beside preRecord 3 from the page.
        const RecordCfgStruct held = read().value();
        QCOMPARE(int(held.schedule[5][0].time.stopHour), 18);
        QCOMPARE(held.preRecord, 3U);
        QCOMPARE(int(held.redundant), 1);
        // After saving, the page holds the merged record byte for byte, including what was set
        // elsewhere, and no longer counts as modified.
        QVERIFY(std::memcmp(&*page, &held, sizeof held) == 0 && !page.IsModified());

        // A day's segments and its mark "all day" are one thing: whoever chose last chose both.
        setElsewhere([](RecordCfgStruct& record) { record.allDay[5].enabled = !record.allDay[5].enabled; });
        // The page edits a segment of day 5 and leaves its mark alone, but both are saved
        // together. If the mark was 0 and was set to 1 elsewhere, it is 0 again after this save.
        page->schedule[5][0].time.stopHour = 12;
        QCOMPARE(page.Save(read, write), 0);
        QCOMPARE(read()->allDay[5].enabled, held.allDay[5].enabled);
        QCOMPARE(int(read()->schedule[5][0].time.stopHour), 12);
    }

    void ARefusedItemIsAFailure()
    {
        const std::vector<int> channels{Door, Porch};
        // Records come back in the order of the channels, so records[1] belongs to Porch.
        // WriteBatch pairs them in the same way.
        auto records = DeviceConfig::ReadBatch<DefocusParam>(m_user, channels).value();
        records[1].sensitivity = 9;
        QCOMPARE(DeviceConfig::WriteBatch(m_user, channels, records), 0);
        QCOMPARE(int(m_stream.GetDefocusCfg(m_user, Porch).value().sensitivity), 9);

        Run("refuse Recorder 23 channel=2 item=1");
        // The message must be announced before the call that logs it, and the test fails if it
        // does not appear. It is matched word for word, with "[i]" as it stands here.
        QTest::ignoreMessage(QtDebugMsg, "[stream config]----error SET_DEFOCUSPARAM[i], error code (23).");
        // One refused item out of two makes the whole batch fail, for writing and for reading
        // alike, so a caller never gets a partial list.
        QCOMPARE(DeviceConfig::WriteBatch(m_user, channels, records), -1);
        QCOMPARE(Rivet::Error::GetLastError(), DeviceError(TALV_ERROR_NOT_SUPPORTED));
        QVERIFY(!DeviceConfig::ReadBatch<DefocusParam>(m_user, channels));
        QTest::ignoreMessage(QtDebugMsg, "[stream config]----error SET_VCA_DETION_PARAM[0], error code (23).");
        QCOMPARE(m_stream.SetVCADetectionCfg(m_user, Porch, {}), -1);

        TakeCalls();
        // An empty list of channels, or two channels with one record, is refused before a call is
        // made, as the empty log shows.
        QVERIFY(!DeviceConfig::ReadBatch<DefocusParam>(m_user, {}));
        records.pop_back();
        QCOMPARE(DeviceConfig::WriteBatch(m_user, channels, records), -1);
        QCOMPARE(TakeCalls(), "");
    }

    // Else the client would wait for the device at each further question as long as at the first.
    void ADeviceThatIsSilentOnceIsNotAskedAgainInTheSameWork()
    {
        // Only one call is refused, so the device would answer a second one. A further failure
        // therefore proves that the device was not asked.
        Run("refuse Recorder 3002 times=1");
        const auto isSilent = [&] {
            return !Read<RecordCfgStruct>(m_user, Door) && Rivet::Error::GetLastError() == DeviceError(3002);
        };
        {
            // The lifetime of this object bounds the work: while it exists, the first failure with
            // 3002 is remembered and answers later questions, with the same error code.
            const CDeviceWork work;
            QVERIFY(isSilent() && isSilent());
            bool isSilentInLine = false;
            // Work passed to RunSideBySide shares what is known about the device. The flag starts
            // as false, so the check also fails if the function does not run before the call
            // returns.
            RunSideBySide({[&] { isSilentInLine = isSilent(); }});
            QVERIFY(isSilentInLine);
            QCOMPARE(TakeCalls(), QString("GetDVRConfig 1004 1 508 error 3002"));
        }
        // With the work over, the device is asked again and now answers.
        QVERIFY(Read<RecordCfgStruct>(m_user, Door));
    }

    void NegativeNumbersReachTheDeviceWithFewCommands()
    {
        // User -1 is stopped in the client, so the error names the client's module and not the
        // device's.
        QVERIFY(!m_device.GetDeviceCfgEx(-1));
        QCOMPARE(Rivet::Error::GetLastError(), (Rivet::Error::ErrorCode{ErrorModule::Client, ErrorNo::NotLoggedIn}));
        QVERIFY(!m_stream.GetRecordCfg(m_user, -1) && !m_device.GetAlarmInCfg(m_user, -1));
        QCOMPARE(m_stream.SetPirAlarmCfg(m_user, -1, {}), -1);
        // The size is filled in, so the negative number is what remains to be refused.
        QCOMPARE(m_device.SetAlarmInCfg(m_user, -1, AlarmInCfgStruct{.size = 1020}), -1);
        QCOMPARE(TakeCalls(), "");

        // These commands pass -1 on unchanged and leave the refusal to the device, which answers
        // 23. SetAlarmOutCfg takes its number after the record, unlike the other setters here.
        QVERIFY(!m_stream.GetAuxAlarmCfg(m_user, -1));
        QCOMPARE(Write(m_user, -1, Block6008{}), -1);
        QCOMPARE(Write(m_user, -1, Block6012{}), -1);
        QCOMPARE(m_device.SetAlarmOutCfg(m_user, {.size = 280}, -1), -1);
        QCOMPARE(TakeCalls(),
            "GetDVRConfig 3209 -1 15332 error 23; SetDVRConfig 6008 -1 68 error 23; SetDVRConfig 6012 -1 276 error 23; "
            "SetDVRConfig 1027 -1 280 error 23");
    }

    void WhatWasNotReadIsNotWritten()
    {
        // A record that was never read has no size filled in. The write ends with
        // TALV_ERROR_REFUSED, and the list of records stays empty after both attempts.
        QCOMPARE(m_stream.SetRecordCfg(m_user, Door, {}), -1);
        QCOMPARE(Rivet::Error::GetLastError(), DeviceError(TALV_ERROR_REFUSED));
        QCOMPARE(m_stream.SetFaceDetectCfg(m_user, Door, {}), -1);
        QCOMPARE(Run("records Recorder"), std::string());

        // Setters that must first read something from the device now fail at that step. The stream
        // setters return -1 and the two for alarm inputs return 0, so the return value alone does
        // not tell that nothing was written.
        Run("refuse Recorder 3002 call=GetDVRConfig");
        TakeCalls();
        QCOMPARE(m_stream.SetMotionDetectCfg(m_user, Door, {}), -1);
        QCOMPARE(m_stream.SetPirAlarmCfg(m_user, Porch, {}), -1);
        QCOMPARE(m_device.SetAlarmInCfg(m_user, 0, AlarmInCfgStruct{}), 0);
        QCOMPARE(m_device.SetAlarmInHolidayCfg(m_user, 0, {}), 0);
        QVERIFY(!TakeCalls().contains("Set"));
    }

    void HolidaySettingsTellTheDevicesCode()
    {
        // This device lacks command 1243, which writes the holiday settings for motion. The setter
        // returns the device's code 23 and not the -1 of most other setters.
        const int old = LogIn("10.0.0.4");
        QCOMPARE(m_stream.SetHolidayHandleCfg(old, Door, MotionHolidayStruct{}), 23);
        QVERIFY(!m_stream.IsHolidayEnabled(old));
        QVERIFY(m_stream.IsHolidayEnabled(m_user));
        // A refused read of 1240 counts as holidays being switched off, even on the recorder,
        // where they were on a moment ago.
        Run("refuse Recorder 7 key=1240");
        QVERIFY(!m_stream.IsHolidayEnabled(m_user));
    }

    void ReadsTheAlarmInputsThatExist_data()
    {
        // Inputs count from 0 and those of IP devices start at 32, so Bell is 0 and Loop is 32.
        // The table ends at 159; the numbers beyond it must be turned down without reading past
        // its end.
        QTest::addColumn<int>("input");
        QTest::addColumn<bool>("exists");
        QTest::newRow("local") << 0 << true;
        QTest::newRow("between") << 1 << false;
        QTest::newRow("of an IP device") << 32 << true;
        QTest::newRow("last entry") << 159 << false;
        QTest::newRow("behind the table") << 160 << false;
        QTest::newRow("far behind") << 100000 << false;
    }
    void ReadsTheAlarmInputsThatExist()
    {
        QFETCH(int, input);
        QFETCH(bool, exists);
        // The outer result is there even for an input that does not exist, because the table of IP
        // inputs was read. Only the record inside it is then empty.
        const auto read = m_device.GetAlarmInCfg(m_user, input).value();
        const auto holiday = m_device.GetAlarmInHolidayCfg(m_user, input);
        QCOMPARE(int(read.ipInputs.inputs[0].ipDeviceId), 1);
        QCOMPARE(read.record.has_value(), exists);
        QCOMPARE(holiday.has_value(), exists);
        // The record (1024) and its holiday settings (1248) are requested for existing inputs
        // alone. The pattern leaves out the other reads, such as that of the table.
        QCOMPARE(TakeCalls().count(QRegularExpression("GetDVRConfig (1024|1248) ")), exists ? 2 : 0);
        QCOMPARE(m_device.GetAllAlarmInCfg(m_user).value().inputs.contains(input), exists);
        // Without a record there is nothing to write back, so such a row ends here.
        if (!exists)
            return;
        TakeCalls();
        QCOMPARE(m_device.SetAlarmInCfg(m_user, input, *read.record), 0);
        QCOMPARE(m_device.SetAlarmInHolidayCfg(m_user, input, *holiday), 0);
        QCOMPARE(TakeCalls(),
            QString("SetDVRConfig 1025 %1 1020 ok changed nothing; SetDVRConfig 1249 %1 276 ok changed nothing")
                .arg(input));
    }

    void ReadsTheAlarmOutputsThatExist()
    {
        const auto all = m_device.GetAllAlarmOutCfg(m_user, true).value();
        // The result must hold exactly these keys in ascending order: 0 for Siren and 32 for Lamp,
        // the first output of an IP device.
        QVERIFY(std::ranges::equal(std::views::keys(all.outputs), std::array{0, 32}));
        QVERIFY(all.ipOutputs.outputs[0].ipDeviceId != 0);
        TakeCalls();
        QCOMPARE(m_device.SetAlarmOutCfg(m_user, all.outputs.at(32), 32), 0);
        QCOMPARE(m_device.SetAlarmOutHolidayCfg(m_user, all.holidays.at(32), 32), 0);
        QCOMPARE(
            TakeCalls(), "SetDVRConfig 1027 32 280 ok changed nothing; SetDVRConfig 1251 32 276 ok changed nothing");

        // Without the answer to 1052 the local output is still returned, so one of two remains. A
        // refusal of key 100 leaves no result at all.
        Run("refuse Recorder 7 key=1052");
        QCOMPARE(m_device.GetAllAlarmOutCfg(m_user).value().outputs.size(), 1U);
        Run("refuse Recorder 7 key=100");
        QVERIFY(!m_device.GetAllAlarmOutCfg(m_user));
    }

    void PartsOfARecordLeaveTheRestAlone()
    {
        // Takes the text after the last "Set", which is the final write without the reads before
        // it. "GetDVRConfig ...; SetDVRConfig 6180 ..." becomes "DVRConfig 6180 ...".
        const auto changes = [](int result) { return result == 0 ? TakeCalls().section("Set", -1) : "failed"; };
        auto lost = m_stream.GetVILostCfg(m_user, Door).value();
        auto motion = m_stream.GetMotionDetectCfg(m_user, Door).value();
        auto tampering = m_stream.GetHideAlarmCfg(m_user, Door).value();
        // All three parts belong to one record of 77140 bytes, written with 6180. They were read
        // before the first write, so a setter that stored more than its own part would disturb the
        // others.
        lost.enabled = motion.enabled = tampering.sensitivity = 0;
        QCOMPARE(changes(m_stream.SetVILostCfg(m_user, Door, lost)), "DVRConfig 6180 1 77140 ok changed 164");
        QCOMPARE(changes(m_stream.SetMotionDetectCfg(m_user, Door, motion)), "DVRConfig 6180 1 77140 ok changed 41264");
        QCOMPARE(changes(m_stream.SetHideAlarmCfg(m_user, Door, tampering)), "DVRConfig 6180 1 77140 ok changed 60192");

        auto aux = m_stream.GetAuxAlarmCfg(m_user, Porch).value();
        // The three alarms lie in separate entries of one record: wireless in 0, help in 1, PIR in
        // 2. The references point into aux, so the edits change aux as well.
        WirelessAlarmStruct& second = aux.entries[0].wireless[1];
        CallHelpAlarmStruct& help = aux.entries[1].callHelp;
        PirAlarmStruct& pir = aux.entries[2].pir;
        second.enabled = help.enabled = pir.enabled = 0;
        const QString write = "DVRConfig 3210 2 15332 ok changed ";
        QCOMPARE(changes(m_stream.SetWirelessAlarmCfg(m_user, Porch, 2, second)), write + "272");
        // Wireless alarms count from 1: number 2 is wireless[1], 8 is the last one accepted and 9
        // gives -1. Number 8 already held these settings, so its write changes nothing.
        QCOMPARE(changes(m_stream.SetWirelessAlarmCfg(m_user, Porch, 8, second)), write + "nothing");
        QCOMPARE(m_stream.SetWirelessAlarmCfg(m_user, Porch, 9, second), -1);
        QCOMPARE(changes(m_stream.SetCallHelpAlarmCfg(m_user, Porch, help)), write + "1916");
        QCOMPARE(changes(m_stream.SetPirAlarmCfg(m_user, Porch, pir)), write + "3856");
        // The second alarm was switched off on the device above, and aux holds that too. Writing
        // all of them together therefore changes the first one alone.
        aux.entries[0].wireless[0].enabled = 0;
        QCOMPARE(changes(m_stream.SetAllWirelessAlarmCfg(m_user, Porch, aux.entries[0].data)), write + "40");
    }

    void ReachesTheRecordsWithFunctionsOfTheirOwn()
    {
        QCOMPARE(m_device.SetRtsp(m_user, m_device.GetRtsp(m_user).value()), 0);
        QCOMPARE(m_device.SetScale(m_user, m_device.GetScale(m_user).value()), 0);
        // An empty scale returns the code 3004 itself, not -1.
        QCOMPARE(m_device.SetScale(m_user, {}), 3004);
        QCOMPARE(m_device.SetAtmFrameFormat(m_user, m_device.GetAtmFrameFormat(m_user).value()), 0);
        QVERIFY(m_device.GetAtmProtocol(m_user) && m_device.GetWorkState(m_user) && m_device.GetIpcProtocols(m_user));
        QVERIFY(m_device.GetDiskList(m_user) && m_device.GetArrayList(m_user) && m_device.GetVirtualDiskList(m_user));
        QVERIFY(m_device.GetArraySpace(m_user, 3));
        // With a command number the block may have different sizes, here 24 and 40 bytes. The
        // other two forms take 80 bytes without a number, or nothing.
        QCOMPARE(m_device.RemoteControl(m_user, 3221, PlainBlock<24>{}), 0);
        QCOMPARE(m_device.RemoteControl(m_user, 3221, PlainBlock<40>{}), 0);
        QCOMPARE(m_device.RemoteControl(m_user, std::array<std::uint8_t, 80>{}), 0);
        QCOMPARE(m_device.RemoteControl(m_user), 0);

        const auto blocks = m_device.GetChannelBlocks(m_user).value();
        QCOMPARE(blocks.size(), 2U);
        QCOMPARE(m_device.SetChannelBlocks(m_user, blocks), 0);
        // The loop over the blocks stops at the first refusal: channel 1 fails, the second block
        // is not sent, and the log holds a single call.
        Run("refuse Recorder 7 key=6117 channel=1");
        TakeCalls();
        QCOMPARE(m_device.SetChannelBlocks(m_user, blocks), -1);
        QCOMPARE(TakeCalls(), "SetDVRConfig 6117 1 812 error 7");
    }

    void RebootsOnlyAWillingDevice()
    {
        // The results run against those of the setters: 0 means that the device refused, a
        // positive value that it accepted, and -1 that the user is not logged in.
        Run("refuse Recorder 7 call=RebootDVR times=1");
        QCOMPARE(m_device.RebootDevice(m_user), 0);
        QVERIFY(m_device.RebootDevice(m_user) > 0);
        QCOMPARE(m_device.RebootDevice(-1), -1);
    }

    void FormatsVersions()
    {
        // A high byte of 0 gives the short form: 0x0004 and 0x0002 become V4.2. Otherwise
        // 0x05020007 splits into 5, 2 and 7, or with false into 0x0502, which is 1282, and 7. The
        // build takes a byte each for year, month and day: 0x18, 1 and 7 give 240107.
        QCOMPARE(CDeviceConfigSDK::FormatVersion(0x00040002, 0x00180107), std::string("V4.2 build 240107"));
        QCOMPARE(CDeviceConfigSDK::FormatVersion(0x05020007, 0x00180107), std::string("V5.2.7 build 240107"));
        QCOMPARE(CDeviceConfigSDK::FormatVersion(0x05020007, 0x00180107, false), std::string("V1282.7 build 240107"));
    }
};

// The class with Q_OBJECT is declared in a source file, so its moc output has to be included after
// it.
SENTREL_TEST_MAIN(DeviceConfigTest)
#include "DeviceConfigTest.moc"
