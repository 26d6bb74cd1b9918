#pragma once

#include "api/Device.h"
#include "api/ItemRole.h"
#include "platform/modexa/models/QueuedUpdate.h"
#include "platform/toolkit/StandardItemModel.h"

#include <unordered_map>

namespace Modexa {

class CSnapshotTaker;

// What a row shows. The role of its id and the id tell it from its neighbours.
struct DeviceRow {
    int NodeType = -1; // -1: none
    int IdRole = 0;
    sentrel::ID Id;
    QString Text;
    QList<std::pair<int, QVariant>> Data; // further roles
    std::vector<DeviceRow> Children;
};

// Rows that follow a manager's devices. Callers may write roles of their own into them. GUI thread.
class CAbstractDeviceMgrModel : public SentrelGUIToolkit::CStandardItemModel {
    Q_OBJECT

public:
    explicit CAbstractDeviceMgrModel(QObject* parent);
    ~CAbstractDeviceMgrModel() override;

    // Null for an unknown id. While its row is announced as about to go, a device is still found.
    sentrel::IAbstractDevice* GetDevice(sentrel::ID id) const { return Find(m_devices, id); }
    sentrel::IAbstractChannel* GetChannel(sentrel::ID id) const { return Find(m_channels, id); }
    sentrel::IAbstractAlarmInput* GetAlarmInput(sentrel::ID id) const { return Find(m_alarmInputs, id); }
    sentrel::IAbstractDecodeOutput* GetDecodeOutput(sentrel::ID id) const { return Find(m_decodeOutputs, id); }

signals:
    void SignalUpdated(); // also where no row has changed: a device may have logged in or out

protected:
    // The rows as they should be now. Reads the manager.
    virtual std::vector<DeviceRow> ReadRows() = 0;
    void UpdateRows();
    void RequestUpdate() { m_update.Request(); } // any thread

    enum Elements : int { NoElements = 0, Channels = 1, AlarmInputs = 2, DecodeOutputs = 4 };
    DeviceRow DescribeDevice(sentrel::IAbstractDevice& device, int elements);

private:
    template <class T> static T* Find(const std::unordered_map<int, T*>& objects, sentrel::ID id)
    {
        const auto found = objects.find(id);
        return found == objects.end() ? nullptr : found->second;
    }

    QStandardItem* MakeItem(const DeviceRow& row);
    void UpdateChildren(QStandardItem& parent, const std::vector<DeviceRow>& rows);
    void OnSnapshotTaken(sentrel::ID channelID, const QString& path);
    static DeviceRow DescribeElement(int nodeType, int idRole, sentrel::ID id, const std::string& name);

    CQueuedUpdate m_update;
    std::unique_ptr<CSnapshotTaker> m_snapshots;
    std::unordered_map<int, sentrel::IAbstractDevice*> m_devices;
    std::unordered_map<int, sentrel::IAbstractChannel*> m_channels;
    std::unordered_map<int, sentrel::IAbstractAlarmInput*> m_alarmInputs;
    std::unordered_map<int, sentrel::IAbstractDecodeOutput*> m_decodeOutputs;
};

} // namespace Modexa
