/*
 * Keeps the last reported alarm channel of each user id in a map behind one mutex, and posts a
 * notice to the observers when a stored value changes.
 */
#include "platform/common/AlarmChannels.h"

#include <utility>

namespace sentrel {

// Never deleted, since sessions may be closed by the last destructors.
CAlarmChannels& CAlarmChannels::Instance()
{
    static auto* const channels = new CAlarmChannels;
    return *channels;
}

AlarmChannel CAlarmChannels::Get(int userID) const
{
    const std::scoped_lock lock(m_mutex);
    const auto found = m_channels.find(userID);
    return found == m_channels.end() ? AlarmChannel() : found->second;
}

void CAlarmChannels::Set(int userID, AlarmChannel channel)
{
    const std::scoped_lock lock(m_mutex);
    // operator[] starts a new id as Unknown with error 0, so Open after Closed is posted but Open
    // after an equal Open isn't.
    if (std::exchange(m_channels[userID], channel) != channel)
        m_observers.Post(&IAlarmChannelObserver::UpdateAlarmChannel, userID);
}

void CAlarmChannels::Forget(int userID)
{
    const std::scoped_lock lock(m_mutex);
    m_channels.erase(userID);
}

} // namespace sentrel
