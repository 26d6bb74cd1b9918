/*
 * Paints title and description itself, then lets CLabel paint over them; either text alone takes
 * the whole area, centred in height.
 */
#include "ui/Widgets/DrawLabel.h"

#include <QPainter>

namespace {

constexpr int Inset = 2;
constexpr int Gap = 20;

QFont MakeFont(const QWidget& widget, int pixels)
{
    QFont font = widget.font();
    font.setPixelSize(pixels);
    font.setBold(true);
    return font;
}

} // namespace

CDrawLabel::CDrawLabel(QWidget* parent)
    : CLabel(parent)
    , m_titleColor(palette().color(QPalette::WindowText))
{
}

void CDrawLabel::SetTitle(const QString& title)
{
    m_title = title;
    update();
}

void CDrawLabel::SetDescription(const QString& description)
{
    m_description = description;
    update();
}

void CDrawLabel::paintEvent(QPaintEvent* event)
{
    {
        const QRect area = contentsRect().adjusted(Inset, Inset, -Inset, -Inset);
        // Title and description share the height as 3 to 4: of 90 the gap takes 20, the title 30
        // and the description 40.
        const int titleHeight = (area.height() - Gap) * 3 / 7;
        const bool both = !m_title.isEmpty() && !m_description.isEmpty();
        const QRect top(area.topLeft(), QSize(area.width(), titleHeight));
        // bottomLeft() is the last row inside top, hence the 1.
        const QRect bottom(top.bottomLeft() + QPoint(0, 1 + Gap), area.bottomRight());

        // The block ends this painter before CLabel::paintEvent starts, as only one painter at a
        // time may be active on a widget.
        QPainter painter(this);
        painter.setFont(MakeFont(*this, 25));
        painter.setPen(m_titleColor);
        painter.drawText(both ? top : area, Qt::TextWordWrap | (both ? Qt::AlignBottom : Qt::AlignVCenter), m_title);
        painter.setFont(MakeFont(*this, 20));
        painter.setPen(palette().color(QPalette::PlaceholderText));
        painter.drawText(
            both ? bottom : area, Qt::TextWordWrap | (both ? Qt::AlignTop : Qt::AlignVCenter), m_description);
    }
    CLabel::paintEvent(event);
}
