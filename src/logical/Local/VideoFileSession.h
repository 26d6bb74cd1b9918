#pragma once

#include "api/Id.h"
#include "api/LocalData.h"

// The table VideoFile. The id of the record is ignored where a row is added.
namespace sentrel::VideoFileSession {

bool QueryByID(VideoFileStruct& file, int id);
bool QueryByPath(VideoFileStruct& file, const std::string& path);
std::vector<VideoFileStruct> QueryByCamerasAndTime(
    const std::vector<ID>& cameraIDs, std::int64_t begin, std::int64_t end);
std::vector<VideoFileStruct> QueryWithoutEnd(std::int64_t before); // those that began before that time
int Insert(const VideoFileStruct& file); // the new row's id, -1 when nothing was written
void Update(const VideoFileStruct& file); // all but the camera
void Delete(int id);
void DeleteByPath(const std::string& path);

} // namespace sentrel::VideoFileSession
