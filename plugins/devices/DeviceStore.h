#pragma once

#include "api/ClientLinkageParam.h"
#include "api/DeviceStructs.h"
#include "platform/common/BaseDBConn.h"

namespace sentrel {

struct DeviceRow {
    sentrel::ID ID;
    sentrel::ID ParentID; // a subsystem's cascading server
    int Category = -1;
    int BoardNo = 0;
    std::string Name;
    LoginParamStruct LoginParam;
    std::string SerialNo;
    bool Guard = true;
    bool Present = true; // a subsystem: its server reported it at the last login
};

namespace ElementKind {
enum : int { Channel = 0, AlarmInput = 1, DecodeOutput = 2 };
}

struct ElementRow {
    sentrel::ID ID;
    sentrel::ID DeviceID;
    int Kind = ElementKind::Channel;
    int Type = 0;
    int No = -1;
    int Index = -1;
    std::string Name;
    bool Present = true; // the device reported it at the last login
    std::string StreamKey;
    sentrel::ID StorageServerID;
};

struct GuardRow {
    sentrel::ID DeviceID;
    bool Guard;
};

struct FormerLoginRow {
    sentrel::ID DeviceID;
    LoginParamStruct LoginParam; // without user and password
};

struct PresetRow {
    sentrel::ID ElementID;
    int No = 0;
    std::string Name;
};

struct LinkageRow {
    sentrel::ID DeviceID;
    sentrel::ID ElementID; // 0: the device itself
    int EventType = 0;
    ClientLinkageParam Param;
};

// The database of one device plug-in. Any thread; a change is whole or not there.
class CDeviceStore {
public:
    explicit CDeviceStore(const std::string& database)
        : m_database(database)
    {
    }

    // Each table with one query, in id order.
    std::vector<DeviceRow> ReadDevices();
    std::vector<ElementRow> ReadElements();
    std::vector<FormerLoginRow> ReadFormerLogins();
    std::vector<PresetRow> ReadPresets();
    std::vector<LinkageRow> ReadLinkages();
    bool TakeFailedQuery() { return m_database.TakeFailedQuery(); } // whether rows are missing in what was read

    ID InsertDevice(const DeviceRow& device); // the new device's id, -1 when nothing was written
    bool UpdateDevice(ID id, const std::string& name, const LoginParamStruct& login); // keeps where it was before
    bool UpdateName(ID id, const std::string& name);
    bool UpdateSerialNo(ID id, const std::string& serialNo);
    bool UpdateGuards(const std::vector<GuardRow>& devices);
    bool UpdatePresent(ID id, bool present);
    bool DeleteDevices(const std::vector<ID>& ids); // with their subsystems and all elements

    // Writes name and presence. Rows without an id are new and get one.
    bool SaveElements(std::vector<ElementRow>& elements);
    bool UpdateStreamKey(ID elementID, const std::string& key);
    bool UpdateStorageServer(const std::vector<ID>& elementIDs, ID serverID);
    bool SavePreset(const PresetRow& preset); // an empty name removes it
    bool SaveLinkages(const std::vector<LinkageRow>& linkages);

    void Close() { m_database.Close(); }

private:
    CBaseDBConn m_database;
};

} // namespace sentrel
