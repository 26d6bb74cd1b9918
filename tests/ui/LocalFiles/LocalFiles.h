/*
 * Gives the tests files in the client's home folder, clips made by ffmpeg, the index of local
 * files and windows opened through the menu. WriteFile and MakeClip put their files where InHome
 * says, and both return an empty string on failure.
 */
#pragma once

#include "fixtures/client/Client.h"
#include "platform/toolkit/Paths.h"
#include "ui/MainWindow/MainWindow.h"

#include <QAction>
#include <QProcess>

namespace fixtures {

inline QString InHome(const QString& name)
{
    const QString path = SentrelGUIToolkit::GetTargetPathFile(name);
    QDir().mkpath(QFileInfo(path).path());
    return path;
}

inline QByteArray ReadFile(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

inline QString WriteFile(const QString& name, const QByteArray& bytes)
{
    QFile file(InHome(name));
    return file.open(QIODevice::WriteOnly) && file.write(bytes) == bytes.size() ? file.fileName() : QString();
}

// By ffmpeg, with B-frames and without a creation time.
inline QString MakeClip(const QString& name, const QString& sources)
{
    const QString command = "-v error " + sources
        + " -c:v libx264 -preset ultrafast -x264-params bframes=3:keyint=20:qp=4 -pix_fmt yuv420p";
    // The command is split at single spaces, so no argument in sources may contain one; the path
    // joins after the split and may.
    return QProcess::execute("ffmpeg", command.split(' ') << InHome(name)) == 0 ? InHome(name) : QString();
}

inline sentrel::ILocalFile& Index()
{
    return *Controller().GetServices().LocalDataManager->GetLocalFile();
}

template <class Window> Window& OpenFromMenu(const QString& entry)
{
    // Entry is the untranslated text, looked up in the contexts of both menus, so that it matches
    // in any language.
    for (QAction* action : MainWindow().findChildren<QAction*>()) {
        if (action->text() == QCoreApplication::translate("Sentrel::CFileMenu", qPrintable(entry))
            || action->text() == QCoreApplication::translate("Sentrel::CToolMenu", qPrintable(entry)))
            action->trigger();
    }
    Window& window = Find<Window>(MainWindow(), nullptr);
    Show(window);
    return window;
}

} // namespace fixtures
