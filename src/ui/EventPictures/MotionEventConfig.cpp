#include "ui/EventPictures/MotionEventConfig.h"

#include "ui/EventAreas/NumberField.h"
#include "ui/EventFlow/EnableRule.h"
#include "ui/EventPictures/OptionCombo.h"

#include "ui_MotionEventConfig.h"

using enum CAlarmOutTable::Numbering;

namespace {

enum Mode { Normal, Expert };

constexpr int Columns = CEventPlayWindow::GridColumns;
constexpr std::uint8_t LevelOff = 255;
constexpr int ShownOff = -1;
constexpr int ShownAtFirst = 3; // once the operator enables what was off
constexpr int PercentPerLevel = 20;
constexpr int LevelCount = 6;

QStringList BuildTickLabels(int minimum, int maximum, int step)
{
    QStringList labels;
    for (int value = minimum; value <= maximum; value += step)
        labels.append(QString::number(value));
    return labels;
}

void CopyRegions(const MotionDetectStruct& source, MotionDetectStruct& target)
{
    target.grid = source.grid;
    for (std::size_t slot = 0; slot < std::size(source.areas); ++slot) {
        const MotionAreaStruct& from = source.areas[slot];
        MotionAreaStruct& to = target.areas[slot];
        std::tie(to.x, to.y, to.width, to.height) = std::tie(from.x, from.y, from.width, from.height);
    }
}

void CopySensitivity(const MotionDetectStruct& source, MotionDetectStruct& target)
{
    target.sensitivity = source.sensitivity;
    target.expertMode = source.expertMode;
    target.dayNightSwitch = source.dayNightSwitch;
    target.dayStart = source.dayStart;
    target.dayEnd = source.dayEnd;
    std::ranges::copy(source.other3, target.other3); // the rest of the two times
    std::ranges::copy(source.other4, target.other4);
    for (std::size_t slot = 0; slot < std::size(source.areas); ++slot) {
        for (const auto limits : {&MotionAreaStruct::always, &MotionAreaStruct::day, &MotionAreaStruct::night}) {
            (target.areas[slot].*limits).proportion = (source.areas[slot].*limits).proportion;
            (target.areas[slot].*limits).sensitivity = (source.areas[slot].*limits).sensitivity;
        }
    }
}

} // namespace

CMotionEventConfig::CMotionEventConfig(const EventFrame& frame)
    : CAreaEventConfig(frame,
        {.title = tr("Motion Detection Event Configuration"),
            .copyCode = EventCopyCode::Motion,
            .clientEvent = sentrel::ClientEvent::Motion,
            .warnsOnMonitor = true})
    , m_ui(std::make_unique<Ui::CMotionEventConfig>())
{
    m_ui->setupUi(this);
    m_video = m_ui->m_pPreviewWnd_Motion;
    m_schedule = new CScheduleChoice(
        m_ui->m_pcomboBox_MotionSchedule, m_ui->m_pBtnTemplate_Motion, ScheduleTemplateKind::Motion, this);
    m_sensitivity = new CNumberField(m_ui->m_pLineEdit_Motion_Sensitivity, m_ui->m_pSlider_Motion_Sensitivity);
    m_ui->m_pWidget_Expert->SetPlayWindow(m_video);
    m_ui->m_pTableWidget_Motion_Record->SetListEnd(CRecordChannelTable::ListEnd::Never);
    OnMotionModeChanged();
    connect(m_ui->m_pcomboBox_Configuration, &QComboBox::currentIndexChanged, this,
        &CMotionEventConfig::OnMotionModeChanged);
    connect(m_ui->m_pcheckBox_Motion, &QCheckBox::toggled, this, &CMotionEventConfig::OnEnableToggled);
    m_video->AddTool(m_ui->m_pBtnWhole_Motion, [this] { m_video->GetAreaController().SetWholeArea(true); });
    m_video->AddTool(m_ui->m_pBtnDeleteAll_Motion, [this] { m_video->GetAreaController().SetWholeArea(false); });
    Attach({.enableBoxes = {m_ui->m_pcheckBox_Motion},
        .container = m_ui->m_pFrameContainer_Motion,
        .clientActions = m_ui->m_pTableWidget_Motion_Other,
        .outputs = m_ui->m_pTableWidget_Motion_Alarmout,
        .channels = m_ui->m_pTableWidget_Motion_Record,
        .schedule = m_schedule});
}

CMotionEventConfig::~CMotionEventConfig() = default;

// The record

bool CMotionEventConfig::ReadAbility(const EventConfigTarget& target)
{
    return ReadPictureAbility(target) && RequireSupport(m_ability.MotionDetection.valid) && ReadVideoStandard(target);
}

void CMotionEventConfig::CopyParts(const Record& source, Record& target, const EventCopyParam& parts) const
{
    if (parts.enable) {
        CopyEnable(source.part.enabled, source.part.handling, target.part.enabled, target.part.handling);
        target.part.showsAnalysis = source.part.showsAnalysis;
    }
    if (parts.armSchedule)
        CopySchedule(source, target);
    if (parts.armRegions)
        CopyRegions(source.part, target.part);
    if (parts.sensitivity)
        CopySensitivity(source.part, target.part);
}

void CMotionEventConfig::ShowParams(const Record& record)
{
    const MotionDetectStruct& motion = record.part;
    const CapabilitySet::MotionDetectionOfVPA& offer = m_ability.MotionDetection;
    m_ui->m_pcheckBox_Motion->setChecked(IsShownEnabled(motion));
    m_ui->m_pCBEnableDisplay->setVisible(offer.displayMotion.supported);
    m_ui->m_pCBEnableDisplay->setChecked(motion.showsAnalysis != 0);
    FillCombo(*m_ui->m_pcomboBox_Configuration, offer.regionType,
        {{"grid", tr("Normal"), Normal}, {"area", tr("Expert"), Expert}}, motion.expertMode);
    ShowSchedule(record, offer.alarmTime);
    ShowVideoStandard();
    ShowGrid(motion);
    ShowGridSensitivity(motion.sensitivity);
    m_ui->m_pWidget_Expert->ShowExpertParams(motion, offer.Area);
    m_ui->m_pTableWidget_Motion_Alarmout->Show(motion.handling, motion.outputs, FromZeroWithGaps);
    m_ui->m_pTableWidget_Motion_Record->Show(motion.channels);
}

void CMotionEventConfig::UiToParams(Record& record) const
{
    MotionDetectStruct& motion = record.part;
    const bool isTicked = m_ui->m_pcheckBox_Motion->isChecked();
    if (isTicked != IsShownEnabled(motion))
        CollectEnable(isTicked, motion.enabled, motion.handling);
    CollectFlag(m_ui->m_pCBEnableDisplay->isChecked(), motion.showsAnalysis);
    CollectSchedule(record);
    if (IsExpert()) {
        m_ui->m_pWidget_Expert->GetExpertParamsFromUi(motion);
    } else {
        CollectGrid(motion);
        if (isTicked)
            CollectGridSensitivity(motion.sensitivity);
    }
    m_ui->m_pTableWidget_Motion_Alarmout->Collect(motion.handling, motion.outputs, FromZeroWithGaps);
    m_ui->m_pTableWidget_Motion_Record->Collect(motion.channels);
    // A stored mode that is not offered gives way to the grid that is shown, but only with an edit.
    if (m_ui->m_pcomboBox_Configuration->currentIndex() != -1 || Differs(motion, GetLoaded().part))
        motion.expertMode = IsExpert();
}

bool CMotionEventConfig::Validate()
{
    return !IsExpert() || m_ui->m_pWidget_Expert->Validate();
}

// A value between two levels was saved as the lower one.
void CMotionEventConfig::OnSaved(bool isAllSaved)
{
    if (isAllSaved)
        ShowGridSensitivity(GetLoaded().part.sensitivity);
}

void CMotionEventConfig::OnCleared()
{
    m_ui->m_pCBEnableDisplay->setChecked(false);
    m_ui->m_pcomboBox_Configuration->clear();
    m_sensitivity->Clear();
}

// The mode

bool CMotionEventConfig::IsExpert() const
{
    return m_ui->m_pcomboBox_Configuration->currentData().toInt() == Expert;
}

void CMotionEventConfig::OnMotionModeChanged()
{
    // Never both at once: a form that is being left would keep their joint width, and impose it on the other events.
    m_ui->m_pWidget_Expert->hide();
    for (QWidget* widget : QWidgetList{m_ui->label_21, m_ui->m_pSlider_Motion_Sensitivity,
             m_ui->m_pLineEdit_Motion_Sensitivity, m_ui->m_pBtnWhole_Motion, m_ui->m_pBtnDeleteAll_Motion})
        widget->setVisible(!IsExpert());
    m_ui->m_pWidget_Expert->setVisible(IsExpert());
    m_video->SetAreaMode(IsExpert() ? AreaMode::MotionExpert : AreaMode::MotionGrid);
}

// The grid

void CMotionEventConfig::ShowGrid(const MotionDetectStruct& motion)
{
    CEventAreaController& areas = m_video->GetAreaController();
    QList<bool> cells = areas.GetMotionGrid();
    for (int cell = 0; cell < cells.size(); ++cell)
        cells[cell] = motion.grid[cell / Columns][cell % Columns] == 1;
    areas.SetMotionGrid(cells);
}

void CMotionEventConfig::CollectGrid(MotionDetectStruct& motion) const
{
    const QList<bool>& cells = m_video->GetAreaController().GetMotionGrid();
    for (int cell = 0; cell < cells.size(); ++cell) {
        std::uint8_t& stored = motion.grid[cell / Columns][cell % Columns];
        if (cells[cell] != (stored == 1))
            stored = cells[cell];
    }
}

// Its sensitivity: a device with both modes shows a level in percent, any other counts the levels from 1.

bool CMotionEventConfig::CountsInPercent() const
{
    return m_ability.MotionDetection.regionType.options.size() == 2;
}

bool CMotionEventConfig::IsShownEnabled(const MotionDetectStruct& motion) const
{
    const bool isGridOff = motion.sensitivity == LevelOff && motion.expertMode == Normal && !CountsInPercent();
    return IsEventEnabled(motion.enabled, motion.handling) && !isGridOff;
}

void CMotionEventConfig::OnEnableToggled(bool isTicked)
{
    if (isTicked && GetLoaded().part.sensitivity == LevelOff)
        m_sensitivity->Show(ShownAtFirst);
}

void CMotionEventConfig::ShowGridSensitivity(std::uint8_t level)
{
    const CapabilitySet::RangeElement& levels = m_ability.MotionDetection.NormalSensitivity.level;
    const auto toPercent = [](unsigned bound) { return int(std::min(bound, LevelOff - 1u)) * PercentPerLevel; };
    const bool inPercent = CountsInPercent();
    const int step = inPercent ? PercentPerLevel : 1;
    auto& slider = *m_ui->m_pSlider_Motion_Sensitivity;
    m_sensitivity->SetRange(inPercent ? toPercent(levels.min) : 1, inPercent ? toPercent(levels.max) : LevelCount);
    slider.SetTickStrings(BuildTickLabels(slider.minimum(), slider.maximum(), step));
    slider.setSingleStep(step);
    slider.setPageStep(step);
    if (level != LevelOff)
        m_sensitivity->Show(inPercent ? level * PercentPerLevel : level + 1);
    else if (inPercent)
        m_sensitivity->Show(ShownOff);
    else
        m_sensitivity->Clear();
}

void CMotionEventConfig::CollectGridSensitivity(std::uint8_t& level) const
{
    if (m_sensitivity->GetNumber() == ShownOff)
        return;
    const auto toLevel = [this](int value) { return CountsInPercent() ? value / PercentPerLevel : value - 1; };
    const QSlider& slider = *m_ui->m_pSlider_Motion_Sensitivity;
    const int chosen = toLevel(slider.value());
    if (level == LevelOff || chosen != std::clamp<int>(level, toLevel(slider.minimum()), toLevel(slider.maximum())))
        level = std::uint8_t(chosen);
}
