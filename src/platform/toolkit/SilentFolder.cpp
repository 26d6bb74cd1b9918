#include "platform/toolkit/SilentFolder.h"

#include "platform/rivet/AskAside.h"
#include "platform/toolkit/WaitWatcher.h"

#include <QFileInfo>
#include <QSet>

#include <filesystem>
#include <tuple>

namespace SentrelGUIToolkit {

// For its room, which only the share itself knows: the system may remember for a minute that a file is there.
static void Ask(const std::string& path)
{
    std::error_code error;
    std::ignore = std::filesystem::space(path, error);
}

QString FindSilentFolder(const QStringList& paths)
{
    constexpr std::chrono::seconds Patience(3);
    QSet<QString> answered;
    for (const QString& path : paths) {
        const QString folder = QFileInfo(path).path();
        if (answered.contains(folder))
            continue;
        const auto answer = Rivet::AskAside([path = path.toStdString()] { Ask(path); });
        if (answer.wait_for(Patience) == std::future_status::timeout)
            return QObject::tr("This folder does not answer: %1").arg(folder);
        answered.insert(folder);
    }
    return {};
}

QString FindSilentFolder(const QStringList& paths, QWidget* parent)
{
    constexpr std::chrono::milliseconds UsualTime(100); // then nothing else happens in between
    std::future<QString> answer = Rivet::AskAside([paths] { return FindSilentFolder(paths); });
    if (answer.wait_for(UsualTime) == std::future_status::timeout)
        CWaitWatcher::RunAndWait([&answer] { answer.wait(); }, parent, QObject::tr("Processing..."));
    return answer.get();
}

} // namespace SentrelGUIToolkit
