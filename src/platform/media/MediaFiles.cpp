/*
 * Makes the paths of clips and snapshots, reads camera names and times back out of them, and
 * writes or removes the files. A name is the cleaned and shortened camera name, an underscore and
 * the time of naming; recorded times go between the two. The functions that read names count on
 * this order of parts. An empty folder gives an empty path, which MakeFolderFor refuses.
 */
#include "platform/media/MediaFiles.h"

#include "platform/common/Refuse.h"
#include "platform/media/Library.h"
#include "platform/rivet/TimeUtil.h"
#include "platform/rivet/WholeFile.h"

#include <QDateTime>
#include <QDir>

namespace media {

QString ClipFolder()
{
    return GetOptions() ? QString::fromStdString(GetOptions()->GetVideoSavedPath()) : QString();
}

// Leaves out the letters that some file system refuses. UTF-8.
static QByteArray WithoutRefusedLetters(const std::string& cameraName)
{
    const QStringView refused = u"/\\:*?\"<>|";
    QString name;
    for (const char32_t code : QString::fromStdString(cameraName).toUcs4()) {
        const QString letter = QString::fromUcs4(&code, 1);
        // "a:b" becomes "a-b", and ".cam" becomes "-cam", as a leading dot would hide the file;
        // later dots stay.
        const bool isTaken = QChar::isPrint(code) && !refused.contains(letter) && !(name.isEmpty() && code == '.');
        name += isTaken ? letter : "-";
    }
    return name.toUtf8();
}

static qsizetype BeginOfLetter(const QByteArray& utf8, qsizetype place)
{
    // Bytes of the form 10xxxxxx continue a UTF-8 letter. If a letter has the bytes 23 and 24, a
    // cut at 24 moves back to 23, so no half letter is kept.
    while (place < utf8.size() && (utf8[place] & 0xC0) == 0x80)
        --place;
    return place;
}

// Earlier releases kept only this beginning of a camera's name.
static QByteArray BeginOfName(const QByteArray& name)
{
    constexpr qsizetype MostBytes = 24;
    return name.first(BeginOfLetter(name, std::min(MostBytes, name.size())));
}

// Leaves out the middle of a long name: the names of one recorder's cameras often begin alike, and other names end
// alike. The limit keeps the whole path short enough for the player.
static QString FileNamePart(const std::string& cameraName)
{
    constexpr qsizetype MostBytes = 64, BytesOfEnd = 34;
    const QByteArray name = WithoutRefusedLetters(cameraName);
    if (name.size() <= MostBytes)
        return name;
    // Of 100 plain letters this keeps 24, three dots and the last 34, together 61. Moving the
    // second cut back to a whole letter adds at most 3 bytes: 24 + 3 + 37 is just MostBytes.
    return BeginOfName(name) + "..." + name.sliced(BeginOfLetter(name, name.size() - BytesOfEnd));
}

static qint64 UnusedMillisecond()
{
    static std::mutex mutex;
    static qint64 last = 0;
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    const std::scoped_lock lock(mutex);
    // Two calls in one millisecond get values that differ by 1, so the last value may run a little
    // ahead of the clock. Only when it is more than a second ahead is the clock followed back.
    const bool clockWasSetBack = last - now > 1000;
    return last = clockWasSetBack ? now : std::max(now, last + 1);
}

QString NameFile(const QString& folder, const std::string& cameraName, const QString& extension)
{
    const QString time = QDateTime::fromMSecsSinceEpoch(UnusedMillisecond()).toString("yyyyMMddhhmmsszzz");
    return folder.isEmpty() ? QString()
                            : QDir(folder).absoluteFilePath(FileNamePart(cameraName) + '_' + time + extension);
}

QString InsertTimes(QString path, const std::vector<std::int64_t>& times)
{
    // Each time goes before the last underscore, so the times keep their order and the time of
    // naming stays last.
    for (const std::int64_t time : times)
        path.insert(path.lastIndexOf('_'), '_' + QString::fromStdString(Rivet::TimeUtil::TimeT2StrShortDatetime(time)));
    return path;
}

QString GetCaptureTime(const QString& path, std::int64_t saved)
{
    // The last part but one is the recorded time, if there is one. In "Gate 1_20260131220005123"
    // it is "Gate 1", which is no date, so the time of saving is used.
    const QString inName = QFileInfo(path).completeBaseName().section('_', -2, -2);
    const QDateTime recorded = QDateTime::fromString(inName, "yyyyMMddhhmmss");
    return recorded.isValid() ? recorded.toString("yyyy-MM-dd hh:mm:ss")
                              : QString::fromStdString(Rivet::TimeUtil::TimeT2StrDatetime(saved));
}

bool MakeFolderFor(const QString& path)
{
    return (!path.isEmpty() && QFileInfo(path).dir().mkpath(".") && !QFile::exists(path))
        || sentrel::Refuse(sentrel::ErrorNo::FileNotWritten);
}

bool IsNamedAfter(const std::string& path, const std::string& cameraName)
{
    const QString name = QFileInfo(QString::fromStdString(path)).fileName();
    // The underscore keeps "Gate 1" from matching the files of "Gate 10". The second test finds
    // files with the shorter names of earlier releases.
    return name.startsWith(FileNamePart(cameraName) + '_')
        || name.startsWith(BeginOfName(WithoutRefusedLetters(cameraName)) + '_');
}

int GetKilobytes(const std::string& path)
{
    // Rounds up: 1 byte gives 1 and 1025 bytes give 2, while a missing file gives 0.
    return int((QFileInfo(QString::fromStdString(path)).size() + 1023) / 1024);
}

bool RemoveEmptyClip(const std::string& path)
{
    constexpr qint64 LargestHead = 64 * 1024;
    QFile file(QString::fromStdString(path));
    // An .mp4 file keeps its pictures and sound in a box marked "mdat". A file above LargestHead
    // is kept unread, and one that cannot be opened is kept too.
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
