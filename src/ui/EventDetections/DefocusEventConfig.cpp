#include "ui/EventDetections/DefocusEventConfig.h"

#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "ui/EventFlow/EnableRule.h"

#include "ui_DefocusEventConfig.h"

CDefocusEventConfig::CDefocusEventConfig(const EventFrame& frame)
    : CRecordEventConfig(
        frame, {tr("Defocus Info Event Configuration"), EventCopyCode::Defocus, sentrel::ClientEvent::Defocus})
    , m_ui(std::make_unique<Ui::CDefocusEventConfig>())
{
    m_ui->setupUi(this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_Defocus},
        .container = m_ui->m_pFrameContainer_Defocus,
        .clientActions = m_ui->m_pTableWidgetDefocusOther,
        .outputs = m_ui->m_pTableWidgetDefocusAOut});
}

CDefocusEventConfig::~CDefocusEventConfig() = default;

bool CDefocusEventConfig::ReadAbility(const EventConfigTarget& target)
{
    return ReadEventAbility(m_ability, target.userId, target.channel)
        && RequireSupport(m_ability.DefousDetection.valid);
}

std::optional<DefocusParam> CDefocusEventConfig::ReadRecord(const EventConfigTarget& target)
{
    return CStreamConfigSDK().GetDefocusCfg(target.userId, target.channel);
}

bool CDefocusEventConfig::WriteRecord(const EventConfigTarget& target, const DefocusParam& record, const DefocusParam&)
{
    return CStreamConfigSDK().SetDefocusCfg(target.userId, target.channel, record) == 0;
}

void CDefocusEventConfig::CopyParts(const DefocusParam& source, DefocusParam& target, const EventCopyParam& parts) const
{
    if (parts.enable)
        CopyEnable(source.enabled, source.handle.handling, target.enabled, target.handle.handling);
}

void CDefocusEventConfig::ShowParams(const DefocusParam& record)
{
    m_ui->m_pcheckBox_Defocus->setChecked(IsEventEnabled(record.enabled, record.handle.handling));
    m_ui->m_pSliderDefoucsSen->Show(
        record.sensitivity, m_ability.DefousDetection.sensitivityLevel, *m_ui->m_plabelDefoucsSen);
    m_ui->m_pTableWidgetDefocusAOut->Show(record.handle);
}

void CDefocusEventConfig::UiToParams(DefocusParam& record) const
{
    CollectEnable(m_ui->m_pcheckBox_Defocus->isChecked(), record.enabled, record.handle.handling);
    m_ui->m_pSliderDefoucsSen->Collect(record.sensitivity);
    m_ui->m_pTableWidgetDefocusAOut->Collect(record.handle);
}
