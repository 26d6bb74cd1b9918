#pragma once

#include "api/records/Detections.h"
#include "ui/EventDetections/InputVolume.h"
#include "ui/EventFlow/RecordEventConfig.h"

namespace Ui {
class CAudioEventConfig;
}

// A camera notices that its sound is lost, or that it suddenly changes. The form shows the volume as it is now.
class CAudioEventConfig : public CRecordEventConfig<AudioExceptionParam> {
    Q_OBJECT

public:
    explicit CAudioEventConfig(const EventFrame& frame);
    ~CAudioEventConfig() override;

    void StartPreview() override;
    void StopPreview() override;

private:
    using Record = AudioExceptionParam;

    bool ReadAbility(const EventConfigTarget& target) override;
    std::optional<Record> ReadRecord(const EventConfigTarget& target) override;
    bool WriteRecord(const EventConfigTarget& target, const Record& record, const Record&) override;
    void CopyParts(const Record& source, Record& target, const EventCopyParam& parts) const override;
    void ShowParams(const Record& record) override;
    void UiToParams(Record& record) const override;
    void OnSaved(bool) override;
    void OnCleared() override;
    void OnEnablingChanged() override;
    void ShowThreshold();

    const std::unique_ptr<Ui::CAudioEventConfig> m_ui;
    CScheduleChoice* m_schedule = nullptr;
    CapabilitySet::EventAbility m_ability;
    CInputVolume m_volume;
};
