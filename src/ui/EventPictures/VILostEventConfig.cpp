#include "ui/EventPictures/VILostEventConfig.h"

#include "ui/EventFlow/EnableRule.h"

#include "ui_VILostEventConfig.h"

using enum CAlarmOutTable::Numbering;

CVILostEventConfig::CVILostEventConfig(const EventFrame& frame)
    : CVILostRecordConfig(frame,
        {.title = tr("Video Loss Event Configuration"),
            .copyCode = EventCopyCode::VideoLoss,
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

bool CVILostEventConfig::ReadAbility(const EventConfigTarget& target)
{
    return ReadPictureAbility(target) && RequireSupport(m_ability.VILostDetection.valid);
}

void CVILostEventConfig::CopyParts(const Record& source, Record& target, const EventCopyParam& parts) const
{
    if (parts.enable)
        CopyEnable(source.part.enabled, source.part.handling, target.part.enabled, target.part.handling);
    if (parts.armSchedule)
        CopySchedule(source, target);
}

void CVILostEventConfig::ShowParams(const Record& record)
{
    const VILostStruct& loss = record.part;
    m_ui->m_pcheckBox_VideoLoss->setChecked(IsEventEnabled(loss.enabled, loss.handling));
    ShowSchedule(record, m_ability.VILostDetection.alarmTime);
    m_ui->m_pTableWidget_VILost_Alarmout->Show(loss.handling, loss.outputs, FromZeroWithGaps);
}

void CVILostEventConfig::UiToParams(Record& record) const
{
    VILostStruct& loss = record.part;
    CollectEnable(m_ui->m_pcheckBox_VideoLoss->isChecked(), loss.enabled, loss.handling);
    CollectSchedule(record);
    m_ui->m_pTableWidget_VILost_Alarmout->Collect(loss.handling, loss.outputs, FromZeroWithGaps);
}
