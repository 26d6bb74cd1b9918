#include "ui/EventDetections/PirAlarmEventConfig.h"

#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/Validators.h"
#include "ui/EventFlow/CopyRules.h"
#include "ui/EventFlow/EnableRule.h"
#include "ui/EventFlow/LinkLabels.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"

#include "ui_PirAlarmEventConfig.h"

using enum EventCopyOffer::Option;

constexpr char NameCodec[] = "GBK";

CPirAlarmEventConfig::CPirAlarmEventConfig(const EventFrame& frame)
    : CRecordEventConfig(frame,
          {.title = tr("PIR Alarm Event Configuration"),
              .copies = {{Enable, Schedule, Linkage}},
              .clientEvent = sentrel::ClientEvent::Pir,
              .warnsOnMonitor = true,
              .countsAnalogFromOne = true})
    , m_ui(std::make_unique<Ui::CPirAlarmEventConfig>())
{
    m_ui->setupUi(this);
    m_ui->m_pEdit_Pir_Name->setValidator(
        new SentrelGUIToolkit::CRegExpValidator(sizeof(PirAlarmStruct::name), this, NameCodec));
    connect(m_ui->m_pEdit_Pir_Name, &QLineEdit::textChanged, this, [this] { m_isNameEdited = true; });
    m_schedule =
        new CScheduleChoice(m_ui->m_pcomboBox_PirSchedule, m_ui->m_pBtnTemplate_Pir, ScheduleTemplateKind::Pir, this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_PIRAlarm},
        .container = m_ui->m_pFrameContainer_Pir,
        .clientActions = m_ui->m_pTableWidget_Pir_Other,
        .outputs = m_ui->m_pTableWidget_Pir_Alarmout,
        .channels = m_ui->m_pTableWidget_Pir_Record,
        .schedule = m_schedule});
}

CPirAlarmEventConfig::~CPirAlarmEventConfig() = default;

static bool ReadOffer(CapabilitySet::PIRAlarmOfAA& offer, const EventConfigTarget& target)
{
    CapabilitySet::AlarmAbility ability;
    unsigned error = 0;
    if (!CapabilitySet::AlarmAbility::GetAlarmAbility(ability, error, target.userId, unsigned(target.channel))
        && error != 0)
        return FailWithDeviceCode(error);
    offer = ability.channelEntry.PIRAlarm;
    return RequireSupport(offer.valid);
}

EventCopyOffer CPirAlarmEventConfig::GetCopyOffer() const
{
    return m_offer.hasAlarmTime ? CRecordEventConfig::GetCopyOffer() : EventCopyOffer{{Enable, Linkage}};
}

bool CPirAlarmEventConfig::ReadAbility(const EventConfigTarget& target)
{
    return ReadOffer(m_offer, target);
}

std::optional<PirAlarmStruct> CPirAlarmEventConfig::ReadRecord(const EventConfigTarget& target)
{
    const auto sensors = CStreamConfigSDK().GetAuxAlarmCfg(target.userId, target.channel);
    if (!sensors)
        return std::nullopt;
    const auto entry = std::ranges::find(sensors->entries, AuxAlarmEntryStruct::Pir, &AuxAlarmEntryStruct::type);
    return RequireSupport(entry != std::end(sensors->entries)) ? std::optional(entry->pir) : std::nullopt;
}

bool CPirAlarmEventConfig::WriteRecord(
    const EventConfigTarget& target, const PirAlarmStruct& record, const PirAlarmStruct&)
{
    return CStreamConfigSDK().SetPirAlarmCfg(target.userId, target.channel, record) == 0;
}

bool CPirAlarmEventConfig::CopyParts(const EventConfigTarget& target, const PirAlarmStruct& source,
    PirAlarmStruct& record, const EventCopyParam& parts) const
{
    CapabilitySet::PIRAlarmOfAA offer;
    if (!ReadOffer(offer, target))
        return false;
    if (parts.enable)
        CopyEnable(source.enabled, source.handling, record.enabled, record.handling);
    return !parts.armSchedule
        || (RequireSupport(offer.hasAlarmTime) && CopyWeek(source.schedule, record.schedule, offer.alarmTime));
}

void CPirAlarmEventConfig::ShowParams(const PirAlarmStruct& record)
{
    m_ui->m_pcheckBox_PIRAlarm->setChecked(IsEventEnabled(record.enabled, record.handling));
    m_ui->m_pEdit_Pir_Name->setText(ConvertSdkNameToUnicode(record.name, NameCodec));
    m_isNameEdited = false;
    m_ui->label_3->setVisible(m_offer.hasAlarmTime);
    m_ui->m_pcomboBox_PirSchedule->setVisible(m_offer.hasAlarmTime);
    m_ui->m_pBtnTemplate_Pir->setVisible(m_offer.hasAlarmTime);
    if (m_offer.hasAlarmTime)
        m_schedule->Show(record.schedule, m_offer.alarmTime);
    m_ui->m_pTableWidget_Pir_Alarmout->Show(record.handling, record.outputs);
    m_ui->m_pTableWidget_Pir_Record->Show(record.channels);
}

void CPirAlarmEventConfig::UiToParams(PirAlarmStruct& record) const
{
    CollectEnable(m_ui->m_pcheckBox_PIRAlarm->isChecked(), record.enabled, record.handling);
    const QString name = m_ui->m_pEdit_Pir_Name->text().trimmed();
    if (m_isNameEdited && name != ConvertSdkNameToUnicode(record.name, NameCodec)) {
        std::ranges::fill(record.name, 0);
        SentrelGUIToolkit::ConvertFromUnicode(name, NameCodec).copy(record.name, sizeof record.name);
    }
    if (m_offer.hasAlarmTime)
        m_schedule->Collect(record.schedule);
    m_ui->m_pTableWidget_Pir_Alarmout->Collect(record.handling, record.outputs);
    m_ui->m_pTableWidget_Pir_Record->Collect(record.channels);
}

void CPirAlarmEventConfig::OnCleared()
{
    m_ui->m_pEdit_Pir_Name->clear();
}
