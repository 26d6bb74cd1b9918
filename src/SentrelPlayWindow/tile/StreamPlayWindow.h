#pragma once

#include "SentrelPlayWindow/controller/LiveView/LiveViewController.h"
#include "SentrelPlayWindow/controller/LiveView/LiveViewMenuMgr.h"
#include "SentrelPlayWindow/tile/OnScreenPtzController.h"
#include "SentrelPlayWindow/tile/TilePtz.h"

#include <QDropEvent>
#include <QFrame>

class CLiveViewEventTip;
class CStreamPlayStateBar;
class CStreamPlayToolBar;
class QLabel;
class QPushButton;

namespace SentrelPlayWindow {
class CInstantPlaybackDisplayWnd;
class CPlaybackMenuManager;
} // namespace SentrelPlayWindow

// One tile: the live picture of a camera with its menu, bars and gestures, and the playback of what has just happened.
// It ends by itself what the signed-in user may not do, and the preview of a camera that is deleted.
class CStreamPlayWindow : public QFrame {
    Q_OBJECT

public:
    enum DisplayScale : int { Fill = 0, FourToThree = 1, SixteenToNine = 2, PictureAspect = 3 };

    // The entries of its two menus: CLiveViewMenuMgr::LiveViewActionType and SentrelPlayWindow::PlaybackMenu::Id.
    // Either strategy may be null; without the second a playback ends at the present time.
    CStreamPlayWindow(const QList<int>& liveActions, const QList<int>& playbackActions,
        CLiveViewControllerPlugin* cameras, CLiveViewPlaybackPlugin* playbackTimes, QWidget* parent);
    ~CStreamPlayWindow() override;

    void ClearPlugins(); // before the strategies are deleted

    // Whether it goes on asking a camera that refuses its picture, and says why. Else the tile becomes free.
    void SetPatient(bool isPatient) { m_controller->SetPatient(isPatient); }
    bool StartPreview(int cameraId, int streamType);
    // Tells the operator when he may not.
    bool MayPreview(const sentrel::ICamera& camera) const { return m_controller->MayPreview(camera); }
    // Livora::CBasePreview::CameraStream chooses anew by the tile's present size, where the options say so.
    void SetStreamType(int streamType) { m_controller->SetStreamType(streamType); }
    void StopPreview(bool rememberCamera);
    void SwitchToLiveView(); // ends a playback
    bool IsPreview() const { return m_controller->IsPreview(); }
    bool IsPreviewActive() const { return IsPreview() && !m_controller->IsReconnecting(); }
    bool IsInstantPlayback() const { return m_isInstantPlayback; }
    sentrel::ICamera* GetPreviewCamera() const { return m_controller->GetPreviewCamera(); }

    bool Snapshot() { return m_controller->Snapshot(); }
    bool PrintSnapshot() { return m_controller->PrintSnapshot(); }
    bool EmailSnapshot() { return m_controller->EmailSnapshot(); }
    bool StartRecord() { return m_controller->StartRecord(); }
    void StopRecord() { m_controller->StopRecord(); }
    bool IsRecord() const { return m_controller->IsRecord(); }
    bool OpenSound() { return m_controller->OpenSound(); }
    bool CloseSound() { return m_controller->CloseSound(); }
    bool IsOpenSound() const { return m_controller->IsOpenSound(); }
    bool IsTalking() const { return m_isCalling || m_controller->IsTalking(); } // that talk ends with this tile
    bool SyncCameraTime();
    bool GetZeroChannelFlagA() const { return m_controller->GetZeroChannelFlagA(); }
    bool GetZeroChannelFlagB() const { return m_controller->GetZeroChannelFlagB(); }

    bool StartCycle(const CLiveViewController::CycleParam& param);
    void StopCycle();
    int GetCycleGroupID() const; // -1 for none

    void SetPtzControlWnd(CPTZControlWnd* panel);
    int GetOnScreenPtzMode() const { return m_gestures->GetMode(); }

    void SetCloseButtonEnabled(bool isEnabled) { m_isCloseButtonEnabled = isEnabled; }
    void SetSelectable(bool isSelectable) { m_isSelectable = isSelectable; } // whether the frame shows a selection
    void SetTipWrap(bool isWrapped); // whether what is said of a lost picture may take several lines
    void SetSelected(bool isSelected); // the tile selects itself; only its owner takes that back
    bool IsSelected() const { return m_isSelected; }
    void SetDisplayScale(int scale);
    QRect GetVideoRect() const;
    void SetExtraAction(QAction* action); // at the end of both menus

    // Tiles of one group are exchanged by dragging, and are told apart by their index.
    void SetWindowIndex(int index, int group = 0);
    void SetDragSources(const QList<QObject*>& sources) { m_dragSources = sources; } // others that may drop here

signals:
    void SignalPlayWindowSelected();
    void SignalPlayTypeChanged(bool isInstantPlayback);
    void SignalExchangePlayWindow(int from, int to);
    void SignalDropEvent(QDropEvent* event); // of something that is no tile
    void SignalUpdateLiveViewState(const SentrelPlayWindow::CLiveViewEvent& event);
    void SignalUpdateSingalCycleState(CLiveViewController::CycleState state);
    void SignalUpdatePlaybackSoundState();
    void SignalLiveViewPlayWindowDoubleClick(int x, int y); // in the picture
    void SignalShowStreamState(sentrel::ID cameraId);
    void SignalShowStreamConfig(sentrel::ID cameraId);
    void SignalShowFishEyeWnd(sentrel::ID cameraId);
    // The preview that has stopped was replaced by that of another camera.
    void SignalPlayWindowEnableUpdateNeedChange(bool);

protected:
    bool event(QEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dropEvent(QDropEvent* event) override;

private:
    // StreamPlayWindow.cpp
    void BuildWidgets(const QList<int>& playbackActions);
    void ConnectLiveView();
    void ConnectPlayback();
    void SetSelectedStyle(bool isSelected);
    void UpdateVideoLayout();
    QRect FitVideo(const QSize& picture) const;
    void ShowControls(bool show);
    void OnShowMenu(const QPoint& point);
    void Talk(bool throughDevice);
    void OnLiveViewActionTriggered(CLiveViewMenuMgr::LiveViewActionType type, int parameter);

    void OnUpdateLiveViewState(const SentrelPlayWindow::CLiveViewEvent& event);
    void HandleNotice(const SentrelPlayWindow::CLiveViewEvent& event, const sentrel::ICamera& camera);
    void OnPreviewStarted(const sentrel::ICamera& camera);
    void OnPreviewStopped(const sentrel::ICamera* camera);
    void OnEncrypted(const sentrel::ICamera& camera, const QString& reason);
    void ShowEventTip(const QString& text);
    void OnUpdateAlarmState(
        sentrel::ID channelId, const std::string& pluginId, sentrel::Alarm::AlarmType type, bool started);
    void UpdateStateBar();

    void OnCameraRowsGoing(const QModelIndex& group, int first, int last);
    void DropCamera(int cameraId);
    void CheckRights();

    void SwitchToInstantPlayback(int seconds);
    void ShowPlayType(bool isInstantPlayback);

    // StreamPlayWindowInput.cpp
    void ConnectGestures();
    bool IsMouseOver() const;
    void ToggleMode(COnScreenPtzController::Mode mode);
    void EndGestures();
    void UpdateDrawFun();
    bool IsLive() const { return IsPreview() && !m_isInstantPlayback; }
    QPoint ToPicture(const QPointF& point) const;
    void StartDrag();
    bool CanAcceptDrag(const QDropEvent& event) const;

    CLiveViewControllerPlugin* m_cameras;
    CLiveViewPlaybackPlugin* m_playbackTimes;
    QLabel* const m_liveView;
    CLiveViewMenuMgr* const m_liveMenu;
    CLiveViewController* m_controller;
    COnScreenPtzController* m_gestures;
    std::unique_ptr<CTilePtz> m_ptz;
    SentrelPlayWindow::CPlaybackMenuManager* m_playbackMenu = nullptr;
    SentrelPlayWindow::CInstantPlaybackDisplayWnd* m_playback = nullptr; // only with the entry for it
    CLiveViewEventTip* m_tip = nullptr;
    CStreamPlayStateBar* m_stateBar = nullptr;
    QPushButton* m_closeButton = nullptr;
    CStreamPlayToolBar* m_toolBar = nullptr;
    QTimer m_rightsTimer;

    int m_windowGroup = 0;
    int m_windowIndex = -1;
    int m_stoppedCameraId = -1;
    int m_displayScale = Fill;
    bool m_isCloseButtonEnabled = true;
    bool m_isSelectable = true;
    bool m_isSelected = false;
    bool m_isInstantPlayback = false;
    bool m_isCalling = false;
    std::optional<QPoint> m_dragStartPos;
    QList<QObject*> m_dragSources;
};
