/*
 * Implements a camera channel: its event linkages, its stored settings and its snapshots. A
 * setting goes to the store first and into the row in memory only when that has worked. A snapshot
 * is read from the device's stream, written to a file and then remembered as the latest one;
 * GetSnapshotPath returns it or searches the folder for an earlier one. Both share m_snapshot
 * under its mutex.
 */
#include "devices/Channel.h"

#include "api/ErrorCode.h"
#include "api/Linkages.h"
#include "devices/DeviceManager.h"
#include "platform/rivet/WholeFile.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <QDateTime>
#include <QDir>
#include <QImage>

namespace sentrel {

static bool IsCameraEvent(int eventType)
{
    return eventType == ClientEvent::VcaException || eventType == ClientEvent::VideoQuality
        || std::ranges::count(ClientEvent::OfCameras, eventType) > 0;
}

// m_ptzState receives the channel before the snapshot members are constructed, so its constructor
// must not use them.
CChannel::CChannel(CDevice& device, const ElementRow& row)
    : CElement(device, row)
    , m_linkages(device, row.ID, &IsCameraEvent)
    , m_ptzState(*this)
{
}

bool CChannel::GetEventParam(ClientLinkageParam* param, int eventType) const
{
    return m_linkages.Get(param, eventType);
}

bool CChannel::SetEventParam(int eventType, const ClientLinkageParam* param)
{
    return m_linkages.Set(eventType, param);
}

bool CChannel::SetEventParams(std::span<const int> eventTypes, const ClientLinkageParam& param)
{
    return m_linkages.Set(eventTypes, param);
}

// Argument is a type of its own because a store function may take a const reference where the
// field's type T is a plain value.
template <class T, class Argument>
bool CChannel::Change(T ElementRow::* field, const T& value, bool (CDeviceStore::*store)(ID, Argument))
{
    const CDevice* device = GetOwner();
    if (!device)
        return Refuse(ErrorNo::Deleted);
    // An equal value is a success without any access to the store.
    if (Read(field) == value)
        return true;
    // On failure the row in memory keeps the old value and so still agrees with the store.
    if (!(device->GetManager().GetStore().*store)(GetChannelID(), value))
        return false;
    Write(field, value);
    return true;
}

bool CChannel::SetStreamKey(const std::string& key)
{
    return Change(&ElementRow::StreamKey, key, &CDeviceStore::UpdateStreamKey);
}

bool CChannel::SetStorageServerID(ID serverID)
{
    const CDevice* device = GetOwner();
    return device ? device->GetManager().SetStorageServer({GetChannelID()}, serverID) : Refuse(ErrorNo::Deleted);
}

// The closing underscore separates the IDs: "x_7_" does not fit a file of channel 70, which begins
// with "x_70_".
static QString SnapshotPrefix(const CChannel& channel)
{
    return QString("%1_%2_").arg(QString::fromStdString(channel.GetPID())).arg(int(channel.GetChannelID()));
}

std::string CChannel::GetSnapshotPath() const
{
    const std::scoped_lock lock(m_snapshotMutex);
    // Searches if nothing was looked for yet or the remembered file has been deleted. An empty
    // path is a result too, and is not searched for again.
    if (!m_snapshot || (!m_snapshot->empty() && !QFile::exists(QString::fromStdString(*m_snapshot)))) {
        const CDevice* device = GetOwner();
        if (!device)
            return {};
        m_snapshot = device->GetManager().GetSnapshotFolder().FindEarlier(SnapshotPrefix(*this)).toStdString();
    }
    return *m_snapshot;
}

static bool ReadPicture(int userID, int channelNo, const std::string& streamKey, QImage& picture)
{
    const int stream = TALV_OpenStream(userID, channelNo, 0, streamKey);
    const bool read = stream != -1 && TALV_ReadPicture(stream, 0, &picture);
    // The error is fetched before the stream is closed, as a further SDK call could replace it.
    if (!read)
        Rivet::Error::SetLastError({ErrorModule::DeviceSDK, int(TALV_GetLastError())});
    if (stream != -1)
        TALV_CloseStream(stream);
    return read;
}

bool CChannel::TakeSnapshot()
{
    const int userID = GetUserID();
    if (userID == -1)
        return Refuse(ErrorNo::NotLoggedIn);
    QImage picture;
    if (!ReadPicture(userID, GetChannelNo(), GetStreamKey(), picture))
        return false;

    const QDir folder = CSnapshotFolder::Make();
    // Locked only after the picture has been read, so a slow device does not hold up
    // GetSnapshotPath.
    const std::scoped_lock lock(m_snapshotMutex);
    QString path;
    // The name goes down to the millisecond; if it is taken, the loop runs until the clock has
    // moved on.
    do {
        const QString time = QDateTime::currentDateTimeUtc().toString("yyyyMMddhhmmsszzz");
        path = folder.filePath(SnapshotPrefix(*this) + time + ".jpg");
    } while (QFile::exists(path));
    const auto write = [&picture](QFileDevice& file) {
        // Permissions come first, so the picture is never in a file that others may read.
        return file.setPermissions(QFile::ReadOwner | QFile::WriteOwner) && picture.save(&file, "JPG");
    };
    if (!Rivet::WriteWholeFile(path, write))
        return false;
    // Reached only when the file is complete; after a failure the earlier snapshot remains the
    // current one.
    m_snapshot = path.toStdString();
    return true;
}

} // namespace sentrel
