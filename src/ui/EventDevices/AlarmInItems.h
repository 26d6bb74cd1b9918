#pragma once

#include "ui/EventFlow/BaseEventConfig.h"

// The alarm inputs of all groups as the items of an event.
class CAlarmInItems : public CBaseEventConfig {
    Q_OBJECT

protected:
    // Settings are copied only within a family.
    enum class Family { Wired, Wireless, CallHelp };

    CAlarmInItems(const EventFrame& frame, Kind kind);

    Family GetFamily() const; // of the shown input; also for the worker
    std::optional<EventItems> ChooseCopyTargets(CEventParamCopy& dialog) override;

private:
    class CItem;

    std::unique_ptr<IEventItem> FindItem(const QModelIndex& index) final;
    EventCopyOffer GetCopyOffer() const final;
};
