#pragma once

#include "platform/toolkit/Singleton.h"

#include <QTimer>

#include <string>

// Watches the disks of snapshots and clips, and the memory. The shell makes it (CObjectSingleton). GUI thread.
class CSystemStatusMonitor : public QObject {
    Q_OBJECT

public:
    CSystemStatusMonitor(const std::string& snapshotFolder, const std::string& recordFolder);

    // Of the watched folder's disk, now.
    bool IsSnapshotSpaceEnough() const { return IsSnapshotSpaceEnoughForPath(m_snapshotFolder); }
    bool IsRecordSapceEnough() const { return IsRecordSpaceEnoughForPath(m_recordFolder); }
    // A folder that does not exist is judged by its nearest parent that does.
    bool IsSnapshotSpaceEnoughForPath(const std::string& folder) const;
    bool IsRecordSpaceEnoughForPath(const std::string& folder) const;

    void SetSnapshotPath(const std::string& folder) { m_snapshotFolder = folder; }
    void SetRecordPath(const std::string& folder) { m_recordFolder = folder; }
    // What counts as enough; it is looked at at once.
    void SetMinimumSpace(qint64 snapshotBytes, qint64 recordBytes);

signals:
    // Once for each shortage.
    void SignalRecordSpaceNotEnough();
    void SignalMemoryNotEnough();

private:
    void Look();

    static constexpr qint64 Megabyte = 1024 * 1024;

    std::string m_snapshotFolder;
    std::string m_recordFolder;
    qint64 m_snapshotBytes = 64 * Megabyte;
    qint64 m_recordBytes = 512 * Megabyte;
    bool m_isDiskShort = false;
    bool m_isMemoryShort = false;
    QTimer m_timer;
};

namespace Modexa {

// It stands as long as the controller.
inline CSystemStatusMonitor& StatusMonitor()
{
    return *SentrelGUIToolkit::CObjectSingleton<CSystemStatusMonitor>::Instance();
}

} // namespace Modexa
