/*
 * Checks how the ability classes read what a device tells about itself and its cameras. Before
 * each test init opens the site described in siteFile and logs in, and afterwards cleanup calls
 * TALV_Cleanup. The tests fill ability objects through their static Get methods and compare the
 * fields, the error code and the valid flags. Some steer the site by text commands through Run, to
 * refuse a call or to list the calls made.
 */
#include "CapabilitySet/AlarmAbility.h"
#include "CapabilitySet/BasicCapability.h"
#include "CapabilitySet/EventAbility.h"
#include "CapabilitySet/FishEyeAbility.h"
#include "CapabilitySet/JpegCaptureAbility.h"
#include "CapabilitySet/PTZAbility.h"
#include "CapabilitySet/RecordAbility.h"
#include "CapabilitySet/VideoPicAbility.h"
#include "fixtures/TestMain.h"
#include "talviksdk/TestSite.h"

using namespace CapabilitySet;

// The attributes of a camera choose what it can do, and the tests pick cameras by them: Dome for
// ptz, Lobby for fisheye, Porch for aux. Door has none and serves where an ability must be
// missing.
static const QByteArray siteFile = R"(
<site user="admin" password="secret">
  <device name="Recorder" address="10.0.0.1">
    <camera name="Door"/>
    <camera name="Dome" ptz="1"/>
    <camera name="Lobby" fisheye="1"/>
    <camera name="Porch" aux="pir wireless help"/>
    <camera name="Shed" abilities="plain"/>
    <camera name="Broken" abilities="broken"/>
    <camera name="Barrier" ip="1"/>
    <input name="Bell"/>  <input name="Fence"/>  <output name="Siren"/>
  </device>
</site>)";
// The numbers must follow siteFile: the six cameras without ip count from 1 in their order there,
// and Barrier with ip="1" has 33.
enum Channel { Door = 1, Dome, Lobby, Porch, Shed, Broken, Barrier = 33 };

template <class T> static std::vector<int> Codes(const std::vector<T>& codes)
{
    std::vector<int> numbers;
    for (const T code : codes)
        numbers.push_back(int(code));
    return numbers;
}

// The buffer sizes of the requests since the last look.
static QString TakeSizes()
{
    QStringList sizes;
    const QStringList lines = QString::fromStdString(Run("calls GetDeviceAbility")).split('\n', Qt::SkipEmptyParts);
    for (const QString& line : lines)
        sizes << line.split(' ').value(5); // number, device, function, type, channel, size
    // Emptying the list makes the next call see just the requests after this one.
    Run("calls clear");
    return sizes.join(' ');
}

class AbilityFetchTest : public QObject {
    Q_OBJECT

    int m_user = -1;
    unsigned m_error = 99;

private slots:
    void init()
    {
        QVERIFY(OpenSite(siteFile));
        m_user = LogIn("10.0.0.1");
        QVERIFY(m_user > 0);
        // QtTest runs all tests on one object, so the marker has to be set anew. No request here
        // is expected to return 99, so finding it later shows that nothing was written.
        m_error = 99;
    }
    void cleanup() { TALV_Cleanup(); }

    void ReadsTheDevice()
    {
        BasicCapability device;
        QVERIFY(BasicCapability::GetBasicCapability(device, m_error, m_user));
        // Here success writes 0 over the 99, whereas PTZAbility leaves the code alone on success.
        QCOMPARE(m_error, 0U);
        const HardwareCapability& hardware = device.HardwareCapability;
        // The two inputs in siteFile, Bell and Fence; the one IP channel below is Barrier.
        QCOMPARE(hardware.AlarmInPortNum, 2U);
        QCOMPARE(hardware.IPChannelNum, 1U);
        QCOMPARE(hardware.USBVersion, 2);
        QVERIFY(hardware.RS485.valid && hardware.ZoneNum.valid && hardware.TriggerNum.valid);
        QCOMPARE(hardware.sirenNo.max, 2U);
        QCOMPARE(hardware.Sensor.expandSensorNo.max, 6U);
        const SoftwareCapability& software = device.SoftwareCapability;
        QVERIFY(software.SmartSearchSupport && software.RedundancyRecord && software.UploadFTP);
        QCOMPARE(software.SNMPVersion, std::vector({1, 2, 3}));
        QCOMPARE(software.LocalVout.mainVoutType.options, std::vector<std::string>({"HDMI", "VGA"}));
        QVERIFY(software.NeedReboot.AlarmInTypeChange && !software.NeedReboot.PPPoEChange);
        QVERIFY(software.NeedReboot.LocalMainVoutTypeChange);
    }

    void ReadsTheEvents()
    {
        EventAbility events;
        QVERIFY(EventAbility::GetEventAbility(events, m_error, m_user, Door));
        QCOMPARE(events.channelNO, unsigned(Door));
        // The comparison fixes order as well as content; the codes have a gap, with 15 right after
        // 9.
        QCOMPARE(Codes(events.ExceptionAlarm.exceptionType), std::vector({0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 15}));
        QCOMPARE(Codes(events.AlarmIn.alarmHandleType), std::vector({1, 2, 4, 8, 16, 512}));
        QCOMPARE(Codes(events.AlarmOut.pulseDuration), std::vector({0, 1, 2, 3, 4, 5, 6, 7}));
        QVERIFY(events.FaceDetection.detectFaceEnable && events.FaceDetection.triggerRecord);
        QCOMPARE(events.FaceDetection.detectFaceSensitive.max, 5U);
        QVERIFY(!events.Track.valid);
        QCOMPARE(events.VoiceDetection.Abnormal.threshold.max, 100U);
        QCOMPARE(events.VoiceDetection.alarmTime, 8U);
        // A failed QCOMPARE leaves the function, so a list shorter than four never gets to the
        // index 3 below.
        QCOMPARE(events.TraversingVirtualPlane.alertLines.size(), 4UL);
        QCOMPARE(events.TraversingVirtualPlane.alertLines[3].id, 4);
        QCOMPARE(Codes(events.TraversingVirtualPlane.alertLines[3].crossDirection), std::vector({0, 1, 2}));
        QCOMPARE(events.FieldDetection.regions[0].duration.max, 10U);
        QCOMPARE(events.FieldDetection.alarmTime, 8U);
        QVERIFY(events.DefousDetection.sensitivityLevel.valid);
        QVERIFY(events.SceneChangeDetection.sceneChangeDetectionRecord);
        QVERIFY(events.VCADetection.valid && !events.VCADetection.ptzTrack);

        // Dome has ptz="1" and so a Track, which Door lacked. The filled object is used again to
        // show that old values don't survive a request.
        QVERIFY(EventAbility::GetEventAbility(events, m_error, m_user, Dome));
        QVERIFY(events.Track.trackEnable && events.Track.ManualTrace.enabled);
        QVERIFY(!events.FieldDetection.valid); // nothing is left of the first camera
    }

    void ReadsThePicture()
    {
        VideoPicAbility picture;
        // Barrier is seventh in siteFile but has the number 33, so a mix-up of the two would show
        // in channelNO.
        QVERIFY(VideoPicAbility::GetVideoPicAbility(picture, m_error, m_user, Barrier, {}));
        QCOMPARE(picture.channelNO, unsigned(Barrier));
        QVERIFY(picture.OSD.ChannelName.enabled && picture.OSD.FontSize.supported);
        const MotionDetectionOfVPA& motion = picture.MotionDetection;
        QCOMPARE(motion.regionType.options, std::vector<std::string>({"grid", "area"}));
        QCOMPARE(motion.Grid.VideoFormatN.rowGranularity, 15U);
        QCOMPARE(motion.Area.areaNo.max, 8U);
        QVERIFY(motion.Area.Off.valid && motion.Area.AutoSwitch.nightSensitivityLevel.valid);
        QVERIFY(motion.Area.ScheduleSwitch.TimeSchedule.endTime.supported);
        QCOMPARE(motion.NormalSensitivity.level.max, 5U);
        QVERIFY(motion.NormalSensitivity.offStatus && motion.displayMotion.supported);
        QCOMPARE(picture.VILostDetection.alarmTime, 8U);
        QCOMPARE(picture.HideDetection.HideArea.NTSC.AreaY.max, 480U);
        QVERIFY(picture.HideDetection.trigAlarmOut.supported && picture.PrivacyMask.valid);
        QVERIFY(picture.VideoInputEffect.denoising.valid && picture.LogoOverlay.logoHeight.valid);

        // Also into a filled object: Area was valid for Barrier and must be gone for Shed, whose
        // motion detection is valid without it.
        QVERIFY(VideoPicAbility::GetVideoPicAbility(picture, m_error, m_user, Shed, {}));
        QVERIFY(picture.MotionDetection.valid && !picture.MotionDetection.Area.valid);
        QCOMPARE(picture.MotionDetection.alarmTime, 0U);
    }

    void ReadsTheSnapshots()
    {
        JpegCaptureAbility capture;
        QVERIFY(JpegCaptureAbility::GetJpegCaptureAbility(capture, m_error, m_user, Door, {}));
        QCOMPARE(capture.ManualCapture.ResolutionEntry.size(), 3UL);
        const SchedCaptureOfJCA& schedule = capture.SchedCapture;
        QVERIFY(schedule.paramSupported && schedule.scheduleSupported);
        QCOMPARE(schedule.TimingCap.ResolutionEntry[2].resolutionName, std::string("4CIF"));
        QCOMPARE(schedule.TimingCap.ResolutionEntry[2].index, 2);
        QCOMPARE(schedule.TimingCap.intervalUnit, std::string("s"));
        QCOMPARE(schedule.TimingCap.interval.opt.options.size(), 10UL);
        QCOMPARE(schedule.TimingCap.HolidayTimeSlot.slotNum, 8U);
        QCOMPARE(Codes(schedule.TimingCap.HolidayTimeSlot.captureType), std::vector({0, 1, 2, 3, 4, 5}));
        QCOMPARE(Codes(schedule.EventCap.eventType), std::vector({0, 1, 2, 3, 4, 5}));
        QCOMPARE(schedule.EventCap.capTimes.max, 120U);
        QVERIFY(schedule.EventCap.alarmInCapChan.supported);

        QVERIFY(JpegCaptureAbility::GetJpegCaptureAbility(capture, m_error, m_user, Shed, {}));
        QVERIFY(capture.valid && !capture.SchedCapture.valid);
    }

    void ReadsTheRecording()
    {
        RecordAbility record;
        // Takes no channel, as recording is read for the device as a whole.
        QVERIFY(RecordAbility::GetRecordAbility(record, m_error, m_user));
        QVERIFY(record.Label && record.DailyDistribution && !record.findWithATMCond);
        QCOMPARE(record.RecordScheduleNum, 8U);
        const PlayBackOfRA& playback = record.PlayBack;
        QVERIFY(playback.playBackReverseByTime && !playback.supportInvalidChannelPlaybackByTime);
        QCOMPARE(playback.PlayConvert.VideoEncodeEfficiency.values, std::vector({0, 1, 2}));
        const std::vector<VideoResolutionEntryOfRA>& resolutions = playback.PlayConvert.VideoResolutionList;
        QCOMPARE(resolutions.size(), 2UL);
        // Bitrates come in two forms: the first resolution lists its values, the second gives a
        // range with a default of 1024.
        QCOMPARE(resolutions[0].VideoBitrate.list.values, std::vector({32, 64, 128, 256, 512}));
        QCOMPARE(resolutions[1].VideoBitrate.range.defaultValue, 1024U);
        QCOMPARE(resolutions[1].VideoFrameRateN.back(), 30);
        QVERIFY(playback.PlayConvert.IntervalBPFrame.valid);
        QCOMPARE(playback.TraversingVirtualPlane.alertLines.size(), 1UL);
        QCOMPARE(Codes(playback.FieldDetection.alarmHandleType), std::vector({1, 2, 4, 8, 16}));
    }

    void ReadsWhatOnlySomeCamerasHave()
    {
        PTZAbility ptz;
        QVERIFY(PTZAbility::GetPTZAbility(ptz, m_error, m_user, Dome));
        QCOMPARE(m_error, 99U); // written on a failure only
        QCOMPARE(ptz.Patrol.speed.max, 40U);
        QCOMPARE(ptz.Preset.specialNo.options, std::vector({255, 256}));
        QVERIFY(ptz.PTZZoomIn.enabled && ptz.ParkAction.patternID.valid && ptz.SchduleTask.auxoutput.valid);
        QVERIFY(ptz.WiperCfg.WiperContinueWorkParam.continueWorkTime.valid && ptz.WiperStatus.supported);
        // Door has no ptz, so this fails with 23 and leaves the object invalid although Dome had
        // just filled it.
        QVERIFY(!PTZAbility::GetPTZAbility(ptz, m_error, m_user, Door));
        QCOMPARE(m_error, 23U);
        QVERIFY(!ptz.valid);

        FishEyeAbility fisheye;
        QVERIFY(FishEyeAbility::GetFishEyeAbility(fisheye, m_error, m_user, Lobby, {}));
        QCOMPARE(Codes(fisheye.correctMode), std::vector({1, 0}));
        QCOMPARE(Codes(fisheye.mountType), std::vector({0, 1, 2}));
        QVERIFY(fisheye.NeedReboot.RealTimeOutputChange && fisheye.MotionDetectTrack.trackMode.supported);
        QVERIFY(!FishEyeAbility::GetFishEyeAbility(fisheye, m_error, m_user, Door, {}));
        QVERIFY(!fisheye.valid);

        AlarmAbility alarm;
        QVERIFY(AlarmAbility::GetAlarmAbility(alarm, m_error, m_user, Porch));
        const ChannelEntryOfAA& entry = alarm.channelEntry;
        QVERIFY(entry.PIRAlarm.enabled && entry.PIRAlarm.hasAlarmTime);
        QCOMPARE(entry.wirelessAlarm.wirelessAlarmID.max, 8U);
        // The last code comes from the device, whose document on alarms does not name it.
        QCOMPARE(Codes(entry.PIRAlarm.alarmHandleType), std::vector({1, 2, 4, 8, 16, 512}));
        QCOMPARE(Codes(entry.CallHelpAlarm.alarmHandleType), std::vector({1, 2, 4, 8, 16, 512}));
    }

    void AsksWithALargerBuffer()
    {
        EventAbility events;
        // Empties the list of calls, so that the sizes below come from this test's requests alone.
        TakeSizes();
        QVERIFY(EventAbility::GetEventAbility(events, m_error, m_user, Door));
        // 8192 is too small for the event document, so the request is repeated with 8192 more.
        QCOMPARE(TakeSizes(), QString("8192 16384"));

        BasicCapability device;
        // 1001 makes the request try again with 8192 more each time. After ten tries, at 10 * 8192
        // = 81920, it gives up with 43.
        Run("refuse Recorder 1001 call=GetDeviceAbility");
        QVERIFY(!BasicCapability::GetBasicCapability(device, m_error, m_user));
        QCOMPARE(m_error, 43U);
        QCOMPARE(TakeSizes(), QString("8192 16384 24576 32768 40960 49152 57344 65536 73728 81920"));
        PTZAbility ptz;
        // The refusal is still in force, but this request tries once with 1024 and hands 1001 on
        // as it is.
        QVERIFY(!PTZAbility::GetPTZAbility(ptz, m_error, m_user, Dome));
        QCOMPARE(m_error, 1001U); // an old code that this request does not know
        QCOMPARE(TakeSizes(), QString("1024"));
    }

    void TellsWhyItFailed_data()
    {
        QTest::addColumn<QString>("refused");
        QTest::addColumn<int>("channel");
        QTest::addColumn<unsigned>("error");
        // A code of 7 goes through unchanged, 1000 is turned into 23. The rows with an empty
        // refusal fail by their channel: 9 lies between the numbers 1 to 6 and 33, and Broken has
        // a damaged document.
        QTest::newRow("device's own code") << "7" << int(Door) << 7U;
        QTest::newRow("old code for not supported") << "1000" << int(Door) << 23U;
        QTest::newRow("no such channel") << "" << 9 << 23U;
        QTest::newRow("document cut off") << "" << int(Broken) << 23U;
    }
    void TellsWhyItFailed()
    {
        QFETCH(QString, refused);
        QFETCH(int, channel);
        QFETCH(unsigned, error);
        const QDir set(QString::fromStdString(Home()) + "/site/ability/broken");
        QVERIFY(set.mkpath("."));
        QFile document(set.filePath("event.xml"));
        QVERIFY(document.open(QIODevice::WriteOnly));
        // AlarmIn and EventAbility are left open, so that the document isn't well-formed; 6 is
        // Broken's channel.
        document.write("<EventAbility><channelNO>6</channelNO><AlarmIn>");
        document.close();
        if (!refused.isEmpty())
            Run("refuse Recorder " + refused.toStdString() + " call=GetDeviceAbility");

        // Starts valid on purpose: only then does the invalid flag at the end show that the failed
        // request reset it.
        EventAbility events("<EventAbility><channelNO>1</channelNO></EventAbility>");
        QVERIFY(events.valid);
        QVERIFY(!EventAbility::GetEventAbility(events, m_error, m_user, unsigned(channel)));
        QCOMPARE(m_error, error);
        QVERIFY(!events.valid);
    }

    void OffersPictureSizesToOldClients()
    {
        const std::uint32_t channel = Door;
        std::vector<char> record(160232);
        // The 4 is the size of channel in bytes, and the last number must match the size of
        // record.
        QVERIFY(TALV_GetDeviceAbility(m_user, 1026, &channel, 4, record.data(), 160232));
        const auto word = [&](std::size_t offset) { return *reinterpret_cast<std::uint32_t*>(record.data() + offset); };
        QCOMPARE(word(8), 1U);
        // The count lies at byte 44 and the entries follow from 48, 52 bytes each. The third
        // starts at 48 + 2 * 52 = 152 with its index, and its name follows at 156.
        QCOMPARE(word(8 + 36), 3U);
        QCOMPARE(word(8 + 40 + 2 * 52), 2U);
        QCOMPARE(record.data() + 8 + 40 + 2 * 52 + 4, "4CIF");
    }
};

// The class has Q_OBJECT in a source file rather than a header, so the .moc file has to be
// included after it.
SENTREL_TEST_MAIN(AbilityFetchTest)
#include "AbilityFetchTest.moc"
