#pragma once

#include "ui/Trees/CheckedModels.h"

#include <QSortFilterProxyModel>

// The groups of a CGroupMgrModel with their category nodes, without the elements.
class CGroupResourceModel : public QSortFilterProxyModel {
    Q_OBJECT

public:
    using QSortFilterProxyModel::QSortFilterProxyModel;

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;
};

// The element lists that are added to it, as a table without icons.
class CGroupListModel : public SentrelGUIToolkit::CCombinationModel {
    Q_OBJECT

public:
    explicit CGroupListModel(QObject* parent = nullptr);

    QVariant data(const QModelIndex& index, int role = Qt::DisplayRole) const override;
    void Clear() { RemoveAllModels(); }
};

// The devices from which groups can be made, each with a check box and its type.
class CDeviceListModel : public CCheckedDeviceModel {
    Q_OBJECT

public:
    explicit CDeviceListModel(QObject* parent = nullptr);

    QVariant data(const QModelIndex& index, int role = Qt::DisplayRole) const override;
    Qt::ItemFlags flags(const QModelIndex& index) const override;
    void Clear() { RemoveAllModels(); }
};
