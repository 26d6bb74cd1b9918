/*
 * Tests how recordings are searched, tagged, played and clipped when a camera's device and a
 * storage server may both hold them. The tests run against a simulated site: text commands given
 * to Site make a named place refuse, hang, go offline or list the calls it received. Vault plugs
 * the storage server into CRecordingFinder, a search then yields files that carry their place, and
 * the player is handed those files. Searches and playbacks report to observers as numbered states,
 * and the tests wait for a type and compare the order of what came. Global state such as the
 * finder's servers, the playback priority and the clock must be put back for the next test.
 */
#include "fixtures/TestMain.h"
#include "logical/Entity/StorageServerManager.h"
#include "media/Video.h"
#include "platform/media/PlayClock.h"
#include "platform/replora/RecordingFinder.h"
#include "platform/replora/RecordingPart.h"
#include "platform/replora/SearchLabelFile.h"

#include <QRandomGenerator>

#include <bitset>

using fixtures::Site;
using Files = std::vector<Replora::CPlaybackFile*>;

// Each state is filed under its type, so that a test can wait for a type with Until and then read
// the fields of the latest one with Last.
struct SearchNotices : Replora::CSearchObserver, Notices<Replora::SearchState> {
    void UpdateSearchState(const Replora::SearchState& state) override { Note(state.type, state); }
};

struct PlaybackNotices : Replora::CPlaybackObserver, Notices<Replora::PlaybackState> {
    void UpdatePlaybackState(const Replora::PlaybackState& state) override { Note(state.type, state); }
};

// Added to what time() returns below. Atomic, because other threads may call time() while a test
// changes it.
static std::atomic<int> g_clockAhead = 0; // the client's, of the devices' clocks, in seconds

// Defined in the program itself with C linkage, this takes the place of the C library's function.
// It must not call that function in turn, so it reads system_clock, which is not shifted.
extern "C" time_t time(time_t* out) noexcept
{
    const time_t now = std::chrono::system_clock::to_time_t(std::chrono::system_clock::now()) + g_clockAhead;
    return out ? *out = now : now;
}

// A playback of these stretches of time, in a window of its own.
struct Playback {
    Playback(const TestCamera& camera, const std::vector<std::pair<qint64, qint64>>& stretches)
    {
        // The observer comes first, so that what SetParams may tell is noted too.
        player.RegisterObserver(&notices);
        // A deque leaves its elements where they are when it grows, so the pointers in files stay
        // valid; a vector would move them. It ends with the constructor, so nothing may use these
        // pointers after SetParams has returned.
        std::deque<Replora::CPlaybackFile> owned;
        Files files;
        for (const auto& [begin, end] : stretches)
            files.push_back(&owned.emplace_back("", begin, end, 1));
        player.SetParams(&window, &camera, files);
    }

    bool Reaches(qint64 time)
    {
        // Equality and not an order, since the time can be reached by playing forward, by playing
        // backward or by a jump.
        return WaitFor([&] { return player.GetOSDTime() == time; });
    }

    // The player is declared last and so destroyed first, while the observer and the window it was
    // given still exist.
    PlaybackNotices notices;
    Window window;
    Replora::CPlaybackCamera player;
};

// What a camera's device, or its storage server, has of the time until 02:25: all, all but the gap from 02:10 to 02:20,
// nothing, or all but another gap from 02:20 on.
enum Part { All, Gap, None, OtherGap };

// The storage server "Vault", which records every camera as long as this object lives. Its channels have these parts.
// The pictures of the last one are smaller and encrypted, and it has sound.
class Vault {
public:
    Vault()
        : server(*Servers().AddStorageServer(
              "Vault", {.LoginAddress = "10.0.0.2", .LoginPort = 8000, .UserName = "admin", .UserPwd = "secret"}))
    {
        // The server is logged in before the finder can be handed it.
        LogIn();
        // The function keeps a pointer to this object, which is why the destructor has to take it
        // back.
        Replora::CRecordingFinder::SetServers([this](const sentrel::ICamera&) {
            // Asked for a channel, it waits for the delay and then answers by the part: All is
            // channel 1, Gap 2, None 3 and OtherGap 4. Both values are read at each call, so a
            // test can change them between two openings.
            const auto findChannel = [this](int) {
                QThread::msleep(delay);
                return part + 1;
            };
            const Replora::CameraServer described{&server, findChannel, isKnown};
            return std::vector{std::make_shared<const Replora::CameraServer>(described)};
        });
    }

    // The finder must forget the server before the server is deleted; otherwise a later search
    // would reach a destroyed object.
    ~Vault()
    {
        Replora::CRecordingFinder::SetServers(nullptr);
        Servers().DeleteStorageServer(server.GetID());
    }

    void LogIn()
    {
        // A failed QVERIFY records the failure but returns only from this method; the constructor
        // or test that called it goes on.
        server.Login();
        QVERIFY(server.WaitForLogin() != -1);
    }

    sentrel::CStorageServer& server;
    // Atomic, like the delay, because the channel may be looked up on another thread than the
    // test's.
    std::atomic<Part> part = All;
    std::atomic<unsigned> delay = 0; // of each opening, in milliseconds
    // Read at each lookup of the servers, so it has to be set before the search that it is meant
    // for.
    bool isKnown = true; // as the camera's

private:
    static sentrel::CStorageServerManager& Servers() { return Rivet::The<sentrel::CStorageServerManager>(); }
};

// What a place has of two hours: by chance, many pieces.
struct Patchwork {
    static constexpr int Minutes = 120;

    Patchwork(const QString& device, QRandomGenerator& random)
        : name(device)
    {
        for (int minute = 0; minute < Minutes; ++minute) {
            const bool changes = random.bounded(5) == 0;
            // A minute is like the one before unless a change is drawn, one time in five, so a
            // piece lasts five minutes on average. After a recorded minute, a change gives true !=
            // true, hence a gap. Minute 0 is a gap whatever is drawn.
            recorded[minute] = minute > 0 && recorded[minute - 1] != changes;
            const QTime time = QTime(12, 0).addSecs(60 * minute);
            // Each minute without recordings becomes a range of its own, such as "12:07-12:08 ";
            // neighbours are not joined.
            if (!recorded[minute])
                gaps += time.toString("HH:mm-") + time.addSecs(60).toString("HH:mm ");
        }
    }

    // Counted from the first minute, not from the epoch: 0 to 7199. The bitset does not check its
    // index.
    bool Has(qint64 second) const { return recorded[second / 60]; }
    // Turns the refusal on or off. With ReadPicture an open stream breaks off as well; with
    // OpenStream it can go on and only a new one fails. The flag is set in both cases, so a loss
    // is excused in both, though it need not occur in the second.
    void ChangeItsMind(QRandomGenerator& random)
    {
        refuses = !refuses;
        const QString call = random.bounded(3) == 0 ? "ReadPicture" : "OpenStream"; // to go on, or only to begin
        Site(refuses ? "refuse " + name + " 5 call=" + call : "allow " + name);
    }

    QString name;
    // Bit n stands for the minute that begins n minutes after 12:00.
    std::bitset<Minutes> recorded;
    QString gaps; // as the site's file has them
    bool refuses = false;
};

// Qt Test calls init before and cleanup after each test, and for a test with a _data method before
// and after each of its rows. The object itself lives through all of them, so a change to one of
// its cameras lasts until it is undone.
class PlaybackTest : public QObject {
    Q_OBJECT

    // Answers the former one.
    static QByteArray ChangeSite(const QByteArray& xml)
    {
        // The old text has to be read before it is overwritten, since callers hand it back to this
        // method to restore the site.
        QFile file(qEnvironmentVariable("SENTREL_HOME") + "/site/site.xml");
        const QByteArray before = file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
        if (!fixtures::WriteSite(xml))
            qFatal("The site cannot be described.");
        // The written file counts only once the site has been told to read it again.
        Site("reload");
        return before;
    }

    // Null without recordings.
    static std::unique_ptr<Replora::CRecordingSource> FindSource(const TestCamera& camera, qint64 begin, qint64 end)
    {
        // Both callers ask while no place refuses, so that a search result is there to be read.
        const auto found = Replora::CRecordingFinder(camera).Find(begin, end);
        std::vector<Replora::CPlaybackFile> files;
        for (const Replora::Recording& file : found->files)
            files.push_back(*PartInside(file, begin, end, file.place, camera.GetID()));
        return files.empty() ? nullptr : std::make_unique<Replora::CRecordingSource>(camera, files);
    }

    // Reads one picture straight from the device, past the player, as the measure for what a
    // window or a clip shows. The result of the read is not checked: where nothing is recorded,
    // the picture stays null, and the test of the gap relies on that.
    static QImage Recorded(const TestCamera& camera, qint64 milliseconds)
    {
        QImage picture;
        const int stream = TALV_OpenStream(camera.GetUserID(), camera.GetChannelNo(), 0, "");
        TALV_ReadPicture(stream, milliseconds, &picture);
        TALV_CloseStream(stream);
        return picture;
    }

    // Declared before the cameras, so it is set up before them and outlives them.
    VideoSite m_site;
    TestCamera m_yard{"Yard", 1}, m_dome{"Dome", 2}, m_safe{"Safe", 3}, m_shed{"Shed", 4};
    // Noon of yesterday is worked out once, so a run that passes midnight keeps the same time in
    // all its tests.
    const qint64 T = QDateTime(QDate::currentDate().addDays(-1), QTime(12, 0)).toSecsSinceEpoch(); // in no gap

private slots:
    void init() { VideoSite::Reset(); }
    // A test that leaves something open at the site fails here, even if all its own checks held.
    void cleanup() { QVERIFY(VideoSite::NothingIsLeft()); }

    void FindsTheFilesAroundAGap()
    {
        const qint64 two = QDateTime(QDate::currentDate().addDays(-2), QTime(2, 0)).toSecsSinceEpoch();
        SearchNotices notices;
        Replora::CSearchFileCamera search;
        search.RegisterObserver(&notices);
        // Asked from 02:05 to 02:25, the search gives 02:05 to 02:10 and 02:20 to 02:25: the files
        // are cut to the request and stop at the gap.
        QVERIFY(search.SearchRecordFiles(&m_shed, two + 300, two + 1500));
        QCOMPARE(notices.Until(1), (Types{0, 1}));
        Files files;
        search.GetFiles(files);
        QList<qint64> edges;
        for (const Replora::CPlaybackFile* file : files)
            edges << file->GetStartTime() - two << file->GetEndTime() - two;
        QCOMPARE(edges, (QList<qint64>{300, 600, 1200, 1500}));
        // Only recorded time counts: 100 seconds before the gap and 100 after it, at 64000 a
        // second.
        QCOMPARE(search.CalculateTotalSizeByTime(two + 500, two + 1300), 200U * 64000);
        QVERIFY(Recorded(m_shed, (two + 700) * 1000).isNull());

        QVERIFY(search.SearchRecordFiles(&m_yard, 0, std::numeric_limits<qint64>::max(), 2));
        QCOMPARE(notices.Until(1), (Types{0, 1}));
        search.GetFiles(files);
        // Seven days in files of four hours make 42. If the span does not begin at the edge of a
        // file, it touches one more.
        QVERIFY(files.size() == 7 * 24 / 4 || files.size() == 7 * 24 / 4 + 1);
        // The request is open towards the future, but no file may end later than now.
        QVERIFY(files.back()->GetEndTime() <= QDateTime::currentSecsSinceEpoch());
    }

    void EndsSearchesThatFailOrTakeLong()
    {
        SearchNotices notices;
        Replora::CSearchFileCamera search;
        search.RegisterObserver(&notices);
        // Refused just once, with code 7, which has to come back in the notice.
        Site("refuse Gate 7 call=FindRecordings times=1");
        QVERIFY(search.SearchRecordFiles(&m_yard, T, T + 10));
        QCOMPARE(notices.Until(2), (Types{0, 2}));
        QCOMPARE(notices.Last(2).errorCode, 7);
        // This search has ended already, so interrupting it tells nothing. A request whose end
        // lies before its begin is turned down at once, also without a notice.
        search.Interrupt();
        QVERIFY(!search.SearchRecordFiles(&m_yard, T, T - 1));
        QCOMPARE(notices.Take(), Types{});

        Site("slow Gate 600000");
        // The device will not answer in time, so the first search is still running when the second
        // begins. That ends the first, and Interrupt ends the second: 0, 3, then 0, 3.
        QVERIFY(search.SearchRecordFiles(&m_yard, T, T + 10) && search.SearchRecordFiles(&m_yard, T, T + 10));
        search.Interrupt();
        QCOMPARE(notices.Take(), (Types{0, 3, 0, 3}));
        QCOMPARE(notices.Last(3).request, search.GetRequest());
        // Going offline lets go of the calls that still hang. Neither they nor their late results
        // may leave a trace or a notice.
        Site("offline Gate");
        QVERIFY(VideoSite::NothingIsLeft());
        QCOMPARE(notices.Take(), Types{});
    }

    void ChoosesTheStorageServerOrTheDevice_data()
    {
        QTest::addColumn<Part>("device");
        QTest::addColumn<Part>("server");
        QTest::addColumn<QString>("trouble");
        // An entry names the place chosen, followed by the error if a place stayed silent and
        // something may be lacking. In these rows module 0 is the server's and module 1 the
        // device's.
        QTest::addColumn<QStringList>("played"); // with the server preferred, and with the device
        const QStringList server{"server", "server"}, device{"device", "device"}, preferred{"server", "device"};
        const auto both = [](const QString& answer) { return QStringList{answer, answer}; };
        QTest::newRow("both have all") << All << All << "" << preferred;
        QTest::newRow("only the server") << None << All << "" << server;
        QTest::newRow("only the device") << All << None << "" << device;
        QTest::newRow("the server has more") << Gap << All << "" << server;
        QTest::newRow("the device has more") << All << Gap << "" << device;
        QTest::newRow("both have the same gap") << Gap << Gap << "" << preferred;
        QTest::newRow("neither has any") << None << None << "" << both("nothing");
        QTest::newRow("server away") << All << All << "offline Vault" << device;
        QTest::newRow("server away, device without") << None << All << "offline Vault" << both("error 0 120");
        QTest::newRow("device away") << All << All << "offline Gate" << server;
        QTest::newRow("device away, server without") << All << None << "offline Gate" << both("error 1 3003");
        // The device has the whole time, so the server's silence costs nothing and no error is
        // expected, even with the server preferred.
        QTest::newRow("server hangs") << All << All << "slow Vault 600000" << device;
        // What is missing may lie on the silent place; one that answers has told all.
        const QStringList someOfDevice = both("device, error 0 120"), someOfServer = both("server, error 1 3002");
        QTest::newRow("server hangs, device has the end") << Gap << All << "slow Vault 600000" << someOfDevice;
        QTest::newRow("device hangs, server has the end") << All << Gap << "slow Gate 600000" << someOfServer;
        QTest::newRow("server away, device has the end") << Gap << All << "offline Vault" << someOfDevice;
        QTest::newRow("server refuses, device has the end") << Gap << All << "refuse Vault 7" << device;
        // An answer after three and a half seconds still counts, while a place that hangs for ten
        // minutes is given up.
        QTest::newRow("server is only slow") << None << All << "slow Vault 3500" << server;
        QTest::newRow("server is only slow, device lacks some") << Gap << All << "slow Vault 3500" << server;
    }

    void ChoosesTheStorageServerOrTheDevice()
    {
        QFETCH(const Part, device);
        QFETCH(const Part, server);
        QFETCH(const QString, trouble);
        QFETCH(const QStringList, played);
        Vault vault;
        vault.part = server;
        if (!trouble.isEmpty())
            Site(trouble);
        // The index is the device's Part: Yard has all, Shed has the gap and Bare has nothing.
        // There is no camera for OtherGap, so it cannot stand in the device column.
        const TestCamera cameras[] = {{"Yard", 1}, {"Shed", 4}, {"Bare", 6}};
        const QDate day = QDate::currentDate().addDays(-2);
        const qint64 end = QDateTime(day, QTime(2, 25)).toSecsSinceEpoch();
        // Within the gap; one minute and ten minutes before an alarm that comes half a minute after it has begun.
        QList<QTime> begins{QTime(2, 11), QTime(2, 9, 30), QTime(2, 0, 30)};
        // The expectations of the troubled rows hold for the begin at 02:11, where a place with
        // the gap has only the end, from 02:20 on.
        if (!trouble.isEmpty())
            begins.resize(1);
        // Each begin is tried twice: an even i prefers the server and is compared with played[0],
        // an odd i prefers the device and is compared with played[1]. So i = 3 is the second begin
        // with priority 0.
        for (int i = 0; i < 2 * begins.size(); ++i) {
            const int priority = 1 - i % 2;
            VideoSite::Options().SetPlaybackPriority(priority);
            const qint64 begin = QDateTime(day, begins[i / 2]).toSecsSinceEpoch();
            const auto found = Replora::CRecordingFinder(cameras[device]).Find(begin, end);
            // Without a result the whole search has failed, and the reason is the last error. With
            // one, silence tells which error kept a place from answering, and its code is 0 if
            // none did.
            const Rivet::Error::ErrorCode error = found ? found->silence : LastError();
            QStringList answer;
            if (found)
                answer << (found->files.empty() ? "nothing" : found->place.IsOnServer() ? "server" : "device");
            if (error.Code != 0)
                answer << QString("error %1 %2").arg(error.Module).arg(error.Code);
            QCOMPARE(answer.join(", "), played[1 - priority]);
        }
        Site("offline Vault"); // else a call waits on
        Site("offline Gate");
    }

    void TheLastMinuteMayHaveToBeWritten()
    {
        Vault vault;
        Site("offline Vault");
        // Runs also when a check fails and returns early; otherwise the shifted clock would reach
        // the following tests.
        const auto restore = qScopeGuard([] { g_clockAhead = 0; });
        // Taken before the clock is shifted, so the recordings end about here while the client
        // believes it is later.
        const qint64 now = QDateTime::currentSecsSinceEpoch();
        for (const int missing : {50, 90}) {
            g_clockAhead = missing;
            const auto found = Replora::CRecordingFinder(m_yard).Find(now - 600, now + 300); // an alarm that goes on
            // The server is away, so what the device lacks might lie there. With the clock 50
            // seconds ahead, the lack passes for not yet written and no error is expected; with 90
            // seconds it is more than a minute and has to be reported.
            QCOMPARE(found->silence.Code != 0, missing > 60);
        }
    }

    void AsksOtherServersWhereNeitherPlaceHasAny()
    {
        Vault vault;
        // The server is now offered as one that is not known to be the camera's.
        vault.isKnown = false;
        const Replora::CRecordingFinder bare(TestCamera("Bare", 6)), shed(m_shed);
        const qint64 gap = QDateTime(QDate::currentDate().addDays(-2), QTime(2, 10)).toSecsSinceEpoch();
        // The device has the minute before the gap. That is enough for the other server not to be
        // asked at all, as the list of calls proves.
        QVERIFY(!shed.Find(gap - 60, gap + 60)->place.IsOnServer());
        QCOMPARE(Site("calls FindRecordings").count("Vault"), 0);
        // Here the device has nothing for the whole time asked, so the other server is searched
        // and its recordings are taken.
        QVERIFY(bare.Find(T, T + 60)->place.IsOnServer() && shed.Find(gap, gap + 60)->place.IsOnServer());
        vault.part = None;
        // Both places have answered, so this is an empty result and not a failure.
        QVERIFY(bare.Find(T, T + 60)->files.empty());
        Site("refuse Gate 7 call=FindRecordings");
        // Now the device has refused and the server has nothing. That must not look like an empty
        // result: there is none, and the device's code is kept.
        QVERIFY(!bare.Find(T, T + 60));
        QCOMPARE(LastError().Code, 7);
    }

    // The device has ten minutes, the server ten more, and the device the rest.
    void PlaysWhatOnePlaceLacksFromTheOther()
    {
        Vault vault;
        // The two gaps complement each other: the device lacks 02:10 to 02:20, the server lacks
        // what follows 02:20.
        vault.part = OtherGap;
        VideoSite::Options().SetPlaybackPriority(0);
        // The pictures of this channel of the server are encrypted. The camera is shared by all
        // tests, so the key is taken away again at the end.
        m_shed.SetKey("abc");
        const qint64 seam = QDateTime(QDate::currentDate().addDays(-2), QTime(2, 10)).toSecsSinceEpoch();
        SearchNotices notices;
        Replora::CSearchFileCamera search;
        search.RegisterObserver(&notices);
        QVERIFY(search.SearchRecordFiles(&m_shed, seam - 600, seam + 1200));
        QCOMPARE(notices.Until(1), (Types{0, 1}));
        Files files;
        search.GetFiles(files);
        QStringList found;
        for (const Replora::CPlaybackFile* file : files)
            found << QString("%1 %2 to %3")
                         .arg(file->GetPlace().IsOnServer() ? "server" : "device")
                         .arg(file->GetStartTime() - seam)
                         .arg(file->GetEndTime() - seam);
        QCOMPARE(found, (QStringList{"device -600 to 0", "server 0 to 600", "device 600 to 1200"}));
        // The sum runs over both places: 600 seconds from each of the three files.
        QCOMPARE(search.CalculateTotalSizeByTime(seam - 600, seam + 1200), 1800U * 64000);

        // Begun without stretches, because the files found below carry their places and are set
        // afterwards.
        Playback playback(m_shed, {});
        auto& player = playback.player;
        // Two signs have to agree: the player's own word, and the height of the picture, 480 from
        // the server and 576 from the device. Until there is a picture, it goes on waiting.
        const auto comesFrom = [&](bool isServer) {
            return WaitFor([&] {
                unsigned width = 0, height = 0;
                return player.GetPictureSize(width, height) && height == (isServer ? 480 : 576)
                    && player.IsGetStreamFromNAS() == isServer;
            });
        };
        QVERIFY(player.SetParams(&playback.window, &m_shed, files) && player.StartSequencePlayback(seam - 1));
        QCOMPARE(playback.notices.Until(29), (Types{1, 29}));
        // Opening the server's stream now takes almost a second, and the clip must still hold the
        // pictures recorded in that second.
        vault.delay = 900;
        // The device's recording has no sound, so OpenSound fails here and succeeds once the
        // server sends.
        QVERIFY(!player.OpenSound() && player.StartClips());
        QVERIFY(comesFrom(true) && player.OpenSound() && player.Snapshot());
        QCOMPARE(QImage(player.GetLastSnapshotPath().c_str()).height(), 480);
        QVERIFY(WaitFor([&] { return player.GetOSDTime() > seam; }));
        player.StopClips();
        // Crossing to the other place closes one clip and begins another. StopClips closes the
        // second, so the wait is for the notice whose begin is the seam.
        QVERIFY(WaitFor([&] { return playback.notices.Last(21).beginTime == seam; })); // the first clip ends there
        const Probe clip(playback.notices.Last(21).path.c_str());
        QVERIFY(clip.size.height() == 480 && clip.soundSeconds > 0.5);
        QVERIFY2(clip.pictures > 6, "What was recorded while the stream opened is missing.");
        vault.delay = 0;

        // The same seam backward, from the server's first second into the device's last.
        QVERIFY(player.StartReversePlayback(seam + 1) && comesFrom(false) && player.GetOSDTime() < seam);
        QVERIFY(player.StartSequencePlayback(seam + 580) && player.SetSpeedTo(3) && comesFrom(true));
        QVERIFY(comesFrom(false) && player.GetOSDTime() >= seam + 600);
        // While paused, a jump has to land on the exact second, in either place.
        QVERIFY(player.Pause(true) && player.SetPlaybackTime(seam + 300) && playback.Reaches(seam + 300));
        QVERIFY(comesFrom(true) && player.SetPlaybackTime(seam - 1) && playback.Reaches(seam - 1) && comesFrom(false));
        Site("offline Vault");
        // Playback resumes one second before the server's stretch, which is now out of reach. It
        // reports the loss with an error and goes on at the device's next file, ten minutes later.
        QVERIFY(player.Pause(false) && playback.notices.Until(31).contains(31));
        QVERIFY(playback.notices.Last(31).errorCode != 0 && playback.Reaches(seam + 601) && comesFrom(false));

        files.pop_back(); // nothing follows the server's
        // The server is still offline and its file is now the last, so the loss is followed by the
        // end of the playback.
        QVERIFY(player.SetParams(&playback.window, &m_shed, files) && player.StartSequencePlayback(seam - 1));
        QVERIFY(playback.notices.Until(29).contains(29));
        QCOMPARE(playback.notices.Until(7), (Types{31, 7}));
        m_shed.SetKey("");
    }

    void PlaysAllThatThePlacesSend_data()
    {
        QTest::addColumn<quint32>("seed");
        // A seed repeats its run exactly, so a failing row can be run again alone.
        for (quint32 seed = 1; seed <= 8; ++seed)
            QTest::addRow("seed %u", seed) << seed;
    }

    // Without a clock: two pictures of each minute, while device and server refuse by chance to begin or to go on.
    void PlaysAllThatThePlacesSend()
    {
        using media::Direction, media::Second;
        QFETCH(const quint32, seed);
        // Everything drawn in this test comes from this one generator, in a fixed order. A draw
        // added or moved changes the run of each seed.
        QRandomGenerator random(seed);
        std::array<Patchwork, 2> places{Patchwork("Gate", random), Patchwork("Vault", random)};
        const QString description = R"(<site user="admin" password="secret">
            <device name="Gate" address="10.0.0.1"><camera name="Yard" gap="%1"/></device>
            <device name="Vault" address="10.0.0.2" kind="storage" standard="NTSC"><camera name="Yard" gap="%2"/>
            </device></site>)";
        const QByteArray site = ChangeSite(description.arg(places[0].gaps, places[1].gaps).toUtf8());
        // Declared before the Vault, so the former site returns only after the storage server has
        // been deleted.
        const auto restore = qScopeGuard([&] { ChangeSite(site); });
        VideoSite::LogIn();
        Vault vault;
        VideoSite::Options().SetPlaybackPriority(random.bounded(2));

        // True if no place that still answers has this second. Only then may playback leave it
        // out.
        const auto isHidden = [&](qint64 second) {
            return std::ranges::none_of(
                places, [&](const Patchwork& place) { return place.Has(second - T) && !place.refuses; });
        };
        const qint64 end = T + Patchwork::Minutes * 60;
        std::unique_ptr<Replora::CRecordingSource> source;
        // The step is made inside the loop, since a failed read has to try the same second again.
        for (qint64 second = T; second < end;) {
            if (!source) { // as at the operator's next try
                second -= second % 60; // what lacks a few seconds counts as whole
                Site("allow");
                // The flags must follow the command above, or isHidden would excuse losses that no
                // refusal explains.
                places[0].refuses = places[1].refuses = false;
                source = FindSource(m_yard, second, end);
            }
            const auto found = source ? source->FindTime(second * Second, Direction::Forward) : std::nullopt;
            // With nothing found, next is the end, so the check further down covers the whole rest
            // before the loop is left.
            const qint64 next = found.value_or(end * Second) / Second;
            media::Picture picture;
            if (found && !source->ReadPicture(*found, &picture)) {
                // None means that the source cannot go on. If it has sent nothing yet, no
                // answering place may have anything up to the end; if it has, only the current
                // second is checked. Any other passage leads to a new try with the same source.
                if (source->PassOver(second * Second, Direction::Forward) == media::IPictureSource::Passage::None) {
                    for (qint64 lost = second; lost < end && (lost == second || !source->HasSent()); ++lost)
                        QVERIFY2(isHidden(lost), "The other place's recordings would have gone on.");
                    source.reset();
                }
                continue;
            }
            // What the source leaps over, from the wanted second to the one it found, must be
            // hidden in both places.
            for (; second < next; ++second)
                QVERIFY2(isHidden(second), "A second is lost.");
            if (!found)
                break;
            // The height tells the sender: 480 is index 1, the storage server, and other heights
            // are the device.
            QVERIFY2(places[picture.image.height() == 480].Has(next - T), "It comes from the wrong place.");
            // From a full minute to its last second, then on to the next minute: T, T + 59, T +
            // 60, T + 119.
            second += next % 60 == 0 ? 59 : 1;

            // After one picture in eight, one of the places begins or ceases to refuse, so the
            // change also meets open streams.
            if (random.bounded(8) == 0)
                places[random.bounded(2)].ChangeItsMind(random);
        }
        Site("allow");
    }

    void GoesOnWhereAnotherPlaceHasTheSameTime_data()
    {
        QTest::addColumn<QString>("death"); // of the place that sends
        QTest::addColumn<Part>("server");
        QTest::addColumn<bool>("isReverse");
        // In the first two rows both places have the time. In the third the server has nothing
        // between 02:10 and 02:20, where playback begins.
        QTest::newRow("device") << "silent Gate" << All << false;
        QTest::newRow("server, backward") << "offline Vault" << All << true;
        QTest::newRow("device, and the server has only what follows") << "offline Gate" << Gap << false;
    }

    void GoesOnWhereAnotherPlaceHasTheSameTime()
    {
        QFETCH(const QString, death);
        QFETCH(const Part, server);
        QFETCH(const bool, isReverse);
        Vault vault;
        vault.part = server;
        // True becomes 1 and prefers the server, so the place that sends is the one that the row
        // lets die.
        VideoSite::Options().SetPlaybackPriority(isReverse);
        const qint64 begin = QDateTime(QDate::currentDate().addDays(-2), QTime(2, 15)).toSecsSinceEpoch();
        SearchNotices notices;
        Replora::CSearchFileCamera search;
        search.RegisterObserver(&notices);
        QVERIFY(search.SearchRecordFiles(&m_yard, begin - 600, begin + 600));
        QCOMPARE(notices.Until(1), (Types{0, 1}));
        Files files;
        search.GetFiles(files);
        Playback playback(m_yard, {});
        auto& player = playback.player;
        QVERIFY(player.SetParams(&playback.window, &m_yard, files) && player.IsGetStreamFromNAS() == isReverse);
        QVERIFY(isReverse ? player.StartReversePlayback(begin) : player.StartSequencePlayback(begin));
        // Clips are made only forward, so StartClips has to fail in the backward row.
        QVERIFY(playback.notices.Until(29).contains(29) && player.StartClips() != isReverse && player.Pause(true));

        const qint64 last = player.GetOSDTime();
        Site(death);
        // The step asks for a further picture, which the sending place no longer gives.
        QVERIFY(player.Frame());
        if (server != All) {
            // The server has recordings again from 02:20 on, but playback ends with the loss and
            // does not leap there.
            QVERIFY(playback.notices.Until(9).contains(9) && !player.IsPlayback());
            return;
        }
        // Two seconds further in the direction of play prove that the other place has taken over
        // where the first one stopped.
        QVERIFY(player.SetSpeedTo(1) && player.Normal() && playback.Reaches(last + (isReverse ? -2 : 2)));
        QVERIFY2(!playback.notices.Take().contains(31), "Nothing is missing.");
        player.StopClips();
        if (!isReverse) {
            QVERIFY(playback.notices.Until(21).contains(21));
            // The clip goes on through the change of place. A second one would begin after the
            // last second seen.
            QVERIFY2(playback.notices.Last(21).beginTime <= last, "Another clip was begun.");
        }
    }

    // It would leap over what only the lost place has, though that may be back in a moment.
    void ReturnsToALostPlaceAndLeapsOverNothing()
    {
        using media::Direction, media::Second;
        using Passage = media::IPictureSource::Passage;
        const QByteArray site = ChangeSite(R"(<site user="admin" password="secret">
            <device name="Gate" address="10.0.0.1"><camera name="Yard"/></device>
            <device name="Vault" address="10.0.0.2" kind="storage"><camera name="Yard" gap="12:01-12:02"/></device>
            </site>)");
        const auto restore = qScopeGuard([&] { ChangeSite(site); });
        VideoSite::LogIn();
        Vault vault;
        // The device is preferred, so it is the one that sends until it refuses.
        VideoSite::Options().SetPlaybackPriority(false);
        const auto source = FindSource(m_yard, T, T + 180);
        media::Picture picture;
        QVERIFY(source->ReadPicture((T + 58) * Second, &picture));
        Site("refuse Gate 3002");
        QVERIFY(!source->ReadPicture((T + 59) * Second, &picture));
        // The server has the same second, so the source changes over without passing anything, and
        // the same read then succeeds.
        QCOMPARE(source->PassOver((T + 59) * Second, Direction::Forward), Passage::Seam);
        QVERIFY(source->ReadPicture((T + 59) * Second, &picture));
        QVERIFY(!source->ReadPicture((T + 60) * Second, &picture));
        // The server's gap begins here and ends at T + 120. Going on there would lose a minute
        // that the device has, so the source has to stop.
        QCOMPARE(source->PassOver((T + 60) * Second, Direction::Forward), Passage::None);
        Site("allow");
    }

    void TagsStayWhereTheRecordingsAre()
    {
        Vault vault;
        TestCamera camera("Bare", 6);
        SearchNotices notices;
        Replora::CSearchLabelFile tags;
        tags.RegisterObserver(&notices);
        // Searches either between two times or in a list of files, depending on what is passed for
        // where. The files come back only if the search ended with type 1.
        const auto find = [&](const TestCamera& of, auto... where) {
            Files files;
            if (tags.SearchLabelFiles(&of, where..., "") && notices.Until(1) == (Types{0, 1}))
                tags.GetFiles(files);
            return files;
        };
        QCOMPARE(find(camera, T, T + 100).size(), 0U);
        // The result is the place of the new tag in the list of the last search: 0 in an empty
        // list, then 1 after one has been found.
        QCOMPARE(tags.InsertLabelFile(T + 10, 0, "van"), 0U);
        QCOMPARE(find(camera, find(camera, T, T + 100)).size(), 1U);
        QCOMPARE(tags.InsertLabelFile(T + 20, 0, "man"), 1U);
        QCOMPARE(find(camera, T, T + 100).size(), 2U);

        // A part that fills a gap comes first.
        vault.part = OtherGap;
        const qint64 gap = QDateTime(QDate::currentDate().addDays(-2), QTime(2, 10)).toSecsSinceEpoch();
        Replora::CSearchFileCamera search;
        search.RegisterObserver(&notices);
        // The server fills 02:10 to 02:20 and the device has the rest, so the first file is not
        // where the camera's own recordings are.
        QVERIFY(search.SearchRecordFiles(&m_shed, gap, gap + 1500) && notices.Until(1) == (Types{0, 1}));
        Files files;
        search.GetFiles(files);
        QVERIFY(files.front()->GetPlace().IsOnServer() && !files.back()->GetPlace().IsOnServer());
        QCOMPARE(find(m_shed, gap, gap + 1500).size(), 0U);
        QCOMPARE(tags.InsertLabelFile(gap + 700, 0, "cat"), 0U);
        // The tag has to be found through these files too, although the first of them is the
        // server's.
        QCOMPARE(find(m_shed, files).size(), 1U);

        // It may also be the longest.
        VideoSite::Options().SetPlaybackPriority(0);
        // The pieces now last 420, 600 and 600 seconds, with the server's in the middle.
        QVERIFY(search.SearchRecordFiles(&m_shed, gap - 420, gap + 1200) && notices.Until(1) == (Types{0, 1}));
        search.GetFiles(files);
        QCOMPARE(files.size(), 3U);
        QCOMPARE(find(m_shed, files).size(), 1U);

        // The list is emptied so that the count at the end covers only what follows.
        Site("calls clear");
        Site("offline Vault");
        QVERIFY(tags.SearchLabelFiles(&camera, T, T + 100, "") && notices.Until(2).contains(2));
        const int reason = notices.Last(2).errorCode;
        // With its search failed, the tag has no known place. It is refused with the reason of
        // that search and must not be written to the device instead.
        QCOMPARE(tags.InsertLabelFile(T + 30, 0, "dog"), tags.NoLabel);
        QCOMPARE(LastError().Code, reason);
        QCOMPARE(Site("calls ChangeTag").count("Gate"), 0);
    }

    void FollowsTheCameraToItsNextChannel()
    {
        Vault vault;
        TestCamera camera("Bare", 6);
        SearchNotices notices;
        Replora::CSearchFileCamera search;
        search.RegisterObserver(&notices);
        QVERIFY(search.SearchRecordFiles(&camera, T, T + 100));
        QCOMPARE(notices.Until(1), (Types{0, 1}));
        Files files;
        search.GetFiles(files);
        Playback playback(camera, {});
        auto& player = playback.player;
        // The expected picture is read directly from the channel that belongs to the part, under
        // the server's present user ID, and then awaited in the window.
        const auto shows = [&](Part part, qint64 time) {
            QImage expected;
            const int stream = TALV_OpenStream(vault.server.GetUserID(), part + 1, 0, "");
            return TALV_ReadPicture(stream, time * 1000, &expected) && TALV_CloseStream(stream)
                && WaitFor([&] { return playback.window.Look() == expected; });
        };
        QVERIFY(player.SetParams(&playback.window, &camera, files) && player.IsGetStreamFromNAS());
        // The search saw channel 1, and the server now answers with channel 2. The player must ask
        // again when it opens the stream and not keep the channel of the search.
        vault.part = Gap; // since the search
        QVERIFY(player.StartSequencePlayback(0) && player.Pause(true));
        QCOMPARE(playback.notices.Until(29), (Types{1, 10, 29}));
        QVERIFY(player.SetPlaybackTime(T + 40) && shows(Gap, T + 40));

        vault.server.Logout();
        vault.part = All;
        vault.LogIn();
        // After a new login the earlier stream is of no use; the jump has to open one under the
        // new login and on the channel valid now.
        QVERIFY(player.SetPlaybackTime(T + 50) && shows(All, T + 50));

        // Set on a camera of this test's own. A running playback ends once its camera is gone, and
        // no other can be started.
        camera.Deleted = true;
        player.Pause(false);
        QVERIFY(playback.notices.Until(9).contains(9) && !player.StartSequencePlayback(0));
    }

    void MovesTimeAtEverySpeed()
    {
        using media::Direction;
        for (const Direction direction : {Direction::Forward, Direction::Backward}) {
            for (int step = -3; step <= 3; ++step) {
                media::CPlayClock clock;
                clock.Jump(100000, direction);
                clock.SetSpeed(step);
                for (media::Time now = -40; now <= 1000; now += 40) { // the first tick brings the first picture
                    const auto wish = clock.Advance(now);
                    // The picture arrives at once and with exactly the time wished for, so only
                    // the clock's own arithmetic is tested.
                    QVERIFY(clock.Arrive(*wish, wish->time));
                }
                // In one second the position moves by 1000 * 2^step milliseconds: step 3 forward
                // gives 108000, step -3 backward gives 99875.
                QCOMPARE(clock.GetPosition(), 100000 + int(direction) * std::lround(std::ldexp(1000, step)));
            }
        }
    }

    void PlaysOverAGapToTheEnd_data()
    {
        QTest::addColumn<bool>("reverse");
        QTest::newRow("forward") << false;
        QTest::newRow("backward") << true;
    }

    void PlaysOverAGapToTheEnd()
    {
        QFETCH(bool, reverse);
        // Two files of one second, ten minutes apart: the end comes in time only if the gap is
        // leaped over.
        Playback playback(m_yard, {{T, T + 1}, {T + 600, T + 601}});
        auto& player = playback.player;
        // Nothing lies ahead from the end going forward, nor from before the begin going backward,
        // so both starts fail.
        QVERIFY(!player.StartSequencePlayback(T + 601) && !player.StartReversePlayback(T - 1));
        // A time outside the files on the near side is no error; playback begins at the first or
        // the last picture.
        QVERIFY(reverse ? player.StartReversePlayback(std::numeric_limits<qint64>::max())
                        : player.StartSequencePlayback(0));
        QCOMPARE(playback.notices.Until(8), (Types{reverse ? 2 : 1, 29, 4, 8}));
        QVERIFY(playback.notices.Last(8).ended && !player.IsPlayback() && !playback.window.ShowsVideo());
        player.StopPlayback();
        // The playback has ended by itself, so stopping it tells nothing more.
        QCOMPARE(playback.notices.Take(), Types{});
    }

    void PausesStepsAndJumps()
    {
        Playback playback(m_yard, {{T, T + 100}, {T + 200, T + 300}});
        auto& player = playback.player;
        QVERIFY(player.StartSequencePlayback(T + 10) && player.Pause(true) && player.SetPlaybackTime(T + 150));
        QCOMPARE(playback.notices.Until(29), (Types{1, 10, 29}));
        // T + 150 lies between the files, so the jump lands at the begin of the next one, and the
        // pause holds.
        QVERIFY(playback.Reaches(T + 200) && player.IsPause());
        QCOMPARE(player.GetCurPlayFile()->GetStartTime(), T + 200);
        for (int step = 0; step < 26; ++step)
            QVERIFY(player.Frame());
        // 26 steps of 40 milliseconds come to 1040, just past the first full second.
        const QImage expected = Recorded(m_yard, (T + 200) * 1000 + 26 * 40);
        QVERIFY(WaitFor([&] { return playback.window.Look() == expected; }));
        // One notice is sent for all the steps together, not one for each.
        QCOMPARE(playback.notices.Take(), Types{14});

        // The picture stands still, and the callback goes on.
        int calls = 0;
        QVERIFY(player.RegisterDrawFun([](long, QPainter*, void* user) { ++*static_cast<int*>(user); }, &calls, 0));
        Window mirror;
        QVERIFY(player.DisplayOnAnotherWindow(1, &mirror, true) && WaitFor([&] { return calls > 5; }));
        QCOMPARE(mirror.Look(), expected);
        QCOMPARE(playback.window.Look(), expected);

        // Three times faster is the limit. The fourth call fails and adds no notice, so 13 appears
        // three times below.
        QVERIFY(player.Normal() && player.Fast() && player.Fast() && player.Fast() && !player.Fast());
        QCOMPARE(player.GetPlaybackSpeed(), 3);
        QVERIFY(WaitFor([&] { return player.GetOSDTime() > T + 203; }));
        const int request = player.GetRequest();
        // New parameters end the running playback. Its last notice must still bear the old request
        // and the old camera, so that an observer can tell it from the new one.
        QVERIFY(player.SetParams(&playback.window, &m_dome, {}));
        QCOMPARE(playback.notices.Take(), (Types{15, 13, 13, 13, 4, 7}));
        QCOMPARE(playback.notices.Last(7).request, request);
        QCOMPARE(playback.notices.Last(7).camera.CameraName, "Yard");
        QVERIFY(player.GetRequest() > request && !mirror.ShowsVideo());
    }

    void IsRefreshedWhileItsParentPaints()
    {
        struct Parent : QWidget {
            void paintEvent(QPaintEvent*) override
            {
                ++paintings;
                // Called in the midst of painting. If it had the parent painted again, the
                // paintings would go on without end.
                player.RefreshPlay();
            }
            Replora::CPlaybackCamera player;
            int paintings = 0;
        } parent;
        QWidget video(&parent);
        parent.resize(200, 200);
        parent.show();
        Replora::CPlaybackFile file("", T, T + 100, 1);
        int pictures = 0;
        QVERIFY(parent.player.SetParams(&video, &m_yard, {&file}) && parent.player.StartSequencePlayback(0));
        parent.player.RegisterDrawFun([](long, QPainter*, void* user) { ++*static_cast<int*>(user); }, &pictures);
        QVERIFY(WaitFor([&] { return pictures > 1; }));
        // Only the painting asked for from here on is counted; showing the window has caused
        // others.
        parent.paintings = 0;
        parent.update();
        QVERIFY(WaitFor([&] { return parent.paintings > 0 && pictures > 8; }));
        QCOMPARE(parent.paintings, 1);
    }

    void ChangesOverToConvertedPictures()
    {
        Playback playback(m_yard, {{T, T + 100}});
        auto& player = playback.player;
        QVERIFY(player.StartSequencePlayback(0) && playback.notices.Until(29).contains(29));
        // Converting takes over from the running playback at T + 50, and the step moves by one
        // converted picture, which is a whole second.
        QVERIFY(player.SetConvertParams(2, 23, 5) && player.StartConvertPlayback(T + 50) && player.Frame());
        QVERIFY(playback.Reaches(T + 51)); // one picture a second
        unsigned width = 0, height = 0;
        QVERIFY(player.GetPictureSize(width, height) && width == 176 && height == 144);
        // The change is told as a new start, without an end of the former playback.
        QCOMPARE(playback.notices.Until(29), (Types{1, 14, 29}));
        QVERIFY(player.IsConvertPlayback() && !player.IsSequencePlayback());
        QCOMPARE(Site("calls OpenConvertedStream").count("to 2 23 5"), 1);
    }

    void ClipsWhatIsPlayedWithItsRecordedTimes()
    {
        Playback playback(m_dome, {{T, T + 2}, {T + 10, T + 11}});
        auto& player = playback.player;
        QVERIFY(player.StartSequencePlayback(0) && player.Pause(true) && player.SetPlaybackTime(T));
        QVERIFY(playback.notices.Until(29).contains(29));
        QVERIFY(player.StartClips() && player.OpenSound());
        // The clip and the sound report independently, so the types are sorted before they are
        // compared.
        QCOMPARE(playback.notices.TakeSorted(2), (Types{19, 26}));
        QVERIFY(QFile::exists(playback.notices.Last(19).picturePath.c_str()));
        // Three seconds at 40 milliseconds a picture are 75 pictures. The first is shown already,
        // so the last of the 75 steps goes beyond the end, which closes the clip and ends the
        // playback.
        for (int step = 0; step < 75; ++step)
            player.Frame();
        QCOMPARE(playback.notices.TakeSorted(5), (Types{8, 14, 20, 21, 27}));

        const Replora::PlaybackState closed = playback.notices.Last(21);
        QCOMPARE(closed.beginTime, T);
        // The second in which the last picture lies, not the end of the file at T + 11.
        QCOMPARE(closed.endTime, T + 10);
        QVERIFY(Difference(QImage(closed.picturePath.c_str()), Recorded(m_dome, T * 1000)) < 3);
        const Probe clip(closed.path.c_str());
        QCOMPARE(clip.complaints, "");
        QCOMPARE(clip.created, T);
        QCOMPARE(clip.pictures, 75);
        // The clip keeps the recorded times, gap included: 75 pictures are spread over the 11
        // seconds from T to T + 11.
        QCOMPARE(clip.seconds, 11.0);
        QVERIFY(std::abs(clip.soundSeconds - 11) < 0.2);

        // Our own player shows the last picture where it belongs.
        Sonvix::CPlayLocalFile file;
        QVERIFY(file.StartPlay(closed.path, &playback.window) && file.Pause(true) && file.SetPlayPos(99));
        QVERIFY(WaitFor([&] { return file.GetOSDTime() == T + 10; }) && file.GetEndTime() == T + 10);
        // The last picture stands 40 milliseconds before the end of the recording.
        const QImage last = Recorded(m_dome, (T + 11) * 1000 - 40);
        QVERIFY(WaitFor([&] { return Difference(playback.window.Look(), last) < 4; }));
    }

    void EndsAClipThatWouldRunBackward()
    {
        Playback playback(m_yard, {{T, T + 100}});
        auto& player = playback.player;
        QVERIFY(player.StartSequencePlayback(T + 50) && playback.notices.Until(29).contains(29));
        // Jumping back while clipping closes the clip and begins a second one at T + 5, so that
        // the times within a clip only grow.
        QVERIFY(player.StartClips() && player.SetPlaybackTime(T + 5));
        // A picture is saved for each clip, so two of them show that the second clip has really
        // begun before the direction changes.
        QVERIFY(WaitFor([] { return VideoSite::Saved("*.jpg").size() == 2; }));
        QVERIFY(player.StartReversePlayback(T + 5) && !player.IsClips() && !player.StartClips());
        // Two of 19 and two of 21, one for each clip.
        QCOMPARE(playback.notices.TakeSorted(6), (Types{2, 19, 19, 20, 21, 21}));
        QCOMPARE(playback.notices.Last(21).beginTime, T + 5);
    }

    void EndsWithAReasonWhenThereAreNoPictures()
    {
        Playback locked(m_safe, {{T, T + 100}});
        // The start itself succeeds; that the pictures cannot be had is learned later and told by
        // a notice with the reason.
        QVERIFY(locked.player.StartSequencePlayback(0));
        QCOMPARE(locked.notices.Until(7), (Types{1, 24, 7}));
        QCOMPARE(locked.notices.Last(24).errorCode, 3007);

        Playback playback(m_yard, {{T, T + 100}});
        QVERIFY(playback.player.StartSequencePlayback(0) && playback.notices.Until(29).contains(29));
        QVERIFY(playback.player.StartClips());
        Site("offline Gate");
        // Losing the device ends both the clip and the playback, in no fixed order, hence the
        // sorting.
        QCOMPARE(playback.notices.TakeSorted(4), (Types{9, 19, 20, 21}));
        QVERIFY(playback.notices.Last(9).ended && playback.notices.Last(9).errorModule == 1);
        // A start is accepted again although the device is still offline. It then fails by notice,
        // as with the locked camera.
        QVERIFY(!playback.player.IsPlayback() && playback.player.StartSequencePlayback(0));
        QCOMPARE(playback.notices.Until(7), (Types{1, 24, 7}));
    }
};

// The class with Q_OBJECT is declared in a source file, so the code that moc makes for it has to
// be included here, after the class.
SENTREL_TEST_MAIN(PlaybackTest)
#include "PlaybackTest.moc"
