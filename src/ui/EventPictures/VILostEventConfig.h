#pragma once

#include "ui/EventPictures/PictureEventConfig.h"

namespace Ui {
class CVILostEventConfig;
}

using CVILostRecordConfig = CPictureEventConfig<VILostStruct, VILostHolidayStruct, &PictureAlarmCfgStruct::videoLoss,
    &CapabilitySet::VideoPicAbility::VILostDetection>;

// A camera's signal disappears.
class CVILostEventConfig : public CVILostRecordConfig {
    Q_OBJECT

public:
    explicit CVILostEventConfig(const EventFrame& frame);
    ~CVILostEventConfig() override;

private:
    bool CopyOwnParts(const EventConfigTarget& target, const VILostStruct& source, VILostStruct& part,
        const Ability& ofTarget, const EventCopyParam& parts) const override;
    void ShowParams(const Record& record) override;
    void UiToParams(Record& record) const override;

    const std::unique_ptr<Ui::CVILostEventConfig> m_ui;
};
