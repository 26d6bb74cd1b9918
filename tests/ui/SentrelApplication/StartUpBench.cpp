/*
 * Measures the real client program as a separate process: the time until its main window is
 * painted, then its processor time and memory while it idles. Measure prepares the data folder
 * with a client inside this process, stops that one, writes the tabs to restore and only then
 * starts the program. Several starts give a median, and one more client stays up for the idle
 * figures. The cases differ in the number of devices and in how the pages are spread over tabs and
 * windows.
 */
#include "fixtures/client/Client.h"
#include "platform/toolkit/Paths.h"

#include <QElapsedTimer>
#include <QProcess>

#include <thread>

using namespace fixtures;
using namespace std::chrono_literals;
using SentrelGUIToolkit::GetTargetPathFile;

namespace {

constexpr int CamerasOfADevice = 16;
// An odd number, so that times[Starts / 2], here index 3 of 7, is the middle value once the times
// are sorted.
constexpr int Starts = 7;
constexpr auto IdleTime = 10s;

QByteArray Read(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

// Describes a site with 16 cameras for each device, so 64 devices make 1024 cameras.
QByteArray SiteOf(int devices)
{
    QString site = R"(<site user="admin" password="secret">)";
    for (int device = 1; device <= devices; ++device) {
        site += QString(R"(<device name="Device %1" address="10.0.0.%1">)").arg(device);
        for (int camera = 1; camera <= CamerasOfADevice; ++camera)
            site += QString(R"(<camera name="Camera %1.%2"/>)").arg(device).arg(camera);
        site += "</device>";
    }
    return (site + "</site>").toUtf8();
}

const QStringList AllPages{
    "ControlPanel", "ResourceManagement", "EventManagement", "RecordSchedule", "AccountManagement", "LocalLog"};

// Each inner list becomes one window, and its entries become the tabs of that window in the same
// order.
void RememberTabs(const QList<QStringList>& windows)
{
    QFile file(GetTargetPathFile("ClientRestore.xml"));
    if (!file.open(QIODevice::WriteOnly))
        FailAtOnce(file.errorString());
    file.write("<ClientRestore>");
    for (const QStringList& pages : windows) {
        file.write("<Window>");
        for (const QString& page : pages)
            file.write(QString(R"(<Page FrameID="%1"/>)").arg(page).toUtf8());
        file.write("</Window>");
    }
    file.write("</ClientRestore>");
}

// The program itself, from its start until its main window has been painted.
class CStartedClient {
public:
    CStartedClient()
    {
        const QString log = GetTargetPathFile("log/client.log");
        // The log of an earlier start already contains the awaited line and would end the wait at
        // once.
        QFile::remove(log);
        QFile::remove(GetTargetPathFile("client.lock")); // this process holds it
        QElapsedTimer clock;
        clock.start();
        m_process.start(QCoreApplication::applicationDirPath() + "/sentrel", QStringList());
        while (!Read(log).contains("The main window is on the screen.")) {
            if (clock.hasExpired(60000))
                FailAtOnce("The client does not start.\n" + Read(log));
            // The pause keeps the polling from taking much processor time from the client, at the
            // price of about 2 ms of precision.
            std::this_thread::sleep_for(2ms);
        }
        m_startTime = clock.elapsed();
    }

    // Waits for the end of the process, so that one start does not overlap with the next.
    ~CStartedClient()
    {
        m_process.terminate();
        m_process.waitForFinished();
    }

    qint64 GetStartTime() const { return m_startTime; }

    double GetMegabytes(const QByteArray& kind) const
    {
        const QByteArray status = Read(Folder() + "status");
        // Skips the name and its colon and takes the first word after them. A line "VmRSS:
        // 204800 kB" thus gives 204800 / 1024 = 200.
        return status.mid(status.indexOf(kind) + kind.size() + 1).simplified().split(' ').first().toDouble() / 1024;
    }

    // The processor time that all threads of the client have used since its start. Only the
    // difference between two calls tells the work done in between.
    std::chrono::nanoseconds GetWork() const
    {
        clockid_t clock{};
        timespec time{};
        if (clock_getcpuclockid(pid_t(m_process.processId()), &clock) != 0 || clock_gettime(clock, &time) != 0)
            FailAtOnce("The client is gone.");
        return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
    }

private:
    QString Folder() const { return QString("/proc/%1/").arg(m_process.processId()); }

    QProcess m_process;
    qint64 m_startTime = 0;
};

} // namespace

// What the client costs with an automatic sign-in. The yardstick is the same client with one device.
class StartUpBench : public QObject {
    Q_OBJECT

    static void Measure(int devices, const QList<QStringList>& windows)
    {
        StartClient({.Site = SiteOf(devices), .Pages = false});
        for (int device = 1; device <= devices; ++device)
            ImportDevice("Device " + std::to_string(device));
        sentrel::CSystemConfig& settings = *The<sentrel::CSystemManager>().GetSystemConfig();
        // The setting is saved for the program started later, which has nobody to fill in a
        // sign-in dialog.
        settings.SetEnableAutoLogin(true);
        QVERIFY(settings.Save());
        StopClient();
        RememberTabs(windows);

        std::vector<qint64> times;
        while (times.size() < Starts)
            times.push_back(CStartedClient().GetStartTime());
        std::ranges::sort(times);
        qInfo("to the main window: median %lld ms, %lld to %lld", times[Starts / 2], times.front(), times.back());

        const CStartedClient client;
        std::this_thread::sleep_for(3s); // the devices log in
        const auto before = client.GetWork();
        std::this_thread::sleep_for(IdleTime);
        // 100 ms of work in the 10 s would print as 1.00 %. Several busy threads can bring it
        // above 100 %. RssAnon leaves out pages backed by files, such as the code of libraries.
        qInfo("idle: %.2f %% of a core; %.1f MB resident, of which %.1f MB are its own",
            100.0 * (client.GetWork() - before) / IdleTime, client.GetMegabytes("VmRSS"),
            client.GetMegabytes("RssAnon"));
    }

private slots:
    void OneDevice() { Measure(1, {QStringList{"ControlPanel"}}); }
    void ThousandCameras() { Measure(64, {QStringList{"ControlPanel"}}); }
    void ThousandCamerasAndEveryPageOpen() { Measure(64, {AllPages}); }

    // A page is built when it is shown.
    void ThousandCamerasAndEveryPageInAWindow()
    {
        // One list for each page makes one window for each page, where the case before puts them
        // all into one window as tabs.
        QList<QStringList> windows;
        for (const QString& page : AllPages)
            windows << QStringList{page};
        Measure(64, windows);
    }
};

SENTREL_CLIENT_TEST_MAIN(StartUpBench)
#include "StartUpBench.moc"
