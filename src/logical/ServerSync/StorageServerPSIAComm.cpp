#include "logical/ServerSync/StorageServerPSIAComm.h"

#include "api/ErrorCode.h"
#include "logical/Entity/StorageServerManager.h"
#include "logical/ServerSync/HandOff.h"

using linvara::PsiaID;
using namespace linvara::devices::storage;

namespace sentrel {

static const CStorageServerManager& Servers()
{
    return Rivet::The<CStorageServerManager>();
}

static void FillXmlStorage(XmlStorage& record, const CStorageServer& server)
{
    const LoginParamStruct login = server.GetLoginParam();
    record.ID = ToPsiaText(server.GetID());
    record.LoginMode = login.LoginMode;
    record.Name = server.GetName();
    record.LoginServerID = login.LoginServerID;
    record.LoginAddress = login.LoginAddress;
    record.LoginPort = login.LoginPort;
    record.UserName = login.UserName;
    record.UserPwd = login.UserPwd;
    record.SerialNo = server.GetSN();
}

static LoginParamStruct ParseXmlStorage(const XmlStorage& record)
{
    return {record.LoginMode, record.LoginAddress, static_cast<std::uint16_t>(record.LoginPort), record.UserName,
        record.UserPwd, record.LoginServerID};
}

int CStorageServerPSIAComm::GetStorage(
    const std::string&, const std::string&, const std::string& serverID, XmlStorage& server, int& module, int& code)
{
    PsiaID id;
    if (ParsePsiaID(id, serverID, module, code) != 0)
        return -1;
    const auto found = Servers().FindStorageServer(id.GetNumber());
    if (!found)
        return Fail(module, code, ErrorModule::Client, ErrorNo::NoSuchServer);
    FillXmlStorage(server, *found);
    return 0;
}

int CStorageServerPSIAComm::PutStorage(const std::string&, const std::string&, const std::string& serverID,
    const XmlStorage& server, int& module, int& code)
{
    PsiaID id;
    if (ParsePsiaID(id, serverID, module, code) != 0)
        return -1;
    const auto request =
        std::make_shared<CModifyStorageServerInterrupted>(id.GetNumber(), server.Name, ParseXmlStorage(server));
    return HandOff(&INetworkDataHub::ModifyStorageServer, request, module, code);
}

int CStorageServerPSIAComm::DeleteStorage(
    const std::string&, const std::string&, const std::string& serverID, int& module, int& code)
{
    PsiaID id;
    if (ParsePsiaID(id, serverID, module, code) != 0)
        return -1;
    const auto request = std::make_shared<CDeleteStorageServerInterrupted>(id.GetNumber());
    return HandOff(&INetworkDataHub::DeleteStorageServer, request, module, code);
}

int CStorageServerPSIAComm::GetStorages(const std::string&, const std::string&, XmlStorageList& servers, int&, int&)
{
    for (const auto& server : Servers().GetStorageServers()) {
        XmlStorage record;
        FillXmlStorage(record, *server);
        servers.Add(record);
    }
    return 0;
}

int CStorageServerPSIAComm::PutStorages(
    const std::string&, const std::string&, const XmlStorageList&, int& module, int& code)
{
    return RefuseUnsupported(module, code);
}

int CStorageServerPSIAComm::PostStorage(
    const std::string&, const std::string&, const XmlStorage& server, std::string& newID, int& module, int& code)
{
    const auto request = std::make_shared<CCreateStorageServerInterrupted>(server.Name, ParseXmlStorage(server));
    return HandOff(&INetworkDataHub::CreateStorageServer, request, newID, module, code);
}

int CStorageServerPSIAComm::DeleteStorages(const std::string&, const std::string&, int& module, int& code)
{
    return RefuseUnsupported(module, code);
}

} // namespace sentrel
