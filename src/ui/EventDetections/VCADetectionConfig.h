#pragma once

#include "api/records/Detections.h"
#include "ui/EventFlow/RecordEventConfig.h"

namespace Ui {
class CVCADetectionConfig;
}

// A device's analysis of the picture reports an exception. The client's actions are those of video loss, whose form
// also has the linked camera of both.
class CVCADetectionConfig : public CRecordEventConfig<VCADetectionParam> {
    Q_OBJECT

public:
    explicit CVCADetectionConfig(const EventFrame& frame);
    ~CVCADetectionConfig() override;

private:
    bool ReadAbility(const EventConfigTarget& target) override;
    std::optional<VCADetectionParam> ReadRecord(const EventConfigTarget& target) override;
    bool WriteRecord(
        const EventConfigTarget& target, const VCADetectionParam& record, const VCADetectionParam&) override;
    void CopyParts(
        const VCADetectionParam& source, VCADetectionParam& target, const EventCopyParam& parts) const override;
    void ShowParams(const VCADetectionParam& record) override;
    void UiToParams(VCADetectionParam& record) const override;

    const std::unique_ptr<Ui::CVCADetectionConfig> m_ui;
    CArmSchedule* m_schedule = nullptr;
    CapabilitySet::EventAbility m_ability;
};
