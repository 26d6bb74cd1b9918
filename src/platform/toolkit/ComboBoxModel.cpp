#include "platform/toolkit/ComboBoxModel.h"

namespace SentrelGUIToolkit {

void CComboBoxModel::AddComboBoxModel(QAbstractItemModel* model)
{
    beginResetModel();
    if (m_model)
        m_model->disconnect(this);
    m_model = model;
    if (m_model)
        Follow();
    endResetModel();
}

void CComboBoxModel::Follow()
{
    using Model = QAbstractItemModel;
    connect(m_model, &Model::rowsAboutToBeInserted, this, [this](const QModelIndex& parent, int first, int last) {
        if (!parent.isValid())
            beginInsertRows({}, first + 1, last + 1);
    });
    connect(m_model, &Model::rowsInserted, this, [this](const QModelIndex& parent) {
        if (!parent.isValid())
            endInsertRows();
    });
    connect(m_model, &Model::rowsAboutToBeRemoved, this, [this](const QModelIndex& parent, int first, int last) {
        if (!parent.isValid())
            beginRemoveRows({}, first + 1, last + 1);
    });
    connect(m_model, &Model::rowsRemoved, this, [this](const QModelIndex& parent) {
        if (!parent.isValid())
            endRemoveRows();
    });
    connect(m_model, &Model::dataChanged, this,
        [this](const QModelIndex& topLeft, const QModelIndex& bottomRight, const QList<int>& roles) {
            if (!topLeft.parent().isValid() && topLeft.column() == 0)
                emit dataChanged(index(topLeft.row() + 1), index(bottomRight.row() + 1), roles);
        });
    connect(m_model, &Model::modelAboutToBeReset, this, [this] { beginResetModel(); });
    connect(m_model, &Model::modelReset, this, [this] { endResetModel(); });
    connect(m_model, &Model::layoutAboutToBeChanged, this, &CComboBoxModel::OnLayoutAboutToBeChanged);
    connect(m_model, &Model::layoutChanged, this, &CComboBoxModel::OnLayoutChanged);
    connect(m_model, &QObject::destroyed, this, [this] {
        beginResetModel();
        endResetModel();
    });
}

void CComboBoxModel::OnLayoutAboutToBeChanged()
{
    emit layoutAboutToBeChanged();
    m_moving.clear();
    for (const QModelIndex& entry : persistentIndexList()) {
        if (entry.row() > 0)
            m_moving.append({entry, m_model->index(entry.row() - 1, 0)});
    }
}

void CComboBoxModel::OnLayoutChanged()
{
    for (const auto& [entry, row] : std::as_const(m_moving))
        changePersistentIndex(entry, row.isValid() ? index(row.row() + 1) : QModelIndex());
    m_moving.clear();
    emit layoutChanged();
}

int CComboBoxModel::rowCount(const QModelIndex& parent) const
{
    return parent.isValid() ? 0 : 1 + (m_model ? m_model->rowCount() : 0);
}

QVariant CComboBoxModel::data(const QModelIndex& index, int role) const
{
    if (!index.isValid())
        return {};
    if (index.row() > 0)
        return m_model ? m_model->index(index.row() - 1, 0).data(role) : QVariant();
    return role == Qt::DisplayRole || role == Qt::EditRole ? tr("All") : QVariant();
}

} // namespace SentrelGUIToolkit
