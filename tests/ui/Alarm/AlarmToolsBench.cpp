/*
 * Times two alarm tools with one recorder and again with 64, where an answer costs 50 ms, and
 * fails when the devices seem to be asked one after another. Each test adds one recorder, measures
 * the dialog, adds the other 63 and measures again. The recorders log in without delay; only the
 * measured part is slow.
 */
#include "Alarms.h"
#include "platform/common/SideBySide.h"
#include "ui/AlarmTools/AlarmIOControlDialog.h"
#include "ui/AlarmTools/DeviceSetalarm.h"

#include <QElapsedTimer>

using namespace fixtures;

// A full site of 64 recorders with slow answers. The tools ask them side by side.
class AlarmToolsBench : public QObject {
    Q_OBJECT

private slots:
    void initTestCase();

    void OutputsAreRead();
    void DevicesAreArmedSideBySide();

private:
    static constexpr int Recorders = 64;
    static constexpr int MostTimesAsLong = 3;
    static constexpr int Slowness = 50; // milliseconds for an answer

    static qint64 Measure(const std::function<void()>& use)
    {
        QElapsedTimer time;
        time.start();
        use();
        return time.elapsed();
    }
    static void Compare(const char* what, qint64 one, qint64 all)
    {
        qInfo("%s: %lld ms for one device, %lld ms for %d", what, one, all, Recorders);
        // If one device needs 100 ms, all 64 may take 300 ms. One after another they would need
        // about 6400 ms.
        QVERIFY(all <= MostTimesAsLong * one);
    }
    // Adds the half-open range [from, to), so that 0, 1 followed by 1, 64 makes up the full site
    // without a duplicate.
    static void AddRecorders(int from, int to)
    {
        Site("slow * 0");
        for (int number = from; number < to; ++number)
            AddDevice("R" + std::to_string(number));
        for (int number = from; number < to; ++number) // each log-in arms its device
            QTRY_VERIFY(Site(QString("state R%1").arg(number)).contains("guard on"));
        // Slowed only after the last device is armed: a log-in still under way would otherwise run
        // into the measurement.
        Site(QString("slow * %1").arg(Slowness));
    }
};

void AlarmToolsBench::initTestCase()
{
    QByteArray site = "<site user='admin' password='secret'>";
    for (int number = 0; number < Recorders; ++number) {
        const QByteArray text = QByteArray::number(number);
        site +=
            "<device name='R" + text + "' address='10.0.2." + text + "'><camera name='C'/><output name='O'/></device>";
    }
    StartClient({.Site = site + "</site>"});
    MainWindow();
}

void AlarmToolsBench::OutputsAreRead()
{
    const auto open = [] { CAlarmIOControlDialog(&MainWindow()).show(); };
    AddRecorders(0, 1);
    const qint64 one = Measure(open);
    AddRecorders(1, Recorders);
    Compare("I/O Control opens", one, Measure(open));
}

void AlarmToolsBench::DevicesAreArmedSideBySide()
{
    const auto disarmAll = [] {
        CDeviceSetalarm dialog(&MainWindow());
        QAbstractItemModel& model = *Find<QAbstractItemView>(dialog, "m_pViewEncoderSetalarm").model();
        for (int row = 0; row < model.rowCount(); ++row)
            model.setData(model.index(row, 0), Qt::Unchecked, Qt::CheckStateRole);
        dialog.GetConfirmBtn()->click();
    };
    AddRecorders(0, 1);
    const qint64 one = Measure(disarmAll);
    AddRecorders(1, Recorders);
    const qint64 all = Measure(disarmAll);
    const std::function<void()> answer = [] { std::this_thread::sleep_for(std::chrono::milliseconds(Slowness)); };
    // The bare cost of 64 such waits side by side. It is logged for comparison and takes no part
    // in the verdict.
    const qint64 answers = Measure([&] { sentrel::RunSideBySide({Recorders, answer}); });
    qInfo("Device Setalarm disarms: %lld ms for one device, %lld ms for %d, whose answers alone take %lld ms", one, all,
        Recorders, answers);
    // The first measurement has already disarmed R0, so 63 devices are left to change. At 50 ms
    // each, in turn, they would take at least 3150 ms.
    QVERIFY(all < (Recorders - 1) * Slowness);
}

SENTREL_CLIENT_TEST_MAIN(AlarmToolsBench)
#include "AlarmToolsBench.moc"
