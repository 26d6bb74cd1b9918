#pragma once

#include "platform/toolkit/CombinationModel.h"

namespace SentrelGUIToolkit {

// One model in a combination, and where its rows stand.
struct CCombinationModel::AddedModel {
    AddedModel(QStandardItemModel* model, const QPersistentModelIndex& parent);

    bool IsUnder(const QModelIndex& index) const;

    // The model has said that it will change, or has changed, and its rows are not those shown here until we are
    // through. Until then the rows behind the change are counted from the end.
    void Expect(int rowsBehind);
    int ToSource(int row, int shown, const QModelIndex& sourceParent) const;
    // -1 for a row that is not shown yet, or no longer.
    int FromSource(int row, int shown, const QModelIndex& sourceParent) const;

    QStandardItemModel* model; // null when it has left
    QPersistentModelIndex parent; // the row above its rows, unless they stand at the top
    bool top;
    int first = 0; // the place of its first row under that one
    int rows = 0;
    bool changing = false;
    int behind = 0;
    QObject receiver;
};

// A cell that reads and writes the cell of an added model. Without such a model it is an ordinary item.
class CCombinationModel::Item final : public QStandardItem {
public:
    Item() = default;
    // The first cell of a row; the others find their model through it.
    Item(const Added& added, bool top, const QStandardItem* sourceItem);

    static Item* OfRow(const QStandardItem& parent, int row);
    // How many rows under this one belong to the same model; others may have been put behind them.
    static int CountRows(const QStandardItem& parent, const AddedModel& added);

    const Added& GetAdded() const { return m_added; }
    // A cell of the row that this row stands for; invalid when it stands for none.
    QModelIndex SourceCell(int column) const;

    // Only to recognise a row: the item may be gone.
    const QStandardItem* GetSourceItem() const { return m_sourceItem; }
    void SetSourceItem(const QStandardItem* item) { m_sourceItem = item; }

    QVariant data(int role) const override;
    void multiData(QModelRoleDataSpan values) const override;
    void setData(const QVariant& value, int role) override;
    QStandardItem* clone() const override;

    static const int PlaceRole; // the new place of a row while rows are put in order

private:
    QModelIndex Source() const;

    Added m_added;
    bool m_top = false;
    const QStandardItem* m_sourceItem = nullptr;
};

} // namespace SentrelGUIToolkit
