#pragma once

#include "ui/EventAreas/AreaEventConfig.h"
#include "ui/EventFlow/DetectionEventConfig.h"

class CRuleEditor;
class CRuleNumber;

namespace Ui {
class CIntrusionEventConfig;
}

using CIntrusionRecordConfig = CDetectionEventConfig<FieldDetectionParam, &CStreamConfigSDK::GetFieldDetectionCfg,
    &CStreamConfigSDK::SetFieldDetectionCfg, &CapabilitySet::EventAbility::FieldDetection>;

// Something stays in a region of the picture.
class CIntrusionEventConfig : public CAreaEventConfig<CIntrusionRecordConfig> {
    Q_OBJECT

public:
    explicit CIntrusionEventConfig(const EventFrame& frame);
    ~CIntrusionEventConfig() override;

private:
    bool CopyOwnParts(const FieldDetectionParam& source, FieldDetectionParam& target, const Ability& ofTarget,
        const EventCopyParam& parts) const override;
    bool HasRegions() const override;
    void ShowParams(const FieldDetectionParam& record) override;
    void UiToParams(FieldDetectionParam& record) const override;
    bool Validate() override;
    void OnCleared() override;

    const std::unique_ptr<Ui::CIntrusionEventConfig> m_ui;
    CRuleEditor* m_editor = nullptr;
    CRuleNumber* m_sensitivity = nullptr;
    CRuleNumber* m_duration = nullptr;
    CRuleNumber* m_rate = nullptr;
};
