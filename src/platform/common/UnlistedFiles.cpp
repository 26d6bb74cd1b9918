#include "platform/common/UnlistedFiles.h"

#include "platform/rivet/WholeFile.h"
#include "platform/toolkit/Paths.h"

#include <QFile>

namespace sentrel {

static QString KeptPath()
{
    return SentrelGUIToolkit::GetTargetPathFile("Local.files");
}

static QString LastPath()
{
    return SentrelGUIToolkit::GetTargetPathFile("Local.files.last");
}

// A line for each file, the path at its end.
static QByteArray ToText(const std::vector<UnlistedFile>& files)
{
    QByteArray text;
    for (const UnlistedFile& file : files) {
        for (const std::int64_t number : {std::int64_t(file.IsClip), std::int64_t(file.CameraID), file.Time})
            text += QByteArray::number(qint64(number)) + ' ';
        text += file.Path + '\n';
    }
    return text;
}

void KeepUnlistedFiles(const std::vector<UnlistedFile>& files)
{
    if (files.empty())
        QFile::remove(KeptPath());
    else
        Rivet::WriteWholeFile(
            KeptPath(), [text = ToText(files)](QFileDevice& file) { return file.write(text) == text.size(); });
}

std::vector<UnlistedFile> ReadUnlistedFilesOfLastRun()
{
    QFile::rename(KeptPath(), LastPath()); // not over one that is still to be read
    std::vector<UnlistedFile> files;
    for (const QString& line : SentrelGUIToolkit::CFile::ReadAll(LastPath()).split('\n', Qt::SkipEmptyParts)) {
        files.push_back({line.section(' ', 0, 0).toInt() != 0, line.section(' ', 1, 1).toInt(),
            line.section(' ', 2, 2).toLongLong(), line.section(' ', 3).toStdString()});
    }
    return files;
}

void ForgetUnlistedFilesOfLastRun()
{
    QFile::remove(LastPath());
}

} // namespace sentrel
