/*
 * Checks the pages for intrusion, line crossing, VCA, scene change and PIR against the records
 * they are stored in. A test mostly reads a record into its structure with Stored, makes the same
 * changes there as on the page, saves, and compares both as hexadecimal text, so that fields the
 * page should leave alone are checked too. Store plants records that the page has to cope with.
 * Start launches the client anew for each test, so nothing carries over from one to the next.
 */
#include "EventPage.h"

#include "api/records/AuxAlarms.h"
#include "api/records/Detections.h"
#include "ui/EventAreas/EventPlayWindow.h"
#include "ui/EventFlow/BaseEventConfig.h"

#include <QLineEdit>
#include <QSlider>

using namespace fixtures;

namespace {

const QByteArray Recorders = R"(<site user="admin" password="secret">
  <device name="Gate" address="10.0.0.1">
    <camera name="1"/> <camera name="2"/> <camera name="Pole" ip="1" aux="pir wireless"/>
    <camera name="Post" ip="2" aux="wireless"/> <output name="Siren"/> <output name="Lamp" ip="1"/>
  </device>
  <device name="Inn" address="10.0.0.2" standard="NTSC"> <camera name="1"/> </device>
</site>)";

const QString Saved = "Save successful.";
// The channel under which the records keep Gate_Pole, the camera with ip 1.
constexpr int Pole = 33;

void Start(const char* form, const QString& camera = "Gate_1")
{
    StartClient({.Site = Recorders});
    ImportDevice("Gate");
    ImportDevice("Inn");
    Choose(camera);
    ChooseEvent(form);
    TakeNotices();
    TakeWrites();
}

void Reload(const QString& camera)
{
    Choose("Gate");
    Choose(camera);
}

// The type chooses the record, since it brings its own read command; the 0 at the end is the
// offset, so the whole record is meant.
template <class Record> QString Address(int channel, const QString& device)
{
    return QString("records %1 %2 %3 0").arg(device).arg(Record::Commands.get).arg(channel);
}

// Takes the memory as it is, so two equal texts mean records that agree in every byte. This suits
// plain structures without pointers.
template <class Record> QByteArray Bytes(const Record& record)
{
    return QByteArray(reinterpret_cast<const char*>(&record), sizeof record).toHex();
}

template <class Record> Record Stored(int channel, const QString& device = "Gate")
{
    Record record{};
    const QByteArray bytes = QByteArray::fromHex(Site(Address<Record>(channel, device)).toLatin1());
    // A shorter answer leaves the rest of the structure zero, and a longer one is cut at its end.
    std::memcpy(&record, bytes.data(), std::min(sizeof record, std::size_t(bytes.size())));
    return record;
}

template <class Record> void Store(int channel, const Record& record)
{
    // The same address with bytes behind it writes instead of reading.
    Site(Address<Record>(channel, "Gate") + ' ' + Bytes(record));
}

bool IsModified(const char* form)
{
    return OnPage<CBaseEventConfig>(form).IsModified();
}

QString TextOf(const char* field)
{
    return OnPage<QLineEdit>(field).text();
}

void UseTool(const char* video, const char* button)
{
    // The tools need a picture to draw on. Ending the run here is clearer than letting the test go
    // on with drags that have no effect.
    if (!QTest::qWaitFor([&] { return OnPage<CEventPlayWindow>(video).ShowsAreas(); }, 20000))
        qFatal("The video does not come.");
    Click(EventPage(), button);
}

void Drag(QWidget& video, const QPoint& from, const QPoint& to)
{
    QTest::mousePress(&video, Qt::LeftButton, {}, from);
    QTest::mouseRelease(&video, Qt::LeftButton, {}, to);
}

// There or a pixel above: fractions are cut when they are drawn.
bool Shows(QWidget& video, const QPoint& point, const QColor& colour)
{
    // Grabbed once for both pixels, so that they come from the same moment.
    const auto isThere = [&] {
        const QImage picture = video.grab().toImage();
        return picture.pixelColor(point) == colour || picture.pixelColor(point - QPoint(0, 1)) == colour;
    };
    return QTest::qWaitFor(isThere, 20000);
}

} // namespace

class RulesAndSensorsTest : public QObject {
    Q_OBJECT

private slots:
    void aRegionOfOnePointIsRefused()
    {
        Start("pageIntrusion");
        QWidget& video = OnPage("m_pPreviewWnd_Intrusion");
        OnPage<QComboBox>("m_pcomboBox_InRegionID").setCurrentIndex(1);
        UseTool("m_pPreviewWnd_Intrusion", "m_pbtnDrawRegion");
        // Pressing and releasing on the same point sets one corner.
        Drag(video, {20, 20}, {20, 20});
        Save();
        QCOMPARE(TakeTip(), "A region needs at least three corners.");
        // Yes tries to save again and is refused again, so the camera does not change.
        AnswerYes("do you want to save?");
        Choose("Gate_2"); // the form stays open
        QCOMPARE(TakeTip(), "A region needs at least three corners.");
        QVERIFY(IsModified("pageIntrusion") && TakeWrites().isEmpty());

        // The first corner has outlived both refusals, so two more make the three that a region
        // needs.
        for (const QPoint corner : {QPoint(120, 20), {120, 60}})
            Drag(video, corner, corner);
        QCOMPARE(Save(), Saved);
        QCOMPARE(Stored<FieldDetectionParam>(1).regions[1].pointCount, 3U);
    }

    void aDrawnRegionIsStoredAndDrawnAgain()
    {
        Start("pageIntrusion");
        QWidget& video = OnPage("m_pPreviewWnd_Intrusion");
        auto& ids = OnPage<QComboBox>("m_pcomboBox_InRegionID");
        for (const auto& [device, height] : {std::pair{QString("Gate"), 288}, {"Inn", 240}}) {
            Choose(device + "_1");
            QCOMPARE(video.height(), height);
            // Read before anything is drawn: the fields not changed below have to come back
            // exactly as they are here.
            auto expected = Stored<FieldDetectionParam>(1, device);
            ids.setCurrentIndex(1);
            UseTool("m_pPreviewWnd_Intrusion", "m_pbtnDrawRegion");
            IntrusionRegionStruct& region = expected.regions[1];
            for (const QPoint corner : {QPoint(20, 20), {120, 20}, {120, 60}, {20, 60}}) {
                Drag(video, corner, corner);
                // Corners are stored as fractions of the picture: (120, 60) is 0.341 across, and
                // 0.208 down in 288 lines but 0.25 in 240. pointCount is both the next free place
                // and, in the end, the number of corners.
                region.points[region.pointCount++] = {float(corner.x()) / 352, float(corner.y()) / float(height)};
            }
            // The assignment inside the call gives the widget and the expected record the same
            // number.
            OnPage<QSlider>("m_pSlider_Intrusion_Sensitivity").setValue(region.sensitivity = 77);
            Type(EventPage(), "m_plineEditIntrusionDur", QString::number(region.duration = 9));
            Type(EventPage(), "m_plineEditRPercent", QString::number(region.rate = 30));
            QCOMPARE(Save(), Saved);
            QCOMPARE(Bytes(Stored<FieldDetectionParam>(1, device)), Bytes(expected));

            Reload(device + "_1");
            // After the reload the first region is chosen again, so the drawn one is blue and the
            // duration is the first region's 5.
            QVERIFY(Shows(video, {90, 60}, Qt::blue));
            QCOMPARE(TextOf("m_plineEditIntrusionDur"), "5");
            UseTool("m_pPreviewWnd_Intrusion", "m_pbtnSelectRegion");
            // A click inside the region chooses it: the list goes to "2", the colour to green, and
            // the fields to its own values. Choosing is no change.
            Drag(video, {50, 40}, {50, 40});
            QCOMPARE(ids.currentText(), "2");
            QVERIFY(Shows(video, {90, 60}, Qt::green));
            QCOMPARE(TextOf("m_pLineEdit_Intrusion_Sensitivity") + ' ' + TextOf("m_plineEditIntrusionDur"), "77 9");
            QVERIFY(!IsModified("pageIntrusion"));
            Screenshot(*EventPage().window(), "event-intrusion-" + device);
        }
        ChooseEvent("pageScene");
        // The scene page shows no video, so the stream of the page before must be closed.
        QTRY_VERIFY(!(Site("state Gate") + Site("state Inn")).contains("stream "));
    }

    void whatNoWidgetCanShowStaysAndIsCopied()
    {
        Start("pageIntrusion");
        auto odd = Stored<FieldDetectionParam>(2);
        // The count is far beyond the places for points; taken at its word, it would lead out of
        // the array.
        odd.regions[0].pointCount = 0xFFFFFFFF;
        odd.regions[0].points[1] = {std::nanf(""), -1e30F};
        odd.regions[0].sensitivity = 255;
        // Assigned from right to left, so regions 7 and 1 both become copies of region 0. Region 1
        // then gets a duration of its own, beyond what the field takes.
        odd.regions[1] = odd.regions[7] = odd.regions[0];
        odd.regions[1].duration = 60000;
        // Channel 2 stands behind a 0, and no row may be shown as ticked: the list is not followed
        // past the 0.
        odd.channels.numbers = {0, 2, EndOfList};
        Store(2, odd);
        Choose("Gate_2");
        // Each choice loads a region into the widgets. None of them may write its limited value
        // back into the region that is left.
        for (const int id : {1, 3, 0})
            OnPage<QComboBox>("m_pcomboBox_InRegionID").setCurrentIndex(id);
        QCOMPARE(TextOf("m_pLineEdit_Intrusion_Sensitivity"), "255");
        QVERIFY(!RowsOf("m_pTableWidget_Intrusion_Record").contains('['));
        QVERIFY(!IsModified("pageIntrusion"));

        UseTool("m_pPreviewWnd_Intrusion", "m_pBtnDeleteOneRegion");
        Type(EventPage(), "m_plineEditIntrusionDur", "99");
        CopyTo({"Inn_1"});
        QCOMPARE(Save(), Saved);
        odd.regions[0].pointCount = 0;
        // Deleting clears four points whatever the count said, and leaves the sensitivity of 255
        // alone.
        std::fill_n(odd.regions[0].points.begin(), 4, PicturePointStruct{});
        odd.regions[0].duration = 10; // the most that the device takes
        QCOMPARE(Bytes(Stored<FieldDetectionParam>(2)), Bytes(odd));
        const auto copied = Stored<FieldDetectionParam>(1, "Inn"); // the four that both cameras have
        for (int index = 0; index < 4; ++index)
            QCOMPARE(Bytes(copied.regions[index]), Bytes(odd.regions[index]));

        Site("refuse Gate 3004 key=1028");
        Choose("Gate_1");
        QCOMPARE(TakeNotice(), "Gate_1: " + Controller().GetErrorInfoByCode(1, 3004));
        // The fields are emptied, so that the values of Gate_2 do not appear under the name of
        // Gate_1.
        QCOMPARE(TextOf("m_plineEditIntrusionDur"), "");
    }

    void eachLineHasItsOwnDirectionAndSensitivity()
    {
        Start("pageTPlane");
        auto expected = Stored<TraversePlaneParam>(2);
        // The list has no entry for 5 and stays blank. The number must still be there after the
        // save, although the other line was changed.
        expected.lines[0].direction = 5;
        Store(2, expected);
        Choose("Gate_2");
        auto& directions = OnPage<QComboBox>("m_pcomboBoxTPDirection");
        QCOMPARE(directions.currentText(), "");

        CrossingLineStruct& line = expected.lines[1];
        OnPage<QComboBox>("m_pcomboBoxTPlaneLID").setCurrentIndex(1);
        directions.setCurrentText("B->A");
        line.direction = CrossingLineStruct::BToA;
        Type(EventPage(), "m_pLineEdit_TPlane_Sensitivity", QString::number(line.sensitivity = 12));
        UseTool("m_pPreviewWnd_TPlane", "m_pbtnDrawLine");
        Drag(OnPage("m_pPreviewWnd_TPlane"), {88, 36}, {176, 144});
        // From (88, 36) to (176, 144) in a picture of 352 by 288: 88 / 352 = 0.25, 36 / 288 =
        // 0.125, and the end is at one half both ways. These fractions are exact as floats, so the
        // bytes can be compared.
        line.start = {0.25F, 0.125F};
        line.end = {0.5F, 0.5F};
        Click(EventPage(), "m_pCheckBox_DualVCA_TPlane");
        expected.dualVca = 1;
        // The point is on the line: 22 pixels right of the start it has fallen by 22 * 108 / 88 =
        // 27, to 63. Green marks the chosen line.
        QVERIFY(Shows(OnPage("m_pPreviewWnd_TPlane"), {110, 63}, Qt::green));
        Screenshot(*EventPage().window(), "event-line");
        OnPage<QComboBox>("m_pcomboBoxTPlaneLID").setCurrentIndex(0);
        QCOMPARE(TextOf("m_pLineEdit_TPlane_Sensitivity"), "50");
        CopyTo({"Inn_1"});
        QCOMPARE(Save(), Saved);
        QCOMPARE(Bytes(Stored<TraversePlaneParam>(2)), Bytes(expected));
        QCOMPARE(Bytes(Stored<TraversePlaneParam>(1, "Inn").lines), Bytes(expected.lines));

        UseTool("m_pPreviewWnd_TPlane", "m_pBtnDeleteAll_TPlane");
        AnswerNo("do you want to save?");
        // IsBusy raises the question about the deleted lines. After No the stored line is drawn
        // again, in blue because another line is chosen.
        QVERIFY(!EventPage().IsBusy());
        QVERIFY(Shows(OnPage("m_pPreviewWnd_TPlane"), {110, 63}, Qt::blue));
    }

    void vcaCountsOutputsFromZeroAndSceneChangeFromOne()
    {
        Start("pageVCADetection");
        TickRow("m_pTableWidget_VCAD_Alarmout", "A->1");
        TickRow("m_pTableWidget_VCAD_Record", "IP Camera01");
        QCOMPARE(Save(), Saved);
        const auto vca = Stored<VCADetectionParam>(1);
        // "A->1" is stored as 0 here and as 1 for the scene change below, so the two records must
        // not share one conversion. Channels are kept by their own number, 33 for the first IP
        // camera.
        QCOMPARE((QList{vca.handle.outputs[0], vca.channels.numbers[0]}), (QList{0, Pole}));
        Reload("Gate_1");
        QCOMPARE(RowsOf("m_pTableWidget_VCAD_Alarmout"), "[A->1], D1->1");
        Screenshot(*EventPage().window(), "event-vca");
        // Set up before the click, because the open dialog holds the test up until it is closed.
        InDialog<CEventParamCopy>([](CEventParamCopy& dialog) {
            QVERIFY(Find(dialog, "m_pCheckBoxArmSchedule").isVisible());
            for (const char* absent : {"m_pCheckBoxArmRegions", "m_pCheckBoxSensitivity"})
                QVERIFY(!Find(dialog, absent).isVisible());
            Cancel(dialog);
        });
        Click(EventPage(), "m_pBtnCopyto_Tamper");

        ChooseEvent("pageScene");
        TickRow("m_pTableWidgetSceneAOut", "A->1");
        OnPage<QSlider>("m_pHSliderSceneSen").setValue(70);
        CopyTo({"Gate_2"});
        TakeWrites();
        QCOMPARE(Save(), Saved);
        QCOMPARE(Stored<SceneChangeParam>(1).handle.outputs[0], 1);
        QCOMPARE(Stored<SceneChangeParam>(2).sensitivity, 70);
        // The sensitivity went over to Gate_2 but the ticked output did not, as the linkage is not
        // part of this copy.
        QCOMPARE(Stored<SceneChangeParam>(2).handle.outputs[0], EndOfList);
        Screenshot(*EventPage().window(), "event-scene");
    }

    void aChannelBeyondTheRecordCannotBeTicked()
    {
        Start("pageScene", "Gate_Pole");
        const auto mayTick = [](const char* table, const char* row) {
            return FindRow(OnPage<QTreeView>(table), row).flags().testFlag(Qt::ItemIsEnabled);
        };
        const auto numberIpChannelsFrom = [](const QString& hex) { Site("records Gate 1062 0 16 " + hex); };
        // The first IP camera gets channel 64 and the second 65, for which the PIR record has no
        // flag, so its row must be disabled.
        numberIpChannelsFrom("40"); // 64, the last with a flag
        ChooseEvent("pagePir");
        QVERIFY(mayTick("m_pTableWidget_Pir_Record", "IP Camera01"));
        QVERIFY(!mayTick("m_pTableWidget_Pir_Record", "IP Camera02"));

        numberIpChannelsFrom("60"); // 96
        auto vca = Stored<VCADetectionParam>(Pole);
        // Channel 97 is in the list but beyond what the page can offer, so its row is neither
        // ticked nor enabled.
        vca.channels = {2, {96, 97, EndOfList}};
        Store(Pole, vca);
        ChooseEvent("pageVCADetection");
        QCOMPARE(RowsOf("m_pTableWidget_VCAD_Record"), "Camera01, Camera02, [IP Camera01], IP Camera02");
        QVERIFY(!mayTick("m_pTableWidget_VCAD_Record", "IP Camera02") && !IsModified("pageVCADetection"));
        TickRow("m_pTableWidget_VCAD_Record", "IP Camera01", false);
        QCOMPARE(Save(), Saved);
        // Unticking 96 takes out that number alone; 97 moves up to the first place and is not
        // lost.
        QCOMPARE(Stored<VCADetectionParam>(Pole).channels.numbers[0], 97);
    }

    void onlyAPirThatIsThereIsSaved()
    {
        Start("pagePir", "Gate_Pole");
        QCOMPARE(TextOf("m_pEdit_Pir_Name"), "Pole PIR");
        auto expected = Stored<AuxAlarmCfgStruct>(Pole);
        // A reference into expected, so the changes made through it are part of the final
        // comparison.
        PirAlarmStruct& pir = expected.entries[2].pir;
        auto& name = OnPage<QLineEdit>("m_pEdit_Pir_Name");
        name.selectAll();
        name.insert("a" + QString(16, u'门')); // 33 bytes
        std::ranges::fill(pir.name, 0);
        // Each of these characters takes two bytes in the record, so "a" and fifteen of them fill
        // 31. The sixteenth is left out whole, since half of it would be unreadable.
        std::ranges::copy(QByteArray("\xC3\xC5").repeated(15).prepend('a'), pir.name);
        TickRow("m_pTableWidget_Pir_Alarmout", "D1->1");
        TickRow("m_pTableWidget_Pir_Record", "Camera02");
        // Outputs and channels are flags counted from zero: Camera02 is at index 1, and the
        // outputs of IP devices begin at FirstIpAlarmPort.
        pir.outputs[FirstIpAlarmPort] = pir.channels[1] = 1;
        pir.handling |= Handling::AlarmOut;
        CopyTo({"Gate_Post"});
        // Gate_Post has no PIR and is named as failed, while the camera on the page is saved all
        // the same, with a single write.
        QCOMPARE(Save(), "PIR Alarm Event Configuration Save failed! Error item:\nGate_Post");
        QCOMPARE(Bytes(Stored<AuxAlarmCfgStruct>(Pole)), Bytes(expected));
        QCOMPARE(TakeWrites().size(), 1);
        Screenshot(*EventPage().window(), "event-pir");

        // The sensor vanishes while the page still shows it. The save has to notice that and
        // refuse, not write to an entry that is no longer a PIR.
        expected.entries[2].type = AuxAlarmEntryStruct::Unused;
        Store(Pole, expected);
        Click(EventPage(), "m_pcheckBox_PIRAlarm");
        QCOMPARE(Save(), "PIR Alarm Event Configuration Save failed! Error item:\nGate_Pole");
        AnswerNo("do you want to save?");
        Choose("Gate_Post");
        QCOMPARE(TakeNotice(), "Gate_Post: The device is not supported.");
        // The earlier write has been taken above, so this covers the refused save as well as the
        // choice of Gate_Post.
        QCOMPARE(TakeWrites(), QStringList());
    }
};

SENTREL_CLIENT_TEST_MAIN(RulesAndSensorsTest)
#include "RulesAndSensorsTest.moc"
