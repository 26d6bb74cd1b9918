/*
 * Lays out plain text with a QTextLayout of its own, for measuring and painting alike, so that the
 * lines break the same way in both. LayOut does the work for a given width; the size functions use
 * its result, and paintEvent draws its lines until the height runs out.
 */
#include "platform/toolkit/WrapLabel.h"

#include <QPainter>
#include <QTextLayout>

#include <cmath>

namespace SentrelGUIToolkit {

CWrapLabel::CWrapLabel(const QString& text, int widestLine, QWidget* parent)
    : QLabel(parent)
    , m_widestLine(widestLine)
{
    setTextFormat(Qt::PlainText);
    setText(text);
    QSizePolicy policy(QSizePolicy::Preferred, QSizePolicy::Preferred);
    policy.setHeightForWidth(true);
    setSizePolicy(policy);
}

QSizeF CWrapLabel::LayOut(QTextLayout& layout, qreal width) const
{
    QString paragraphs = text();
    // One QTextLayout holds one paragraph, so line feeds become separators that break the line
    // within it.
    paragraphs.remove(u'\r').replace(u'\n', QChar::LineSeparator);
    QTextOption option(alignment() & Qt::AlignHorizontal_Mask);
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    layout.setFont(font());
    layout.setText(paragraphs);
    layout.setTextOption(option);
    qreal height = 0;
    qreal widest = 0;
    layout.beginLayout();
    for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
        line.setLineWidth(width);
        line.setPosition({0, height});
        height += std::ceil(line.height());
        widest = std::max(widest, line.naturalTextWidth());
    }
    layout.endLayout();
    return {widest, height};
}

bool CWrapLabel::hasHeightForWidth() const
{
    return true;
}

int CWrapLabel::heightForWidth(int width) const
{
    QTextLayout layout;
    return int(std::ceil(LayOut(layout, width).height()));
}

QSize CWrapLabel::sizeHint() const
{
    QTextLayout layout;
    const QSizeF size = LayOut(layout, m_widestLine);
    // The spare pixel leaves room for rounding, or a line that just fits could break again at the
    // hinted width.
    return {int(std::ceil(size.width())) + 1, int(std::ceil(size.height()))};
}

QSize CWrapLabel::minimumSizeHint() const
{
    return {0, fontMetrics().lineSpacing()};
}

void CWrapLabel::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setPen(palette().color(foregroundRole()));
    QTextLayout layout;
    const QSizeF size = LayOut(layout, width());
    // Text taller than the label starts at the top, so that its beginning stays visible.
    const qreal top = alignment() & Qt::AlignVCenter ? std::max(0.0, std::floor((height() - size.height()) / 2)) : 0;
    for (int i = 0; i < layout.lineCount(); ++i) {
        const QTextLine line = layout.lineAt(i);
        const bool isLast = i + 1 == layout.lineCount();
        // A line is drawn whole if another of its height fits below it. In a height of 50 with
        // lines of 20, the first passes (0 + 40), while the second (20 + 40) gets the dots if more
        // text follows.
        if (isLast || top + line.y() + 2 * line.height() <= height()) {
            line.draw(&painter, {0, top});
            continue;
        }
        const QString rest = layout.text().mid(line.textStart(), line.textLength()).trimmed() + QChar(0x2026);
        const QString shown = fontMetrics().elidedText(rest, Qt::ElideRight, width());
        painter.drawText(QPointF(0, top + line.y() + line.ascent()), shown);
        break;
    }
}

} // namespace SentrelGUIToolkit
