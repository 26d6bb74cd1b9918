#pragma once

#include "platform/rivet/Error.h"
#include "ui/EventFlow/DeviceReading.h"
#include "ui/EventFlow/EventItem.h"
#include "ui/EventFlow/EventParamCopyDialog.h"

#include <QWidget>

#include <map>

class CAlarmOutTable;
class CScheduleChoice;
class CClientActionTable;
class CEventTitle;
class CLinkedCameraBox;
class CRecordChannelTable;
class CTreeViewWidget;
class QCheckBox;
class QPushButton;

// What a tab of the page has around its events. The camera events share theirs.
struct EventFrame {
    CTreeViewWidget* tree;
    CEventTitle* title;
    QPushButton* copyButton;
    QPushButton* saveButton;
    QList<QWidget*> typeChooser;
};

// One kind of event: its form, and the flow that all kinds share. It loads the chosen item, notices edits, asks before
// they are left, saves, copies to other items, and tells what failed.
//
// A derived class brings the items (CCameraEventConfig does so for cameras), the record (CRecordEventConfig) and the
// widgets. What is marked "worker" runs behind the wait dialog, while the page calls nothing here; it touches no
// widget, and the thread's last error tells why it failed.
class CBaseEventConfig : public QWidget {
    Q_OBJECT

public:
    ~CBaseEventConfig() override;

    // Asks about edits, then shows the item of this row, or none. False when the edits need the operator first.
    bool OnTreeIndexChanged(const QModelIndex& index);
    bool ShowsItemOf(const QModelIndex& index); // or none, like the row
    void ShowAgain(); // reads the item again, unless it is being edited
    // Shows the item's name as it is now. True when its device has just come back.
    bool FollowItem();
    void OnBtnSave();
    void OnCopyto();

    bool IsModified();
    // Only after an edit; "no" takes it back. False when the answer is "yes" and the form refuses it: it stays open.
    bool AskToSave();
    void RestoreParams();
    void TellUnsavedEdits(); // which stay, for whoever comes back
    void ClearUi(); // shows no item
    void ForgetDeletedItem();
    void UpdateUi(); // after the user's rights have changed
    void OfferWarningOnMonitor();
    bool IsLoaded() const { return m_isLoaded; } // the widgets show an item's settings
    bool IsWorking() const { return m_isWorking; } // in a question or with a device

    // Of whatever streams from the shown item, while the form is seen.
    virtual void StartPreview() { }
    virtual void StopPreview() { }

protected:
    struct Kind {
        QString title; // of the message about a failed save
        EventCopyOffer copies;
        int clientEvent; // under which the client's actions are kept
        bool warnsOnMonitor = false; // where there are decoders
        bool locksTypeChooser = true; // while there is nothing to set
        bool copiesWithoutLogin = false; // also when the shown item's device is not reached
        bool countsAnalogFromOne = false; // the channels that record, whatever number the device's first one has
    };
    // Those that the flow fills, clears and enables. The last four may be null.
    struct Widgets {
        QList<QCheckBox*> enableBoxes;
        QWidget* container = nullptr; // whose children are usable while one of those is ticked
        CClientActionTable* clientActions = nullptr; // gets the usual rows, unless it has some
        CAlarmOutTable* outputs = nullptr;
        CRecordChannelTable* channels = nullptr;
        CLinkedCameraBox* linkedCamera = nullptr;
        CScheduleChoice* schedule = nullptr;
    };

    CBaseEventConfig(const EventFrame& frame, Kind kind);
    void Attach(const Widgets& widgets); // last in the constructor of the class that has the form

    const EventFrame& GetFrame() const { return m_frame; }
    const Widgets& GetWidgets() const { return m_widgets; }
    bool IsEditable() const; // an item is loaded, and the operator may change it
    IEventItem* GetItem() const { return m_item.get(); }
    const EventConfigTarget& GetShownTarget() const { return m_target; }
    bool CheckEventConfigRight();
    virtual EventCopyOffer GetCopyOffer() const { return m_kind.copies; }

    void hideEvent(QHideEvent* event) override;

    // For a form that shows one of several events of its item at a time: collect before a change, show after it.
    void CollectLinkage();
    void ShowLinkage();

private:
    struct SaveJob;

    // Items
    virtual std::unique_ptr<IEventItem> FindItem(const QModelIndex& index) = 0; // null for a row of another kind
    // Gives the dialog its model and runs it. Nothing when it is cancelled.
    virtual std::optional<EventItems> ChooseCopyTargets(CEventParamCopy& dialog) = 0;
    virtual std::vector<int> GetClientEvents() const { return {m_kind.clientEvent}; } // of the loaded item
    virtual int GetShownClientEvent() const { return m_kind.clientEvent; }
    virtual bool NeedsLinks() const { return m_widgets.outputs || m_widgets.channels; } // worker

    // The record
    virtual bool GetParamsFromDevice(const EventConfigTarget& target) = 0; // worker
    virtual bool SetParamsToDevice(const EventConfigTarget& target) = 0; // worker; what CollectParams has found
    virtual bool CopyParamsToDevice(const EventConfigTarget& target, const EventCopyParam& parts) = 0; // worker
    virtual bool ReadParamsAgain(const EventConfigTarget& target) = 0; // worker; drops the edits
    virtual bool TakeParamsAsSaved() = 0; // whether the widgets have shown something else
    virtual void ShowLoadedParams() = 0; // drops the edits
    virtual bool CollectParams() = 0; // from the widgets; whether they differ from what the device has

    // Where an event differs
    virtual bool Validate() { return true; } // before a save with changes; tells the operator what is wrong
    virtual bool HasRegions() const { return true; } // whether a copy of "Arm Regions" has any to take along
    virtual void OnSaved(bool /*isAllSaved*/) { } // after its message, also when there was nothing to send
    virtual void OnCleared() { } // for the widgets that are not attached
    virtual void OnEnablingChanged() { } // likewise

    void ShowItem(std::unique_ptr<IEventItem> item);
    void Load();
    bool ReadLinks(const EventConfigTarget& target);
    void UpdateEnabling();
    void UpdateFormEnabling();

    bool IsItemModified(); // apart from its copies
    void TellAgainWhatIsInvalid();
    void ReportUnsaved();
    bool HasSaveRight();
    bool CanSave();
    std::vector<SaveJob> MakeJobs() const;
    void ReadInsteadOfSave();
    void Save();
    void SaveParamsToDevices(std::vector<SaveJob>& jobs);
    void CollectLinkageChanges(std::vector<SaveJob>& jobs);
    void DropDeletedLink();
    sentrel::ClientLinkageParam CopyLinkage(
        const sentrel::ClientLinkageParam& source, const sentrel::ClientLinkageParam& target) const;
    static Rivet::Error::ErrorCode SaveLinkages(std::vector<SaveJob>& jobs); // worker
    void TakeLinkagesAsSaved(const SaveJob& job);
    void Report(const std::vector<SaveJob>& jobs, Rivet::Error::ErrorCode databaseTrouble = {});

    using Linkages = std::map<int, sentrel::ClientLinkageParam>; // by client event

    const EventFrame m_frame;
    const Kind m_kind;
    Widgets m_widgets;

    std::unique_ptr<IEventItem> m_item;
    EventConfigTarget m_target;
    QString m_trouble; // what a notice tells about the item
    bool m_isLoaded = false;
    bool m_isOnline = false;
    bool m_isReachable = false; // on line, and logged in; followed also when nothing could be loaded
    bool m_hasRight = false;
    bool m_isWorking = false;
    Linkages m_linkages;
    Linkages m_loadedLinkages;

    DeviceLinks m_links;
    EventConfigTarget m_linksOf; // they hold for as long as this login

    EventItems m_copyTargets; // chosen in "Copy to..."; the next save writes to them, and forgets them
    EventCopyParam m_copyParam;
};
