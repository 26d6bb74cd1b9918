#pragma once

#include "api/records/Detections.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "ui/EventFlow/EnableRule.h"
#include "ui/EventFlow/LinkageTables.h"
#include "ui/EventFlow/RecordEventConfig.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"

#include <QCheckBox>

// An event whose record has one switch, a schedule, linked outputs and channels that record; all of them have attached
// widgets. Read and Write are the adapter's calls for the record.
template <class Record, auto Read, auto Write> class CDetectionEventConfig : public CRecordEventConfig<Record> {
protected:
    using CRecordEventConfig<Record>::CRecordEventConfig;

    // The limit is the device's count of segments for a day.
    void ShowDetection(const Record& record, unsigned limit)
    {
        const auto& widgets = this->GetWidgets();
        widgets.enableBoxes.front()->setChecked(IsEventEnabled(record.enabled, record.handle.handling));
        widgets.schedule->Show(record.schedule, limit);
        widgets.outputs->Show(record.handle, m_outputNumbering);
        widgets.channels->Show(record.channels.numbers);
    }

    void CollectDetection(Record& record) const
    {
        const auto& widgets = this->GetWidgets();
        CollectEnable(widgets.enableBoxes.front()->isChecked(), record.enabled, record.handle.handling);
        widgets.schedule->Collect(record.schedule);
        widgets.outputs->Collect(record.handle, m_outputNumbering);
        widgets.channels->Collect(record.channels.numbers, &record.channels.count);
    }

    static void CopyDetection(const Record& source, Record& target, const EventCopyParam& parts)
    {
        if (parts.enable)
            CopyEnable(source.enabled, source.handle.handling, target.enabled, target.handle.handling);
        if (parts.armSchedule)
            target.schedule = source.schedule;
    }

    CapabilitySet::EventAbility m_ability;
    CAlarmOutTable::Numbering m_outputNumbering = CAlarmOutTable::Numbering::FromOne;

private:
    std::optional<Record> ReadRecord(const EventConfigTarget& target) final
    {
        return (CStreamConfigSDK().*Read)(target.userId, target.channel);
    }

    bool WriteRecord(const EventConfigTarget& target, const Record& record, const Record&) final
    {
        return (CStreamConfigSDK().*Write)(target.userId, target.channel, record) == 0;
    }
};
