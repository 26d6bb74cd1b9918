#pragma once

#include "api/DeviceElements.h"

#include <map>

namespace sentrel {

class CChannel;

class CPTZState : public IPTZState {
public:
    explicit CPTZState(CChannel& channel)
        : m_channel(channel)
    {
    }

    void SetLightOn(bool on) override { m_light = on; }
    bool IsLightOn() const override { return m_light; }
    void SetWiperOn(bool on) override { m_wiper = on; }
    bool IsWiperOn() const override { return m_wiper; }
    void SetAutoPanOn(bool on) override { m_autoPan = on; }
    bool IsAutoPanOn() const override { return m_autoPan; }
    void SetPatternRecording(bool on) override { m_patternRecording = on; }
    bool IsPatternRecording() const override { return m_patternRecording; }
    void SetPatternRunning(bool on) override { m_patternRunning = on; }
    bool IsPatternRunning() const override { return m_patternRunning; }

    std::string GetPresetName(int preset) const override;
    bool SetPresetName(const std::string& name, int preset) override;
    void LoadPresetName(const std::string& name, int preset) { m_presets[preset] = name; }

private:
    CChannel& m_channel;
    bool m_light = false;
    bool m_wiper = false;
    bool m_autoPan = false;
    bool m_patternRecording = false;
    bool m_patternRunning = false;
    std::map<int, std::string> m_presets;
};

} // namespace sentrel
