/*
 * Gives the video tests a simulated site, cameras, windows and ways to wait for and judge results.
 * VideoSite has to exist first: it starts the logical core and logs in, which fills the user
 * number that the TestCamera objects share. Notices reach an observer built on Notices, which
 * keeps them under a lock until the test takes them with Take() or waits for one with Until().
 * Tile joins such an observer with a window and a preview, while Difference() and Probe judge the
 * pictures and clips that come out. Reset() and NothingIsLeft() keep the cases apart.
 */
#pragma once

#include "fixtures/Databases.h"
#include "fixtures/SilentSpeaker.h"
#include "fixtures/SimulatedSite.h"
#include "logical/InitLogical/InitLogical.h"
#include "logical/System/SystemManager.h"
#include "platform/livora/PreviewICamera.h"
#include "platform/media/WorkThread.h"
#include "platform/replora/PlaybackCamera.h"
#include "platform/replora/SearchFileCamera.h"
#include "platform/sonvix/PlayLocalFile.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QProcess>
#include <QTest>

#include <atomic>
#include <deque>
#include <semaphore>

// Handles events while it waits, so painting and timers go on, and gives false after 30 seconds.
// The condition is called many times and may change things, as the one in Until() does.
template <class Condition> [[nodiscard]] bool WaitFor(Condition condition)
{
    return QTest::qWaitFor(condition, 30000);
}

// A camera of the device "Gate", as the libraries see it.
class TestCamera : public sentrel::ICamera {
public:
    using ID = sentrel::ID;

    TestCamera(std::string name, int channel)
        : m_name(std::move(name))
        , m_channel(channel)
    {
    }

    // Shares a lock with GetStreamKey(), so the key can be changed while another thread reads it.
    void SetKey(const std::string& key)
    {
        const std::scoped_lock lock(m_mutex);
        m_key = key;
    }
    std::string GetStreamKey() const override
    {
        const std::scoped_lock lock(m_mutex);
        return m_key;
    }
    sentrel::CameraStruct GetCameraStruct() const override
    {
        sentrel::CameraStruct record;
        record.CameraID = GetID();
        record.CameraName = m_name;
        return record;
    }
    // Channel 1 has the ID 101, so a mix-up of IDs and channel numbers shows.
    ID GetID() const override { return 100 + m_channel; }
    std::string GetName() const override { return m_name; }
    // A deleted camera answers -1 here and for its channel. The same -1 stands for the user until
    // the first log-in.
    int GetUserID() const override { return Deleted ? -1 : UserID.load(); }
    int GetChannelNo() const override { return Deleted ? -1 : m_channel; }
    int GetProtocolType() const override { return Protocol; }
    ID GetSMSID() const override { return Server; }

    // Shared by the cameras, so after a new log-in those that already exist use the new number at
    // once.
    inline static std::atomic<int> UserID = -1;
    std::atomic<bool> Deleted = false;
    // Unlike Deleted this is not atomic, so set it while no other thread asks the camera.
    int Protocol = 0;
    ID Server;

private:
    std::string GetPID() const override { return {}; }
    ID GetDeviceID() const override { return {}; }
    std::string GetDeviceName() const override { return {}; }
    sentrel::Device::DeviceCategory GetDeviceCategory() const override { return {}; }
    sentrel::LoginParamStruct GetLoginParam() const override { return {}; }
    std::string GetDeviceAddress() const override { return {}; }
    std::string GetDeviceSerialNo() const override { return {}; }
    int GetDeviceSupportFlags() const override { return 0; }
    ID GetGroupID() const override { return {}; }
    std::string GetGroupName() const override { return {}; }
    int GetSequence() const override { return 0; }
    ID GetChannelID() const override { return {}; }
    int GetChannelType() const override { return 0; }
    bool IsChannelOnline() const override { return true; }
    int GetExtraChannelValue2() const override { return 0; }
    int GetStreamType() const override { return 0; }
    ID GetStorageServerID() const override { return {}; }
    bool GetEventParam(sentrel::ClientLinkageParam*, int) const override { return false; }
    bool SetEventParam(int, const sentrel::ClientLinkageParam*) override { return false; }
    sentrel::IPTZState* GetPTZState() override { return nullptr; }
    // Observers are turned down, so nobody hears of changes to this camera from the camera itself.
    bool AddObserver(sentrel::ICameraObserver*) override { return false; }
    bool RemoveObserver(sentrel::ICameraObserver*) override { return false; }

    const std::string m_name;
    const int m_channel;
    mutable std::mutex m_mutex;
    std::string m_key;
};

// The logical core with the video libraries, a site, and a log-in to its one device.
class VideoSite {
public:
    VideoSite()
    {
        NotifyLoop().Start();
        // The chain ends at the first failure: the databases are in place before the site opens,
        // and the core starts last. Without one of them no case would mean anything, hence the
        // abort.
        if (!fixtures::CopyDatabases({"System", "Local", "Entity"}) || !fixtures::OpenSite(R"(
            <site user="admin" password="secret"><device name="Gate" address="10.0.0.1">
                <camera name="Yard"/> <camera name="Dome" ptz="1" sound="1"/> <camera name="Safe" key="abc"/>
                <camera name="Shed" gap="02:10-02:20"/> <camera name="Head" ptz="1" abilities="head full"/>
                <camera name="Bare" record="0"/></device>
                <device name="Vault" kind="storage" type="202" address="10.0.0.2" used="4"/>
                <device name="All" address="192.168.20.1"><camera name="A"/></device>
                <device name="Part" address="192.168.20.2"><camera name="P" gap="02:10-02:20"/></device>
                <device name="None" address="192.168.20.3"><camera name="N" record="0"/></device>
                <device name="Other" address="192.168.20.4" standard="NTSC">
                    <camera name="O" gap="02:20-02:40" sound="1" key="abc"/></device></site>)")
            || !sentrel::InitLogical())
            qFatal("The logical core does not start.");
        // Needs both the open site, to log in, and the running core, whose options it sets.
        Reset();
    }

    ~VideoSite()
    {
        NotifyLoop().Stop();
        sentrel::UninitLogical();
    }

    static Rivet::CMessageLoopForNotify& NotifyLoop()
    {
        return *Rivet::CSingleton<Rivet::CMessageLoopForNotify>::Instance();
    }
    static sentrel::CSystemConfig& Options()
    {
        return *Rivet::CSingleton<sentrel::CSystemManager>::Instance()->GetSystemConfig();
    }
    // Reset() deletes this folder with all it holds, so SENTREL_HOME must point to a place made
    // for the tests.
    static QDir Folder() { return qEnvironmentVariable("SENTREL_HOME") + "/saved"; }
    static QStringList Saved(const QString& pattern = "*") { return Folder().entryList({pattern}, QDir::Files); }
    static void LogIn() { TestCamera::UserID = TALV_Login("10.0.0.1", 8000, "admin", "secret"); }
    // Counts the word in the site's answer about this one device; streams of the other devices do
    // not show.
    static int CountStreams() { return int(fixtures::Site("state Gate").count("stream ")); }
    static bool NothingIsLeft()
    {
        // Streams and threads may end a little after the call that stops them, so this polls
        // before it reports a leak.
        return WaitFor([] { return CountStreams() == 0 && media::CWorkThread::CountRunning() == 0; });
    }

    // As before the first case.
    static void Reset()
    {
        for (const char* command : {"allow", "reset Gate", "reload", "calls clear"})
            fixtures::Site(command);
        // After the commands, because the user number has to be known to the device as they leave
        // it.
        LogIn();
        // The folder is not made again here. Until something is saved, Saved() gives an empty
        // list.
        Folder().removeRecursively();
        Options().SetVideoSavedPath(Folder().path().toStdString());
        Options().SetPictureSavedPath(Folder().path().toStdString());
        Options().SetSnapshotPicType(0);
        Options().SetEnableAutoChangeStreamType(false);
    }

private:
    // As a member it is there before the constructor starts the core, and goes after the
    // destructor has shut it down.
    const fixtures::CSilentSpeaker m_speaker;
};

// Collects notices; declare it before what it observes.
template <class State> class Notices {
public:
    // The types that have been sent since the last call.
    QList<int> Take()
    {
        // The task queues up behind the notices already posted to the loop, so once it has run,
        // they have been noted. Calling this on the loop's own thread would wait for ever.
        std::binary_semaphore told(0);
        VideoSite::NotifyLoop().PostTask([&told] { told.release(); });
        told.acquire();
        // Locked only after the wait: Note() needs the same lock, and holding it earlier could
        // keep the loop from ever reaching the task.
        const std::scoped_lock lock(m_mutex);
        return std::exchange(m_types, {});
    }

    // The same, once this type is among them.
    QList<int> Until(int type)
    {
        // Gathers over several takes: {0} and later {1} give {0, 1}. After a timeout the caller
        // gets what has come so far, so a comparison with the expected list fails.
        QList<int> types;
        std::ignore = WaitFor([&] { return (types += Take()).contains(type); });
        return types;
    }

    // Takes so many events and sorts them: a recording's thread tells its own before or after the preview's.
    QList<int> TakeSorted(qsizetype count)
    {
        // The count is a minimum. More notices may come with the last take, and fewer after a
        // timeout.
        QList<int> types;
        std::ignore = WaitFor([&] { return (types += Take()).size() >= count; });
        std::ranges::sort(types);
        return types;
    }

    // Outlives Take(), which empties just the list of types. A type that has not come gives a
    // default State.
    State Last(int type)
    {
        const std::scoped_lock lock(m_mutex);
        return m_last[type];
    }

protected:
    void Note(int type, const State& state)
    {
        const std::scoped_lock lock(m_mutex);
        m_types.append(type);
        m_last[type] = state;
    }

private:
    std::mutex m_mutex;
    QList<int> m_types;
    std::map<int, State> m_last;
};
using Types = QList<int>;

struct PreviewNotices : Livora::CPreviewObserver, Notices<Livora::PreviewState> {
    void UpdatePreviewState(const Livora::PreviewState& state) override { Note(state.type, state); }
};

// Green where it paints itself.
class Window : public QWidget {
public:
    explicit Window(QSize size = {704, 576})
    {
        resize(size);
        show();
    }
    QImage Look() { return grab().toImage().convertToFormat(QImage::Format_RGB32); }
    // Looks at the centre pixel alone, so a video that is pure green there would count as none.
    bool ShowsVideo() { return Look().pixelColor(rect().center()) != Qt::green; }

protected:
    void paintEvent(QPaintEvent*) override { QPainter(this).fillRect(rect(), Qt::green); }
};

// A preview in a window of its own, with its notices.
struct Tile {
    explicit Tile(QSize size = {704, 576})
        : window(std::make_unique<Window>(size))
    {
        preview.RegisterObserver(&notices);
    }

    // Up to the first picture.
    bool Show(sentrel::ICamera& camera)
    {
        // Succeeds only if 0 and 12 are the sole notices since the last take, so take leftovers
        // before showing a camera again.
        return preview.SetParam(&camera) && preview.StartPreview(window.get(), Livora::CBasePreview::MainStream)
            && notices.Until(12) == Types{0, 12};
    }

    // The order matters at the end: the preview is destroyed first, then the window it draws in,
    // then the observer it tells.
    PreviewNotices notices;
    std::unique_ptr<Window> window;
    Livora::CPreviewICamera preview;
};

// Mean difference of the colour values, 0 to 255.
inline double Difference(const QImage& a, const QImage& b)
{
    // A missing picture or one of another size counts as the greatest difference, so it cannot
    // pass for a likeness.
    if (a.size() != b.size() || a.isNull())
        return 255;
    double sum = 0;
    for (int y = 0; y < a.height(); y += 2) {
        for (int x = 0; x < a.width(); x += 2) {
            const QRgb p = a.pixel(x, y), q = b.pixel(x, y);
            sum += std::abs(qRed(p) - qRed(q)) + std::abs(qGreen(p) - qGreen(q)) + std::abs(qBlue(p) - qBlue(q));
        }
    }
    // One pixel in four is compared, hence the 4, and three colours are added up, hence the 3.
    // Black against white at 704 x 576 gives 101,376 x 765 / 3 x 4 / 405,504 = 255.
    return sum / 3 * 4 / a.width() / a.height();
}

// What another program makes of a clip, having decoded all of it.
struct Probe {
    explicit Probe(const QString& path)
    {
        QProcess process;
        // Counting the frames makes ffprobe decode the whole clip, so damage in the middle ends up
        // in the complaints too.
        process.start(
            "ffprobe", {"-v", "error", "-of", "json", "-count_frames", "-show_format", "-show_streams", path});
        process.waitForFinished(60000);
        complaints = process.readAllStandardError();
        const QJsonDocument answer = QJsonDocument::fromJson(process.readAllStandardOutput());
        created = QDateTime::fromString(answer["format"]["tags"]["creation_time"].toString(), Qt::ISODateWithMs)
                      .toSecsSinceEpoch();
        for (const QJsonValue stream : answer["streams"].toArray())
            codecs << stream["codec_name"].toString();
        // Takes the first stream for the video and the second for the sound. Without a second one
        // soundSeconds becomes 0.
        const QJsonValue video = answer["streams"][0];
        size = {video["width"].toInt(), video["height"].toInt()};
        // ffprobe writes this count and the durations as JSON strings, unlike width and height;
        // toInt() on the JSON value itself would give 0.
        pictures = video["nb_read_frames"].toString().toInt();
        seconds = video["duration"].toString().toDouble();
        soundSeconds = answer["streams"][1]["duration"].toString().toDouble();
    }

    QByteArray complaints;
    QStringList codecs;
    QSize size;
    qint64 created = 0;
    int pictures = 0;
    double seconds = 0;
    double soundSeconds = 0;
};

inline Rivet::Error::ErrorCode LastError()
{
    return Rivet::Error::GetLastError();
}
