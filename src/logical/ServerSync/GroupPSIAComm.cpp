/*
 * Answers the synchronisation server's calls about groups and cameras. Reading calls look the
 * object up in CGroupManager on the calling thread and copy it into an XML record. Changing calls
 * pack their arguments into a request, pass it through HandOff to the network data hub and wait
 * for the outcome. Ids arrive as text and go through ParsePsiaID first, which fills module and
 * code when it refuses one. The result is 0, or -1 with that error pair set.
 */
#include "logical/ServerSync/GroupPSIAComm.h"

#include "api/ErrorCode.h"
#include "logical/Entity/GroupManager.h"
#include "logical/ServerSync/HandOff.h"

using linvara::PsiaID;
using namespace linvara::groups;

namespace sentrel {

static void FillXmlCamera(XmlCamera& record, const CCamera& camera)
{
    // The camera's own id goes out without a qualifier, as ParsePsiaID demands when the peer sends
    // it back. Device and channel ids carry the PID, without which PostCamera could not pass on
    // the right channel.
    record.ID = ToPsiaText(camera.GetID());
    record.DeviceCategory = camera.GetDeviceCategory();
    record.DeviceID = ToPsiaText(camera.GetDeviceID(), camera.GetPID());
    record.Name = camera.GetName();
    record.ChannelID = ToPsiaText(camera.GetChannelID(), camera.GetPID());
    record.StreamType = camera.GetStreamType();
    record.ProtocolType = camera.GetProtocolType();
    record.SMSID = ToPsiaText(camera.GetSMSID());
    record.Index = camera.GetSequence();
}

static void FillXmlCameras(XmlCameraList& records, const CGroup& group)
{
    // Adds to the list without clearing it first, so the caller has to hand in an empty one.
    for (const auto& camera : group.GetCameras()) {
        XmlCamera record;
        FillXmlCamera(record, *camera);
        records.Add(record);
    }
}

static void FillXmlGroup(XmlGroup& record, const CGroup& group)
{
    record.ID = ToPsiaText(group.GetID());
    record.Name = group.GetName();
    record.Index = group.GetSequence();
    // A group takes its cameras along, so GetGroups sends the whole tree in one answer.
    FillXmlCameras(record.Cameras, group);
}

int CGroupPSIAComm::PutCameraIndex(const std::string&, const std::string&, const std::string& groupID,
    const std::string& cameraID, const XmlCamera& camera, int& module, int& code)
{
    PsiaID group, id;
    // The group's id is parsed first, and a bad one ends the call before the camera's is looked
    // at. The error pair is already set, so -1 is all that is left to give.
    if (ParsePsiaID(group, groupID, module, code) != 0 || ParsePsiaID(id, cameraID, module, code) != 0)
        return -1;
    // Only the index of the record is used. The request is shared with the hub, which may still
    // work on it after the wait in HandOff has run out and this call has returned.
    const auto request =
        std::make_shared<CModifyCameraIndexInterrupted>(group.GetNumber(), id.GetNumber(), camera.Index);
    return HandOff(&INetworkDataHub::ModifyCameraIndex, request, module, code);
}

int CGroupPSIAComm::GetCamera(const std::string&, const std::string&, const std::string& groupID,
    const std::string& cameraID, XmlCamera& camera, int& module, int& code)
{
    PsiaID group, id;
    if (ParsePsiaID(group, groupID, module, code) != 0 || ParsePsiaID(id, cameraID, module, code) != 0)
        return -1;
    Rivet::CScopedRefptr<CGroup> holder;
    Rivet::CScopedRefptr<CCamera> found;
    // A failed lookup gets this one error, whether it was the group or the camera that could not
    // be found.
    if (!Rivet::The<CGroupManager>().FindCameraInGroup(group.GetNumber(), id.GetNumber(), holder, found))
        return Fail(module, code, ErrorModule::Client, ErrorNo::NoSuchCamera);
    FillXmlCamera(camera, *found);
    return 0;
}

int CGroupPSIAComm::PutCamera(const std::string&, const std::string&, const std::string& groupID,
    const std::string& cameraID, const XmlCamera& camera, int& module, int& code)
{
    PsiaID group, id;
    if (ParsePsiaID(group, groupID, module, code) != 0 || ParsePsiaID(id, cameraID, module, code) != 0)
        return -1;
    // The index and the channel in the record are ignored; the index has its own call. The stream
    // server's id skips ParsePsiaID, so an unusable one does not end the call here: the hub
    // decides whether it accepts the number.
    const auto request = std::make_shared<CModifyCameraInterrupted>(group.GetNumber(), id.GetNumber(), camera.Name,
        camera.StreamType, camera.ProtocolType, PsiaID(camera.SMSID).GetNumber());
    return HandOff(&INetworkDataHub::ModifyCamera, request, module, code);
}

int CGroupPSIAComm::DeleteCamera(const std::string&, const std::string&, const std::string& groupID,
    const std::string& cameraID, int& module, int& code)
{
    PsiaID group, id;
    if (ParsePsiaID(group, groupID, module, code) != 0 || ParsePsiaID(id, cameraID, module, code) != 0)
        return -1;
    const auto request = std::make_shared<CDeleteCameraInterrupted>(group.GetNumber(), id.GetNumber());
    return HandOff(&INetworkDataHub::DeleteCamera, request, module, code);
}

int CGroupPSIAComm::GetCameras(
    const std::string&, const std::string&, const std::string& groupID, XmlCameraList& cameras, int& module, int& code)
{
    PsiaID id;
    if (ParsePsiaID(id, groupID, module, code) != 0)
        return -1;
    // An unknown group is an error, while a group without cameras gives 0 and adds nothing to the
    // list.
    const auto group = Rivet::The<CGroupManager>().FindGroup(id.GetNumber());
    if (!group)
        return Fail(module, code, ErrorModule::Client, ErrorNo::NoSuchGroup);
    FillXmlCameras(cameras, *group);
    return 0;
}

int CGroupPSIAComm::PutCameras(
    const std::string&, const std::string&, const std::string&, const XmlCameraList&, int& module, int& code)
{
    // Replacing the whole list is refused before the group's id is even parsed. Cameras are
    // changed one at a time.
    return RefuseUnsupported(module, code);
}

int CGroupPSIAComm::PostCamera(const std::string&, const std::string&, const std::string& groupID,
    const XmlCamera& camera, std::string& newID, int& module, int& code)
{
    PsiaID group;
    if (ParsePsiaID(group, groupID, module, code) != 0)
        return -1;
    // This id may carry a qualifier, unlike the client's own ids, so it is read without
    // ParsePsiaID. Number and qualifier are the same pair that FillXmlCamera writes, so a
    // ChannelID read from a camera can be sent back here.
    const PsiaID channel(camera.ChannelID);
    const auto request = std::make_shared<CCreateCameraInterrupted>(
        group.GetNumber(), channel.GetNumber(), channel.GetQualifier(), camera.Index);
    // Gives newID a value only when the camera was created; otherwise it keeps what the caller had
    // in it.
    return HandOff(&INetworkDataHub::CreateCamera, request, newID, module, code);
}

int CGroupPSIAComm::DeleteCameras(
    const std::string&, const std::string&, const std::string& groupID, int& module, int& code)
{
    PsiaID id;
    if (ParsePsiaID(id, groupID, module, code) != 0)
        return -1;
    // Empties the group, which itself stays.
    const auto request = std::make_shared<CDeleteCameraListInterrupted>(id.GetNumber());
    return HandOff(&INetworkDataHub::DeleteCameraList, request, module, code);
}

int CGroupPSIAComm::PutGroupIndex(
    const std::string&, const std::string&, const std::string& groupID, const XmlGroup& group, int& module, int& code)
{
    PsiaID id;
    if (ParsePsiaID(id, groupID, module, code) != 0)
        return -1;
    // Of the record only the index counts here; a new name in it is dropped without an error.
    const auto request = std::make_shared<CModifyGroupIndexInterrupted>(id.GetNumber(), group.Index);
    return HandOff(&INetworkDataHub::ModifyGroupIndex, request, module, code);
}

int CGroupPSIAComm::GetGroup(
    const std::string&, const std::string&, const std::string& groupID, XmlGroup& group, int& module, int& code)
{
    PsiaID id;
    if (ParsePsiaID(id, groupID, module, code) != 0)
        return -1;
    const auto found = Rivet::The<CGroupManager>().FindGroup(id.GetNumber());
    if (!found)
        return Fail(module, code, ErrorModule::Client, ErrorNo::NoSuchGroup);
    // The record includes the group's cameras, so GetCameras is not needed afterwards.
    FillXmlGroup(group, *found);
    return 0;
}

int CGroupPSIAComm::PutGroup(
    const std::string&, const std::string&, const std::string& groupID, const XmlGroup& group, int& module, int& code)
{
    PsiaID id;
    if (ParsePsiaID(id, groupID, module, code) != 0)
        return -1;
    // The counterpart of PutGroupIndex: only the name is taken, and neither the index nor the
    // cameras in the record have an effect.
    const auto request = std::make_shared<CModifyGroupInterrupted>(id.GetNumber(), group.Name);
    return HandOff(&INetworkDataHub::ModifyGroup, request, module, code);
}

int CGroupPSIAComm::DeleteGroup(
    const std::string&, const std::string&, const std::string& groupID, int& module, int& code)
{
    PsiaID id;
    if (ParsePsiaID(id, groupID, module, code) != 0)
        return -1;
    const auto request = std::make_shared<CDeleteGroupInterrupted>(id.GetNumber());
    return HandOff(&INetworkDataHub::DeleteGroup, request, module, code);
}

int CGroupPSIAComm::GetGroups(const std::string&, const std::string&, XmlGroupList& groups, int&, int&)
{
    // Cannot fail: with no groups the list gets nothing and the result is still 0, which is why
    // module and code have no names here.
    for (const auto& group : Rivet::The<CGroupManager>().GetGroups()) {
        XmlGroup record;
        FillXmlGroup(record, *group);
        groups.Add(record);
    }
    return 0;
}

int CGroupPSIAComm::PutGroups(const std::string&, const std::string&, const XmlGroupList&, int& module, int& code)
{
    return RefuseUnsupported(module, code);
}

int CGroupPSIAComm::PostGroup(
    const std::string&, const std::string&, const XmlGroup& group, std::string& newID, int& module, int& code)
{
    // Cameras inside the record are not created. The peer has to add them with PostCamera under
    // the new id.
    const auto request = std::make_shared<CCreateGroupInterrupted>(group.Name, group.Index);
    return HandOff(&INetworkDataHub::CreateGroup, request, newID, module, code);
}

int CGroupPSIAComm::DeleteGroups(const std::string&, const std::string&, int& module, int& code)
{
    // Unlike the cameras of a group, the groups cannot be deleted all at once; each needs its own
    // DeleteGroup.
    return RefuseUnsupported(module, code);
}

} // namespace sentrel
