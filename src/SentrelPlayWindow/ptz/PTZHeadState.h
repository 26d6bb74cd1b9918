#pragma once

#include "api/Groups.h"

#include <QString>

// What the client remembers of a camera's head; the camera is not asked and not told. Every panel of the camera shows
// a change at once. Without a camera all answers are false or empty. GUI thread.
class CPTZHeadState {
public:
    explicit CPTZHeadState(sentrel::ICamera* camera)
        : m_camera(camera)
    {
    }

    QString GetLocalPresetName(int preset) const;
    bool SetLocalPresetName(const QString& name, int preset) const;

    bool IsAutoPanOn() const { return Is(&State::IsAutoPanOn); }
    bool IsLightOn() const { return Is(&State::IsLightOn); }
    bool IsWiperOn() const { return Is(&State::IsWiperOn); }
    bool IsPatternRecording() const { return Is(&State::IsPatternRecording); }
    bool IsPatternRunning() const { return Is(&State::IsPatternRunning); }

    // A camera ends its auto pan and its pattern by itself when it is told the other, or anything else that moves it.
    void SetAutoPanOn(bool on) const;
    void SetPatternRunning(bool on) const;
    void ResetRunningStates() const;
    void SetLightOn(bool on) const;
    void SetWiperOn(bool on) const;
    void SetPatternRecording(bool on) const;

private:
    using State = sentrel::IPTZState;

    State* GetState() const { return m_camera ? m_camera->GetPTZState() : nullptr; }
    bool Is(bool (State::*flag)() const) const;
    void Set(void (State::*flag)(bool), bool on, int notice) const;

    sentrel::ICamera* m_camera;
};
