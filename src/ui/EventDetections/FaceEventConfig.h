#pragma once

#include "ui/EventFlow/DetectionEventConfig.h"

namespace Ui {
class CFaceEventConfig;
}

using CFaceRecordConfig = CDetectionEventConfig<FaceDetectParam, &CStreamConfigSDK::GetFaceDetectCfg,
    &CStreamConfigSDK::SetFaceDetectCfg, &CapabilitySet::EventAbility::FaceDetection>;

// A camera finds faces in its picture.
class CFaceEventConfig : public CFaceRecordConfig {
    Q_OBJECT

public:
    explicit CFaceEventConfig(const EventFrame& frame);
    ~CFaceEventConfig() override;

private:
    bool CopyOwnParts(const FaceDetectParam& source, FaceDetectParam& target, const Ability& ofTarget,
        const EventCopyParam& parts) const override;
    void ShowParams(const FaceDetectParam& record) override;
    void UiToParams(FaceDetectParam& record) const override;
    void OnCleared() override;

    const std::unique_ptr<Ui::CFaceEventConfig> m_ui;
};
