#pragma once

#include <QMap>
#include <QObject>
#include <QPointer>

class QAction;
class QMenu;

// The right-click menu of a live picture. It performs nothing: it tells which entry was picked.
class CLiveViewMenuMgr : public QObject {
    Q_OBJECT

public:
    enum LiveViewActionType : int {
        StopPreview = 1,
        Snapshot = 2,
        PrintSnapshot = 3,
        EmailSnapshot = 4,
        Record = 5,
        WindowPtz = 6,
        Zoom = 7,
        Track = 8,
        Playback = 9,
        Talk = 10,
        IPTalk = 11,
        Sound = 12,
        CameraState = 13,
        CameraConfigure = 14,
        SynchronizeTime = 15,
        FishEye = 16,
    };
    Q_ENUM(LiveViewActionType)

    explicit CLiveViewMenuMgr(QWidget* parent);

    // Builds the entries of these types, once, in an order of its own.
    void InitMenu(const QList<int>& types);
    QAction* GetAction(int type) const { return m_actions.value(type); } // null when it was not built
    QMenu* GetPlaybackMenu() const { return m_playbackMenu; } // the lengths; null without that entry
    void ShowMenu(const QPoint& global); // returns when it has closed
    // The caller's entry at the end, or null.
    void SetExtraAction(QAction* action);

    // All these pass over an entry that was not built.
    void SetActionEnabled(int type, bool isEnabled);
    void SetActionVisible(int type, bool isVisible);
    void SetPreviewState(bool previewing) { SetLook(StopPreview, !previewing); }
    void SetRecordState(bool recording) { SetLook(Record, recording); }
    void SetWindowPtzState(bool open) { SetLook(WindowPtz, open); }
    void SetZoomState(bool open) { SetLook(Zoom, open); }
    void SetTrackState(bool offerEnable) { SetLook(Track, !offerEnable); }
    void SetTalkState(bool talking) { SetLook(Talk, talking); }
    void SetIPTalkState(bool talking) { SetLook(IPTalk, talking); }
    void SetSoundState(bool open) { SetLook(Sound, open); }

signals:
    // The parameter is the length of a playback in seconds, else -1.
    void SignalLiveViewActionTriggered(CLiveViewMenuMgr::LiveViewActionType type, int parameter);
    // Before the menu opens with the entry for tracking, whose text only the camera knows.
    void SignalMenuShow();

private:
    void AddEntry(LiveViewActionType type);
    void BuildPlaybackMenu();
    void Report(QAction* action, LiveViewActionType type, int parameter);
    void SetLook(int type, bool isSecond);

    QWidget* const m_parent;
    QMenu* m_menu = nullptr;
    QMenu* m_playbackMenu = nullptr;
    QMap<int, QAction*> m_actions;
    QPointer<QAction> m_extraAction;
};
