/*
 * Searches yesterday's simulated recordings from noon on, and checks the files it gets against
 * decoded pictures, playback positions and the tags kept by the device. A search reports by
 * notices, so a test starts it, waits in Found() for the completed state, and then takes the files
 * from the searcher. Both cameras share the log-in that VideoSite made. init() puts the site back
 * before a case, and cleanup() fails the case if a stream or a worker thread is still there after
 * the wait.
 */
#include "fixtures/TestMain.h"
#include "media/Video.h"
#include "platform/replora/SearchLabelFile.h"
#include "platform/replora/SearchSmartFile.h"

using fixtures::Site;
using Files = std::vector<Replora::CPlaybackFile*>;

struct SearchNotices : Replora::CSearchObserver, Notices<Replora::SearchState> {
    void UpdateSearchState(const Replora::SearchState& state) override { Note(state.type, state); }
};

class RecordingSearchTest : public QObject {
    Q_OBJECT

    // A search with its notices.
    template <class Searcher> struct Search {
        // Registered before a search can start, so that the first notice, type 0, is not missed.
        Search() { searcher.RegisterObserver(&notices); }

        Files Found()
        {
            // Stays empty unless the notices since the last take are exactly 0 and 1. A repeated
            // or foreign notice therefore shows up as missing files.
            Files files;
            if (notices.Until(Replora::SearchState::Completed) == (Types{0, 1}))
                searcher.GetFiles(files);
            return files;
        }

        // Members are destroyed in reverse order, so the searcher goes first and cannot call an
        // observer that is already gone.
        SearchNotices notices;
        Searcher searcher;
    };

    // The cells of these columns, at the height of the legs of the figure that walks there.
    struct Columns {
        // Both ends count: Columns(8, 11) sets cells 8, 9, 10 and 11 of the row. The + 1 is there
        // because std::fill stops before its end.
        Columns(int first, int last) { std::fill(cells[Row] + first, cells[Row] + last + 1, 1); }

        static constexpr int Row = 12;
        unsigned char cells[64][96]{};
    };

    static QString Names(const Files& files)
    {
        QStringList names;
        for (const Replora::CPlaybackFile* file : files)
            names << QString::fromStdString(file->GetFileName());
        return names.join(';');
    }

    VideoSite m_site;
    TestCamera m_yard{"Yard", 1}, m_dome{"Dome", 2};
    // Yesterday's noon lies in the past at whatever hour the test runs, and a run across midnight
    // does not shift it, as it is worked out once.
    const qint64 Noon = QDateTime(QDate::currentDate().addDays(-1), QTime(12, 0)).toSecsSinceEpoch();

private slots:
    void init() { VideoSite::Reset(); }
    void cleanup() { QVERIFY(VideoSite::NothingIsLeft()); }

    void FindsTheMovementThatThePicturesShow()
    {
        constexpr int First = 8, Last = 11, CellSize = 32, Seconds = 120;
        QVERIFY(TALV_Ptz(TestCamera::UserID, m_dome.GetChannelNo(), TALV_PTZ_RIGHT, 0, 7)); // the recordings don't turn
        for (const TestCamera* camera : {&m_yard, &m_dome}) {
            Search<Replora::CSearchSmartFile> search;
            QVERIFY(search.searcher.SearchSmartFiles(camera, Noon, Noon + Seconds, Columns(First, Last).cells, 0));
            const Files hits = search.Found();
            // The end is exclusive: a hit from 10 to 13 covers the seconds 10, 11 and 12.
            const auto isHit = [&](qint64 second) {
                return std::ranges::any_of(
                    hits, [=](const auto* hit) { return hit->GetStartTime() <= second && second < hit->GetEndTime(); });
            };
            QList<QImage> moved, empty;
            const int stream = TALV_OpenStream(TestCamera::UserID, camera->GetChannelNo(), 0, "");
            // Both ends of the span are left out because the neighbours of a second are looked at
            // too.
            for (qint64 second = Noon + 1; second < Noon + Seconds; ++second) {
                QImage picture;
                QVERIFY(TALV_ReadPicture(stream, second * 1000 + 500, &picture));
                // A hit may begin or end within a second, so seconds beside a change prove
                // nothing. With a hit from 10 to 13, the seconds 9, 10, 12 and 13 are dropped and
                // 11 counts as moved. The part compared is 128 x 32 pixels at (256, 384), the very
                // cells that were searched.
                if (isHit(second) == isHit(second - 1) && isHit(second) == isHit(second + 1)) // no edge
                    (isHit(second) ? moved : empty) << picture.copy(
                        First * CellSize, Columns::Row * CellSize, (Last - First + 1) * CellSize, CellSize);
            }
            TALV_CloseStream(stream);
            // Checked first, as front() needs a picture and a handful of them would prove little.
            QVERIFY(moved.size() > 2 && empty.size() > 60);
            // Outside the hits the pictures must be identical to the last pixel, and within them
            // none may look like that, so neither a missed movement nor a false hit passes.
            QCOMPARE(empty.count(empty.front()), empty.size());
            QCOMPARE(moved.count(empty.front()), 0);
        }
    }

    void SearchesWithinHitsAndPlaysThem()
    {
        Search<Replora::CSearchSmartFile> search;
        Replora::CSearchSmartFile& searcher = search.searcher;
        QVERIFY(searcher.SearchSmartFiles(&m_yard, Noon, Noon + 120, Columns(4, 12).cells, 0));
        Files hits = search.Found();
        QVERIFY(hits.size() > 3);
        // Kept as numbers because hits is replaced by the result of the second search.
        const qint64 begin = hits[1]->GetStartTime(), end = hits[1]->GetEndTime();
        // The next hit must start after the given time, so the start of hit 0 leads to hit 1. The
        // previous one must have ended by then: the end of hit 1 gives 1, a second earlier gives
        // 0.
        QCOMPARE(searcher.GetNextSmartFileIndex(hits[0]->GetStartTime()), 1U);
        QCOMPARE(searcher.GetNextSmartFileIndex(Noon + 120), searcher.NoFile);
        QCOMPARE(searcher.GetPrevSmartFileIndex(end), 1U);
        QCOMPARE(searcher.GetPrevSmartFileIndex(end - 1), 0U);

        // The middle of the picture is crossed in the second hit, once.
        const Replora::VCATraversePlane line{{0.4F, 0.2F}, {0.4F, 1}};
        // This overload searches within given files in place of a time span, so the result has to
        // lie inside hit 1.
        QVERIFY(searcher.SearchSmartFiles(&m_yard, {hits[1]}, Columns(0, 0).cells, 0, 0, 0, &line, nullptr, 0));
        hits = search.Found();
        QCOMPARE(hits.size(), 1U);
        QVERIFY(hits[0]->GetStartTime() > begin && hits[0]->GetEndTime() < end);
        QCOMPARE(hits[0]->GetEndTime() - hits[0]->GetStartTime(), 1);

        Window window;
        Replora::CPlaybackCamera player;
        QVERIFY(player.SetParams(&window, &m_yard, hits) && player.StartSequencePlayback(0) && player.Pause(true));
        // The position is reached some time after the calls return. Being paused, the player
        // cannot run past it while it is polled.
        QVERIFY(WaitFor([&] { return player.GetOSDTime() == hits[0]->GetStartTime(); }));

        const Replora::VCAIntrusion nowhere;
        QVERIFY(!searcher.SearchSmartFiles(&m_yard, hits, Columns(0, 9).cells, 0, 0, 0, nullptr, &nowhere, 0));
        QCOMPARE(LastError().Code, 3);
    }

    void AStoppedSearchTellsNoPartAsAll()
    {
        struct Searcher : Replora::CBaseSearchFile {
            void Start()
            {
                // The body ends only when it is told to stop, and even then returns true, so the
                // notice 3 has to come from the stop request and not from the result.
                SearchOnThread({}, [this](Files&, sentrel::CameraStruct&, const std::stop_token& stop) {
                    runs = true;
                    while (!stop.stop_requested())
                        std::this_thread::yield();
                    return true;
                });
            }
            std::atomic<bool> runs = false;
        };
        Search<Searcher> search;
        search.searcher.Start();
        // Interrupting earlier might stop the search before its body has begun.
        QVERIFY(WaitFor([&] { return search.searcher.runs.load(); }));
        search.searcher.Interrupt();
        QCOMPARE(search.notices.Take(), (Types{0, 3}));
    }

    void TheDeviceKeepsTags()
    {
        Search<Replora::CSearchLabelFile> search;
        Replora::CSearchLabelFile& tags = search.searcher;
        // Tells a search that could not start, "refused", from one that found no tags, "".
        const auto find = [&](const TestCamera& camera, const std::string& text) {
            return tags.SearchLabelFiles(&camera, Noon, Noon + 100, text) ? Names(search.Found()) : "refused";
        };
        QCOMPARE(tags.InsertLabelFile(Noon, 0, "too early"), tags.NoLabel);
        // Slowed down so that the search is still under way at the first insert.
        Site("slow Gate 300");
        QVERIFY(tags.SearchLabelFiles(&m_yard, Noon, Noon + 100, ""));
        QCOMPARE(tags.InsertLabelFile(Noon + 30, 0, "van"), 0U); // while the search runs
        Site("slow Gate 0");
        // The result is the tag's place in order of time. "man" at 10 s goes before "van" at 30 s,
        // "dog" at 20 s between them, and "cat" comes last as 3, although it lies outside the 100
        // s searched. Then 2 is "van", and deleting 0 takes "man" away, after which there is no 3.
        QCOMPARE(tags.InsertLabelFile(Noon + 10, 0, "man"), 0U);
        QCOMPARE(tags.InsertLabelFile(Noon + 20, 0, "dog"), 1U);
        QCOMPARE(tags.InsertLabelFile(Noon + 500, 0, "cat"), 3U);
        QVERIFY(tags.ModifyLabelFile(2, "red van") && tags.DeleteLabelFiles(0) && !tags.DeleteLabelFiles(3));
        QCOMPARE(Names(search.Found()), "dog;red van;cat");

        Site("reload");
        VideoSite::LogIn();
        // Read anew from the device, "cat" is missing because it lies beyond the span.
        QCOMPARE(find(m_yard, ""), "dog;red van");
        QCOMPARE(find(m_yard, "an"), "red van");
        QCOMPARE(find(m_dome, ""), "");
        Site("refuse Gate 23 call=ChangeTag times=1");
        QCOMPARE(tags.InsertLabelFile(Noon, 0, "refused"), tags.NoLabel);
        QCOMPARE(LastError().Code, 23);

        m_dome.Deleted = true;
        QCOMPARE(find(m_yard, ""), "dog;red van");
        QCOMPARE(find(m_dome, ""), "refused");
        // The refused search has left the searcher without a camera. The insert must not fall back
        // on the Yard, whose tags are compared once more below.
        QCOMPARE(tags.InsertLabelFile(Noon, 0, "for another camera"), tags.NoLabel);
        m_dome.Deleted = false;
        QCOMPARE(find(m_yard, ""), "dog;red van");
    }
};

SENTREL_TEST_MAIN(RecordingSearchTest)
#include "RecordingSearchTest.moc"
