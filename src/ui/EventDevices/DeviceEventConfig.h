#pragma once

#include "api/records/Exceptions.h"
#include "ui/EventDevices/AbilityTrouble.h"
#include "ui/EventDevices/DeviceItems.h"
#include "ui/EventFlow/RecordEventConfig.h"

namespace Ui {
class CDeviceEventConfig;
}

// A cascading server has the extended record, all others the plain one. The other stays zero.
struct ExceptionParams {
    ExceptionCfgStruct plain;
    ExceptionCfgExStruct extended;

    static auto GetFields(auto& r) { return FieldList(r.plain, r.extended); }
};
static_assert(std::has_unique_object_representations_v<ExceptionParams>);

// A device's own troubles: a full disk, an illegal access, heat. One type is shown at a time, and all are saved
// together.
class CDeviceEventConfig : public CRecordEventConfig<ExceptionParams, CDeviceItems> {
    Q_OBJECT

public:
    struct ExceptionType;

    explicit CDeviceEventConfig(const EventFrame& frame);
    ~CDeviceEventConfig() override;

private:
    bool ReadAbility(const EventConfigTarget& target) override;
    std::optional<ExceptionParams> ReadRecord(const EventConfigTarget& target) override;
    bool WriteRecord(const EventConfigTarget& target, const ExceptionParams& record, const ExceptionParams&) override;
    bool CopyParts(const EventConfigTarget&, const ExceptionParams& source, ExceptionParams& record,
        const EventCopyParam& parts) const override;
    void ShowParams(const ExceptionParams& record) override;
    void UiToParams(ExceptionParams& record) const override;

    std::vector<int> GetClientEvents() const override;
    int GetShownClientEvent() const override;
    bool NeedsLinks() const override { return !IsExtended(); }
    bool Validate() override;
    void OnCleared() override;
    void OnEnablingChanged() override;

    bool IsExtended() const;
    bool Shows(int extendedCode) const;
    void FillTypes();
    void ShowRows();
    void ShowExtended(const ExceptionCfgExStruct& record);
    void CollectExtended(ExceptionCfgExStruct& record) const;
    void OnExceptionTypeChanged(int index);

    const std::unique_ptr<Ui::CDeviceEventConfig> m_ui;
    CScheduleChoice* m_schedule = nullptr;
    CAbilityTrouble m_abilityTrouble;
    std::vector<const ExceptionType*> m_types; // of the shown device, in the order of the combo
    const ExceptionType* m_shownType = nullptr;
};
