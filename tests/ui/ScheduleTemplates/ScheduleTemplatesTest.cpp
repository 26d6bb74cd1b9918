/*
 * Checks how a weekly schedule is matched to a template, edited in the dialog, stored in the
 * database and read back. A test that edits has Page show a week, hands InDialog a handler for the
 * editor, and only then makes the choice or click that opens it. Results are mostly compared as
 * text from Words. Pages of one kind share the templates held by CScheduleDbMgr, so an edit on one
 * page can show on another. Days count from Monday as 0, and the tests expect to start from the
 * shipped templates: all day, weekdays, weekend, then an empty one.
 */
#include "fixtures/client/Client.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"
#include "logical/System/PlanTemplateConfig.h"
#include "logical/System/SystemManager.h"
#include "platform/toolkit/ScheduleGrid.h"
#include "platform/toolkit/ScheduleWidget.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"
#include "ui/ScheduleTemplates/ScheduleSegments.h"

#include <QComboBox>
#include <QListWidget>
#include <QMenu>
#include <QPushButton>
#include <QSpinBox>

using namespace fixtures;
using namespace SentrelGUIToolkit;
namespace Kind = ScheduleTemplateKind;

namespace {

// Index of the combo entry for a week that matches no template; choosing it opens the editor on
// the page's own week.
constexpr int CustomEntry = 11;

struct Page : QWidget {
    explicit Page(int kind)
        : choice(&combo, &edit, kind, this)
    {
    }

    void Choose(int entry)
    {
        // Qt emits activated only for a choice by the user, so setting the index isn't enough. The
        // index goes first, so that a slot finds the combo already on the entry. The signal also
        // goes out when the entry was current before, which lets ChooseCustom open the editor a
        // second time.
        combo.setCurrentIndex(entry);
        emit combo.activated(entry);
    }
    void ChooseCustom() { Choose(CustomEntry); }

    // The order matters: choice is given pointers to both widgets, so it has to be built after
    // them and destroyed before them.
    QComboBox combo{this};
    QPushButton edit{this};
    CScheduleChoice choice;
};

// Both ends are included: OnDays(5, 6) fills Saturday and Sunday. The other days and unused
// segments stay zero, which the memcmp checks rely on.
ArmWeek OnDays(int first, int last, const ArmDay& day = {{{0, 0, 24, 0}}})
{
    ArmWeek week{};
    std::fill(week.begin() + first, week.begin() + last + 1, day);
    return week;
}

// As a device would get it.
QString Words(const ScheduleDay& day)
{
    // Gives "06:00-10:00/4 10:00-12:00/4" for two segments, the number after the slash being the
    // segment's type. A segment that lasts to midnight ends at 24:00, not 00:00.
    QStringList words;
    for (const ScheduleData& segment : day) {
        const ScheduleSegmentStruct time = ScheduleDataToSchedTime(segment);
        words << QString::asprintf("%02d:%02d-%02d:%02d/%d", time.startHour, time.startMinute, time.stopHour,
            time.stopMinute, segment.GetType());
    }
    return words.join(' ');
}

// The offset in pixels shifts only the press, so a drag can grab a segment just beside an hour and
// still end exactly on one.
void Drag(QWidget& editor, int day, int fromHour, int toHour, int offset = 0)
{
    auto& grid = Find<CScheduleGrid>(editor, "m_pGrid");
    QTest::mousePress(&grid, Qt::LeftButton, {}, grid.GetPoint(day, fromHour * 60) + QPoint(offset, 0));
    QTest::mouseMove(&grid, grid.GetPoint(day, toHour * 60));
    QTest::mouseRelease(&grid, Qt::LeftButton, {}, grid.GetPoint(day, toHour * 60));
}

void TypeTime(QWidget& editor, const char* field, const QString& text)
{
    auto& box = Find<QSpinBox>(editor, field);
    // Typing replaces the selected text. interpretText then makes the box take it at once, without
    // waiting for Return or a change of focus.
    box.selectAll();
    QTest::keyClicks(&box, text);
    box.interpretText();
}

} // namespace

// QtTest runs the private slots as tests, in the order they are declared, so helpers belong
// outside that section.
class ScheduleTemplatesTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { StartClient({.Pages = false}); }

    void shippedTemplatesOfEveryKindAreRecognised()
    {
        // Counts through the kinds as integers, so they have to be consecutive from Record to
        // Face.
        for (int kind = Kind::Record; kind <= Kind::Face; ++kind) {
            Page page(kind);
            const QList<ArmWeek> weeks{OnDays(0, 6), OnDays(0, 4), OnDays(5, 6), ArmWeek{}};
            for (int index = 0; index < weeks.size(); ++index) {
                page.choice.Show(ToSchedule(weeks[index], kind), false);
                QCOMPARE(page.combo.currentIndex(), index);
                const ArmWeek back = ToArmWeek(page.choice.GetSchedule());
                QVERIFY(std::memcmp(&back, &weeks[index], sizeof(back)) == 0);
            }
            // Tuesday and Wednesday alone are no shipped template, so the week has to end up as
            // custom.
            page.choice.Show(ToSchedule(OnDays(1, 2), kind), false);
            QCOMPARE(page.combo.currentIndex(), CustomEntry);
        }
    }

    void drawsMovesAndLimitsSegments()
    {
        Page page(Kind::Motion);
        // The first segment is left empty and the second is used; the gap must not come back as a
        // segment. The last argument allows three segments a day.
        page.choice.Show(ToSchedule(OnDays(1, 1, {{{}, {10, 0, 12, 0}}}), Kind::Motion), false, 3);
        InDialog<ScheduleWidget>([](ScheduleWidget& editor) { Confirm(editor); });
        page.ChooseCustom();
        QCOMPARE(Words(page.choice.GetSchedule()[1]), "10:00-12:00/4");

        // A failed QVERIFY or QCOMPARE returns from the handler only, not from the test around it.
        InDialog<ScheduleWidget>([](ScheduleWidget& editor) {
            const auto tuesday = [&] { return Words(editor.GetRecordParameters()[1]); };
            Drag(editor, 1, 6, 11); // ends at its neighbour
            // Drawn backwards, yet stored with the earlier time as its start.
            Drag(editor, 1, 20, 18);
            QCOMPARE(tuesday(), "06:00-10:00/4 10:00-12:00/4 18:00-20:00/4");
            // Would be the fourth segment of the day, so it is refused with a tip that names the
            // limit.
            Drag(editor, 1, 1, 3);
            QVERIFY(TakeTip().contains("3"));
            // Pressed inside 18:00-20:00 and pulled five hours on, which would give 23:00-25:00.
            // It stops at 22:00-24:00 instead of being cut short.
            Drag(editor, 1, 19, 24); // moves, and keeps its length
            // Two pixels left of 12:00 is still within 10:00-12:00 but counts as its end, so the
            // segment grows to 14:00 instead of moving.
            Drag(editor, 1, 12, 14, -2); // the edge
            QCOMPARE(tuesday(), "06:00-10:00/4 10:00-14:00/4 22:00-24:00/4");
            // The fields act on the segment dragged last, 10:00-14:00. The new start lies past the
            // old end, and the end typed as 23 is held at 22:00, where the next segment begins.
            TypeTime(editor, "m_pStart", "15:07");
            TypeTime(editor, "m_pEnd", "23");
            Screenshot(editor, "schedule-custom");
            Confirm(editor);
        });
        page.ChooseCustom();
        QCOMPARE(Words(page.choice.GetSchedule()[1]), "06:00-10:00/4 15:07-22:00/4 22:00-24:00/4");
    }

    void returnPressesClearAllWhenItHasTheKeyboard()
    {
        Page page(Kind::Motion);
        page.choice.Show(ToSchedule(OnDays(0, 4), Kind::Motion), false);
        InDialog<ScheduleWidget>([](ScheduleWidget& editor) {
            // Return in a dialog can go to its default button. Here the focused button has to take
            // it, and the editor stays open.
            QTest::keyClick(&Find(editor, "m_pBtnClear"), Qt::Key_Return);
            QVERIFY(editor.isVisible());
            QCOMPARE(Words(editor.GetRecordParameters()[0]), "");
        });
        page.edit.click();
    }

    void anEditedTemplateIsStoredAndRecognised()
    {
        Page page(Kind::Record), other(Kind::Record);
        page.choice.Show({{0, {}}, {1, {}}, {2, {}}, {3, {}}, {4, {}}, {5, {}}, {6, {}}, {Holiday, {}}}, true);
        other.choice.Show(ToSchedule(OnDays(0, 6), Kind::Record), false);
        InDialog<ScheduleWidget>([](ScheduleWidget& editor) {
            // The apostrophe would end an SQL string early if the name were put into a statement
            // unescaped.
            Type(editor, "m_pEditName", "Night's watch");
            Drag(editor, 0, 0, 6);
            Drag(editor, 0, 18, 24);
            // Changes only the segment drawn last: 18:00-24:00 becomes type 2, while 00:00-06:00
            // keeps type 1.
            Find<QComboBox>(editor, "m_pType").setCurrentIndex(1);
            Find<QPushButton>(editor, "m_pBtnCopy").menu()->actions().first()->trigger();
            Screenshot(editor, "schedule-templates");
            Confirm(editor);
        });
        page.edit.click();
        // The other page took no part in the edit, but its list has to show the new name.
        QCOMPARE(other.combo.itemText(3), "Night's watch");

        // Reads the templates again, so that the checks below see what was stored and not what the
        // editor left in memory.
        The<sentrel::CSystemManager>().GetPlanTemplateConfig()->Load();
        Schedule stored = page.choice.GetSchedule();
        QCOMPARE(Words(stored[Holiday]), "00:00-06:00/1 18:00-24:00/2");
        // The other page is shown without holidays, and the week must be recognised by its seven
        // days alone.
        stored.remove(Holiday);
        other.choice.Show(stored, false);
        QCOMPARE(other.combo.currentText(), "Night's watch");
        QCOMPARE(CScheduleDbMgr::Instance()->GetTemplateNames(Kind::Record).first(), "");
    }

    void anEditedTemplateBringsItsHoursOnlyWhereItWasEdited()
    {
        Page page(Kind::Motion), other(Kind::Motion);
        ArmWeek week = OnDays(0, 4);
        week[0][1] = {9, 0, 9, 0}; // empty, and not to be touched
        for (Page* each : {&page, &other})
            each->choice.Show(week, 8);
        InDialog<ScheduleWidget>([](ScheduleWidget& editor) {
            // Asking for another kind in the middle of an edit must not redirect the edit. The
            // last check of this test looks for Saturday hours that strayed into the Record
            // templates.
            CScheduleDbMgr::Instance()->GetTemplateNames(Kind::Record); // a page behind asks for those of its own kind
            Drag(editor, 5, 8, 12);
            Confirm(editor);
        });
        page.edit.click();
        QCOMPARE(page.combo.currentText(), "Weekday Template");
        QCOMPARE(Words(page.choice.GetSchedule()[5]), "08:00-12:00/4");
        // This page keeps the week it was given, which no longer equals the changed template.
        // Collect must hand it back byte for byte, including the 09:00-09:00 segment.
        QCOMPARE(other.combo.currentText(), "Custom");
        QCOMPARE(Words(other.choice.GetSchedule()[5]), "");
        ArmWeek written{};
        other.choice.Collect(written);
        QVERIFY(std::memcmp(&written, &week, sizeof(week)) == 0);

        QVERIFY(CScheduleDbMgr::Instance()->GetScheduleTemplate(Kind::Record, 1, false)[5].empty());
    }

    void timesOfDayHaveNoZone()
    {
        // POSIX counts offsets westwards, so -8 means eight hours ahead of UTC. A conversion
        // between zones anywhere on the way would shift the hours below.
        qputenv("TZ", "EAST-8"); // the templates have been read before
        tzset();
        auto& templates = *CScheduleDbMgr::Instance();
        Page page(Kind::Record);
        page.choice.Show(ToSchedule(OnDays(0, 6), Kind::Record), false);
        QCOMPARE(page.combo.currentText(), "All-day Template");
        QCOMPARE(Words(page.choice.GetSchedule()[0]), "00:00-24:00/1");

        QList<Schedule> edited = templates.GetScheduleTemplates(Kind::Record, true) << Schedule();
        edited[1][5] = {{QTime(8, 0), QTime(12, 30), ScheduleData::Continuous}};
        // The flags go by the index of the schedules: only entry 1 was changed, and the list may
        // end there.
        QVERIFY(templates.SaveScheduleTemplates(Kind::Record, edited, {false, true}));
        Sqlite3DO::CSQLite3Recordset row;
        // Day 14 is the Saturday set above, and day 13 the Friday before it. Ends are stored as
        // the last second included, so 24:00 becomes 23:59:59 and 12:30 becomes 12:29:59. The
        // inner ORDER BY gives group_concat its rows by day.
        sentrel::SystemDatabase().Execute(
            "SELECT group_concat(BeginTime || '-' || EndTime, ' ') FROM (SELECT * FROM"
            " TemplatePeriod WHERE TemplateDayID BETWEEN 13 AND 14 ORDER BY TemplateDayID)",
            row);
        QCOMPARE(row.GetString(0), "00:00:00-23:59:59 08:00:00-12:29:59");
    }

    // The camera would record or detect nothing. What a device holds is shown as it is.
    void aTemplateWithoutTimesCannotBeChosen()
    {
        Page page(Kind::Record);
        Show(page);
        page.choice.Show(ToSchedule(OnDays(0, 4), Kind::Record), true);
        // Entry 3 is empty as shipped. The choice is refused, and both the combo and the hours go
        // back to the weekday template.
        page.Choose(3);
        QVERIFY(QTest::qWaitFor([] { return TakeTip() == "This template has no times yet."; }));
        QCOMPARE(page.combo.currentText(), "Weekday Template");
        QCOMPARE(Words(page.choice.GetSchedule()[0]), "00:00-24:00/1");

        page.choice.Show(ToSchedule(ArmWeek{}, Kind::Record), false);
        QCOMPARE(page.combo.currentText(), "Template 4");
        page.Choose(0);
        QCOMPARE(page.combo.currentText(), "All-day Template");
    }

    // What the operator has emptied counts, and the camera will record nothing.
    void aScheduleThatWasEmptiedIsTold()
    {
        const auto isTold = [] { return TakeTip() == "This schedule has no times yet."; };
        const auto empty = [](ScheduleWidget& editor) {
            Click(editor, "m_pBtnClear");
            Confirm(editor);
        };
        Page page(Kind::Record);
        Show(page);
        page.choice.Show(ToSchedule(OnDays(0, 4), Kind::Record), false);
        InDialog<ScheduleWidget>(empty);
        page.edit.click();
        QVERIFY(QTest::qWaitFor(isTold));
        QCOMPARE(page.combo.currentText(), "Weekday Template");

        // Gives the page hours again, so that the custom editor has something to clear.
        page.Choose(0);
        InDialog<ScheduleWidget>(empty);
        page.ChooseCustom();
        QVERIFY(QTest::qWaitFor(isTold));
        // The empty week now equals a template as well, but a week edited as custom has to stay
        // custom.
        QCOMPARE(page.combo.currentText(), "Custom");
    }

    // The editor of a device without holidays doesn't show their day.
    void aWeekThatIsSetForAllDaysCountsOnHolidays()
    {
        auto& templates = *CScheduleDbMgr::Instance();
        QList<Schedule> edited = templates.GetScheduleTemplates(Kind::Record, true) << Schedule();
        // Gives entry 4 holiday hours that differ from its week, before an editor that can't show
        // them opens.
        edited[4][Holiday] = {{QTime(8, 0), QTime(12, 0), ScheduleData::Continuous}};
        QVERIFY(templates.SaveScheduleTemplates(Kind::Record, edited, {false, false, false, false, true}));

        Page page(Kind::Record);
        page.choice.Show(ToSchedule(OnDays(0, 6), Kind::Record), false);
        InDialog<ScheduleWidget>([](ScheduleWidget& editor) {
            for (const int entry : {3, 4, 5}) {
                Find<QListWidget>(editor, "m_pListTemplates").setCurrentRow(entry);
                Drag(editor, 0, 0, 24);
                const auto copies = Find<QPushButton>(editor, "m_pBtnCopy").menu()->actions();
                // The first action copies Monday to all days, the second only as far as Friday.
                // The hidden holiday follows the first, unless it had hours of its own.
                copies[entry == 5 ? 1 : 0]->trigger();
            }
            Confirm(editor);
        });
        page.edit.click();
        const auto holiday = [&](int entry) {
            return Words(templates.GetScheduleTemplate(Kind::Record, entry, true)[Holiday]);
        };
        QCOMPARE(holiday(3), "00:00-24:00/1");
        QCOMPARE(holiday(4), "08:00-12:00/1"); // it was set differently
        QCOMPARE(holiday(5), ""); // a week from Monday to Friday
    }

    void aMissingTemplateIsNotTakenForAnEmptyWeek()
    {
        Page page(Kind::Motion);
        page.choice.Show(ToSchedule(OnDays(0, 4), Kind::Motion), false);
        const int shown = page.combo.currentIndex();
        auto& stored = *The<sentrel::CSystemManager>().GetPlanTemplateConfig();
        // With the templates unloaded, choosing entry 0 finds nothing to read. The page must keep
        // its entry and hours rather than take on a week without times.
        stored.Unload();
        page.Choose(0);
        QCOMPARE(page.combo.currentIndex(), shown);
        QCOMPARE(Words(page.choice.GetSchedule()[0]), "00:00-24:00/4");
        stored.Load();
    }

    void aTemplateThatCannotBeWrittenStaysAsItWas()
    {
        // Makes each insert of a period fail. ABORT undoes only the failing statement, so whatever
        // a save changed earlier in its transaction has to be rolled back by the save itself.
        QVERIFY(sentrel::SystemDatabase().Execute(
            "CREATE TRIGGER Refuse BEFORE INSERT ON TemplatePeriod BEGIN SELECT RAISE(ABORT, 'full'); END"));
        Page page(Kind::Tamper);
        page.choice.Show(ToSchedule(OnDays(0, 6), Kind::Tamper), false);
        InDialog<ScheduleWidget>([](ScheduleWidget& editor) {
            TypeTime(editor, "m_pEnd", "12:30");
            Confirm(editor);
            // After a failed save the editor stays open, so the operator's changes aren't lost.
            QVERIFY(editor.isVisible());
            QVERIFY(TakeNotice().contains("Failed to save the templates."));
        });
        page.edit.click();
        QCOMPARE(page.combo.currentIndex(), 0);
        QCOMPARE(Words(page.choice.GetSchedule()[0]), "00:00-24:00/5");
        // Loaded again to show that the database, and not just the page, still has the old hours.
        The<sentrel::CSystemManager>().GetPlanTemplateConfig()->Load();
        const Schedule stored = CScheduleDbMgr::Instance()->GetScheduleTemplate(Kind::Tamper, 0, false);
        QCOMPARE(Words(stored[0]), "00:00-24:00/5");
    }
};

// Q_OBJECT is used in a .cpp here, so the moc output has to be included after the class, or its
// meta-object would be missing at link time.
SENTREL_CLIENT_TEST_MAIN(ScheduleTemplatesTest)
#include "ScheduleTemplatesTest.moc"
