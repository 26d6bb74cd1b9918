/*
 * Keeps the set of active alarms, keyed by channel, plug-in and type, up to date from the client's
 * alarm signal. OnClientAlarmEvent changes the set before it announces the change, so a slot that
 * then calls IsAlarmActive gets the new state. Types outside MarkedAlarms never enter it.
 */
#include "SentrelPlayWindow/tile/StreamPlayWindowAlarmListener.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/ClientAlarmEventPool.h"

using namespace sentrel;

namespace SentrelPlayWindow {

CStreamPlayWindowAlarmListener::CStreamPlayWindowAlarmListener()
{
    connect(&Modexa::Controller(), &CPublicClientController::SignalClientAlarmEvent, this,
        &CStreamPlayWindowAlarmListener::OnClientAlarmEvent);
}

bool CStreamPlayWindowAlarmListener::IsAlarmActive(const ICamera* camera, Alarm::AlarmType type) const
{
    return camera && camera->GetID() != -1 && m_active.contains({camera->GetChannelID(), camera->GetPID(), type});
}

void CStreamPlayWindowAlarmListener::OnClientAlarmEvent(QObject* event)
{
    const auto* alarm = qobject_cast<Modexa::CClientAlarmEventPool*>(event);
    if (!alarm || std::ranges::count(MarkedAlarms, alarm->GetAlarmType()) == 0)
        return;
    const Alarm::AlarmType type = alarm->GetAlarmType();
    ID channelId = alarm->GetChannelID();
    std::string pluginId = alarm->GetPluginID();
    if (type == Alarm::Sensor || type == Alarm::WirelessAux || type == Alarm::HelpAux) { // these come from no camera
        const ICamera* linked = Modexa::Controller().GetICameraByID(alarm->GetLinkCameraID());
        if (!linked)
            return;
        // Filed under the linked camera, because IsAlarmActive looks up a camera's own channel and
        // plug-in.
        channelId = linked->GetChannelID();
        pluginId = linked->GetPID();
    }
    // A repeated start leaves one entry and a stop without a start erases nothing, yet both are
    // announced.
    if (alarm->IsAlarmStart())
        m_active.emplace(channelId, pluginId, type);
    else
        m_active.erase({channelId, pluginId, type});
    emit SignalUpdateAlarmState(channelId, pluginId, type, alarm->IsAlarmStart());
}

} // namespace SentrelPlayWindow
