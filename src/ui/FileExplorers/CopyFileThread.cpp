#include "ui/FileExplorers/CopyFileThread.h"

#include "platform/common/Refuse.h"
#include "platform/rivet/Ending.h"
#include "platform/rivet/WholeFile.h"

#include <QDateTime>
#include <QFileInfo>

#include <filesystem>

static constexpr qint64 ChunkSize = 1024 * 1024;
static constexpr qint64 MostUnwritten = 32 * ChunkSize; // what the exit may have to wait for

// Also under another name, or through a link.
static bool IsSameFile(const QString& one, const QString& other)
{
    std::error_code missing;
    return std::filesystem::equivalent(one.toStdString(), other.toStdString(), missing);
}

// Writes the copy under another name and renames it when all of it is on the disk. It gets the time of the source,
// unless the folder refuses that.
static bool CopyWhole(const QString& source, const QString& target)
{
    QFile from(source);
    if (!QFileInfo(source).isFile() || IsSameFile(source, target) || !from.open(QIODevice::ReadOnly))
        return false;
    const auto copy = [&from](QFileDevice& to) {
        QByteArray chunk(ChunkSize, Qt::Uninitialized);
        while (const qint64 size = from.read(chunk.data(), ChunkSize)) {
            if (size < 0)
                return sentrel::Refuse(sentrel::ErrorNo::FileNotRead);
            if (to.write(chunk.data(), size) != size || Rivet::IsEnding())
                return false;
            if (to.pos() % MostUnwritten == 0 && !Rivet::SyncToDisk(to.handle()))
                return false;
        }
        if (!to.flush())
            return false;
        // The time is set last: a later write would change it again.
        to.setFileTime(from.fileTime(QFile::FileModificationTime), QFile::FileModificationTime);
        return true;
    };
    return Rivet::WriteWholeFile(target, copy) && Rivet::SyncNameToDisk(target);
}

void CCopyFileThread::SetParam(const QStringList& sources, const QStringList& targets, bool overwrite)
{
    m_sources = sources;
    m_targets = targets;
    m_mayOverwrite = overwrite;
}

void CCopyFileThread::run()
{
    QStringList failed;
    const bool ok = CopyFiles(failed);
    m_error = Rivet::Error::GetLastError();
    emit SendSaveFinish(ok, failed);
}

bool CCopyFileThread::CopyFiles(QStringList& failed)
{
    if (m_sources.size() != m_targets.size())
        return false;
    QSet<QString> written; // of two sources with one name, the second must not replace the first
    for (qsizetype pair = 0; pair < m_sources.size(); ++pair) {
        const QString& target = m_targets[pair];
        const bool isFree = !written.contains(target) && (m_mayOverwrite || !QFileInfo::exists(target));
        if (!m_mustStop && isFree && CopyWhole(m_sources[pair], target))
            written << target;
        else
            failed << m_sources[pair];
    }
    m_copied = written.size();
    return failed.isEmpty();
}
