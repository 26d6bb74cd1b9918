/*
 * Declares the group's camera, which joins stored connection settings to a device channel that can
 * be missing. The settings belong to the camera and outlast the channel; key, storage server,
 * event settings and PTZ state are reached through the channel.
 */
#pragma once

#include "logical/Entity/GroupNode.h"

#include <atomic>

namespace sentrel {

class CCamera : public CGroupNode<CCamera, ICamera, IAbstractChannel, ICameraObserver> {
public:
    explicit CCamera(const NodeRow& row);

    CameraStruct GetCameraStruct() const override;

    ID GetChannelID() const override;
    int GetChannelNo() const override;
    int GetChannelType() const override; // without a channel that of the last one
    bool IsChannelOnline() const override;
    int GetExtraChannelValue2() const override;

    int GetProtocolType() const override;
    int GetStreamType() const override;
    ID GetSMSID() const override;
    // For the GUI thread, and so are the three setters below, which call it.
    bool Modify(const std::string& name, int streamType, int protocolType, ID serverID); // all four, or none
    bool SetProtocolType(int type);
    bool SetStreamType(int type);
    bool SetSMSID(ID serverID);
    void ForgetSMSID(ID serverID); // its row is already changed

    // Kept by the channel.
    std::string GetStreamKey() const override;
    bool SetStreamKey(const std::string& key);
    ID GetStorageServerID() const override;
    bool SetStorageServerID(ID serverID);
    bool GetEventParam(ClientLinkageParam* param, int eventType) const override;
    bool SetEventParam(int eventType, const ClientLinkageParam* param) override;
    // Null while the camera has no channel.
    IPTZState* GetPTZState() override;

    void TellState(int type);

    // Remembers the type of the outgoing channel before it takes the new one.
    void SetElement(IAbstractChannel* channel);
    void StoreChannelType(); // for the time after its channel

private:
    void TellNameChanged() override;
    template <class T> T Read(const T& member) const;

    // This and the next two are read and written under GroupMutex once the camera is built.
    int m_streamType;
    int m_protocolType;
    ID m_smsID;
    // Atomic because it is read and written without GroupMutex.
    std::atomic<int> m_lastChannelType;
};

} // namespace sentrel
