/*
 * Copies event settings between cameras through the client's copy dialog and checks the result in
 * the site's own records. Held and Hold read and write a camera's record as raw bytes through Site
 * commands, past the client, and the Describe functions turn such a record into text that can be
 * compared between cameras of different kinds. The large data-driven test takes its rows from
 * Events and AllCameras and its expectation from CanTake; the tests after it each pin down a
 * special rule. They share one started client and one site, so each begins with StartAgain, and
 * records are set before the page loads the source.
 */
#include "EventPage.h"

#include "api/records/Detections.h"
#include "api/records/PictureAlarms.h"

using namespace fixtures;

// Each event is copied, whole, from each camera to all others. The cameras differ in their video standard, in the mode
// of their motion areas, in their abilities, and in whether their devices keep holidays. Afterwards a target detects
// what the source does, or it is named and its record is as it was.
namespace {

// Both devices have cameras of the same names in the same order. Only Gate has the holiday and
// only Inn names a standard, so a copy from one device to the other crosses both differences.
const QByteArray Site3 = R"(<site user="admin" password="secret">
  <device name="Gate" address="10.0.0.1" holiday="1">
    <camera name="Grid"/> <camera name="Areas"/> <camera name="Plain" abilities="plain"/>
  </device>
  <device name="Inn" address="10.0.0.2" standard="NTSC">
    <camera name="Grid"/> <camera name="Areas"/> <camera name="Plain" abilities="plain"/>
  </device>
</site>)";

// Device and camera are joined by an underscore. Place and IsPal go by the front part and KindOf
// by the ending, so a new camera must keep to this pattern.
const QStringList AllCameras{"Gate_Grid", "Gate_Areas", "Gate_Plain", "Inn_Grid", "Inn_Areas", "Inn_Plain"};
// The values follow the order of the cameras within each device of Site3. Reordering one without
// the other would make Place address the wrong camera.
enum Kind { Grid = 1, Areas = 2, Plain = 3 }; // the cameras' channels

// Only the ending counts, and whatever is neither Grid nor Areas is taken for Plain.
Kind KindOf(const QString& camera)
{
    return Kind(camera.endsWith("Grid") ? 1 : camera.endsWith("Areas") ? 2 : 3);
}

// Builds the start of a site command: Inn_Areas with command 7 gives "records Inn 7 2". The
// callers append a position and, to write, the bytes.
QString Place(const QString& camera, int command)
{
    return QString("records %1 %2 %3").arg(camera.section('_', 0, 0)).arg(command).arg(int(KindOf(camera)));
}

// Reads the whole record as hex from position 0, straight from the site and not from what the
// client remembers. The size must match exactly, as the bytes would otherwise land in the wrong
// fields; a mismatch ends the program.
template <class Record> Record Held(const QString& camera)
{
    const QByteArray bytes = QByteArray::fromHex(Site(Place(camera, Record::Commands.get) + " 0").toLatin1());
    Record record{};
    if (bytes.size() != sizeof record)
        qFatal("The site's record has %d bytes.", int(bytes.size()));
    // Record has to be trivially copyable for this. Copying also avoids reading the byte array
    // through a pointer to another type.
    std::memcpy(&record, bytes.data(), sizeof record);
    return record;
}

// The counterpart of Held. It uses the get command as well, so that a later Held finds what was
// put here.
template <class Record> void Hold(const QString& camera, const Record& record)
{
    const QByteArray bytes(reinterpret_cast<const char*>(&record), sizeof record);
    // Writing starts at position 4. The record's first four bytes are cut off and not sent, so a
    // test cannot change them this way.
    Site(Place(camera, Record::Commands.get) + " 4 " + bytes.mid(4).toHex());
}

// Hex of the raw bytes, including padding if the type has any. Parts of a record can thus be
// compared without a comparison operator and read in a failure message; the single byte 255
// becomes "ff".
template <class Record> QByteArray Text(const Record& part)
{
    return QByteArray(reinterpret_cast<const char*>(&part), sizeof part).toHex();
}

// In eighths of the picture's height, so that both video standards say the same.
QByteArray Eighths(double top, double bottom)
{
    // Coarse enough to hide the difference between 18 and 15 rows: 9 of 18 end at 0.5, which gives
    // 4, and 8 of 15 end at 0.533, where 4.27 is rounded to 4 too.
    return QByteArray::number(qRound(top * 8)) + '-' + QByteArray::number(qRound(bottom * 8));
}

// Follows from Site3, where Inn is the NTSC device. The number of grid rows and the picture's
// height in lines depend on it.
bool IsPal(const QString& camera)
{
    return camera.startsWith("Gate");
}

// What a camera detects, in words that hold for all cameras

template <class Part> QByteArray Describe(const Part& part, std::uint32_t enabled, std::uint32_t handling)
{
    // Something is on only if it is enabled and also has the Center bit, which makes it tell the
    // client. The schedule is in the text even when it is off, so a copy that loses the schedule
    // is noticed either way.
    return (enabled && (handling & Handling::Center) ? "on " : "off ") + Text(part.schedule);
}

// The text names the mode, so a target matches only if it has taken over the source's mode along
// with its areas or grid. The level is compared in grid mode only.
QByteArray DescribeMotion(const QString& camera)
{
    const MotionDetectStruct motion = Held<PictureAlarmCfgStruct>(camera).motion;
    // On a Plain camera this level overrides the enabled field.
    const bool isOff = KindOf(camera) == Plain && motion.sensitivity == 255;
    const QByteArray usual = Describe(motion, motion.enabled && !isOff, motion.handling);
    if (motion.expertMode) {
        QByteArray areas = usual + " areas";
        // Areas without width are unused entries and are skipped. It does not matter at which
        // index the used ones stand, only in which order.
        for (const MotionAreaStruct& area : motion.areas) {
            if (area.width > 0)
                areas += ' ' + Text(area.x) + Text(area.y) + Text(area.width) + Text(area.height) + Text(area.always);
        }
        return areas;
    }
    const int rows = IsPal(camera) ? 18 : 15;
    // One column stands for the whole row. Column 3 lies within the 22 that SetPictureEvents fills
    // and is the one that anAreaOfOneRowIsCopied sets.
    const auto isOn = [&](int row) { return motion.grid[row][3] == 1; };
    int first = 0;
    // Finds the first unbroken run of rows. With an empty grid both first and end stop at the
    // number of rows, which reads 8-8.
    while (first < rows && !isOn(first))
        ++first;
    int end = first;
    while (end < rows && isOn(end))
        ++end;
    // Without the casts this would be a division of whole numbers, giving 0 for everything short
    // of the full height.
    return usual + " grid " + Eighths(double(first) / rows, double(end) / rows) + ' ' + Text(motion.sensitivity);
}

// A sensitivity of 0 is the off state here. Of the area only the vertical extent is compared,
// relative to the camera's height in lines: 288 to 576 of 576 and 240 to 480 of 480 both read 4-8.
QByteArray DescribeTampering(const QString& camera)
{
    const HideAlarmStruct tampering = Held<PictureAlarmCfgStruct>(camera).tampering;
    const double height = IsPal(camera) ? 576 : 480;
    return Describe(tampering, tampering.sensitivity, tampering.handling) + ' ' + Text(tampering.sensitivity) + ' '
        + Eighths(tampering.y / height, (tampering.y + tampering.height) / height);
}

QByteArray DescribeVideoLoss(const QString& camera)
{
    const VILostStruct loss = Held<PictureAlarmCfgStruct>(camera).videoLoss;
    return Describe(loss, loss.enabled, loss.handling);
}

// Serves several record types that share these fields. Regions and lines are added only for
// records that have such a member, which is decided at compile time. They are compared byte for
// byte, so they must arrive unscaled.
template <class Record> QByteArray DescribeDetection(const QString& camera)
{
    const Record record = Held<Record>(camera);
    QByteArray text = Describe(record, record.enabled, record.handle.handling);
    if constexpr (requires { record.regions; })
        text += Text(record.regions);
    if constexpr (requires { record.lines; })
        text += Text(record.lines);
    return text;
}

// Its dialog offers no schedule.
QByteArray DescribeFace(const QString& camera)
{
    // The sensitivity stands where the other events put their schedule, so that there is still a
    // copied value to compare.
    const auto face = Held<FaceDetectParam>(camera);
    return (face.enabled && (face.handle.handling & Handling::Center) ? "on " : "off ") + Text(face.sensitivity);
}

// Ties a page to the function that judges its result. isForPlain tells whether a Plain camera has
// the event; the choice of sources and CanTake both rest on it.
struct Event {
    const char* form;
    QByteArray (*describe)(const QString& camera);
    bool isForPlain;
};

// The first three are parts of one record, PictureAlarmCfgStruct; each of the others has a record
// type of its own.
const Event Events[] = {
    {"pageMotion", DescribeMotion, true},
    {"pageCover", DescribeTampering, true},
    {"pageVILost", DescribeVideoLoss, true},
    {"pageAudio", DescribeDetection<AudioExceptionParam>, false},
    {"pageFace", DescribeFace, false},
    {"pageTPlane", DescribeDetection<TraversePlaneParam>, false},
    {"pageIntrusion", DescribeDetection<FieldDetectionParam>, false},
    {"pageScene", DescribeDetection<SceneChangeParam>, false},
    {"pageVCADetection", DescribeDetection<VCADetectionParam>, false},
};

// Grid and Areas cameras take everything. A Plain one takes the picture events, except motion from
// an Areas camera, because it only has the grid. For pageMotion, Gate_Grid to Inn_Plain must
// therefore work, and Gate_Areas to Inn_Plain must be named.
bool CanTake(const Event& event, const QString& source, const QString& target)
{
    if (KindOf(target) != Plain)
        return true;
    // The std::string makes this compare characters; two plain pointers would be compared by
    // address.
    return event.isForPlain && (event.form != std::string("pageMotion") || KindOf(source) != Areas);
}

// The cameras

// Its upper half is watched: cells 0 to 8 of 18, or 0 to 7 of 15. The hidden areas are empty, and the other way round.
void SetPictureEvents(const QString& camera)
{
    // The record is read, changed and written back, so that switches, schedules and handling keep
    // the values that the site gave them.
    auto record = Held<PictureAlarmCfgStruct>(camera);
    MotionDetectStruct& motion = record.motion;
    motion.grid = {};
    std::ranges::fill(motion.areas, MotionAreaStruct());
    motion.expertMode = KindOf(camera) == Areas;
    if (motion.expertMode) {
        motion.areas[0] = {.x = 0.25f, .y = 0.5f, .width = 0.25f, .height = 0.25f, .always = {7, 60}};
    } else {
        // Half of 15 rows is 7.5, so the smaller grid gets 8. Eighths reads both halves as 0-4.
        for (int row = 0; row < (IsPal(camera) ? 9 : 8); ++row)
            std::fill_n(motion.grid[row].begin(), 22, 1);
    }
    HideAlarmStruct& tampering = record.tampering;
    // The top edge equals the height set below, as 288 is half of 576 and 240 half of 480.
    std::tie(tampering.x, tampering.y, tampering.width) = std::tuple(100, IsPal(camera) ? 288 : 240, 200);
    tampering.height = IsPal(camera) ? 288 : 240; // the lower half
    Hold(camera, record);
}

// The client is started and the devices are imported on the first call only; later calls just put
// the site's records back. SetPictureEvents must come after the reset, which would otherwise undo
// it.
void StartAgain()
{
    static bool isStarted = false;
    if (!std::exchange(isStarted, true)) {
        StartClient({.Site = Site3});
        ImportDevice("Gate");
        ImportDevice("Inn");
    }
    Site("reset *");
    for (const QString& camera : AllCameras)
        SetPictureEvents(camera);
}

// The handler is handed over first, because the dialog does not exist until the click below opens
// it. It captures by value and so does not depend on the caller's list.
void CopyWhole(const QStringList& targets)
{
    InDialog<CEventParamCopy>([=](CEventParamCopy& dialog) {
        for (const QString& target : targets)
            TickRow(Find<QTreeView>(dialog, "m_pCopyTree"), target);
        // A click toggles, so boxes that are already ticked are left alone. Hidden ones are passed
        // over, as a user could not tick them either.
        for (QCheckBox* box : dialog.findChildren<QCheckBox*>()) {
            if (box->isVisible() && !box->isChecked())
                box->click();
        }
        Confirm(dialog);
    });
    Click(EventPage(), "m_pBtnCopyto_Tamper");
}

} // namespace

// In the tests below, m_pCheckBoxEnable in a list for CopyTo leaves the switch out of the copy, as
// their expectations show; without it the switch is copied.
class EventCopyTest : public QObject {
    Q_OBJECT

private slots:
    // A Plain source is left out where it lacks the event. Three events with six sources and six
    // events with four give 42 rows.
    void aTargetDetectsWhatTheSourceDoesOrIsNamed_data()
    {
        QTest::addColumn<int>("event");
        QTest::addColumn<QString>("source");
        for (int event = 0; event < std::ssize(Events); ++event) {
            for (const QString& source : AllCameras) {
                if (Events[event].isForPlain || KindOf(source) != Plain)
                    QTest::addRow("%s from %s", Events[event].form, qPrintable(source)) << event << source;
            }
        }
    }

    // For each target one of two things must hold. Either the message does not name it and it
    // reads like the source, or it is named, reads as before and has had nothing written to its
    // channel.
    void aTargetDetectsWhatTheSourceDoesOrIsNamed()
    {
        QFETCH(int, event);
        QFETCH(QString, source);
        const auto& [form, describe, isForPlain] = Events[event];
        StartAgain();
        Choose("Gate");
        ChooseEvent(form);
        Choose(source);
        // Drops what choosing the page and the source produced, so that what is taken later stems
        // from the copy and its save.
        TakeNotices();
        TakeWrites();
        QStringList targets = AllCameras;
        targets.removeOne(source);
        std::map<QString, QByteArray> before;
        for (const QString& target : targets)
            before[target] = describe(target);

        CopyWhole(targets);
        // Split into lines, so that contains looks for a whole line equal to the target's name and
        // not for a part of one.
        const QStringList told = Save().split('\n');
        const QStringList writes = TakeWrites();
        for (const QString& target : targets) {
            const bool isTaken = CanTake(Events[event], source, target);
            const QByteArray expected = isTaken ? describe(source) : before[target];
            // Being named and being taken must be opposites, so a silent failure is caught here as
            // well as a complaint about a copied target.
            QVERIFY2(told.contains(target) != isTaken, qPrintable(target + ": " + told.join('|')));
            QVERIFY2(describe(target) == expected, qPrintable(target + ": " + describe(target) + "\n" + expected));
            // Matches a write to the target's device and channel whatever the number between them,
            // for example "Inn \d+ 3:.*" for Inn_Plain.
            const QString written = target.section('_', 0, 0) + " \\d+ " + QString::number(KindOf(target)) + ":.*";
            QVERIFY2(isTaken || writes.filter(QRegularExpression(written)).isEmpty(), qPrintable(writes.join('\n')));
        }
    }

    // The level 255 is the switch of a camera that only has the grid, and means nothing in other modes.
    void aGridThatIsOffIsCopiedAsOff()
    {
        // The first copy switches its targets off, so that the state after the second cannot be
        // left over from the start. Gate_Grid and Gate_Areas have no switch in their level; off
        // must reach them through the enabled field or the handling.
        StartAgain();
        ChooseEvent("pageMotion");
        const auto setLevel = [](const QString& camera, int level) {
            auto record = Held<PictureAlarmCfgStruct>(camera);
            record.motion.sensitivity = std::uint8_t(level);
            Hold(camera, record);
        };
        const auto copyEnable = [](const QString& source, const QStringList& targets) {
            Choose("Gate");
            Choose(source);
            CopyTo(targets, {"m_pCheckBoxArmSchedule", "m_pCheckBoxLocalLinkage"});
            QCOMPARE(Save(), "Save successful.");
        };
        setLevel("Gate_Plain", 255);
        copyEnable("Gate_Plain", {"Gate_Grid", "Gate_Areas"});
        QVERIFY(DescribeMotion("Gate_Grid").startsWith("off") && DescribeMotion("Gate_Areas").startsWith("off"));
        // Gate_Plain still holds 255 here. To read as on it must get another level together with
        // the switch.
        copyEnable("Inn_Grid", {"Gate_Plain", "Gate_Areas"});
        QVERIFY(DescribeMotion("Gate_Plain").startsWith("on") && DescribeMotion("Gate_Areas").startsWith("on"));

        // Now the other way round: on Gate_Grid 255 is an ordinary level. Taken over unchanged it
        // would switch Gate_Plain off, although the switch is not part of this copy.
        setLevel("Gate_Grid", 255);
        Choose("Gate_Grid");
        CopyTo({"Gate_Plain"}, {"m_pCheckBoxEnable", "m_pCheckBoxArmRegions", "m_pCheckBoxSensitivity"});
        QCOMPARE(Save(), "Save successful.");
        QVERIFY(DescribeMotion("Gate_Plain").startsWith("on"));
    }

    // A level that is the switch, too
    void aSensitivitySwitchesNothingOn()
    {
        // Gate_Plain starts with both events off through their levels, 255 for motion and 0 for
        // tampering. A level copied without the switch must leave these values alone, since
        // replacing them would switch the event on.
        StartAgain();
        auto off = Held<PictureAlarmCfgStruct>("Gate_Plain");
        off.motion.sensitivity = 255;
        off.tampering.sensitivity = 0;
        Hold("Gate_Plain", off);
        const auto copy = [](const char* form, const QList<const char*>& options) {
            ChooseEvent(form);
            Choose("Gate");
            Choose("Gate_Grid");
            CopyTo({"Gate_Plain"}, options);
            Save();
            return Held<PictureAlarmCfgStruct>("Gate_Plain");
        };
        const auto source = Held<PictureAlarmCfgStruct>("Gate_Grid");
        // If the source had the off values itself, the comparisons below could not tell a copied
        // level from an untouched one.
        QVERIFY(source.motion.sensitivity != 255 && source.tampering.sensitivity != 0);
        const QList<const char*> onlySensitivity{"m_pCheckBoxEnable", "m_pCheckBoxSensitivity"};
        QCOMPARE(copy("pageMotion", onlySensitivity).motion.sensitivity, 255);
        QCOMPARE(copy("pageCover", onlySensitivity).tampering.sensitivity, 0u);
        // Here the switch goes along, so the source's level may replace the off value.
        const QList<const char*> both{"m_pCheckBoxSensitivity"};
        QCOMPARE(copy("pageMotion", both).motion.sensitivity, source.motion.sensitivity);
        QCOMPARE(copy("pageCover", both).tampering.sensitivity, source.tampering.sensitivity);
    }

    void aScheduleAloneSwitchesNothing()
    {
        StartAgain();
        Choose("Gate");
        ChooseEvent("pageAudio");
        auto source = Held<AudioExceptionParam>("Gate_Grid");
        const auto before = Held<AudioExceptionParam>("Inn_Grid");
        // The source gets the opposite of the target in both switches and a changed schedule, so
        // that a switch that came along would show, and so would a schedule that did not.
        source.enabled = !before.enabled;
        source.suddenChangeEnabled = !before.suddenChangeEnabled;
        source.schedule[0][0] = {8, 0, 9, 0};
        Hold("Gate_Grid", source);
        Choose("Gate_Grid");
        CopyTo({"Inn_Grid"}, {"m_pCheckBoxEnable", "m_pCheckBoxLocalLinkage"});
        QCOMPARE(Save(), "Save successful.");
        const auto after = Held<AudioExceptionParam>("Inn_Grid");
        QCOMPARE(Text(after.schedule), Text(source.schedule));
        QVERIFY(after.enabled == before.enabled && after.suddenChangeEnabled == before.suddenChangeEnabled);
    }

    // Many recorders watch for motion only to record it, and don't tell the client.
    void whatADeviceWatchesForItselfStaysOn()
    {
        StartAgain();
        Choose("Gate");
        ChooseEvent("pageMotion");
        // Neither the source nor Inn_Grid tells the client, while Inn_Areas is left as it was.
        // Such a source counts as off: the copy must read as off on Inn_Areas, but must not end
        // the watching on Inn_Grid.
        for (const char* camera : {"Gate_Grid", "Inn_Grid"}) {
            auto record = Held<PictureAlarmCfgStruct>(camera);
            record.motion.handling &= ~std::uint32_t(Handling::Center);
            Hold(camera, record);
        }
        Choose("Gate_Grid");
        CopyTo({"Inn_Grid", "Inn_Areas"});
        QCOMPARE(Save(), "Save successful.");
        // Asks for the field itself, because without the Center bit DescribeMotion says off in any
        // case.
        QVERIFY(Held<PictureAlarmCfgStruct>("Inn_Grid").motion.enabled != 0);
        QVERIFY(DescribeMotion("Inn_Areas").startsWith("off"));

        // Of two switches that share their handling, only the copied one begins to tell the client.
        auto source = Held<AudioExceptionParam>("Gate_Grid");
        auto target = Held<AudioExceptionParam>("Inn_Grid");
        // The source tells the client of sudden changes only; the target has just the other switch
        // on and does not tell. Once the copy sets the shared Center bit, enabled would begin to
        // tell as well, so it has to become 0.
        std::tie(source.enabled, source.suddenChangeEnabled) = std::tuple(0, 1);
        std::tie(target.enabled, target.suddenChangeEnabled) = std::tuple(1, 0);
        source.handle.handling |= Handling::Center;
        target.handle.handling &= ~std::uint32_t(Handling::Center);
        Hold("Gate_Grid", source);
        Hold("Inn_Grid", target);
        ChooseEvent("pageAudio");
        CopyTo({"Inn_Grid"});
        QCOMPARE(Save(), "Save successful.");
        target = Held<AudioExceptionParam>("Inn_Grid");
        QVERIFY(target.enabled == 0 && target.suddenChangeEnabled != 0);
    }

    // Row 8 of 18 covers the height from 0.444 to 0.5. In 15 rows that is 6.67 to 7.5, which
    // touches rows 6 and 7, so both must be on. Rounding to the nearest row would leave only row
    // 7.
    void anAreaOfOneRowIsCopied()
    {
        StartAgain();
        Choose("Gate");
        ChooseEvent("pageMotion");
        auto record = Held<PictureAlarmCfgStruct>("Gate_Grid");
        record.motion.grid = {};
        record.motion.grid[8][3] = 1;
        Hold("Gate_Grid", record);
        Choose("Gate_Grid");
        CopyTo({"Inn_Grid"}, {"m_pCheckBoxArmRegions"});
        QCOMPARE(Save(), "Save successful.");
        const auto& grid = Held<PictureAlarmCfgStruct>("Inn_Grid").motion.grid;
        QVERIFY(grid[5][3] == 0 && grid[6][3] == 1 && grid[7][3] == 1 && grid[8][3] == 0 && grid[7][4] == 0);
    }

    void whereNothingIsDrawnNoRegionsAreCopied_data()
    {
        QTest::addColumn<QByteArray>("form");
        for (const char* form : {"pageTPlane", "pageIntrusion", "pageMotion", "pageCover"})
            QTest::newRow(form) << QByteArray(form);
    }

    // A copy of no regions at all would delete those of the targets.
    void whereNothingIsDrawnNoRegionsAreCopied()
    {
        // All three records are emptied whichever page is tested, so that one preparation serves
        // every row.
        QFETCH(QByteArray, form);
        StartAgain();
        Choose("Gate");
        ChooseEvent(form);
        auto lines = Held<TraversePlaneParam>("Gate_Areas");
        std::ranges::fill(lines.lines, CrossingLineStruct());
        Hold("Gate_Areas", lines);
        auto regions = Held<FieldDetectionParam>("Gate_Areas");
        std::ranges::fill(regions.regions, IntrusionRegionStruct());
        Hold("Gate_Areas", regions);
        auto pictures = Held<PictureAlarmCfgStruct>("Gate_Areas");
        std::ranges::fill(pictures.motion.areas, MotionAreaStruct());
        // An area without width counts as not drawn, although its height remains.
        pictures.tampering.width = 0;
        Hold("Gate_Areas", pictures);
        Choose("Gate_Areas");
        TakeWrites();

        CopyWhole({"Gate_Grid", "Inn_Areas"});
        Click(EventPage(), "m_pBtnCoverSave");
        QVERIFY2(TakeTip().startsWith("There are no arm regions to copy."), qPrintable(TakeNotice()));
        QCOMPARE(TakeWrites(), QStringList());
        // The refused copy leaves the page with unsaved changes, so choosing something else raises
        // this question. The answer must be ready before that.
        AnswerNo("do you want to save?");
        Choose("Gate");
    }

    // The client's own page doesn't draw such a line, but the device's page can.
    void aLineFromThePicturesEdgeIsCopied()
    {
        StartAgain();
        Choose("Gate");
        ChooseEvent("pageTPlane");
        auto source = Held<TraversePlaneParam>("Gate_Areas");
        std::ranges::fill(source.lines, CrossingLineStruct());
        // A coordinate of 0 must not make the line pass for an empty one, which the copy leaves
        // out.
        source.lines[0].start = {0, 0.5f};
        source.lines[0].end = {1, 0.5f};
        Hold("Gate_Areas", source);
        Choose("Gate_Areas");
        CopyTo({"Inn_Areas"});
        QCOMPARE(Save(), "Save successful.");
        QCOMPARE(Text(Held<TraversePlaneParam>("Inn_Areas").lines[0]), Text(source.lines[0]));
    }

    // On the weekdays they do the same; what a device without holidays keeps for them stays out of it.
    void aHolidayThatTheSourceHidesIsNotCopied()
    {
        StartAgain();
        ChooseEvent("pageMotion");
        // The part is zeroed on Inn and read from Gate. The first save must leave Gate's as it was
        // read, while the second must bring it to Inn: what counts is whether the source has
        // holidays, not the target.
        Site("records Inn 1242 1 4 " + QString("00").repeated(32));
        const QString armed = Site("records Gate 1242 1 4");
        Choose("Inn_Grid");
        CopyTo({"Gate_Grid"});
        QCOMPARE(Save(), "Save successful.");
        QCOMPARE(Site("records Gate 1242 1 4"), armed);
        Choose("Gate_Grid");
        CopyTo({"Inn_Grid"});
        QCOMPARE(Save(), "Save successful.");
        QCOMPARE(Site("records Inn 1242 1 4"), armed);
    }

    // Source and target are on the same recorder, which is logged out between the copy and the
    // save. The save has to log in first and then still reach the target.
    void aTargetOnTheRecorderThatTheSaveLogsInIsReached()
    {
        StartAgain();
        ChooseEvent("pageVILost");
        Choose("Gate_Grid");
        Click(EventPage(), "m_pcheckBox_VideoLoss");
        CopyTo({"Gate_Areas"});
        // Finds the recorder through the first camera, which relies on Gate being imported first.
        sentrel::IAbstractDevice& gate = *Controller().GetIDeviceByID(
            Groups().FindCamera(CameraIDs().front())->GetDeviceID(), sentrel::Device::EncodingDevice);
        gate.Logout();
        // Makes sure that the logout has taken effect; otherwise the save would prove nothing.
        QVERIFY(gate.GetUserID() == -1);
        TakeNotices();
        QCOMPARE(Save(), "Save successful.");
        QVERIFY(DescribeVideoLoss("Gate_Areas").startsWith("off"));
    }
};

SENTREL_CLIENT_TEST_MAIN(EventCopyTest)
#include "EventCopyTest.moc"
