#pragma once

#include "api/records/AuxAlarms.h"
#include "CapabilitySet/AlarmAbility.h"
#include "ui/EventFlow/RecordEventConfig.h"

namespace Ui {
class CPirAlarmEventConfig;
}

// A camera's passive infrared sensor.
class CPirAlarmEventConfig : public CRecordEventConfig<PirAlarmStruct> {
    Q_OBJECT

public:
    explicit CPirAlarmEventConfig(const EventFrame& frame);
    ~CPirAlarmEventConfig() override;

private:
    EventCopyOffer GetCopyOffer() const override;
    bool ReadAbility(const EventConfigTarget& target) override;
    std::optional<PirAlarmStruct> ReadRecord(const EventConfigTarget& target) override;
    bool WriteRecord(const EventConfigTarget& target, const PirAlarmStruct& record, const PirAlarmStruct&) override;
    bool CopyParts(const EventConfigTarget& target, const PirAlarmStruct& source, PirAlarmStruct& record,
        const EventCopyParam& parts) const override;
    void ShowParams(const PirAlarmStruct& record) override;
    void UiToParams(PirAlarmStruct& record) const override;
    void OnCleared() override;

    const std::unique_ptr<Ui::CPirAlarmEventConfig> m_ui;
    CScheduleChoice* m_schedule = nullptr;
    CapabilitySet::PIRAlarmOfAA m_offer;
    bool m_isNameEdited = false; // else its bytes stay, even those that the field cannot show
};
