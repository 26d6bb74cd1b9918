/*
 * Drives the event pages of a played recorder and checks what a save writes, which alarms the
 * recorder then reports, and what the pages show or hide. Start brings the client to the first
 * camera and empties the lists of notices and writes, so a test can compare them exactly. A write
 * is told as device, command number, channel and the positions of the bytes that changed. Saving
 * takes the writes along, so TakeWrites after a save gives those of that save. The last test needs
 * no client and checks plain label functions.
 */
#include "EventPage.h"

#include "platform/toolkit/ScheduleWidget.h"
#include "ui/Alarm/Alarms.h"
#include "ui/EventDetections/AudioShowWidget.h"
#include "ui/EventFlow/LinkLabels.h"

#include <QSignalSpy>
#include <QSlider>

using namespace fixtures;

namespace {

const QByteArray Recorder = R"(<site user="admin" password="secret">
  <device name="Gate" address="10.0.0.1">
    <camera name="1"/> <camera name="2"/> <camera name="3" abilities="modest"/> <camera name="Pole" ip="1"/>
    <output name="Siren"/>
  </device>
</site>)";

const QString Saved = "Save successful.";

void Start(const char* form)
{
    StartClient({.Site = Recorder});
    ImportDevice("Gate");
    Choose("Gate_1");
    ChooseEvent(form);
    TakeNotices();
    TakeWrites();
}

void Toggle(const char* box)
{
    Click(EventPage(), box);
}

// Really raises the alarm at the recorder and reads from its answer whether it was passed on, so
// the client may get to see it too.
bool Reports(const QString& alarm)
{
    return site::Execute("alarm Gate " + alarm.toStdString()).text.find("not set to report") == std::string::npos;
}

// Of the chart's bar at this place from the right.
QColor BarColour(int place)
{
    const QImage chart = OnPage("m_pWidgetAudioShow").grab().toImage();
    // The bars stand 8 pixels apart. Place 0 is looked up 4 pixels from the right and place 1 at
    // 12, both close to the bottom, where a low bar shows as well.
    return chart.pixelColor(chart.width() - 4 - 8 * place, chart.height() - 4);
}

} // namespace

class DetectionsTest : public QObject {
    Q_OBJECT

private slots:
    void anUntickedEventIsSilent_data()
    {
        QTest::addColumn<QByteArray>("form");
        QTest::addColumn<QByteArray>("box");
        QTest::addColumn<QString>("alarm");
        QTest::addColumn<QString>("write");

        const auto row = [](const char* alarm, QByteArray form, QByteArray box, const QString& write) {
            QTest::newRow(alarm) << form << box << alarm << write;
        };
        row("defocus", "pageDefocus", "m_pcheckBox_Defocus", "Gate 3365 1: 4");
        row("face", "pageFace", "m_pcheckBox_Face", "Gate 3353 1: 4");
        row("audio-lost", "pageAudio", "m_pcheckBox_Audio", "Gate 3367 1: 4");
        // Both sound events go out with the same command and differ in the byte alone, 4 and 12,
        // so one can spoil the other.
        row("audio-jump", "pageAudio", "m_pcheckBoxAudioAbn", "Gate 3367 1: 12");
        row("vca", "pageVCADetection", "m_pcheckBox_VCADetection", "Gate 5040 1: 4");
        row("line", "pageTPlane", "m_pcheckBox_TPlane", "Gate 3361 1: 4");
        row("intrusion", "pageIntrusion", "m_pcheckBox_Intrusion", "Gate 3363 1: 4");
        row("scene", "pageScene", "m_pcheckBox_Scene", "Gate 3357 1: 4");
    }

    void anUntickedEventIsSilent()
    {
        QFETCH(QByteArray, form);
        QFETCH(QByteArray, box);
        QFETCH(QString, alarm);
        QFETCH(QString, write);
        // The first row starts the client, and the rows after it go on with the same one.
        if (alarm == "defocus")
            Start(form);
        ChooseEvent(form);
        // The events are ticked at first, so the first click switches off and the second on again.
        // Both saves must touch one byte of camera 1, and camera 2 keeps reporting throughout.
        for (const bool isTicked : {false, true}) {
            Toggle(box);
            QCOMPARE(Save(), Saved);
            QCOMPARE(TakeWrites(), QStringList{write});
            QCOMPARE(Reports(alarm + " 1"), isTicked);
            QVERIFY(Reports(alarm + " 2"));
        }
    }

    void aTickedSoundFollowsTheNextAlarm()
    {
        Start("pageFace");
        Click(MainWindow(), "m_pVoiceBtn");
        TickRow("m_pTableWidgetFaceOther", "Audio Warning");
        QCOMPARE(Save(), Saved);
        // Alarms reach the client only once the recorder has it on guard, so one sent earlier
        // would be lost.
        QTRY_VERIFY(Site("state Gate").contains("guard on"));
        const QSignalSpy alarms(&Controller(), &CPublicClientController::SignalClientAlarmEvent);
        // The sound was ticked for faces at camera 1. One alarm here has the wrong camera and the
        // other the wrong event, so both must stay silent.
        Site("alarm Gate face 2");
        Site("alarm Gate defocus 1");
        // Both alarms must have arrived before the log is read; an empty log would otherwise prove
        // nothing.
        QTRY_VERIFY_WITH_TIMEOUT(alarms.size() >= 2, Patience);
        Settle();
        QVERIFY(ProgramLog("[Sound]").isEmpty());
        Site("alarm Gate face 1");
        QTRY_COMPARE_WITH_TIMEOUT(ProgramLog("[Sound]").size(), 1, Patience);
        QVERIFY(ProgramLog("[Sound]").front().contains("motion.wav"));
    }

    void faceSettingsGoToTheirBytes()
    {
        Start("pageFace");
        Toggle("m_pcheckBoxFaceDis");
        OnPage<QSlider>("m_pHSliderFaceSen").setValue(5);
        QCOMPARE(RowsOf("m_pTableWidgetFaceRecord"), "Camera01, Camera02, Camera03, IP Camera01");
        TickRow("m_pTableWidgetFaceRecord", "Camera02");
        TickRow("m_pTableWidgetFaceRecord", "IP Camera01");
        CopyTo({"Gate_2"});
        QCOMPARE(Save(), Saved);
        // The copy to camera 2 carries byte 5 alone; the ticked record cameras stay with camera 1.
        QCOMPARE(TakeWrites(), (QStringList{"Gate 3353 1: 5-6,568,572-579", "Gate 3353 2: 5"}));
        // The write tells which bytes changed but not to what, so the record is read back from the
        // recorder as well.
        QVERIFY(Site("records Gate 3352 1 568").startsWith("020000000200000021000000ffffffff"));
        Screenshot(*EventPage().window(), "event-face");
    }

    void whatTheCameraDoesNotOfferIsHidden()
    {
        Start("pageFace");
        const QString folder = qEnvironmentVariable("SENTREL_HOME") + "/site/ability/modest";
        // Camera 3 names this folder in the site as its abilities. The file has to be complete
        // before that camera is chosen, because the page is built from it.
        QFile document(folder + "/event.xml");
        QVERIFY(QDir().mkpath(folder) && document.open(QIODevice::WriteOnly));
        document.write(R"(<EventAbility version="2.0">
            <FaceDetection><alarmHandleType opt="center"/></FaceDetection></EventAbility>)");
        document.close();
        Site("records Gate 3352 3 340 08000900");

        Choose("Gate_3");
        for (const char* widget : {"m_pHSliderFaceSen", "m_pTableWidgetFaceAOut", "m_pTableWidgetFaceRecord"})
            QVERIFY2(OnPage(widget).isHidden(), widget);
        // It tells no limit of segments: that must not make the first template match.
        QCOMPARE(OnPage<QComboBox>("m_pcomboBox_FaceSchedule").currentText(), "Custom");
        Toggle("m_pcheckBox_Face");
        QCOMPARE(Save(), Saved);
        // The hidden settings are not written along: ticking changes its own byte and no other.
        QCOMPARE(TakeWrites(), QStringList{"Gate 3353 3: 4"});
    }

    void aScheduleChangesOnlyItsOwnDays()
    {
        Start("pageAudio");
        auto& schedule = OnPage<QComboBox>("m_pcomboBox_AudioSchedule");
        QCOMPARE(schedule.currentText(), "All-day Template");
        Pick(schedule, "Weekday Template");
        CopyTo({"Gate_Pole"}, {"m_pCheckBoxEnable"});
        QCOMPARE(Save(), Saved);
        // The two templates differ in two bytes, and going back below changes the same two. The
        // channel of the IP camera is 33.
        QCOMPARE(TakeWrites(), (QStringList{"Gate 3367 1: 230,262", "Gate 3367 33: 230,262"}));
        Pick(schedule, "All-day Template");
        QCOMPARE(Save(), Saved);
        // The copy was good for one save; this one writes to the shown camera alone.
        QCOMPARE(TakeWrites(), QStringList{"Gate 3367 1: 230,262"});

        Choose("Gate_2"); // armed at times that no template has
        QCOMPARE(schedule.currentText(), "Custom");
        InDialog<SentrelGUIToolkit::ScheduleWidget>(Confirm);
        // The entry is chosen already, so setting it again would send nothing. The signal is sent
        // by hand to open the schedule, which is confirmed unchanged and must lead to no write.
        emit schedule.activated(schedule.currentIndex());
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList());
    }

    void tickingOneSoundEventLeavesTheOtherSilent()
    {
        Start("pageAudio");
        Site("records Gate 3366 2 292 11"); // both flags are set, but the client is not told
        Choose("Gate_2");
        QVERIFY(!OnPage("m_pTableWidgetAudioOther").isEnabled());
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList());

        // The two events share the table but not the slider, which belongs to the one that is
        // still unticked.
        Toggle("m_pcheckBox_Audio");
        QVERIFY(OnPage("m_pTableWidgetAudioOther").isEnabled() && !OnPage("m_pHSliderAudioThr").isEnabled());
        QCOMPARE(Save(), Saved);
        // Telling the client is switched for both events together. Once it is on, the second flag
        // would report as well, so the save has to clear it.
        QVERIFY(Reports("audio-lost 2") && !Reports("audio-jump 2"));
    }

    void theChartFollowsTheShownCamera()
    {
        Start("pageAudio");
        Site("volume Gate 2 60 150 59");
        Choose("Gate_2");
        QTRY_COMPARE_WITH_TIMEOUT(BarColour(1), QColor("#232522"), 20000);
        QCOMPARE(BarColour(0), QColor("#FD9F21"));
        OnPage<QSlider>("m_pHSliderAudioThr").setValue(59);
        // No events are handled between the slider and this look, so it is a bar already drawn
        // that changes its colour with the threshold.
        QCOMPARE(BarColour(1), QColor("#FD9F21"));
        QCOMPARE(Site("state Gate").count("volume"), 1);
        Screenshot(*EventPage().window(), "event-audio");

        // The moved slider is an unsaved change, so leaving the page brings up this question, and
        // the answer has to be ready before.
        AnswerNo("do you want to save?");
        ChooseEvent("pageFace");
        // The recorder sends volumes only while the sound page is in view: another event or
        // another page ends that, and coming back starts it again, once.
        QTRY_COMPARE(Site("state Gate").count("volume"), 0);
        ChooseEvent("pageAudio");
        QTRY_COMPARE(Site("state Gate").count("volume"), 1);
        ShowPage("ControlPanel");
        QTRY_COMPARE(Site("state Gate").count("volume"), 0);
        ShowPage("EventManagement");
        QTRY_COMPARE(Site("state Gate").count("volume"), 1);
    }

    void labelsOfIpOutputs()
    {
        IPChannelCfgStruct channels{};
        // The same device stands at 4 and 9. The first match counts, and the label numbers from 1,
        // which gives D5.
        channels.streams[4].deviceIdLow = channels.streams[9].deviceIdLow = 63;
        IPChannelCfg32Struct oldChannels{};
        oldChannels.channels[31].deviceId = 63;
        QCOMPARE(FormatIPChannelLinkLabel(channels, {63, 2}), "D5->2");
        // Output 255 turns the arrow round.
        QCOMPARE(FormatIPChannelLinkLabelIn32(oldChannels, {63, 255}), "D32<-255");
        QCOMPARE(FormatIPChannelLinkLabelDirect({63, 1}), "D63->1");
        // Unused entries hold 0 as well, so without a check id 0 would match the first of them. 64
        // is just past the highest id that gets a label here.
        for (const std::uint8_t id : {0, 64})
            QCOMPARE(FormatIPChannelLinkLabel(channels, {id, 1}) + FormatIPChannelLinkLabelDirect({id, 1}), "");
    }
};

SENTREL_CLIENT_TEST_MAIN(DetectionsTest)
#include "DetectionsTest.moc"
