#include "ui/EventDetections/FaceEventConfig.h"

#include "ui_FaceEventConfig.h"

using enum EventCopyOffer::Option;

CFaceEventConfig::CFaceEventConfig(const EventFrame& frame)
    : CFaceRecordConfig(frame,
          {tr("Face Detection Event Configuration"), {{Enable, Gap, Sensitivity, Linkage}}, sentrel::ClientEvent::Face})
    , m_ui(std::make_unique<Ui::CFaceEventConfig>())
{
    m_ui->setupUi(this);
    auto* schedule = new CScheduleChoice(
        m_ui->m_pcomboBox_FaceSchedule, m_ui->m_pBtnTemplate_Face, ScheduleTemplateKind::Face, this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_Face},
        .container = m_ui->m_pFrameContainer_Face,
        .clientActions = m_ui->m_pTableWidgetFaceOther,
        .outputs = m_ui->m_pTableWidgetFaceAOut,
        .channels = m_ui->m_pTableWidgetFaceRecord,
        .schedule = schedule});
}

CFaceEventConfig::~CFaceEventConfig() = default;

bool CFaceEventConfig::CopyOwnParts(
    const FaceDetectParam& source, FaceDetectParam& target, const Ability&, const EventCopyParam& parts) const
{
    if (parts.sensitivity)
        target.sensitivity = source.sensitivity;
    return true;
}

void CFaceEventConfig::ShowParams(const FaceDetectParam& record)
{
    const Ability& offer = GetAbility();
    ShowDetection(record);
    m_ui->m_pcheckBoxFaceDis->setChecked(record.showsAnalysis != 0);
    m_ui->m_pHSliderFaceSen->Show(record.sensitivity, offer.detectFaceSensitive, *m_ui->m_plabelFaceSen);
    m_ui->m_pTableWidgetFaceAOut->setVisible(
        std::ranges::count(offer.alarmHandleType, CapabilitySet::AlarmHandleType::alarmout) > 0);
    m_ui->m_pTableWidgetFaceRecord->setVisible(offer.triggerRecord);
}

void CFaceEventConfig::UiToParams(FaceDetectParam& record) const
{
    CollectDetection(record);
    CollectFlag(m_ui->m_pcheckBoxFaceDis->isChecked(), record.showsAnalysis);
    m_ui->m_pHSliderFaceSen->Collect(record.sensitivity);
}

void CFaceEventConfig::OnCleared()
{
    m_ui->m_pcheckBoxFaceDis->setChecked(false);
    m_ui->m_pHSliderFaceSen->setValue(0);
}
