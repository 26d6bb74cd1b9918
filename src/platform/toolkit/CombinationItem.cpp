/*
 * Finds, for a cell here, the cell of an added model that it stands for, and passes reads and
 * writes on to it. Only the first cell of a row holds the link to its model, so cells in other
 * columns go through that one. The source index is worked out anew at each access, parent by
 * parent, from the places of the rows. While a model is changing, its AddedModel translates
 * between the two differing row counts.
 */
#include "platform/toolkit/CombinationItem.h"

#include <limits>

namespace SentrelGUIToolkit {

static constexpr int FlagsRole = 255; // where Qt keeps the flags of an item
const int CCombinationModel::Item::PlaceRole = std::numeric_limits<int>::max();

CCombinationModel::AddedModel::AddedModel(QStandardItemModel* model, const QPersistentModelIndex& parent)
    : model(model)
    , parent(parent)
    , top(!parent.isValid())
{
}

bool CCombinationModel::AddedModel::IsUnder(const QModelIndex& index) const
{
    return top ? !index.isValid() : parent.isValid() && parent == index;
}

// One number serves the whole model: at a level where both row counts agree, ToSource and
// FromSource give the row back unchanged.
void CCombinationModel::AddedModel::Expect(int rowsBehind)
{
    changing = true;
    behind = rowsBehind;
}

int CCombinationModel::AddedModel::ToSource(int row, int shown, const QModelIndex& sourceParent) const
{
    // With 5 rows shown, 7 in the model and 2 behind, row 2 stays 2, but row 3 is the second from
    // the end and becomes 5.
    return shown - row > behind ? row : model->rowCount(sourceParent) - (shown - row);
}

int CCombinationModel::AddedModel::FromSource(int row, int shown, const QModelIndex& sourceParent) const
{
    const int fromEnd = model->rowCount(sourceParent) - row;
    if (fromEnd <= behind)
        return shown - fromEnd;
    // In that same case source rows 3 and 4 are the new ones and give -1, while source row 5 has
    // become 3 above.
    return row < shown - behind ? row : -1;
}

CCombinationModel::Item::Item(const Added& added, bool top, const QStandardItem* sourceItem)
    : m_added(added)
    , m_top(top)
    , m_sourceItem(sourceItem)
{
}

CCombinationModel::Item* CCombinationModel::Item::OfRow(const QStandardItem& parent, int row)
{
    return dynamic_cast<Item*>(parent.child(row, 0));
}

int CCombinationModel::Item::CountRows(const QStandardItem& parent, const AddedModel& added)
{
    int rows = parent.rowCount();
    while (rows > 0) {
        const Item* last = OfRow(parent, rows - 1);
        if (last && last->m_added.get() == &added && !last->m_top)
            break;
        --rows;
    }
    return rows;
}

QModelIndex CCombinationModel::Item::SourceCell(int column) const
{
    if (!m_added || !m_added->model || !model())
        return {};
    const AddedModel& added = *m_added;
    if (m_top) {
        const int place = row() - added.first;
        return added.model->index(added.changing ? added.ToSource(place, added.rows, {}) : place, column);
    }
    const auto* parentRow = static_cast<const Item*>(parent());
    if (!parentRow)
        return {};
    const QModelIndex sourceParent = parentRow->SourceCell(0);
    const int place = added.changing ? added.ToSource(row(), CountRows(*parentRow, added), sourceParent) : row();
    return added.model->index(place, column, sourceParent);
}

QModelIndex CCombinationModel::Item::Source() const
{
    if (m_added)
        return SourceCell(0);
    const QStandardItem* parentRow = parent() ? parent() : model() ? model()->invisibleRootItem() : nullptr;
    const Item* first = parentRow ? OfRow(*parentRow, row()) : nullptr;
    return first ? first->SourceCell(column()) : QModelIndex();
}

QVariant CCombinationModel::Item::data(int role) const
{
    // The place is kept in the item itself, or sorting in OrderRows would ask the source for it.
    const QModelIndex source = role == PlaceRole ? QModelIndex() : Source();
    if (!source.isValid())
        return QStandardItem::data(role);
    return role == FlagsRole ? QVariant(static_cast<int>(source.flags())) : source.data(role);
}

void CCombinationModel::Item::multiData(QModelRoleDataSpan values) const
{
    for (QModelRoleData& value : values)
        value.setData(data(value.role()));
}

void CCombinationModel::Item::setData(const QVariant& value, int role)
{
    const QModelIndex source = Source();
    if (source.isValid())
        const_cast<QAbstractItemModel*>(source.model())->setData(source, value, role);
    else
        QStandardItem::setData(value, role);
}

QStandardItem* CCombinationModel::Item::clone() const
{
    // The copy has no link, so setData stores the values in it, and it keeps them when the model
    // goes.
    auto* copy = new Item;
    const QMap<int, QVariant> values = model() ? model()->itemData(index()) : QMap<int, QVariant>();
    for (auto value = values.begin(); value != values.end(); ++value)
        copy->setData(value.value(), value.key());
    return copy;
}

} // namespace SentrelGUIToolkit
