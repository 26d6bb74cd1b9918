#pragma once

#include "ui/EventFlow/DetectionEventConfig.h"

namespace Ui {
class CSceneChangeEventConfig;
}

using CSceneChangeRecordConfig = CDetectionEventConfig<SceneChangeParam, &CStreamConfigSDK::GetSceneChangeCfg,
    &CStreamConfigSDK::SetSceneChangeCfg, &CapabilitySet::EventAbility::SceneChangeDetection>;

// A camera notices that its view has changed all at once.
class CSceneChangeEventConfig : public CSceneChangeRecordConfig {
    Q_OBJECT

public:
    explicit CSceneChangeEventConfig(const EventFrame& frame);
    ~CSceneChangeEventConfig() override;

private:
    bool CopyOwnParts(const SceneChangeParam& source, SceneChangeParam& target, const Ability& ofTarget,
        const EventCopyParam& parts) const override;
    void ShowParams(const SceneChangeParam& record) override;
    void UiToParams(SceneChangeParam& record) const override;
    void OnCleared() override;

    const std::unique_ptr<Ui::CSceneChangeEventConfig> m_ui;
};
