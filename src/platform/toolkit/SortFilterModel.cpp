/*
 * Keeps or drops rows by matching the text under the filter role against the proxy's regular
 * expression, with a mode that turns the result round.
 */
#include "platform/toolkit/SortFilterModel.h"

#include <QRegularExpression>

namespace SentrelGUIToolkit {

void CSortFilterModel::SetFilterMode(int mode)
{
    m_filterMode = mode;
    invalidateFilter();
}

bool CSortFilterModel::filterAcceptsRow(int row, const QModelIndex& parent) const
{
    const QRegularExpression pattern = filterRegularExpression();
    // A key column of -1, Qt's "all columns", is read as column 0 here.
    const QVariant value = sourceModel()->index(row, std::max(filterKeyColumn(), 0), parent).data(filterRole());
    if (!value.isValid() || pattern.pattern().isEmpty())
        return true;
    return pattern.match(value.toString()).hasMatch() == (m_filterMode == 0);
}

} // namespace SentrelGUIToolkit
