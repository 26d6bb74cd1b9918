#pragma once

#include "ui/EventPictures/PictureEventConfig.h"

class CSliderEdit;

namespace Ui {
class CTamperEventConfig;
}

using CTamperRecordConfig = CPictureEventConfig<HideAlarmStruct, HideAlarmHolidayStruct,
    &CStreamConfigSDK::GetHideAlarmCfg, &CStreamConfigSDK::SetHideAlarmCfg>;

// Somebody covers a rectangle of a camera's view.
class CTamperEventConfig : public CTamperRecordConfig {
    Q_OBJECT

public:
    explicit CTamperEventConfig(const EventFrame& frame);
    ~CTamperEventConfig() override;

    void StartPreview() override;
    void StopPreview() override;

private:
    bool ReadAbility(const EventConfigTarget& target) override;
    void CopyParts(const Record& source, Record& target, const EventCopyParam& parts) const override;
    void ShowParams(const Record& record) override;
    void UiToParams(Record& record) const override;
    void OnCleared() override;

    void CollectSensitivity(HideAlarmStruct& tampering) const;
    void EditCoverRect(const QRect& cover);

    const std::unique_ptr<Ui::CTamperEventConfig> m_ui;
    CSliderEdit* m_sensitivity = nullptr;
};
