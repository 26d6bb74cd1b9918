#include "ui/AlarmPanel/EventModel.h"

#include "platform/modexa/Client.h"

#include <QDateTime>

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
    if (rowCount() == MaxRows)
        removeRow(MaxRows - 1);
    const QList<QStandardItem*> row{new QStandardItem(QDateTime::currentDateTime().toString(u"yyyy-MM-dd hh:mm:ss")),
        new QStandardItem(text.simplified())};
    row[Description]->setToolTip(text);
    for (QStandardItem* item : row) {
        item->setData(QColor(Qt::red), Qt::ForegroundRole);
        item->setEditable(false);
    }
    insertRow(0, row);
}
