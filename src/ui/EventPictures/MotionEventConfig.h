/*
 * Declares the form that ties a camera's motion settings to the widgets on which they are edited.
 * The overrides are private and are reached through the base classes, which pass in the records to
 * show, fill or copy into; the other methods split that work by mode, region and switch.
 */
#pragma once

#include "ui/EventAreas/AreaEventConfig.h"
#include "ui/EventPictures/PictureEventConfig.h"

class CNumberField;

namespace Ui {
class CMotionEventConfig;
}

using CMotionRecordConfig = CPictureEventConfig<MotionDetectStruct, MotionHolidayStruct, &PictureAlarmCfgStruct::motion,
    &CapabilitySet::VideoPicAbility::MotionDetection>;

// Something moves: in the cells of a grid or, in the expert mode, in free rectangles. Only the shown mode is saved.
class CMotionEventConfig : public CAreaEventConfig<CMotionRecordConfig> {
    Q_OBJECT

public:
    explicit CMotionEventConfig(const EventFrame& frame);
    // Defined in the source file, where Ui::CMotionEventConfig is complete: m_ui needs that to
    // delete it.
    ~CMotionEventConfig() override;

private:
    // Changes only part, and returns false if the target can't take what was asked for.
    bool CopyOwnParts(const EventConfigTarget& target, const MotionDetectStruct& source, MotionDetectStruct& part,
        const Ability& ofTarget, const EventCopyParam& parts) const override;
    bool HasRegions() const override;
    void ShowParams(const Record& record) override;
    void UiToParams(Record& record) const override;
    bool Validate() override;
    void OnSaved(bool isAllSaved) override;
    void OnCleared() override;

    bool CopyRegions(const EventConfigTarget& target, const MotionDetectStruct& source, MotionDetectStruct& part,
        const Ability& ofTarget) const;
    void CopySwitch(const MotionDetectStruct& source, MotionDetectStruct& part, const Ability& ofTarget) const;

    bool IsExpert() const;
    void OnMotionModeChanged();
    void OnEnableToggled(bool isTicked);
    void ShowGridSensitivity(std::uint8_t level);
    void CollectGridSensitivity(std::uint8_t& level) const;
    void ShowGrid(const MotionDetectStruct& motion);
    void CollectGrid(MotionDetectStruct& motion) const;

    const std::unique_ptr<Ui::CMotionEventConfig> m_ui;
    // Holds the level as shown, in percent or counted from 1, so convert it before storing.
    CNumberField* m_sensitivity = nullptr;
};
