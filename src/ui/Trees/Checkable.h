#pragma once

#include "api/ItemRole.h"

#include <QAbstractItemModel>

// Gives every row of a model a check box. The state is kept under a role of its own, so that other views of the same
// rows show no box.
template <class Model> class CCheckable : public Model {
public:
    explicit CCheckable(QObject* parent)
        : Model(parent)
    {
    }

    QVariant data(const QModelIndex& index, int role = Qt::DisplayRole) const override
    {
        if (role == Qt::CheckStateRole && index.column() == 0)
            return Model::data(index, ItemRole::CheckState).toInt();
        return Model::data(index, role);
    }

    bool setData(const QModelIndex& index, const QVariant& value, int role = Qt::EditRole) override
    {
        return Model::setData(index, value, role == Qt::CheckStateRole ? ItemRole::CheckState : role);
    }

    Qt::ItemFlags flags(const QModelIndex& index) const override
    {
        return index.isValid() ? Model::flags(index) | Qt::ItemIsUserCheckable : Model::flags(index);
    }

    // Of the top-level rows.
    void SetAllCheckState(int state)
    {
        for (int row = 0; row < this->rowCount(); ++row)
            this->setData(this->index(row, 0), state, Qt::CheckStateRole);
    }

protected:
    // The header of the first column, with a box for all rows.
    void SetCheckableHeader(const QString& text)
    {
        this->setHeaderData(0, Qt::Horizontal, text);
        this->setHeaderData(0, Qt::Horizontal, int(Qt::Unchecked), Qt::CheckStateRole);
        this->setHeaderData(0, Qt::Horizontal, true, ItemRole::HeaderCheckable);
        this->setHeaderData(0, Qt::Horizontal, int(Qt::AlignLeft | Qt::AlignVCenter), Qt::TextAlignmentRole);
    }

    // The ticked rows of this kind, in tree order: among the top-level rows, or among their children.
    QModelIndexList GetChecked(ItemRole::NodeKind kind, const QModelIndex& parent = {}) const
    {
        QModelIndexList rows;
        for (int row = 0; row < this->rowCount(parent); ++row) {
            const QModelIndex index = this->index(row, 0, parent);
            if (index.data(ItemRole::NodeType) == int(kind) && index.data(Qt::CheckStateRole) == int(Qt::Checked))
                rows.append(index);
        }
        return rows;
    }

    QModelIndexList GetCheckedChildren(ItemRole::NodeKind kind) const
    {
        QModelIndexList rows;
        for (int row = 0; row < this->rowCount(); ++row)
            rows += GetChecked(kind, this->index(row, 0));
        return rows;
    }
};
