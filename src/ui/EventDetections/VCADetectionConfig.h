#pragma once

#include "ui/EventFlow/DetectionEventConfig.h"

namespace Ui {
class CVCADetectionConfig;
}

using CVCARecordConfig = CDetectionEventConfig<VCADetectionParam, &CStreamConfigSDK::GetVCADetectionCfg,
    &CStreamConfigSDK::SetVCADetectionCfg, &CapabilitySet::EventAbility::VCADetection>;

// A device's analysis of the picture reports an exception.
class CVCADetectionConfig : public CVCARecordConfig {
    Q_OBJECT

public:
    explicit CVCADetectionConfig(const EventFrame& frame);
    ~CVCADetectionConfig() override;

private:
    void ShowParams(const VCADetectionParam& record) override;
    void UiToParams(VCADetectionParam& record) const override;

    const std::unique_ptr<Ui::CVCADetectionConfig> m_ui;
};
