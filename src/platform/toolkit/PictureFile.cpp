/*
 * Reads a file's bytes and decodes them into an image, in two separate steps.
 */
#include "platform/toolkit/PictureFile.h"

#include <QBuffer>
#include <QFileInfo>
#include <QImageReader>

namespace SentrelGUIToolkit {

QByteArray ReadPlainFile(const QString& path)
{
    QFile file(path);
    return QFileInfo(path).isFile() && file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

QImage DecodePicture(const QByteArray& file, const QSize& size)
{
    QBuffer buffer;
    buffer.setData(file);
    QImageReader reader(&buffer);
    reader.setAutoTransform(true);
    // Set before reading, so that the image comes out fitted: 4000 x 3000 into 100 x 100 gives 100
    // x 75.
    if (const QSize full = reader.size(); full.isValid() && !size.isEmpty())
        reader.setScaledSize(full.scaled(size, Qt::KeepAspectRatio));
    return reader.read();
}

} // namespace SentrelGUIToolkit
