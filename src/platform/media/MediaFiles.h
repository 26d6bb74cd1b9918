#pragma once

#include <QImage>
#include <QString>

#include <functional>
#include <string>
#include <vector>

// Names and folders of clips and snapshots. A failure leaves "The file cannot be written." as the last error.
namespace media {

enum class PictureFormat { Jpeg = 0, Bmp = 1 };

// From the options; empty without them. GUI thread.
QString ClipFolder();

// "<folder>/Gate 1_20260131220005123<extension>", never the same twice. Asks no disk; empty without a folder.
QString NameFile(const QString& folder, const std::string& cameraName, const QString& extension);
// Puts recorded times, in seconds, into a file's name: "Gate 1_20260131215900_20260131220005123.jpg".
QString InsertTimes(QString path, const std::vector<std::int64_t>& times);
// What a printed sheet or a mail says of a snapshot: the recorded time in its name, or else when it was saved.
QString GetCaptureTime(const QString& path, std::int64_t saved);
// False also when the file exists already.
bool MakeFolderFor(const QString& path);

// Whether the file was made for a camera that had this name at that time.
bool IsNamedAfter(const std::string& path, const std::string& cameraName);

int GetKilobytes(const std::string& path);
// False when the clip holds a picture, or may hold one: it may be damaged, or unreadable for a moment.
bool RemoveEmptyClip(const std::string& path);

// The file is whole or not there.
bool SavePicture(const QImage& picture, const QString& path, PictureFormat format);
// Names a snapshot in the folder and the format that the options have. Asks no disk. GUI thread.
std::pair<QString, PictureFormat> NameSnapshot(const std::string& cameraName);

// Has a file saved by calling "save", on any thread, and lists it. The caller may be deleted before it returns.
using KeepFile = std::function<bool(const std::string& path, const std::function<bool()>& save)>;

} // namespace media
