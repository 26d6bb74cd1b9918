#pragma once

#include "ui/EventDetections/InputVolume.h"
#include "ui/EventFlow/DetectionEventConfig.h"

namespace Ui {
class CAudioEventConfig;
}

using CAudioRecordConfig = CDetectionEventConfig<AudioExceptionParam, &CStreamConfigSDK::GetAudioExceptionCfg,
    &CStreamConfigSDK::SetAudioExceptionCfg, &CapabilitySet::EventAbility::VoiceDetection>;

// A camera notices that its sound is lost, or that it suddenly changes. The form shows the volume as it is now.
class CAudioEventConfig : public CAudioRecordConfig {
    Q_OBJECT

public:
    explicit CAudioEventConfig(const EventFrame& frame);
    ~CAudioEventConfig() override;

    void StartPreview() override;
    void StopPreview() override;

private:
    using Record = AudioExceptionParam;

    bool CopyOwnParts(const Record& source, Record& target, const Ability&, const EventCopyParam& parts) const override;
    void ShowParams(const Record& record) override;
    void UiToParams(Record& record) const override;
    void OnSaved(bool) override;
    void OnCleared() override;
    void OnEnablingChanged() override;
    void ShowThreshold();

    const std::unique_ptr<Ui::CAudioEventConfig> m_ui;
    CScheduleChoice* m_schedule = nullptr;
    CInputVolume m_volume;
};
