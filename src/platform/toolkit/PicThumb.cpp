/*
 * Holds one picture of a list and draws it in whatever state it is. Paint calls Load when nothing
 * has been asked for yet; the reader's answer fills m_picture and updates the list, and the next
 * Paint shows it. Unload goes back to the start, so the next drawing reads the file again.
 */
#include "platform/toolkit/PicThumb.h"

#include "platform/toolkit/Singleton.h"
#include "platform/toolkit/ThumbReaders.h"

#include <QFileInfo>
#include <QPainter>
#include <QWidget>

#include <cmath>

namespace SentrelGUIToolkit {

CPicThumb::CPicThumb(QWidget* list, const QString& path, unsigned int number)
    : m_list(list)
    , m_path(path)
    , m_number(number)
{
}

void CPicThumb::SetPic(const QString& path, unsigned int number)
{
    m_number = number;
    // The same path with the same time keeps its pixmap; a file written since then is read again.
    if (path != m_path || QFileInfo(path).lastModified() != m_fileTime)
        Unload();
    m_path = path;
    m_list->update();
}

void CPicThumb::SetWaitCount(int count)
{
    m_waitCount = count;
    m_list->update();
}

void CPicThumb::SetSelected(bool selected)
{
    m_selected = selected;
    m_list->update();
}

void CPicThumb::Unload()
{
    m_picture.reset();
    m_isUnreadable = false;
}

void CPicThumb::Load(const QSize& size, qreal ratio)
{
    // Set before the reading is asked for, so that further drawing does not ask again. After an
    // unreadable file it stays empty, which prevents another try until Unload.
    m_picture = std::make_shared<QPixmap>();
    // The picture is there only as long as its thumb and the list are.
    const auto show = [this, wanted = std::weak_ptr(m_picture), ratio](const QImage& image, const QDateTime& fileTime) {
        // Fails when Unload or the destructor came first; the late answer is then dropped without
        // touching this object.
        if (const auto picture = wanted.lock()) {
            m_fileTime = fileTime;
            *picture = QPixmap::fromImage(image);
            picture->setDevicePixelRatio(ratio);
            m_isUnreadable = image.isNull();
            m_list->update();
        }
    };
    // Asks in device pixels: 100 x 80 at a ratio of 1.5 is read as 150 x 120, and the ratio set on
    // the pixmap brings it back to 100 x 80.
    CUiSingleton<CThumbReaders>::Instance()->Read(m_path, size * ratio, show);
}

void CPicThumb::Paint(QPainter& painter, const QRect& rect)
{
    const QPalette& palette = m_list->palette();
    const QRect inside = rect.adjusted(3, 3, -3, -3);
    if (!m_picture && !m_path.isEmpty())
        Load(inside.size(), m_list->devicePixelRatioF());

    painter.setPen(QPen(palette.color(m_selected ? QPalette::Link : QPalette::Midlight), m_selected ? 2 : 1));
    painter.setBrush(palette.color(m_selected ? QPalette::Highlight : QPalette::Base));
    painter.drawRoundedRect(QRectF(rect).adjusted(1, 1, -1, -1), 3, 3);
    // Waiting hides the picture. While the file is still being read, no branch applies and only
    // the frame is seen.
    if (m_waitCount != 0) {
        PaintWaiting(painter, inside);
    } else if (m_picture && !m_picture->isNull()) {
        QRect place(QPoint(), m_picture->deviceIndependentSize().toSize());
        place.moveCenter(inside.center());
        painter.drawPixmap(place, *m_picture);
    } else if (m_isUnreadable) {
        painter.setPen(palette.color(QPalette::Text));
        painter.drawText(inside, Qt::AlignCenter | Qt::TextWrapAnywhere, QFileInfo(m_path).completeBaseName());
    }
}

// A ring of dots; the bright one goes round as the count rises.
void CPicThumb::PaintWaiting(QPainter& painter, const QRect& rect) const
{
    constexpr int Dots = 8;
    const qreal radius = std::min(rect.width(), rect.height()) / 6.0;
    painter.setPen(Qt::NoPen);
    for (int dot = 0; dot < Dots; ++dot) {
        // Angle 0 points up and y grows downwards, so the dots run clockwise: a count of 9 lights
        // dot 1, an eighth of a turn from the top.
        const qreal angle = 2 * M_PI * dot / Dots;
        const bool bright = dot == m_waitCount % Dots;
        painter.setBrush(m_list->palette().color(bright ? QPalette::Link : QPalette::Midlight));
        painter.drawEllipse(QRectF(rect).center() + QPointF(radius * std::sin(angle), -radius * std::cos(angle)), 2, 2);
    }
}

} // namespace SentrelGUIToolkit
