#include "platform/media/MediaFiles.h"

#include "platform/common/Refuse.h"
#include "platform/media/Library.h"
#include "platform/rivet/WholeFile.h"

#include <QDateTime>
#include <QDir>

namespace media {

QString ClipFolder()
{
    return GetOptions() ? QString::fromStdString(GetOptions()->GetVideoSavedPath()) : QString();
}

// What every file system takes. The limit keeps whole paths short enough for the player and the index.
static QString FileNamePart(const std::string& cameraName)
{
    constexpr qsizetype MostBytes = 24;
    const QStringView refused = u"/\\:*?\"<>|";
    QString part;
    for (const char32_t code : QString::fromStdString(cameraName).toUcs4()) {
        QString letter = QString::fromUcs4(&code, 1);
        if (!QChar::isPrint(code) || refused.contains(letter) || (part.isEmpty() && code == '.'))
            letter = "-";
        if ((part + letter).toUtf8().size() > MostBytes)
            break;
        part += letter;
    }
    return part;
}

static qint64 UnusedMillisecond()
{
    static std::mutex mutex;
    static qint64 last = 0;
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    const std::scoped_lock lock(mutex);
    const bool clockWasSetBack = last - now > 1000;
    return last = clockWasSetBack ? now : std::max(now, last + 1);
}

QString NameFile(const QString& folder, const std::string& cameraName, const QString& extension)
{
    const QString time = QDateTime::fromMSecsSinceEpoch(UnusedMillisecond()).toString("yyyyMMddhhmmsszzz");
    return folder.isEmpty() ? QString()
                            : QDir(folder).absoluteFilePath(FileNamePart(cameraName) + '_' + time + extension);
}

bool MakeFolderFor(const QString& path)
{
    return (!path.isEmpty() && QFileInfo(path).dir().mkpath(".") && !QFile::exists(path))
        || sentrel::Refuse(sentrel::ErrorNo::FileNotWritten);
}

bool IsNamedAfter(const std::string& path, const std::string& cameraName)
{
    return QFileInfo(QString::fromStdString(path)).fileName().startsWith(FileNamePart(cameraName) + '_');
}

int GetKilobytes(const std::string& path)
{
    return int((QFileInfo(QString::fromStdString(path)).size() + 1023) / 1024);
}

bool RemoveEmptyClip(const std::string& path)
{
    constexpr qint64 LargestHead = 64 * 1024;
    QFile file(QString::fromStdString(path));
    return file.open(QIODevice::ReadOnly) && file.size() <= LargestHead && !file.readAll().contains("mdat")
        && file.remove();
}

bool SavePicture(const QImage& picture, const QString& path, PictureFormat format)
{
    constexpr int JpegQuality = 90;
    if (picture.isNull())
        return sentrel::Refuse(sentrel::ErrorNo::NoPicture);
    return Rivet::WriteWholeFile(path, [&](QIODevice& file) {
        return picture.save(&file, format == PictureFormat::Bmp ? "BMP" : "JPEG", JpegQuality);
    });
}

std::pair<QString, PictureFormat> NameSnapshot(const std::string& cameraName)
{
    const sentrel::ISystemConfig* options = GetOptions();
    const bool bmp = options && options->GetSnapshotPicType() == int(PictureFormat::Bmp);
    const QString folder = options ? QString::fromStdString(options->GetPictureSavedPath()) : QString();
    return {NameFile(folder, cameraName, bmp ? ".bmp" : ".jpg"), bmp ? PictureFormat::Bmp : PictureFormat::Jpeg};
}

} // namespace media
