#pragma once

#include "ui/EventAreas/AreaEventConfig.h"
#include "ui/EventPictures/PictureEventConfig.h"

class CNumberField;

namespace Ui {
class CTamperEventConfig;
}

using CTamperRecordConfig = CPictureEventConfig<HideAlarmStruct, HideAlarmHolidayStruct,
    &CStreamConfigSDK::GetHideAlarmCfg, &CStreamConfigSDK::SetHideAlarmCfg>;

// Somebody covers a rectangle of a camera's view.
class CTamperEventConfig : public CAreaEventConfig<CTamperRecordConfig> {
    Q_OBJECT

public:
    explicit CTamperEventConfig(const EventFrame& frame);
    ~CTamperEventConfig() override;

private:
    bool ReadAbility(const EventConfigTarget& target) override;
    void CopyParts(const Record& source, Record& target, const EventCopyParam& parts) const override;
    void ShowParams(const Record& record) override;
    void UiToParams(Record& record) const override;
    void OnCleared() override;

    void CollectSensitivity(HideAlarmStruct& tampering) const;

    const std::unique_ptr<Ui::CTamperEventConfig> m_ui;
    CNumberField* m_sensitivity = nullptr;
};
