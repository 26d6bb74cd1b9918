/*
 * Edits the free rectangles of motion detection, together with a proportion and a sensitivity for
 * each of them. SetPlayWindow must be called first, since the rectangles live in the expert
 * handler of that window. ShowExpertParams copies the offered areas into m_areas, and edits of the
 * two number fields go straight into that copy. Which limits the fields show depends on the chosen
 * area, the switch mode and, if there is switching, on day or night. GetExpertParamsFromUi joins
 * the copy and the rectangles in the record again.
 */
#include "ui/EventPictures/MotionExpertPanel.h"

#include "platform/toolkit/ToolTip.h"
#include "ui/EventAreas/EventPlayWindow.h"
#include "ui/EventAreas/NumberField.h"
#include "ui/EventPictures/OptionCombo.h"

#include "ui_MotionExpertPanel.h"

using enum MotionDetectStruct::DayNightSwitch;

namespace {

// Day has to stay 0: with no choice in the box the data reads as 0, and IsNight is then false.
enum DayOrNight { Day, Night };

int ToPixels(float fraction, int length)
{
    // For example, 29 of 100 pixels is stored as a float slightly below 0.29 and would come back
    // as 28 without this.
    constexpr double Slack = 0.01; // the fraction of a whole pixel may be a little less than that
    return int(double(IAreaHandler::BoundFraction(fraction)) * length + Slack);
}

// Null for an area that is not set.
QRect GetRect(const MotionAreaStruct& area, const QSize& video)
{
    const QPoint corner(ToPixels(area.x, video.width()), ToPixels(area.y, video.height()));
    const QPoint extent(ToPixels(area.width, video.width()), ToPixels(area.height, video.height()));
    // The right and bottom edges are the corner plus the extent, so they may lie at the full width
    // and height. A QRect ends one short of its size, hence the + 1 for the bounds.
    const QRect rect(corner, IAreaHandler::ClampTo({0, 0, video.width() + 1, video.height() + 1}, corner + extent));
    return IAreaHandler::IsValidArea(rect) ? rect : QRect();
}

void SetRect(MotionAreaStruct& area, const QRect& rect, const QSize& video)
{
    // A rectangle that isn't valid is stored as four zeros, which marks the area as not set.
    const auto toFraction = [isValid = IAreaHandler::IsValidArea(rect)](
                                int pixels, int length) { return isValid ? float(pixels) / float(length) : 0; };
    area.x = toFraction(rect.left(), video.width());
    area.y = toFraction(rect.top(), video.height());
    // Not rect.width(), which is one more than the distance between the edges. With 200 pixels,
    // edges at 100 and 150 give 0.25, and GetRect turns that back into the same edges.
    area.width = toFraction(rect.right() - rect.left(), video.width());
    area.height = toFraction(rect.bottom() - rect.top(), video.height());
}

// QTime has no 24:00:00, so such an end of day is shown as 23:59:59.
QTime ToTime(const TimeOfDayStruct& stored)
{
    const QTime time(stored.hour, stored.minute, stored.second);
    return time.isValid() ? time : QTime(23, 59, 59);
}

// Compares with what was shown, so a stored 24:00:00 survives unless the operator picks another
// time.
void CollectTime(const QTime& time, TimeOfDayStruct& stored)
{
    if (time != ToTime(stored))
        stored = {std::uint8_t(time.hour()), std::uint8_t(time.minute()), std::uint8_t(time.second())};
}

} // namespace

CMotionExpertPanel::CMotionExpertPanel(QWidget* parent)
    : QWidget(parent)
    , m_ui(std::make_unique<Ui::CMotionExpertPanel>())
{
    m_ui->setupUi(this);
    m_proportion = new CNumberField(m_ui->m_pProportionLineEdit, m_ui->m_pSlider_Proportion);
    m_sensitivity = new CNumberField(m_ui->m_pSensitivityLineEdit, m_ui->m_pSlider_Sensitivity_Expert);
    for (const auto& [field, limit] : {std::pair(m_proportion, &MotionLimitsStruct::proportion),
             std::pair(m_sensitivity, &MotionLimitsStruct::sensitivity)}) {
        // The limits are looked up at the moment of the edit, so the value lands in the area and
        // period then chosen, and switching between them loses nothing. Without such a choice the
        // edit is dropped.
        connect(field, &CNumberField::SignalEdited, this, [this, limit = limit](int value) {
            if (MotionLimitsStruct* limits = GetCurrentLimits())
                limits->*limit = std::uint8_t(value);
        });
    }
    const auto changed = &QComboBox::currentIndexChanged;
    connect(m_ui->m_pcomboBox_SwitchDayNight, changed, this, &CMotionExpertPanel::OnSwitchModeChanged);
    connect(m_ui->m_pcomboBox_RegionID, changed, this, &CMotionExpertPanel::OnAreaIndexChanged);
    connect(m_ui->m_pcomboBox_DayAndNight, changed, this, &CMotionExpertPanel::ShowLimits);
}

CMotionExpertPanel::~CMotionExpertPanel() = default;

void CMotionExpertPanel::SetPlayWindow(CEventPlayWindow* window)
{
    m_window = window;
    window->AddTool(m_ui->m_pBtnDelete,
        [this] { m_window->GetAreaController().ClearExpertArea(m_ui->m_pcomboBox_RegionID->currentIndex()); });
    window->AddTool(m_ui->m_pBtnDeleteAll, [this] { m_window->GetAreaController().ClearAllExpertAreas(); });
}

// Showing

void CMotionExpertPanel::ShowExpertParams(const MotionDetectStruct& motion, const CapabilitySet::MotionAreaOfVPA& offer)
{
    // Kept before anything else is filled, because the handlers that run below take their ranges
    // and choices from it.
    m_offer = offer;
    const std::size_t count = offer.areaNo.valid ? std::min<std::size_t>(offer.areaNo.max, std::size(motion.areas)) : 0;
    m_areas.assign(motion.areas, motion.areas + count);

    CMotionAreaExpertHandler& editor = m_window->GetAreaController().GetExpertHandler();
    editor.ClearAll();
    m_ui->m_pcomboBox_RegionID->clear();
    for (std::size_t slot = 0; slot < count; ++slot) {
        // The rectangle is set before its entry is added: the first entry becomes current at once
        // and can trigger OnAreaIndexChanged.
        editor.Areas[slot] = GetRect(m_areas[slot], m_window->size());
        m_ui->m_pcomboBox_RegionID->addItem(tr("Area%1").arg(slot + 1), int(slot));
    }
    // Also called by hand, since a box that was empty and stays empty reports no change of index.
    OnAreaIndexChanged(m_ui->m_pcomboBox_RegionID->currentIndex());

    m_ui->m_ptimeEdit_Schedule_start->setTime(ToTime(motion.dayStart));
    m_ui->m_ptimeEdit_Schedule_end->setTime(ToTime(motion.dayEnd));
    FillCombo(*m_ui->m_pcomboBox_SwitchDayNight, offer.switchDayNightSet,
        {{"off", tr("off"), NoSwitch}, {"autoSwitch", tr("autoSwitch"), Automatic},
            {"scheduleSwitch", tr("scheduleSwitch"), Scheduled}},
        motion.dayNightSwitch);
    // The mode may be the same as before while the offer is new, so the day and night choices are
    // rebuilt in any case.
    OnSwitchModeChanged();
}

// Reads as 0 when nothing is chosen, so check the index before storing the result, as
// GetExpertParamsFromUi does.
int CMotionExpertPanel::GetSwitchMode() const
{
    return m_ui->m_pcomboBox_SwitchDayNight->currentData().toInt();
}

bool CMotionExpertPanel::IsNight() const
{
    return m_ui->m_pcomboBox_DayAndNight->currentData().toInt() == Night;
}

// Returns null without an area, or if the mode switches between day and night but neither is
// chosen. The pointer leads into m_areas, which ShowExpertParams refills, so don't keep it.
MotionLimitsStruct* CMotionExpertPanel::GetCurrentLimits()
{
    const int index = m_ui->m_pcomboBox_RegionID->currentIndex();
    if (index < 0 || index >= std::ssize(m_areas))
        return nullptr;
    MotionAreaStruct& area = m_areas[std::size_t(index)];
    if (GetSwitchMode() == NoSwitch)
        return &area.always;
    if (m_ui->m_pcomboBox_DayAndNight->currentIndex() == -1)
        return nullptr;
    return IsNight() ? &area.night : &area.day;
}

void CMotionExpertPanel::OnSwitchModeChanged()
{
    const int mode = GetSwitchMode();
    for (QWidget* widget : QWidgetList{m_ui->m_plabel_ScheduleStart, m_ui->m_ptimeEdit_Schedule_start,
             m_ui->m_plabel_ScheduleEnd, m_ui->m_ptimeEdit_Schedule_end})
        widget->setVisible(mode == Scheduled);
    QComboBox& dayOrNight = *m_ui->m_pcomboBox_DayAndNight;
    m_ui->m_plabel_DayandNight->setVisible(mode != NoSwitch);
    dayOrNight.setVisible(mode != NoSwitch);
    FillCombo(dayOrNight, mode == Scheduled ? m_offer.ScheduleSwitch.supportType : m_offer.AutoSwitch.supportType,
        {{"day", tr("day"), Day}, {"night", tr("night"), Night}}, Day);
    // Takes the first period on offer, even if that is night. If there is none the index stays at
    // -1, and GetCurrentLimits returns null.
    dayOrNight.setCurrentIndex(0);
    ShowLimits();
}

void CMotionExpertPanel::OnAreaIndexChanged(int index)
{
    m_window->GetAreaController().GetExpertHandler().SetCurrentIndex(index);
    ShowLimits();
}

void CMotionExpertPanel::ShowRanges()
{
    // Generic, because the offers for both kinds of switching name their ranges alike.
    const auto showSwitched = [this](const auto& offer) {
        m_proportion->SetRange(IsNight() ? offer.nightObjectAreaProportion : offer.dayObjectAreaProportion);
        m_sensitivity->SetRange(IsNight() ? offer.nightSensitivityLevel : offer.daySensitivityLevel);
    };
    if (GetSwitchMode() == Automatic)
        return showSwitched(m_offer.AutoSwitch);
    if (GetSwitchMode() == Scheduled)
        return showSwitched(m_offer.ScheduleSwitch);
    m_proportion->SetRange(m_offer.Off.objectAreaProportion);
    m_sensitivity->SetRange(m_offer.Off.sensitivityLevel);
}

void CMotionExpertPanel::ShowLimits()
{
    // The ranges come first, so that a value isn't measured against those of the previous area or
    // period.
    ShowRanges();
    const MotionLimitsStruct* limits = GetCurrentLimits();
    m_proportion->Show(limits ? limits->proportion : 0);
    m_sensitivity->Show(limits ? limits->sensitivity : 0);
}

// Collecting

void CMotionExpertPanel::GetExpertParamsFromUi(MotionDetectStruct& motion) const
{
    // A stored mode that the box can't show leaves no choice, and is then kept.
    if (m_ui->m_pcomboBox_SwitchDayNight->currentIndex() != -1)
        motion.dayNightSwitch = std::uint8_t(GetSwitchMode());
    // The times are hidden in the other modes, so the stored ones stay untouched there.
    if (GetSwitchMode() == Scheduled) {
        CollectTime(m_ui->m_ptimeEdit_Schedule_start->time(), motion.dayStart);
        CollectTime(m_ui->m_ptimeEdit_Schedule_end->time(), motion.dayEnd);
    }
    const auto& rects = m_window->GetAreaController().GetExpertHandler().Areas;
    // Slots beyond those offered aren't in m_areas and keep what the record holds.
    for (std::size_t slot = 0; slot < m_areas.size(); ++slot) {
        MotionAreaStruct& area = motion.areas[slot];
        area.always = m_areas[slot].always;
        area.day = m_areas[slot].day;
        area.night = m_areas[slot].night;
        // Fractions are rewritten only if the rectangle differs from the one that they give in
        // pixels. Rounding therefore doesn't shift an area that nobody moved.
        if (rects[slot] != GetRect(area, m_window->size()))
            SetRect(area, rects[slot], m_window->size());
    }
}

// Only the schedule has anything to check. Equal times are refused, and so is a day that runs past
// midnight, such as 20:00 to 06:00.
bool CMotionExpertPanel::Validate()
{
    QTimeEdit& start = *m_ui->m_ptimeEdit_Schedule_start;
    if (GetSwitchMode() != Scheduled || start.time() < m_ui->m_ptimeEdit_Schedule_end->time())
        return true;
    SentrelGUIToolkit::CToolTip::ShowFieldError(start, tr("The start time should be earlier than end time."));
    return false;
}
