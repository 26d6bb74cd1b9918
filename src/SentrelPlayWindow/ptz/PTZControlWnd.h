#pragma once

#include <QFrame>
#include <QPointer>

#include <memory>

class CPTZCommandHelper;
class CPTZErrand;
class CPTZHeadState;
class CPTZPatrolTab;
class CPTZPatternTab;
class CPTZPresetTab;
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

    // What the panels of one camera are told.
    enum CameraNotice : int {
        AutoPanChanged = 1,
        PatternChanged = 2,
        LightChanged = 3,
        WiperChanged = 4,
        PresetNameChanged = 5
    };

    CPTZControlWnd(QWidget* parent, bool fishEye);
    ~CPTZControlWnd() override;

    // Null for none. Another camera is asked what it can do, and the tabs are enabled with its answer; a panel that
    // its owner has hidden asks only when it is shown.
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

    // These also work while the panel is disabled. None waits for the device: true says that the command is on its
    // way, and a refusal is told when it comes. Without a speed above 0 the slider's is taken.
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
    struct Abilities;

    void BuildTabs();
    void ConnectButtons();
    void AskCamera();
    static Abilities ReadAbilities(CPTZErrand& errand);
    void ShowAbilities(const Abilities& abilities);
    void OnUpdateBtnsState();
    void CloseDialogs();

    bool ContinuousControl(unsigned command, bool stop, int speed);
    bool MoveByKey(const QKeyEvent& event, bool stop);
    void WatchWindow();

    bool Toggle(unsigned command, bool isOn, void (CPTZHeadState::*remember)(bool) const);
    bool OnAutoTurn();
    bool OnClickBtnLight();
    bool OnClickBtnWiper();
    void OnClickBtn3D();
    void OnClickManualTrack();
    int GetSpeed() const;

    const std::unique_ptr<Ui::CPTZControlClass> m_ui;
    const std::unique_ptr<CPTZCommandHelper> m_commandHelper;
    const bool m_isFishEye;
    CPTZPresetTab* m_presetTab = nullptr;
    CPTZPatternTab* m_patternTab = nullptr;
    CPTZPatrolTab* m_patrolTab = nullptr;
    bool m_is3DPositionOn = false;
    bool m_isManualTrackOn = false;
    bool m_isQuestionDue = false;
    bool m_wasCameraAway = false; // when it was asked what it can do
    QPointer<QWidget> m_watchedWindow;
};
