/*
 * Reads and changes the PTZ state that the camera object holds, and tells the camera's registered
 * panels of a change. The flag setters share Set, which writes first and notifies afterwards, so a
 * panel that reads the flag on the notice finds the new value.
 */
#include "SentrelPlayWindow/ptz/PTZHeadState.h"

#include "platform/toolkit/Text.h"
#include "SentrelPlayWindow/ptz/PTZControlWndRegistry.h"

using Panel = CPTZControlWnd;

QString CPTZHeadState::GetLocalPresetName(int preset) const
{
    const State* state = GetState();
    return state ? SentrelGUIToolkit::ConvertToUnicode(state->GetPresetName(preset)) : QString();
}

bool CPTZHeadState::SetLocalPresetName(const QString& name, int preset) const
{
    State* state = GetState();
    if (!state || !state->SetPresetName(SentrelGUIToolkit::ConvertFromUnicode(name), preset))
        return false;
    CPTZControlWndRegistry::Instance().NotifyCameraWnds(m_camera->GetID(), Panel::PresetNameChanged, preset);
    return true;
}

void CPTZHeadState::SetAutoPanOn(bool on) const
{
    Set(&State::SetAutoPanOn, on, Panel::AutoPanChanged);
    // Only switching on clears the other flag. SetAutoPanOn(true) calls SetPatternRunning(false),
    // which goes no further, so the two setters can't call each other endlessly.
    if (on)
        SetPatternRunning(false);
}

void CPTZHeadState::SetPatternRunning(bool on) const
{
    Set(&State::SetPatternRunning, on, Panel::PatternChanged);
    if (on)
        SetAutoPanOn(false);
}

void CPTZHeadState::ResetRunningStates() const
{
    SetAutoPanOn(false);
    SetPatternRunning(false);
}

void CPTZHeadState::SetLightOn(bool on) const
{
    Set(&State::SetLightOn, on, Panel::LightChanged);
}

void CPTZHeadState::SetWiperOn(bool on) const
{
    Set(&State::SetWiperOn, on, Panel::WiperChanged);
}

void CPTZHeadState::SetPatternRecording(bool on) const
{
    // Recording shares its notice with running, so the notice alone doesn't tell which flag was
    // set.
    Set(&State::SetPatternRecording, on, Panel::PatternChanged);
}

bool CPTZHeadState::Is(bool (State::*flag)() const) const
{
    const State* state = GetState();
    return state && (state->*flag)();
}

void CPTZHeadState::Set(void (State::*flag)(bool), bool on, int notice) const
{
    if (State* state = GetState()) {
        (state->*flag)(on);
        CPTZControlWndRegistry::Instance().NotifyCameraWnds(m_camera->GetID(), Panel::CameraNotice(notice), 0);
    }
}
