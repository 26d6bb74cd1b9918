#pragma once

#include "api/records/PictureAlarms.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "CapabilitySet/VideoPicAbility.h"
#include "platform/rivet/Error.h"
#include "platform/talviksdk/TalvikSDK.h"
#include "ui/EventFlow/RecordEventConfig.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"

// One event's part of a channel's picture record, with the eighth day of its schedule.
template <class Part, class Holiday> struct PictureEventRecord {
    Part part;
    Holiday holiday;
    std::uint32_t hasHoliday; // 0: the device keeps no such record
};

// What motion, tampering and video loss share. Read and Write are the adapter's calls for the part.
template <class Part, class Holiday, auto Read, auto Write>
class CPictureEventConfig : public CRecordEventConfig<PictureEventRecord<Part, Holiday>> {
protected:
    using Record = PictureEventRecord<Part, Holiday>;
    using CRecordEventConfig<Record>::CRecordEventConfig;

    bool ReadPictureAbility(const EventConfigTarget& target) // worker
    {
        unsigned error = 0;
        if (!CapabilitySet::VideoPicAbility::GetVideoPicAbility(m_ability, error, target.userId, target.channel, {}))
            return error != 0 ? FailWithDeviceCode(error) : RequireSupport(false);
        Rivet::Error::SetLastError({}); // only that tells "no holiday" from "no answer"
        m_isHolidayEnabled = CStreamConfigSDK().IsHolidayEnabled(target.userId);
        return Rivet::Error::GetLastError() == Rivet::Error::ErrorCode{} || WasUnsupported();
    }

    void ShowSchedule(const Record& record, unsigned limit)
    {
        const bool showsHoliday = m_isHolidayEnabled && record.hasHoliday;
        m_schedule->Show(record.part.schedule, limit, showsHoliday ? &record.holiday.day : nullptr);
    }

    void CollectSchedule(Record& record) const { m_schedule->Collect(record.part.schedule, &record.holiday.day); }

    static void CopySchedule(const Record& source, Record& target)
    {
        target.part.schedule = source.part.schedule;
        if (source.hasHoliday && target.hasHoliday)
            target.holiday.day = source.holiday.day;
    }

    CScheduleChoice* m_schedule = nullptr;
    CapabilitySet::VideoPicAbility m_ability;

private:
    std::optional<Record> ReadRecord(const EventConfigTarget& target) final
    {
        const CStreamConfigSDK sdk;
        const std::optional<Part> part = (sdk.*Read)(target.userId, target.channel);
        if (!part)
            return std::nullopt;
        const std::optional<Holiday> holiday = sdk.GetHolidayHandleCfg<Holiday>(target.userId, target.channel);
        if (!holiday && !WasUnsupported())
            return std::nullopt;
        return Record{*part, holiday.value_or(Holiday{}), holiday.has_value()};
    }

    // Both records or none: the holiday is taken back when the part is refused.
    bool WriteRecord(const EventConfigTarget& target, const Record& record, const Record& before) final
    {
        const bool changesHoliday = this->Differs(record.holiday, before.holiday);
        if (changesHoliday && !WriteHoliday(target, record.holiday))
            return false;
        if (!this->Differs(record.part, before.part)
            || (CStreamConfigSDK().*Write)(target.userId, target.channel, record.part) == 0)
            return true;
        if (changesHoliday)
            WriteHoliday(target, before.holiday);
        return false;
    }

    static bool WriteHoliday(const EventConfigTarget& target, const Holiday& holiday)
    {
        const int code = CStreamConfigSDK().SetHolidayHandleCfg(target.userId, target.channel, holiday);
        return code == 0 || code == TALV_ERROR_NOT_SUPPORTED;
    }

    bool m_isHolidayEnabled = false;
};
