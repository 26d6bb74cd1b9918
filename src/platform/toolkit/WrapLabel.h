#pragma once

#include <QLabel>

class QTextLayout;

namespace SentrelGUIToolkit {

// Plain text of any length: it breaks between words, and within a word that is longer than the line.
// What doesn't fit into the label's height ends with three dots.
class CWrapLabel : public QLabel {
public:
    // At most so wide; shorter texts make a narrower label.
    CWrapLabel(const QString& text, int widestLine, QWidget* parent);

    bool hasHeightForWidth() const override;
    int heightForWidth(int width) const override;
    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QSizeF LayOut(QTextLayout& layout, qreal width) const;

    int m_widestLine;
};

} // namespace SentrelGUIToolkit
