/*
 * Checks the conversions between seconds since 1970, texts and DVR times in a fixed time zone. A
 * row holds a time, its local text and the time that both ways back must give. The last differs
 * from the first only where a text stands for two times.
 */
#include "platform/rivet/TimeUtil.h"
#include "api/DeviceRecords.h"
#include "fixtures/TestMain.h"

#include <ctime>

using namespace Rivet::TimeUtil;

class TimeUtilTest : public QObject {
    Q_OBJECT
private slots:
    // Clocks are put back on 27 October 2024: 02:00 to 03:00 occurs twice.
    void initTestCase()
    {
        // The rule is written out, so no zone files are needed. The sign is that of POSIX: -1
        // means one hour ahead of UTC. Summer time lasts from the last Sunday in March to the last
        // one in October, at 03:00.
        qputenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3");
        // Makes the C library read the changed variable.
        tzset();
    }

    void TextsAreLocalTime_data()
    {
        QTest::addColumn<qint64>("time");
        QTest::addColumn<QString>("text");
        QTest::addColumn<qint64>("back");
        // In UTC this is still 2023-12-31 23:59:59, so a forgotten zone shows even in the year.
        QTest::newRow("winter") << qint64(1704067199) << "2024-01-01 00:59:59" << qint64(1704067199);
        QTest::newRow("summer") << qint64(1720000000) << "2024-07-03 11:46:40" << qint64(1720000000);
        QTest::newRow("before 1970") << qint64(-86400) << "1969-12-31 01:00:00" << qint64(-86400);
        QTest::newRow("hour before the change") << qint64(1729987199) << "2024-10-27 01:59:59" << qint64(1729987199);
        // The text does not say which 02:30 is meant. The way back takes the later one, in winter
        // time, 3600 seconds after the one that went in.
        QTest::newRow("double hour, first") << qint64(1729989000) << "2024-10-27 02:30:00" << qint64(1729992600);
        QTest::newRow("double hour, second") << qint64(1729992600) << "2024-10-27 02:30:00" << qint64(1729992600);
        QTest::newRow("after the change") << qint64(1729994400) << "2024-10-27 03:00:00" << qint64(1729994400);
    }

    void TextsAreLocalTime()
    {
        QFETCH(const qint64, time);
        QFETCH(const QString, text);
        QFETCH(const qint64, back);
        QCOMPARE(QString::fromStdString(TimeT2StrDatetime(time)), text);
        // The date and the space after it are 11 characters.
        QCOMPARE(QString::fromStdString(TimeT2StrTime(time)), text.mid(11));
        QCOMPARE(
            QString::fromStdString(TimeT2StrShortDatetime(time)), QString(text).remove(QRegularExpression("[-: ]")));
        QCOMPARE(qint64(StrDatetime2TimeT(text.toStdString())), back);
        QCOMPARE(qint64(DVRTime2TimeT(TimeT2DVRTime(time))), back);
    }

    void TextsThatAreNoTimes()
    {
        // Texts that are too short, here of 0 and 16 characters, give 0. One of the full 19
        // characters that is no time gives -1.
        QCOMPARE(StrDatetime2TimeT(""), 0);
        QCOMPARE(StrDatetime2TimeT("2024-01-01 00:00"), 0);
        QCOMPARE(StrDatetime2TimeT("never on this day !"), -1);
        // The years of these times have far more than four digits, yet the text must keep its
        // usual length.
        QCOMPARE(TimeT2StrDatetime(std::numeric_limits<std::int64_t>::max()).size(), std::size_t(19));
        QCOMPARE(TimeT2StrDatetime(std::numeric_limits<std::int64_t>::min()).size(), std::size_t(19));
    }

    void DaysBeginAtMidnight()
    {
        // Taken before now, so the comparison holds even if midnight passes between the two lines.
        const std::int64_t today = GotoDay(0);
        const std::int64_t now = std::time(nullptr);
        QVERIFY(today <= now);
        QVERIFY(GotoDay(1) > now);
        // 400 days include both changes of the clock. Counting 86400 seconds for a day would miss
        // midnight by an hour whenever only one end lies in summer time.
        for (const int days : {-400, -30, 0, 1, 180})
            QCOMPARE(TimeT2StrTime(GotoDay(days)), std::string("00:00:00"));
    }
};

SENTREL_TEST_MAIN(TimeUtilTest)
#include "TimeUtilTest.moc"
