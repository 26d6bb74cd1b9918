/*
 * Makes the cells of a read-only table and hands an existing row back in the same form, so that a
 * derived model can fill new and old rows with the same code. The headers given to the constructor
 * set the number of columns.
 */
#include "ui/Servers/ServerTableModel.h"

#include "api/ItemRole.h"
#include "platform/toolkit/Text.h"

CServerTableModel::CServerTableModel(const QStringList& headers, QObject* parent)
    : QStandardItemModel(parent)
{
    setHorizontalHeaderLabels(headers);
    for (int column = 0; column < headers.size(); ++column)
        horizontalHeaderItem(column)->setTextAlignment(Qt::AlignLeft | Qt::AlignVCenter);
}

CServerTableModel::Row CServerTableModel::MakeRow() const
{
    Row cells;
    for (int column = 0; column < columnCount(); ++column) {
        // No model owns these items until the caller appends the row.
        cells.append(new QStandardItem);
        cells.last()->setEditable(false);
    }
    return cells;
}

CServerTableModel::Row CServerTableModel::GetRow(int row) const
{
    Row cells;
    for (int column = 0; column < columnCount(); ++column)
        cells.append(item(row, column));
    return cells;
}

void CServerTableModel::SetAddress(QStandardItem& cell, const QString& address)
{
    cell.setText(address);
    // Text and sort key are set together, so an address never sorts by the key of an older one.
    cell.setData(SentrelGUIToolkit::IPToFullString(address), ItemRole::SortKey);
}
