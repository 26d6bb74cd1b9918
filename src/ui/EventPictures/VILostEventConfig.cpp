#include "ui/EventPictures/VILostEventConfig.h"

#include "ui/EventFlow/EnableRule.h"

#include "ui_VILostEventConfig.h"

using enum EventCopyOffer::Option;

using enum CAlarmOutTable::Numbering;

CVILostEventConfig::CVILostEventConfig(const EventFrame& frame)
    : CVILostRecordConfig(frame,
          {.title = tr("Video Loss Event Configuration"),
              .copies = {{Enable, Schedule, Linkage, Camera}, {Enable, Schedule, Linkage}},
              .clientEvent = sentrel::ClientEvent::VideoException,
              .warnsOnMonitor = true})
    , m_ui(std::make_unique<Ui::CVILostEventConfig>())
{
    m_ui->setupUi(this);
    m_schedule = new CScheduleChoice(
        m_ui->m_pcomboBox_VILostSchedule, m_ui->m_pBtnTemplate_VILost, ScheduleTemplateKind::VideoLoss, this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_VideoLoss},
        .container = m_ui->m_pFrameContainer_VILost,
        .clientActions = m_ui->m_pTableWidget_VILost_Other,
        .outputs = m_ui->m_pTableWidget_VILost_Alarmout,
        .linkedCamera = m_ui->m_pComboBox_VILost_TriggerCamera,
        .schedule = m_schedule});
}

CVILostEventConfig::~CVILostEventConfig() = default;

bool CVILostEventConfig::CopyOwnParts(const EventConfigTarget&, const VILostStruct& source, VILostStruct& part,
    const Ability&, const EventCopyParam& parts) const
{
    if (parts.enable)
        CopyEnable(source.enabled, source.handling, part.enabled, part.handling);
    return true;
}

void CVILostEventConfig::ShowParams(const Record& record)
{
    const VILostStruct& loss = record.part;
    m_ui->m_pcheckBox_VideoLoss->setChecked(IsEventEnabled(loss.enabled, loss.handling));
    ShowSchedule(record);
    m_ui->m_pTableWidget_VILost_Alarmout->Show(loss.handling, loss.outputs, FromZeroWithGaps);
}

void CVILostEventConfig::UiToParams(Record& record) const
{
    VILostStruct& loss = record.part;
    CollectEnable(m_ui->m_pcheckBox_VideoLoss->isChecked(), loss.enabled, loss.handling);
    CollectSchedule(record);
    m_ui->m_pTableWidget_VILost_Alarmout->Collect(loss.handling, loss.outputs, FromZeroWithGaps);
}
