#include "devices/DeviceStore.h"

#include "platform/common/EncodedText.h"

namespace sentrel {

std::vector<DeviceRow> CDeviceStore::ReadDevices()
{
    std::vector<DeviceRow> devices;
    Sqlite3DO::CSQLite3Recordset rows;
    m_database.Execute("SELECT * FROM Device ORDER BY ID", rows);
    for (; !rows.IsEOF(); rows.MoveNext()) {
        DeviceRow device;
        device.ID = rows.GetInt(0);
        if (const int parent = rows.GetInt(1))
            device.ParentID = parent;
        device.Category = rows.GetInt(2);
        device.BoardNo = rows.GetInt(3);
        device.Name = rows.GetString(4);
        device.LoginParam = {rows.GetInt(5), rows.GetString(6), static_cast<std::uint16_t>(rows.GetInt(7)),
            DecodeText(rows.GetString(8), "Device.UserName"), DecodeText(rows.GetString(9), "Device.UserPwd"),
            rows.GetString(10)};
        device.SerialNo = rows.GetString(11);
        device.Guard = rows.GetInt(12) != 0;
        device.Present = rows.GetInt(13) != 0;
        devices.push_back(std::move(device));
    }
    return devices;
}

std::vector<ElementRow> CDeviceStore::ReadElements()
{
    std::vector<ElementRow> elements;
    Sqlite3DO::CSQLite3Recordset rows;
    m_database.Execute("SELECT * FROM Element ORDER BY ID", rows);
    for (; !rows.IsEOF(); rows.MoveNext()) {
        elements.push_back({rows.GetInt(0), rows.GetInt(1), rows.GetInt(2), rows.GetInt(3), rows.GetInt(4),
            rows.GetInt(5), rows.GetString(6), rows.GetInt(7) != 0, DecodeText(rows.GetString(8), "Element.StreamKey"),
            rows.GetInt(9)});
    }
    return elements;
}

std::vector<FormerLoginRow> CDeviceStore::ReadFormerLogins()
{
    std::vector<FormerLoginRow> logins;
    Sqlite3DO::CSQLite3Recordset rows;
    m_database.Execute("SELECT * FROM FormerLogin", rows);
    for (; !rows.IsEOF(); rows.MoveNext()) {
        logins.push_back({rows.GetInt(0),
            {.LoginMode = rows.GetInt(1),
                .LoginAddress = rows.GetString(2),
                .LoginPort = static_cast<std::uint16_t>(rows.GetInt(3)),
                .LoginServerID = rows.GetString(4)}});
    }
    return logins;
}

std::vector<PresetRow> CDeviceStore::ReadPresets()
{
    std::vector<PresetRow> presets;
    Sqlite3DO::CSQLite3Recordset rows;
    m_database.Execute("SELECT * FROM PresetName", rows);
    for (; !rows.IsEOF(); rows.MoveNext())
        presets.push_back({rows.GetInt(0), rows.GetInt(1), rows.GetString(2)});
    return presets;
}

std::vector<LinkageRow> CDeviceStore::ReadLinkages()
{
    std::vector<LinkageRow> linkages;
    Sqlite3DO::CSQLite3Recordset rows;
    m_database.Execute("SELECT * FROM Linkage", rows);
    for (; !rows.IsEOF(); rows.MoveNext()) {
        const auto flag = [&](int column) { return rows.GetInt(column) != 0; };
        linkages.push_back({rows.GetInt(0), rows.GetInt(1), rows.GetInt(2),
            ClientLinkageParam(flag(3), flag(4), flag(5), flag(6), flag(7), rows.GetInt(8))});
    }
    return linkages;
}

ID CDeviceStore::InsertDevice(const DeviceRow& device)
{
    using Sqlite3DO::Value;
    const LoginParamStruct& login = device.LoginParam;
    m_database.BeginTransaction();
    m_database.Execute(
        "INSERT INTO Device (ParentID, Category, BoardNo, DeviceName, LoginMode, LoginAddress, LoginPort, "
        "UserName, UserPwd, LoginServerID) VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
        {device.ParentID == -1 ? Value() : Value(int(device.ParentID)), device.Category, device.BoardNo, device.Name,
            login.LoginMode, login.LoginAddress, int(login.LoginPort), EncodeText(login.UserName),
            EncodeText(login.UserPwd), login.LoginServerID});
    const ID id = m_database.GetLastInsertID();
    return m_database.Commit() ? id : ID();
}

bool CDeviceStore::UpdateDevice(ID id, const std::string& name, const LoginParamStruct& login)
{
    m_database.BeginTransaction();
    m_database.Execute("INSERT OR IGNORE INTO FormerLogin SELECT ID, LoginMode, LoginAddress, LoginPort, LoginServerID "
                       "FROM Device WHERE ID = ?",
        {int(id)});
    m_database.Execute("UPDATE Device SET DeviceName = ?, LoginMode = ?, LoginAddress = ?, LoginPort = ?, "
                       "UserName = ?, UserPwd = ?, LoginServerID = ? WHERE ID = ?",
        {name, login.LoginMode, login.LoginAddress, int(login.LoginPort), EncodeText(login.UserName),
            EncodeText(login.UserPwd), login.LoginServerID, int(id)});
    return m_database.Commit();
}

bool CDeviceStore::UpdateName(ID id, const std::string& name)
{
    return m_database.Execute("UPDATE Device SET DeviceName = ? WHERE ID = ?", {name, int(id)});
}

bool CDeviceStore::UpdateSerialNo(ID id, const std::string& serialNo)
{
    return m_database.Execute("UPDATE Device SET SerialNo = ? WHERE ID = ?", {serialNo, int(id)});
}

bool CDeviceStore::UpdateGuards(const std::vector<GuardRow>& devices)
{
    m_database.BeginTransaction();
    for (const auto& [id, guard] : devices)
        m_database.Execute("UPDATE Device SET Guard = ? WHERE ID = ?", {int(guard), int(id)});
    return m_database.Commit();
}

bool CDeviceStore::UpdatePresent(ID id, bool present)
{
    return m_database.Execute("UPDATE Device SET Present = ? WHERE ID = ?", {int(present), int(id)});
}

bool CDeviceStore::DeleteDevices(const std::vector<ID>& ids)
{
    m_database.BeginTransaction();
    for (const ID id : ids)
        m_database.Execute("DELETE FROM Device WHERE ID = ?", {int(id)});
    return m_database.Commit();
}

bool CDeviceStore::SaveElements(std::vector<ElementRow>& elements)
{
    std::vector<ID> ids;
    m_database.BeginTransaction();
    for (const ElementRow& element : elements) {
        if (element.ID == -1) {
            m_database.Execute("INSERT INTO Element (DeviceID, ElementKind, ElementType, ElementNo, ElementIndex, "
                               "ElementName) VALUES (?, ?, ?, ?, ?, ?)",
                {int(element.DeviceID), element.Kind, element.Type, element.No, element.Index, element.Name});
            ids.push_back(m_database.GetLastInsertID());
        } else {
            m_database.Execute("UPDATE Element SET ElementName = ?, Present = ? WHERE ID = ?",
                {element.Name, int(element.Present), int(element.ID)});
            ids.push_back(element.ID);
        }
    }
    if (!m_database.Commit())
        return false;
    for (std::size_t i = 0; i < ids.size(); ++i)
        elements[i].ID = ids[i];
    return true;
}

bool CDeviceStore::UpdateStreamKey(ID elementID, const std::string& key)
{
    return m_database.Execute("UPDATE Element SET StreamKey = ? WHERE ID = ?", {EncodeText(key), int(elementID)});
}

bool CDeviceStore::UpdateStorageServer(const std::vector<ID>& elementIDs, ID serverID)
{
    m_database.BeginTransaction();
    for (const ID id : elementIDs)
        m_database.Execute("UPDATE Element SET StorageServerID = ? WHERE ID = ?", {int(serverID), int(id)});
    return m_database.Commit();
}

bool CDeviceStore::SavePreset(const PresetRow& preset)
{
    if (preset.Name.empty())
        return m_database.Execute(
            "DELETE FROM PresetName WHERE ElementID = ? AND PresetNo = ?", {int(preset.ElementID), preset.No});
    return m_database.Execute(
        "INSERT OR REPLACE INTO PresetName VALUES (?, ?, ?)", {int(preset.ElementID), preset.No, preset.Name});
}

bool CDeviceStore::SaveLinkages(const std::vector<LinkageRow>& linkages)
{
    m_database.BeginTransaction();
    for (const LinkageRow& linkage : linkages) {
        const ClientLinkageParam& param = linkage.Param;
        m_database.Execute("INSERT OR REPLACE INTO Linkage VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)",
            {int(linkage.DeviceID), int(linkage.ElementID), linkage.EventType, int(param.bAudioWarning),
                int(param.bEmailLinkage), int(param.bEMapAlarm), int(param.bAlarmAutoPreview), int(param.bExtraAction),
                param.nLinkCameraID});
    }
    return m_database.Commit();
}

} // namespace sentrel
