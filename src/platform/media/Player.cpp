/*
 * Joins a playback on the engine's thread to windows, sound and signals on the GUI thread.
 * Commands go to the clock through the engine, and news comes back as a queued call of TakeNews(),
 * which plays the sound, paints the views and emits the signals. With each picture the views tell
 * which cutouts they want, and the engine stretches the next pictures for them. The engine is
 * shared, since its thread may run on after the player is deleted.
 */
#include "platform/media/Player.h"

#include "platform/media/MediaFiles.h"
#include "platform/media/Modules.h"

#include <QCoreApplication>
#include <QDeadlineTimer>

namespace media {

static constexpr std::chrono::milliseconds FolderWatchInterval{500};

CPlayer::CPlayer(const std::shared_ptr<IPictureSource>& source, QWidget* window, long port, std::optional<Start> start)
    : m_port(port)
    , m_source(source)
    , m_engine(std::make_shared<CPlayerEngine>(
          [this] { QMetaObject::invokeMethod(this, &CPlayer::TakeNews, Qt::QueuedConnection); }))
    , m_view(window, port)
{
    m_folderWatch.callOnTimeout(this, &CPlayer::WatchClipFolder);
    if (start)
        Jump(start->time, start->direction);
    TellCutouts();
    // The thread starts last, so that its first wish already has the start time and the cutouts.
    m_thread.emplace([engine = m_engine, source](const std::stop_token& stop) { engine->Run(*source, stop); });
}

// Of the pictures that the GUI thread ends at one go, only the first that a silent line keeps open holds it up.
static void End(std::optional<CWorkThread>& thread)
{
    using namespace std::chrono_literals;
    static constexpr auto Patience = 250ms;
    static bool isSpent = false;
    const QDeadlineTimer end(Patience);
    // Once the patience is spent, the next ones get none until the event loop runs the queued
    // reset: ten hanging players cost about 250 ms, not 2.5 s.
    thread->SetPatience(isSpent ? 0ms : Patience);
    thread.reset();
    if (end.hasExpired() && !std::exchange(isSpent, true))
        QMetaObject::invokeMethod(QCoreApplication::instance(), [] { isSpent = false; }, Qt::QueuedConnection);
}

CPlayer::~CPlayer()
{
    // The engine makes its call under the lock that this takes, so none is running or comes later,
    // and the thread no longer reaches this object.
    m_engine->Leave();
    CWorkThread([engine = m_engine](const std::stop_token&) { engine->GetRecorder().Finish(); }, {});
    if (m_size.isEmpty()) // a source that has not answered yet may be slow
        m_thread->SetPatience({});
    else
        End(m_thread);
}

void CPlayer::Jump(Time time, Direction direction)
{
    m_engine->ChangeClock([=](CPlayClock& clock, Time) { clock.Jump(time, direction); });
}

void CPlayer::Pause(bool pause)
{
    m_engine->ChangeClock([=](CPlayClock& clock, Time shown) { pause ? clock.Pause(shown) : clock.Resume(); });
}

void CPlayer::Step()
{
    m_engine->ChangeClock([](CPlayClock& clock, Time shown) { clock.Step(shown); });
}

void CPlayer::SetSpeed(int step)
{
    m_engine->ChangeClock([=](CPlayClock& clock, Time) { clock.SetSpeed(step); });
}

QSize CPlayer::GetPictureSize() const
{
    const QImage image = GetPicture().image;
    // After a failure the engine has no image, and the size last shown is given.
    return image.isNull() ? m_size : image.size();
}

void CPlayer::AddMirror(unsigned index, QWidget* window)
{
    // An existing entry would make try_emplace keep the old window.
    m_mirrors.erase(index);
    m_mirrors.try_emplace(index, window, m_port).first->second.Show(GetPicture().image);
}

std::vector<CVideoView*> CPlayer::Views()
{
    std::vector<CVideoView*> views{&m_view};
    for (auto& [index, mirror] : m_mirrors)
        views.push_back(&mirror);
    return views;
}

bool CPlayer::HasSound() const
{
    // Null once the thread has let go of the source.
    const std::shared_ptr<IPictureSource> source = m_source.lock();
    return source && source->HasSound();
}

bool CPlayer::OpenSound()
{
    if (!CSpeakerProcess::IsInstalled())
        return false;
    if (!m_sound) {
        m_sound.emplace();
        // Queued, since the sound is closed then.
        connect(&m_sound->GetSpeaker(), &CSpeakerProcess::SignalFailed, this, &CPlayer::SignalSoundFailed,
            Qt::QueuedConnection);
    }
    m_engine->SetListening(true);
    return true;
}

void CPlayer::CloseSound()
{
    m_engine->SetListening(false);
    m_sound.reset();
}

bool CPlayer::StartRecording(const std::string& cameraName, const FollowClip& follow)
{
    if (IsRecording())
        return true;
    m_followClip = follow;
    m_isHeldUp = false; // who begins to record while the folder hangs is told, too
    m_folderWatch.start(FolderWatchInterval);
    // The clip begins with what the operator sees, also in a pause.
    return LoadClipFormat()
        && m_engine->GetRecorder().Start({ClipFolder(), cameraName, follow}, GetPicture(), HasSound());
}

void CPlayer::StopRecording()
{
    if (!IsRecording())
        return;
    m_folderWatch.stop();
    ClipEvent event{ClipEvent::Stopping};
    // The follower hears of it here, before the recorder is asked to close the file.
    m_followClip(event);
    m_engine->GetRecorder().Stop();
}

void CPlayer::WatchClipFolder()
{
    // Only the change to held up is told, so that a folder that hangs for a minute is one event,
    // not 120.
    const bool wasHeldUp = std::exchange(m_isHeldUp, m_engine->GetRecorder().IsHeldUp());
    if (m_isHeldUp && !wasHeldUp) {
        ClipEvent event{ClipEvent::HeldUp};
        m_followClip(event);
    }
}

void CPlayer::TellCutouts()
{
    std::vector<Cutout> cutouts;
    for (const CVideoView* view : Views()) {
        if (const std::optional<Cutout> cutout = view->WantedCutout())
            cutouts.push_back(*cutout);
    }
    m_engine->SetCutouts(std::move(cutouts));
}

void CPlayer::Show(const CPlayerEngine::News& news)
{
    for (CVideoView* view : Views()) {
        const Cutout cutout = view->WantedCutout().value_or(Cutout());
        // A view whose cutout has changed since the stretching finds no match and gets a null
        // image beside the whole picture.
        const auto ready = std::ranges::find(news.stretched, cutout, &std::pair<Cutout, QImage>::first);
        view->Show(news.picture.image, ready == news.stretched.end() ? QImage() : ready->second, cutout);
    }
    TellCutouts();
    m_size = news.picture.image.size();
    // An emptied m_announced differs from the size of a picture, so the next one is announced even
    // when its size is the same.
    emit SignalShown(news.picture.time, std::exchange(m_announced, m_size) != m_size);
}

void CPlayer::TakeNews()
{
    const CPlayerEngine::News news = m_engine->TakeNews();
    if (m_sound)
        m_sound->Play(news.sound, m_volume);

    // A receiver may delete this player, and then no member may be used any more.
    const QPointer<CPlayer> alive(this);
    for (const CPlayerEngine::Event& event : news.events) {
        switch (event.kind) {
        case CPlayerEngine::Event::Shown:
            Show(news);
            break;
        case CPlayerEngine::Event::PassedOver:
            emit SignalPassedOver(event.error);
            break;
        case CPlayerEngine::Event::Failed:
            for (CVideoView* view : Views())
                view->Show({});
            AnnounceNextPicture();
            emit SignalFailed(event.error);
            break;
        case CPlayerEngine::Event::Ended:
            emit SignalEnded();
            break;
        }
        if (!alive)
            return;
    }
}

} // namespace media
