/*
 * Puts a program folder into a chosen state, such as interrupted, damaged, outdated, locked or
 * short of disk space, and lets the database check of a program start deal with it. Start() runs
 * the check and returns its error text, keeping the warnings in m_warnings. The tests then look at
 * the folder: which data the databases hold, what was set aside as a backup, and whether work
 * files remain in "maintain". Many start a second time, since a repaired folder must stay as it is
 * and a told warning must not come back.
 */
#include "fixtures/AwayFolder.h"
#include "fixtures/FullDisk.h"
#include "fixtures/TestMain.h"

#include "controller/DBOperation/DBCheckImpl.h"
#include "logical/System/DatabaseSession/SystemSession.h"
#include "OldSite.h"
#include "platform/common/BaseDBConn.h"
#include "platform/modexa/UnreadWarnings.h"

class DatabaseCheckTest : public QObject {
    Q_OBJECT

private slots:
    void FirstStartMakesTheDatabases();
    void InterruptedStartGoesOn_data();
    void InterruptedStartGoesOn();
    void ForeignJournalStaysOut();
    void PresentFile_data();
    void PresentFile();
    void DamageInsideIsFound();
    void DamagedLogKeepsNobodyOut_data();
    void DamagedLogKeepsNobodyOut();
    void FilesAreTheOwnersAlone();
    void OlderFormIsUpgraded();
    void RightsThatAnOlderFormHoldsTwiceComeOverOnce();
    void GrownFormTakesTheDataOver();
    void ImportedOlderFormLeavesTheBackup();
    void ImportWaitsForAHeldDatabase();
    void DamagedPartOfAnImportKeepsAllOfItOut();
    void BadRowsOfAnOlderFormAreTold();
    void NewCameraInheritsNothing();
    void ClipsAreListedAfterATooLargeNumber();

    void EarlierReleaseIsCarriedOverOnce();
    void EarlierFolderThatCannotBeMadeIsReplacedAndTold();
    void FailedConversionKeepsTheUsersDatabase();
    void DamagedEarlierLogKeepsNobodyOut_data();
    void DamagedEarlierLogKeepsNobodyOut();
    void FailedResourceFileIsToldAndPutAside();
    void SiteOfYearsComesOverWhole_data();
    void SiteOfYearsComesOverWhole();
    void NobodyRegistersOverAnOldSite();
    void HeldEarlierFileIsTriedAgain();
    void UnusableEarlierFile_data();
    void UnusableEarlierFile();

private:
    // The result of a start: empty, or the sentence for the user.
    QString Start()
    {
        // The warnings are copied before they are forgotten. A successful start counts as read, so
        // the next one shows just its own; after a failed start they stay for the start that
        // follows. The empty result is a null string, which compares equal to an empty one.
        Modexa::CDBCheckOperation check(new sentrel::CDBCheckImpl);
        const bool starts = check.Exec() == 0;
        m_warnings = Modexa::UnreadWarnings::Get();
        if (starts)
            Modexa::UnreadWarnings::Forget();
        return starts ? QString() : check.GetLastErrorMsg();
    }

    QString m_warnings; // what the user reads after the last start

    // Too many for the memory, so that the file is written before the transaction ends.
    static QString ManyGroups(const QString& table)
    {
        // The rows are named 'lost 1' to 'lost 3000'. If one of them turns up in a later Groups(),
        // an unfinished transaction was taken for a finished one.
        return "WITH RECURSIVE n(x) AS (SELECT 1 UNION ALL SELECT x + 1 FROM n WHERE x < 3000) INSERT INTO " + table
            + " (GroupName, Sequence) SELECT 'lost ' || x, x FROM n";
    }

    static void MakeNetSys(const CProgramFolder& folder, const QString& version = "1.0.3.0")
    {
        // One file of an earlier release with a recognisable row for each of three targets: the
        // group 'earlier' for Entity, the device 'decoder' for DecodeDevice and an account for
        // System. It has no log tables, and tests that need more add it themselves.
        folder.Run("NetSys.db",
            {"CREATE TABLE Version (Version)", "INSERT INTO Version VALUES ('" + version + "')",
                "CREATE TABLE Entity_Grouping (ID, GroupName, Sequence)",
                "INSERT INTO Entity_Grouping VALUES (4, 'earlier', 0)",
                "CREATE TABLE DecodeDevice_Device (DeviceName, Category)",
                "INSERT INTO DecodeDevice_Device VALUES ('decoder', 1)",
                "CREATE TABLE System_User (ID, Name, Password, Role)",
                "INSERT INTO System_User VALUES (1, 'YQ==', 'YQ==', 0)"});
    }
};

void DatabaseCheckTest::FirstStartMakesTheDatabases()
{
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString());
    QCOMPARE(folder.Query("Local", "SELECT count(*) FROM AlarmLog"), QString("0"));
    // 11 schedule templates of 8 days for each of 12 categories
    QCOMPARE(folder.Query("System", "SELECT count(*) FROM TemplateDay"), QString::number(11 * 8 * 12));
    QCOMPARE(folder.Maintained(), QStringList());

    folder.MakeEntity("Entity", "mine");
    // The second start finds the databases present and must not make them anew over the user's
    // group.
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("mine"));
}

void DatabaseCheckTest::InterruptedStartGoesOn_data()
{
    // As a group carries the name of the file it was made in, "group" tells which file ended up as
    // Entity and "backup" which one as Entity.bak.
    QTest::addColumn<QStringList>("files"); // each holds a group with the file's name
    QTest::addColumn<QString>("group");
    QTest::addColumn<QString>("backup");
    QTest::newRow("imported copy waits") << QStringList{"Entity", "maintain/Entity"} << "maintain/Entity"
                                         << "Entity";
    // The cut came between two renames: the old database is already the backup, and the import
    // still has to move into its place.
    QTest::newRow("old one set aside") << QStringList{"Entity.bak", "maintain/Entity"} << "maintain/Entity"
                                       << "Entity.bak";
    // A ".new" file on its own may be half a copy, so it is dropped and the present database
    // stays.
    QTest::newRow("import cut short") << QStringList{"Entity", "maintain/Entity.new"} << "Entity"
                                      << "no database";
    // With import.whole beside it, the ".new" file counts as complete, and the import is carried
    // through.
    QTest::newRow("import cut short at its end")
        << QStringList{"Entity", "maintain/Entity.new", "maintain/import.whole"} << "maintain/Entity.new"
        << "Entity";
    // An upgrade works on a copy, so a half-done one is thrown away while Entity is still the
    // untouched original.
    QTest::newRow("upgrade cut short") << QStringList{"Entity", "maintain/Entity.upgrade"} << "Entity"
                                       << "no database";
}

void DatabaseCheckTest::InterruptedStartGoesOn()
{
    QFETCH(QStringList, files);
    const CProgramFolder folder;
    for (const QString& file : files)
        folder.MakeEntity(file, file);
    // The second round shows that the first one settled everything: nothing is moved again, and
    // the backup is not overwritten.
    for (int i = 0; i < 2; ++i) {
        QCOMPARE(Start(), QString());
        QTEST(folder.Groups(), "group");
        QTEST(folder.Groups("Entity.bak"), "backup");
    }
}

void DatabaseCheckTest::ForeignJournalStaysOut()
{
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "old");
    folder.MakeEntity("maintain/Entity", "new");
    folder.CutPowerDuring("Entity", ManyGroups("Grouping"));
    // Makes sure the journal really holds pages to roll back; with an empty one the test would
    // pass without proving anything.
    QVERIFY(folder.Read("Entity-journal").size() > 1000);
    QFile::remove(folder.Path("Entity")); // as when the start was cut short after this step

    // SQLite plays a leftover journal back into whatever database bears its name. Here that would
    // write old pages into the imported file, which the group and the integrity check would show.
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("new"));
    QCOMPARE(folder.Query("Entity", "PRAGMA integrity_check"), QString("ok"));
}

void DatabaseCheckTest::PresentFile_data()
{
    QTest::addColumn<QByteArray>("content"); // null: the database below
    QTest::addColumn<int>("size"); // what is left of it
    QTest::addColumn<QStringList>("statements");
    QTest::addColumn<bool>("starts");
    // Both forms claim version 99. An added column does no harm, so the program starts with it,
    // but without GroupName the groups cannot be read and the start must fail.
    const QStringList newer{"ALTER TABLE Grouping ADD Colour", "PRAGMA user_version = 99"};
    const QStringList unreadable{"ALTER TABLE Grouping RENAME GroupName TO Title", "PRAGMA user_version = 99"};
    QTest::newRow("no database") << QByteArray(9000, 'x') << 9000 << QStringList() << false;
    QTest::newRow("cut off") << QByteArray() << 9000 << QStringList() << false;
    QTest::newRow("newer release") << QByteArray() << INT_MAX << newer << true;
    QTest::newRow("newer release, other columns") << QByteArray() << INT_MAX << unreadable << false;
}

void DatabaseCheckTest::PresentFile()
{
    QFETCH(QByteArray, content);
    QFETCH(int, size);
    QFETCH(QStringList, statements);
    QFETCH(bool, starts);
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "mine");
    folder.Run("Entity", statements);
    // left() returns everything when the size is larger than the content, so INT_MAX means uncut.
    const QByteArray before = (content.isNull() ? folder.Read("Entity") : content).left(size);
    folder.Write("Entity", before);

    const QString text = Start();
    QCOMPARE(text.isEmpty(), starts);
    QVERIFY(starts || text.contains("\"Entity\""));
    // Whether the start succeeds or not, a file of a newer release or one that cannot be read
    // stays byte for byte, and no backup is made of it.
    QVERIFY(folder.Read("Entity") == before);
    QVERIFY(!QFile::exists(folder.Path("Entity.bak")));
}

void DatabaseCheckTest::DamageInsideIsFound()
{
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "mine");
    folder.Damage("Entity", "Camera");
    const QByteArray before = folder.Read("Entity");
    QVERIFY(Start().contains(folder.Path("Entity")));
    // With no backup in the folder the message must not send the user to one; once Entity.bak
    // exists, it has to name it.
    QVERIFY(!Start().contains("Entity.bak"));
    folder.MakeEntity("Entity.bak", "older");
    QVERIFY(Start().contains(folder.Path("Entity.bak")));
    // Three failed starts have passed by now, and the damaged file is still unchanged for a
    // rescue.
    QVERIFY(folder.Read("Entity") == before);
}

void DatabaseCheckTest::DamagedLogKeepsNobodyOut_data()
{
    QTest::addColumn<int>("megabytes");
    QTest::newRow("small: read at the start") << 0;
    QTest::newRow("large: read once its use has met the damage") << 20;
}

void DatabaseCheckTest::DamagedLogKeepsNobodyOut()
{
    QFETCH(int, megabytes);
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    // The blob makes the file large: 20 << 20 is 20971520 bytes, while 0 << 20 adds an empty one.
    folder.Run("Local",
        {QString("INSERT INTO AlarmLog (LogType, OccurTime, Comment) VALUES (0, '', zeroblob(%1 << 20))")
                .arg(megabytes)});
    folder.Damage("Local", "SystemLog");
    const QByteArray before = folder.Read("Local");
    if (megabytes > 0) {
        // A large log is not read through at the start, so the damage goes unnoticed until the
        // query below meets it. The start after that knows where to look. m_warnings is passed by
        // reference and therefore read after Start() has set it.
        QCOMPARE(Start() + m_warnings, QString());
        QVERIFY(!sentrel::CBaseDBConn("Local").Execute("SELECT * FROM SystemLog"));
    }

    QCOMPARE(Start(), QString());
    // value(0) gives an empty name when nothing was set aside, and the comparison below then fails
    // instead of the access.
    const QString aside = QDir(folder.Path("")).entryList({"Local.damaged.*"}).value(0);
    QVERIFY(folder.Read(aside) == before);
    QVERIFY(m_warnings.contains(folder.Path(aside)));
    QCOMPARE(folder.Query("Local", "SELECT count(*) FROM SystemLog"), QString("0"));
    // The replacement is in order and the warning was told once, so a further start is silent.
    QCOMPARE(Start() + m_warnings, QString());
    QCOMPARE(folder.Maintained(), QStringList());
}

void DatabaseCheckTest::FilesAreTheOwnersAlone()
{
    const CProgramFolder folder;
    // Covers the kinds of files that lie about: databases, backups, a journal, a file set aside
    // from an earlier release and a refused import.
    const QStringList present{
        "Entity", "Entity.bak", "EncodeDevice", "EncodeDevice-journal", "NetSys.db.bak.17", "maintain/Entity.refused"};
    for (const QString& name : present) {
        folder.MakeEntity(name, "mine");
        // Opened to others beforehand, so that the check below proves that the start narrowed the
        // rights.
        QFile::setPermissions(folder.Path(name), QFile::ReadOwner | QFile::WriteOwner | QFile::ReadOther);
    }
    QCOMPARE(Start(), QString());
    // System and Local were not there before; the start made them and must give them the same
    // narrow rights.
    for (const QString& name : present + QStringList{"System", "Local"})
        QVERIFY2(folder.IsOwnersAlone(name), qPrintable(name));
}

void DatabaseCheckTest::OlderFormIsUpgraded()
{
    const CProgramFolder folder;
    // No version is set, so SQLite reports user_version 0, and the table lacks the ID that the
    // present form has. The columns also stand in another order, so the data has to come over by
    // name.
    folder.Run(
        "Entity", {"CREATE TABLE Grouping (Sequence, GroupName)", "INSERT INTO Grouping VALUES (3, 'old form')"});
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("old form"));
    QCOMPARE(folder.Query("Entity", "SELECT count(*) FROM Camera"), QString("0"));
    QCOMPARE(folder.Groups("Entity.bak"), QString("old form"));
    QCOMPARE(folder.Maintained(), QStringList());
}

void DatabaseCheckTest::RightsThatAnOlderFormHoldsTwiceComeOverOnce()
{
    const CProgramFolder folder;
    folder.Run("System",
        {"CREATE TABLE User (ID INTEGER PRIMARY KEY, Name, Password, Role)", "INSERT INTO User VALUES (2, '', '', 1)",
            "CREATE TABLE UserPermission (UserID, PermissionType, IParam, IParam2, SParam)",
            "INSERT INTO UserPermission VALUES (2, 1, 8, -1, ''), (2, 1, 7, -1, ''), (2, 1, 8, -1, '')"});
    QCOMPARE(Start(), QString());
    // The rows 8, 7, 8 come out as 7,8. Dropping an exact repetition loses nothing, so there is no
    // warning.
    QCOMPARE(folder.Query("System", "SELECT IParam FROM UserPermission"), QString("7,8"));
    QCOMPARE(m_warnings, QString());
}

// A developer adds a column or a table, and the version stays as it is.
void DatabaseCheckTest::GrownFormTakesTheDataOver()
{
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    folder.Run("System", {"INSERT INTO User (ID, Name, Password, Role) VALUES (1, 'bWU=', '', 0)"});
    // The benchmark file is the form that databases are compared with. As its version does not
    // change, the start has to notice the new column and table by comparing the forms themselves.
    folder.Run("maintain/System.benchmark",
        {"ALTER TABLE User ADD COLUMN Shift INTEGER NOT NULL DEFAULT 3", "CREATE TABLE Roster (ID INTEGER)"});
    QCOMPARE(Start(), QString());
    // The existing row is kept and gets the new column's default: the name followed by 3.
    QCOMPARE(folder.Query("System", "SELECT Name || Shift FROM User"), QString("bWU=3"));
    QCOMPARE(folder.Query("System", "SELECT count(*) FROM Roster"), QString("0"));
}

void DatabaseCheckTest::ImportedOlderFormLeavesTheBackup()
{
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "mine");
    folder.MakeEntity("maintain/Entity", "imported");
    folder.Run("maintain/Entity", {"PRAGMA user_version = 0"});
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("imported"));
    // Importing and upgrading both put a file aside as Entity.bak. When they meet in one start,
    // the user's former database must remain there, not the older form of the import.
    QCOMPARE(folder.Groups("Entity.bak"), QString("mine"));
}

void DatabaseCheckTest::ImportWaitsForAHeldDatabase()
{
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "mine");
    folder.MakeEntity("maintain/Entity", "imported");
    {
        Sqlite3DO::CDatabase other(folder.Path("Entity").toStdString());
        // The exclusive lock makes the database unreadable for others. Renaming it in this state
        // would part it from its journal, so the start has to give up before it moves anything.
        other.Execute("BEGIN EXCLUSIVE");
        other.Execute("UPDATE Grouping SET GroupName = 'half'");
        QVERIFY(Start().contains("Another program"));
        QVERIFY(!QFile::exists(folder.Path("Entity.bak")));
    }
    // Closing the connection released the lock and rolled back 'half', so the backup holds 'mine'
    // again.
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("imported"));
    QCOMPARE(folder.Groups("Entity.bak"), QString("mine"));
}

void DatabaseCheckTest::DamagedPartOfAnImportKeepsAllOfItOut()
{
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "mine");
    QCOMPARE(Start(), QString());
    folder.MakeEntity("maintain/Entity", "imported");
    // This second file of the import is damaged below, while the first is in order. Taking over
    // just the good one would mix groups and accounts of two sites.
    QFile::copy(folder.Path("System"), folder.Path("maintain/System"));
    folder.Damage("maintain/System", "User");

    QCOMPARE(Start(), QString());
    QVERIFY2(m_warnings.contains("\"System\""), qPrintable(m_warnings));
    QCOMPARE(folder.Groups(), QString("mine"));
    // The good part is kept under another name, so the next start neither tries the import again
    // nor repeats the warning.
    QCOMPARE(folder.Groups("maintain/Entity.refused"), QString("imported"));
    QCOMPARE(Start() + m_warnings, QString());
}

void DatabaseCheckTest::BadRowsOfAnOlderFormAreTold()
{
    const CProgramFolder folder;
    folder.Run("Entity", {"CREATE TABLE Grouping (ID, GroupName)", "INSERT INTO Grouping VALUES (1, 'a'), (1, 'b')"});
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("a"));
    // Two rows share ID 1. The first is kept; the warning gives the number of rows left out and,
    // in brackets, their ID and name. The backup still has both.
    QVERIFY2(m_warnings.contains("groups: 1 (1 b)"), qPrintable(m_warnings));
    QCOMPARE(folder.Groups("Entity.bak"), QString("a,b"));
}

// "Entity" is taken away, as the message about damage advises, and the accounts stay.
void DatabaseCheckTest::NewCameraInheritsNothing()
{
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    // Rights and pictures still mention cameras that are gone. The highest number in use is 19,
    // from the picture, so the new camera must get 20. The 99 belongs to a right of another type
    // and does not count, nor does 4294967295, after which no usable number would be left.
    folder.Run("System",
        {"INSERT INTO UserPermission VALUES (2, 1, 17, -1, ''), (2, 300, 99, -1, ''), (2, 1, 4294967295, -1, '')"});
    folder.Run("Local", {"INSERT INTO PictureFile (CameraID, FileName, FilePath, OccurTime) VALUES (19, '', '', '')"});
    QFile::remove(folder.Path("Entity"));
    QCOMPARE(Start(), QString());
    folder.Run("Entity",
        {"INSERT INTO Camera (CameraName, GroupID, Sequence, PID, ChannelID) VALUES ('Porch', 1, 0, 'Fennick', 1)"});
    QCOMPARE(folder.Query("Entity", "SELECT ID FROM Camera"), QString("20"));
}

void DatabaseCheckTest::ClipsAreListedAfterATooLargeNumber()
{
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    const QString columns = "(ID, CameraID, FileName, FilePath, OccurTime, BeginTime, EndTime)";
    // SQLite gives a new row the highest ID plus one, here 4294967296, which no longer fits into
    // 32 bits. The result 2 shows that the large number no longer counts after the start.
    folder.Run("Local", {"INSERT INTO VideoFile " + columns + " VALUES (4294967295, 1, '', '', '', '', '')"});
    QCOMPARE(Start(), QString());
    folder.Run("Local", {"INSERT INTO VideoFile " + columns + " VALUES (NULL, 1, '', '', '', '', '')"});
    QCOMPARE(folder.Query("Local", "SELECT max(ID) FROM VideoFile"), QString("2"));
}

void DatabaseCheckTest::EarlierReleaseIsCarriedOverOnce()
{
    const CProgramFolder folder;
    MakeNetSys(folder);
    // Leaves an unfinished transaction beside the old file. It has to be rolled back before the
    // conversion, or 'lost' groups would join 'earlier'.
    folder.CutPowerDuring("NetSys.db", ManyGroups("Entity_Grouping"));
    // What a start leaves that was cut short between two conversions.
    folder.MakeEntity("maintain/Entity", "half done");
    folder.Write("maintain/System.upgrade", "half done");
    folder.Write("maintain/NetSys.db", "half done");

    QCOMPARE(Start(), QString());
    QCOMPARE(m_warnings, QString()); // that the file holds no logs is no loss
    QCOMPARE(folder.Groups(), QString("earlier"));
    QCOMPARE(folder.Query("System", "SELECT Name FROM User"), QString("YQ=="));
    // 11 templates for each of 12 categories make 132, although the old file brought none.
    QCOMPARE(folder.Query("System", "SELECT count(*) FROM PlanTemplate"), QString("132"));
    QCOMPARE(folder.Query("DecodeDevice", "SELECT DeviceName FROM Device"), QString("decoder"));
    QCOMPARE(folder.Maintained(), QStringList());
    QVERIFY(!QFile::exists(folder.Path("NetSys.db")));
    QCOMPARE(QDir(folder.Path("")).entryList({"NetSys.db.bak.*"}).size(), 1);

    // The old file was put aside, so a second start has nothing to convert and cannot undo later
    // changes.
    folder.Run("Entity", {"UPDATE Grouping SET GroupName = 'changed since'"});
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("changed since"));
}

void DatabaseCheckTest::EarlierFolderThatCannotBeMadeIsReplacedAndTold()
{
    const CProgramFolder folder;
    MakeNetSys(folder);
    folder.Run("NetSys.db",
        {"CREATE TABLE System_System (EnableAutoLogin, VideoSavedPath, PictureSavedPath)",
            "INSERT INTO System_System VALUES (1, '" + folder.Path("clips/") + "', 'D:/pictures/')"});
    // The clips folder exists but does not answer. Its path must be kept and the start must not
    // wait for it, whereas 'D:/pictures/' gives way to the default, and the warning names both.
    const fixtures::CAwayFolder share(folder.Path("clips").toStdString(), fixtures::CAwayFolder::Hangs);
    QCOMPARE(Start(), QString());
    const QString own = QString::fromStdString(sentrel::GetDefaultSavedPath("capture"));
    QCOMPARE(folder.Query("System", "SELECT PictureSavedPath FROM System"), own);
    QCOMPARE(folder.Query("System", "SELECT VideoSavedPath FROM System"), folder.Path("clips/"));
    QCOMPARE(folder.Query("System", "SELECT EnableAutoLogin FROM System"), QString("1")); // it is the same computer
    QVERIFY2(m_warnings.contains("D:/pictures/") && m_warnings.contains(own), qPrintable(m_warnings));
}

void DatabaseCheckTest::FailedConversionKeepsTheUsersDatabase()
{
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    folder.Run("System", {"INSERT INTO User (ID, Name, Password, Role) VALUES (1, 'bWU=', '', 0)"});
    MakeNetSys(folder);
    // An account without a password cannot be converted. System already exists with an account of
    // its own, so the start goes on with that one and reports the loss, while the groups come over
    // as usual.
    folder.Run("NetSys.db", {"UPDATE System_User SET Password = NULL"});

    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("earlier"));
    QCOMPARE(folder.Query("System", "SELECT Name FROM User"), QString("bWU="));
    QVERIFY2(m_warnings.contains("accounts") && !m_warnings.contains("groups"), qPrintable(m_warnings));
    // The old file is put aside in spite of the failure, and the warning must say where, as the
    // accounts are still in it.
    QVERIFY(m_warnings.contains(folder.Path(QDir(folder.Path("")).entryList({"NetSys.db.bak.*"}).at(0))));

    folder.Run("Entity", {"UPDATE Grouping SET GroupName = 'changed since'"});
    QCOMPARE(Start() + m_warnings, QString());
    QCOMPARE(folder.Groups(), QString("changed since"));
}

void DatabaseCheckTest::DamagedEarlierLogKeepsNobodyOut_data()
{
    QTest::addColumn<QString>("version");
    QTest::newRow("last release") << "1.0.4.0";
    QTest::newRow("the one before") << "1.0.3.0";
}

void DatabaseCheckTest::DamagedEarlierLogKeepsNobodyOut()
{
    QFETCH(QString, version);
    const CProgramFolder folder;
    MakeNetSys(folder, version);
    folder.Run("NetSys.db", {"CREATE TABLE Local_SystemLog (ID, LogType, OccurTime)"});
    // The log table has no rows but is unreadable, so its conversion fails. Logs may be lost with
    // a warning; accounts and groups must still arrive.
    folder.Damage("NetSys.db", "Local_SystemLog");
    QCOMPARE(Start(), QString());
    QVERIFY2(m_warnings.contains("logs") && !m_warnings.contains("accounts"), qPrintable(m_warnings));
    QCOMPARE(folder.Groups(), QString("earlier"));
    QCOMPARE(folder.Query("System", "SELECT Name FROM User"), QString("YQ=="));
}

// Left in its place, it could come in at a later start, over the decoders that were added meanwhile.
void DatabaseCheckTest::FailedResourceFileIsToldAndPutAside()
{
    const CProgramFolder folder;
    folder.Run("ResourceSys.db",
        {"CREATE TABLE Version (Version)", "INSERT INTO Version VALUES ('1.0.4.0')",
            "CREATE TABLE DecodeDevice_Device (ID, DeviceName, Category)",
            "INSERT INTO DecodeDevice_Device VALUES (1, 'a', 1), (2, 'b', 1)"});
    folder.Damage("ResourceSys.db", "DecodeDevice_Device");
    QCOMPARE(Start(), QString());
    QVERIFY(!QFile::exists(folder.Path("ResourceSys.db")));
    // The end of the backup's name varies, so the beginning is compared.
    QVERIFY(m_warnings.contains("decoding devices") && m_warnings.contains(folder.Path("ResourceSys.db.bak.")));
    QCOMPARE(folder.Maintained(), QStringList());
}

void DatabaseCheckTest::SiteOfYearsComesOverWhole_data()
{
    QTest::addColumn<bool>("hasRoom");
    QTest::newRow("with room") << true;
    QTest::newRow("on a disk that is too small at each step") << false;
}

void DatabaseCheckTest::SiteOfYearsComesOverWhole()
{
    QFETCH(bool, hasRoom);
    const CProgramFolder folder;
    MakeOldSite(folder);
    int failures = 0;
    // Gives the start 0, 300000, 600000 bytes and so on until it succeeds. Each attempt goes on
    // from what the failed one before it left, so a cut at any of these points must neither lose
    // rows nor double them. With room, the loop is skipped.
    for (qint64 room = 0; !hasRoom; room += 300'000) {
        const fixtures::CFullDisk fullDisk(room);
        const QString text = Start();
        if (text.isEmpty())
            break;
        QVERIFY2(text.contains("The disk is full."), qPrintable(text));
        ++failures;
    }
    // At least six failures are needed, the sixth with 1500000 bytes, or the disk was not full at
    // enough different steps.
    QVERIFY(hasRoom || failures > 5);
    if (hasRoom)
        QCOMPARE(Start(), QString());

    QCOMPARE(folder.Query("Entity", "SELECT count(*) FROM Grouping"), QString("300"));
    QCOMPARE(folder.Query("Entity", "SELECT count(*) FROM Camera"), QString("736"));
    QCOMPARE(folder.Query("System", "SELECT count(*) FROM User"), QString("50"));
    // Each of the 50 accounts has a right for each of the 736 cameras, 36800 rows in all.
    QCOMPARE(folder.Query("System", "SELECT count(*) FROM UserPermission"), QString::number(50 * 736));
    QCOMPARE(folder.Query("Local", "SELECT count(*) FROM SystemLog"), QString("2000"));
    QCOMPARE(folder.Query("EncodeDevice", "SELECT count(*) FROM Device"), QString("200"));
    QCOMPARE(folder.Query("EncodeDevice", "SELECT count(*) FROM Element"), QString("800"));
    // Number and name are joined on both sides, so a camera passes when its channel number still
    // leads to the element of the same name. Counts alone would not show mixed-up references.
    const QStringList channels = folder.Query("EncodeDevice", "SELECT ID || ElementName FROM Element").split(',');
    for (const QString& camera : folder.Query("Entity", "SELECT ChannelID || CameraName FROM Camera").split(','))
        QVERIFY2(channels.contains(camera), qPrintable(camera));
    // A number that was once given away is not used again, even when its device is gone, since
    // other tables could still refer to it.
    folder.Run("EncodeDevice", {"INSERT INTO Device (Category, DeviceName) VALUES (0, 'new')"});
    QCOMPARE(folder.Query("EncodeDevice", "SELECT max(ID) FROM Device"), QString("202")); // 201 was deleted
    // The old site has a few rows that cannot come over. The warning must give their count and ID
    // by table: "groups: 1 (7 Twice)" is one group, with ID 7.
    for (const char* bad : {"groups: 1 (7 Twice)", "cameras: 1 (900)", "devices: 1 (12 Twice)", "accounts: 1 (3 abc)",
             "outputs of devices: 1 (12)", "rights of accounts: 1", "SystemLog: 1 (5000)", "NetSys.db.bak."})
        QVERIFY2(m_warnings.contains(bad), qPrintable(m_warnings));
    QCOMPARE(folder.Maintained(), QStringList());
}

void DatabaseCheckTest::NobodyRegistersOverAnOldSite()
{
    const CProgramFolder folder;
    MakeNetSys(folder);
    folder.Run("NetSys.db", {"UPDATE System_User SET Password = NULL"});
    for (int i = 0; i < 2; ++i) {
        // Here no System database exists to fall back on, unlike in
        // FailedConversionKeepsTheUsersDatabase(). Starting with an empty one would let the next
        // person set up the first account, so the start fails. The second round proves that the
        // first left nothing behind that lets the program in.
        const QString text = Start();
        QVERIFY2(text.contains("accounts") && text.contains(folder.Path("NetSys.db")), qPrintable(text));
        QVERIFY(!QFile::exists(folder.Path("System")));
        QCOMPARE(folder.Maintained(), QStringList());
    }
    // The old file stayed in its place, so once its row is mended the same conversion succeeds.
    folder.Run("NetSys.db", {"UPDATE System_User SET Password = 'YQ=='"});
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Query("System", "SELECT Name FROM User"), QString("YQ=="));
}

// Another program looks into the file, and the old one must not be put aside unread.
void DatabaseCheckTest::HeldEarlierFileIsTriedAgain()
{
    const CProgramFolder folder;
    MakeNetSys(folder);
    {
        Sqlite3DO::CDatabase other(folder.Path("NetSys.db").toStdString());
        other.Execute("BEGIN EXCLUSIVE");
        QVERIFY(Start().contains("Another program"));
    }
    // The lock is gone with the connection, and the file was neither moved nor changed by the
    // failed start.
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("earlier"));
}

void DatabaseCheckTest::UnusableEarlierFile_data()
{
    QTest::addColumn<QString>("missing");
    QTest::addColumn<QByteArray>("content");
    // An empty array is not null, so this row really writes an empty file; the rows with a null
    // array keep the file from MakeNetSys().
    QTest::newRow("empty") << "" << QByteArray("");
    QTest::newRow("no database") << "" << QByteArray(5000, 'x');
    QTest::newRow("no reference copy") << "maintain/NetSys.db.benchmark" << QByteArray();
    // The failure comes late here, when other targets have already been converted. None of them
    // may be put in place before all are ready.
    QTest::newRow("no reference copy of the last target") << "maintain/MainView.benchmark" << QByteArray();
}

void DatabaseCheckTest::UnusableEarlierFile()
{
    QFETCH(QString, missing);
    QFETCH(QByteArray, content);
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "mine");
    MakeNetSys(folder);
    if (!content.isNull())
        folder.Write("NetSys.db", content);
    if (!missing.isEmpty())
        QFile::remove(folder.Path(missing));

    QVERIFY(!Start().isEmpty());
    // The user's group and the old file are both still there, so nothing is lost and a later start
    // can try again.
    QCOMPARE(folder.Groups(), QString("mine"));
    QCOMPARE(folder.Maintained(), QStringList());
    QVERIFY(QFile::exists(folder.Path("NetSys.db")));
}

SENTREL_TEST_MAIN(DatabaseCheckTest)
#include "DatabaseCheckTest.moc"
