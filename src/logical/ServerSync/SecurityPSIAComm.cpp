#include "logical/ServerSync/SecurityPSIAComm.h"

#include "api/ErrorCode.h"
#include "logical/ServerSync/HandOff.h"
#include "logical/System/SystemManager.h"

#include <algorithm>

using linvara::PsiaID;
using namespace linvara::security;
using namespace linvara::userpermission;

namespace sentrel {

using PermissionList = std::vector<UserPermissionStruct>;

static const CUserConfig& Users()
{
    return *Rivet::The<CSystemManager>().GetUserConfig();
}

template <std::size_t Count>
static std::size_t PlaceOf(int type, const std::array<Right, Count>& rights) // Count: not among them
{
    const auto found =
        std::find_if(rights.begin(), rights.end(), [type](const Right& right) { return right.Type == type; });
    return std::size_t(found - rights.begin());
}

static void FillXmlUserPermission(XmlUserPermission& record, const PermissionList& permissions)
{
    for (const UserPermissionStruct& permission : permissions) {
        const int type = permission.PermissionType;
        const std::size_t camera = PlaceOf(type, CameraRights);
        const std::size_t flag = PlaceOf(type, FlagRights);
        if (camera < CameraRights.size())
            record.Cameras[camera].Add(ToPsiaText(permission.IParam));
        else if (flag < FlagRights.size())
            record.Flags[flag] = 1;
        else if (type == Permission::DeviceParameterConfiguration)
            record.DeviceParamCfg.Add(permission.IParam2, ToPsiaText(permission.IParam, permission.SParam));
        else if (type == Permission::Broadcast)
            record.Broadcast.Add(permission.IParam2, ToPsiaText(permission.IParam, permission.SParam));
    }
}

static void FillXmlUser(XmlUser& record, const UserStruct& user, const PermissionList& permissions)
{
    record.ID = ToPsiaText(user.ID);
    record.Name = user.Name;
    record.Password = user.Password;
    record.Role = user.Role;
    FillXmlUserPermission(record.Permission, permissions);
    record.FormerPermission = record.Permission;
}

// An id that cannot be read gives no right.
static void ParseRight(PermissionList& permissions, int type, const std::string& idText, int category)
{
    const PsiaID id(idText);
    if (id.GetNumber() != PsiaID::NoNumber)
        permissions.push_back({type, ID(id.GetNumber()), category, id.GetQualifier()});
}

static PermissionList ParseXmlUserPermission(const XmlUserPermission& record)
{
    PermissionList permissions;
    for (std::size_t i = 0; i < CameraRights.size(); ++i) {
        for (const std::string& camera : record.Cameras[i].Get())
            ParseRight(permissions, CameraRights[i].Type, camera, -1);
    }
    for (const XmlDevice& device : record.DeviceParamCfg.Get())
        ParseRight(permissions, Permission::DeviceParameterConfiguration, device.ID, device.Category);
    for (const XmlDevice& device : record.Broadcast.Get())
        ParseRight(permissions, Permission::Broadcast, device.ID, device.Category);
    for (std::size_t i = 0; i < FlagRights.size(); ++i) {
        if (record.Flags[i] != 0)
            permissions.push_back({FlagRights[i].Type, -1, -1, {}});
    }
    return permissions;
}

int CSecurityPSIAComm::Authenticate(
    const std::string& user, const std::string& password, XmlAuthentication& result, int& module, int& code)
{
    int id = -1;
    if (!Users().CheckUser(id, user, password)) {
        result.Status = 401;
        result.Text = "Unauthorized";
        return Fail(module, code, ErrorModule::Client, ErrorNo::WrongPassword);
    }
    result = {200, "OK", id};
    return 0;
}

int CSecurityPSIAComm::GetUsers(const std::string&, const std::string&, XmlUserList& users, int&, int&)
{
    std::vector<UserStruct> accounts;
    std::vector<PermissionList> permissions;
    Users().GetAllUserStructsWithPermissions(accounts, permissions);
    for (std::size_t i = 0; i < accounts.size(); ++i) {
        XmlUser record;
        FillXmlUser(record, accounts[i], permissions[i]);
        users.Add(record);
    }
    return 0;
}

int CSecurityPSIAComm::PutUsers(const std::string&, const std::string&, const XmlUserList&, int& module, int& code)
{
    return RefuseUnsupported(module, code);
}

int CSecurityPSIAComm::PostUser(
    const std::string&, const std::string&, const XmlUser& account, std::string& newID, int& module, int& code)
{
    const auto request = std::make_shared<CCreateUserInterrupted>(
        account.Name, account.Password, account.Role, ParseXmlUserPermission(account.Permission));
    return HandOff(&INetworkDataHub::CreateUser, request, newID, module, code);
}

int CSecurityPSIAComm::DeleteUsers(const std::string&, const std::string&, int& module, int& code)
{
    return RefuseUnsupported(module, code);
}

int CSecurityPSIAComm::GetUser(
    const std::string&, const std::string&, const std::string& userID, XmlUser& account, int& module, int& code)
{
    UserStruct user;
    PermissionList permissions;
    if (!Users().GetUserStructWithPermissions(user, permissions, ID(PsiaID(userID).GetNumber())))
        return Fail(module, code, ErrorModule::Client, ErrorNo::NoSuchUser);
    FillXmlUser(account, user, permissions);
    return 0;
}

int CSecurityPSIAComm::PutUser(
    const std::string&, const std::string&, const std::string& userID, const XmlUser& account, int& module, int& code)
{
    const auto request =
        std::make_shared<CModifyUserInterrupted>(PsiaID(userID).GetNumber(), account.Name, account.Password,
            account.Role, ParseXmlUserPermission(account.Permission), ParseXmlUserPermission(account.FormerPermission));
    return HandOff(&INetworkDataHub::ModifyUser, request, module, code);
}

int CSecurityPSIAComm::DeleteUser(
    const std::string&, const std::string&, const std::string& userID, int& module, int& code)
{
    const auto request = std::make_shared<CDeleteUserInterrupted>(PsiaID(userID).GetNumber());
    return HandOff(&INetworkDataHub::DeleteUser, request, module, code);
}

} // namespace sentrel
