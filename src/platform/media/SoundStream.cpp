#include "platform/media/SoundStream.h"

#include "platform/media/PictureSource.h"
#include "platform/media/SoundThread.h"

#include <atomic>

namespace media {

static constexpr std::size_t MostWaitingSamples = SampleRate / 4;

struct CSoundStream::Line {
    std::unique_ptr<ISoundOutput> output; // the sound thread's
    std::atomic<std::size_t> waitingSamples = 0;
};

CSoundStream::CSoundStream(const Speaker& speaker)
    : m_line(std::make_shared<Line>())
{
    CSoundThread::Post([line = m_line, open = speaker.OpenOutput](QObject&) { line->output = open(); });
}

CSoundStream::~CSoundStream()
{
    CSoundThread::Post([line = m_line](QObject&) { line->output.reset(); });
}

void CSoundStream::Play(std::vector<std::int16_t> samples, std::uint16_t volume)
{
    if (samples.empty() || m_line->waitingSamples >= MostWaitingSamples)
        return;
    m_line->waitingSamples += samples.size();
    CSoundThread::Post([line = m_line, samples = std::move(samples), volume](QObject&) {
        line->waitingSamples -= samples.size();
        if (line->output) // not when the thread's end has dropped the opening
            line->output->Play(samples, volume);
    });
}

} // namespace media
