/*
 * Turns each notice that arrives through SignalShowEventInfo into a red row with its time, placed
 * on top, and drops the oldest row once the list is full.
 */
#include "ui/AlarmPanel/EventModel.h"

#include "platform/modexa/Client.h"

#include <QDateTime>

// The names of a long list stand side by side under its headline: else the tip would be higher than the screen.
static QString TipOf(const QString& text)
{
    constexpr qsizetype MostLines = 30;
    QStringList names = text.split(u'\n', Qt::SkipEmptyParts);
    if (names.size() <= MostLines)
        return text;
    QStringList lines{names.takeFirst()};
    // Rounded up: 65 names under a headline give 3 in a line, so 22 lines instead of 65.
    const qsizetype namesInLine = (names.size() + MostLines - 1) / MostLines;
    for (qsizetype first = 0; first < names.size(); first += namesInLine)
        lines << names.mid(first, namesInLine).join(u", ");
    return lines.join(u'\n');
}

CEventModel::CEventModel(QObject* parent)
    : QStandardItemModel(parent)
{
    setHorizontalHeaderLabels({tr("Time"), tr("Description")});
    for (const int column : {Time, Description})
        horizontalHeaderItem(column)->setTextAlignment(Qt::AlignLeft | Qt::AlignVCenter);
    connect(&Modexa::Notices(), &Modexa::CInformationMgr::SignalShowEventInfo, this, &CEventModel::OnAddEvent);
}

void CEventModel::OnAddEvent(const QString& text)
{
    // New rows go in at 0, so the last row is the oldest. It goes first, and the list never
    // exceeds MaxRows.
    if (rowCount() == MaxRows)
        removeRow(MaxRows - 1);
    // simplified() makes line breaks into spaces, so the row stays one line high.
    const QList<QStandardItem*> row{new QStandardItem(QDateTime::currentDateTime().toString(u"yyyy-MM-dd hh:mm:ss")),
        new QStandardItem(text.simplified())};
    row[Description]->setToolTip(TipOf(text));
    for (QStandardItem* item : row) {
        item->setData(QColor(Qt::red), Qt::ForegroundRole);
        item->setEditable(false);
    }
    insertRow(0, row);
}
