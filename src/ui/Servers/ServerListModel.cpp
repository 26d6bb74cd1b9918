/*
 * Links server ids to table rows: the cells of an appended row carry the server's id, and a linear
 * search finds the row again. Refreshing and removing go by id and do nothing when it has no row.
 */
#include "ui/Servers/ServerListModel.h"

#include "api/ItemRole.h"
#include "ui/Trees/RowId.h"

bool CServerListModel::GetDeviceInfo(const QModelIndex& index, LDEVICE_LOGIN_INFO* info) const
{
    return GetDeviceInfoByID(GetID(index).AsUnsigned(), info);
}

sentrel::ID CServerListModel::GetID(const QModelIndex& index)
{
    return RowId(index, ItemRole::SecondValue);
}

int CServerListModel::FindRow(sentrel::ID id) const
{
    // Searched anew each time, since row numbers shift when servers are removed.
    for (int row = 0; row < rowCount(); ++row) {
        if (GetID(index(row, 0)) == id)
            return row;
    }
    return -1;
}

// Filled before it is inserted, so that a filter sees its texts.
void CServerListModel::AppendServer(sentrel::ID id)
{
    const Row row = MakeRow();
    for (QStandardItem* cell : row)
        cell->setData(id.AsUnsigned(), ItemRole::SecondValue);
    Fill(row, id);
    appendRow(row);
}

void CServerListModel::RefreshServer(sentrel::ID id)
{
    if (const int row = FindRow(id); row != -1)
        Fill(GetRow(row), id);
}

void CServerListModel::RemoveServer(sentrel::ID id)
{
    if (const int row = FindRow(id); row != -1)
        removeRow(row);
}
