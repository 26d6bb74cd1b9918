#include "CapabilitySet/DeviceConfig/ConfigCommands.h"
#include "CapabilitySet/DeviceConfig/DeviceConfigSDK.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "fixtures/TestMain.h"
#include "talviksdk/TestSite.h"

#include <array>
#include <cstring>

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
enum Channel { Door = 1, Porch = 2 };

using Bytes = std::vector<char>;

static EventChannelCondition Condition(int channel)
{
    return {.size = sizeof(EventChannelCondition), .channel = channel, .one = 1, .other = {}};
}

class DeviceConfigTest : public QObject {
    Q_OBJECT

    int m_user = -1;
    CDeviceConfigSDK m_device;
    CStreamConfigSDK m_stream;

    std::string Writes() { return Run("calls SetDVRConfig"); }

    Bytes Read(unsigned command, std::size_t bytes, int channel)
    {
        Bytes record(bytes);
        return m_device.GetRecord(m_user, command, record.data(), channel) == 0 ? record : Bytes();
    }

private slots:
    void init()
    {
        QVERIFY(OpenSite(siteFile));
        Run("reset *");
        m_user = LogIn("10.0.0.1");
        QVERIFY(m_user > 0);
    }
    void cleanup() { TALV_Cleanup(); }

    void EachRecordGoesToADeviceAndBack()
    {
        const std::array users{m_user, LogIn("10.0.0.2"), LogIn("10.0.0.3")};
        for (const DeviceConfig::Command& command : DeviceConfig::GetCommands()) {
            Bytes record(command.bytes), again(command.bytes);
            const auto roundTrip = [&](int user, int channel) {
                if (command.get && m_device.GetRecord(user, command.get, record.data(), channel) != 0)
                    return false;
                if (!command.set)
                    return true;
                if (!command.get)
                    std::memcpy(record.data(), &command.bytes, sizeof command.bytes);
                record.back() ^= 0x55;
                return m_device.SetRecord(user, command.set, record.data(), channel) == 0
                    && (!command.get || m_device.GetRecord(user, command.get, again.data(), channel) == 0)
                    && (!command.get || again == record);
            };
            bool done = false;
            for (const int user : users) {
                for (const int channel : {0, int(Door), int(Porch)})
                    done = done || roundTrip(user, channel);
            }
            QVERIFY2(done, qPrintable(QString("commands %1 and %2").arg(command.get).arg(command.set)));
        }
    }

    void EachBatchGoesToADeviceAndBack()
    {
        const std::array conditions{Condition(Door), Condition(Porch)};
        for (const DeviceConfig::BatchCommand& command : DeviceConfig::GetBatchCommands()) {
            Bytes records(2 * command.bytes), again(2 * command.bytes);
            QCOMPARE(DeviceConfig::ReadBatch(m_user, command.get, conditions.data(), records.data(), 2), 0);
            records.back() ^= 0x55;
            QCOMPARE(DeviceConfig::WriteBatch(m_user, command.set, conditions.data(), records.data(), 2), 0);
            QCOMPARE(DeviceConfig::ReadBatch(m_user, command.get, conditions.data(), again.data(), 2), 0);
            QVERIFY(again == records);
        }
    }

    void ARefusedItemIsAFailure()
    {
        const std::array conditions{Condition(Door), Condition(Porch)};
        Bytes records(2 * 364);
        QCOMPARE(m_stream.GetDefocusCfg(m_user, conditions.data(), records.data(), 2), 0);
        Run("refuse Recorder 23 call=SetDeviceConfig channel=2 item=1");
        QCOMPARE(m_stream.SetDefocusCfg(m_user, conditions.data(), records.data(), 2), -1);
        QCOMPARE(TALV_GetLastError(), 23U);
        QCOMPARE(m_stream.SetDefocusCfg(m_user, conditions.data(), records.data(), 1), 0);
        QCOMPARE(m_stream.SetDefocusCfg(m_user, conditions.data(), records.data(), 0), -1);
    }

    void AFailedReadLeavesTheBuffer()
    {
        Run("refuse Recorder 3002 call=GetDVRConfig");
        DeviceCfgExStruct record;
        std::memset(&record, 7, sizeof record);
        QCOMPARE(m_device.GetDeviceCfgEx(m_user, &record), -1);
        QCOMPARE(TALV_GetLastError(), 3002U);
        QCOMPARE(int(record.typeCode), 0x0707);
        QCOMPARE(m_device.GetDeviceCfgEx(-1, &record), -1);
    }

    void WhatWasNotReadIsNotWritten()
    {
        const Bytes schedule = Read(1004, 508, Door);
        QCOMPARE(m_stream.SetRecordCfg(m_user, Door, Bytes(508).data()), -1);
        QCOMPARE(TALV_GetLastError(), 3004U);
        QVERIFY(Read(1004, 508, Door) == schedule);
        const EventChannelCondition condition = Condition(Door);
        QCOMPARE(m_stream.SetFaceDetectCfg(m_user, &condition, Bytes(892).data(), 1), -1);

        Run("refuse Recorder 3002 call=GetDVRConfig");
        Run("calls clear");
        QCOMPARE(m_stream.SetMotionDetectCfg(m_user, Door, Bytes(26404).data()), -1);
        QCOMPARE(m_stream.SetPirAlarmCfg(m_user, Porch, std::make_unique<PirAlarmStruct>().get()), -1);
        QCOMPARE(Writes(), std::string());
    }

    void HolidaySettingsTellTheDevicesCode()
    {
        const int old = LogIn("10.0.0.4");
        Bytes record(276);
        QCOMPARE(m_stream.SetHolidayHandleCfg(old, Door, 1243, record.data()), 23);
        QCOMPARE(m_stream.GetHolidayHandleCfg(old, Door, 1244, record.data()), 0);
        QCOMPARE(m_stream.SetHolidayHandleCfg(old, Door, 1245, record.data()), 0);
        QVERIFY(!m_stream.IsHolidayEnabled(old));
        QVERIFY(m_stream.IsHolidayEnabled(m_user));
        Run("refuse Recorder 7 key=1240");
        QVERIFY(!m_stream.IsHolidayEnabled(m_user));
    }

    void ReadsTheAlarmInputsThatExist_data()
    {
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
        for (const std::size_t bytes : {1020, 276}) {
            const bool isInput = bytes == 1020;
            Bytes record(bytes, 7);
            IPAlarmInCfgStruct ipInputs;
            QCOMPARE(isInput ? m_device.GetAlarmInCfg(m_user, input, record.data(), &ipInputs)
                             : m_device.GetAlarmInHolidayCfg(m_user, input, record.data()),
                0);
            QCOMPARE(record != Bytes(bytes), exists);
            Run("calls clear");
            QCOMPARE(isInput ? m_device.SetAlarmInCfg(m_user, input, record.data())
                             : m_device.SetAlarmInHolidayCfg(m_user, input, record.data()),
                0);
            QCOMPARE(!Writes().empty(), exists);
        }
    }

    void ReadsTheAlarmOutputsThatExist()
    {
        std::vector<AlarmOutCfgStruct> outputs(96);
        IPAlarmOutCfgStruct ipOutputs;
        Bytes holidays(96 * 276);
        QCOMPARE(m_device.GetAllAlarmOutCfg(m_user, outputs.data(), &ipOutputs, holidays.data()), 0);
        std::vector<int> found;
        for (int i = 0; i < 96; ++i) {
            if (outputs[i].size != 0)
                found.push_back(i);
        }
        QCOMPARE(found, std::vector({0, 32}));
        QVERIFY(ipOutputs.outputs[0].ipDeviceId != 0);
        QVERIFY(holidays[32 * 276] != 0 && holidays[276] == 0);
    }

    void PartsOfARecordLeaveTheRestAlone()
    {
        Bytes lost(16812);
        QCOMPARE(m_stream.GetVILostCfg(m_user, Door, lost.data()), 0);
        Bytes expected = Read(6179, 77140, Door);
        QVERIFY(std::equal(lost.begin(), lost.end(), expected.begin() + 164));
        for (char& byte : lost)
            byte ^= 0x55;
        std::ranges::copy(lost, expected.begin() + 164);
        QCOMPARE(m_stream.SetVILostCfg(m_user, Door, lost.data()), 0);
        QVERIFY(Read(6179, 77140, Door) == expected);

        const auto aux = std::make_unique<AuxAlarmCfgStruct>(), after = std::make_unique<AuxAlarmCfgStruct>();
        QCOMPARE(m_stream.GetAuxAlarmCfg(m_user, Porch, aux.get()), 0);
        const auto wireless = std::ranges::find(aux->entries, 2, &AuxAlarmEntryStruct::type);
        QVERIFY(wireless != std::end(aux->entries));
        const auto second = std::ranges::find(wireless->wireless, 2, &WirelessAlarmStruct::id);
        QVERIFY(second != std::end(wireless->wireless));
        second->enabled ^= 1;
        QCOMPARE(m_stream.SetWirelessAlarmCfg(m_user, Porch, 2, second), 0);
        QCOMPARE(m_stream.SetWirelessAlarmCfg(m_user, Porch, 8, second), 0); // no such alarm, nothing changes
        QCOMPARE(m_stream.SetWirelessAlarmCfg(m_user, Porch, 9, second), -1);
        const auto pir = std::ranges::find(aux->entries, 1, &AuxAlarmEntryStruct::type);
        pir->pir.schedule[6][7][3] ^= 1;
        QCOMPARE(m_stream.SetPirAlarmCfg(m_user, Porch, &pir->pir), 0);
        const auto help = std::ranges::find(aux->entries, 3, &AuxAlarmEntryStruct::type);
        help->callHelp.enabled ^= 1;
        QCOMPARE(m_stream.SetCallHelpAlarmCfg(m_user, Porch, &help->callHelp), 0);
        QCOMPARE(m_stream.GetAuxAlarmCfg(m_user, Porch, after.get()), 0);
        QVERIFY(std::memcmp(aux.get(), after.get(), sizeof *aux) == 0);
    }

    void ReachesTheRecordsWithFunctionsOfTheirOwn()
    {
        Bytes record(57760);
        const auto both = [&](auto get, auto set) {
            return (m_device.*get)(m_user, record.data()) == 0 && (m_device.*set)(m_user, record.data()) == 0;
        };
        QVERIFY(both(&CDeviceConfigSDK::GetRtsp, &CDeviceConfigSDK::SetRtsp));
        QVERIFY(both(&CDeviceConfigSDK::GetScale, &CDeviceConfigSDK::SetScale));
        QVERIFY(both(&CDeviceConfigSDK::GetAtmFrameFormat, &CDeviceConfigSDK::SetAtmFrameFormat));
        for (const auto get :
            {&CDeviceConfigSDK::GetAtmProtocol, &CDeviceConfigSDK::GetWorkState, &CDeviceConfigSDK::GetIpcProtocols,
                &CDeviceConfigSDK::GetDiskList, &CDeviceConfigSDK::GetArrayList, &CDeviceConfigSDK::GetVirtualDiskList})
            QCOMPARE((m_device.*get)(m_user, record.data()), 0);
        QCOMPARE(m_device.GetArraySpace(m_user, 3, record.data()), 0);
        QCOMPARE(m_device.RemoteControl(m_user, 3221, record.data(), 24), 0);
        QCOMPARE(m_device.RemoteControl(m_user, 3223), 0);
        QCOMPARE(m_device.GetChannelRecords(m_user, record.data()), 0);
        QCOMPARE(m_device.SetChannelRecords(m_user, record.data()), 0);
    }

    void RebootsOnlyAWillingDevice()
    {
        Run("refuse Recorder 7 call=RebootDVR times=1");
        QCOMPARE(m_device.RebootDevice(m_user), 0);
        QVERIFY(m_device.RebootDevice(m_user) > 0);
        QCOMPARE(m_device.RebootDevice(-1), -1);
    }

    void FormatsVersions()
    {
        QCOMPARE(CDeviceConfigSDK::FormatVersion(0x00040002, 0x00180107), std::string("V4.2 build 240107"));
        QCOMPARE(CDeviceConfigSDK::FormatVersion(0x05020007, 0x00180107), std::string("V5.2.7 build 240107"));
        QCOMPARE(CDeviceConfigSDK::FormatVersion(0x05020007, 0x00180107, false), std::string("V1282.7 build 240107"));
    }
};

SENTREL_TEST_MAIN(DeviceConfigTest)
#include "DeviceConfigTest.moc"
