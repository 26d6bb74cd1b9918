/*
 * Offers the index of saved clips and snapshots to the rest of the client. The class has no
 * fields: its state is in the database, so rows that the log's writer enters are seen by the
 * queries here once they are committed. Enter is static for that writer, which needs no instance
 * to call it.
 */
#pragma once

#include "api/FileLog.h"

namespace sentrel {

// The index of the snapshots and clips that this client has saved.
class CLocalFile : public ILocalFile {
public:
    // Called by the log's writer. Adds the file's row and its log rows, and leaves out those that are there already.
    static void Enter(const FileLogStruct& file);

    // Returns what the insert gives as the new row's id. The file size is in kilobytes, as in the
    // clips that the log enters.
    int AddVideoFile(int cameraID, const std::string& fileName, const std::string& filePath,
        const std::string& picturePath, std::int64_t occurTime, std::int64_t beginTime, std::int64_t endTime,
        int fileSize) override;
    // The id, last in the list, selects the row. There is no camera to give here.
    void UpdateVideoFile(const std::string& fileName, const std::string& filePath, const std::string& picturePath,
        std::int64_t occurTime, std::int64_t beginTime, std::int64_t endTime, int fileSize, int id) override;
    void DeleteVideoFile(int id) override;
    void DeleteVideoFileByPath(const std::string& filePath) override;
    bool GetVideoFile(VideoFileStruct& file, int id) override;
    bool GetVideoFileByPath(VideoFileStruct& file, const std::string& filePath) override;
    // Replaces the list and returns true even when it finds nothing.
    bool QueryVideoFiles(
        std::vector<VideoFileStruct>& files, int cameraID, std::int64_t begin, std::int64_t end) override;
    // False when the group doesn't exist, true for a group without cameras.
    bool QueryGroupVideoFiles(
        std::vector<VideoFileStruct>& files, int groupID, std::int64_t begin, std::int64_t end) override;

    int AddPictureFile(int cameraID, const std::string& fileName, const std::string& filePath, std::int64_t occurTime,
        int fileSize) override;
    void DeletePictureFile(int id) override;
    bool GetPictureFile(PictureFileStruct& file, int id) override;
    bool GetPictureFileByPath(PictureFileStruct& file, const std::string& filePath) override;
    bool QueryPictureFiles(
        std::vector<PictureFileStruct>& files, int cameraID, std::int64_t begin, std::int64_t end) override;
    // Returns true and false as QueryGroupVideoFiles does.
    bool QueryGroupPictureFiles(
        std::vector<PictureFileStruct>& files, int groupID, std::int64_t begin, std::int64_t end) override;
};

} // namespace sentrel
