/*
 * Keeps one entry for each path, with a pause and the speaker process started last, and starts a
 * new process only when the pause is over and that process has ended. The outcome comes back later
 * through the process's signals.
 */
#include "platform/media/SoundFile.h"

#include "platform/media/SpeakerProcess.h"
#include "platform/rivet/Log.h"

#include <QCoreApplication>
#include <QDeadlineTimer>

#include <map>
#include <optional>

namespace media {

namespace {

constexpr std::chrono::seconds Pause(1);

struct Sound {
    QDeadlineTimer pause;
    std::optional<CSpeakerProcess> speaker;
};

std::map<QString, Sound> sounds; // by their files

} // namespace

void PlaySoundFile(const QString& path)
{
    PlaySoundFile(path, nullptr, {});
}

void PlaySoundFile(const QString& path, QObject* listener, const std::function<void(SpeakerExit)>& failed,
    const std::function<void()>& heard)
{
    if (path.isEmpty())
        return;
    // Entries stay until the application ends, so the map is empty just before the first sound,
    // and its clearing is registered then.
    if (sounds.empty())
        qAddPostRoutine([] { sounds.clear(); });
    Sound& sound = sounds[path];
    if (!sound.pause.hasExpired())
        return;
    // The pause starts anew even while the file is playing: asked for again at 2.5 s of a 3 s
    // file, it is refused until 3.5 s.
    sound.pause.setRemainingTime(Pause);
    RIVET_LOG(Info, "[Sound]", "Play %s", qUtf8Printable(path));
    if (sound.speaker && sound.speaker->state() != QProcess::NotRunning)
        return;
    sound.speaker.emplace(QStringList{"file", path});
    if (listener)
        QObject::connect(&*sound.speaker, &CSpeakerProcess::SignalFailed, listener, failed);
    if (heard) {
        QObject::connect(
            &*sound.speaker, &QProcess::finished, listener, [heard](int code, QProcess::ExitStatus status) {
                if (status == QProcess::NormalExit && code == EXIT_SUCCESS)
                    heard();
            });
    }
}

} // namespace media
