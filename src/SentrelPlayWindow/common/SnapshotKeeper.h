#pragma once

#include "api/DeviceStructs.h"
#include "platform/media/MediaFiles.h"

#include <QCoreApplication>

class QWidget;

namespace SentrelPlayWindow {

class CSnapshotKeeper {
    Q_DECLARE_TR_FUNCTIONS(SentrelPlayWindow::CSnapshotKeeper)

public:
    // Has a snapshot saved on another thread, lists it with a row of this type, and tells the operator. While it waits
    // for a slow folder, the caller may be deleted. Without a camera it lists nothing. GUI thread.
    static media::KeepFile Keep(const std::optional<sentrel::CameraStruct>& camera, int type, QWidget* owner);

private:
    static bool RunAside(const std::function<bool()>& work);
};

} // namespace SentrelPlayWindow
