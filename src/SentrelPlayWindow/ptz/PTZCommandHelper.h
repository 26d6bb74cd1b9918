#pragma once

#include "platform/livora/FishEyePTZCtrlStream.h"

#include <QPointer>
#include <QWidget>

#include <map>

// Sends a panel's commands to its camera, tells the operator of those that fail and logs those that succeed. It is also
// the way to what the client remembers of the camera's head, which all panels share.
//
// Every command waits for the device. Without a camera all answers are false or empty, and nothing is told.
class CPTZCommandHelper {
public:
    explicit CPTZCommandHelper(QWidget* parent); // of the messages
    ~CPTZCommandHelper();

    // A zero channel is held as no camera. The moves of the previous one are stopped.
    bool SetCamera(sentrel::ICamera* camera);
    sentrel::ICamera* GetCamera() const { return HasCamera() ? m_pCamera : nullptr; }
    bool HasCamera() const { return IsValidCamera(m_pCamera); }
    static bool IsValidCamera(const sentrel::ICamera* camera);
    static bool IsZeroChannelCamera(sentrel::ICamera* camera);

    // The commands are those of TALV_PTZ_COMMAND. Light, wiper and auto pan go on with a start and off with a stop.
    bool Control(unsigned command, bool stop, int speed);
    bool Preset(unsigned command, unsigned preset);
    bool Track(unsigned command);
    bool TrackEx(unsigned command, int pattern);
    bool Cruise(unsigned command, int route, int point, int value);
    bool GetCruise(int route, TALV_CRUISE_RET* points);
    bool GetAllCruisePaths(std::vector<Livora::FishEyeCruisePathInfo>& out); // a failure is not told
    bool SelZoomIn(const TALV_POINT_FRAME* box);
    bool ManualTrack(float x, float y);
    bool FocusOnePush();
    bool ResetLens();
    bool GetPresetName(TALV_PRESET_NAME* names, int count);
    bool SetPresetName(const TALV_PRESET_NAME* names, int count);

    // Stops the moves whose stop the camera has not taken yet, and tells nothing. False: one may still run.
    bool StopMoves();
    // The same, only for those whose stop was asked for and has failed.
    bool RepeatFailedStops();

    QString GetLocalPresetName(int preset) const;
    bool SetLocalPresetName(const QString& name, int preset);

    bool IsAutoPanOn() const { return Is(&State::IsAutoPanOn); }
    bool SetAutoPanOn(bool on) { return Set(&State::SetAutoPanOn, on); }
    bool IsLightOn() const { return Is(&State::IsLightOn); }
    bool SetLightOn(bool on) { return Set(&State::SetLightOn, on); }
    bool IsWiperOn() const { return Is(&State::IsWiperOn); }
    bool SetWiperOn(bool on) { return Set(&State::SetWiperOn, on); }
    bool IsPatternRecording() const { return Is(&State::IsPatternRecording); }
    bool SetPatternRecording(bool on) { return Set(&State::SetPatternRecording, on); }
    bool IsPatternRunning() const { return Is(&State::IsPatternRunning); }
    bool SetPatternRunning(bool on) { return Set(&State::SetPatternRunning, on); }

private:
    using State = sentrel::IPTZState;
    enum class Log : bool { No, Yes };

    struct Move {
        unsigned command = 0;
        int speed = 0;
        int userId = -1; // a camera that is deleted while it turns no longer knows its device
        int channel = -1;
        bool isStopOwed = false;
    };

    bool IsRepeatedStart(unsigned command, bool stop, int speed) const;
    void Remember(unsigned command, bool stop, int speed, bool wasSent);
    bool SendStop(const Move& move);
    bool Report(bool success, Log log, const QString& failure = QObject::tr("controls PTZ failed.")) const;

    State* GetState() const;
    bool Is(bool (State::*flag)() const) const;
    bool Set(void (State::*flag)(bool), bool on);

    sentrel::ICamera* m_pCamera = nullptr;
    QPointer<QWidget> m_pParent;
    Livora::CPTZCtrlStream m_stream;
    Livora::CFishEyePTZCtrlStream m_fishEyeStream;
    unsigned m_nLastCommand = 0; // the direction that was started last, while nothing else has been sent
    int m_nLastSpeed = -1;
    std::map<unsigned, Move> m_moves; // by motor
};
