/*
 * Saves the settings stores to the system database and loads them into fresh objects, as the next
 * start of the program would. Failed writes are provoked by a trigger or a read-only connection,
 * after which memory and database are compared with what they should still hold. The tables of
 * options, email and keys are emptied before each test, but those of the plan templates are not,
 * so changes to templates carry over to later tests.
 */
#include "api/ErrorCode.h"
#include "fixtures/Databases.h"
#include "fixtures/TestMain.h"
#include "logical/System/SystemManager.h"
#include "platform/common/SystemDBConn.h"
#include "platform/rivet/Error.h"
#include "platform/rivet/Log.h"
#include "platform/toolkit/Paths.h"

#include <atomic>
#include <thread>

using namespace sentrel;
using Rivet::Error::ErrorCode;

// Collects the announced changes in the order of their arrival. The list has no lock, so the tests
// stop the notice loop before they read it.
class ChangeListener : public ISystemConfigObserver {
public:
    std::vector<int> changes;
    void OnSystemConfigChanged(const Param& param) override { changes.push_back(param.Change); }
};

class SettingsStoresTest : public QObject {
    Q_OBJECT

    static bool Execute(const std::string& sql) { return Rivet::CSingleton<CSystemDBConn>::Instance()->Execute(sql); }

    static int Count(const std::string& table)
    {
        Sqlite3DO::CSQLite3Recordset row;
        Rivet::CSingleton<CSystemDBConn>::Instance()->Execute("SELECT COUNT(*) FROM " + table, row);
        return row.GetInt(0);
    }

    // What the next start of the program reads.
    template <class Store> static std::unique_ptr<Store> Restart()
    {
        // The new object shares no memory with the one that saved, so what it returns was read
        // from the database or is a default.
        auto store = std::make_unique<Store>();
        store->Load();
        return store;
    }

    // While it lives, the database refuses new rows of this table.
    struct Refusal {
        // The condition is SQL and may look at the new row, as in "NEW.KeyNo = 15"; the default of
        // 1 holds for any row. The trigger has a fixed name, so two refusals cannot exist at once.
        explicit Refusal(const std::string& table, const std::string& condition = "1")
        {
            // ABORT undoes the failed INSERT but leaves the transaction open with its earlier
            // changes, so the store has to roll those back. Deleting rows is still possible.
            Execute("CREATE TRIGGER Refusal BEFORE INSERT ON " + table + " WHEN " + condition
                + " BEGIN SELECT RAISE(ABORT, 'refused by the test'); END");
        }
        ~Refusal() { Execute("DROP TRIGGER Refusal"); }
    };

    Rivet::CMessageLoopForNotify& m_notices = *Rivet::CSingleton<Rivet::CMessageLoopForNotify>::Instance();

private slots:
    void initTestCase() { QVERIFY(fixtures::CopyDatabases({"System"})); }

    void init()
    {
        QVERIFY(m_notices.Start());
        for (const char* table : {"System", "Email", "Joystick", "Keyboard"})
            QVERIFY(Execute(std::string("DELETE FROM ") + table));
    }

    // Comes as a second Stop after tests that have already stopped the loop to read their
    // listener.
    void cleanup() { m_notices.Stop(); }

    void EveryOptionReturnsAfterARestart()
    {
        CSystemConfig config;
        config.SetLogRetentionTime(90);
        config.SetDisplayScale(1);
        config.SetInstantPlaybackTime(300);
        config.SetNetworkPerformance(2);
        config.SetPlayPerformance(3);
        config.SetEnableToolBar(false);
        config.SetEnableAutoLogin(true);
        config.SetPlaybackPriority(4);
        config.SetEnableResumePreview(false);
        config.SetEnableAutoChangeStreamType(false);
        config.SetEnableAutoSyncTime(true);
        config.SetSyncTime("23:59:58");
        config.SetCOMJoystick(5);
        config.SetSnapshotPicType(6);
        config.SetEnableHighlightShow(true);
        config.SetEnableATMOSD(false);
        // The apostrophe and the accented letter must pass through SQL and back unchanged.
        config.SetVideoSavedPath("/home/o'neil/Vidéos/");
        config.SetPictureSavedPath("picture");
        config.SetProfileSavedPath("profile");
        config.SetMotionSoundFile("motion");
        config.SetVideoAbnormalSoundFile("video");
        config.SetAlarmInputSoundFile("input");
        config.SetDeviceAbnormalSoundFile("device");
        // Pasted unescaped into a statement, this text would end it and drop a table. It has to
        // come back as mere text.
        config.SetOtherAlarmSoundFile("other'); DROP TABLE User; --");
        QVERIFY(config.Save());

        const auto stored = Restart<CSystemConfig>();
        QCOMPARE(stored->GetLogRetentionTime(), 90);
        QCOMPARE(stored->GetDisplayScale(), 1);
        QCOMPARE(stored->GetInstantPlaybackTime(), 300);
        QCOMPARE(stored->GetNetworkPerformance(), 2);
        QCOMPARE(stored->GetPlayPerformance(), 3);
        QCOMPARE(stored->GetEnableToolBar(), false);
        QCOMPARE(stored->GetEnableAutoLogin(), true);
        QCOMPARE(stored->GetPlaybackPriority(), 4);
        QCOMPARE(stored->GetEnableResumePreview(), false);
        QCOMPARE(stored->GetEnableAutoChangeStreamType(), false);
        QCOMPARE(stored->GetEnableAutoSyncTime(), true);
        QCOMPARE(stored->GetSyncTime(), "23:59:58");
        QCOMPARE(stored->GetCOMJoystick(), 5);
        QCOMPARE(stored->GetSnapshotPicType(), 6);
        QCOMPARE(stored->GetEnableHighlightShow(), true);
        QCOMPARE(stored->GetEnableATMOSD(), false);
        QCOMPARE(stored->GetVideoSavedPath(), "/home/o'neil/Vidéos/");
        QCOMPARE(stored->GetPictureSavedPath(), "picture");
        QCOMPARE(stored->GetProfileSavedPath(), "profile");
        QCOMPARE(stored->GetMotionSoundFile(), "motion");
        QCOMPARE(stored->GetVideoAbnormalSoundFile(), "video");
        QCOMPARE(stored->GetAlarmInputSoundFile(), "input");
        QCOMPARE(stored->GetDeviceAbnormalSoundFile(), "device");
        QCOMPARE(stored->GetOtherAlarmSoundFile(), "other'); DROP TABLE User; --");
        // The options share a single row.
        QCOMPARE(Count("System"), 1);
    }

    void ChangedOptionsAreAnnouncedOnce()
    {
        CSystemConfig config;
        ChangeListener listener;
        config.AddObserver(&listener);

        config.SetEnableToolBar(false);
        config.SetDisplayScale(2);
        config.SetLogRetentionTime(7);
        QVERIFY(config.Save());
        // Nothing has changed since the first Save, so this one must not announce anything; the
        // same goes for the second RestoreDefault.
        QVERIFY(config.Save());
        QVERIFY(config.RestoreDefault());
        QVERIFY(config.RestoreDefault());
        m_notices.Stop();

        // The order is that of the announcements, not of the setters, which were called the other
        // way round. The retention time changes too but is not announced.
        const std::vector<int> once = {ISystemConfigObserver::DisplayScale, ISystemConfigObserver::ToolBar};
        QCOMPARE(std::vector<int>(listener.changes.begin(), listener.changes.begin() + 2), once);
        // Comparing up to the end also proves that there were four announcements in total: two for
        // the first Save and two for the first RestoreDefault.
        QCOMPARE(std::vector<int>(listener.changes.begin() + 2, listener.changes.end()), once);
        // Restoring leaves no row behind, and a store without a row starts with its defaults, here
        // 30 days.
        QCOMPARE(Count("System"), 0);
        QCOMPARE(Restart<CSystemConfig>()->GetLogRetentionTime(), 30);
    }

    void OptionsThatWereNotWrittenAreWrittenByTheNextSave()
    {
        CSystemConfig config;
        config.SetLogRetentionTime(60);
        QVERIFY(config.Save());
        ChangeListener listener;
        config.AddObserver(&listener);
        config.SetLogRetentionTime(61);
        config.SetDisplayScale(2);
        {
            const Refusal refusal("System");
            QVERIFY(!config.Save());
            QCOMPARE(Rivet::Error::GetLastError(), (ErrorCode{0, ErrorNo::DatabaseRefused}));
            // The failed save must leave the old row in place, with its 60 days.
            QCOMPARE(Restart<CSystemConfig>()->GetLogRetentionTime(), 60);
            // Back to the value in the database, so the next save has no change of scale to
            // announce.
            config.SetDisplayScale(0);
        }
        // No setter has touched the retention time since the failure. It is written only if the
        // failed save did not count 61 as stored.
        QVERIFY(config.Save());
        m_notices.Stop();
        QVERIFY(listener.changes.empty()); // nobody was told of the scale, which was not stored and then set back
        QCOMPARE(Restart<CSystemConfig>()->GetLogRetentionTime(), 61);
    }

    // A retention time that only the memory has shortened would delete logs.
    void ARefusedRestoreChangesNothing()
    {
        CSystemConfig options;
        CEmailConfig email;
        CJoystickConfig joystick;
        QVERIFY(options.SetLogRetentionTime(365) && options.SetDisplayScale(2) && options.Save());
        QVERIFY(email.SetSMTPPort(587) && email.Save());
        QVERIFY(joystick.SetKey(12, 30) && joystick.Save());
        ChangeListener listener;
        options.AddObserver(&listener);

        // Makes writes on this connection fail, deletions included, which the trigger of Refusal
        // would let through.
        QVERIFY(Execute("PRAGMA query_only = ON"));
        // The results are collected first and checked later: a failed check here would leave the
        // function and the connection read-only for the tests that follow.
        const std::vector<bool> restored{options.RestoreDefault(), email.RestoreDefault(), joystick.RestoreDefault()};
        QVERIFY(Execute("PRAGMA query_only = OFF"));
        m_notices.Stop();
        QCOMPARE(restored, std::vector<bool>(3, false));
        // The values in memory must stay as well, since they are still the ones in the database.
        QCOMPARE(options.GetLogRetentionTime(), 365);
        QCOMPARE(email.GetSMTPPort(), 587);
        QCOMPARE(joystick.GetCodeOfKey(12), 30);
        QVERIFY(listener.changes.empty());
    }

    void TextsOfAWrongLengthAreRefused()
    {
        const auto repeat = [](const char* text, int count) { return QString(text).repeated(count).toStdString(); };
        CSystemConfig options;
        CEmailConfig email;
        // Seven characters instead of eight; the refused text leaves the default in place.
        QVERIFY(!options.SetSyncTime("1:00:00"));
        QCOMPARE(options.GetSyncTime(), "00:00:00");
        // 260 characters of two bytes each are accepted while 261 of one byte are refused, so the
        // limit counts characters.
        QVERIFY(options.SetVideoSavedPath(repeat("ü", 260)));
        QVERIFY(!options.SetVideoSavedPath(repeat("x", 261)));
        QCOMPARE(options.GetVideoSavedPath(), repeat("ü", 260));
        QVERIFY(!email.SetSMTPAddr(repeat("x", 257)));
        QVERIFY(!email.SetSMTPUserName(repeat("x", 65)));
        QVERIFY(!email.SetSMTPPwd(repeat("x", 65)));
        QVERIFY(!email.SetEmailFrom(repeat("x", 257)));
        QVERIFY(email.SetEmailTo(repeat("x", 512)));
        QVERIFY(!email.SetEmailTo(repeat("x", 513)));
        // The joined text is empty only if each of the four refused setters left its own field
        // empty.
        QCOMPARE(email.GetSMTPUserName() + email.GetSMTPPwd() + email.GetSMTPAddr() + email.GetEmailFrom(), "");
    }

    void EmailSettingsReturnAfterARestart()
    {
        CEmailConfig email;
        email.SetSMTPAddr("mail.example");
        email.SetSMTPPort(65000);
        email.SetSMTPUserName("o'neil");
        email.SetSMTPPwd("pässword");
        email.SetEmailFrom("a@example");
        email.SetEmailTo("b@example;c@example");
        email.SetEnableSSL(true);
        email.SetEnableSmtpServerVerify(true);
        QVERIFY(email.Save());

        auto stored = Restart<CEmailConfig>();
        QCOMPARE(stored->GetSMTPAddr(), "mail.example");
        QCOMPARE(stored->GetSMTPPort(), 65000);
        QCOMPARE(stored->GetSMTPUserName(), "o'neil");
        QCOMPARE(stored->GetSMTPPwd(), "pässword");
        QCOMPARE(stored->GetEmailFrom(), "a@example");
        QCOMPARE(stored->GetEmailTo(), "b@example;c@example");
        QVERIFY(stored->GetEnableSSL());
        QVERIFY(stored->GetEnableSmtpServerVerify());

        // Back to the defaults by hand: the old settings must not return.
        for (auto set : {&CEmailConfig::SetSMTPAddr, &CEmailConfig::SetSMTPUserName, &CEmailConfig::SetSMTPPwd,
                 &CEmailConfig::SetEmailFrom, &CEmailConfig::SetEmailTo})
            (email.*set)("");
        email.SetSMTPPort(25);
        email.SetEnableSSL(false);
        email.SetEnableSmtpServerVerify(false);
        // A save that skipped values equal to the defaults would leave the old row, and the next
        // start would bring back port 65000.
        QVERIFY(email.Save());
        stored = Restart<CEmailConfig>();
        QCOMPARE(stored->GetSMTPAddr(), "");
        QCOMPARE(stored->GetSMTPPort(), 25);
    }

    void AnUnreadablePasswordIsReplacedAndNotLogged()
    {
        const QString logFile = SentrelGUIToolkit::GetTargetPathFile("test.log");
        auto* const log = Rivet::CSingleton<Rivet::details::CLog>::Instance();
        // The fourth value is the password, which is expected to be Base64. This one cannot be
        // decoded.
        QVERIFY(Execute("INSERT INTO Email VALUES ('mail.example', 26, 'bmFtZQ==', 'plain secret', '', '', 0, 0)"));
        // The log runs during the load, so that the message reaches the file, and is stopped
        // before the file is read.
        QVERIFY(log->Start(logFile.toStdString()));
        const auto email = Restart<CEmailConfig>();
        log->Stop();

        const QString lines = SentrelGUIToolkit::CFile::ReadAll(logFile);
        QVERIFY2(lines.contains("Base64Decode error, [Email.SMTPPwd]"), qPrintable(lines));
        // The message names the column but must not quote its content.
        QVERIFY(!lines.contains("secret"));
        // One unreadable column does not cost the others: the port is loaded all the same.
        QCOMPARE(email->GetSMTPPort(), 26);

        email->SetSMTPPwd("new");
        QVERIFY(email->Save());
        // The row with the unreadable password is replaced, not joined by a second one.
        QCOMPARE(Count("Email"), 1);
        QCOMPARE(Restart<CEmailConfig>()->GetSMTPPwd(), "new");
    }

    void KeysKeepTheirFunctions()
    {
        CJoystickConfig joystick;
        CKeyboardConfig keyboard;
        // Joystick keys begin at 8, so 7 lies just below them. Keyboard keys run from 4 to 20,
        // with 3 and 21 just outside.
        for (const int key : {-1, 7, 20})
            QVERIFY(!joystick.SetKey(key, 30));
        for (const int key : {-1, 3, 21})
            QVERIFY(!keyboard.SetKey(key, 30));
        // A key the joystick does not have answers with 0, the code for no function, while the
        // keyboard does know key 20.
        QCOMPARE(joystick.GetCodeOfKey(20), 0);
        QCOMPARE(keyboard.GetCodeOfKey(20), 9);

        QVERIFY(joystick.SetKey(8, 30));
        QVERIFY(joystick.SetKey(12, 30));
        QVERIFY(joystick.SetKey(9, 0));
        // Keys 8 and 12 both have code 30 now, and the lower key is the answer.
        QCOMPARE(joystick.GetKeyOfCode(30), 8);
        // Key 9 holds 0, but that means it has no function, so searching for 0 finds nothing.
        QCOMPARE(joystick.GetKeyOfCode(0), -1);
        // 101 was the default of key 8, which has been given 30, so no key has it any more.
        QCOMPARE(joystick.GetKeyOfCode(101), -1);
        QVERIFY(joystick.Save());
        // A row for a key that does not exist must not disturb the loading of the others.
        QVERIFY(Execute("INSERT INTO Joystick VALUES (25, 7)"));
        QCOMPARE(Restart<CJoystickConfig>()->GetCodeOfKey(12), 30);
        QCOMPARE(Restart<CKeyboardConfig>()->GetCodeOfKey(4), 1);

        {
            // Only the row of key 15 is refused, though key 12 is the one that changes: a save
            // writes the unchanged keys as well. Rows written before the refusal must be taken
            // back, so key 12 returns with 30.
            const Refusal refusal("Joystick", "NEW.KeyNo = 15");
            joystick.SetKey(12, 31);
            QVERIFY(!joystick.Save());
        }
        QCOMPARE(Restart<CJoystickConfig>()->GetCodeOfKey(12), 30);

        // 101, 102 and 105 are the defaults of these keys. With nothing left that differs from the
        // defaults, the save leaves the table empty and removes the stray row of key 25 too.
        joystick.SetKey(8, 101);
        joystick.SetKey(9, 102);
        joystick.SetKey(12, 105);
        QVERIFY(joystick.Save());
        QCOMPARE(Restart<CJoystickConfig>()->GetCodeOfKey(8), 101);
        QCOMPARE(Count("Joystick"), 0);
    }

    void TemplatesAreSavedUpToTheOneThatIsRefused()
    {
        const auto config = Restart<CPlanTemplateConfig>();
        std::vector<PlanTemplateStruct> templates;
        // There are no templates for the number 13, and asking for them fails.
        QVERIFY(!config->GetTemplates(templates, 13));
        QVERIFY(config->GetTemplates(templates, 1));
        QCOMPARE(templates.size(), 11U);

        templates[3].TemplateName = "Night's watch";
        templates[3].Days[2].Periods = {
            {.BeginTime = 3600, .EndTime = 7200, .PeriodType = 2}, {.BeginTime = 10800, .EndTime = 14400}};
        // The templates are saved in order. The one at index 3 is stored, this unknown number is
        // refused, and index 5 is never reached.
        templates[4].TemplateNo = 99;
        templates[5].TemplateName = "Never written";
        QVERIFY(!config->SetTemplates(templates, 1));

        const auto stored = Restart<CPlanTemplateConfig>();
        // The object that saved and a freshly loaded one must agree, so memory may not run ahead
        // of the database or fall behind it.
        for (const auto* store : {config.get(), stored.get()}) {
            QVERIFY(store->GetTemplates(templates, 1));
            QCOMPARE(templates[3].TemplateName, "Night's watch");
            QCOMPARE(templates[3].Days[2].Periods.size(), 2U);
            QCOMPARE(templates[3].Days[2].Periods[0].PeriodType, 2);
            QCOMPARE(templates[5].TemplateName, "");
        }
        // The templates are the same as those in the database, so nothing is written that could be refused.
        const Refusal refusal("TemplatePeriod");
        QVERIFY(config->SetTemplates(templates, 1));
    }

    void AFailedTemplateSaveChangesNothing()
    {
        const auto config = Restart<CPlanTemplateConfig>();
        std::vector<PlanTemplateStruct> templates;
        QVERIFY(config->GetTemplates(templates, 2));
        const std::string name = templates[0].TemplateName;
        templates[0].TemplateName = name + "!";
        // Two periods in place of the one stored, so that the save has to insert into
        // TemplatePeriod, where it is refused.
        templates[0].Days[0].Periods = {{.BeginTime = 0, .EndTime = 60}, {.BeginTime = 120, .EndTime = 180}};
        {
            const Refusal refusal("TemplatePeriod");
            QVERIFY(!config->SetTemplates(templates, 2));
            QCOMPARE(Rivet::Error::GetLastError(), (ErrorCode{0, ErrorNo::DatabaseRefused}));
        }
        const auto stored = Restart<CPlanTemplateConfig>();
        for (const auto* store : {config.get(), stored.get()}) {
            QVERIFY(store->GetTemplates(templates, 2));
            // The refusal concerned the periods, but the new name belongs to the same save and
            // must be gone as well.
            QCOMPARE(templates[0].TemplateName, name);
            QCOMPARE(templates[0].Days[0].Periods.size(), 1U);
        }
    }

    void TemplatesAreFoundByTheirFirstPeriods_data()
    {
        QTest::addColumn<int>("storedPeriods");
        QTest::addColumn<int>("givenPeriods");
        QTest::addColumn<int>("storedDays");
        QTest::addColumn<int>("givenDays");
        QTest::addColumn<bool>("found");

        // The search below is limited to 4 periods a day, so 6 stored and 5 given are compared by
        // their first 4, which are equal.
        QTest::newRow("both beyond the limit") << 6 << 5 << 8 << 8 << true;
        QTest::newRow("given longer than stored") << 2 << 3 << 8 << 8 << false;
        // Four of the 6 stored periods count, and the 3 given ones are not the same as those.
        QTest::newRow("given shorter than stored") << 6 << 3 << 8 << 8 << false;
        // A stored template may have one day more than the pattern, here 8 against 7, but not two
        // more and not fewer.
        QTest::newRow("one day more is stored") << 2 << 2 << 8 << 7 << true;
        QTest::newRow("two days more are stored") << 2 << 2 << 8 << 6 << false;
        QTest::newRow("one day less is stored") << 2 << 2 << 7 << 8 << false;
    }

    void TemplatesAreFoundByTheirFirstPeriods()
    {
        QFETCH(int, storedPeriods);
        QFETCH(int, givenPeriods);
        QFETCH(int, storedDays);
        QFETCH(int, givenDays);
        QFETCH(bool, found);

        // Period i starts at hour i and lasts a minute, so two lists agree as far as the shorter
        // one goes, and the number of periods makes the difference.
        const auto makeDays = [](int days, int periods) {
            std::vector<TemplateDayStruct> result(days);
            for (int day = 0; day < days; ++day) {
                result[day].DayIndex = day;
                for (int i = 0; i < periods; ++i)
                    result[day].Periods.push_back({.BeginTime = i * 3600, .EndTime = i * 3600 + 60});
            }
            return result;
        };
        QVERIFY(
            Execute("DELETE FROM TemplateDay WHERE PlanTemplateID = 35 AND DayIndex >= " + std::to_string(storedDays)));
        // Loaded after the deletion, so that the object in memory knows no more days than the
        // database.
        const auto config = Restart<CPlanTemplateConfig>();
        std::vector<PlanTemplateStruct> templates;
        QVERIFY(config->GetTemplates(templates, 4));
        templates[1].Days = makeDays(storedDays, storedPeriods);
        QVERIFY(config->SetTemplates(templates, 4));

        const PlanTemplateStruct pattern = {.Days = makeDays(givenDays, givenPeriods)};
        // The template at index 1 is reported as number 2, and -1 stands for none.
        QCOMPARE(config->FindTemplateByPrefix(pattern, 4, 4), found ? 2 : -1);
        QCOMPARE(config->FindTemplate({.Days = makeDays(storedDays, storedPeriods)}, 4), 2);
        // The full search has no limit on periods: 7 given against 6 stored are told apart
        // although the first 4 are equal.
        QCOMPARE(config->FindTemplate({.Days = makeDays(storedDays, storedPeriods + 1)}, 4), -1);
    }

    void SettingsCanBeReadWhileTheyChange()
    {
        CSystemConfig options;
        CEmailConfig email;
        CKeyboardConfig keyboard;
        // The texts differ in letter and length, so a read that mixes the two matches neither.
        // Both are short enough for the setters to accept.
        const std::string texts[] = {std::string(200, 'a'), std::string(100, 'b')};
        // Both texts are set before the reader starts, as it would take the default for a torn
        // value.
        options.SetVideoSavedPath(texts[0]);
        email.SetEmailTo(texts[0]);

        std::atomic<bool> torn = false;
        const auto isWhole = [&](const std::string& text) { return text == texts[0] || text == texts[1]; };
        // Declared after everything it uses, so it is stopped and joined before those objects go,
        // even if a check returns early.
        std::jthread reader([&](std::stop_token stop) {
            while (!stop.stop_requested()) {
                if (!isWhole(options.GetVideoSavedPath()) || !isWhole(email.GetEmailTo()))
                    torn = true;
                // The answer does not matter; the lookup is there to run at the same time as
                // SetKey.
                keyboard.GetKeyOfCode(9);
            }
        });
        for (int i = 0; i < 2000; ++i) {
            options.SetVideoSavedPath(texts[i % 2]);
            email.SetEmailTo(texts[i % 2]);
            keyboard.SetKey(5, i);
        }
        // The reader is still running, so saving is tried against concurrent reads as well.
        QVERIFY(options.Save());
        reader.request_stop();
        reader.join();
        QVERIFY(!torn);
    }
};

SENTREL_TEST_MAIN(SettingsStoresTest)
#include "SettingsStoresTest.moc"
