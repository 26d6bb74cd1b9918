#include "platform/toolkit/MutilColumnFilterProxyModel.h"

namespace SentrelGUIToolkit {

void CMutilColumnFilterProxyModel::SetCoustomFilter(const QRegularExpression& pattern)
{
    m_pattern = pattern;
    invalidateFilter();
}

bool CMutilColumnFilterProxyModel::filterAcceptsRow(int row, const QModelIndex& parent) const
{
    if (!QSortFilterProxyModel::filterAcceptsRow(row, parent))
        return false;
    if (m_pattern.pattern().isEmpty())
        return true;
    for (int column = 0; column < sourceModel()->columnCount(parent); ++column) {
        if (m_pattern.match(sourceModel()->index(row, column, parent).data().toString()).hasMatch())
            return true;
    }
    return false;
}

} // namespace SentrelGUIToolkit
