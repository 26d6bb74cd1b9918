/*
 * Checks a device plug-in's database before use, imports older data into it, and keeps its numbers
 * clear of those that other databases still name. Check runs both steps in order and logs what
 * went wrong; the import functions report failure by their result and an error text.
 */
#include "devices/DeviceDatabase.h"

#include "platform/migrale/Conversions.h"
#include "platform/migrale/NumberCounter.h"
#include "platform/modexa/UnreadWarnings.h"
#include "platform/rivet/Log.h"
#include "platform/toolkit/Paths.h"

namespace sentrel {

// The numbers are looked at only once the database itself has passed its check, as
// KeepNumbersUnique works on its tables.
bool CDeviceDatabase::Check(QString& error)
{
    if (CheckSingleDBExisted(error, QString::fromStdString(m_name)) && KeepNumbersUnique(error))
        return true;
    RIVET_LOG(Error, "[Devices]", "%s: %s", m_name.c_str(), qPrintable(error));
    return false;
}

bool CDeviceDatabase::ImportDatabase(const QString& path)
{
    QString error;
    if (Modexa::CDBImportImplHelper().ImportSingleDB2x(error, path, QString::fromStdString(m_name)))
        return true;
    RIVET_LOG(Error, "[Devices]", "%s: %s", m_name.c_str(), qPrintable(error));
    return false;
}

bool CDeviceDatabase::ImportData(QString& error, const std::string& source, const std::string& target)
{
    Migrale::CDBUpdate update;
    if (!update.ImportData(source, target)) {
        error = QString::fromStdString(update.GetLastErrorMsg());
        return false;
    }
    // Rows that could not be taken over do not fail the import by themselves. They are put into
    // words as a warning, and the result then depends on whether that could be added.
    const QString leftOut = Migrale::UnderHeadline(Migrale::Describe(update.GetLeftOutRows()));
    return leftOut.isEmpty() || Modexa::UnreadWarnings::Add(leftOut);
}

// Groups and rights name devices and their channels by number alone. When this database has begun anew, an old camera
// shows nothing rather than the picture of whatever was added first. The other way round it names cameras and storage
// servers.
bool CDeviceDatabase::KeepNumbersUnique(QString& error) const
{
    const auto path = [](const std::string& name) {
        return SentrelGUIToolkit::GetTargetPathFile(QString::fromStdString(name)).toStdString();
    };
    const std::string own = path(m_name);
    const std::string entity = path("Entity");
    const std::string ofPlugin = " WHERE PID = '" + m_pluginID + '\'';
    const std::string rights = "SELECT IParam FROM UserPermission WHERE UserID IN (SELECT ID FROM User)"
                               " AND PermissionType IN (100, 101) AND SParam = '"
        + m_pluginID + '\''; // by its key: accounts may hold 600,000 rights
    // A table that gives out numbers, with the queries that find where its numbers are used in
    // other databases.
    struct Counter {
        std::string Database;
        std::string Table;
        std::vector<Migrale::NumberUse> Uses;
    };
    // Channels, alarm inputs and decode outputs share the Element table, so all three uses count
    // against it.
    const std::vector<Counter> counters{
        {own, "Element",
            {{entity, "SELECT ChannelID FROM Camera" + ofPlugin},
                {entity, "SELECT AlarmInputID FROM AlarmInputNode" + ofPlugin},
                {entity, "SELECT DecodeOutputID FROM DecodeOutputNode" + ofPlugin}}},
        {own, "Device", {{path("System"), rights}}},
        {entity, "Camera", {{own, "SELECT LinkCameraID FROM Linkage"}}},
        {entity, "StorageServer", {{own, "SELECT StorageServerID FROM Element"}}},
    };
    std::string reason;
    // Stops at the first table that fails, so the reason is that table's; those before it have
    // been dealt with already.
    const bool isDone = std::all_of(counters.begin(), counters.end(), [&reason](const Counter& counter) {
        return Migrale::CountAboveUses(counter.Database, counter.Table, counter.Uses, reason);
    });
    if (!isDone)
        error = QString::fromStdString(reason);
    return isDone;
}

} // namespace sentrel
