/*
 * Measures how long the snapshot explorer takes to show the first page of a search that finds
 * 5,000 pictures, and checks that no more files are opened than the page shows. AddSnapshots fills
 * the folder and the index, an inotify watch notes which files are opened, and the test times the
 * page, then its pictures, then plain loading of as many files for comparison.
 */
#include "platform/toolkit/PicLabelList.h"
#include "ui/FileExplorers/Explorer.h"
#include "ui/LocalFiles/LocalFiles.h"

#include <QElapsedTimer>
#include <QPainter>

#include <filesystem>
#include <sys/inotify.h>
#include <unistd.h>

using namespace fixtures;

// A search that finds 5,000 snapshots in full HD.
class FileExplorersBench : public QObject {
    Q_OBJECT

    static constexpr int Snapshots = 5000;
    static constexpr QColor Sky{90, 140, 220};

    static QString PathOf(int number) { return InHome(QString("shots/%1.jpg").arg(number)); }

    // All are names of one file.
    static void AddSnapshots()
    {
        QImage picture(1920, 1080, QImage::Format_RGB32);
        picture.fill(Sky);
        QPainter(&picture).fillRect(0, 700, 1920, 380, QBrush(Qt::darkGreen, Qt::DiagCrossPattern));
        picture.save(InHome("first.jpg"));
        const std::vector<sentrel::ID> cameras = CameraIDs();
        for (int number = 0; number < Snapshots; ++number) {
            const std::string path = PathOf(number).toStdString();
            std::filesystem::create_hard_link(InHome("first.jpg").toStdString(), path);
            // The times run one second apart from midnight, so the last, number 4999, is at
            // 01:23:19 and all belong to today.
            Index().AddPictureFile(cameras[number % cameras.size()], std::to_string(number) + ".jpg", path,
                QDate::currentDate().startOfDay().toSecsSinceEpoch() + number, 200);
        }
    }

    // Needs a non-blocking watch: the loop ends when read finds no more events and fails. The set
    // counts a file once, however often it was opened.
    static qsizetype CountOpenedFiles(int watch)
    {
        QSet<QByteArray> names;
        alignas(inotify_event) char events[4096];
        for (ssize_t size; (size = read(watch, events, sizeof events)) > 0;) {
            for (char* place = events; place < events + size;) {
                const auto* event = reinterpret_cast<inotify_event*>(place);
                if (event->len > 0)
                    names << event->name;
                // Records differ in length: len counts the name with its padding, and the next
                // record starts right behind it.
                place += sizeof *event + event->len;
            }
        }
        return names.size();
    }

private slots:
    void showsTheFirstPage()
    {
        StartClient();
        ImportDevice();
        AddSnapshots();
        auto& explorer = OpenFromMenu<CSnapShotExplorer>("Open Snapshot File");
        auto& grid = Find<SentrelGUIToolkit::CPicLabelList>(explorer, "m_pPicList");
        const int watch = inotify_init1(IN_NONBLOCK);
        QVERIFY(inotify_add_watch(watch, qPrintable(InHome("shots/")), IN_OPEN) >= 0);

        QElapsedTimer timer;
        timer.start();
        Click(explorer, "m_pSearchBtn");
        grid.repaint();
        const qint64 page = timer.elapsed();
        QList<QPoint> shown;
        for (unsigned number = grid.GetFirstPicLsh(); grid.GetPicRect(number).isValid(); ++number)
            shown << grid.GetPicRect(number).center();
        QVERIFY(QTest::qWaitFor([&] {
            const QImage picture = grid.grab().toImage();
            // The middle of a picture is row 540, above the green that starts at 700, so a loaded
            // one shows the sky's blue of 220, well over the limit of 140.
            return std::ranges::all_of(shown, [&](QPoint point) { return qBlue(picture.pixel(point)) > Sky.green(); });
        }));
        const qint64 pictures = timer.elapsed();
        // Read before the comparison below, which opens files in the same folder.
        QCOMPARE(CountOpenedFiles(watch), shown.size());
        close(watch);

        timer.restart();
        for (int number = 0; number < shown.size(); ++number)
            QVERIFY(!QImage(PathOf(number)).scaledToWidth(172, Qt::SmoothTransformation).isNull());
        qInfo("the page stands after %lld ms, its %lld pictures after %lld ms (loading them plainly: %lld ms)", page,
            qint64(shown.size()), pictures, timer.elapsed());
        Screenshot(explorer, "ExplorerOf5000");
    }
};

SENTREL_CLIENT_TEST_MAIN(FileExplorersBench)
#include "FileExplorersBench.moc"
