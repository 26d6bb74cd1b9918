/*
 * Keeps the names of ticked elements that leave a model and don't come back. Each row is reduced
 * to a key: a removal stores the name under it, an insertion takes it out again, and Tell reports
 * what is left. The names are read before the rows go, because afterwards the indexes no longer
 * lead to them.
 */
#include "ui/Trees/DeletedTicks.h"

#include "api/ItemRole.h"
#include "platform/common/Refuse.h"
#include "platform/modexa/Client.h"

// Of an element or a device; empty for a group.
static QString KeyOf(const QModelIndex& row)
{
    // The role is part of the key because ids of different kinds may be equal: camera 5 and alarm
    // input 5 must not replace each other.
    for (const int role : {ItemRole::CameraId, ItemRole::AlarmInputId, ItemRole::DeviceId, ItemRole::StorageServerId,
             ItemRole::CascadingServerId}) {
        if (const QVariant id = row.data(role); id.isValid())
            return QString("%1 %2").arg(role).arg(id.toUInt());
    }
    return {};
}

void CDeletedTicks::Watch(const QAbstractItemModel& model)
{
    // The old model is let go and its names are cleared, so that a report never mixes two models.
    if (m_model)
        m_model->disconnect(this);
    m_model = &model;
    m_names.clear();
    connect(m_model, &QAbstractItemModel::rowsAboutToBeRemoved, this, &CDeletedTicks::OnRowsAboutToBeRemoved);
    connect(m_model, &QAbstractItemModel::rowsInserted, this, &CDeletedTicks::OnRowsInserted);
}

void CDeletedTicks::OnRowsAboutToBeRemoved(const QModelIndex& parent, int first, int last)
{
    for (int row = first; row <= last; ++row) {
        const QModelIndex index = m_model->index(row, 0, parent);
        // The model announces only the top row of a removed branch, so the children of a group are
        // visited here. For an empty group last is -1 and the loop doesn't run.
        if (const QString key = KeyOf(index); key.isEmpty())
            OnRowsAboutToBeRemoved(index, 0, m_model->rowCount(index) - 1);
        else if (index.data(Qt::CheckStateRole) == int(Qt::Checked))
            m_names[key] = index.data().toString();
    }
}

// An element that is moved to another group comes back.
void CDeletedTicks::OnRowsInserted(const QModelIndex& parent, int first, int last)
{
    for (int row = first; row <= last; ++row) {
        const QModelIndex index = m_model->index(row, 0, parent);
        if (const QString key = KeyOf(index); key.isEmpty())
            OnRowsInserted(index, 0, m_model->rowCount(index) - 1);
        else
            m_names.remove(key);
    }
}

void CDeletedTicks::Tell(QWidget* page) const
{
    if (m_names.isEmpty())
        return;
    // The refusal has to come first: GetErrorInfo() is read after it for the text of each line.
    sentrel::Refuse(sentrel::ErrorNo::Deleted);
    QStringList lines;
    for (const QString& name : m_names)
        lines << name + ": " + Modexa::Controller().GetErrorInfo();
    Modexa::Notices().ShowFailure(lines.join('\n'), page);
}
