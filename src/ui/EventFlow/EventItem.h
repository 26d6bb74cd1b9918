#pragma once

#include "api/DeviceCategory.h"
#include "api/Linkages.h"

#include <QString>

#include <memory>
#include <optional>
#include <vector>

// Where an item's settings lie, for a worker.
struct EventConfigTarget {
    int userId = -1; // -1: the device is not logged in
    int channel = -1; // of a camera; the number of an alarm input
    int index = -1; // the channel of the camera that an alarm input belongs to
    QString name;
    sentrel::ID deviceId;
    sentrel::Device::DeviceCategory category = sentrel::Device::NoDevice;
};

// A camera, alarm input or device whose events are set. It may be deleted at any time; this object then stays and
// says so. GUI thread.
class IEventItem {
public:
    virtual ~IEventItem() = default;

    virtual QString GetName() const = 0; // also when it is deleted
    virtual std::optional<EventConfigTarget> GetTarget() const = 0; // nothing when it is deleted
    virtual QString GetOfflineText() const = 0; // empty while it is on line

    virtual sentrel::ClientLinkageParam GetLinkage(int clientEvent) const = 0; // a cleared one when none is stored
    virtual sentrel::LinkageChange DescribeLinkage() const = 0; // whose linkages these are; no event yet
    virtual void WriteLog() const = 0;
};

using EventItems = std::vector<std::unique_ptr<IEventItem>>;
