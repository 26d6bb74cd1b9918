#include "ui/EventDetections/SceneChangeEventConfig.h"

#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "ui/EventFlow/ArmSchedule.h"
#include "ui/EventFlow/EnableRule.h"

#include "ui_SceneChangeEventConfig.h"

CSceneChangeEventConfig::CSceneChangeEventConfig(const EventFrame& frame)
    : CRecordEventConfig(
        frame, {tr("Scene Change Event Configuration"), EventCopyCode::SceneChange, sentrel::ClientEvent::SceneChange})
    , m_ui(std::make_unique<Ui::CSceneChangeEventConfig>())
{
    m_ui->setupUi(this);
    m_schedule = new CArmSchedule(
        m_ui->m_pcomboBox_SceneSchedule, m_ui->m_pBtnTemplate_Scene, ScheduleTemplateKind::SceneChange, this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_Scene},
        .container = m_ui->m_pFrameContainer_Scene,
        .clientActions = m_ui->m_pTableWidgetSceneOther,
        .outputs = m_ui->m_pTableWidgetSceneAOut,
        .channels = m_ui->m_pTableWidgetSceneRecord,
        .schedule = m_schedule});
}

CSceneChangeEventConfig::~CSceneChangeEventConfig() = default;

bool CSceneChangeEventConfig::ReadAbility(const EventConfigTarget& target)
{
    return ReadEventAbility(m_ability, target.userId, target.channel)
        && RequireSupport(m_ability.SceneChangeDetection.valid);
}

std::optional<SceneChangeParam> CSceneChangeEventConfig::ReadRecord(const EventConfigTarget& target)
{
    return CStreamConfigSDK().GetSceneChangeCfg(target.userId, target.channel);
}

bool CSceneChangeEventConfig::WriteRecord(
    const EventConfigTarget& target, const SceneChangeParam& record, const SceneChangeParam&)
{
    return CStreamConfigSDK().SetSceneChangeCfg(target.userId, target.channel, record) == 0;
}

void CSceneChangeEventConfig::CopyParts(
    const SceneChangeParam& source, SceneChangeParam& target, const EventCopyParam& parts) const
{
    if (parts.enable)
        CopyEnable(source.enabled, source.handle.handling, target.enabled, target.handle.handling);
    if (parts.armSchedule)
        target.schedule = source.schedule;
    if (parts.sensitivity)
        target.sensitivity = source.sensitivity;
}

void CSceneChangeEventConfig::ShowParams(const SceneChangeParam& record)
{
    const CapabilitySet::SceneChangeDetection& offer = m_ability.SceneChangeDetection;
    m_ui->m_pcheckBox_Scene->setChecked(IsEventEnabled(record.enabled, record.handle.handling));
    m_ui->m_pHSliderSceneSen->Show(record.sensitivity, offer.sensitiveLevel, *m_ui->m_plabelSceneSen);
    m_schedule->Show(record.schedule, offer.alarmTime);
    m_ui->m_pTableWidgetSceneAOut->Show(record.handle);
    m_ui->m_pTableWidgetSceneRecord->Show(record.channels.numbers);
}

void CSceneChangeEventConfig::UiToParams(SceneChangeParam& record) const
{
    CollectEnable(m_ui->m_pcheckBox_Scene->isChecked(), record.enabled, record.handle.handling);
    m_ui->m_pHSliderSceneSen->Collect(record.sensitivity);
    m_schedule->Collect(record.schedule);
    m_ui->m_pTableWidgetSceneAOut->Collect(record.handle);
    m_ui->m_pTableWidgetSceneRecord->Collect(record.channels.numbers, &record.channels.count);
}
