#pragma once

#include <QImage>
#include <QString>

#include <string>

// Names and folders of clips and snapshots. A failure leaves "The file cannot be written." as the last error.
namespace media {

enum class PictureFormat { Jpeg = 0, Bmp = 1 };

// From the options; empty without them. GUI thread.
QString ClipFolder();

// "<folder>/Gate 1_20260131220005123<extension>", never the same twice. Makes the folder; empty when that fails.
QString MakeFilePath(const QString& folder, const std::string& cameraName, const QString& extension);

// The file was made for a camera that had this name then.
bool IsNamedAfter(const std::string& path, const std::string& cameraName);

int GetKilobytes(const std::string& path);
// False when the clip holds a picture, or may hold one: it may be damaged, or unreadable for a moment.
bool RemoveEmptyClip(const std::string& path);

// The file is whole or not there.
bool SavePicture(const QImage& picture, const QString& path, PictureFormat format);
// Into the folder and in the format of the options. The path, empty on failure. GUI thread.
std::string SaveSnapshot(const QImage& picture, const std::string& cameraName);

} // namespace media
