#pragma once

#include "platform/media/SpeakerExit.h"

#include <QProcess>

namespace media {

// One run of the program "speaker", which alone calls the sound system.
class CSpeakerProcess : public QProcess {
    Q_OBJECT

public:
    explicit CSpeakerProcess(const QStringList& arguments);
    ~CSpeakerProcess() override; // silences it

    // False, with the reason as the last error, when the program is missing.
    static bool IsInstalled();

signals:
    // Nothing was heard: there is no speaker, or the file cannot be played. Its receivers leave the process alive.
    void SignalFailed(media::SpeakerExit reason);
};

} // namespace media
