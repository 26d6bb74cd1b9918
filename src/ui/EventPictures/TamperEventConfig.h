#pragma once

#include "ui/EventAreas/AreaEventConfig.h"
#include "ui/EventPictures/PictureEventConfig.h"

class CNumberField;

namespace Ui {
class CTamperEventConfig;
}

using CTamperRecordConfig = CPictureEventConfig<HideAlarmStruct, HideAlarmHolidayStruct,
    &PictureAlarmCfgStruct::tampering, &CapabilitySet::VideoPicAbility::HideDetection>;

// Somebody covers a rectangle of a camera's view.
class CTamperEventConfig : public CAreaEventConfig<CTamperRecordConfig> {
    Q_OBJECT

public:
    explicit CTamperEventConfig(const EventFrame& frame);
    ~CTamperEventConfig() override;

private:
    bool CopyOwnParts(const EventConfigTarget& target, const HideAlarmStruct& source, HideAlarmStruct& part,
        const Ability& ofTarget, const EventCopyParam& parts) const override;
    bool HasRegions() const override;
    void ShowParams(const Record& record) override;
    void UiToParams(Record& record) const override;
    void OnCleared() override;

    bool CopyCover(const EventConfigTarget& target, const HideAlarmStruct& source, HideAlarmStruct& part) const;
    void CollectSensitivity(HideAlarmStruct& tampering) const;

    const std::unique_ptr<Ui::CTamperEventConfig> m_ui;
    CNumberField* m_sensitivity = nullptr;
};
