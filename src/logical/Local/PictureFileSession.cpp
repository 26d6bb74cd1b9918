/*
 * Keeps the records of picture files in the table PictureFile. The queries all turn rows into
 * structs through ReadRow, and the two lookups of a single file share QueryOne and differ only in
 * the condition they give it.
 */
#include "logical/Local/PictureFileSession.h"

#include "logical/Local/LocalDatabase.h"
#include "platform/rivet/TimeUtil.h"

namespace sentrel::PictureFileSession {

static PictureFileStruct ReadRow(const Sqlite3DO::CSQLite3Recordset& row)
{
    // The position of each column is fixed here because QueryOne selects with "*": a column put in
    // before the last one would shift the fields.
    return {.ID = row.GetInt(0),
        .CameraID = row.GetInt(1),
        .FileName = row.GetString(2),
        .FilePath = row.GetString(3),
        .OccurTime = row.GetDateTime(4),
        .FileSize = row.GetInt(5)};
}

static bool QueryOne(PictureFileStruct& file, const std::string& condition, const Sqlite3DO::Value& value)
{
    Sqlite3DO::CSQLite3Recordset row;
    // The condition becomes part of the SQL text, so it has to be a literal with one placeholder;
    // what the caller supplies goes in as the bound value.
    LocalDatabase().Execute("SELECT * FROM PictureFile WHERE " + condition, row, {value});
    // Without a match the caller's struct stays as it was. With several, the first row that comes
    // is taken.
    if (row.IsEOF())
        return false;
    file = ReadRow(row);
    return true;
}

bool QueryByID(PictureFileStruct& file, int id)
{
    return QueryOne(file, "ID = ?", id);
}

bool QueryByPath(PictureFileStruct& file, const std::string& path)
{
    return QueryOne(file, "FilePath = ?", path);
}

std::vector<PictureFileStruct> QueryByCamerasAndTime(
    const std::vector<ID>& cameraIDs, std::int64_t begin, std::int64_t end)
{
    std::vector<PictureFileStruct> files;
    for (auto row = QueryLocalTable("PictureFile", "CameraID", cameraIDs, begin, end); !row.IsEOF(); row.MoveNext())
        files.push_back(ReadRow(row));
    return files;
}

int Insert(const PictureFileStruct& file)
{
    return InsertIntoLocalTable(
        "INSERT INTO PictureFile (CameraID, FileName, FilePath, OccurTime, FileSize) VALUES (?, ?, ?, ?, ?)",
        {file.CameraID, file.FileName, file.FilePath, Rivet::TimeUtil::TimeT2StrDatetime(file.OccurTime),
            file.FileSize});
}

void Delete(int id)
{
    LocalDatabase().Execute("DELETE FROM PictureFile WHERE ID = ?", {id});
}

} // namespace sentrel::PictureFileSession
