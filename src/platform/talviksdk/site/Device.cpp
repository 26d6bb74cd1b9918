/*
 * Keeps the changeable state of one device in small files in its state folder, on top of the fixed
 * description. A record is read from its file at each call, or made from the description when no
 * file of the right size is there, so a stored write shows in the next read. Address and password
 * are also held in memory and change there only after their file is brought up to date. The clock
 * is stored as a distance from the host's time, so its commands branch off to ReadClock and
 * WriteClock.
 */
#include "platform/talviksdk/site/Device.h"

#include "platform/talviksdk/TalvikSDK.h"

#include <QDateTime>
#include <QDir>
#include <QTimeZone>

#include <cstring>
#include <filesystem>

namespace site {

static constexpr char NetworkFile[] = "/network";
static constexpr char PasswordFile[] = "/password";

// The log is declared before m_description, so it is built before it and destroyed after it. It
// may ask the device for nothing in its own constructor or destructor.
Device::Device(Description description, const QString& stateFolder)
    : log(*this, stateFolder + ".log")
    , m_description(std::move(description))
    , m_stateFolder(stateFolder)
{
    ReadSettings();
}

void Device::ReadSettings()
{
    m_network = {m_description.address, m_description.mask, m_description.gateway, m_description.port};
    if (QFile file(m_stateFolder + NetworkFile); file.open(QIODevice::ReadOnly)) {
        const QByteArrayList lines = file.readAll().split('\n');
        // Exactly the four parts that SetNetwork writes; otherwise the description's values stay.
        if (lines.size() == 4)
            m_network = {lines[0].toStdString(), lines[1].toStdString(), lines[2].toStdString(), lines[3].toUShort()};
    }
    QFile file(m_stateFolder + PasswordFile);
    m_password = file.open(QIODevice::ReadOnly) ? file.readAll().toStdString() : m_description.password;
}

bool Device::SetNetwork(const Network& network)
{
    // No newline after the port: it would make a fifth part, and ReadSettings would ignore the
    // file.
    const std::string lines =
        network.address + '\n' + network.mask + '\n' + network.gateway + '\n' + std::to_string(network.port);
    if (!WriteState(m_stateFolder + NetworkFile, QByteArray::fromStdString(lines)))
        return false;
    m_network = network;
    return true;
}

// The site file's own password is not stored, so that it can still be changed there.
bool Device::SetPassword(const std::string& password)
{
    const QString path = m_stateFolder + PasswordFile;
    // Returning to the description's password removes the file, and having none to remove counts
    // as success.
    const bool stored = password == m_description.password ? !QFile::exists(path) || QFile::remove(path)
                                                           : WriteState(path, QByteArray::fromStdString(password));
    if (stored)
        m_password = password;
    return stored;
}

bool Device::IsOnline() const
{
    return online && !silent && Clock::now() >= m_awayUntil;
}

bool Device::IsOnline(const Camera& camera) const
{
    return IsOnline() && !offlineChannels.count(camera.number);
}

void Device::GoAway(std::chrono::milliseconds time)
{
    m_awayUntil = Clock::now() + time;
}

// Both arrays must have the same size. If bytes 1, 2 and 5 differ, the inner loop joins the
// neighbours and the result is "1-2,5".
static QString ChangedBytes(const QByteArray& before, const QByteArray& after)
{
    QStringList ranges;
    for (qsizetype i = 0; i < after.size(); ++i) {
        if (before[i] == after[i])
            continue;
        const qsizetype first = i;
        while (i + 1 < after.size() && before[i + 1] != after[i + 1])
            ++i;
        ranges << (first == i ? QString::number(first) : QString("%1-%2").arg(first).arg(i));
    }
    return ranges.join(',');
}

int Device::ReadRecord(unsigned command, int channel, void* out, unsigned size) const
{
    const RecordKind* kind = FindRecordKind(command);
    if (!kind || kind->get != command || !HasRecord(m_description, *kind, channel))
        return TALV_ERROR_NOT_SUPPORTED;
    if (!out || size != kind->bytes)
        return TALV_ERROR_REFUSED;
    if (kind->presetSize && std::memcmp(out, &size, sizeof(size)) != 0)
        return TALV_ERROR_REFUSED;
    if (command == TALV_GET_TIMECFG)
        return ReadClock(out);
    std::memcpy(out, Record(*kind, channel).constData(), size);
    return 0;
}

int Device::WriteRecord(unsigned command, int channel, const void* in, unsigned size, std::string* changes)
{
    const RecordKind* kind = FindRecordKind(command);
    if (!kind || kind->set != command || !HasRecord(m_description, *kind, channel))
        return TALV_ERROR_NOT_SUPPORTED;
    if (!in || size != kind->bytes)
        return TALV_ERROR_REFUSED;
    std::uint32_t sizeWord = 0;
    std::memcpy(&sizeWord, in, sizeof(sizeWord));
    if (kind->sizeWord && sizeWord != size)
        return TALV_ERROR_REFUSED;
    // Logged before the write is tried, so a refused date leaves an entry too. Only a kind of
    // channel scope has a channel to show; for the others 0 is logged.
    log.AddByClient(
        Logged::Write, kind->scope == RecordKind::Channel ? channel : 0, "Command " + std::to_string(command));
    if (command == TALV_SET_TIMECFG)
        return WriteClock(in);
    const QByteArray record(static_cast<const char*>(in), size);
    // Compared before Store, since Record reads the file that Store replaces.
    const QString changed = ChangedBytes(Record(*kind, channel), record);
    *changes = "changed " + (changed.isEmpty() ? "nothing" : changed.toStdString());
    return Store(*kind, channel, record) ? 0 : TALV_ERROR_REFUSED;
}

QString Device::RecordFile(const RecordKind& kind, int channel) const
{
    return QString("%1/%2-%3").arg(m_stateFolder).arg(kind.Number()).arg(channel);
}

QByteArray Device::Record(const RecordKind& kind, int channel) const
{
    QFile file(RecordFile(kind, channel));
    if (file.open(QIODevice::ReadOnly)) {
        const QByteArray record = file.readAll();
        if (record.size() == qsizetype(kind.bytes))
            return record;
    }
    return FirstRecord(m_description, kind, channel);
}

bool Device::Store(const RecordKind& kind, int channel, const QByteArray& record)
{
    return WriteState(RecordFile(kind, channel), record);
}

bool Device::WriteState(const QString& path, const QByteArray& content)
{
    if (!QFile::exists(m_stateFolder)) {
        QDir().mkpath(m_stateFolder);
        QFile::setPermissions(m_stateFolder, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    }
    // Renamed into its place, so that a record is always whole. QSaveFile would also wait for the disk each time, which
    // makes a device with many records slow for nothing.
    QFile file(path + ".new");
    // Permissions are set before the content goes in. The flush belongs to the test, because write
    // may only have filled the buffer and a full disk shows later.
    const bool written = file.open(QIODevice::WriteOnly) && file.setPermissions(QFile::ReadOwner | QFile::WriteOwner)
        && file.write(content) == content.size() && file.flush();
    file.close();
    std::error_code error;
    if (written)
        std::filesystem::rename(file.fileName().toStdString(), path.toStdString(), error);
    if (written && !error)
        return true;
    file.remove();
    return false;
}

QStringList Device::StoredRecords() const
{
    // The pattern takes names such as "1001-33" from RecordFile and passes over the network and
    // password files and a leftover ".new".
    return QDir(m_stateFolder).entryList({"*-*[0-9]"}, QDir::Files, QDir::Name);
}

bool Device::ForgetRecords()
{
    QDir folder(m_stateFolder);
    const bool removed = !folder.exists() || folder.removeRecursively();
    // Read again even if the removal failed half-way, so that memory matches what is left on disk.
    // The log lies beside the folder and stays.
    ReadSettings();
    return removed;
}

std::int64_t Device::Now() const
{
    return QDateTime::currentSecsSinceEpoch() + Ahead();
}

std::int64_t Device::Ahead() const
{
    const QByteArray stored = Record(*FindRecordKind(ClockRecord), 0);
    std::int64_t ahead = 0;
    std::memcpy(&ahead, stored.constData(), sizeof(ahead));
    // The host's zone is added at each call, so the clock follows its summer time. With the host
    // two hours ahead of UTC and 60 stored, the result is 7260.
    return QDateTime::currentDateTime().offsetFromUtc() + ahead;
}

int Device::ReadClock(void* out) const
{
    // Now already contains the zone, so the parts are taken as UTC, or it would be added twice.
    const QDateTime now = QDateTime::fromSecsSinceEpoch(Now()).toUTC();
    const QDate date = now.date();
    const TALV_TIME time{
        date.year(), date.month(), date.day(), now.time().hour(), now.time().minute(), now.time().second()};
    std::memcpy(out, &time, sizeof(time));
    return 0;
}

int Device::WriteClock(const void* in)
{
    TALV_TIME time;
    std::memcpy(&time, in, sizeof(time));
    const QDate date(time.year, time.month, time.day);
    const QTime clock(time.hour, time.minute, time.second);
    if (!date.isValid() || !clock.isValid())
        return TALV_ERROR_REFUSED;
    const QDateTime now = QDateTime::currentDateTime();
    // Set to 12:01:00 while the host's local time is 12:00:00, the clock stores 60 and runs on
    // from there.
    const std::int64_t ahead =
        QDateTime(date, clock, QTimeZone::utc()).toSecsSinceEpoch() - (now.toSecsSinceEpoch() + now.offsetFromUtc());
    const QByteArray record(reinterpret_cast<const char*>(&ahead), sizeof(ahead));
    return Store(*FindRecordKind(ClockRecord), 0, record) ? 0 : TALV_ERROR_REFUSED;
}

} // namespace site
