#include "ui/EventRules/IntrusionEventConfig.h"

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

} // namespace

CIntrusionEventConfig::CIntrusionEventConfig(const EventFrame& frame)
    : CAreaEventConfig(
        frame, {tr("Intrusion Event Configuration"), EventCopyCode::Intrusion, sentrel::ClientEvent::Intrusion})
    , m_ui(std::make_unique<Ui::CIntrusionEventConfig>())
{
    m_ui->setupUi(this);
    m_video = m_ui->m_pPreviewWnd_Intrusion;
    m_editor = new CRuleEditor(AreaMode::Regions,
        {.video = m_video,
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
    m_ui->m_pTableWidget_Intrusion_Record->SetListEnd(CRecordChannelTable::ListEnd::AtMarkOrZero);
    auto* schedule = new CScheduleChoice(
        m_ui->m_pcomboBox_IntrusionSchedule, m_ui->m_pBtnTemplate_Intrusion, ScheduleTemplateKind::Intrusion, this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_Intrusion},
        .container = m_ui->m_pFrameContainer_Intrusion,
        .clientActions = m_ui->m_pTableWidget_Intrusion_Other,
        .outputs = m_ui->m_pTableWidget_Intrusion_Alarmout,
        .channels = m_ui->m_pTableWidget_Intrusion_Record,
        .schedule = schedule});
}

CIntrusionEventConfig::~CIntrusionEventConfig() = default;

bool CIntrusionEventConfig::ReadAbility(const EventConfigTarget& target)
{
    return ReadEventAbility(m_ability, target.userId, target.channel) && RequireSupport(m_ability.FieldDetection.valid)
        && ReadVideoStandard(target);
}

void CIntrusionEventConfig::CopyParts(
    const FieldDetectionParam& source, FieldDetectionParam& target, const EventCopyParam& parts) const
{
    CopyDetection(source, target, parts);
    if (parts.armRegions)
        std::ranges::copy(source.regions, target.regions);
}

void CIntrusionEventConfig::ShowParams(const FieldDetectionParam& record)
{
    const CapabilitySet::FieldDetection& offer = m_ability.FieldDetection;
    ShowDetection(record, offer.alarmTime);
    m_ui->m_pCheckBox_DualVCA_Instrusion->setVisible(offer.enableDualVca.supported);
    m_ui->m_pCheckBox_DualVCA_Instrusion->setChecked(record.dualVca != 0);

    const auto ranges = offer.regions.empty() ? CapabilitySet::IntrusionRegion() : offer.regions.front();
    ShowVideoStandard();
    m_editor->GetAreas().SetRegions(ToAreas(record));
    m_editor->Show(offer.intrusiongionNum);
    m_sensitivity->ShowAll(record.regions, &IntrusionRegionStruct::sensitivity, ranges.sensitivityLevel);
    m_duration->ShowAll(record.regions, &IntrusionRegionStruct::duration, ranges.duration);
    m_rate->ShowAll(record.regions, &IntrusionRegionStruct::rate, ranges.rate);
    m_ui->m_plineEditIntrusionDur->setToolTip(
        QStringLiteral("%1-%2").arg(ranges.duration.min).arg(ranges.duration.max));
}

void CIntrusionEventConfig::UiToParams(FieldDetectionParam& record) const
{
    CollectDetection(record);
    CollectFlag(m_ui->m_pCheckBox_DualVCA_Instrusion->isChecked(), record.dualVca);

    TakeAreas(m_editor->GetAreas().GetRegions(), record);
    m_sensitivity->CollectAll(record.regions, &IntrusionRegionStruct::sensitivity);
    m_duration->CollectAll(record.regions, &IntrusionRegionStruct::duration);
    m_rate->CollectAll(record.regions, &IntrusionRegionStruct::rate);
}

void CIntrusionEventConfig::OnCleared()
{
    m_ui->m_pCheckBox_DualVCA_Instrusion->setChecked(false);
    m_editor->Clear();
}
