#include "ui/EventDetections/SceneChangeEventConfig.h"

#include "ui_SceneChangeEventConfig.h"

using enum EventCopyOffer::Option;

CSceneChangeEventConfig::CSceneChangeEventConfig(const EventFrame& frame)
    : CSceneChangeRecordConfig(frame,
          {tr("Scene Change Event Configuration"), {{Enable, Schedule, Sensitivity, Linkage}},
              sentrel::ClientEvent::SceneChange})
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

bool CSceneChangeEventConfig::CopyOwnParts(
    const SceneChangeParam& source, SceneChangeParam& target, const Ability&, const EventCopyParam& parts) const
{
    if (parts.sensitivity)
        target.sensitivity = source.sensitivity;
    return true;
}

void CSceneChangeEventConfig::ShowParams(const SceneChangeParam& record)
{
    const Ability& offer = GetAbility();
    ShowDetection(record);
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
