#include "ui/EventRules/IntrusionEventConfig.h"

#include "platform/toolkit/ToolTip.h"
#include "ui/EventRules/RuleEditor.h"
#include "ui/EventRules/RuleNumber.h"

#include "ui_IntrusionEventConfig.h"

using enum EventCopyOffer::Option;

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

bool IsSet(const IntrusionRegionStruct& region)
{
    return region.pointCount != 0;
}

} // namespace

CIntrusionEventConfig::CIntrusionEventConfig(const EventFrame& frame)
    : CAreaEventConfig(frame,
          {tr("Intrusion Event Configuration"), {{Enable, Schedule, Regions, Linkage}},
              sentrel::ClientEvent::Intrusion})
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

bool CIntrusionEventConfig::CopyOwnParts(const FieldDetectionParam& source, FieldDetectionParam& target,
    const Ability& ofTarget, const EventCopyParam& parts) const
{
    return !parts.armRegions
        || CopyRules(source.regions, GetAbility().intrusiongionNum, target.regions, ofTarget.intrusiongionNum, IsSet);
}

bool CIntrusionEventConfig::HasRegions() const
{
    return HasRule(GetCollected().regions, GetAbility().intrusiongionNum, IsSet);
}

void CIntrusionEventConfig::ShowParams(const FieldDetectionParam& record)
{
    const Ability& offer = GetAbility();
    ShowDetection(record);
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

// One click with "Draw Region" makes a region of one point. What the device already has may stay.
bool CIntrusionEventConfig::Validate()
{
    constexpr std::uint32_t LeastPoints = 3;
    const FieldDetectionParam record = GetCollected();
    for (int index = 0; index < EventAreaCount; ++index) {
        const std::uint32_t count = record.regions[index].pointCount;
        if (count == 0 || count >= LeastPoints || count == GetLoaded().regions[index].pointCount)
            continue;
        m_ui->m_pcomboBox_InRegionID->setCurrentIndex(index);
        SentrelGUIToolkit::CToolTip::ShowFieldError(
            *m_ui->m_pcomboBox_InRegionID, tr("A region needs at least three corners."));
        return false;
    }
    return true;
}

void CIntrusionEventConfig::OnCleared()
{
    m_ui->m_pCheckBox_DualVCA_Instrusion->setChecked(false);
    m_editor->Clear();
}
