#include "ui/EventPictures/TamperEventConfig.h"

#include "ui/EventAreas/NumberField.h"
#include "ui/EventFlow/EnableRule.h"

#include "ui_TamperEventConfig.h"

using enum EventCopyOffer::Option;

using enum CAlarmOutTable::Numbering;

namespace {

constexpr std::uint32_t LeastSensitivity = 1;
constexpr std::uint32_t MostSensitivity = 3;
constexpr int UnitsPerPixel = 2;

int GetShownSensitivity(const HideAlarmStruct& tampering)
{
    return int(std::clamp(tampering.sensitivity, LeastSensitivity, MostSensitivity));
}

QRect GetCover(const HideAlarmStruct& tampering)
{
    return {QPoint(tampering.x / UnitsPerPixel, tampering.y / UnitsPerPixel),
        QPoint((tampering.x + tampering.width) / UnitsPerPixel, (tampering.y + tampering.height) / UnitsPerPixel)};
}

void SetCover(HideAlarmStruct& tampering, const QRect& cover)
{
    const auto toUnits = [isValid = IAreaHandler::IsValidArea(cover)](
                             int pixels) { return std::uint16_t(isValid ? pixels * UnitsPerPixel : 0); };
    tampering.x = toUnits(cover.left());
    tampering.y = toUnits(cover.top());
    tampering.width = toUnits(cover.right() - cover.left());
    tampering.height = toUnits(cover.bottom() - cover.top());
}

} // namespace

CTamperEventConfig::CTamperEventConfig(const EventFrame& frame)
    : CAreaEventConfig(frame,
          {.title = tr("Tampering Detection Event Configuration"),
              .copies = {{Enable, Schedule, Regions, Sensitivity, Linkage, Camera}, {Enable, Schedule, Linkage}},
              .clientEvent = sentrel::ClientEvent::Tamper,
              .warnsOnMonitor = true})
    , m_ui(std::make_unique<Ui::CTamperEventConfig>())
{
    m_ui->setupUi(this);
    m_video = m_ui->m_pPreviewWnd_Cover;
    m_schedule = new CScheduleChoice(
        m_ui->m_pcomboBox_CoverSchedule, m_ui->m_pBtnTemplate_Cover, ScheduleTemplateKind::Tamper, this);
    m_sensitivity = new CNumberField(m_ui->m_pLineEdit_Cover_Sensitivity, m_ui->m_pSlider_Cover_Sensitivity);
    m_sensitivity->SetRange(int(LeastSensitivity), int(MostSensitivity));
    m_video->SetAreaMode(AreaMode::Cover);
    m_video->AddTool(m_ui->m_pBtnWhole_Cover,
        [this] { m_video->GetAreaController().SetCoverRect(m_video->rect().adjusted(0, 0, 1, 1)); });
    m_video->AddTool(m_ui->m_pBtnDeleteSelect_Cover, [this] { m_video->GetAreaController().ClearCoverRect(); });
    Attach({.enableBoxes = {m_ui->m_pcheckBox_Cover},
        .container = m_ui->m_pFrameContainer_Cover,
        .clientActions = m_ui->m_pTableWidget_Cover_Other,
        .outputs = m_ui->m_pTableWidget_Cover_Alarmout,
        .linkedCamera = m_ui->m_pComboBox_Tamper_TriggerCamera,
        .schedule = m_schedule});
}

CTamperEventConfig::~CTamperEventConfig() = default;

// One number is both the switch and the sensitivity: where it is off, there is none to copy, and none is taken.
bool CTamperEventConfig::CopyOwnParts(const EventConfigTarget& target, const HideAlarmStruct& source,
    HideAlarmStruct& part, const Ability&, const EventCopyParam& parts) const
{
    if (parts.sensitivity && source.sensitivity != 0 && part.sensitivity != 0)
        part.sensitivity = source.sensitivity;
    if (const std::uint32_t own = part.sensitivity; parts.enable) {
        CopyEnable(own != 0 && source.sensitivity != 0 ? own : source.sensitivity, source.handling, part.sensitivity,
            part.handling);
    }
    return !parts.armRegions || CopyCover(target, source, part);
}

bool CTamperEventConfig::CopyCover(
    const EventConfigTarget& target, const HideAlarmStruct& source, HideAlarmStruct& part) const
{
    const std::optional<bool> isPal = CEventPlayWindow::ReadIsPal(target.userId);
    if (!isPal)
        return false;
    const int sourceHeight = CEventPlayWindow::GetVideoSize(IsPal()).height();
    const int height = CEventPlayWindow::GetVideoSize(*isPal).height();
    const auto scale = [&](int y) { return std::uint16_t(y * height / sourceHeight); };
    part.x = source.x;
    part.width = source.width;
    part.y = scale(source.y);
    part.height = scale(source.y + source.height) - part.y;
    return true;
}

bool CTamperEventConfig::HasRegions() const
{
    return IAreaHandler::IsValidArea(GetCover(GetCollected().part));
}

void CTamperEventConfig::ShowParams(const Record& record)
{
    const HideAlarmStruct& tampering = record.part;
    m_ui->m_pcheckBox_Cover->setChecked(IsEventEnabled(tampering.sensitivity, tampering.handling));
    m_sensitivity->Show(GetShownSensitivity(tampering));
    ShowSchedule(record);
    ShowVideoStandard();
    m_video->GetAreaController().SetCoverRect(GetCover(tampering));
    m_ui->m_pTableWidget_Cover_Alarmout->Show(tampering.handling, tampering.outputs, FromZeroWithGaps);
}

void CTamperEventConfig::CollectSensitivity(HideAlarmStruct& tampering) const
{
    const bool isTicked = m_ui->m_pcheckBox_Cover->isChecked();
    const int chosen = m_ui->m_pSlider_Cover_Sensitivity->value();
    CollectEnable(isTicked, tampering.sensitivity, tampering.handling);
    if (isTicked && chosen != GetShownSensitivity(tampering))
        tampering.sensitivity = std::uint32_t(chosen);
}

void CTamperEventConfig::UiToParams(Record& record) const
{
    HideAlarmStruct& tampering = record.part;
    CollectSensitivity(tampering);
    CollectSchedule(record);
    if (const QRect cover = m_video->GetAreaController().GetCoverRect(); cover != GetCover(tampering))
        SetCover(tampering, cover);
    m_ui->m_pTableWidget_Cover_Alarmout->Collect(tampering.handling, tampering.outputs, FromZeroWithGaps);
}

void CTamperEventConfig::OnCleared()
{
    m_sensitivity->Clear();
}
