#include "platform/migrale/DBVersion.h"

#include "platform/migrale/Connection.h"

#include <QString>
#include <QStringList>

#include <stdexcept>

namespace Migrale {

CFileVersion::CFileVersion(const std::string& text)
{
    const QStringList parts = QString::fromStdString(text).split(u'.');
    for (qsizetype i = 0; i < parts.size() && i < qsizetype(m_parts.size()); ++i)
        m_parts[std::size_t(i)] = parts[i].trimmed().toUShort();
}

CFileVersion CFileVersionReader::GetVersion(const std::string& file)
{
    try {
        // Not read-only: what a power cut left half written is undone by the first reader, who must be able to write.
        const Connection connection = Open(file, SQLITE_OPEN_READWRITE);
        const std::vector<Row> rows = Query(connection.get(), "SELECT * FROM Version LIMIT 1");
        return rows.empty() ? CFileVersion() : CFileVersion(rows[0][0]);
    } catch (const std::runtime_error&) {
        return CFileVersion();
    }
}

} // namespace Migrale
