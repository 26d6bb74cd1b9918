#pragma once

#include "platform/linvara/Interfaces.h"

namespace sentrel {

// Storage servers for the synchronisation server, which keeps the passwords back.
class CStorageServerPSIAComm final : public linvara::devices::storage::StorageInter {
public:
    int GetStorage(const std::string& user, const std::string& password, const std::string& serverID,
        linvara::devices::storage::XmlStorage& server, int& module, int& code) override;
    int PutStorage(const std::string& user, const std::string& password, const std::string& serverID,
        const linvara::devices::storage::XmlStorage& server, int& module, int& code) override;
    int DeleteStorage(const std::string& user, const std::string& password, const std::string& serverID, int& module,
        int& code) override;
    int GetStorages(const std::string& user, const std::string& password,
        linvara::devices::storage::XmlStorageList& servers, int& module, int& code) override;
    int PutStorages(const std::string& user, const std::string& password,
        const linvara::devices::storage::XmlStorageList& servers, int& module, int& code) override;
    int PostStorage(const std::string& user, const std::string& password,
        const linvara::devices::storage::XmlStorage& server, std::string& newID, int& module, int& code) override;
    int DeleteStorages(const std::string& user, const std::string& password, int& module, int& code) override;
};

} // namespace sentrel
