#include "platform/toolkit/MutilColumnFilterProxyModel.h"

namespace SentrelGUIToolkit {

CMutilColumnFilterProxyModel::CMutilColumnFilterProxyModel(QObject* parent)
    : QSortFilterProxyModel(parent)
    , m_collator(QLocale().language() == QLocale::C ? QLocale(QLocale::English) : QLocale()) // "C" knows no numbers
{
    m_collator.setNumericMode(true);
}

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

bool CMutilColumnFilterProxyModel::lessThan(const QModelIndex& left, const QModelIndex& right) const
{
    const QVariant value = left.data(sortRole());
    if (value.typeId() != QMetaType::QString)
        return QSortFilterProxyModel::lessThan(left, right);
    return m_collator.compare(value.toString(), right.data(sortRole()).toString()) < 0;
}

} // namespace SentrelGUIToolkit
