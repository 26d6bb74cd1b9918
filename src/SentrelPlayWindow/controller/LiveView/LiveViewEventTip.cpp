#include "SentrelPlayWindow/controller/LiveView/LiveViewEventTip.h"

#include "platform/toolkit/Skin.h"

#include <QPainter>
#include <QTextDocument>

CLiveViewEventTip::CLiveViewEventTip(int margin, QWidget* parent)
    : QLabel(parent)
    , m_margin(margin)
{
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    setMinimumHeight(24);
    setTextFormat(Qt::PlainText); // it names cameras
    setAlignment(Qt::AlignCenter);
    setMargin(3);
    hide();
}

void CLiveViewEventTip::SetTipText(const QString& text)
{
    m_text = text;
    if (text.isEmpty())
        return;
    setToolTip(Qt::convertFromPlainText(text, Qt::WhiteSpaceNormal));
    UpdateGeometry();
}

void CLiveViewEventTip::ClearTip()
{
    m_text.clear();
    setToolTip({});
    UpdateGeometry();
}

void CLiveViewEventTip::UpdateGeometry()
{
    setGeometry(parentWidget()->rect().adjusted(m_margin, m_margin, -m_margin, -m_margin));
    setText(wordWrap() ? m_text : fontMetrics().elidedText(m_text, Qt::ElideRight, width() - 2 * margin()));
    if (m_text.isEmpty())
        hide();
}

// The last picture may still stand behind the words. It is dimmed, so that they can be read and it doesn't look live.
void CLiveViewEventTip::paintEvent(QPaintEvent* event)
{
    constexpr float Dimming = 0.6F;
    QColor veil = SentrelGUIToolkit::GetSkinColour("field");
    veil.setAlphaF(Dimming);
    QPainter(this).fillRect(rect(), veil);
    QLabel::paintEvent(event);
}
