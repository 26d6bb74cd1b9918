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
    connect(this, &QProcess::errorOccurred, [this](ProcessError error) {
        if (error == FailedToStart)
            RIVET_LOG(Error, "[Sound]", "%s: %s", qUtf8Printable(program()), qUtf8Printable(errorString()));
    });
    setStandardOutputFile(nullDevice());
    setStandardErrorFile(nullDevice());
    start(Program(), arguments);
}

CSpeakerProcess::~CSpeakerProcess()
{
    kill();
    waitForFinished();
}

bool CSpeakerProcess::IsInstalled()
{
    if (QFileInfo(Program()).isExecutable())
        return true;
    RIVET_LOG(Error, "[Sound]", "%s is missing.", qUtf8Printable(Program()));
    sentrel::Refuse(sentrel::ErrorNo::ModuleMissing);
    return false;
}

} // namespace media
