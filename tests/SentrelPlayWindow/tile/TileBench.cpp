/*
 * Measures the processor time of a grid of live pictures, once on bare preview widgets and once on
 * whole tiles, for one picture and for sixteen. Tiles starts the client and passes the Yard camera
 * to Measure, which builds the window, lets it settle and reads the process and thread clocks
 * before and after a fixed run. The bench object is itself the camera source that the tiles are
 * given.
 */
#include "Tiles.h"

#include <QGridLayout>

#include <deque>

using namespace fixtures;

// What whole tiles cost in a window of 1920 x 1080, in % of one core, each with an icon over its picture. The yardstick
// is the same pictures on bare widgets, which VideoBench holds against ffmpeg.
class TileBench : public QObject, CLiveViewControllerPlugin {
    Q_OBJECT

    static constexpr int Seconds = 3;

    sentrel::ICamera* GetCamera(int id) override { return Groups().GetICamera(id); }

    // The clock counts seconds of work, not of the wall: 0.3 s used in a run of 3 s gives 10 %,
    // and several busy threads together may pass 100 %.
    static double CpuSeconds(clockid_t clock)
    {
        timespec time{};
        clock_gettime(clock, &time);
        return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
    }

    static void Run(int milliseconds)
    {
        QEventLoop loop;
        QTimer::singleShot(milliseconds, Qt::PreciseTimer, &loop, &QEventLoop::quit);
        loop.exec();
    }

    void Measure(sentrel::ID camera, int columns, bool isBare)
    {
        QWidget screen;
        auto* grid = new QGridLayout(&screen);
        grid->setContentsMargins({});
        grid->setSpacing(0);
        // A deque keeps its elements in place while it grows, so a running preview is not moved.
        // Being declared after the screen, the previews are also destroyed before the widgets they
        // draw on.
        std::deque<Livora::CPreviewICamera> previews;
        for (int place = 0; place < columns * columns; ++place) {
            auto* tile = isBare ? nullptr : new CStreamPlayWindow({}, {}, this, nullptr, &screen);
            QWidget* window = isBare ? new QWidget : tile;
            grid->addWidget(window, place / columns, place % columns);
            if (isBare) {
                previews.emplace_back().SetParam(GetCamera(camera));
                previews.back().StartPreview(window, Livora::CBasePreview::MainStream);
            } else {
                tile->StartPreview(camera, Livora::CBasePreview::MainStream);
            }
        }
        screen.resize(1920, 1080);
        screen.show();
        Site("alarm Gate motion 1 for=60");
        // The start of the streams is kept out of the figures.
        Run(700);
        const double all = CpuSeconds(CLOCK_PROCESS_CPUTIME_ID), gui = CpuSeconds(CLOCK_THREAD_CPUTIME_ID);
        Run(Seconds * 1000);
        qInfo("%2d %s: %.1f %%, of which the GUI thread %.1f %%", columns * columns, isBare ? "bare widgets" : "tiles",
            (CpuSeconds(CLOCK_PROCESS_CPUTIME_ID) - all) * 100 / Seconds,
            (CpuSeconds(CLOCK_THREAD_CPUTIME_ID) - gui) * 100 / Seconds);
    }

private slots:
    void Tiles()
    {
        const sentrel::ID camera = StartClientWithCameras()[Yard];
        for (const int columns : {1, 4}) {
            for (const bool isBare : {false, true})
                Measure(camera, columns, isBare);
        }
    }
};

SENTREL_CLIENT_TEST_MAIN(TileBench)
#include "TileBench.moc"
