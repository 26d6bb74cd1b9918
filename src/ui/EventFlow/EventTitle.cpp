#include "ui/EventFlow/EventTitle.h"

#include <QTextDocument>

CEventTitle::CEventTitle(QWidget* parent)
    : QLabel(parent)
{
    setTextFormat(Qt::PlainText);
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred); // no name widens the page
}

void CEventTitle::ShowItem(const QString& name)
{
    m_name = name;
    m_ending = ' ' + tr("Event Configuration");
    setToolTip(Qt::convertFromPlainText(m_name + m_ending));
    Fit();
}

void CEventTitle::ShowNothing()
{
    m_name.clear();
    m_ending.clear();
    setToolTip({});
    clear();
}

void CEventTitle::resizeEvent(QResizeEvent* event)
{
    QLabel::resizeEvent(event);
    Fit();
}

// A long name takes the room of the words behind it, and only then is cut: in the middle, since names begin with their
// device and differ at their end.
void CEventTitle::Fit()
{
    const int room = contentsRect().width() - std::max(indent(), 0);
    const bool fits = fontMetrics().horizontalAdvance(m_name + m_ending) <= room;
    setText(fits ? m_name + m_ending : fontMetrics().elidedText(m_name, Qt::ElideMiddle, room));
}
