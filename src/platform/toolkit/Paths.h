#pragma once

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QLocale>
#include <QMimeData>
#include <QStringList>
#include <QUrl>

namespace SentrelGUIToolkit {

// The folder in which the program keeps its databases, settings and logs; ends with a slash.
inline QString GetTargetPath()
{
    const QString home = qEnvironmentVariable("SENTREL_HOME");
    const QString folder = home.isEmpty() ? QCoreApplication::applicationDirPath() : QDir(home).absolutePath();
    return folder.endsWith(u'/') ? folder : folder + u'/';
}

// Stored and typed paths pass here too: an absolute path or an empty name comes back as it is.
inline QString GetTargetPathFile(const QString& name)
{
    return name.isEmpty() || QDir::isAbsolutePath(name) ? name : GetTargetPath() + name;
}

inline QString GetFileSize(quint64 bytes)
{
    return QLocale().formattedDataSize(qint64(bytes), 1, QLocale::DataSizeTraditionalFormat);
}

inline QStringList GetDragFiles(const QMimeData* data)
{
    QStringList files;
    if (data) {
        for (const QUrl& url : data->urls()) {
            if (url.isLocalFile())
                files.append(url.toLocalFile());
        }
    }
    return files;
}

class CFile {
public:
    // The whole of a UTF-8 text file or resource; empty when it cannot be read.
    static QString ReadAll(const QString& path)
    {
        QFile file(path);
        return file.open(QIODevice::ReadOnly | QIODevice::Text) ? QString::fromUtf8(file.readAll()) : QString();
    }
};

} // namespace SentrelGUIToolkit
