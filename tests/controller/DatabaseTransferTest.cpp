/*
 * Takes databases through export, import and check against throwaway program folders, and compares
 * what comes out with what went in. The usual path is to fill a folder, call Start() so that the
 * databases exist, pack an archive with Export() or Zip(), change the live data, then Import() and
 * Start() again. An import only lays its files ready in the folder "maintain"; the next Start()
 * puts them in place, so a test that wants to see imported data has to restart first. The helpers
 * report by text, where an empty string is success. Later tests also follow the numbers of
 * accounts and cameras in the logs, which have to change with the imported databases.
 */
#include "fixtures/FullDisk.h"
#include "fixtures/TestMain.h"

#include "controller/DBOperation/DBCheckImpl.h"
#include "controller/DBOperation/DBExportImpl.h"
#include "controller/DBOperation/DBImportImpl.h"
#include "controller/plugin/PluginManager.h"
#include "logical/Local/FileNotes.h"
#include "logical/System/DatabaseSession/SystemSession.h"
#include "platform/common/Refuse.h"
#include "platform/migrale/ZipAndUnzip.h"
#include "platform/modexa/UnreadWarnings.h"
#include "ProgramFolder.h"

#include <QThread>

#include <thread>

class DatabaseTransferTest : public QObject {
    Q_OBJECT

private slots:
    void ExportImportsIntoAnEmptyClient();
    void FailedExportLeavesTheOldArchive();
    void UnusableFileIsRefused_data();
    void UnusableFileIsRefused();
    void FailedImportLeavesNothingBehind();
    void ImportAfterAKilledOneIsWhole();
    void DamagedDatabaseGoesNeitherInNorOut_data();
    void DamagedDatabaseGoesNeitherInNorOut();
    void EarlierReleaseIsImported();
    void SecondArchiveReplacesTheFirst();
    void FolderThatCannotBeMadeIsReplacedAndTold();
    void SoundThatIsNotHereIsReplacedAndTold();
    void LogsAndSavedFilesFollowTheirOwners_data();
    void LogsAndSavedFilesFollowTheirOwners();
    void ImportThatIsTakenBackLosesNothing();
    void DamagedLogsKeepNoImportOut();
    void NobodyIsSignedInByAnImport();
    void HalfAnEarlierReleaseIsRefused();
    void DatabaseOfAPluginThatDoesNotStartIsKnown();
    void DatabaseThatAPluginMakesLaterIsKnown();
    void BackupOfASmallerFormIsImported();
    void FullDiskIsToldAndChangesNothing();

private:
    // Turns the result code into text, so that a test can compare with an empty string and, on
    // failure, see the message in the output. A failure therefore needs a message to be noticed.
    static QString Run(Modexa::CDBBaseOperation& operation)
    {
        return operation.Exec() == 0 ? QString() : operation.GetLastErrorMsg();
    }

    // The databases are checked before the plug-ins are loaded, which then check their own.
    static QString Start()
    {
        // Plays a restart of the client. The plug-ins of the previous start are released first,
        // since imported files take the place of their databases too. Only the text of the check
        // is returned: a plug-in that fails to load doesn't show in it.
        auto* plugins = Rivet::CSingleton<sentrel::CPluginManager>::Instance();
        plugins->ReleasePlugins();
        Modexa::CDBCheckOperation check(new sentrel::CDBCheckImpl);
        const QString text = Run(check);
        plugins->LoadPlugins({});
        return text;
    }

    static QString Export(const QString& path)
    {
        Modexa::CDBExportOperation operation(new sentrel::CDBExportImpl);
        operation.SetExportedFile(path);
        return Run(operation);
    }

    static QString Import(const QString& path)
    {
        Modexa::CDBImportOperation operation(new sentrel::CDBImportImpl);
        operation.SetImportedFile(path);
        return Run(operation);
    }

    // Packs the files as they are, without the checks of an export, so damaged databases can get
    // into an archive too. The result is a.zip in the program folder; a test that needs two
    // archives has to rename the first.
    static void Zip(const CProgramFolder& folder, const QStringList& names)
    {
        std::vector<std::string> files;
        for (const QString& name : names)
            files.push_back(folder.Path(name).toStdString());
        QCOMPARE(Migrale::CZipAndUnzip().CompressFromFilesToZip(folder.Path("a.zip").toStdString(), files, -1, ""), 1);
    }

    // Replaces all accounts, so that the numbers in a test are exactly those in its list.
    static void SetAccounts(const CProgramFolder& folder, const QString& values)
    {
        folder.Run("System", {"DELETE FROM User", "INSERT INTO User (ID, Name, Password, Role) VALUES " + values});
    }

    // Takes pairs of number and name, such as (1, 'Gate'). The number becomes both ID and
    // ChannelID; column1 and column2 are the names SQLite gives to the columns of a bare VALUES
    // list.
    static void SetCameras(const CProgramFolder& folder, const QString& values)
    {
        folder.Run("Entity",
            {"DELETE FROM Camera",
                "INSERT INTO Camera (ID, ChannelID, CameraName, GroupID, Sequence, PID) SELECT column1, column1,"
                " column2, 1, 0, 'Fennick' FROM (VALUES "
                    + values + ')'});
    }

    // Every row of every table, as text.
    static QString Dump(const CProgramFolder& folder, const QString& database)
    {
        // Tables are sorted by name, so two databases with the same content give the same text
        // even if their tables were created in a different order. Splitting at commas requires
        // table names without one.
        QString dump;
        for (const QString& table :
            folder.Query(database, "SELECT name FROM sqlite_master WHERE type = 'table' ORDER BY name").split(',')) {
            // Builds one expression per table, such as quote("ID") || quote("GroupName") ||
            // quote("Sequence"), which makes 3'Büro'0 of the row (3, 'Büro', 0). Without quote() a
            // single NULL would turn the whole row into NULL, and the number 1 would look like the
            // text '1'.
            const QString columns = folder.Query(database,
                "SELECT group_concat('quote(\"' || name || '\")', ' || ') FROM pragma_table_info('" + table + "')");
            dump += table + ": " + folder.Query(database, "SELECT " + columns + " FROM \"" + table + '"') + '\n';
        }
        return dump;
    }
};

void DatabaseTransferTest::ExportImportsIntoAnEmptyClient()
{
    // The archive lies outside both program folders, because the exporting one is gone before the
    // import begins.
    const QTemporaryDir elsewhere;
    // Umlaut, dash and spaces in the name make sure that a path beyond ASCII survives all the way
    // to the zip library and back.
    const QString archive = elsewhere.filePath(QString::fromUtf8("Sicherung – Büro.zip"));
    const QStringList databases{"DecodeDevice", "EncodeDevice", "Entity", "System"};
    QStringList exported;
    {
        // The block ends the life of this folder before the importing client gets its own.
        const CProgramFolder site;
        QCOMPARE(Start(), QString());
        site.Run("Entity",
            {"INSERT INTO Grouping VALUES (3, 'Büro', 0), (5, 'it''s', 1)",
                "INSERT INTO Camera (CameraName, GroupID, Sequence, PID, ChannelID) VALUES ('Gate', 5, 0, 'Fennick', "
                "9)",
                "INSERT INTO SMS (ServerName, Address, Port) VALUES ('Stream', '10.0.0.9', 554)"});
        site.Run("System",
            {"INSERT INTO User (ID, Name, Password, Role) VALUES (1, 'YQ==', 'YQ==', 0)",
                "INSERT INTO UserPermission VALUES (1, 3, 1, -1, '')",
                "UPDATE PlanTemplate SET TemplateName = 'Night' WHERE ID = 7"});
        site.Write("Setup.xml",
            R"(<Setup Version="1.0.0.0"><Language><Value>19</Value></Language><Skin><Value>Other</Value></Skin></Setup>)");
        site.Run("EncodeDevice", {"INSERT INTO Device (DeviceName, Category) VALUES ('Recorder', 0)"});
        site.Run("DecodeDevice", {"INSERT INTO Device (DeviceName, Category) VALUES ('Decoder', 1)"});
        for (const QString& database : databases)
            exported.append(Dump(site, database));

        // The client goes on writing while its databases are copied.
        Sqlite3DO::CDatabase writer(site.Path("Entity").toStdString());
        // IMMEDIATE takes the write lock at once, so the export meets a writer in the middle of a
        // transaction. The dumps were made before, and group 8 is not in them: if the copy
        // contained the uncommitted row, the comparison after the import would fail.
        writer.Execute("BEGIN IMMEDIATE");
        writer.Execute("INSERT INTO Grouping VALUES (8, 'not committed', 2)");
        QCOMPARE(Export(archive), QString());
        QVERIFY(site.IsOwnersAlone(archive));
        // Nothing but the archive may remain beside it, such as a half-written temporary file.
        QCOMPARE(QDir(elsewhere.path()).entryList(QDir::AllEntries | QDir::NoDotAndDotDot).size(), 1);
    }
    const CProgramFolder client;
    QCOMPARE(Start(), QString());
    // Both sides have a Language, and only this client has a WebPort. The merged settings take the
    // archive's 19 for the first, keep 81 for the second and leave out the archive's Skin.
    client.Write("Setup.xml",
        R"(<Setup Version="1.0.0.0"><Language><Value>0</Value></Language><WebPort><Value>81</Value></WebPort></Setup>)");

    QVERIFY(QDir(client.Path(".")).mkdir("ChannelCapture"));
    const QString thumbnail = "ChannelCapture/Fennick_1_20260101000000000.jpg"; // of this client's first camera
    // The picture is named after a camera of the database that is about to be replaced. It has to
    // outlast the import, while that camera is still in use, and go at the restart, when its
    // number may mean another camera.
    client.Write(thumbnail, "picture");

    QCOMPARE(Import(archive), QString());
    QCOMPARE(client.Groups(), QString()); // the open database is not touched
    QVERIFY(QFile::exists(client.Path(thumbnail)));
    QCOMPARE(Start(), QString());
    QVERIFY(!QFile::exists(client.Path(thumbnail)));
    for (qsizetype i = 0; i < databases.size(); ++i)
        QCOMPARE(Dump(client, databases[i]), exported[i]);
    // The replaced database is kept beside the new one.
    QVERIFY(QFile::exists(client.Path("Entity.bak")));
    QCOMPARE(client.Maintained(), QStringList{"Setup.xml"}); // for the upgrade of the settings
    const QByteArray settings = client.Read("maintain/Setup.xml");
    QVERIFY(settings.contains("<Value>19</Value>"));
    QVERIFY(settings.contains("<Value>81</Value>"));
    QVERIFY(!settings.contains("Skin"));
}

// An archive that already exists must come through a failed export byte for byte, so the new one
// may only take its place once it is complete.
void DatabaseTransferTest::FailedExportLeavesTheOldArchive()
{
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    folder.Write("a.zip", "the old archive");
    // Plain bytes without the header of a SQLite file; the message has to name the database that
    // is at fault.
    folder.Write("System", QByteArray(9000, 'x'));
    QVERIFY(Export(folder.Path("a.zip")).contains("\"System\""));
    QCOMPARE(folder.Read("a.zip"), QByteArray("the old archive"));
    QVERIFY(!Export(folder.Path("no such folder/a.zip")).isEmpty());
}

// Each row is a file that must be turned away with a message, whatever kind its name promises. A
// row without content and statements stands for a file that doesn't exist.
void DatabaseTransferTest::UnusableFileIsRefused_data()
{
    QTest::addColumn<QString>("name");
    QTest::addColumn<QByteArray>("content"); // null: the database below, or none
    QTest::addColumn<QStringList>("statements");
    const QByteArray garbage(9000, 'x');
    // A version number above the client's own together with a renamed column: rows from such a
    // file can't be matched to the columns known here.
    const QStringList newer{"ALTER TABLE Grouping RENAME GroupName TO Title", "PRAGMA user_version = 99"};
    QTest::newRow("missing archive") << "a.zip" << QByteArray() << QStringList();
    // QByteArray("") is empty but not null, so a file of zero bytes is written; QByteArray() would
    // write none.
    QTest::newRow("empty archive") << "a.zip" << QByteArray("") << QStringList();
    QTest::newRow("damaged archive") << "a.zip" << garbage << QStringList();
    QTest::newRow("missing database") << "other.db" << QByteArray() << QStringList();
    QTest::newRow("empty database") << "My Entity" << QByteArray("") << QStringList();
    QTest::newRow("no database") << "My Entity" << garbage << QStringList();
    QTest::newRow("another program's") << "places.db" << QByteArray() << QStringList{"CREATE TABLE moz_places (ID)"};
    // A table called Version is not enough to pass for one of the client's databases.
    QTest::newRow("another program's, with a version")
        << "places.db" << QByteArray()
        << QStringList{"CREATE TABLE Version (ID)", "INSERT INTO Version VALUES ('9.0.0.0')"};
    QTest::newRow("newer release, other columns") << "My Entity" << QByteArray() << newer;
    QTest::newRow("no settings") << "Setup.xml" << QByteArray("<html><body/></html>") << QStringList();
    QTest::newRow("cut-off settings") << "Setup.xml" << QByteArray("<Setup Version='1'><Language><Va") << QStringList();
    QTest::newRow("Access") << "NetSys.mdb" << garbage << QStringList();
    QTest::newRow("logs") << "Local" << QByteArray("x") << QStringList();
}

void DatabaseTransferTest::UnusableFileIsRefused()
{
    QFETCH(QString, name);
    QFETCH(QByteArray, content);
    QFETCH(QStringList, statements);
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "mine");
    QCOMPARE(Start(), QString());
    const QTemporaryDir elsewhere;
    const QString path = elsewhere.filePath(name);
    // The order of these three steps matters. A name ending in "Entity" first gets a valid
    // database, then content may overwrite it, then statements may alter it. "empty database" thus
    // ends with zero bytes, and "newer release" with a real database of version 99.
    if (name.endsWith("Entity"))
        folder.MakeEntity(path, "theirs");
    if (!content.isNull())
        folder.Write(path, content);
    if (!statements.isEmpty())
        folder.Run(path, statements);

    QVERIFY(!Import(path).isEmpty());
    // Nothing may be laid ready, or the next start would install it. The restart below proves the
    // same from the outside: the client still has its own group.
    QCOMPARE(folder.Maintained(), QStringList());
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("mine"));
}

// The archive holds one good database and one bad one. The good one must not go in alone, since
// the two belong together.
void DatabaseTransferTest::FailedImportLeavesNothingBehind()
{
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "theirs");
    folder.Write("System", "no database");
    Zip(folder, {"Entity", "System"});
    folder.MakeEntity("Entity", "mine");
    // The text file was only meant for the archive. Without it, Start() makes a proper System
    // database instead of stopping at a damaged one.
    QFile::remove(folder.Path("System"));
    QCOMPARE(Start(), QString());

    QVERIFY(Import(folder.Path("a.zip")).contains("\"System\""));
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("mine"));
}

// Whose journal belongs to a file that is no more.
void DatabaseTransferTest::ImportAfterAKilledOneIsWhole()
{
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    // The draft an import works on. A copy that was cut off leaves it here together with its
    // rollback journal.
    const QString draft = "maintain/System.new";
    QVERIFY(QFile::copy(folder.Path("System"), folder.Path(draft)));
    // Three thousand rows touch many pages, so the journal has a good deal to restore. SQLite
    // would play it back into whatever file next bears that name, mixing old pages into the new
    // draft, unless the import clears both away.
    folder.CutPowerDuring(draft,
        "WITH RECURSIVE n(x) AS (SELECT 1 UNION ALL SELECT x + 1 FROM n WHERE x < 3000)"
        " INSERT INTO PlanTemplate (TemplateNo, TemplateName, Category) SELECT x, 'lost ' || x, 1 FROM n");
    // VACUUM rebuilds the file, so its pages differ from those in the leftover journal and any
    // mixing shows in the dump.
    folder.Run("System", {"DELETE FROM PlanTemplate", "VACUUM"});
    const QString exported = Dump(folder, "System");
    Zip(folder, {"System"});
    QCOMPARE(Import(folder.Path("a.zip")), QString());
    QCOMPARE(Start(), QString());
    QCOMPARE(Dump(folder, "System"), exported);
}

// One database of the client itself and one of a plug-in, as both kinds have to be checked in both
// directions.
void DatabaseTransferTest::DamagedDatabaseGoesNeitherInNorOut_data()
{
    QTest::addColumn<QString>("database");
    QTest::addColumn<QString>("table");
    QTest::newRow("the client's") << "System"
                                  << "User";
    QTest::newRow("a plug-in's") << "EncodeDevice"
                                 << "Device";
}

void DatabaseTransferTest::DamagedDatabaseGoesNeitherInNorOut()
{
    QFETCH(QString, database);
    QFETCH(QString, table);
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    folder.Damage(database, table);
    // Entity is sound, yet nothing of the archive may be laid ready when its companion is damaged.
    Zip(folder, {"Entity", database});
    QVERIFY(Import(folder.Path("a.zip")).contains('"' + database + '"'));
    QCOMPARE(folder.Maintained(), QStringList());
    QVERIFY(Export(folder.Path("b.zip")).contains('"' + database + '"'));
}

void DatabaseTransferTest::HalfAnEarlierReleaseIsRefused()
{
    // In a file of the earlier release the prefix of a table tells the database it belongs to. The
    // groups here could be taken over, but the account has no password, so the whole file is
    // refused and the message says which part was at fault.
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    folder.Run("old.db",
        {"CREATE TABLE Entity_Grouping (ID, GroupName, Sequence)",
            "CREATE TABLE System_User (ID, Name, Password, Role)",
            "INSERT INTO System_User VALUES (1, 'YQ==', NULL, 0)"});
    QVERIFY(Import(folder.Path("old.db")).contains("accounts"));
    QCOMPARE(folder.Maintained(), QStringList());
}

// Its last good copy would be overwritten by an archive without it.
void DatabaseTransferTest::DatabaseOfAPluginThatDoesNotStartIsKnown()
{
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    folder.Run("EncodeDevice", {"INSERT INTO Device (DeviceName, Category) VALUES ('Recorder', 0)"});
    QCOMPARE(Export(folder.Path("good.zip")), QString());
    folder.Damage("EncodeDevice", "Device");
    // The client's own databases are fine, so the start succeeds; only the plug-in stays away, as
    // the next line confirms.
    QCOMPARE(Start(), QString());
    QVERIFY(Rivet::CSingleton<sentrel::CPluginManager>::Instance()->GetManagerPlugins().empty());

    // The database has to be named although no plug-in is there to answer for it. Otherwise the
    // export would succeed without it and look complete.
    QVERIFY(Export(folder.Path("bad.zip")).contains("\"EncodeDevice\""));
    QVERIFY(!QFile::exists(folder.Path("bad.zip")));
    // An import must also work while the plug-in is missing, as it is the way to get the damaged
    // database replaced.
    QCOMPARE(Import(folder.Path("good.zip")), QString());
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Query("EncodeDevice", "SELECT DeviceName FROM Device"), QString("Recorder"));
}

void DatabaseTransferTest::DatabaseThatAPluginMakesLaterIsKnown()
{
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    std::vector<std::string> names;
    Rivet::CSingleton<sentrel::CPluginManager>::Instance()->GetPluginDatabaseNames(names);
    // Atlas is listed before its file exists. An export must pass over the missing file instead of
    // failing on it.
    QCOMPARE(names, (std::vector<std::string>{"Atlas", "DecodeDevice", "EncodeDevice"}));
    QVERIFY(!QFile::exists(folder.Path("Atlas")));
    QCOMPARE(Export(folder.Path("a.zip")), QString());

    // It is imported on the GUI thread, wherever the import runs.
    folder.Write("Atlas", "a map");
    // Counts as a database of the EncodeDevice plug-in despite the prefix, and is refused for its
    // content.
    folder.Write("sub_EncodeDevice", "no database");
    // Leaves an earlier error behind on purpose. The import has to report "is damaged" from its
    // own findings and not pick up the full disk.
    sentrel::Refuse(sentrel::ErrorNo::DiskFull); // which has nothing to do with the import
    // A failed QCOMPARE in here only leaves the lambda, but the test is still marked as failed.
    const std::unique_ptr<QThread> thread(QThread::create([&] {
        QCOMPARE(Import(folder.Path("Atlas")), QString());
        QVERIFY(Import(folder.Path("sub_EncodeDevice")).contains("is damaged"));
    }));
    thread->start();
    // Keeps the event loop of the main thread running while it waits. A plain wait() would block
    // the very thread that has to do part of the import, and neither would get on.
    QTRY_VERIFY(thread->isFinished());
}

// Backups of this release, in a later one that has a table more.
void DatabaseTransferTest::BackupOfASmallerFormIsImported()
{
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "saved");
    QCOMPARE(Start(), QString());
    QCOMPARE(Export(folder.Path("a.zip")), QString());
    // The benchmark file sets the form that the databases are brought to, so altering it plays the
    // later release. The new column has a default, which rows from the backup receive: 'saved' and
    // 7 give the expected "saved7".
    folder.Run("maintain/Entity.benchmark",
        {"CREATE TABLE Lift (ID INTEGER)", "ALTER TABLE Grouping ADD COLUMN Colour INTEGER NOT NULL DEFAULT 7"});
    // Tells the live row from the one in the archive, so the result can only come from the import.
    folder.Run("Entity", {"UPDATE Grouping SET GroupName = 'changed since'"});
    QCOMPARE(Import(folder.Path("a.zip")), QString());
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Query("Entity", "SELECT GroupName || Colour FROM Grouping"), QString("saved7"));
}

void DatabaseTransferTest::FullDiskIsToldAndChangesNothing()
{
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "saved");
    QCOMPARE(Start(), QString());
    QCOMPARE(Export(folder.Path("a.zip")), QString());
    folder.Write("b.zip", "the old archive");
    folder.Run("Entity", {"UPDATE Grouping SET GroupName = 'changed since'"});
    // Each step of both, and of the upgrade at the restart.
    folder.Run("maintain/Entity.benchmark", {"PRAGMA user_version = 50"});
    // A version different from that of the databases makes the restart upgrade both, which needs
    // room on the disk as well.
    folder.Run("maintain/System.benchmark", {"PRAGMA user_version = 50"});
    // Repeats the work with 0, 200,000, 400,000 and so on of room until it succeeds, and returns
    // how often it failed. If 600,000 is the first that suffices, the result is 3. Any failure
    // with another message gives -1. The callers ask for more than 1, so that the work is
    // interrupted at more than its very first write.
    const auto withLittleRoom = [](const std::function<QString()>& work) {
        int failures = 0;
        for (qint64 room = 0;; room += 200'000) {
            // Lives for one round only; the limit is lifted before the next one is set.
            const fixtures::CFullDisk fullDisk(room);
            const QString text = work();
            if (text.isEmpty())
                return failures;
            if (!text.contains("The disk is full."))
                return -1;
            ++failures;
        }
    };
    // The condition covers both operands of ||: the text is passed on after a success, or after a
    // failure that left the old archive alone. Otherwise "no archive" is returned, which doesn't
    // mention the disk and so ends the loop with -1.
    QVERIFY(withLittleRoom([&] {
        const QString text = Export(folder.Path("b.zip"));
        return text.isEmpty() || folder.Read("b.zip") == "the old archive" ? text : "no archive";
    }) > 1);
    QVERIFY(withLittleRoom([&] { return Import(folder.Path("a.zip")); }) > 1);
    // Until the restart has enough room, the live group must stay as it was. A start that replaced
    // only some of the databases would show up here.
    QVERIFY(withLittleRoom([&] {
        const QString text = Start();
        return text.isEmpty() || folder.Groups() == "changed since" ? text : "half an import";
    }) > 1);
    QCOMPARE(folder.Groups(), QString("saved"));
    QCOMPARE(folder.Maintained(), QStringList());
}

void DatabaseTransferTest::EarlierReleaseIsImported()
{
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "mine");
    QCOMPARE(Start(), QString());
    // An account and a log entry of the client's own, to be found again at the end.
    folder.Run("System", {"INSERT INTO User (ID, Name, Password, Role) VALUES (1, 'YQ==', 'YQ==', 0)"});
    folder.Run("Local", {"INSERT INTO SystemLog (LogType, OccurTime) VALUES (0, '2024-01-01 00:00:00')"});
    const QTemporaryDir elsewhere;
    const QString path = elsewhere.filePath("old.db");
    folder.Run(path,
        {"CREATE TABLE EncodeDevice_Device (DeviceName, Category)",
            "INSERT INTO EncodeDevice_Device VALUES ('earlier', 0)",
            "CREATE TABLE Entity_Grouping (ID, GroupName, Sequence)",
            "INSERT INTO Entity_Grouping VALUES (4, 'earlier', 0)",
            "CREATE TABLE Local_SystemLog (ID, LogType, OccurTime)"});

    const QString resources = elsewhere.filePath("ResourceSys.db"); // the other file of the same release
    folder.Run(resources,
        {"CREATE TABLE DecodeDevice_Device (DeviceName, Category)",
            "INSERT INTO DecodeDevice_Device VALUES ('decoder', 1)"});

    // Both files stay in force although they are imported one after the other, since each brings
    // different databases of the same release. With archives it is different: there the second
    // import discards the first.
    QCOMPARE(Import(resources), QString());
    QCOMPARE(Import(path), QString());
    // The live database is unchanged until the restart, and the imported file itself is read, not
    // moved.
    QCOMPARE(folder.Groups(), QString("mine"));
    QVERIFY(QFile::exists(path));
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("earlier"));
    QCOMPARE(folder.Query("EncodeDevice", "SELECT DeviceName FROM Device"), QString("earlier"));
    QCOMPARE(folder.Query("DecodeDevice", "SELECT DeviceName FROM Device"), QString("decoder"));
    // The file has no accounts, and logs are never imported: the client's own stay.
    QCOMPARE(folder.Query("System", "SELECT count(*) FROM User"), QString("1"));
    QCOMPARE(folder.Query("Local", "SELECT count(*) FROM SystemLog"), QString("1"));
}

void DatabaseTransferTest::SecondArchiveReplacesTheFirst()
{
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "first");
    QCOMPARE(Start(), QString());
    folder.Run("System", {"INSERT INTO User (ID, Name, Password, Role) VALUES (1, 'YQ==', 'YQ==', 0)"});
    Zip(folder, {"Entity", "System"});
    QCOMPARE(Import(folder.Path("a.zip")), QString());
    folder.Run("System", {"UPDATE User SET Name = 'bWU='"});
    folder.Run("Entity", {"UPDATE Grouping SET GroupName = 'second'"});
    // The second archive holds only Entity. If System from the first import were still lying
    // ready, the restart would bring back the name 'YQ==' over the client's later 'bWU='.
    Zip(folder, {"Entity"});
    QCOMPARE(Import(folder.Path("a.zip")), QString());
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("second"));
    QCOMPARE(folder.Query("System", "SELECT Name FROM User"), QString("bWU="));
}

void DatabaseTransferTest::FolderThatCannotBeMadeIsReplacedAndTold()
{
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    const QString made = folder.Path("their/pictures/");
    // Three cases: a folder nobody can create below /proc, one that can be created, and a path
    // with a drive letter. The first and third are replaced by the client's defaults, the second
    // is created and kept.
    folder.Run("System",
        {"INSERT INTO System (VideoSavedPath, PictureSavedPath, ProfileSavedPath)"
         " VALUES ('/proc/theirs/video/', '"
            + made + "', 'C:/Marlume_VMS/config/')"});
    Zip(folder, {"System"});
    QCOMPARE(Import(folder.Path("a.zip")), QString());
    // Fetched before the restart, because the import itself has to tell the user.
    const QString notice = Modexa::UnreadWarnings::Get();
    QCOMPARE(Start(), QString());
    const auto own = [](const char* name) { return QString::fromStdString(sentrel::GetDefaultSavedPath(name)); };
    QCOMPARE(folder.Query("System", "SELECT VideoSavedPath FROM System"), own("video"));
    QCOMPARE(folder.Query("System", "SELECT PictureSavedPath FROM System"), made);
    QCOMPARE(folder.Query("System", "SELECT ProfileSavedPath FROM System"), own("config"));
    QVERIFY(QDir(made).exists());
    // The notice names the folder that was given up and its replacement, and stays silent about
    // the one that works.
    QVERIFY2(notice.contains("/proc/theirs/video/") && notice.contains(own("video")) && !notice.contains(made),
        qPrintable(notice));
}

void DatabaseTransferTest::SoundThatIsNotHereIsReplacedAndTold()
{
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    folder.Write("siren.wav", "a sound");
    // A missing file gives way to the default sound, a file found in the program folder stays, and
    // an empty entry stays empty. Hence the expected text ends in a space.
    folder.Run("System",
        {"INSERT INTO System (MotionSoundFile, VideoAbnormalSoundFile, AlarmInputSoundFile)"
         " VALUES ('D:/theirs/dog.wav', 'siren.wav', '')"});
    Zip(folder, {"System"});
    QCOMPARE(Import(folder.Path("a.zip")), QString());
    const QString notice = Modexa::UnreadWarnings::Get();
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Query("System",
                 "SELECT MotionSoundFile || ' ' || VideoAbnormalSoundFile || ' ' || AlarmInputSoundFile FROM System"),
        QString("motion.wav siren.wav "));
    QVERIFY2(notice.contains("D:/theirs/dog.wav") && notice.contains("motion.wav") && !notice.contains("siren"),
        qPrintable(notice));
}

// What stands in the way of the first start after the import. With each of them, the second start
// at the latest has to arrive at the same numbers.
enum class Obstacle { None, Reader, Holder, CutShort, FullDisk };

void DatabaseTransferTest::LogsAndSavedFilesFollowTheirOwners_data()
{
    QTest::addColumn<Obstacle>("obstacle");
    QTest::newRow("at once") << Obstacle::None;
    QTest::newRow("while another program reads the logs") << Obstacle::Reader;
    QTest::newRow("when another program has let the accounts go") << Obstacle::Holder;
    QTest::newRow("when the first start was cut short") << Obstacle::CutShort;
    QTest::newRow("when the disk has room again") << Obstacle::FullDisk;
}

// The import gives most numbers to others.
void DatabaseTransferTest::LogsAndSavedFilesFollowTheirOwners()
{
    QFETCH(Obstacle, obstacle);
    constexpr qint64 HalfACopy = 5 * 4096 + 1000; // some pages, and the notice
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "theirs");
    QCOMPARE(Start(), QString());
    // Element 4 belongs to the same recorder in the archive and in the client. That makes camera 4
    // the same camera on both sides, although it is called Hall there and Foyer here.
    folder.Run("EncodeDevice",
        {"INSERT INTO Device (ID, Category, DeviceName, SerialNo) VALUES (1, 0, 'Recorder', 'TV1')",
            "INSERT INTO Element (ID, DeviceID, ElementKind, ElementNo, ElementName) VALUES (4, 1, 0, 1, '')"});
    SetAccounts(
        folder, "(1, 'QWRh', '', 0), (2, 'RXZl', '', 2), (3, 'Qm9i', '', 2), (4, 'Wm9l', '', 2), (5, 'SWRh', '', 2)");
    SetCameras(folder, "(1, 'Yard'), (2, 'Gate'), (3, 'Roof'), (4, 'Hall'), (5, 'Porch'), (6, 'Attic')");
    // Everything before this line is the state in the archive; what follows is the client that
    // imports it, with the same names under other numbers.
    Zip(folder, {"EncodeDevice", "Entity", "System"});

    folder.Run("Entity", {"UPDATE Grouping SET GroupName = 'mine'"});
    SetAccounts(folder, "(1, 'QWRh', '', 0), (2, 'Qm9i', '', 2), (3, 'RXZl', '', 2), (4, 'S2lt', '', 2)");
    SetCameras(folder, "(1, 'Gate'), (2, 'Yard'), (3, 'Dock'), (4, 'Foyer')");
    // Besides entries of present accounts and cameras there are some whose owner the client no
    // longer has: user 5 and cameras 5 to 7, known only by the names in the rows.
    folder.Run("Local",
        {"INSERT INTO SystemLog (LogType, OccurTime, UserName, UserID) VALUES (0, '', 'Ada', 1), (0, '', 'Bob', 2),"
         " (0, '', 'Eve', 3), (0, '', 'Kim', 4), (0, '', 'Ida', 5), (0, '', 'Eve', -2), (0, '', '', -1)",
            "INSERT INTO PictureFile (CameraID, FileName, FilePath, OccurTime) SELECT column1, '', '/' || column2 ||"
            " '_2026.jpg', '' FROM (VALUES (1, 'Gate'), (2, 'Yard'), (3, 'Dock'), (4, 'Foyer'), (5, 'Porch'),"
            " (6, 'Cellar'), (7, 'Shed'))"});
    sentrel::CFileNotes().Add({.File = {.CameraID = 2}, .Rows = {{.UserName = "Bob", .UserID = 2}}}); // after a kill
    QCOMPARE(Import(folder.Path("a.zip")), QString());
    {
        Sqlite3DO::CDatabase other(folder.Path("Local").toStdString());
        // BEGIN alone takes no lock; the SELECT does, and the open transaction keeps it. The start
        // has to succeed regardless and is not postponed.
        if (obstacle == Obstacle::Reader) {
            other.Execute("BEGIN");
            other.Execute("SELECT * FROM SystemLog");
        }
        // Declared outside the condition, so that it is joined at the end of the block and not
        // before Start(). The lock is held a second longer than the usual wait, so the first start
        // gives up, and it is gone by the second.
        std::jthread holder;
        if (obstacle == Obstacle::Holder) {
            auto system = std::make_unique<Sqlite3DO::CDatabase>(folder.Path("System").toStdString());
            system->Execute("BEGIN EXCLUSIVE");
            holder = std::jthread([held = std::move(system)] {
                std::this_thread::sleep_for(Sqlite3DO::CDatabase::UsualWait + std::chrono::seconds(1));
                held->Execute("COMMIT");
            });
        }
        // Also outlives its condition: the limit has to hold during Start() and ends with the
        // block.
        std::optional<fixtures::CFullDisk> fullDisk;
        if (obstacle == Obstacle::FullDisk)
            fullDisk.emplace(HalfACopy);
        // A folder that isn't empty sits where the replaced System would be kept, so the start
        // fails after Entity has already been exchanged.
        if (obstacle == Obstacle::CutShort)
            QVERIFY(QDir().mkpath(folder.Path("System.bak/kept")));
        QCOMPARE(Start().isEmpty(), obstacle != Obstacle::CutShort);
    }
    // With no room or no access to the accounts, the whole import waits for the next start: the
    // old group is still there and a warning says that changes until then will be lost. A start
    // cut short halfway has gone too far for that and is completed next time.
    const bool isPostponed = obstacle == Obstacle::FullDisk || obstacle == Obstacle::Holder;
    QCOMPARE(folder.Groups(), QString(isPostponed ? "mine" : "theirs"));
    QCOMPARE(Modexa::UnreadWarnings::Get().contains("Changes made until then will be lost."), isPostponed);
    QVERIFY(!folder.Maintained().contains("Local.upgrade"));
    QDir().rmpath(folder.Path("System.bak/kept")); // as far as it is empty
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("theirs"));
    // Bob moves from 2 to 3 and Eve from 3 to 2. Kim has no account in the archive and becomes -2.
    // The row of Eve that was -2 before stays so, as the client has a present account of that
    // name.
    QCOMPARE(folder.Query("Local", "SELECT UserID FROM SystemLog"), QString("1,3,2,-2,5,-2,-1"));
    // Gate and Yard swap 1 and 2. A camera without a counterpart whose number is taken by another
    // becomes -n - 1: Dock 3 gives -4 and Cellar 6 gives -7. Porch fits camera 5 of the archive,
    // and nobody claims 7, so both stay. Renumbering twice would swap Gate back to 1, so an
    // interrupted start must not repeat it.
    QCOMPARE(folder.Query("Local", "SELECT CameraID FROM PictureFile"), QString("2,1,-4,4,5,-7,7"));
    // Notes not yet entered in the logs need the same renumbering: Yard 2 becomes 1 and Bob 2
    // becomes 3.
    const sentrel::FileLogStruct note = sentrel::CFileNotes().GetAll().at(1);
    QCOMPARE(note.File.CameraID, 1);
    QCOMPARE(note.Rows.at(0).UserID, 3);
}

// Imports a foreign archive and then the client's own again, after which every log row must have
// its first number back.
void DatabaseTransferTest::ImportThatIsTakenBackLosesNothing()
{
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "a group");
    QCOMPARE(Start(), QString());
    SetAccounts(folder, "(1, 'QWRh', '', 0), (2, 'RXZl', '', 2)");
    SetCameras(folder, "(1, 'Attic'), (2, 'Porch'), (3, 'Hall'), (6, 'Camera 01'), (7, 'Roof')");
    Zip(folder, {"Entity", "System"});
    // Zip() always writes a.zip, so the foreign archive has to make way for the client's own.
    QVERIFY(QFile::rename(folder.Path("a.zip"), folder.Path("theirs.zip")));
    SetAccounts(folder, "(1, 'QWRh', '', 0), (2, 'Qm9i', '', 2), (3, 'S2lt', '', 2)");
    SetCameras(folder, "(1, 'Hall'), (2, 'Hall_2'), (4, 'Camera 01'), (5, 'Camera 01'), (7, 'Roof_2')");
    Zip(folder, {"Entity", "System"});
    folder.Run("Local",
        {"INSERT INTO SystemLog (LogType, OccurTime, UserName, UserID) VALUES (0, '', 'Ada', 1), (0, '', 'Bob', 2),"
         " (0, '', 'Kim', 3), (0, '', 'Eve', -2)",
            "INSERT INTO PictureFile (CameraID, FileName, FilePath, OccurTime) VALUES (1, '', '/Hall_2026.jpg', ''),"
            " (2, '', '/Hall_2_2026.jpg', ''), (-3, '', '/Porch_2026.jpg', ''), (-1, '', '/Hall_2025.jpg', ''),"
            " (-3, '', '/Cellar_2026.jpg', ''), (4, '', '/Camera 01_2025.jpg', ''), (5, '', '/Camera 01_2026.jpg', ''),"
            " (7, '', '/Roof_2_2026.jpg', '')"});

    // The outer loop repeats the whole round trip; the inner one imports the same archive twice in
    // a row, where the second time must change nothing.
    for (int time = 0; time < 2; ++time) {
        for (int again = 0; again < 2; ++again) {
            QCOMPARE(Import(folder.Path("theirs.zip")), QString());
            QCOMPARE(Start(), QString());
        }
        QCOMPARE(folder.Query("Local", "SELECT UserID FROM SystemLog"), QString("1,-2,-2,2"));
        // Hall moves from 1 to 3. Hall_2 and Roof_2 have no counterpart and become -3 and -8,
        // while Porch, known only by its file name, gets number 2. Two cameras are called Camera
        // 01, so the name decides nothing and 4 and 5 stay.
        QCOMPARE(folder.Query("Local", "SELECT CameraID FROM PictureFile"), QString("3,-3,2,-1,-3,4,5,-8"));
        QCOMPARE(Import(folder.Path("a.zip")), QString());
        QCOMPARE(Start(), QString());
        QCOMPARE(folder.Query("Local", "SELECT UserID FROM SystemLog"), QString("1,2,3,-2"));
        // The negative form keeps the old number: -8 leads back to 7, and -3 to 2. Porch and
        // Cellar are also at -3 but don't return to 2, since their file names don't fit Hall_2.
        QCOMPARE(folder.Query("Local", "SELECT CameraID FROM PictureFile"), QString("1,2,-3,-1,-3,4,5,7"));
    }
}

// Only a page that their rows don't need on their way.
void DatabaseTransferTest::DamagedLogsKeepNoImportOut()
{
    const CProgramFolder folder;
    folder.MakeEntity("Entity", "theirs");
    QCOMPARE(Start(), QString());
    folder.Run("System", {"INSERT INTO User (ID, Name, Password, Role) VALUES (1, 'YQ==', 'YQ==', 0)"});
    Zip(folder, {"Entity", "System"});
    folder.Run("Entity", {"UPDATE Grouping SET GroupName = 'mine'"});
    folder.Run("System", {"UPDATE User SET Name = 'bWU='"});
    folder.Run("Local", {"INSERT INTO SystemLog (LogType, OccurTime, UserID) VALUES (0, '', 1)"});
    QCOMPARE(Import(folder.Path("a.zip")), QString());
    // The damage comes after the import, so only the restart meets it, when it renumbers the logs.
    // The accounts and groups go in all the same, and the log is empty afterwards.
    folder.Damage("Local", "SystemLogTime");
    QCOMPARE(Start(), QString());
    QCOMPARE(folder.Groups(), QString("theirs"));
    QCOMPARE(folder.Query("Local", "SELECT count(*) FROM SystemLog"), QString("0"));
}

// The archive names whoever exported it as the last user.
void DatabaseTransferTest::NobodyIsSignedInByAnImport()
{
    const CProgramFolder folder;
    QCOMPARE(Start(), QString());
    folder.Run("System", {"INSERT INTO System (EnableAutoLogin, DisplayScale) VALUES (1, 3)"});
    Zip(folder, {"System"});
    QCOMPARE(Import(folder.Path("a.zip")), QString());
    QCOMPARE(Start(), QString());
    // The text joins both columns: automatic sign-in is switched off, while the other setting, 3,
    // is taken over from the archive.
    QCOMPARE(folder.Query("System", "SELECT EnableAutoLogin || DisplayScale FROM System"), QString("03"));
}

SENTREL_TEST_MAIN(DatabaseTransferTest)
#include "DatabaseTransferTest.moc"
