#include "platform/media/SoundFile.h"

#include "platform/media/Modules.h"
#include "platform/rivet/Log.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QThread>

#include <map>
#include <memory>

namespace media {

namespace {

constexpr std::chrono::seconds Pause(1);

// The sound system takes its time to answer, and so may the file's disk: both are asked on a thread of their own.
class CSoundThread {
public:
    CSoundThread()
        : m_sounds(new QObject)
    {
        m_sounds->moveToThread(&m_thread);
        QObject::connect(&m_thread, &QThread::finished, m_sounds, &QObject::deleteLater);
        m_thread.start();
    }

    ~CSoundThread()
    {
        m_thread.quit();
        m_thread.wait();
    }

    void Play(const QString& path)
    {
        QDeadlineTimer& pause = m_pauses[path];
        if (!pause.hasExpired())
            return;
        pause.setRemainingTime(Pause);
        RIVET_LOG(Info, "[Sound]", "Play %s", qUtf8Printable(path));
        QMetaObject::invokeMethod(m_sounds, [sounds = m_sounds, path] { Start(*sounds, path); });
    }

private:
    static void Start(QObject& sounds, const QString& path)
    {
        if (const Speaker* speaker = LoadSpeaker())
            speaker->PlayFile(sounds, path);
    }

    QThread m_thread;
    QObject* const m_sounds; // lives on the thread
    std::map<QString, QDeadlineTimer> m_pauses;
};

std::unique_ptr<CSoundThread> soundThread;

} // namespace

void PlaySoundFile(const QString& path)
{
    if (path.isEmpty())
        return;
    if (!soundThread) {
        soundThread = std::make_unique<CSoundThread>();
        qAddPostRoutine([] { soundThread.reset(); });
    }
    soundThread->Play(path);
}

} // namespace media
