#include "ui/LocalPlayer/TransparentLabel.h"

#include <QBitmap>
#include <QPainter>

static constexpr int TextLeft = 35;
static constexpr QColor TextColour(88, 166, 220);

CTransparentLabel::CTransparentLabel(QWidget* parent)
    : QLabel(parent, Qt::Dialog | Qt::FramelessWindowHint)
{
    setAttribute(Qt::WA_ShowWithoutActivating);
    setTextFormat(Qt::PlainText);
    setContentsMargins(TextLeft, 0, 0, 0);
}

void CTransparentLabel::SetCaption(const QString& caption)
{
    setText(caption);
    adjustSize();
    UpdateMask();
}

void CTransparentLabel::Draw(QPaintDevice& device, const QColor& colour) const
{
    QPainter painter(&device);
    painter.setFont(font());
    painter.setPen(colour);
    painter.drawText(contentsRect(), int(alignment()), text());
    painter.drawPixmap(0, 0, QPixmap(":/images/MainView/Preview/Switchcamera.png"));
}

void CTransparentLabel::UpdateMask()
{
    QImage shape(size(), QImage::Format_ARGB32_Premultiplied);
    shape.fill(Qt::transparent);
    Draw(shape, Qt::black);
    setMask(QBitmap::fromImage(shape.createAlphaMask()));
}

void CTransparentLabel::paintEvent(QPaintEvent*)
{
    Draw(*this, TextColour);
}

void CTransparentLabel::resizeEvent(QResizeEvent*)
{
    UpdateMask();
}
