#include "platform/speaker/SoundOutput.h"

#include <QAudioDevice>
#include <QFileInfo>
#include <QMediaDevices>
#include <QSoundEffect>

static std::unique_ptr<media::ISoundOutput> OpenOutput()
{
    return std::make_unique<media::CSoundOutput>();
}

// The owner's children are named by their files.
static void PlayFile(QObject& owner, const QString& path)
{
    auto* sound = owner.findChild<QSoundEffect*>(path, Qt::FindDirectChildrenOnly);
    if (sound && sound->isPlaying())
        return;
    delete sound; // the file or the sound device may have changed since
    if (!QFileInfo(path).isFile() || QMediaDevices::defaultAudioOutput().isNull())
        return;
    sound = new QSoundEffect(&owner);
    sound->setObjectName(path);
    sound->setSource(QUrl::fromLocalFile(path));
    sound->play();
}

extern "C" const media::Speaker* GetOffer()
{
    static constexpr media::Speaker speaker{OpenOutput, PlayFile};
    return &speaker;
}
