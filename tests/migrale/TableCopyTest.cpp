/*
 * Writes small SQLite files into a temporary folder, copies or converts one into another, and
 * compares what the target then holds. Run() and Read() open a connection of their own for each
 * call, so a case sees what really reached the file. Read() puts a bar after each value and
 * nothing between rows, which makes the expected texts one flat line. Several cases insert one
 * more row at the end, because the number that SQLite gives it shows where the table's counter
 * stands.
 */
#include "fixtures/TestMain.h"
#include "platform/migrale/Connection.h"
#include "platform/migrale/Conversions.h"
#include "platform/migrale/DBVersion.h"
#include "platform/migrale/NumberCounter.h"

#include <QFile>
#include <QTemporaryDir>

using namespace Migrale;

class TableCopyTest : public QObject {
    Q_OBJECT

private slots:
    // Runs before each row of test data too, so no row finds the files of the one before.
    void init() { m_folder = std::make_unique<QTemporaryDir>(); }

    void SharedTablesAndColumnsAreReplaced();
    void FailureLeavesTheTargetAsItWas_data();
    void FailureLeavesTheTargetAsItWas();
    void BadRowCostsOneRow();
    void NumbersAreNotGivenTwice();
    void TooLargeNumberCostsItsRowAtMost();
    void LargeNumberThatFitsStays();
    void UnreadableUseMattersOnlyToANewTable();
    void TextsOfAnyCodeAreRead();
    void CopyHoldsWhatIsCommitted();
    void VersionsAreComparedByPart();

private:
    std::string Path(const char* name) const { return m_folder->filePath(name).toStdString(); }

    static void Run(const std::string& path, const std::vector<std::string>& statements)
    {
        // Creates the file if there is none, so the first call for a path also makes the database.
        const Connection connection = Open(path, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
        for (const std::string& statement : statements)
            Query(connection.get(), statement);
    }

    static std::string Read(const std::string& path, const std::string& sql)
    {
        // Two rows (7, a) and (9, b) become "7|a|9|b|".
        std::string result;
        for (const Row& row : Query(Open(path, SQLITE_OPEN_READONLY).get(), sql)) {
            for (const std::string& value : row)
                result += value + '|';
        }
        return result;
    }

    std::unique_ptr<QTemporaryDir> m_folder;
};

void TableCopyTest::SharedTablesAndColumnsAreReplaced()
{
    // Names out of the file that could end a statement, and a path that could end a URI.
    const std::string source = Path("old?mode=rw #%41'.db");
    // The part before the underscore says where a table belongs: Entity_ tables go into this
    // target without that prefix, while System_Kept has to be passed over. "Gone" has no
    // counterpart in the target.
    Run(source,
        {"CREATE TABLE \"Entity_a\"\"b; DROP TABLE Version\" (ID, \"x\"\"; --\", Gone)",
            "INSERT INTO \"Entity_a\"\"b; DROP TABLE Version\" VALUES (7, 'it''s', 1), (9, NULL, 2)",
            "CREATE TABLE Entity_Version (Version)", "INSERT INTO Entity_Version VALUES ('0.1')",
            "CREATE TABLE System_Kept (ID)"});
    const std::string target = Path("Entity");
    // The shared columns stand in another order here, and x is written as X, so they have to be
    // matched by name regardless of case.
    Run(target,
        {"CREATE TABLE \"a\"\"b; DROP TABLE Version\" (\"X\"\"; --\" TEXT NOT NULL DEFAULT 'none', ID INTEGER PRIMARY "
         "KEY, Added DEFAULT 5)",
            "INSERT INTO \"a\"\"b; DROP TABLE Version\" VALUES ('old', 1, 1)", "CREATE TABLE Kept (ID)",
            "INSERT INTO Kept VALUES (3)", "CREATE TABLE Version (Version)", "INSERT INTO Version VALUES ('2')"});

    CDBConversionToEntity conversion;
    QVERIFY2(conversion.FromNetSysToEntity(source, target), conversion.GetLastErrorMsg().c_str());
    // The old row is gone. 7 brings "it's" along, 9 has NULL where the target allows none and so
    // takes the default "none", and Added, which the source lacks, takes its default 5.
    QCOMPARE(Read(target, "SELECT * FROM \"a\"\"b; DROP TABLE Version\""), std::string("it's|7|5|none|9|5|"));
    QCOMPARE(Read(target, "SELECT * FROM Kept"), std::string("3|"));
    // Version exists on both sides, yet the target keeps its own 2 and does not take 0.1.
    QCOMPARE(Read(target, "SELECT * FROM Version"), std::string("2|"));
}

void TableCopyTest::FailureLeavesTheTargetAsItWas_data()
{
    QTest::addColumn<QByteArray>("content");
    QTest::addColumn<QStringList>("statements");

    // A null array means that no file is made; the empty but not null one in the next row makes a
    // file of 0 bytes.
    QTest::newRow("missing") << QByteArray() << QStringList();
    QTest::newRow("empty") << QByteArray("") << QStringList();
    QTest::newRow("no database") << QByteArray(5000, 'x') << QStringList();
    QTest::newRow("cut off") << QByteArray("SQLite format 3") << QStringList();
    QTest::newRow("another program's") << QByteArray() << QStringList{"CREATE TABLE moz_places (ID)"};
    // First can be copied, but the NULL in User breaks the target's NOT NULL. The 8 already copied
    // must then be undone.
    QTest::newRow("breaks off half-way") << QByteArray()
                                         << QStringList{"CREATE TABLE First (ID)", "INSERT INTO First VALUES (8)",
                                                "CREATE TABLE User (ID)", "INSERT INTO User VALUES (NULL)"};
}

void TableCopyTest::FailureLeavesTheTargetAsItWas()
{
    QFETCH(QByteArray, content);
    QFETCH(QStringList, statements);
    const std::string source = Path("source");
    // Tells null from empty, which size() could not.
    if (!content.isNull()) {
        QFile file(QString::fromStdString(source));
        QVERIFY(file.open(QIODevice::WriteOnly) && file.write(content) == content.size());
    }
    for (const QString& statement : statements)
        Run(source, {statement.toStdString()});
    const std::string target = Path("target");
    Run(target,
        {"CREATE TABLE First (ID)", "INSERT INTO First VALUES (1)", "CREATE TABLE Second (ID PRIMARY KEY)",
            "INSERT INTO Second VALUES (2)", "CREATE TABLE User (ID NOT NULL)"});

    CDBUpdate update;
    QVERIFY(!update.ImportData(source, target));
    QVERIFY(!update.GetLastErrorMsg().empty());
    // Read after the failure: First still has its 1 and not the 8 of the source.
    QCOMPARE(Read(target, "SELECT * FROM First UNION ALL SELECT * FROM Second"), std::string("1|2|"));
    // A missing source must stay missing. Opening it with the right to create would leave an empty
    // file behind.
    QCOMPARE(QFile::exists(QString::fromStdString(source)), !content.isNull() || !statements.isEmpty());
}

void TableCopyTest::BadRowCostsOneRow()
{
    const std::string source = Path("source");
    // Each bad row has a different flaw: a group without a number, one without a name and one
    // whose number is taken; then a camera without a name and one whose number is text.
    Run(source,
        {"CREATE TABLE Entity_Grouping (ID, GroupName)",
            "INSERT INTO Entity_Grouping VALUES (NULL, 'without a number'), (1, 'Gate'), (2, NULL), (1, 'Lobby')",
            "CREATE TABLE Entity_Camera (ID, CameraName, GroupID)",
            "INSERT INTO Entity_Camera VALUES (1, 'In', 1), (2, NULL, 1), (3, 'Out', 2), ('x', 'Text', 1)"});
    const std::string target = Path("target");
    // The reference makes the groups matter: without group 2, camera 3 would point to nothing.
    Run(target,
        {"CREATE TABLE Grouping (ID INTEGER PRIMARY KEY AUTOINCREMENT, GroupName TEXT NOT NULL)",
            "CREATE TABLE Camera (ID INTEGER PRIMARY KEY, CameraName TEXT NOT NULL, GroupID INTEGER REFERENCES "
            "Grouping(ID))"});
    CDBConversionToEntity conversion;
    QVERIFY2(conversion.FromNetSysToEntity(source, target), conversion.GetLastErrorMsg().c_str());
    // Others hang on a group, so it needs no name.
    QCOMPARE(Read(target, "SELECT * FROM Grouping"), std::string("1|Gate|2||3|without a number|"));
    // Camera 2 lacks the name it must have and "x" is no integer, so both are left out. Camera 3
    // stays because its nameless group was kept.
    QCOMPARE(Read(target, "SELECT * FROM Camera"), std::string("1|In|1|3|Out|2|"));
    // The description gives a count for each kind, then number and name of each row; a row without
    // a name shows its number alone.
    const QString leftOut = Describe(conversion.GetLeftOutRows());
    QVERIFY2(
        leftOut.contains("groups: 1 (1 Lobby)") && leftOut.contains("cameras: 2 (2, x Text)"), qPrintable(leftOut));
}

// Through the work copy of an earlier release's file, which has no counters of its own.
void TableCopyTest::NumbersAreNotGivenTwice()
{
    // With AUTOINCREMENT, SQLite remembers the highest number ever given in sqlite_sequence, even
    // after its row is deleted. Here that is 9, although 4 is the highest left.
    const std::string table = "(ID INTEGER PRIMARY KEY AUTOINCREMENT, DeviceName)";
    const std::string source = Path("source");
    Run(source,
        {"CREATE TABLE EncodeDevice_Device " + table, "INSERT INTO EncodeDevice_Device VALUES (4, 'kept'), (9, 'gone')",
            "DELETE FROM EncodeDevice_Device WHERE ID = 9"});
    const std::string work = Path("work");
    // Made without AUTOINCREMENT, so SQLite keeps no counter for this table and the 9 has to be
    // carried over in some other way.
    Run(work, {"CREATE TABLE EncodeDevice_Device (ID, DeviceName)"});
    const std::string target = Path("target");
    Run(target, {"CREATE TABLE Device " + table});
    QVERIFY(CNetSysUpdate().ImportData(source, work, 0));
    QVERIFY(CDBConversionToEncodeDevice().FromNetSysToEncodeDevice(work, target));
    // Counting on from the rows alone would give 5; the expected 10 shows that the 9 has come
    // through both steps.
    Run(target, {"INSERT INTO Device (DeviceName) VALUES ('new')"});
    QCOMPARE(Read(target, "SELECT * FROM Device"), std::string("4|kept|10|new|"));
}

// 4294967295 is a -1 that was written without its sign, 2147483647 the last number that the client knows.
void TableCopyTest::TooLargeNumberCostsItsRowAtMost()
{
    const std::string table = "(ID INTEGER PRIMARY KEY AUTOINCREMENT, Name)";
    const std::string source = Path("source");
    // Scene has no rows, just a counter that is too large, so leaving out bad rows is not enough
    // to get rid of it.
    Run(source,
        {"CREATE TABLE Camera " + table, "INSERT INTO Camera VALUES (3, 'Gate'), (4294967295, 'Bad')",
            "CREATE TABLE Scene " + table, "INSERT INTO sqlite_sequence VALUES ('Scene', 4294967295)"});
    const std::string target = Path("target");
    Run(target, {"CREATE TABLE Camera " + table, "CREATE TABLE Scene " + table});
    CDBUpdate update;
    QVERIFY(update.ImportData(source, target));
    QVERIFY(Describe(update.GetLeftOutRows()).contains("cameras: 1 (4294967295 Bad)"));
    // Camera goes on after 3 with 4, and Scene begins at 1: neither takes over the large counter.
    Run(target, {"INSERT INTO Camera (Name) VALUES ('new')", "INSERT INTO Scene (Name) VALUES ('new')"});
    QCOMPARE(Read(target, "SELECT * FROM Camera UNION ALL SELECT * FROM Scene"), std::string("3|Gate|4|new|1|new|"));

    const std::string user = Path("user");
    // Of these uses only the 9 may move the counter. Counting above 2147483647 would leave no
    // number that the client knows.
    Run(user, {"CREATE TABLE Linkage (CameraID)", "INSERT INTO Linkage VALUES (9), (2147483647), (4294967295)"});
    std::string error;
    const auto count = [&] {
        return CountAboveUses(target, "Camera", {{user, "SELECT CameraID FROM Linkage"}}, error);
    };
    QVERIFY(count());
    Run(target, {"INSERT INTO Camera (Name) VALUES ('newer')"});
    // 10 follows the 9 in use, although the table itself had reached no more than 4.
    QCOMPARE(Read(target, "SELECT max(ID) FROM Camera"), std::string("10|"));

    // An earlier release has left a number that is too large, and counted on from there.
    Run(target, {"INSERT INTO Camera VALUES (4294967296, 'late')", "INSERT INTO Camera (Name) VALUES ('later')"});
    // The two rows are numbered 4294967296 and 4294967297. They become 11 and 12, keeping their
    // order, and the next row gets 13.
    QVERIFY(count());
    Run(target, {"INSERT INTO Camera (Name) VALUES ('last')"});
    QCOMPARE(Read(target, "SELECT * FROM Camera WHERE ID > 10"), std::string("11|late|12|later|13|last|"));
}

// A tool may have made the camera's number from the time. Rights and views name the camera by that number, so it must
// stay.
void TableCopyTest::LargeNumberThatFitsStays()
{
    const std::string table = "Camera (ID INTEGER PRIMARY KEY AUTOINCREMENT, Name)";
    const std::string source = Path("source");
    // Both numbers lie below 2147483647. The deleted row leaves the counter at 1767225601, one
    // above the row that remains.
    Run(source,
        {"CREATE TABLE " + table, "INSERT INTO Camera VALUES (1767225600, 'Gate'), (1767225601, 'gone')",
            "DELETE FROM Camera WHERE Name = 'gone'"});
    const std::string target = Path("target");
    Run(target, {"CREATE TABLE " + table});
    CDBUpdate update;
    QVERIFY(update.ImportData(source, target));
    std::string error;
    // No uses are given, so this must leave both the row and the counter alone.
    QVERIFY(CountAboveUses(target, "Camera", {}, error));
    Run(target, {"INSERT INTO Camera (Name) VALUES ('new')"});
    QCOMPARE(Read(target, "SELECT * FROM Camera"), std::string("1767225600|Gate|1767225602|new|"));
}

void TableCopyTest::UnreadableUseMattersOnlyToANewTable()
{
    const std::string database = Path("devices");
    Run(database, {"CREATE TABLE Device (ID INTEGER PRIMARY KEY AUTOINCREMENT)"});
    const std::string user = Path("user");
    Run(user, {"CREATE TABLE Camera (DeviceID)", "INSERT INTO Camera VALUES (7)"});
    const auto count = [&](const std::string& column) {
        std::string error;
        return CountAboveUses(database, "Device", {{user, "SELECT " + column + " FROM Camera"}}, error);
    };
    // The order of these three calls is the test. While the table has no counter, a use that
    // cannot be read might hide a number in use, so the call fails. The second call reads the 7
    // and sets the counter, after which the same unreadable use does no harm.
    QVERIFY(!count("missing"));
    QVERIFY(count("DeviceID"));
    QVERIFY(count("missing"));
    // NULL in an INTEGER PRIMARY KEY makes SQLite choose the number, here 8, one above the use.
    Run(database, {"INSERT INTO Device VALUES (NULL)"});
    QCOMPARE(Read(database, "SELECT ID FROM Device"), std::string("8|"));
}

void TableCopyTest::TextsOfAnyCodeAreRead()
{
    const std::string lobby = "\xb4\xf3\xcc\xc3"; // GBK
    const std::string wide = Path("wide");
    // The encoding comes first because SQLite fixes it when the first table is created.
    Run(wide,
        {"PRAGMA encoding = 'UTF-16'", "CREATE TABLE User (Name, Comment)",
            "INSERT INTO User VALUES ('5aSn5aCC', '大堂')"});
    const std::string narrow = Path("narrow");
    // Puts the GBK bytes into a text column as they are, though SQLite takes them for UTF-8.
    Run(narrow, {"CREATE TABLE User (Name, Comment)", "INSERT INTO User VALUES ('tPPMww==', '" + lobby + "')"});
    for (const std::string& source : {wide, narrow}) {
        const std::string target = source + ".copy";
        Run(target, {"CREATE TABLE User (Name, Comment)"});
        CDBUpdate update;
        QVERIFY2(update.ImportData(source, target), update.GetLastErrorMsg().c_str());
        // Both sources must give the same result, so from the narrow one the Name is rewritten as
        // well as the Comment.
        QCOMPARE(Read(target, "SELECT * FROM User"), std::string("5aSn5aCC|大堂|"));
    }
}

void TableCopyTest::CopyHoldsWhatIsCommitted()
{
    const std::string source = Path("source");
    Run(source, {"PRAGMA journal_mode = WAL", "CREATE TABLE T (ID)"});
    // Kept open on purpose: when the last connection closes, SQLite moves the log into the file,
    // and a plain file copy would pass too.
    const Connection writer = Open(source, SQLITE_OPEN_READWRITE);
    Query(writer.get(), "INSERT INTO T VALUES (1)"); // still in the log beside the file
    // The second row stays in an open transaction during the copy, so it must not appear there,
    // while the committed 1 must.
    Query(writer.get(), "BEGIN");
    Query(writer.get(), "INSERT INTO T VALUES (2)");

    std::string error;
    QVERIFY2(CopyDatabase(source, Path("copy"), error), error.c_str());
    QCOMPARE(Read(Path("copy"), "SELECT * FROM T"), std::string("1|"));
}

void TableCopyTest::VersionsAreComparedByPart()
{
    // Compared as text, "10" would come before "3" and the newer version would seem older.
    QVERIFY(CNetSysDBVersion("1.0.3.0") < CNetSysDBVersion("1.0.10.0"));
    // A part that is not given counts as 0.
    QVERIFY(CNetSysDBVersion("1.0.3.0") == CNetSysDBVersion("1.0.3"));

    const std::string file = Path("NetSys.db");
    // The file does not exist yet; the answer is a default version.
    QVERIFY(CNetSysDBParser::GetVersion(file) == CNetSysDBVersion());
    Run(file, {"CREATE TABLE Version (Text)", "INSERT INTO Version VALUES ('1.0.3.0')"});
    QVERIFY(CNetSysDBParser::GetVersion(file) == CNetSysDBVersion("1.0.3.0"));
}

SENTREL_TEST_MAIN(TableCopyTest)
#include "TableCopyTest.moc"
