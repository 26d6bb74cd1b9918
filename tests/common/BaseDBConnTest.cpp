/*
 * Checks the contract of CBaseDBConn on real files: values survive the round trip, wrong
 * statements are refused, and a transaction is stored as a whole or not at all. A failure inside a
 * transaction is remembered until the outermost Commit, which then returns false and leaves
 * nothing behind. Further tests hold the connection against a full disk, other threads, a second
 * database handle and a file that is no database. Every test starts with an empty Item table made
 * by init and opens its own connection to it.
 */
#include "platform/common/BaseDBConn.h"
#include "api/ErrorCode.h"
#include "fixtures/FullDisk.h"
#include "fixtures/TestMain.h"
#include "platform/rivet/Error.h"

#include <QFile>

#include <future>

using sentrel::CBaseDBConn;
using Sqlite3DO::CSQLite3Recordset;

// A connection's name is relative to the same folder, so CBaseDBConn("Test") opens Path("Test").
static QString Path(const QString& name)
{
    return qEnvironmentVariable("SENTREL_HOME") + '/' + name;
}

// Gives -1 when the query fails, so that a failure can't pass for an empty table.
static int Count(CBaseDBConn& connection)
{
    CSQLite3Recordset rows;
    return connection.Execute("SELECT COUNT(*) FROM Item", rows) ? rows.GetInt(0) : -1;
}

class BaseDBConnTest : public QObject {
    Q_OBJECT
private slots:
    void init()
    {
        QFile::remove(Path("Test"));
        // The journal has to go with its database, or SQLite could try to apply an old one to the
        // new file.
        QFile::remove(Path("Test-journal"));
        CBaseDBConn connection("Test");
        QVERIFY(connection.Execute("CREATE TABLE Item (ID INTEGER PRIMARY KEY, Name TEXT UNIQUE, Size REAL)"));
    }

    void ValuesComeBackAsTheyWere()
    {
        CBaseDBConn connection("Test");
        // The quote would end a literal if the name were pasted into the statement; as a bound
        // value it stays plain text.
        const std::string name = "Tür'); DROP TABLE Item; --";
        QVERIFY(connection.Execute("INSERT INTO Item VALUES (?, ?, ?)", {7, name, 2.5}));
        QCOMPARE(connection.GetLastInsertID(), 7);
        QVERIFY(connection.Execute("INSERT INTO Item VALUES (?, ?, ?)", {8, "2024-07-03 11:46:40", {}}));
        QVERIFY(connection.Execute("INSERT INTO Item VALUES (?, ?, ?)", {9, "11:46:40", -1}));

        CSQLite3Recordset rows;
        QVERIFY(connection.Execute("SELECT * FROM Item WHERE ID>=? ORDER BY ID", rows, {7}));
        QCOMPARE(rows.GetInt(0), 7);
        QCOMPARE(rows.GetString(1), name);
        QCOMPARE(rows.GetString(2), std::string("2.5"));
        // Text that is no date gives 0, while an index outside columns 0 to 2 throws.
        QCOMPARE(rows.GetDateTime(1), 0);
        QVERIFY_EXCEPTION_THROWN(rows.GetInt(3), std::out_of_range);
        QVERIFY_EXCEPTION_THROWN(rows.GetInt(-1), std::out_of_range);
        rows.MoveNext();
        // The stored text carries no zone and is read as local time, as QDateTime does here.
        QCOMPARE(QDateTime::fromSecsSinceEpoch(rows.GetDateTime(1)), QDateTime({2024, 7, 3}, {11, 46, 40}));
        // The empty value {} reads as 0 or as an empty string, depending on the getter.
        QCOMPARE(rows.GetInt(2), 0);
        QCOMPARE(rows.GetString(2), std::string());
        // A failed GetTime gives -1 because 0 would mean midnight. The valid time in the next row
        // gives 706 minutes * 60 + 40 = 42400 seconds.
        QCOMPARE(rows.GetTime(1), -1);
        rows.MoveNext();
        QCOMPARE(rows.GetTime(1), (11 * 60 + 46) * 60 + 40);
        QVERIFY(!rows.IsEOF());
        rows.MoveNext();
        QVERIFY(rows.IsEOF());
        // Reading past the last row gives 0 and doesn't throw, unlike a wrong column.
        QCOMPARE(rows.GetInt(0), 0);
    }

    void NumberThatDoesNotFitIsRefused()
    {
        CBaseDBConn connection("Test");
        // This is 2^32 + 2, which would become 2 if cut to 32 bits. The query reads it both as an
        // integer and as a real number, and each has to give -1.
        QVERIFY(connection.Execute("INSERT INTO Item VALUES (?, ?, ?)", {7, "", std::int64_t(4294967298)}));
        CSQLite3Recordset rows;
        QVERIFY(connection.Execute("SELECT CAST(Size AS INTEGER), Size FROM Item", rows));
        QCOMPARE(rows.GetInt(0), -1); // and not 2
        QCOMPARE(rows.GetInt(1), -1);

        // The insert itself succeeds, but its ID doesn't fit either. GetLastInsertID gives 0 and
        // Commit refuses, so only row 7 remains.
        connection.BeginTransaction();
        QVERIFY(connection.Execute("INSERT INTO Item VALUES (4294967298, 'far', 0)"));
        QCOMPARE(connection.GetLastInsertID(), 0);
        QVERIFY(!connection.Commit());
        QCOMPARE(Count(connection), 1);
    }

    // SQLite passes over a setting that it doesn't know. These three guard against power cuts and orphaned rows.
    void SettingsAreInForce()
    {
        CBaseDBConn connection("Test");
        const std::pair<const char*, const char*> settings[] = {
            {"PRAGMA synchronous", "2"},
            {"PRAGMA journal_mode", "truncate"},
            {"PRAGMA foreign_keys", "1"},
        };
        for (const auto& [question, expected] : settings) {
            CSQLite3Recordset rows;
            QVERIFY(connection.Execute(question, rows));
            QCOMPARE(rows.GetString(0), std::string(expected));
        }
    }

    void WrongStatementsChangeNothing_data()
    {
        QTest::addColumn<QString>("sql");
        QTest::addColumn<int>("values");
        QTest::newRow("syntax") << "INSERT Item" << 0;
        QTest::newRow("no such table") << "SELECT * FROM Nothing" << 0;
        // SQLite compiles one statement at a time and leaves the rest of the text to the caller.
        // The count of 0 later proves that not even the first one ran.
        QTest::newRow("two statements") << "INSERT INTO Item (ID) VALUES (1); INSERT INTO Item (ID) VALUES (2)" << 0;
        QTest::newRow("none") << " " << 0;
        // SQLite treats an unbound parameter as NULL and would store a row with an ID of its own
        // choice, so the connection has to compare the counts itself.
        QTest::newRow("value missing") << "INSERT INTO Item (ID) VALUES (?)" << 0;
        QTest::newRow("value too many") << "INSERT INTO Item (ID) VALUES (3)" << 1;
    }

    void WrongStatementsChangeNothing()
    {
        QFETCH(const QString, sql);
        QFETCH(const int, values);
        CBaseDBConn connection("Test");
        CSQLite3Recordset rows;
        // Fills the recordset first, so that IsEOF below proves that the failed statement cleared
        // the old row.
        QVERIFY(connection.Execute("SELECT 1", rows));
        QVERIFY(!connection.Execute(sql.toStdString(), rows, CBaseDBConn::Values(std::size_t(values))));
        QCOMPARE(Rivet::Error::GetLastError(), (Rivet::Error::ErrorCode{0, sentrel::ErrorNo::DatabaseRefused}));
        QVERIFY(rows.IsEOF());
        QCOMPARE(Count(connection), 0);
    }

    void FailedTransactionLeavesNothing()
    {
        CBaseDBConn connection("Test");
        connection.BeginTransaction();
        QVERIFY(connection.Execute("INSERT INTO Item (Name) VALUES ('a')"));
        // Transactions nest: the first Commit below closes this inner one, the second the outer
        // one. The duplicate name fails the inner, and although 'b' is accepted afterwards, the
        // outer has to fail too.
        connection.BeginTransaction();
        QVERIFY(!connection.Execute("INSERT INTO Item (Name) VALUES ('a')"));
        QVERIFY(!connection.Commit());
        QVERIFY(connection.Execute("INSERT INTO Item (Name) VALUES ('b')"));
        QVERIFY(!connection.Commit());
        QCOMPARE(Count(connection), 0);

        // The earlier failure must not cling to a new transaction. The second Commit has no
        // transaction to end and returns false.
        connection.BeginTransaction();
        QVERIFY(connection.Execute("INSERT INTO Item (Name) VALUES ('a')"));
        QVERIFY(connection.Commit());
        QVERIFY(!connection.Commit());
        QCOMPARE(Count(connection), 1);
    }

    // After some errors SQLite ends the transaction by itself.
    void NothingIsStoredAfterATransactionEndedEarly()
    {
        CBaseDBConn connection("Test");
        connection.BeginTransaction();
        QVERIFY(connection.Execute("INSERT INTO Item (Name) VALUES ('a')"));
        // The conflict makes SQLite roll back at once. Outside a transaction 'b' would be stored
        // by itself, so the connection has to refuse statements until Commit has been called.
        QVERIFY(!connection.Execute("INSERT OR ROLLBACK INTO Item (Name) VALUES ('a')"));
        QVERIFY(!connection.Execute("INSERT INTO Item (Name) VALUES ('b')"));
        QVERIFY(!connection.Commit());
        QCOMPARE(Count(connection), 0);
    }

    void FullDiskLosesOnlyTheTransaction()
    {
        CBaseDBConn connection("Test");
        QVERIFY(connection.Execute("INSERT INTO Item (Name) VALUES ('kept')"));

        for (const int reason : {ENOSPC, EDQUOT}) {
            const fixtures::CFullDisk fullDisk(0, reason);
            connection.BeginTransaction();
            // The letters differ because Name is unique. Single results are ignored: whichever
            // statement meets the full disk, Commit has to report it with DiskFull.
            for (int i = 0; i < 5; ++i)
                connection.Execute("INSERT INTO Item (Name) VALUES (?)", {std::string(50000, char('a' + i))});
            QVERIFY(!connection.Commit());
            QCOMPARE(Rivet::Error::GetLastError().Code, int(sentrel::ErrorNo::DiskFull));
        }
        QCOMPARE(Count(connection), 1);
        // The full disk ended with its loop pass, and the same connection has to be usable again.
        QVERIFY(connection.Execute("INSERT INTO Item (Name) VALUES ('more')"));
    }

    void OtherThreadsWaitForTheTransaction()
    {
        CBaseDBConn connection("Test");
        connection.BeginTransaction();
        std::promise<void> started;
        // Shares the connection with this thread. If Count didn't wait for the commit, it could
        // see fewer than the 100 rows.
        auto other = std::async(std::launch::async, [&] {
            started.set_value();
            return Count(connection);
        });
        started.get_future().wait();
        for (int i = 0; i < 100; ++i)
            QVERIFY(connection.Execute("INSERT INTO Item (ID) VALUES (?)", {i}));
        QVERIFY(connection.Commit());
        QCOMPARE(other.get(), 100);
    }

    void AChangeWaitsForAnotherProgram()
    {
        CBaseDBConn connection("Test");
        std::promise<void> held;
        // A handle of its own stands for the other program and keeps its lock until it is
        // destroyed after a second. The promise makes sure that the lock is held before the insert
        // begins, which then has to wait instead of failing.
        const auto other = std::async(std::launch::async, [&held] {
            Sqlite3DO::CDatabase database(Path("Test").toStdString());
            database.Execute("BEGIN EXCLUSIVE");
            held.set_value();
            std::this_thread::sleep_for(std::chrono::seconds(1));
        });
        held.get_future().wait();
        connection.BeginTransaction();
        QVERIFY(connection.Execute("INSERT INTO Item (Name) VALUES ('a')"));
        QVERIFY(connection.Commit());
        QCOMPARE(Count(connection), 1);
    }

    void CloseCommitsWhatAnEndedThreadLeftOpen()
    {
        {
            CBaseDBConn connection("Test");
            // The thread ends without Commit, and the connection's destructor has to store its
            // row. Below, a second Close does no harm, but statements and Commit fail from then
            // on.
            std::thread([&] {
                connection.BeginTransaction();
                connection.Execute("INSERT INTO Item (Name) VALUES ('a')");
            }).join();
        }
        CBaseDBConn connection("Test");
        QCOMPARE(Count(connection), 1);
        connection.Close();
        connection.Close();
        QVERIFY(!connection.Execute("INSERT INTO Item (Name) VALUES ('b')"));
        connection.BeginTransaction();
        QVERIFY(!connection.Commit());
    }

    void BrokenFileFailsAndStaysAsItIs()
    {
        // 19 characters * 100 are 1900 bytes, more than SQLite's header of 100. An empty file
        // wouldn't do, since SQLite takes it for a new database.
        const QByteArray content = QByteArray("this is no database").repeated(100);
        QFile file(Path("Broken"));
        QVERIFY(file.open(QIODevice::ReadWrite));
        file.write(content);
        // Without this the text could still sit in QFile's buffer when the connection opens the
        // file.
        file.flush();
        {
            CBaseDBConn connection("Broken");
            CSQLite3Recordset rows;
            QVERIFY(!connection.Execute("SELECT * FROM Item", rows));
            QVERIFY(rows.IsEOF());
            connection.BeginTransaction();
            QVERIFY(!connection.Execute("CREATE TABLE Item (ID INTEGER)"));
            QVERIFY(!connection.Commit());
        }
        file.seek(0);
        QCOMPARE(file.readAll(), content);

        // The constructor doesn't report the missing folder; the first statement does.
        CBaseDBConn missingFolder("no/such/folder/Test");
        QVERIFY(!missingFolder.Execute("SELECT 1"));
    }
};

SENTREL_TEST_MAIN(BaseDBConnTest)
#include "BaseDBConnTest.moc"
