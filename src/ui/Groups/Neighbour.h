#pragma once

#include <QModelIndexList>

#include <algorithm>

// The row to go on with when these rows of one parent are deleted: the one above the first, else the first that stays.
inline QModelIndex NeighbourOf(const QModelIndexList& rows)
{
    if (rows.isEmpty())
        return {};
    QModelIndex row = *std::ranges::min_element(rows, {}, &QModelIndex::row);
    if (row.row() > 0)
        return row.siblingAtRow(row.row() - 1);
    while (rows.contains(row))
        row = row.siblingAtRow(row.row() + 1);
    return row;
}
