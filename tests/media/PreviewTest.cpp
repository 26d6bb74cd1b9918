/*
 * Tests a live camera preview with its recording, snapshots, sound, camera cycle and PTZ control
 * against a test site that obeys text commands. A typical test shows a camera in a Tile, disturbs
 * the site through Site(), waits for the numbered notices that must follow, and then looks at
 * window pixels, saved files or the site's own state. The options, the login and the site's state
 * are shared between tests, so init() resets them first. Where a call is left hanging on purpose,
 * the site must be told to end it before the test returns.
 */
#include "fixtures/FreeSpace.h"
#include "fixtures/FullDisk.h"
#include "fixtures/TestMain.h"
#include "logical/Entity/SMSManager.h"
#include "media/Video.h"
#include "platform/livora/FishEyePTZCtrlStream.h"
#include "platform/livora/PreviewStreamCycle.h"
#include "platform/media/Recorder.h"

#include <QElapsedTimer>

using fixtures::Site;
using Livora::CBasePreview;

class PreviewTest : public QObject {
    Q_OBJECT

    static TALV_PTZ_STATE Head(const TestCamera& camera)
    {
        TALV_PTZ_STATE state{};
        TALV_GetPtzState(camera.GetUserID(), camera.GetChannelNo(), &state);
        return state;
    }

    static qint64 ClipBytes()
    {
        // No clip yet counts as 0 bytes, so callers may poll before the recorder has made its
        // file.
        const QStringList clips = VideoSite::Saved("*.mp4");
        return clips.isEmpty() ? 0 : QFileInfo(VideoSite::Folder(), clips.last()).size();
    }

    // Until so many more fragments are on the disk.
    static bool RecordFragments(int count)
    {
        // A floor for the first round: with no clip the size is 0, so the wait is for more than
        // 2000 bytes and a bare header does not pass as a fragment. A clip of 50000 bytes has to
        // exceed 50000.
        constexpr qint64 HeaderBytes = 2000;
        constexpr int TimeToWrite = 200; // it comes in pieces
        for (; count > 0; --count) {
            // The old size is captured once, when the lambda is made, while its body measures the
            // file anew at each poll. Measured inside the body as well, the two would grow
            // together and the wait would fail.
            if (!WaitFor([before = std::max(ClipBytes(), HeaderBytes)] { return ClipBytes() > before; }))
                return false;
            // Lets the rest of the fragment arrive. Otherwise the next round would take its
            // starting size in the middle of a fragment and count the remaining pieces as a new
            // one.
            QTest::qWait(TimeToWrite);
        }
        return true;
    }

    // Declared before the cameras, so it is constructed before them and destroyed after them.
    VideoSite m_site;
    // Shared by all tests. A test that changes a camera's protocol, server, key or deleted flag
    // makes a camera of its own, so that nothing carries over.
    TestCamera m_yard{"Yard", 1}, m_dome{"Dome", 2}, m_head{"Head", 5};

private slots:
    void init() { VideoSite::Reset(); }
    // Qt runs this after the test function has returned, also when a check failed, so the test's
    // local tiles are already destroyed and whatever they still hold counts as left over.
    void cleanup() { QVERIFY(VideoSite::NothingIsLeft()); }

    void ShowsTheCameraAndGivesTheWindowBack()
    {
        Tile tile;
        QVERIFY(tile.Show(m_yard));
        const QImage first = tile.window->Look();
        QVERIFY(tile.window->ShowsVideo());
        // A picture that differs from the first one proves that the video runs and is not a single
        // still.
        QVERIFY(WaitFor([&] { return tile.window->Look() != first; }));

        tile.preview.Display(false);
        QVERIFY(!tile.window->ShowsVideo());
        tile.preview.Display(true);
        QVERIFY(tile.preview.SetDisplayRegion(0.5, 0.5, 2, 2));
        // The expected view is the lower right quarter: 352 by 288 pixels from (352, 288) of the
        // 704 by 576 picture, enlarged to full size. The comparison allows a small difference
        // because the video keeps changing.
        const QImage quarter =
            first.copy(352, 288, 352, 288).scaled(704, 576, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        QVERIFY(Difference(tile.window->Look(), quarter) < 4);
        QVERIFY(tile.preview.SetDisplayRegion(1, 1, 0, 0));
        QVERIFY(Difference(tile.window->Look(), first) < 4);

        QVERIFY(tile.preview.SetStreamType(CBasePreview::SubStream));
        unsigned width = 0, height = 0;
        // The switch takes effect later than the call returns, so the size is polled until the
        // smaller stream's width of 352 appears.
        QVERIFY(WaitFor([&] { return tile.preview.GetPictureSize(width, height) && width == 352; }));
        QVERIFY(tile.notices.Until(12).contains(12));
        QVERIFY(!tile.preview.OpenSound());

        QVERIFY(tile.preview.StopPreview());
        QCOMPARE(tile.notices.Take().last(), 1);
        QCOMPARE(tile.notices.Last(1).cameraId, 101);
        QVERIFY(!tile.window->ShowsVideo());
        // With this attribute left on, Qt would not clear the background before painting, and the
        // window's owner would get it back with stale pixels.
        QVERIFY(!tile.window->testAttribute(Qt::WA_OpaquePaintEvent));
        QVERIFY(!tile.preview.StopPreview());
    }

    void AsksForTheStreamThatIsSet()
    {
        TestCamera camera("Yard", 1);
        camera.Protocol = 1;
        // The camera holds just the server's ID. That the ID is turned into an address is checked
        // below, in the site's record of the OpenStream call.
        camera.Server = Rivet::CSingleton<sentrel::CSMSManager>::Instance()
                            ->AddStreamMediaServer("Relay", "10.0.0.9", 554)
                            ->GetInfo()
                            .ID;
        VideoSite::Options().SetEnableAutoChangeStreamType(true);
        Tile tile({352, 288});
        tile.preview.SetParam(&camera);
        QVERIFY(tile.preview.StartPreview(tile.window.get(), CBasePreview::CameraStream));
        QCOMPARE(tile.notices.Until(12), (Types{0, 12}));
        QVERIFY(fixtures::SiteCalls("OpenStream").value(0).endsWith("1 1 - ok protocol 1 through 10.0.0.9:554"));
        tile.window->resize(704, 576);
        // Sets the type that is already set, so that the stream is chosen again for the enlarged
        // window; the picture must then become 704 wide.
        QVERIFY(tile.preview.SetStreamType(CBasePreview::CameraStream));
        unsigned width = 0, height = 0;
        QVERIFY(WaitFor([&] { return tile.preview.GetPictureSize(width, height) && width == 704; }));
        // Uses up the notices of the switch, so that the next list begins with the restart.
        tile.notices.Until(12);

        Site("refuse Gate 7 call=OpenStream");
        QVERIFY(tile.preview.StartPreview(tile.window.get(), CBasePreview::MainStream));
        // Starting over a running preview first ends the old one (1), then starts (0), is refused
        // (14) and ends again (1). The notice carries the 7 that the site was told to refuse with.
        QCOMPARE(tile.notices.Until(14), (Types{1, 0, 14, 1}));
        QCOMPARE(tile.notices.Last(14).errorCode, 7);
        QVERIFY(!tile.preview.IsPreview());
        // A refused start has to release everything by itself, as nobody calls StopPreview after
        // it.
        QVERIFY(VideoSite::NothingIsLeft());
    }

    void DrawsOverThePictureUntilTheStop()
    {
        Tile tile;
        const auto draw = [](long, QPainter* painter, void*) { painter->fillRect(0, 0, 4, 4, Qt::red); };
        // Registering needs a running preview; the same call succeeds once the tile shows the
        // camera.
        QVERIFY(!tile.preview.RegisterDrawFun(draw, nullptr));
        QVERIFY(tile.Show(m_yard));
        QVERIFY(tile.preview.RegisterDrawFun(draw, nullptr));
        // The square covers pixels 0 to 3 both ways, so (3, 3) is its last corner.
        QCOMPARE(tile.window->Look().pixelColor(3, 3), Qt::red);
        // The operands run in order: stop, wait for the notice of the stop, show again. The second
        // preview must not inherit the drawing function.
        QVERIFY(tile.preview.StopPreview() && tile.notices.Until(1).contains(1) && tile.Show(m_yard));
        QVERIFY(tile.window->Look().pixelColor(3, 3) != Qt::red);
    }

    void ComesBackAfterALoss_data()
    {
        QTest::addColumn<QString>("away");
        QTest::addColumn<QString>("back");
        QTest::addColumn<int>("notice");
        QTest::addColumn<int>("code");
        // Losing the camera's channel gives notice 7 with code 3002, losing the whole device gives
        // 8 with 3003. The recovery that follows must be the same for both.
        QTest::newRow("channel") << "offline Gate 2"
                                 << "online Gate 2" << 7 << 3002;
        QTest::newRow("device") << "offline Gate"
                                << "online Gate" << 8 << 3003;
    }

    void ComesBackAfterALoss()
    {
        QFETCH(QString, away);
        QFETCH(QString, back);
        QFETCH(int, notice);
        Tile tile;
        QVERIFY(tile.Show(m_dome));
        QVERIFY(tile.preview.StartRecord() && tile.preview.OpenSound());
        // Sorted, because recording and sound start side by side and their notices may interleave.
        // 2 and 9 answer the two calls; 15 comes when the clip gets its pictures, and is missing
        // in the test where a clip has none.
        QCOMPARE(tile.notices.TakeSorted(3), (Types{2, 9, 15}));

        Site(away);
        QCOMPARE(tile.notices.Until(notice), Types{notice});
        QTEST(tile.notices.Last(notice).errorCode, "code");
        // A loss does not end the preview: it still counts as running, but the window is cleared
        // and there is no picture to save.
        QVERIFY(tile.preview.IsPreview() && !tile.window->ShowsVideo() && !tile.preview.Snapshot());

        Site(back);
        VideoSite::LogIn();
        QCOMPARE(tile.notices.Until(12), (Types{6, 12}));
        QVERIFY(tile.window->ShowsVideo());
        // The stream from before the loss must be closed, not left open beside the new one.
        QCOMPARE(VideoSite::CountStreams(), 1);
        QVERIFY(tile.preview.StopPreview());
        // The stop also ends what was still running: 3 for the recording, 4 for the saved clip and
        // 10 for the sound, in no fixed order.
        QCOMPARE(tile.notices.TakeSorted(4), (Types{1, 3, 4, 10}));
        // The recording goes on across the loss in the same file, which must still be sound as a
        // whole.
        QCOMPARE(VideoSite::Saved().size(), 1);
        QCOMPARE(Probe(QString::fromStdString(tile.notices.Last(4).text)).complaints, "");
    }

    void WaitsForADeviceThatIsAway_data()
    {
        QTest::addColumn<bool>("opens");
        QTest::addColumn<bool>("isToldLost");
        QTest::addColumn<int>("notice");
        QTest::newRow("from the start") << false << false << 8;
        QTest::newRow("lost while the picture opens") << true << true << 7;
        // Here nobody reports the loss, so the preview has to notice by itself that the opening
        // takes too long.
        QTest::newRow("cut without a word while it opens") << true << false << 7;
    }

    void WaitsForADeviceThatIsAway()
    {
        QFETCH(bool, opens);
        QFETCH(bool, isToldLost);
        QFETCH(int, notice);
        Tile tile;
        tile.preview.SetParam(&m_yard);
        if (opens)
            Site("slow Gate 600000");
        else
            TestCamera::UserID = -1;
        QVERIFY(tile.preview.StartPreview(tile.window.get(), CBasePreview::MainStream));
        if (isToldLost) {
            // The device may go offline only once the opening call hangs in it; earlier, the test
            // would meet a loss before the opening instead of during it.
            QVERIFY(WaitFor([] { return Site("state Gate").contains("calls waiting"); }));
            Site("offline Gate");
        }
        QCOMPARE(tile.notices.Until(notice), (Types{0, notice}));
        QVERIFY(tile.preview.IsPreview());

        Site("offline Gate"); // ends the call that waits
        Site("slow Gate 0");
        // With times=1 the first attempt to reopen fails and the next one succeeds, so the preview
        // must try again unasked: 7 for the refusal, then 6 and 12.
        Site("refuse Gate 3004 call=OpenStream times=1"); // so many pictures come back at once
        Site("online Gate");
        VideoSite::LogIn();
        QCOMPARE(tile.notices.Until(12), (Types{7, 6, 12})); // the first is for another reason
        QVERIFY(tile.window->ShowsVideo());
    }

    // Its line was cut, and nobody says so.
    void TellsADeviceThatFallsSilent()
    {
        Tile tile;
        QVERIFY(tile.Show(m_yard));
        Site("slow Gate 12000");
        QCOMPARE(tile.notices.Until(7), Types{7});
        // Unlike after an announced loss, the last picture stays in the window.
        QVERIFY(tile.window->ShowsVideo());
        Site("slow Gate 0");
        QCOMPARE(tile.notices.Until(12), (Types{6, 12}));
    }

    void WaitsForTheRightKey()
    {
        TestCamera safe("Safe", 3);
        Tile tile;
        tile.preview.SetParam(&safe);
        QVERIFY(tile.preview.StartPreview(tile.window.get(), CBasePreview::MainStream));
        QCOMPARE(tile.notices.Until(13), (Types{0, 13}));
        // Recording may be started and stopped while the key is missing, but 2 and 3 come without
        // 15 and 4, as no clip comes of it.
        QVERIFY(tile.preview.StartRecord() && tile.preview.StopRecord());
        QCOMPARE(tile.notices.TakeSorted(2), (Types{2, 3}));
        QCOMPARE(VideoSite::Saved(), QStringList()); // a clip without pictures leaves no file
        Site("offline Gate 3");
        QCOMPARE(tile.notices.Until(7), Types{7});
        Site("online Gate 3");
        // Back online without the key, the preview reports 13 again, and no 6, since there is
        // still no picture.
        QCOMPARE(tile.notices.Until(13), Types{13});

        // The running preview must pick up the new key from the camera without a restart.
        safe.SetKey("abc");
        QCOMPARE(tile.notices.Until(12), Types{12});
        // A camera deleted during its preview loses its stream at once, yet the preview still has
        // to be stopped by its owner.
        safe.Deleted = true;
        QCOMPARE(tile.notices.Until(8), Types{8});
        QCOMPARE(VideoSite::CountStreams(), 0);
        QVERIFY(tile.preview.StopPreview() && VideoSite::NothingIsLeft());
    }

    void ClosesTheSoundWithoutASpeaker()
    {
        const QByteArray speaker = qgetenv("PULSE_SERVER");
        // PulseAudio clients look here for their server; a socket that does not exist makes
        // opening the speaker fail.
        qputenv("PULSE_SERVER", "unix:/none");
        // Made before the tile, so the variable is restored after the tile is gone, also when a
        // check leaves the test early.
        const auto restore = qScopeGuard([&] { qputenv("PULSE_SERVER", speaker); });
        Tile tile;
        QVERIFY(tile.Show(m_dome) && tile.preview.OpenSound());
        // OpenSound itself succeeds, as the speaker fails later: 9 for the opening, then 10 and
        // 16.
        QCOMPARE(tile.notices.Until(16), (Types{9, 10, 16}));
        QVERIFY(!tile.preview.IsOpenSound());
    }

    void OutlivesItsWindowAndDoesNotWaitForASlowDevice()
    {
        Tile tile;
        QVERIFY(tile.Show(m_yard) && tile.preview.StartRecord());
        tile.window.reset();
        // Growth of the clip after the window's destruction shows that the recording does not
        // depend on the window.
        QVERIFY(RecordFragments(1));

        Site("slow Gate 600000");
        QVERIFY(WaitFor([] { return Site("state Gate").contains("calls waiting"); }));
        QVERIFY(tile.preview.StopPreview());
        // The clip must be finished and reported although the device still leaves its call
        // unanswered.
        QVERIFY(tile.notices.Until(4).contains(4));
        Site("offline Gate");
    }

    void SilentLineHoldsUpAllThatEndsOnlyOnce()
    {
        // Room for two waits of 250 ms. Six stops that waited one after another would need 6 * 250
        // = 1500 ms and fail.
        constexpr int LongestWait = 2 * 250;
        std::array<Tile, 6> tiles;
        for (Tile& tile : tiles)
            QVERIFY(tile.Show(m_yard));
        Site("slow Gate 600000");
        // All six calls must hang before the clock starts, or some stops would find a line that
        // answers and prove nothing.
        QVERIFY(WaitFor([&] { return Site("state Gate").contains("6 calls waiting"); }));
        QElapsedTimer time;
        time.start();
        for (Tile& tile : tiles)
            tile.preview.StopPreview();
        QVERIFY2(time.elapsed() < LongestWait, qPrintable(QString::number(time.elapsed())));
        Site("offline Gate");
    }

    void SavesSnapshotsUnderNamesOfTheirOwn()
    {
        TestCamera camera("../a/b:一二三四五六七八", 1);
        Tile tile({100, 100});
        QVERIFY(tile.Show(camera));
        QVERIFY(tile.preview.Snapshot() && tile.preview.Snapshot());
        VideoSite::Options().SetSnapshotPicType(1);
        QVERIFY(tile.preview.Snapshot());
        const QStringList names = VideoSite::Saved();
        // Characters unfit for a file name become dashes: "../a/b:" turns into "-.-a-b-", where
        // just the leading dot is replaced. The 17 digits are the time down to the millisecond.
        // Three matches also show that snapshots taken in quick succession did not overwrite each
        // other.
        QCOMPARE(names.filter(QRegularExpression(R"(^-\.-a-b-一二三四五六七八_\d{17}\.(jpg|bmp)$)")).size(), 3);
        // The saved picture has the video's size, not that of the 100 by 100 tile.
        QCOMPARE(QImage(QString::fromStdString(tile.preview.GetLastSnapshotPath()), "BMP").size(), QSize(704, 576));

        {
            const fixtures::CFullDisk full;
            QVERIFY(!tile.preview.Snapshot());
        }
        QCOMPARE(LastError().Code, 605);
        // The failed snapshot must not leave a partial file behind.
        QCOMPARE(VideoSite::Saved(), names);
        // The folder for clips is now the path of an existing file, so no clip can be created in
        // it.
        VideoSite::Options().SetVideoSavedPath(VideoSite::Folder().filePath(names[0]).toStdString());
        QVERIFY(!tile.preview.StartRecord() && !tile.preview.IsRecord());
        QVERIFY(tile.preview.StopPreview() && VideoSite::NothingIsLeft());
    }

    void CamerasWithLongNamesHaveFilesOfTheirOwn()
    {
        constexpr qsizetype MostBytes = 64;
        const std::string recorder = "北京总部一号楼北区地下停车场网络录像机",
                          street = " Street and the yard behind the old warehouse";
        QSet<QString> names;
        // The limit counts UTF-8 bytes: 19 Chinese characters take 57, and "_通道01" adds 9, which
        // makes 66 and is too long. "North" with one street has 50 and fits, with two it has 95.
        // The pairs differ at their end or at their start, so cutting off either end alone would
        // give two cameras the same name.
        for (const std::string& camera : {recorder + "_通道01", recorder + "_通道02", "North" + street,
                 "South" + street, "North" + street + street, "South" + street + street}) {
            const QString path = media::NameFile("/clips", camera, ".mp4");
            // Drops what follows the last underscore, the time and the extension, and keeps
            // underscores that belong to the camera's name.
            const QString name = QFileInfo(path).fileName().section('_', 0, -2);
            // A cut inside a multi-byte character would show up as a replacement character.
            QVERIFY2(
                name.toUtf8().size() <= MostBytes && !name.contains(QChar::ReplacementCharacter), qPrintable(name));
            names << name;
            QVERIFY(media::IsNamedAfter(path.toStdString(), camera));
        }
        QCOMPARE(names.size(), 6);
        // Earlier releases cut the camera's name like this.
        QVERIFY(media::IsNamedAfter("/clips/北京总部一号楼北_20260131220005123.mp4", recorder + "_通道01"));
        // The older form kept eight characters; seven are not enough to match this camera.
        QVERIFY(!media::IsNamedAfter("/clips/北京总部一号楼_20260131220005123.mp4", recorder + "_通道01"));
    }

    void RecordsRealClips()
    {
        Tile tile;
        QVERIFY(tile.Show(m_dome));
        const qint64 begin = QDateTime::currentSecsSinceEpoch();
        QVERIFY(tile.preview.StartRecord() && RecordFragments(2));
        // The smaller picture does not fit into the running clip, so the switch closes that one
        // and goes on in a second.
        QVERIFY(tile.preview.SetStreamType(CBasePreview::SubStream));
        QVERIFY(tile.notices.Until(4).contains(4));
        const qint64 end = QDateTime::currentSecsSinceEpoch();
        QVERIFY(tile.preview.StopRecord());

        const Probe first(VideoSite::Folder().filePath(VideoSite::Saved().value(0)));
        QCOMPARE(first.complaints, "");
        QCOMPARE(first.codecs, (QStringList{"h264", "aac"}));
        QCOMPARE(first.size, QSize(704, 576));
        // Two fragments make at least two seconds of video. Start and end are taken in whole
        // seconds, hence the slack of 2 on both sides.
        QVERIFY(first.created >= begin - 2 && first.seconds >= 2 && first.created + first.seconds <= end + 2);
        QVERIFY(std::abs(first.soundSeconds - first.seconds) < 0.3);
        // Fetches the notices of StopRecord, so that the last 4 names the second clip and not the
        // first.
        tile.notices.Take();
        QCOMPARE(Probe(QString::fromStdString(tile.notices.Last(4).text)).size, QSize(352, 288));
    }

    void KeepsTheClipOnAFullDisk_data()
    {
        QTest::addColumn<bool>("foreseen");
        QTest::newRow("little room is left") << true;
        QTest::newRow("a write fails") << false;
    }

    void KeepsTheClipOnAFullDisk()
    {
        QFETCH(bool, foreseen);
        Tile tile;
        QVERIFY(tile.Show(m_dome) && tile.preview.StartRecord() && RecordFragments(1));
        {
            // Each fixture works from its construction to the end of this block, so one is made
            // according to the row, and the disk has room again before the clip is probed.
            std::optional<fixtures::CFreeSpace> littleRoom;
            std::optional<fixtures::CFullDisk> noRoom;
            if (foreseen)
                littleRoom.emplace(media::CRecorder::LeastFreeBytes - 1);
            else
                noRoom.emplace();
            // The order is fixed here: started, clip begun, disk full (5), stopped, clip saved.
            QCOMPARE(tile.notices.Until(4), (Types{2, 15, 5, 3, 4}));
        }
        QVERIFY(tile.preview.IsPreview() && !tile.preview.IsRecord());
        const Probe clip(QString::fromStdString(tile.notices.Last(4).text));
        QCOMPARE(clip.complaints, "");
        QVERIFY(clip.seconds >= 0.95);
    }

    // As a program of its own, it is the victim.
    void KeepsTheClipWhenKilled()
    {
        // The test starts its own program again with CLIP_FOLDER set. That process takes this
        // branch and records into the parent's folder until it is killed.
        if (const QByteArray folder = qgetenv("CLIP_FOLDER"); !folder.isEmpty()) {
            VideoSite::Options().SetVideoSavedPath(folder.toStdString());
            Tile tile;
            QVERIFY(tile.Show(m_dome) && tile.preview.StartRecord());
            // A condition that is never met keeps the process recording while the parent watches
            // the file grow.
            QVERIFY(WaitFor([] { return false; }));
        }
        QProcess victim;
        QTemporaryDir remains;
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("CLIP_FOLDER", VideoSite::Folder().path());
        // A killed process cannot remove its temporary files, so they go to a folder that the
        // parent deletes.
        environment.insert("TMPDIR", remains.path());
        victim.setProcessEnvironment(environment);
        victim.start(QCoreApplication::applicationFilePath(), {"KeepsTheClipWhenKilled"});
        QVERIFY(RecordFragments(2));
        // Gives the victim no chance to close its clip, so what is on the disk by then must be
        // playable as it is.
        victim.kill();
        QVERIFY(victim.waitForFinished());

        const QString path = VideoSite::Folder().filePath(VideoSite::Saved().value(0));
        const Probe clip(path);
        QCOMPARE(clip.complaints, "");
        QVERIFY(clip.seconds >= 1.95);
        Sonvix::CPlayLocalFile player;
        QVERIFY(player.StartPlay(path.toStdString(), nullptr));
        QCOMPARE(player.GetBegTime(), clip.created);
        QVERIFY(std::abs(player.GetRecordTime() - clip.seconds) <= 1); // rounded, and a busy machine drops pictures
    }

    void CyclesThroughItsCameras()
    {
        Tile left({64, 64}), right({64, 64});
        const auto shown = [&] {
            return left.preview.GetPreviewCamera()->GetName() + " " + right.preview.GetPreviewCamera()->GetName();
        };
        Livora::CPreviewStreamCycle cycle;
        QVERIFY(
            cycle.SetParams({left.window.get(), right.window.get()}, {CBasePreview::SubStream, CBasePreview::SubStream},
                {&left.preview, &right.preview}, {&m_yard, nullptr, &m_dome, &m_head}, 5));
        // NextCycle is refused before StartCycle, and StartCycle alone does not show a camera yet.
        QVERIFY(!cycle.NextCycle() && cycle.StartCycle() && !left.preview.IsPreview());
        QVERIFY(cycle.NextCycle());
        QCOMPARE(shown(), "Yard Dome");
        QVERIFY(cycle.NextCycle());
        // The null entry is passed over, so the list is Yard, Dome, Head. Two windows take two
        // cameras at a time: after Yard and Dome come Head and, from the beginning again, Yard.
        QCOMPARE(shown(), "Head Yard");
        QVERIFY(cycle.PrevCycle());
        QCOMPARE(shown(), "Yard Dome");
        QVERIFY(cycle.TemporaryPreview(&m_head, left.window.get(), CBasePreview::MainStream));
        QCOMPARE(shown(), "Head Dome");
        QVERIFY(cycle.RemoveCamera(&m_yard) && cycle.NextCycle());
        // The temporary camera did not move the cycle on. Dome was its last one, and with Yard
        // removed the list is Dome, Head, so Head and then Dome follow.
        QCOMPARE(shown(), "Head Dome");
        QVERIFY(cycle.InsertCamera(&m_yard, 2) && cycle.NextCycle());
        // Position 2 puts Yard at the end: Dome, Head, Yard. After Dome come Head and Yard.
        QCOMPARE(shown(), "Head Yard");
        QVERIFY(cycle.StopCycle() && !left.preview.IsPreview() && !right.preview.IsPreview());
    }

    void TurnsThePictureAndFindsItsPresets()
    {
        Tile tile;
        Livora::CPTZCtrlStream ptz;
        QVERIFY(tile.Show(m_dome) && ptz.SetStream(&m_dome));
        const QImage home = tile.window->Look();
        // Going to a preset that was not set must fail. 256 does not fit into one byte, so a
        // number cut short on the way would show.
        QVERIFY(!ptz.Preset(TALV_PTZ_GOTO_PRESET, 256) && ptz.Preset(TALV_PTZ_SET_PRESET, 256));

        QVERIFY(ptz.Control(TALV_PTZ_DOWN_RIGHT, false, 7));
        QVERIFY(WaitFor([&] { return Head(m_dome).tilt > 60; }));
        // The second argument set to true ends a movement, and it may name another direction than
        // the one that started it.
        QVERIFY(ptz.Control(TALV_PTZ_UP, true, 7));
        QVERIFY(Site("state Gate").contains(" still"));
        QVERIFY(Head(m_dome).pan > 195);
        QVERIFY(WaitFor([&] { return Difference(tile.window->Look(), home) > 5; }));

        QVERIFY(ptz.Preset(TALV_PTZ_GOTO_PRESET, 256));
        QVERIFY(WaitFor([&] { return Site("state Gate").contains("pan 180.0 tilt 45.0 zoom 1.0 still"); }));
        QVERIFY(WaitFor([&] { return Difference(tile.window->Look(), home) < 2; }));

        // The lower right quarter fills the picture.
        const TALV_POINT_FRAME box{128, 128, 255, 255, 0};
        // The frame counts 256 steps across the picture whatever its size: 128 is the middle,
        // pixel 352 of 704 and 288 of 576. Half the width and height filling the picture is zoom
        // 2.0.
        const QImage quarter = home.copy(352, 288, 352, 288).scaled(704, 576);
        QVERIFY(ptz.SelZoomIn(&box));
        QVERIFY(WaitFor([&] { return Site("state Gate").contains("zoom 2.0 still"); }));
        QVERIFY(WaitFor([&] { return Difference(tile.window->Look(), quarter) < 6; }));

        // A camera without a movable head can be selected; the refusal comes with the first
        // command.
        QVERIFY(ptz.SetStream(&m_yard) && !ptz.Control(TALV_PTZ_UP, false, 4));
        QCOMPARE(LastError(), (Rivet::Error::ErrorCode{1, 23}));
    }

    void KeepsNamesRoutesAndPatterns()
    {
        Livora::CPTZCtrlStream ptz;
        ptz.SetStream(&m_dome);
        const TALV_PRESET_NAME door{sizeof door, 0, 0, "Door"};
        QVERIFY(ptz.SetPresetName(&door, 1)); // which also gives it a position
        QVERIFY(ptz.TrackEx(TALV_PTZ_RECORD_PATTERN, 0) && ptz.Control(TALV_PTZ_LEFT, false, 7));
        QVERIFY(WaitFor([&] { return Head(m_dome).pan < 170; }));
        QVERIFY(ptz.Control(TALV_PTZ_LEFT, true, 7) && ptz.TrackEx(TALV_PTZ_END_PATTERN_RECORDING, 0));
        // Stored where the head stopped, left of pan 170, while Door keeps the starting position.
        // The route therefore has two distinct ends.
        QVERIFY(ptz.Preset(TALV_PTZ_SET_PRESET, 1));
        for (const auto& [point, preset] : {std::pair(1, 1), std::pair(2, 1), std::pair(3, 256)}) {
            QVERIFY(ptz.Cruise(TALV_PTZ_POINT_PRESET, 2, uchar(point), ushort(preset)));
            QVERIFY(ptz.Cruise(TALV_PTZ_POINT_SPEED, 2, uchar(point), 9));
        }
        QVERIFY(ptz.Cruise(TALV_PTZ_DELETE_POINT, 2, 2, 1));

        // From here on everything is read back after a reload and a new login, so it must have
        // been stored by the device.
        Site("reload");
        VideoSite::LogIn();
        std::vector<TALV_PRESET_NAME> names(256);
        QVERIFY(ptz.GetPresetName(names.data(), 256));
        // The entry was sent with the number 0 and is found in the place of preset 256, where the
        // route's third point leads.
        QCOMPARE(names[255].name, "Door");
        TALV_CRUISE_RET route{};
        QVERIFY(ptz.GetCruise(2, &route));
        QCOMPARE(QByteArray(reinterpret_cast<char*>(&route), 16).toHex(), "01000900000000020000090100000000");
        Livora::CFishEyePTZCtrlStream fisheye;
        std::vector<Livora::FishEyeCruisePathInfo> paths;
        QVERIFY(fisheye.SetStream(&m_dome) && fisheye.GetAllCruisePaths(paths));
        // Three points were set and one deleted. Route 2 of the cruise commands is path 1 here, as
        // this interface counts from 0.
        QVERIFY(paths.size() == 1 && paths[0].path == 1 && paths[0].points.size() == 2);

        // The ends lie below 170 and at about 180, so 174 and 176 are both crossed on the way.
        // Seeing first the left and then the right side proves a movement back and forth.
        const auto goesToAndFro = [&] {
            return WaitFor([&] { return Head(m_dome).pan < 174; }) && WaitFor([&] { return Head(m_dome).pan > 176; });
        };
        QVERIFY(ptz.Cruise(TALV_PTZ_RUN_ROUTE, 2, 0, 0) && goesToAndFro());
        QVERIFY(ptz.Track(TALV_PTZ_RUN_PATTERN) && goesToAndFro() && ptz.Track(TALV_PTZ_STOP_PATTERN));
        QVERIFY(Site("state Gate").contains(" still"));
        QVERIFY(ptz.TrackEx(TALV_PTZ_DELETE_ALL_PATTERNS, 0) && !ptz.Track(TALV_PTZ_RUN_PATTERN));

        QVERIFY(ptz.SetStream(&m_head) && !ptz.GetPresetName(names.data(), 1));
        QCOMPARE(LastError().Code, 23);
    }
};

SENTREL_TEST_MAIN(PreviewTest)
#include "PreviewTest.moc"
