/*
 * Tests how clips are opened, read, played and recorded, with a foreign clip made by ffmpeg and
 * with clips from media::CRecorder. In the foreign clip the brightness of a picture tells its
 * number, so a test can check exactly which picture it got. Some tests read pictures and sound
 * directly through Sonvix::OpenClip(), others run CPlayLocalFile and compare its reported states
 * and what its window shows. Fixtures make a folder fail or hang, or a disk fill up. Clips and
 * pictures lie below SENTREL_HOME, and ffmpeg has to be on the path.
 */
#include "fixtures/AwayFolder.h"
#include "fixtures/FullDisk.h"
#include "fixtures/TestMain.h"
#include "media/Video.h"
#include "platform/media/ClipFormat.h"
#include "platform/media/Recorder.h"

#include <QRandomGenerator>

#include <sys/stat.h>

struct PlayerNotices : Sonvix::CPlayLocalFileObserver, Notices<int> {
    void UpdatePlayState(int state) override { Note(state, state); }
};

class ClipPlayerTest : public QObject {
    Q_OBJECT

    static QString Path(const QString& name) { return qEnvironmentVariable("SENTREL_HOME") + "/" + name; }

    static QByteArray Read(const QString& path)
    {
        QFile file(path);
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }

    // Uses the same file each time, so a call replaces the content of the one before. An empty
    // path tells that the writing failed.
    static std::string Write(const QByteArray& bytes)
    {
        QFile file(Path("other.mp4"));
        return file.open(QIODevice::WriteOnly) && file.write(bytes) == bytes.size() ? file.fileName().toStdString()
                                                                                    : "";
    }

    // Picture n of the foreign clip has the brightness 16 + 4 n.
    static int NumberOf(const QImage& picture) { return qRound(qGreen(picture.pixel(9, 9)) * 219.0 / 255 / 4); }

    // Three seconds of ours.
    static QByteArray MakeOwnClip()
    {
        QString path;
        media::CRecorder recorder;
        QImage picture(64, 48, QImage::Format_RGB32);
        recorder.Start({Path("own"), "Own", [&path](media::ClipEvent& event) { path = event.path; }}, {}, false);
        // 75 pictures at intervals of 40 ms make 3 seconds. Each comes with 320 samples, which
        // fill 40 ms at 8000 samples a second.
        for (int i = 0; i < 75; ++i) {
            picture.fill(qRgb(3 * i, 3 * i, 3 * i));
            recorder.AddPicture({picture, 1700000000000 + 40 * i}, true);
            recorder.AddSound(1700000000000 + 40 * i, std::vector<std::int16_t>(320));
        }
        // The callback sets the path, so it is read only after Finish().
        recorder.Stop();
        recorder.Finish();
        return Read(path);
    }

    const fixtures::CSilentSpeaker m_speaker;
    const QString m_foreign = Path("foreign.mp4");

private slots:
    // Two seconds with B-frames and without a creation time; a tone in the second one.
    void initTestCase()
    {
        VideoSite::NotifyLoop().Start();
        // 25 pictures a second for 2 seconds give the numbers 0 to 49, with key pictures at 0, 20
        // and 40. Number 18 has the brightness 16 + 72 = 88, which becomes a green of about 84,
        // and NumberOf() turns that back into 18. Enlarging by nearest neighbour keeps the
        // pictures uniform. The text is split at each space, so the path is appended as an
        // argument of its own and may contain some.
        QCOMPARE(
            QProcess::execute("ffmpeg",
                QString("-v error -f lavfi -i color=s=16x16:r=25:d=2,geq=16+4*N:128:128,scale=1920:1080:flags=neighbor "
                        "-f lavfi -i aevalsrc=gte(t\\,1)*0.5*sin(2*PI*440*t):c=stereo:s=44100:d=2 -c:v libx264 "
                        "-preset ultrafast -x264-params bframes=3:b-pyramid=normal:keyint=20:scenecut=0:qp=4 "
                        "-pix_fmt yuv420p -movflags faststart")
                        .split(' ')
                    << m_foreign),
            0);
    }
    void cleanupTestCase() { VideoSite::NotifyLoop().Stop(); }
    void cleanup()
    {
        // Worker threads left over from one test would otherwise run on into the next.
        QVERIFY(WaitFor([] { return media::CWorkThread::CountRunning() == 0; }));
    }

    void FindsEveryPictureOfAForeignClip()
    {
        const auto clip = Sonvix::OpenClip(m_foreign.toStdString());
        QVERIFY(clip);
        const media::Time begin = clip->GetFirstPicture().time;
        QCOMPARE(clip->GetEnd() - begin, 2000);
        // Without a creation time the clip takes its times from the file: the last picture gets
        // the time of the last modification, and the first lies 49 * 40 = 1960 ms before it.
        QCOMPARE(clip->GetLastPictureTime(), QFileInfo(m_foreign).lastModified().toMSecsSinceEpoch());
        media::Picture picture;
        for (const media::Skipping skipping : {media::Skipping::Never, media::Skipping::WhileBehind}) {
            clip->SetSkipping(skipping);
            // The order jumps back and forth and passes the key picture 20 on both sides. The
            // added 13 ms ask for a moment within a picture: 773 lies between 760 and 800, so
            // number 19 is due, with its own time 760.
            for (const int number : {49, 19, 20, 21, 0, 1, 10, 17, 41}) {
                QVERIFY(clip->ReadPicture(begin + 40 * number + 13, &picture));
                QCOMPARE(NumberOf(picture.image), number);
                QCOMPARE(picture.time, begin + 40 * number);
                QCOMPARE(clip->StepFrom(picture.time, media::Direction::Forward), picture.time + 40);
            }
        }
        QCOMPARE(picture.image.size(), QSize(1920, 1080));

        std::vector<std::int16_t> samples(1600);
        // 1600 samples cover 200 ms. The silent stretches end before the tone starts at 1000, the
        // latest of them at 800. A sine of half the full height is above 4000 for roughly two
        // fifths of the time, well over the 500 samples asked for.
        for (const int time : {1400, 400, 600, 1100, 1300}) {
            QVERIFY(clip->ReadSound(begin + time, samples));
            QCOMPARE(std::ranges::count_if(samples, [](int sample) { return sample > 4000; }) > 500, time > 1000);
        }
    }

    void LeavesOutWhatNoOtherPictureNeedsExceptInSteps()
    {
        const auto clip = Sonvix::OpenClip(m_foreign.toStdString());
        QVERIFY(clip);
        clip->SetSkipping(media::Skipping::Always);
        const media::Time begin = clip->GetFirstPicture().time;
        media::Picture picture;
        QSet<int> shown;
        for (int number = 0; number < 50; ++number) {
            QVERIFY(clip->ReadPicture(begin + 40 * number, &picture));
            shown << NumberOf(picture.image);
        }
        // With three B-frames in a row, of which the middle one serves its neighbours, about half
        // of the pictures are needed by no other. Some 25 of the 50 should thus remain.
        QVERIFY(shown.size() > 15 && shown.size() < 35);

        QVERIFY(clip->ReadPicture(begin + 80, &picture));
        // Skipping is still on, but a time from StepFrom() has to bring the very next picture,
        // whichever number the read above ended at.
        for (int number = NumberOf(picture.image) + 1; number < 12; ++number) {
            QVERIFY(clip->ReadPicture(clip->StepFrom(picture.time, media::Direction::Forward), &picture));
            QCOMPARE(NumberOf(picture.image), number);
        }
    }

    void AnIndexOfSegmentsHidesNone()
    {
        // Copies the pictures into fragments that begin at key pictures, with one index for the
        // whole file. The length must cover them all and not just the first.
        const QString path = Path("segments.mp4");
        const QString flags = "-c copy -an -movflags frag_keyframe+empty_moov+default_base_moof+global_sidx";
        QCOMPARE(
            QProcess::execute("ffmpeg", QStringList{"-v", "error", "-i", m_foreign} + flags.split(' ') << path), 0);
        const auto clip = Sonvix::OpenClip(path.toStdString());
        QVERIFY(clip);
        QCOMPARE(clip->GetEnd() - clip->GetFirstPicture().time, 2000);
    }

    // In this clip each fifth picture is shown for a whole second.
    void SkippingFindsPicturesAtUnevenIntervals()
    {
        const QString path = Path("uneven.mp4");
        // The times are 40 N + 960 * floor(N / 5): number 4 starts at 160 and number 5 at 1160.
        // Time bases in milliseconds keep these values exact.
        QCOMPARE(
            QProcess::execute("ffmpeg",
                QString("-v error -f lavfi -i color=s=16x16:r=25:d=2,geq=16+4*N:128:128,scale=64:48:flags=neighbor,"
                        "settb=1/1000,setpts=40*N+960*floor(N/5) -fps_mode passthrough -enc_time_base 1/1000 "
                        "-c:v libx264 -preset ultrafast -x264-params bframes=3:b-adapt=0:keyint=20:scenecut=0:qp=4 "
                        "-pix_fmt yuv420p -video_track_timescale 1000")
                        .split(' ')
                    << path),
            0);
        const auto clip = Sonvix::OpenClip(path.toStdString());
        QVERIFY(clip);
        clip->SetSkipping(media::Skipping::WhileBehind);
        media::Picture picture;
        for (int number = 48; number >= 0; --number) {
            // Asks for the last millisecond of each picture, going backwards. For number 4 the
            // next one starts at 1160, so 1159 must still give 4, far from where even intervals
            // would put it.
            const media::Time next = 40 * (number + 1) + 960 * ((number + 1) / 5);
            QVERIFY(clip->ReadPicture(clip->GetFirstPicture().time + next - 1, &picture));
            QCOMPARE(NumberOf(picture.image), number);
        }
    }

    void ReadsOnAfterAFailureAndTellsOfOneThatStays()
    {
        const auto clip = Sonvix::OpenClip(m_foreign.toStdString());
        QVERIFY(clip);
        const media::Time begin = clip->GetFirstPicture().time;
        media::Picture picture;
        media::Time heard = 1000;
        const auto hearsToneGoOn = [&] {
            std::vector<std::int16_t> samples(400);
            // Each call moves on by 50 ms, just the length of the 400 samples, so the pieces join
            // without a gap. The position also advances when a read fails.
            return clip->ReadSound(begin + (heard += 50), samples) && std::ranges::max(samples) > 4000;
        };
        QVERIFY(hearsToneGoOn());
        std::optional<fixtures::CAwayFolder> away(std::in_place, m_foreign.toStdString(), fixtures::CAwayFolder::Fails);
        QVERIFY(!clip->ReadPicture(begin + 700, &picture));
        QCOMPARE(LastError().Code, 602);
        // Even without a failure this loop would end, at the latest when the tone does at 2000,
        // but then the check after the reset would find no tone.
        while (hearsToneGoOn()) { } // a little was read ahead
        away.reset();
        QVERIFY(clip->ReadPicture(begin + 740, &picture));
        QCOMPARE(NumberOf(picture.image), 18);
        QVERIFY(hearsToneGoOn());

        PlayerNotices notices;
        Window window({160, 90});
        Sonvix::CPlayLocalFile player;
        player.RegisterObserver(&notices);
        QVERIFY(player.StartPlay(m_foreign.toStdString(), &window));
        away.emplace(m_foreign.toStdString(), fixtures::CAwayFolder::Fails);
        // This time the folder stays away, so the player has to report one more state, 14, before
        // the end of the clip.
        QCOMPARE(notices.Until(PlayerNotices::EndOfClip), (Types{1, 14, 12}));
    }

    void PlaysPictureByPictureAndToTheEnd()
    {
        PlayerNotices notices;
        Window window({160, 90});
        Sonvix::CPlayLocalFile player;
        player.RegisterObserver(&notices);
        QVERIFY(player.StartPlay(m_foreign.toStdString(), &window) && player.ThrowBFrame(1) && player.OpenSound());
        // The position is in hundredths of the clip: 37 of 2000 ms is 740, which lies in number
        // 18, shown from 720 to 760.
        QVERIFY(player.Pause(true) && player.SetPlayPos(37));
        QCOMPARE(player.GetPlayPos(), 37);
        QVERIFY(WaitFor([&] { return NumberOf(window.Look()) == 18; }));
        QCOMPARE(notices.Take(), (Types{1, 3}));
        for (int number = 19; number <= 22; ++number) {
            QVERIFY(player.Frame());
            QCOMPARE(notices.Until(5), Types{5});
            QCOMPARE(NumberOf(window.Look()), number);
        }
        QVERIFY(player.Snapshot(Path("shown.bmp").toStdString(), Sonvix::Bmp));
        QCOMPARE(NumberOf(QImage(Path("shown.bmp"), "BMP")), 22);
        // Unlike Snapshot(), which saves the picture on show, this one delivers the first picture
        // of the clip.
        QVERIFY(player.SnapshotByCBFunc(Path("first.jpg").toStdString(), Sonvix::Jpeg));
        QCOMPARE(NumberOf(QImage(Path("first.jpg"), "JPEG")), 0);

        // Three steps are possible in each direction. The fourth is refused and sends no notice,
        // so 7 and 6 occur three times each below. Slow() also sets the paused player going again.
        QVERIFY(player.Slow() && player.Slow() && player.Slow() && !player.Slow());
        QVERIFY(WaitFor([&] { return NumberOf(window.Look()) > 22; }));
        QVERIFY(player.Normal() && player.Fast() && player.Fast() && player.Fast() && !player.Fast());
        QCOMPARE(notices.Until(12), (Types{7, 7, 7, 8, 6, 6, 6, 12}));
        QVERIFY(player.IsPlay() && player.GetPlayedTime() == 2 && player.GetRecordTime() == 2);

        QVERIFY(player.StartPlay(m_foreign.toStdString(), &window) && player.GetPlaySpeed() == 0);
        player.StopPlay();
        player.StopPlay();
        // Starting anew ends the running playback first, which gives the 2 before the 1. The
        // second StopPlay() finds nothing to stop and reports nothing.
        QCOMPARE(notices.Take(), (Types{2, 1, 2}));
    }

    void RefusesWhatIsNoClip_data()
    {
        QTest::addColumn<QByteArray>("content");
        QByteArray random(100000, '\0');
        QRandomGenerator(1).fillRange(reinterpret_cast<quint32*>(random.data()), random.size() / 4);
        const QByteArray whole = Read(m_foreign), other = m_foreign.toUtf8();
        QTest::newRow("empty") << QByteArray();
        QTest::newRow("random") << random;
        QTest::newRow("cut in its table") << whole.left(500);
        // The table stands at the front of this file and is complete here, but the last third of
        // the clip is missing. That must be noticed on opening, not in the middle of playing.
        QTest::newRow("cut in its data") << whole.left(whole.size() * 2 / 3);
        QTest::newRow("ours, cut before its first picture") << MakeOwnClip().left(1400);
        // This and the script below name the real clip, so a reader that followed them would find
        // something to play.
        QTest::newRow("playlist") << "#EXTM3U\n#EXT-X-TARGETDURATION:2\n#EXTINF:2,\n" + other + "\n#EXT-X-ENDLIST\n";
        QTest::newRow("script") << QByteArray("ffconcat version 1.0\nfile foreign.mp4\n");
    }

    void RefusesWhatIsNoClip()
    {
        QFETCH(QByteArray, content);
        Window window;
        Sonvix::CPlayLocalFile player;
        QVERIFY(!player.StartPlay(Write(content), &window) && !player.IsPlay());
        QCOMPARE(LastError().Code, 602);
    }

    void OpensOnlyFiles()
    {
        // Opening a pipe for reading normally blocks until somebody writes to it, so the player
        // has to see beforehand that this is no regular file.
        QCOMPARE(mkfifo(qPrintable(Path("pipe.mp4")), 0600), 0);
        Sonvix::CPlayLocalFile player;
        for (const QString& path : {Path("missing.mp4"), Path("pipe.mp4"), Path(""), "concat:" + m_foreign})
            QVERIFY2(!player.StartPlay(path.toStdString(), nullptr), qPrintable(path));
    }

    void LongGapsAndTheYear2041KeepTheirTimes()
    {
        // These are 2250000000 seconds, more than the 2147483647 that a signed 32-bit number can
        // hold.
        constexpr media::Time Begin = 2'250'000'000'000;
        std::vector<media::ClipEvent> events;
        const auto note = [&events](media::ClipEvent& event) { events.push_back(event); };
        media::CRecorder recorder;
        QImage picture(64, 48, QImage::Format_RGB32);
        picture.fill(Qt::red);
        recorder.Start({Path("gaps"), "Gaps", note}, {}, false);
        for (const media::Time second : {0, 59, 119, 137'000})
            recorder.AddPicture({picture, Begin + second * media::Second}, false);
        recorder.Stop();
        recorder.Finish();
        QList<media::Time> times;
        for (const media::ClipEvent& event : events) {
            if (event.kind != media::ClipEvent::FileClosed)
                continue;
            const auto clip = Sonvix::OpenClip(event.path.toStdString());
            QVERIFY(clip);
            times << (clip->GetFirstPicture().time - Begin) / media::Second
                  << (clip->GetLastPictureTime() - Begin) / media::Second;
        }
        // Two values for each file, its first and last picture. 0 and 59 share a file, while 119
        // and 137000 are alone in theirs and so appear twice.
        QCOMPARE(times, QList<media::Time>({0, 59, 119, 119, 137'000, 137'000}));
    }

    // A playback goes over to a place that has sound, and back.
    void SoundThatComesLaterIsInTheClip()
    {
        QStringList clips;
        const auto note = [&clips](media::ClipEvent& event) {
            if (event.kind == media::ClipEvent::FileClosed)
                clips << event.path;
        };
        media::CRecorder recorder;
        QImage picture(64, 48, QImage::Format_RGB32);
        picture.fill(Qt::red);
        recorder.Start({Path("sound"), "Sound", note}, {}, false);
        QVERIFY(WaitFor([&] { return recorder.IsRecording(); }));
        for (int i = 0; i < 75; ++i) {
            const media::Time time = 1700000000000 + 40 * i;
            const bool hasSound = i >= 25 && i < 50;
            recorder.AddPicture({picture, time}, hasSound);
            if (hasSound)
                recorder.AddSound(time, std::vector<std::int16_t>(320));
        }
        recorder.Finish();
        // The first clip ends where the sound begins. The second also takes the last 25 pictures,
        // which have none, since losing the sound starts no third clip.
        QCOMPARE(clips.size(), 2);
        for (const bool hasSound : {false, true})
            QCOMPARE(Sonvix::OpenClip(clips[hasSound].toStdString())->HasSound(), hasSound);
    }

    // Start() returns before the folder answers, so its refusal has to be told afterwards.
    void TellsOfAFolderThatHangsAndThenRefuses()
    {
        QList<media::ClipEvent::Kind> events;
        const auto note = [&events](media::ClipEvent& event) { events << event.kind; };
        media::CRecorder recorder;
        {
            const fixtures::CAwayFolder away(m_foreign.toStdString(), fixtures::CAwayFolder::Hangs);
            // The folder would lie below a regular file, so it can't be created. While the fixture
            // hangs, Start() can't know this and succeeds; the refusal follows once the block has
            // ended.
            QVERIFY(recorder.Start({m_foreign + "/clips", "Late", note}, {}, false));
        }
        recorder.Finish();
        QCOMPARE(events, QList{media::ClipEvent::Stopped});
    }

    // The disk fills up in the middle of a part. The recorder can't cut that part off, since the folder is away by
    // then.
    void TellsNoEndThatTheClipHasNot()
    {
        constexpr int RoomForTwoParts = 700'000;
        std::optional<fixtures::CAwayFolder> away;
        media::ClipEvent closed;
        const auto follow = [&](media::ClipEvent& event) {
            if (event.kind == media::ClipEvent::Stopped)
                away.emplace(Path("away").toStdString(), fixtures::CAwayFolder::Fails);
            if (event.kind == media::ClipEvent::FileClosed)
                closed = event;
        };
        media::CRecorder recorder;
        QImage noise(160, 120, QImage::Format_RGB32);
        const fixtures::CFullDisk full(RoomForTwoParts);
        recorder.Start({Path("away"), "Away", follow}, {}, false);
        for (int i = 0; i < 100; ++i) {
            // Noise hardly compresses, so the pictures use up the room on the disk before the loop
            // ends. A seed of its own makes each picture differ from the last.
            QRandomGenerator(quint32(i)).fillRange(reinterpret_cast<quint32*>(noise.bits()), noise.sizeInBytes() / 4);
            recorder.AddPicture({noise, 1700000000000 + 40 * i}, false);
        }
        recorder.Finish();
        away.reset();
        QVERIFY(Sonvix::OpenClip(closed.path.toStdString()));
        // An end of 0 says that none is known, although the file itself can be opened.
        QCOMPARE(closed.end, 0);
    }

    void PlaysOurClipUpToWhereThePowerWent()
    {
        const QByteArray whole = MakeOwnClip();
        PlayerNotices notices;
        Window window({64, 48});
        Sonvix::CPlayLocalFile player;
        player.RegisterObserver(&notices);
        // The four bytes before the name hold the size of the box, so -2 cuts through the size, 6
        // just behind the name and 100 further inside. The last fragment is lost each time, and 2
        // of the 3 seconds remain.
        for (const int into : {-2, 6, 100}) { // the last fragment's table
            QVERIFY(player.StartPlay(Write(whole.left(whole.lastIndexOf("moof") + into)), nullptr));
            QCOMPARE(player.GetRecordTime(), 2U);
        }
        // Here the table of the last fragment is whole, but only 56 bytes of its data follow the
        // name. Playing from 95 must still reach the end.
        QVERIFY(player.StartPlay(Write(whole.left(whole.lastIndexOf("mdat") + 60)), &window));
        QCOMPARE(player.GetBegTime(), 1700000000);
        QCOMPARE(player.GetRecordTime(), 2U);
        QVERIFY(player.SetPlayPos(95));
        QCOMPARE(notices.Until(12), (Types{1, 12}));
    }

    void SurvivesDamage()
    {
        const QByteArray whole = MakeOwnClip();
        QRandomGenerator random(7);
        std::vector<std::int16_t> samples(320);
        int opened = 0;
        for (int round = 0; round < 60; ++round) {
            QByteArray damaged = whole;
            for (int i = 0; i < 6; ++i)
                damaged[random.bounded(int(damaged.size()))] = char(random.bounded(256));
            const auto clip = Sonvix::OpenClip(Write(damaged));
            if (!clip)
                continue;
            ++opened;
            media::Picture picture;
            for (const media::Time time : {clip->GetLastPictureTime(), clip->GetFirstPicture().time + 500}) {
                // The results don't matter, for a damaged clip may fail to read; the test is that
                // these calls return at all.
                clip->ReadPicture(time, &picture);
                clip->ReadSound(time, samples);
            }
        }
        // If nearly all damaged clips were refused on opening, the reads above would hardly be
        // tested.
        QVERIFY(opened > 15);
    }
};

SENTREL_TEST_MAIN(ClipPlayerTest)
#include "ClipPlayerTest.moc"
