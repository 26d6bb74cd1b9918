#pragma once

#include "platform/media/Cutout.h"
#include "platform/media/PlayClock.h"
#include "platform/media/Recorder.h"
#include "platform/rivet/Error.h"

#include <condition_variable>
#include <functional>
#include <mutex>
#include <stop_token>
#include <vector>

namespace media {

// The part of a player that works on the player's thread: it reads, records and stretches. It may outlive its player.
class CPlayerEngine {
public:
    struct Event {
        enum Kind { Shown, PassedOver, Failed, Ended } kind = Shown;
        Rivet::Error::ErrorCode error;
    };
    // What has happened since the player last asked. Only the newest picture is kept: a busy GUI thread skips
    // pictures and never falls behind.
    struct News {
        std::vector<Event> events;
        Picture picture;
        std::vector<std::pair<Cutout, QImage>> stretched;
        std::vector<std::int16_t> sound;
    };

    // "Call" tells the player that there is news; it is not called again until these are taken.
    explicit CPlayerEngine(std::function<void()> call);
    void Run(IPictureSource& source, const std::stop_token& stop);

    // The rest is the player's.
    void Leave();
    News TakeNews();
    void SetCutouts(std::vector<Cutout> cutouts);
    void SetListening(bool listening);
    // The change gets the time of the newest picture.
    void ChangeClock(const std::function<void(CPlayClock&, Time shown)>& change);
    CPlayClock GetClock() const;
    Picture GetPicture() const;
    CRecorder& GetRecorder() { return m_recorder; }

private:
    bool Serve(IPictureSource& source, const CPlayClock::Wish& wish);
    std::vector<std::pair<Cutout, QImage>> StretchForWindows(const QImage& picture);
    QImage TakeSpareImage(QSize size);
    void PassSound(IPictureSource& source, Time time, bool audible);
    void TellEnd(const CPlayClock::Wish& wish);
    void TellFailure(Rivet::Error::ErrorCode error);
    void TellPassedOver(Rivet::Error::ErrorCode error);
    void CallPlayer();

    CRecorder m_recorder;

    mutable std::mutex m_mutex;
    std::condition_variable_any m_wake;
    std::function<void()> m_call;
    CPlayClock m_clock;
    Picture m_picture;
    News m_news;
    std::vector<Cutout> m_cutouts;
    bool m_called = false;
    bool m_clockChanged = false;
    bool m_listening = false;

    // The thread's own.
    std::vector<QImage> m_spareImages;
    std::optional<Rivet::Error::ErrorCode> m_failure;
    Time m_soundEnd = 0;
};

} // namespace media
