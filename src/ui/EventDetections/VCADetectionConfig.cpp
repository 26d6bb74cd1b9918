#include "ui/EventDetections/VCADetectionConfig.h"

#include "ui_VCADetectionConfig.h"

using enum EventCopyOffer::Option;

constexpr int HighestChannel = 96; // that can record on this event

CVCADetectionConfig::CVCADetectionConfig(const EventFrame& frame)
    : CVCARecordConfig(frame,
          {.title = tr("VCA Exception Configuration"),
              .copies = {{Enable, Schedule, Linkage}},
              .clientEvent = sentrel::ClientEvent::VcaException,
              .locksTypeChooser = false,
              .countsAnalogFromOne = true})
    , m_ui(std::make_unique<Ui::CVCADetectionConfig>())
{
    m_ui->setupUi(this);
    m_outputNumbering = CAlarmOutTable::Numbering::FromZero;
    m_ui->m_pTableWidget_VCAD_Record->SetHighestChannel(HighestChannel);
    auto* schedule = new CScheduleChoice(
        m_ui->m_pcomboBox_VCADSchedule, m_ui->m_pBtnTemplate_VCADetection, ScheduleTemplateKind::Motion, this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_VCADetection},
        .container = m_ui->m_pFrameContainer_VCAD,
        .clientActions = m_ui->m_pTableWidget_VCAD_Other,
        .outputs = m_ui->m_pTableWidget_VCAD_Alarmout,
        .channels = m_ui->m_pTableWidget_VCAD_Record,
        .schedule = schedule});
}

CVCADetectionConfig::~CVCADetectionConfig() = default;

void CVCADetectionConfig::ShowParams(const VCADetectionParam& record)
{
    ShowDetection(record);
}

void CVCADetectionConfig::UiToParams(VCADetectionParam& record) const
{
    CollectDetection(record);
}
