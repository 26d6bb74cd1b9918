#pragma once

#include "api/DeviceStructs.h"

#include <QCoreApplication>
#include <QPointer>
#include <QWidget>

#include <set>

namespace SentrelPlayWindow {

// Gives the files of a live recording their names with begin and end, their first pictures, and their rows.
class CClipFinisher {
    Q_DECLARE_TR_FUNCTIONS(CClipFinisher)

public:
    // The files from now on are this camera's, also when it is deleted meanwhile.
    void BeginRecording(const sentrel::CameraStruct& camera);
    // The file has its first picture. It is listed from now on, also when the client is killed.
    void BeginFile(const std::string& path);
    // The file is closed. Once for each path, however often it is named.
    void Finish(const std::string& path, QWidget* owner);
    // With the recording's last closed file. The operator is told when there is none.
    void EndRecording(const std::string& lastPath, QWidget* owner);

private:
    struct Clip {
        std::string Path;
        std::string PicturePath;
        std::int64_t Begin;
        std::int64_t End;
    };
    struct ClosedFile {
        std::string Path;
        sentrel::CameraStruct Camera;
        std::int64_t Begin;
        std::int64_t End;
        QPointer<QWidget> Owner;
    };

    static void FinishNow(const ClosedFile& file);
    static bool Rename(Clip& clip);
    static void FollowRename(const std::string& path, const Clip& clip);
    static void List(const ClosedFile& file, const Clip& clip);

    sentrel::CameraStruct m_camera;
    bool m_isRecording = false;
    std::int64_t m_recordStart = 0; // of the file that is being written
    std::set<std::string> m_finished;
};

} // namespace SentrelPlayWindow
