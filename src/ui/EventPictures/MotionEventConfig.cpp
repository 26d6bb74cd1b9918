/*
 * Shows and collects the motion detection settings of a camera and copies them to others.
 * ShowParams spreads a record over the form, UiToParams writes the form back into a record, and
 * CopyOwnParts carries the chosen parts into the record of another camera. They hinge on the mode,
 * grid or free rectangles, which GetShownMode takes from a record and the camera's abilities, and
 * IsExpert from the combo box. The rectangles are left to the expert panel, while the grid and its
 * single sensitivity are handled here. The grid and its level are compared before they are
 * written, so that stored values which the form can't show exactly survive a save.
 */
#include "ui/EventPictures/MotionEventConfig.h"

#include "platform/toolkit/ToolTip.h"
#include "ui/EventAreas/NumberField.h"
#include "ui/EventFlow/EnableRule.h"
#include "ui/EventPictures/OptionCombo.h"

#include "ui_MotionEventConfig.h"

using enum EventCopyOffer::Option;

using enum CAlarmOutTable::Numbering;

namespace {

using MotionOffer = CapabilitySet::MotionDetectionOfVPA;
// Used both as the data of the combo box and for the stored expertMode. Normal has to stay 0,
// because an empty choice in the combo box also reads as 0.
enum Mode { Normal, Expert };

// Only this many cells at the start of a stored row are read or written.
constexpr int Columns = CEventPlayWindow::GridColumns;
// Stands in the record in place of a level, so test for it before any arithmetic on the level.
constexpr std::uint8_t LevelOff = 255;
// What the field shows for LevelOff on a camera that counts in percent. CollectGridSensitivity
// takes it as a sign to leave the stored level alone.
constexpr int ShownOff = -1;
constexpr int ShownAtFirst = 3; // once the operator enables what was off
constexpr int PercentPerLevel = 20;
// Stored levels 0 to 5 are shown as 1 to 6 where the camera doesn't count in percent.
constexpr int LevelCount = 6;

// Both ends get a label if the step divides the range: 0 to 100 in steps of 20 gives six, from "0"
// to "100". The step must be positive, or the loop would not end.
QStringList BuildTickLabels(int minimum, int maximum, int step)
{
    QStringList labels;
    for (int value = minimum; value <= maximum; value += step)
        labels.append(QString::number(value));
    return labels;
}

bool Offers(const CapabilitySet::OptElement<std::string>& offer, const char* word)
{
    return std::ranges::count(offer.options, word) > 0;
}

// A device that names no mode has the grid.
bool Offers(const MotionOffer& offer, Mode mode)
{
    // Options of only "area" give Expert alone, "grid" and "area" give both modes, and an empty
    // list gives Normal alone.
    return mode == Expert ? Offers(offer.regionType, "area")
                          : Offers(offer.regionType, "grid") || !Offers(offer.regionType, "area");
}

// A stored expert mode counts only if the camera offers it, otherwise the grid is shown. Pass the
// abilities of the camera that the record belongs to.
Mode GetShownMode(const MotionDetectStruct& motion, const MotionOffer& offer)
{
    return motion.expertMode != Normal && Offers(offer, Expert) ? Expert : Normal;
}

bool IsSet(const MotionAreaStruct& area)
{
    return area.width > 0 && area.height > 0;
}

// The device's number is capped at the size of the array in the record, so that it can serve as a
// bound for indexing. Without a valid number there are no areas.
std::size_t CountAreas(const MotionOffer& offer)
{
    return offer.Area.areaNo.valid ? std::min<std::size_t>(offer.Area.areaNo.max, std::size(MotionDetectStruct().areas))
                                   : 0;
}

// Looks only at the slots that the camera offers and at the rows that its video standard uses.
// Leftovers beyond them are invisible to the operator and must not pass for an area.
bool HasArea(const MotionDetectStruct& motion, Mode mode, const MotionOffer& offer, bool isPal)
{
    const std::span areas = std::span(motion.areas).first(CountAreas(offer));
    const std::span rows = std::span(motion.grid).first(std::size_t(CEventPlayWindow::CountGridRows(isPal)));
    if (mode == Expert)
        return std::ranges::any_of(areas, IsSet);
    return std::ranges::any_of(
        rows, [](const auto& row) { return std::count(row.begin(), row.begin() + Columns, 1) > 0; });
}

// A device with both modes shows a level in percent, any other counts the levels from 1.
bool CountsInPercent(const MotionOffer& offer)
{
    return offer.regionType.options.size() == 2;
}

// On a camera that only has the grid the level can be the switch.
bool IsGridOff(const MotionDetectStruct& motion, const MotionOffer& offer)
{
    return motion.sensitivity == LevelOff && motion.expertMode == Normal && !CountsInPercent(offer);
}

// The state of the check box, which can differ from the stored switch: a grid camera with enabled
// set but its level at LevelOff is shown as disabled.
bool IsShownEnabled(const MotionDetectStruct& motion, const MotionOffer& offer)
{
    return IsEventEnabled(motion.enabled, motion.handling) && !IsGridOff(motion, offer);
}

// What stays in the target of a copy

bool CopyAreas(const MotionDetectStruct& source, std::size_t sourceCount, MotionDetectStruct& target, std::size_t count)
{
    // Runs over the whole array, not just the target's slots, to find areas that would get lost.
    // If the source uses slot 4 and the target has 4 slots, 0 to 3, the copy is refused. Source
    // slots that aren't offered count as empty, so they clear the target's slot. Only the geometry
    // is copied here; the limits are left to CopyLimits.
    for (std::size_t slot = 0; slot < std::size(source.areas); ++slot) {
        const MotionAreaStruct from = slot < sourceCount ? source.areas[slot] : MotionAreaStruct();
        MotionAreaStruct& to = target.areas[slot];
        if (slot < count)
            std::tie(to.x, to.y, to.width, to.height) = std::tie(from.x, from.y, from.width, from.height);
        else if (IsSet(from))
            return RequireSupport(false);
    }
    return true;
}

// The two grids may have different numbers of rows. A target's cell detects motion if one of the source's cells does
// that cover the same part of the picture.
void CopyGrid(const MotionDetectStruct& source, int sourceRows, MotionDetectStruct& target, int rows)
{
    // Finds the source rows that overlap each target row. From 3 rows to 2, target row 0 takes
    // source rows 0 to 1 and row 1 takes rows 1 to 2, so the middle one counts for both. The - 1
    // keeps a row that merely touches the lower edge out; with equal numbers first and last are
    // both the row itself.
    for (int row = 0; row < rows; ++row) {
        const int first = row * sourceRows / rows;
        const int last = ((row + 1) * sourceRows - 1) / rows;
        for (int column = 0; column < Columns; ++column) {
            target.grid[row][column] = std::any_of(&source.grid[first], &source.grid[last] + 1,
                [column](const auto& sourceRow) { return sourceRow[column] == 1; });
        }
    }
}

bool CopyLimits(const MotionDetectStruct& source, MotionDetectStruct& target, const MotionOffer& ofTarget)
{
    // Indexed by the stored switch mode, so the order must match the values of DayNightSwitch. The
    // size is tested before the lookup, which turns an unknown mode into a refusal. NoSwitch
    // passes even if the target doesn't list "off".
    constexpr const char* Switches[] = {"off", "autoSwitch", "scheduleSwitch"};
    if (const int mode = source.dayNightSwitch; mode != MotionDetectStruct::NoSwitch
        && (mode >= std::ssize(Switches) || !Offers(ofTarget.Area.switchDayNightSet, Switches[mode])))
        return RequireSupport(false);
    target.dayNightSwitch = source.dayNightSwitch;
    target.dayStart = source.dayStart;
    target.dayEnd = source.dayEnd;
    std::ranges::copy(source.other3, target.other3); // the rest of the two times
    std::ranges::copy(source.other4, target.other4);
    for (std::size_t slot = 0; slot < std::size(source.areas); ++slot) {
        // Takes the limits of all three periods, whichever switch mode is in use, and leaves the
        // position and size of the target's areas as they are.
        for (const auto limits : {&MotionAreaStruct::always, &MotionAreaStruct::day, &MotionAreaStruct::night}) {
            (target.areas[slot].*limits).proportion = (source.areas[slot].*limits).proportion;
            (target.areas[slot].*limits).sensitivity = (source.areas[slot].*limits).sensitivity;
        }
    }
    return true;
}

} // namespace

CMotionEventConfig::CMotionEventConfig(const EventFrame& frame)
    : CAreaEventConfig(frame,
          {.title = tr("Motion Detection Event Configuration"),
              .copies = {{Enable, Schedule, Regions, Sensitivity, Linkage}, {Enable, Schedule, Linkage}},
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
    // Called once by hand, before the signal is connected, so that the widgets of one mode are
    // hidden from the start. It uses m_video, which must be set by then.
    OnMotionModeChanged();
    connect(m_ui->m_pcomboBox_Configuration, &QComboBox::currentIndexChanged, this,
        &CMotionEventConfig::OnMotionModeChanged);
    connect(m_ui->m_pcheckBox_Motion, &QCheckBox::toggled, this, &CMotionEventConfig::OnEnableToggled);
    m_video->AddTool(m_ui->m_pBtnWhole_Motion, [this] { m_video->GetAreaController().SetWholeArea(true); });
    m_video->AddTool(m_ui->m_pBtnDeleteAll_Motion, [this] { m_video->GetAreaController().SetWholeArea(false); });
    // Comes after m_schedule has been created, since the pointer is handed over here.
    Attach({.enableBoxes = {m_ui->m_pcheckBox_Motion},
        .container = m_ui->m_pFrameContainer_Motion,
        .clientActions = m_ui->m_pTableWidget_Motion_Other,
        .outputs = m_ui->m_pTableWidget_Motion_Alarmout,
        .channels = m_ui->m_pTableWidget_Motion_Record,
        .schedule = m_schedule});
}

CMotionEventConfig::~CMotionEventConfig() = default;

// The record

// The source's areas bring their mode along, and that its sensitivity: the target's own of that mode was hidden.
bool CMotionEventConfig::CopyOwnParts(const EventConfigTarget& target, const MotionDetectStruct& source,
    MotionDetectStruct& part, const Ability& ofTarget, const EventCopyParam& parts) const
{
    // Each record is judged by the abilities of its own camera. The comparison has to be made
    // before expertMode is overwritten below, as it is needed again for the sensitivity.
    const Mode mode = GetShownMode(source, GetAbility());
    const bool changesMode = mode != GetShownMode(part, ofTarget);
    if (parts.armRegions) {
        if (!RequireSupport(Offers(ofTarget, mode)) || !CopyRegions(target, source, part, ofTarget))
            return false;
        CollectFlag(mode == Expert, part.expertMode);
    } else if (parts.sensitivity && !RequireSupport(!changesMode)) {
        // Sensitivity without regions can go only to a camera that shows the same mode, because
        // the grid has one level while areas have limits of their own.
        return false;
    }
    // By now the target has its new mode, and IsGridOff below relies on that. A target that is
    // switched off through its level keeps LevelOff, so that copying a sensitivity doesn't switch
    // it on.
    if (parts.sensitivity || (parts.armRegions && changesMode)) {
        if (mode == Expert && !CopyLimits(source, part, ofTarget))
            return false;
        // "off" only says that a camera doesn't detect
        if (mode == Normal && source.sensitivity != LevelOff && !IsGridOff(part, ofTarget))
            part.sensitivity = source.sensitivity;
    }
    // Last, because CopySwitch looks at the mode and the level that the target has after the steps
    // above.
    if (parts.enable)
        CopySwitch(source, part, ofTarget);
    return true;
}

bool CMotionEventConfig::CopyRegions(const EventConfigTarget& target, const MotionDetectStruct& source,
    MotionDetectStruct& part, const Ability& ofTarget) const
{
    if (GetShownMode(source, GetAbility()) == Expert)
        return CopyAreas(source, CountAreas(GetAbility()), part, CountAreas(ofTarget));
    // The number of rows depends on the video standard of the target, which has to be read for its
    // user. If that fails, the copy fails and the grid stays as it was.
    const std::optional<bool> isPal = CEventPlayWindow::ReadIsPal(target.userId);
    if (isPal)
        CopyGrid(source, CEventPlayWindow::CountGridRows(IsPal()), part, CEventPlayWindow::CountGridRows(*isPal));
    return isPal.has_value();
}

void CMotionEventConfig::CopySwitch(
    const MotionDetectStruct& source, MotionDetectStruct& part, const Ability& ofTarget) const
{
    // The state that the operator sees is copied, not the raw byte: a source that is off only
    // through its level passes on 0.
    const bool isOn = IsShownEnabled(source, GetAbility());
    CopyEnable(isOn ? source.enabled : std::uint8_t(0), source.handling, part.enabled, part.handling);
    if (GetAbility().displayMotion.supported && ofTarget.displayMotion.supported)
        part.showsAnalysis = source.showsAnalysis;
    // Enabling alone would not start a target whose level is LevelOff, so it gets one too. If the
    // source has none either, the level becomes 3 - 1 = 2, which the form shows as 3.
    if (isOn && IsGridOff(part, ofTarget))
        part.sensitivity = source.sensitivity != LevelOff ? source.sensitivity : ShownAtFirst - 1;
}

// Asks the collected record and tests only the mode that it shows: cells left in the grid don't
// count while the expert mode is chosen.
bool CMotionEventConfig::HasRegions() const
{
    const MotionDetectStruct motion = GetCollected().part;
    return HasArea(motion, GetShownMode(motion, GetAbility()), GetAbility(), IsPal());
}

void CMotionEventConfig::ShowParams(const Record& record)
{
    const MotionDetectStruct& motion = record.part;
    const MotionOffer& offer = GetAbility();
    m_ui->m_pcheckBox_Motion->setChecked(IsShownEnabled(motion, GetAbility()));
    m_ui->m_pCBEnableDisplay->setVisible(offer.displayMotion.supported);
    m_ui->m_pCBEnableDisplay->setChecked(motion.showsAnalysis != 0);
    FillCombo(*m_ui->m_pcomboBox_Configuration, offer.regionType,
        {{"grid", tr("Normal"), Normal}, {"area", tr("Expert"), Expert}}, motion.expertMode);
    ShowSchedule(record);
    ShowVideoStandard();
    ShowGrid(motion);
    // Has to follow the check box above: ticking it can run OnEnableToggled, which puts
    // ShownAtFirst into the field. This call then replaces that with what the record holds.
    ShowGridSensitivity(motion.sensitivity);
    m_ui->m_pWidget_Expert->ShowExpertParams(motion, offer.Area);
    m_ui->m_pTableWidget_Motion_Alarmout->Show(motion.handling, motion.outputs, FromZeroWithGaps);
    m_ui->m_pTableWidget_Motion_Record->Show(motion.channels);
}

void CMotionEventConfig::UiToParams(Record& record) const
{
    MotionDetectStruct& motion = record.part;
    const bool isTicked = m_ui->m_pcheckBox_Motion->isChecked();
    // Compared with the shown state, so that an untouched check box changes nothing. A grid camera
    // with enabled at 1 and its level at LevelOff shows no tick, and still has its 1 after
    // collecting.
    if (isTicked != IsShownEnabled(motion, GetAbility()))
        CollectEnable(isTicked, motion.enabled, motion.handling);
    CollectFlag(m_ui->m_pCBEnableDisplay->isChecked(), motion.showsAnalysis);
    CollectSchedule(record);
    if (IsExpert()) {
        m_ui->m_pWidget_Expert->GetExpertParamsFromUi(motion);
    } else {
        CollectGrid(motion);
        // Without the tick the level stays as stored. CollectGridSensitivity would otherwise
        // replace LevelOff with the position of the slider.
        if (isTicked)
            CollectGridSensitivity(motion.sensitivity);
    }
    // New fields should be collected before the comparison below, which has to see the other edits
    // to decide on the mode.
    m_ui->m_pTableWidget_Motion_Alarmout->Collect(motion.handling, motion.outputs, FromZeroWithGaps);
    m_ui->m_pTableWidget_Motion_Record->Collect(motion.channels);
    // A stored mode that is not offered gives way to the grid that is shown, but only with an edit.
    if (m_ui->m_pcomboBox_Configuration->currentIndex() != -1 || Differs(motion, GetLoaded().part))
        motion.expertMode = IsExpert();
}

// Whoever looks at the other mode and saves would leave the camera without any area.
bool CMotionEventConfig::Validate()
{
    // Only a change of mode calls for an area. A camera that was loaded without one can still be
    // saved in its old mode.
    const MotionDetectStruct motion = GetCollected().part;
    const Mode mode = GetShownMode(motion, GetAbility());
    if (mode != GetShownMode(GetLoaded().part, GetAbility()) && !HasArea(motion, mode, GetAbility(), IsPal())) {
        SentrelGUIToolkit::CToolTip::ShowFieldError(
            *m_ui->m_pcomboBox_Configuration, tr("Draw an area first: without one the camera detects nothing."));
        return false;
    }
    // The expert panel checks its times, which matter only while its mode is chosen.
    return !IsExpert() || m_ui->m_pWidget_Expert->Validate();
}

// A value between two levels was saved as the lower one.
void CMotionEventConfig::OnSaved(bool isAllSaved)
{
    // On a camera that counts in percent, 50 is collected as 50 / 20 = 2 and then shown as 40. If
    // not everything was saved, the field keeps what was entered.
    if (isAllSaved)
        ShowGridSensitivity(GetLoaded().part.sensitivity);
}

void CMotionEventConfig::OnCleared()
{
    m_ui->m_pCBEnableDisplay->setChecked(false);
    // Emptying the box also brings back the widgets of the grid, as OnMotionModeChanged then finds
    // no choice and takes it for Normal.
    m_ui->m_pcomboBox_Configuration->clear();
    m_sensitivity->Clear();
}

// The mode

bool CMotionEventConfig::IsExpert() const
{
    // Follows the combo box, not the record, and so changes before anything is collected. With
    // nothing chosen the data reads as 0, which is Normal.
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
    // The controller decides how many cells there are, and they run row by row: cell Columns + 3
    // is column 3 of row 1. Only a stored 1 counts as set. The number of cells must not exceed
    // what the stored grid holds.
    CEventAreaController& areas = m_video->GetAreaController();
    QList<bool> cells = areas.GetMotionGrid();
    for (int cell = 0; cell < cells.size(); ++cell)
        cells[cell] = motion.grid[cell / Columns][cell % Columns] == 1;
    areas.SetMotionGrid(cells);
}

// The counterpart of ShowGrid. A cell is written only if its state differs, so an unset cell that
// holds some value other than 1 keeps it, and so do rows that aren't shown.
void CMotionEventConfig::CollectGrid(MotionDetectStruct& motion) const
{
    const QList<bool>& cells = m_video->GetAreaController().GetMotionGrid();
    for (int cell = 0; cell < cells.size(); ++cell) {
        std::uint8_t& stored = motion.grid[cell / Columns][cell % Columns];
        if (cells[cell] != (stored == 1))
            stored = cells[cell];
    }
}

// Its sensitivity

void CMotionEventConfig::OnEnableToggled(bool isTicked)
{
    if (isTicked && GetLoaded().part.sensitivity == LevelOff)
        m_sensitivity->Show(ShownAtFirst);
}

// Sets the scale first and then the value. In percent, levels 0 to 5 become 0 to 100 in steps of
// 20, and level 3 is shown as 60; otherwise the scale is 1 to 6 and level 3 is shown as 4.
// LevelOff appears as -1 in percent and as an empty field otherwise.
void CMotionEventConfig::ShowGridSensitivity(std::uint8_t level)
{
    const CapabilitySet::RangeElement& levels = GetAbility().NormalSensitivity.level;
    // Bounds from the device are cut to 254 before the multiplication, which keeps it far from
    // overflowing and LevelOff out of the scale.
    const auto toPercent = [](unsigned bound) { return int(std::min(bound, LevelOff - 1u)) * PercentPerLevel; };
    const bool inPercent = CountsInPercent(GetAbility());
    const int step = inPercent ? PercentPerLevel : 1;
    auto& slider = *m_ui->m_pSlider_Motion_Sensitivity;
    m_sensitivity->SetRange(inPercent ? toPercent(levels.min) : 1, inPercent ? toPercent(levels.max) : LevelCount);
    // The labels are built from the limits of the slider, so the range has to be set before.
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
    // The inverse of what ShowGridSensitivity shows: 60 percent gives 3, and so does a 4 on the
    // other scale. The division drops what lies between two levels.
    const auto toLevel = [this](
                             int value) { return CountsInPercent(GetAbility()) ? value / PercentPerLevel : value - 1; };
    const QSlider& slider = *m_ui->m_pSlider_Motion_Sensitivity;
    const int chosen = toLevel(slider.value());
    // The slider can't show a level outside its range, so the stored one is clamped in the same
    // way before comparing. With a scale of 1 to 6, a stored 7 is compared as 5; a slider still at
    // 6 also gives 5, and the 7 is kept. LevelOff is no level and is replaced.
    if (level == LevelOff || chosen != std::clamp<int>(level, toLevel(slider.minimum()), toLevel(slider.maximum())))
        level = std::uint8_t(chosen);
}
