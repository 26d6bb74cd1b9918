/*
 * Keeps the rows of saved clips and snapshots and ties log rows to them. Methods for a single file
 * or camera hand their arguments to the session functions, while group queries first turn the
 * group into its cameras. Enter finds or makes the file's row and then inserts the log rows with
 * its id. It has to bear a second run with the same file, since the writer repeats a batch whose
 * commit failed, and a kill after the commit can leave the note behind.
 */
#include "logical/Local/LocalFile.h"

#include "logical/Entity/GroupManager.h"
#include "logical/Local/OperationLogSession.h"
#include "logical/Local/PictureFileSession.h"
#include "logical/Local/VideoFileSession.h"

#include <optional>

namespace sentrel {

// The cameras of a group, none when it doesn't exist.
static std::optional<std::vector<ID>> GetCameraIDs(int groupID)
{
    std::vector<Rivet::CScopedRefptr<CCamera>> cameras;
    // A missing group gives nullopt, an existing one without cameras an empty list. The group
    // queries rely on this difference.
    if (!Rivet::The<CGroupManager>().GetCameras(groupID, cameras))
        return std::nullopt;
    std::vector<ID> ids;
    for (const auto& camera : cameras)
        ids.push_back(camera->GetID());
    return ids;
}

// Looks for the clip under its present path, then under its former one, as it may have been
// entered before it was renamed. A known row is updated instead of replaced, so that log rows
// which already hold its id stay tied to it.
static int EnterClip(VideoFileStruct clip, const std::string& formerPath)
{
    VideoFileStruct known;
    if (!VideoFileSession::QueryByPath(known, clip.FilePath) && !VideoFileSession::QueryByPath(known, formerPath))
        return VideoFileSession::Insert(clip);
    clip.ID = known.ID;
    // The time in the known row wins over the one that comes with the clip.
    clip.OccurTime = known.OccurTime;
    VideoFileSession::Update(clip);
    return known.ID;
}

// Unlike a clip, a picture that is known by its path is not updated; just its id is returned.
static int EnterPicture(const VideoFileStruct& file)
{
    PictureFileStruct known;
    return PictureFileSession::QueryByPath(known, file.FilePath)
        ? known.ID
        : PictureFileSession::Insert({-1, file.CameraID, file.FileName, file.FilePath, file.OccurTime, file.FileSize});
}

void CLocalFile::Enter(const FileLogStruct& file)
{
    // Stays -1 when there is no path, and the log rows then refer to no file.
    int id = -1;
    if (!file.File.FilePath.empty())
        id = file.IsClip ? EnterClip(file.File, file.FormerPath) : EnterPicture(file.File);
    // Each row is a copy, since the id is set in it while the file itself is const and may be
    // entered again.
    for (OperationLogStruct row : file.Rows) {
        (file.IsClip ? row.VideoFileID : row.PictureFileID) = id;
        // The look-up needs the id set above to tell this file's rows from others. With -1 there
        // is nothing to tell them by, so the row is inserted without asking.
        if (id == -1 || !OperationLogSession::IsThere(row))
            OperationLogSession::Insert(row);
    }
}

int CLocalFile::AddVideoFile(int cameraID, const std::string& fileName, const std::string& filePath,
    const std::string& picturePath, std::int64_t occurTime, std::int64_t beginTime, std::int64_t endTime, int fileSize)
{
    // The leading -1 fills the place of the id, which is known only after the insert.
    return VideoFileSession::Insert(
        {-1, cameraID, fileName, filePath, picturePath, occurTime, beginTime, endTime, fileSize});
}

void CLocalFile::UpdateVideoFile(const std::string& fileName, const std::string& filePath,
    const std::string& picturePath, std::int64_t occurTime, std::int64_t beginTime, std::int64_t endTime, int fileSize,
    int id)
{
    VideoFileSession::Update({id, -1, fileName, filePath, picturePath, occurTime, beginTime, endTime, fileSize});
}

void CLocalFile::DeleteVideoFile(int id)
{
    VideoFileSession::Delete(id);
}

void CLocalFile::DeleteVideoFileByPath(const std::string& filePath)
{
    VideoFileSession::DeleteByPath(filePath);
}

bool CLocalFile::GetVideoFile(VideoFileStruct& file, int id)
{
    return VideoFileSession::QueryByID(file, id);
}

bool CLocalFile::GetVideoFileByPath(VideoFileStruct& file, const std::string& filePath)
{
    return VideoFileSession::QueryByPath(file, filePath);
}

bool CLocalFile::QueryVideoFiles(
    std::vector<VideoFileStruct>& files, int cameraID, std::int64_t begin, std::int64_t end)
{
    // The result replaces the caller's list. Finding nothing is a success too.
    files = VideoFileSession::QueryByCamerasAndTime({cameraID}, begin, end);
    return true;
}

bool CLocalFile::QueryGroupVideoFiles(
    std::vector<VideoFileStruct>& files, int groupID, std::int64_t begin, std::int64_t end)
{
    // Without cameras there is nothing to ask the database, and the answer is still true. False is
    // left for a group that doesn't exist.
    const auto cameras = GetCameraIDs(groupID);
    if (cameras && !cameras->empty())
        files = VideoFileSession::QueryByCamerasAndTime(*cameras, begin, end);
    return cameras.has_value();
}

int CLocalFile::AddPictureFile(
    int cameraID, const std::string& fileName, const std::string& filePath, std::int64_t occurTime, int fileSize)
{
    return PictureFileSession::Insert({-1, cameraID, fileName, filePath, occurTime, fileSize});
}

void CLocalFile::DeletePictureFile(int id)
{
    PictureFileSession::Delete(id);
}

bool CLocalFile::GetPictureFile(PictureFileStruct& file, int id)
{
    return PictureFileSession::QueryByID(file, id);
}

bool CLocalFile::GetPictureFileByPath(PictureFileStruct& file, const std::string& filePath)
{
    return PictureFileSession::QueryByPath(file, filePath);
}

bool CLocalFile::QueryPictureFiles(
    std::vector<PictureFileStruct>& files, int cameraID, std::int64_t begin, std::int64_t end)
{
    files = PictureFileSession::QueryByCamerasAndTime({cameraID}, begin, end);
    return true;
}

bool CLocalFile::QueryGroupPictureFiles(
    std::vector<PictureFileStruct>& files, int groupID, std::int64_t begin, std::int64_t end)
{
    // Same rule as for the clips of a group: false means no such group, not an empty result.
    const auto cameras = GetCameraIDs(groupID);
    if (cameras && !cameras->empty())
        files = PictureFileSession::QueryByCamerasAndTime(*cameras, begin, end);
    return cameras.has_value();
}

} // namespace sentrel
