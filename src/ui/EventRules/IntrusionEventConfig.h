#pragma once

#include "api/records/Detections.h"
#include "ui/EventFlow/RecordEventConfig.h"

class CRuleEditor;
class CRuleNumber;

namespace Ui {
class CIntrusionEventConfig;
}

// Something stays in a region of the picture.
class CIntrusionEventConfig : public CRecordEventConfig<FieldDetectionParam> {
    Q_OBJECT

public:
    explicit CIntrusionEventConfig(const EventFrame& frame);
    ~CIntrusionEventConfig() override;

    void StartPreview() override;
    void StopPreview() override;

private:
    bool ReadAbility(const EventConfigTarget& target) override;
    std::optional<FieldDetectionParam> ReadRecord(const EventConfigTarget& target) override;
    bool WriteRecord(
        const EventConfigTarget& target, const FieldDetectionParam& record, const FieldDetectionParam&) override;
    void CopyParts(
        const FieldDetectionParam& source, FieldDetectionParam& target, const EventCopyParam& parts) const override;
    void ShowParams(const FieldDetectionParam& record) override;
    void UiToParams(FieldDetectionParam& record) const override;
    void OnCleared() override;

    const std::unique_ptr<Ui::CIntrusionEventConfig> m_ui;
    CArmSchedule* m_schedule = nullptr;
    CRuleEditor* m_editor = nullptr;
    CRuleNumber* m_sensitivity = nullptr;
    CRuleNumber* m_duration = nullptr;
    CRuleNumber* m_rate = nullptr;
    CapabilitySet::EventAbility m_ability;
    bool m_isPal = true;
};
