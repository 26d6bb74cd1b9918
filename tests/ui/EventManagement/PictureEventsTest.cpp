/*
 * Checks the pages for motion, tampering and video loss from mouse and keyboard down to the bytes
 * in the device's record, along with copying, the life of the video stream and the camera linked
 * to an alarm. Store and Bytes reach the record without the page, Reload makes the page read it
 * again, and Wrote gives the list of writes that a save should have caused. The client is started
 * once for the whole run, so records, groups and accounts keep what earlier tests left in them,
 * and the order of the tests matters.
 */
#include "EventPage.h"

#include "platform/media/WorkThread.h"
#include "SentrelPlayWindow/tile/StreamPlayWindow.h"
#include "ui/Alarm/Alarms.h"
#include "ui/AlarmPanel/AlarmPreview.h"
#include "ui/EventAreas/EventPlayWindow.h"
#include "ui/EventFlow/BaseEventConfig.h"
#include "ui/EventFlow/LinkedCameraBox.h"

#include <QLabel>
#include <QLineEdit>
#include <QSlider>
#include <QTimeEdit>

using namespace fixtures;

namespace {

const QByteArray Recorders = R"(<site user="admin" password="secret">
  <device name="Gate" address="10.0.0.1" holiday="1">
    <camera name="1"/> <camera name="2"/> <camera name="3" abilities="plain"/> <output name="Siren"/>
  </device>
  <device name="Inn" address="10.0.0.2" standard="NTSC"> <camera name="1"/> <camera name="2"/> </device>
</site>)";

const QString Saved = "Save successful.";
// Bases to which the tests add a field's place within its section: the motion sensitivity is at
// Motion + 6144, byte 39932.
constexpr int Loss = 164, Motion = 33788, Tampering = 60192; // in the record

// Brings the page to Gate_1 and the given form. Notices and writes are thrown away last, so that a
// test sees what it caused itself and not what the import or an earlier test left.
void Start(const char* form)
{
    static bool isStarted = false;
    // exchange returns the old value, false on the first call, and sets the flag at once; later
    // calls skip the import, which would otherwise add the devices again.
    if (!std::exchange(isStarted, true)) {
        StartClient({.Site = Recorders});
        ImportDevice("Gate");
        ImportDevice("Inn");
    }
    Choose("Gate_1");
    ChooseEvent(form);
    TakeNotices();
    TakeWrites();
}

// Going by way of the device makes the camera a new choice even when it was the current one, so
// the page reads its record again.
void Reload(const QString& camera)
{
    Choose("Gate");
    Choose(camera);
}

// Of a camera like "Gate 1", in hexadecimal.
QString Bytes(const QString& camera, int offset, int count)
{
    // "Gate 1" is split at the blank into device and channel. The answer runs on to the end of the
    // record, and a byte is two digits, so 2 * count characters are kept.
    return Site(QString("records %1 6179 %2 %3").arg(camera.section(' ', 0, 0), camera.section(' ', 1)).arg(offset))
        .left(2 * count);
}

// Changes the record on Gate directly; an open page goes on showing its old copy until Reload.
void Store(int channel, int offset, const QString& bytes)
{
    Site(QString("records Gate 6179 %1 %2 %3").arg(channel).arg(offset).arg(bytes));
}

// For "Gate 1" with Motion + 1 and Motion + 97 the result is the single entry "Gate 6180 1:
// 33789,33885". As the list has one entry, a comparison with TakeWrites also proves that the save
// wrote once, and that no other byte changed.
QStringList Wrote(const QString& camera, const QList<int>& offsets)
{
    QStringList numbers;
    for (const int offset : offsets)
        numbers << QString::number(offset);
    return {QString(camera).replace(' ', " 6180 ") + ": " + numbers.join(',')};
}

CEventPlayWindow& Video(const char* name = "m_pPreviewWnd_Motion")
{
    return OnPage<CEventPlayWindow>(name);
}

// There is no move between press and release, so the shape has to follow from these two points.
void Drag(CEventPlayWindow& video, const QPoint& from, const QPoint& to)
{
    QTest::mousePress(&video, Qt::LeftButton, {}, from);
    QTest::mouseRelease(&video, Qt::LeftButton, {}, to);
}

// The picture comes from a stream and is painted later, so the widget is grabbed again until the
// pixel has exactly this colour or Patience runs out.
bool Shows(CEventPlayWindow& video, const QPoint& point, const QColor& colour)
{
    return QTest::qWaitFor([&] { return video.grab().toImage().pixelColor(point) == colour; }, Patience);
}

void Pick(const char* combo, int index)
{
    OnPage<QComboBox>(combo).setCurrentIndex(index);
}

QSlider& Slider(const char* name)
{
    return OnPage<QSlider>(name);
}

bool IsModified(const char* form)
{
    return OnPage<CBaseEventConfig>(form).IsModified();
}

// Counts at the devices' end: a stream that the client has forgotten but not closed still shows up
// here.
int CountStreams()
{
    return int((Site("state Gate") + Site("state Inn")).count("stream "));
}

} // namespace

class PictureEventsTest : public QObject {
    Q_OBJECT

    static void linkToNothing(bool withItsDevice)
    {
        // Serves two tests. With false the linked camera leaves its group and the link must end;
        // with true its device is deleted while the camera stays, and so does the link. The second
        // case has to be the last test of the class, because it takes a device away from the
        // client that all tests share.
        Start("pageVILost");
        const sentrel::ID linked = CameraIDs().back();
        OnPage<CLinkedCameraBox>("m_pComboBox_VILost_TriggerCamera").SetCamera(linked);
        TickRow("m_pTableWidget_VILost_Other", "Alarm AutoPreview");
        QCOMPARE(Save(), Saved);
        if (withItsDevice)
            Encoders().DeleteDevice(Groups().FindCamera(linked)->GetDeviceID());
        else
            Groups().RemoveCamera(linked);
        Settle();

        Sentrel::CAlarmEvent& panel = FindPanel();
        const auto& newest = Find<QLabel>(panel, "m_pInformationLabel");
        const QString before = newest.text();
        Click(panel, "m_pAlarmAutoPreviewBtn");
        // An alarm raised before the device reports the guard could pass unnoticed.
        QTRY_VERIFY_WITH_TIMEOUT(Site("state Gate").contains("guard on"), Patience);
        Site("alarm Gate loss 1");
        // The changed text proves that the alarm has arrived. Without this wait, the case that
        // expects no window would pass before anything had happened.
        QTRY_VERIFY_WITH_TIMEOUT(newest.text() != before, Patience);
        QCOMPARE(panel.findChild<CAlarmPreview*>() != nullptr, !withItsDevice); // its own picture

        // A further save shows what the page makes of the old link: -1 when the camera is gone,
        // the unchanged ID when just its device is.
        Click(EventPage(), "m_pcheckBox_VideoLoss");
        QCOMPARE(Save(), Saved);
        sentrel::ClientLinkageParam linkage;
        const auto camera = Groups().FindCamera(CameraIDs().front());
        QVERIFY(camera->GetEventParam(&linkage, sentrel::ClientEvent::VideoException));
        QCOMPARE(linkage.nLinkCameraID, withItsDevice ? int(linked) : -1);
    }

private slots:
    void theThreePagesLeaveEachOthersBytesAlone()
    {
        Start("pageMotion");
        // The page now holds an outdated copy of this byte. If a save wrote that copy back, Loss +
        // 8 would turn up in one of the lists of writes below.
        Store(1, Loss + 8, "77"); // behind the page's back
        Drag(Video(), {20, 5}, {20, 20});
        Slider("m_pSlider_Motion_Sensitivity").setValue(50);
        QVERIFY(Shows(Video(), {16, 8}, Qt::red));
        Screenshot(MainWindow(), "event-motion");
        QCOMPARE(Save(), Saved);
        // Cells are 16 pixels wide and high, so the drag from (20, 5) to (20, 20) covers column 1
        // in rows 0 and 1. A row takes 96 bytes in the record, which gives Motion + 1 and Motion +
        // 97; the third offset is the sensitivity.
        QCOMPARE(TakeWrites(), Wrote("Gate 1", {Motion + 1, Motion + 97, Motion + 6144}));
        // The slider counts in steps of 20 and rounds down, so 50 becomes 40.
        QCOMPARE(OnPage<QLineEdit>("m_pLineEdit_Motion_Sensitivity").text(), "40");

        ChooseEvent("pageCover");
        Type(EventPage(), "m_pLineEdit_Cover_Sensitivity", "3");
        QVERIFY(Shows(Video("m_pPreviewWnd_Cover"), {16, 8}, Qt::red));
        Screenshot(MainWindow(), "event-tampering");
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), Wrote("Gate 1", {Tampering}));

        ChooseEvent("pageVILost");
        Click(EventPage(), "m_pcheckBox_VideoLoss");
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), Wrote("Gate 1", {Loss}));
    }

    void whatIsDrawnIsStoredAndDrawnAgain_data()
    {
        QTest::addColumn<QString>("device");
        QTest::addColumn<int>("height");
        QTest::addColumn<QString>("whole");

        // The last column is four 16-bit numbers, low byte first: 0, 0, 704 and 576 for PAL, with
        // 480 at the end for NTSC. That is twice the 352 by 288 or 240 pixels of the video on the
        // page.
        QTest::newRow("PAL") << "Gate" << 288 << "00000000c0024002";
        QTest::newRow("NTSC") << "Inn" << 240 << "00000000c002e001";
    }

    void whatIsDrawnIsStoredAndDrawnAgain()
    {
        QFETCH(QString, device);
        QFETCH(int, height);
        Start("pageMotion");
        // The reload matters as much as the save: without it the checks would look at the shapes
        // still held from drawing.
        const auto saveAndReload = [&] {
            QCOMPARE(Save(), Saved);
            Reload(device + "_1");
        };
        Choose(device + "_1");
        QCOMPARE(Video().height(), height);
        Click(EventPage(), "m_pBtnWhole_Motion");
        saveAndReload();
        // 22 cells in a row and 288 / 16 = 18 rows make 396 for PAL, 15 rows make 330 for NTSC.
        QCOMPARE(Video().GetAreaController().GetMotionGrid(), QList<bool>(height / 16 * 22, true));
        // This is the first cell of the row below the picture. Marking the whole picture must not
        // run on into rows that this video standard does not show.
        QVERIFY(Bytes(device + " 1", Motion + height / 16 * 96, 1) != "01");

        Pick("m_pcomboBox_Configuration", 1);
        // A reference on purpose: after a reload it shows what the page has just read, while the
        // copy in drawn keeps what was there before.
        auto& rects = Video().GetAreaController().GetExpertHandler().Areas;
        for (int area = 0; area < 8; ++area) {
            Pick("m_pcomboBox_RegionID", area);
            // The uneven steps give corners that do not fall on round fractions of the picture, so
            // a loss in converting to the record and back would show.
            Drag(Video(), {3 + 43 * area, 7 + 13 * area}, {26 + 47 * area, 101 + 29 * area});
        }
        const auto drawn = rects;
        // Area 7 is dragged from (304, 98) to (355, 304), beyond both borders, and has to end at
        // (352, 288) for PAL or (352, 240) for NTSC.
        QCOMPARE(drawn[7].bottomRight(), QPoint(352, height));
        saveAndReload();
        QVERIFY(rects == drawn);
        // Area 7 was the last one chosen, but the reload has put the choice back to area 0, so
        // that one goes and area 1 stays.
        Click(EventPage(), "m_pBtnDelete");
        saveAndReload();
        QVERIFY(rects[0].isNull() && rects[1] == drawn[1]);

        ChooseEvent("pageCover");
        CEventPlayWindow& cover = Video("m_pPreviewWnd_Cover");
        Click(EventPage(), "m_pBtnDeleteSelect_Cover");
        Drag(cover, {31, 41}, {500, 500});
        saveAndReload();
        // A cover ends on the last pixel, 351 and height - 1, whereas the areas of the expert mode
        // reach 352 and height.
        QCOMPARE(cover.GetAreaController().GetCoverRect(), QRect(QPoint(31, 41), QPoint(351, height - 1)));
        Click(EventPage(), "m_pBtnWhole_Cover");
        saveAndReload();
        QTEST(Bytes(device + " 1", Tampering + 4, 8), "whole");
    }

    void aModeWithoutAnyAreaIsRefused()
    {
        Start("pageMotion");
        Store(2, Motion + 7478, "00");
        // Sixteen zero bytes are the four floats of the first area's rectangle, so the camera has
        // no area there.
        Store(2, Motion + 6168 + 4, QString("00").repeated(16));
        Reload("Gate_2");
        Pick("m_pcomboBox_Configuration", 1);
        const QString reason = "Draw an area first: without one the camera detects nothing.";
        // The result is ignored because the refusal comes as a tip beside the page, not as a
        // notice.
        Save();
        QCOMPARE(TakeTip(), reason);
        for (const char* other : {"Gate_1", "Inn_1"}) { // the form stays open
            // The answer must be arranged before the choice, which brings up the question. Yes
            // leads to the same refused save, for a camera of the same device as well as for one
            // of another.
            AnswerYes("do you want to save?");
            Choose(other);
            QCOMPARE(TakeTip(), reason);
            // Qt takes a tip away when its window becomes active again after the question.
            QVERIFY(QTest::qWaitFor([&] { return TakeTip() == reason; }));
        }
        // The title proves that neither choice took the page away from the camera with the unsaved
        // mode.
        QCOMPARE(OnPage<QLabel>("m_pLabelTitle_Temper").text(), "Gate_2 Event Configuration");
        QCOMPARE(TakeWrites(), QStringList());

        Drag(Video(), {20, 20}, {90, 90});
        QCOMPARE(Save(), Saved);
        Click(EventPage(), "m_pBtnDeleteAll"); // what the operator deletes is gone
        QCOMPARE(Save(), Saved);
        // The device itself now holds this mode without an area, so a different change is saved
        // although there is still nothing drawn.
        Slider("m_pSlider_Proportion").setValue(9);
        QCOMPARE(Save(), Saved); // and what the device has may stay
    }

    void aCoverOutsideThePictureIsReplacedByDrawing()
    {
        Start("pageCover");
        // With the low byte first, 6400 is x 100 and f801 is y 504; the last two numbers are 100
        // and 72. The command is written out because Store reaches Gate alone.
        Site(QString("records Inn 6179 2 %1 6400f80164004800").arg(Tampering + 4)); // y 504 of 480
        Reload("Inn_2");
        CEventPlayWindow& cover = Video("m_pPreviewWnd_Cover");
        // A drag has no effect before the video shows its areas.
        QVERIFY(QTest::qWaitFor([&] { return cover.ShowsAreas(); }, Patience));
        Drag(cover, {31, 41}, {91, 101});
        QCOMPARE(cover.GetAreaController().GetCoverRect(), QRect(QPoint(31, 41), QPoint(91, 101)));
        QCOMPARE(Save(), Saved);
    }

    void eachAreaHasItsLimitsForDayAndNight()
    {
        Start("pageMotion");
        // With 01 here the page opens in the expert mode, so the regions can be used without
        // picking the configuration first.
        Store(1, Motion + 7478, "01");
        Store(1, Motion + 6168 + 4, "0000c07f000080bfcaf24971cdcc4c3e"); // no number, -1, 1e30, 0.2
        Reload("Gate_1");
        // No widget can show these numbers. What the widgets make of them on loading must not
        // count as a change by the operator.
        QVERIFY(!IsModified("pageMotion"));
        Pick("m_pcomboBox_RegionID", 2);
        Slider("m_pSlider_Proportion").setValue(7);
        Pick("m_pcomboBox_SwitchDayNight", 2);
        Pick("m_pcomboBox_DayAndNight", 1);
        Type(EventPage(), "m_pSensitivityLineEdit", "9");
        QVERIFY(Shows(Video(), {100, 0}, Qt::blue));
        Screenshot(MainWindow(), "event-motion-expert");

        auto& start = OnPage<QTimeEdit>("m_ptimeEdit_Schedule_start");
        start.setTime({18, 0});
        // The refused time must hold back the other changes too: nothing is written until the
        // schedule is in order.
        Save();
        QCOMPARE(TakeTip(), "The start time should be earlier than end time.");
        QCOMPARE(TakeWrites(), QStringList());
        start.setTime({8, 0});
        QCOMPARE(Save(), Saved);
        // Regions follow each other every 52 bytes, so the one with index 2 begins at Motion +
        // 6272. Two of the changed bytes lie 20 and 37 bytes into it; the other two come before
        // the regions and hold for the camera as a whole. The odd numbers in the first region are
        // absent from the list and so stay as they were.
        const int third = Motion + 6168 + 2 * 52;
        QCOMPARE(TakeWrites(), Wrote("Gate 1", {Motion + 6148, Motion + 6152, third + 20, third + 37}));
    }

    void aTypedNumberIsSavedAsItIsShown()
    {
        Start("pageMotion");
        auto& field = OnPage<QLineEdit>("m_pLineEdit_Motion_Sensitivity");
        Type(EventPage(), "m_pLineEdit_Motion_Sensitivity", "150");
        QCOMPARE(Save(), Saved);
        // 150 is cut to 100, the field is corrected to match, and the record holds 100 / 20 = 5.
        QCOMPARE(field.text() + ' ' + Bytes("Gate 1", Motion + 6144, 1), "100 05");
        // 60 is saved first so that 77, which rounds down to it, brings no new value. The field
        // must then go back to 60 and not keep 77.
        Slider("m_pSlider_Motion_Sensitivity").setValue(60);
        QCOMPARE(Save(), Saved);
        Slider("m_pSlider_Motion_Sensitivity").setValue(77); // counts as 60
        QCOMPARE(Save(), Saved);
        QCOMPARE(field.text(), "60");

        while (!field.text().isEmpty())
            QTest::keyClick(&field, Qt::Key_Backspace);
        // An empty field is no number yet and does not count as a change; Return brings back the
        // last value.
        QVERIFY(!IsModified("pageMotion"));
        QTest::keyClick(&field, Qt::Key_Return);
        QCOMPARE(field.text(), "60");
    }

    void motionRecordsOnChannelsBehindAGap()
    {
        Start("pageMotion");
        // The list holds 32-bit channel numbers, low byte first: an unused entry and then channel
        // 3. Reading must go past the gap, and the save closes it: 1, 3 and then ffffffff.
        Store(1, Motion + 24228, "ffffffff03000000");
        Reload("Gate_1");
        QCOMPARE(RowsOf("m_pTableWidget_Motion_Record"), "Camera01, Camera02, [Camera03]");
        TickRow("m_pTableWidget_Motion_Record", "Camera01");
        QCOMPARE(Save(), Saved);
        QCOMPARE(Bytes("Gate 1", Motion + 24228, 12), "0100000003000000ffffffff");
    }

    void leavingTheExpertModeDoesNotWidenThePage()
    {
        Start("pageMotion");
        Pick("m_pcomboBox_Configuration", 1);
        Drag(Video(), {20, 20}, {90, 90});
        QCOMPARE(Save(), Saved);
        // Measured while the controls of the expert mode are there, as the upper limit for the
        // page without them.
        const int width = EventPage().minimumSizeHint().width();
        ChooseEvent("pageVILost");
        Settle();
        QCOMPARE_LE(EventPage().minimumSizeHint().width(), width);
    }

    void aGridThatIsOffStaysOffUntilItIsTicked()
    {
        Start("pageMotion");
        // As a signed byte ff is -1, which stands for a grid that is off. Two channels get it, one
        // just to be looked at and one to be ticked.
        for (const int channel : {2, 3})
            Store(channel, Motion + 6144, "ff");
        Choose("Gate_2");
        QCOMPARE(OnPage<QLineEdit>("m_pLineEdit_Motion_Sensitivity").text(), "-1");
        QVERIFY(!IsModified("pageMotion"));
        Choose("Gate_3");
        QVERIFY(!OnPage<QCheckBox>("m_pcheckBox_Motion").isChecked() && !IsModified("pageMotion"));
        Click(EventPage(), "m_pcheckBox_Motion");
        QCOMPARE(Save(), Saved);
        // Ticking gives the grid a usable sensitivity again: 02, or 40 on the slider.
        QCOMPARE(Bytes("Gate 3", Motion + 6144, 1), "02");
    }

    void aCopyTellsEveryTargetThatRefuses_data()
    {
        QTest::addColumn<QByteArray>("form");
        QTest::addColumn<int>("holiday");
        QTest::addColumn<int>("field");
        QTest::addColumn<QList<const char*>>("options");

        // The second column is the command that reads the form's holiday record, and the number
        // after it writes that record. The options are the boxes to tick in the copy dialog so
        // that the field is taken along; video loss needs none.
        QTest::newRow("motion") << QByteArray("pageMotion") << 1242 << Motion + 6144 << QList{"m_pCheckBoxSensitivity"};
        QTest::newRow("tampering") << QByteArray("pageCover") << 1246 << Tampering + 4
                                   << QList{"m_pCheckBoxArmRegions"};
        QTest::newRow("video loss") << QByteArray("pageVILost") << 1244 << Loss + 16524 << QList<const char*>();
    }

    void aCopyTellsEveryTargetThatRefuses()
    {
        QFETCH(QByteArray, form);
        QFETCH(int, holiday);
        QFETCH(int, field);
        QFETCH(QList<const char*>, options);
        Start(form);
        // This byte and the holiday bytes below are marks: a target that holds them has received
        // the copy.
        Store(1, field, "04");
        Site(QString("records Gate %1 1 4 05000600").arg(holiday));
        Reload("Gate_1");
        const auto copy = [&](const QString& refusal) {
            // The refusal covers the choice of targets and the save, and is lifted before the
            // caller looks at the records, which would otherwise be refused as well.
            Site("refuse Inn " + refusal);
            CopyTo({"Gate_2", "Inn_1"}, options);
            const QString told = Save();
            Site("allow");
            // Takes the names after the heading. A text without the heading comes back whole, so a
            // success returns the saved message.
            return told.section("Error item:\n", -1);
        };
        // Joins the field in the main record with the complete holiday record, so that one
        // comparison covers both.
        const auto held = [&] { return Bytes("Inn 1", field, 1) + Site(QString("records Inn %1 1 0").arg(holiday)); };
        const QString untouched = held();
        // Inn cannot even be read. It alone is named, and Gate_2 still gets both records.
        QCOMPARE(copy("3004 key=6179"), "Inn_1");
        QCOMPARE(Bytes("Gate 2", field, 1), "04");
        QVERIFY(Site(QString("records Gate %1 2 4").arg(holiday)).startsWith("05000600"));
        // A copy writes both records or none, also when the device is silent for a moment.
        for (const QString& unwritten :
            {QString("3004 key=6180"), QString("3002 key=6180 times=1"), QString("3004 key=%1").arg(holiday + 1)}) {
            QCOMPARE(copy(unwritten), "Inn_1");
            // The refused write is the main record's in two cases and the holiday record's in the
            // third. Whichever goes first, nothing of it may remain on Inn.
            QCOMPARE(held(), untouched);
        }
        // Code 23 for the holiday record is not a failure of the copy: the main record is written
        // and stays.
        QCOMPARE(copy(QString("23 key=%1").arg(holiday + 1)), Saved);
        QCOMPARE(Bytes("Inn 1", field, 1), "04");

        for (const int unread : {6179, holiday, 1240}) {
            Site(QString("refuse Gate 3004 key=%1").arg(unread));
            Reload("Gate_1");
            Site("allow");
            // If one of these reads fails, the page has nothing complete to save and bars the
            // button. It stays barred although the refusal has been lifted by now.
            QVERIFY(TakeNotice().startsWith("Gate_1: ") && !OnPage("m_pBtnCoverSave").isEnabled());
        }
    }

    // On a slow line each question takes seconds: for a camera its two records, what it can do, and the write.
    void aCopyAsksForNothingTwice()
    {
        Start("pageMotion");
        Slider("m_pSlider_Motion_Sensitivity").setValue(20);
        CopyTo({"Inn"}, {"m_pCheckBoxArmRegions", "m_pCheckBoxSensitivity"});
        // Cleared after the targets are chosen, so that the questions of the dialog are not
        // counted with those of the save.
        Site("calls clear");
        QCOMPARE(Save(), Saved);
        constexpr int Cameras = 2, ForEach = 4, ForTheDevice = 1; // the video standard
        // Choosing Inn as a whole means its two cameras: 2 * 4 + 1 = 9 calls. A further call means
        // that something is asked twice.
        QCOMPARE(SiteCalls("Inn").size(), Cameras * ForEach + ForTheDevice);
    }

    void theVideoShowsTheFocus()
    {
        Start("pageMotion");
        CEventPlayWindow& video = Video();
        const QPoint edge = video.rect().bottomRight();
        const QColor focus = video.palette().color(QPalette::Link);
        QTRY_VERIFY_WITH_TIMEOUT(video.ShowsAreas(), Patience);
        // Without this look beforehand, a corner that has the colour anyway would pass for the
        // focus frame.
        QVERIFY(video.grab().toImage().pixelColor(edge) != focus);
        video.setFocus(Qt::TabFocusReason);
        QVERIFY(Shows(video, edge, focus));
    }

    void withoutVideoNoShapeChanges()
    {
        Start("pageCover");
        // The camera needs a cover that differs from the whole picture and from the drag below, or
        // their effect could not be told from none.
        Store(2, Tampering + 4, "1500150065006500");
        Site("refuse Gate 3004 call=OpenStream");
        Choose("Gate_2");
        QTRY_VERIFY_WITH_TIMEOUT(!Video("m_pPreviewWnd_Cover").IsPreview(), Patience);
        Click(EventPage(), "m_pBtnWhole_Cover");
        Drag(Video("m_pPreviewWnd_Cover"), {30, 30}, {90, 90});
        QVERIFY(!IsModified("pageCover"));

        Store(2, Motion + 7478, "01");
        // Four floats of 0.2 give the first area a shape, so that deleting would have something to
        // take away.
        Store(2, Motion + 6168 + 4, "cdcc4c3ecdcc4c3ecdcc4c3ecdcc4c3e");
        ChooseEvent("pageMotion");
        QTRY_VERIFY_WITH_TIMEOUT(!Video().IsPreview(), Patience);
        Click(EventPage(), "m_pBtnDeleteAll");
        QVERIFY(!IsModified("pageMotion"));
    }

    void shapesOutliveTheStreamAndNoStreamThePage()
    {
        Start("pageMotion");
        Drag(Video(), {20, 5}, {20, 20});
        QVERIFY(Shows(Video(), {16, 8}, Qt::red)); // only a stream that has opened can be lost
        const auto& tip = Find<QLabel>(Video(), "m_pLiveViewEventTip");
        Site("offline Gate");
        QTRY_VERIFY_WITH_TIMEOUT(tip.isVisible(), Patience);
        QVERIFY(tip.text().contains("Gate_1 Get stream failed") && tip.text().contains("The device"));
        Screenshot(MainWindow(), "event-motion-lost");
        Drag(Video(), {20, 5}, {20, 20}); // unseen, so without effect
        Site("online Gate");
        QTRY_VERIFY_WITH_TIMEOUT(!tip.isVisible(), Patience);
        QVERIFY(Shows(Video(), {16, 8}, Qt::red));

        // The drawn cells are not saved, so leaving the form raises the question; No drops them.
        AnswerNo("do you want to save?");
        ChooseEvent("pageCover");
        // The old form's stream has to close when the new one opens: one remains, not two.
        QTRY_COMPARE(CountStreams(), 1);
        // Two ways to leave, another tab and another page. The plus turns both lambdas into plain
        // function pointers, which gives the list a single type.
        for (const auto leave : {+[] { EventPage().SetCurrentTabIndex(1); }, +[] { ShowPage("ControlPanel"); }}) {
            leave();
            // The worker threads must end too, not just the streams at the devices.
            QTRY_VERIFY(CountStreams() == 0 && media::CWorkThread::CountRunning() == 0);
            ShowPage("EventManagement");
            EventPage().SetCurrentTabIndex(0);
            QTRY_COMPARE(CountStreams(), 1);
        }
        QVERIFY(Shows(Video("m_pPreviewWnd_Cover"), {16, 8}, Qt::red));
        AddAccount("Otto", sentrel::UserRole::Operator, std::vector<sentrel::UserPermissionStruct>());
        SignIn("Otto");
        // Otto has no permissions, so the picture ends with the change of user and comes back for
        // root.
        QTRY_COMPARE(CountStreams(), 0);
        SignIn("root");
        QVERIFY(Shows(Video("m_pPreviewWnd_Cover"), {16, 8}, Qt::red));
        ShowPage("ControlPanel");
        SignIn("Otto");
        SignIn("root");
        // This time the page was hidden while the users changed, and signing in must not start a
        // picture that nobody sees.
        QVERIFY(!Video("m_pPreviewWnd_Cover").IsPreview());
    }

    void thePictureEndsWithTheRightToSeeIt()
    {
        namespace Permission = sentrel::Permission;
        Start("pageMotion");
        const sentrel::UserPermissionStruct events{Permission::EventConfiguration};
        // Olga may open the page and see Gate_1, so the picture comes at first and then has to end
        // while she is watching.
        sentrel::CUser& olga = AddAccount("Olga", sentrel::UserRole::Operator,
            std::vector<sentrel::UserPermissionStruct>{events, {Permission::Preview, CameraIDs().front(), -1, ""}});
        SignIn("Olga");
        QTRY_VERIFY_WITH_TIMEOUT(Video().ShowsAreas(), Patience);
        QVERIFY(olga.SetPermissions({events})); // by a peer
        QTRY_COMPARE(CountStreams(), 0);
        QCOMPARE(TakeNotices(), QStringList{"Gate_1 No preview privilege."});
        // The client goes on to the next test, which needs the rights of root again.
        SignIn("root");
    }

    void thePopUpShowsTheCameraThatIsLinkedToVideoLoss()
    {
        Start("pageVILost");
        OnPage<CLinkedCameraBox>("m_pComboBox_VILost_TriggerCamera").SetCamera(CameraIDs().back());
        TickRow("m_pTableWidget_VILost_Other", "Alarm AutoPreview");
        Screenshot(MainWindow(), "event-video-loss");
        QCOMPARE(Save(), Saved);

        Sentrel::CAlarmEvent& panel = FindPanel();
        Click(panel, "m_pAlarmAutoPreviewBtn");
        QTRY_VERIFY_WITH_TIMEOUT(Site("state Gate").contains("guard on"), Patience);
        Site("alarm Gate loss 1");
        QTRY_VERIFY_WITH_TIMEOUT(panel.findChild<CAlarmPreview*>(), Patience);
        const auto& tile = *panel.findChild<CAlarmPreview*>()->findChild<CStreamPlayWindow*>();
        QTRY_VERIFY_WITH_TIMEOUT(tile.IsPreview(), Patience);
        // The alarm comes from Gate_1, but the window shows the last camera in the list, which is
        // the linked one.
        QCOMPARE(tile.GetPreviewCamera()->GetName(), "Inn_2");
        QTRY_VERIFY_WITH_TIMEOUT(Site("state Inn").contains("stream "), Patience);
    }

    void aDeletedCameraIsNoLongerLinked() { linkToNothing(false); }

    void aSaveKeepsTheLinkThatWentOnToAnotherGroup()
    {
        Start("pageVILost");
        const auto linked = Groups().FindCamera(CameraIDs().back());
        // The same camera now has two entries with an ID each. When the linked entry is removed,
        // the link has to move to this one and not end.
        const auto other = Groups().AddGroup("Other")->AddCamera(linked->GetElement());
        OnPage<CLinkedCameraBox>("m_pComboBox_VILost_TriggerCamera").SetCamera(linked->GetID());
        QCOMPARE(Save(), Saved);
        QVERIFY(Groups().RemoveCamera(linked->GetID()));
        Settle();
        // The second save starts from what the first one stored, so a link that is lost on the way
        // in or out shows.
        for (int save = 0; save < 2; ++save) {
            TickRow("m_pTableWidget_VILost_Other", "Alarm AutoPreview");
            QCOMPARE(Save(), Saved);
        }
        sentrel::ClientLinkageParam linkage;
        QVERIFY(
            Groups().FindCamera(CameraIDs().front())->GetEventParam(&linkage, sentrel::ClientEvent::VideoException));
        QCOMPARE(linkage.nLinkCameraID, int(other->GetID()));
    }

    void aCopyToTheCameraItselfInAnotherGroupTakesNothingBack()
    {
        Start("pageVILost");
        const auto camera = Groups().FindCamera(CameraIDs().front());
        const sentrel::ID linked = CameraIDs().back();
        // This second entry stands for the camera that is being edited, so copying to the group
        // leads back to its own settings.
        Groups().AddGroup("Other")->AddCamera(camera->GetElement());
        Settle();
        OnPage<CLinkedCameraBox>("m_pComboBox_VILost_TriggerCamera").SetCamera(linked);
        TickRow("m_pTableWidget_VILost_Other", "Email Linkage");
        CopyTo({"Other"});
        QCOMPARE(Save(), Saved);
        sentrel::ClientLinkageParam linkage;
        QVERIFY(camera->GetEventParam(&linkage, sentrel::ClientEvent::VideoException));
        // The copy is handled along with the save, and must not replace the new linkage with an
        // older or a reduced one.
        QVERIFY(linkage.bEmailLinkage);
        QCOMPARE(linkage.nLinkCameraID, int(linked));
    }

    // It stays in its group, and linked.
    void aCameraWithoutItsDeviceOpensNoWindow() { linkToNothing(true); }
};

SENTREL_CLIENT_TEST_MAIN(PictureEventsTest)
#include "PictureEventsTest.moc"
