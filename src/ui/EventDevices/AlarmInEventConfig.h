#pragma once

#include "ui/EventDevices/AbilityTrouble.h"
#include "ui/EventDevices/AlarmInItems.h"
#include "ui/EventDevices/AlarmInParams.h"
#include "ui/EventFlow/RecordEventConfig.h"

#include <mutex>

namespace Ui {
class CAlarmInEventConfig;
}

// A contact of a device, or a wireless sensor or call button of a camera, goes off.
class CAlarmInEventConfig : public CRecordEventConfig<AlarmInParams, CAlarmInItems> {
    Q_OBJECT

public:
    explicit CAlarmInEventConfig(const EventFrame& frame);
    ~CAlarmInEventConfig() override;

private:
    bool ReadAbility(const EventConfigTarget& target) override;
    std::optional<AlarmInParams> ReadRecord(const EventConfigTarget& target) override;
    bool WriteRecord(
        const EventConfigTarget& target, const AlarmInParams& record, const AlarmInParams& before) override;
    bool CopyParts(const EventConfigTarget& target, const AlarmInParams& source, AlarmInParams& record,
        const EventCopyParam& parts) const override;
    void ShowParams(const AlarmInParams& record) override;
    void UiToParams(AlarmInParams& record) const override;

    std::optional<EventItems> ChooseCopyTargets(CEventParamCopy& dialog) override;
    bool Validate() override;
    void OnSaved(bool isAllSaved) override;
    void OnCleared() override;

    bool WriteSensor(const EventConfigTarget& target, const AlarmInParams& record, const AlarmInParams& before);
    bool WriteWired(const EventConfigTarget& target, const AlarmInParams& record, const AlarmInParams& before);
    bool ShowsHoliday(const AlarmInParams& record) const { return m_isHolidayEnabled && record.HasHoliday(); }
    void ShowRowsOf(Family family);
    void ShowSensor(const auto& sensor);
    void CollectLinks(auto& sensor) const;
    void CollectName(char (&name)[32]) const;
    bool AskToReboot();

    const std::unique_ptr<Ui::CAlarmInEventConfig> m_ui;
    CScheduleChoice* m_schedule = nullptr;

    // Of the shown input's device.
    int m_abilitiesOfUser = -1; // they hold for as long as this login
    unsigned m_segmentLimit = CapabilitySet::NotGiven;
    bool m_statusNeedsReboot = false;
    bool m_isHolidayEnabled = false;
    CAbilityTrouble m_abilityTrouble;

    bool m_rebootsAfterSave = false;
    bool m_rebootsAfterCopy = false;
    std::mutex m_reboots; // the targets of a copy are written side by side
    std::map<int, QString> m_dueReboots; // by user id, with the name of an input of that device
};
