/*
 * Starts the program on construction and turns a bad end into a log line and, for some reasons, a
 * signal. A failed start arrives through errorOccurred and an ended run through finished, so one
 * process signals failure at most once.
 */
#include "platform/media/SpeakerProcess.h"

#include "platform/common/Refuse.h"
#include "platform/media/Modules.h"
#include "platform/rivet/Log.h"

#include <QFileInfo>

namespace media {

static QString Program()
{
    return GetModuleFolder().filePath("speaker");
}

CSpeakerProcess::CSpeakerProcess(const QStringList& arguments)
{
    const auto log = [what = arguments.join(u' ')](const QString& reason) {
        RIVET_LOG(Error, "[Speaker]", "%s: %s", qUtf8Printable(what), qUtf8Printable(reason));
    };
    connect(this, &QProcess::errorOccurred, [this, log](ProcessError error) {
        // A crash raises errorOccurred too, but is left to the finished handler, or it would be
        // reported twice.
        if (error != FailedToStart)
            return;
        log(errorString());
        emit SignalFailed(NoSpeaker);
    });
    connect(this, &QProcess::finished, [this, log](int code, ExitStatus status) {
        const bool isStuck = status == CrashExit;
        if (isStuck)
            log("It was stuck, or has crashed.");
        else if (code != 0)
            log(readAllStandardOutput().trimmed());
        // Other codes, such as SpeakerLost, are logged but not signalled. A crash has no usable
        // code and counts as NoSpeaker.
        if (isStuck || code == NoSpeaker || code == NotPlayable)
            emit SignalFailed(isStuck ? NoSpeaker : SpeakerExit(code));
    });
    setStandardErrorFile(nullDevice());
    start(Program(), arguments);
}

CSpeakerProcess::~CSpeakerProcess()
{
    // A killed process finishes as a crash, which the handler above would report as NoSpeaker if
    // signals still went out.
    blockSignals(true); // this is no failure
    kill();
    waitForFinished();
}

bool CSpeakerProcess::IsInstalled()
{
    if (QFileInfo(Program()).isExecutable())
        return true;
    RIVET_LOG(Error, "[Speaker]", "%s is missing.", qUtf8Printable(Program()));
    sentrel::Refuse(sentrel::ErrorNo::ModuleMissing);
    return false;
}

} // namespace media
