#include "ui/EventRules/IntrusionEventConfig.h"

#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "ui/EventFlow/ArmSchedule.h"
#include "ui/EventFlow/EnableRule.h"
#include "ui/EventRules/RuleEditor.h"
#include "ui/EventRules/RuleNumber.h"

#include "ui_IntrusionEventConfig.h"

namespace {

// A record has more regions, and more points in each, than can be drawn. Those stay as they are.
EventAreaRegions ToAreas(const FieldDetectionParam& record)
{
    EventAreaRegions areas;
    for (int index = 0; index < EventAreaCount; ++index) {
        EventAreaRegion& area = areas[index];
        area.pointCount = record.regions[index].pointCount;
        std::copy_n(record.regions[index].points.begin(), area.points.size(), area.points.begin());
    }
    return areas;
}

void TakeAreas(const EventAreaRegions& areas, FieldDetectionParam& record)
{
    for (int index = 0; index < EventAreaCount; ++index) {
        record.regions[index].pointCount = areas[index].pointCount;
        std::ranges::copy(areas[index].points, record.regions[index].points.begin());
    }
}

// In this record a 0 ends the list as well.
LinkedChannelsStruct EndedAtZero(LinkedChannelsStruct channels)
{
    std::fill(std::ranges::find(channels.numbers, 0), channels.numbers.end(), EndOfList);
    return channels;
}

} // namespace

CIntrusionEventConfig::CIntrusionEventConfig(const EventFrame& frame)
    : CRecordEventConfig(
        frame, {tr("Intrusion Event Configuration"), EventCopyCode::Intrusion, sentrel::ClientEvent::Intrusion})
    , m_ui(std::make_unique<Ui::CIntrusionEventConfig>())
{
    m_ui->setupUi(this);
    m_editor = new CRuleEditor(AreaMode::Regions,
        {.video = m_ui->m_pPreviewWnd_Intrusion,
            .ids = m_ui->m_pcomboBox_InRegionID,
            .draw = m_ui->m_pbtnDrawRegion,
            .select = m_ui->m_pbtnSelectRegion,
            .deleteOne = m_ui->m_pBtnDeleteOneRegion,
            .deleteAll = m_ui->m_pBtnDeleteAll_Intrusion},
        this);
    m_sensitivity =
        new CRuleNumber(m_editor, m_ui->m_pLineEdit_Intrusion_Sensitivity, m_ui->m_pSlider_Intrusion_Sensitivity);
    m_duration = new CRuleNumber(m_editor, m_ui->m_plineEditIntrusionDur);
    m_rate = new CRuleNumber(m_editor, m_ui->m_plineEditRPercent);
    m_schedule = new CArmSchedule(
        m_ui->m_pcomboBox_IntrusionSchedule, m_ui->m_pBtnTemplate_Intrusion, ScheduleTemplateKind::Intrusion, this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_Intrusion},
        .container = m_ui->m_pFrameContainer_Intrusion,
        .clientActions = m_ui->m_pTableWidget_Intrusion_Other,
        .outputs = m_ui->m_pTableWidget_Intrusion_Alarmout,
        .channels = m_ui->m_pTableWidget_Intrusion_Record,
        .schedule = m_schedule});
}

CIntrusionEventConfig::~CIntrusionEventConfig() = default;

void CIntrusionEventConfig::StartPreview()
{
    m_ui->m_pPreviewWnd_Intrusion->StartPreview(GetCamera());
}

void CIntrusionEventConfig::StopPreview()
{
    m_ui->m_pPreviewWnd_Intrusion->StopPreview();
}

bool CIntrusionEventConfig::ReadAbility(const EventConfigTarget& target)
{
    if (!ReadEventAbility(m_ability, target.userId, target.channel) || !RequireSupport(m_ability.FieldDetection.valid))
        return false;
    const std::optional<bool> isPal = CEventPlayWindow::ReadIsPal(target.userId);
    m_isPal = isPal.value_or(true);
    return isPal.has_value();
}

std::optional<FieldDetectionParam> CIntrusionEventConfig::ReadRecord(const EventConfigTarget& target)
{
    return CStreamConfigSDK().GetFieldDetectionCfg(target.userId, target.channel);
}

bool CIntrusionEventConfig::WriteRecord(
    const EventConfigTarget& target, const FieldDetectionParam& record, const FieldDetectionParam&)
{
    return CStreamConfigSDK().SetFieldDetectionCfg(target.userId, target.channel, record) == 0;
}

void CIntrusionEventConfig::CopyParts(
    const FieldDetectionParam& source, FieldDetectionParam& target, const EventCopyParam& parts) const
{
    if (parts.enable)
        CopyEnable(source.enabled, source.handle.handling, target.enabled, target.handle.handling);
    if (parts.armSchedule)
        target.schedule = source.schedule;
    if (parts.armRegions)
        std::ranges::copy(source.regions, target.regions);
}

void CIntrusionEventConfig::ShowParams(const FieldDetectionParam& record)
{
    const CapabilitySet::FieldDetection& offer = m_ability.FieldDetection;
    m_ui->m_pcheckBox_Intrusion->setChecked(IsEventEnabled(record.enabled, record.handle.handling));
    m_ui->m_pCheckBox_DualVCA_Instrusion->setVisible(offer.enableDualVca.supported);
    m_ui->m_pCheckBox_DualVCA_Instrusion->setChecked(record.dualVca != 0);

    const auto ranges = offer.regions.empty() ? CapabilitySet::IntrusionRegion() : offer.regions.front();
    m_editor->GetAreas().SetRegions(ToAreas(record));
    m_editor->Show(offer.intrusiongionNum, m_isPal);
    m_sensitivity->Show(record.regions, &IntrusionRegionStruct::sensitivity, ranges.sensitivityLevel);
    m_duration->Show(record.regions, &IntrusionRegionStruct::duration, ranges.duration);
    m_rate->Show(record.regions, &IntrusionRegionStruct::rate, ranges.rate);
    m_ui->m_plineEditIntrusionDur->setToolTip(
        QStringLiteral("%1-%2").arg(ranges.duration.min).arg(ranges.duration.max));

    m_schedule->Show(record.schedule, offer.alarmTime);
    m_ui->m_pTableWidget_Intrusion_Alarmout->Show(record.handle);
    m_ui->m_pTableWidget_Intrusion_Record->Show(EndedAtZero(record.channels).numbers);
}

void CIntrusionEventConfig::UiToParams(FieldDetectionParam& record) const
{
    CollectEnable(m_ui->m_pcheckBox_Intrusion->isChecked(), record.enabled, record.handle.handling);
    CollectFlag(m_ui->m_pCheckBox_DualVCA_Instrusion->isChecked(), record.dualVca);

    TakeAreas(m_editor->GetAreas().GetRegions(), record);
    m_sensitivity->Collect(record.regions, &IntrusionRegionStruct::sensitivity);
    m_duration->Collect(record.regions, &IntrusionRegionStruct::duration);
    m_rate->Collect(record.regions, &IntrusionRegionStruct::rate);

    m_schedule->Collect(record.schedule);
    m_ui->m_pTableWidget_Intrusion_Alarmout->Collect(record.handle);
    LinkedChannelsStruct channels = EndedAtZero(record.channels);
    m_ui->m_pTableWidget_Intrusion_Record->Collect(channels.numbers, &channels.count);
    if (Differs(channels, EndedAtZero(record.channels)))
        record.channels = channels;
}

void CIntrusionEventConfig::OnCleared()
{
    m_ui->m_pCheckBox_DualVCA_Instrusion->setChecked(false);
    m_editor->Clear();
}
