#include "platform/media/SoundFile.h"

#include "platform/media/Modules.h"
#include "platform/media/SoundThread.h"
#include "platform/rivet/Log.h"

#include <QDeadlineTimer>

#include <map>

namespace media {

void PlaySoundFile(const QString& path)
{
    constexpr std::chrono::seconds Pause(1);
    static std::map<QString, QDeadlineTimer> pauses;
    if (path.isEmpty() || !pauses[path].hasExpired())
        return;
    pauses[path].setRemainingTime(Pause);
    RIVET_LOG(Info, "[Sound]", "Play %s", qUtf8Printable(path));
    CSoundThread::Post([path](QObject& owner) {
        if (const Speaker* speaker = LoadSpeaker())
            speaker->PlayFile(owner, path);
    });
}

} // namespace media
