#pragma once

#include "api/Permission.h"
#include "platform/media/Question.h"
#include "platform/modexa/PublicClientController.h"
#include "SentrelPlayWindow/common/LiveViewEvent.h"
#include "SentrelPlayWindow/controller/LiveView/LiveViewPlugins.h"
#include "SentrelPlayWindow/controller/LiveView/PreviewCycleWrapper.h"
#include "SentrelPlayWindow/controller/LiveView/ZeroChannelConfig.h"

class CLiveViewMenuMgr;

// The live picture of one camera in one window, and all that the operator does with it: with rights, log rows and a
// sentence for each failure. It keeps the menu, where there is one, in step. GUI thread.
class CLiveViewController : public QObject, public Livora::CPreviewObserver {
    Q_OBJECT

public:
    enum CycleState : int { CycleStopped = 0, Cycling = 1, CyclePaused = 2 };
    Q_ENUM(CycleState)

    struct CycleParam {
        QList<int> CameraIDs;
        int StreamType = Livora::CBasePreview::MainStream;
        unsigned Seconds = 0;
    };

    // The owner is the parent, also of notices and dialogs. Menu and strategy may be null.
    CLiveViewController(QObject* owner, QWidget* video, CLiveViewMenuMgr* menu, CLiveViewControllerPlugin* strategy);
    ~CLiveViewController() override; // a running recording is finished

    void ClearPlugin() { m_strategy = nullptr; } // before the strategy is deleted

    void SetPatient(bool isPatient) { m_preview.SetPatient(isPatient); } // a refusal doesn't end the preview

    // Does not wait for the device. Its refusal is shown when it comes, and ends the preview.
    bool StartPreview(int cameraId, int streamType);
    void StopPreview(); // or the cycle
    bool IsPreview() const { return m_preview.IsPreview(); }
    bool IsReconnecting() const { return m_isReconnecting; }
    sentrel::ICamera* GetPreviewCamera() const { return IsPreview() ? m_preview.GetPreviewCamera() : nullptr; }
    Livora::CPreviewICamera* GetPreviewICamera() { return &m_preview; }
    void SetStreamType(int streamType);

    void Display(bool show) { m_preview.Display(show); }
    bool GetPictureSize(unsigned& width, unsigned& height) const { return m_preview.GetPictureSize(width, height); }
    void RefreshPlay() { m_preview.RefreshPlay(); }
    bool SetDisplayRegion(float left, float top, float right, float bottom);
    bool RegisterDrawFun(Livora::DrawFun fun, void* user) { return m_preview.RegisterDrawFun(fun, user); }

    // While these wait for the operator, the camera or a slow folder, the controller may be deleted.
    bool Snapshot();
    bool PrintSnapshot();
    bool EmailSnapshot();
    bool StartRecord();
    void StopRecord(); // when it returns, the clip has its name and its rows, unless the folder or the database is slow
    bool IsRecord() const { return m_preview.IsRecord(); }
    bool OpenSound();
    bool CloseSound() { return IsOpenSound() && m_preview.CloseSound(); }
    bool IsOpenSound() const { return m_preview.IsOpenSound(); }
    bool VoiceTalk(bool throughDevice); // starts that kind, or stops it when it runs
    bool IsTalking() const { return m_isTalking; } // the talk began here, and ends with this picture
    Modexa::TrackState ToggleTrack(); // the menu follows
    Modexa::TrackState GetTrackState() const; // behind the wait dialog

    // On the previewed camera; false without one.
    bool HasRight(sentrel::Permission::Type right, Modexa::ShowNoPrivilegeWay way = Modexa::ShowNotice) const;
    // Ends the recording and the talk that the signed-in user may not start, and tells why.
    void StopWhatIsForbidden();
    bool MayPreview(const sentrel::ICamera& camera) const; // a refusal is shown

    // Cameras that the user may not see are left out.
    bool StartCycle(const CycleParam& param);
    void StopCycle();
    bool PauseOrResumeCycle();
    bool IsCycle() const { return m_cycle.IsCycle(); }
    bool IsCyclePaused() const { return m_cycle.IsPaused(); }
    std::vector<sentrel::ICamera*> GetCycleCameras() const;
    sentrel::ICamera* GetCycleGroup() const; // its first camera that belongs to a group, or null
    bool InsertCycleCamera(int cameraId, unsigned index);
    void RemoveCycleCamera(int cameraId);
    bool TemporaryPreview(int cameraId, int streamType);
    bool IsInCycle(int cameraId) const;

    // False unless a zero channel is previewed. Behind the wait dialog.
    bool GetZeroChannelFlagA() const { return ReadZeroChannel().FlagA; }
    bool GetZeroChannelFlagB() const { return ReadZeroChannel().FlagB; }
    bool SetZeroChannelParam(float a, float b, bool flag);

    void UpdatePreviewState(const Livora::PreviewState& state) override; // on the Notify loop

signals:
    // On the GUI thread, after the controller's own handling.
    void SignalUpdateLiveViewState(const SentrelPlayWindow::CLiveViewEvent& event);
    void SignalUpdateCycleState(CLiveViewController::CycleState state);
    void SignalUpdateVoiceTalkState(bool talking);

private:
    bool TakeSnapshot(); // false also when the preview has ended meanwhile
    void WriteStartLog(const sentrel::ICamera& camera);
    void WriteStopLog(const sentrel::ICamera& camera);
    void EndTalk(sentrel::ICamera* camera);
    void OnUpdateLiveViewState(const SentrelPlayWindow::CLiveViewEvent& event);
    void HandleNotice(const SentrelPlayWindow::CLiveViewEvent& event, sentrel::ICamera* camera);
    void OnPreviewStarted(sentrel::ICamera* camera);
    void OnPreviewStopped(sentrel::ICamera* camera);
    void TellFailure(
        const SentrelPlayWindow::CLiveViewEvent& event, const sentrel::ICamera* camera, const QString& headline);
    void OnReconnected(const sentrel::ICamera* camera);
    void OnTalkChanged(sentrel::ID cameraId, bool throughDevice, bool talking);
    void OnMenuShow();
    void OfferAbilities(sentrel::ICamera& camera);
    void ShowTrackState(Modexa::TrackState state);
    void EnableEntries(bool isEnabled);

    sentrel::ICamera* FindCamera(int cameraId) const;
    sentrel::ICamera* FindAllowedCamera(int cameraId) const;
    bool Fail(const QString& headline) const;
    void TellCycleState(CycleState state, int logType, const sentrel::ICamera* group);
    std::optional<CZeroChannelConfig> FindZeroChannel() const;
    CZeroChannelConfig::Values ReadZeroChannel() const;

    QWidget* m_owner;
    QWidget* const m_video;
    CLiveViewMenuMgr* m_menu;
    CLiveViewControllerPlugin* m_strategy;
    Livora::CPreviewICamera m_preview;
    SentrelPlayWindow::CPreviewCycleWrapper m_cycle;
    media::CQuestion m_question; // about the camera that is shown
    sentrel::CameraStruct m_started; // the same, as it was when its start was logged
    QString m_failure; // the last that was told of the picture
    bool m_isReconnecting = false;
    bool m_isTalking = false;
};
