#pragma once

#include "api/records/Detections.h"
#include "ui/EventFlow/RecordEventConfig.h"

namespace Ui {
class CDefocusEventConfig;
}

// A camera notices that its picture is out of focus.
class CDefocusEventConfig : public CRecordEventConfig<DefocusParam> {
    Q_OBJECT

public:
    explicit CDefocusEventConfig(const EventFrame& frame);
    ~CDefocusEventConfig() override;

private:
    bool ReadAbility(const EventConfigTarget& target) override;
    std::optional<DefocusParam> ReadRecord(const EventConfigTarget& target) override;
    bool WriteRecord(const EventConfigTarget& target, const DefocusParam& record, const DefocusParam&) override;
    void CopyParts(const DefocusParam& source, DefocusParam& target, const EventCopyParam& parts) const override;
    void ShowParams(const DefocusParam& record) override;
    void UiToParams(DefocusParam& record) const override;

    const std::unique_ptr<Ui::CDefocusEventConfig> m_ui;
    CapabilitySet::EventAbility m_ability;
};
