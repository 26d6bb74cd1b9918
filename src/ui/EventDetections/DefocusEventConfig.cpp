#include "ui/EventDetections/DefocusEventConfig.h"

#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "ui/EventFlow/EnableRule.h"

#include "ui_DefocusEventConfig.h"

using enum EventCopyOffer::Option;

CDefocusEventConfig::CDefocusEventConfig(const EventFrame& frame)
    : CDefocusRecordConfig(
          frame, {tr("Defocus Info Event Configuration"), {{Enable, Linkage}}, sentrel::ClientEvent::Defocus})
    , m_ui(std::make_unique<Ui::CDefocusEventConfig>())
{
    m_ui->setupUi(this);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_Defocus},
        .container = m_ui->m_pFrameContainer_Defocus,
        .clientActions = m_ui->m_pTableWidgetDefocusOther,
        .outputs = m_ui->m_pTableWidgetDefocusAOut});
}

CDefocusEventConfig::~CDefocusEventConfig() = default;

void CDefocusEventConfig::ShowParams(const DefocusParam& record)
{
    ShowDetection(record);
    m_ui->m_pSliderDefoucsSen->Show(record.sensitivity, GetAbility().sensitivityLevel, *m_ui->m_plabelDefoucsSen);
}

void CDefocusEventConfig::UiToParams(DefocusParam& record) const
{
    CollectDetection(record);
    m_ui->m_pSliderDefoucsSen->Collect(record.sensitivity);
}
