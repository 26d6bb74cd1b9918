/*
 * Drives the playback window through its menu, its dialogs and the mouse against simulated
 * devices, and compares what the user sees: enabled entries, notices, operation log rows and
 * pictures. Tile builds a window with its menu and controller; Play waits until pictures and the
 * device's abilities have arrived, while Start returns at once for tests of failures and
 * interruptions. The Site commands make a device slow, offline or refusing. Notices and log rows
 * are emptied when they are read, so the order of the checks matters, and worker threads have to
 * be gone before some tests end.
 */
#include "fixtures/client/Client.h"
#include "logical/Entity/StorageServerManager.h"
#include "logical/Local/LocalDataManager.h"
#include "Mouse.h"
#include "platform/media/WorkThread.h"
#include "platform/modexa/SendEmailDlg.h"
#include "platform/modexa/SystemStatusMonitor.h"
#include "platform/toolkit/PrintCaptureDialog.h"
#include "platform/toolkit/TagEditDialog.h"
#include "SentrelPlayWindow/playback/controller/InstantPlaybackController.h"
#include "SentrelPlayWindow/playback/controller/PlaybackAbilityManager.h"
#include "SentrelPlayWindow/playback/dialogs/BaseTagFileModel.h"
#include "SentrelPlayWindow/playback/dialogs/ConvertPlaybackCfgWidget.h"
#include "SentrelPlayWindow/playback/dialogs/PlaybackEditTag.h"
#include "SentrelPlayWindow/playback/dialogs/VCATimeCfgWidget.h"
#include "SentrelPlayWindow/playback/InstantPlaybackDisplayWnd.h"
#include "SentrelPlayWindow/playback/search/SearchEventFileControllers.h"
#include "SentrelPlayWindow/playback/search/SearchPlaybackSmartFileController.h"

#include <QAbstractItemModelTester>
#include <QCalendarWidget>
#include <QComboBox>
#include <QPlainTextEdit>
#include <QSignalSpy>
#include <QTimeEdit>

#include <numeric>

using namespace fixtures;
using namespace SentrelPlayWindow;
using namespace PlaybackMenu;
using SentrelGUIToolkit::CTagEditDialog;
using Ids = QList<int>;
using Log = sentrel::OperationLogStruct;

namespace {

// The cameras differ by the case they serve: "Shed" has no recordings, "Safe" is encrypted with a
// key the client is not given, "Lobby" is a fish-eye and "Cellar" has a device with few abilities.
// Just "Gate" is imported for all tests; the others are added where they are needed.
const QByteArray Cameras = R"(<site user="admin" password="secret">
    <device name="Gate" address="10.0.0.1">
        <camera name="Yard" sound="1"/><camera name="Shed" record="0"/><camera name="Safe" key="frost"/>
        <camera name="Lobby" fisheye="1"/>
    </device>
    <device name="Old" address="10.0.0.2"><camera name="Cellar" abilities="plain"/></device>
    <device name="Vault" kind="storage" type="202" address="10.0.0.4" used="2"/>
    <device name="Pier" address="192.168.20.1"><camera name="Quay" abilities="fisheye plain" fisheye="1"/></device>
    <device name="Fort" address="192.168.20.2"><camera name="Moat" key="ice"/></device>
</site>)";

// A full hour of the past, where one recorded file ends and the next begins.
const qint64 Hour = (QDateTime::currentSecsSinceEpoch() / 3600 - 3) * 3600;

// Uses local time. File names and texts are checked down to the hour, as minutes and seconds
// depend on how far the playback had come.
QString RecordedHour(const QString& format)
{
    return QDateTime::fromSecsSinceEpoch(Hour).toString(format);
}

// The default argument is evaluated where Await is called, so a failure is reported for the
// waiting test and not for this helper. Pending notices go into the message, as they often hold
// the reason.
void Await(const std::function<bool()>& state, const Place& place = Place::current())
{
    if (!QTest::qWaitFor(state, 30000))
        FailAtOnce("It has not happened. Notices: " + TakeNotice(), place);
    Settle();
}

// Matches the end of the name, since an imported camera is called "Gate_Yard". It does not return
// when there is no match, so callers need no null check. Ask again after a camera may have been
// removed instead of keeping the pointer.
const sentrel::ICamera* Camera(const std::string& name)
{
    for (const sentrel::ID id : CameraIDs()) {
        if (const sentrel::ICamera* camera = Groups().GetICamera(id); camera->GetName().ends_with(name))
            return camera;
    }
    FailAtOnce("There is no such camera.");
}

Ids AllEntries()
{
    // Relies on the IDs running from 1 without gaps and on Preview being the highest of them.
    Ids ids(Preview);
    std::iota(ids.begin(), ids.end(), 1);
    return ids;
}

QStringList Lines(const QMenu& menu)
{
    QStringList lines;
    for (const QAction* action : menu.actions())
        lines << (action->isSeparator() ? "-" : action->text());
    return lines;
}

// A playback window with every entry of its menu.
struct Tile {
    Tile()
    {
        frame.resize(640, 360);
        window->resize(frame.size());
        Show(frame);
    }

    void Start(const std::string& camera = "Yard", qint64 begin = Hour + 60, qint64 end = Hour + 3000)
    {
        window->StartPlayback(Camera(camera), begin, end);
    }

    void Play(const std::string& camera = "Yard", qint64 begin = Hour + 60, qint64 end = Hour + 3000)
    {
        // The defaults lie inside one recorded hour, so a single file is played; tests that need
        // two files pass a range around Hour.
        Start(camera, begin, end);
        // Both have to be there before the menu is complete: the time leaves -1 with the first
        // picture, and the abilities are read separately and may come later.
        Await([&] { return controller.GetOSDTime() != -1 && !controller.IsReadingAbility(); });
    }

    void Pick(int id, const Place& place = Place::current())
    {
        // Triggering a disabled action does nothing in Qt, so without this check a test would go
        // on as if the entry had worked.
        if (!menu.IsActionEnabled(id))
            FailAtOnce(QString("The entry %1 is not offered.").arg(id), place);
        menu.FindAction(id)->trigger();
        Settle();
    }

    Ids Offered(Ids ids = {ReversePlay, SequencePlay, Pause, Stop, Fast, Slow, SingleFrame}) const
    {
        // Keeps the order of the list passed in, so the expected list in a comparison has to use
        // that order too.
        ids.removeIf([&](int id) { return !menu.IsActionEnabled(id); });
        return ids;
    }

    QImage Picture() { return window->grab().toImage(); }
    QString TextOf(int id) const { return menu.FindAction(id)->text(); }

    CPlaybackMenuManager& MakeMenu()
    {
        // The frame is the parent and deletes the menu.
        auto* made = new CPlaybackMenuManager(&frame);
        made->InitMenu(AllEntries());
        return *made;
    }

    // The members are built from top to bottom and each needs earlier ones: the menu needs the
    // frame, the window needs both, and the controller and the signal spies need the window.
    // Reordering them would use members that do not exist yet.
    QWidget frame;
    CPlaybackMenuManager& menu = MakeMenu();
    // A QPointer because some tests delete the window themselves; otherwise the frame deletes it.
    // The controller reference below must not be used after the window is gone.
    QPointer<CInstantPlaybackDisplayWnd> window = new CInstantPlaybackDisplayWnd(&menu, &frame);
    CInstantPlaybackController& controller = *static_cast<CInstantPlaybackController*>(window->GetController());
    QSignalSpy failed{window, &CInstantPlaybackDisplayWnd::SignalStartPlaybackFailed};
    QSignalSpy stopped{window, &CInstantPlaybackDisplayWnd::SignalPlaybackStopped};
};

void AwaitNothingLeft(const Place& place = Place::current())
{
    // Looks at both ends: no worker thread in the client and no stream still open on the simulated
    // device.
    Await([] { return media::CWorkThread::CountRunning() == 0 && !Site("state Gate").contains("stream "); }, place);
}

// The rows since the last call, as "802 Yard", with the user unless it is root.
// A clip's stop is written when its folder and the disk let it; here it follows its start.
QStringList TakeRows()
{
    QStringList rows;
    qsizetype start = -1, stop = -1;
    // Reading the log empties it, so the rows of several polls are added up. Polling goes on while
    // a start of a clip (807) has no stop (808).
    const auto take = [&] { // the end of a clip comes from its own thread
        for (const Log& row : TakeOperationLog()) {
            rows << QString("%1 %2").arg(row.LogType).arg(QString::fromStdString(row.ElementName).section('_', -1));
            if (row.UserName != "root")
                rows.back() += ' ' + QString::fromStdString(row.UserName);
        }
        start = rows.indexOf(QRegularExpression("^807.*"));
        stop = rows.indexOf(QRegularExpression("^808.*"));
        return start == -1 || stop != -1;
    };
    // A timeout is ignored here because the missing row then shows in the caller's comparison.
    std::ignore = QTest::qWaitFor(take, 30000);
    // For example 802, 807, 803, 808 becomes 802, 807, 808, 803. A comparison therefore says
    // nothing about when the clip was really closed.
    if (start != -1 && stop > start)
        rows.move(stop, start + 1);
    return rows;
}

std::vector<sentrel::VideoFileStruct> Clips()
{
    std::vector<sentrel::VideoFileStruct> clips;
    // The range reaches a minute into the future so that a clip made just now is included.
    The<sentrel::CLocalDataManager>().GetLocalFile()->QueryVideoFiles(
        clips, Camera("Yard")->GetID(), 1, QDateTime::currentSecsSinceEpoch() + 60);
    return clips;
}

void RecordSomePictures(Tile& tile)
{
    tile.Pick(Record);
    // Picking the entry is not enough: its text turns a little later, and the tests that end the
    // clip rely on its having begun.
    Await([&] { return tile.TextOf(Record) == CPlaybackMenuManager::tr("Stop Recording"); });
}

void ClickCell(QTreeView& table, int row, int column)
{
    // The events go to the viewport, which is where an item view takes its mouse input.
    QTest::mouseClick(
        table.viewport(), Qt::LeftButton, {}, table.visualRect(table.model()->index(row, column)).center());
}

QStringList Rows(const QAbstractItemModel& model)
{
    QStringList rows;
    for (int row = 0; row < model.rowCount(); ++row)
        rows << model.index(row, 0).data().toString() + ' ' + model.index(row, 1).data().toString();
    return rows;
}

} // namespace

class RemotePlaybackTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        StartClient({.Site = Cameras});
        ImportDevice("Gate");
        // Drops the rows written by the import so that TakeRows starts with those of the first
        // test.
        TakeOperationLog();
    }

    void TheMenuHoldsWhatItsOwnerAsksFor()
    {
        CPlaybackMenuManager menu(nullptr), lone(nullptr);
        menu.InitMenu({2, 3, 4, 5, 6, 7, 8, 10, 11, 12, 39, 40, 41, 42, 44, 47});
        QCOMPARE(Lines(menu).join('|'),
            "Pause|Sequence Play|Stop|Fast|Slow|Play Single Frame|Open Digital Zoom|-|"
            "Snapshot|Print Snapshot|Email Snapshot|Start Recording|Open Sound|-|Preview");
        // Holds for IDs this menu was not given as well, since they count as disabled.
        for (const int id : AllEntries())
            QCOMPARE(menu.IsActionEnabled(id), id == Preview);
        // Enabling an entry the menu does not hold gives null, so a result may be used directly
        // just for entries that exist.
        QVERIFY(!menu.IsActionVisible(Pause) && !menu.SetActionEnabled(EditTag, true));

        lone.InitMenu({Preview});
        QAction first("First"), second("Second");
        lone.SetExtraAction(&first);
        // There is one place for an extra action, so the second replaces the first. Triggering it
        // is not reported as a menu entry.
        lone.SetExtraAction(&second);
        QCOMPARE(Lines(lone).join('|'), "Preview|-|Second");
        QSignalSpy picked(&lone, &CPlaybackMenuManager::SignalPlaybackMenuTriggered);
        second.trigger();
        QCOMPARE(picked.size(), 0);

        Tile tile;
        for (const int id : AllEntries()) {
            const QAction* entry = tile.menu.FindAction(id);
            QVERIFY2(entry->isCheckable() || !entry->icon().pixmap(16).isNull(), qPrintable(entry->text()));
        }
        // The sensitivities exclude each other, so choosing the second clears the first.
        tile.menu.SetActionEnabled(Sensitivity2, true)->trigger();
        QVERIFY(!tile.menu.FindAction(Sensitivity1)->isChecked() && tile.menu.IsIntrusionAreaDisplayed());
    }

    void TheMenuFollowsWhatPlays()
    {
        Tile tile;
        QCOMPARE(tile.Offered(), Ids());
        tile.Play();
        QCOMPARE(tile.Offered(), (Ids{ReversePlay, Pause, Stop, Fast, Slow, SingleFrame}));
        // SwitchChannel and FishEye drop out, since "Yard" is not a fish-eye camera.
        QCOMPARE(tile.Offered({TagControl, ConvertPlay, SmartSearch, Sound, SwitchChannel, FishEye}),
            (Ids{TagControl, ConvertPlay, SmartSearch, Sound}));
        Screenshot(tile.menu, "playback-menu");
        for (int step = 0; step < 3; ++step)
            tile.Pick(Fast);
        // After three steps the highest speed is reached and Fast is no longer offered.
        QCOMPARE(tile.Offered({Fast, Slow}), Ids{Slow});
        tile.Pick(Pause);
        QCOMPARE(tile.Offered(), (Ids{ReversePlay, SequencePlay, Stop}));
        // Resuming from a pause keeps speed 3, whereas resuming from single frames below starts
        // again at normal speed 0.
        tile.Pick(SequencePlay);
        QCOMPARE(tile.window->GetPlaybackSpeed(), 3);
        tile.Pick(SingleFrame);
        QCOMPARE(tile.Offered(), (Ids{ReversePlay, SequencePlay, Stop, SingleFrame}));
        tile.Pick(SequencePlay);
        QCOMPARE(tile.window->GetPlaybackSpeed(), 0);
        tile.Pick(Sound);
        QCOMPARE(tile.TextOf(Sound), "Close Sound");

        tile.Pick(Stop);
        QCOMPARE(tile.stopped.size(), 1);
        // After a stop the range is still known, so it can be started again in either direction.
        QCOMPARE(tile.Offered(), (Ids{ReversePlay, SequencePlay}));
        QCOMPARE(tile.Offered({DigitalZoom, Snapshot, Record, Sound}), Ids());
        QCOMPARE(tile.TextOf(Sound), "Open Sound");
        QCOMPARE(TakeRows(), (QStringList{"802 Yard", "803 Yard"}));
        QCOMPARE(TakeNotice(), "");
        AwaitNothingLeft();
    }

    // Our library sends most of these never, or only with a full disk; a maker's may.
    void RareNoticesAreFollowed()
    {
        Tile tile;
        tile.Play();
        const auto tell = [&](int notice) {
            // Sent from the controller itself without a device. The menu is read right after the
            // emit, so it has to be updated before the emit returns.
            emit tile.controller.SignalPlaybackEvent(CPlaybackRemoteEvent(Replora::PlaybackState{.type = notice,
                .request = std::numeric_limits<int>::max(),
                .camera = tile.controller.GetCameraStruct()}));
            return tile.Offered();
        };
        const Ids playing = tile.Offered();
        // Notice 16 leaves three entries and 17 brings the others back; 5 takes ReversePlay away
        // until 6 restores the menu.
        QCOMPARE(tell(16), (Ids{Stop, Fast, Slow}));
        QCOMPARE(tell(17), playing);
        QCOMPARE(tell(11), playing); // it is not synchronised
        QVERIFY(!tell(5).contains(ReversePlay));
        QCOMPARE(tell(6), playing);
        tell(Replora::PlaybackState::ClipFailed);
        QCOMPARE(TakeNotice(), "Clipping failed.");
        tell(18);
        // Here 806, the row a snapshot leaves, is written without the Snapshot entry having been
        // picked.
        QCOMPARE(TakeRows(), (QStringList{"802 Yard", "806 Yard"}));
    }

    void FileAndVolumeCanBeChosen()
    {
        Tile tile;
        tile.Play("Yard", Hour - 600, Hour + 600);
        // The range holds two files that meet at Hour. They count from 0, so 1 is the one that
        // begins at Hour and 2 does not exist.
        QVERIFY(tile.controller.SetPlaybackByFile(1));
        Await([&] { return tile.controller.GetOSDTime() >= Hour; });
        QVERIFY(!tile.controller.SetPlaybackByFile(2) && TakeNotice().contains("Playback failed!"));
        QSignalSpy volume(tile.window, &CInstantPlaybackDisplayWnd::SignalSoundValueChanged);
        // The spy waits for a new signal, so this passes just when the signal comes after
        // SetVolume has returned.
        QVERIFY(tile.window->SetVolume(1000) && volume.wait());
        QCOMPARE(volume.first().first(), 1000U);
    }

    void OnlyWhatTheDeviceCanIsOffered()
    {
        ImportDevice("Old");
        const Ids optional{ReversePlay, TagControl, ConvertPlay, SmartSearch, VirtualPlane, Intrusion, FishEye};
        Tile tile;
        tile.Play("Lobby");
        QCOMPARE(tile.Offered(optional), optional);
        tile.Play("Cellar");
        QCOMPARE(tile.Offered(optional), Ids());
        // Refusal 23 is taken as a device without any of these abilities and stays silent. Refusal
        // 10 below is told to the user and still leaves ReversePlay.
        Site("refuse Gate 23 call=GetDeviceAbility");
        tile.Play("Lobby");
        QCOMPARE(tile.Offered(optional), Ids());
        QCOMPARE(TakeNotice(), "");
        Site("allow");
        Site("refuse Gate 10 call=GetDeviceAbility times=1");
        tile.Play("Yard");
        QVERIFY(TakeNotice().contains(Controller().GetErrorInfoByCode(1, 10)));
        QCOMPARE(tile.Offered({ReversePlay, SmartSearch}), Ids{ReversePlay});
    }

    void ThePlaybackDoesNotWaitForTheAbilities()
    {
        Tile tile;
        Replora::CPlaybackFile file({}, Hour, Hour + 600, Replora::CPlaybackFile::Manual);
        Site("slow Gate 600000");
        // SetParams returns while the slowed device still owes its answer, and DisableParams gives
        // that request up.
        QVERIFY(tile.controller.SetParams(Camera("Lobby"), {&file}) && tile.controller.IsReadingAbility());
        tile.controller.DisableParams();
        Site("slow Gate 0");
        Site("offline Gate");
        AwaitNothingLeft();
        QCOMPARE(TakeNotice(), ""); // nobody wants that answer any more

        Await([] { return Camera("Lobby")->GetUserID() == -1; }); // else the lost log-in passes for the new one
        Site("online Gate");
        Await([] { return Camera("Lobby")->GetUserID() != -1; });
        tile.controller.SetParams(Camera("Lobby"), {&file});
        // Paused at once so that the state stays put while the abilities arrive.
        QVERIFY(tile.controller.StartSequencePlayback(0) && tile.controller.Pause(true));
        QCOMPARE(tile.Offered({ReversePlay, SmartSearch, FishEye}), Ids());
        Await([&] { return !tile.controller.IsReadingAbility(); });
        // The late answer adds the entries of the abilities but keeps the paused state, so Pause,
        // Fast and Slow stay away.
        QCOMPARE(tile.Offered(), (Ids{ReversePlay, SequencePlay, Stop}));
        QCOMPARE(tile.Offered({SmartSearch, FishEye, Snapshot}), (Ids{SmartSearch, FishEye, Snapshot}));
    }

    void AFailedStartIsTold()
    {
        const auto failsWith = [](const std::string& camera, const QString& words) {
            // A window of its own for each case, so that the spy holds no failure of an earlier
            // one.
            Tile tile;
            tile.Start(camera);
            Await([&] { return !tile.failed.isEmpty(); });
            AwaitNothingLeft();
            const QString notice = TakeNotice();
            QVERIFY2(notice.contains(words) && notice.contains(camera.c_str()), qPrintable(notice));
        };
        failsWith("Shed", Controller().GetErrorInfoByCode(1, TALV_ERROR_NO_RECORDING));
        Site("refuse Gate 10 call=FindRecordings times=1");
        failsWith("Yard", Controller().GetErrorInfoByCode(1, 10));
        AddAccount("Otto", sentrel::UserRole::Operator, std::vector<sentrel::UserPermissionStruct>());
        SignIn("Otto");
        failsWith("Yard", "You do not have the right");
        // Signs back in before the next case, which would otherwise fail for the missing right and
        // not for the device.
        SignIn("root");
        Site("offline Gate");
        failsWith("Yard", "");
        // A start that fails leaves no row of a playback, neither 802 nor 803.
        QCOMPARE(TakeRows().filter("80"), QStringList());
    }

    void AWrongKeyIsNotBlamedOnTheNetwork()
    {
        Tile tile;
        tile.Start("Safe");
        // Waits for the stop and not for a failed start, because the playback does begin. The
        // comparison covers the whole notice, so a second one about the network would break it.
        Await([&] { return !tile.stopped.isEmpty(); });
        AwaitNothingLeft();
        QCOMPARE(TakeNotice(), "Gate_Safe\n" + Controller().GetErrorInfoByCode(1, TALV_ERROR_STREAM_KEY));
    }

    void ItEndsWithTheRecordingsAndWithTheDevice()
    {
        Tile tile;
        // Two seconds across the border between two files, so the end is reached quickly and after
        // a change of file.
        tile.Start("Yard", Hour - 1, Hour + 1);
        Await([&] { return tile.stopped.size() == 1; });
        QVERIFY(TakeNotice().endsWith("Yard Playback complete."));

        tile.Play();
        RecordSomePictures(tile);
        Site("offline Gate");
        Await([&] { return tile.stopped.size() == 2; });
        QVERIFY(TakeNotice().contains("Yard Network exception occurs during VOD, VOD is terminated."));
        // The clip ends together with the connection. Its 808 stands behind 807 because TakeRows
        // puts it there.
        QCOMPARE(TakeRows(), (QStringList{"802 Yard", "803 Yard", "802 Yard", "807 Yard", "808 Yard", "803 Yard"}));
        QCOMPARE(tile.TextOf(Record), "Start Recording");
        AwaitNothingLeft();
    }

    void ADeletedCameraEndsItsPlayback()
    {
        Tile tile;
        tile.Play();
        QVERIFY(Groups().RemoveCamera(Camera("Yard")->GetID()));
        Await([&] { return tile.stopped.size() == 1; });
        QVERIFY(TakeNotice().contains("Yard"));
        // The window still offers the entry after the camera is gone; picking it must lead to a
        // notice and not to a playback.
        tile.Pick(SequencePlay);
        QVERIFY(!tile.controller.IsPlaying() && !TakeNotice().isEmpty());
        AwaitNothingLeft();
    }

    void WhatOnlyTheStorageServerRecordsIsPlayed()
    {
        const sentrel::ID vault = AddDevice("Vault").GetID();
        for (const std::string device : {"Pier", "Fort"}) { // the site's "Vault" has them from the start
            sentrel::CCamera& camera = *ImportDevice(device).GetCameras().front();
            // The stream key is needed for "Moat", whose pictures are encrypted with it.
            QVERIFY(camera.SetStorageServerID(vault) && camera.SetStreamKey("ice"));
            // Leaves the device without recordings of its own, so what plays afterwards comes from
            // the storage server.
            Site(QString("records %1 1004 1 4 00000000").arg(device.c_str()));
        }
        TakeOperationLog();
        Tile tile;
        tile.Play("Quay");
        Site("offline Pier");
        // Its own device can't play in reverse, and alone knows that its pictures are a fish-eye's.
        QCOMPARE(tile.Offered({ReversePlay, Fast, FishEye}), (Ids{ReversePlay, Fast, FishEye}));
        tile.Pick(Snapshot);
        RecordSomePictures(tile);
        // Turning to reverse writes a new 802 without an 803 before it, as the expected rows show.
        tile.Pick(ReversePlay);
        tile.Play("Moat");
        QVERIFY(tile.controller.IsPlaying());
        QCOMPARE(TakeRows(),
            (QStringList{"802 Quay", "806 Quay", "807 Quay", "808 Quay", "802 Quay", "803 Quay", "802 Moat"}));
        TakeNotices();

        // Removing the server during playback is told in the same words as a lost connection.
        QVERIFY(The<sentrel::CStorageServerManager>().DeleteStorageServer(vault));
        Await([&] { return tile.stopped.size() == 1; });
        QVERIFY(TakeNotice().contains("Moat Network exception occurs during VOD, VOD is terminated."));
    }

    void AStorageServerThatIsAwayIsNamed()
    {
        sentrel::IAbstractDevice& vault = AddDevice("Vault");
        QVERIFY(ImportDevice("Pier").GetCameras().front()->SetStorageServerID(vault.GetID()));
        Site("offline Vault");
        Tile tile;
        tile.Play("Quay"); // from its own device
        QCOMPARE(TakeNotice(), ""); // which has all
        const QString silent = "The storage server that records this camera does not answer.";
        const qint64 oldest = Hour - 7 * 24 * 3600; // about the device's first recording
        // Begins an hour before the device's recordings do, so the server would be needed for the
        // rest. What the device has is played all the same, with a warning.
        tile.Play("Quay", oldest - 3600, oldest + 6 * 3600);
        QCOMPARE(TakeNotice(), "Pier_Quay\nSome recordings may be missing.\n" + silent);
        tile.Pick(Stop);
        Site("records Pier 1004 1 4 00000000");
        // Now the device has nothing either, so the same cause makes the start fail instead of
        // giving a warning.
        tile.Start("Quay");
        Await([&] { return !tile.failed.isEmpty(); });
        QVERIFY(TakeNotice().contains(silent));
    }

    void WhatOnePlaceRefusesIsPlayedFromTheOther()
    {
        QVERIFY(ImportDevice("Pier").GetCameras().front()->SetStorageServerID(AddDevice("Vault").GetID()));
        const QString reason = Controller().GetErrorInfoByCode(1, 5), camera = "Pier_Quay\n";
        const QString passedOver = camera + "Some recordings cannot be played.\n" + reason;
        Tile tile;
        for (const bool isServer : {false, true}) {
            // False prefers the device and true the server. The preferred place is the one that
            // refuses, so the playback has to move on to the other.
            The<sentrel::CSystemManager>().GetSystemConfig()->SetPlaybackPriority(isServer);
            Site(isServer ? "refuse Vault 5 call=OpenStream" : "refuse Pier 5 call=OpenStream");
            tile.Play("Quay");
            QCOMPARE(TakeNotice(), passedOver);
            tile.Pick(Stop);
            // Not lifted after the second round: the refusal of "Vault" stays, and together with
            // the next command both places refuse.
            if (!isServer)
                Site("allow");
        }
        Site("refuse Pier 5 call=OpenStream");
        // Picking Stop in the loop has filled the spy, which would end the wait below at once.
        tile.stopped.clear();
        tile.Start("Quay");
        Await([&] { return !tile.stopped.isEmpty(); });
        QCOMPARE(TakeNotice(), passedOver + '\n' + camera + reason); // each place has its reason
    }

    void LateNoticesLeaveTheNextPlaybackAlone()
    {
        Tile tile;
        tile.Play("Yard");
        tile.Pick(DigitalZoom);
        RecordSomePictures(tile);
        // Started without waiting, so the answers for "Shed" arrive while "Lobby" is being opened.
        // They must count neither as a failure nor as a stop.
        tile.Start("Shed");
        tile.Start("Shed");
        tile.Play("Lobby");
        QCOMPARE(tile.stopped.size() + tile.failed.size(), 0);
        QVERIFY(!tile.window->IsDigitalZoomOpen());
        Await([&] { return tile.TextOf(Record) == "Start Recording"; });
        tile.window->StopPlayback();
        Settle();
        QCOMPARE(TakeRows(), (QStringList{"802 Yard", "807 Yard", "808 Yard", "803 Yard", "802 Lobby", "803 Lobby"}));

        // The clip is finished on its own thread; its notice is taken here so that the last
        // comparison does not meet it.
        Await([] { return TakeNotice().contains(".mp4"); }); // the clip of "Yard"
        tile.Start();
        tile.window->StopPlayback(); // while it searches
        AwaitNothingLeft();
        QVERIFY(!tile.controller.IsPlaying() && tile.failed.isEmpty());
        QCOMPARE(TakeNotice(), "");
    }

    void OneWindowPlaysInReverse()
    {
        Tile first, second;
        first.Play("Yard", Hour - 600, Hour + 600);
        second.Play("Lobby", Hour - 600, Hour + 600);
        for (Tile* tile : {&first, &second}) {
            // Moves both forward first so that there is something behind them to play in reverse.
            tile->window->SetPlaybackTime(Hour + 300);
            Await([&] { return tile->controller.GetOSDTime() >= Hour + 300; });
            tile->Pick(ReversePlay);
        }
        // The first window has taken the one reverse playback there may be. The second is refused
        // and goes on forward.
        QCOMPARE(TakeNotice(), "No more reverse play allowed.");
        QVERIFY(second.controller.IsSequencePlayback());
        QCOMPARE(first.Offered({ReversePlay, SequencePlay, Sound}), Ids{SequencePlay});
        Await([&] { return first.controller.GetOSDTime() < Hour + 300; });

        // Playing forward gives the reverse playback free for the other window; so do a new start
        // in that window and, at the end, deleting the window.
        first.Pick(SequencePlay);
        second.Pick(ReversePlay);
        QVERIFY(second.controller.IsReversePlayback());
        second.Play("Yard");
        first.Pick(Stop);
        first.Pick(ReversePlay); // from the end
        // After a stop, reverse begins at the end of the range, Hour + 600, and not where it was
        // stopped.
        Await([&] { return first.controller.GetOSDTime() > Hour + 500; });
        delete first.window;
        QVERIFY(!CPlaybackAbilityManager::Instance()->HasReversePlayback());
    }

    void TheZoomShowsAPartUntilItIsClosed()
    {
        Tile tile;
        tile.Play();
        tile.Pick(Pause);
        tile.window->SetPlaybackTime(Hour + 2000); // no picture follows this one
        Await([&] { return tile.controller.GetOSDTime() == Hour + 2000; });
        const QImage whole = tile.Picture();
        tile.Pick(DigitalZoom);
        QCOMPARE(tile.TextOf(DigitalZoom), "Close Digital Zoom");
        BeginDrag(*tile.window, {100, 100}, {300, 200});
        // The left edge of the selection band, at the x where the drag began.
        QCOMPARE(tile.Picture().pixelColor(100, 150), QColor(172, 168, 168));
        Drag(*tile.window, {100, 100}, {300, 200});
        QVERIFY(tile.Picture() != whole);
        BeginDrag(*tile.window, {100, 100}, {300, 200});
        // Closes the zoom in the middle of a drag; neither the enlarged part nor the band may stay
        // on the picture.
        tile.Pick(DigitalZoom);
        QCOMPARE(tile.Picture(), whole);

        auto smart = std::make_unique<CSmartDelegate>();
        // The delegate still belongs to the test, the window just uses it.
        tile.window->SetSmartDelegate(smart.get());
        tile.Pick(DigitalZoom);
        // Zoom and smart drawing both take the mouse, and choosing an area closes the zoom.
        tile.Pick(SmartAllArea);
        QCOMPARE(tile.TextOf(DigitalZoom), "Open Digital Zoom");
        QCOMPARE(tile.Picture().pixelColor(30, 15), Qt::red);
        tile.Pick(PlaneDrawArea);
        Drag(*tile.window, {200, 80}, {400, 300});
        Screenshot(*tile.window, "playback-line");
        // Destroyed while the window still shows its line; the line has to vanish without the
        // window being told separately.
        smart.reset();
        QCOMPARE(tile.Picture(), whole);
        tile.Pick(DigitalZoom);
        tile.Pick(Stop);
        QVERIFY(!tile.window->IsDigitalZoomOpen());
    }

    void SnapshotsAreKeptPrintedAndMailed()
    {
        Tile tile;
        tile.Play();
        tile.Pick(Snapshot);
        const QString path = tile.controller.GetLastSnapshotPath().c_str();
        QVERIFY(!QImage(path).isNull() && path.contains("Yard_" + RecordedHour("yyyyMMddhh")));
        const QString recorded = RecordedHour("yyyy-MM-dd hh:");
        // What to do in the dialog has to be set up before the entry is picked, because Pick does
        // not return until the dialog is closed.
        InDialog<SentrelGUIToolkit::CPrintCaptureDialog>(
            [&](QWidget& dialog) { QVERIFY(dialog.findChild<QTextEdit*>()->toPlainText().contains(recorded)); });
        tile.Pick(PrintSnapshot);
        AnswerYes("configure email");
        InDialog<CSendEmailDlg>([&](QWidget& dialog) {
            QVERIFY(Find<QPlainTextEdit>(dialog, "m_pEditBody").toPlainText().startsWith("Create Time: " + recorded));
        });
        QSignalSpy settings(&Controller(), &CPublicClientController::SignalShowEmailConfig);
        tile.Pick(EmailSnapshot);
        QCOMPARE(settings.size(), 1);
        // Taking, printing and mailing a picture are logged alike with 806.
        QCOMPARE(TakeRows(), (QStringList{"802 Yard", "806 Yard", "806 Yard", "806 Yard"}));
    }

    void AFullDiskEndsTheClip()
    {
        Tile tile;
        tile.Play();
        RecordSomePictures(tile);
        const qint64 tooMuch = std::numeric_limits<qint64>::max();
        // No disk has that much free space, so any check of the limit fails from here on.
        Modexa::StatusMonitor().SetMinimumSpace(tooMuch, tooMuch);
        QString notices;
        // Each read empties the notices, so they are added up until the one about the clip has
        // come.
        Await([&] { return (notices += TakeNotice()).contains(".mp4"); }); // the clip is told last
        QVERIFY(notices.contains("The disk free space is not enough."));
        for (const int id : {Record, Snapshot}) {
            tile.Pick(id);
            QCOMPARE(TakeNotice(), "The disk free space is not enough.");
        }
    }

    void WhatAUserMayNotDoEnds()
    {
        using Rights = std::vector<sentrel::UserPermissionStruct>;
        // "Wanda" may play "Yard" but do nothing else with it, and "Otto" has no rights at all.
        // Signing in as one after the other takes away first the clip and then the playback.
        const sentrel::UserPermissionStruct watch{sentrel::Permission::PlaybackRemoteFile, Camera("Yard")->GetID()};
        AddAccount("Wanda", sentrel::UserRole::Operator, Rights{watch});
        AddAccount("Otto", sentrel::UserRole::Operator, Rights());
        Tile tile;
        tile.Play();
        RecordSomePictures(tile);
        SignIn("Wanda");
        Await([&] { return !tile.window->IsClips(); });
        QVERIFY(TakeNotice().contains("You do not have the right"));
        for (const int id : {Record, Snapshot, PrintSnapshot, EmailSnapshot}) {
            tile.Pick(id);
            QVERIFY(TakeNotice().contains("You do not have the right"));
        }
        QVERIFY(tile.window->IsSequencePlayback());

        SignIn("Otto");
        Await([&] { return tile.stopped.size() == 1; });
        QVERIFY(TakeNotice().contains("You do not have the right"));
        for (const int id : {SequencePlay, ReversePlay, StartConvertPlay}) {
            tile.Pick(id);
            QVERIFY(TakeNotice().contains("You do not have the right"));
        }
        // A row bears the user signed in when it was written: root starts, the clip ends under
        // "Wanda" and the playback under "Otto".
        QCOMPARE(TakeRows().filter("Yard"), (QStringList{"802 Yard", "807 Yard", "808 Yard Wanda", "803 Yard Otto"}));
        AwaitNothingLeft();
    }

    void AWindowThatEndsFinishesItsClip()
    {
        {
            Tile tile;
            tile.Play();
            tile.Pick(DigitalZoom);
            // The block ends during the recording, so destroying the window has to close the clip
            // as well as the playback.
            RecordSomePictures(tile);
        }
        QCOMPARE(TakeRows(), (QStringList{"802 Yard", "807 Yard", "808 Yard", "803 Yard"}));
        const auto clips = Clips();
        QCOMPARE(clips.size(), 1U);
        QVERIFY(clips[0].BeginTime >= Hour + 60 && clips[0].EndTime >= clips[0].BeginTime);
        const QFileInfo clip(clips[0].FilePath.c_str()), picture(clips[0].PicturePath.c_str());
        QVERIFY(clip.size() > 0 && clip.fileName().contains("Yard_" + RecordedHour("yyyyMMddhh")));
        // One picture beside the clip, and it is the one the stored entry names.
        QCOMPARE(clip.dir().entryList({"*.jpg"}), QStringList{picture.fileName()});
        AwaitNothingLeft();

        Tile tile;
        tile.Play();
        // The timer fires in the dialog's own event loop, so the window is deleted while its
        // dialog is open and Pick has not returned yet.
        InDialog([&](QWidget&) { QTimer::singleShot(0, [&] { delete tile.window; }); });
        tile.Pick(ConfigConvertPlay);
        AwaitNothingLeft();

        Site("slow Gate 600000");
        // The temporary is destroyed at the end of the statement, while its search still waits for
        // the slowed device.
        Tile().Start(); // gone while it searches
        Site("offline Gate");
        AwaitNothingLeft();
    }

    void ConvertedPlaybackTakesItsSettings()
    {
        Tile tile;
        tile.Play();
        const auto choose = [](QWidget& dialog, const char* box, const char* was, const char* text) {
            // Checking the old value first shows what the last dialog kept: QCIF was confirmed,
            // and the second dialog opens with it.
            QCOMPARE(Find<QComboBox>(dialog, box).currentText(), was);
            Find<QComboBox>(dialog, box).setCurrentText(text);
        };
        InDialog<CConvertPlaybackCfgWidget>([&](QWidget& dialog) {
            Screenshot(dialog, "playback-convert");
            choose(dialog, "m_pComboVideoBitrate", "2048", "512");
            choose(dialog, "m_pComboResolution", "Auto", "QCIF");
            Confirm(dialog);
        });
        tile.Pick(ConfigConvertPlay);
        InDialog<CConvertPlaybackCfgWidget>([&](QWidget& dialog) {
            choose(dialog, "m_pComboResolution", "QCIF", "CIF");
            Cancel(dialog);
        });
        tile.Pick(ConfigConvertPlay);
        tile.Pick(StartConvertPlay);
        unsigned width = 0, height = 0;
        // QCIF is 176 pixels wide and CIF 352, so this width shows that the cancelled choice was
        // not used.
        Await([&] { return tile.window->GetPictureSize(&width, &height) && width == 176; });
        QCOMPARE(tile.Offered({ReversePlay, SequencePlay, ConvertPlay}), Ids{SequencePlay});
    }

    void SearchSettingsStayInTheirRange()
    {
        Tile tile;
        tile.Play();
        InDialog<CVCATimeCfgWidget>([&](QWidget& dialog) {
            Screenshot(dialog, "playback-vca");
            // Of 601 the field keeps 60, and the emptied field below is read as 0.
            Type(dialog, "m_plineEditPreTime", "601");
            Find<QLineEdit>(dialog, "m_plineEditDelayTime").clear();
            Find<QComboBox>(dialog, "m_pcomboBoxFocus").setCurrentText("4");
            Confirm(dialog);
        });
        tile.Pick(PlaneConfiguration);
        Ids values(4);
        // Starts as true so that the false checked below must come from the call.
        bool skip = true;
        tile.window->GetVCATimeCfg(values[0], values[1], values[2], values[3], skip);
        QCOMPARE(values, (Ids{60, 0, 3, 2}));
        QVERIFY(!skip);
    }

    void TheCalendarJumps()
    {
        Tile tile;
        tile.Play();
        const QDateTime target = QDateTime::fromSecsSinceEpoch(Hour + 2000);
        QMenu& picker = *tile.menu.FindAction(PrecisePosition)->menu();
        // popup returns at once, unlike exec, so the test can go on and open the submenu by making
        // its entry the active one.
        tile.menu.popup({10, 10});
        tile.menu.setActiveAction(picker.menuAction());
        Await([&] { return picker.isVisible(); });
        Find<QCalendarWidget>(picker, "calendar").setSelectedDate(target.date());
        Find<QTimeEdit>(picker, "time").setTime(target.time());
        // A click on a plain label must leave the picker open; the Return key confirms the time
        // and closes the whole menu.
        QTest::mouseClick(&Find(picker, "timeLabel"), Qt::LeftButton);
        QVERIFY(picker.isVisible());
        Screenshot(picker, "playback-calendar");
        QTest::keyClick(&Find(picker, "time"), Qt::Key_Return);
        Await([&] { return tile.controller.GetOSDTime() >= Hour + 2000; });
        QVERIFY(!picker.isVisible() && !tile.menu.isVisible());
    }

    void AnotherWindowMirrorsUntilTheStop()
    {
        Tile tile;
        QWidget mirror;
        Show(mirror);
        const QImage empty = mirror.grab().toImage();
        tile.Play();
        for (int round = 0; round < 2; ++round) {
            // Asked for again in the second round, because the stop has ended the mirroring and
            // left that window empty.
            QVERIFY(tile.controller.DisplayOnAnotherWindow({1, &mirror}));
            Await([&] { return mirror.grab().toImage() != empty; });
            tile.Pick(Stop);
            QCOMPARE(mirror.grab().toImage(), empty);
            tile.Pick(SequencePlay);
        }
    }

    void TagsAreAddedRenamedFoundAndDeleted()
    {
        Tile tile;
        tile.Play();
        for (const int id : {QuickAddTag, CustomAddTag, EditTag}) // nothing searches for tags yet
            tile.Pick(id);
        CSearchPlaybackLabelFileController labels(&tile.frame);
        // Without a search the controller has no camera to put the tag on, so it refuses, here
        // without a notice.
        QCOMPARE(labels.InsertLabelFile(Hour, 0, "Early"), labels.NoLabel);
        QCOMPARE(TakeNotice(), "");
        tile.controller.SetSearchLabelController(&labels);
        QVERIFY(labels.SearchLabelFiles(Camera("Yard"), Hour, Hour + 3000, {}));
        labels.InsertLabelFile(Hour + 2000, 0, "Van");
        tile.Pick(EditTag);
        auto& editor = *tile.window->findChild<CPlaybackEditTag*>();
        auto& table = Find<QTreeView>(editor, "m_pViewLog");
        // Keeps checking the model's rules through the changes below, from adding to deleting.
        new QAbstractItemModelTester(table.model(), &table);
        QVERIFY(WordsOf(editor).contains("Yard)"));

        InDialog<CTagEditDialog>([&](QWidget& dialog) {
            QVERIFY(tile.controller.IsPause());
            // Confirming without a name gives a tip and keeps the dialog open. The playback pauses
            // while the name is typed and goes on afterwards.
            Confirm(dialog);
            QVERIFY(!TakeTip().isEmpty());
            Type(dialog, "name", "Thief");
            Screenshot(dialog, "playback-tag");
            Confirm(dialog);
        });
        tile.Pick(CustomAddTag);
        QVERIFY(!tile.controller.IsPause());
        // Sorted by time and not by when they were added: the playback is still before Hour +
        // 2000, where "Van" is.
        QCOMPARE(Rows(*table.model()), (QStringList{"1 Thief", "2 Van"}));
        Screenshot(editor, "playback-tags");
        QVERIFY(TakeNotice().endsWith("Yard insert label successful."));

        InDialog<CTagEditDialog>([&](QWidget& dialog) {
            Type(dialog, "name", "Lorry");
            Confirm(dialog);
        });
        // Clicks in the second row: column 3 renames the tag and column 5 jumps to its time.
        // Column 4, clicked next in the first row, deletes, and the remaining row is numbered 1
        // again.
        ClickCell(table, 1, 3);
        ClickCell(table, 1, 5);
        Await([&] { return tile.controller.GetOSDTime() >= Hour + 2000; });
        ClickCell(table, 0, 4);
        QCOMPARE(Rows(*table.model()), QStringList{"1 Lorry"});
        QVERIFY(!labels.DeleteLabelFile(7) && TakeNotice().contains("delete label failed!"));
        tile.Pick(QuickAddTag);
        // Searches again so that the rows come from the device, which must have kept the new name,
        // the deletion and the tag without a name.
        labels.SearchLabelFiles(Camera("Yard"), Hour, Hour + 3000, {});
        Await([&] { return !labels.IsSearching(); });
        QCOMPARE(Rows(*table.model()), (QStringList{"1 Lorry", "2 "}));
        tile.menu.SetActionEnabled(EditTag, false);
        QVERIFY(!editor.isVisible());
    }

    void SearchesTellHowTheyGo()
    {
        using Base = CBaseSearchFileController;
        QString heard;
        const auto listen = [&](const Base& search) {
            connect(&search, &Base::SignalClearSearchFile, [&] { heard += "clear "; });
            connect(&search, &Base::SignalSearchFileStart, [&] { heard += "start "; });
            connect(&search, &Base::SignalSearchFileFailed, [&] { heard += "failed "; });
            connect(&search, &Base::SignalSearchFileComplete, [&] { heard += "complete "; });
        };
        CSearchPlaybackCameraFileController files(nullptr);
        CSearchPlaybackSmartFileController smart(nullptr);
        CSearchEventFileFromCameraController events(nullptr);
        for (const Base* search : std::initializer_list<Base*>{&files, &smart, &events})
            listen(*search);
        const auto outcome = [&] {
            // Waits for the file search; the smart and event searches checked through this are
            // refused at once. The number at the end counts the notices.
            Await([&] { return !files.IsSearching(); });
            return std::exchange(heard, {}) + QString::number(TakeNotices().size());
        };
        using Model = CBaseTagFileModel;
        Model model({Model::CheckedIndex, Model::Size}, &files, &files, nullptr);

        // Refused before any signal is sent, or the text checked next would begin with a second
        // "clear".
        QVERIFY(!files.SearchRecordFiles(nullptr, Hour, Hour + 1));
        QVERIFY(files.SearchRecordFiles(Camera("Yard"), Hour - 10, Hour + 20));
        QCOMPARE(outcome(), "clear start complete 0");
        QCOMPARE(model.rowCount(), 2);
        // The range is cut at Hour into 10 and 20 seconds, and the size follows the searched part:
        // 20 * 64000 bytes and not the size of the whole hour.
        QCOMPARE(model.index(1, 0).data(Model::SizeRole).toULongLong(), 20 * 64000U);
        Site("refuse Gate 10 call=FindRecordings times=1");
        files.SearchRecordFiles(Camera("Yard"), Hour, Hour + 1);
        // A search that fails on the way also sends the complete signal, whereas those refused at
        // the start, further down, end with the failed one.
        QCOMPARE(outcome(), "clear start failed complete 1");
        QVERIFY(!files.HasFiles() && model.rowCount() == 0);

        // No cell of the grid is set, so there is nothing to search for and the user is told.
        const CSmartDelegate::MotionScope grid{};
        QVERIFY(!smart.SearchSmartFiles(Camera("Yard"), Hour, Hour + 1, grid, 0));
        QCOMPARE(outcome(), "clear start failed 1");
        QCOMPARE(smart.GetNextSmartFileTime(Hour), 0);
        QVERIFY(!events.SearchEventFile({}, Hour, Hour + 1, 0));
        QCOMPARE(outcome(), "clear start failed 0");

        Site("slow Gate 600000");
        files.SearchRecordFiles(Camera("Yard"), Hour, Hour + 1);
        // An interrupted search ends at once as complete, with neither a failure nor a notice,
        // although the device has not answered.
        files.Interrupt();
        QCOMPARE(outcome(), "clear start complete 0");
        // Lets the call that still waits for the slowed device end.
        Site("offline Gate");
    }
};

SENTREL_CLIENT_TEST_MAIN(RemotePlaybackTest)
#include "RemotePlaybackTest.moc"
