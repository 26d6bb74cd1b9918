#pragma once

#include "api/records/Detections.h"
#include "ui/EventFlow/RecordEventConfig.h"

namespace Ui {
class CFaceEventConfig;
}

// A camera finds faces in its picture.
class CFaceEventConfig : public CRecordEventConfig<FaceDetectParam> {
    Q_OBJECT

public:
    explicit CFaceEventConfig(const EventFrame& frame);
    ~CFaceEventConfig() override;

private:
    bool ReadAbility(const EventConfigTarget& target) override;
    std::optional<FaceDetectParam> ReadRecord(const EventConfigTarget& target) override;
    bool WriteRecord(const EventConfigTarget& target, const FaceDetectParam& record, const FaceDetectParam&) override;
    void CopyParts(const FaceDetectParam& source, FaceDetectParam& target, const EventCopyParam& parts) const override;
    void ShowParams(const FaceDetectParam& record) override;
    void UiToParams(FaceDetectParam& record) const override;

    const std::unique_ptr<Ui::CFaceEventConfig> m_ui;
    CArmSchedule* m_schedule = nullptr;
    CapabilitySet::EventAbility m_ability;
};
