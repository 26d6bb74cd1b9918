#include "platform/media/Cutout.h"

#include <QPainter>

namespace media {

// QImage::scaled and libswscale take three times as long as the painter.
void Stretch(const QImage& picture, const QRectF& region, QImage& target)
{
    // Qt spreads anything higher over its thread pool, which costs more than the work itself.
    constexpr int StripHeight = 64;
    const QRectF source(region.x() * picture.width(), region.y() * picture.height(), region.width() * picture.width(),
        region.height() * picture.height());
    QPainter painter(&target);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    for (int top = 0; top < target.height(); top += StripHeight) {
        painter.setClipRect(0, top, target.width(), StripHeight);
        painter.drawImage(QRectF(target.rect()), picture, source);
    }
}

} // namespace media
