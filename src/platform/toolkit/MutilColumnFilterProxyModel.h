#pragma once

#include <QRegularExpression>
#include <QSortFilterProxyModel>

namespace SentrelGUIToolkit {

class CMutilColumnFilterProxyModel : public QSortFilterProxyModel {
    Q_OBJECT

public:
    using QSortFilterProxyModel::QSortFilterProxyModel;

    // Keeps the rows in which the text of any column matches. An empty pattern keeps all.
    void SetCoustomFilter(const QRegularExpression& pattern);

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;

private:
    QRegularExpression m_pattern;
};

} // namespace SentrelGUIToolkit
