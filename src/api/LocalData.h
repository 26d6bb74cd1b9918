/*
 * Carries rows between the code that records something and the store that keeps it. A caller fills
 * a log struct and hands it to ILogcalLog, or asks ILocalFile to add, change, find or delete an
 * index row by id or path. Both interfaces come from ILocalDataManager, whose answer may be null
 * and has to be tested before use. The structs are plain data; in ids and times, -1 stands for a
 * value that nobody has set.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

// The client's own records: three logs and the index of its snapshots and clips. Times are seconds since 1970.
namespace sentrel {

// What a log row is about.
namespace LogElement {

// Unscoped with int beneath, so that a value goes into the int ElementType of a log row without a
// cast. The namespace keeps names as common as None and Camera apart from those of other enums.
enum : int {
    None = -1,
    Camera = 0,
    AlarmInput = 1,
    DecodeOutput = 2,
    User = 7,
    Group = 13,
    SubBoard = 20,
    Fan = 21,
    SubSystem = 22,
    Optical = 23,
};

}

// The nested enum and the field below share the name LogType. Where both are visible the plain
// name means the field, so the type has to be written "enum LogType"; the enumerators are reached
// as OperationLogStruct::AddDevice.
struct OperationLogStruct {
    // The operations that this client writes; the stored number is the contract.
    enum LogType : int {
        // Each number is written out, and there are gaps such as 3 and 7. A new operation takes an
        // unused number of its own; renumbering would change the meaning of rows already stored.
        AddDevice = 0,
        ModifyDevice = 1,
        RemoveDevice = 2,
        AddStorageServer = 4,
        ModifyStorageServer = 5,
        RemoveStorageServer = 6,
        AddStreamMediaServer = 8,
        ModifyStreamMediaServer = 9,
        RemoveStreamMediaServer = 10,
        AddDecoder = 11,
        ModifyDecoder = 12,
        RemoveDecoder = 13,
        AddGroup = 100,
        ModifyGroup = 101,
        RemoveGroup = 102,
        ImportStream = 103,
        ModifyStream = 104,
        ExportStream = 105,
        StartPreview = 200,
        StopPreview = 201,
        StartGroupCycling = 202,
        PauseGroupCycling = 203,
        PreviewSnapshot = 204,
        StartPreviewRecord = 205,
        StopPreviewRecord = 206,
        StopGroupCycling = 207,
        RecoveryGroupCycling = 208,
        PtzControl = 300,
        StartVoiceTalk = 400,
        StopVoiceTalk = 401,
        AutomaticSynchronizeTime = 500,
        RecordParamConfig = 601,
        EventParamConfig = 610,
        StartPlayback = 802,
        StopPlayback = 803,
        PlaybackSnapshot = 806,
        StartPlaybackClip = 807,
        StopPlaybackClip = 808,
        PreviewSnapshotFile = 900,
        SnapshotFileBackup = 1100,
        RecordFileBackup = 1101,
        DatabaseBackup = 1102,
        DatabaseRevert = 1103,
        ServerConfig = 1218,
        LogSearch = 1300,
        LogBackup = 1400,
        EmailSendSuccess = 1600,
        EmailSendFailed = 1601,
        LocalParamConfig = 1800,
        AddUser = 1900,
        RemoveUser = 1901,
        ModifyUser = 1902,
        Broadcast = 2000,
        AlarmOnGuard = 2100,
        AlarmOffGuard = 2101,
    };

    int ID = -1;
    // The default 0 equals AddDevice and does not mean "unknown", so whoever fills a row has to
    // set it.
    int LogType = 0;
    std::int64_t OccurTime = -1;
    std::string DeviceName;
    // The device is kept by name and category only; unlike an alarm row, this one has no device id
    // to look it up by.
    int DeviceCategory = -1;
    std::string GroupName;
    std::string ElementName;
    // Read together with ElementID: the type tells what kind of thing the id belongs to.
    int ElementType = LogElement::None;
    int ElementID = -1;
    std::string UserName;
    int UserID = -1;
    int VideoFileID = -1;
    int PictureFileID = -1;
};

struct SystemLogStruct {
    enum LogType : int { UserLogin = 0, UserLogout = 1, Lock = 2, UnLock = 3 };

    int ID = -1;
    // Also starts as a real value, 0 for a login, and so has to be set for the other three kinds.
    int LogType = UserLogin;
    std::int64_t OccurTime = -1;
    std::string UserName;
    int UserID = -1;
};

// The row's id is called LogID here but ID in the other two logs, so code shared by all three
// cannot use one field name.
struct AlarmLogStruct {
    int LogID = -1;
    int LogType = 0; // an Alarm::AlarmType
    std::int64_t OccurTime = -1;
    std::string DeviceName;
    int DeviceID = -1;
    int DeviceCategory = -1;
    std::string GroupName;
    std::string ElementName;
    int ElementType = LogElement::None;
    int ElementID = -1;
    std::string UserName;
    int UserID = -1;
    std::string RelatedChannelNames;
    std::string RelatedHDDNames;
    std::string Comment;
};

// Any thread; a row is queued and written in order.
class ILogcalLog {
public:
    virtual ~ILogcalLog() = default;

    // Gives nothing back: the caller learns neither the new row's id nor whether it was written,
    // unlike with the adds of ILocalFile.
    virtual void AddAlarmLog(const AlarmLogStruct& row) = 0;
    virtual void AddOperationLog(const OperationLogStruct& row) = 0;
    virtual void AddSystemLog(const SystemLogStruct& row) = 0;
};

struct PictureFileStruct {
    int ID = -1;
    int CameraID = -1;
    std::string FileName;
    std::string FilePath;
    std::int64_t OccurTime = -1;
    int FileSize = 0; // KB
};

struct VideoFileStruct {
    int ID = -1;
    int CameraID = -1;
    std::string FileName;
    std::string FilePath;
    std::string PicturePath;
    std::int64_t OccurTime = -1;
    std::int64_t BeginTime = -1;
    std::int64_t EndTime = -1;
    // Convert to bytes in 64 bits: 3000000 KB times 1024 is 3072000000, more than an int holds.
    int FileSize = 0; // KB
};

// Any thread. An add gives the new row's id, -1 when the row was not written.
class ILocalFile {
public:
    virtual ~ILocalFile() = default;

    // The parameters follow the fields of VideoFileStruct from CameraID on. The three times share
    // one type, so the compiler does not notice when they are swapped.
    virtual int AddVideoFile(int cameraID, const std::string& fileName, const std::string& filePath,
        const std::string& picturePath, std::int64_t occurTime, std::int64_t beginTime, std::int64_t endTime,
        int fileSize) = 0;
    // Here the id comes last, after the file size, and is an int as well. There is no camera among
    // the parameters: a clip's camera is fixed when it is added.
    virtual void UpdateVideoFile(const std::string& fileName, const std::string& filePath,
        const std::string& picturePath, std::int64_t occurTime, std::int64_t beginTime, std::int64_t endTime,
        int fileSize, int id) = 0;
    virtual void DeleteVideoFile(int id) = 0;
    virtual void DeleteVideoFileByPath(const std::string& filePath) = 0;
    // The row comes back through the first argument and the bool tells whether to read it.
    virtual bool GetVideoFile(VideoFileStruct& file, int id) = 0;
    virtual bool GetVideoFileByPath(VideoFileStruct& file, const std::string& filePath) = 0;
    virtual bool QueryVideoFiles(
        std::vector<VideoFileStruct>& files, int cameraID, std::int64_t begin, std::int64_t end) = 0;
    // Takes a group's id where the query above takes a camera's. Both are plain int, so a mix-up
    // still compiles.
    virtual bool QueryGroupVideoFiles(
        std::vector<VideoFileStruct>& files, int groupID, std::int64_t begin, std::int64_t end) = 0;

    virtual int AddPictureFile(int cameraID, const std::string& fileName, const std::string& filePath,
        std::int64_t occurTime, int fileSize) = 0;
    virtual void DeletePictureFile(int id) = 0;
    virtual bool GetPictureFile(PictureFileStruct& file, int id) = 0;
    virtual bool GetPictureFileByPath(PictureFileStruct& file, const std::string& filePath) = 0;
    virtual bool QueryPictureFiles(
        std::vector<PictureFileStruct>& files, int cameraID, std::int64_t begin, std::int64_t end) = 0;
    virtual bool QueryGroupPictureFiles(
        std::vector<PictureFileStruct>& files, int groupID, std::int64_t begin, std::int64_t end) = 0;
};

// What it hands out can become null while the manager itself lives on. Ask again for each use
// instead of keeping the pointer.
class ILocalDataManager {
public:
    virtual ~ILocalDataManager() = default;

    // Null outside the logical layer's life.
    virtual ILocalFile* GetLocalFile() = 0;
    virtual ILogcalLog* GetLocalLog() = 0;
};

} // namespace sentrel
