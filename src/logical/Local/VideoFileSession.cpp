/*
 * Keeps the records of video files in the table VideoFile, from the first insert through later
 * updates to deletion. All queries build their structs with ReadRow, and the lookups of a single
 * file go through QueryOne. A recording whose end is not known yet is recognised by an EndTime
 * earlier than its BeginTime, which is what QueryWithoutEnd searches for.
 */
#include "logical/Local/VideoFileSession.h"

#include "logical/Local/LocalDatabase.h"
#include "platform/rivet/Text.h"
#include "platform/rivet/TimeUtil.h"

namespace sentrel::VideoFileSession {

using Rivet::StringUtil::Left;
using Rivet::TimeUtil::TimeT2StrDatetime;

static VideoFileStruct ReadRow(const Sqlite3DO::CSQLite3Recordset& row)
{
    // The rows come from "SELECT *" here, so these positions must follow the column order of the
    // table.
    return {.ID = row.GetInt(0),
        .CameraID = row.GetInt(1),
        .FileName = row.GetString(2),
        .FilePath = row.GetString(3),
        .PicturePath = row.GetString(4),
        .OccurTime = row.GetDateTime(5),
        .BeginTime = row.GetDateTime(6),
        .EndTime = row.GetDateTime(7),
        .FileSize = row.GetInt(8)};
}

static bool QueryOne(VideoFileStruct& file, const std::string& condition, const Sqlite3DO::Value& value)
{
    Sqlite3DO::CSQLite3Recordset row;
    // Only the value is bound. The condition is joined to the statement as it stands and must
    // therefore be a literal from this file.
    LocalDatabase().Execute("SELECT * FROM VideoFile WHERE " + condition, row, {value});
    if (row.IsEOF())
        return false;
    // Reached only with a row, so a failed lookup leaves the caller's struct unchanged.
    file = ReadRow(row);
    return true;
}

bool QueryByID(VideoFileStruct& file, int id)
{
    return QueryOne(file, "ID = ?", id);
}

bool QueryByPath(VideoFileStruct& file, const std::string& path)
{
    return QueryOne(file, "FilePath = ?", path);
}

std::vector<VideoFileStruct> QueryByCamerasAndTime(
    const std::vector<ID>& cameraIDs, std::int64_t begin, std::int64_t end)
{
    std::vector<VideoFileStruct> files;
    for (auto row = QueryLocalTable("VideoFile", "CameraID", cameraIDs, begin, end); !row.IsEOF(); row.MoveNext())
        files.push_back(ReadRow(row));
    return files;
}

std::vector<VideoFileStruct> QueryWithoutEnd(std::int64_t before)
{
    Sqlite3DO::CSQLite3Recordset row;
    // Equal times count as ended, since the comparison is strict. The limit is tested against
    // OccurTime and formatted like the stored times, so a row of exactly that second is left out.
    LocalDatabase().Execute(
        "SELECT * FROM VideoFile WHERE EndTime < BeginTime AND OccurTime < ?", row, {TimeT2StrDatetime(before)});
    std::vector<VideoFileStruct> files;
    for (; !row.IsEOF(); row.MoveNext())
        files.push_back(ReadRow(row));
    return files;
}

int Insert(const VideoFileStruct& file)
{
    // Only the file name is cut to 64; the paths are stored whole, because QueryByPath and
    // DeleteByPath compare the full text.
    return InsertIntoLocalTable("INSERT INTO VideoFile (CameraID, FileName, FilePath, PicturePath, OccurTime,"
                                " BeginTime, EndTime, FileSize) VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
        {file.CameraID, Left(file.FileName, 64), file.FilePath, file.PicturePath, TimeT2StrDatetime(file.OccurTime),
            TimeT2StrDatetime(file.BeginTime), TimeT2StrDatetime(file.EndTime), file.FileSize});
}

void Update(const VideoFileStruct& file)
{
    // The ID comes last because it fills the placeholder of the WHERE clause. An ID without a row
    // changes nothing, and the caller is not told.
    LocalDatabase().Execute("UPDATE VideoFile SET FileName = ?, FilePath = ?, PicturePath = ?, OccurTime = ?,"
                            " BeginTime = ?, EndTime = ?, FileSize = ? WHERE ID = ?",
        {Left(file.FileName, 64), file.FilePath, file.PicturePath, TimeT2StrDatetime(file.OccurTime),
            TimeT2StrDatetime(file.BeginTime), TimeT2StrDatetime(file.EndTime), file.FileSize, file.ID});
}

void Delete(int id)
{
    LocalDatabase().Execute("DELETE FROM VideoFile WHERE ID = ?", {id});
}

void DeleteByPath(const std::string& path)
{
    // Removes every row with this path, whereas QueryByPath gives only one of them.
    LocalDatabase().Execute("DELETE FROM VideoFile WHERE FilePath = ?", {path});
}

} // namespace sentrel::VideoFileSession
