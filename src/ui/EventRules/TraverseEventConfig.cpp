/*
 * Shows and collects the record for line crossing. ShowParams splits it between the editor's
 * areas, which hold ends and direction, and m_sensitivity, which holds a number for each line;
 * UiToParams joins both into a record again. The direction combo has no store of its own: it
 * writes into the current area and is reread whenever the editor's index changes.
 */
#include "ui/EventRules/TraverseEventConfig.h"

#include "ui/EventRules/RuleEditor.h"
#include "ui/EventRules/RuleNumber.h"

#include "ui_TraverseEventConfig.h"

using enum EventCopyOffer::Option;

namespace {

// A record has more lines than can be drawn. Those stay as they are.
EventAreaLines ToAreas(const TraversePlaneParam& record)
{
    EventAreaLines areas;
    // Takes the first EventAreaCount lines; the sensitivity travels separately, through
    // CRuleNumber.
    for (int index = 0; index < EventAreaCount; ++index) {
        const CrossingLineStruct& line = record.lines[index];
        areas[index] = {line.start, line.end, std::int32_t(line.direction)};
    }
    return areas;
}

// Writes ends and direction into the record that is passed in, so the sensitivity and the lines
// from EventAreaCount on keep what they held.
void TakeAreas(const EventAreaLines& areas, TraversePlaneParam& record)
{
    for (int index = 0; index < EventAreaCount; ++index) {
        CrossingLineStruct& line = record.lines[index];
        line.start = areas[index].start;
        line.end = areas[index].end;
        line.direction = std::uint32_t(areas[index].direction);
    }
}

// A line without length counts as not drawn: from (5, 5) to (5, 5) is unset, from (5, 5) to (5, 9)
// is set.
bool IsSet(const CrossingLineStruct& line)
{
    return line.start.x != line.end.x || line.start.y != line.end.y;
}

} // namespace

CTraverseEventConfig::CTraverseEventConfig(const EventFrame& frame)
    : CAreaEventConfig(frame,
          {tr("Traverse Plane Event Configuration"), {{Enable, Schedule, Regions, Linkage}},
              sentrel::ClientEvent::LineCrossing})
    , m_ui(std::make_unique<Ui::CTraverseEventConfig>())
{
    m_ui->setupUi(this);
    m_video = m_ui->m_pPreviewWnd_TPlane;
    m_editor = new CRuleEditor(AreaMode::Lines,
        {.video = m_video,
            .ids = m_ui->m_pcomboBoxTPlaneLID,
            .draw = m_ui->m_pbtnDrawLine,
            .select = m_ui->m_pbtnSelectLine,
            .deleteOne = m_ui->m_pBtnDeleteOneTPlane,
            .deleteAll = m_ui->m_pBtnDeleteAll_TPlane},
        this);
    m_sensitivity = new CRuleNumber(m_editor, m_ui->m_pLineEdit_TPlane_Sensitivity, m_ui->m_pSlider_TPlane_Sensitivity);

    // Each row carries its direction as item data, so a value is found by findData and the order
    // of the rows is free.
    SentrelGUIToolkit::CComboBox* directions = m_ui->m_pcomboBoxTPDirection;
    directions->addItem(QStringLiteral("A<->B"), int(CrossingLineStruct::BothWays));
    directions->addItem(QStringLiteral("A->B"), int(CrossingLineStruct::AToB));
    directions->addItem(QStringLiteral("B->A"), int(CrossingLineStruct::BToA));
    // The first item added became current by itself. This is undone before the connection below,
    // else a direction would be written without anyone choosing it.
    directions->setCurrentIndex(-1);
    connect(directions, &QComboBox::currentIndexChanged, this, [this, directions](int row) {
        // Row -1 comes from ShowDirection or OnCleared, not from a choice. Ignoring it leaves a
        // direction that has no row untouched in the area.
        if (row != -1)
            m_editor->GetAreas().SetLineDirection(directions->itemData(row).toInt());
    });
    connect(m_editor, &CRuleEditor::SignalCurrentChanged, this, &CTraverseEventConfig::ShowDirection);

    auto* schedule = new CScheduleChoice(
        m_ui->m_pcomboBox_TPlaneSchedule, m_ui->m_pBtnTemplate_TPlane, ScheduleTemplateKind::LineCrossing, this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_TPlane},
        .container = m_ui->m_pFrameContainer_TPlane,
        .clientActions = m_ui->m_pTableWidget_TPlane_Other,
        .outputs = m_ui->m_pTableWidget_TPlane_Alarmout,
        .channels = m_ui->m_pTableWidget_TPlane_Record,
        .schedule = schedule});
}

CTraverseEventConfig::~CTraverseEventConfig() = default;

bool CTraverseEventConfig::CopyOwnParts(const TraversePlaneParam& source, TraversePlaneParam& target,
    const Ability& ofTarget, const EventCopyParam& parts) const
{
    // When the regions are not among the parts to copy, nothing is done and that counts as
    // success. Otherwise the result is that of CopyRules, which is given the number of lines of
    // both devices.
    return !parts.armRegions
        || CopyRules(source.lines, GetAbility().alertlineNum, target.lines, ofTarget.alertlineNum, IsSet);
}

bool CTraverseEventConfig::HasRegions() const
{
    return HasRule(GetCollected().lines, GetAbility().alertlineNum, IsSet);
}

void CTraverseEventConfig::ShowParams(const TraversePlaneParam& record)
{
    const Ability& offer = GetAbility();
    ShowDetection(record);
    m_ui->m_pCheckBox_DualVCA_TPlane->setVisible(offer.enableDualVca.supported);
    m_ui->m_pCheckBox_DualVCA_TPlane->setChecked(record.dualVca != 0);

    // A device that lists no ranges gets those of a default AlertLine.
    const auto ranges = offer.alertLines.empty() ? CapabilitySet::AlertLine() : offer.alertLines.front();
    ShowVideoStandard();
    // The lines must be in place before the editor's Show: that emits SignalCurrentChanged, and
    // ShowDirection then reads the direction from them.
    m_editor->GetAreas().SetLines(ToAreas(record));
    m_editor->Show(offer.alertlineNum);
    // During the editor's Show the field still displayed the numbers of the previous record.
    // ShowAll replaces them and shows the first, which is the one that the editor begins with.
    m_sensitivity->ShowAll(record.lines, &CrossingLineStruct::sensitivity, ranges.sensitivityLevel);
}

// An unknown one shows as none, and stays until another is chosen.
void CTraverseEventConfig::ShowDirection()
{
    // GetCurrent gives 0 when no line is offered, so the subscript is valid even then.
    const int direction = m_editor->GetAreas().GetLines()[m_editor->GetCurrent()].direction;
    // Without a match findData gives -1, which clears the combo and is ignored by its handler.
    // With a match the handler writes the same direction back, which changes nothing.
    m_ui->m_pcomboBoxTPDirection->setCurrentIndex(m_ui->m_pcomboBoxTPDirection->findData(direction));
}

void CTraverseEventConfig::UiToParams(TraversePlaneParam& record) const
{
    CollectDetection(record);
    CollectFlag(m_ui->m_pCheckBox_DualVCA_TPlane->isChecked(), record.dualVca);
    TakeAreas(m_editor->GetAreas().GetLines(), record);
    m_sensitivity->CollectAll(record.lines, &CrossingLineStruct::sensitivity);
}

void CTraverseEventConfig::OnCleared()
{
    m_ui->m_pCheckBox_DualVCA_TPlane->setChecked(false);
    m_editor->Clear();
    // Comes after the editor's Clear, which may emit SignalCurrentChanged and so let ShowDirection
    // choose a row again.
    m_ui->m_pcomboBoxTPDirection->setCurrentIndex(-1);
}
