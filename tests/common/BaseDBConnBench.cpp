/*
 * Measures what the connection class costs compared with SQLite's own shell. Both benchmarks store
 * the same rows in the same table with equally large transactions, one through bound values, the
 * other through a script piped into a process. Each writes its own file, which init removes
 * beforehand so that CREATE TABLE succeeds.
 */
#include "fixtures/TestMain.h"
#include "platform/common/BaseDBConn.h"

#include <QProcess>
#include <QStandardPaths>

// 50,000 rows in transactions of 1000, by a connection and by the sqlite3 shell.
class BaseDBConnBench : public QObject {
    Q_OBJECT

    static constexpr int rowCount = 50000;
    // rowCount has to be a multiple of this, as only the last row of a batch commits: rows 0 to
    // 999 form the first of 50 transactions.
    static constexpr int batch = 1000;

private slots:
    // Each measurement begins without a file.
    void init()
    {
        QFile::remove(qEnvironmentVariable("SENTREL_HOME") + "/Connection");
        QFile::remove(qEnvironmentVariable("SENTREL_HOME") + "/Shell");
    }

    void Connection()
    {
        sentrel::CBaseDBConn connection("Connection");
        QVERIFY(connection.Execute("CREATE TABLE Log (ID INTEGER PRIMARY KEY, Time TEXT, Name TEXT, Kind INTEGER)"));
        QBENCHMARK_ONCE
        {
            for (int i = 0; i < rowCount; ++i) {
                if (i % batch == 0)
                    connection.BeginTransaction();
                // The result isn't checked here, because a failed insert makes Commit return
                // false.
                connection.Execute("INSERT INTO Log (Time, Name, Kind) VALUES (?, ?, ?)",
                    {"2024-07-03 11:46:40", "Gatehouse, Barrier", i % 7});
                if (i % batch == batch - 1)
                    QVERIFY(connection.Commit());
            }
        }
    }

    void Shell()
    {
        const QString shell = QStandardPaths::findExecutable("sqlite3");
        if (shell.isEmpty())
            QSKIP("The sqlite3 shell is not installed.");
        QByteArray script = "CREATE TABLE Log (ID INTEGER PRIMARY KEY, Time TEXT, Name TEXT, Kind INTEGER);\n";
        for (int i = 0; i < rowCount; ++i) {
            if (i % batch == 0)
                script += "begin immediate;\n";
            script += "INSERT INTO Log (Time, Name, Kind) VALUES ('2024-07-03 11:46:40', 'Gatehouse, Barrier', "
                + QByteArray::number(i % 7) + ");\n";
            if (i % batch == batch - 1)
                script += "commit;\n";
        }
        QProcess process;
        // The script is ready before the clock starts, but process start and CREATE TABLE are
        // measured. Closing the channel ends the shell's input, which lets it exit.
        QBENCHMARK_ONCE
        {
            process.start(shell, {qEnvironmentVariable("SENTREL_HOME") + "/Shell"});
            process.write(script);
            process.closeWriteChannel();
            QVERIFY(process.waitForFinished());
        }
        QCOMPARE(process.exitCode(), 0);
    }
};

SENTREL_TEST_MAIN(BaseDBConnBench)
#include "BaseDBConnBench.moc"
