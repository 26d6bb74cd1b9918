#include "ui/EventDetections/AudioEventConfig.h"

#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "ui/EventFlow/EnableRule.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"

#include "ui_AudioEventConfig.h"

using enum EventCopyOffer::Option;

CAudioEventConfig::CAudioEventConfig(const EventFrame& frame)
    : CAudioRecordConfig(frame,
          {tr("Audio Exception Event Configuration"), {{Enable, Schedule, Linkage}}, sentrel::ClientEvent::Audio})
    , m_ui(std::make_unique<Ui::CAudioEventConfig>())
{
    m_ui->setupUi(this);
    m_schedule = new CScheduleChoice(
        m_ui->m_pcomboBox_AudioSchedule, m_ui->m_pBtnTemplate_Audio, ScheduleTemplateKind::Audio, this);
    connect(m_ui->m_pHSliderAudioThr, &QSlider::valueChanged, this, &CAudioEventConfig::ShowThreshold);
    connect(&m_volume, &CInputVolume::SignalRecvAudioVolume, m_ui->m_pWidgetAudioShow, &CAudioShowWidget::SetValue);
    Attach({.enableBoxes = {m_ui->m_pcheckBox_Audio, m_ui->m_pcheckBoxAudioAbn},
        .container = m_ui->m_pFrameContainer_Audio,
        .clientActions = m_ui->m_pTableWidgetAudioOther,
        .outputs = m_ui->m_pTableWidgetAudioAOut,
        .channels = m_ui->m_pTableWidgetAudioRecord,
        .schedule = m_schedule});
}

CAudioEventConfig::~CAudioEventConfig() = default;

bool CAudioEventConfig::CopyOwnParts(
    const Record& source, Record& target, const Ability&, const EventCopyParam& parts) const
{
    if (parts.enable) {
        CopyEnable(
            source.suddenChangeEnabled, source.handle.handling, target.suddenChangeEnabled, target.handle.handling);
        // The two share their handling, and what this one has just set there must not wake the other.
        CopyEnable(source.enabled, source.handle.handling, target.enabled, target.handle.handling);
    }
    return true;
}

void CAudioEventConfig::ShowParams(const Record& record)
{
    const Ability& offer = GetAbility();
    m_ui->m_pcheckBox_Audio->setChecked(IsEventEnabled(record.enabled, record.handle.handling));
    m_ui->m_pcheckBoxAudioAbn->setChecked(IsEventEnabled(record.suddenChangeEnabled, record.handle.handling));
    m_ui->m_pHSliderAudioSen->Show(record.sensitivity, offer.Abnormal.sensitivityLevel, *m_ui->m_plabelAudioSen);
    m_ui->m_pHSliderAudioThr->Show(record.threshold, offer.Abnormal.threshold, *m_ui->m_plabelAudioThr);
    ShowThreshold();
    m_ui->m_pWidgetAudioShow->ClearValues();
    m_schedule->Show(record.schedule, offer.alarmTime);
    m_ui->m_pTableWidgetAudioAOut->Show(record.handle);
    m_ui->m_pTableWidgetAudioRecord->Show(record.channels);
}

void CAudioEventConfig::UiToParams(Record& record) const
{
    // The two share their handling: ticking one must not wake the other, whose flag may be set without it.
    const bool onLoss = m_ui->m_pcheckBox_Audio->isChecked();
    const bool onChange = m_ui->m_pcheckBoxAudioAbn->isChecked();
    if (onLoss || onChange)
        record.handle.handling |= Handling::Center;
    CollectEnable(onLoss, record.enabled, record.handle.handling);
    CollectEnable(onChange, record.suddenChangeEnabled, record.handle.handling);

    m_ui->m_pHSliderAudioSen->Collect(record.sensitivity);
    m_ui->m_pHSliderAudioThr->Collect(record.threshold);
    m_schedule->Collect(record.schedule);
    m_ui->m_pTableWidgetAudioAOut->Collect(record.handle);
    m_ui->m_pTableWidgetAudioRecord->Collect(record.channels);
}

void CAudioEventConfig::ShowThreshold()
{
    const QSlider& slider = *m_ui->m_pHSliderAudioThr;
    const bool isKnown = IsLoaded() && !slider.isHidden() && slider.maximum() > 0;
    m_ui->m_pWidgetAudioShow->SetThresholdVisible(isKnown);
    m_ui->m_pWidgetAudioShow->SetThreshold(isKnown ? float(slider.value()) / float(slider.maximum()) : 1);
}

void CAudioEventConfig::OnCleared()
{
    m_ui->m_pHSliderAudioSen->setValue(0);
    m_ui->m_pHSliderAudioThr->setValue(0);
    ShowThreshold();
    m_ui->m_pWidgetAudioShow->ClearValues();
}

// Sensitivity and threshold are those of the sudden change.
void CAudioEventConfig::OnEnablingChanged()
{
    const QList<QWidget*> widgets{
        m_ui->m_plabelAudioSen, m_ui->m_pHSliderAudioSen, m_ui->m_plabelAudioThr, m_ui->m_pHSliderAudioThr};
    for (QWidget* widget : widgets)
        widget->setEnabled(IsEditable() && m_ui->m_pcheckBoxAudioAbn->isChecked());
}

void CAudioEventConfig::StartPreview()
{
    m_volume.Start(GetShownTarget().userId, GetShownTarget().channel);
}

void CAudioEventConfig::StopPreview()
{
    m_volume.Stop();
}

// The save may have logged the device in again.
void CAudioEventConfig::OnSaved(bool)
{
    StartPreview();
}
