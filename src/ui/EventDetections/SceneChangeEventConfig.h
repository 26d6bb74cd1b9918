#pragma once

#include "api/records/Detections.h"
#include "ui/EventFlow/RecordEventConfig.h"

namespace Ui {
class CSceneChangeEventConfig;
}

// A camera notices that its view has changed all at once.
class CSceneChangeEventConfig : public CRecordEventConfig<SceneChangeParam> {
    Q_OBJECT

public:
    explicit CSceneChangeEventConfig(const EventFrame& frame);
    ~CSceneChangeEventConfig() override;

private:
    bool ReadAbility(const EventConfigTarget& target) override;
    std::optional<SceneChangeParam> ReadRecord(const EventConfigTarget& target) override;
    bool WriteRecord(const EventConfigTarget& target, const SceneChangeParam& record, const SceneChangeParam&) override;
    void CopyParts(
        const SceneChangeParam& source, SceneChangeParam& target, const EventCopyParam& parts) const override;
    void ShowParams(const SceneChangeParam& record) override;
    void UiToParams(SceneChangeParam& record) const override;

    const std::unique_ptr<Ui::CSceneChangeEventConfig> m_ui;
    CArmSchedule* m_schedule = nullptr;
    CapabilitySet::EventAbility m_ability;
};
