/*
 * Compares the present accounts or cameras with those of a waiting import and tells which number
 * one of them will have. The constructor runs the same reader twice, on the databases in use and
 * on the prepared ones, and keeps both results as maps by number. The queries work on these maps
 * alone, so they show the state at construction. A camera is matched by the channel of its device
 * first and by its name second; accounts have no channel and go by name.
 */
#include "controller/DBOperation/ImportedOwners.h"

#include "platform/common/Sqlite3DO.h"
#include "platform/migrale/StoredText.h"
#include "platform/modexa/PreparedFiles.h"
#include "platform/rivet/Log.h"
#include "platform/toolkit/Paths.h"

#include <QFile>

#include <algorithm>

using Modexa::PreparedFiles::PathOf;
using SentrelGUIToolkit::GetTargetPathFile;

namespace sentrel {

// What cannot be read is unknown: the import may be there to replace a damaged database. One that is only held throws.
static Sqlite3DO::CSQLite3Recordset Read(const QString& database, const std::string& sql)
{
    Sqlite3DO::CSQLite3Recordset rows;
    try {
        if (QFile::exists(database))
            Sqlite3DO::CDatabase(database.toStdString()).Execute(sql, {}, &rows);
    } catch (const Sqlite3DO::CSQlite3Error& error) {
        RIVET_LOG(Error, "[Database]", "%s: %s", qUtf8Printable(database), error.what());
        // An empty answer would look as if the accounts or cameras were gone, though the file is
        // only in use, so the caller has to hear of it.
        if (error.IsHeld())
            throw;
    }
    return rows;
}

CImportedOwners::CImportedOwners(Owners (*read)(Place))
    : m_present(read(&GetTargetPathFile))
    , m_imported(read(&PathOf))
{
    for (const auto& [number, owner] : m_present)
        m_presentChannels.insert(owner.Channel);
    // An empty channel stands for an unknown one. Left in the set, it would make Find turn down
    // namesakes whose channel is unknown, and so every account.
    m_presentChannels.erase(std::string());
}

CImportedOwners::Owners CImportedOwners::ReadAccounts(Place place)
{
    Owners accounts;
    for (auto row = Read(place("System"), "SELECT ID, Name FROM User"); !row.IsEOF(); row.MoveNext())
        accounts[row.GetInt(0)] = {Migrale::DecodeToUtf8(row.GetString(1)), {}};
    return accounts;
}

// Serial numbers tell a camera that was renamed meanwhile. The numbers of channels mean nothing at another site.
CImportedOwners::Owners CImportedOwners::ReadCameras(Place place)
{
    // The plugin is part of the key, since the element numbers of two databases may coincide.
    // Serial number AB12, board 0, type 1 and element 4 give the channel "AB12 0 1 4".
    std::map<std::pair<std::string, int>, std::string> channels;
    for (const auto& [plugin, database] : {std::pair("Fennick", "EncodeDevice"), {"Hollin", "CascadingServer"}}) {
        // Asks for the waiting database even while the present ones are read: if the import does
        // not bring these devices, both sides go without their channels, and names decide.
        if (!QFile::exists(PathOf(database)))
            continue;
        auto row = Read(place(database),
            "SELECT e.ID, SerialNo || ' ' || BoardNo || ' ' || ElementType || ' ' || ElementNo"
            " FROM Element e JOIN Device d ON d.ID = DeviceID WHERE SerialNo <> ''");
        for (; !row.IsEOF(); row.MoveNext())
            channels[{plugin, row.GetInt(0)}] = row.GetString(1);
    }
    Owners cameras;
    auto row = Read(place("Entity"), "SELECT ID, CameraName, PID, ChannelID FROM Camera");
    for (; !row.IsEOF(); row.MoveNext())
        cameras[row.GetInt(0)] = {Migrale::ToUtf8(row.GetString(1)), channels[{row.GetString(2), row.GetInt(3)}]};
    return cameras;
}

bool CImportedOwners::BringsBack(int number, const IsNamed& isNamed) const
{
    const auto imported = m_imported.find(number);
    if (imported == m_imported.end() || !isNamed(imported->second.Name))
        return false;
    const auto present = m_present.find(number);
    if (present == m_present.end())
        return true;
    const auto& [name, channel] = present->second;
    // Two known channels decide alone, so a renamed camera on the same channel is not another one.
    // If either is unknown, the names are compared.
    const bool areChannelsKnown = !channel.empty() && !imported->second.Channel.empty();
    return areChannelsKnown ? channel != imported->second.Channel : name != imported->second.Name;
}

std::optional<int> CImportedOwners::Find(int number, const IsNamed& isNamed) const
{
    const auto present = m_present.find(number);
    if (present == m_present.end())
        return BringsBack(number, isNamed) ? std::optional(number) : std::nullopt;
    const Owner& owner = present->second;
    const auto isSameChannel = [&](int, const Owner& it) { return !it.Channel.empty() && it.Channel == owner.Channel; };
    if (const std::optional<int> found = FindWhere(number, isSameChannel))
        return found;
    // Of several with this name, like the "Camera 01" of many recorders, only the one with this number.
    const auto isNamesake = [&owner](const auto& other) { return other.second.Name == owner.Name; };
    // A name that occurs once on each side is enough, whatever the number. A candidate on the
    // channel of a present camera is still turned down, since it belongs to that one.
    const bool isOnlyOne =
        std::ranges::count_if(m_present, isNamesake) == 1 && std::ranges::count_if(m_imported, isNamesake) == 1;
    return FindWhere(number, [&](int other, const Owner& it) {
        return it.Name == owner.Name && (isOnlyOne || other == number) && !m_presentChannels.contains(it.Channel);
    });
}

std::optional<int> CImportedOwners::FindReturning(const std::string& name) const
{
    if (std::ranges::any_of(m_present, [&name](const auto& owner) { return owner.second.Name == name; }))
        return std::nullopt;
    // With -1 no number is preferred, so the lowest one with this name is found.
    return FindWhere(-1, [&name](int, const Owner& it) { return it.Name == name; });
}

// Of several, like a camera in two groups, the one with this number.
template <class Fits> std::optional<int> CImportedOwners::FindWhere(int number, const Fits& fits) const
{
    // With matches 3, 7 and 9 and the number 7, this holds 3, then 7, and 9 no longer replaces it.
    // Without a 7 it stays 3, since the map runs upwards.
    std::optional<int> found;
    for (const auto& [other, owner] : m_imported) {
        if (fits(other, owner) && (!found || other == number))
            found = other;
    }
    return found;
}

} // namespace sentrel
