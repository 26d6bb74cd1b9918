#pragma once

#include "api/Device.h"
#include "platform/toolkit/Singleton.h"

// The devices that the operator wants in the voice broadcast, and how far each has come. GUI thread.
class CBroadcastMgr : public SentrelGUIToolkit::CUiSingleton<CBroadcastMgr> {
public:
    struct Member {
        const sentrel::IAbstractDevice* Device = nullptr;
        int Handle = -1; // of its link
        int LinkedAs = -1; // the SDK user id of the log-in with which the link ends
        int JoiningAs = -1; // the SDK user id, while the device's answer is awaited
        bool HasFailed = false; // and the operator has been told
    };

    bool IsEmpty() const { return m_members.empty(); }
    std::vector<Member> GetDevices() const { return m_members; }
    bool HasDevice(const sentrel::IAbstractDevice& device) const;
    // The member that waits for the answer of this log-in.
    std::optional<Member> FindJoining(int userID) const;

    // Switches the microphone on and asks the device to join. False, with the thread's last error, when that fails at
    // once. The device is a member either way.
    bool Join(const sentrel::IAbstractDevice& device);
    // The device's answer; -1 is a refusal.
    void SetDevice(const sentrel::IAbstractDevice& device, int handle);
    // Members whose log-in has ended count as failed from now on. Answers their devices.
    std::vector<const sentrel::IAbstractDevice*> DropLostLinks();
    // A member with a link stays until that is reported closed.
    void DelDevice(const sentrel::IAbstractDevice& device);
    void RemoveByHandle(int handle);
    // For a device that was deleted; its link has ended with its log-in.
    void RemoveDevice(const sentrel::IAbstractDevice* device);
    // Closes all links and switches the microphone off.
    void StopAll();

private:
    Member& GetMember(const sentrel::IAbstractDevice& device);

    std::vector<Member> m_members;
};
