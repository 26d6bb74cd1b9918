/*
 * Saves files under names the operator picks: one file through a save dialog, several into one
 * folder under their own names. SaveFilesAs() leads through all steps in turn: choose targets,
 * check the disk, ask about overwriting, fetch the sources again, copy. Each step can end the save
 * before anything is written. Copy() runs the thread behind a modal dialog, and OnSaveAsFinished()
 * turns its result into a notice.
 */
#include "ui/FileExplorers/SaveAs.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/ErrorText.h"
#include "platform/toolkit/ChaseDialog.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/FileExplorers/CopyFileThread.h"

#include <QFileDialog>

#include <filesystem>

using namespace SentrelGUIToolkit;

// With 3 failed files the outcome stands below the names, with 4 it moves to the top.
static constexpr qsizetype MostNamesInNotice = 3; // each may take two lines

qint64 GetTotalFileSize(const QStringList& files)
{
    // Clips can add up to more than a 32-bit sum holds.
    qint64 total = 0;
    for (const QString& file : files)
        total += QFileInfo(file).size();
    return total;
}

// False also when the folder's disk does not tell.
static bool CheckDiskSpace(const QString& folder, qint64 bytes)
{
    // With an error code the call reports a failure here instead of throwing.
    std::error_code error;
    const std::filesystem::space_info space = std::filesystem::space(folder.toStdString(), error);
    return !error && space.available >= std::uintmax_t(bytes);
}

CSaveAs::CSaveAs(QWidget* parent, bool isPicture)
    : m_parent(parent)
    , m_isPicture(isPicture)
{
}

bool CSaveAs::SaveFilesAs(const std::function<QStringList()>& takeSources) const
{
    QStringList files = takeSources();
    const QStringList targets = ChooseSaveTargets(files);
    if (targets.isEmpty())
        return false;
    // All targets lie in one folder, so the first one tells the disk for all.
    if (!CheckDiskSpace(QFileInfo(targets.first()).absolutePath(), GetTotalFileSize(files))) {
        Modexa::Notices().ShowFailure(tr("Hard disk space is not enough."), m_parent);
        return false;
    }
    const QString question = tr("Some files are already exist, do you want overwrite them?");
    if (std::ranges::any_of(targets, [](const QString& target) { return QFileInfo::exists(target); })
        && CWarningDlg::CheckMessageInfo(tr("Information"), question, m_parent) != 1)
        return false;
    // The targets stay as chosen from the first list, one for each source in its order, so the
    // second list has to keep that order.
    files = takeSources();
    return !files.isEmpty() && Copy(files, targets) > 0;
}

QStringList CSaveAs::GetEndings() const
{
    return m_isPicture ? QStringList{"png", "jpg", "jpeg", "bmp"} : QStringList{"mp4"};
}

// What follows the last dot of "Theft 26.12.2026" is none.
QString CSaveAs::WithEnding(const QString& name) const
{
    // "Theft 26.12.2026" has the suffix "2026", which is no known ending, and becomes "Theft
    // 26.12.2026.jpg"; "a.PNG" stays as it is.
    const bool hasEnding = GetEndings().contains(QFileInfo(name).suffix(), Qt::CaseInsensitive);
    return hasEnding ? name : name + (m_isPicture ? ".jpg" : ".mp4");
}

QStringList CSaveAs::ChooseSaveTargets(const QStringList& sources) const
{
    if (sources.isEmpty())
        return {};
    if (sources.size() == 1) {
        const QString filter =
            (m_isPicture ? tr("Image Files") : tr("Video Files")) + " (*." + GetEndings().join(" *.") + ')';
        // The dialog must not ask about overwriting: WithEnding() may still change the name, and
        // SaveFilesAs() asks about the final one.
        const QString name = QFileDialog::getSaveFileName(
            m_parent, tr("Save as"), sources.first(), filter, nullptr, QFileDialog::DontConfirmOverwrite);
        if (name.isEmpty())
            return {};
        return {WithEnding(name)};
    }
    const QString folder =
        QFileDialog::getExistingDirectory(m_parent, tr("Save as"), QFileInfo(sources.first()).absolutePath());
    if (folder.isEmpty())
        return {};
    QStringList targets;
    for (const QString& source : sources)
        targets << QDir(folder).filePath(QFileInfo(source).fileName());
    return targets;
}

qsizetype CSaveAs::Copy(const QStringList& sources, const QStringList& targets) const
{
    ChaseDialog chase(m_parent, {}, tr("Writing..."), true);
    CCopyFileThread thread;
    thread.SetParam(sources, targets, true);
    QObject::connect(&chase, &ChaseDialog::SignalCancel, &thread, &CCopyFileThread::OnStopCopyFileThread);
    // With the dialog as context the result is handled in its thread, while exec() runs the event
    // loop.
    QObject::connect(&thread, &CCopyFileThread::SendSaveFinish, &chase, [&](bool ok, const QStringList& failed) {
        chase.OnImmediatelyStopChase();
        OnSaveAsFinished(ok, failed, thread.GetError());
    });
    thread.start();
    chase.exec();
    thread.OnStopCopyFileThread(); // the end of the client closes the dialog while files are left
    // The thread object and the lists it works with are local, so the thread must have ended
    // before this method returns.
    thread.wait();
    return thread.GetCopiedCount();
}

void CSaveAs::OnSaveAsFinished(bool ok, const QStringList& failed, Rivet::Error::ErrorCode reason) const
{
    if (ok)
        return Modexa::Notices().ShowSuccess(tr("Save as successed."), m_parent);
    QStringList lines{tr("Files:")};
    for (const QString& path : failed)
        lines << QFileInfo(path).fileName();
    // A notice cuts a long text off: so that begins with the outcome, and the event list keeps all names.
    const QString outcome = tr("Save as failed!")
        + (reason == Rivet::Error::ErrorCode() ? QString() : ' ' + Modexa::GetErrorText(reason.Module, reason.Code));
    lines.insert(failed.size() > MostNamesInNotice ? 0 : lines.size(), outcome);
    Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(lines.join(u'\n'), m_parent);
}
