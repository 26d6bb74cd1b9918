#pragma once

#include "platform/rivet/Error.h"

#include <QStringList>
#include <QThread>

#include <atomic>

// Copies files pair by pair, once. A target is whole, or as it was before.
class CCopyFileThread : public QThread {
    Q_OBJECT

public:
    ~CCopyFileThread() override { wait(); }

    // Before the start.
    void SetParam(const QStringList& sources, const QStringList& targets, bool overwrite);
    // After the end.
    qsizetype GetCopiedCount() const { return m_copied; }
    Rivet::Error::ErrorCode GetError() const { return m_error; } // of the last failure, when that told its reason

public slots:
    // The file that is being copied is finished, unless the program ends; those after it count as failed.
    void OnStopCopyFileThread() { m_mustStop = true; }

signals:
    void SendSaveFinish(bool ok, const QStringList& failedSources);

protected:
    void run() override;

private:
    bool CopyFiles(QStringList& failed);

    QStringList m_sources;
    QStringList m_targets;
    bool m_mayOverwrite = false;
    std::atomic<bool> m_mustStop = false;
    qsizetype m_copied = 0;
    Rivet::Error::ErrorCode m_error;
};
