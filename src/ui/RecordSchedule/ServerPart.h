#pragma once

#include "api/Servers.h"
#include "ui/RecordSchedule/ScheduleSave.h"

#include <QObject>

class CScheduleChoice;

namespace Ui {
class CRecordSchedule;
}

namespace Sentrel {

// The part of the Record Schedule page about the storage server that records the camera.
class CServerPart final : public QObject, private sentrel::IStorageServerObserver {
    Q_OBJECT

public:
    CServerPart(Ui::CRecordSchedule& ui, QWidget* page);
    ~CServerPart() override;

    // Shows no camera.
    void Clear();
    void Show(const CameraSource& source, ServerRecords records, int maxSegments);
    void Discard(); // the edits
    void SetAllowed(bool allowed);
    // Asks the chosen server what it holds and offers, unless that is done or the server is away.
    void ReadChosen();

    bool HasServer() const; // one is chosen
    bool IsModified() const;
    ServerChoice Collect(const sentrel::CCamera& camera) const;
    void SetSaved(const ServerRecords& records);

signals:
    void SignalServersChanged(); // one may have logged in

private:
    void UpdateStorageServerState(const sentrel::IStorageServerObserver::Param& param) override;
    sentrel::ID GetListedID() const;
    bool IsServerChanged() const;
    bool IsServerMissing() const;
    bool IsUnread() const; // it may be recording the camera by a schedule that it has not given
    bool IsChannelOutdated(const CameraSource& source) const;
    bool HasDisks() const;
    int GetChosenDisk() const;
    bool IsDiskUnread() const;
    std::optional<RecordCfgStruct> GetBaseRecording() const;
    ServerPlan GetPlan() const;
    void SelectServer(sentrel::ID serverID);
    void ShowSchedule();
    void ShowDisks(int current);
    void UpdateEnabled();
    void OnStorageServerChanged();
    void OnServerRecordAdvance();
    void OnBtnNVRMgrClick();

    Ui::CRecordSchedule& m_ui;
    QWidget* const m_page;
    CScheduleChoice* const m_schedule;
    CameraSource m_source;
    ServerRecords m_loaded; // of the camera's server
    ServerRecords m_chosen; // the same until another server is chosen
    std::optional<ServerPlan::Times> m_newTimes;
    int m_maxSegments = SentrelGUIToolkit::MaxSegmentsPerDay;
    bool m_isAllowed = false;
};

} // namespace Sentrel
