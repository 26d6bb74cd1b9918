#include "ui/EventDevices/DeviceEventConfig.h"

#include "CapabilitySet/DeviceConfig/DeviceConfigSDK.h"
#include "platform/toolkit/ToolTip.h"
#include "ui/EventFlow/EnableRule.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"

#include "ui_DeviceEventConfig.h"

#include <QDoubleValidator>

using enum EventCopyOffer::Option;

struct CDeviceEventConfig::ExceptionType {
    int code; // of its entry in the record
    const char* text;
    int clientEvent;
};

namespace {

using ExceptionType = CDeviceEventConfig::ExceptionType;
using SentrelGUIToolkit::CToolTip;

constexpr int NoClientEvent = -1;

// A broken network and a conflict of addresses (2 and 3) are never offered: the device could not report them.
constexpr ExceptionType PlainTypes[] = {
    {0, QT_TRANSLATE_NOOP("CDeviceEventConfig", "HDD Full"), 20},
    {1, QT_TRANSLATE_NOOP("CDeviceEventConfig", "HDD Fault"), 21},
    {4, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Illegal Access"), 24},
    {5, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Video Out Standard Mismatch"), 25},
    {6, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Video Signal Exception"), 26},
    {7, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Record | Capture Exception"), 27},
    {8, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Array Exception"), 28},
    {9, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Input/recording resolution mismatch"), 29},
    {15, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Hot Plug"), NoClientEvent},
};
constexpr int LastUsualCode = 9; // up to here they are offered when the device does not list its own

// These two have blocks of their own in the extended record.
constexpr int HotPlug = 2;
constexpr int Temperature = 7;

constexpr ExceptionType ExtendedTypes[] = {
    {4, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Illegal Access"), 306},
    {0, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Fan Exception"), 304},
    {1, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Sub System Exception"), 305},
    {5, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Optical Exception"), 307},
    {6, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Front Panel Exception"), 308},
    {Temperature, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Temperature Exception"), 302},
    {HotPlug, QT_TRANSLATE_NOOP("CDeviceEventConfig", "Hot Plug"), 300},
};

constexpr int LowestDegrees = -25;
constexpr int HighestDegrees = 85;
constexpr int UnitsPerDegree = 100;
constexpr int Decimals = 2;

std::vector<const ExceptionType*> ListPlainTypes(const CapabilitySet::EventAbility& ability)
{
    std::vector<const ExceptionType*> types;
    for (const ExceptionType& type : PlainTypes) {
        if (!ability.valid && type.code <= LastUsualCode)
            types.push_back(&type);
    }
    for (const CapabilitySet::ExceptionType listed : ability.ExceptionAlarm.exceptionType) {
        const auto type = std::ranges::find(PlainTypes, int(listed), &ExceptionType::code);
        if (type != std::end(PlainTypes) && std::ranges::count(types, type) == 0)
            types.push_back(type);
    }
    return types;
}

bool IsReported(const ExceptionHandleStruct& handle)
{
    return (handle.handling & Handling::Center) != 0;
}

void SetReported(ExceptionHandleStruct& handle, bool isOn)
{
    handle.handling = isOn ? handle.handling | Handling::Center : handle.handling & ~std::uint32_t(Handling::Center);
}

QString FormatTemperature(std::int32_t units)
{
    return QString::number(double(units) / UnitsPerDegree, 'f', Decimals);
}

// What is no number counts as 0.
std::int32_t ReadTemperature(const QLineEdit& edit)
{
    return std::int32_t(std::clamp<double>(std::round(edit.text().toDouble() * UnitsPerDegree), INT32_MIN, INT32_MAX));
}

bool IsInRange(std::int32_t units)
{
    return units >= LowestDegrees * UnitsPerDegree && units <= HighestDegrees * UnitsPerDegree;
}

// Takes the comma for a point, as many type it.
class CDegreesValidator : public QDoubleValidator {
public:
    explicit CDegreesValidator(QObject* parent)
        : QDoubleValidator(LowestDegrees, HighestDegrees, Decimals, parent)
    {
        QLocale withPoint = QLocale::c();
        withPoint.setNumberOptions(QLocale::RejectGroupSeparator);
        setLocale(withPoint);
        setNotation(StandardNotation);
    }

    State validate(QString& text, int& position) const override
    {
        text.replace(u',', u'.');
        return QDoubleValidator::validate(text, position);
    }
};

bool Refuse(QLineEdit& edit, const QString& reason)
{
    CToolTip::ShowFieldError(edit, reason);
    return false;
}

} // namespace

CDeviceEventConfig::CDeviceEventConfig(const EventFrame& frame)
    : CRecordEventConfig(frame, {tr("Device Event Configuration"), {{Enable, Linkage}}, NoClientEvent})
    , m_ui(std::make_unique<Ui::CDeviceEventConfig>())
{
    m_ui->setupUi(this);
    m_schedule = new CScheduleChoice(
        m_ui->m_pComboBoxDeviceArmSchedule, m_ui->m_pBtnDeviceArmSchedule, ScheduleTemplateKind::AlarmInput, this);

    auto* degrees = new CDegreesValidator(this);
    for (QLineEdit* edit : {m_ui->m_pLineEditMaxValue, m_ui->m_pLineEditMinValue}) {
        edit->setValidator(degrees);
        edit->setToolTip(tr("Value ranges from -25 to 85."));
    }

    connect(m_ui->m_pComboBoxType, &QComboBox::currentIndexChanged, this, &CDeviceEventConfig::OnExceptionTypeChanged);
    m_ui->m_pTableWidget_Device_Other->Extend(CClientActionTable::SoundAndMail);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_Device},
        .container = m_ui->m_pFrameContainer_Device,
        .clientActions = m_ui->m_pTableWidget_Device_Other,
        .outputs = m_ui->m_pTableWidget_Device_AlarmOutput,
        .schedule = m_schedule});
}

CDeviceEventConfig::~CDeviceEventConfig() = default;

bool CDeviceEventConfig::IsExtended() const
{
    return GetShownTarget().category == sentrel::Device::CascadingServer;
}

bool CDeviceEventConfig::Shows(int extendedCode) const
{
    return IsExtended() && m_shownType && m_shownType->code == extendedCode;
}

// The device

bool CDeviceEventConfig::ReadAbility(const EventConfigTarget& target)
{
    if (!RequireSupport(HasExceptions(target.deviceId, target.category)))
        return false;
    if (IsExtended()) {
        for (const ExceptionType& type : ExtendedTypes)
            m_types.push_back(&type);
    } else {
        CapabilitySet::EventAbility ability;
        m_abilityTrouble.Note(ReadEventAbility(ability, target.userId, AbilityChannel));
        m_types = ListPlainTypes(ability);
    }
    return true;
}

std::optional<ExceptionParams> CDeviceEventConfig::ReadRecord(const EventConfigTarget& target)
{
    if (IsExtended()) {
        const auto record = CDeviceConfigSDK().GetExceptionCfgEx(target.userId);
        return record ? std::optional(ExceptionParams{.extended = *record}) : std::nullopt;
    }
    const auto record = CDeviceConfigSDK().GetExceptionCfg(target.userId);
    return record ? std::optional(ExceptionParams{.plain = *record}) : std::nullopt;
}

bool CDeviceEventConfig::WriteRecord(
    const EventConfigTarget& target, const ExceptionParams& record, const ExceptionParams&)
{
    return IsExtended() ? CDeviceConfigSDK().SetExceptionCfgEx(target.userId, record.extended) == 0
                        : CDeviceConfigSDK().SetExceptionCfg(target.userId, record.plain) == 0;
}

bool CDeviceEventConfig::CopyParts(
    const EventConfigTarget&, const ExceptionParams& source, ExceptionParams& record, const EventCopyParam& parts) const
{
    if (!parts.enable)
        return true;
    if (IsExtended()) {
        record.extended = source.extended; // with its limits and schedules
        return true;
    }
    for (const ExceptionType* type : m_types)
        SetReported(record.plain.exceptions[type->code], IsReported(source.plain.exceptions[type->code]));
    return true;
}

// The types

std::vector<int> CDeviceEventConfig::GetClientEvents() const
{
    std::vector<int> events;
    for (const ExceptionType* type : m_types) {
        if (type->clientEvent != NoClientEvent)
            events.push_back(type->clientEvent);
    }
    return events;
}

int CDeviceEventConfig::GetShownClientEvent() const
{
    return m_shownType ? m_shownType->clientEvent : NoClientEvent;
}

void CDeviceEventConfig::FillTypes()
{
    const QSignalBlocker quiet(m_ui->m_pComboBoxType);
    m_ui->m_pComboBoxType->clear();
    for (const ExceptionType* type : m_types)
        m_ui->m_pComboBoxType->AddItem(tr(type->text), tr(type->text), type->code);
    m_shownType = m_types.empty() ? nullptr : m_types.front();
}

void CDeviceEventConfig::OnExceptionTypeChanged(int index)
{
    if (!Validate()) {
        const QSignalBlocker quiet(m_ui->m_pComboBoxType);
        return m_ui->m_pComboBoxType->setCurrentIndex(m_ui->m_pComboBoxType->findData(m_shownType->code));
    }
    GetEdited() = GetCollected();
    CollectLinkage();
    m_shownType = m_types.at(index);
    ShowParams(GetEdited());
    ShowLinkage();
    OnEnablingChanged();
}

// The form

void CDeviceEventConfig::OnCleared()
{
    m_abilityTrouble.Forget();
    m_types.clear();
    FillTypes();
    ShowRows();
}

void CDeviceEventConfig::OnEnablingChanged()
{
    for (QWidget* widget : QWidgetList{m_ui->m_pLabelExceptionType, m_ui->m_pComboBoxType, m_ui->m_pcheckBox_Device})
        widget->setEnabled(IsEditable() && m_shownType);
    m_ui->m_pTableWidget_Device_Other->setEnabled(
        IsEditable() && m_ui->m_pcheckBox_Device->isChecked() && GetShownClientEvent() != NoClientEvent);
}

void CDeviceEventConfig::ShowRows()
{
    for (QWidget* widget :
        QWidgetList{m_ui->m_pLabelDeviceArmSchedule, m_ui->m_pComboBoxDeviceArmSchedule, m_ui->m_pBtnDeviceArmSchedule})
        widget->setVisible(Shows(Temperature) || Shows(HotPlug));
    for (QWidget* widget : QWidgetList{
             m_ui->m_pLabelMaxValue, m_ui->m_pLineEditMaxValue, m_ui->m_pLabelMinValue, m_ui->m_pLineEditMinValue})
        widget->setVisible(Shows(Temperature));
    m_ui->m_pTableWidget_Device_AlarmOutput->setVisible(!IsExtended());
}

void CDeviceEventConfig::ShowParams(const ExceptionParams& record)
{
    m_abilityTrouble.Tell(GetShownTarget().name, this);
    if (!m_shownType)
        FillTypes();
    ShowRows();
    if (!m_shownType)
        return;
    if (IsExtended())
        return ShowExtended(record.extended);
    const ExceptionHandleStruct& handle = record.plain.exceptions[m_shownType->code];
    m_ui->m_pcheckBox_Device->setChecked(IsReported(handle));
    m_ui->m_pTableWidget_Device_AlarmOutput->Show(handle.handling, handle.outputs);
}

void CDeviceEventConfig::ShowExtended(const ExceptionCfgExStruct& record)
{
    constexpr unsigned Segments = std::tuple_size_v<ArmDay>;
    QCheckBox& box = *m_ui->m_pcheckBox_Device;
    if (Shows(Temperature)) {
        box.setChecked(IsEventEnabled(record.temperatureEnabled, record.temperature.handling));
        m_schedule->Show(record.temperatureSchedule, Segments);
        m_ui->m_pLineEditMaxValue->setText(FormatTemperature(record.maxTemperature));
        m_ui->m_pLineEditMinValue->setText(FormatTemperature(record.minTemperature));
    } else if (Shows(HotPlug)) {
        box.setChecked(IsEventEnabled(record.hotPlugEnabled, record.hotPlug.handling));
        m_schedule->Show(record.hotPlugSchedule, Segments);
    } else {
        box.setChecked(IsReported(record.exceptions[m_shownType->code]));
    }
}

// The shown type is laid over what the device has, not over earlier edits: an edit that is taken back after a visit to
// another type leaves no trace.
void CDeviceEventConfig::UiToParams(ExceptionParams& record) const
{
    if (!m_shownType)
        return;
    if (IsExtended())
        return CollectExtended(record.extended);
    ExceptionHandleStruct& handle = record.plain.exceptions[m_shownType->code];
    handle = GetLoaded().plain.exceptions[m_shownType->code];
    SetReported(handle, m_ui->m_pcheckBox_Device->isChecked());
    m_ui->m_pTableWidget_Device_AlarmOutput->Collect(handle.handling, handle.outputs);
}

void CDeviceEventConfig::CollectExtended(ExceptionCfgExStruct& record) const
{
    using Ex = ExceptionCfgExStruct;
    const bool isTicked = m_ui->m_pcheckBox_Device->isChecked();
    const auto collectBlock = [&](std::uint8_t Ex::* enabled, ExceptionHandleStruct Ex::* handle,
                                  ArmWeek Ex::* schedule) {
        record.*enabled = GetLoaded().extended.*enabled;
        record.*handle = GetLoaded().extended.*handle;
        if (isTicked != IsEventEnabled(record.*enabled, (record.*handle).handling)) {
            record.*enabled = isTicked;
            SetReported(record.*handle, isTicked);
        }
        m_schedule->Collect(record.*schedule);
    };
    if (Shows(Temperature)) {
        collectBlock(&Ex::temperatureEnabled, &Ex::temperature, &Ex::temperatureSchedule);
        record.maxTemperature = ReadTemperature(*m_ui->m_pLineEditMaxValue);
        record.minTemperature = ReadTemperature(*m_ui->m_pLineEditMinValue);
    } else if (Shows(HotPlug)) {
        collectBlock(&Ex::hotPlugEnabled, &Ex::hotPlug, &Ex::hotPlugSchedule);
    } else {
        SetReported(record.exceptions[m_shownType->code], isTicked);
    }
}

bool CDeviceEventConfig::Validate()
{
    if (!Shows(Temperature))
        return true;
    const std::int32_t max = ReadTemperature(*m_ui->m_pLineEditMaxValue);
    const std::int32_t min = ReadTemperature(*m_ui->m_pLineEditMinValue);
    if (max == GetLoaded().extended.maxTemperature && min == GetLoaded().extended.minTemperature)
        return true; // whatever the device has must not hold the operator here
    if (!IsInRange(max))
        return Refuse(*m_ui->m_pLineEditMaxValue, tr("The max temperature value range is  -25 to 85."));
    if (!IsInRange(min))
        return Refuse(*m_ui->m_pLineEditMinValue, tr("The min temperature value range is  -25 to 85."));
    return min <= max || Refuse(*m_ui->m_pLineEditMinValue, tr("The min value can not bigger than max value."));
}
