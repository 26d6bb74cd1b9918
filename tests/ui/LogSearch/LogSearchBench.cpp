/*
 * Times the log page on 90,000 alarm rows: search, sorting, paging and filters, each beside the
 * cost of reading the rows with bare SQLite. Measure runs a step five times and prints the result,
 * while memory is compared with the state after an empty search. The steps build on each other,
 * since sorting, paging and filtering work on the rows that the last measured search left in the
 * page.
 */
#include "Logs.h"

#include "platform/toolkit/Paths.h"
#include "ui/LogSearch/CustomComboBox.h"

#include <QElapsedTimer>
#include <QLineEdit>

#include <malloc.h>
#include <sqlite3.h>
#include <sys/resource.h>

using namespace fixtures;

// 90,000 rows, each in a second of its own. The yardstick is a plain loop that reads the same rows.
class LogSearchBench : public QObject {
    Q_OBJECT

    // The best of five, by the clock and by the processor time of all threads: a busy machine stretches the first.
    // The first round is told too, since only later ones may find memory that the process has touched before.
    static void Measure(
        const char* what, const std::function<void(int)>& work, const std::function<void()>& prepare = [] { })
    {
        double best = 1e9, bestWork = 1e9, firstWork = 0;
        long firstPages = 0;
        for (int round = 0; round < 5; ++round) {
            // Runs before the clock starts, so that bringing the page back to its first state
            // costs the measured step nothing.
            prepare();
            QElapsedTimer timer;
            timer.start();
            const long pagesBefore = GetPagesTouched();
            const std::clock_t before = std::clock();
            work(round);
            best = std::min(best, double(timer.nsecsElapsed()) / 1e6);
            bestWork = std::min(bestWork, double(std::clock() - before) * 1000 / CLOCKS_PER_SEC);
            if (round == 0) {
                firstWork = bestWork;
                firstPages = GetPagesTouched() - pagesBefore;
            }
        }
        qInfo("%s: %.0f ms, %.0f ms of work (%.0f the first time, with %ld fresh pages)", what, best, bestWork,
            firstWork, firstPages);
    }

    static long GetPagesTouched()
    {
        // Minor faults are counted for the whole process: pages that the kernel handed over
        // without reading a disk.
        rusage usage{};
        getrusage(RUSAGE_SELF, &usage);
        return usage.ru_minflt;
    }

    // Adds blocks from the heap to those mapped on their own. Memory that was freed but is still
    // kept by malloc does not count.
    static double MegabytesInUse() { return double(mallinfo2().uordblks + mallinfo2().hblkhd) / 1024 / 1024; }

    static void ReadPlainly(int)
    {
        sqlite3* database = nullptr;
        sqlite3_open(qPrintable(SentrelGUIToolkit::GetTargetPathFile("Local")), &database);
        // A connection of its own may meet the client's writer; it then waits up to 30 seconds
        // instead of failing at once.
        sqlite3_busy_timeout(database, 30000);
        sqlite3_stmt* query = nullptr;
        sqlite3_prepare_v2(database,
            qPrintable(QString("SELECT * FROM AlarmLog WHERE OccurTime >= '2000' AND UserID = %1 ORDER BY OccurTime")
                    .arg(User("root").GetID())),
            -1, &query, nullptr);
        int rows = 0;
        for (std::string text; sqlite3_step(query) == SQLITE_ROW; ++rows) {
            for (int column = 0; column < sqlite3_column_count(query); ++column) {
                // Each cell is really fetched, and texts are copied into a string, because
                // stepping alone would leave out work that the search has to do.
                if (sqlite3_column_type(query, column) == SQLITE_TEXT)
                    text = reinterpret_cast<const char*>(sqlite3_column_text(query, column));
                else
                    sqlite3_column_int(query, column);
            }
        }
        sqlite3_finalize(query);
        sqlite3_close(database);
        QCOMPARE(rows, 90000);
    }

private slots:
    void NinetyThousandRows()
    {
        StartClient();
        CLocalLogWidget& page = OpenLogPage();
        AddAlarms(90000, 1);
        // Searches two seconds before the first row, which empties the table, and then sets the
        // full range without searching. One row a second from Day() on ends at Day() + 89999.
        const auto searchNothing = [&] {
            SetRange(page, Day() - 2, Day() - 1);
            Click(page, "pSearchBtn");
            SetRange(page, Day(), Day() + 89999);
        };
        searchNothing();
        const double idle = MegabytesInUse();
        Measure("plain loop", ReadPlainly);
        Measure("search", [&](int) { Click(page, "pSearchBtn"); }, searchNothing);
        QCOMPARE(ShownRows(page).rowCount(), 90000);
        qInfo("%.1f MB more", MegabytesInUse() - idle);

        SentrelGUIToolkit::CFilterTreeView& view = *ShownTable(page).GetTreeView();
        // The direction changes with each round, so no round finds the rows already in order.
        Measure(
            "sort by name", [&](int round) { view.sortByColumn(ClientColumn::ObjectName, Qt::SortOrder(round % 2)); });
        // Each round turns to another page, 500 to 504 of 900 with a hundred rows each, and
        // repaint draws it at once, so that the drawing is timed too.
        Measure("turn a page", [&](int round) {
            view.OnCurrentPageChanged(500 + round);
            view.repaint();
        });
        Click(page, "pFilterBtn");
        const QWidget& frame = Find(page, "pFilterFrame");
        Find<CCustomComboBox>(frame, "pConditionB").SetCheckedItems({"Sensor Alarm", "Video lost Alarm"});
        Measure("filter by conditions", [&](int) { Click(frame, "pFilterBtn"); });
        Click(frame, "pKeywordBtn");
        Type(frame, "pKeywordEdt", "looked");
        Measure("filter by keyword", [&](int) { Click(frame, "pFilterBtn"); });
        QCOMPARE(ShownRows(page).rowCount(), 900);
        searchNothing();
        qInfo("%.1f MB more after the next search", MegabytesInUse() - idle);

        // The longest that another thread waits for the database.
        qint64 longest = 0;
        {
            // The thread is stopped and joined at the end of this block, so longest can be read
            // afterwards without a lock. Its rows are dated 1999 and stay outside the range
            // searched.
            const std::jthread writer([&](const std::stop_token& stop) {
                for (QElapsedTimer timer; !stop.stop_requested(); QThread::msleep(1)) {
                    timer.start();
                    sentrel::LocalDatabase().Execute("INSERT INTO AlarmLog (LogType, OccurTime) VALUES (3, '1999')");
                    longest = std::max(longest, timer.elapsed());
                }
            });
            Click(page, "pSearchBtn");
        }
        qInfo("an alarm row waits at most %lld ms meanwhile", longest);
    }
};

SENTREL_CLIENT_TEST_MAIN(LogSearchBench)
#include "LogSearchBench.moc"
