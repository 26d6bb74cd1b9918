#pragma once

#include <QDir>

#include <mutex>

namespace sentrel {

// Where the channels' snapshots lie, which are their owner's alone like the databases. Any thread.
class CSnapshotFolder {
public:
    static QDir Make();

    // The newest file of an earlier run that begins so and is still there; empty for none.
    QString FindEarlier(const QString& prefix);

private:
    std::once_flag m_listed;
    QStringList m_names; // sorted, so the newest of a channel is its last
};

} // namespace sentrel
