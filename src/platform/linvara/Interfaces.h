#pragma once

#include "platform/linvara/Records.h"

// What the client implements, so that peers can read and change its data. Each operation gives 0, or -1 and the error
// pair. Only Authenticate reads the user name and the password: who may do what is the server's matter. The operations
// are called on several threads at a time; reads return at once, a change may take 30 s.
namespace linvara {

namespace groups {

class GroupsInter {
public:
    virtual int PutCameraIndex(const std::string& user, const std::string& password, const std::string& groupID,
        const std::string& cameraID, const XmlCamera& camera, int& module, int& code) = 0;
    virtual int GetCamera(const std::string& user, const std::string& password, const std::string& groupID,
        const std::string& cameraID, XmlCamera& camera, int& module, int& code) = 0;
    virtual int PutCamera(const std::string& user, const std::string& password, const std::string& groupID,
        const std::string& cameraID, const XmlCamera& camera, int& module, int& code) = 0;
    virtual int DeleteCamera(const std::string& user, const std::string& password, const std::string& groupID,
        const std::string& cameraID, int& module, int& code) = 0;
    virtual int GetCameras(const std::string& user, const std::string& password, const std::string& groupID,
        XmlCameraList& cameras, int& module, int& code) = 0;
    virtual int PutCameras(const std::string& user, const std::string& password, const std::string& groupID,
        const XmlCameraList& cameras, int& module, int& code) = 0;
    virtual int PostCamera(const std::string& user, const std::string& password, const std::string& groupID,
        const XmlCamera& camera, std::string& newID, int& module, int& code) = 0;
    virtual int DeleteCameras(
        const std::string& user, const std::string& password, const std::string& groupID, int& module, int& code) = 0;
    virtual int PutGroupIndex(const std::string& user, const std::string& password, const std::string& groupID,
        const XmlGroup& group, int& module, int& code) = 0;
    virtual int GetGroup(const std::string& user, const std::string& password, const std::string& groupID,
        XmlGroup& group, int& module, int& code) = 0;
    virtual int PutGroup(const std::string& user, const std::string& password, const std::string& groupID,
        const XmlGroup& group, int& module, int& code) = 0;
    virtual int DeleteGroup(
        const std::string& user, const std::string& password, const std::string& groupID, int& module, int& code) = 0;
    virtual int GetGroups(
        const std::string& user, const std::string& password, XmlGroupList& groups, int& module, int& code) = 0;
    virtual int PutGroups(
        const std::string& user, const std::string& password, const XmlGroupList& groups, int& module, int& code) = 0;
    virtual int PostGroup(const std::string& user, const std::string& password, const XmlGroup& group,
        std::string& newID, int& module, int& code) = 0;
    virtual int DeleteGroups(const std::string& user, const std::string& password, int& module, int& code) = 0;

protected:
    ~GroupsInter() = default;
};

// The pointer is used until the call with another, or null, has returned.
void RegisterGroupsInter(GroupsInter* inter);

} // namespace groups

namespace security {

class SecurityInter {
public:
    virtual int Authenticate(
        const std::string& user, const std::string& password, XmlAuthentication& result, int& module, int& code) = 0;
    virtual int GetUsers(
        const std::string& user, const std::string& password, XmlUserList& users, int& module, int& code) = 0;
    virtual int PutUsers(
        const std::string& user, const std::string& password, const XmlUserList& users, int& module, int& code) = 0;
    virtual int PostUser(const std::string& user, const std::string& password, const XmlUser& account,
        std::string& newID, int& module, int& code) = 0;
    virtual int DeleteUsers(const std::string& user, const std::string& password, int& module, int& code) = 0;
    virtual int GetUser(const std::string& user, const std::string& password, const std::string& userID,
        XmlUser& account, int& module, int& code) = 0;
    virtual int PutUser(const std::string& user, const std::string& password, const std::string& userID,
        const XmlUser& account, int& module, int& code) = 0;
    virtual int DeleteUser(
        const std::string& user, const std::string& password, const std::string& userID, int& module, int& code) = 0;

protected:
    ~SecurityInter() = default;
};

// The pointer is used until the call with another, or null, has returned.
void RegisterSecurityInter(SecurityInter* inter);

} // namespace security

namespace devices::storage {

class StorageInter {
public:
    virtual int GetStorage(const std::string& user, const std::string& password, const std::string& serverID,
        XmlStorage& server, int& module, int& code) = 0;
    virtual int PutStorage(const std::string& user, const std::string& password, const std::string& serverID,
        const XmlStorage& server, int& module, int& code) = 0;
    virtual int DeleteStorage(
        const std::string& user, const std::string& password, const std::string& serverID, int& module, int& code) = 0;
    virtual int GetStorages(
        const std::string& user, const std::string& password, XmlStorageList& servers, int& module, int& code) = 0;
    virtual int PutStorages(const std::string& user, const std::string& password, const XmlStorageList& servers,
        int& module, int& code) = 0;
    virtual int PostStorage(const std::string& user, const std::string& password, const XmlStorage& server,
        std::string& newID, int& module, int& code) = 0;
    virtual int DeleteStorages(const std::string& user, const std::string& password, int& module, int& code) = 0;

protected:
    ~StorageInter() = default;
};

// The pointer is used until the call with another, or null, has returned.
void RegisterStorageInter(StorageInter* inter);

} // namespace devices::storage

namespace devices::streammedia {

class StreamMediaInter {
public:
    virtual int GetStreamMedia(const std::string& user, const std::string& password, const std::string& serverID,
        XmlStreamMedia& server, int& module, int& code) = 0;
    virtual int PutStreamMedia(const std::string& user, const std::string& password, const std::string& serverID,
        const XmlStreamMedia& server, int& module, int& code) = 0;
    virtual int DeleteStreamMedia(
        const std::string& user, const std::string& password, const std::string& serverID, int& module, int& code) = 0;
    virtual int GetStreamMedias(
        const std::string& user, const std::string& password, XmlStreamMediaList& servers, int& module, int& code) = 0;
    virtual int PutStreamMedias(const std::string& user, const std::string& password, const XmlStreamMediaList& servers,
        int& module, int& code) = 0;
    virtual int PostStreamMedia(const std::string& user, const std::string& password, const XmlStreamMedia& server,
        std::string& newID, int& module, int& code) = 0;
    virtual int DeleteStreamMedias(const std::string& user, const std::string& password, int& module, int& code) = 0;

protected:
    ~StreamMediaInter() = default;
};

// The pointer is used until the call with another, or null, has returned.
void RegisterStreamMediaInter(StreamMediaInter* inter);

} // namespace devices::streammedia

} // namespace linvara
