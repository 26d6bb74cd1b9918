/*
 * Measures processor time, the wait for the first picture and memory use of live previews, and
 * prints the figures. Measure() reads the process and thread clocks around a stretch of the event
 * loop, and FfmpegSeconds() takes the time of a finished child process for comparison. A slow
 * result fails nothing: the one check is that no stream or thread is left after the many starts
 * and stops.
 */
#include "fixtures/TestMain.h"
#include "media/Video.h"

#include <QElapsedTimer>

#include <ctime>
#include <malloc.h>
#include <sys/resource.h>
#include <unistd.h>

// What live video costs in a window of 1920 x 1080, in % of one core. The yardstick is ffmpeg, which only scales as
// many pictures of the kind that the device SDK delivers, with the fastest of its smooth scalers. Ours includes the
// simulated cameras and the painting.
class VideoBench : public QObject {
    Q_OBJECT

    static constexpr int Seconds = 4;
    static constexpr QSize Screen{1920, 1080};

    struct Cost {
        // The first two are percentages, and "all" can pass 100 when several threads are busy. The
        // last is an average for one tile.
        double all, gui, picturesASecond;
    };

    static double CpuSeconds(clockid_t clock)
    {
        timespec time{};
        clock_gettime(clock, &time);
        return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
    }

    static void Run(int milliseconds)
    {
        // A plain sleep would stop the painting that is to be measured, as that happens on this
        // thread.
        QEventLoop loop;
        // A coarse timer may be off by 5 %, or 200 ms in 4 seconds, and the results are divided by
        // the nominal time.
        QTimer::singleShot(milliseconds, Qt::PreciseTimer, &loop, &QEventLoop::quit);
        loop.exec();
    }

    static Cost Measure(TestCamera& camera, int columns, bool record)
    {
        Window screen(Screen);
        const QSize size = Screen / columns;
        // A deque grows without moving its elements, so the previews stay where the library first
        // saw them.
        std::deque<Livora::CPreviewICamera> previews;
        int painted = 0;
        for (int i = 0; i < columns * columns; ++i) {
            auto* tile = new QWidget(&screen);
            // With 4 columns a tile is 480 x 270, and tile 5 lies in column 1 of row 1, at (480,
            // 270).
            tile->setGeometry(QRect(QPoint(i % columns * size.width(), i / columns * size.height()), size));
            tile->show();
            Livora::CPreviewICamera& preview = previews.emplace_back();
            preview.SetParam(&camera);
            preview.StartPreview(tile, Livora::CBasePreview::MainStream);
            preview.RegisterDrawFun([](long, QPainter*, void* count) { ++*static_cast<int*>(count); }, &painted);
            if (record)
                preview.StartRecord();
        }
        // Leaves the cost of starting, and the pictures counted meanwhile, out of the measurement.
        Run(700);
        painted = 0;
        const double all = CpuSeconds(CLOCK_PROCESS_CPUTIME_ID), gui = CpuSeconds(CLOCK_THREAD_CPUTIME_ID);
        Run(Seconds * 1000);
        // 0.8 seconds of processor time within 4 give 20 %. 1,600 pictures painted in 16 tiles
        // give 1,600 / 4 / 4 / 4 = 25 a second.
        return {(CpuSeconds(CLOCK_PROCESS_CPUTIME_ID) - all) * 100 / Seconds,
            (CpuSeconds(CLOCK_THREAD_CPUTIME_ID) - gui) * 100 / Seconds, double(painted) / Seconds / columns / columns};
    }

    static double FfmpegSeconds(int pictures, QSize size, const char* format, const char* scaler)
    {
        // The system adds a child's time once it has ended and been waited for, which
        // QProcess::execute() does. The sum covers earlier children too, hence the subtraction.
        const auto children = [] {
            rusage usage{};
            getrusage(RUSAGE_CHILDREN, &usage);
            return double(usage.ru_utime.tv_sec + usage.ru_stime.tv_sec)
                + double(usage.ru_utime.tv_usec + usage.ru_stime.tv_usec) / 1e6;
        };
        const double before = children();
        // The source makes one picture and repeats it, so its own cost hardly counts. The line is
        // split at the spaces, so no argument may contain one.
        QProcess::execute("ffmpeg",
            QString("-v error -filter_threads 1 -f lavfi -i smptebars=s=704x576:d=0.04,format=%4,loop=-1:1 -frames:v "
                    "%1 -vf "
                    "scale=%2:%3:flags=%5,format=bgr0 -f null -")
                .arg(pictures)
                .arg(size.width())
                .arg(size.height())
                .arg(format, scaler)
                .split(' '));
        return children() - before;
    }

    static double ResidentMegabytes()
    {
        malloc_trim(0); // what is free but not yet given back varies by whole pictures
        QFile file("/proc/self/statm");
        file.open(QIODevice::ReadOnly);
        // The second field is the resident size in pages: 25,600 pages of 4,096 bytes are 100 MB.
        return file.readAll().split(' ').value(1).toDouble() * getpagesize() / 1024 / 1024;
    }

    // Milliseconds up to the first painted picture.
    double StartAndStop(Tile& tile)
    {
        QElapsedTimer timer;
        timer.start();
        QEventLoop loop;
        tile.preview.SetParam(&m_dome);
        tile.preview.StartPreview(tile.window.get(), Livora::CBasePreview::MainStream);
        // Setting this after the start misses no picture, because painting waits for the event
        // loop below.
        tile.preview.RegisterDrawFun(
            [](long, QPainter*, void* user) { static_cast<QEventLoop*>(user)->quit(); }, &loop);
        loop.exec();
        const double milliseconds = double(timer.nsecsElapsed()) / 1e6;
        // Stopped before the local loop goes out of scope, as the draw function still points to
        // it.
        tile.preview.StopPreview();
        return milliseconds;
    }

    VideoSite m_site;
    TestCamera m_yard{"Yard", 1}, m_dome{"Dome", 2};

private slots:
    void Tiles()
    {
        for (const int columns : {1, 4}) {
            const Cost cost = Measure(m_yard, columns, false);
            const int tiles = columns * columns;
            const auto ffmpeg = [&](const char* format, const char* scaler) {
                // A run with a single picture shows what starting ffmpeg costs, and that is taken
                // off. For 16 tiles the long run scales 25 x 4 x 16 = 1,600 pictures.
                const double start = FfmpegSeconds(1, Screen / columns, format, scaler);
                return (FfmpegSeconds(25 * Seconds * tiles, Screen / columns, format, scaler) - start) * 100 / Seconds;
            };
            qInfo("%2d tiles: %.1f %%, of which the GUI thread %.1f %%, %.1f pictures a second", tiles, cost.all,
                cost.gui, cost.picturesASecond);
            const double yardstick = ffmpeg("bgr0", "fast_bilinear");
            qInfo(
                "ffmpeg: %.1f %%, so we need %.2f times that; from YUV 4:2:0, with 3/8 of the bytes, it needs %.1f %%",
                yardstick, cost.all / yardstick, ffmpeg("yuv420p", "bilinear"));
        }
    }

    void Recording()
    {
        // The Dome has sound, so the difference between the two runs includes recording it.
        const double watching = Measure(m_dome, 1, false).all, recording = Measure(m_dome, 1, true).all;
        qInfo("watching %.1f %%, recording with sound adds %.1f %%", watching, recording - watching);
    }

    void StartsAndStops()
    {
        Tile tile(Screen);
        std::vector<double> times;
        for (int i = 0; i < 50; ++i)
            times.push_back(StartAndStop(tile));
        qInfo("first picture: %.0f ms the first time, %.0f ms at most", times.front(), std::ranges::max(times));
        // Taken after 50 rounds, so that what is set up once and kept does not look like growth.
        const double before = ResidentMegabytes();
        for (int i = 0; i < 1000; ++i)
            StartAndStop(tile);
        qInfo("memory: %.1f MB, after 1,000 more starts and stops %.1f MB", before, ResidentMegabytes());
        QVERIFY(VideoSite::NothingIsLeft());
    }
};

SENTREL_TEST_MAIN(VideoBench)
#include "VideoBench.moc"
