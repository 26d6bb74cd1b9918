#pragma once

#include "ui/EventFlow/DetectionEventConfig.h"

namespace Ui {
class CDefocusEventConfig;
}

using CDefocusRecordConfig = CDetectionEventConfig<DefocusParam, &CStreamConfigSDK::GetDefocusCfg,
    &CStreamConfigSDK::SetDefocusCfg, &CapabilitySet::EventAbility::DefousDetection>;

// A camera notices that its picture is out of focus.
class CDefocusEventConfig : public CDefocusRecordConfig {
    Q_OBJECT

public:
    explicit CDefocusEventConfig(const EventFrame& frame);
    ~CDefocusEventConfig() override;

private:
    void ShowParams(const DefocusParam& record) override;
    void UiToParams(DefocusParam& record) const override;

    const std::unique_ptr<Ui::CDefocusEventConfig> m_ui;
};
