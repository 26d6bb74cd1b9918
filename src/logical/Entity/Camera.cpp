/*
 * Represents a camera in a group, with connection settings of its own and a device channel that
 * may come and go. Channel queries go to the element and have fallbacks for its absence; stream
 * type, protocol and server are fields guarded by GroupMutex. Changes to these settings run
 * through Modify, which stores them first, then updates the fields and tells observers.
 * ForgetSMSID is the exception, as its row has already changed.
 */
#include "logical/Entity/Camera.h"

#include "api/GuiThread.h"
#include "logical/Entity/Group.h"

namespace sentrel {

// Before a channel is attached, GetChannelType answers with what the row remembers: Zero for a
// combined camera, otherwise Analog.
CCamera::CCamera(const NodeRow& row)
    : CGroupNode(CameraTable, row)
    , m_streamType(row.StreamType)
    , m_protocolType(row.ProtocolType)
    , m_smsID(row.SMSID)
    , m_lastChannelType(row.IsCombined ? ChannelKind::Zero : ChannelKind::Analog)
{
}

CameraStruct CCamera::GetCameraStruct() const
{
    auto record = DescribeNode<CameraStruct>();
    record.CameraID = GetID();
    record.CameraName = GetName();
    record.StreamType = GetStreamType();
    record.ProtocolType = GetProtocolType();
    // Without a channel these fields keep the values they have in a fresh record.
    if (const IAbstractChannel* channel = GetElement()) {
        record.ChannelID = channel->GetChannelID();
        record.ChannelType = channel->GetChannelType();
        record.ChannelNo = channel->GetChannelNo();
        // Online means that the device has a log-in, ChannelOnline that the channel itself is
        // reachable; the first can hold without the second.
        record.Online = channel->GetUserID() != -1;
        record.ChannelOnline = channel->IsChannelOnline();
        record.DevicePort = channel->GetDevicePort();
        record.IPTalk = channel->GetExtraChannelValue2();
    }
    return record;
}

ID CCamera::GetChannelID() const
{
    return Ask(&IAbstractChannel::GetChannelID, ID());
}
int CCamera::GetChannelNo() const
{
    return Ask(&IAbstractChannel::GetChannelNo, -1);
}
int CCamera::GetChannelType() const
{
    // The fallback is loaded on each call, even when a channel answers.
    return Ask(&IAbstractChannel::GetChannelType, m_lastChannelType.load());
}
bool CCamera::IsChannelOnline() const
{
    return Ask(&IAbstractChannel::IsChannelOnline, false);
}
int CCamera::GetExtraChannelValue2() const
{
    return Ask(&IAbstractChannel::GetExtraChannelValue2, 0);
}

void CCamera::SetElement(IAbstractChannel* channel)
{
    // Must come before the element is replaced, while the outgoing channel can still be asked. If
    // there was none, the remembered type is written back unchanged.
    m_lastChannelType = GetChannelType();
    CGroupNode::SetElement(channel);
}

// Only what pages leave out: any other camera without a device is listed whatever it was.
void CCamera::StoreChannelType()
{
    // The constructor turns a row's IsCombined back into ChannelKind::Zero.
    if (GetChannelType() == ChannelKind::Zero)
        CameraSession::MarkCombined(GetID());
}

// Returns a copy made under the shared lock, so the caller holds no reference into guarded data.
template <class T> T CCamera::Read(const T& member) const
{
    const std::shared_lock lock(GroupMutex());
    return member;
}

int CCamera::GetProtocolType() const
{
    return Read(m_protocolType);
}
int CCamera::GetStreamType() const
{
    return Read(m_streamType);
}
ID CCamera::GetSMSID() const
{
    return IsValid() ? Read(m_smsID) : ID();
}

static bool IsProtocolType(int type)
{
    // The values have a gap: 3 and 4 are refused.
    constexpr int Tcp = 0, Udp = 1, Multicast = 2, RtspOverHttp = 5;
    return type == Tcp || type == Udp || type == Multicast || type == RtspOverHttp;
}

static bool IsStreamType(int type)
{
    return type >= 0 && type <= 3;
}

// Returns false without touching the fields when the camera is deleted, a new value is out of
// range or the row can't be written.
bool CCamera::Modify(const std::string& name, int streamType, int protocolType, ID serverID)
{
    AssertGuiThread();
    if (!IsValid())
        return Refuse(ErrorNo::Deleted);
    const bool isNewStream = streamType != GetStreamType();
    const bool isNewProtocol = protocolType != GetProtocolType();
    // Only changed values are checked. A camera whose stored protocol is outside the list can
    // still be renamed or given another server.
    if ((isNewStream && !IsStreamType(streamType)) || (isNewProtocol && !IsProtocolType(protocolType)))
        return Refuse(ErrorNo::NotAllowed);
    // With the connection unchanged this is a plain rename, and no ConnectionChanged is sent.
    if (!isNewStream && !isNewProtocol && serverID == GetSMSID())
        return SetName(name);
    // The row is written before the fields, so a failure leaves memory as it was.
    if (!CameraSession::Update(GetID(), name, streamType, protocolType, serverID))
        return false;
    {
        // The three fields change under one lock, which ends before observers are told: the
        // getters take the same mutex.
        const std::unique_lock lock(GroupMutex());
        m_streamType = streamType;
        m_protocolType = protocolType;
        m_smsID = serverID;
    }
    if (name != GetName())
        TakeName(name);
    TellState(ICameraObserver::ConnectionChanged);
    return true;
}

bool CCamera::SetProtocolType(int type)
{
    // Passes the current values for the rest, so that Modify sees a single difference.
    return Modify(GetName(), GetStreamType(), type, GetSMSID());
}

bool CCamera::SetStreamType(int type)
{
    return Modify(GetName(), type, GetProtocolType(), GetSMSID());
}

bool CCamera::SetSMSID(ID serverID)
{
    return Modify(GetName(), GetStreamType(), GetProtocolType(), serverID);
}

void CCamera::ForgetSMSID(ID serverID)
{
    {
        const std::unique_lock lock(GroupMutex());
        // Test and reset share one lock, so a different server set in the meantime is not wiped
        // out. A camera on another server sends no notification.
        if (m_smsID != serverID)
            return;
        m_smsID = ID();
    }
    TellState(ICameraObserver::ConnectionChanged);
}

std::string CCamera::GetStreamKey() const
{
    return Ask(&IAbstractChannel::GetStreamKey, std::string());
}
ID CCamera::GetStorageServerID() const
{
    return Ask(&IAbstractChannel::GetStorageServerID, ID());
}

bool CCamera::SetStreamKey(const std::string& key)
{
    // The key lives in the channel; without one there is nowhere to put it, and the call is
    // refused.
    IAbstractChannel* channel = GetElement();
    return channel ? channel->SetStreamKey(key) : Refuse(ErrorNo::Deleted);
}

bool CCamera::SetStorageServerID(ID serverID)
{
    IAbstractChannel* channel = GetElement();
    return channel ? channel->SetStorageServerID(serverID) : Refuse(ErrorNo::Deleted);
}

bool CCamera::GetEventParam(ClientLinkageParam* param, int eventType) const
{
    const IAbstractChannel* channel = GetElement();
    return channel ? channel->GetEventParam(param, eventType) : Refuse(ErrorNo::Deleted);
}

bool CCamera::SetEventParam(int eventType, const ClientLinkageParam* param)
{
    IAbstractChannel* channel = GetElement();
    return channel ? channel->SetEventParam(eventType, param) : Refuse(ErrorNo::Deleted);
}

IPTZState* CCamera::GetPTZState()
{
    IAbstractChannel* channel = GetElement();
    return channel ? channel->GetPTZState() : nullptr;
}

void CCamera::TellState(int type)
{
    Tell(&ICameraObserver::UpdateCameraState, {type, GetID()});
}

void CCamera::TellNameChanged()
{
    TellState(ICameraObserver::NameChanged);
}

} // namespace sentrel
