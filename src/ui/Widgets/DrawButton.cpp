/*
 * Lets the style draw an empty push button, then paints picture and text on it, centred as one
 * block.
 */
#include "ui/Widgets/DrawButton.h"

#include <QStyleOptionButton>
#include <QStylePainter>

CDrawButton::CDrawButton(QWidget* parent)
    : QPushButton(parent)
{
}

void CDrawButton::SetDrawPixmap(const QPixmap& pixmap)
{
    m_pixmap = pixmap;
    update();
}

void CDrawButton::SetDrawText(const QString& text)
{
    m_text = text;
    update();
}

void CDrawButton::paintEvent(QPaintEvent*)
{
    QStylePainter painter(this);
    QStyleOptionButton option;
    initStyleOption(&option);
    option.text.clear();
    painter.drawControl(QStyle::CE_PushButton, option);

    constexpr int Gap = 6;
    // In a height of 100, a 48 high icon and a 16 high font leave 30, so the picture starts at 15
    // and the text at 68.
    const int top = (height() - iconSize().height() - Gap - fontMetrics().height()) / 2;
    const QRect picture(0, top, width(), iconSize().height());
    QIcon(m_pixmap).paint(&painter, picture, Qt::AlignCenter, isEnabled() ? QIcon::Normal : QIcon::Disabled);
    painter.drawItemText(rect().adjusted(0, picture.bottom() + Gap, 0, 0), Qt::AlignHCenter | Qt::AlignTop, palette(),
        isEnabled(), m_text, QPalette::ButtonText);
}
