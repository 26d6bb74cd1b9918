#include "ui/RecordSchedule/AdvancedSnapshotCfg.h"

#include "api/records/CaptureResolutions.h"
#include "platform/talviksdk/TalvikSDK.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/Validators.h"
#include "platform/toolkit/WaitWatcher.h"
#include "ui/RecordSchedule/CodeLists.h"
#include "ui_AdvancedSnapshotCfg.h"

#include <QToolButton>

#include <span>

using namespace CapabilitySet;
using namespace SentrelGUIToolkit;

namespace {

constexpr int IntervalOff = 0;

using Resolutions = QList<std::pair<QString, int>>;

template <class Item, std::size_t Room> std::span<const Item> FirstOf(const Item (&items)[Room], std::size_t count)
{
    return {items, std::min(count, Room)};
}

Resolutions AskResolutions(int userID, std::uint32_t channel)
{
    const auto answer = std::make_unique<CaptureResolutionsStruct>();
    if (!TALV_GetDeviceAbility(userID, answer->AbilityType, &channel, sizeof(channel), answer.get(), sizeof(*answer)))
        return {{"QCIF", 1}, {"CIF", 0}, {"4CIF", 2}};
    Resolutions resolutions;
    for (const auto& list : FirstOf(answer->lists, answer->count)) {
        for (const auto& entry : FirstOf(list.resolutions, list.used == 1 ? list.count : 0)) {
            const std::string name(entry.name, qstrnlen(entry.name, sizeof(entry.name)));
            resolutions.emplace_back(ConvertToUnicode(name, "GBK"), int(entry.code));
        }
    }
    return resolutions;
}

// The field's tip says its range.
template <class Number> bool TakeNumber(QLineEdit& field, const RangeElement& range, Number& number)
{
    const unsigned value = field.text().toUInt();
    if (value < range.min || value > range.max) {
        CToolTip::ShowFieldError(field, field.toolTip());
        return false;
    }
    number = Number(value);
    return true;
}

} // namespace

bool CAdvancedSnapshotCfg::Section::IsOn() const
{
    return Switch->isHidden() || Switch->isChecked();
}

void CAdvancedSnapshotCfg::Section::SetEnabled(bool enabled) const
{
    for (QWidget* field : QWidgetList{Resolution, Quality, IntervalList, IntervalField})
        field->setEnabled(enabled);
}

CAdvancedSnapshotCfg::CAdvancedSnapshotCfg(QWidget* parent)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::AdvancedSnapshotCfgClass>())
{
    Ui::AdvancedSnapshotCfgClass& ui = *m_ui;
    ui.setupUi(GetSetUpUiWidget());
    m_continuous = {ui.m_pCheckBoxContinuous, ui.m_plabelContinuous, ui.label, ui.m_pTimeResolutionCmb,
        ui.m_pTimeQualityRank, ui.m_plabel_Interval_Combo, ui.m_pTimeIntervalCmb, ui.m_plabel_Interval_Editline,
        ui.m_plineEditInterval_Continuous, ui.m_label_Continuous_ms};
    m_event = {ui.m_pCheckBoxEvent, ui.m_plabelEvent, ui.label_4, ui.m_pEventResolutionCmb, ui.m_pEventQualityRank,
        ui.m_plabel_EventInterval_Combo, ui.m_pEventIntervalCmb, ui.m_plabel_EventInterval_Lineedit,
        ui.m_plineEditInterval_Event, ui.m_plabel_Event_ms};
    GetCloseBtn()->setVisible(true);
    SetTitle(tr("Advanced Settings"));
    SetConfirmBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CAdvancedSnapshotCfg::SlotSettings);
    for (QCheckBox* box : {m_continuous.Switch, m_event.Switch})
        connect(box, &QCheckBox::toggled, this, &CAdvancedSnapshotCfg::UpdateEnabled);
    setFixedSize(350, 450);
}

CAdvancedSnapshotCfg::~CAdvancedSnapshotCfg() = default;

int CAdvancedSnapshotCfg::QualityToRank(int quality)
{
    return quality == 1 || quality == 2 ? CRankButton::MaxRank - quality : CRankButton::MaxRank;
}

int CAdvancedSnapshotCfg::RankToQuality(int rank)
{
    return rank == 1 || rank == 2 ? CRankButton::MaxRank - rank : 0;
}

QString CAdvancedSnapshotCfg::IntervalCodeToText(int code)
{
    if (code >= 1 && code <= 5)
        return QString::number(code) + tr("s");
    const QMap<int, QString> longer{{6, "10 " + tr("min")}, {7, "30 " + tr("min")}, {8, "1" + tr("hour")},
        {9, "12" + tr("hour")}, {10, "24" + tr("hour")}};
    return longer.value(code, QString::number(code));
}

void CAdvancedSnapshotCfg::SetParams(
    int userID, int channel, const SnapshotCfgStruct& record, bool hasTimingCapture, bool showResolution)
{
    m_record = record;
    m_hasTimingCapture = hasTimingCapture;
    const TimingCapOfJCA& timing = m_ability.SchedCapture.TimingCap;
    const EventCap& event = m_ability.SchedCapture.EventCap;
    ShowInterval(m_continuous, timing.interval, timing.intervalUnit);
    ShowInterval(m_event, event.interval, event.intervalUnit);
    if (showResolution)
        FillResolutions(userID, channel);
    ShowValues(m_continuous, record.continuous, showResolution);
    ShowValues(m_event, record.event, showResolution);

    m_ui->m_plabelCount->setVisible(event.capTimes.valid);
    m_ui->m_plineEditCount->setVisible(event.capTimes.valid);
    SetRange(*m_ui->m_plineEditCount, event.capTimes, tr("Count ranges from %1 to %2."));
    m_ui->m_plineEditCount->setText(QString::number(record.picturesPerEvent));
    UpdateEnabled();
}

void CAdvancedSnapshotCfg::FillResolutions(int userID, int channel)
{
    const SchedCaptureOfJCA& capture = m_ability.SchedCapture;
    if (capture.TimingCap.valid) {
        for (const ResolutionEntryOfJCA& entry : capture.TimingCap.ResolutionEntry)
            m_continuous.Resolution->addItem(ConvertToUnicode(entry.resolutionName), entry.index);
        for (const ResolutionEntryOfJCA& entry : capture.EventCap.ResolutionEntry)
            m_event.Resolution->addItem(ConvertToUnicode(entry.resolutionName), entry.index);
        return;
    }
    const Resolutions resolutions =
        CWaitWatcher::RunAndWait([=] { return AskResolutions(userID, channel); }, parentWidget(), tr("Processing..."));
    for (const auto& [name, code] : resolutions) {
        m_continuous.Resolution->addItem(name, code);
        m_event.Resolution->addItem(name, code);
    }
}

// An interval is chosen from a list of codes, or typed within a range.
void CAdvancedSnapshotCfg::ShowInterval(
    const Section& section, const CaptureIntervalOfJCA& interval, const std::string& unit)
{
    const bool canBeOff = std::ranges::count(interval.opt.options, IntervalOff) > 0;
    section.Switch->setVisible(canBeOff);
    section.Heading->setVisible(!canBeOff);
    const bool isRange = interval.range.min != interval.range.max;
    for (QWidget* part : QWidgetList{section.IntervalListLabel, section.IntervalList})
        part->setVisible(!isRange);
    for (QWidget* part : QWidgetList{section.IntervalFieldLabel, section.IntervalField, section.Unit})
        part->setVisible(isRange);
    for (const int code : interval.opt.options)
        section.IntervalList->addItem(IntervalCodeToText(code), code);
    SetRange(*section.IntervalField, interval.range, tr("Interval ranges from %1 to %2."));
    section.Unit->setText(ConvertToUnicode(unit));
}

void CAdvancedSnapshotCfg::SetRange(QLineEdit& field, const RangeElement& range, const QString& sentence)
{
    field.setValidator(new SentrelGUIToolkit::CIntValidator(0, int(std::min<unsigned>(range.max, INT_MAX)), this));
    field.setToolTip(sentence.arg(range.min).arg(range.max));
}

void CAdvancedSnapshotCfg::ShowValues(const Section& section, const CaptureStruct& capture, bool showResolution)
{
    section.ResolutionLabel->setVisible(showResolution);
    section.Resolution->setVisible(showResolution);
    CodeLists::Select(*section.Resolution, capture.resolution);
    section.Quality->SetRank(QualityToRank(capture.quality));
    section.Switch->setChecked(capture.interval != IntervalOff);
    CodeLists::Select(*section.IntervalList, capture.interval);
    if (capture.interval != IntervalOff)
        section.IntervalField->setText(QString::number(capture.interval));
}

void CAdvancedSnapshotCfg::UpdateEnabled()
{
    m_continuous.SetEnabled(m_hasTimingCapture && m_continuous.IsOn());
    m_event.SetEnabled(m_event.IsOn());
    m_ui->m_plineEditCount->setEnabled(m_event.IsOn());
}

bool CAdvancedSnapshotCfg::Take(const Section& section, const RangeElement& range, CaptureStruct& capture)
{
    CodeLists::Take(*section.Resolution, capture.resolution);
    capture.quality = RankToQuality(section.Quality->GetRank());
    if (!section.IsOn())
        capture.interval = IntervalOff;
    else if (section.IntervalField->isHidden())
        CodeLists::Take(*section.IntervalList, capture.interval);
    else
        return TakeNumber(*section.IntervalField, range, capture.interval);
    return true;
}

// A count that the operator can't reach is neither checked nor changed.
void CAdvancedSnapshotCfg::SlotSettings()
{
    const SchedCaptureOfJCA& capture = m_ability.SchedCapture;
    const RangeElement& counts = capture.EventCap.capTimes;
    if (Take(m_continuous, capture.TimingCap.interval.range, m_record.continuous)
        && Take(m_event, capture.EventCap.interval.range, m_record.event)
        && (!counts.valid || !m_event.IsOn() || TakeNumber(*m_ui->m_plineEditCount, counts, m_record.picturesPerEvent)))
        accept();
}
