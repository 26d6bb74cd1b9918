/*
 * Kills a client while it records and takes snapshots, starts another on the same data, and checks
 * that files, database rows and log entries agree. The program plays three parts, chosen by the
 * environment: without a home it is the test that starts the others, with a home and a weather it
 * is the victim, with a home alone it is the heir. The victim prints "ready" once its pictures
 * run, and the test kills it at a random moment after that. The heir then compares the saved
 * folder with the database in both directions, and its exit code is the verdict.
 */
#include "fixtures/AwayFolder.h"
#include "fixtures/badday/HeldDatabase.h"
#include "fixtures/client/Client.h"
#include "logical/Local/LocalDataManager.h"
#include "platform/media/ClipFormat.h"
#include "platform/sonvix/PlayLocalFile.h"
#include "SentrelPlayWindow/tile/StreamPlayWindow.h"

#include <QProcess>
#include <QRandomGenerator>
#include <QTemporaryDir>

using namespace fixtures;
using namespace sentrel;
using namespace std::chrono_literals;

namespace {

constexpr const char* HomeOfVictim = "SENTREL_VICTIM_HOME";
// The index stands for the tile, the camera and the user alike. FindFault() relies on this to tell
// whose name the log must show.
constexpr const char* Names[] = {"root", "Ada"}; // who records which camera

struct CCameras : CLiveViewControllerPlugin {
    ICamera* GetCamera(int id) override { return Groups().GetICamera(id); }
};

QDir SavedFolder()
{
    // Follows SENTREL_HOME, so it is right only after StartVictim() has set that. Victim and heir
    // get the same home and thus the same paths, which the rows are compared by.
    return qEnvironmentVariable("SENTREL_HOME") + "/saved";
}

void StartVictim(const QByteArray& home)
{
    // Before the client starts, so that it starts with this home.
    qputenv("SENTREL_HOME", home);
    StartClient({.Pages = false});
    CSystemConfig& options = *The<CSystemManager>().GetSystemConfig();
    options.SetVideoSavedPath(SavedFolder().path().toStdString());
    options.SetPictureSavedPath(SavedFolder().path().toStdString());
}

// Holds "Local" by another program, or takes the share away, again and again for a moment.
template <class Trouble> void ComeAndGo(const std::function<std::unique_ptr<Trouble>()>& begin)
{
    // The thread is detached and its loop has no end: only the end of the process stops it. It
    // holds its own copy of begin, as the caller's is gone by then. Each round is up to 1.5 s of
    // peace, then up to 1.5 s of trouble, which ends when the pointer is destroyed.
    std::thread([begin] {
        for (;;) {
            std::this_thread::sleep_for(std::chrono::milliseconds(QRandomGenerator::global()->bounded(1500)));
            const std::unique_ptr<Trouble> trouble = begin();
            std::this_thread::sleep_for(std::chrono::milliseconds(QRandomGenerator::global()->bounded(1500)));
        }
    }).detach();
}

// Records, and takes snapshots, until it is killed.
void WorkUntilKilled()
{
    ImportDevice();
    std::vector<UserPermissionStruct> rights;
    // Two cameras with three rights each make six entries, so the second user may do all that the
    // loop below asks for.
    for (const ID camera : {CameraIDs()[0], CameraIDs()[1]}) {
        for (const int type : {Permission::Preview, Permission::Snapshot, Permission::Record})
            rights.push_back({type, int(camera)});
    }
    AddAccount(Names[1], UserRole::Operator, rights);
    CCameras cameras;
    CStreamPlayWindow tiles[]{{{}, {}, &cameras, nullptr, nullptr}, {{}, {}, &cameras, nullptr, nullptr}};
    for (int i = 0; i < 2; ++i) {
        tiles[i].resize(64, 64);
        tiles[i].show();
        unsigned width = 0, height = 0;
        QVERIFY(tiles[i].StartPreview(CameraIDs()[std::size_t(i)], 1));
        // A known picture size shows that the stream has arrived. If it never does, the function
        // returns without saying "ready", and the test that waits for this word fails.
        QTRY_VERIFY(tiles[i].findChild<CLiveViewController*>()->GetPictureSize(width, height));
    }
    const QByteArray weather = qgetenv("SENTREL_VICTIM_WEATHER");
    // Searched as a part of the text, so "held, away" starts both troubles, each in its own thread
    // and its own rhythm.
    if (weather.contains("held"))
        ComeAndGo<badday::CHeldDatabase>([] { return std::make_unique<badday::CHeldDatabase>("Local"); });
    if (weather.contains("away")) {
        ComeAndGo<CAwayFolder>([folder = SavedFolder().path().toStdString()] {
            return std::make_unique<CAwayFolder>(folder, CAwayFolder::Fails);
        });
    }
    std::puts("ready");
    // Output to a pipe is buffered; without the flush the word would stay in this process.
    std::fflush(stdout);
    for (;;) {
        const int i = QRandomGenerator::global()->bounded(2);
        // Signed in before the deeds, so that the log names the user who belongs to this camera:
        // "root" for 0, "Ada" for 1.
        SignIn(Names[i]);
        tiles[i].StartRecord();
        QTest::qWait(QRandomGenerator::global()->bounded(1500));
        tiles[i].Snapshot();
        tiles[i].StopRecord();
    }
}

// Says what is wrong with the rows about this file.
template <class Row> QString FindFault(const QString& path, const std::vector<Row>& rows, int OperationLogStruct::* id)
{
    // Looks in turn for exactly one row, the right camera and the right log entries, and returns
    // the first fault, or an empty string. The id parameter picks the log's field that points to
    // this kind of file, so clips and snapshots share the code. A clip with two rows gives "<name>
    // is listed 2".
    const QString name = QFileInfo(path).fileName();
    if (std::ranges::count(rows, path.toStdString(), &Row::FilePath) != 1)
        return name + " is listed " + QString::number(std::ranges::count(rows, path.toStdString(), &Row::FilePath));
    const Row& row = *std::ranges::find(rows, path.toStdString(), &Row::FilePath);
    const int camera = row.CameraID == int(CameraIDs()[0]) ? 0 : 1;
    if (!name.startsWith(QString::fromStdString(Groups().FindCamera(row.CameraID)->GetName())))
        return name + " has another camera";
    std::vector<OperationLogStruct> log;
    std::vector<ID> anybody{1, 2, 3, 4, 5, 6};
    // The range ends a minute from now, so that entries written just now are surely in it.
    The<CLocalDataManager>().GetLocalLog()->QueryOperationLogs(log, 0, std::time(nullptr) + 60, anybody, ~0U);
    std::erase_if(log, [&](const OperationLogStruct& entry) { return entry.*id != row.ID; });
    // all_of() is true for an empty log, so a file without any entry has to be caught apart.
    const bool isSigned = !log.empty() && std::ranges::all_of(log, [camera](const OperationLogStruct& entry) {
        return entry.UserName == Names[camera];
    });
    return isSigned ? QString() : QString("%1 has %2 log rows, or another's").arg(name).arg(log.size());
}

QStringList FindFaults()
{
    std::vector<VideoFileStruct> clips;
    std::vector<PictureFileStruct> pictures;
    for (const ID camera : {CameraIDs()[0], CameraIDs()[1]}) {
        std::vector<VideoFileStruct> some;
        std::vector<PictureFileStruct> others;
        The<CLocalDataManager>().GetLocalFile()->QueryVideoFiles(some, camera, 0, std::time(nullptr) + 60);
        The<CLocalDataManager>().GetLocalFile()->QueryPictureFiles(others, camera, 0, std::time(nullptr) + 60);
        clips.insert(clips.end(), some.begin(), some.end());
        pictures.insert(pictures.end(), others.begin(), others.end());
    }
    QStringList faults;
    const QFileInfoList files = SavedFolder().entryInfoList(QDir::Files);
    for (const QFileInfo& file : files) {
        // A .jpg that belongs to a clip is found through the clip's row; it is no snapshot and
        // needs no row of its own.
        const bool isOfClip =
            std::ranges::count(clips, file.filePath().toStdString(), &VideoFileStruct::PicturePath) > 0;
        if (file.suffix() == "jpg" && !isOfClip) {
            faults << FindFault(file.filePath(), pictures, &OperationLogStruct::PictureFileID);
        } else if (const auto clip =
                       file.suffix() == "mp4" ? Sonvix::OpenClip(file.filePath().toStdString()) : nullptr) {
            faults << FindFault(file.filePath(), clips, &OperationLogStruct::VideoFileID);
            const auto row = std::ranges::find(clips, file.filePath().toStdString(), &VideoFileStruct::FilePath);
            // A missing row has been reported by FindFault() already; here it only must not be
            // read.
            if (row != clips.end() && row->EndTime != clip->GetLastPictureTime() / media::Second)
                faults << file.fileName() + " has another end: " + QString::number(row->EndTime);
        }
    }
    // The other direction: a row whose file is gone is a fault too.
    for (const VideoFileStruct& clip : clips) {
        if (!QFile::exists(QString::fromStdString(clip.FilePath)))
            faults << QString::fromStdString(clip.FilePath) + " is not there";
    }
    for (const PictureFileStruct& picture : pictures) {
        if (!QFile::exists(QString::fromStdString(picture.FilePath)))
            faults << QString::fromStdString(picture.FilePath) + " is not there";
    }
    // FindFault() adds an empty string for each file in order; only real faults may stay, since
    // the caller takes an empty list as success.
    faults.removeAll(QString());
    return faults;
}

} // namespace

// This program is also the client that is killed, and the one that starts after it.
class KilledRecordingsTest : public QObject {
    Q_OBJECT

private slots:
    void EveryPictureIsListedAfterAKill_data()
    {
        QTest::addColumn<QString>("weather");
        for (const char* weather : {"fine", "held", "away", "held, away"})
            QTest::newRow(weather) << weather;
    }

    void EveryPictureIsListedAfterAKill()
    {
        // The processes started below enter here and never reach the part that starts processes.
        if (const QByteArray home = qgetenv(HomeOfVictim); !home.isEmpty()) {
            StartVictim(home);
            if (qEnvironmentVariableIsSet("SENTREL_VICTIM_WEATHER"))
                return WorkUntilKilled();
            QStringList faults;
            // Looks again for up to 20 s, because the start may still be putting things right. The
            // last list is kept, so a failure tells what was still wrong at the end; that list is
            // judged, not the result of the wait.
            std::ignore = QTest::qWaitFor([&] { return (faults = FindFaults()).isEmpty(); }, 20000);
            QVERIFY2(faults.isEmpty(), qPrintable(faults.join('\n')));
            // An empty folder and empty tables would agree as well, so at least one clip must be
            // there.
            QVERIFY(SavedFolder().entryList({"*.mp4"}).size() > 0);
            return;
        }
        QFETCH(const QString, weather);
        const QTemporaryDir folder;
        QProcess victim, heir;
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("TMPDIR", folder.path());
        environment.insert(HomeOfVictim, folder.filePath("home"));
        // The heir gets its copy before the weather is added. That variable alone makes the
        // difference between recording and checking.
        heir.setProcessEnvironment(environment);
        environment.insert("SENTREL_VICTIM_WEATHER", weather);
        victim.setProcessEnvironment(environment);
        // The child runs just one row, whatever the weather is; the real weather comes through the
        // environment. Without the row's name it would go through all four.
        const QStringList arguments{"EveryPictureIsListedAfterAKill:fine"};
        QDir(folder.path()).mkdir("home");

        victim.start(QCoreApplication::applicationFilePath(), arguments);
        QByteArray told;
        // Output may come in pieces, so it is gathered. The loop also ends when the victim dies or
        // stays silent for 60 s, and the check below then shows what it said.
        while (!told.contains("ready") && victim.waitForReadyRead(60000))
            told += victim.readAll();
        QVERIFY2(told.contains("ready"), told);
        // Between 2 and 8 s, so the kill falls at a different point of the victim's work each
        // time.
        QTest::qWait(QRandomGenerator::global()->bounded(2000, 8000));
        victim.kill();
        QVERIFY(victim.waitForFinished());
        QTest::qWait(1000); // the next start only completes clips that began in an earlier second
        heir.start(QCoreApplication::applicationFilePath(), arguments);
        QVERIFY(heir.waitForFinished(120000));
        // The exit code of a Qt test is not 0 when a check failed; the heir's own output then
        // serves as the message.
        QVERIFY2(heir.exitCode() == 0, heir.readAll());
    }
};

SENTREL_CLIENT_TEST_MAIN(KilledRecordingsTest)
#include "KilledRecordingsTest.moc"
