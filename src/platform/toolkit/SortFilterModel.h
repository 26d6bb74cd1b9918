#pragma once

#include <QSortFilterProxyModel>

namespace SentrelGUIToolkit {

// Filters by the data that a row has under the filter role. Rows without such data always stay, and their children are
// tested: groups stay visible above their cameras.
class CSortFilterModel : public QSortFilterProxyModel {
    Q_OBJECT

public:
    using QSortFilterProxyModel::QSortFilterProxyModel;

    // 0, as at first: rows that match the regular expression stay. 1: they are hidden.
    void SetFilterMode(int mode);

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;

private:
    int m_filterMode = 0;
};

} // namespace SentrelGUIToolkit
