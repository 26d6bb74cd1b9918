/*
 * Declares a helper object for one part of a page: it works on the page's form by reference, is
 * filled through Show, and hands the operator's choice to the save through Collect. SetSaved then
 * takes the records as they are after the save.
 */
#pragma once

#include "ui/RecordSchedule/ScheduleSave.h"

#include <QObject>

// Forward declarations are enough, because this header names these classes only as a pointer and a
// reference.
class CScheduleChoice;

namespace Ui {
class CRecordSchedule;
}

namespace Sentrel {

// The part of the Record Schedule page about the storage server that records the camera.
class CServerGroup : public QObject {
    Q_OBJECT

public:
    CServerGroup(Ui::CRecordSchedule& ui, QWidget* page);

    // Shows no camera.
    void Clear();
    void Show(ServerRecords records, std::vector<int> disks, int maxSegments);
    void Discard(); // the edits
    void SetAllowed(bool allowed);

    bool IsModified() const;
    bool IsLoginOutdated(const CameraSource& source) const; // in the camera's channel
    ServerChoice Collect(const CameraSource& source) const;
    void SetSaved(const ServerRecords& records);

private:
    sentrel::ID GetChosenID() const;
    bool IsServerChanged() const;
    bool IsUnread() const;
    bool HasDisks() const;
    int GetChosenDisk() const;
    ServerPlan GetPlan() const;
    void SelectServer(sentrel::ID serverID);
    void ShowSchedule();
    void ShowDisks(const std::vector<int>& disks, int current);
    void UpdateEnabled();
    void OnStorageServerChanged();
    void OnServerRecordAdvance();
    void OnBtnNVRMgrClick();

    // Held by reference, so the form must outlive each use that this object makes of it.
    Ui::CRecordSchedule& m_ui;
    QWidget* const m_page;
    CScheduleChoice* const m_schedule;
    ServerRecords m_loaded;
    std::vector<int> m_loadedDisks;
    std::vector<int> m_shownDisks;
    sentrel::ID m_chosenID;
    std::optional<ServerPlan::Times> m_newTimes;
    int m_maxSegments = SentrelGUIToolkit::MaxSegmentsPerDay;
    bool m_isAllowed = false;
};

} // namespace Sentrel
