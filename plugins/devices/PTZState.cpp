#include "devices/PTZState.h"

#include "api/GuiThread.h"
#include "devices/Channel.h"
#include "devices/DeviceManager.h"

namespace sentrel {

std::string CPTZState::GetPresetName(int preset) const
{
    AssertGuiThread();
    const auto found = m_presets.find(preset);
    return found == m_presets.end() ? std::string() : found->second;
}

bool CPTZState::SetPresetName(const std::string& name, int preset)
{
    AssertGuiThread();
    if (preset < 1 || preset > 256)
        return Refuse(ErrorNo::NotAllowed);
    const CDevice* device = m_channel.GetOwner(); // asked once: a worker may take the channel away at any time
    if (!device)
        return Refuse(ErrorNo::Deleted);
    if (!device->GetManager().GetStore().SavePreset({m_channel.GetChannelID(), preset, name}))
        return false;
    m_presets[preset] = name;
    return true;
}

} // namespace sentrel
