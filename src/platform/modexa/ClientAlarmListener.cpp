/*
 * Turns alarm callbacks into value records and emits them later as controller events, from a
 * queued call in the listener's own thread. HandOver copies what it needs from the alarm, queues
 * the record and posts a slice if none is pending. DeliverSlice posts its successor, then takes
 * records from the front until its time is up. The queue and the posted flag are shared between
 * the threads and change only under m_mutex.
 */
#include "platform/modexa/ClientAlarmListener.h"

#include "platform/modexa/PublicClientController.h"

#include <QDeadlineTimer>
#include <QPointer>

namespace Modexa {

using namespace sentrel;

// Two of them may pass between two turns of the timers.
static constexpr std::chrono::milliseconds SliceTime(8);

CClientAlarmListener::CClientAlarmListener(CPublicClientController& controller)
    : m_controller(controller)
{
    m_controller.GetServices().AlarmCenter->RegisterListener(this);
}

CClientAlarmListener::~CClientAlarmListener()
{
    m_controller.GetServices().AlarmCenter->UnregisterListener(this);
}

// Calls a camera or alarm input by the name that it has in its group, as the alarm log does.
static std::string NameObject(const IAlarm& alarm, const IGroupManager& groups)
{
    // An object that is in no group has no member here, and the alarm's own object name stands in.
    const auto name = [&](const auto* member) { return member ? member->GetName() : alarm.GetObjectName(); };
    switch (alarm.GetObjectType()) {
    case IAlarm::Channel:
        return name(groups.GetICameraByChannel(alarm.GetObjectID(), alarm.GetPluginID()));
    case IAlarm::AlarmInput:
        return name(groups.GetIAlarmInputByDeviceInput(alarm.GetObjectID(), alarm.GetPluginID()));
    default:
        return alarm.GetObjectName();
    }
}

static QString DescribeAlarm(const IAlarm& alarm, const IGroupManager& groups)
{
    QStringList parts;
    for (const std::string& part :
        {NameObject(alarm, groups), alarm.GetRelatedChannelNames(), alarm.GetRelatedHDDNames()}) {
        // Empty parts are left out, so that the joined text has no double or trailing spaces.
        if (!part.empty())
            parts.append(QString::fromStdString(part));
    }
    return parts.join(u' ');
}

static std::vector<ID> FindRelatedCameras(const IAlarm& alarm, const IGroupManager& groups)
{
    std::vector<ID> cameras;
    for (const ID channel : alarm.GetRelatedChannelIDs()) {
        // Channels without a camera in the groups are skipped, so the result can be shorter than
        // the channel list and its positions need not match.
        if (const ICamera* camera = groups.GetICameraByChannel(channel, alarm.GetPluginID()))
            cameras.push_back(camera->GetID());
    }
    return cameras;
}

// The group member that wraps the channel or input: the one that the alarm log names too.
static void FindGroupMember(ClientAlarmValues& values, const IGroupManager& groups)
{
    if (values.ObjectType == IAlarm::Channel) {
        values.ChannelID = values.ObjectID;
        if (const ICamera* camera = groups.GetICameraByChannel(values.ObjectID, values.PluginID))
            values.CameraID = camera->GetID();
    } else if (values.ObjectType == IAlarm::AlarmInput) {
        const IAlarmInput* alarmInput = groups.GetIAlarmInputByDeviceInput(values.ObjectID, values.PluginID);
        if (!alarmInput)
            return;
        values.AlarmInputID = alarmInput->GetID();
        ClientLinkageParam linkage;
        if (alarmInput->GetEventParam(&linkage, ClientEvent::AlarmInputEvent))
            values.LinkCameraID = linkage.nLinkCameraID;
    }
}

void CClientAlarmListener::HandOver(const IAlarm& alarm, bool start)
{
    ClientAlarmValues values;
    values.AlarmStart = start;
    values.AlarmID = alarm.GetAlarmID();
    values.AlarmType = alarm.GetAlarmType();
    values.AlarmTime = alarm.GetAlarmTime();
    values.ObjectType = alarm.GetObjectType();
    values.ObjectID = alarm.GetObjectID();
    values.AbstractDeviceID = alarm.GetAbstractDeviceID();
    values.DeviceCategory = alarm.GetDeviceCategory();
    values.PluginID = alarm.GetPluginID();
    const IGroupManager& groups = *m_controller.GetServices().GroupManager;
    values.RelatedCameraIDs = FindRelatedCameras(alarm, groups);
    values.AlarmDetail = DescribeAlarm(alarm, groups);

    // The lock is taken only once the record is complete, so the group lookups above run outside
    // it.
    const std::scoped_lock lock(m_mutex);
    m_waiting.push_back(std::move(values));
    // Of three alarms in a row, the first finds false and posts; the other two find true and only
    // join the queue.
    if (!std::exchange(m_isSlicePosted, true))
        PostSlice();
}

void CClientAlarmListener::PostSlice()
{
    QMetaObject::invokeMethod(this, &CClientAlarmListener::DeliverSlice, Qt::QueuedConnection);
}

void CClientAlarmListener::DeliverSlice()
{
    {
        const std::scoped_lock lock(m_mutex);
        // The flag falls only when the queue is seen empty under the lock. An alarm that comes
        // right after finds false and posts anew, so none is left lying.
        m_isSlicePosted = !m_waiting.empty();
        if (!m_isSlicePosted)
            return;
    }
    PostSlice(); // beforehand: a receiver that opens a dialog must not hold up the alarms that follow
    // A receiver may delete this listener during the emit; the loop then ends without touching a
    // member.
    const QPointer<QObject> self(this);
    for (const QDeadlineTimer end(SliceTime); self && !end.hasExpired();) {
        std::optional<ClientAlarmValues> values = TakeNext();
        if (!values)
            return;
        FindGroupMember(*values, *m_controller.GetServices().GroupManager);
        // The event lives on the stack, so the pointer that receivers get is good only during the
        // emit.
        CClientAlarmEventPool event(*values);
        emit m_controller.SignalClientAlarmEvent(&event);
    }
}

std::optional<ClientAlarmValues> CClientAlarmListener::TakeNext()
{
    const std::scoped_lock lock(m_mutex);
    if (m_waiting.empty())
        return std::nullopt;
    // The record leaves the queue before it is emitted, so a slice that runs inside a receiver's
    // dialog goes on with the next one.
    ClientAlarmValues values = std::move(m_waiting.front());
    m_waiting.pop_front();
    return values;
}

} // namespace Modexa
