#include "ui/EventDevices/AlarmInEventConfig.h"

#include "api/records/Device.h"
#include "CapabilitySet/BasicCapability.h"
#include "CapabilitySet/DeviceConfig/DeviceConfigSDK.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "platform/common/DeviceWork.h"
#include "platform/rivet/Error.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/Validators.h"
#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/EventFlow/CopyRules.h"
#include "ui/EventFlow/EnableRule.h"
#include "ui/EventFlow/LinkLabels.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"

#include "ui_AlarmInEventConfig.h"

using namespace SentrelGUIToolkit;

namespace {

constexpr char NameCodec[] = "GBK";
constexpr int NameBytes = sizeof(AlarmInCfgStruct::name);

// Whether the device must reboot before it heeds a change between NO and NC.
bool ReadStatusNeedsReboot(bool& needsReboot, int userId)
{
    CapabilitySet::BasicCapability basic;
    unsigned error = 0;
    CapabilitySet::BasicCapability::GetBasicCapability(basic, error, userId);
    needsReboot = basic.SoftwareCapability.NeedReboot.AlarmInTypeChange;
    return error == 0 || FailWithDeviceCode(error);
}

// For a day of its schedule. A device without the document gives none.
std::optional<unsigned> ReadSegmentLimit(int userId)
{
    CapabilitySet::EventAbility events;
    const bool isKnown = ReadEventAbility(events, userId, AbilityChannel) || WasUnsupported();
    return isKnown ? std::optional(events.AlarmIn.alarmTime) : std::nullopt;
}

bool IsSameInput(const EventConfigTarget& one, const EventConfigTarget& other)
{
    return one.deviceId == other.deviceId && one.category == other.category && one.channel == other.channel;
}

// Answers the names of those that refuse, by their user ids.
std::map<int, QString> RebootDevices(const std::map<int, QString>& devices)
{
    const CDeviceConfigSDK sdk;
    std::map<int, QString> failed;
    for (const auto& [userId, inputName] : devices) {
        if (sdk.RebootDevice(userId) > 0)
            continue;
        const auto device = sdk.GetDeviceCfgEx(userId);
        failed[userId] = device ? ConvertSdkNameToUnicode(device->name, NameCodec) : inputName;
    }
    return failed;
}

// A call button is switched off by its handling alone. To report, it must be enabled as well.
void SwitchCallHelp(CallHelpAlarmStruct& button, bool isOn)
{
    if (isOn)
        CollectEnable(true, button.enabled, button.handling);
    else
        button.handling &= ~std::uint32_t(Handling::Center);
}

} // namespace

CAlarmInEventConfig::CAlarmInEventConfig(const EventFrame& frame)
    : CRecordEventConfig(frame,
          {.title = tr("Alarm Input Event Configuration"),
              .copies = {.cells = {EventCopyOffer::Enable, EventCopyOffer::Schedule, EventCopyOffer::Regions,
                             EventCopyOffer::Linkage},
                  .hasStatus = true},
              .clientEvent = sentrel::ClientEvent::AlarmInputEvent,
              .warnsOnMonitor = true,
              .copiesWithoutLogin = true,
              .countsAnalogFromOne = true})
    , m_ui(std::make_unique<Ui::CAlarmInEventConfig>())
{
    m_ui->setupUi(this);
    m_ui->m_pEdit_AlarmIn_Name->setValidator(new CRegExpValidator(NameBytes, this, NameCodec));
    m_schedule = new CScheduleChoice(
        m_ui->m_pcomboBox_AlarmInSchedule, m_ui->m_pBtnTemplate_AlarmIn, ScheduleTemplateKind::AlarmInput, this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_AlarmIn},
        .container = m_ui->m_pFrameContainer_AlarmIn,
        .clientActions = m_ui->m_pTableWidget_AlarmIn_Other,
        .outputs = m_ui->m_pTableWidget_AlarmIn_Alarmout,
        .channels = m_ui->m_pTableWidget_AlarmIn_Record,
        .schedule = m_schedule});
}

CAlarmInEventConfig::~CAlarmInEventConfig() = default;

// The device

bool CAlarmInEventConfig::ReadAbility(const EventConfigTarget& target)
{
    if (GetFamily() != Family::Wired)
        return true;
    if (target.userId != m_abilitiesOfUser) {
        CapabilitySet::EventAbility events;
        const bool knowsEvents = m_abilityTrouble.Note(ReadEventAbility(events, target.userId, AbilityChannel));
        const bool knowsReboot = m_abilityTrouble.Note(ReadStatusNeedsReboot(m_statusNeedsReboot, target.userId));
        m_segmentLimit = events.AlarmIn.alarmTime;
        m_abilitiesOfUser = knowsEvents && knowsReboot ? target.userId : -1;
    }
    Rivet::Error::SetLastError({}); // only that tells "no holiday" from "no answer"
    m_isHolidayEnabled = CStreamConfigSDK().IsHolidayEnabled(target.userId);
    return Rivet::Error::GetLastError() == Rivet::Error::ErrorCode{} || WasUnsupported();
}

std::optional<AlarmInParams> CAlarmInEventConfig::ReadRecord(const EventConfigTarget& target)
{
    if (GetFamily() == Family::Wired)
        return AlarmInParams::ReadWired(target);
    return GetFamily() == Family::Wireless ? AlarmInParams::ReadWireless(target) : AlarmInParams::ReadCallHelp(target);
}

bool CAlarmInEventConfig::WriteRecord(
    const EventConfigTarget& target, const AlarmInParams& record, const AlarmInParams& before)
{
    if (!WriteSensor(target, record, before))
        return false;
    if (Differs(record.wired.name, before.wired.name) || Differs(record.wireless.name, before.wireless.name)) {
        // The device describes its inputs anew, since alarms take an input's name from there.
        if (auto* device = Modexa::Controller().GetIDeviceByID(target.deviceId, target.category))
            device->Refresh();
    }
    return true;
}

bool CAlarmInEventConfig::WriteSensor(
    const EventConfigTarget& target, const AlarmInParams& record, const AlarmInParams& before)
{
    if (GetFamily() == Family::Wireless)
        return CStreamConfigSDK().SetWirelessAlarmCfg(target.userId, target.index, target.channel, record.wireless)
            == 0;
    if (GetFamily() == Family::CallHelp)
        return CStreamConfigSDK().SetCallHelpAlarmCfg(target.userId, target.index, record.callHelp) == 0;

    const bool mayReboot = m_rebootsAfterCopy && !IsSameInput(target, GetShownTarget())
        && record.wired.normallyClosed != before.wired.normallyClosed;
    bool needsReboot = false;
    if (mayReboot && !ReadStatusNeedsReboot(needsReboot, target.userId) && !WasUnsupported())
        return false;
    if (!WriteWired(target, record, before))
        return false;
    if (needsReboot) {
        const std::lock_guard lock(m_reboots);
        m_dueReboots.emplace(target.userId, target.name);
    }
    return true;
}

// Both records or none: the holiday is taken back when the other is refused.
bool CAlarmInEventConfig::WriteWired(
    const EventConfigTarget& target, const AlarmInParams& record, const AlarmInParams& before)
{
    const CDeviceConfigSDK sdk;
    const bool changesHoliday = Differs(record.holiday, before.holiday);
    if (changesHoliday && sdk.SetAlarmInHolidayCfg(target.userId, target.channel, record.holiday) != 0)
        return false;
    if (!Differs(record.wired, before.wired) || sdk.SetAlarmInCfg(target.userId, target.channel, record.wired) == 0)
        return true;
    const sentrel::CDeviceWork asksAgain; // even a device that has just left a call unanswered
    if (changesHoliday)
        sdk.SetAlarmInHolidayCfg(target.userId, target.channel, before.holiday);
    return false;
}

bool CAlarmInEventConfig::CopyParts(const EventConfigTarget& place, const AlarmInParams& source, AlarmInParams& target,
    const EventCopyParam& parts) const
{
    if (parts.enable) {
        CopyEnable(source.wired.enabled, source.wired.handling, target.wired.enabled, target.wired.handling);
        CopyEnable(
            source.wireless.enabled, source.wireless.handling, target.wireless.enabled, target.wireless.handling);
        target.callHelp.enabled = source.callHelp.enabled;
        SwitchCallHelp(target.callHelp, IsEventEnabled(source.callHelp.enabled, source.callHelp.handling));
    }
    if (parts.armSchedule) {
        const std::optional<unsigned> limit = ReadSegmentLimit(place.userId);
        if (!limit || !CopyWeek(source.wired.schedule, target.wired.schedule, *limit))
            return false;
        if (ShowsHoliday(source) && target.HasHoliday() && !CopyDay(source.holiday.day, target.holiday.day, *limit))
            return false;
    }
    if (parts.armRegions)
        CollectFlag(source.wired.normallyClosed != 0, target.wired.normallyClosed);
    return true;
}

// The form

void CAlarmInEventConfig::ShowRowsOf(Family family)
{
    m_ui->m_pLabelAlarmName_AlarmIn->setVisible(family != Family::CallHelp);
    m_ui->m_pEdit_AlarmIn_Name->setVisible(family != Family::CallHelp);
    for (QWidget* widget : QWidgetList{m_ui->m_LabelAlarmStatus, m_ui->m_pFrameRadioBtn, m_ui->m_pLabelSchedule_AlarmIn,
             m_ui->m_pcomboBox_AlarmInSchedule, m_ui->m_pBtnTemplate_AlarmIn})
        widget->setVisible(family == Family::Wired);
}

void CAlarmInEventConfig::ShowSensor(const auto& sensor)
{
    m_ui->m_pcheckBox_AlarmIn->setChecked(IsEventEnabled(sensor.enabled, sensor.handling));
    if constexpr (requires { sensor.name; })
        m_ui->m_pEdit_AlarmIn_Name->setText(ConvertSdkNameToUnicode(sensor.name, NameCodec));
    m_ui->m_pTableWidget_AlarmIn_Alarmout->Show(sensor.handling, sensor.outputs);
    m_ui->m_pTableWidget_AlarmIn_Record->Show(sensor.channels);
}

void CAlarmInEventConfig::ShowParams(const AlarmInParams& record)
{
    m_abilityTrouble.Tell(GetShownTarget().name, this);
    ShowRowsOf(GetFamily());
    if (GetFamily() == Family::Wireless)
        return ShowSensor(record.wireless);
    if (GetFamily() == Family::CallHelp)
        return ShowSensor(record.callHelp);
    ShowSensor(record.wired);
    (record.wired.normallyClosed != 0 ? m_ui->m_pRadioButtonNC : m_ui->m_pRadioButtonNO)->setChecked(true);
    m_schedule->Show(record.wired.schedule, m_segmentLimit, ShowsHoliday(record) ? &record.holiday.day : nullptr);
}

void CAlarmInEventConfig::OnCleared()
{
    m_abilityTrouble.Forget();
    m_ui->m_pEdit_AlarmIn_Name->clear();
    m_ui->m_pRadioButtonNO->setChecked(true);
}

void CAlarmInEventConfig::CollectName(char (&name)[32]) const
{
    const QLineEdit& edit = *m_ui->m_pEdit_AlarmIn_Name;
    QString shown = ConvertSdkNameToUnicode(name, NameCodec);
    int end = int(shown.size());
    edit.validator()->validate(shown, end);
    if (edit.text().trimmed() != shown.trimmed()) {
        std::ranges::fill(name, '\0');
        ConvertFromUnicode(edit.text().trimmed(), NameCodec).copy(name, sizeof name);
    }
}

void CAlarmInEventConfig::CollectLinks(auto& sensor) const
{
    m_ui->m_pTableWidget_AlarmIn_Alarmout->Collect(sensor.handling, sensor.outputs);
    m_ui->m_pTableWidget_AlarmIn_Record->Collect(sensor.channels);
}

void CAlarmInEventConfig::UiToParams(AlarmInParams& record) const
{
    const bool isTicked = m_ui->m_pcheckBox_AlarmIn->isChecked();
    const auto collectNamed = [&](auto& sensor) {
        CollectEnable(isTicked, sensor.enabled, sensor.handling);
        CollectName(sensor.name);
        CollectLinks(sensor);
    };
    switch (GetFamily()) {
    case Family::Wired:
        collectNamed(record.wired);
        CollectFlag(m_ui->m_pRadioButtonNC->isChecked(), record.wired.normallyClosed);
        m_schedule->Collect(record.wired.schedule, &record.holiday.day);
        break;
    case Family::Wireless:
        collectNamed(record.wireless);
        break;
    case Family::CallHelp:
        if (isTicked != IsEventEnabled(record.callHelp.enabled, record.callHelp.handling))
            SwitchCallHelp(record.callHelp, isTicked);
        CollectLinks(record.callHelp);
        break;
    }
}

// Reboots

bool CAlarmInEventConfig::AskToReboot()
{
    return CWarningDlg::CheckMessageInfo(tr("Information"),
               tr("Modify the parameter of Alarm Status will take effect after rebooting device, do you want to "
                  "reboot after modifying parameters?"),
               window())
        == 1;
}

std::optional<EventItems> CAlarmInEventConfig::ChooseCopyTargets(CEventParamCopy& dialog)
{
    m_rebootsAfterCopy = false;
    std::optional<EventItems> targets = CAlarmInItems::ChooseCopyTargets(dialog);
    if (targets && !targets->empty() && dialog.GetCopyParam().armRegions)
        m_rebootsAfterCopy = AskToReboot();
    return targets;
}

bool CAlarmInEventConfig::Validate()
{
    m_rebootsAfterSave =
        m_statusNeedsReboot && GetCollected().wired.normallyClosed != GetLoaded().wired.normallyClosed && AskToReboot();
    return true;
}

// Each device once, and only now: a device that reboots takes no further write.
void CAlarmInEventConfig::OnSaved(bool isAllSaved)
{
    const EventConfigTarget& shown = GetShownTarget();
    const bool rebootsShown = std::exchange(m_rebootsAfterSave, false) && isAllSaved;
    if (rebootsShown)
        m_dueReboots.emplace(shown.userId, shown.name);
    const std::map<int, QString> due = std::exchange(m_dueReboots, {});
    if (due.empty())
        return;
    const auto failed = CWaitWatcher::RunAndWait(
        [&due] { return RebootDevices(due); }, window(), CBaseEventConfig::tr("Processing..."));
    for (const auto& [userId, name] : failed)
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(name + ' ' + tr("Reboot failed!"), this);
    if (rebootsShown && !failed.contains(shown.userId))
        Modexa::Notices().ShowSuccess(tr("Reboot successful."), this);
}
