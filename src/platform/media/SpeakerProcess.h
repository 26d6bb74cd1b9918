#pragma once

#include <QProcess>

namespace media {

// One run of the program "speaker", which alone calls the sound system. On a computer without a speaker nothing is
// heard, and only the log says why.
class CSpeakerProcess : public QProcess {
public:
    explicit CSpeakerProcess(const QStringList& arguments);
    ~CSpeakerProcess() override; // silences it

    // False, with the reason as the last error, when the program is missing.
    static bool IsInstalled();
};

} // namespace media
