#pragma once

#include "api/ItemRole.h"

#include <QAbstractItemModel>
#include <QSet>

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

    // An element that is moved to another group comes back as a new row, with its tick.
    void KeepTicksOfMoved(ItemRole::NodeKind kind, int idRole)
    {
        Model::connect(
            this, &Model::rowsAboutToBeRemoved, this, [=, this](const QModelIndex& parent, int first, int last) {
                for (const QModelIndex& row : GetElements(kind, parent, first, last)) {
                    if (row.data(Qt::CheckStateRole) == int(Qt::Checked))
                        m_movedTicks.insert(row.data(idRole).toUInt());
                }
            });
        Model::connect(this, &Model::rowsInserted, this, [=, this](const QModelIndex& parent, int first, int last) {
            for (const QModelIndex& row : GetElements(kind, parent, first, last)) {
                if (m_movedTicks.remove(row.data(idRole).toUInt()))
                    this->setData(row, int(Qt::Checked), Qt::CheckStateRole);
                ShowChildrensState(row.parent());
            }
        });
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

private:
    // Those among the rows, or their children.
    QModelIndexList GetElements(ItemRole::NodeKind kind, const QModelIndex& parent, int first, int last) const
    {
        QModelIndexList elements;
        for (int row = first; row <= last; ++row) {
            const QModelIndex index = this->index(row, 0, parent);
            if (index.data(ItemRole::NodeType) == int(kind))
                elements.append(index);
            else if (!parent.isValid())
                elements += GetElements(kind, index, 0, this->rowCount(index) - 1);
        }
        return elements;
    }

    void ShowChildrensState(const QModelIndex& group)
    {
        const int count = this->rowCount(group);
        int ticked = 0;
        for (int row = 0; row < count; ++row)
            ticked += this->index(row, 0, group).data(Qt::CheckStateRole) == int(Qt::Checked);
        const int state = ticked == 0 ? Qt::Unchecked : ticked == count ? Qt::Checked : Qt::PartiallyChecked;
        if (group.data(Qt::CheckStateRole) != state)
            this->setData(group, state, Qt::CheckStateRole);
    }

    QSet<unsigned> m_movedTicks;
};
