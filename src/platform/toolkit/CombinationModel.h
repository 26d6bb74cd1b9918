#pragma once

#include "platform/toolkit/StandardItemModel.h"

#include <QPersistentModelIndex>
#include <QVector>

#include <memory>
#include <vector>

namespace SentrelGUIToolkit {

// Shows its own rows and the rows of added models, at every depth, in one tree.
//
// Each row of an added model is an item here that holds nothing itself: it reads and writes the row of that model, so
// every combination over it sees the same. Own rows may stand before, between and behind the added models.
class CCombinationModel : public CStandardItemModel {
    Q_OBJECT

public:
    explicit CCombinationModel(QObject* parent = nullptr);
    ~CCombinationModel() override;

    // Shows the model's rows behind those of the models added before. False for null and for a model that is in
    // already. The model keeps its parent and its owner; when it is deleted, its rows leave.
    bool AddModel(QStandardItemModel* model);
    // The same, before the model that stands at the position.
    bool InsertModel(int position, QStandardItemModel* model);
    void RemoveModel(QStandardItemModel* model);
    void RemoveAllModels();

    // Models added from now on appear under this row; an invalid index stands for the top.
    void SetRootIndex(const QModelIndex& index);

    void GetAllModels(QVector<QStandardItemModel*>& models) const;
    QStandardItemModel* GetModel(int position) const;

    // The added model that owns the row; null for own rows.
    QStandardItemModel* GetSourceModel(const QModelIndex& index) const;
    // One level down: the row's index in the model that GetSourceModel gives.
    QModelIndex MapToSource(const QModelIndex& index) const;

    // Of an added model's row only the first cell has an item, until itemFromIndex asks for another.
    QVariant data(const QModelIndex& index, int role = Qt::DisplayRole) const override;
    Qt::ItemFlags flags(const QModelIndex& index) const override;
    QMap<int, QVariant> itemData(const QModelIndex& index) const override;
    bool setItemData(const QModelIndex& index, const QMap<int, QVariant>& values) override;
    bool clearItemData(const QModelIndex& index) override;
    // Rows among those of an added model are inserted into it, and rows of it that are removed here leave it, too.
    bool insertRows(int row, int count, const QModelIndex& parent = {}) override;
    bool removeRows(int row, int count, const QModelIndex& parent = {}) override;
    // Does nothing: the rows keep the order of their models, and views sort through a proxy.
    void sort(int column, Qt::SortOrder order = Qt::AscendingOrder) override;

private:
    struct AddedModel;
    class Item;
    using Added = std::shared_ptr<AddedModel>;
    struct Range {
        int first;
        int count;
    };

    void Connect(const Added& added);
    void Remove(const Added& added);
    void Forget(const Added& added);
    Item* RowItem(const QModelIndex& index) const;

    // The item that stands for a row of the added model, or holds its rows; null when it is not shown.
    QStandardItem* FindItem(const AddedModel& added, const QModelIndex& source) const;
    int FindRow(const AddedModel& added, const QStandardItem& parent, const QModelIndex& source) const;
    // The rows of the added model under this item.
    Range ShownRows(const AddedModel& added, const QStandardItem& parent, const QModelIndex& sourceParent) const;
    Item* MakeRow(const Added& added, const QModelIndex& source, bool top) const;

    void ShowModel(const Added& added);
    void InsertRows(const Added& added, const QModelIndex& sourceParent, int first, int last);
    void RemoveRows(const Added& added, const QModelIndex& sourceParent, int first, int last);

    void OnSourceRowsInserted(const Added& added, const QModelIndex& sourceParent, int first, int last);
    void OnSourceColumnsChanged(const Added& added, const QModelIndex& sourceParent);
    void OnSourceDataChanged(
        const Added& added, const QModelIndex& topLeft, const QModelIndex& bottomRight, const QList<int>& roles);

    // For changes that the model did not describe: finds what differs and follows.
    void CompareRows(const Added& added, const QModelIndex& sourceParent);
    void ReplaceRows(const Added& added, const QModelIndex& sourceParent,
        const std::vector<const QStandardItem*>& shown, const std::vector<const QStandardItem*>& wanted);
    void OrderRows(QStandardItem& parent, int first, const std::vector<const QStandardItem*>& shown,
        const std::vector<const QStandardItem*>& wanted);

    void OnRowsInserted(const QModelIndex& parent, int first, int last);
    void OnRowsRemoved(const QModelIndex& parent, int first, int last);
    void RemoveChildrenFromSource(const QModelIndex& parent, int first, int last);
    void OnReset();

    std::vector<Added> m_models; // in the order of their rows
    QPersistentModelIndex m_rootIndex;
    const AddedModel* m_growing = nullptr; // the model whose row is being inserted
    bool m_shrinking = false; // rows are being removed because their model removes them
};

// Sorts the indexes by their rows, ascending.
void SortIndexByRow(QModelIndexList& indexes);

} // namespace SentrelGUIToolkit
