#pragma once

#include "api/ClientLinkageParam.h"
#include "api/DeviceStructs.h"

#include <string>
#include <vector>

// The tables StorageServer, StorageServerGuard and StorageServerEvent.
namespace sentrel::StorageServerSession {

constexpr int EventCount = ClientEvent::LastDeviceEvent - ClientEvent::FirstDeviceEvent + 1;

struct Linkage {
    bool AudioWarning = false;
    bool EmailLinkage = false;
};

struct Row {
    sentrel::ID ID;
    std::string Name;
    LoginParamStruct LoginParam;
    std::string SerialNo;
    bool Guard = true;
    Linkage Events[EventCount];
};

std::vector<Row> Query(); // id order
ID Insert(const std::string& name, const LoginParamStruct& login); // the new server's id, -1 when nothing was written
bool Delete(ID id);
bool Update(ID id, const std::string& name, const LoginParamStruct& login);
bool UpdateSerialNo(ID id, const std::string& serialNo);
bool UpdateGuard(ID id, bool guard);
bool UpdateEvent(ID id, int eventType, const Linkage& linkage);

} // namespace sentrel::StorageServerSession
