/*
 * Declares the settings page for line crossing. The alias binds the record type to the SDK calls
 * that read and write it and to its ability, and the page adds what is particular to lines by
 * overriding the steps for showing, collecting, copying and clearing.
 */
#pragma once

#include "ui/EventAreas/AreaEventConfig.h"
#include "ui/EventFlow/DetectionEventConfig.h"

class CRuleEditor;
class CRuleNumber;

namespace Ui {
class CTraverseEventConfig;
}

using CTraverseRecordConfig = CDetectionEventConfig<TraversePlaneParam, &CStreamConfigSDK::GetTraversePlaneCfg,
    &CStreamConfigSDK::SetTraversePlaneCfg, &CapabilitySet::EventAbility::TraversingVirtualPlane>;

// Something crosses a line in the picture.
class CTraverseEventConfig : public CAreaEventConfig<CTraverseRecordConfig> {
    Q_OBJECT

public:
    explicit CTraverseEventConfig(const EventFrame& frame);
    // Defined in the source file, where the form's type is complete, as unique_ptr needs to delete
    // it.
    ~CTraverseEventConfig() override;

private:
    bool CopyOwnParts(const TraversePlaneParam& source, TraversePlaneParam& target, const Ability& ofTarget,
        const EventCopyParam& parts) const override;
    bool HasRegions() const override;
    void ShowParams(const TraversePlaneParam& record) override;
    void UiToParams(TraversePlaneParam& record) const override;
    void OnCleared() override;

    void ShowDirection();

    const std::unique_ptr<Ui::CTraverseEventConfig> m_ui;
    // A QObject child of the page, which deletes it.
    CRuleEditor* m_editor = nullptr;
    CRuleNumber* m_sensitivity = nullptr;
};
