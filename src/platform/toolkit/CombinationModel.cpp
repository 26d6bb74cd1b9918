/*
 * Keeps one tree of items in step with the added models, which remain the holders of their data. A
 * model's signals lead through Connect to InsertRows, RemoveRows or CompareRows, which change the
 * items here. The tree's own notices then reach OnRowsInserted and OnRowsRemoved, which correct
 * where the models stand. m_growing and m_shrinking tell these two that a model caused the change,
 * and the next notice uses them up. Rows that a user of the tree removes go the other way, into
 * their model.
 */
#include "platform/toolkit/CombinationModel.h"

#include "api/GuiThread.h"
#include "platform/toolkit/CombinationItem.h"

#include <QHash>
#include <QSignalBlocker>

#include <utility>

namespace SentrelGUIToolkit {

CCombinationModel::CCombinationModel(QObject* parent)
    : CStandardItemModel(parent)
{
    // itemFromIndex clones the prototype for a cell without an item, so that cell is an Item, too,
    // and reads its source through the first cell of the row.
    setItemPrototype(new Item);
    // Before all other receivers, so that they find the places of the added models right.
    connect(this, &QAbstractItemModel::rowsInserted, this, &CCombinationModel::OnRowsInserted);
    connect(this, &QAbstractItemModel::rowsRemoved, this, &CCombinationModel::OnRowsRemoved);
    connect(this, &QAbstractItemModel::modelReset, this, &CCombinationModel::OnReset);
}

CCombinationModel::~CCombinationModel()
{
    // The functions connected to a model hold the AddedModel, and the connections would outlive
    // this object if Forget did not cut them.
    while (!m_models.empty())
        Forget(m_models.back());
}

static bool Shows(const QStandardItemModel* outer, const QStandardItemModel* inner)
{
    if (outer == inner)
        return true;
    // InsertModel asks this with the new model as the outer one. A combination that showed itself,
    // even through others, would never come to an end.
    const auto* combination = qobject_cast<const CCombinationModel*>(outer);
    for (int position = 0; combination && combination->GetModel(position); ++position) {
        if (Shows(combination->GetModel(position), inner))
            return true;
    }
    return false;
}

bool CCombinationModel::AddModel(QStandardItemModel* model)
{
    return InsertModel(static_cast<int>(m_models.size()), model);
}

bool CCombinationModel::InsertModel(int position, QStandardItemModel* model)
{
    sentrel::AssertGuiThread();
    const auto isModel = [&](const Added& added) { return added->model == model; };
    if (!model || Shows(model, this) || std::any_of(m_models.begin(), m_models.end(), isModel))
        return false;

    const auto added = std::make_shared<AddedModel>(model, m_rootIndex);
    const auto place = m_models.begin() + std::clamp(position, 0, static_cast<int>(m_models.size()));
    // With 2 own rows and a model of 3 rows behind them, a second model gets first 5. Inserted
    // before that model it gets 2, and OnRowsInserted pushes the other on as the rows arrive.
    // Models under another parent are passed over, since their places are counted separately.
    const auto next =
        std::find_if(place, m_models.end(), [&](const Added& other) { return other->IsUnder(m_rootIndex); });
    added->first = next == m_models.end() ? rowCount(m_rootIndex) : (*next)->first;
    // The model must be in the list before ShowModel runs, because OnRowsInserted counts its rows
    // there.
    m_models.insert(place, added);
    Connect(added);
    ShowModel(added);
    return true;
}

void CCombinationModel::RemoveModel(QStandardItemModel* model)
{
    const auto found =
        std::find_if(m_models.begin(), m_models.end(), [&](const Added& added) { return added->model == model; });
    if (!model || found == m_models.end())
        return;
    Remove(*found);
}

void CCombinationModel::RemoveAllModels()
{
    while (!m_models.empty())
        Remove(m_models.back());
}

void CCombinationModel::Remove(const Added& added)
{
    sentrel::AssertGuiThread();
    const Added kept = added; // the argument may lie in the list
    // RemoveRows marks the removal as the model's own, so the model keeps its rows although they
    // disappear here.
    RemoveRows(kept, {}, 0, kept->rows - 1);
    Forget(kept);
}

void CCombinationModel::SetRootIndex(const QModelIndex& index)
{
    m_rootIndex = index.model() == this ? index : QModelIndex();
}

void CCombinationModel::GetAllModels(QVector<QStandardItemModel*>& models) const
{
    models.clear();
    for (const Added& added : m_models)
        models.append(added->model);
}

QStandardItemModel* CCombinationModel::GetModel(int position) const
{
    return position >= 0 && position < static_cast<int>(m_models.size()) ? m_models[position]->model : nullptr;
}

CCombinationModel::Item* CCombinationModel::RowItem(const QModelIndex& index) const
{
    if (!index.isValid() || index.model() != this)
        return nullptr;
    const QModelIndex parent = index.parent();
    return Item::OfRow(parent.isValid() ? *itemFromIndex(parent) : *invisibleRootItem(), index.row());
}

QStandardItemModel* CCombinationModel::GetSourceModel(const QModelIndex& index) const
{
    const Item* row = RowItem(index);
    return row && row->GetAdded() ? row->GetAdded()->model : nullptr;
}

QModelIndex CCombinationModel::MapToSource(const QModelIndex& index) const
{
    const Item* row = RowItem(index);
    return row ? row->SourceCell(index.column()) : QModelIndex();
}

QVariant CCombinationModel::data(const QModelIndex& index, int role) const
{
    // The first cell has an item that reads the source itself. The others may have none, and the
    // base class would then find no value.
    const QModelIndex source = index.column() > 0 ? MapToSource(index) : QModelIndex();
    return source.isValid() ? source.data(role) : CStandardItemModel::data(index, role);
}

Qt::ItemFlags CCombinationModel::flags(const QModelIndex& index) const
{
    const QModelIndex source = index.column() > 0 ? MapToSource(index) : QModelIndex();
    return source.isValid() ? source.flags() : CStandardItemModel::flags(index);
}

QMap<int, QVariant> CCombinationModel::itemData(const QModelIndex& index) const
{
    // The first column is mapped here as well, because the base class collects what is stored in
    // the item and not what its data() returns.
    const QModelIndex source = MapToSource(index);
    return source.isValid() ? source.model()->itemData(source) : CStandardItemModel::itemData(index);
}

bool CCombinationModel::clearItemData(const QModelIndex& index)
{
    const QModelIndex source = MapToSource(index);
    return source.isValid() ? GetSourceModel(index)->clearItemData(source) : CStandardItemModel::clearItemData(index);
}

bool CCombinationModel::setItemData(const QModelIndex& index, const QMap<int, QVariant>& values)
{
    const QModelIndex source = MapToSource(index);
    // The source announces the change, and OnSourceDataChanged repeats the notice for this tree.
    return source.isValid() ? GetSourceModel(index)->setItemData(source, values)
                            : CStandardItemModel::setItemData(index, values);
}

bool CCombinationModel::insertRows(int row, int count, const QModelIndex& parent)
{
    const QModelIndex sourceParent = MapToSource(parent);
    // Under a row of an added model the children start at 0, so the row number is the same in both
    // models.
    if (sourceParent.isValid())
        return GetSourceModel(parent)->insertRows(row, count, sourceParent);
    QStandardItemModel* model = GetSourceModel(index(row, 0, parent));
    // Both neighbours must belong to the same model. If it stands at rows 2 to 4, inserting at 3
    // goes into it at its row 1, while inserting at 2 or 5 makes an own row.
    if (model && row > 0 && model == GetSourceModel(index(row - 1, 0, parent)))
        return model->insertRows(MapToSource(index(row, 0, parent)).row(), count);
    return CStandardItemModel::insertRows(row, count, parent);
}

bool CCombinationModel::removeRows(int row, int count, const QModelIndex& parent)
{
    const QPersistentModelIndex keptParent = parent;
    if (!CStandardItemModel::removeRows(row, count, parent))
        return false;
    // With signals blocked the connected slot does not run, and the places of the models would no
    // longer be right.
    if (signalsBlocked())
        OnRowsRemoved(keptParent, row, row + count - 1);
    return true;
}

void CCombinationModel::sort(int, Qt::SortOrder) { }

void CCombinationModel::Connect(const Added& added)
{
    using Model = QAbstractItemModel;
    const auto follow = [&](auto signal, auto slot) {
        connect(added->model, signal, &added->receiver, std::move(slot));
    };

    // With 5 rows and an insertion at row 3, 2 rows stay behind the change.
    follow(&Model::rowsAboutToBeInserted,
        [added](const QModelIndex& parent, int first, int) { added->Expect(added->model->rowCount(parent) - first); });
    follow(&Model::rowsInserted, [this, added](const QModelIndex& parent, int first, int last) {
        OnSourceRowsInserted(added, parent, first, last);
    });
    follow(&Model::rowsAboutToBeRemoved, [this, added](const QModelIndex& parent, int first, int last) {
        // With 5 rows, of which 1 and 2 go, 2 rows stay behind the change. The rows leave here
        // before they leave the model, so observers of this tree can still read them. If fewer are
        // shown than the model has, the removal started here and OnRowsRemoved has passed it on.
        added->Expect(added->model->rowCount(parent) - last - 1);
        const QStandardItem* item = FindItem(*added, parent);
        if (item && ShownRows(*added, *item, parent).count == added->model->rowCount(parent))
            RemoveRows(added, parent, first, last); // else they have been removed here first
    });
    follow(&Model::rowsRemoved, [added] { added->changing = false; });
    follow(&Model::modelAboutToBeReset, [this, added] { RemoveRows(added, {}, 0, added->rows - 1); });
    follow(&Model::modelReset, [this, added] { ShowModel(added); });
    follow(&Model::layoutChanged, [this, added] { CompareRows(added, {}); }); // only sorting moves standard items
    follow(
        &Model::columnsInserted, [this, added](const QModelIndex& parent) { OnSourceColumnsChanged(added, parent); });
    follow(&Model::columnsRemoved, [this, added](const QModelIndex& parent) { OnSourceColumnsChanged(added, parent); });
    follow(&Model::dataChanged,
        [this, added](const QModelIndex& topLeft, const QModelIndex& bottomRight, const QList<int>& roles) {
            OnSourceDataChanged(added, topLeft, bottomRight, roles);
        });
    follow(&QObject::destroyed, [this, added] {
        // The standard model's part of the object is gone by now, so the pointer is cleared first,
        // and items asked during the removal no longer reach for it.
        added->model = nullptr;
        Remove(added);
    });
}

void CCombinationModel::Forget(const Added& added)
{
    // Disconnecting destroys the functions that hold this AddedModel, and erasing drops the list's
    // reference, so a copy keeps it alive until the end. Items that still share it find a null
    // model and act as ordinary items.
    const Added kept = added;
    if (kept->model)
        kept->model->disconnect(&kept->receiver);
    kept->model = nullptr;
    std::erase(m_models, kept);
}

QStandardItem* CCombinationModel::FindItem(const AddedModel& added, const QModelIndex& source) const
{
    if (!source.isValid())
        return added.top ? invisibleRootItem() : added.parent.isValid() ? itemFromIndex(added.parent) : nullptr;
    // Goes up to the top of the source and comes back down through the items. Only first cells
    // have children here, so a source in another column, or one with an ancestor that is not
    // shown, gives null.
    QStandardItem* parent = source.column() == 0 ? FindItem(added, source.parent()) : nullptr;
    const int row = parent ? FindRow(added, *parent, source) : -1;
    return row < 0 ? nullptr : parent->child(row, 0);
}

int CCombinationModel::FindRow(const AddedModel& added, const QStandardItem& parent, const QModelIndex& source) const
{
    const Range shown = ShownRows(added, parent, source.parent());
    const int row = added.changing ? added.FromSource(source.row(), shown.count, source.parent()) : source.row();
    return row < 0 ? -1 : shown.first + row;
}

CCombinationModel::Range CCombinationModel::ShownRows(
    const AddedModel& added, const QStandardItem& parent, const QModelIndex& sourceParent) const
{
    // Rows at the top of a model may have others before them and need its first. Deeper rows start
    // at 0, with rows from elsewhere behind them.
    return sourceParent.isValid() ? Range{0, Item::CountRows(parent, added)} : Range{added.first, added.rows};
}

// The row with all that hangs on it, so that observers find it complete.
CCombinationModel::Item* CCombinationModel::MakeRow(const Added& added, const QModelIndex& source, bool top) const
{
    const QStandardItemModel& model = *added->model;
    const QModelIndex sourceParent = source.parent();
    const QStandardItem* parentItem =
        sourceParent.isValid() ? model.itemFromIndex(sourceParent) : model.invisibleRootItem();

    // The address of the source item is remembered so that CompareRows can recognise the row after
    // it has moved.
    auto* first = new Item(added, top, parentItem->child(source.row(), 0));
    if (const int columns = model.columnCount(source); columns > 0)
        first->setColumnCount(columns);
    if (const int rows = model.rowCount(source); rows > 0)
        first->setRowCount(rows);
    for (int row = 0; row < first->rowCount(); ++row)
        first->setChild(row, MakeRow(added, model.index(row, 0, source), false));
    return first;
}

void CCombinationModel::ShowModel(const Added& added)
{
    // The columns come first, so that the holder is wide enough when observers hear of the first
    // row.
    OnSourceColumnsChanged(added, {});
    // With 2 of 5 rows shown, FindItem must give null for source row 4. Expecting 0 rows behind
    // makes it do so until all have arrived.
    added->Expect(0);
    InsertRows(added, {}, 0, added->model->rowCount() - 1);
    added->changing = false;
}

// Row by row: observers look at the first row of a notice only.
void CCombinationModel::InsertRows(const Added& added, const QModelIndex& sourceParent, int first, int last)
{
    const bool top = !sourceParent.isValid();
    const QPersistentModelIndex parent = sourceParent; // observers may change the model meanwhile
    for (int row = first; row <= last && added->model && (top || parent.isValid()); ++row) {
        // Looked up again for each row, since a receiver of the last notice may have changed the
        // tree or the model.
        QStandardItem* item = FindItem(*added, parent);
        if (!item)
            return;
        const Range shown = ShownRows(*added, *item, parent);
        if (shown.count >= added->model->rowCount(parent))
            return;
        // Set right before the insertion that uses it up; left standing, it would make the next
        // own row count as one of this model.
        m_growing = added.get();
        item->insertRow(
            shown.first + row, QList<QStandardItem*>{MakeRow(added, added->model->index(row, 0, parent), top)});
        if (signalsBlocked())
            OnRowsInserted(item->index(), shown.first + row, shown.first + row);
    }
}

void CCombinationModel::RemoveRows(const Added& added, const QModelIndex& sourceParent, int first, int last)
{
    QStandardItem* item = FindItem(*added, sourceParent);
    if (!item || last < first)
        return;
    const int row = ShownRows(*added, *item, sourceParent).first + first;
    // Set only after the early return, as without a removal no notice would take it back, and a
    // later removal by a user would not reach the model.
    m_shrinking = true;
    item->removeRows(row, last - first + 1);
    if (signalsBlocked())
        OnRowsRemoved(item->index(), row, row + last - first);
}

void CCombinationModel::OnSourceRowsInserted(const Added& added, const QModelIndex& sourceParent, int first, int last)
{
    // A row that is not shown yet comes with its children.
    if (const QStandardItem* item = FindItem(*added, sourceParent)) {
        const int shown = ShownRows(*added, *item, sourceParent).count;
        // With 5 rows shown and 2 inserted, the model must have 7. At any other count the notice
        // no longer describes the whole difference.
        if (shown + last - first + 1 == added->model->rowCount(sourceParent))
            InsertRows(added, sourceParent, first, last);
        else // another receiver of the same signal changed the model before our turn came
            CompareRows(added, sourceParent);
    }
    added->changing = false;
}

void CCombinationModel::OnSourceColumnsChanged(const Added& added, const QModelIndex& sourceParent)
{
    QStandardItem* item = FindItem(*added, sourceParent);
    if (!item)
        return;
    const int columns = added->model->columnCount(sourceParent);
    // The holder only grows, because own rows and other models may share it and need its width.
    if (item->columnCount() < columns)
        item->setColumnCount(columns);

    const auto [first, rows] = ShownRows(*added, *item, sourceParent);
    if (rows == 0 || columns == 0)
        return;
    const QModelIndex parent = item->index();
    // Cells find their source by column number, so a column added or removed in the middle changes
    // what the cells after it show.
    emit dataChanged(index(first, 0, parent), index(first + rows - 1, item->columnCount() - 1, parent));
}

void CCombinationModel::OnSourceDataChanged(
    const Added& added, const QModelIndex& topLeft, const QModelIndex& bottomRight, const QList<int>& roles)
{
    const QStandardItem* item = topLeft.isValid() ? FindItem(*added, topLeft.parent()) : nullptr;
    if (!item)
        return;
    const QModelIndex parent = item->index();
    const QModelIndex first = index(FindRow(*added, *item, topLeft), topLeft.column(), parent);
    const QModelIndex last = index(FindRow(*added, *item, bottomRight), bottomRight.column(), parent);
    // A corner that is not shown gives an invalid index, and nothing is announced.
    if (first.isValid() && last.isValid())
        emit dataChanged(first, last, roles);
}

void CCombinationModel::CompareRows(const Added& added, const QModelIndex& sourceParent)
{
    QStandardItem* item = FindItem(*added, sourceParent);
    if (!item)
        return;
    const QStandardItem* sourceItem =
        sourceParent.isValid() ? added->model->itemFromIndex(sourceParent) : added->model->invisibleRootItem();
    // These pointers are only compared, never followed on the shown side, where the items may be
    // gone.
    std::vector<const QStandardItem*> wanted(sourceItem->rowCount());
    for (size_t row = 0; row < wanted.size(); ++row)
        wanted[row] = sourceItem->child(static_cast<int>(row), 0);

    const auto [first, rows] = ShownRows(*added, *item, sourceParent);
    std::vector<const QStandardItem*> shown(rows);
    for (int row = 0; row < rows; ++row) {
        if (const Item* shownRow = Item::OfRow(*item, first + row))
            shown[row] = shownRow->GetSourceItem();
    }

    if (shown.size() != wanted.size())
        ReplaceRows(added, sourceParent, shown, wanted);
    else if (shown != wanted)
        OrderRows(*item, first, shown, wanted);

    // Children are compared after their parents stand in the right order, because FindItem reaches
    // them through the places of the parents.
    for (int row = 0; row < sourceItem->rowCount(); ++row) {
        const QStandardItem* child = item->child(first + row, 0);
        if (child && (child->rowCount() > 0 || added->model->rowCount(added->model->index(row, 0, sourceParent)) > 0))
            CompareRows(added, added->model->index(row, 0, sourceParent));
    }
}

// Takes the rows between the first and the last difference anew.
void CCombinationModel::ReplaceRows(const Added& added, const QModelIndex& sourceParent,
    const std::vector<const QStandardItem*>& shown, const std::vector<const QStandardItem*>& wanted)
{
    // If A B C D is shown and A X Y C D is wanted, 1 row is the same in front and 2 behind. B is
    // removed at row 1, then X and Y are inserted at rows 1 and 2. The search from the back stops
    // where the front ended, so no row is counted twice.
    const auto front = std::mismatch(shown.begin(), shown.end(), wanted.begin(), wanted.end());
    const auto back = std::mismatch(shown.rbegin(), std::make_reverse_iterator(front.first), wanted.rbegin(),
        std::make_reverse_iterator(front.second));
    const int same = static_cast<int>(front.first - shown.begin());
    const int behind = static_cast<int>(back.first - shown.rbegin());
    added->Expect(behind);
    RemoveRows(added, sourceParent, same, static_cast<int>(shown.size()) - behind - 1);
    InsertRows(added, sourceParent, same, static_cast<int>(wanted.size()) - behind - 1);
    added->changing = false;
}

void CCombinationModel::OrderRows(QStandardItem& parent, int first, const std::vector<const QStandardItem*>& shown,
    const std::vector<const QStandardItem*>& wanted)
{
    // With first 2, B A shown and A B wanted, A gets place 2 and B gets 3. Rows outside the
    // model's range are given their present place and so stay where they are.
    QHash<const QStandardItem*, int> places;
    for (size_t row = 0; row < wanted.size(); ++row)
        places.insert(wanted[row], first + static_cast<int>(row));
    // Fewer places than rows means that a pointer occurs twice, as null does for rows without an
    // item. Sorting could not tell such rows apart.
    const bool moved = places.size() == static_cast<int>(wanted.size())
        && std::all_of(shown.begin(), shown.end(), [&](const auto* item) { return places.contains(item); });

    if (moved) {
        // Only sorting moves whole rows without a word of removal, which observers would take seriously.
        const auto setPlace = [&](int row, const QVariant& place) {
            if (QStandardItem* item = parent.child(row, 0))
                item->QStandardItem::setData(place, Item::PlaceRole);
        };
        // Observers must not see the places or the borrowed sort role. Signals are let through for
        // sortChildren alone, whose layout notices tell views that rows have moved.
        QSignalBlocker blocker(this);
        for (int row = 0; row < parent.rowCount(); ++row) {
            const bool ours = row >= first && row < first + static_cast<int>(shown.size());
            setPlace(row, ours ? places.value(shown[row - first]) : row);
        }
        const int usualRole = sortRole();
        setSortRole(Item::PlaceRole);
        blocker.unblock();
        parent.sortChildren(0);
        blocker.reblock();
        setSortRole(usualRole);
        for (int row = 0; row < parent.rowCount(); ++row)
            setPlace(row, QVariant());
    }
    // Without a sort the items stay put and now stand for other source rows, as they find these by
    // place. The remembered pointers have to follow, or the next comparison would report the same
    // difference again.
    for (size_t row = 0; row < wanted.size(); ++row) {
        if (Item* item = Item::OfRow(parent, first + static_cast<int>(row)))
            item->SetSourceItem(wanted[row]);
    }
    if (!moved) // other items have taken the places of some
        emit dataChanged(
            parent.child(first)->index(), parent.child(first + static_cast<int>(wanted.size()) - 1)->index());
}

void CCombinationModel::OnRowsInserted(const QModelIndex& parent, int first, int last)
{
    // Null here means an own row, inserted by a user of the tree.
    const AddedModel* growing = std::exchange(m_growing, nullptr);
    const int count = last - first + 1;
    const bool appended = last + 1 == rowCount(parent);
    // A new row that lies deeper in its model stands before the models that are added there.
    bool behind = growing && !growing->IsUnder(parent);

    // The list is in row order, which decides between models with the same first. If A and B are
    // both empty at 0 and A gets a row, B moves to 1; if B gets it, A stays at 0.
    for (const Added& added : m_models) {
        if (!added->IsUnder(parent))
            continue;
        if (added.get() == growing) {
            added->rows += count;
            behind = true;
        } else if (added->first > first
            || (added->first == first && (growing ? behind : added->rows > 0 || !appended))) {
            // An own row put right before a model pushes it on. An empty model at the very end is
            // not pushed by an appended row, so its later rows will stand before that row.
            added->first += count;
        } else if (!growing && added->first + added->rows > first) {
            qWarning("CCombinationModel: an own row cannot stand among those of an added model");
        }
    }
}

void CCombinationModel::OnRowsRemoved(const QModelIndex& parent, int first, int last)
{
    const bool bySource = std::exchange(m_shrinking, false);
    // Counts the removed rows between from and to, the latter not included.
    const auto countRemoved = [&](int from, int to) {
        return std::max(0, std::min(to, last + 1) - std::max(from, first));
    };
    std::vector<Added> lost;
    std::vector<std::pair<Added, Range>> removed;
    for (const Added& added : m_models) {
        if (added->IsUnder(parent)) {
            // If rows 3 to 6 go and a model has 4 rows from 5 on, it loses 2, starting at its own
            // row 0. Two more went before it, so it now has 2 rows from 3 on. The loss has to be
            // counted before first is changed.
            const Range rows{std::max(0, first - added->first), countRemoved(added->first, added->first + added->rows)};
            added->rows -= rows.count;
            added->first -= countRemoved(0, added->first);
            if (rows.count > 0 && !bySource)
                removed.emplace_back(added, rows);
        } else if (!added->top && !added->parent.isValid()) {
            lost.push_back(added);
        }
    }
    // The row above these models is gone and took theirs with it. They are forgotten after the
    // loop, since Forget erases from the list that the loop walks.
    for (const Added& added : lost)
        Forget(added);

    // Rows that were removed here, not by their model, leave the model, too.
    for (const auto& [added, rows] : removed)
        added->model->removeRows(rows.first, rows.count);
    if (!bySource)
        RemoveChildrenFromSource(parent, first, last);
}

void CCombinationModel::RemoveChildrenFromSource(const QModelIndex& parent, int first, int last)
{
    const Item* row = RowItem(parent);
    const QModelIndex sourceParent = row ? row->SourceCell(0) : QModelIndex();
    if (!sourceParent.isValid())
        return;
    const Added added = row->GetAdded();
    const int count = last - first + 1;
    // Rows of other origin may stand under the same parent. If the model has 5 children, 3 are
    // left and 2 were removed, the 2 were its own; if 5 are left, they were not, and the model is
    // left alone.
    if (Item::CountRows(*row, *added) + count == added->model->rowCount(sourceParent))
        added->model->removeRows(first, count, sourceParent);
}

void CCombinationModel::OnReset()
{
    // While rows or columns remain, the reset did not come from clear(), and the models stay
    // connected.
    if (rowCount() > 0 || columnCount() > 0)
        return;
    while (!m_models.empty()) // clear() took all rows away
        Forget(m_models.back());
}

void SortIndexByRow(QModelIndexList& indexes)
{
    // Indexes in the same row keep their order; column and parent are not compared.
    std::stable_sort(indexes.begin(), indexes.end(),
        [](const QModelIndex& left, const QModelIndex& right) { return left.row() < right.row(); });
}

} // namespace SentrelGUIToolkit
