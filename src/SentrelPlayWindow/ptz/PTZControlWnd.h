#pragma once

#include <QFrame>
#include <QPointer>

#include <memory>

class CPTZCommandHelper;
class CPTZPatrolTab;
class CPTZPatternTab;
class CPTZPresetTab;
class QTimer;
struct TALV_POINT_FRAME;

namespace sentrel {
class ICamera;
}

namespace Ui {
class CPTZControlClass;
}

// Turns one camera at a time; hidden, it serves the gestures of a tile. It neither asks for rights nor enables itself.
//
// A move that was started here ends at the latest when the panel loses the keyboard, its camera or its user, is
// disabled, hidden or deleted, or when its window is left, blocked or closed.
class CPTZControlWnd : public QFrame {
    Q_OBJECT

public:
    enum PtzControlType : int {
        NoControl = 0,
        FocusNear = 1,
        FocusFar = 2,
        ZoomIn = 3,
        ZoomOut = 4,
        IrisOpen = 5,
        IrisClose = 6,
        Light = 7, // these three toggle
        Wiper = 8,
        AutoPan = 9,
        Up = 10,
        UpRight = 11,
        Right = 12,
        DownRight = 13,
        Down = 14,
        DownLeft = 15,
        Left = 16,
        UpLeft = 17,
        Preset = 18, // the value is its number
        Patrol = 19, // the value is its route
        Pattern = 20,
        SelectedPattern = 36,
    };
    Q_ENUM(PtzControlType)

    // What the panels of one camera tell each other.
    enum CameraNotice : int { AutoPanChanged = 1, LightChanged = 3, WiperChanged = 4, PresetNameChanged = 5 };

    CPTZControlWnd(QWidget* parent, bool fishEye);
    ~CPTZControlWnd() override;

    // Null for none. Another camera is asked what it can do, which waits for its device; a panel that its owner has
    // hidden asks only when it is shown.
    bool SetCamera(sentrel::ICamera* camera);
    sentrel::ICamera* GetCamera() const;
    void ClosePtz();

    void SetControlEnabled(bool enabled);
    bool IsControlEnabled() const;
    // Only the button follows; there is no signal.
    void Set3DPositionState(bool on);
    void SetManualTrackState(bool on);
    void Set3DButtonVisible(bool visible);
    void StepSpeed(bool up);

    // The controls that run from their start to their stop.
    static bool IsContinuous(PtzControlType type);

    // These also work while the panel is disabled. Without a speed above 0 the slider's is taken.
    bool DoPtzControl(PtzControlType type, bool stop, int value, int speed);
    bool Position3D(int x1, int y1, int x2, int y2); // on a scale of 0 to 255
    bool SelZoomIn(const TALV_POINT_FRAME* box);
    bool ManualTrack(float x, float y);
    // Stops every continuous control that was started and not stopped. Needs no right.
    void StopMoves();

    void OnCameraWndNotify(CameraNotice notice, int value);

signals:
    void SignalPTZWndClosed();
    void SignalOpen3DPos(bool on);
    void SignalOpenManualTrack(bool on);

protected:
    bool event(QEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;

private:
    void BuildTabs();
    void ConnectButtons();
    void AskCamera();
    void ShowCamera();
    void UpdateManualTrackCapability();
    void OnUpdateBtnsState();
    void CloseDialogs();

    bool ContinuousControl(unsigned command, bool stop, int speed);
    bool MoveByKey(const QKeyEvent& event, bool stop);
    void WatchWindow();
    void RepeatStop();

    bool OnAutoTurn();
    bool OnClickBtnLight();
    bool OnClickBtnWiper();
    void OnClickBtn3D();
    void OnClickManualTrack();
    void EndAutoPanState();
    void ResetRunningStates();
    void Notify(CameraNotice notice, int value = 0);
    int GetSpeed() const;

    const std::unique_ptr<Ui::CPTZControlClass> m_pUi;
    const std::unique_ptr<CPTZCommandHelper> m_pCommandHelper;
    const bool m_bFishEye;
    CPTZPresetTab* m_pTabPreset = nullptr;
    CPTZPatternTab* m_pTabPattern = nullptr;
    CPTZPatrolTab* m_pTabCruise = nullptr;
    bool m_b3DPosition = false;
    bool m_bManualTrack = false;
    bool m_isQuestionDue = false;
    bool m_wasCameraAway = false; // when it was asked what it can do
    QPointer<QWidget> m_watchedWindow;
    QTimer* const m_pStopTimer;
    int m_stopsToRepeat = 0;
};
