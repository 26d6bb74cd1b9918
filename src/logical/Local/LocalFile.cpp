#include "logical/Local/LocalFile.h"

#include "logical/Entity/GroupManager.h"
#include "logical/Local/PictureFileSession.h"
#include "logical/Local/VideoFileSession.h"

#include <optional>

namespace sentrel {

// The cameras of a group, none when it doesn't exist.
static std::optional<std::vector<ID>> GetCameraIDs(int groupID)
{
    std::vector<Rivet::CScopedRefptr<CCamera>> cameras;
    if (!Rivet::The<CGroupManager>().GetCameras(groupID, cameras))
        return std::nullopt;
    std::vector<ID> ids;
    for (const auto& camera : cameras)
        ids.push_back(camera->GetID());
    return ids;
}

int CLocalFile::AddVideoFile(int cameraID, const std::string& fileName, const std::string& filePath,
    const std::string& picturePath, std::int64_t occurTime, std::int64_t beginTime, std::int64_t endTime, int fileSize)
{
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
    files = VideoFileSession::QueryByCamerasAndTime({cameraID}, begin, end);
    return true;
}

bool CLocalFile::QueryGroupVideoFiles(
    std::vector<VideoFileStruct>& files, int groupID, std::int64_t begin, std::int64_t end)
{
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
    const auto cameras = GetCameraIDs(groupID);
    if (cameras && !cameras->empty())
        files = PictureFileSession::QueryByCamerasAndTime(*cameras, begin, end);
    return cameras.has_value();
}

} // namespace sentrel
