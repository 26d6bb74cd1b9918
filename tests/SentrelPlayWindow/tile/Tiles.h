/*
 * Helpers for tests of the tiles: they start a client on a described site, work a tile's menus and
 * mouse, and read the outcome from the site's report, the saved folder or the tile itself.
 * StartClientWithCameras comes first, since it sets up the site and the folder that other helpers
 * ask. SiteShows, NothingIsLeft and ShowsVideo look just once, so an outcome that takes time needs
 * AWAIT around them.
 */
#pragma once

#include "fixtures/client/Client.h"
#include "fixtures/SilentSpeaker.h"
#include "platform/media/WorkThread.h"
#include "SentrelPlayWindow/playback/PlaybackMenuManager.h"
#include "SentrelPlayWindow/ptz/PTZCommandQueue.h"
#include "SentrelPlayWindow/tile/StreamPlayWindow.h"

#include <QLabel>

namespace fixtures {

// Runs the event loop between tries, so the condition may be evaluated many times. On failure the
// macro leaves the calling function, which therefore has to return void.
#define AWAIT(condition) QTRY_VERIFY_WITH_TIMEOUT(condition, 30000)

inline QDir SavedFolder()
{
    return qEnvironmentVariable("SENTREL_HOME") + "/saved";
}

inline QStringList Saved(const QString& pattern)
{
    return SavedFolder().entryList({pattern}, QDir::Files);
}

// Gives the cameras of "Gate".
inline std::vector<sentrel::ID> StartClientWithCameras()
{
    new CSilentSpeaker(qApp);
    StartClient({.Site = R"(<site user="admin" password="secret"><device name="Gate" address="10.0.0.1" talk="1">
        <camera name="Yard"/> <camera name="Safe" key="abc"/> <camera name="Shed" record="0"/>
        <camera name="Dome" ip="1" ptz="1" sound="1" abilities="dome full"/> <camera name="All" zero="1"/>
        <input name="Bell"/></device>
        <device name="Vault" kind="storage" type="202" address="10.0.0.4" used="1"/>
        <device name="Pier" address="192.168.20.1" talk="1"><camera name="Quay"/></device></site>)"});
    sentrel::CSystemConfig& options = *The<sentrel::CSystemManager>().GetSystemConfig();
    options.SetVideoSavedPath(SavedFolder().path().toStdString());
    options.SetPictureSavedPath(SavedFolder().path().toStdString());
    for (const auto& camera : ImportDevice().GetCameras()) {
        // Cuts off the five characters of the prefix, so "Gate_Yard" becomes "Yard"; the other
        // properties go back unchanged.
        const std::string name = camera->GetName().substr(std::strlen("Gate_"));
        camera->Modify(name, camera->GetStreamType(), camera->GetProtocolType(), camera->GetSMSID());
    }
    Settle();
    return CameraIDs();
}
// Follows the order of the camera elements of "Gate" above, which makes Dome 3. A camera added
// there needs its place here too.
enum Camera { Yard, Safe, Shed, Dome, All };

inline bool SiteShows(const QString& words)
{
    return Site("state Gate").contains(words);
}

// When it has answered the PTZ commands that are on their way.
inline bool HeadShows(const QString& words)
{
    CPTZCommandQueue::WaitUntilDone(std::chrono::seconds(30));
    QCoreApplication::processEvents();
    return SiteShows(words);
}

inline bool NothingIsLeft()
{
    return !SiteShows("stream ") && !SiteShows("moving") && media::CWorkThread::CountRunning() == 0;
}

inline QString CameraOf(const CStreamPlayWindow& tile)
{
    return tile.IsPreview() ? QString::fromStdString(tile.GetPreviewCamera()->GetName()) : QString();
}

// Live or recorded.
inline bool ShowsVideo(CStreamPlayWindow& tile)
{
    // Judges by one pixel above the middle, in a 400x300 image the one at (200, 60). The size is
    // the image's, as a grab can have more pixels than the widget has units.
    const QImage look = tile.grab().toImage();
    return look.pixelColor(look.width() / 2, look.height() / 5).lightness() > 50;
}

inline bool Shows(const CStreamPlayWindow& tile, const char* label)
{
    return Find<QLabel>(tile, label).isVisible();
}

inline QAction& Entry(const CStreamPlayWindow& tile, int type)
{
    return *tile.findChild<CLiveViewMenuMgr*>()->GetAction(type);
}

inline QAction& PlaybackEntry(const CStreamPlayWindow& tile, int id)
{
    return *tile.findChild<SentrelPlayWindow::CPlaybackMenuManager*>()->FindAction(id);
}

inline void PlayBack30s(const CStreamPlayWindow& tile)
{
    // Goes by position, so the wanted entry must stay first in the menu.
    tile.findChild<CLiveViewMenuMgr*>()->GetPlaybackMenu()->actions().first()->trigger();
}

// Holds the button in the zone at the right.
inline void TurnRight(CStreamPlayWindow& tile)
{
    if (tile.GetOnScreenPtzMode() != COnScreenPtzController::WindowPtz)
        Entry(tile, CLiveViewMenuMgr::WindowPtz).trigger();
    // Only presses; the release is left to the test.
    QTest::mousePress(&tile, Qt::LeftButton, {}, {tile.width() - 10, tile.height() / 2});
}

// Collects the notices until one has these words.
inline bool AwaitNotice(const QString& words)
{
    // Keeps all that was taken so far, so a failure can show it.
    QString told;
    const bool came = QTest::qWaitFor([&] { return (told += TakeNotice()).contains(words); }, 30000);
    if (!came)
        qWarning() << "Told instead:" << told;
    return came;
}

} // namespace fixtures
