#pragma once

#include <QImage>
#include <QRectF>

namespace media {

inline constexpr QRectF WholePicture(0, 0, 1, 1);

// What a window shows of a picture.
struct Cutout {
    QRectF region = WholePicture; // in fractions of the picture
    QSize size; // of the window, in the screen's pixels

    bool operator==(const Cutout&) const = default;
};

// Fills the target with this region of the picture.
void Stretch(const QImage& picture, const QRectF& region, QImage& target);

} // namespace media
