#include "SentrelPlayWindow/controller/LiveView/LiveViewEventTip.h"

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
