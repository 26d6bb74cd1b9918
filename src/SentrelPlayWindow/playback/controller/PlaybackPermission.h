#pragma once

#include "api/DeviceStructs.h"
#include "api/Permission.h"

class QWidget;

namespace SentrelPlayWindow {

// The signed-in user's rights on a camera's recordings. With "show" a refusal is told.
class CPlaybackPermission {
public:
    static bool CheckPlaybackRight(const sentrel::CameraStruct& camera, QWidget* parent, bool show);
    static bool CheckDownloadRight(const sentrel::CameraStruct& camera, QWidget* parent, bool show);

protected:
    static bool CheckRight(
        sentrel::Permission::Type right, const sentrel::CameraStruct& camera, QWidget* parent, bool show);
};

} // namespace SentrelPlayWindow
