#pragma once

#include "api/Id.h"
#include "api/LocalData.h"

// The table PictureFile. The id of the record is ignored where a row is added.
namespace sentrel::PictureFileSession {

bool QueryByID(PictureFileStruct& file, int id);
bool QueryByPath(PictureFileStruct& file, const std::string& path);
std::vector<PictureFileStruct> QueryByCamerasAndTime(
    const std::vector<ID>& cameraIDs, std::int64_t begin, std::int64_t end);
int Insert(const PictureFileStruct& file); // the new row's id, -1 when nothing was written
void Delete(int id);

} // namespace sentrel::PictureFileSession
