#pragma once

#include "api/DeviceStructs.h"
#include "api/FileLog.h"
#include "platform/media/Recorder.h"

#include <QCoreApplication>
#include <QPointer>
#include <QWidget>

namespace SentrelPlayWindow {

// Lists the files of one recording, from the first picture to the last row, and tells the operator of them.
class CClipKeeper {
    Q_DECLARE_TR_FUNCTIONS(SentrelPlayWindow::CClipKeeper)

public:
    // The row of the start names the user who is signed in now. GUI thread.
    CClipKeeper(const sentrel::CameraStruct& camera, int startType, int stopType, QWidget* owner);
    void Follow(media::ClipEvent& event); // the row of the stop names the user who is signed in then

private:
    sentrel::FileLogStruct Describe(const QString& path, const media::ClipEvent& event) const;
    void Finish(media::ClipEvent& event);
    void Tell(const QString& text, bool isFile = false) const;

    const sentrel::CameraStruct m_camera;
    const QPointer<QWidget> m_owner;
    sentrel::IFileLog& m_log;
    sentrel::ILocalFile& m_files;
    sentrel::OperationLogStruct m_start;
    bool m_isEmpty = true;
    std::mutex m_mutex;
    sentrel::OperationLogStruct m_stop;
};

} // namespace SentrelPlayWindow
