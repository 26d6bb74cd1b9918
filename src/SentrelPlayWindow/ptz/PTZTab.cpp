#include "SentrelPlayWindow/ptz/PTZTab.h"

#include <QDialog>
#include <QScreen>

CPTZTab::CPTZTab(CPTZCommandHelper& commands, QWidget& panel)
    : QWidget(&panel)
    , m_commands(commands)
    , m_panel(panel)
{
}

void CPTZTab::MoveBesidePanel(QDialog& dialog) const
{
    constexpr int Gap = 2;
    const QPoint corner = m_panel.mapToGlobal(QPoint());
    const int right = corner.x() + m_panel.width() + Gap;
    const bool fitsRight = right + dialog.width() <= m_panel.screen()->availableGeometry().right() + 1;
    dialog.move(fitsRight ? right : corner.x() - Gap - dialog.width(), corner.y());
}

QList<int> CPTZTab::NumbersOf(const CapabilitySet::MinMaxElement& range)
{
    constexpr unsigned Highest = 255; // the numbers travel in one byte
    QList<int> numbers;
    for (unsigned number = range.min; number <= std::min(range.max, Highest); ++number)
        numbers << int(number);
    return numbers;
}
