#pragma once

#include "api/DeviceStructs.h"
#include "platform/media/MediaFiles.h"

#include <QCoreApplication>

class QWidget;

namespace SentrelPlayWindow {

class CSnapshotKeeper {
    Q_DECLARE_TR_FUNCTIONS(SentrelPlayWindow::CSnapshotKeeper)

public:
    // Has a snapshot saved on another thread, listed with a row of this type, and told. A folder that is slow brings
    // the wait dialog, in which whoever asked may end. Without a camera it is not listed. GUI thread.
    static media::KeepFile Keep(const std::optional<sentrel::CameraStruct>& camera, int type, QWidget* owner);

private:
    static bool RunAside(const std::function<bool()>& work);
};

} // namespace SentrelPlayWindow
