/*
 * Times how long saving takes after one camera's settings were copied to many others, for motion
 * events, for record schedules and for schedules kept on a single storage server. A made-up site
 * of 64 recorders is imported once, and then its answers are slowed down. A timing resets the
 * site, changes the first camera, picks the targets and starts the clock just before the save. The
 * first two kinds are compared between one recorder and all of them, the third with the bare time
 * of the answers it needs.
 */
#include "api/records/Recording.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "EventPage.h"
#include "ui/RecordSchedule/RecordSchedule.h"
#include "ui/Trees/CopytoDlg.h"

#include <QComboBox>
#include <QElapsedTimer>
#include <QTimer>

#include <ctime>

using namespace fixtures;

// A copy goes to the recorders side by side: with 64 of them it may take at most three times as long as with one.
// A single storage server answers one question after the other, two for each camera. It may take hardly longer than
// those answers alone.
namespace {

constexpr int Recorders = 64;
constexpr int CamerasOfEach = 16;
constexpr int AnswerMilliseconds = 20;
constexpr double MostTimes = 3;
constexpr int ServerAnswerMilliseconds = 5;
constexpr int AnswersForCamera = 2; // its record is read and written
constexpr double MostTimesOfAnswers = 1.5;
constexpr qint64 LongestWorkMilliseconds = 200; // of the GUI thread at one go

// Two digits, filled up with a zero: 1 gives R01 and 64 gives R64.
QString NameOf(int recorder)
{
    return QString("R%1").arg(recorder, 2, 10, QChar('0'));
}

QByteArray DescribeSite()
{
    QString site = R"(<site user="admin" password="secret">)";
    for (int recorder = 1; recorder <= Recorders; ++recorder) {
        site += QString(R"(<device name="%1" address="10.0.0.%2">)").arg(NameOf(recorder)).arg(recorder);
        for (int camera = 1; camera <= CamerasOfEach; ++camera)
            site += QString(R"(<camera name="%1"/>)").arg(camera);
        site += "</device>";
    }
    site += R"(<device name="Vault" kind="storage" type="203" address="10.0.1.1" groups="16" disks="2"/>)";
    return site.toUtf8() + "</site>";
}

// How long the GUI thread has worked at one go. Unlike the clock, its own time leaves out what a busy machine makes it
// wait.
class CLongestWork {
public:
    CLongestWork()
    {
        m_tick.callOnTimeout([this] { Count(); });
        // The tick can come only when the event loop gets its turn, so what the thread worked
        // between two ticks was done at one go.
        m_tick.start(1);
    }

    qint64 Count()
    {
        // Stores the present reading and takes the former one in a single step: readings of 120
        // and then 150 count as 30.
        const qint64 before = std::exchange(m_worked, GetThreadTime());
        return m_longest = std::max(m_longest, m_worked - before);
    }

private:
    static qint64 GetThreadTime()
    {
        timespec time{};
        // This clock belongs to the calling thread, so Count has to be called on the GUI thread.
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return time.tv_sec * 1000 + time.tv_nsec / 1000000;
    }

    QTimer m_tick;
    // Starts with the thread's present time and not with 0, or all the work before the measurement
    // would count as the first stretch.
    qint64 m_worked = GetThreadTime();
    qint64 m_longest = 0;
};

} // namespace

class CopyToAllBench : public QObject {
    Q_OBJECT

    // Switches the first camera off, with a sound, and copies that.
    static qint64 TimeCopy(int recorders)
    {
        // Both timings have to start from the same settings, or the second copy would find its
        // work already done.
        Site("reset *");
        Choose("R01");
        Choose("R01_1");
        TickRow("m_pTableWidget_Motion_Other", "Audio Warning");
        Click(EventPage(), "m_pcheckBox_Motion");
        QStringList groups;
        for (int recorder = 1; recorder <= recorders; ++recorder)
            groups << NameOf(recorder);
        CopyTo(groups);
        // Drops the writes so far, because those of the save are counted below.
        TakeWrites();
        QElapsedTimer timer;
        timer.start();
        const QString told = Save();
        const qint64 elapsed = timer.elapsed();
        // The first camera counts too: 64 recorders with 16 cameras make 1024 writes. A copy that
        // left some out would be quick for the wrong reason, so the run ends here.
        if (told != "Save successful." || TakeWrites().size() != recorders * CamerasOfEach)
            qFatal("The copy is not whole: %s", qPrintable(told.left(500)));
        return elapsed;
    }

    static Sentrel::CRecordSchedule& ShowFirstSchedule()
    {
        auto& page = ShowPage<Sentrel::CRecordSchedule>("RecordSchedule");
        auto& tree = Find<QTreeView>(page, "m_pGroupView");
        // Going by way of the second camera makes the page change even if the first one is still
        // shown from the run before. Without a change of ID there would be nothing to wait for.
        for (const char* camera : {"R01_2", "R01_1"}) {
            const sentrel::ID before = page.GetCameraID();
            tree.setCurrentIndex(FindRow(tree, camera));
            if (!QTest::qWaitFor([&] { return page.GetCameraID() != before; }))
                qFatal("The page does not follow its tree.");
        }
        return page;
    }

    static void CopySchedule(Sentrel::CRecordSchedule& page, const char* item, int recorders)
    {
        InDialog<CCopytoDlg>([&](CCopytoDlg& dialog) {
            auto& targets = Find<QTreeView>(dialog, "m_pCopyTree");
            for (int recorder = 1; recorder <= recorders; ++recorder) {
                targets.setCurrentIndex(FindRow(targets, NameOf(recorder)));
                // The space bar ticks the current row, so the row has to be made current first.
                QTest::keyClick(&targets, Qt::Key_Space);
            }
            Click(dialog, item);
            Confirm(dialog);
        });
        Click(page, "m_pBtnCopyto");
    }

    // Switches the first camera's recording off, and copies that.
    static qint64 TimeScheduleCopy(int recorders)
    {
        Site("reset *");
        auto& page = ShowFirstSchedule();
        Click(page, "m_pCheckBoxDVR");
        CopySchedule(page, "m_pCheckBoxItem1", recorders);
        // Forgets the calls made while the page was filled, so that the count below is that of the
        // save.
        Site("calls clear");
        QElapsedTimer timer;
        timer.start();
        Click(page, "m_pBtnSave");
        const qint64 elapsed = timer.elapsed();
        const QString told = TakeNotice();
        if (told != "Save successful." || SiteCalls("SetDVRConfig").size() != recorders * CamerasOfEach)
            qFatal("The copy is not whole: %s", qPrintable(told.left(500)));
        return elapsed;
    }

    // Lets the storage server record the first camera, and copies that.
    static void TimeServerCopy()
    {
        sentrel::IAbstractDevice& vault = AddDevice("Vault");
        Site(QString("slow Vault %1").arg(ServerAnswerMilliseconds));
        auto& page = ShowFirstSchedule();
        Click(page, "m_pCheckBoxNVR");
        for (const auto& [list, text] : {std::pair("m_pComboBoxNVR", "Vault"),
                 std::pair("m_pComboBoxNVRSchedule", "Weekend Template"), std::pair("m_pComboBoxRelatedHD", "2")}) {
            auto& combo = Find<QComboBox>(page, list);
            combo.setCurrentText(text);
            // Qt sends activated only for a choice made by the user and not for setCurrentText, so
            // the page has to be told by hand.
            emit combo.activated(combo.currentIndex());
        }
        CopySchedule(page, "m_pCheckBoxItem3", Recorders);
        Site("calls clear");
        // Created after the choices and the copy dialog, whose work is not to be measured.
        CLongestWork work;
        QElapsedTimer timer;
        timer.start();
        Click(page, "m_pBtnSave");
        const qint64 elapsed = timer.elapsed();
        // Takes in the last stretch as well, which no tick may have followed yet.
        const qint64 longestWork = work.Count();
        if (const QString told = TakeNotice(); told != "Save successful.")
            qFatal("The copy is not whole: %s", qPrintable(told.left(500)));
        const auto calls = SiteCalls("Vault").size();

        timer.restart();
        // The yardstick: 64 * 16 * 2 = 2048 questions, one after the other. At 5 ms each they take
        // at least 10.24 seconds, so the save may take 1.5 times that, about 15.4 seconds. As it
        // is measured on the same machine, a slow one stretches both sides.
        for (int answer = 0; answer < Recorders * CamerasOfEach * AnswersForCamera; ++answer)
            CStreamConfigSDK().GetRecordCfg(vault.GetUserID(), 1);
        const qint64 answers = timer.elapsed();
        qInfo("To one storage server, %d ms an answer: %lld ms with %lld calls, and the answers for the cameras alone "
              "%lld ms. The GUI thread worked for at most %lld ms at one go.",
            ServerAnswerMilliseconds, elapsed, qint64(calls), answers, longestWork);
        QVERIFY(double(elapsed) <= MostTimesOfAnswers * double(answers));
        QVERIFY(longestWork <= LongestWorkMilliseconds);
    }

private slots:
    void sixtyFourRecordersTakeHardlyLongerThanOne()
    {
        StartClient({.Site = DescribeSite()});
        Controller().SetEnableDeviceMgr(sentrel::Device::StorageServer, true);
        for (int recorder = 1; recorder <= Recorders; ++recorder)
            ImportDevice(NameOf(recorder).toStdString());
        // Messages from the import would otherwise be taken for the answer to a save.
        TakeNotices();
        // The answers are slowed down only now, so that importing 64 recorders does not take
        // longer too.
        Site(QString("slow * %1").arg(AnswerMilliseconds));
        const qint64 one = TimeCopy(1);
        const qint64 all = TimeCopy(Recorders);
        qInfo("A copy to the other cameras of one recorder: %lld ms; of %d recorders: %lld ms.", one, Recorders, all);
        const qint64 oneSchedule = TimeScheduleCopy(1);
        const qint64 allSchedules = TimeScheduleCopy(Recorders);
        qInfo("The same for record schedules: %lld ms; %lld ms.", oneSchedule, allSchedules);
        // The limits come after the printing, so the figures are there even when one is broken. If
        // one recorder took 200 ms, all 64 might take 600.
        QVERIFY(double(all) <= MostTimes * double(one));
        QVERIFY(double(allSchedules) <= MostTimes * double(oneSchedule));
        TimeServerCopy();
    }
};

SENTREL_CLIENT_TEST_MAIN(CopyToAllBench)
#include "CopyToAllBench.moc"
