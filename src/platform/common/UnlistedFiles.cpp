#include "platform/common/UnlistedFiles.h"

#include "platform/rivet/WholeFile.h"
#include "platform/toolkit/Paths.h"

#include <QFile>

namespace sentrel {

static QString KeptPath()
{
    return SentrelGUIToolkit::GetTargetPathFile("Local.files");
}

static QString FormerPath()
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

std::vector<UnlistedFile> ReadUnlistedFilesOfFormerRuns()
{
    // The last run may have found the database held as well, and then left what it had taken over.
    const QString text =
        SentrelGUIToolkit::CFile::ReadAll(FormerPath()) + SentrelGUIToolkit::CFile::ReadAll(KeptPath());
    const auto write = [bytes = text.toUtf8()](QFileDevice& file) { return file.write(bytes) == bytes.size(); };
    if (QFile::exists(KeptPath()) && Rivet::WriteWholeFile(FormerPath(), write))
        QFile::remove(KeptPath());

    std::vector<UnlistedFile> files;
    for (const QString& line : text.split('\n', Qt::SkipEmptyParts)) {
        files.push_back({line.section(' ', 0, 0).toInt() != 0, line.section(' ', 1, 1).toInt(),
            line.section(' ', 2, 2).toLongLong(), line.section(' ', 3).toStdString()});
    }
    return files;
}

void ForgetUnlistedFilesOfFormerRuns()
{
    QFile::remove(FormerPath());
}

} // namespace sentrel
