/*
 * Starts with the picture on the disk, if there is one, and asks CSnapshotTaker for another
 * whenever SnapshotPath becomes invalid.
 */
#include "platform/modexa/models/ChannelItem.h"

#include "api/ItemRole.h"
#include "platform/modexa/models/SnapshotTaker.h"

#include <QFile>

namespace Modexa {

CChannelItem::CChannelItem(sentrel::IAbstractChannel& channel, CSnapshotTaker& snapshots)
    : m_channel(channel)
    , m_snapshots(snapshots)
{
    const QString path = QString::fromStdString(channel.GetSnapshotPath());
    // A missing file gives an invalid value, which requests a picture at once.
    setData(QFile::exists(path) ? QVariant(path) : QVariant(), ItemRole::SnapshotPath);
}

void CChannelItem::setData(const QVariant& value, int role)
{
    QStandardItem::setData(value, role);
    if (role == ItemRole::SnapshotPath && !value.isValid())
        m_snapshots.Take(m_channel);
}

} // namespace Modexa
