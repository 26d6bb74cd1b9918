/*
 * Keeps the devices wanted in the voice broadcast and passes joins and removals on to the
 * broadcast control. Join marks a member as waiting, SetDevice records the answer, and a link
 * counts as lost once the device's user id differs from the one it was linked with. All of this
 * state is in m_members.
 */
#include "ui/AlarmTools/BroadcastMgr.h"

#include "logical/Alarm/BroadcastCtrl.h"

#include <algorithm>

using sentrel::IAbstractDevice;

namespace {

constexpr int DeviceSpeaker = 1; // a voice channel

// Matches by id and category together, not by pointer. The lambda refers to the device, so it must
// not outlive it.
auto Is(const IAbstractDevice& device)
{
    return [&device](const CBroadcastMgr::Member& member) {
        return member.Device->GetID() == device.GetID()
            && member.Device->GetDeviceCategory() == device.GetDeviceCategory();
    };
}

} // namespace

bool CBroadcastMgr::HasDevice(const IAbstractDevice& device) const
{
    return std::ranges::any_of(m_members, Is(device));
}

std::optional<CBroadcastMgr::Member> CBroadcastMgr::FindJoining(int userID) const
{
    const auto found = std::ranges::find(m_members, userID, &Member::JoiningAs);
    return found == m_members.end() ? std::nullopt : std::optional(*found);
}

// Adds the device when it is missing. The reference is good only until the list next changes.
CBroadcastMgr::Member& CBroadcastMgr::GetMember(const IAbstractDevice& device)
{
    const auto found = std::ranges::find_if(m_members, Is(device));
    return found == m_members.end() ? m_members.emplace_back(Member{&device}) : *found;
}

bool CBroadcastMgr::Join(const IAbstractDevice& device)
{
    const int userID = device.GetUserID();
    // AddDevice is skipped when the broadcast cannot start. Either failure leaves a member marked
    // as failed, which the retry can find.
    if (!Rivet::The<sentrel::CBroadcastCtrl>().StartBroadcast()
        || !Rivet::The<sentrel::CBroadcastCtrl>().AddDevice(userID, DeviceSpeaker)) {
        SetDevice(device, -1);
        return false;
    }
    GetMember(device).JoiningAs = userID;
    return true;
}

void CBroadcastMgr::SetDevice(const IAbstractDevice& device, int handle)
{
    Member& member = GetMember(device);
    // The right side is built before it is assigned, so LinkedAs still gets the old JoiningAs. A
    // member waiting as 5 that gets handle 7 ends with Handle 7, LinkedAs 5 and JoiningAs -1.
    member = {.Device = &device, .Handle = handle, .LinkedAs = member.JoiningAs, .HasFailed = handle == -1};
}

std::vector<const IAbstractDevice*> CBroadcastMgr::DropLostLinks()
{
    std::vector<const IAbstractDevice*> lost;
    for (Member& member : m_members) {
        // A member linked as 5 whose device now has user id 8 is lost, even though the device is
        // logged in again.
        if (member.Handle == -1 || member.LinkedAs == member.Device->GetUserID())
            continue;
        lost.push_back(member.Device);
        member = {.Device = member.Device, .HasFailed = true};
    }
    return lost;
}

void CBroadcastMgr::DelDevice(const IAbstractDevice& device)
{
    const auto found = std::ranges::find_if(m_members, Is(device));
    if (found == m_members.end())
        return;
    // A member still waiting has no handle to close and goes at once. Its late answer then finds
    // no member.
    if (found->Handle == -1)
        m_members.erase(found);
    else
        Rivet::The<sentrel::CBroadcastCtrl>().DelDevice(found->Handle, found->LinkedAs);
}

void CBroadcastMgr::RemoveByHandle(int handle)
{
    std::erase_if(m_members, [&](const Member& member) { return member.Handle == handle; });
}

void CBroadcastMgr::RemoveDevice(const IAbstractDevice* device)
{
    if (!device)
        return;
    std::erase_if(m_members, Is(*device));
    if (IsEmpty())
        StopAll();
}

// A link that stayed open would carry the next broadcast or talk to a device that nobody has chosen.
void CBroadcastMgr::StopAll()
{
    // The list is emptied before the links are closed, so reports that come in afterwards match
    // nothing.
    for (const Member& member : std::exchange(m_members, {})) {
        if (member.Handle != -1)
            Rivet::The<sentrel::CBroadcastCtrl>().DelDevice(member.Handle, member.LinkedAs);
    }
    Rivet::The<sentrel::CBroadcastCtrl>().StopBroadcast();
}
