#include "ui/EventDetections/SceneChangeEventConfig.h"

#include "ui_SceneChangeEventConfig.h"

CSceneChangeEventConfig::CSceneChangeEventConfig(const EventFrame& frame)
    : CSceneChangeRecordConfig(
        frame, {tr("Scene Change Event Configuration"), EventCopyCode::SceneChange, sentrel::ClientEvent::SceneChange})
    , m_ui(std::make_unique<Ui::CSceneChangeEventConfig>())
{
    m_ui->setupUi(this);
    auto* schedule = new CScheduleChoice(
        m_ui->m_pcomboBox_SceneSchedule, m_ui->m_pBtnTemplate_Scene, ScheduleTemplateKind::SceneChange, this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_Scene},
        .container = m_ui->m_pFrameContainer_Scene,
        .clientActions = m_ui->m_pTableWidgetSceneOther,
        .outputs = m_ui->m_pTableWidgetSceneAOut,
        .channels = m_ui->m_pTableWidgetSceneRecord,
        .schedule = schedule});
}

CSceneChangeEventConfig::~CSceneChangeEventConfig() = default;

bool CSceneChangeEventConfig::ReadAbility(const EventConfigTarget& target)
{
    return ReadEventAbility(m_ability, target.userId, target.channel)
        && RequireSupport(m_ability.SceneChangeDetection.valid);
}

void CSceneChangeEventConfig::CopyParts(
    const SceneChangeParam& source, SceneChangeParam& target, const EventCopyParam& parts) const
{
    CopyDetection(source, target, parts);
    if (parts.sensitivity)
        target.sensitivity = source.sensitivity;
}

void CSceneChangeEventConfig::ShowParams(const SceneChangeParam& record)
{
    const CapabilitySet::SceneChangeDetection& offer = m_ability.SceneChangeDetection;
    ShowDetection(record, offer.alarmTime);
    m_ui->m_pHSliderSceneSen->Show(record.sensitivity, offer.sensitiveLevel, *m_ui->m_plabelSceneSen);
}

void CSceneChangeEventConfig::UiToParams(SceneChangeParam& record) const
{
    CollectDetection(record);
    m_ui->m_pHSliderSceneSen->Collect(record.sensitivity);
}

void CSceneChangeEventConfig::OnCleared()
{
    m_ui->m_pHSliderSceneSen->setValue(0);
}
