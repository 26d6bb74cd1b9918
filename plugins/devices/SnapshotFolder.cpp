#include "devices/SnapshotFolder.h"

#include "platform/toolkit/Paths.h"

namespace sentrel {

static QDir GetFolder()
{
    return QDir(SentrelGUIToolkit::GetTargetPathFile("ChannelCapture"));
}

// Earlier releases let everybody read it.
static void Protect(const QDir& folder)
{
    QFile::setPermissions(folder.path(), QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
}

QDir CSnapshotFolder::Make()
{
    const QDir folder = GetFolder();
    if (folder.mkpath("."))
        Protect(folder);
    return folder;
}

QString CSnapshotFolder::FindEarlier(const QString& prefix)
{
    const QDir folder = GetFolder();
    std::call_once(m_listed, [&] {
        Protect(folder);
        m_names = folder.entryList({"*.jpg"}, QDir::Files, QDir::Name);
    });
    QString newest;
    for (auto name = std::lower_bound(m_names.cbegin(), m_names.cend(), prefix);
        name != m_names.cend() && name->startsWith(prefix); ++name) {
        if (folder.exists(*name))
            newest = folder.filePath(*name);
    }
    return newest;
}

} // namespace sentrel
