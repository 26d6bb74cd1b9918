#include "platform/toolkit/SilentFolder.h"

#include "platform/rivet/AskAside.h"
#include "platform/toolkit/WaitWatcher.h"

#include <QFileInfo>
#include <QSet>

#include <filesystem>
#include <tuple>

namespace SentrelGUIToolkit {

static bool IsAnswered(const std::function<void()>& question)
{
    constexpr std::chrono::seconds Patience(3);
    return Rivet::AskAside(question).wait_for(Patience) == std::future_status::ready;
}

// One folder after the other, since a slow share needs some time for each. At last for its room, which only the share
// itself knows: the system may remember for a minute that a folder is there.
static bool DoesAnswer(const std::filesystem::path& folder)
{
    std::filesystem::path reached;
    for (const std::filesystem::path& part : folder) {
        reached /= part;
        if (!IsAnswered([reached, error = std::error_code()]() mutable { std::ignore = exists(reached, error); }))
            return false;
    }
    return IsAnswered([folder, error = std::error_code()]() mutable { std::ignore = space(folder, error); });
}

QString FindSilentFolder(const QStringList& paths)
{
    QSet<QString> answered;
    for (const QString& path : paths) {
        const QString folder = QFileInfo(path).path();
        if (answered.contains(folder))
            continue;
        if (!DoesAnswer(folder.toStdString()))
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
