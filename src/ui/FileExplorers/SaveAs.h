#pragma once

#include "platform/rivet/Error.h"

#include <QCoreApplication>
#include <QStringList>

#include <functional>

class QWidget;

// Copies snapshots or clips to where the operator wants them, and tells what was not saved.
class CSaveAs {
    Q_DECLARE_TR_FUNCTIONS(CSaveAs)

public:
    CSaveAs(QWidget* parent, bool isPicture);

    // Returns when the copying has ended; true if a file was saved. "TakeSources" gives the files, or none when the
    // operator may not copy them. It is asked again right before the copying: meanwhile a clip may get another name.
    bool SaveFilesAs(const std::function<QStringList()>& takeSources) const;

private:
    QStringList GetEndings() const;
    QString WithEnding(const QString& name) const;
    QStringList ChooseSaveTargets(const QStringList& sources) const; // none when the operator cancels
    qsizetype Copy(const QStringList& sources, const QStringList& targets) const; // how many were saved
    void OnSaveAsFinished(bool ok, const QStringList& failed, Rivet::Error::ErrorCode reason) const;

    QWidget* const m_parent;
    const bool m_isPicture;
};

// A missing file counts 0.
qint64 GetTotalFileSize(const QStringList& files);
