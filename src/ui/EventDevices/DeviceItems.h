#pragma once

#include "ui/EventFlow/BaseEventConfig.h"

// All devices, subsystems and servers as the items of an event.
class CDeviceItems : public CBaseEventConfig {
    Q_OBJECT

protected:
    CDeviceItems(const EventFrame& frame, Kind kind);

    // False for the storage servers that have no such settings. Any thread.
    static bool HasExceptions(sentrel::ID deviceId, sentrel::Device::DeviceCategory category);

private:
    std::unique_ptr<IEventItem> FindItem(const QModelIndex& index) final;
    std::optional<EventItems> ChooseCopyTargets(CEventParamCopy& dialog) final;
    void OnRowsAboutToBeRemoved(const QModelIndex& parent, int first, int last);
};
