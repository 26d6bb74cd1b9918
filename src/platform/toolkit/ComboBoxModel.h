#pragma once

#include <QAbstractListModel>
#include <QPointer>

#include <utility>

namespace SentrelGUIToolkit {

// The entries of a combo box that chooses one row of a model or all: entry 0 is "All", entry k the top-level row k - 1.
class CComboBoxModel : public QAbstractListModel {
    Q_OBJECT

public:
    using QAbstractListModel::QAbstractListModel;

    void AddComboBoxModel(QAbstractItemModel* model);

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role = Qt::DisplayRole) const override;

private:
    void Follow();
    void OnLayoutAboutToBeChanged();
    void OnLayoutChanged();

    QPointer<QAbstractItemModel> m_model;
    QList<std::pair<QModelIndex, QPersistentModelIndex>>
        m_moving; // entries and their rows while the model sorts itself
};

} // namespace SentrelGUIToolkit
