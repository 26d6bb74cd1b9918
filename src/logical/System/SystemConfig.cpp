/*
 * Moves the general options between memory and the database. Load fills the current and the saved
 * copy alike, setters change the current one, and Save or RestoreDefault makes the two equal
 * again. Observers hear of three options, and only after the database has taken the change.
 */
#include "logical/System/SystemConfig.h"

#include "api/GuiThread.h"
#include "platform/common/Refuse.h"
#include "platform/rivet/Text.h"

namespace sentrel {

bool CSystemConfig::SetSyncTime(const std::string& time)
{
    // The leading zeros count: "08:30:00" has 8 characters and is taken, "8:30:00" has 7 and is
    // refused.
    return time.size() == 8 ? Set(&SystemParamStruct::SyncTime, time) : Refuse(ErrorNo::NotAllowed);
}

bool CSystemConfig::SetPath(std::string SystemParamStruct::* option, const std::string& path)
{
    // A path that the cut to 260 shortens no longer equals itself, so it is refused and never
    // stored shortened.
    return Rivet::StringUtil::Left(path, 260) == path ? Set(option, path) : Refuse(ErrorNo::NotAllowed);
}

void CSystemConfig::Load()
{
    SystemParamStruct stored;
    SystemSession::Query(stored);
    m_saved = stored;
    const std::scoped_lock lock(m_mutex);
    m_current = stored;
}

bool CSystemConfig::Save()
{
    AssertGuiThread();
    const SystemParamStruct current = m_current; // only this thread changes it
    if (current == m_saved)
        return true;
    if (!SystemSession::ClearAndInsert(current))
        return false;
    // Must come before the next line: it finds the changes by comparing with the old m_saved.
    AnnounceChanges(current);
    m_saved = current;
    return true;
}

bool CSystemConfig::RestoreDefault()
{
    AssertGuiThread();
    if (!SystemSession::Clear())
        return false;
    const SystemParamStruct defaults;
    {
        const std::scoped_lock lock(m_mutex);
        m_current = defaults;
    }
    AnnounceChanges(defaults);
    m_saved = defaults;
    return true;
}

void CSystemConfig::AnnounceChanges(const SystemParamStruct& current)
{
    const auto announce = [this](bool changed, int change) {
        if (changed)
            m_observers.Post(&ISystemConfigObserver::OnSystemConfigChanged, {change});
    };
    announce(current.DisplayScale != m_saved.DisplayScale, ISystemConfigObserver::DisplayScale);
    announce(current.COMJoystick != m_saved.COMJoystick, ISystemConfigObserver::ComJoystick);
    announce(current.EnableToolBar != m_saved.EnableToolBar, ISystemConfigObserver::ToolBar);
}

} // namespace sentrel
