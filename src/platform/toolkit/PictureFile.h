#pragma once

#include <QImage>

namespace SentrelGUIToolkit {

// Of plain files only, empty for all else: a pipe would never end.
QByteArray ReadPlainFile(const QString& path);
// Turned as the camera was held, and fitted into the size when there is one. Null when it is no picture.
QImage DecodePicture(const QByteArray& file, const QSize& size = {});

} // namespace SentrelGUIToolkit
