#pragma once

#include "api/records/Detections.h"
#include "ui/EventFlow/RecordEventConfig.h"

class CRuleEditor;
class CRuleNumber;

namespace Ui {
class CTraverseEventConfig;
}

// Something crosses a line in the picture.
class CTraverseEventConfig : public CRecordEventConfig<TraversePlaneParam> {
    Q_OBJECT

public:
    explicit CTraverseEventConfig(const EventFrame& frame);
    ~CTraverseEventConfig() override;

    void StartPreview() override;
    void StopPreview() override;

private:
    bool ReadAbility(const EventConfigTarget& target) override;
    std::optional<TraversePlaneParam> ReadRecord(const EventConfigTarget& target) override;
    bool WriteRecord(
        const EventConfigTarget& target, const TraversePlaneParam& record, const TraversePlaneParam&) override;
    void CopyParts(
        const TraversePlaneParam& source, TraversePlaneParam& target, const EventCopyParam& parts) const override;
    void ShowParams(const TraversePlaneParam& record) override;
    void UiToParams(TraversePlaneParam& record) const override;
    void OnCleared() override;

    void ShowDirection();

    const std::unique_ptr<Ui::CTraverseEventConfig> m_ui;
    CArmSchedule* m_schedule = nullptr;
    CRuleEditor* m_editor = nullptr;
    CRuleNumber* m_sensitivity = nullptr;
    CapabilitySet::EventAbility m_ability;
    bool m_isPal = true;
};
