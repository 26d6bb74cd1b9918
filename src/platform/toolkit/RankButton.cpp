/*
 * Draws a row of stars and lets the user set how many are lit. Clicks, arrow keys and callers all
 * go through SetRank, which keeps the rank from 1 to MaxRank and repaints. No signal tells of a
 * change, so the owner reads GetRank when it needs the value.
 */
#include "platform/toolkit/RankButton.h"

#include "platform/toolkit/Skin.h"

#include <QMouseEvent>
#include <QPainter>

namespace SentrelGUIToolkit {

static constexpr int Cell = 24;

static QPolygonF MakeStar()
{
    QPolygonF star;
    // Ten corners, 36 degrees apart and starting straight up, lie in turn 9 and 3.8 pixels from
    // the centre: five tips and five notches.
    for (int corner = 0; corner < 10; ++corner)
        star << QLineF::fromPolar(corner % 2 ? 3.8 : 9, 90 + corner * 36).p2();
    return star.translated(Cell / 2.0, Cell / 2.0 + 1);
}

CRankButton::CRankButton(QWidget* parent)
    : QWidget(parent)
{
    setFocusPolicy(Qt::StrongFocus);
}

void CRankButton::SetRank(int rank)
{
    m_rank = std::clamp(rank, 1, MaxRank);
    update();
}

QSize CRankButton::sizeHint() const
{
    return {MaxRank * Cell, Cell};
}

void CRankButton::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    if (hasFocus()) {
        painter.setPen(GetSkinColour("accent"));
        painter.drawRoundedRect(QRectF(0.5, 0.5, MaxRank * Cell - 1, Cell - 1), 4, 4);
    }
    const QColor lit = GetSkinColour(isEnabled() ? "accent" : "faint");
    for (int star = 0; star < MaxRank; ++star) {
        painter.setPen(star < m_rank ? lit : GetSkinColour("faint"));
        painter.setBrush(star < m_rank ? QBrush(lit) : Qt::NoBrush);
        painter.drawPolygon(MakeStar().translated(star * Cell, 0));
    }
}

void CRankButton::mousePressEvent(QMouseEvent* event)
{
    // A click at x = 30 gives 30 / 24 + 1 = 2 stars. Clicks to the right of the last star do
    // nothing.
    if (event->button() == Qt::LeftButton && event->pos().x() < MaxRank * Cell)
        SetRank(event->pos().x() / Cell + 1);
}

void CRankButton::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Left || event->key() == Qt::Key_Right)
        SetRank(m_rank + (event->key() == Qt::Key_Left ? -1 : 1));
    else
        QWidget::keyPressEvent(event);
}

} // namespace SentrelGUIToolkit
