#pragma once

#include "ui/RecordSchedule/EncoderRecords.h"

#include <QObject>

class CScheduleChoice;

namespace Ui {
class CRecordSchedule;
}

namespace Sentrel {

// The part of the Record Schedule page about the camera's own device: recordings and snapshots.
class CEncoderPart : public QObject {
    Q_OBJECT

public:
    CEncoderPart(Ui::CRecordSchedule& ui, QWidget* page);

    void Show(EncoderRecords records);
    void Discard(); // the edits
    void SetAllowed(bool allowed);

    const DeviceFacts& GetDeviceFacts() const { return m_records.Device; }
    bool HasSnapshots() const { return m_records.HasSnapshots(); }
    int GetUserID() const { return m_records.UserID; } // of the login with which it was read
    bool IsLoaded() const { return GetUserID() != -1; }
    EncoderRecords Collect() const; // with the edits
    // After a save, whole or not: shows what others have set meanwhile, and the edits that failed, for the next try.
    void SetSaved(const EncoderRecords& records) { Show(records); }

private:
    void UpdateEnabled();
    void OnDVRRecordAdvance();
    void OnSnapshotAdvance();

    Ui::CRecordSchedule& m_ui;
    QWidget* const m_page;
    CScheduleChoice* const m_recording;
    CScheduleChoice* const m_snapshots;
    EncoderRecords m_records; // with the advanced settings; switches and schedules stand in the form alone
    bool m_isAllowed = false;
};

} // namespace Sentrel
