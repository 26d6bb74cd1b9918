#pragma once

#include <QStandardItemModel>

namespace SentrelGUIToolkit {

using CStandardItem = QStandardItem;

// Derived models override data and setData to map some roles, and call this class for the rest.
class CStandardItemModel : public QStandardItemModel {
    Q_OBJECT

public:
    using QStandardItemModel::QStandardItemModel;

    void multiData(const QModelIndex& index, QModelRoleDataSpan values) const override;
    // Also keeps what is set before the model has its first column.
    bool setHeaderData(
        int section, Qt::Orientation orientation, const QVariant& value, int role = Qt::EditRole) override;

public slots:
    // The headers stay.
    void OnRemoveAllRows();
};

} // namespace SentrelGUIToolkit
