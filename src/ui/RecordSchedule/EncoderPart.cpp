#include "ui/RecordSchedule/EncoderPart.h"

#include "ui/RecordSchedule/AdvancedRecordCfg.h"
#include "ui/RecordSchedule/AdvancedSnapshotCfg.h"
#include "ui/RecordSchedule/RecordSegments.h"
#include "ui/ScheduleTemplates/ScheduleChoice.h"
#include "ui_RecordSchedule.h"

using namespace SentrelGUIToolkit;

namespace Sentrel {

namespace {

constexpr int TypeWithoutAdvancedSettings = 200;
constexpr int TypeWithLimitedPreRecord = 2301;

// Begins with the record as the device has it: when the operator takes a choice back, nothing is left to save.
template <class Record>
void TakeWeek(DeviceConfig::CEditedRecord<Record>& edited, bool isOn, const Schedule& schedule, int maxSegments)
{
    const Record& loaded = edited.GetLoaded();
    edited->enabled = isOn == bool(loaded.enabled) ? loaded.enabled : isOn;
    edited->allDay = loaded.allDay;
    edited->schedule = loaded.schedule;
    RecordSegments::WriteWeek(*edited, schedule, maxSegments);
}

} // namespace

CEncoderPart::CEncoderPart(Ui::CRecordSchedule& ui, QWidget* page)
    : QObject(page)
    , m_ui(ui)
    , m_page(page)
    , m_recording(new CScheduleChoice(
          ui.m_pComboBoxRecordSchedule, ui.m_pBtnTemplateDVRRecord, ScheduleTemplateKind::Record, page))
    , m_snapshots(new CScheduleChoice(
          ui.m_pSnapshotScheCmb, ui.m_pBtnTemplateDVRSnapshot, ScheduleTemplateKind::Snapshot, page))
{
    connect(ui.m_pCheckBoxDVR, &QCheckBox::toggled, this, &CEncoderPart::UpdateEnabled);
    connect(ui.m_pChkBoxSnapshot, &QCheckBox::toggled, this, &CEncoderPart::UpdateEnabled);
    connect(ui.m_pBtnDVRRecordAdvance, &QPushButton::clicked, this, &CEncoderPart::OnDVRRecordAdvance);
    connect(ui.m_pBtnSnapshotAdvance, &QPushButton::clicked, this, &CEncoderPart::OnSnapshotAdvance);
}

void CEncoderPart::Show(EncoderRecords records)
{
    m_records = std::move(records);
    m_recording->Clear();
    if (m_records.Recording) {
        Schedule schedule = RecordSegments::ReadWeek(*m_records.Recording);
        if (m_records.HasHolidayRecording())
            schedule[Holiday] = RecordSegments::ReadHoliday(*m_records.HolidayRecording);
        m_recording->Show(schedule, m_records.HasHolidayRecording(), m_records.Device.MaxSegments);
    }
    m_snapshots->Clear();
    if (m_records.SnapshotSchedule) {
        Schedule schedule = RecordSegments::ReadWeek(*m_records.SnapshotSchedule);
        if (m_records.HasHolidaySnapshots())
            schedule[Holiday] = RecordSegments::ReadHoliday(*m_records.SnapshotSchedule);
        m_snapshots->Show(schedule, m_records.HasHolidaySnapshots(), m_records.GetMaxSnapshotSegments());
    }
    m_ui.m_pCheckBoxDVR->setChecked(m_records.Recording && m_records.Recording->enabled);
    m_ui.m_pChkBoxSnapshot->setChecked(m_records.SnapshotSchedule && m_records.SnapshotSchedule->enabled);
    UpdateEnabled();
}

void CEncoderPart::Discard()
{
    m_records.Restore();
    Show(m_records);
}

void CEncoderPart::SetAllowed(bool allowed)
{
    m_isAllowed = allowed;
    UpdateEnabled();
}

EncoderRecords CEncoderPart::Collect() const
{
    EncoderRecords records = m_records;
    if (records.Recording) {
        const Schedule schedule = m_recording->GetSchedule();
        TakeWeek(records.Recording, m_ui.m_pCheckBoxDVR->isChecked(), schedule, records.Device.MaxSegments);
        records.HolidayRecording.Restore();
        if (records.HasHolidayRecording())
            RecordSegments::WriteHoliday(*records.HolidayRecording, schedule, records.Device.MaxSegments);
    }
    if (records.SnapshotSchedule) {
        const Schedule schedule = m_snapshots->GetSchedule();
        const int maxSegments = records.GetMaxSnapshotSegments();
        records.SnapshotSchedule.Restore();
        TakeWeek(records.SnapshotSchedule, m_ui.m_pChkBoxSnapshot->isChecked(), schedule, maxSegments);
        if (records.HasHolidaySnapshots())
            RecordSegments::WriteHoliday(*records.SnapshotSchedule, schedule, maxSegments);
    }
    return records;
}

void CEncoderPart::UpdateEnabled()
{
    m_ui.m_pCheckBoxDVR->setEnabled(m_isAllowed && m_records.Recording);
    const bool isRecording = m_isAllowed && m_ui.m_pCheckBoxDVR->isChecked();
    for (QWidget* part :
        QWidgetList{m_ui.m_pLabelDVRRecord, m_ui.m_pComboBoxRecordSchedule, m_ui.m_pBtnTemplateDVRRecord})
        part->setEnabled(isRecording);
    m_ui.m_pBtnDVRRecordAdvance->setEnabled(isRecording && m_records.Device.TypeCode != TypeWithoutAdvancedSettings);

    m_ui.m_pChkBoxSnapshot->setEnabled(m_isAllowed && m_records.SnapshotSchedule);
    for (QWidget* part : QWidgetList{m_ui.m_pLabelSnapshot, m_ui.m_pSnapshotScheCmb, m_ui.m_pBtnTemplateDVRSnapshot})
        part->setEnabled(m_isAllowed && m_ui.m_pChkBoxSnapshot->isChecked());
    m_ui.m_pBtnSnapshotAdvance->setEnabled(m_isAllowed && m_records.Snapshot);
}

void CEncoderPart::OnDVRRecordAdvance()
{
    CAdvancedRecordCfg dialog(m_page, false);
    if (m_records.Device.TypeCode == TypeWithLimitedPreRecord)
        dialog.ResetPreRecordItems();
    dialog.SetRecordParam(*m_records.Recording);
    if (m_records.Cabac)
        dialog.SetCabacParam(*m_records.Cabac);
    dialog.UpdateUi(m_records.Device.HasRedundancy);
    if (dialog.exec() != QDialog::Accepted)
        return;
    *m_records.Recording = dialog.GetRecordParam();
    if (m_records.Cabac)
        *m_records.Cabac = dialog.GetCabacParam();
}

void CEncoderPart::OnSnapshotAdvance()
{
    const CapabilitySet::SchedCaptureOfJCA& capture = m_records.Capture.SchedCapture;
    const bool hasResolutions = !capture.TimingCap.ResolutionEntry.empty() || !capture.EventCap.ResolutionEntry.empty();
    CAdvancedSnapshotCfg dialog(m_page);
    dialog.SetJpegCaptureAbility(m_records.Capture);
    dialog.SetParams(m_records.UserID, m_records.Channel, *m_records.Snapshot, capture.TimingCap.valid, hasResolutions);
    if (dialog.exec() == QDialog::Accepted)
        *m_records.Snapshot = dialog.GetSnapshotParam();
}

} // namespace Sentrel
