#include "platform/toolkit/SilentFolder.h"

#include "platform/rivet/AskAside.h"
#include "platform/toolkit/WaitWatcher.h"

#include <QDeadlineTimer>
#include <QFileInfo>
#include <QSet>

#include <filesystem>
#include <map>
#include <mutex>
#include <tuple>

namespace SentrelGUIToolkit {

// For its room, which only the share itself knows: the system may remember for a minute that a folder is there.
static std::shared_future<void> Ask(const std::filesystem::path& folder)
{
    return Rivet::AskAside([folder, error = std::error_code()]() mutable { std::ignore = space(folder, error); });
}

// Whoever asks at the same time shares the question. A folder that is late already gets less time, so that a hundred
// mails don't wait that long each. It is asked anew, since a share that was mounted again never answers the old
// question; but not each time, as each keeps a thread.
static bool DoesAnswer(const std::string& folder)
{
    struct Question {
        std::shared_future<void> Answer;
        QDeadlineTimer End;
        bool IsLate;
    };
    constexpr std::chrono::seconds Patience(10), PatienceWithLate(1);
    static std::mutex mutex;
    static std::map<std::string, Question> lastQuestions;
    std::unique_lock lock(mutex);
    Question& last = lastQuestions[folder];
    const bool isOpen =
        last.Answer.valid() && last.Answer.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    if (!isOpen || last.End.hasExpired())
        last = {Ask(folder), QDeadlineTimer(Patience), isOpen};
    const Question question = last;
    lock.unlock();
    const auto patience = question.IsLate ? PatienceWithLate : question.End.remainingTimeAsDuration();
    return question.Answer.wait_for(patience) == std::future_status::ready;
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
