#include "ui/EventDetections/VCADetectionConfig.h"

#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "ui/EventFlow/ArmSchedule.h"
#include "ui/EventFlow/EnableRule.h"

#include "ui_VCADetectionConfig.h"

CVCADetectionConfig::CVCADetectionConfig(const EventFrame& frame)
    : CRecordEventConfig(frame,
        {.title = tr("VCA Exception Configuration"),
            .copyCode = EventCopyCode::VcaException,
            .clientEvent = sentrel::ClientEvent::VideoException,
            .locksTypeChooser = false,
            .countsAnalogFromOne = true})
    , m_ui(std::make_unique<Ui::CVCADetectionConfig>())
{
    m_ui->setupUi(this);
    m_schedule = new CArmSchedule(
        m_ui->m_pcomboBox_VCADSchedule, m_ui->m_pBtnTemplate_VCADetection, ScheduleTemplateKind::Motion, this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_VCADetection},
        .container = m_ui->m_pFrameContainer_VCAD,
        .clientActions = m_ui->m_pTableWidget_VCAD_Other,
        .outputs = m_ui->m_pTableWidget_VCAD_Alarmout,
        .channels = m_ui->m_pTableWidget_VCAD_Record,
        .schedule = m_schedule});
}

CVCADetectionConfig::~CVCADetectionConfig() = default;

bool CVCADetectionConfig::ReadAbility(const EventConfigTarget& target)
{
    return ReadEventAbility(m_ability, target.userId, target.channel) && RequireSupport(m_ability.VCADetection.valid);
}

std::optional<VCADetectionParam> CVCADetectionConfig::ReadRecord(const EventConfigTarget& target)
{
    return CStreamConfigSDK().GetVCADetectionCfg(target.userId, target.channel);
}

bool CVCADetectionConfig::WriteRecord(
    const EventConfigTarget& target, const VCADetectionParam& record, const VCADetectionParam&)
{
    return CStreamConfigSDK().SetVCADetectionCfg(target.userId, target.channel, record) == 0;
}

void CVCADetectionConfig::CopyParts(
    const VCADetectionParam& source, VCADetectionParam& target, const EventCopyParam& parts) const
{
    if (parts.enable)
        CopyEnable(source.enabled, source.handle.handling, target.enabled, target.handle.handling);
    if (parts.armSchedule)
        target.schedule = source.schedule;
}

void CVCADetectionConfig::ShowParams(const VCADetectionParam& record)
{
    m_ui->m_pcheckBox_VCADetection->setChecked(IsEventEnabled(record.enabled, record.handle.handling));
    m_schedule->Show(record.schedule, m_ability.VCADetection.alarmTime);
    m_ui->m_pTableWidget_VCAD_Alarmout->Show(record.handle, CAlarmOutTable::Numbering::FromZero);
    m_ui->m_pTableWidget_VCAD_Record->Show(record.channels.numbers);
}

void CVCADetectionConfig::UiToParams(VCADetectionParam& record) const
{
    CollectEnable(m_ui->m_pcheckBox_VCADetection->isChecked(), record.enabled, record.handle.handling);
    m_schedule->Collect(record.schedule);
    m_ui->m_pTableWidget_VCAD_Alarmout->Collect(record.handle, CAlarmOutTable::Numbering::FromZero);
    m_ui->m_pTableWidget_VCAD_Record->Collect(record.channels.numbers, &record.channels.count);
}
