/*
 * An item model that lets derived classes map roles in data alone and accepts headers ahead of
 * their columns.
 */
#include "platform/toolkit/StandardItemModel.h"

namespace SentrelGUIToolkit {

// Qt's own version reads the items directly and would pass by an overridden data.
void CStandardItemModel::multiData(const QModelIndex& index, QModelRoleDataSpan values) const
{
    for (QModelRoleData& value : values)
        value.setData(data(index, value.role()));
}

bool CStandardItemModel::setHeaderData(int section, Qt::Orientation orientation, const QVariant& value, int role)
{
    // Qt refuses headers past the last column. Section 3 in a model of one column widens it to
    // four.
    if (orientation == Qt::Horizontal && section >= columnCount())
        setColumnCount(section + 1);
    return QStandardItemModel::setHeaderData(section, orientation, value, role);
}

void CStandardItemModel::OnRemoveAllRows()
{
    removeRows(0, rowCount());
}

} // namespace SentrelGUIToolkit
