/*
 * Runs the loop that asks the clock for a wish, reads its picture from the source, and hands it to
 * the recorder and, as news, to the GUI thread. Reading and stretching go on without the lock; the
 * clock, the newest picture and the news are touched only under it. So the clock may change during
 * a read, and Serve() offers the picture to it before anything is shown or recorded. Sound is read
 * only for a picture that the clock has accepted.
 */
#include "platform/media/PlayerEngine.h"

#include <QDateTime>

namespace media {

static constexpr Time RetryInterval = Second;

CPlayerEngine::CPlayerEngine(std::function<void()> call)
    : m_call(std::move(call))
{
}

void CPlayerEngine::Run(IPictureSource& source, const std::stop_token& stop)
{
    // A stop may come from another thread while this one is deep in a read, so it is passed to the
    // source at once.
    const std::stop_callback abandon(stop, [&source] { source.Abandon(); });
    std::unique_lock lock(m_mutex);
    while (!stop.stop_requested()) {
        // All players tick on one grid, so that the screen is painted once for all their windows.
        const Time tick = QDateTime::currentMSecsSinceEpoch() / PictureInterval * PictureInterval;
        const std::optional<CPlayClock::Wish> wish = m_clock.Advance(tick);
        // Cleared under the same lock as Advance(): a change made during the read is then still
        // seen by the wait below, which ends at once.
        m_clockChanged = false;
        if (!wish) {
            m_wake.wait(lock, stop, [this] { return m_clockChanged; });
            continue;
        }
        lock.unlock();
        const Time interval = Serve(source, *wish) ? PictureInterval : RetryInterval;
        // A read that ends 12 ms after the tick leaves 28 ms to wait, and one that ends after 52
        // ms leaves none.
        const Time rest = std::clamp<Time>(tick + interval - QDateTime::currentMSecsSinceEpoch(), 0, interval);
        lock.lock();
        m_wake.wait_for(lock, stop, std::chrono::milliseconds(rest), [this] { return m_clockChanged; });
    }
}

bool CPlayerEngine::Serve(IPictureSource& source, const CPlayClock::Wish& wish)
{
    const Time wanted = wish.step ? source.StepFrom(wish.time, wish.direction) : wish.time;
    const std::optional<Time> time = source.FindTime(wanted, wish.direction);
    if (!time) {
        TellEnd(wish);
        return true;
    }
    Picture picture;
    if (!source.ReadPicture(*time, &picture)) {
        const Rivet::Error::ErrorCode error = Rivet::Error::GetLastError();
        const IPictureSource::Passage passage = source.PassOver(wanted, wish.direction);
        if (passage == IPictureSource::Passage::Leap)
            TellPassedOver(error);
        // FindTime() has another picture to go on with now, so the same wish is served again.
        if (passage != IPictureSource::Passage::None)
            return Serve(source, wish);
        TellFailure(error);
        return false;
    }
    m_failure.reset();

    const Picture last = GetPicture();
    // A failure has emptied the last image, so the same picture counts as new after it.
    const bool isNew = picture.time != last.time || picture.image.size() != last.image.size();
    auto stretched = isNew ? StretchForWindows(picture.image) : decltype(m_news.stretched)();
    {
        const std::scoped_lock lock(m_mutex);
        // Refused after a jump or a pause: it is neither shown nor recorded, and its sound is not
        // read.
        if (!m_clock.Arrive(wish, *time))
            return true;
        if (picture.wasAwaited)
            m_clock.LeaveOutWait();
        if (isNew) {
            m_picture = m_news.picture = picture;
            m_news.stretched = std::move(stretched);
            // Two pictures in a row need one event, since it shows the newest.
            if (m_news.events.empty() || m_news.events.back().kind != Event::Shown)
                m_news.events.push_back({Event::Shown});
            CallPlayer();
        }
    }
    m_recorder.AddPicture(picture, source.HasSound());
    PassSound(source, *time, wish.audible);
    return true;
}

std::vector<std::pair<Cutout, QImage>> CPlayerEngine::StretchForWindows(const QImage& picture)
{
    std::unique_lock lock(m_mutex);
    const std::vector<Cutout> cutouts = m_cutouts;
    lock.unlock();

    std::erase_if(m_spareImages,
        [&](const QImage& image) { return std::ranges::find(cutouts, image.size(), &Cutout::size) == cutouts.end(); });
    std::vector<std::pair<Cutout, QImage>> stretched;
    for (const Cutout& cutout : cutouts) {
        QImage image = TakeSpareImage(cutout.size);
        Stretch(picture, cutout.region, image);
        // Both copies share the pixels, so the spare isn't taken again while the news or a window
        // holds the other.
        m_spareImages.push_back(image);
        stretched.emplace_back(cutout, std::move(image));
    }
    return stretched;
}

// One that no window holds any more. Fresh memory of this size costs the system as much as the stretching.
QImage CPlayerEngine::TakeSpareImage(QSize size)
{
    const auto spare = std::ranges::find_if(
        m_spareImages, [size](const QImage& image) { return image.size() == size && image.isDetached(); });
    if (spare == m_spareImages.end())
        return QImage(size, QImage::Format_RGB32);
    // Moved out, it is the only holder, and writing into it copies nothing.
    QImage image = std::move(*spare);
    m_spareImages.erase(spare);
    return image;
}

// Reads on from where the last samples ended, up to the end of the picture at this time.
void CPlayerEngine::PassSound(IPictureSource& source, Time time, bool audible)
{
    std::unique_lock lock(m_mutex);
    audible = audible && m_listening;
    lock.unlock();

    const Time end = time / PictureInterval * PictureInterval + PictureInterval;
    // Moves on even while nobody listens, so that the sound begins with the present and not with a
    // backlog.
    const Time lastEnd = std::exchange(m_soundEnd, end);
    if (end == lastEnd || !source.HasSound() || !(audible || m_recorder.IsRecording()))
        return;
    // With the last end at 1000040 and a picture at 1000085, it reads from 1000040 to 1000120: 80
    // ms, or 640 samples. After a move backwards or a gap of more than a second, only the
    // picture's own 40 ms are read.
    const Time begin = lastEnd < end && end - lastEnd <= Second ? lastEnd : end - PictureInterval;
    std::vector<std::int16_t> samples(std::size_t((end - begin) * SamplesPerMillisecond));
    if (!source.ReadSound(begin, samples))
        return;
    m_recorder.AddSound(begin, samples);

    lock.lock();
    // When the GUI thread is busy, sound is dropped once a second of it waits.
    if (audible && m_news.sound.size() < SampleRate) {
        m_news.sound.insert(m_news.sound.end(), samples.begin(), samples.end());
        CallPlayer();
    }
}

void CPlayerEngine::TellEnd(const CPlayClock::Wish& wish)
{
    const std::scoped_lock lock(m_mutex);
    if (!m_clock.ArriveAtEnd(wish))
        return;
    m_news.events.push_back({Event::Ended});
    CallPlayer();
}

void CPlayerEngine::TellFailure(Rivet::Error::ErrorCode error)
{
    if (std::exchange(m_failure, error) == error)
        return;
    const std::scoped_lock lock(m_mutex);
    // The time stays, since a pause takes it as the time shown.
    m_picture.image = {};
    m_news.events.push_back({Event::Failed, error});
    CallPlayer();
}

void CPlayerEngine::TellPassedOver(Rivet::Error::ErrorCode error)
{
    const std::scoped_lock lock(m_mutex);
    m_news.events.push_back({Event::PassedOver, error});
    CallPlayer();
}

void CPlayerEngine::CallPlayer()
{
    // Needs the lock, which keeps Leave() from clearing the call while it runs.
    if (m_call && !std::exchange(m_called, true))
        m_call();
}

void CPlayerEngine::Leave()
{
    const std::scoped_lock lock(m_mutex);
    m_call = nullptr;
}

CPlayerEngine::News CPlayerEngine::TakeNews()
{
    const std::scoped_lock lock(m_mutex);
    m_called = false;
    return std::exchange(m_news, {});
}

void CPlayerEngine::SetCutouts(std::vector<Cutout> cutouts)
{
    const std::scoped_lock lock(m_mutex);
    m_cutouts = std::move(cutouts);
}

void CPlayerEngine::SetListening(bool listening)
{
    const std::scoped_lock lock(m_mutex);
    m_listening = listening;
}

void CPlayerEngine::ChangeClock(const std::function<void(CPlayClock&, Time)>& change)
{
    const std::scoped_lock lock(m_mutex);
    change(m_clock, m_picture.time);
    if (!m_clock.HasEnded()) // a jump has overtaken the end
        std::erase_if(m_news.events, [](const Event& event) { return event.kind == Event::Ended; });
    m_clockChanged = true;
    m_wake.notify_all();
}

CPlayClock CPlayerEngine::GetClock() const
{
    const std::scoped_lock lock(m_mutex);
    return m_clock;
}

Picture CPlayerEngine::GetPicture() const
{
    const std::scoped_lock lock(m_mutex);
    return m_picture;
}

} // namespace media
