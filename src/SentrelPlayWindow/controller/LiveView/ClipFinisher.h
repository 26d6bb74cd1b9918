#pragma once

#include "api/DeviceStructs.h"

#include <set>

class QWidget;

namespace SentrelPlayWindow {

// Gives the closed files of a live recording their names with begin and end, their first pictures, and their rows.
class CClipFinisher {
public:
    // The files from now on are this camera's, also when it is deleted meanwhile.
    void BeginRecording(const sentrel::CameraStruct& camera);
    // Once for each path, however often it is named. No path is nothing to do.
    void Finish(const std::string& path, QWidget* owner);

private:
    struct Clip {
        std::string Path;
        std::string PicturePath;
        std::int64_t Begin;
        std::int64_t End;
    };

    static bool Rename(Clip& clip);
    void List(const Clip& clip, QWidget* owner);

    sentrel::CameraStruct m_camera;
    std::int64_t m_recordStart = 0; // of the file that is being written
    std::set<std::string> m_finished;
};

} // namespace SentrelPlayWindow
