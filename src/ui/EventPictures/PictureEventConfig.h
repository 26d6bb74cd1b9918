#pragma once

#include "api/records/PictureAlarms.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "CapabilitySet/VideoPicAbility.h"
#include "platform/common/DeviceWork.h"
#include "platform/rivet/Error.h"
#include "platform/talviksdk/TalvikSDK.h"
#include "ui/EventFlow/CopyRules.h"
#include "ui/EventFlow/RecordEventConfig.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"

// One event's part of a channel's picture record, with the eighth day of its schedule.
template <class Part, class Holiday> struct PictureEventRecord {
    Part part;
    Holiday holiday;
    std::uint32_t hasHoliday; // 0: the device keeps no such record
    PictureAlarmCfgStruct whole; // as it was read; a write changes only the part

    static auto GetFields(auto& r) { return FieldList(r.part, r.holiday); }
};

// What motion, tampering and video loss share. Place is the event's part of the picture record, Offer its part of a
// camera's abilities.
template <class Part, class Holiday, Part PictureAlarmCfgStruct::* Place, auto Offer>
class CPictureEventConfig : public CRecordEventConfig<PictureEventRecord<Part, Holiday>> {
protected:
    using Record = PictureEventRecord<Part, Holiday>;
    using CRecordEventConfig<Record>::CRecordEventConfig;
    using Ability = std::remove_cvref_t<decltype(std::declval<CapabilitySet::VideoPicAbility>().*Offer)>;

    // Of the shown camera.
    const Ability& GetAbility() const { return m_ability; }

    bool ReadAbility(const EventConfigTarget& target) override
    {
        if (!ReadAbility(m_ability, target))
            return false;
        Rivet::Error::SetLastError({}); // only that tells "no holiday" from "no answer"
        m_isHolidayEnabled = CStreamConfigSDK().IsHolidayEnabled(target.userId);
        return Rivet::Error::GetLastError() == Rivet::Error::ErrorCode{} || WasUnsupported();
    }

    void ShowSchedule(const Record& record)
    {
        m_schedule->Show(
            record.part.schedule, m_ability.alarmTime, ShowsHoliday(record) ? &record.holiday.day : nullptr);
    }

    void CollectSchedule(Record& record) const { m_schedule->Collect(record.part.schedule, &record.holiday.day); }

    CScheduleChoice* m_schedule = nullptr;

private:
    // Worker, for all but the schedule. False when the target can't take it; the last error says why.
    virtual bool CopyOwnParts(const EventConfigTarget& target, const Part& source, Part& part, const Ability& ofTarget,
        const EventCopyParam& parts) const = 0;

    static bool ReadAbility(Ability& ability, const EventConfigTarget& target)
    {
        CapabilitySet::VideoPicAbility all;
        unsigned error = 0;
        if (!CapabilitySet::VideoPicAbility::GetVideoPicAbility(all, error, target.userId, target.channel, {}))
            return error != 0 ? FailWithDeviceCode(error) : RequireSupport(false);
        ability = all.*Offer;
        return RequireSupport(ability.valid);
    }

    // A device whose holidays are off still keeps a plan for them, which nobody sees.
    bool ShowsHoliday(const Record& record) const { return m_isHolidayEnabled && record.hasHoliday; }

    bool CopyParts(
        const EventConfigTarget& target, const Record& source, Record& record, const EventCopyParam& parts) const final
    {
        Ability ability;
        if (!ReadAbility(ability, target)
            || (parts.armSchedule && !CopyWeek(source.part.schedule, record.part.schedule, ability.alarmTime)))
            return false;
        if (parts.armSchedule && ShowsHoliday(source) && record.hasHoliday
            && !CopyDay(source.holiday.day, record.holiday.day, ability.alarmTime))
            return false;
        return CopyOwnParts(target, source.part, record.part, ability, parts);
    }

    std::optional<Record> ReadRecord(const EventConfigTarget& target) final
    {
        const auto holiday = CStreamConfigSDK().GetHolidayHandleCfg<Holiday>(target.userId, target.channel);
        if (!holiday && !WasUnsupported())
            return std::nullopt;
        // Last, since a write sends all of it back: others may set the other parts meanwhile.
        const auto whole = DeviceConfig::Read<PictureAlarmCfgStruct>(target.userId, target.channel);
        if (!whole)
            return std::nullopt;
        return Record{(*whole).*Place, holiday.value_or(Holiday{}), holiday.has_value(), *whole};
    }

    // Both records or none: the holiday is taken back when the part is refused.
    bool WriteRecord(const EventConfigTarget& target, const Record& record, const Record& before) final
    {
        const bool changesHoliday = this->Differs(record.holiday, before.holiday);
        if (changesHoliday && !WriteHoliday(target, record.holiday))
            return false;
        if (!this->Differs(record.part, before.part) || WritePart(target, record))
            return true;
        const sentrel::CDeviceWork asksAgain; // even a device that has just left a call unanswered
        if (changesHoliday)
            WriteHoliday(target, before.holiday);
        return false;
    }

    static bool WritePart(const EventConfigTarget& target, const Record& record)
    {
        PictureAlarmCfgStruct whole = record.whole;
        whole.*Place = record.part;
        return DeviceConfig::Write(target.userId, target.channel, whole) == 0;
    }

    static bool WriteHoliday(const EventConfigTarget& target, const Holiday& holiday)
    {
        const int code = CStreamConfigSDK().SetHolidayHandleCfg(target.userId, target.channel, holiday);
        return code == 0 || code == TALV_ERROR_NOT_SUPPORTED;
    }

    Ability m_ability;
    bool m_isHolidayEnabled = false;
};
