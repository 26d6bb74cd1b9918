#pragma once

#include "platform/linvara/Interfaces.h"

namespace sentrel {

// Accounts and their rights for the synchronisation server, which checks who asks and keeps the passwords back.
class CSecurityPSIAComm final : public linvara::security::SecurityInter {
public:
    int Authenticate(const std::string& user, const std::string& password, linvara::security::XmlAuthentication& result,
        int& module, int& code) override;
    int GetUsers(const std::string& user, const std::string& password, linvara::security::XmlUserList& users,
        int& module, int& code) override;
    int PutUsers(const std::string& user, const std::string& password, const linvara::security::XmlUserList& users,
        int& module, int& code) override;
    int PostUser(const std::string& user, const std::string& password, const linvara::security::XmlUser& account,
        std::string& newID, int& module, int& code) override;
    int DeleteUsers(const std::string& user, const std::string& password, int& module, int& code) override;
    int GetUser(const std::string& user, const std::string& password, const std::string& userID,
        linvara::security::XmlUser& account, int& module, int& code) override;
    int PutUser(const std::string& user, const std::string& password, const std::string& userID,
        const linvara::security::XmlUser& account, int& module, int& code) override;
    int DeleteUser(const std::string& user, const std::string& password, const std::string& userID, int& module,
        int& code) override;
};

} // namespace sentrel
