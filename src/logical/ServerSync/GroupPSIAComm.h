/*
 * Implements the interface through which the synchronisation server reads and changes the client's
 * groups and cameras. The class holds no state: reading methods take their data from the group
 * manager, and the supported changes are handed to the network data hub and waited for, so such a
 * call can block for a while. A result of 0 means done, and -1 means that module and code tell why
 * not.
 */
#pragma once

#include "platform/linvara/Interfaces.h"

namespace sentrel {

// Groups and cameras for the synchronisation server.
class CGroupPSIAComm final : public linvara::groups::GroupsInter {
public:
    // Reads only the index of the record.
    int PutCameraIndex(const std::string& user, const std::string& password, const std::string& groupID,
        const std::string& cameraID, const linvara::groups::XmlCamera& camera, int& module, int& code) override;
    int GetCamera(const std::string& user, const std::string& password, const std::string& groupID,
        const std::string& cameraID, linvara::groups::XmlCamera& camera, int& module, int& code) override;
    // Changes name, stream type, protocol type and stream server. The camera keeps its group,
    // channel and index.
    int PutCamera(const std::string& user, const std::string& password, const std::string& groupID,
        const std::string& cameraID, const linvara::groups::XmlCamera& camera, int& module, int& code) override;
    int DeleteCamera(const std::string& user, const std::string& password, const std::string& groupID,
        const std::string& cameraID, int& module, int& code) override;
    // The cameras are added to what the list already holds.
    int GetCameras(const std::string& user, const std::string& password, const std::string& groupID,
        linvara::groups::XmlCameraList& cameras, int& module, int& code) override;
    // Refused with the pair -300, -301, whatever the arguments are.
    int PutCameras(const std::string& user, const std::string& password, const std::string& groupID,
        const linvara::groups::XmlCameraList& cameras, int& module, int& code) override;
    // Takes the channel and the index from the record, not the name. The new id is set only when
    // the result is 0.
    int PostCamera(const std::string& user, const std::string& password, const std::string& groupID,
        const linvara::groups::XmlCamera& camera, std::string& newID, int& module, int& code) override;
    // The group stays and is empty afterwards.
    int DeleteCameras(const std::string& user, const std::string& password, const std::string& groupID, int& module,
        int& code) override;
    int PutGroupIndex(const std::string& user, const std::string& password, const std::string& groupID,
        const linvara::groups::XmlGroup& group, int& module, int& code) override;
    int GetGroup(const std::string& user, const std::string& password, const std::string& groupID,
        linvara::groups::XmlGroup& group, int& module, int& code) override;
    // Takes only the name; for the place in the order there is PutGroupIndex.
    int PutGroup(const std::string& user, const std::string& password, const std::string& groupID,
        const linvara::groups::XmlGroup& group, int& module, int& code) override;
    int DeleteGroup(const std::string& user, const std::string& password, const std::string& groupID, int& module,
        int& code) override;
    // Gives 0 in every case and leaves module and code untouched.
    int GetGroups(const std::string& user, const std::string& password, linvara::groups::XmlGroupList& groups,
        int& module, int& code) override;
    int PutGroups(const std::string& user, const std::string& password, const linvara::groups::XmlGroupList& groups,
        int& module, int& code) override;
    // Takes the name and the index; cameras in the record are not added.
    int PostGroup(const std::string& user, const std::string& password, const linvara::groups::XmlGroup& group,
        std::string& newID, int& module, int& code) override;
    // Refused like PutGroups, so that groups can only be deleted singly.
    int DeleteGroups(const std::string& user, const std::string& password, int& module, int& code) override;
};

} // namespace sentrel
