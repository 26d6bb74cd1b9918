/*
 * Remembers the group or element whose current row is being removed and makes its new row current
 * when that is inserted. The removal handler asks the group manager whether the entity still
 * exists; if so, it stores it in m_moved and starts the timer. The wait ends when an insertion
 * brings the row back or when the timer runs out.
 */
#include "ui/Trees/MovedRow.h"

#include "api/ItemRole.h"
#include "logical/Entity/GroupManager.h"
#include "ui/Trees/RowId.h"

using sentrel::ID;

static constexpr std::chrono::milliseconds LongestMove{1000};

CMovedRow::Entity CMovedRow::Entity::Of(const QModelIndex& row)
{
    // The group role comes last, so a row that answers to an element role counts as that element.
    for (const int role : {ItemRole::CameraId, ItemRole::AlarmInputId, ItemRole::DecodeOutputId, ItemRole::GroupId}) {
        if (const ID id = RowId(row, role); id != -1)
            return {role, id};
    }
    return {};
}

// The group manager knows it at once, the rows follow.
bool CMovedRow::Entity::Exists() const
{
    const auto& groups = Rivet::The<sentrel::CGroupManager>();
    switch (IdRole) {
    case ItemRole::CameraId:
        return groups.FindCamera(Id) != nullptr;
    case ItemRole::AlarmInputId:
        return groups.FindAlarmInput(Id) != nullptr;
    case ItemRole::DecodeOutputId:
        return groups.FindDecodeOutput(Id) != nullptr;
    case ItemRole::GroupId:
        return groups.FindGroup(Id) != nullptr;
    default:
        return false;
    }
}

CMovedRow::CMovedRow(QAbstractItemView& view, AfterDeletion afterDeletion)
    : QObject(&view)
    , m_view(view)
    , m_afterDeletion(afterDeletion)
{
    m_patience.setSingleShot(true);
    connect(&m_patience, &QTimer::timeout, this, &CMovedRow::OnLost);
}

void CMovedRow::Watch(QAbstractItemModel* model)
{
    if (m_model)
        m_model->disconnect(this);
    m_model = model;
    m_moved = {};
    if (!model)
        return;
    connect(model, &QAbstractItemModel::rowsAboutToBeRemoved, this, &CMovedRow::OnRowsAboutToBeRemoved);
    connect(model, &QAbstractItemModel::rowsInserted, this, &CMovedRow::OnRowsInserted);
    // Keeps the next Watch() from disconnecting a model that is gone.
    connect(model, &QObject::destroyed, this, [this] { m_model = nullptr; });
}

// Another row that the operator chooses meanwhile counts at once.
bool CMovedRow::IsUnderWay() const
{
    const QModelIndex current = m_view.currentIndex();
    return m_moved != Entity() && (!current.isValid() || Entity::Of(current) == m_moved);
}

void CMovedRow::OnRowsAboutToBeRemoved(const QModelIndex& parent, int first, int last)
{
    const QModelIndex current = m_view.currentIndex();
    QModelIndex leaving = current;
    // The current row also leaves when a row above it is removed. For a camera in group 1, removal
    // of top-level row 1 climbs from the camera to the group and finds it in the range.
    while (leaving.isValid() && leaving.parent() != parent)
        leaving = leaving.parent();
    if (!leaving.isValid() || leaving.row() < first || leaving.row() > last)
        return;
    const Entity entity = Entity::Of(current);
    const bool isMoved = entity.Exists();
    if (isMoved) {
        m_moved = entity;
        m_patience.start(LongestMove);
    }
    // For a deleted row under Neighbour the selection is left alone, and the view picks the next
    // row itself.
    if (isMoved || m_afterDeletion == Nothing)
        m_view.selectionModel()->clear();
}

void CMovedRow::OnRowsInserted()
{
    if (!IsUnderWay())
        return;
    // Searches the whole tree, since the row may return inside an inserted group. An unrelated
    // insertion finds nothing, and the wait goes on.
    const QModelIndex row = m_model
                                ->match(m_model->index(0, 0), m_moved.IdRole, m_moved.Id.AsUnsigned(), 1,
                                    Qt::MatchExactly | Qt::MatchRecursive)
                                .value(0);
    if (!row.isValid())
        return;
    m_view.setCurrentIndex(row);
    // Cleared after the row is current, so slots called by that change still find the move under
    // way. The timer runs on, but with m_moved empty OnLost() sends nothing.
    m_moved = {};
}

void CMovedRow::OnLost()
{
    // Has to be read before m_moved is cleared. It is false when another row was chosen meanwhile.
    const bool isLost = IsUnderWay();
    m_moved = {};
    if (isLost)
        emit SignalLost();
}
