#pragma once

#include "platform/linvara/Interfaces.h"

namespace sentrel {

// Stream-media servers for the synchronisation server.
class CStreamMediaServerPSIAComm final : public linvara::devices::streammedia::StreamMediaInter {
public:
    int GetStreamMedia(const std::string& user, const std::string& password, const std::string& serverID,
        linvara::devices::streammedia::XmlStreamMedia& server, int& module, int& code) override;
    int PutStreamMedia(const std::string& user, const std::string& password, const std::string& serverID,
        const linvara::devices::streammedia::XmlStreamMedia& server, int& module, int& code) override;
    int DeleteStreamMedia(const std::string& user, const std::string& password, const std::string& serverID,
        int& module, int& code) override;
    int GetStreamMedias(const std::string& user, const std::string& password,
        linvara::devices::streammedia::XmlStreamMediaList& servers, int& module, int& code) override;
    int PutStreamMedias(const std::string& user, const std::string& password,
        const linvara::devices::streammedia::XmlStreamMediaList& servers, int& module, int& code) override;
    int PostStreamMedia(const std::string& user, const std::string& password,
        const linvara::devices::streammedia::XmlStreamMedia& server, std::string& newID, int& module,
        int& code) override;
    int DeleteStreamMedias(const std::string& user, const std::string& password, int& module, int& code) override;
};

} // namespace sentrel
