/*
 * Checks how raw download notices become events: type 6 is kept, 7 and -1 turn into 0, and value2
 * comes out ahead of value1.
 */
#include "SentrelPlayWindow/common/DownloadEvents.h"

#include <QTest>

using namespace SentrelPlayWindow;

class DownloadEventsTest : public QObject {
    Q_OBJECT

private slots:
    void UnknownTypesBecomeZero()
    {
        // The first pair names the element type; the braced ones are converted to it.
        for (const auto& [notice, event] : {std::pair(6, 6), {7, 0}, {-1, 0}}) {
            QCOMPARE(CPlaybackDownloadEvent({.type = notice}).GetType(), event);
            QCOMPARE(CEventDownloadEvent({.type = notice}).GetType(), event);
        }
    }

    void TheLaterValueComesFirst()
    {
        const CEventDownloadEvent event({.value1 = 1, .value2 = 2});
        QCOMPARE(std::pair(event.GetParam3(), event.GetParam4()), std::pair(2, 1));
    }
};

QTEST_APPLESS_MAIN(DownloadEventsTest)
#include "DownloadEventsTest.moc"
