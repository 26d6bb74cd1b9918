#pragma once

#include "api/records/Detections.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "ui/EventFlow/CopyRules.h"
#include "ui/EventFlow/EnableRule.h"
#include "ui/EventFlow/LinkageTables.h"
#include "ui/EventFlow/RecordEventConfig.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"

#include <QCheckBox>

// An event whose record has one switch and linked outputs, and mostly a schedule and channels that record; all of them
// have attached widgets. Read and Write are the adapter's calls for the record, Offer is the event's part of a camera's
// abilities.
template <class Record, auto Read, auto Write, auto Offer>
class CDetectionEventConfig : public CRecordEventConfig<Record> {
protected:
    using CRecordEventConfig<Record>::CRecordEventConfig;
    using Ability = std::remove_cvref_t<decltype(std::declval<CapabilitySet::EventAbility>().*Offer)>;

    // Of the shown camera.
    const Ability& GetAbility() const { return m_ability; }

    // The limit is the device's count of segments for a day.
    void ShowDetection(const Record& record)
    {
        const auto& widgets = this->GetWidgets();
        widgets.enableBoxes.front()->setChecked(IsEventEnabled(record.enabled, record.handle.handling));
        widgets.outputs->Show(record.handle, m_outputNumbering);
        if constexpr (requires { record.schedule; })
            widgets.schedule->Show(record.schedule, m_ability.alarmTime);
        if constexpr (requires { record.channels; })
            widgets.channels->Show(record.channels.numbers);
    }

    void CollectDetection(Record& record) const
    {
        const auto& widgets = this->GetWidgets();
        CollectEnable(widgets.enableBoxes.front()->isChecked(), record.enabled, record.handle.handling);
        widgets.outputs->Collect(record.handle, m_outputNumbering);
        if constexpr (requires { record.schedule; })
            widgets.schedule->Collect(record.schedule);
        if constexpr (requires { record.channels; })
            widgets.channels->Collect(record.channels.numbers, &record.channels.count);
    }

    bool ReadAbility(const EventConfigTarget& target) override { return ReadAbility(m_ability, target); }

    CAlarmOutTable::Numbering m_outputNumbering = CAlarmOutTable::Numbering::FromOne;

private:
    // For what the record has beyond the usual.
    virtual bool CopyOwnParts(const Record& /*source*/, Record& /*target*/, const Ability& /*ofTarget*/,
        const EventCopyParam& /*parts*/) const
    {
        return true;
    }

    static bool ReadAbility(Ability& ability, const EventConfigTarget& target)
    {
        CapabilitySet::EventAbility all;
        if (!ReadEventAbility(all, target.userId, target.channel))
            return false;
        ability = all.*Offer;
        return RequireSupport(ability.valid);
    }

    bool CopyParts(
        const EventConfigTarget& target, const Record& source, Record& record, const EventCopyParam& parts) const final
    {
        Ability ability;
        if (!ReadAbility(ability, target))
            return false;
        if (parts.enable)
            CopyEnable(source.enabled, source.handle.handling, record.enabled, record.handle.handling);
        if constexpr (requires { record.schedule; }) {
            if (parts.armSchedule && !CopyWeek(source.schedule, record.schedule, ability.alarmTime))
                return false;
        }
        return CopyOwnParts(source, record, ability, parts);
    }

    std::optional<Record> ReadRecord(const EventConfigTarget& target) final
    {
        return (CStreamConfigSDK().*Read)(target.userId, target.channel);
    }

    bool WriteRecord(const EventConfigTarget& target, const Record& record, const Record&) final
    {
        return (CStreamConfigSDK().*Write)(target.userId, target.channel, record) == 0;
    }

    Ability m_ability;
};
