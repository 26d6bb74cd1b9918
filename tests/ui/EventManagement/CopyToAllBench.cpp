#include "EventPage.h"
#include "ui/RecordSchedule/RecordSchedule.h"
#include "ui/Trees/CopytoDlg.h"

#include <QElapsedTimer>

using namespace fixtures;

// A copy goes to the recorders side by side: with 64 of them it may take at most three times as long as with one.
namespace {

constexpr int Recorders = 64;
constexpr int CamerasOfEach = 16;
constexpr int AnswerMilliseconds = 20;
constexpr double MostTimes = 3;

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
    return site.toUtf8() + "</site>";
}

} // namespace

class CopyToAllBench : public QObject {
    Q_OBJECT

    // Switches the first camera off, with a sound, and copies that.
    static qint64 TimeCopy(int recorders)
    {
        Site("reset *");
        Choose("R01");
        Choose("R01_1");
        TickRow("m_pTableWidget_Motion_Other", "Audio Warning");
        Click(EventPage(), "m_pcheckBox_Motion");
        QStringList groups;
        for (int recorder = 1; recorder <= recorders; ++recorder)
            groups << NameOf(recorder);
        CopyTo(groups);
        TakeWrites();
        QElapsedTimer timer;
        timer.start();
        const QString told = Save();
        const qint64 elapsed = timer.elapsed();
        if (told != "Save successful." || TakeWrites().size() != recorders * CamerasOfEach)
            qFatal("The copy is not whole: %s", qPrintable(told.left(500)));
        return elapsed;
    }

    // Switches the first camera's recording off, and copies that.
    static qint64 TimeScheduleCopy(int recorders)
    {
        Site("reset *");
        auto& page = ShowPage<Sentrel::CRecordSchedule>("RecordSchedule");
        auto& tree = Find<QTreeView>(page, "m_pGroupView");
        for (const char* camera : {"R01_2", "R01_1"}) {
            const sentrel::ID before = page.GetCameraID();
            tree.setCurrentIndex(FindRow(tree, camera));
            if (!QTest::qWaitFor([&] { return page.GetCameraID() != before; }))
                qFatal("The page does not follow its tree.");
        }
        Click(page, "m_pCheckBoxDVR");
        InDialog<CCopytoDlg>([&](CCopytoDlg& dialog) {
            auto& targets = Find<QTreeView>(dialog, "m_pCopyTree");
            for (int recorder = 1; recorder <= recorders; ++recorder) {
                targets.setCurrentIndex(FindRow(targets, NameOf(recorder)));
                QTest::keyClick(&targets, Qt::Key_Space);
            }
            Click(dialog, "m_pCheckBoxItem1");
            Confirm(dialog);
        });
        Click(page, "m_pBtnCopyto");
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

private slots:
    void sixtyFourRecordersTakeHardlyLongerThanOne()
    {
        StartClient({.Site = DescribeSite()});
        for (int recorder = 1; recorder <= Recorders; ++recorder)
            ImportDevice(NameOf(recorder).toStdString());
        TakeNotices();
        Site(QString("slow * %1").arg(AnswerMilliseconds));
        const qint64 one = TimeCopy(1);
        const qint64 all = TimeCopy(Recorders);
        qInfo("A copy to the other cameras of one recorder: %lld ms; of %d recorders: %lld ms.", one, Recorders, all);
        const qint64 oneSchedule = TimeScheduleCopy(1);
        const qint64 allSchedules = TimeScheduleCopy(Recorders);
        qInfo("The same for record schedules: %lld ms; %lld ms.", oneSchedule, allSchedules);
        QVERIFY(double(all) <= MostTimes * double(one));
        QVERIFY(double(allSchedules) <= MostTimes * double(oneSchedule));
    }
};

SENTREL_CLIENT_TEST_MAIN(CopyToAllBench)
#include "CopyToAllBench.moc"
