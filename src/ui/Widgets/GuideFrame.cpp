/*
 * Paints the picture centred, as large as fits with its proportions kept.
 */
#include "ui/Widgets/GuideFrame.h"

#include <QPainter>

void CGuideFrame::SetPicture(const QString& path)
{
    m_path = path;
    update();
}

void CGuideFrame::paintEvent(QPaintEvent* event)
{
    QFrame::paintEvent(event);
    if (m_path.isEmpty())
        return;
    QPainter painter(this);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    const QPixmap picture(m_path);
    // A 400 x 300 picture in an 800 x 400 frame becomes 533 x 400.
    QRect place({}, picture.size().scaled(size(), Qt::KeepAspectRatio));
    place.moveCenter(rect().center());
    painter.drawPixmap(place, picture);
}
