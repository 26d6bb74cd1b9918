/*
 * Searches recordings on a simulated site by camera event, by alarm input and by tag, and plays
 * what was found. A search call just starts the work and returns whether it could start; Outcome
 * then waits for the end and gives either the files or the notice shown to the operator, so one
 * string comparison covers success and failure. The Site commands change how a simulated device
 * answers, and the groups imported in initTestCase are shared by the tests. Because Outcome takes
 * the pending notice, a test that leaves notices behind would disturb a later check.
 */
#include "fixtures/client/Client.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "platform/media/WorkThread.h"
#include "platform/replora/PlaybackCamera.h"
#include "SentrelPlayWindow/playback/search/SearchEventFileControllers.h"
#include "SentrelPlayWindow/playback/search/SearchPlaybackCameraFileController.h"
#include "SentrelPlayWindow/playback/search/SearchPlaybackLabelFileController.h"

using namespace fixtures;
using namespace SentrelPlayWindow;

// The hours are recorded as kinds 1 to 4 in turn.
class EventSearchTest : public QObject {
    Q_OBJECT

    template <class Element> static Element* Find(const std::vector<Element*>& elements, const std::string& name)
    {
        // Compares the end of the name because importing puts the device's name in front, as in
        // "Gate_Yard". The result is null when nothing matches.
        const auto found =
            std::ranges::find_if(elements, [&](const Element* element) { return element->GetName().ends_with(name); });
        return found == elements.end() ? nullptr : *found;
    }

    // As "Yard 2;Lane 3", or what the operator reads.
    static QString Outcome(const CBaseSearchFileController& search)
    {
        PlaybackFiles files;
        // An empty result counts like a failed one, so a search that finds nothing and has nothing
        // to say yields an empty string.
        if (!QTest::qWaitFor([&] { return !search.IsSearching(); }, 30000) || !search.GetFiles(files) || files.empty())
            return TakeNotice();
        QStringList found;
        for (const Replora::CPlaybackFile* file : files) {
            const std::string camera = Groups().GetICamera(file->GetCameraID())->GetName();
            found << QString::fromStdString(camera).section('_', -1) + ' ' + QString::number(file->GetFileType());
        }
        return found.join(';');
    }

    sentrel::ICamera* Camera(const std::string& name) const
    {
        // "Cellar" is looked up in the group "Old" and other names in "Gate", so the second "Lane"
        // that one test adds to "Old" is not picked up here.
        return name == "Cellar" ? Find(m_old->GetICameras(), name) : Find(m_gate->GetICameras(), name);
    }

    sentrel::CGroup* m_gate = nullptr;
    sentrel::CGroup* m_old = nullptr;
    // Rounded down to a full hour so that the range covers four whole recorded hours, one of each
    // kind. At 37500 seconds, 37500 / 3600 - 8 is 2, which gives 7200 to 21600. End is computed
    // from Begin and has to be declared after it.
    const qint64 Begin = (QDateTime::currentSecsSinceEpoch() / 3600 - 8) * 3600, End = Begin + 4 * 3600;

private slots:
    void initTestCase()
    {
        StartClient({.Site = R"(<site user="admin" password="secret">
            <device name="Gate" address="10.0.0.1">
                <camera name="Yard"/><camera name="Lane"/><input name="Bell"/><input name="Fence"/>
            </device>
            <device name="Old" address="10.0.0.2"><camera name="Cellar" abilities="plain"/></device>
            <device name="Vault" kind="storage" type="202" address="10.0.0.3"/>
        </site>)"});
        m_gate = &ImportDevice("Gate");
        m_old = &ImportDevice("Old");
    }

    void FindsWhatTheCamerasHaveRecordedOfEvents()
    {
        CSearchEventFileFromCameraController search(nullptr);
        const std::vector<sentrel::ICamera*> both{Camera("Lane"), Camera("Yard")};
        QVERIFY(search.SearchEventFile(both, Begin, End, 2));
        // "Yard" comes first although "Lane" was asked for first, so the result does not follow
        // the order of the cameras passed in.
        QCOMPARE(Outcome(search), "Yard 2;Lane 2");
        QVERIFY(search.SearchEventFile({both[0]}, Begin, End, 255));
        QStringList kinds = Outcome(search).split(';');
        // Sorted because the order of the kinds is not what is tested here. Of the four kinds
        // recorded in the range, 255 finds 2 and 3.
        kinds.sort();
        QCOMPARE(kinds, (QStringList{"Lane 2", "Lane 3"}));
    }

    // The list also has another camera's, as a search of many cameras gives them.
    void OnlyTheGivenCamerasFilesCount()
    {
        CSearchEventFileFromCameraController ofYard(nullptr), ofLane(nullptr);
        QVERIFY(ofYard.SearchEventFile({Camera("Yard")}, Begin, End, 2));
        QVERIFY(ofLane.SearchEventFile({Camera("Lane")}, Begin, End, 3));
        QCOMPARE(Outcome(ofYard) + ' ' + Outcome(ofLane), "Yard 2 Lane 3");
        PlaybackFiles files, last;
        QVERIFY(ofYard.GetFiles(files) && ofLane.GetFiles(last));
        // The list now starts with a file of "Yard" and ends with one of "Lane", so code that
        // simply takes the first entry for "Lane" gets the wrong file.
        files.push_back(last.front());

        CSearchPlaybackLabelFileController tags(nullptr);
        QVERIFY(tags.SearchLabelFiles(Camera("Lane"), Begin, End, ""));
        // Both tags are put on "Lane", one at the start of the "Yard" file and one at the start of
        // the "Lane" file. The search by files further down must return a single result, although
        // "Lane" has two tags.
        for (const Replora::CPlaybackFile* file : files)
            QVERIFY(tags.InsertLabelFile(file->GetStartTime(), 0, "Cart") != tags.NoLabel);

        const sentrel::ICamera* lane = Camera("Lane");
        auto* channel = The<sentrel::CDeviceManagerRegistry>().FindChannel(lane->GetChannelID(), lane->GetPID());
        // The same channel becomes a second camera in another group. The loop runs with both, so
        // files have to be matched to a camera other than the one they were searched with.
        const auto laneInOtherGroup = m_old->AddCamera(channel);
        for (const sentrel::ICamera* camera : {lane, static_cast<const sentrel::ICamera*>(laneInOtherGroup.get())}) {
            QWidget window;
            Replora::CPlaybackCamera player;
            QVERIFY(player.SetParams(&window, camera, files) && player.StartSequencePlayback(0));
            QCOMPARE(player.GetCurPlayFile()->GetStartTime(), last.front()->GetStartTime());

            QVERIFY(tags.SearchLabelFiles(camera, files, ""));
            QCOMPARE(Outcome(tags), "Lane 4");
        }
        // Adding tags produces notices; they are dropped here so that the next test does not read
        // them.
        TakeNotices();
    }

    void FindsWhatAnAlarmInputHasMadeCamerasRecord()
    {
        CSearchEventFileFromAlarmInputController search(nullptr);
        sentrel::IAlarmInput* bell = Find(m_gate->GetIAlarmInputs(), "Bell");
        sentrel::IAlarmInput* fence = Find(m_gate->GetIAlarmInputs(), "Fence");
        QVERIFY(search.SearchEventFile({bell, fence}, Begin, End));
        QCOMPARE(Outcome(search), "");
        Site("records Gate 1024 1 365 01"); // "Fence" makes channel 2 record
        QVERIFY(search.SearchEventFile({bell, fence}, Begin, End));
        // "Lane" is the second camera of "Gate", hence channel 2. Nothing but the recording link
        // has changed since the empty search above.
        QCOMPARE(Outcome(search), "Lane 3");
    }

    void ADeviceThatCannotSearchIsNamed()
    {
        const QString sentence = "The device does not support this.";
        CSearchEventFileFromCameraController events(nullptr);
        // The call succeeds although "Cellar" cannot be searched; the refusal arrives later as a
        // notice. Outcome gives that notice and not the files of "Yard", so one such camera leaves
        // the whole search without a result.
        QVERIFY(events.SearchEventFile({Camera("Yard"), Camera("Cellar")}, Begin, End, 255));
        QString notice = Outcome(events);
        QVERIFY2(notice.contains("Cellar") && notice.contains(sentence), qPrintable(notice));

        CSearchPlaybackCameraFileController files(nullptr);
        // The device of "Yard" does search events, yet it answers a search with these arguments by
        // the same sentence.
        QVERIFY(files.SearchRecordFiles(Camera("Yard"), Begin, End, 255, Replora::LockedType::All, true, "4711"));
        QVERIFY(Outcome(files).contains(sentence));

        CSearchPlaybackLabelFileController tags(nullptr);
        QVERIFY(tags.SearchLabelFiles(Camera("Cellar"), Begin, End, ""));
        QVERIFY(Outcome(tags).contains(sentence));
        // Unlike the searches, adding a tag reports its failure at once through the return value,
        // and the notice holds both the reason and the failed action.
        QCOMPARE(tags.InsertLabelFile(Begin, 0, "Van"), tags.NoLabel);
        notice = TakeNotice();
        QVERIFY2(notice.contains(sentence) && notice.contains("insert label failed!"), qPrintable(notice));
        QVERIFY(!tags.HasFiles());
    }

    void ATagIsKeptWhenItsWindowClosesMeanwhile()
    {
        auto* tags = new CSearchPlaybackLabelFileController(nullptr);
        QVERIFY(tags->SearchLabelFiles(Camera("Yard"), Begin, End, ""));
        Site("slow Gate 150");
        // Fires while InsertLabelFile still waits for the slowed device, so the object is deleted
        // inside its own call. It needs to be on the heap for that, and the pointer must not be
        // used once the call has returned.
        QTimer::singleShot(50, tags, [tags] { delete tags; });
        QCOMPARE(tags->InsertLabelFile(Begin, 0, "Van"), 0U);
        QVERIFY(TakeNotice().contains("insert label successful."));

        // A new controller asks the device again, which shows that the tag was stored there and
        // not just in the deleted object.
        CSearchPlaybackLabelFileController later(nullptr);
        QVERIFY(later.SearchLabelFiles(Camera("Yard"), Begin, End, "Van"));
        QVERIFY(QTest::qWaitFor([&] { return !later.IsSearching(); }, 30000) && later.HasFiles());
    }

    void ASilentStorageServerIsAskedOnce()
    {
        const sentrel::ID vault = AddDevice("Vault").GetID();
        // Both cameras get the same server, so asking it once per camera would leave two threads
        // waiting instead of one.
        for (const auto& camera : m_gate->GetCameras())
            QVERIFY(camera->SetStorageServerID(vault));
        Site("slow Vault 600000");
        CSearchEventFileFromCameraController search(nullptr);
        QVERIFY(search.SearchEventFile({Camera("Lane"), Camera("Yard")}, Begin, End, 2));
        QCOMPARE(Outcome(search), "Yard 2;Lane 2");
        QTRY_COMPARE(media::CWorkThread::CountRunning(), 1); // still waits for it

        The<sentrel::CSystemManager>().GetSystemConfig()->SetPlaybackPriority(0);
        const qint64 eightDays = 8 * 24 * 3600; // more than the recorder has
        // The range now begins before the device's own recordings. One more thread waits beside
        // the first one, again one for both cameras.
        QVERIFY(search.SearchEventFile({Camera("Lane"), Camera("Yard")}, Begin - eightDays, End, 2));
        QVERIFY(Outcome(search).contains("Lane 2"));
        QTRY_COMPARE(media::CWorkThread::CountRunning(), 2);
        // Ends the two waiting calls, which would otherwise keep their threads busy long after the
        // test.
        Site("offline Vault");
    }
};

SENTREL_CLIENT_TEST_MAIN(EventSearchTest)
#include "EventSearchTest.moc"
