#include "logical/ServerSync/StreamMediaServerPSIAComm.h"

#include "api/ErrorCode.h"
#include "logical/Entity/SMSManager.h"
#include "logical/ServerSync/HandOff.h"

using linvara::PsiaID;
using namespace linvara::devices::streammedia;

namespace sentrel {

static const CSMSManager& Servers()
{
    return Rivet::The<CSMSManager>();
}

static void FillXmlStreamMedia(XmlStreamMedia& record, const CStreamMediaServer& server)
{
    record.ID = ToPsiaText(server.GetID());
    record.Name = server.GetName();
    record.Address = server.GetAddress();
    record.Port = server.GetPort();
}

int CStreamMediaServerPSIAComm::GetStreamMedia(
    const std::string&, const std::string&, const std::string& serverID, XmlStreamMedia& server, int& module, int& code)
{
    PsiaID id;
    if (ParsePsiaID(id, serverID, module, code) != 0)
        return -1;
    const auto found = Servers().FindStreamMediaServer(id.GetNumber());
    if (!found)
        return Fail(module, code, ErrorModule::Client, ErrorNo::NoSuchServer);
    FillXmlStreamMedia(server, *found);
    return 0;
}

int CStreamMediaServerPSIAComm::PutStreamMedia(const std::string&, const std::string&, const std::string& serverID,
    const XmlStreamMedia& server, int& module, int& code)
{
    PsiaID id;
    if (ParsePsiaID(id, serverID, module, code) != 0)
        return -1;
    const auto request = std::make_shared<CModifySMSInterrupted>(
        id.GetNumber(), server.Name, server.Address, static_cast<std::uint16_t>(server.Port));
    return HandOff(&INetworkDataHub::ModifySMS, request, module, code);
}

int CStreamMediaServerPSIAComm::DeleteStreamMedia(
    const std::string&, const std::string&, const std::string& serverID, int& module, int& code)
{
    PsiaID id;
    if (ParsePsiaID(id, serverID, module, code) != 0)
        return -1;
    const auto request = std::make_shared<CDeleteSMSInterrupted>(id.GetNumber());
    return HandOff(&INetworkDataHub::DeleteSMS, request, module, code);
}

int CStreamMediaServerPSIAComm::GetStreamMedias(
    const std::string&, const std::string&, XmlStreamMediaList& servers, int&, int&)
{
    for (const auto& server : Servers().GetStreamMediaServers()) {
        XmlStreamMedia record;
        FillXmlStreamMedia(record, *server);
        servers.Add(record);
    }
    return 0;
}

int CStreamMediaServerPSIAComm::PutStreamMedias(
    const std::string&, const std::string&, const XmlStreamMediaList&, int& module, int& code)
{
    return RefuseUnsupported(module, code);
}

int CStreamMediaServerPSIAComm::PostStreamMedia(
    const std::string&, const std::string&, const XmlStreamMedia& server, std::string& newID, int& module, int& code)
{
    const auto request =
        std::make_shared<CCreateSMSInterrupted>(server.Name, server.Address, static_cast<std::uint16_t>(server.Port));
    return HandOff(&INetworkDataHub::CreateSMS, request, newID, module, code);
}

int CStreamMediaServerPSIAComm::DeleteStreamMedias(const std::string&, const std::string&, int& module, int& code)
{
    return RefuseUnsupported(module, code);
}

} // namespace sentrel
