#include "ui/EventDetections/FaceEventConfig.h"

#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "ui/EventFlow/ArmSchedule.h"
#include "ui/EventFlow/EnableRule.h"

#include "ui_FaceEventConfig.h"

CFaceEventConfig::CFaceEventConfig(const EventFrame& frame)
    : CRecordEventConfig(
        frame, {tr("Face Detection Event Configuration"), EventCopyCode::Face, sentrel::ClientEvent::Face})
    , m_ui(std::make_unique<Ui::CFaceEventConfig>())
{
    m_ui->setupUi(this);
    m_schedule =
        new CArmSchedule(m_ui->m_pcomboBox_FaceSchedule, m_ui->m_pBtnTemplate_Face, ScheduleTemplateKind::Face, this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_Face},
        .container = m_ui->m_pFrameContainer_Face,
        .clientActions = m_ui->m_pTableWidgetFaceOther,
        .outputs = m_ui->m_pTableWidgetFaceAOut,
        .channels = m_ui->m_pTableWidgetFaceRecord,
        .schedule = m_schedule});
}

CFaceEventConfig::~CFaceEventConfig() = default;

bool CFaceEventConfig::ReadAbility(const EventConfigTarget& target)
{
    return ReadEventAbility(m_ability, target.userId, target.channel) && RequireSupport(m_ability.FaceDetection.valid);
}

std::optional<FaceDetectParam> CFaceEventConfig::ReadRecord(const EventConfigTarget& target)
{
    return CStreamConfigSDK().GetFaceDetectCfg(target.userId, target.channel);
}

bool CFaceEventConfig::WriteRecord(
    const EventConfigTarget& target, const FaceDetectParam& record, const FaceDetectParam&)
{
    return CStreamConfigSDK().SetFaceDetectCfg(target.userId, target.channel, record) == 0;
}

void CFaceEventConfig::CopyParts(
    const FaceDetectParam& source, FaceDetectParam& target, const EventCopyParam& parts) const
{
    if (parts.enable)
        CopyEnable(source.enabled, source.handle.handling, target.enabled, target.handle.handling);
    if (parts.armSchedule)
        target.schedule = source.schedule;
    if (parts.sensitivity)
        target.sensitivity = source.sensitivity;
}

void CFaceEventConfig::ShowParams(const FaceDetectParam& record)
{
    const CapabilitySet::FaceDetection& offer = m_ability.FaceDetection;
    m_ui->m_pcheckBox_Face->setChecked(IsEventEnabled(record.enabled, record.handle.handling));
    m_ui->m_pcheckBoxFaceDis->setChecked(record.showsAnalysis != 0);
    m_ui->m_pHSliderFaceSen->Show(record.sensitivity, offer.detectFaceSensitive, *m_ui->m_plabelFaceSen);
    m_schedule->Show(record.schedule, offer.alarmTime);
    m_ui->m_pTableWidgetFaceAOut->Show(record.handle);
    m_ui->m_pTableWidgetFaceAOut->setVisible(
        std::ranges::count(offer.alarmHandleType, CapabilitySet::AlarmHandleType::alarmout) > 0);
    m_ui->m_pTableWidgetFaceRecord->Show(record.channels.numbers);
    m_ui->m_pTableWidgetFaceRecord->setVisible(offer.triggerRecord);
}

void CFaceEventConfig::UiToParams(FaceDetectParam& record) const
{
    CollectEnable(m_ui->m_pcheckBox_Face->isChecked(), record.enabled, record.handle.handling);
    CollectFlag(m_ui->m_pcheckBoxFaceDis->isChecked(), record.showsAnalysis);
    m_ui->m_pHSliderFaceSen->Collect(record.sensitivity);
    m_schedule->Collect(record.schedule);
    m_ui->m_pTableWidgetFaceAOut->Collect(record.handle);
    m_ui->m_pTableWidgetFaceRecord->Collect(record.channels.numbers, &record.channels.count);
}
