#pragma once

#include "api/DeviceStructs.h"

#include <QCoreApplication>

class QWidget;

namespace SentrelPlayWindow {

// Prints and mails a snapshot that has just been taken. The parent may end while the dialogs run.
class CSnapshotSharing {
    Q_DECLARE_TR_FUNCTIONS(SentrelPlayWindow::CSnapshotSharing)

public:
    enum class FirstLine { CameraName, CreateTime };

    // Into a file only with the right to copy snapshots of this camera.
    static void Print(const sentrel::CameraStruct& camera, const std::string& path, QWidget* parent);
    // The caller has checked the right to send. False: the file is too large, or the operator sets up no e-mail.
    static bool Email(const std::string& cameraName, const std::string& path, FirstLine first, QWidget* parent);
};

} // namespace SentrelPlayWindow
